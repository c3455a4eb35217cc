#pragma once

#include "board/transitions/ModelCommand.h"
#include "board/transitions/ModelTransition.h"

namespace Tessarine::Model {

inline namespace Transitions {

/// Exchanges the pieces of two cells, sets off their combination, or swaps them back when they had to match and don't.
/// A swap that the cells or the pieces do not allow is dropped without a word.
class SwapTransition final : public ModelTransition<> {
public:
    SwapTransition(IBoardEvent* inputFence, ModelBoard& board, ModelCell* a, ModelCell* b, SwapOptions options);

private:
    void OnApply() override;

    bool IsAllowed() const;
    bool EitherFixtureHas(const Descriptor* descriptor) const;
    IAutoSwapMatch* FindCombination() const;
    void SetOffCombination(IAutoSwapMatch* combination);
    void SwapPlainly();
    IViewAction* ShowSwap(IBoardEvent* fence, ModelCell* from, ModelCell* to);
    void ReportResult(bool successful);

    ModelCell* a;
    ModelCell* b;
    SwapOptions options;
    /// Read before anything is damaged, since a combination can break the fixture that makes the swap free.
    bool isFree = false;
};

/// Rotates whole cells, with all they hold: each takes the position of the next, and the last that of the first.
class SwapCellsTransition final : public SingleActionTransition<> {
public:
    using SingleActionTransition::SingleActionTransition;

private:
    struct MoveEntry {
        ModelCell* CellToMove;
        ModelCell* Destination;
        int DestinationX;
        int DestinationY;
        std::vector<ModelPiecePlacer*> PiecePlacers;
    };

    void OnApply() override;
};

} // namespace Transitions

inline namespace Commands {

/// A swap of two neighbours that are both at rest.
class SwapCommand final : public ModelCommand {
public:
    SwapCommand(ModelBoard& board, ModelCell* a, ModelCell* b, SwapOptions options);

    ModelCell* A() const { return InputCells()[0]; }
    ModelCell* B() const { return InputCells()[1]; }

    bool IsAccepted() const override;
    TransitionList ApplyCommand(IBoardEvent* gate) override;

private:
    SwapOptions options;
};

/// The boost that moves whole cells.
class SwapCellsCommand final : public AlwaysAcceptedCommand {
public:
    using AlwaysAcceptedCommand::AlwaysAcceptedCommand;

    TransitionList ApplyCommand(IBoardEvent* gate) override { return {Make<SwapCellsTransition>(gate, InputCells())}; }
};

} // namespace Commands

} // namespace Tessarine::Model
