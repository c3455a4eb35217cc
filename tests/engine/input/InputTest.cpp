/*
 * Checks how presses, moves, releases and keys are queued and then handed out over the frames. The
 * tests report events to the shared Input, advance through Step or World::Step, and read what that
 * frame shows; a queued event is not visible before a step. The later tests call
 * IgnoreHastyPresses and measure how long input is dropped afterwards, in frames and in seconds of
 * SeenTime.
 */
#include "engine/input/Input.h"

#include "engine/scene/World.h"
#include "support/engine/EngineTest.h"

namespace Engine {
namespace {

using testing::ElementsAre;

class InputTest : public Testing::EngineTest {
protected:
    // Steps before it reads, so the first entry belongs to the frame after the call; a frame
    // without a touch adds nullopt.
    std::vector<std::optional<TouchPhase>> PhasesOver(int frames)
    {
        std::vector<std::optional<TouchPhase>> phases;
        for (int frame = 0; frame < frames; ++frame) {
            Step();
            phases.push_back(input.CurrentTouch() ? std::optional(input.CurrentTouch()->phase) : std::nullopt);
        }
        return phases;
    }

    Input& input = Input::Instance();
};

TEST_F(InputTest, ClicksShorterThanAFrameAreAllSeen)
{
    using enum TouchPhase;
    input.Tap({10, 20});
    input.Tap({30, 40});
    EXPECT_EQ(input.TouchCount(), 0);
    EXPECT_THAT(PhasesOver(5), ElementsAre(Began, Ended, Began, Ended, std::nullopt));
    EXPECT_EQ(input.PointerPosition(), Vec2(30, 40));
}

TEST_F(InputTest, AFlickBeginsWhereItWasPressedAndMovesBeforeItEnds)
{
    input.PressPointer({10, 10});
    input.MovePointer({20, 10});
    input.ReleasePointer({50, 15});
    Step();
    EXPECT_EQ(input.CurrentTouch()->position, Vec2(10, 10));
    Step();
    EXPECT_EQ(input.CurrentTouch()->phase, TouchPhase::Moved);
    // The move and the release are merged into one frame: (50, 15) less the pressed (10, 10) is
    // (40, 5).
    EXPECT_EQ(input.CurrentTouch()->delta, Vec2(40, 5));
    EXPECT_THAT(PhasesOver(2), ElementsAre(TouchPhase::Ended, std::nullopt));
}

TEST_F(InputTest, AHeldTouchIsStationaryAndACancelledOneIgnoresItsRelease)
{
    using enum TouchPhase;
    input.MovePointer({5, 5});
    EXPECT_THAT(PhasesOver(1), ElementsAre(std::nullopt));
    input.PressPointer({5, 5});
    EXPECT_THAT(PhasesOver(3), ElementsAre(Began, Stationary, Stationary));
    input.CancelPointer();
    // The touch is already cancelled here, so this release must add no Ended.
    input.ReleasePointer({5, 5});
    EXPECT_THAT(PhasesOver(2), ElementsAre(Canceled, std::nullopt));
}

TEST_F(InputTest, APressIsHastyUntilThePlayerHasPaused)
{
    // The three frames after the tap let it run out, so a call uses frames + 3 and the next tap
    // starts afresh.
    const auto isHeardAfter = [this](int frames) {
        Step(frames);
        input.Tap({5, 5});
        return PhasesOver(3).front().has_value();
    };
    input.IgnoreHastyPresses();
    World::Instance().Step(5);
    EXPECT_FALSE(isHeardAfter(0)) << "it was made before the long frame ended";
    EXPECT_FALSE(isHeardAfter(12));
    EXPECT_TRUE(isHeardAfter(18));

    input.IgnoreHastyPresses();
    int ignored = 0;
    // The taps fall 9, 21, 33, 45 and 57 frames after the presses began to be ignored: four are
    // dropped and the fifth is heard, though the pauses never grow.
    while (!isHeardAfter(9)) {
        ++ignored;
    }
    EXPECT_EQ(ignored, 4) << "who goes on pressing is heard in the end";
}

TEST_F(InputTest, TheBackKeyIsHastyForAsLongAsAPress)
{
    const auto isHeardAfter = [this](int frames) {
        Step(frames);
        input.ReleaseBack();
        Step();
        return input.BackReleased();
    };
    input.IgnoreHastyPresses();
    EXPECT_FALSE(isHeardAfter(0));
    EXPECT_FALSE(isHeardAfter(12));
    // This release comes only 6 frames after the last ignored one, but 19 after the start (1 + 12
    // + 1 + 5), so ignored releases must not restart the wait.
    EXPECT_TRUE(isHeardAfter(5)) << "the ignored ones have put it off";
}

TEST_F(InputTest, ASlowMachineMakesNoPressWaitLongerThanAFastOne)
{
    const auto secondsUntilHeard = [this](double frameSeconds) {
        input.IgnoreHastyPresses();
        const double start = input.SeenTime();
        double seconds = 0;
        for (; input.SeenTime() - start < 0.3; seconds += frameSeconds) {
            World::Instance().Step(frameSeconds);
        }
        return seconds;
    };
    World::Instance().Step(0.15);
    // Two frames of 0.15 make up the 0.3 seconds, and the first frame, which does not count, makes
    // it three: 0.45.
    EXPECT_NEAR(secondsUntilHeard(0.15), 0.45, 0.01) << "what has come up is seen only at the end of the first frame";

    const double before = input.SeenTime();
    Step();
    World::Instance().Step(2);
    EXPECT_LT(input.SeenTime() - before, 0.1) << "one long frame hides the presses made meanwhile";
}

TEST_F(InputTest, APressThatHadToWaitForOthersIsAsHastyAsItWas)
{
    for (const float frameSeconds : {0.1f, 0.2f}) {
        // A touch shows one phase per frame, so three of the four clicks are still queued when the
        // presses are ignored; the 15 frames below give them time to come up.
        for (int click = 0; click < 4; ++click) {
            input.PressPointer({5, 5});
            input.ReleasePointer({6, 5});
        }
        World::Instance().Step(3 * frameSeconds);
        EXPECT_EQ(input.TouchCount(), 1);
        input.IgnoreHastyPresses();
        for (int frame = 0; frame < 15; ++frame) {
            World::Instance().Step(frameSeconds);
            EXPECT_FALSE(input.CurrentTouch() && input.CurrentTouch()->phase == TouchPhase::Began) << frameSeconds;
        }
    }
}

TEST_F(InputTest, KeysLastOneFrameAndKeepTheirOrder)
{
    input.ReleaseBack();
    input.Type("é");
    input.Strike(KeyStroke::Kind::Backspace);
    EXPECT_FALSE(input.BackReleased());
    Step();
    EXPECT_TRUE(input.BackReleased());
    ASSERT_EQ(input.KeyStrokes().size(), 2u);
    EXPECT_EQ(input.KeyStrokes()[0].text, "é");
    EXPECT_EQ(input.KeyStrokes()[1].kind, KeyStroke::Kind::Backspace);
    Step();
    EXPECT_FALSE(input.BackReleased());
    EXPECT_TRUE(input.KeyStrokes().empty());
}

} // namespace
} // namespace Engine
