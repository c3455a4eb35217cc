/*
 * Swaps the island on show for that of another chunk. LoadNewIsland removes the old island and
 * asks the bundles for the new one, and OnIslandLoaded creates it and then runs the caller's
 * callback. Between the two, the pending interstitial keeps a second load out. After a failure the
 * chunk and the callback stay stored, so that Retry can begin again with both. The nodePrefab must
 * be set before an island arrives.
 */
#include "map/islands/IslandLoader.h"

#include "app/App.h"
#include "app/flow/ISceneNavigator.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/levels/CampaignDescription.h"
#include "engine/core/WhileAlive.h"
#include "engine/scene/SceneObject.h"
#include "map/IslandMapController.h"
#include "map/MapLoadFailure.h"
#include "map/islands/Island.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "social/SocialFactory.h"
#include "social/friends/FriendProgressManager.h"

#include <memory>

namespace Tessarine::Map {
namespace {

using Bundles::AssetBundleManager;

std::unique_ptr<IslandLoader> islandLoader;

} // namespace

IslandLoader& IslandLoader::Instance()
{
    if (!islandLoader) {
        islandLoader = std::make_unique<IslandLoader>();
    }
    return *islandLoader;
}

void IslandLoader::Initialize(std::function<void()> onInitialized)
{
    SocialFactory::Facebook().OnSocialNetworkDataLoaded.Add(this, [](SocialNetwork) { ReloadMap(); });
    LoadNewIsland(Metagame().GetCampaignChunkForIndex(IslandMapController::StartingIndex()),
                  [this, onInitialized = std::move(onInitialized)] {
                      // Read when the island arrives and not when the load begins, so a failure in
                      // between counts.
                      if (hasBeenMissed) {
                          // The clouds have opened for the question, and no longer hide how it comes.
                          currentIslandInstance->TransitionIn(true, onInitialized);
                      } else {
                          onInitialized();
                      }
                  });
}

void IslandLoader::LoadNewIsland(CampaignDescription* chunk, std::function<void()> onInitialized)
{
    // A call that is turned away here loses its callback too: it is neither stored nor run. The
    // check must stay ahead of the assignment below, or the running load would answer the wrong
    // caller.
    if (interstitial.IsPending()) {
        return;
    }
    interstitial.Begin();
    OnIslandInitialized = std::move(onInitialized);

    // Claimed first, so that what the two islands share stays loaded.
    AssetBundleManager::Instance()->PrepareLoadAsset(chunk->ConceptID());
    DestroyCurrentIsland();
    // Set only now, because DestroyCurrentIsland clears this field and releases the chunk that it
    // names.
    currentIslandData = chunk;
    AssetBundleManager::Instance()->LoadAsset<Engine::SceneObject>(chunk->ConceptID(),
                                                                   {this, &IslandLoader::OnIslandLoaded});
}

void IslandLoader::OnIslandLoaded(const std::string& conceptID, Engine::Handle<Engine::SceneObject> prefab)
{
    // Ended before anything else, since both Retry and a callback that asks for another island
    // would be turned away while it is pending.
    interstitial.End();
    // A prefab that has no Island on it counts as a failed load, just like one that did not come.
    const Engine::Handle<Island> currentIslandPrefab = prefab ? prefab->Find<Island>() : nullptr;
    if (!currentIslandPrefab) {
        hasBeenMissed = true;
        // The player may answer after this loader is gone, so the retry is bound to its lifetime.
        ReportMapLoadFailure(conceptID, Engine::WhileAlive(this, &IslandLoader::Retry));
        return;
    }
    currentIslandInstance = Instantiate(currentIslandPrefab);
    currentIslandInstance->Initialize(*currentIslandData, nodePrefab);
    // Taken out before it is called, so that a callback which starts another load can store its
    // own without losing it here.
    if (const std::function<void()> onInitialized = std::exchange(OnIslandInitialized, nullptr)) {
        onInitialized();
    }
}

void IslandLoader::DestroyCurrentIsland()
{
    // The asset manager may already be gone, as when the game shuts down. The island is then still
    // destroyed, only without giving its chunk back.
    const CampaignDescription* chunk = std::exchange(currentIslandData, nullptr);
    if (const auto bundles = AssetBundleManager::Instance(); bundles && chunk) {
        bundles->UnregisterRequest(chunk->ConceptID(), {this, &IslandLoader::OnIslandLoaded}, {});
        bundles->UnloadAsset(chunk->ConceptID());
    }
    if (const Engine::Handle<Island> island = std::exchange(currentIslandInstance, {})) {
        Engine::Destroy(island->Owner());
    }
}

void IslandLoader::Destroy()
{
    // Holds the loader until the end of this method, because the lines below still use its
    // members. The global pointer is empty from here on, and on return this object no longer
    // exists.
    const std::unique_ptr<IslandLoader> self = std::move(islandLoader);
    interstitial.End();
    DestroyCurrentIsland();
}

/// A login may have brought other progress. The hourly news of the friends brings none.
void IslandLoader::ReloadMap()
{
    if (FriendProgressManager::Instance().isLoaded()) {
        return;
    }

    // A player on the way into a level has already paid a life for it.
    if (App::SceneNavigator().IsOnMap() && !App::SceneNavigator().CurrentLevel()) {
        Metagame().ClearLastLevelPlayed();
        App::SceneNavigator().GoToMap();
    }
}

} // namespace Tessarine::Map
