/*
 * Decides at submission whether a command may enter one of the board's queues, and at construction
 * whether its cells are a copy or the board's live list, told apart by address and not by
 * contents.
 */
#include "board/transitions/ModelCommand.h"

#include <algorithm>

namespace Tessarine::Model {

ModelCommand::ModelCommand(ModelBoard& board, const CellList& inputCells)
    : BoardWork(board), takesAllCells(&inputCells == &board.ActiveCells()),
      inputCells(takesAllCells ? CellList() : inputCells)
{
}

bool ModelCommand::IsAccepted() const
{
    const auto isBusy = [this](const ModelCell* cell) { return board.CellIsBusy(cell); };
    // Without input cells, the lock count alone decides.
    return board.GetLockCount() == 0 && std::ranges::none_of(InputCells(), isBusy);
}

bool ModelCommand::SubmitWith(void (ModelBoard::*enqueue)(ICommand*))
{
    if (!IsAccepted()) {
        return false;
    }
    (board.*enqueue)(this);
    return true;
}

} // namespace Tessarine::Model
