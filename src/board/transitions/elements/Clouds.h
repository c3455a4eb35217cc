#pragma once

#include "board/transitions/ModelCommand.h"
#include "board/transitions/ModelTransition.h"

namespace Tessarine::Model {

inline namespace Transitions {

/// Moves a cloud of cells onto an anchor.
class AnchorDragGroupTransition final : public SingleActionTransition<> {
public:
    AnchorDragGroupTransition(IBoardEvent* inputFence, ModelBoard& board, CloudNodeCollection* dragCollection,
                              CloudNodeAnchor* anchor);

private:
    void OnApply() override;

    CloudNodeCollection* dragCollection;
    CloudNodeAnchor* anchor;
};

} // namespace Transitions

inline namespace Commands {

/// The player has dropped a cloud on an anchor.
class AnchorGroupCommand final : public AlwaysAcceptedCommand {
public:
    AnchorGroupCommand(ModelBoard& board, CloudNodeCollection* group, CloudNodeAnchor* anchor);

    TransitionList ApplyCommand(IBoardEvent* gate) override;

private:
    CloudNodeCollection* group;
    CloudNodeAnchor* anchor;
};

} // namespace Commands

} // namespace Tessarine::Model
