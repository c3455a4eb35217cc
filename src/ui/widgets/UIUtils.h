#pragma once

#include "engine/ui/controls/Button.h"

namespace Tessarine {

/// Everyday operations on the parts of a screen. The safe ones skip a part that is missing.
class UIUtils {
public:
    /// A bar at the screen's edge, and its twin that leaves room for a notch.
    struct EdgeBar {
        Engine::Handle<Engine::SceneObject> plain;
        Engine::Handle<Engine::SceneObject> notched;
    };

    /// Shows the twin at each edge where the display has a notch.
    static void FitAroundNotches(const EdgeBar& header, const EdgeBar& footer);

    static void SafeSetActive(Engine::Handle<Engine::SceneObject> object, bool active);

    /// Switches the component's whole object.
    static void SafeSetActive(Engine::Handle<Engine::Component> component, bool active);

    static void SetActiveGameObjectList(const std::vector<Engine::Handle<Engine::SceneObject>>& objects, bool active);

    template <class Owner, class Handler>
    static void SafeAddListener(Engine::Handle<Engine::Button> button, Owner* owner, Handler handler)
    {
        if (button) {
            button->Clicked.Add(owner, std::move(handler));
        }
    }

    template <class Method>
    static void SafeRemoveListener(Engine::Handle<Engine::Button> button, const Engine::Tracked* owner, Method method)
    {
        if (button) {
            button->Clicked.Remove(owner, method);
        }
    }

    /// The copy keeps the template's local placement.
    static Engine::Handle<Engine::SceneObject> InstantiatePrefab(Engine::Handle<Engine::SceneObject> prefab,
                                                                 Engine::Handle<Engine::SceneObject> parent);

    /// Moves every sprite renderer of a tree, active or not, to a sorting layer. A negative order leaves their orders.
    static void SetSpriteRenderLayerOnChildren(const Engine::SceneObject& object,
                                               std::string_view spriteSortingLayerName, int spriteSortingOrder,
                                               bool addSortingOrders);
};

} // namespace Tessarine
