#pragma once

#include "engine/ui/layout/Layout.h"

#include <optional>

namespace Tessarine {

/// Lets its object glide to its new place when the layout that it stands in changes.
class GlidingPlace : public Engine::LayoutFitter {
public:
    static void Describe(Engine::Fields<GlidingPlace>& fields);

    /// Takes note of where the layout has just put the object, and puts it back.
    void Fit(Engine::Axis axis) override;

private:
    void OnEnable() override;
    void OnLateUpdate() override;

    float seconds = 0.25f;

    /// Where the object was last seen.
    std::optional<Engine::Vec2> seen;
    Engine::Vec2 start{};
    Engine::Vec2 destination{};
    float progress = 1;
};

} // namespace Tessarine
