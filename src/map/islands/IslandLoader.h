#pragma once

#include "app/IInitialize.h"
#include "engine/core/Handle.h"
#include "map/DownloadInterstitial.h"

#include <string>

namespace Engine {
class SceneObject;
}

namespace Tessarine {
class CampaignDescription;
}

namespace Tessarine::Map {

class Island;
class IslandTransition;
class LevelNode;

/// Loads a chunk's island from the bundles and sets it up. There is at most one island at a time.
class IslandLoader final : public IInitialize, public Engine::Tracked {
public:
    static IslandLoader& Instance();

    /// Loads the island that the map opens on.
    void Initialize(std::function<void()> onInitialized) override;
    /// Ignored while another island is loading. If the island does not come, the player is asked whether to try again.
    void LoadNewIsland(CampaignDescription* chunk, std::function<void()> onInitialized);
    /// Removes the island and this loader: the next Instance is a new one.
    void Destroy();

    Engine::Handle<Island> CurrentIslandInstance() const { return currentIslandInstance; }
    /// The chunk that shows, or is loading.
    CampaignDescription* CurrentCampaignDescription() const { return currentIslandData; }

    Engine::Handle<LevelNode> nodePrefab;
    Engine::Handle<IslandTransition> transitionPrefab;

private:
    void OnIslandLoaded(const std::string& conceptID, Engine::Handle<Engine::SceneObject> prefab);
    void Retry() { LoadNewIsland(currentIslandData, OnIslandInitialized); }
    void DestroyCurrentIsland();
    static void ReloadMap();

    std::function<void()> OnIslandInitialized;
    CampaignDescription* currentIslandData = nullptr;
    Engine::Handle<Island> currentIslandInstance;
    /// An island did not come, and the player was told.
    bool hasBeenMissed = false;
    /// Pending for as long as an island is loading.
    DownloadInterstitial interstitial;
};

} // namespace Tessarine::Map
