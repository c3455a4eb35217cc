#pragma once

#include "board/transitions/ModelCommand.h"

namespace Tessarine::Model {

inline namespace Commands {

/// One pass of the celebration at the end of a level: sets off every special gem, and tells the board whether there
/// should be another pass.
///
/// It applies its transitions itself, because only the outcome shows whether the pass got anywhere. A gem that nothing
/// can reach must not keep the board's update, which runs all passes at once, from returning.
class LastHurrahCommand final : public AlwaysAcceptedCommand {
public:
    using AlwaysAcceptedCommand::AlwaysAcceptedCommand;

    TransitionList ApplyCommand(IBoardEvent* gate) override;

private:
    bool RunPass(IBoardEvent* gate);
    CellList ArmPowerGems() const;
    void Swap(IBoardEvent* gate, ModelCell* a, ModelCell* b) const;
};

} // namespace Commands

} // namespace Tessarine::Model
