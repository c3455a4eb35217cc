#pragma once

#include "board/transitions/ModelCommand.h"
#include "engine/core/Event.h"

namespace Tessarine::Model {

inline namespace Commands {

/// Resolves some cells as if they were a match: the hammers and the fuse.
class DeleteGroupCommand final : public AlwaysAcceptedCommand {
public:
    DeleteGroupCommand(ModelBoard& board, const CellList& cells, bool hammerEffect);

    TransitionList ApplyCommand(IBoardEvent* gate) override;

    /// (board, matches, cascade count, is a hypercube swap), once the damage has been worked out.
    Engine::Event<IModelBoard&, const MatchList&, int, bool> OnMatchEvent;

private:
    BoardMatch MakeMatch() const;

    bool hammerEffect;
};

/// Deletes the piece in one cell, without setting it off.
class DestroyPieceCommand final : public ModelCommand {
public:
    DestroyPieceCommand(ModelBoard& board, ModelCell* cell) : ModelCommand(board, {cell}) {}

    TransitionList ApplyCommand(IBoardEvent* gate) override;
};

/// Sets off a bomb whose count has run out, wherever it is by now.
class DetonateBombCommand final : public ModelCommand {
public:
    DetonateBombCommand(ModelBoard& board, ModelCell* cell, ModelPiece* theBomb);

    TransitionList ApplyCommand(IBoardEvent* gate) override;

private:
    ModelPiece* theBomb;
};

} // namespace Commands

/// A deletion for each power gem, with the first of `colorCells` as its keystone. Each hypercube uses its colour up,
/// except the last one, so that several hypercubes clear several colours. Empty without colour cells.
MatchList PowerGemMatches(CellSpan initiators, CellSpan colorCells);

} // namespace Tessarine::Model
