/*
 * Steps animators, tweens and easing curves through known spans of time and compares fields and
 * callbacks with values that can be worked out by hand. The animator tests share one door whose
 * graph leads from Shut through Opening to a looping Swinging, with Closing reached by name. While
 * a state has a track for a field it sets that field, and afterwards the field returns to its
 * resting value, here 7 for the amount and inactive for the light. Requests to play a state take
 * effect in the next step, so tests step before they look.
 */
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "support/engine/Probe.h"

namespace Engine {
namespace {

using Testing::Probe;

struct AnimatorTest : Testing::ProbeTest {
    void SetUp() override
    {
        // Track entries are pairs of time and value, and events give a time, a method and its
        // argument. Opening lasts one second, up to its last key, and then goes on to Swinging,
        // which drives no fields. The transition out of Shut needs both the trigger Open and more
        // than one of Keys.
        door = Build(R"({ "children": { "Door": {
            "Probe": { "amount": 7 },
            "Animator": { "graph": {
                "states": {
                    "Shut": { "transitions": [{ "to": "Opening", "when": ["Open", "Keys > 1"] }] },
                    "Opening": {
                        "tracks": { "Probe.amount": [[0, 0], [1, 10]], "Light:active": [[0, false], [0.5, true]] },
                        "events": [[0, "Note", "begin"], [1, "Note", "end"]], "next": "Swinging"
                    },
                    "Swinging": { "loop": true, "length": 1, "events": [[0.5, "Note", "creak"]] },
                    "Closing": { "blendIn": 0.4, "tracks": { "Probe.amount": [[0, 10], [1, 0]] } }
                },
                "fromAny": [{ "to": "Shut", "when": ["Locked"] }] } },
            "children": { "Light": { "active": false } } } } })")
                   ->Child(0);
        animator = door->Find<Animator>();
        Settle();
    }

    Handle<SceneObject> door;
    Handle<Animator> animator;
};

TEST_F(AnimatorTest, ATriggerWaitsUntilItIsConsumedAndATransitionLastsAFrame)
{
    // Keys is not yet above 1, so the trigger alone starts nothing and stays set through the five
    // frames.
    animator->SetTrigger("Open");
    Step(5);
    EXPECT_FALSE(animator->IsInTransition());

    animator->SetInt("Keys", 2);
    Step();
    EXPECT_EQ(animator->CurrentState().name, "Shut");
    EXPECT_EQ(animator->NextState().name, "Opening");
    // The trigger is used up as the transition starts, not when it ends a frame later.
    EXPECT_FALSE(animator->GetBool("Open"));
    Step();
    EXPECT_TRUE(animator->IsInState("Opening"));
}

TEST_F(AnimatorTest, ClipsDriveFieldsAndSendEachEventOncePerCycle)
{
    animator->Play("Opening");
    EXPECT_TRUE(animator->IsInState("Shut"));
    StepSeconds(0.6);
    // After 0.6 of the second from 0 to 10 the amount is about 6, and the light's key at 0.5 has
    // been passed.
    EXPECT_NEAR(door->Find<Probe>()->amount, 6, 0.2);
    EXPECT_TRUE(door->Child(0)->IsActiveSelf());

    // Three seconds have now passed. Opening took the first, and Swinging creaks at about 1.5 and
    // 2.5, which makes two creaks.
    StepSeconds(2.4);
    EXPECT_EQ(Probe::TakeNotes(), "Door.begin Door.end Door.creak Door.creak");
    EXPECT_EQ(door->Find<Probe>()->amount, 7);
    EXPECT_FALSE(door->Child(0)->IsActiveSelf());

    // Locked stays true, yet the transition from any state must not enter Shut again and again, so
    // the animator has to be at rest after three frames.
    animator->SetBool("Locked", true);
    Step(3);
    EXPECT_TRUE(animator->IsInState("Shut") && !animator->IsInTransition());
}

TEST_F(AnimatorTest, AClipThatIsCutOffBlendsIntoTheNextIfThatWantsIt)
{
    animator->Play("Opening");
    StepSeconds(0.2);
    animator->Play("Closing");
    Step();
    // Opening had reached about 2 when it was cut off. Closing begins at 10 but blends in over 0.4
    // seconds, so the amount must not jump there.
    EXPECT_NEAR(door->Find<Probe>()->amount, 2, 0.3);
    StepSeconds(0.5);
    EXPECT_TRUE(animator->IsInState("Closing"));
    // The blend is over by now, and Closing is halfway from 10 to 0.
    EXPECT_NEAR(door->Find<Probe>()->amount, 5, 0.3);
}

TEST_F(AnimatorTest, DisablingFreezesItAndDeactivatingStartsItOver)
{
    // The last argument starts the clip halfway through, where the amount is 5.
    animator->Play("Opening", 0, 0.5f);
    Step();
    animator->SetEnabled(false);
    StepSeconds(2);
    // Disabling keeps the pose, so the amount doesn't return to 7.
    EXPECT_EQ(door->Find<Probe>()->amount, 5);

    animator->SetEnabled(true);
    door->SetActive(false);
    // Requested while the door is inactive, and dropped when activation starts the graph over from
    // Shut.
    animator->Play("Swinging");
    door->SetActive(true);
    Step();
    EXPECT_TRUE(animator->IsInState("Shut"));
    EXPECT_EQ(door->Find<Probe>()->amount, 7);
}

TEST_F(AnimatorTest, SurvivesBeingDeactivatedByAFieldThatItReleases)
{
    const auto light = door->Child(0)->Add<Probe>();
    animator->Play("Opening", 0, 0.9f);
    Step();
    // When Opening ends, the light is released and turns inactive, and its callback then
    // deactivates the door while the animator is still at work on it. The callback is set after
    // the first step so that it doesn't hear the light being enabled.
    light->react = [&](const std::string& what) { door->SetActive(what != "disable"); };
    StepSeconds(0.5);
    EXPECT_FALSE(door->IsActiveSelf());
}

TEST_F(AnimatorTest, WhatADestroyCallbackMakesIsPosedBeforeItIsDrawn)
{
    const auto leaving = MakeProbe("Leaving");
    Handle<SceneObject> copy;
    leaving->react = [&](const std::string& what) {
        if (what == "destroy") {
            // The copy is made while the step is already carrying out destructions. It must still
            // show 5 at the end of that same step, not the resting 7.
            copy = Instantiate(door);
            copy->Find<Animator>()->Play("Opening", 0, 0.5f);
        }
    };
    Destroy(leaving->Owner());
    Step();
    EXPECT_EQ(copy->Find<Probe>()->amount, 5);
}

TEST_F(AnimatorTest, WhatALongFrameMakesIsSeenFromItsBeginning)
{
    animator->Play("Opening");
    Step();
    // Moving on by the whole 0.3 seconds would give 3 at once. The first long frame has to show
    // the clip near its start, and the second takes it past 3.
    World::Instance().Step(0.3f);
    EXPECT_LT(door->Find<Probe>()->amount, 0.5f);
    World::Instance().Step(0.3f);
    EXPECT_GT(door->Find<Probe>()->amount, 3);
}

using TweenTest = Testing::EngineTest;

TEST_F(TweenTest, StartsFromWhereTheObjectIsAfterItsDelay)
{
    const auto object = CreateObject("Mover");
    int completions = 0;
    Tween::Move(object, {10, 0, 0}, 1).Delay(1).PingPong(1).OnComplete([&] { ++completions; });
    StepSeconds(0.5);
    // Moved during the delay, so the tween has to take its start from here. At 1.5 seconds it is
    // halfway from 2 to 10, which is 6.
    object->SetPosition({2, 0, 0});
    StepSeconds(1);
    EXPECT_NEAR(object->Position().x, 6, 0.01);

    // The way out ends at 2 seconds and the way back at 3. Completion is reported once, after the
    // return, not at the turn.
    StepSeconds(2);
    EXPECT_EQ(object->Position().x, 2);
    EXPECT_EQ(completions, 1);
    EXPECT_FALSE(Tween::IsTweening(object));
}

TEST_F(TweenTest, CompletesOnlyIfItRunsToItsEnd)
{
    std::string completed;
    const auto start = [&](const char* name, float seconds) {
        const auto object = CreateObject(name);
        const Tween tween =
            Tween::Scale(object, Vec3(2), seconds).OnComplete([&completed, name] { completed += name; });
        return std::pair(object, tween);
    };
    start("Instant", 0);
    start("Cancelled", 1).second.Cancel();
    Destroy(start("Destroyed", 1).first);
    // Unscaled, so that the pause alone holds it back and not the time scale of 0 set below.
    start("Paused", 1).second.Unscaled().Pause();
    start("Frozen", 1);
    start("Unscaled", 1).second.Unscaled();
    // Even a tween of no length waits for a step before it completes.
    EXPECT_EQ(completed, "");

    Time::SetScale(0);
    StepSeconds(2);
    EXPECT_EQ(completed, "InstantUnscaled");
}

TEST(Easing, EveryEaseIsContinuousFromZeroToOne)
{
    for (const Ease ease : EnumValues<Ease>()) {
        // These two are not expected to run evenly from 0 to 1.
        if (ease == Ease::Step || ease == Ease::Punch) {
            continue;
        }
        float previous = 0;
        for (int step = 0; step <= 1000; ++step) {
            const float value = Evaluate(ease, static_cast<float>(step) / 1000);
            // The exchange yields the last value and stores the new one, so each point is compared
            // with its neighbour, and the first with 0. After the loop the stored value is the one
            // at 1.
            ASSERT_NEAR(value, std::exchange(previous, value), 0.06) << EnumName(ease) << " at " << step;
        }
        EXPECT_EQ(previous, 1) << EnumName(ease);
    }
}

} // namespace
} // namespace Engine
