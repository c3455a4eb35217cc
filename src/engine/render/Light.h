#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Engine {

/// The scene's one light, shining along its object's Z axis. It brightens renderers whose material is lit, the more
/// the more squarely it meets them. The one enabled last counts.
class Light : public Component {
public:
    static void Describe(Fields<Light>& fields);

    /// What it adds to a surface that faces against `forward`.
    Color GlowOn(Vec3 forward) const;

    Color color;
    float intensity = 1;

protected:
    void OnEnable() override;
};

} // namespace Engine
