/*
 * Stores one object as a JSON envelope of its type name and its value, and reads it back only into
 * the same type. ToText and FromText do the conversion, and WriteValue and ReadValue add the file
 * around them. IsSound checks just the envelope, so a file can pass it and still fail to read.
 */
#include "profile/files/ObjectFile.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"

namespace Tessarine::ObjectFile {

using Engine::Json;

namespace {

std::optional<Json> ParseEnvelope(const std::string& text)
{
    std::optional<Json> envelope = Engine::TryParseJson(text);
    return envelope && envelope->contains("type") && envelope->contains("value") ? envelope : std::nullopt;
}

/// Without a template's arguments, which change with the compiler and its libraries.
std::string_view LastingName(std::string_view type)
{
    // Without a "<", find gives npos and the whole name stays. "List<int>" becomes "List", so
    // lists of different elements pass as the same type here.
    return type.substr(0, type.find('<'));
}

bool Holds(const Json& envelope, const Engine::ValueType& type)
{
    const Json& name = envelope["type"];
    return name.is_string() && LastingName(name.get_ref<const std::string&>()) == LastingName(type.Name());
}

} // namespace

std::string ToText(const Engine::ValueType& type, const void* value)
{
    Json envelope;
    envelope["type"] = std::string(LastingName(type.Name()));
    type.Write(value, envelope["value"]);
    return Engine::ToText(envelope);
}

bool FromText(const std::string& text, const Engine::ValueType& type, void* value, std::string_view source)
{
    const std::optional<Json> envelope = ParseEnvelope(text);
    if (!envelope || !Holds(*envelope, type)) {
        return false;
    }
    try {
        Engine::ReadContext context;
        // A throw can leave the object partly filled. After false the caller must drop it, as
        // Read<T> does.
        type.Read(value, envelope->at("value"), context);
        return true;
    } catch (const std::exception& failure) {
        Engine::Log::Warning("{} is damaged: {}", source, failure.what());
        return false;
    }
}

bool WriteValue(const std::string& path, const Engine::ValueType& type, const void* value)
{
    return Engine::Files::WriteWithoutSync(path, ToText(type, value));
}

bool ReadValue(const std::string& path, const Engine::ValueType& type, void* value)
{
    return FromText(Engine::Files::Read(path).value_or(""), type, value, path);
}

bool IsSound(const std::string& path)
{
    return ParseEnvelope(Engine::Files::Read(path).value_or("")).has_value();
}

} // namespace Tessarine::ObjectFile
