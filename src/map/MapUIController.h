#pragma once

#include "app/IInitialize.h"
#include "engine/scene/Component.h"
#include "map/DeferredDialog.h"
#include "map/hud/MapHUDButtonParementers.h"

namespace Tessarine {
class LevelDescription;
class TreasureChestSpawner;
struct TreasureChestInstance;
} // namespace Tessarine

namespace Tessarine::Events {
struct LevelNodeClicked;
} // namespace Tessarine::Events

namespace Tessarine::Map {

class IslandMapHUD;
class MapHUDButton;

/// The screen side of the map. It makes the HUD, answers its buttons and the level nodes, and decides which input
/// the map takes.
class MapUIController : public Engine::Component, public IInitialize {
public:
    static void Describe(Engine::Fields<MapUIController>& fields);

    /// False until the map has started it.
    static Engine::Handle<MapUIController> Instance();
    static Engine::Handle<IslandMapHUD> MapHUD();

    /// Reports back when the HUD is there.
    void Initialize(std::function<void()> onInitialized) override;

    void HudElementClicked(const MapHUDButtonParementers& parameters);
    /// Makes a button that another feature has put on the map report here.
    void AddButton(MapHUDButton& button);
    void HideGUI();
    void ShowGUI();
    void LeaveIsland();
    void UpdateUIForNewCampaign();

    void MoveIslands(int direction);
    bool CanScrollToPreviousIsland() const;
    bool CanScrollToNextIsland() const;

    bool GlobalDisable() const;
    bool MapTapInputDisabled() const;
    bool MapSwipeInputDisabled() const;
    bool HudInputDisabled() const;

    /// For good: another scene is on its way.
    void LockInput() { lockDisabledState = true; }

    // These count: two disables need two enables.
    void DisableMapTapInput() { ++mapTapInputDisableStack; }
    void EnableMapTapInput();
    void DisableMapSwipeInput() { ++mapSwipeInputDisableStack; }
    void EnableMapSwipeInput();
    void DisableHudInput();
    void EnableHudInput();

    Engine::Handle<TreasureChestSpawner> ChestSpawner() const { return chestSpawner; }
    /// Puts the player's chest on the map, and tells whether it is a new one.
    bool SpawnChestIfAppropriate(LevelDescription* level, std::function<void()> onSpawned);
    /// Null while no chest is on the map.
    std::shared_ptr<TreasureChestInstance> GetCurrentTreasureChestInstance() const;

    void ShowIslandCompleteDialog(std::function<void()> onClosed);
    void OnIslandCompleteDialogClosed();

protected:
    void OnDestroy() override;

private:
    void LoadHud();
    void OnMapUILoaded(const std::string& conceptID, ObjectHandle prefab);
    MapHUDClickHandler ClickHandler();
    void ShowSideBar();
    Engine::Routine FollowOtherDevices();
    Engine::Routine AwaitIslandCompleteDialog(ObjectHandle dialog);
    void UpdateHudInteractability();

    void OnLevelNodeClicked(const Events::LevelNodeClicked& event);

    std::string mapUIConceptID;
    std::string sideBarDialogConceptID;
    std::string islandCompleteDialogConceptID;
    Engine::Handle<TreasureChestSpawner> chestSpawner;

    std::function<void()> OnMapUIInitialized;
    int mapTapInputDisableStack = 0;
    int mapSwipeInputDisableStack = 0;
    int hudInputDisableStack = 0;
    /// The player is on the way out of the map.
    bool lockDisabledState = false;

    Engine::Handle<IslandMapHUD> mapHud;
    ObjectHandle mapHudParent;
    DeferredDialog sideBarDialog;
    DeferredDialog settingsDialog;
    DeferredDialog islandCompleteDialog;
    DeferredDialog charmsHub;
    MapHUDButtonParementers cachedButtonParameters;
    std::function<void()> islandCompleteDialogClosedCallback;
};

} // namespace Tessarine::Map
