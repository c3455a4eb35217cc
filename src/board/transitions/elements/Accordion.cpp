/*
 * Opens or folds the arms of an accordion by adding cells to the board or taking them off. OnApply
 * flips the stored state, lets the new value choose between Expand and Contract, and marks
 * connectivity as dirty because the set of cells has changed. Both directions work from the
 * accordion's position and the same four lengths, so Contract looks where Expand has built.
 * Special gems on folded cells go off once the cells have been removed.
 */
#include "board/transitions/elements/Accordion.h"

#include "board/model/GameElementParameters.h"
#include "board/model/damage/DamageComputer.h"
#include "board/model/damage/Keystones.h"
#include "board/transitions/damage/FixtureDamage.h"

#include <cstdlib>
#include <fmt/format.h>

namespace Tessarine::Model {

namespace {

/// At least two digits, after any sign.
std::string TwoDigits(int number)
{
    // The sign is written apart because the width would count it: -3 becomes "-03" here, where a
    // plain {:02} gives "-3". Longer numbers are not cut, so 123 stays "123".
    return fmt::format("{}{:02}", number < 0 ? "-" : "", std::abs(number));
}

} // namespace

SetAccordionTransition::SetAccordionTransition(IBoardEvent* inputFence, ModelBoard& board, ModelCell* accordionLocation)
    : ModelTransition(inputFence, board, {accordionLocation}), accordionLocation(accordionLocation)
{
}

void SetAccordionTransition::OnApply()
{
    ModelFixture* accordion = accordionLocation->Fixture;
    // Anything but an accordion leaves the board untouched, and AccordionState is not read for it.
    if (!accordion || !accordion->IsAccordion()) {
        return;
    }

    Arms& arms = *accordion->AccordionState;
    arms.StateExpanded = !arms.StateExpanded;
    if (arms.StateExpanded) {
        Expand(arms);
    } else {
        Contract(arms);
    }
    AddAction(ActionFactory().SetAccordionState(inputFence, accordion, arms.StateExpanded));
    board.DirtyConnectivity(this);
}

void SetAccordionTransition::Expand(const Arms& arms)
{
    CellList cells;
    std::vector<CellAndPosition> positions;
    // Cells are made from the accordion outwards, starting at 1 to skip its own cell. At x 4 and y
    // 5, a left arm of 2 adds (3, 5) and (2, 5). Up means a smaller y.
    const auto growArm = [&](int length, int stepX, int stepY) {
        for (int i = 1; i <= length; ++i) {
            ModelCell* cell = AddCell(accordionLocation->X + i * stepX, accordionLocation->Y + i * stepY);
            cells.push_back(cell);
            positions.push_back({cell, cell->X, cell->Y});
        }
    };
    growArm(arms.LeftExpansion, -1, 0);
    growArm(arms.RightExpansion, 1, 0);
    growArm(arms.UpExpansion, 0, -1);
    growArm(arms.DownExpansion, 0, 1);

    AddAction(ActionFactory().CreateCellsAction(inputFence, positions, accordionLocation));
    board.SubmitDirtyCells(cells);
}

ModelCell* SetAccordionTransition::AddCell(int x, int y)
{
    // The row comes first: x -1 and y 4 give "cell_r04_c-01".
    const std::string name = fmt::format("cell_r{}_c{}", TwoDigits(y), TwoDigits(x));
    auto* cell = New<ModelCell>(ModelCellParameters{.CellName = name, .X = x, .Y = y, .Board = &board});
    cell->Destructable = true;
    board.AttachCell(cell);
    return cell;
}

void SetAccordionTransition::Contract(const Arms& arms)
{
    PieceList powerGems;
    std::vector<CellAndPieceAndFixture> removed;
    for (ModelCell* cell : ArmCells(arms)) {
        // Has to come before RemoveCell, which destroys the piece that is tested and kept here.
        if (cell->IsDamageInitiator()) {
            powerGems.push_back(cell->Piece);
        }
        removed.push_back(RemoveCell(board, cell, this));
    }

    IViewAction* cellsLeave = AddAction(ActionFactory().DestroyCellsAction(inputFence, removed, accordionLocation));
    if (!powerGems.empty()) {
        Detonate(powerGems, cellsLeave);
    }
}

CellList SetAccordionTransition::ArmCells(const Arms& arms) const
{
    const int x = accordionLocation->X;
    const int y = accordionLocation->Y;
    // At x 4 and y 5 with arms of 2 left, 1 right and 3 down, the boxes are x 2 to 5 on row 5 and
    // y 5 to 8 in column 4. The accordion's cell is in both and must be taken out, or it would be
    // folded away too.
    CellSet cells(board.QueryBox(x - arms.LeftExpansion, x + arms.RightExpansion, y, y));
    cells.AddRange(board.QueryBox(x, x, y - arms.UpExpansion, y + arms.DownExpansion));
    cells.Remove(accordionLocation);
    return cells.Items();
}

/// Special gems that are folded away go off at the accordion itself.
void SetAccordionTransition::Detonate(const PieceList& powerGems, IViewAction* cellsLeave)
{
    const CellList& cells = board.ActiveCells();
    // Chosen after the arms have left the board, so that it is not one of the folded cells.
    // Without a coloured cell the last active one serves, and on an empty board it stays null.
    ModelCell* keystone = RandomColorKeystone(cells, board.Randoms());
    if (!keystone && !cells.empty()) {
        keystone = cells.back();
    }
    DamageComputer computer(board, board.TransitionFactory(), EffectFactory(), cellsLeave, board.DamagePostProcessor());
    ApplyAndAddActions(computer.DetonateAt(cellsLeave, accordionLocation, powerGems, keystone));
}

SetAccordionStateCommand::SetAccordionStateCommand(ModelBoard& board, ModelCell* accordionCell, ChainEvent* chain)
    : ModelCommand(board, {accordionCell}), chain(chain)
{
}

TransitionList SetAccordionStateCommand::ApplyCommand(IBoardEvent* gate)
{
    auto* transition = Make<SetAccordionTransition>(gate, InputCell());
    // The chain is optional. It follows the transition's output fence, which can be tied before
    // the transition has been applied.
    if (chain) {
        chain->ChainTo(transition->OutputFence());
    }
    return {transition};
}

} // namespace Tessarine::Model
