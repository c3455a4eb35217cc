#pragma once

#include "board/transitions/ModelCommand.h"
#include "board/transitions/ModelTransition.h"

#include <vector>

namespace Tessarine::Model {

inline namespace Transitions {

/// Looks for butterflies at the open petals of a buttercup, and has them caught.
class ButtercupCaptureCheckTransition final : public ModelTransition<> {
public:
    ButtercupCaptureCheckTransition(IBoardEvent* inputFence, ModelBoard& board, ModelCell* buttercupLocation);

private:
    void OnApply() override;

    ModelCell* buttercupLocation;
};

/// Deletes the pieces at some petals and closes those. A buttercup that can catch nothing more leaves the board.
class ButtercupCapturePiecesTransition final : public ModelTransition<> {
public:
    ButtercupCapturePiecesTransition(IBoardEvent* inputFence, ModelBoard& board, ModelCell* buttercupLocation,
                                     std::vector<CaptureDirection> captureDirections);

private:
    void OnApply() override;

    bool CanStillCatch(ModelFixture& buttercup) const;

    ModelCell* buttercupLocation;
    std::vector<CaptureDirection> captureDirections;
    AggregateEvent captures;
};

} // namespace Transitions

inline namespace Commands {

/// Made for every buttercup after every move.
class ButtercupCaptureCheckCommand final : public ModelCommand {
public:
    ButtercupCaptureCheckCommand(ModelBoard& board, ModelCell* buttercupCell) : ModelCommand(board, {buttercupCell}) {}

    TransitionList ApplyCommand(IBoardEvent* gate) override;
};

} // namespace Commands

} // namespace Tessarine::Model
