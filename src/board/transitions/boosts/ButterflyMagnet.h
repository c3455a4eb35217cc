#pragma once

#include "board/transitions/ModelCommand.h"
#include "board/transitions/ModelTransition.h"

namespace Tessarine::Model {

inline namespace Transitions {

/// Pulls every butterfly down by up to three cells, and makes plain gems of those that would still escape.
class ButterflyMagnetTransition final : public ModelTransition<> {
public:
    ButterflyMagnetTransition(IBoardEvent* inputFence, ModelBoard& board, float time);

private:
    void OnApply() override;

    PieceList ButterfliesLowestFirst() const;
    IBoardEvent* PullOneCell(const PieceList& butterflies, IBoardEvent* fence);
    bool CanBePulled(const ModelCell& cell) const;
    static bool ButterflyWillEscape(ModelCell& cell);
    void MakeGemOf(ModelPiece* butterfly, IViewAction* magnet);

    float time;
    SmallSet<ModelPiece*> moved;
};

} // namespace Transitions

inline namespace Commands {

/// Uses the butterfly magnet.
class ButterflyMagnetCommand final : public AlwaysAcceptedCommand {
public:
    ButterflyMagnetCommand(ModelBoard& board, float animationDelay);

    TransitionList ApplyCommand(IBoardEvent* gate) override;

private:
    float animationDelay;
};

} // namespace Commands

} // namespace Tessarine::Model
