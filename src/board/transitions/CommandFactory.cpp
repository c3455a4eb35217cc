/*
 * Makes each board command in the board's arena and hands it back without submitting it. The
 * caller then picks a queue through Submit or one of its two variants, and at that point
 * ModelCommand checks for locks and busy cells, unless the command overrides the check. So a
 * returned command can still be refused, and the board may have changed since it was made. The
 * board goes to each command, the stage just to the scramble and the super boosts, and the game to
 * the super boosts alone.
 */
#include "board/transitions/CommandFactory.h"

#include "board/transitions/BoardControl.h"
#include "board/transitions/boosts/BlazingSteed.h"
#include "board/transitions/boosts/ButterflyMagnet.h"
#include "board/transitions/boosts/Detonator.h"
#include "board/transitions/boosts/MysteryGem.h"
#include "board/transitions/boosts/PhoenixGem.h"
#include "board/transitions/boosts/RainDeer.h"
#include "board/transitions/boosts/Starwhal.h"
#include "board/transitions/boosts/TimeMachine.h"
#include "board/transitions/boosts/WildBull.h"
#include "board/transitions/damage/DeleteCommands.h"
#include "board/transitions/damage/FixtureDamage.h"
#include "board/transitions/damage/LastHurrahCommand.h"
#include "board/transitions/elements/Accordion.h"
#include "board/transitions/elements/Buttercup.h"
#include "board/transitions/elements/Cannon.h"
#include "board/transitions/elements/Clouds.h"
#include "board/transitions/elements/Conveyors.h"
#include "board/transitions/elements/Rocket.h"
#include "board/transitions/moving/Placement.h"
#include "board/transitions/moving/Scramble.h"
#include "board/transitions/moving/Swap.h"

namespace Tessarine::Model {

CommandFactory::CommandFactory(ModelBoard& board, IBoardStage& stage) : board(board), stage(stage)
{
    // The board is given a raw pointer to this object, so the factory must neither move nor go
    // away while the board may still use it.
    board.SetCommandFactory(this);
}

ICommand* CommandFactory::SetPausedState()
{
    return board.GetArena().New<Commands::SetPausedStateCommand>(board);
}

ICommand* CommandFactory::GetBoard(const std::vector<IViewActionSource*>& targets, GetBoardStartDelegate onStartAction)
{
    return board.GetArena().New<Commands::GetBoardCommand>(board, targets, std::move(onStartAction));
}

ICommand* CommandFactory::Swap(ModelCell* a, ModelCell* b, SwapOptions options)
{
    return board.GetArena().New<Commands::SwapCommand>(board, a, b, std::move(options));
}

ICommand* CommandFactory::SwapCellsCommand(const CellList& cells)
{
    // The list must go on by reference, here and in the other methods that take cells, because
    // ModelCommand compares its address with that of the board's active list. Given
    // `board.ActiveCells()` itself, a command can follow later changes to the board; given an
    // equal copy, it would stay with the cells of this moment.
    return board.GetArena().New<Commands::SwapCellsCommand>(board, cells);
}

ICommand* CommandFactory::Scramble(const CellList& cells, ScrambleOptions options)
{
    // Needs the stage because an automatic scramble is announced to the scene through
    // NotifyScrambleBegin.
    return board.GetArena().New<Commands::ScrambleCommand>(board, cells, std::move(options), stage);
}

ICommand* CommandFactory::Fill(const CellList& cells)
{
    return board.GetArena().New<Commands::FillCommand>(board, cells);
}

ICommand* CommandFactory::Place(const CellList& cells, const ISpawnablePiece* piece)
{
    return board.GetArena().New<Commands::PlaceCommand>(board, cells, piece);
}

ICommand* CommandFactory::PlaceFixture(const CellList& cells, const ISpawnableFixture* fixture)
{
    return board.GetArena().New<Commands::PlaceFixtureCommand>(board, cells, fixture);
}

ICommand* CommandFactory::AppendDescriptor(ModelCell* cell, const Descriptor* addedDescriptor)
{
    return board.GetArena().New<Commands::AppendDescriptorCommand>(board, cell, addedDescriptor);
}

ICommand* CommandFactory::DeleteGroup(const CellList& cells, bool hammerEffect)
{
    return board.GetArena().New<Commands::DeleteGroupCommand>(board, cells, hammerEffect);
}

ICommand* CommandFactory::DeleteOne(ModelCell* cell, bool hammerEffect)
{
    // The same command as DeleteGroup, with a list of one. The temporary list dies at the end of
    // this statement, so the command depends on ModelCommand copying any list that isn't the
    // board's own. Even if the cell is the last active one, the addresses differ, and the command
    // holds {cell} rather than the live list.
    return board.GetArena().New<Commands::DeleteGroupCommand>(board, CellList{cell}, hammerEffect);
}

ICommand* CommandFactory::DestroyPiece(ModelCell* cell)
{
    return board.GetArena().New<Commands::DestroyPieceCommand>(board, cell);
}

ICommand* CommandFactory::DetonateBomb(ModelCell* cell, ModelPiece* bomb)
{
    return board.GetArena().New<Commands::DetonateBombCommand>(board, cell, bomb);
}

ICommand* CommandFactory::DestroyFixturesByDescriptor(const Descriptor* descriptor)
{
    // No cells are given, just the descriptor, so it is left to the command to find the fixtures.
    return board.GetArena().New<Commands::DestroyFixturesByDescriptorCommand>(board, descriptor);
}

ICommand* CommandFactory::LastHurrah(const CellList& cells)
{
    return board.GetArena().New<Commands::LastHurrahCommand>(board, cells);
}

ICommand* CommandFactory::FireCannon(ModelCell* cell)
{
    return board.GetArena().New<Commands::FireCannonCommand>(board, cell);
}

ICommand* CommandFactory::LightRocket(ModelCell* cell)
{
    return board.GetArena().New<Commands::LightRocketCommand>(board, cell);
}

ICommand* CommandFactory::RotateRocket(ModelFixture* rocket)
{
    return board.GetArena().New<Commands::RotateRocketCommand>(board, rocket);
}

ICommand* CommandFactory::TurnOffGoalToggles(const CellList& cells)
{
    return board.GetArena().New<Commands::TurnOffGoalTogglesCommand>(board, cells);
}

ICommand* CommandFactory::SetAccordionState(ModelCell* accordionCell, ChainEvent* chain)
{
    return board.GetArena().New<Commands::SetAccordionStateCommand>(board, accordionCell, chain);
}

ICommand* CommandFactory::ButtercupCaptureCheck(ModelCell* buttercupCell)
{
    return board.GetArena().New<Commands::ButtercupCaptureCheckCommand>(board, buttercupCell);
}

ICommand* CommandFactory::ReverseShuffleDirection()
{
    return board.GetArena().New<Commands::ReverseShuffleDirectionCommand>(board);
}

ICommand* CommandFactory::AnchorDragGroup(CloudNodeCollection* group, CloudNodeAnchor* anchor)
{
    return board.GetArena().New<Commands::AnchorGroupCommand>(board, group, anchor);
}

ICommand* CommandFactory::TimeMachine(const CellList& cells)
{
    return board.GetArena().New<Commands::TimeMachineCommand>(board, cells);
}

ICommand* CommandFactory::ButterflyMagnetCommand(float animationDelay)
{
    return board.GetArena().New<Commands::ButterflyMagnetCommand>(board, animationDelay);
}

ICommand* CommandFactory::Detonator(const DescriptorArray& meteorDescriptors, const CellList& cells)
{
    return board.GetArena().New<Commands::DetonatorCommand>(board, meteorDescriptors, cells);
}

ICommand* CommandFactory::BlazingSteed(ModelGame* game, const CellList& cells,
                                       const DescriptorArray& noBlazeDescriptors, bool playerInvoked)
{
    // SuperBoostSetting is filled by position: board, stage, game. The first two are the factory's
    // own and the game comes from the caller, so the boost works on the board that this factory
    // serves.
    return board.GetArena().New<Commands::BlazingSteedCommand>(SuperBoostSetting{board, stage, game}, cells,
                                                               noBlazeDescriptors, playerInvoked);
}

ICommand* CommandFactory::Starwhal(ModelGame* game, const CellList& cells, const StarwhalParameters& parameters)
{
    return board.GetArena().New<Commands::StarwhalCommand>(SuperBoostSetting{board, stage, game}, cells, parameters);
}

ICommand* CommandFactory::RainDeer(ModelGame* game, const CellList& cells, bool playerInvoked,
                                   const DescriptorArray& noRainDescriptors)
{
    // The flag comes before the descriptors here, the reverse of BlazingSteed, so a call copied
    // from one to the other needs its last two arguments exchanged.
    return board.GetArena().New<Commands::RainDeerCommand>(SuperBoostSetting{board, stage, game}, cells, playerInvoked,
                                                           noRainDescriptors);
}

ICommand* CommandFactory::MysteryGem(ModelGame* game, const CellList& cells,
                                     const DescriptorArray& noMysteryDescriptors,
                                     const std::vector<PowerUpRatio>& powerUpList)
{
    return board.GetArena().New<Commands::MysteryGemCommand>(SuperBoostSetting{board, stage, game}, cells,
                                                             noMysteryDescriptors, powerUpList);
}

ICommand* CommandFactory::PhoenixGem(ModelGame* game, const CellList& cells, int gemsToPromote)
{
    return board.GetArena().New<Commands::PhoenixGemCommand>(SuperBoostSetting{board, stage, game}, cells,
                                                             gemsToPromote);
}

ICommand* CommandFactory::WildBull(ModelGame* game, ModelCell* cell)
{
    // Unlike the other super boosts, this one takes a single cell and no list. The last argument
    // is fixed at true, so callers of the factory can't choose it.
    return board.GetArena().New<Commands::WildBullCommand>(SuperBoostSetting{board, stage, game}, cell, true);
}

} // namespace Tessarine::Model
