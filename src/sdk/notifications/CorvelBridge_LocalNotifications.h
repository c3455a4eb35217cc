/*
 * Schedules and cancels notifications through the SDK, and reads or sets the app's badge count and
 * the enabled switch. The class keeps no state: each method is a single call to an entry. What can
 * fail is reported as an error object by scheduling and by setting the badge, while the other
 * calls report nothing.
 */
#pragma once

#include "sdk/frame/CorvelBridge_Error.h"

namespace Tessarine {

/// The SDK's own notifications on the device. The game schedules its through ILocalNotifications instead.
class CorvelBridge_LocalNotifications : public Sdk::Wrapper<CorvelBridge_LocalNotifications> {
public:
    static constexpr char NOTIFICATION_LOCAL_NOTIFICATION_RECEIVED[] = "corvel.notification.localNotificationReceived";

    /// What to show, and when.
    struct CorvelLocalNotification {
        Text title;
        Text message;
        Engine::DateTime fireDate;
        // Keep this text to cancel the notification later, as cancelNotification takes nothing
        // else.
        Text notificationId;
    };

    void registerForLocalNotifications() const
    {
        Core::Call<"CorvelBridge_CorvelLocalNotifications_registerForLocalNotifications">();
    }
    CorvelBridge_Error scheduleNotification(const CorvelLocalNotification& notification) const
    {
        // The struct is passed field by field in the entry's own order. Title and message are both
        // texts, so swapping them would still compile.
        return Core::Call<"CorvelBridge_CorvelLocalNotifications_scheduleNotification", CorvelBridge_Error>(
            notification.title, notification.message, notification.fireDate, notification.notificationId);
    }
    void cancelAllNotifications() const
    {
        Core::Call<"CorvelBridge_CorvelLocalNotifications_cancelAllNotifications">();
    }
    void cancelNotification(const Text& notificationId) const
    {
        Core::Call<"CorvelBridge_CorvelLocalNotifications_cancelNotification">(notificationId);
    }

    // The entries say CorvelLocalNotifications where the class says
    // CorvelBridge_LocalNotifications, so a search for the class name does not find them.
    bool isEnabled() const { return Core::Call<"CorvelBridge_CorvelLocalNotifications_isEnabled", bool>(); }
    void setEnabled(bool enable) const { Core::Call<"CorvelBridge_CorvelLocalNotifications_setEnabled">(enable); }

    uint32_t getBadgeCount() const
    {
        return Core::Call<"CorvelBridge_CorvelLocalNotifications_getBadgeCount", uint32_t>();
    }
    // Unsigned, so a negative number from the caller would turn into a very large count: -1
    // becomes 4294967295.
    CorvelBridge_Error setBadgeCount(uint32_t count, const Text& title, const Text& message) const
    {
        return Core::Call<"CorvelBridge_CorvelLocalNotifications_setBadgeCount", CorvelBridge_Error>(count, title,
                                                                                                     message);
    }
};

} // namespace Tessarine
