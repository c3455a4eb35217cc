#pragma once

#include "board/view/ViewFwd.h"
#include "engine/animation/Easing.h"
#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

#include <functional>

// Two ways for a collected thing to reach the HUD.
namespace Tessarine::View {

/// Flies straight to where an object was when it was fired.
class FlyToTargetedObject : public Engine::Component {
public:
    using TargetReachedDelegate = std::function<void(FlyToTargetedObject&)>;

    static void Describe(Engine::Fields<FlyToTargetedObject>& fields);

    void Fire(ObjectHandle target, TargetReachedDelegate targetReachedDelegate);
    bool DestinationReached() const { return timeLeftToTravel <= 0; }

    float travelTimeToTarget = 0;

private:
    Engine::Routine Fly(Engine::Vec3 targetPos, TargetReachedDelegate onReached);

    float timeLeftToTravel = 0;
};

/// Swings out in a random direction and curves in to land on an object. It starts with its first run.
class SwoopToGameObject : public Engine::Component {
public:
    static void Describe(Engine::Fields<SwoopToGameObject>& fields);

    ObjectHandle target;
    /// Degrees a second.
    float maxAngularSpeed = 270;
    float swoopRadiusProportionOfDistance = 0.6f;
    float swoopDuration = 0.75f;
    Engine::Ease easeType = Engine::Ease::OutCubic;
    /// With the swooping object and the target; not raised when the target has gone.
    Engine::Event<ObjectHandle, ObjectHandle> onSwoopComplete;

protected:
    void OnFirstRun() override;
    void OnUpdate() override;

private:
    void Land();

    Engine::Vec3 startPosition{};
    Engine::Vec3 endPosition{};
    Engine::Vec3 startingDirection{};
    float angularSpeed = 0;
    float elapsed = 0;
};

} // namespace Tessarine::View
