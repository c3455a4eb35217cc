/*
 * Shakes an object by adding up several short arms that each whirl about a random axis. `Begin`
 * and `Stop` find or add the component and pass to `TweenTo`, which starts a routine that moves
 * `ShakeIntensity` to its new value in steps. `OnFirstRun` draws the arms once, and `OnUpdate`
 * turns them and writes the sum to the local position. That position is overwritten, so the object
 * should hang under a parent that carries its real place.
 */
#include "board/animation/feedback/ShakeShakeShake.h"

#include "board/animation/Motion.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/util/Random.h"

namespace Tessarine::View {

using Engine::Vec3;

namespace {

constexpr int TWEEN_STEPS = 10;
/// An axis that is nearer to the vertical than this takes its arm from the horizontal instead.
constexpr float NEARLY_UP = 0.8f;

} // namespace

void ShakeShakeShake::Describe(Engine::Fields<ShakeShakeShake>& fields)
{
    fields.Add("ShakeIntensity", &ShakeShakeShake::ShakeIntensity);
    fields.Add("Rotators", &ShakeShakeShake::Rotators);
    fields.Add("PeriodMin", &ShakeShakeShake::PeriodMin);
    fields.Add("PeriodMax", &ShakeShakeShake::PeriodMax);
    fields.Add("ShakeMaxIntensity", &ShakeShakeShake::ShakeMaxIntensity);
    fields.Add("ShakeSpeed", &ShakeShakeShake::ShakeSpeed);
}

Engine::Handle<ShakeShakeShake> ShakeShakeShake::Begin(ObjectHandle target, float intensity, float transitionTime,
                                                       float speed)
{
    const auto shake = target->FindOrAdd<ShakeShakeShake>();
    shake->TweenTo(intensity, transitionTime, speed);
    return shake;
}

Engine::Handle<ShakeShakeShake> ShakeShakeShake::Stop(ObjectHandle target, float transitionTime)
{
    if (!target) {
        return {};
    }
    return Begin(target, 0, transitionTime, target->FindOrAdd<ShakeShakeShake>()->ShakeSpeed);
}

void ShakeShakeShake::TweenTo(float intensity, float transitionTime, float speed)
{
    // Two tweens at once would both write `ShakeIntensity`.
    tween.Stop();
    // An object that is already still needs no tween down to zero.
    if (intensity <= 0 && (ShakeIntensity <= 0 || !Owner().IsActiveInHierarchy())) {
        SetEnabled(false);
        return;
    }
    SetEnabled(true);
    ShakeSpeed = speed;
    tween = StartRoutine(TweenIntensity(intensity, transitionTime));
}

Engine::Routine ShakeShakeShake::TweenIntensity(float to, float seconds)
{
    // Starting from the present intensity lets a new tween take over from an interrupted one
    // without a jump.
    const float from = ShakeIntensity;
    for (int step = 1; step <= TWEEN_STEPS; ++step) {
        ShakeIntensity = Engine::Lerp(from, to, SmoothStep(step, TWEEN_STEPS));
        co_await Engine::Seconds(seconds / TWEEN_STEPS);
    }
    if (ShakeIntensity <= 0) {
        // Once disabled, the component gets no update that would center the object, so `Rest` is
        // called here.
        SetEnabled(false);
        Rest();
    }
}

void ShakeShakeShake::OnFirstRun()
{
    for (int index = 0; index < Rotators; ++index) {
        const float period = Engine::Random::Range(PeriodMin, PeriodMax);
        const Vec3 direction = Engine::Normalized(RandomInsideUnitSphere());
        // A random point at the very center has no direction, so the z axis stands in.
        const Vec3 orientation = direction == Vec3{} ? Vec3(0, 0, 1) : direction;
        const Vec3 across = orientation.y < NEARLY_UP ? Vec3(0, 1, 0) : Vec3(-1, 0, 0);
        // The cross product puts the arm at a right angle to its axis, so that it sweeps a full
        // circle and not a narrow cone.
        rotators.push_back({period, orientation, Engine::Normalized(glm::cross(orientation, across))});
    }
}

void ShakeShakeShake::OnUpdate()
{
    if (ShakeIntensity <= 0) {
        Rest();
        return;
    }
    shakeTime += Engine::Time::Delta() * ShakeSpeed;
    Vec3 offset{};
    for (const Rotator& rotator : rotators) {
        // The periods must not be zero. With a period of 0.01 and a frame of 0.016 seconds an arm
        // turns 576 degrees between frames, which looks like a jitter and not like a circle.
        offset += Engine::AngleAxis(360 * shakeTime / rotator.period, rotator.orientation) * rotator.moment;
    }
    Owner().SetLocalPosition(offset * ShakeIntensity * ShakeMaxIntensity);
}

void ShakeShakeShake::Rest()
{
    Owner().SetLocalPosition({});
}

} // namespace Tessarine::View
