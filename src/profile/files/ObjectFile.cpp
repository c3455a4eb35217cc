#include "profile/files/ObjectFile.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"

namespace Tessarine::ObjectFile {

using Engine::Json;

namespace {

std::optional<Json> ReadEnvelope(const std::string& path)
{
    std::optional<Json> envelope = Engine::TryParseJson(Engine::Files::Read(path).value_or(""));
    return envelope && envelope->contains("type") && envelope->contains("value") ? envelope : std::nullopt;
}

} // namespace

bool WriteValue(const std::string& path, const Engine::ValueType& type, const void* value)
{
    Json envelope;
    envelope["type"] = type.Name();
    type.Write(value, envelope["value"]);
    return Engine::Files::Write(path, Engine::ToText(envelope));
}

bool ReadValue(const std::string& path, const Engine::ValueType& type, void* value)
{
    const std::optional<Json> envelope = ReadEnvelope(path);
    if (!envelope || envelope->at("type") != type.Name()) {
        return false;
    }
    try {
        Engine::ReadContext context;
        type.Read(value, envelope->at("value"), context);
        return true;
    } catch (const std::exception& failure) {
        Engine::Log::Warning("{} is damaged: {}", path, failure.what());
        return false;
    }
}

bool IsSound(const std::string& path)
{
    return ReadEnvelope(path).has_value();
}

} // namespace Tessarine::ObjectFile
