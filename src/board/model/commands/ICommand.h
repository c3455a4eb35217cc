#pragma once

#include "board/model/ModelFwd.h"

namespace Tessarine::Model {

/// A request to change the board. It waits on one of the board's queues, then turns itself into transitions.
class ICommand {
public:
    virtual ~ICommand() = default;

    /// Each answers whether the command was accepted, and so queued. Acceptance is never asked again.
    virtual bool Submit() = 0;
    virtual bool SubmitToIdleQueue() = 0;
    virtual bool SubmitToImmediateQueue() = 0;

    virtual bool IsAccepted() const = 0;
    virtual const CellList& InputCells() const = 0;

    /// The transitions for the board to apply, in order, whose visible work waits for `gate`.
    virtual TransitionList ApplyCommand(IBoardEvent* gate) = 0;
};

} // namespace Tessarine::Model
