// What only the map's chest does: its flight from the level, its countdown and its reminders.

#include "features/charms/screens/chests/TreasureChest.h"

#include "app/events/EventManager.h"
#include "app/localization/ILocalizer.h"
#include "app/localization/LocalText.h"
#include "app/util/TzvUtil.h"
#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "engine/ui/Label.h"
#include "features/Reminders.h"
#include "map/MapUIController.h"
#include "map/hud/IslandMapHUD.h"
#include "map/islands/Island.h"
#include "map/islands/IslandLoader.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"

namespace Tessarine {

using Engine::Tween;
using Engine::Vec3;

namespace {

constexpr float SECONDS_BEFORE_PLACING = 0.1f;
constexpr double DAYS_UNTIL_SECOND_REMINDER = 3;

/// In the HUD's space. A level that is not on the island on show starts its chest at the target.
Vec3 StartOfFlight(const LevelDescription* level, Vec3 target)
{
    // Only x and y come from the level's node; z stays the target's, so the chest keeps its depth
    // on the HUD.
    const auto island = Map::IslandLoader::Instance().CurrentIslandInstance();
    const auto node = island ? island->GetNodeForLevel(level) : nullptr;
    return node ? Vec3(Engine::Vec2(TzvUtil::BoardToHUDSpace(node->Owner().Position())), target.z) : target;
}

} // namespace

// Waits for the map's HUD, announces the chest and hangs it on the HUD's target. A chest without a
// level settles there at once; one won in a level first flies in and plays its appearance.
Engine::Routine TreasureChest::PlaceOnMap()
{
    co_await Engine::Seconds(SECONDS_BEFORE_PLACING);
    co_await Engine::Until([] { return static_cast<bool>(Map::MapUIController::MapHUD()); });
    App::EventManager().SendEvent(Events::TreasureChestSpawned{chestInstance});

    const ObjectHandle target = Map::MapUIController::MapHUD()->TreasureChestSpawnTarget();
    // Set before the chest is hung on the target: should that disable it, OnDisable calls
    // FinishArrival, which acts only while this flag is true.
    needToMove = chestInstance->level != nullptr;
    isPlaced = true;
    Show(hudScale);
    // An event's map hides the target, and so ends the arrival here.
    Owner().SetParent(target, Engine::Keep::Local);

    if (needToMove) {
        co_await FlyFromLevel(target);
        Show(spawnScale);
        co_await Play(ChestAnimationStates::Appear);
        FinishArrival();
    }
    Settle();
}

Engine::Routine TreasureChest::FlyFromLevel(ObjectHandle target)
{
    // Hides the chest itself during the flight, so that just the sparkle is seen; Show brings it
    // back at the end.
    subObjectTransform->SetActive(false);
    Owner().SetPosition(StartOfFlight(chestInstance->level, target->Position()));
    spawnSparkleObject = Instantiate(spawnSparklePrefab, Owner());
    Kestro::Audio::PlaySound(Kestro::Audio::AudioEventList::PLAY_UI_TREASURECHEST_SPARKLESPAWN, spawnSparkleObject);

    co_await Engine::Seconds(moveDelay);
    // The chest is already a child of the target, so local 0 is the target's place. The two axes
    // ease differently, which bends the path.
    Tween::MoveLocalX(Owner(), 0, moveTime).SetEase(Engine::Ease::InOutQuad);
    Tween::MoveLocalY(Owner(), 0, moveTime).SetEase(Engine::Ease::InBack);
    co_await Engine::Seconds(moveTime);
}

/// The map waits for the signal, so it is also given when the arrival is cut short.
void TreasureChest::FinishArrival()
{
    // Clears the flag as it reads it, so the end of the flight and OnDisable cannot both finish
    // one arrival and give the signal twice.
    if (!std::exchange(needToMove, false)) {
        return;
    }
    // A tween still running would carry the chest away from the position set next.
    Tween::CancelAll(Owner());
    Owner().SetLocalPosition({});
    Show(spawnScale);
    Destroy(spawnSparkleObject);
    animationCompleteSignal();
}

void TreasureChest::UpdateTimer()
{
    if (!showTimerAbove) {
        return;
    }
    const Engine::TimeSpan timeLeft = chestInstance->GetTimeToExpire();
    const bool isLocked = timeLeft > Engine::TimeSpan::Zero();
    timerObject->SetActive(isLocked);
    readyObject->SetActive(!isLocked);
    if (isLocked) {
        timerTextField->SetText(App::Localizer().GetTimeString(timeLeft, timeFieldsToShow));
    } else {
        // With no time left this cancels both reminders and sets no new ones.
        UpdateLocalNotifications();
    }
}

bool TreasureChest::IsTreasureChestNotification(const Platform::OSNotification& notification)
{
    return notification.category == NotificationCategories::TreasureChest()->ID_Number ||
           notification.category == NotificationCategories::TreasureChestRetention()->ID_Number;
}

void TreasureChest::CancelLocalNotifications()
{
    Reminders::Cancel(NotificationCategories::TreasureChest());
    Reminders::Cancel(NotificationCategories::TreasureChestRetention());
}

// Replaces the reminders instead of adding to them, so it may be called whenever the date, the
// name or the player's setting changes.
void TreasureChest::UpdateLocalNotifications() const
{
    if (!showTimerAbove) {
        // A dialog shows the chest too, but the reminders are those of the map's.
        return;
    }
    CancelLocalNotifications();
    const bool isLocked = chestInstance->GetTimeToExpire() > Engine::TimeSpan::Zero();
    // Comes after the cancelling, so a player who has turned the note off also loses reminders set
    // earlier.
    if (!isLocked || !Profile().GetTreasureChestNote()) {
        return;
    }

    const auto wording = [this](const char* bodyID) {
        return Reminders::Wording{
            .title = Localized("LocalNotesTitle"),
            .body = Localized(bodyID, {{ILocalizer::ITEM_NAME, GetTreasureChestName()}}),
            .action = Localized("LocalNotesAction"),
        };
    };
    // Both reminders count from this local time: a chest ready on Monday at 10:00 brings the
    // second on Thursday at 10:00.
    const Engine::DateTime ready = Engine::Clock::ToLocal(chestInstance->expireDate);
    // Both are built first, to carry the same badge number.
    const auto first = Reminders::Build(NotificationCategories::TreasureChest(), TREASURE_CHEST_NOTIFICATION_TYPE,
                                        wording("TreasureChestCompleteNotification"), ready);
    const auto second = Reminders::Build(
        NotificationCategories::TreasureChestRetention(), TREASURE_CHEST_NOTIFICATION_TYPE,
        wording("TreasureChestCompleteNotificationRetention"), ready.AddDays(DAYS_UNTIL_SECOND_REMINDER));
    Reminders::Schedule(first);
    Reminders::Schedule(second);
}

} // namespace Tessarine
