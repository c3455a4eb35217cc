/*
 * Keeps string pairs in memory and mirrors them in a JSON file, which the constructor loads and
 * Set writes out whole.
 */
#include "standins/phone/Registry.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"

namespace StandIns {

Registry::Registry(std::string filePath) : path(std::move(filePath))
{
    const std::optional<std::string> text = Engine::Files::Read(path);
    if (!text) {
        return;
    }
    const std::optional<Engine::Json> stored = Engine::TryParseJson(*text);
    if (!stored || !stored->is_object()) {
        Engine::Log::Warning("{} is damaged; it is set aside and the store starts empty", path);
        // Moved away first, or the next Set would write over the damaged file.
        Engine::Files::Move(path, path + ".damaged");
        return;
    }
    for (const auto& [key, value] : stored->items()) {
        // Values of other types are skipped, so they vanish from the file at the next write.
        if (value.is_string()) {
            values[key] = value.get<std::string>();
        }
    }
}

std::string Registry::Get(const std::string& key, const std::string& fallback) const
{
    const auto found = values.find(key);
    return found == values.end() ? fallback : found->second;
}

void Registry::Set(const std::string& key, const std::string& value)
{
    const auto found = values.find(key);
    // After a failed write even an unchanged value is written again.
    if (isSaved && found != values.end() && found->second == value) {
        return;
    }
    values[key] = value;
    isSaved = Engine::Files::WritePrivate(path, Engine::ToText(values));
}

} // namespace StandIns
