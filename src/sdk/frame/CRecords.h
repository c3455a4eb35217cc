#pragma once

#include <cstdint>

/// A text-to-text map as it crosses to and from the SDK, by value. An empty one has null pointers.
struct CorvelBridge_Map {
    int32_t length;
    char** keys;
    char** values;
};

/// A block of bytes as it crosses to and from the SDK, by value.
struct CorvelBridge_Data {
    int32_t length;
    uint8_t* bytes;
};
