#pragma once

#include "engine/scene/SceneObject.h"
#include "features/charms/chests/TreasureChestInstance.h"
#include "map/postlevel/PostLevelTransitionState.h"

namespace Tessarine {

class CharmRewardChestControlData;
class TreasureChest;

/// Keeps the player's chest on the map.
class TreasureChestSpawner : public Engine::Component {
public:
    using TreasureChestInstance = Tessarine::TreasureChestInstance;

    static void Describe(Engine::Fields<TreasureChestSpawner>& fields);

    /// Places the chest that the player holds. Later calls do nothing.
    void Initialize();
    /// Starts the lock of a chest that was rolled, and tells whether there was one. If so, the callback comes when it
    /// has flown from the level; without a level, at once.
    bool SpawnChestIfPending(LevelDescription* level, std::function<void()> onSpawned);

    /// Null while there is no chest on the map.
    const std::shared_ptr<TreasureChestInstance>& currentChestInstance() const { return chestInstance; }

    CharmRewardChestControlData* chestControlData = nullptr;

private:
    void OnDestroy() override;
    void CreateChest(LevelDescription* level);
    void OnChestSpawnAnimationComplete();
    void OnTreasureChestOpened(const Events::TreasureChestOpened& event);
    void FollowRecord();

    Engine::Handle<TreasureChest> chestPrefab;

    Engine::Handle<TreasureChest> treasureChest;
    std::shared_ptr<TreasureChestInstance> chestInstance;
    std::function<void()> spawnAnimationCompleteCallback;
    bool initialized = false;
};

namespace Map {

/// Puts the player's chest on the map, and waits while a new one flies there.
class PostLevelChestSpawn final : public PostLevelTransitionState {
public:
    bool canRunWithoutStateData() const override { return true; }

protected:
    Engine::Routine RunStateCoroutine() override;
};

} // namespace Map

} // namespace Tessarine
