#pragma once

#include "engine/scene/SceneObject.h"
#include "store/promotions/PromotionBehavior.h"

namespace Tessarine::Events {
struct MapHudActivated;
}

namespace Tessarine {

/// The base of behaviours that have work to do on each map's HUD, also on one that was there before their promotion.
class MapHudBehavior : public PromotionBehavior {
public:
    void Activate(const std::string& eventName) override;
    void Deactivate() override;

protected:
    using ObjectHandle = Engine::Handle<Engine::SceneObject>;

    virtual void OnMapHudActivated() = 0;

    /// A copy of the template under the object with that tag, even in a part of the HUD that does not show just now.
    /// False when either is missing.
    static ObjectHandle InstantiateUnderTag(ObjectHandle prefab, const std::string& tag);

private:
    void HandleMapHudActivated(const Events::MapHudActivated&) { OnMapHudActivated(); }
};

} // namespace Tessarine
