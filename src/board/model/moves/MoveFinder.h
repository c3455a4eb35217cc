#pragma once

#include "board/model/Collections.h"
#include "board/model/moves/PossibleMove.h"

#include <optional>

namespace Tessarine::Model {

class IMoveScorer;

/// What a whole board offers. Every pair of cells is tried from both sides, and so counts twice.
struct BoardEvaluation {
    int PossibleMoves = 0;
    int GoodMoves = 0;
    std::optional<PossibleMove> BestMove;
    int BestScore = 0;
};

/// Knows the swaps that the player could make.
class IMoveFinder {
public:
    virtual ~IMoveFinder() = default;

    virtual void AddDirtyCells(CellSpan cells) = 0;
    virtual void AddDirtyCell(ModelCell* cell) = 0;
    /// Does one frame's share of the search.
    virtual void Update() = 0;
    /// True only when the search is complete and the board has no move at all.
    virtual bool NoMovesRemaining(const ICellCollection& board) = 0;
    /// While set, `NoMovesRemaining` completes the search at once.
    virtual void ForceFlushes(bool flush) = 0;
    /// The move to hint, once the search is complete: the piece in A moves to B and matches with `matchPieces`.
    virtual std::optional<PossibleMove> ChooseAvailableMove(IMoveChooser& chooser, PieceList& matchPieces) = 0;
    virtual BoardEvaluation EvaluateBoard(const ICellCollection& board) = 0;
};

/// Keeps the list of moves up to date by looking again at a few changed cells each frame.
class MoveFinder final : public IMoveFinder {
public:
    static constexpr int IterationsPerCycle = 2;

    explicit MoveFinder(IMoveScorer& moveScorer);

    void AddDirtyCells(CellSpan cells) override;
    void AddDirtyCell(ModelCell* cell) override;
    void Update() override;
    bool NoMovesRemaining(const ICellCollection& board) override;
    void ForceFlushes(bool flush) override { flushNextUpdate = flush; }
    std::optional<PossibleMove> ChooseAvailableMove(IMoveChooser& chooser, PieceList& matchPieces) override;
    BoardEvaluation EvaluateBoard(const ICellCollection& board) override;

private:
    void ProcessNextDirtyCell();
    void CullMoveList();
    /// None of the cells that the move matches is dirty.
    bool IsUntouched(PossibleMove& move) const;

    IMoveScorer& moveScorer;
    std::vector<PossibleMove> possibleMoves;
    RandomAccessHashSet<ModelCell*> dirtyCells;
    /// Those that have been searched since a cell became dirty. A swap with one of them has been tried from its side.
    CellSet searchedCells;
    /// Cells have become dirty since the list was last culled.
    bool dirtyCellsAreDirty = false;
    bool flushNextUpdate = false;
};

} // namespace Tessarine::Model
