#pragma once

#include "board/model/commands/ICommand.h"
#include "board/transitions/BoardWork.h"

namespace Tessarine::Model {

/// The base of every command. Unless a command says otherwise, it is refused while any of its cells is busy.
class ModelCommand : public ICommand, protected BoardWork {
public:
    /// The cells are copied, unless they are the board's own list: an accordion may change that before the command
    /// runs, and "all cells" then means those that are there.
    explicit ModelCommand(ModelBoard& board, const CellList& inputCells = {});

    bool Submit() final { return SubmitWith(&ModelBoard::AddCommand); }
    bool SubmitToIdleQueue() final { return SubmitWith(&ModelBoard::AddIdleCommand); }
    bool SubmitToImmediateQueue() final { return SubmitWith(&ModelBoard::AddImmediateCommand); }

    bool IsAccepted() const override;
    const CellList& InputCells() const final { return takesAllCells ? board.ActiveCells() : inputCells; }

protected:
    /// For the commands that act on one cell.
    ModelCell* InputCell() const { return InputCells().front(); }

private:
    bool SubmitWith(void (ModelBoard::*enqueue)(ICommand*));

    bool takesAllCells;
    CellList inputCells;
};

/// A command that is accepted whatever the view is doing.
class AlwaysAcceptedCommand : public ModelCommand {
public:
    using ModelCommand::ModelCommand;

    bool IsAccepted() const final { return true; }
};

} // namespace Tessarine::Model
