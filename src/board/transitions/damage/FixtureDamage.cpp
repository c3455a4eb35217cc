/*
 * Changes fixtures in the model at once and records the view actions that show it. In
 * DamageFixturesTransition, Hit sorts the fixtures into damaged and destroyed through callbacks,
 * one action shows both lists, and RemoveCells then takes away the cells that broke with their
 * fixture. Events for the destruction are handed out before the action they stand for exists, and
 * are chained to it afterwards.
 */
#include "board/transitions/damage/FixtureDamage.h"

#include "board/model/GameUtils.h"
#include "content/descriptors/Descriptors.h"

namespace Tessarine::Model {

CellAndPieceAndFixture RemoveCell(ModelBoard& board, ModelCell* cell, IBoardEvent* why)
{
    // Copied before anything is destroyed, so that the caller can still show what the cell held.
    const CellAndPieceAndFixture removed{cell, cell->Piece, cell->Fixture};
    if (cell->Piece) {
        board.DestroyPieceInCell(cell, why);
    }
    if (cell->Fixture) {
        board.DestroyFixtureInCell(cell, why);
    }
    board.DetachCell(cell);
    return removed;
}

void DamageFixturesTransition::OnApply()
{
    for (ModelCell* cell : inputCells) {
        if (cell->Fixture) {
            Hit(cell->Fixture);
        }
    }

    if (damaged.empty() && destroyed.empty()) {
        // The event is chained even when there is nothing to show, or whatever waits for it would
        // wait forever.
        destructionShown.ChainTo(CompletedEvent::TheEvent());
    } else {
        // `currentFence` is now the last change of descriptors, or still `inputFence` if there was
        // none.
        IViewAction* damage = AddAction(ActionFactory().CreateDamageFixturesAction(currentFence, damaged, destroyed));
        destructionShown.ChainTo(damage);
        RemoveCells(damage);
    }
    board.SubmitDirtyCells(inputCells);
}

void DamageFixturesTransition::Hit(ModelFixture* fixture)
{
    // OnApply reads both lists straight after its loop, so these callbacks have to run within the
    // call to Damage.
    const auto onDamage = [this, fixture](bool wasDestroyed) {
        if (wasDestroyed) {
            Destroy(fixture);
        } else {
            damaged.push_back(fixture);
        }
    };
    const auto onDescriptorsChange = [this, fixture](const DescriptorSet& descriptors) {
        // Each change becomes the fence of the next. With two changes, the first waits for
        // `inputFence`, the second for the first, and the damage for the second.
        currentFence = AddAction(
            ActionFactory().CreateUpdateFixtureDescriptorsAction(currentFence, fixture, descriptors, nullptr));
    };
    fixture->Damage(board, board.CommandFactory(), 1, onDamage, onDescriptorsChange, this);
}

void DamageFixturesTransition::Destroy(ModelFixture* fixture)
{
    destroyed.push_back(fixture);
    // The owner is noted while the fixture still has one. The cell itself goes later, since its
    // removal has to wait for the damage action.
    if (fixture->HasDescriptor(Descriptors::dDestroysCell())) {
        cellsToRemove.push_back(fixture->Owner);
    }
    board.DestroyFixtureInCell(fixture->Owner, &destructionShown);
}

void DamageFixturesTransition::RemoveCells(IViewAction* damage)
{
    if (cellsToRemove.empty()) {
        return;
    }
    // RemoveCell needs an event before the action exists, and the action needs the contents that
    // RemoveCell returns. The chain breaks this circle.
    auto* removalShown = New<ChainEvent>();
    std::vector<CellAndPieceAndFixture> removed;
    for (ModelCell* cell : cellsToRemove) {
        removed.push_back(RemoveCell(board, cell, removalShown));
    }
    removalShown->ChainTo(AddAction(ActionFactory().DestroyCellsAction(damage, removed, nullptr)));

    // Or pieces would go on falling through cells that are no longer there.
    board.DirtyConnectivity(removalShown);
}

void DestroyAllFixturesTransition::OnApply()
{
    CellList freed;
    FixtureList destroyed;
    for (ModelCell* cell : inputCells) {
        if (cell->Fixture) {
            freed.push_back(cell);
            destroyed.push_back(cell->Fixture);
            board.DestroyFixtureInCell(cell, this);
        }
    }
    // Cells without a fixture are left out of both lists, so a call that finds none records no
    // action.
    if (!destroyed.empty()) {
        AddAction(ActionFactory().CreateDamageFixturesAction(inputFence, {}, destroyed));
    }
    board.SubmitDirtyCells(freed);
}

void TurnOffGoalTogglesTransition::OnApply()
{
    for (ModelCell* cell : inputCells) {
        ModelFixture* fixture = cell->Fixture;
        // Every change here waits for `inputFence` alone, so several toggles change together and
        // not in turn as in DamageFixturesTransition.
        const auto showChange = [this, fixture](const DescriptorSet& descriptors) {
            AddAction(ActionFactory().CreateUpdateFixtureDescriptorsAction(inputFence, fixture, descriptors, nullptr));
        };
        if (fixture) {
            fixture->RemoveGoalToggle(board, showChange, this);
        }
    }
}

TransitionList TurnOffGoalTogglesCommand::ApplyCommand(IBoardEvent* gate)
{
    return {Make<TurnOffGoalTogglesTransition>(gate, InputCells())};
}

DestroyFixturesByDescriptorCommand::DestroyFixturesByDescriptorCommand(ModelBoard& board,
                                                                       const Descriptor* targetDescriptor)
    : ModelCommand(board, board.ActiveCells()), targetDescriptor(targetDescriptor)
{
}

TransitionList DestroyFixturesByDescriptorCommand::ApplyCommand(IBoardEvent* gate)
{
    // The descriptor is tested when the command is applied, not when it is made. If no fixture has
    // it, there is no transition at all.
    CellList targets = CellsWhere(InputCells(), [this](const ModelCell* cell) {
        return cell->Fixture && cell->Fixture->HasDescriptor(targetDescriptor);
    });
    if (targets.empty()) {
        return {};
    }
    return {Make<DestroyAllFixturesTransition>(gate, std::move(targets))};
}

} // namespace Tessarine::Model
