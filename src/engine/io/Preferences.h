#pragma once

#include <string>
#include <string_view>

namespace Engine {

/// Small values kept between runs, in preferences.json in the player's folder. A key holds one value of one type:
/// reading it as another gives the fallback. Safe to use from any thread.
class Preferences {
public:
    static bool HasKey(std::string_view key);
    static int GetInt(std::string_view key, int fallback = 0);
    static std::string GetString(std::string_view key, std::string_view fallback = {});

    static void SetInt(std::string_view key, int value);
    static void SetString(std::string_view key, std::string_view value);
    static void DeleteKey(std::string_view key);
    static void DeleteAll();

    /// Writes the file if anything has changed, and tells whether it is up to date.
    static bool Save();
    /// For the frame loop: costs nothing unless something has changed, and does not repeat a write that failed.
    static void SaveChanges();
    /// Drops unsaved changes and reads the file again, as a new run would.
    static void Reload();
};

} // namespace Engine
