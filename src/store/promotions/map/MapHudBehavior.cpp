/*
 * Calls OnMapHudActivated on a derived behaviour for each map HUD that appears between Activate
 * and Deactivate, and at once if a HUD is already there. It also offers a way to place a prefab
 * under a tagged object.
 */
#include "store/promotions/map/MapHudBehavior.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "map/MapUIController.h"

namespace Tessarine {
namespace {

Engine::SceneObject* FindTagged(Engine::SceneObject& root, const std::string& tag)
{
    // Depth first, with the root itself tested before its children; the first match wins, whether
    // or not the object is active.
    if (root.Tag() == tag) {
        return &root;
    }
    for (const auto& child : root.ChildList()) {
        if (Engine::SceneObject* found = FindTagged(*child, tag)) {
            return found;
        }
    }
    return nullptr;
}

} // namespace

void MapHudBehavior::Activate(const std::string& /*eventName*/)
{
    App::EventManager().RegisterListenerForEvent<Events::MapHudActivated>(this, &MapHudBehavior::HandleMapHudActivated);
    // This runs the derived override before Activate returns, so a derived class must have its
    // state ready before it calls this base method.
    if (Map::MapUIController::MapHUD()) {
        OnMapHudActivated();
    }
}

void MapHudBehavior::Deactivate()
{
    App::EventManager().UnregisterListenerForEvent<Events::MapHudActivated>(this,
                                                                            &MapHudBehavior::HandleMapHudActivated);
}

MapHudBehavior::ObjectHandle MapHudBehavior::InstantiateUnderTag(ObjectHandle prefab, const std::string& tag)
{
    const ObjectHandle parent = prefab && !tag.empty() ? FindTagged(Engine::Stage(), tag) : nullptr;
    return parent ? Instantiate(prefab, parent) : nullptr;
}

} // namespace Tessarine
