#pragma once

#include "app/states/State.h"
#include "engine/core/Handle.h"
#include "map/DownloadInterstitial.h"

#include <string>

// The five states of the map. Nothing updates them: loads, animations and the post-level states drive every step.

namespace Engine {
class SceneObject;
}

namespace Tessarine {
class CampaignDescription;
class CampaignList;
} // namespace Tessarine

namespace Tessarine::Map {

class IslandTransition;
class MapUIController;

/// The concept ids of the templates that all islands share.
struct MapConcepts {
    std::string mapNodeConceptID;
    std::string islandTransitionConceptID;
};

/// A state of the map. One that sets itself blocking clears that before it asks for the next.
class MapState : public Kestro::States::State, public Engine::Tracked {
public:
    bool IsBlocking() const override { return isBlocking; }
    void SetIsBlocking(bool blocking) override { isBlocking = blocking; }
    virtual bool BlocksAllMapInput() const { return true; }

private:
    bool isBlocking = false;
};

/// Loads the campaign and the shared templates, and then the first island and the HUD.
class MapInitializeState final : public MapState {
public:
    MapInitializeState(Engine::Handle<MapUIController> screen, MapConcepts templateConcepts);

    bool BlocksAllMapInput() const override { return IsBlocking(); }
    void Enter(const std::any&) override;
    void Exit(const std::any&) override { interstitial.End(); }

private:
    void OnCampaignListLoaded(const std::string& conceptID, Engine::Handle<CampaignList> campaign);
    void LoadTemplates();
    void OnTransitionPrefabLoaded(const std::string& conceptID, Engine::Handle<Engine::SceneObject> prefab);
    void OnNodePrefabLoaded(const std::string& conceptID, Engine::Handle<Engine::SceneObject> prefab);
    void OnTemplateAnswered();
    void Retry();
    void OnInitialized();

    Engine::Handle<MapUIController> mapUIController;
    MapConcepts concepts;
    int awaitedTemplates = 0;
    DownloadInterstitial interstitial;
};

/// Runs the post-level states, which decide for themselves whether the map takes input.
class MapEntryState final : public MapState {
public:
    bool BlocksAllMapInput() const override { return false; }
    void Enter(const std::any&) override;

private:
    void OnPostLevelStatesComplete();
};

/// The map at rest.
class MapIdleState final : public MapState {
public:
    bool BlocksAllMapInput() const override { return false; }
};

/// Slides one island out and the next one in.
class ChangeIslandState final : public MapState {
public:
    struct ChangeIslandStateParameters {
        CampaignDescription* campaignDescription = nullptr;
        bool movingToNext = false;
    };

    void Enter(const std::any& payload) override;

private:
    void LoadIsland();
    void OnIslandInitialized();

    ChangeIslandStateParameters stateParams;
    Engine::Handle<IslandTransition> transitionObject;
};

/// Releases what the map has loaded.
class MapExitState final : public MapState {
public:
    explicit MapExitState(MapConcepts templateConcepts) : concepts(std::move(templateConcepts)) {}

    void Enter(const std::any&) override;

private:
    MapConcepts concepts;
};

} // namespace Tessarine::Map
