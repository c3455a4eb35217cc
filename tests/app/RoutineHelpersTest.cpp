/*
 * Checks the helpers that run code later: delays by game time, waits by real time or frames, and
 * waits for an animation state. Routines run on the shared CoroutineUtil and advance when a test
 * steps the engine; a counter shows which callbacks ran.
 */
#include "app/util/CoroutineUtil.h"
#include "app/util/WaitFor.h"
#include "app/util/WaitForAnimationState.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Time.h"
#include "support/engine/EngineTest.h"

namespace Tessarine {
namespace {

struct RoutineHelpersTest : Testing::EngineTest {
    static Engine::RoutineHandle Start(Engine::Routine routine)
    {
        return CoroutineUtil::Instance().StartRoutine(std::move(routine));
    }

    std::function<void()> Count()
    {
        return [this] { ++calls; };
    }

    int calls = 0;
};

TEST_F(RoutineHelpersTest, APauseHoldsDelaysButNotRealWaits)
{
    CoroutineUtil::Instance().DelayAction(Count(), 2);
    const auto realWait = Start(WaitFor::RealSeconds(2));
    Engine::Time::SetScale(0);
    // At scale 0 the 4.9 seconds stepped here finish the real wait but take nothing off the delay.
    // It still needs its full two seconds afterwards: not done at 1.9, done at 2.1.
    StepSeconds(1.9);
    EXPECT_TRUE(realWait.IsRunning());
    StepSeconds(3);
    EXPECT_FALSE(realWait.IsRunning());

    Engine::Time::SetScale(1);
    StepSeconds(1.9);
    EXPECT_EQ(calls, 0);
    StepSeconds(0.2);
    EXPECT_EQ(calls, 1);
}

TEST_F(RoutineHelpersTest, EmptyWaitsLoseNoFrame)
{
    // A wait for nothing ends inside the start itself, so a routine that yields it is not held up
    // until the next frame.
    EXPECT_FALSE(Start(WaitFor::Frames(-1)).IsRunning());
    EXPECT_FALSE(Start(WaitFor::RealSeconds(0)).IsRunning());

    const auto three = Start(WaitFor::Frames(3));
    Step(2);
    EXPECT_TRUE(three.IsRunning());
    Step();
    EXPECT_FALSE(three.IsRunning());
}

TEST_F(RoutineHelpersTest, ResetDropsWhatWasPending)
{
    const Engine::Handle<CoroutineUtil> first = CoroutineUtil::Instance();
    first->DelayActionOneFrame(Count());
    first->DelayActionEndOfFrame(Count());
    // Reset destroys the old instance with its two pending actions, and the handle turns empty.
    // Only the action given to the new instance runs.
    CoroutineUtil::Reset();
    CoroutineUtil::Instance().DelayActionOneFrame(Count());
    Step(2);
    EXPECT_FALSE(first);
    EXPECT_EQ(calls, 1);
}

TEST_F(RoutineHelpersTest, AnimationWaitsFollowTheLayerAndEndWithTheAnimator)
{
    const auto object = Build(R"({"Animator": {"graph": {"states": {"Idle": {}, "Jump": {}}}}})");
    const auto animator = object->Find<Engine::Animator>();
    Step();
    Start(WaitForAnimationState(animator, "Base", "Idle", Count()).Wait());
    // The animator is already in Idle, so the callback runs within Start, without a step.
    EXPECT_EQ(calls, 1);

    Start(WaitForNotAnimationState(animator, "Base", "Idle", Count()).Wait());
    // The graph has no state "Fall", so this wait can end only with the animator. When that
    // happens its callback must not run, which is why the count stays at 2.
    const auto never = Start(WaitForAnimationState(animator, "Base", "Fall", Count()).Wait());
    Step(2);
    EXPECT_EQ(calls, 1);
    animator->Play("Jump");
    Step(2);
    EXPECT_EQ(calls, 2);

    Engine::DestroyNow(object);
    Step();
    EXPECT_FALSE(never.IsRunning());
    EXPECT_EQ(calls, 2);
}

} // namespace
} // namespace Tessarine
