#pragma once

#include "board/view/ViewFwd.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Tessarine::View {

/// Shakes its object about its parent's origin, and switches itself off when the shaking has died down.
class ShakeShakeShake : public Engine::Component {
public:
    static void Describe(Engine::Fields<ShakeShakeShake>& fields);

    // Both add the component to an object that lacks it. `Stop` ignores a false handle.
    static Engine::Handle<ShakeShakeShake> Begin(ObjectHandle target, float intensity, float transitionTime,
                                                 float speed);
    static Engine::Handle<ShakeShakeShake> Stop(ObjectHandle target, float transitionTime);

    void TweenTo(float intensity, float transitionTime, float speed);

    float ShakeIntensity = 0;
    int Rotators = 3;
    float PeriodMin = 0.005f;
    float PeriodMax = 0.01f;
    /// Scales the offset on each axis.
    Engine::Vec3 ShakeMaxIntensity{1};
    float ShakeSpeed = 1;

protected:
    void OnFirstRun() override;
    void OnUpdate() override;

private:
    /// An arm that whirls about an axis. The offset is the sum of the arms.
    struct Rotator {
        float period;
        Engine::Vec3 orientation;
        Engine::Vec3 moment;
    };

    Engine::Routine TweenIntensity(float to, float seconds);
    void Rest();

    std::vector<Rotator> rotators;
    float shakeTime = 0;
    Engine::RoutineHandle tween;
};

} // namespace Tessarine::View
