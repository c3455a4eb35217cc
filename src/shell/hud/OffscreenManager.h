#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"
#include "engine/util/OrderedMap.h"

namespace Tessarine::Events {
struct ConstellationsTabSlidingBegin;
struct ConstellationsTabSlidingComplete;
struct LiveHubClosing;
struct LiveHubOpened;
struct MapLoaded;
} // namespace Tessarine::Events

namespace Tessarine::Ui {

/// Switches off whole groups of objects while a panel that slides over the map hides them.
class OffscreenManager : public Engine::Tracked {
public:
    enum class ViewGroupType { None, Crafting, Constellations, SagaMapOnly, SagaAndConstellations, LiveHubOnly };

    static OffscreenManager& Instance();

    void RegisterToViewGroup(Engine::Handle<Engine::SceneObject> object, ViewGroupType group);
    void EnableViewGroup(ViewGroupType group, bool enable);

    /// Switches these two groups on and all others off.
    void ToggleViewGroups(ViewGroupType first, ViewGroupType second);

    void ClearAllReferences() { ViewGroupMap.clear(); }
    /// From then on, groups change only when they are told to.
    void RemoveListeners() { SetListening(false); }

    void OnLiveHubOpened(const Events::LiveHubOpened&) { ShowLiveHub(true); }
    void OnLiveHubClosing(const Events::LiveHubClosing&) { ShowLiveHub(false); }

private:
    OffscreenManager();

    void SetListening(bool isListening);
    void OnMapLoaded(const Events::MapLoaded&);
    void OnConstellationsTabSlidingBegin(const Events::ConstellationsTabSlidingBegin&);
    void OnConstellationsTabSlidingComplete(const Events::ConstellationsTabSlidingComplete& event);
    void ShowLiveHub(bool isShown);

    Engine::OrderedMap<ViewGroupType, std::vector<Engine::Handle<Engine::SceneObject>>> ViewGroupMap;
};

/// Puts its object into a group of the OffscreenManager.
class RegisterWithOffscreenManager : public Engine::Component {
public:
    static void Describe(Engine::Fields<RegisterWithOffscreenManager>& fields);

protected:
    void OnCreate() override;

private:
    OffscreenManager::ViewGroupType VisibleDuring = OffscreenManager::ViewGroupType::None;
    bool StayActiveOnStart = true;
};

} // namespace Tessarine::Ui
