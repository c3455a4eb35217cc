#pragma once

#include "board/transitions/ModelCommand.h"
#include "board/transitions/ModelTransition.h"

namespace Tessarine::Model {

/// Destroys whatever a cell holds, takes the cell off the board, and answers what went with it.
CellAndPieceAndFixture RemoveCell(ModelBoard& board, ModelCell* cell, IBoardEvent* why);

inline namespace Transitions {

/// Hits the fixture of each of some cells once. Some fixtures take their cell with them when they break.
class DamageFixturesTransition final : public ModelTransition<> {
public:
    using ModelTransition::ModelTransition;

private:
    void OnApply() override;

    void Hit(ModelFixture* fixture);
    void Destroy(ModelFixture* fixture);
    void RemoveCells(IViewAction* damage);

    /// Changes of descriptors play one after the other, and the damage after the last of them.
    IBoardEvent* currentFence = inputFence;
    ChainEvent destructionShown;
    FixtureList damaged;
    FixtureList destroyed;
    CellList cellsToRemove;
};

/// Destroys every fixture in some cells, whatever its hit points.
class DestroyAllFixturesTransition final : public ModelTransition<> {
public:
    using ModelTransition::ModelTransition;

private:
    void OnApply() override;
};

/// Fixes every goal toggle as a goal.
class TurnOffGoalTogglesTransition final : public ModelTransition<> {
public:
    using ModelTransition::ModelTransition;

private:
    void OnApply() override;
};

} // namespace Transitions

inline namespace Commands {

/// Sent when a level's goals are met, so that the rest of the cascade cannot undo them.
class TurnOffGoalTogglesCommand final : public ModelCommand {
public:
    TurnOffGoalTogglesCommand(ModelBoard& board, const CellList& cells) : ModelCommand(board, CellList(cells)) {}

    TransitionList ApplyCommand(IBoardEvent* gate) override;
};

/// Destroys every fixture on the board that has a descriptor.
class DestroyFixturesByDescriptorCommand final : public ModelCommand {
public:
    DestroyFixturesByDescriptorCommand(ModelBoard& board, const Descriptor* targetDescriptor);

    TransitionList ApplyCommand(IBoardEvent* gate) override;

private:
    const Descriptor* targetDescriptor;
};

} // namespace Commands

} // namespace Tessarine::Model
