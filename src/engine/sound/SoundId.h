#pragma once

#include <cstdint>
#include <string_view>

namespace Engine {

/// Names an event, a parameter, a bus or a bank.
using SoundId = std::uint32_t;

/// The 32-bit FNV-1 hash of the name in lower case.
constexpr SoundId SoundIdOf(std::string_view name)
{
    constexpr SoundId OFFSET_BASIS = 2166136261U;
    constexpr SoundId PRIME = 16777619U;

    SoundId id = OFFSET_BASIS;
    for (const char letter : name) {
        const bool isCapital = letter >= 'A' && letter <= 'Z';
        id = (id * PRIME) ^ static_cast<unsigned char>(isCapital ? letter - 'A' + 'a' : letter);
    }
    return id;
}

} // namespace Engine
