/*
 * Keeps the reminder for the next free treat in step with the treat count. The constructor
 * subscribes to the free-treat event; each event cancels the pending reminder and, when no treat
 * is left and the player's setting allows it, schedules a new one for the time that
 * SurpriseChickenManager gives.
 */
#include "features/rewards/chicken/SurpriseChickenNotifications.h"

#include "app/events/EventManager.h"
#include "app/localization/LocalText.h"
#include "engine/time/Clock.h"
#include "features/Reminders.h"
#include "features/rewards/chicken/SurpriseChickenManager.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"

namespace Tessarine {

bool SurpriseChickenNotifications::IsChickenNotification(const Platform::OSNotification& notification)
{
    return notification.category == NotificationCategories::Chicken()->ID_Number;
}

SurpriseChickenNotifications::SurpriseChickenNotifications()
{
    App::EventManager().RegisterListenerForEvent<Events::SurpriseChickenFreeTreatsUpdated>(
        this, &SurpriseChickenNotifications::HandleOnSurpriseChickenFreeTreatsUpdated);
}

void SurpriseChickenNotifications::HandleOnSurpriseChickenFreeTreatsUpdated(
    const Events::SurpriseChickenFreeTreatsUpdated& event)
{
    // The event may come without a change, so the old reminder goes first; otherwise a second one
    // could stand beside it.
    DeleteAllChickenLocalNotifications();
    if (event.newAmount == 0 && Profile().GetChickenNote()) {
        BuildNotificationForChicken();
    }
}

void SurpriseChickenNotifications::DeleteAllChickenLocalNotifications()
{
    Reminders::Cancel(NotificationCategories::Chicken());
}

void SurpriseChickenNotifications::BuildNotificationForChicken()
{
    const Reminders::Wording wording{
        .title = Localized(CHICKEN_FULL_NOTIFICATION_TITLE),
        .body = Localized(CHICKEN_FULL_NOTIFICATION),
        .action = Localized(CHICKEN_FULL_NOTIFICATION_ACTION),
    };
    // The manager answers in UTC, while the reminder is built with local time. The wait must have
    // begun before the event is raised, since its end is read here.
    const Engine::DateTime due = Engine::Clock::ToLocal(SurpriseChickenManager::GetNextFreeTreatTime());
    Reminders::Schedule(Reminders::Build(NotificationCategories::Chicken(), CHICKEN_NOTIFICATION_ID, wording, due));
}

} // namespace Tessarine
