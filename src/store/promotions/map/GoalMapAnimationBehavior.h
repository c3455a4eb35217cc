#pragma once

#include <deque>
#include <vector>

#include "engine/core/Event.h"
#include "store/promotions/map/MapHudBehavior.h"

namespace Engine {
class Animator;
}

namespace Tessarine::View {
class FlyToTargetedObject;
}

namespace Tessarine {

class CounterDescription;

/// Flies the tokens of the last level across the map to the event's button, one after another.
class GoalMapAnimationBehavior final : public MapHudBehavior {
public:
    using GoalObject = Engine::Handle<View::FlyToTargetedObject>;

    static void Describe(Engine::Fields<GoalMapAnimationBehavior>& fields);

    /// False while no promotion with this behaviour runs.
    static Engine::Handle<GoalMapAnimationBehavior> Instance();

    void Activate(const std::string& eventName) override;
    void Deactivate() override;

    /// Fills the pool and works out the pace of a run.
    void Prepare();
    /// Ends in AnimationFinished, also when there is nothing to fly or nowhere to fly to.
    Engine::Routine Run();
    void Cleanup();

    bool PlayOnLoss() const { return playOnLoss; }
    bool IsPreppedAndReady() const { return isPreppedAndReady; }
    /// In flight or in the pool.
    int LiveObjects() const { return static_cast<int>(activeGoalObjects.size() + goalObjects.size()); }

    Engine::Event<GoalObject> onDestinationReached;
    Engine::Event<> AnimationFinished;

private:
    void OnMapHudActivated() override;

    GoalObject CreateGoalObject() const;
    /// False when as many are in flight as may be.
    GoalObject GetInactiveObject();
    void Launch();
    void ReturnActiveObject(GoalObject object);
    void ObjectReachedDestination(GoalObject /*object*/) { --totalCollectedLastGame; }

    GoalObject animatedGoalObjectPrefab;
    // Fractions, the turn's of a full circle.
    float scaleJitterPercentage = 0.1f;
    float rotationJitterPercentage = 0.3f;
    float transitTimeJitterPercentage = 0.1f;
    std::string objectToMoveToTag;
    const CounterDescription* sessionCounter = nullptr;
    int initialInstantiationCount = 0;
    int maxObjects = 0;
    /// The longest pause between two launches.
    float secondsBetweenObjects = 0.25f;
    /// Launches stop after this many real seconds, or after `maxLimit` of them.
    float maxRunTime = 10;
    int maxLimit = 15;
    bool playOnLoss = false;

    float launchInterval = 0;
    std::deque<GoalObject> goalObjects;
    std::vector<GoalObject> activeGoalObjects;
    /// The size of the pool to prepare.
    int highWaterMark = 0;
    ObjectHandle target;
    int totalCollectedLastGame = 0;
    ObjectHandle dynamicObjectParent;
    bool isPreppedAndReady = false;
};

/// Plays an animation each time that a flying token arrives.
class GoalMapAnimationTrigger final : public Engine::Component {
public:
    static void Describe(Engine::Fields<GoalMapAnimationTrigger>& fields);

private:
    void OnFirstRun() override;
    void Subscribe();
    void OnArrival(GoalMapAnimationBehavior::GoalObject object);

    Engine::Handle<Engine::Animator> animator;
    std::string animationStateName;
};

} // namespace Tessarine
