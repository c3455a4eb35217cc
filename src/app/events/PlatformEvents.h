#pragma once

#include "app/platform/NetworkMonitorStatus.h"
#include "app/platform/notifications/OSNotification.h"

#include <string>

// Events that come from the phone and its services.

namespace Tessarine::Events {

/// The phone's connection has changed.
struct NetworkMonitorEvent {
    NetworkMonitorStatus currentStatus = NetworkMonitorStatus::Unknown;
};

/// A reminder was handed to the phone; its fire date has been moved out of the night.
struct LocalNotificationScheduled {
    Platform::OSNotification notification;
};

/// The player has opened the game from a reminder.
struct LocalNotificationAccepted {
    std::string category;
    bool coldStart = false;
};

/// The player has opened the game from a push notification.
struct PushNotification {
    std::string category;
    bool coldStart = false;
};

/// The age check has let the player on.
struct CorvelRefreshAgeSuccess {};

/// The age check has turned the player away.
struct CorvelRefreshAgeFailure {};

} // namespace Tessarine::Events
