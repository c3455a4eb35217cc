/*
 * Turns requests to the board into commands: a method has `commandFactory` build one and submits
 * it through one of three routes, `Submit`, `SubmitToImmediateQueue` or `SubmitToIdleQueue`. The
 * route is part of each method's contract, since a request for the idle queue is not
 * interchangeable with one sent by plain `Submit`. Methods that answer bool pass on the result of
 * the submission, or false when a check here turns the request down first. Commands for the whole
 * board are given `cells`, others a cell or a list. Spawn state and the last hurrah are changed
 * here directly, before or without a command.
 */
#include "board/model/ModelBoard.h"

#include "board/model/IBoardHost.h"
#include "board/model/ModelCell.h"
#include "board/model/commands/ICommandFactory.h"
#include "board/model/recording/IEffectFactory.h"
#include "board/model/spawning/IPieceSpawner.h"

namespace Tessarine::Model {

bool ModelBoard::FillBoardCommand()
{
    // The resets come before the fill is submitted, so whatever it draws from the sequencer or the
    // injector follows the current luck. The injector is optional, the sequencer is not.
    with.SpawnSequencer.Reset(with.Randoms, with.LuckModel.Luck());
    if (with.SpawnInjector) {
        with.SpawnInjector->Reset(with.Randoms, with.LuckModel.Luck());
    }
    return commandFactory->Fill(cells)->Submit();
}

void ModelBoard::PreGameCommand()
{
    // All commands are collected before the first is submitted. No cell therefore chooses its
    // commands after another cell's have gone out, and `cells` is not being walked during a
    // submission.
    CommandList commands;
    for (ModelCell* cell : cells) {
        cell->CreatePreGameCommands(*this, *commandFactory, commands);
    }
    for (ICommand* command : commands) {
        command->Submit();
    }
    // Runs once after all submissions, even if no cell contributed a command.
    UpdateConnectivity();
}

bool ModelBoard::SwapCommand(ModelCell* cellA, int direction, bool rejectIfNoMatch, OnSwapResultDelegate handler)
{
    // Neighbours are kept for six directions, but the diagonals 4 and 5 are no swaps. The test
    // also keeps values such as -1 or 6 from indexing outside the neighbour array.
    if (!cellA || !Direction::IsStraight(direction)) {
        return false;
    }
    // The neighbour may be null at an edge; the overload for two cells turns that into false.
    return SwapCommand(cellA, cellA->GetNeighborInDirection(direction), rejectIfNoMatch, std::move(handler));
}

bool ModelBoard::SwapCommand(ModelCell* cellA, ModelCell* cellB, bool rejectIfNoMatch, OnSwapResultDelegate handler)
{
    // A refused swap returns false here without calling `handler`, so callers must look at the
    // result as well.
    if (!cellA || !cellA->IsSwapNeighborOf(cellB)) {
        return false;
    }
    // A swap that may stay without a match takes the ordinary route. One that must match goes to
    // the immediate queue with `Immediate` set.
    if (!rejectIfNoMatch) {
        return SwapCommandQueued(cellA, cellB, false, std::move(handler));
    }
    SwapOptions options{.RejectIfNoMatch = true, .OnSwapResult = std::move(handler), .Immediate = true};
    return commandFactory->Swap(cellA, cellB, std::move(options))->SubmitToImmediateQueue();
}

// Takes the pair as given: the null and neighbour checks are in `SwapCommand`, so a direct caller
// has to make sure of both.
bool ModelBoard::SwapCommandQueued(ModelCell* cellA, ModelCell* cellB, bool rejectIfNoMatch,
                                   OnSwapResultDelegate handler)
{
    SwapOptions options{.RejectIfNoMatch = rejectIfNoMatch, .OnSwapResult = std::move(handler)};
    return commandFactory->Swap(cellA, cellB, std::move(options))->Submit();
}

bool ModelBoard::AnchorDragGroupCommand(CloudNodeCollection* group, CloudNodeAnchor* anchor)
{
    return commandFactory->AnchorDragGroup(group, anchor)->SubmitToImmediateQueue();
}

bool ModelBoard::DeleteOneCommand(ModelCell* cell)
{
    return commandFactory->DeleteOne(cell, false)->Submit();
}

// Differs from `DeleteOneCommand` just in the flag given to `DeleteOne`, so a change to that
// command affects both.
bool ModelBoard::HammerBoostCommand(ModelCell* cell)
{
    return commandFactory->DeleteOne(cell, true)->Submit();
}

bool ModelBoard::MegaHammerBoostCommand(ModelCell* center)
{
    // `center` is dereferenced to find the group, so it must not be null.
    return commandFactory->DeleteGroup(QuerySquare(*center, 1), true)->Submit();
}

bool ModelBoard::AppendDescriptorCommand(ModelCell* cell, const Descriptor* descriptor)
{
    return commandFactory->AppendDescriptor(cell, descriptor)->Submit();
}

bool ModelBoard::PlaceCommand(ModelCell* cell, const ISpawnablePiece* piece)
{
    return commandFactory->Place({cell}, piece)->Submit();
}

bool ModelBoard::PlaceFixturesCommand(const CellList& targets, const ISpawnableFixture* fixture)
{
    return commandFactory->PlaceFixture(targets, fixture)->Submit();
}

bool ModelBoard::TurnOffGoalTogglesCommand()
{
    return commandFactory->TurnOffGoalToggles(cells)->Submit();
}

void ModelBoard::DestroyFixturesByDescriptorCommand(const Descriptor* descriptor)
{
    // Without a matching fixture no command is submitted, and the caller gets no sign of it.
    if (!TakeFixtureCensus(descriptor).empty()) {
        commandFactory->DestroyFixturesByDescriptor(descriptor)->Submit();
    }
}

// Starts the last hurrah at the call, not when the command runs. With `LastHurrahOnIdle` it has
// thus been started while the command may still be waiting in the queue.
ICommand* ModelBoard::StartLastHurrah()
{
    LastHurrah.Start();
    return commandFactory->LastHurrah(cells);
}

bool ModelBoard::LastHurrahCommand()
{
    return StartLastHurrah()->Submit();
}

bool ModelBoard::LastHurrahOnIdle()
{
    return StartLastHurrah()->SubmitToIdleQueue();
}

void ModelBoard::PauseCascade()
{
    commandFactory->SetPausedState()->Submit();
}

void ModelBoard::EnqueueHyperCube()
{
    // Bypasses the command queues: the prefab goes straight to the sequencer that
    // `FillBoardCommand` resets.
    with.SpawnSequencer.EnqueuePiece(with.EffectFactory.GetHyperCubePrefab());
}

bool ModelBoard::ScrambleCommand(const DescriptorArray& noScrambleDescriptors, bool playerInvoked)
{
    ScrambleOptions options{.NoScrambleDescriptors = noScrambleDescriptors,
                            .PlayerInvoked = playerInvoked,
                            .EffectPrefab = with.EffectFactory.GetScramblerViewEffectPrefab()};
    return commandFactory->Scramble(cells, std::move(options))->SubmitToIdleQueue();
}

// The same command as `ScrambleCommand`, narrowed to the square around `center`, which must not be
// null. It counts as invoked by the player in every case and has its own effect.
bool ModelBoard::MicroScrambleCommand(ModelCell* center, const DescriptorArray& noScrambleDescriptors)
{
    ScrambleOptions options{.NoScrambleDescriptors = noScrambleDescriptors,
                            .PlayerInvoked = true,
                            .EffectPrefab = with.EffectFactory.GetMicroScramblerViewEffectPrefab(),
                            .CenterCell = center};
    return commandFactory->Scramble(QuerySquare(*center, 1), std::move(options))->SubmitToIdleQueue();
}

bool ModelBoard::BlazingSteedCommand(ModelGame* game, const DescriptorArray& noBlazeDescriptors, bool playerInvoked)
{
    return commandFactory->BlazingSteed(game, cells, noBlazeDescriptors, playerInvoked)->SubmitToIdleQueue();
}

bool ModelBoard::StarwhalCommand(ModelGame* game, const StarwhalParameters& parameters)
{
    return commandFactory->Starwhal(game, cells, parameters)->SubmitToIdleQueue();
}

bool ModelBoard::RainDeerCommand(ModelGame* game, const DescriptorArray& noRainDescriptors, bool playerInvoked)
{
    // The factory takes `playerInvoked` before the descriptors here, the reverse of
    // `BlazingSteed`.
    return commandFactory->RainDeer(game, cells, playerInvoked, noRainDescriptors)->SubmitToIdleQueue();
}

bool ModelBoard::PhoenixGemCommand(ModelGame* game, int gemsToPromote)
{
    return commandFactory->PhoenixGem(game, cells, gemsToPromote)->SubmitToIdleQueue();
}

bool ModelBoard::MysteryGemCommand(ModelGame* game, const DescriptorArray& noMysteryDescriptors,
                                   const std::vector<PowerUpRatio>& powerUpList)
{
    return commandFactory->MysteryGem(game, cells, noMysteryDescriptors, powerUpList)->SubmitToIdleQueue();
}

bool ModelBoard::DetonatorCommand(const DescriptorArray& meteoDescriptors)
{
    return commandFactory->Detonator(meteoDescriptors, cells)->SubmitToIdleQueue();
}

bool ModelBoard::WildBullCommand(ModelGame* game, ModelCell* cell)
{
    return commandFactory->WildBull(game, cell)->SubmitToIdleQueue();
}

bool ModelBoard::ReverseShuffleDirectionCommand()
{
    return commandFactory->ReverseShuffleDirection()->SubmitToIdleQueue();
}

bool ModelBoard::GetBoardIdleCommand(const std::vector<IViewActionSource*>& targets,
                                     GetBoardStartDelegate onStartAction)
{
    return commandFactory->GetBoard(targets, std::move(onStartAction))->SubmitToIdleQueue();
}

bool ModelBoard::TimeMachineCommand()
{
    return commandFactory->TimeMachine(cells)->SubmitToIdleQueue();
}

bool ModelBoard::ButterflyMagnetCommand(float animationDelay)
{
    return commandFactory->ButterflyMagnetCommand(animationDelay)->SubmitToIdleQueue();
}

// Unlike `SwapCommand`, this does not check that the cells are neighbours.
bool ModelBoard::SwapCellsCommand(const CellList& targets)
{
    return commandFactory->SwapCellsCommand(targets)->SubmitToIdleQueue();
}

bool ModelBoard::SetAccordionCommand(ModelCell* accordionCell, ChainEvent* chain)
{
    // Accordions that start expanded get this command from `ModelFixture::CreatePreGameCommand`
    // instead, and `PreGameCommand` sends it through `Submit`.
    return commandFactory->SetAccordionState(accordionCell, chain)->SubmitToIdleQueue();
}

} // namespace Tessarine::Model
