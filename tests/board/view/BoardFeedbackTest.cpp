// What the board tells the player, followed all the way to the HUD.

#include "board/animation/feedback/Flights.h"
#include "board/animation/feedback/ScoreNumbers.h"
#include "board/model/ModelBoard.h"
#include "board/view/ViewCell.h"
#include "board/view/feedback/ViewBlingActionFactory.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScreenSpace.h"
#include "level/hud/LevelHUD.h"
#include "level/objective/CounterDisplay.h"
#include "shell/hud/Hud.h"
#include "support/LevelTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"

#include <fmt/format.h>

namespace Tessarine::View {
namespace {

using namespace Engine;

// Plays a fixed board whose first gem is chosen by the test, makes one match with it and follows
// what flies to the HUD. PlayWith has to come before MatchIt, and the gem must be red for the
// match to work.
class BoardFeedbackTest : public Testing::LevelTest {
protected:
    /// The gem stands on a1.
    void PlayWith(std::string_view gem)
    {
        Play(fmt::format(R"(
            seed 5
            {} r b y p g
            g  b r p y o
            y  p o b g y
            o  y g o p b
            y  b y p o p
        )",
                         gem));
    }

    // Drags the red gem of c2 up to c1, where it completes a row of three with b1 and the gem on
    // a1.
    void MatchIt() const
    {
        Testing::Press(ScreenPointOf("c2"));
        Testing::DragBy(ScreenPointOf("c1") - ScreenPointOf("c2"), 4);
        Testing::Release();
    }

    /// Waits for a flight, and returns how near to the target it came, in pixels.
    template <class Flight>
    static float NearestApproach(const SceneObject& target)
    {
        // An ASSERT cannot stand in a function that returns a value. If no flight appears, the
        // handle is null, the loop is skipped and the huge starting distance makes the caller's
        // comparison fail.
        EXPECT_TRUE(StepUntil([] { return Stage().FindInChildren<Flight>() != nullptr; }, 5));
        const Handle<Flight> flight = Stage().FindInChildren<Flight>();
        float nearest = std::numeric_limits<float>::max();
        // The flight may end and take its object with it, so the handle is tested before every
        // frame. The limit of 120 frames ends the loop for a flight that never lands.
        for (int frame = 0; flight && frame < 120; ++frame) {
            nearest = std::min(nearest, glm::distance(ScreenCenterOf(flight->Owner()), ScreenCenterOf(target)));
            if (frame % 10 == 0) {
                Testing::Screenshot(fmt::format("FlightTo{}-{:03}", target.Name(), frame));
            }
            Step();
        }
        return nearest;
    }
};

TEST_F(BoardFeedbackTest, ABonusFliesToTheScore)
{
    PlayWith("rM");
    // This changes the model of the board that PlayWith has just set up, so it belongs between
    // PlayWith and the match.
    Board().Model().UseFeature(Model::GameplayFeature::Moustaches);
    MatchIt();
    EXPECT_LT(NearestApproach<FlyingDamage>(Hud::Instance()->GetLevelHUD()->ScoreLabel->Owner()), 40);
    Settle();
}

TEST_F(BoardFeedbackTest, TheNumbersOfGemsThatGoOffSideBySideStayApart)
{
    PlayWith("r");
    Board().BlingActionFactory().CreateScoreBlingAction(nullptr, {Board().GetHandle(Cell("a1"))}, 280);
    Step(2);
    const Handle<FloatingDamage> number = Stage().FindInChildren<FloatingDamage>();
    const float width = number->Owner().FindInChildren<TextRenderer>()->PreferredSize().x;
    // Neighbouring gems are one cell apart, so two numbers of this width leave at least a
    // twentieth of a cell between them.
    EXPECT_LT(width * number->Owner().LocalScale().x, 0.95f) << "of a cell";
}

// The jar's badge must be at full size when the gem arrives and shrunk to nothing four seconds
// later, with no flight left over.
TEST_F(BoardFeedbackTest, AHaloGemFliesIntoAJarThatComesForIt)
{
    PlayWith("rC");
    MatchIt();
    const ObjectHandle jar = Hud::Instance()->GetCraftingGemTarget();
    ASSERT_TRUE(jar);
    EXPECT_LT(NearestApproach<SwoopToGameObject>(*jar), 20);
    EXPECT_EQ(jar->FindChild("Badge")->LocalScale().x, 1);

    StepSeconds(4);
    EXPECT_EQ(jar->FindChild("Badge")->LocalScale().x, 0);
    EXPECT_FALSE(Stage().FindInChildren<SwoopToGameObject>());
}

// The counter must hold its old number until the fence is triggered. The last part has no
// expectation of its own: it passes if the step survives an action whose counter is gone.
TEST_F(BoardFeedbackTest, ACounterRisesOnceItsFenceHasFinishedUnlessItHasGone)
{
    PlayWith("r");
    const auto counter =
        Instantiate(LoadTemplate("PromotionCounter"), Hud::Instance()->GetLevelHUDObject())->Find<CounterDisplay>();
    const Label& number = *counter->Owner().FindInChildren<Label>();
    auto* fence = Board().Arena().New<TriggerEvent>();

    Board().BlingActionFactory().CreateUpdateCounterBlingAction(fence, counter, 3);
    Step();
    EXPECT_EQ(number.Text(), "0");
    fence->Trigger();
    Step();
    EXPECT_EQ(number.Text(), "3");

    Board().BlingActionFactory().CreateUpdateCounterBlingAction(fence, counter, 1);
    // The counter goes after the action is created but before the step that would run it. The
    // label reference above is dead from here on.
    DestroyNow(counter->Owner());
    Step();
}

TEST_F(BoardFeedbackTest, NoHintShowsAfterAWin)
{
    // The match brings exactly the three reds asked for, so the game is won with one of the two
    // moves to spare.
    SetRules({"CollectRed:3"}, {"Moves:2"});
    PlayWith("r");
    MatchIt();
    ASSERT_TRUE(StepUntil([] { return Board().Won(); }));
    // The board is checked first, because it may disappear while the test waits.
    const auto isHinting = [] { return ViewBoard::Instance() && Board().CurrentHint.first; };
    EXPECT_FALSE(StepUntil(isHinting, 12));

    // A tutorial that ends after the win switches hints back on.
    Board().EnableHint();
    Board().DisplayHint(Cell("a1"), Cell("b1"), {});
    EXPECT_FALSE(isHinting());
}

} // namespace
} // namespace Tessarine::View
