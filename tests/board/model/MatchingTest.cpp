/*
 * Checks which matches the match maker finds on a laid board and what the match scorer pays for
 * them. Find turns the result into one line of text, so each case pins type, size, keystone and
 * order at once. The scoring test builds its matches by hand and takes its sums from MatchScoring,
 * so it checks how the parts are added, not fixed values.
 */
#include "board/model/ModelTest.h"

#include "board/model/matching/MatchScoreList.h"
#include "engine/reflect/Enums.h"

namespace Testing {
namespace {

using Type = BoardMatch::Type;

class Matching : public ModelTest {
protected:
    /// Each match as its type, size and keystone.
    static std::string Find(TestBoard& table, const CellList& cells)
    {
        MatchList matches;
        table.Board.GetMatchMaker().GetMatches(cells, matches);
        std::string found;
        for (const BoardMatch& match : matches) {
            found += (found.empty() ? "" : "; ") + Engine::EnumName(match.MatchType) + " of " +
                     std::to_string(match.Cells.size()) + " at " + match.Keystone->Name;
        }
        return found;
    }
};

TEST_F(Matching, LargerShapesClaimTheirCellsFirst)
{
    // A cell serves one match only, so leftovers count only if they still form a shape: of nine in
    // a row six go to Match6 and the last three to Dudor3, while of seven the last one is left
    // out. The x cells never match each other, even in a square.
    const std::pair<const char*, const char*> cases[] = {
        {"r r g r \n g b r b", ""},
        {"g r r r", "Dudor3 of 3 at 1,0"},
        {"r r r r", "Match4Horizontal of 4 at 0,0"},
        {"r \n r \n r \n r", "Match4Vertical of 4 at 0,0"},
        {"r r \n r r", "Match4Vertical of 4 at 0,0"},
        {"r r r \n r r r", "Match4Vertical of 4 at 0,0"},
        {"r x x \n r x x \n r r r", "MatchDouble of 5 at 0,0"},
        {"x r x \n r r r \n x r x", "MatchDouble of 5 at 1,0"},
        {"r r r r r \n x x r x x \n x x r x x", "Match5 of 5 at 0,0"},
        {"r r r r r r r", "Match6 of 6 at 0,0"},
        {"r r r r r r r r r", "Match6 of 6 at 0,0; Dudor3 of 3 at 6,0"},
        {"g g g x \n r rF rS rB", "Match4Horizontal of 4 at 0,1; Dudor3 of 3 at 0,0"},
        {"r r r:Fog r r r", "Dudor3 of 3 at 3,0"},
        {"r r _ r r", ""},
        {"H H H", ""},
    };
    for (const auto& [picture, expected] : cases) {
        TestBoard& table = Lay(picture);
        EXPECT_EQ(Find(table, table.Board.ActiveCells()), expected) << picture;
    }
}

TEST_F(Matching, OneDirtyCellFindsItsWholeShapeAndBecomesTheKeystone)
{
    TestBoard& square = Lay("r r x \n r r x");
    // The keystone is the dirty cell, not the top left one that a search over all cells reports.
    EXPECT_EQ(Find(square, {square.At(1, 1)}), "Match4Vertical of 4 at 1,1");
    EXPECT_TRUE(square.Board.GetMatchMaker().TestMatch(square.At(0, 1)));
    EXPECT_FALSE(square.Board.GetMatchMaker().TestMatch(square.At(2, 1)));

    TestBoard& line = Lay("r r r r r r r r r");
    MatchList matches;
    line.Board.GetMatchMaker().GetMatches(CellList{line.At(6, 0)}, matches);
    // The nine allow several runs of six; the one taken ends in the dirty cell 6.
    EXPECT_EQ(Marked(matches.at(0).Cells), ". * * * * * * . .");
}

TEST_F(Matching, AStepScoresItsCascadeOnceAndSkipsMatchesThatABlastHasScored)
{
    TestBoard& table = Lay("r r r g g g g rF");
    const IMatchScorer& scorer = table.Board.GetMatchScorer();
    const CellList& cells = table.Board.ActiveCells();
    const BoardMatch three{Type::Dudor3, {cells.begin(), cells.begin() + 3}};
    const BoardMatch four{Type::Match4Vertical, {cells.begin() + 3, cells.begin() + 7}};
    const int forThree = MatchScoring::Dudor3()->Score(3);
    // The cascade and simultaneous shares are paid once for the step, however many matches it
    // holds.
    const int forTheStep = MatchScoring::CascadeMatch()->Score(2) + MatchScoring::SimultaneousMatch()->BaseScore;

    EXPECT_EQ(scorer.ScoreRegularMatches({three}, 0, {}), MatchScoring::CascadeMatch()->BaseScore + forThree);
    EXPECT_EQ(scorer.ScoreRegularMatches({three, four}, 2, {}),
              forTheStep + forThree + MatchScoring::Match4()->Score(4));
    // One blasted cell, the last green, is enough to drop the pay of its whole match, but the
    // step's shares stay.
    EXPECT_EQ(scorer.ScoreRegularMatches({three, four}, 2, CellSet(CellList{cells[6]})), forTheStep + forThree);
    // Three cells pay as four, as the flame gem's own cell is not among them.
    EXPECT_EQ(scorer.ScoreDetonation(*cells[7]->Piece, three.Cells), MatchScoring::FlameGemMatch()->Score(4));
    EXPECT_EQ(scorer.ScoreDetonation(*cells[0]->Piece, three.Cells), 0);
}

} // namespace
} // namespace Testing
