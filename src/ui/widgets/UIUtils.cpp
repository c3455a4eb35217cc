/*
 * Small stateless helpers that switch, copy and sort scene objects. The SafeSetActive overloads
 * check for null before they touch an object, and the list version passes each entry through them,
 * so lists may have gaps.
 */
#include "ui/widgets/UIUtils.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "engine/render/SpriteRenderer.h"

namespace Tessarine {

void UIUtils::FitAroundNotches(const EdgeBar& header, const EdgeBar& footer)
{
    // Each edge is swapped on its own, and its two objects must be set if there is a notch.
    // Nothing here swaps them back.
    if (App::PlugIns().GetBottomNotchDisplayHeight() > 0) {
        footer.plain->SetActive(false);
        footer.notched->SetActive(true);
    }
    if (App::PlugIns().GetTopNotchDisplayHeight() > 0) {
        header.plain->SetActive(false);
        header.notched->SetActive(true);
    }
}

void UIUtils::SafeSetActive(Engine::Handle<Engine::SceneObject> object, bool active)
{
    if (object) {
        object->SetActive(active);
    }
}

void UIUtils::SafeSetActive(Engine::Handle<Engine::Component> component, bool active)
{
    if (component) {
        component->Owner().SetActive(active);
    }
}

void UIUtils::SetActiveGameObjectList(const std::vector<Engine::Handle<Engine::SceneObject>>& objects, bool active)
{
    for (const auto& object : objects) {
        SafeSetActive(object, active);
    }
}

Engine::Handle<Engine::SceneObject> UIUtils::InstantiatePrefab(Engine::Handle<Engine::SceneObject> prefab,
                                                               Engine::Handle<Engine::SceneObject> parent)
{
    return Engine::Instantiate(prefab, parent);
}

void UIUtils::SetSpriteRenderLayerOnChildren(const Engine::SceneObject& object, std::string_view spriteSortingLayerName,
                                             int spriteSortingOrder, bool addSortingOrders)
{
    // Without a layer name the sorting orders stay untouched too.
    if (spriteSortingLayerName.empty()) {
        return;
    }
    for (const auto& renderer : object.FindAllInChildren<Engine::SpriteRenderer>(Engine::Inactive::Include)) {
        if (spriteSortingOrder >= 0) {
            // Adding keeps the renderers' order among themselves: a base of 10 turns 0 and 3 into
            // 10 and 13. It builds on the present order, so a second call would make them 20 and
            // 23.
            renderer->SetSortingOrder(spriteSortingOrder + (addSortingOrders ? renderer->SortingOrder() : 0));
        }
        renderer->SetSortingLayerName(spriteSortingLayerName);
    }
}

} // namespace Tessarine
