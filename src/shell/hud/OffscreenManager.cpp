/*
 * Switches groups of scene objects on and off when events report that the map has loaded, the
 * constellations' tab slides or the live hub opens or closes. Objects join a group through
 * RegisterWithOffscreenManager as they are created. The one manager starts to listen when Instance
 * is first called.
 */
#include "shell/hud/OffscreenManager.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "features/constellations/ConstellationEvents.h"
#include "features/rewards/screens/hub/LiveHubEvents.h"

namespace Tessarine::Ui {

using enum OffscreenManager::ViewGroupType;

OffscreenManager& OffscreenManager::Instance()
{
    static OffscreenManager manager;
    return manager;
}

OffscreenManager::OffscreenManager()
{
    SetListening(true);
}

void OffscreenManager::SetListening(bool isListening)
{
    // Deduces the event's type from the handler, so one list below serves both to register and to
    // unregister. A new handler added there is covered in both directions.
    const auto set = [&]<class Event>(void (OffscreenManager::*handler)(const Event&)) {
        if (isListening) {
            App::EventManager().RegisterListenerForEvent<Event>(this, handler);
        } else {
            App::EventManager().UnregisterListenerForEvent<Event>(this, handler);
        }
    };
    set(&OffscreenManager::OnMapLoaded);
    set(&OffscreenManager::OnConstellationsTabSlidingBegin);
    set(&OffscreenManager::OnConstellationsTabSlidingComplete);
    set(&OffscreenManager::OnLiveHubOpened);
    set(&OffscreenManager::OnLiveHubClosing);
}

void OffscreenManager::RegisterToViewGroup(Engine::Handle<Engine::SceneObject> object, ViewGroupType group)
{
    auto& members = ViewGroupMap[group];
    // Handles of destroyed objects are cleared out here, when the group gets a new registration.
    // Until then EnableViewGroup skips them.
    std::erase(members, nullptr);
    if (std::ranges::count(members, object) == 0) {
        members.push_back(object);
    }
}

void OffscreenManager::EnableViewGroup(ViewGroupType group, bool enable)
{
    // A copy: objects that wake up register themselves.
    for (const Engine::Handle<Engine::SceneObject>& member : ViewGroupMap.ValueOr(group)) {
        if (member) {
            member->SetActive(enable);
        }
    }
}

void OffscreenManager::ToggleViewGroups(ViewGroupType first, ViewGroupType second)
{
    // Only groups that have been registered are visited. None is a group like the others here, so
    // its members go off too unless it is named.
    for (const ViewGroupType group : ViewGroupMap.Keys()) {
        EnableViewGroup(group, group == first || group == second);
    }
}

void OffscreenManager::OnMapLoaded(const Events::MapLoaded&)
{
    ShowLiveHub(false);
    EnableViewGroup(Constellations, false);
    EnableViewGroup(ViewGroupType::Crafting, false);
}

void OffscreenManager::OnConstellationsTabSlidingBegin(const Events::ConstellationsTabSlidingBegin&)
{
    // Both sides are in view during the slide, so both are switched on before it, and the one left
    // hidden goes off only when it completes.
    for (const ViewGroupType group : {SagaMapOnly, SagaAndConstellations, Constellations}) {
        EnableViewGroup(group, true);
    }
}

void OffscreenManager::OnConstellationsTabSlidingComplete(const Events::ConstellationsTabSlidingComplete& event)
{
    // With isShowing true, Constellations and SagaAndConstellations stay on, while SagaMapOnly,
    // Crafting and LiveHubOnly go off.
    ToggleViewGroups(event.isShowing ? Constellations : SagaMapOnly, SagaAndConstellations);
}

void OffscreenManager::ShowLiveHub(bool isShown)
{
    // The map's two groups are always the opposite of the hub's. Constellations and Crafting keep
    // their state.
    EnableViewGroup(SagaMapOnly, !isShown);
    EnableViewGroup(SagaAndConstellations, !isShown);
    EnableViewGroup(LiveHubOnly, isShown);
}

void RegisterWithOffscreenManager::Describe(Engine::Fields<RegisterWithOffscreenManager>& fields)
{
    fields.Add("VisibleDuring", &RegisterWithOffscreenManager::VisibleDuring);
    fields.Add("StayActiveOnStart", &RegisterWithOffscreenManager::StayActiveOnStart);
}

void RegisterWithOffscreenManager::OnCreate()
{
    // Registers first, so that an object which starts inactive is already known to its group and
    // can be switched on later.
    OffscreenManager::Instance().RegisterToViewGroup(Owner(), VisibleDuring);
    Owner().SetActive(StayActiveOnStart);
}

} // namespace Tessarine::Ui
