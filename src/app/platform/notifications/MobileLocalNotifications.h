#pragma once

#include "app/platform/notifications/ILocalNotifications.h"

namespace Tessarine::Platform {

/// Local notifications on a phone: forwards to the service, and announces on the event bus what it has scheduled.
class MobileLocalNotifications final : public ILocalNotifications, public Engine::Tracked {
public:
    MobileLocalNotifications();

    void ScheduleLocalNotification(OSNotification notification) override;
    void CreateNotificationChannel(const std::string& channelId, const std::string& description) override;
    void CancelAllLocalNotifications() override;
    void CancelLocalNotificationCategory(int numericCategory) override;
    void ClearReceivedNotifications() override;
    int GetScheduledLocalNotificationCount() override;
    Engine::DateTime GetTimeAdjustedForBlackout(Engine::DateTime time) const override;

private:
    void OnReceived(const OSNotification& notification) { OnLocalNotificationReceived(notification); }
};

} // namespace Tessarine::Platform
