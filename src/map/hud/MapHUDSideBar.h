#pragma once

#include "map/hud/MapHUDButton.h"
#include "ui/dialogs/Dialog.h"

#include <optional>

namespace Engine {
class Animator;
}

namespace Tessarine::Map {

/// The dialog that slides in from the side, with a tab for each button of the side column.
class MapHUDSideBar : public Dialog {
public:
    static void Describe(Engine::Fields<MapHUDSideBar>& fields);

    void Initialize(const std::vector<Engine::Handle<MapHudSideBarButton>>& tabPrefabs,
                    const MapHUDButtonParementers& initialTab);
    void ShowContent(const MapHUDButtonParementers& tab);
    void Close() override { SlideOut(); }

private:
    void SlideIn();
    void SlideOut();
    void OnSlideOutComplete() { OnOutroComplete(); }

    Engine::Handle<Engine::SceneObject> buttonListAnchor;
    Engine::Handle<Engine::SceneObject> contentAnchor;
    Engine::Handle<Engine::Animator> animator;

    std::vector<Engine::Handle<MapHudSideBarButton>> tabButtons;
    Engine::Handle<Engine::SceneObject> contentObject;
    std::optional<HUDElements> currentTab;
};

} // namespace Tessarine::Map
