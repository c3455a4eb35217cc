/*
 * Judges a swap by making it on the real cells, asking the match maker what it finds, and undoing
 * it. The value adds up a base, the shape of each match and what lies in the matched cells. Two
 * pieces that combine with each other skip the trial and get a fixed value. The results are left
 * in the move, where the caller reads them.
 */
#include "board/model/moves/MoveScorer.h"

#include "board/model/ModelCell.h"
#include "board/model/damage/ISwapEvaluator.h"
#include "board/model/matching/MatchMaker.h"
#include "board/model/moves/PossibleMove.h"
#include "content/descriptors/Descriptors.h"

namespace Tessarine::Model {
namespace {

// These values only rank moves, for hints and the automatic player. They have nothing to do with the score.
constexpr int ANY_MOVE_VALUE = 1;
// The same as a plain Match5, which gives 1 + 4, and above a plain match of four, which gives 1 +
// 2.
constexpr int SPECIAL_SWAP_VALUE = 5;
constexpr int POWER_GEM_VALUE = 1;
/// A butterfly or a bomb, which will not wait.
constexpr int URGENT_PIECE_VALUE = 2;
constexpr int BLOCKER_HIT_VALUE = 1;

bool CanBeSwapped(const ModelCell& cell)
{
    return cell.Piece && cell.Piece->IsSwappable && !cell.IsFrozen();
}

// Shapes without a case of their own, a match of three among them, count 1.
int ShapeValue(BoardMatch::Type type)
{
    switch (type) {
    case BoardMatch::Type::Match4Horizontal:
    case BoardMatch::Type::Match4Vertical:
        return 2;
    case BoardMatch::Type::MatchDouble:
        return 3;
    case BoardMatch::Type::Match5:
        return 4;
    case BoardMatch::Type::Match6:
        return 10;
    default:
        return 1;
    }
}

/// What it is worth to have this cell in a match.
int CellValue(const ModelCell& cell)
{
    // Reads the piece without a check, so the cell must hold one.
    const ModelPiece& piece = *cell.Piece;
    int value = piece.IsDamageInitiator() ? POWER_GEM_VALUE : 0;
    value += piece.IsButterfly ? URGENT_PIECE_VALUE : 0;
    value += piece.IsDaBomb ? URGENT_PIECE_VALUE : 0;
    if (cell.Fixture && cell.Fixture->HasDescriptor(Descriptors::dCrystal())) {
        value += BLOCKER_HIT_VALUE;
    }
    // A plain piece on a wall adds 1, a flame or star gem 2, and a piece that is both 3.
    if (cell.Fixture && cell.Fixture->HasDescriptor(Descriptors::dWall())) {
        const int hits = 1 + (piece.IsFlameGem ? 1 : 0) + (piece.IsStarGem ? 1 : 0);
        value += hits * BLOCKER_HIT_VALUE;
    }
    return value;
}

// A horizontal four with one butterfly gives 1 + 2 + 2 = 5 if nothing else in it counts. A cell
// that is in two matches is counted in both.
int MatchesValue(const MatchList& matches)
{
    int value = ANY_MOVE_VALUE;
    for (const BoardMatch& match : matches) {
        value += ShapeValue(match.MatchType);
        for (const ModelCell* cell : match.Cells) {
            value += CellValue(*cell);
        }
    }
    return value;
}

} // namespace

MoveScorer::MoveScorer(IMatchMaker& matchMaker, const ISwapEvaluator& swapEvaluator)
    : matchMaker(matchMaker), swapEvaluator(swapEvaluator)
{
}

bool MoveScorer::ScoreMove(PossibleMove& move)
{
    ModelCell* a = move.A();
    ModelCell* b = move.B();
    // Moves are scored again while they are listed, so the old value and matches must go first,
    // even if the swap is then refused.
    move.EstimatedValue = 0;
    move.MatchResults.clear();
    if (!CanBeSwapped(*a) || !CanBeSwapped(*b)) {
        return false;
    }
    if (swapEvaluator.Combines(*a->Piece, *b->Piece)) {
        move.EstimatedValue = SPECIAL_SWAP_VALUE;
        // Both cells are recorded as matched, so a change in either one makes the move suspect
        // later.
        move.MatchResults.push_back({BoardMatch::Type::SwapHyperCube, {a, b}, a});
        return true;
    }

    a->SwapPieces(b);
    // Nearly every swap matches nothing, which is quickly told.
    const std::array cells{a, b};
    // GetMatches runs only if the quick test succeeds.
    const bool matches = matchMaker.TestMatches(cells) && matchMaker.GetMatches(cells, move.MatchResults);
    if (matches) {
        // Must come before the pieces are swapped back, because the cell values are read from the
        // pieces where the swap put them.
        move.EstimatedValue = MatchesValue(move.MatchResults);
    }
    // Reached with or without a match, so the board ends up as it was.
    a->SwapPieces(b);
    return matches;
}

} // namespace Tessarine::Model
