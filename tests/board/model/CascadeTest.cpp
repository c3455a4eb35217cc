/*
 * Exercises the model board without a view: finding cells and neighbours, the order of its events,
 * which swaps it accepts, and how pausing and blocking delay its work. Boards are written as text
 * pictures and compared as pictures after Settle has let the commands run out. Frame and Frames
 * advance only a little, for tests that look at a state in between. Listeners are added before the
 * action whose events they record.
 */
#include "board/model/ModelTest.h"

namespace Testing {
namespace {

using Cascade = ModelTest;
using testing::ElementsAre;

// The cells are moved in two adjacent pairs, 12 beside 13 and -5 beside -4, each with one cell
// inside the cache and one outside. Links must form across that border on both ends.
TEST_F(Cascade, CellsAreFoundInsideAndOutsideThePositionCache)
{
    TestBoard& table = Lay("r g b y");
    const CellList cells = table.Board.ActiveCells();
    const Position positions[] = {{12, 12}, {13, 12}, {-4, -4}, {-5, -4}};
    for (std::size_t i = 0; i < cells.size(); ++i) {
        cells[i]->RelocateTo(positions[i].X, positions[i].Y);
    }
    // Moving a cell does not refresh the lookup: its old position still finds it until
    // connectivity is marked dirty and updated.
    EXPECT_EQ(table.Board.QueryXY(0, 0), cells[0]);

    table.Board.DirtyConnectivity(nullptr);
    table.Board.UpdateConnectivity();
    EXPECT_EQ(table.Board.QueryXY(0, 0), nullptr);
    EXPECT_EQ(cells[0]->Right(), cells[1]);
    EXPECT_EQ(cells[1]->Left(), cells[0]);
    // The third cell went to X -4 and the fourth to X -5, so their order is the reverse of the
    // list's.
    EXPECT_EQ(cells[2]->Left(), cells[3]);
    EXPECT_EQ(cells[3]->Right(), cells[2]);
}

TEST_F(Cascade, ADetachedCellStopsBeingANeighbor)
{
    TestBoard table("r \n g");
    table.Board.DetachCell(table.At(0, 0));
    table.Frame();
    EXPECT_EQ(table.At(0, 1)->Up(), nullptr);
}

// The swap turns r r y r into r r r y, one match and so one cascade. For a swap the board turns
// busy before the move is reported; for AdvanceTime the report comes first and no cascade is
// counted.
TEST_F(Cascade, AMoveEndsIdlenessOnceAndReportsItsCascades)
{
    TestBoard table("g x x x \n r r y r \n x g g x");
    std::vector<std::string> log;
    table.Board.OnIdle.Add(
        this, [&](bool idled, int cascades) { log.push_back((idled ? "idle " : "busy ") + std::to_string(cascades)); });
    table.Board.OnPostPlayerMove.Add(this, [&] { log.push_back("moved"); });
    table.Swap({3, 1}, {2, 1});
    EXPECT_THAT(log, ElementsAre("busy 0", "moved", "idle 1"));

    log.clear();
    table.Board.AdvanceTime();
    table.Frames(10);
    EXPECT_THAT(log, ElementsAre("moved", "busy 0", "idle 0"));
}

// Refused are a diagonal cell, a diagonal direction and a direction that leads off the board. The
// swap upwards stays in place although it makes no match; it is also the one that passes false as
// third argument.
TEST_F(Cascade, OnlyStraightNeighborsSwap)
{
    TestBoard table("r g \n b y");
    EXPECT_FALSE(table.Board.SwapCommand(table.At(1, 1), table.At(0, 0), true, nullptr));
    EXPECT_FALSE(table.Board.SwapCommand(table.At(1, 1), Direction::UpperLeft, true, nullptr));
    EXPECT_FALSE(table.Board.SwapCommand(table.At(1, 1), Direction::Down, true, nullptr));
    EXPECT_TRUE(table.Board.SwapCommand(table.At(1, 1), Direction::Up, false, nullptr));
    table.Settle();
    EXPECT_EQ(table.Picture(), "r y \n b g");
}

TEST_F(Cascade, APausedBoardKeepsEvenThePlayersSwapForLater)
{
    TestBoard table("r r g r");
    table.Board.PauseCascade();
    table.Settle();
    // The swap is accepted while the board is paused, but nothing moves until ResumeCascade; then
    // r r r g forms and the match clears.
    table.BeginSwap(table.At(3, 0), table.At(2, 0));
    table.Frame();
    EXPECT_EQ(table.Picture(), "r r g r");

    table.Board.ResumeCascade();
    table.Settle();
    EXPECT_EQ(table.Picture(), ". . . g");
}

TEST_F(Cascade, ABlockerHoldsBackWhatIsShownButNotTheModel)
{
    TestBoard table("r g");
    TriggerEvent blocker;
    table.Board.BlockCascadeProgression(&blocker);
    table.Board.DeleteOneCommand(table.At(0, 0));
    // Ten frames are enough for the model to lose the piece, but the cell stays busy for as long
    // as the blocker has not been triggered.
    table.Frames(10);
    EXPECT_EQ(table.Picture(), ". g");
    EXPECT_TRUE(table.At(0, 0)->IsBusy());

    // The board was given the address of a local, so the block is released and the board settled
    // before the test ends.
    blocker.Trigger();
    table.Settle();
}

// Using the feature twice must not double the bonus. Of the three pieces destroyed, the first has
// a moustache and counts, the second has none, and the third goes after the game is over: one
// bonus in all.
TEST_F(Cascade, MoustachesEarnOneBonusEachUntilTheGameIsOver)
{
    TestBoard table("rM g bM");
    int bonuses = 0;
    table.Board.OnScoreGameplayPoints.Add(
        this, [&](IBoardEvent*, const CellList&, int, ScoreStyle style) { bonuses += style == ScoreStyle::Bonus; });
    table.Board.UseFeature(GameplayFeature::Moustaches);
    table.Board.UseFeature(GameplayFeature::Moustaches);
    table.Board.DestroyPieceInCell(table.At(0, 0), nullptr);
    table.Board.DestroyPieceInCell(table.At(1, 0), nullptr);
    table.Board.GameOverSoNoMoreDestructionBonuses();
    table.Board.DestroyPieceInCell(table.At(2, 0), nullptr);
    EXPECT_EQ(bonuses, 1);
}

// Both hooks have to be in place before the board is built, because its pieces are created then.
// Only the spawned g passes through the first and becomes gS; the r of the level gets its flame
// from the second, while b and y match neither.
TEST_F(Cascade, PromotionsReplaceSpawnedPiecesAndDressTheLevelsOwn)
{
    ModelBoard::OnBeginCreatePiece().Add(this, [](const ISpawnablePiece* piece) {
        return piece == BoardPicture::PieceFor("g") ? BoardPicture::PieceFor("gS") : piece;
    });
    ModelCell::GetOverrideDescriptor().Add(this, [](const ModelPiece& piece) -> const Descriptor* {
        return piece.Color() == Descriptors::dRed() ? Descriptors::dFlameGem() : nullptr;
    });
    TestBoard table("r b ? ?", {.Spawns = "g y"});
    EXPECT_EQ(table.Picture(), "rF b gS y");

    // Marking the gem for a goal would take the promotion away again, and count it.
    ModelCell marked({.CellName = "marked", .Board = &table.Board, .AppendDescriptors = {Descriptors::dGoal()}});
    ModelPiece red(*BoardPicture::PieceFor("r"));
    marked.AttachPiece(&red);
    CommandList commands;
    marked.CreatePreGameCommands(table.Board, table.Board.CommandFactory(), commands);
    // The cell asks for the goal mark and the override for a flame gem, but a single command comes
    // out, not two.
    EXPECT_EQ(commands.size(), 1u);
}

} // namespace
} // namespace Testing
