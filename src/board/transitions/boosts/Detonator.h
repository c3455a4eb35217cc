#pragma once

#include "board/transitions/ModelCommand.h"
#include "board/transitions/ModelTransition.h"

namespace Tessarine::Model {

inline namespace Transitions {

/// Shows a meteor striking one cell, after a random delay.
class DetonatorTransition final : public ModelTransition<> {
public:
    /// The chain will finish as the meteor lands.
    DetonatorTransition(IBoardEvent* inputFence, ModelBoard& board, ModelCell* struckCell, ChainEvent* meteoChain);

private:
    void OnApply() override;

    ChainEvent* meteoChain;
};

} // namespace Transitions

inline namespace Commands {

/// Rains meteors on the pieces with any of some descriptors, and sets off the power gems among them. It does not wait
/// for earlier work on the board.
class DetonatorCommand final : public AlwaysAcceptedCommand {
public:
    DetonatorCommand(ModelBoard& board, DescriptorArray meteoDescriptors, const CellList& cells);

    TransitionList ApplyCommand(IBoardEvent* gate) override;

private:
    TransitionList ApplyDamages(IBoardEvent* fence, const CellList& struckCells) const;

    DescriptorArray meteoDescriptors;
};

} // namespace Commands

} // namespace Tessarine::Model
