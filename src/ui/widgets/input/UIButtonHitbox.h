#pragma once

#include "engine/ui/Graphic.h"

namespace Tessarine {

/// An invisible child of a button that grows when it first runs, so that the button is easier to hit.
class UIButtonHitbox : public Engine::HitArea {
public:
    static void Describe(Engine::Fields<UIButtonHitbox>& fields);

    /// Whether it enlarges its own object when there is no target.
    bool AutoAcquireTransform = true;
    Engine::Handle<Engine::SceneObject> TargetTransform;
    float ScaleTo = 1.15f;

protected:
    void OnFirstRun() override;
    void OnDestroy() override;

private:
    std::optional<Engine::Vec2> originalSize;
};

} // namespace Tessarine
