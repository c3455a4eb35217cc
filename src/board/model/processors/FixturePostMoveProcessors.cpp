/*
 * Turns the descriptors of a fixture into commands to run after a move. A sorted table pairs each
 * descriptor with a function that looks at the fixture's cell and returns a command or null. The
 * accordion function also keeps a move count and chains its display updates, so that changes from
 * quick moves are shown in order.
 */
#include "board/model/processors/FixturePostMoveProcessors.h"

#include "board/model/Arena.h"
#include "board/model/IModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/model/commands/ICommandFactory.h"
#include "board/model/recording/IViewBlingActionFactory.h"
#include "content/descriptors/Descriptors.h"

namespace Tessarine::Model {
namespace {

// Needs both a piece that a match can destroy and a cell that starts damage. Otherwise there is no
// command.
ICommand* FuseProcessAndCreateCommands(ModelCell& cell, ICommandFactory& commandFactory)
{
    const bool isLit = cell.HasMatchDestructablePiece() && cell.IsDamageInitiator();
    return isLit ? commandFactory.DeleteOne(&cell, false) : nullptr;
}

ICommand* ButtercupProcessAndCreateCommands(ModelCell& cell, ICommandFactory& commandFactory)
{
    return commandFactory.ButtercupCaptureCheck(&cell);
}

/// Two changes that quick moves bring right after each other can end on the screen in either order.
IBoardEvent* InTurn(IBoardEvent* earlier, IBoardEvent* later, Arena& arena)
{
    // With no earlier change still running there is nothing to wait for, so the later event is
    // used alone.
    if (!earlier || earlier->IsFinished()) {
        return later;
    }
    auto* both = arena.New<AggregateEvent>();
    both->AddEvent(earlier);
    both->AddEvent(later);
    return both;
}

ICommand* AccordionProcessAndCreateCommands(ModelCell& cell, ICommandFactory& commandFactory)
{
    ModelFixture* accordion = cell.Fixture;
    // The accordion state is dereferenced only after the first check has passed. Accordions that
    // are not automagic are left alone and do not count moves.
    if (!accordion->IsAccordion() || !accordion->AccordionState->IsAutomagic) {
        return nullptr;
    }
    ModelFixture::AccordionConfig& state = *accordion->AccordionState;
    IViewBlingActionFactory& feedback = cell.Board->BlingActionFactory();

    ++state.MoveCount;
    // With 3 moves in the current state, the calls leave 2, then 1, then 0, and the third one
    // brings the change.
    const int movesRemaining = state.MovesInState(state.StateExpanded) - state.MoveCount;
    // After a quick move the last change may still have to be seen, and with it the count that it started.
    IBoardEvent* lastChangeShown = state.LastChangeShown;
    if (movesRemaining > 0) {
        feedback.UpdateAccordionStateAction(lastChangeShown, accordion, state.StateExpanded, movesRemaining);
        return nullptr;
    }

    // The counter shows 0 while the accordion moves, and starts again once it has.
    auto* accordionMoved = cell.Board->GetArena().New<ChainEvent>();
    // The event is made first because the command takes it, and the display updates below wait on
    // that same event.
    ICommand* change = commandFactory.SetAccordionState(&cell, accordionMoved);
    IBoardEvent* changeShown = InTurn(lastChangeShown, accordionMoved, cell.Board->GetArena());
    // The updates below announce the coming state, as StateExpanded is not changed in this
    // function.
    const bool willBeExpanded = !state.StateExpanded;
    // Starts the count for the new state now, so a move made before the change is shown is already
    // counted in it.
    state.MoveCount = 0;
    state.LastChangeShown = changeShown;
    // Waits for the previous change alone, while the next update waits for this one too. The 0 is
    // therefore shown before the new count.
    feedback.UpdateAccordionStateAction(lastChangeShown, accordion, willBeExpanded, 0);
    feedback.UpdateAccordionStateAction(changeShown, accordion, willBeExpanded, state.MovesInState(willBeExpanded));
    return change;
}

} // namespace

FixturePostMoveProcessors::FixturePostMoveProcessors()
    : descriptorToFixturePostMoveProcessor{{Descriptors::dFuse(), FuseProcessAndCreateCommands},
                                           {Descriptors::dAccordion(), AccordionProcessAndCreateCommands},
                                           {Descriptors::dButtercup(), ButtercupProcessAndCreateCommands}}
{
    // Fixes the order of the commands by descriptor value, so it does not depend on how the table
    // is written.
    std::ranges::sort(descriptorToFixturePostMoveProcessor, {},
                      [](const Handler& handler) { return handler.Kind->IntValue(); });
}

void FixturePostMoveProcessors::CreateFixturePostMoveCommands(ModelFixture& fixture, ICommandFactory& commandFactory,
                                                              CommandList& commands) const
{
    // Does not stop at the first hit: a fixture with two of these descriptors is handled twice. It
    // must have an owner cell, which is dereferenced for the handler.
    for (const Handler& handler : descriptorToFixturePostMoveProcessor) {
        if (!fixture.HasDescriptor(handler.Kind)) {
            continue;
        }
        if (ICommand* command = handler.Process(*fixture.Owner, commandFactory)) {
            commands.push_back(command);
        }
    }
}

} // namespace Tessarine::Model
