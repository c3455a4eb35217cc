/*
 * Builds one tab per prefab, shows the content of the chosen tab and slides the dialog in and out.
 * A tab's click comes back to ShowContent, which swaps the content and lights the matching tab.
 * Close only starts the outro; OnSlideOutComplete, exposed by name in Describe, finishes it.
 */
#include "map/hud/MapHUDSideBar.h"

#include "app/IInitialize.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine::Map {

void MapHUDSideBar::Describe(Engine::Fields<MapHUDSideBar>& fields)
{
    fields.Base<Dialog>();
    fields.Add("buttonListAnchor", &MapHUDSideBar::buttonListAnchor);
    fields.Add("contentAnchor", &MapHUDSideBar::contentAnchor);
    fields.Add("animator", &MapHUDSideBar::animator);
    fields.Method("OnSlideOutComplete", &MapHUDSideBar::OnSlideOutComplete);
}

void MapHUDSideBar::Initialize(const std::vector<Engine::Handle<MapHudSideBarButton>>& tabPrefabs,
                               const MapHUDButtonParementers& initialTab)
{
    for (const Engine::Handle<MapHudSideBarButton>& prefab : tabPrefabs) {
        tabButtons.push_back(Instantiate(prefab, buttonListAnchor));
        tabButtons.back()->Initialize([this](const MapHUDButtonParementers& tab) { ShowContent(tab); });
    }
    // The tabs must exist by now, because ShowContent also sets which of them is lit.
    ShowContent(initialTab);
    SlideIn();
}

void MapHUDSideBar::ShowContent(const MapHUDButtonParementers& tab)
{
    // currentTab starts empty and so differs from any type, which lets the first call through. A
    // second click on the same tab ends here and keeps its content.
    if (std::exchange(currentTab, tab.buttonType) == tab.buttonType) {
        return;
    }
    const auto former = std::exchange(contentObject, Instantiate(tab.contentPrefab, contentAnchor));
    // What goes fades away over what comes.
    contentObject->SetAsFirstSibling();
    LeaveInMotion(former);
    for (const Engine::Handle<MapHudSideBarButton>& button : tabButtons) {
        button->SetTabButtonActive(button->ButtonType() == tab.buttonType);
    }
    // Each content prefab needs an IInitialize component, as the result is used at once. The empty
    // callback means that nobody waits for it.
    contentObject->Find<IInitialize>()->Initialize({});
}

void MapHUDSideBar::SlideIn()
{
    animator->Play("Open");
}

void MapHUDSideBar::SlideOut()
{
    if (!animator->IsInState("Close")) {
        animator->Play("Close");
    }
}

} // namespace Tessarine::Map
