/*
 * Plays one deciding move on a small board and follows the closing sequence from outside, through
 * the time scale, the camera's depth and the objects on the stage. PlayLastMove sets the rules,
 * makes the move and returns once a LastHurrah exists; Watch then steps to the handover and notes
 * which effects it saw on the way. Settings on Level() have to be made before the board is played.
 * Tests that start from another board repeat the setup by hand and record restDepth themselves
 * where they look for the close-up.
 */
#include "board/elements/hurrah/LastHurrah.h"

#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "board/elements/camera/CameraController.h"
#include "board/elements/hurrah/LastHurrahFirework.h"
#include "board/view/BoardInspection.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewPiece.h"
#include "content/levels/LevelDescription.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "support/LevelTest.h"

namespace Tessarine::View {
namespace {

using namespace Engine;

class LastHurrahTest : public Testing::LevelTest, public Tracked {
protected:
    // Swapping c1 with d1 turns r r b r y into r r r b y, so three reds are collected: enough for
    // CollectRed:3, far too few for CollectRed:300. A failed ASSERT leaves only this method, and
    // the calling test runs on.
    void PlayLastMove(const std::string& goal, const std::string& limit)
    {
        SetRules({goal}, {limit});
        Play(R"(
            seed 5
            r r b r y
            p w p w p
            g o g o g
        )");
        // Read before the swap, while the camera is at rest, because every later check for a zoom
        // compares with this value.
        restDepth = CameraDepth();
        App::GameState().OnLastHurrahExplosionComplete.Add(this, [this] { ++explosionsCompleted; });
        Board().BoardSwapCommand(Cell("c1"), Cell("d1"));
        ASSERT_TRUE(StepUntil([] { return Sequence() != nullptr; }));
    }

    /// Watches the sequence to its end.
    void Watch()
    {
        // The effects come and go, so they are sampled at each step and remembered. Sequence() is
        // dereferenced here, so the sequence must exist already and last until it hands over.
        ASSERT_TRUE(StepUntil([this] {
            sawSlowMotion = sawSlowMotion || Time::Scale() < 0.5f;
            sawZoom = sawZoom || CameraDepth() != restDepth;
            sawFireworks = sawFireworks || Stage().FindInChildren<LastHurrahFirework>();
            return Sequence()->HasHandedOver();
        }));
    }

    static Handle<LastHurrah> Sequence() { return Stage().FindInChildren<LastHurrah>(); }
    static float CameraDepth() { return CameraController::Instance()->Owner().LocalPosition().z; }

    float restDepth = 0;
    int explosionsCompleted = 0;
    bool sawSlowMotion = false;
    bool sawZoom = false;
    bool sawFireworks = false;
};

TEST_F(LastHurrahTest, AWinZoomsInSlowMotionAndLeavesAllAsItWas)
{
    PlayLastMove("CollectRed:3", "Moves:20");
    Watch();
    EXPECT_TRUE(sawSlowMotion && sawZoom && sawFireworks);
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(CameraDepth(), restDepth);
    // The explosion may be reported after the handover, hence the further stepping.
    EXPECT_TRUE(StepUntil([this] { return explosionsCompleted == 1; }));
}

TEST_F(LastHurrahTest, ThreeStarsShatterTheBoard)
{
    // One match is expected to pass all three thresholds, as they are far below the worth of three
    // gems.
    Level().ScoreBreaks = {10, 20, 30};
    PlayLastMove("CollectRed:3", "Moves:3");
    ASSERT_TRUE(StepUntil([this] { return explosionsCompleted == 1; }));
    // The order matters: the explosion ends first, and the handover follows within the next
    // second.
    EXPECT_FALSE(Sequence()->HasHandedOver()) << "a dialog would hide it";
    StepSeconds(1);
    EXPECT_FALSE(Board().Owner().FindInChildren<ViewPiece>());
    EXPECT_TRUE(Sequence()->HasHandedOver());
}

TEST_F(LastHurrahTest, ALevelCanDoWithoutTheShow)
{
    Level().ScoreBreaks = {10, 20, 30};
    Level().DisableLastHurrah = true;
    Level().DisableLastHurrahFireworks = true;
    PlayLastMove("CollectRed:3", "Moves:20");
    Watch();
    EXPECT_FALSE(sawSlowMotion || sawZoom || sawFireworks);
    // The completion event is still raised once without the show, so listeners that wait for it
    // are not left hanging.
    EXPECT_EQ(explosionsCompleted, 1);
}

TEST_F(LastHurrahTest, WaitsForAnEffectThatHoldsIt)
{
    PlayLastMove("CollectRed:3", "Moves:2");
    App::GameState().OnLastHurrahHoldRef(1);
    // Twelve seconds pass without a handover while the count stands at one; the matching -1 lets
    // Watch reach the end.
    StepSeconds(12);
    EXPECT_FALSE(Sequence()->HasHandedOver());
    App::GameState().OnLastHurrahHoldRef(-1);
    Watch();
}

TEST_F(LastHurrahTest, LeavingInTheMiddleEndsTheSlowMotion)
{
    PlayLastMove("CollectRed:3", "Moves:20");
    // Leaving is triggered only after time has slowed down, or the return to a scale of 1 would
    // prove nothing.
    ASSERT_TRUE(StepUntil([] { return Time::Scale() < 0.5f; }));
    App::GameState().TriggerOnAboutToLoadIntoMapScene();
    StepSeconds(1);
    EXPECT_FALSE(Sequence());
    EXPECT_EQ(Time::Scale(), 1);
}

// The hammer on a1 collects the one red that the goal asks for. At the first step in which the
// camera has moved, the impact must already be there.
TEST_F(LastHurrahTest, AHammerStrikesBeforeTheCloseUp)
{
    SetRules({"CollectRed:1"}, {"Moves:20"});
    Play("r r b r y\np w p w p\ng o g o g");
    restDepth = CameraDepth();
    Board().BoardHammerBoostCommand(Cell("a1"));
    ASSERT_TRUE(StepUntil([this] { return CameraDepth() != restDepth; }));
    EXPECT_TRUE(FindObject("HammerBlow(Clone)/Impact"));
}

// Swapping b2 with c2 pairs a flame gem with a star gem, and any score reaches the goal of 1. The
// close-up has to begin while the object for that pairing still exists.
TEST_F(LastHurrahTest, ABlastThatReachesTheScoreWithTheLastMoveIsSeenInTheCloseUp)
{
    SetRules({"ReachScore:1"}, {"Moves:1"});
    Play("r r b r y\np wF gS w p\ng o g o g");
    restDepth = CameraDepth();
    Board().BoardSwapCommand(Cell("b2"), Cell("c2"));
    ASSERT_TRUE(StepUntil([this] { return CameraDepth() != restDepth; }));
    EXPECT_TRUE(FindObject("SwapFlameStar(Clone)")) << "the gems are still changing places";
}

TEST_F(LastHurrahTest, ALossWaitsForTheLastBlastsWhichCouldStillHaveWon)
{
    SetRules({"ReachScore:100000"}, {"Moves:1"});
    Play("r r b r yF\np w p w p\ng o g o g");
    Board().BoardSwapCommand(Cell("c1"), Cell("d1"));
    // The loss may be declared only once the board has come to rest, so stillness is checked at
    // the very step in which GameLost turns true.
    ASSERT_TRUE(StepUntil([] { return App::GameState().GameLost(); }));
    EXPECT_TRUE(IsStill(Board()));
}

// The sequence also runs and hands over after a loss, which is why Watch works here, but it shows
// none of the three effects.
TEST_F(LastHurrahTest, ALossOnlyLingers)
{
    PlayLastMove("CollectRed:300", "Moves:1");
    Watch();
    EXPECT_FALSE(sawSlowMotion || sawZoom || sawFireworks);
}

} // namespace
} // namespace Tessarine::View
