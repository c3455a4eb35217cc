#pragma once

#include "engine/animation/Tween.h"
#include "map/hud/SideColumn.h"

namespace Engine {
class CanvasGroup;
class Label;
} // namespace Engine

namespace Tessarine::Meta {
class BackButton;
}

namespace Tessarine::Map {

/// The screen layer of the map: header, footer, side column, the island buttons and the island's name.
class IslandMapHUD : public Engine::Component {
public:
    using HUDElements = Map::HUDElements;

    static void Describe(Engine::Fields<IslandMapHUD>& fields);

    void Initialize(MapHUDClickHandler handler);
    void NotifyHudElementClicked(const MapHUDButtonParementers& parameters) const { hudElementClicked(parameters); }

    /// Slide the parts off the screen and back.
    void HideHudElements();
    void ShowHudElements();
    void Enable(bool isInteractable);

    /// What belongs to the old island fades: its name and, on the way to an event or home, the buttons.
    void LeaveIsland(bool isEvent);
    void UpdateHUDVisualization(bool isEvent);
    void UpdateNavigationButtons();
    /// Fades the name of the island on show in, and after a while out.
    void ShowIslandName();

    const SideColumn::Buttons& SideBarPrefabs() const { return sideColumn.Prefabs(); }
    ObjectHandle TreasureChestSpawnTarget() const { return treasureChestSpawnTarget; }

private:
    void FollowChest();
    void OnBackButtonClicked();
    void MoveParts(Engine::Vec2 footer, Engine::Vec2 header, Engine::Vec2 sidebar) const;
    void FadeName(float from, float to);
    Engine::Routine PresentName();

    ObjectHandle headerAnchor;
    float headerOffset = 256;
    bool hideHeaderWhenObscured = false;
    ObjectHandle footerAnchor;
    float footerOffset = -200;
    bool hideFooterWhenObscured = false;
    ObjectHandle sidebarButtonListAnchor;
    float sidebarOffset = 180;
    bool hideSidebarWhenObscured = false;
    float guiHideTime = 1;

    ObjectHandle previousButton;
    ObjectHandle nextButton;
    ObjectHandle nextButtonLocked;
    std::vector<std::string> defaultSidebarButtonConceptIDs;
    std::vector<Engine::Handle<MapHUDButton>> bakedInButtons;
    Engine::Handle<Engine::CanvasGroup> canvasGroup;
    ObjectHandle treasureChestSpawnTarget;
    /// What the charms button shows while no chest sits on it.
    ObjectHandle emojiButtonContents;

    Engine::Handle<Engine::CanvasGroup> islandNameCanvasGroup;
    Engine::Handle<Engine::Label> islandName;
    float nameFadeTime = 0.5f;
    float nameShowTime = 2;

    ObjectHandle islandHUD;
    ObjectHandle eventIslandHUD;
    Engine::Handle<Meta::BackButton> backButton;
    ObjectHandle HUDHeader;
    ObjectHandle HUDFooter;
    ObjectHandle HUDHeaderNotch;
    ObjectHandle HUDFooterNotch;

    Engine::Vec2 headerStartPos{};
    Engine::Vec2 footerStartPos{};
    Engine::Vec2 sidebarStartPos{};
    MapHUDClickHandler hudElementClicked;
    Engine::Tween activeTween;
    SideColumn sideColumn;
};

} // namespace Tessarine::Map
