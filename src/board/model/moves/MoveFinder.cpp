/*
 * Keeps a list of swaps that would do something without searching the whole board after a change.
 * Changed cells wait in a dirty set. Update first throws out moves that the changes have spoiled,
 * then pairs a few dirty cells with their neighbors and lets the scorer judge each new pair.
 * Dropping a move makes its two cells dirty again, so culling feeds the search. Hints are held
 * back until the dirty set is empty, while EvaluateBoard ignores the list and scores the board
 * afresh.
 */
#include "board/model/moves/MoveFinder.h"

#include "board/model/ICellCollection.h"
#include "board/model/ModelCell.h"
#include "board/model/moves/MoveChooser.h"
#include "board/model/moves/MoveScorer.h"

#include <functional>
#include <utility>

namespace Tessarine::Model {
namespace {

/// A plain match of three is worth this much.
constexpr int ORDINARY_MOVE_VALUE = 2;

// Null is accepted because callers pass neighbors straight in, and a cell may have none on some
// side.
bool CanTakePartInAMove(const ModelCell* cell)
{
    return cell && cell->Piece && !cell->OffScreen;
}

// Swaps the pieces on the real cells, reads them in the order of match.Cells, and swaps them back,
// so the board must not be read by others in between.
PieceList PiecesAfterSwap(const PossibleMove& move, const BoardMatch& match)
{
    PieceList pieces;
    move.A()->SwapPieces(move.B());
    for (const ModelCell* cell : match.Cells) {
        pieces.push_back(cell->Piece);
    }
    move.A()->SwapPieces(move.B());
    return pieces;
}

/// The move turned so that it ends where the match is made.
PossibleMove AsHint(const PossibleMove& move, PieceList& matchPieces)
{
    for (const BoardMatch& match : move.MatchResults) {
        if (match.Keystone == move.A() || match.Keystone == move.B()) {
            matchPieces = PiecesAfterSwap(move, match);
            return {match.Keystone == move.A() ? move.B() : move.A(), match.Keystone};
        }
    }
    // No match names either end as its keystone. The move is turned round all the same, and
    // matchPieces stays as the caller cleared it.
    return {move.B(), move.A()};
}

} // namespace

MoveFinder::MoveFinder(IMoveScorer& moveScorer) : moveScorer(moveScorer) {}

void MoveFinder::AddDirtyCells(CellSpan cells)
{
    for (ModelCell* cell : cells) {
        dirtyCells.Add(cell);
    }
    dirtyCellsAreDirty = true;
    // Pairs tried before this change may match now, so no cell may count as searched any longer.
    searchedCells.clear();
}

void MoveFinder::AddDirtyCell(ModelCell* cell)
{
    dirtyCells.Add(cell);
    dirtyCellsAreDirty = true;
    searchedCells.clear();
}

void MoveFinder::Update()
{
    CullMoveList();
    // A cell that turns out to be unusable still takes up one of the two turns. Five dirty cells
    // with nothing added meanwhile take three calls: 2, 2 and 1.
    for (int examined = 0; examined < IterationsPerCycle && !dirtyCells.empty(); ++examined) {
        ProcessNextDirtyCell();
    }
}

void MoveFinder::ProcessNextDirtyCell()
{
    ModelCell* cell = dirtyCells[0];
    dirtyCells.Remove(cell);
    if (!CanTakePartInAMove(cell)) {
        return;
    }
    for (ModelCell* neighbor : {cell->Up(), cell->Down(), cell->Left(), cell->Right()}) {
        // A searched neighbor has already tried this pair from its own side, so scoring it again
        // would be wasted.
        if (!CanTakePartInAMove(neighbor) || searchedCells.Contains(neighbor)) {
            continue;
        }
        PossibleMove move(cell, neighbor);
        // Equality ignores the order of the two cells, so a move that survived the cull is not
        // listed a second time from its other end.
        const bool isKnown = std::find(possibleMoves.begin(), possibleMoves.end(), move) != possibleMoves.end();
        if (!isKnown && moveScorer.ScoreMove(move)) {
            possibleMoves.push_back(std::move(move));
        }
    }
    searchedCells.Add(cell);
}

void MoveFinder::CullMoveList()
{
    // A dropped move makes its cells dirty, which can in turn drop moves that have been passed already. The board stays
    // as it is meanwhile, so each move is scored only once.
    for (bool isFirstPass = true; std::exchange(dirtyCellsAreDirty, false); isFirstPass = false) {
        for (auto move = possibleMoves.begin(); move != possibleMoves.end();) {
            // The dirty check comes first and spares touched moves the trial swap. Later passes
            // look for newly dirty cells alone.
            if (IsUntouched(*move) && (!isFirstPass || moveScorer.ScoreMove(*move))) {
                ++move;
            } else {
                // Both cells must be read before the erase destroys the move. Adding them sets the
                // flag for another pass. The loop still ends, because a further pass needs a
                // dropped move and the list keeps shrinking.
                AddDirtyCell(move->A());
                AddDirtyCell(move->B());
                move = possibleMoves.erase(move);
            }
        }
    }
}

bool MoveFinder::IsUntouched(PossibleMove& move) const
{
    // Filled on the first check and then kept, since scoring the move again replaces MatchResults.
    if (move.Context.empty()) {
        for (const BoardMatch& match : move.MatchResults) {
            move.Context.insert(move.Context.end(), match.Cells.begin(), match.Cells.end());
        }
    }
    const auto isDirty = [this](ModelCell* cell) { return dirtyCells.Contains(cell); };
    return std::ranges::none_of(move.Context, isDirty);
}

bool MoveFinder::NoMovesRemaining(const ICellCollection& board)
{
    CullMoveList();
    // Without the flush flag, cells still waiting make the answer false, which means "not known
    // yet" rather than "a move exists".
    while (flushNextUpdate && !dirtyCells.empty()) {
        ProcessNextDirtyCell();
    }
    if (!possibleMoves.empty() || !dirtyCells.empty()) {
        return false;
    }
    // An empty list is not proof enough, so the whole board is scored once before the game is told
    // that it is stuck.
    if (EvaluateBoard(board).PossibleMoves == 0) {
        return true;
    }
    // A change has made a move between two cells that did not change themselves.
    AddDirtyCells(board.ActiveCells());
    return false;
}

std::optional<PossibleMove> MoveFinder::ChooseAvailableMove(IMoveChooser& chooser, PieceList& matchPieces)
{
    matchPieces.clear();
    CullMoveList();
    // Until the search is done a better move may still turn up, so there is no hint yet.
    if (!dirtyCells.empty() || possibleMoves.empty()) {
        return std::nullopt;
    }
    // Sorts the stored list itself. Moves of equal value keep their present order.
    std::ranges::stable_sort(possibleMoves, std::greater{}, &PossibleMove::EstimatedValue);
    const int count = static_cast<int>(possibleMoves.size());
    const int index = chooser.Choose(count);
    if (index < 0 || index >= count) {
        return std::nullopt;
    }
    return AsHint(possibleMoves[static_cast<std::size_t>(index)], matchPieces);
}

BoardEvaluation MoveFinder::EvaluateBoard(const ICellCollection& board)
{
    BoardEvaluation evaluation;
    for (ModelCell* cell : board.ActiveCells()) {
        if (!CanTakePartInAMove(cell)) {
            continue;
        }
        for (ModelCell* neighbor : {cell->Up(), cell->Right(), cell->Down(), cell->Left()}) {
            PossibleMove move(cell, neighbor);
            // The neighbor is checked before the scorer runs, because the scorer dereferences both
            // cells. Building the move with a null neighbor is harmless, as it just stores the
            // pointer.
            if (!CanTakePartInAMove(neighbor) || !moveScorer.ScoreMove(move)) {
                continue;
            }
            ++evaluation.PossibleMoves;
            // A plain match of three scores 1 for any move plus 1 for its shape, so 2 is ordinary
            // and 3 is already good.
            evaluation.GoodMoves += move.EstimatedValue > ORDINARY_MOVE_VALUE ? 1 : 0;
            // Strictly greater, so the first of several equal moves stays the best.
            if (move.EstimatedValue > evaluation.BestScore) {
                evaluation.BestScore = move.EstimatedValue;
                evaluation.BestMove = std::move(move);
            }
        }
    }
    return evaluation;
}

} // namespace Tessarine::Model
