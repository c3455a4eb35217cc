#pragma once

#include "app/platform/notifications/OSNotification.h"
#include "engine/core/Event.h"

#include <vector>

namespace Tessarine::Platform {

using OnLocalNotificationEvent = Engine::Event<const OSNotification&>;

/// Reminds the player through the phone's local notifications.
class ILocalNotifications {
public:
    virtual ~ILocalNotifications() = default;

    virtual void ScheduleLocalNotification(OSNotification notification) = 0;
    virtual void CreateNotificationChannel(const std::string& channelId, const std::string& description) = 0;
    virtual void CancelAllLocalNotifications() = 0;
    virtual void CancelLocalNotificationCategory(int numericCategory) = 0;
    virtual void ClearReceivedNotifications() = 0;
    virtual int GetScheduledLocalNotificationCount() = 0;
    /// Moves a time in the night, from 22:00 to 08:00, to 09:00 of the morning after it.
    virtual Engine::DateTime GetTimeAdjustedForBlackout(Engine::DateTime time) const = 0;

    // The phone's scheduler knows reminders only by category: it can neither cancel nor list single ones.
    virtual void CancleLocalNotification(int /*uid*/) {}
    virtual void CancelLocalNotification(const OSNotification& /*notification*/) {}
    virtual std::vector<OSNotification> GetAllScheduledLocalNotifications() { return {}; }

    OnLocalNotificationEvent OnLocalNotificationReceived;
};

/// For platforms without notifications.
class NullLocalNotifications final : public ILocalNotifications {
public:
    void ScheduleLocalNotification(OSNotification) override {}
    void CreateNotificationChannel(const std::string&, const std::string&) override {}
    void CancelAllLocalNotifications() override {}
    void CancelLocalNotificationCategory(int) override {}
    void ClearReceivedNotifications() override {}
    int GetScheduledLocalNotificationCount() override { return 0; }
    Engine::DateTime GetTimeAdjustedForBlackout(Engine::DateTime time) const override { return time; }
};

} // namespace Tessarine::Platform
