#pragma once

#include "app/App.h"
#include "app/platform/IPlatform.h"
#include "app/platform/notifications/ILocalNotifications.h"
#include "app/platform/notifications/NotificationCategories.h"

/// What the features' local notifications have in common.
namespace Tessarine::Reminders {

/// The words of a reminder, already localized.
struct Wording {
    std::string title;
    std::string body;
    std::string action;
};

/// Its badge number counts the reminders that are scheduled now, and itself.
inline Platform::OSNotification Build(const Content::NotificationCategory* category, const std::string& channel,
                                      const Wording& wording, Engine::DateTime localFireDate)
{
    Platform::OSNotification notification;
    notification.category = category->ID_Number;
    notification.alertTitle = wording.title;
    notification.alertBody = wording.body;
    notification.alertTicker = wording.body;
    notification.alertAction = wording.action;
    notification.applicationIconBadgeNumber =
        App::Platform().LocalNotifications().GetScheduledLocalNotificationCount() + 1;
    notification.fireDate = localFireDate;
    notification.userInfo = {{"type", channel}};
    return notification;
}

inline void Schedule(const Platform::OSNotification& notification)
{
    App::Platform().LocalNotifications().ScheduleLocalNotification(notification);
}

inline void Cancel(const Content::NotificationCategory* category)
{
    App::Platform().LocalNotifications().CancelLocalNotificationCategory(category->ID_Number);
}

} // namespace Tessarine::Reminders
