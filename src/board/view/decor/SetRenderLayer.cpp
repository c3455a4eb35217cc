/*
 * Works out a sorting layer from a gameplay layer, a target and an offset, and writes it to the
 * owner's renderers. Resets, updates and gameplay changes all end in Apply, which also records the
 * numeric layer that others can read.
 */
#include "board/view/decor/SetRenderLayer.h"

#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

namespace {

template <class Visitor>
void ForEachRenderer(const Engine::SceneObject& object, bool includeChildren, const Visitor& visit)
{
    for (const auto& component : object.ComponentList()) {
        if (auto* renderer = dynamic_cast<Engine::Renderer*>(component.get())) {
            visit(*renderer);
        }
    }
    if (includeChildren) {
        for (const auto& child : object.ChildList()) {
            ForEachRenderer(*child, true, visit);
        }
    }
}

} // namespace

void SetRenderLayer::Describe(Engine::Fields<SetRenderLayer>& fields)
{
    fields.Add("RenderLayer", &SetRenderLayer::RenderLayer);
    fields.Add("LayerOffset", &SetRenderLayer::LayerOffset);
    fields.Add("includeChildren", &SetRenderLayer::includeChildren);
    fields.Add("orderInLayer", &SetRenderLayer::orderInLayer);
    fields.Add("spansCells", &SetRenderLayer::spansCells);
    fields.Method("SetGameplayLayer", &SetRenderLayer::SetGameplayLayer);
}

void SetRenderLayer::OnFirstRun()
{
    // The configured details go first so that a waiting request can override them. If that request
    // keeps the order, the configured order stands.
    ResetLayerDetails();
    initialized = true;
    if (pendingChange) {
        Apply(0, *pendingChange);
    }
}

void SetRenderLayer::UpdateLayerDetails(RenderLayerTarget target, int offset, int order)
{
    if (initialized) {
        // The details are not stored in the fields, so the next reset or gameplay change goes back
        // to the configured target and offset.
        Apply(0, {target, offset, order});
    } else {
        pendingChange = {target, offset, order};
    }
}

void SetRenderLayer::ResetLayerDetails()
{
    Apply(gameplayLayer, {RenderLayer, LayerOffset, orderInLayer});
}

void SetRenderLayer::SetGameplayLayer(int layer)
{
    // Remembered for later resets, including the one in the first run.
    gameplayLayer = layer;
    Apply(layer, {RenderLayer, LayerOffset, KEEP_ORDER});
}

void SetRenderLayer::Apply(int layer, Details details)
{
    numericRenderLayer = Constants::GetNumericRenderLayer(layer, details.target, details.offset);
    const std::string layerName = Constants::GetRenderLayer(layer, details.target, details.offset);
    ForEachRenderer(Owner(), includeChildren, [&](Engine::Renderer& renderer) {
        renderer.SetSortingLayerName(layerName);
        // KEEP_ORDER is -1, so -1 cannot be set as a real sorting order.
        if (details.order != KEEP_ORDER) {
            renderer.SetSortingOrder(details.order);
        }
    });
}

} // namespace Tessarine::View
