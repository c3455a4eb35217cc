#pragma once

#include "engine/core/Handle.h"
#include "engine/time/DateTime.h"

namespace Tessarine {

namespace Platform {
struct OSNotification;
}

/// Keeps one reminder scheduled for the moment at which the player's lives will be full.
class LivesNotifications : public Engine::Tracked {
public:
    static constexpr const char* LIVES_FULL_NOTIFICATION_TITLE = "LivesTitle";
    static constexpr const char* LIVES_FULL_NOTIFICATION = "LivesFullNotify";
    static constexpr const char* LIVES_FULL_NOTIFICATION_ACTION = "LivesFullAction";
    static constexpr const char* LIVES_NOTIFICATION_TYPE = "Lives";

    LivesNotifications();

    static bool IsLivesNotification(const Platform::OSNotification& notification);

private:
    static void Reschedule();
    static Platform::OSNotification LivesFullNotification(Engine::TimeSpan untilFull);
};

} // namespace Tessarine
