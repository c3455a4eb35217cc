/*
 * Checks how the move finder values moves, picks a hint and decides that no moves are left. The
 * finder works from dirty cells: they are queued, searched over several updates or in one forced
 * flush, and only then does it give a verdict. EvaluateBoard is asked directly, without queuing
 * cells first.
 */
#include "board/model/ModelTest.h"

namespace Testing {
namespace {

class MoveFinding : public ModelTest {
protected:
    // Runs the whole search at once: with flushes forced, a single NoMovesRemaining call works
    // through all the queued cells. Its answer is dropped, since only the finished search is
    // wanted.
    static IMoveFinder& Searched(TestBoard& table)
    {
        IMoveFinder& finder = table.Board.MoveFinder();
        finder.AddDirtyCells(table.Board.ActiveCells());
        finder.ForceFlushes(true);
        finder.NoMovesRemaining(table.Board);
        return finder;
    }

    // Also fills hinted with the pieces of the move, which a test can check afterwards.
    std::string Hint(IMoveFinder& finder)
    {
        const std::optional<PossibleMove> move = finder.ChooseAvailableMove(chooser, hinted);
        return move ? move->A()->Name + " to " + move->B()->Name : "none";
    }

    MoveChooser chooser{MoveChooser::Mode::BestPick};
    PieceList hinted;
};

TEST_F(MoveFinding, MovesAreWorthTheirShapeAndWhatLiesInIt)
{
    // Value grows with the shape, from 2 for three in a row to 11 for six, and with power gems or
    // covers inside it. A move needs a free piece at both ends, so ice or an empty cell makes it
    // worth 0.
    const std::pair<const char*, int> cases[] = {
        {"r r g r", 2},
        {"r r g r \n x x r x", 3},
        {"r r g r r r \n x x r x x x", 11},
        {"rB rF g r", 5},
        {"r:Crystal1 rS:Wall1 g r", 6},
        {"H g", 5},
        {"rF gS", 5},
        {"r r g r:Ice", 0},
        {"r r . r", 0},
    };
    for (const auto& [picture, value] : cases) {
        TestBoard& table = Lay(picture);
        const BoardPicture before = table.Picture();
        EXPECT_EQ(table.Board.MoveFinder().EvaluateBoard(table.Board).BestScore, value) << picture;
        EXPECT_EQ(table.Picture(), before);
    }
}

TEST_F(MoveFinding, TheHintIsTheBestMoveTurnedTowardItsMatch)
{
    TestBoard& table = Lay("g x g g x x \n x x r x x x \n r r b r _ _");
    IMoveFinder& finder = Searched(table);
    EXPECT_EQ(Hint(finder), "2,1 to 2,2");
    EXPECT_THAT(hinted, testing::UnorderedElementsAre(table.At(0, 2)->Piece, table.At(1, 2)->Piece,
                                                      table.At(2, 1)->Piece, table.At(3, 2)->Piece));

    const BoardEvaluation evaluation = finder.EvaluateBoard(table.Board);
    // Three swaps make a match here, and each counts from both of its ends. Only the one that
    // lines up four is good, which gives 2.
    EXPECT_EQ(evaluation.PossibleMoves, 6);
    EXPECT_EQ(evaluation.GoodMoves, 2);

    chooser.PickMode = MoveChooser::Mode::DisablePicking;
    EXPECT_EQ(Hint(finder), "none");
}

TEST_F(MoveFinding, TheSearchTakesTwoCellsAFrameAndGivesNoVerdictBeforeItsEnd)
{
    TestBoard& table = Lay("r g b y o p");
    IMoveFinder& finder = table.Board.MoveFinder();
    finder.AddDirtyCells(table.Board.ActiveCells());
    for (int frame = 1; frame <= 3; ++frame) {
        finder.Update();
        // Six cells at two an update take three frames; until then false only means that the
        // search is still running.
        EXPECT_EQ(finder.NoMovesRemaining(table.Board), frame == 3);
    }
}

TEST_F(MoveFinding, AChangeElsewhereDropsAMoveAndAnotherBringsItBack)
{
    TestBoard& table = Lay("r r g r");
    IMoveFinder& finder = Searched(table);
    // This cell is part of the match but not of the move, which goes from 3 to 2.
    ModelCell* far = table.At(0, 0);
    ModelPiece* piece = far->Piece;

    far->DetachPiece();
    finder.AddDirtyCell(far);
    EXPECT_TRUE(finder.NoMovesRemaining(table.Board));

    // Neither cell of the move is dirty: only the full evaluation can notice it.
    far->AttachPiece(piece);
    finder.AddDirtyCell(far);
    EXPECT_FALSE(finder.NoMovesRemaining(table.Board));
    // Asking again must not lose the move that was just found.
    EXPECT_FALSE(finder.NoMovesRemaining(table.Board));
    EXPECT_EQ(Hint(finder), "3,0 to 2,0");
}

TEST_F(MoveFinding, AMoveToOrFromAHiddenCellIsNoMove)
{
    // Cells 2 and 3 are the two ends of the only move.
    for (const int hidden : {2, 3}) {
        TestBoard& table = Lay("r r g r");
        table.At(hidden, 0)->OffScreen = true;
        EXPECT_TRUE(Searched(table).NoMovesRemaining(table.Board)) << hidden;
    }
}

} // namespace
} // namespace Testing
