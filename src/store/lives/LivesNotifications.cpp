/*
 * Replaces the reminder about full lives whenever the number of lives may have changed. The
 * constructor listens to the life gate and to the inventory, and both lead to Reschedule, which
 * counts the lives, cancels the old reminder and schedules a new one if it is still wanted.
 */
#include "store/lives/LivesNotifications.h"

#include "app/App.h"
#include "app/localization/LocalText.h"
#include "app/platform/IPlatform.h"
#include "app/platform/TimeOfDayClock.h"
#include "app/platform/notifications/ILocalNotifications.h"
#include "app/platform/notifications/NotificationCategories.h"
#include "content/maps/InventoryItems.h"
#include "engine/time/Clock.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"

namespace Tessarine {
namespace {

int LivesCategory()
{
    return NotificationCategories::Lives()->ID_Number;
}

} // namespace

LivesNotifications::LivesNotifications()
{
    Meta::ILifeGate& lifeGate = Metagame();
    lifeGate.OnLivesUpdated.Add(this, [](int) { Reschedule(); });
    lifeGate.PlayerInventory().OnInventoryChanged.Add(this, [](const IInventoryItem* item, int) {
        // Bonus lives matter as much as ordinary ones, since either can change when the lives are
        // full.
        if (item == InventoryItems::Life() || item == InventoryItems::BonusLife()) {
            Reschedule();
        }
    });
}

bool LivesNotifications::IsLivesNotification(const Platform::OSNotification& notification)
{
    return notification.category == LivesCategory();
}

void LivesNotifications::Reschedule()
{
    // First, since it grants the lives that are due, and each of those comes back here with a reminder of its own.
    Engine::TimeSpan untilFull;
    Metagame().LifeCheckTillFull(untilFull);

    Platform::ILocalNotifications& scheduler = App::Platform().LocalNotifications();
    // Cancelling comes after the count, so it also removes reminders that nested calls have just
    // made. With full lives, or with the player's setting off, none takes their place.
    scheduler.CancelLocalNotificationCategory(LivesCategory());
    if (Profile().GetLivesNote() && !Metagame().LivesFull()) {
        scheduler.ScheduleLocalNotification(LivesFullNotification(untilFull));
    }
}

Platform::OSNotification LivesNotifications::LivesFullNotification(Engine::TimeSpan untilFull)
{
    const std::string body = Localized(LIVES_FULL_NOTIFICATION);
    // The badge number counts what is scheduled once the old reminder has gone: with 2 others it
    // is 3. At 14:00 local time with 25 minutes to go, the reminder fires at 14:25.
    return {
        .category = LivesCategory(),
        .alertTitle = Localized(LIVES_FULL_NOTIFICATION_TITLE),
        .alertBody = body,
        .alertTicker = body,
        .applicationIconBadgeNumber = App::Platform().LocalNotifications().GetScheduledLocalNotificationCount() + 1,
        .fireDate = Engine::Clock::ToLocal(App::Platform().TimeOfDayClock().CurrentTime()) + untilFull,
        .alertAction = Localized(LIVES_FULL_NOTIFICATION_ACTION),
        .userInfo = {{"type", LIVES_NOTIFICATION_TYPE}},
    };
}

} // namespace Tessarine
