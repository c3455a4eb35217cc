/*
 * Declares the listener that turns changes in the free-treat count into a scheduled or cancelled
 * reminder; constructing it is enough to start it.
 */
#pragma once

#include "engine/core/Handle.h"

namespace Tessarine {

namespace Events {
struct SurpriseChickenFreeTreatsUpdated;
}
namespace Platform {
struct OSNotification;
}

/// Once the free treat is spent, schedules a reminder for the next one.
class SurpriseChickenNotifications : public Engine::Tracked {
public:
    // These three are localization keys, looked up when the reminder is built.
    static constexpr const char* CHICKEN_FULL_NOTIFICATION_TITLE = "SurpriseChickenNoteTitle";
    static constexpr const char* CHICKEN_FULL_NOTIFICATION = "SurpriseChickenNotify";
    static constexpr const char* CHICKEN_FULL_NOTIFICATION_ACTION = "SurpriseChickenNoteAction";
    // Passed on when a reminder is built; cancelling and recognising go by the category instead.
    static constexpr const char* CHICKEN_NOTIFICATION_ID = "SurpriseChicken";

    static bool IsChickenNotification(const Platform::OSNotification& notification);

    SurpriseChickenNotifications();

private:
    static void DeleteAllChickenLocalNotifications();
    static void BuildNotificationForChicken();

    void HandleOnSurpriseChickenFreeTreatsUpdated(const Events::SurpriseChickenFreeTreatsUpdated& event);
};

} // namespace Tessarine
