#pragma once

#include "board/view/ViewFwd.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Tessarine::View {

/// One firework: it rises on a trail, and bursts.
class LastHurrahFirework : public Engine::Component {
public:
    static void Describe(Engine::Fields<LastHurrahFirework>& fields);

private:
    void OnFirstRun() override;
    void OnUpdate() override;

    void ShowBurst(bool hasBurst);

    ObjectHandle explosionFX;
    ObjectHandle sparkleFX;
    ObjectHandle trailFX;
    /// Seconds until it bursts.
    float timeToLive = 1;
    Engine::Vec3 velocity{};
};

} // namespace Tessarine::View
