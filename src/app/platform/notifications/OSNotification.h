#pragma once

#include "engine/time/DateTime.h"

#include <map>
#include <string>

namespace Tessarine::Platform {

/// A reminder for the phone to show.
struct OSNotification {
    int uid = 0;
    /// The number of a NotificationCategory. Reminders are cancelled by category.
    int category = 0;
    std::string alertTitle;
    std::string alertBody;
    std::string alertTicker;
    std::string alertLaunchImage;
    int applicationIconBadgeNumber = 0;
    /// In local time.
    Engine::DateTime fireDate;
    bool hasAction = false;
    std::string alertAction;
    std::string soundName;
    std::string timeZone;
    /// The entry "type" names the channel.
    std::map<std::string, std::string> userInfo;
};

} // namespace Tessarine::Platform
