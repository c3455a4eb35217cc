#pragma once

#include "app/Constants.h"
#include "engine/scene/Component.h"

#include <optional>

namespace Tessarine::View {

/// Puts an object's renderers on one of the board's sorting layers, and lifts them while their group moves.
class SetRenderLayer : public Engine::Component {
public:
    /// Leaves each renderer the order that it has among the others of the object.
    static constexpr int KEEP_ORDER = -1;

    static void Describe(Engine::Fields<SetRenderLayer>& fields);

    /// Before the first run, the last request waits for it.
    void UpdateLayerDetails(RenderLayerTarget target, int offset, int order);
    void ResetLayerDetails();
    /// 0 is the resting board; anything else lifts the object above it, until the next call. Also a message.
    void SetGameplayLayer(int layer);

    int GetNumericRenderLayer() const { return numericRenderLayer; }
    int GetOrderInLayer() const { return orderInLayer; }

    RenderLayerTarget RenderLayer = RenderLayerTarget::Foreground;
    int LayerOffset = 0;
    /// Also the renderers below the object, inactive ones included.
    bool includeChildren = false;
    int orderInLayer = KEEP_ORDER;
    /// The art reaches into the cells around, so it must not be raised with one of them.
    bool spansCells = false;

protected:
    void OnFirstRun() override;

private:
    struct Details {
        RenderLayerTarget target;
        int offset;
        int order;
    };

    void Apply(int layer, Details details);

    std::optional<Details> pendingChange;
    int gameplayLayer = 0;
    int numericRenderLayer = 0;
    bool initialized = false;
};

} // namespace Tessarine::View
