#pragma once

#include "engine/reflect/Fields.h"

#include <optional>
#include <string>
#include <string_view>

/// One object in one file, with its type, by its field table. Texts, numbers and containers need no table.
/// For what can be had again or done without: a power cut may damage the latest version.
namespace Tessarine::ObjectFile {

/// What such a file holds.
std::string ToText(const Engine::ValueType& type, const void* value);
/// False when the text is damaged, of which a warning tells the source, or holds another type.
bool FromText(const std::string& text, const Engine::ValueType& type, void* value, std::string_view source);

/// False when it fails, which leaves the old file as it was.
bool WriteValue(const std::string& path, const Engine::ValueType& type, const void* value);
/// False when the file is missing or damaged, or holds another type.
bool ReadValue(const std::string& path, const Engine::ValueType& type, void* value);
/// Whether the file holds an object of any type.
bool IsSound(const std::string& path);

template <class T>
bool Write(const std::string& path, const T& object)
{
    return WriteValue(path, Engine::TypeOf<T>(), &object);
}

template <class T>
std::optional<T> Read(const std::string& path)
{
    T object{};
    return ReadValue(path, Engine::TypeOf<T>(), &object) ? std::optional<T>(std::move(object)) : std::nullopt;
}

} // namespace Tessarine::ObjectFile
