#pragma once

#include "board/transitions/ModelCommand.h"
#include "board/transitions/ModelTransition.h"

namespace Tessarine::Model {

inline namespace Transitions {

/// Opens a closed accordion, which adds its arms to the board as new cells, or closes an open one, which takes them
/// away with all they hold.
class SetAccordionTransition final : public ModelTransition<> {
public:
    SetAccordionTransition(IBoardEvent* inputFence, ModelBoard& board, ModelCell* accordionLocation);

private:
    using Arms = ModelFixture::AccordionConfig;

    void OnApply() override;

    void Expand(const Arms& arms);
    ModelCell* AddCell(int x, int y);
    void Contract(const Arms& arms);
    CellList ArmCells(const Arms& arms) const;
    void Detonate(const PieceList& powerGems, IViewAction* cellsLeave);

    ModelCell* accordionLocation;
};

} // namespace Transitions

inline namespace Commands {

/// Asks an accordion to change its state.
class SetAccordionStateCommand final : public ModelCommand {
public:
    /// The chain, which may be null, will finish when the change has been shown.
    SetAccordionStateCommand(ModelBoard& board, ModelCell* accordionCell, ChainEvent* chain);

    TransitionList ApplyCommand(IBoardEvent* gate) override;

private:
    ChainEvent* chain;
};

} // namespace Commands

} // namespace Tessarine::Model
