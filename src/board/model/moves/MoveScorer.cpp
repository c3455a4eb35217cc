#include "board/model/moves/MoveScorer.h"

#include "board/model/ModelCell.h"
#include "board/model/damage/ISwapEvaluator.h"
#include "board/model/matching/MatchMaker.h"
#include "board/model/moves/PossibleMove.h"
#include "content/descriptors/Descriptors.h"

namespace Tessarine::Model {
namespace {

constexpr int SpecialSwapValue = 5;

bool CanBeSwapped(const ModelCell& cell)
{
    return cell.Piece && cell.Piece->IsSwappable && !cell.IsFrozen();
}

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
    const ModelPiece& piece = *cell.Piece;
    int value = (piece.IsDamageInitiator() ? 1 : 0) + (piece.IsButterfly ? 2 : 0) + (piece.IsDaBomb ? 2 : 0);
    if (cell.Fixture && cell.Fixture->HasDescriptor(Descriptors::dCrystal())) {
        value += 1;
    }
    if (cell.Fixture && cell.Fixture->HasDescriptor(Descriptors::dWall())) {
        value += 1 + (piece.IsFlameGem ? 1 : 0) + (piece.IsStarGem ? 1 : 0);
    }
    return value;
}

int MatchesValue(const MatchList& matches)
{
    int value = 1;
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
    move.EstimatedValue = 0;
    move.MatchResults.clear();
    if (!CanBeSwapped(*a) || !CanBeSwapped(*b)) {
        return false;
    }
    if (swapEvaluator.Combines(*a->Piece, *b->Piece)) {
        move.EstimatedValue = SpecialSwapValue;
        move.MatchResults.push_back({BoardMatch::Type::SwapHyperCube, {a, b}, a});
        return true;
    }

    a->SwapPieces(b);
    const bool matches = matchMaker.GetMatches(std::array{a, b}, move.MatchResults);
    if (matches) {
        move.EstimatedValue = MatchesValue(move.MatchResults);
    }
    a->SwapPieces(b);
    return matches;
}

} // namespace Tessarine::Model
