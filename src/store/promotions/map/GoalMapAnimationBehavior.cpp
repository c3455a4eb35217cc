/*
 * Keeps a pool of token objects and sends them one by one to a tagged target, with small random
 * differences in size, angle and speed. Activate makes the behaviour reachable through Instance
 * and adds its arrival handlers; Prepare then fills the pool and sets the pace, Run launches and
 * waits for the landings, and Cleanup destroys the tokens and clears the prepared state. A token
 * moves from the pool to the active list at launch and back when it lands. GoalMapAnimationTrigger
 * listens to the same arrival event through the shared handle and plays an animator state for each
 * landing.
 */
#include "store/promotions/map/GoalMapAnimationBehavior.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "board/animation/feedback/Flights.h"
#include "content/items/CounterDescription.h"
#include "engine/animation/Animator.h"
#include "engine/time/Clock.h"
#include "engine/util/Random.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"

namespace Tessarine {
namespace {

using Animation = GoalMapAnimationBehavior;

constexpr float FULL_TURN = 360;

constinit Engine::Handle<GoalMapAnimationBehavior> goalAnimation;

/// From -1 to 0.99.
float Jitter()
{
    // Hundredths: a draw of 150 gives (150 - 100) / 100 = 0.5. The cast comes before the division,
    // which as a whole-number division would drop the fraction.
    constexpr int STEPS = 100;
    return static_cast<float>(Engine::Random::Range(0, 2 * STEPS) - STEPS) / STEPS;
}

} // namespace

void GoalMapAnimationBehavior::Describe(Engine::Fields<GoalMapAnimationBehavior>& fields)
{
    fields.Add("animatedGoalObjectPrefab", &Animation::animatedGoalObjectPrefab);
    fields.Add("scaleJitterPercentage", &Animation::scaleJitterPercentage);
    fields.Add("rotationJitterPercentage", &Animation::rotationJitterPercentage);
    fields.Add("transitTimeJitterPercentage", &Animation::transitTimeJitterPercentage);
    fields.Add("objectToMoveToTag", &Animation::objectToMoveToTag);
    fields.Add("sessionCounter", &Animation::sessionCounter);
    fields.Add("initialInstantiationCount", &Animation::initialInstantiationCount);
    fields.Add("maxObjects", &Animation::maxObjects);
    fields.Add("secondsBetweenObjects", &Animation::secondsBetweenObjects);
    fields.Add("maxRunTime", &Animation::maxRunTime);
    fields.Add("maxLimit", &Animation::maxLimit);
    fields.Add("playOnLoss", &Animation::playOnLoss);
}

Engine::Handle<GoalMapAnimationBehavior> GoalMapAnimationBehavior::Instance()
{
    return goalAnimation;
}

void GoalMapAnimationBehavior::Activate(const std::string& eventName)
{
    Cleanup();
    initialInstantiationCount = std::min(initialInstantiationCount, maxObjects);
    // With the clamp above, this mark stays within maxObjects, so Prepare does not fill the pool
    // past the limit.
    highWaterMark = std::max(highWaterMark, initialInstantiationCount);
    goalAnimation = this;
    MapHudBehavior::Activate(eventName);
    onDestinationReached.Add(this, &Animation::ReturnActiveObject);
    onDestinationReached.Add(this, &Animation::ObjectReachedDestination);
}

void GoalMapAnimationBehavior::Deactivate()
{
    Cleanup();
    // A later Activate of another behaviour may have taken the handle over, and that one must stay
    // reachable.
    if (goalAnimation.Get() == this) {
        goalAnimation = {};
    }
    MapHudBehavior::Deactivate();
    onDestinationReached.RemoveAll(this);
}

void GoalMapAnimationBehavior::OnMapHudActivated()
{
    // Looked up anew for each HUD. An empty tag leaves no target, and Run then launches nothing.
    target = objectToMoveToTag.empty() ? nullptr : Engine::FindObjectWithTag(objectToMoveToTag);
}

void GoalMapAnimationBehavior::Prepare()
{
    // The flag is set by the first call, so a repeated Prepare changes nothing until Cleanup has
    // cleared it.
    if (!animatedGoalObjectPrefab || std::exchange(isPreppedAndReady, true)) {
        return;
    }
    dynamicObjectParent = Engine::FindObjectWithTag("DynamicObject");
    float travelTimes = 0;
    while (std::ssize(goalObjects) < highWaterMark) {
        travelTimes += goalObjects.emplace_back(CreateGoalObject())->travelTimeToTarget;
    }
    totalCollectedLastGame = Profile().GetCounters().GetGameSessionValue(sessionCounter).value_or(0);

    const float travelTime = goalObjects.empty() ? animatedGoalObjectPrefab->travelTimeToTarget
                                                 : travelTimes / static_cast<float>(goalObjects.size());
    // Leaves time for the last token to land. With 10 seconds, a mean flight of 1 and 60 tokens
    // this is 9 / 60 = 0.15, which beats a secondsBetweenObjects of 0.25; with 18 tokens it is
    // 0.5, and 0.25 wins. The max avoids a division by zero.
    const float evenSpread = (maxRunTime - travelTime) / static_cast<float>(std::max(1, totalCollectedLastGame));
    launchInterval = std::min({travelTime, secondsBetweenObjects, evenSpread});
}

Animation::GoalObject GoalMapAnimationBehavior::CreateGoalObject() const
{
    const ObjectHandle object = InstantiateInactive(animatedGoalObjectPrefab->Owner(), dynamicObjectParent);
    object->SetLocalScale(object->LocalScale() * (1 + scaleJitterPercentage * Jitter()));
    // With the default of 0.3 the turn lies between -108 and 106.92 degrees.
    object->SetEuler(object->Euler() + Engine::Vec3(0, 0, rotationJitterPercentage * Jitter() * FULL_TURN));
    const GoalObject flier = object->Find<View::FlyToTargetedObject>();
    flier->travelTimeToTarget *= 1 + transitTimeJitterPercentage * Jitter();
    return flier;
}

Engine::Routine GoalMapAnimationBehavior::Run()
{
    const double endTime = Engine::Clock::RealSeconds() + static_cast<double>(maxRunTime);
    // Fixed before the first launch, because arrivals lower totalCollectedLastGame while the loop
    // still runs.
    const int count = std::min(totalCollectedLastGame, maxLimit);
    for (int launch = 0; launch < count && target && Engine::Clock::RealSeconds() < endTime; ++launch) {
        Launch();
        co_await Engine::RealSeconds(launchInterval);
    }
    // A token that was destroyed or switched off counts as landed, so the wait below cannot hang
    // on it.
    const auto isFlying = [](const GoalObject& object) { return object && object->Owner().IsActiveInHierarchy(); };
    while (std::ranges::any_of(activeGoalObjects, isFlying)) {
        co_await Engine::EndOfFrame();
    }
    AnimationFinished();
}

void GoalMapAnimationBehavior::Launch()
{
    const GoalObject object = GetInactiveObject();
    if (!object) {
        return;
    }
    // Placed before it shows, or its trail would be drawn from where it last landed.
    object->Owner().SetPosition({});
    object->Owner().SetActive(true);
    object->Fire(target, [self = Engine::Handle<Animation>(this)](View::FlyToTargetedObject& arrived) {
        if (self) {
            self->onDestinationReached(arrived);
        }
    });
}

Animation::GoalObject GoalMapAnimationBehavior::GetInactiveObject()
{
    // Reuses the token that has waited longest. A new one is made only when the pool is empty, so
    // LiveObjects then equals the number in flight.
    if (!goalObjects.empty()) {
        activeGoalObjects.push_back(goalObjects.front());
        goalObjects.pop_front();
    } else if (LiveObjects() < maxObjects) {
        activeGoalObjects.push_back(CreateGoalObject());
    } else {
        return {};
    }
    return activeGoalObjects.back();
}

void GoalMapAnimationBehavior::ReturnActiveObject(GoalObject object)
{
    object->Owner().SetActive(false);
    std::erase(activeGoalObjects, object);
    goalObjects.push_back(object);
}

void GoalMapAnimationBehavior::Cleanup()
{
    isPreppedAndReady = false;
    totalCollectedLastGame = 0;
    // Measured before the active tokens are moved back, so it counts those that have landed. If a
    // run began with 3 and grew the pool to 6, the next Prepare makes 6 at once, up to maxObjects.
    highWaterMark = std::max(highWaterMark, std::min(static_cast<int>(goalObjects.size()), maxObjects));
    std::ranges::move(std::exchange(activeGoalObjects, {}), std::back_inserter(goalObjects));
    for (const GoalObject& object : std::exchange(goalObjects, {})) {
        if (object) {
            Destroy(object->Owner());
        }
    }
}

void GoalMapAnimationTrigger::Describe(Engine::Fields<GoalMapAnimationTrigger>& fields)
{
    fields.Add("animator", &GoalMapAnimationTrigger::animator);
    fields.Add("animationStateName", &GoalMapAnimationTrigger::animationStateName);
}

void GoalMapAnimationTrigger::OnFirstRun()
{
    // The flight comes before the map is complete.
    Subscribe();
    App::EventManager().RegisterListenerForEvent<Events::MapLoadedComplete>(this, [this](auto&) { Subscribe(); });
}

void GoalMapAnimationTrigger::Subscribe()
{
    // Subscribe runs again on each loaded map, to catch a behaviour activated since. Without the
    // Has test, one landing could play the animation several times.
    if (goalAnimation && !goalAnimation->onDestinationReached.Has(this, &GoalMapAnimationTrigger::OnArrival)) {
        goalAnimation->onDestinationReached.Add(this, &GoalMapAnimationTrigger::OnArrival);
    }
}

void GoalMapAnimationTrigger::OnArrival(Animation::GoalObject /*object*/)
{
    animator->Play(animationStateName);
}

} // namespace Tessarine
