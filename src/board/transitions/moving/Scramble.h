#pragma once

#include "board/transitions/IBoardStage.h"
#include "board/transitions/ModelCommand.h"
#include "board/transitions/ModelTransition.h"

namespace Tessarine::Model {

inline namespace Transitions {

/// Moves the pieces of some cells among those cells so that there is a move again. When no such arrangement is found,
/// a boost scrambles at random, while an automatic scramble reports that it failed.
class ScrambleTransition final : public ModelTransition<> {
public:
    ScrambleTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells, ScrambleOptions options,
                       IBoardStage& stage);

private:
    void OnApply() override;

    void Rearrange(const PieceMoveMap& arrangement);

    ScrambleOptions options;
    IBoardStage& stage;
};

} // namespace Transitions

inline namespace Commands {

/// Asks for a scramble.
class ScrambleCommand final : public AlwaysAcceptedCommand {
public:
    ScrambleCommand(ModelBoard& board, const CellList& cells, ScrambleOptions options, IBoardStage& stage);

    TransitionList ApplyCommand(IBoardEvent* gate) override;

private:
    ScrambleOptions options;
    IBoardStage& stage;
};

} // namespace Commands

} // namespace Tessarine::Model
