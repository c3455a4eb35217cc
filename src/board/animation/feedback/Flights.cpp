/*
 * Moves a collected object to a target in one of two ways. FlyToTargetedObject waits for Fire and
 * then runs a routine in fixed steps at constant speed; SwoopToGameObject starts by itself and
 * works out its place from the elapsed time in each update. Both report their arrival to a
 * callback or an event.
 */
#include "board/animation/feedback/Flights.h"

#include "board/animation/Motion.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/util/Random.h"

namespace Tessarine::View {

using Engine::Vec3;

void FlyToTargetedObject::Describe(Engine::Fields<FlyToTargetedObject>& fields)
{
    fields.Add("travelTimeToTarget", &FlyToTargetedObject::travelTimeToTarget);
}

void FlyToTargetedObject::Fire(ObjectHandle target, TargetReachedDelegate targetReachedDelegate)
{
    timeLeftToTravel = travelTimeToTarget;
    // The target's position is read once, so it must exist now but may move or go later.
    StartRoutine(Fly(target->Position(), std::move(targetReachedDelegate)));
}

Engine::Routine FlyToTargetedObject::Fly(Vec3 targetPos, TargetReachedDelegate onReached)
{
    while (!DestinationReached()) {
        const float step = Engine::Time::FixedDelta();
        // Dividing by the time left keeps the speed even: over 10 cells in 1 second with steps of
        // 0.25, a quarter of 10 and then a third of 7.5 are both 2.5. The loop's condition keeps
        // the divisor above zero.
        Owner().SetPosition(Engine::Lerp(Owner().Position(), targetPos, step / timeLeftToTravel));
        timeLeftToTravel -= step;
        co_await Engine::FixedStep();
    }
    if (onReached) {
        onReached(*this);
    }
}

void SwoopToGameObject::Describe(Engine::Fields<SwoopToGameObject>& fields)
{
    fields.Add("target", &SwoopToGameObject::target);
    fields.Add("maxAngularSpeed", &SwoopToGameObject::maxAngularSpeed);
    fields.Add("swoopRadiusProportionOfDistance", &SwoopToGameObject::swoopRadiusProportionOfDistance);
    fields.Add("swoopDuration", &SwoopToGameObject::swoopDuration);
    fields.Add("easeType", &SwoopToGameObject::easeType);
}

void SwoopToGameObject::OnFirstRun()
{
    startingDirection = RandomDirectionInPlane();
    angularSpeed = Engine::Random::Range(-maxAngularSpeed, maxAngularSpeed);
    startPosition = Owner().Position();
    // Without a target the distance is zero, so the object stays in place until the time is up.
    endPosition = target ? target->Position() : startPosition;
}

void SwoopToGameObject::OnUpdate()
{
    elapsed += Engine::Time::Delta();
    if (elapsed >= swoopDuration) {
        Land();
        return;
    }
    // The object changes over from a widening spiral to the straight line.
    const float progress = Engine::Evaluate(easeType, elapsed / swoopDuration);
    const float radius = glm::distance(startPosition, endPosition) * swoopRadiusProportionOfDistance * progress;
    const Vec3 onSpiral =
        startPosition + Engine::AngleAxis(angularSpeed * elapsed, {0, 0, 1}) * startingDirection * radius;
    const Vec3 onLine = Engine::LerpUnclamped(startPosition, endPosition, progress);
    // The swing is widest halfway: over 10 cells with a proportion of 0.6, a progress of 0.5 gives
    // a radius of 3, of which half remains, 1.5. At progress 1 just the line counts.
    Owner().SetPosition(Engine::LerpUnclamped(onSpiral, onLine, progress));
}

void SwoopToGameObject::Land()
{
    SetEnabled(false);
    if (target) {
        // Read afresh, so the object lands on a target that has moved since the start.
        Owner().SetPosition(target->Position());
        onSwoopComplete(Owner(), target);
    }
}

} // namespace Tessarine::View
