/*
 * Implements the model's action factory for the view. Most methods hand their arguments to Record,
 * which makes the matching action in the board's arena with the board as its first argument.
 * Fences and timers come from the board's scheduler instead, and random spawns from the default
 * spawner. Results are plain pointers that callers must not delete. The factory keeps no record of
 * what it made, so the order of calls matters only to the board that receives the actions.
 */
#include "board/animation/ViewActionFactory.h"

#include "board/animation/actions/BoostActions.h"
#include "board/animation/actions/CellActions.h"
#include "board/animation/actions/ConveyorActions.h"
#include "board/animation/actions/DescriptorActions.h"
#include "board/animation/actions/DetonationActions.h"
#include "board/animation/actions/ElementActions.h"
#include "board/animation/actions/FallAction.h"
#include "board/animation/actions/FireCannonAction.h"
#include "board/animation/actions/MatchActions.h"
#include "board/animation/actions/PlacementActions.h"
#include "board/animation/actions/SwapAction.h"
#include "board/model/spawning/IPieceSpawner.h"

namespace Tessarine::View {

// An action made through here needs a constructor that takes the board first and then the
// arguments in the order given. Arguments are forwarded, so a moved value is moved on and a named
// one goes by reference. The template is private and defined in this source file, so its uses have
// to stay here too. The returned pointer has the concrete type, and turning it into an interface
// pointer needs the full class from the action's header.
template <class Action, class... Arguments>
Action* ViewActionFactory::Record(Arguments&&... arguments)
{
    // The arena supplies the object, which is why no smart pointer is returned.
    return board.Arena().New<Action>(board, std::forward<Arguments>(arguments)...);
}

const Model::ISpawnablePiece* ViewActionFactory::GenerateRandomSpawn()
{
    // The draw is given the board's own randomness, not a generator of the factory's, so it shares
    // its source with whatever else draws from the board.
    return defaultSpawner.GeneratePiece(board.Randoms());
}

IFenceAction* ViewActionFactory::CreateFenceAction(IBoardEvent* fence)
{
    // Goes round Record, because the scheduler makes fences itself.
    return board.Scheduler().CreateFenceAction(fence);
}

IBoardEvent* ViewActionFactory::CreateTimerEvent(IBoardEvent* fence, float seconds)
{
    // The result is a board event like the fence passed in, so it can be the fence of a later
    // action and hold that one back by the given seconds.
    return board.Scheduler().CreateTimerEvent(fence, seconds);
}

IViewAction* ViewActionFactory::GetBoardAction(IBoardEvent* fence, const std::vector<IViewActionSource*>& targets,
                                               GetBoardStartDelegate onStartAction)
{
    // The View:: is needed: inside this class the bare name means the method, not the action
    // class. The delegate was taken by value, so it is moved on to avoid a second copy.
    return Record<View::GetBoardAction>(fence, targets, std::move(onStartAction));
}

IFallAction* ViewActionFactory::CreateFallAction(IBoardEvent* fence,
                                                 const Model::GameElementParameters::FallParameters& parameters)
{
    return Record<FallAction>(fence, parameters);
}

IViewAction* ViewActionFactory::CreateFillPieceAction(IBoardEvent* fence, const Model::ISpawnablePiece* spawn,
                                                      ModelPiece* piece, ModelCell* at)
{
    // The spawn, piece and cell pointers go on unchecked, as pointers do in most methods here, so
    // a null reaches the action's constructor as it is.
    return Record<FillPieceAction>(fence, spawn, piece, at);
}

ISpawnAction* ViewActionFactory::CreateSpawnPieceAction(IBoardEvent* fence, const Model::ISpawnablePiece* spawn,
                                                        ModelPiece* piece, ModelCell* at, int spawnStack)
{
    // Takes what the fill action takes plus the stack number, but returns an ISpawnAction, so the
    // caller gets more than the plain action interface.
    return Record<SpawnPieceAction>(fence, spawn, piece, at, spawnStack);
}

IViewAction* ViewActionFactory::CreateSwapAction(IBoardEvent* fence, ModelCell* swapeeA, ModelCell* swapeeB,
                                                 ModelPiece* pieceA, ModelPiece* pieceB, bool invisibleSwap,
                                                 const IEffectPrefab* pieceAEffect, const IEffectPrefab* pieceBEffect)
{
    // The parameters come as cells, then pieces, then effects. They are regrouped so that each
    // cell travels with its own piece and effect. The braces rely on the order cell, piece,
    // effect, and mixing up A and B would still compile.
    const SwapAction::Swapee a{swapeeA, pieceA, pieceAEffect};
    const SwapAction::Swapee b{swapeeB, pieceB, pieceBEffect};
    return Record<SwapAction>(fence, a, b, invisibleSwap);
}

IViewAction* ViewActionFactory::CreateReparentAction(IBoardEvent* fence, const PieceMoveMap& modelMoveMap)
{
    return Record<ReparentAction>(fence, modelMoveMap);
}

IViewAction* ViewActionFactory::CreateScrambleAction(IBoardEvent* fence, const CellList& cells, bool playerInvoked,
                                                     const IEffectPrefab* effectPrefab, ModelCell* centerCell)
{
    // The cells come before the effect here, while CreateTimeMachineAction takes them the other
    // way round.
    return Record<ScrambleAction>(fence, cells, playerInvoked, effectPrefab, centerCell);
}

IViewAction* ViewActionFactory::CreateUpdatePieceDescriptorsAction(IBoardEvent* fence, ModelPiece* piece,
                                                                   const DescriptorList& newMatchDescriptors,
                                                                   const DescriptorSet& newDescriptors,
                                                                   const IEffectPrefab* effectPrefab,
                                                                   bool releaseCellEarly)
{
    // The match descriptors are a list and the others a set. As the types differ, the compiler
    // would normally catch the two being swapped.
    return Record<UpdatePieceDescriptorsAction>(fence, piece, newMatchDescriptors, newDescriptors, effectPrefab,
                                                releaseCellEarly);
}

IDamageAction* ViewActionFactory::CreateDeleteGroupAction(IBoardEvent* fence, const CellList& cells,
                                                          const PieceList& pieces, int cascadeNumber,
                                                          const IEffectPrefab* effectPrefab)
{
    // The cascade number is passed on as it came. Nothing here checks or counts it.
    return Record<DeleteGroupAction>(fence, cells, pieces, cascadeNumber, effectPrefab);
}

IDamageAction* ViewActionFactory::CreateCombineGroupAction(IBoardEvent* fence, const CellList& cells,
                                                           const PieceList& pieces, ModelCell* toCell)
{
    // Has the same cells and pieces as a deleted group, but a target cell in place of the cascade
    // number and effect.
    return Record<CombineGroupAction>(fence, cells, pieces, toCell);
}

IDamageAction* ViewActionFactory::CreateGemDetonationAction(IBoardEvent* fence, const GemDetonation& detonation,
                                                            const PieceList& spokes)
{
    return Record<GemDetonationAction>(fence, detonation, spokes);
}

IDamageAction* ViewActionFactory::CreateSwapDetonationAction(IBoardEvent* fence,
                                                             const Model::IAutoSwapMatch* swapAutoMatch,
                                                             const PieceList& destroyedPieces,
                                                             const PieceList& indestructiblePieces,
                                                             const PieceList& childDetonations)
{
    // The match is dereferenced here, so it must not be null. The three piece lists share one
    // type, so only their order tells destroyed, indestructible and child detonations apart.
    return Record<SwapDetonationAction>(fence, *swapAutoMatch, destroyedPieces, indestructiblePieces, childDetonations);
}

IViewAction* ViewActionFactory::CreateExplosionAction(IBoardEvent* fence, const CellList& cells,
                                                      const IEffectPrefab* effectPrefab, float delay)
{
    // The delay is handed to the action and not turned into a timer event, so the fence stays the
    // one that the caller gave.
    return Record<ExplosionAction>(fence, cells, effectPrefab, delay);
}

IViewAction* ViewActionFactory::FillFixtureAction(IBoardEvent* fence, const Model::ISpawnableFixture* spawn,
                                                  ModelFixture* fixture, ModelCell* at)
{
    // Qualified because the method has the same name as the action class.
    return Record<View::FillFixtureAction>(fence, spawn, fixture, at);
}

IViewAction* ViewActionFactory::CreateUpdateFixtureDescriptorsAction(IBoardEvent* fence, ModelFixture* fixture,
                                                                     const DescriptorSet& newDescriptors,
                                                                     const IEffectPrefab* effectPrefab)
{
    // The fixture's counterpart of the piece descriptor update, with a single descriptor set and
    // no early release of the cell.
    return Record<UpdateFixtureDescriptorsAction>(fence, fixture, newDescriptors, effectPrefab);
}

IViewAction* ViewActionFactory::CreateDamageFixturesAction(IBoardEvent* fence, const FixtureList& damagedFixtures,
                                                           const FixtureList& destroyedFixtures)
{
    // Both lists have the same type, so the order matters: damaged first, then destroyed.
    return Record<DamageFixturesAction>(fence, damagedFixtures, destroyedFixtures);
}

IViewAction* ViewActionFactory::CreateLightRocketAction(IBoardEvent* fence, ModelFixture* rocket,
                                                        ModelCell* explosionCell, const PieceList& verticalPieces,
                                                        const PieceList& explosionPieces,
                                                        const FixtureList& explosionFixtures)
{
    // The vertical pieces must come before the explosion pieces. The compiler can't tell the two
    // lists apart.
    return Record<LightRocketAction>(fence, rocket, explosionCell, verticalPieces, explosionPieces, explosionFixtures);
}

IViewAction* ViewActionFactory::CreateFireCannonAction(IBoardEvent* fence, ModelCell* cannonCell, ModelFixture* cannon,
                                                       ModelPiece* pieceToFire,
                                                       const std::vector<CannonRecord>* cannonRecords,
                                                       const IEffectPrefab* projectileEffect)
{
    // The records arrive by pointer but go on by reference, so the pointer must not be null. An
    // empty vector is a valid way to pass no records. The effect stays a pointer.
    return Record<FireCannonAction>(fence, cannonCell, cannon, pieceToFire, *cannonRecords, projectileEffect);
}

IViewAction* ViewActionFactory::SetAccordionState(IBoardEvent* fence, ModelFixture* accordion, bool stateExpanded)
{
    // One action class serves both directions, with the flag telling expanding from collapsing.
    return Record<SetAccordionStateAction>(fence, accordion, stateExpanded);
}

IViewAction* ViewActionFactory::CreateButtercupCapturePieceAction(IBoardEvent* fence, ModelCell* buttercupLocation,
                                                                  CaptureDirection captureDirection)
{
    return Record<ButtercupCapturePieceAction>(fence, buttercupLocation, captureDirection);
}

IViewAction* ViewActionFactory::CreateCloseButtercupAction(IBoardEvent* fence, ModelCell* buttercupLocation)
{
    // Takes the buttercup's cell, as the capture action does, and not its fixture.
    return Record<CloseButtercupAction>(fence, buttercupLocation);
}

IViewAction* ViewActionFactory::CreateCellsAction(IBoardEvent* fence, const std::vector<CellAndPosition>& cells,
                                                  ModelCell* parent)
{
    // Despite its prefix this names the action class itself, which is called CreateCellsAction
    // like the method, so the View:: has to stay.
    return Record<View::CreateCellsAction>(fence, cells, parent);
}

IViewAction* ViewActionFactory::DestroyCellsAction(IBoardEvent* fence, const std::vector<CellAndPieceAndFixture>& cells,
                                                   ModelCell* parent)
{
    // Its entries carry a piece and a fixture along with the cell, where creating cells needs
    // positions.
    return Record<View::DestroyCellsAction>(fence, cells, parent);
}

IViewAction* ViewActionFactory::SwapCellsAction(IBoardEvent* fence, const CellMoveMap& targets)
{
    // The whole map goes into one action, so all of its moves share one fence.
    return Record<View::SwapCellsAction>(fence, targets);
}

IViewAction*
ViewActionFactory::CreateShuffleAction(IBoardEvent* fence,
                                       const std::vector<Model::ShuffleNodeCollection*>& shuffleCollections)
{
    // Covers a number of collections with one action, while the reversal below takes a single one.
    return Record<ShuffleAction>(fence, shuffleCollections);
}

IViewAction* ViewActionFactory::CreateReverseShuffleDirectionAction(IBoardEvent* fence,
                                                                    Model::ShuffleNodeCollection* shuffleGroup)
{
    return Record<ReverseShuffleDirectionAction>(fence, shuffleGroup);
}

IViewAction*
ViewActionFactory::CreateAnchorGroupAction(IBoardEvent* fence,
                                           const Model::GameElementParameters::AnchorGroupParameters& parameters)
{
    return Record<AnchorGroupAction>(fence, parameters);
}

IViewAction* ViewActionFactory::CreateTimeMachineAction(IBoardEvent* fence, const IEffectPrefab* effectPrefab,
                                                        const CellList& cells)
{
    // The effect goes before the cells, matching the parameters of this method.
    return Record<TimeMachineAction>(fence, effectPrefab, cells);
}

IViewAction* ViewActionFactory::CreateButterflyMagnetAction(IBoardEvent* fence, float time)
{
    return Record<ButterflyMagnetAction>(fence, time);
}

IViewAction* ViewActionFactory::CreateApplyEffectAction(IBoardEvent* fence, ModelCell* blockingCell,
                                                        const IEffectPrefab* effectPrefab, ChainEvent* chain,
                                                        float delay)
{
    // The chain event is passed on as a plain pointer along with the delay, and neither is looked
    // at here.
    return Record<ApplyEffectAction>(fence, blockingCell, effectPrefab, chain, delay);
}

IViewAction* ViewActionFactory::CreateBlazingSteedAction(IBoardEvent* fence, SuperBoostFlight flight)
{
    // The five super boosts share CreateEffectAction and differ only in the flight that the caller
    // fills in. A change to that class therefore touches all five. The flight is a by-value
    // parameter that is not used again, so it can be moved.
    return Record<CreateEffectAction>(fence, std::move(flight));
}

IViewAction* ViewActionFactory::CreateStarwhalAction(IBoardEvent* fence, SuperBoostFlight flight)
{
    return Record<CreateEffectAction>(fence, std::move(flight));
}

IViewAction* ViewActionFactory::CreateRainDeerAction(IBoardEvent* fence, SuperBoostFlight flight)
{
    return Record<CreateEffectAction>(fence, std::move(flight));
}

IViewAction* ViewActionFactory::CreateWildBullAction(IBoardEvent* fence, SuperBoostFlight flight)
{
    return Record<CreateEffectAction>(fence, std::move(flight));
}

IViewAction* ViewActionFactory::CreatePhoenixAction(IBoardEvent* fence, SuperBoostFlight flight)
{
    // Like the other four, it adds nothing of its own to tell which boost this is. Behaviour for
    // one boost alone has to come in through its flight.
    return Record<CreateEffectAction>(fence, std::move(flight));
}

} // namespace Tessarine::View
