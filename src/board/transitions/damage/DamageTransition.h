#pragma once

#include "board/transitions/ModelTransition.h"
#include "board/transitions/moving/Placement.h"

#include <utility>
#include <vector>

namespace Tessarine::Model {

/// The steps shared by the transitions that destroy pieces. `Base` is one of the two kinds of transition.
template <template <typename> class Base>
class DamageTransition : public Base<IDamageTransition> {
public:
    IBoardEvent* DamageInitiated() final { return &damageEvent; }

protected:
    DamageTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells, int score)
        : Base<IDamageTransition>(inputFence, board, std::move(cells)), score(score)
    {
    }

    /// Destroys the cell's piece, if it has one, and adds it to `destroyed`.
    void DestroyPiece(ModelCell* cell, PieceList& destroyed)
    {
        if (cell->Piece) {
            destroyed.push_back(cell->Piece);
            NoteReplacementFixture(cell);
            this->board.DestroyPieceInCell(cell, this);
        }
    }

    void NoteReplacementFixture(ModelCell* cell)
    {
        if (const ISpawnableFixture* fixture = cell->Piece->ReplacementFixture) {
            replacements.emplace_back(cell, fixture);
        }
    }

    /// Ties `DamageInitiated` to the action that shows the damage, and leaves the noted fixtures behind it.
    void FollowUp(IDamageAction* action)
    {
        damageEvent.ChainTo(action->SplosionTrigger());
        for (const auto& [cell, fixture] : replacements) {
            this->template Make<PlaceFixtureTransition>(action, CellList{cell}, fixture)->Apply();
        }
    }

    void Score(IDamageAction* action)
    {
        if (score != 0) {
            this->board.ScoreGameplayPoints(action, this->inputCells, score);
        }
    }

private:
    int score;
    ChainEvent damageEvent;
    std::vector<std::pair<ModelCell*, const ISpawnableFixture*>> replacements;
};

} // namespace Tessarine::Model
