/*
 * Plays whole levels on a real board and holds the views against the model beneath them. A typical
 * test sets its rules, enters a text picture with Play, gives orders through the board's commands
 * or Swap, and lets time pass by stepping the world. SetRules has to come before Play, because the
 * level is entered with those rules. What is then compared is the cells' pieces, the board's own
 * game and the state that App::GameState() shows. Two tests need no board: they check coordinate
 * rounding and spawn overrides by calling the functions directly.
 */
#include "EveryElement.h"
#include "app/App.h"
#include "app/ITimeScaleManager.h"
#include "app/flow/IGameStateProvider.h"
#include "board/model/ModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/model/game/ModelGame.h"
#include "board/model/moves/MoveFinder.h"
#include "board/model/spawning/SpawnPaletteSequence.h"
#include "board/view/BoardProperties.h"
#include "board/view/LevelDifficulty.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewPiece.h"
#include "content/levels/LimitDescription.h"
#include "content/maps/SpawnPaletteSequences.h"
#include "engine/scene/World.h"
#include "standins/server/Server.h"
#include "standins/server/services/ConfigurationService.h"
#include "support/LevelTest.h"

namespace {

using namespace Tessarine;
using namespace Testing;

/// A move from c3 to d3 with little chance of a cascade, and another to keep the board from being scrambled.
constexpr const char* SMALL_BOARD = R"(
    seed 3
    sequence SevenGemOnlySequence
    g b y p
    b y p w
    r r g r
    w p w b
    o o y o
)";

class ViewBoardTest : public LevelTest, public Engine::Tracked {
protected:
    // Asks the model for its best move and hands the same two cells to the board as views. The
    // result is false both when there is no move and when the board refuses it, so callers that
    // play on a busy board may ignore it.
    static bool BeginBestMove()
    {
        Model::ModelBoard& model = Board().Model();
        const auto move = model.MoveFinder().EvaluateBoard(model).BestMove;
        return move && Board().BoardSwapCommand(Board().FromHandle(move->A()), Board().FromHandle(move->B()));
    }
};

TEST(BoardCoordinates, RoundHalvesToEven)
{
    using View::ViewCell;
    EXPECT_EQ(ViewCell::TransitionToXY({0, 0}), glm::ivec2(4, 6));
    // The origin lies at column 4, row 6, and y counts upwards while rows count downwards. So 4 +
    // 2.5 = 6.5 goes to 6 and 6 + 2.5 = 8.5 goes to 8, where rounding halves up would give 7 and
    // 9.
    EXPECT_EQ(ViewCell::TransitionToXY({2.5f, -2.5f}), glm::ivec2(6, 8));
    EXPECT_EQ(ViewCell::TransitionToXY({3.5f, 6}), glm::ivec2(8, 0));
    EXPECT_EQ(ViewCell::FractionalXYToTransition(4.5f, 6.5f), Engine::Vec3(0.5f, -0.5f, 0));
}

TEST_F(ViewBoardTest, GemsInALoopOfPortalsGoRoundAndComeToRest)
{
    // The portal joins the foot of column a to its second row, so a2 to a6 form a ring. Swapping
    // d4 and c4 lines up three reds in row 4 and takes a4 out of that ring, leaving a gap the
    // other gems could chase without end.
    Play(R"(
        seed 3
        _ v v v
        g b y p
        b y p w
        r r g r
        w p w b
        o o y o

        portal a6 > a2
    )");
    Swap("d4", "c4");
    StepSeconds(10);
    EXPECT_TRUE(Board().IsAtRest());
}

TEST_F(ViewBoardTest, APortalStaysShutOnceItsEntranceHasCrumbled)
{
    Play(R"(
        seed 3
        g b y               p
        b y r:CrumblingTile w
        r r g               r
        portal c2 > a2
    )");
    // Two blows remove the crumbling cell c2, the portal's entrance. The next two make room at a2,
    // its exit, and at a3.
    for (const char* square : {"c2", "c2", "a2", "a3"}) {
        ASSERT_TRUE(Board().BoardHammerBoostCommand(Cell(square)));
        Settle();
    }
    EXPECT_FALSE(Cell("c2"));
    // The gem at a1 stays above an empty a2: a portal's exit is not filled from the cell above it,
    // even when its entrance no longer exists.
    EXPECT_TRUE(Cell("a1")->Piece);
    EXPECT_FALSE(Cell("a2")->Piece);
}

TEST_F(ViewBoardTest, AMoveTakesNoLongerOnASlowScreen)
{
    const auto secondsToRest = [this](int framesPerSecond) {
        Play(SMALL_BOARD);
        EXPECT_TRUE(BeginBestMove());
        int frames = 0;
        do {
            Engine::World::Instance().Step(1.0f / static_cast<float>(framesPerSecond));
            ++frames;
        } while (!Board().IsAtRest());
        return static_cast<float>(frames) / static_cast<float>(framesPerSecond);
    };
    // At 10 frames a second the time is a multiple of 0.1 s, so being one frame late is within the
    // tolerance and being two frames late is not. Both runs start from the same picture and seed.
    EXPECT_NEAR(secondsToRest(10), secondsToRest(60), 0.15);
}

TEST_F(ViewBoardTest, AMatchBurstsGemsFallAndTheShownStateCatchesUp)
{
    SetRules({"CollectRed:50"}, {"Moves:20"});
    Play(SMALL_BOARD);
    // These handles follow the pieces and not the cells. After the swap row 3 reads r r r g, so
    // the red at a3 bursts, its handle turns false, and the blue from a2 drops into its place.
    const View::PieceHandle matched = Cell("a3")->Piece;
    const View::PieceHandle above = Cell("a2")->Piece;
    std::pair<View::CellHandle, View::CellHandle> swapped;
    App::GameState().OnSwapSuccessful.Add(this, [&](View::ViewCell* a, View::ViewCell* b) { swapped = {a, b}; });

    ASSERT_TRUE(Board().BoardSwapCommand(Cell("c3"), Cell("d3")));
    ASSERT_TRUE(StepUntil([] { return Board().Game().CurrentScore() > 0; }));
    // The board's game scores as soon as the match is made, while the shown state stays at 0 until
    // the views have caught up. Reading both in the same frame proves the delay.
    EXPECT_EQ(App::GameState().CurrentScore(), 0);
    Settle();

    EXPECT_FALSE(matched);
    EXPECT_EQ(Cell("a3")->Piece, above);
    EXPECT_EQ(swapped, std::pair(Cell("c3"), Cell("d3")));
    EXPECT_EQ(App::GameState().CurrentScore(), Board().Game().CurrentScore());
    EXPECT_EQ(App::GameState().Limits().at(0)->Remaining(), 19);
    EXPECT_GE(App::GameState().Goals().at(0)->Completed(), 3);
}

TEST_F(ViewBoardTest, ASwapThatMatchesNothingComesBackAndCostsNoMove)
{
    Play(SMALL_BOARD);
    const View::PieceHandle piece = Cell("a1")->Piece;

    Swap("a1", "b1");

    EXPECT_EQ(Cell("a1")->Piece, piece);
    EXPECT_EQ(App::GameState().Limits().at(0)->Used(), 0);
}

TEST_F(ViewBoardTest, OnlyAnAcceptedBoostIsAnnounced)
{
    Play(SMALL_BOARD);
    std::vector<bool> announced;
    View::ViewBoard::BoostActiveEvent().Add(this, [&](bool active) { announced.push_back(active); });

    // A hammer without a cell and a swap with only one cell are refused, and neither may raise the
    // event. The accepted hammer then raises it exactly twice, true at the start and false at the
    // end.
    EXPECT_FALSE(Board().BoardHammerBoostCommand({}));
    EXPECT_FALSE(Board().BoardSwapCommand(Cell("a1"), View::CellHandle()));
    EXPECT_THAT(announced, testing::IsEmpty());

    EXPECT_TRUE(Board().BoardHammerBoostCommand(Cell("d1")));
    Settle();
    EXPECT_THAT(announced, testing::ElementsAre(true, false));
}

TEST_F(ViewBoardTest, HintsAtRestAndStopsWhenTheBoardGetsBusy)
{
    Play(SMALL_BOARD);
    ASSERT_TRUE(StepUntil([] { return Board().CurrentHint.first != nullptr; }));

    ASSERT_TRUE(Board().BoardSwapCommand(Board().CurrentHint.first, Board().CurrentHint.second));
    Step(3);

    EXPECT_FALSE(Board().CurrentHint.first);
    Settle();
    EXPECT_EQ(App::GameState().Limits().at(0)->Used(), 1);
}

TEST_F(ViewBoardTest, AHintLeavesABouncingGemInItsCell)
{
    // The test has no expectation of its own; its verdict comes from the helpers, Settle above
    // all. The bump sends the gem up while the hint is also moving it, and the gem must still end
    // in its cell.
    Play(SMALL_BOARD);
    View::BoardProperties::Instance()->HintDelayTime = 0.1f;
    Board().DisplayHint(Cell("c3"), Cell("d3"), {});
    Cell("c3")->Piece->BumpUp(5);
    StepSeconds(1);
    Board().DisableHint();
    Settle();
}

TEST_F(ViewBoardTest, GameTimeStandsStillWhilePausedOrInAnotherWindow)
{
    SetRules({"CollectGems:999"}, {"Seconds:60"});
    Play(SMALL_BOARD);
    const ILimitState& clock = *App::GameState().Limits().at(0);
    const int before = clock.Used();

    StepSeconds(3);
    EXPECT_NEAR(clock.Used(), before + 3, 1);

    App::TimeScaleManager().PauseBegin(this);
    // Two frames pass before the reading, so that a step already under way when the pause began
    // cannot count as a leak. The pause ends before the focus is taken away, which leaves the
    // focus alone to hold the clock.
    Step(2);
    const int paused = clock.Used();
    StepSeconds(3);
    EXPECT_EQ(clock.Used(), paused);

    App::TimeScaleManager().PauseEnd(this);
    Engine::World::Instance().SetFocused(false);
    StepSeconds(3);
    EXPECT_EQ(clock.Used(), paused);
}

TEST_F(ViewBoardTest, ABoughtContinuationEndsTheLoss)
{
    SetRules({"CollectGems:999"}, {"Moves:1"});
    Play(SMALL_BOARD);
    Swap("c3", "d3");
    ASSERT_TRUE(StepUntil([] { return App::GameState().GameLost(); }));

    // The five moves go into the level's limit before the state is reset, so that the game resumes
    // with something left to spend. A loss that had not really ended would show in the refused
    // move below.
    Level().Limits[0].Limit->AddToLimit(5);
    App::GameState().ResetFromPOLPurchase();
    Settle();

    EXPECT_FALSE(App::GameState().GameOver());
    EXPECT_EQ(App::GameState().Limits().at(0)->Remaining(), 5);
    EXPECT_TRUE(BeginBestMove());
}

TEST_F(ViewBoardTest, ViewsMatchTheModelAfterEveryMoveAmongAllElements)
{
    Play(EVERY_ELEMENT);
    for (int move = 0; move < 40 && !HasFailure(); ++move) {
        BeginBestMove();
        Settle();
    }
    // Refused moves are ignored in the loop, so this count guards against a run in which hardly
    // anything was played. The loop stops at the first failure, which keeps later mismatches from
    // burying it.
    EXPECT_GT(App::GameState().Limits().at(0)->Used(), 30);
}

TEST_F(ViewBoardTest, ViewsMatchTheModelWhenThePlayerDoesNotWait)
{
    Play(EVERY_ELEMENT);
    for (int move = 0; move < 60; ++move) {
        BeginBestMove();
        // The wait runs from 5 to 44 frames and then starts again at 5, so moves are asked for at
        // many different points of a cascade. Some may be refused, which is fine here.
        Step(5 + move % 40);
    }
    Settle(300);
}

TEST_F(ViewBoardTest, CanBeLeftAtAnyMomentOfACascade)
{
    // Leaves the level at 15 moments, from frame 2 to frame 128 in steps of 9. The second after
    // LoadScene gives the old scene time to go before its board and pieces are looked for.
    for (int frames = 2; frames < 130; frames += 9) {
        Play(R"(
            . .  . .  . . .
            . gF . .  . T5 .
            . .  H K  . . .
            . .  . .  . bS .
            . Dirt2 . . . . .
            conveyor a1-g1
        )");
        ASSERT_TRUE(Board().BoardSwapCommand(Cell("c3"), Cell("d3")));
        Step(frames);

        Engine::World::Instance().LoadScene("MainMenu");
        StepSeconds(1);

        EXPECT_FALSE(View::ViewBoard::Instance());
        EXPECT_FALSE(App::GameState().IsConnected());
        EXPECT_FALSE(Engine::Stage().FindInChildren<View::ViewPiece>());
    }
}

TEST_F(ViewBoardTest, WithoutTheServersLeaveThereIsNoLuck)
{
    Level().IsDDAEnabled = true;
    // The empty settings are published before Play, so that the level is entered with them. The
    // flag set in the level must then be switched off, not merely ignored.
    Server().Find<StandIns::ConfigurationService>()->Publish("tunables.json", "{}");
    Play(SMALL_BOARD);

    EXPECT_FALSE(Level().IsDDAEnabled);
    EXPECT_EQ(App::Instance().LuckModifier(), nullptr);
}

TEST_F(ViewBoardTest, DifficultyOverridesReachOnlyNamedSpawnData)
{
    using namespace View::LevelDifficulty;
    SetRules({}, {"Moves:20", "Seconds:60"});
    Overrides overrides{.IsEnabled = true,
                        .SpawnPaletteSequenceOverride = "FiveToSevenIn10Sequence",
                        .SpawnPaletteOverride = {"ThreeGems", "FourGems", "FiveGems"},
                        .AdditionalSteps = {7, 8, 9}};

    // The arena is handed in to hold the altered sequence, so the result is read only while the
    // arena lives. The shared sequence is checked afterwards because changing it in place would
    // alter other levels.
    Model::Arena arena;
    const Model::SpawnPaletteSequence* sequence = AssignFennixDDAOverwriteValues(Level(), overrides, arena);
    ASSERT_EQ(sequence->Name(), "FiveToSevenIn10Sequence");
    EXPECT_EQ(sequence->Sequence[1].Palette->Name(), "FourGems");
    EXPECT_EQ(sequence->Sequence[2].AdditionalSteps, 9);
    EXPECT_EQ(GetAutoCalculatedAdditionalSteps(Level(), *sequence), 6);
    const Model::SpawnPaletteSequence* shared = SpawnPaletteSequences::FiveToSevenIn10Sequence();
    EXPECT_NE(shared->Sequence[1].Palette->Name(), "FourGems") << "other levels fall with it too";

    overrides.SpawnPaletteOverride[1] = "../FourGems";
    EXPECT_EQ(AssignFennixDDAOverwriteValues(Level(), overrides, arena), nullptr);
    // The bad palette name is cleared first, so that the path in the sequence's name is the only
    // reason left for a refusal. Either kind of bad name gives null, not a partly applied
    // override.
    overrides.SpawnPaletteOverride = {};
    overrides.SpawnPaletteSequenceOverride = "board/rules/FiveToSevenIn10Sequence";
    EXPECT_EQ(AssignFennixDDAOverwriteValues(Level(), overrides, arena), nullptr);
}

} // namespace
