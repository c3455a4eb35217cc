/*
 * Keeps the chest on the map in step with the tracked record. A chest is placed at startup, after
 * a level or when the record brings another one, and each way ends in `CreateChest`, which builds
 * the instance from the record. `FollowRecord` drops an instance that no longer matches and takes
 * up the next chest. The post-level state at the end passes a callback along so that it can wait
 * for the flight.
 */
#include "features/charms/screens/chests/TreasureChestSpawner.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "features/charms/chests/CharmRewardChestControlData.h"
#include "features/charms/chests/SpawnedTreasureChestTrackedData.h"
#include "features/charms/screens/chests/TreasureChest.h"
#include "map/MapUIController.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"

namespace Tessarine {

namespace {

SpawnedTreasureChestTrackedData& SpawnedChest()
{
    return SpawnedTreasureChestTrackedData::Instance();
}

} // namespace

void TreasureChestSpawner::Describe(Engine::Fields<TreasureChestSpawner>& fields)
{
    fields.Add("chestControlData", &TreasureChestSpawner::chestControlData);
    fields.Add("chestPrefab", &TreasureChestSpawner::chestPrefab);
}

void TreasureChestSpawner::Initialize()
{
    if (std::exchange(initialized, true)) {
        return;
    }
    chestControlData->InitializeChestData();
    if (SpawnedChest().DoesPlayerHaveExistingChest()) {
        CreateChest(nullptr);
    }
    // Once a level has been played, a pending chest is left to the post-level state, which can let
    // it fly from that level.
    if (!Metagame().HasPlayedAnyLevelSinceStartup()) {
        SpawnChestIfPending(nullptr, {});
    }
    IEventManager& events = App::EventManager();
    events.RegisterListenerForEvent<Events::TreasureChestOpened>(this, &TreasureChestSpawner::OnTreasureChestOpened);
    events.RegisterListenerForEvent<Events::NetworkDataLoaded>(this, [this](const auto&) { FollowRecord(); });
}

void TreasureChestSpawner::OnDestroy()
{
    if (treasureChest) {
        Destroy(treasureChest->Owner());
    }
}

void TreasureChestSpawner::CreateChest(LevelDescription* level)
{
    chestInstance = TreasureChestInstance::FromRecord(*chestControlData);
    chestInstance->level = level;
    treasureChest = Instantiate(chestPrefab);
    treasureChest->Initialize(chestInstance);
}

bool TreasureChestSpawner::SpawnChestIfPending(LevelDescription* level, std::function<void()> onSpawned)
{
    if (!SpawnedChest().IsSpawnPending()) {
        return false;
    }
    // The record is settled first, because `CreateChest` reads it. The callback is stored before
    // the branch below, because without a level it is called right away.
    SpawnedChest().FinalizeSpawnedChest();
    spawnAnimationCompleteCallback = std::move(onSpawned);
    CreateChest(level);
    if (level) {
        treasureChest->animationCompleteSignal.Add(this, &TreasureChestSpawner::OnChestSpawnAnimationComplete);
    } else {
        OnChestSpawnAnimationComplete();
    }
    return true;
}

void TreasureChestSpawner::OnChestSpawnAnimationComplete()
{
    // Emptied before the call, so a stored callback runs once at most and may itself start another
    // spawn without wiping out the new callback.
    if (const auto callback = std::exchange(spawnAnimationCompleteCallback, nullptr)) {
        callback();
    }
}

void TreasureChestSpawner::OnTreasureChestOpened(const Events::TreasureChestOpened&)
{
    chestInstance.reset();
    // The cloud may have brought the next chest while this one was being opened.
    CallAfter(0, [this] { FollowRecord(); });
}

/// The cloud can bring another chest, or the news that this one was opened elsewhere.
void TreasureChestSpawner::FollowRecord()
{
    if (chestInstance && !chestInstance->MatchesRecord()) {
        // The spawner listens to this event too: its handler clears `chestInstance`, which the
        // check below needs before it can place the next chest. The call after it frees whoever
        // still waits for the lost chest's flight.
        App::EventManager().SendEvent<Events::TreasureChestOpened>();
        OnChestSpawnAnimationComplete();
    }
    if (!chestInstance && SpawnedChest().DoesPlayerHaveExistingChest()) {
        CreateChest(nullptr);
    }
}

Engine::Routine Map::PostLevelChestSpawn::RunStateCoroutine()
{
    LevelDescription* level = stateData ? stateData->level : nullptr;
    const bool isPlaced = MapUIController::Instance()->SpawnChestIfAppropriate(level, Continuation());
    // A null level means no flight, so nothing is awaited then.
    if (isPlaced && level && Metagame().AreWeOnTheMainCampaign()) {
        co_await WaitToContinue();
    }
}

} // namespace Tessarine
