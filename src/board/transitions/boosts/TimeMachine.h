#pragma once

#include "board/transitions/ModelCommand.h"
#include "board/transitions/ModelTransition.h"

namespace Tessarine::Model {

inline namespace Transitions {

/// Lets everything that acts once per move act once more, without a move being spent.
class TimeMachineTransition final : public ModelTransition<> {
public:
    using ModelTransition::ModelTransition;

private:
    void OnApply() override
    {
        const IEffectPrefab* effect = EffectFactory().GetTimeMachineViewEffectPrefab();
        AddAction(ActionFactory().CreateTimeMachineAction(inputFence, effect, inputCells));
        board.AdvanceTime();
    }
};

} // namespace Transitions

inline namespace Commands {

/// Uses the time machine.
class TimeMachineCommand final : public AlwaysAcceptedCommand {
public:
    using AlwaysAcceptedCommand::AlwaysAcceptedCommand;

    TransitionList ApplyCommand(IBoardEvent* gate) override
    {
        return {Make<TimeMachineTransition>(gate, InputCells())};
    }
};

} // namespace Commands

} // namespace Tessarine::Model
