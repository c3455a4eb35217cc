/*
 * Looks settings up in two layers, first the values given to Set and then those merged from files.
 * The files are read at the first lookup, and again after Reset or a change of the player's
 * folder. Later files override earlier ones, so the player's own, merged last, wins. Get then
 * fills in the server's address, and GetInt parses the resulting text.
 */
#include "engine/io/Settings.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"

#include <map>
#include <mutex>

namespace Engine {

namespace {

using Values = std::map<std::string, std::string, std::less<>>;

void MergeFile(const std::string& path, Values& values)
{
    const std::optional<std::string> text = Files::Read(path);
    if (!text) {
        return;
    }
    // The arguments turn exceptions off and allow comments. Malformed text gives a discarded
    // value, which fails the object test below.
    const Json file = Json::parse(*text, nullptr, false, true);
    if (!file.is_object()) {
        Log::Error("{} is not a JSON object of settings", path);
        return;
    }
    for (const auto& [key, value] : file.items()) {
        // Strings are kept without quotes and other values as JSON text, so 8080 becomes "8080",
        // which GetInt can parse.
        values[key] = value.is_string() ? value.get<std::string>() : value.dump();
    }
}

/// The settings from the files and, over them, those given by the program.
class SettingLayers {
public:
    static SettingLayers& Instance()
    {
        static auto* layers = new SettingLayers;
        return *layers;
    }

    std::optional<std::string> Find(std::string_view key)
    {
        const std::lock_guard lock(mutex);
        ReadFilesIfStale();
        for (const Values* layer : {&given, &fromFiles}) {
            if (const auto found = layer->find(key); found != layer->end()) {
                return found->second;
            }
        }
        return std::nullopt;
    }

    void Set(std::string_view key, std::string_view value)
    {
        const std::lock_guard lock(mutex);
        given[std::string(key)] = value;
    }

    void Reset()
    {
        const std::lock_guard lock(mutex);
        given.clear();
        // An empty path never equals the current one, so the next Find reads the files again.
        playerFile.clear();
    }

private:
    // The caller must hold the mutex. The path last read serves as the mark of freshness, so edits
    // to the files alone go unnoticed.
    void ReadFilesIfStale()
    {
        const std::string current = Files::DataPath("settings.json");
        if (current == playerFile) {
            return;
        }
        playerFile = current;
        fromFiles.clear();
        for (const std::string& path : Files::List(Files::ProgramDirectory() + "/../assets/settings")) {
            if (path.ends_with(".json")) {
                MergeFile(path, fromFiles);
            }
        }
        MergeFile(playerFile, fromFiles);
    }

    std::mutex mutex;
    std::string playerFile;
    Values fromFiles;
    Values given;
};

} // namespace

std::string Settings::Get(std::string_view key, std::string_view fallback)
{
    SettingLayers& layers = SettingLayers::Instance();
    const std::string value = layers.Find(key).value_or(std::string(fallback));
    // With "server" set to "host/", the value "{server}/a" becomes "host/a".
    return Text::Replace(value, "{server}", Text::TrimEnd(layers.Find("server").value_or(""), "/"));
}

int Settings::GetInt(std::string_view key, int fallback)
{
    return Numbers::ParseInt(Get(key)).value_or(fallback);
}

void Settings::Set(std::string_view key, std::string_view value)
{
    SettingLayers::Instance().Set(key, value);
}

void Settings::Reset()
{
    SettingLayers::Instance().Reset();
}

} // namespace Engine
