/*
 * Adapts the shared notification service to ILocalNotifications. Requests are forwarded to the
 * service's single instance, while received notifications come back through the handler that the
 * constructor subscribes and are raised again on this object's own event. Scheduling also sends an
 * event on the bus.
 */
#include "app/platform/notifications/MobileLocalNotifications.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlatformEvents.h"
#include "app/platform/notifications/MobileLocalNotificationsService.h"

namespace Tessarine::Platform {

using Service = MobileLocalNotificationsService;

MobileLocalNotifications::MobileLocalNotifications()
{
    Service::Instance().OnLocalNotificationReceived.Add(this, &MobileLocalNotifications::OnReceived);
}

void MobileLocalNotifications::ScheduleLocalNotification(OSNotification notification)
{
    // The service gets the notification with the time that the caller asked for, before the line
    // below changes it.
    Service::Instance().ScheduleLocalNotification(notification);
    // Changes only this method's own copy, so that listeners learn the time after the night rule:
    // a reminder for 23:00 is announced for 09:00 the next morning.
    notification.fireDate = GetTimeAdjustedForBlackout(notification.fireDate);
    App::EventManager().SendEvent(Events::LocalNotificationScheduled{std::move(notification)});
}

void MobileLocalNotifications::CreateNotificationChannel(const std::string& channelId, const std::string& description)
{
    Service::Instance().CreateNotificationChannel(channelId, description);
}

void MobileLocalNotifications::CancelAllLocalNotifications()
{
    Service::Instance().CancelAllLocalNotifications();
}

void MobileLocalNotifications::CancelLocalNotificationCategory(int numericCategory)
{
    Service::Instance().CancelLocalNotficationCategory(numericCategory);
}

void MobileLocalNotifications::ClearReceivedNotifications()
{
    Service::Instance().ClearReceivedNotifications();
}

int MobileLocalNotifications::GetScheduledLocalNotificationCount()
{
    return Service::Instance().GetLocalNotificationCount();
}

Engine::DateTime MobileLocalNotifications::GetTimeAdjustedForBlackout(Engine::DateTime time) const
{
    // The same rule sets the time announced by ScheduleLocalNotification, so callers can work out
    // that time beforehand.
    return Service::GetTimeAdjustedForBlackout(time);
}

} // namespace Tessarine::Platform
