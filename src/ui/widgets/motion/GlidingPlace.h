#pragma once

#include "engine/scene/SceneObject.h"

#include <optional>

namespace Tessarine {

/// Lets its object glide to its new place when the layout that it stands in changes.
class GlidingPlace : public Engine::Component {
public:
    static void Describe(Engine::Fields<GlidingPlace>& fields);

private:
    void OnEnable() override { seen.reset(); }
    void OnLateUpdate() override;

    float seconds = 0.25f;

    /// Where the object was last put. It is elsewhere once the layout has placed it anew.
    std::optional<Engine::Vec2> seen;
    Engine::Vec2 start{};
    Engine::Vec2 destination{};
    float progress = 1;
};

} // namespace Tessarine
