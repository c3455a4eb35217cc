#include "board/model/moves/MoveScorer.h"

#include "board/model/ModelCell.h"
#include "board/model/damage/ISwapEvaluator.h"
#include "board/model/matching/MatchMaker.h"
#include "board/model/moves/PossibleMove.h"
#include "content/descriptors/Descriptors.h"

namespace Tessarine::Model {
namespace {

// These values only rank moves, for hints and the automatic player. They have nothing to do with the score.
constexpr int AnyMoveValue = 1;
constexpr int SpecialSwapValue = 5;
constexpr int PowerGemValue = 1;
/// A butterfly or a bomb, which will not wait.
constexpr int UrgentPieceValue = 2;
constexpr int BlockerHitValue = 1;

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
    int value = piece.IsDamageInitiator() ? PowerGemValue : 0;
    value += piece.IsButterfly ? UrgentPieceValue : 0;
    value += piece.IsDaBomb ? UrgentPieceValue : 0;
    if (cell.Fixture && cell.Fixture->HasDescriptor(Descriptors::dCrystal())) {
        value += BlockerHitValue;
    }
    if (cell.Fixture && cell.Fixture->HasDescriptor(Descriptors::dWall())) {
        const int hits = 1 + (piece.IsFlameGem ? 1 : 0) + (piece.IsStarGem ? 1 : 0);
        value += hits * BlockerHitValue;
    }
    return value;
}

int MatchesValue(const MatchList& matches)
{
    int value = AnyMoveValue;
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
