/*
 * Passes a click to the handler given at Initialize together with the button's parameters, then
 * hands the button's tutorial triggers to the FUE controller. The side column's variant also swaps
 * between two objects, one for each state, so it can serve as a tab.
 */
#include "map/hud/MapHUDButton.h"

#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"
#include "tutorial/FUEController.h"

namespace Tessarine::Map {

void MapHUDButtonParementers::Describe(Engine::Fields<MapHUDButtonParementers>& fields)
{
    fields.Add("buttonType", &MapHUDButtonParementers::buttonType);
    fields.Add("contentPrefab", &MapHUDButtonParementers::contentPrefab);
}

void MapHUDButton::Describe(Engine::Fields<MapHUDButton>& fields)
{
    fields.Add("fueTriggers", &MapHUDButton::fueTriggers);
    fields.Add("buttonParameters", &MapHUDButton::buttonParameters);
    fields.Method("OnClick", &MapHUDButton::OnClick);
}

// This only stores the handler in the parameters. OnClick does not call it; it travels to the
// click handler, which can run it.
void MapHUDButton::RegisterCustomClickHandler(std::function<void()> handler)
{
    buttonParameters.customClickHandler = std::move(handler);
}

void MapHUDButton::OnClick()
{
    // Calling an empty std::function throws, so a button without a handler skips this step and
    // still offers its tutorial.
    if (clickHandler) {
        clickHandler(buttonParameters);
    }
    FUEController().ShowButtonFUE(fueTriggers);
}

void MapHudSideBarButton::Describe(Engine::Fields<MapHudSideBarButton>& fields)
{
    fields.Base<MapHUDButton>();
    fields.Add("inactive", &MapHudSideBarButton::inactive);
    fields.Add("active", &MapHudSideBarButton::active);
}

void MapHudSideBarButton::Initialize(MapHUDClickHandler handler)
{
    MapHUDButton::Initialize(std::move(handler));
    SetTabButtonActive(true);
}

void MapHudSideBarButton::SetTabButtonActive(bool isActive)
{
    active->SetActive(isActive);
    inactive->SetActive(!isActive);
}

bool MapHudSideBarButton::IsActive() const
{
    return active->IsActiveInHierarchy();
}

} // namespace Tessarine::Map
