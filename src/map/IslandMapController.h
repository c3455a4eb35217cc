#pragma once

#include "app/events/SceneEvents.h"
#include "app/states/StateMachine.h"
#include "map/IMapController.h"
#include "map/states/MapStates.h"

namespace Tessarine::Map {

/// The root of the map. It knows which island shows, drives the map's states, and hides the HUD behind dialogs.
class IslandMapController final : public IMapController {
public:
    IslandMapController(Engine::Handle<MapUIController> screen, MapConcepts templateConcepts);

    /// After a level, the island that the player left; otherwise the one they have come to.
    static int StartingIndex();

    int HighlightedIndex() const override;
    int CurrentIndex() const override { return currentIndex; }

    void Initialize() override;
    void Destroy() override;

    bool ChangeActiveCampaign(CampaignList* campaign) override;
    void SwitchToCampaignChunk(CampaignDescription* chunk) override;
    void SwitchToCampaignChunk(int index) override;
    void UpdateDataToCampaignIndex(int index) override;

    bool BlockAllMapInput() const override;

private:
    void StartStateMachine();
    void TryQueued(std::type_index, const std::any&);

    void OnFirstDialogOpened(const Events::FirstDialogOpened&) { RequestGUI(false); }
    void OnLastDialogClosed(const Events::LastDialogClosed&) { RequestGUI(true); }
    void OnMapUIControllerLoaded(const Events::MapUIControllerLoaded&);
    void RequestGUI(bool enabled);

    Engine::Handle<MapUIController> uiController;
    MapConcepts concepts;
    std::unique_ptr<Kestro::States::StateMachine> controllingStateMachine;
    bool isInitialized = false;
    bool guiEnabled = false;
    /// What was asked for while there was no screen to ask.
    bool guiSetEnable = false;
    int currentIndex = 0;
    // What was asked for while the state could not change.
    CampaignList* queuedCampaign = nullptr;
    CampaignDescription* queuedChunk = nullptr;
};

} // namespace Tessarine::Map
