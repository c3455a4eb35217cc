#pragma once

#include "board/transitions/ModelCommand.h"
#include "board/transitions/ModelTransition.h"

namespace Tessarine::Model {

inline namespace Transitions {

/// Moves every conveyor lane of one layer on by one position.
class ShuffleTransition final : public ModelTransition<> {
public:
    ShuffleTransition(IBoardEvent* inputFence, ModelBoard& board, int movementLayer);

private:
    void OnApply() override;

    int movementLayer;
};

/// Makes one lane run the other way.
class ReverseShuffleDirectionTransition final : public SingleActionTransition<> {
public:
    ReverseShuffleDirectionTransition(IBoardEvent* inputFence, ModelBoard& board, ShuffleNodeCollection* shuffleGroup);

private:
    void OnApply() override;

    ShuffleNodeCollection* shuffleGroup;
};

} // namespace Transitions

inline namespace Commands {

/// The boost that reverses all lanes.
class ReverseShuffleDirectionCommand final : public AlwaysAcceptedCommand {
public:
    using AlwaysAcceptedCommand::AlwaysAcceptedCommand;

    TransitionList ApplyCommand(IBoardEvent* gate) override;
};

} // namespace Commands

} // namespace Tessarine::Model
