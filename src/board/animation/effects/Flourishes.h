#pragma once

#include "board/view/ViewFwd.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Engine {
class Animator;
class Light;
} // namespace Engine

// Components that add one touch to an effect's template or to a gem's art.
namespace Tessarine::View {

/// Shakes the board's camera once, after a delay.
class CameraShake : public Engine::Component {
public:
    static void Describe(Engine::Fields<CameraShake>& fields);

protected:
    void OnFirstRun() override;

private:
    float delay = 0;
    float shakeIntensity = 0;
    float shakeSeconds = 0;
};

/// Mirrors its object in the right half of the board, so that art which reaches to the right stays in view.
class LeanInward : public Engine::Component {
public:
    static void Describe(Engine::Fields<LeanInward>& /*fields*/) {}

protected:
    void OnFirstRun() override;
};

/// Makes the gems above a detonation jump, those that are still waiting to fall in included.
class VerticalKick : public Engine::Component {
public:
    static void Describe(Engine::Fields<VerticalKick>& fields);

protected:
    void OnFirstRun() override;

private:
    void KickPiecesAbove() const;

    /// In the detonation's own column; half of it in the two beside it.
    float maxInitialVelocity = 10;
    float delay = 0.2f;
};

/// Sweeps a light over the board now and then.
class PulseLightEffect : public Engine::Component {
public:
    static void Describe(Engine::Fields<PulseLightEffect>& fields);

protected:
    void OnFirstRun() override;
    void OnUpdate() override;

private:
    Engine::Routine Pulse();
    Engine::Wait RampStep(int step);

    Engine::Vec3 initialRotation{};
    Engine::Vec3 finalRotation{};
    float transition = 0.2f;
    float duration = 1;
    float maxIntensity = 0.8f;
    Engine::Handle<Engine::Light> pulseLight;
    float activeTime = 0;
};

/// A moustache that leaves its gem when the gem is matched, and flies off.
class MoustacheEffect : public Engine::Component {
public:
    static void Describe(Engine::Fields<MoustacheEffect>& fields);

    void OnDeleteGroupAction();
    void OnAnimationComplete();

protected:
    void OnDestroy() override;

private:
    Engine::Handle<Engine::Animator> animator;
    ObjectHandle holder;
};

} // namespace Tessarine::View
