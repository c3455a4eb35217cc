/*
 * Keeps a few values on the device as text, each under a key with its own default.
 */
#pragma once

#include "app/App.h"
#include "app/platform/IPlugIns.h"

// What the placements keep on the device.
namespace Tessarine::AdRegistry {

struct Entry {
    std::string Read() const { return App::PlugIns().GetValueFromRegistry(key, defaultValue, isObfuscated); }
    void Write(const std::string& value) const { App::PlugIns().SaveValueToRegistry(key, value, isObfuscated); }

    const char* key;
    const char* defaultValue;
    // Part of the entry so that Read and Write pass the same setting for a key.
    bool isObfuscated = true;
};

inline constexpr Entry LAST_PLAYED_LEVEL{"LastPlayedLevel", "-1"};
inline constexpr Entry LAST_PLAYED_LEVEL_IS_DAILY_CHALLENGE{"LastPlayedLevelIsDailyChallenge", ""};
// The default is no date, so FennixManager falls back to its earliest time.
inline constexpr Entry TIME_SINCE_AD{"TimeSinceAd", "null"};
inline constexpr Entry AGE_VERIFIED{"AgeVerified", "false"};
inline constexpr Entry CLIENT_TEST{"ClientTest", "false", false};
inline constexpr Entry GUID{"GUID", ""};

} // namespace Tessarine::AdRegistry
