#pragma once

#include <string>
#include <string_view>

namespace Engine {

/// Hosts and keys. Each file in assets/settings/ is a flat JSON object of them; settings.json in the player's folder
/// overrides those, and Set overrides both. "{server}" in a value stands for the setting "server", the address of the
/// stand-in server without a closing slash. Safe to use from any thread.
class Settings {
public:
    static std::string Get(std::string_view key, std::string_view fallback = {});
    static int GetInt(std::string_view key, int fallback = 0);

    static void Set(std::string_view key, std::string_view value);
    /// Forgets everything given to Set and reads the files again.
    static void Reset();
};

} // namespace Engine
