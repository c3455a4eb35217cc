#pragma once

#include "content/levels/CampaignDescription.h"
#include "engine/scene/Component.h"
#include "map/hud/MapHUDButtonParementers.h"

#include <vector>

namespace Tessarine::Map {

/// A button of the map's HUD. It reports what it stands for, and may begin a tutorial.
class MapHUDButton : public Engine::Component {
public:
    static void Describe(Engine::Fields<MapHUDButton>& fields);

    virtual void Initialize(MapHUDClickHandler handler) { clickHandler = std::move(handler); }
    void RegisterCustomClickHandler(std::function<void()> handler);
    HUDElements ButtonType() const { return buttonParameters.buttonType; }
    void OnClick();

private:
    std::vector<FUETrigger> fueTriggers;
    MapHUDButtonParementers buttonParameters;
    MapHUDClickHandler clickHandler;
};

/// A button of the side column, which serves again as a tab of the side bar.
class MapHudSideBarButton : public MapHUDButton {
public:
    static void Describe(Engine::Fields<MapHudSideBarButton>& fields);

    void Initialize(MapHUDClickHandler handler) override;
    void SetTabButtonActive(bool isActive);
    bool IsActive() const;

private:
    Engine::Handle<Engine::SceneObject> inactive;
    Engine::Handle<Engine::SceneObject> active;
};

} // namespace Tessarine::Map
