/*
 * Answers the board's requests for view actions with simple timed ones, so that a board can be
 * played without a real view. Most requests go through Record, which draws a duration, and then
 * reserve the cells, pieces and fixtures they concern, so that other work has to wait for them.
 * Hooks run when an action starts or finishes and keep the ShadowView in step with what a player
 * would see by then. Super boosts share Fly, whose end a test can hold back, and fences and timers
 * come straight from the scheduler.
 */
#include "support/board/StandInActionFactory.h"

#include "board/model/Arena.h"
#include "board/model/GameElementParameters.h"
#include "board/model/IModelBoard.h"
#include "board/model/damage/ISwapEvaluator.h"
#include "board/model/spawning/IPieceSpawner.h"
#include "board/model/structures/CloudNodeCollection.h"
#include "board/model/structures/ShuffleNodeCollection.h"

#include <limits>

namespace Testing {

using namespace Tessarine::Model;

StandInActionFactory::StandInActionFactory(ActionScheduler& scheduler, ShadowView& shadow, IPieceSpawner& spawner,
                                           IRandoms& randoms)
    : scheduler(scheduler), shadow(shadow), spawner(spawner), randoms(randoms)
{
}

// The action lives in the scheduler's arena, so nothing here deletes it. Its hooks run later and
// often capture this, so the factory has to outlive the actions it made.
template <typename Action, typename... Args>
Action* StandInActionFactory::Make(std::string_view kind, IBoardEvent* fence, Args&&... args)
{
    if (shadow.IsEnabled()) {
        // Kinds are logged in the order in which actions are created, which need not be the order
        // in which they start, and only while the shadow is enabled.
        Recorded.push_back(kind);
    }
    Action* action = scheduler.Arena().New<Action>(scheduler, fence, shadow, std::forward<Args>(args)...);
    action->Kind = kind;
    return action;
}

// The arguments are copies that end with this call, so an action that needs them later must copy
// them as well.
template <typename Action, typename... Args>
Action* StandInActionFactory::Record(std::string_view kind, IBoardEvent* fence, Args... args)
{
    // The upper end is left out, hence the + 1: a MaxFrames of 6 gives 0 to 6 frames, and 0 always
    // gives 0. Lengths come from durations, not from the randoms that the spawner is given.
    return Make<Action>(kind, fence, durations.Range(0, MaxFrames + 1), args...);
}

// The cell that is reserved and the cell where the piece appears are separate, because a spawned
// piece holds its cell before it is shown in it. This sets WhenStarted, so a hook put there
// earlier would be replaced.
template <typename Action>
Action* StandInActionFactory::ShowPiece(Action* action, ModelPiece* piece, ModelCell* reserved, ModelCell* shownIn)
{
    OnNewPiece(piece);
    // As a plain source, because the piece has no view to wait for yet.
    action->Reserve(reserved, static_cast<IViewActionSource*>(piece));
    if (shadow.IsEnabled()) {
        action->WhenStarted = [this, piece, shownIn] { shadow.Show(piece, shownIn); };
    }
    return action;
}

template <typename Action>
Action* StandInActionFactory::RemovePieces(Action* action, const PieceList& pieces)
{
    action->Reserve(pieces);
    if (shadow.IsEnabled()) {
        // The pieces stay in the shadow until the action ends, so they count as shown while they
        // burst. The list is copied because the caller's may be gone by then. A hook that was
        // already in WhenFinished is replaced.
        action->WhenFinished = [this, pieces] {
            for (const ModelPiece* piece : pieces) {
                shadow.Remove(piece);
            }
        };
    }
    return action;
}

IViewAction* StandInActionFactory::HoldContents(StandInAction<>* action, const CellList& cells)
{
    for (ModelCell* cell : cells) {
        // Takes the piece that the model has in the cell now, at creation, not the one that is
        // there when the action starts.
        action->Reserve(cell, cell->Piece);
    }
    return action;
}

IViewAction* StandInActionFactory::Fly(std::string_view kind, IBoardEvent* fence, SuperBoostFlight flight)
{
    // A flight lasts exactly MaxFrames, without a draw. With HoldFlights it gets the largest int
    // instead, so it stays in the air until it is finished through FlightAction.
    const int frames = HoldFlights ? std::numeric_limits<int>::max() : MaxFrames;
    auto* action = Make<StandInAction<>>(kind, fence, frames);
    action->Reserve(flight.BlockingCells);
    // The blocking cells are given back as soon as the flight starts, so the board beneath can go
    // on while it is under way. They are needed only for the start to wait until they are free.
    action->WhenStarted = [cells = flight.BlockingCells] {
        for (ModelCell* cell : cells) {
            cell->ReleaseFromAction();
        }
    };
    action->WhenFinished = flight.OnFinish;
    // Moved last, because the reservation and both hooks above still read from flight. There is
    // one slot, so a second flight takes the place of the first in Flight and FlightAction.
    Flight = std::move(flight);
    FlightAction = action;
    return action;
}

const ISpawnablePiece* StandInActionFactory::GenerateRandomSpawn()
{
    return spawner.GeneratePiece(randoms);
}

// Fences and timers do not pass through Make, so they never appear in Recorded and get no random
// length.
IFenceAction* StandInActionFactory::CreateFenceAction(IBoardEvent* fence)
{
    return scheduler.CreateFenceAction(fence);
}

IBoardEvent* StandInActionFactory::CreateTimerEvent(IBoardEvent* fence, float seconds)
{
    return scheduler.CreateTimerEvent(fence, seconds);
}

IViewAction* StandInActionFactory::GetBoardAction(IBoardEvent* fence, const std::vector<IViewActionSource*>& targets,
                                                  GetBoardStartDelegate onStartAction)
{
    // The largest int keeps the action from running out by itself; whoever asked for the board
    // decides when it ends.
    auto* action = Make<StandInAction<>>("GetBoard", fence, std::numeric_limits<int>::max())->Reserve(targets);
    action->WhenStarted = [action, onStartAction] {
        // If the delegate answers true, the action holds its targets until the callback is called.
        // If it answers false, the action finishes at once, since otherwise it would hold them for
        // good.
        if (!onStartAction(action, [action] { action->FinishAction(); })) {
            action->FinishAction();
        }
    };
    return action;
}

IFallAction* StandInActionFactory::CreateFallAction(IBoardEvent* fence, const FallParameters& parameters)
{
    // Nothing is reserved here; the piece and the cell it leaves are handed to StandInFall.
    return Record<StandInFall>("Fall", fence, parameters.FallingPiece, parameters.FallingFrom);
}

IViewAction* StandInActionFactory::CreateFillPieceAction(IBoardEvent* fence, const ISpawnablePiece*, ModelPiece* piece,
                                                         ModelCell* at)
{
    return ShowPiece(Record("FillPiece", fence), piece, at, at);
}

ISpawnAction* StandInActionFactory::CreateSpawnPieceAction(IBoardEvent* fence, const ISpawnablePiece*,
                                                           ModelPiece* piece, ModelCell* at, int)
{
    // Shown in no cell, because the piece is still above the spawner, though the cell is reserved
    // for it already. FillPiece differs in that the piece appears right in its cell.
    return ShowPiece(Record<StandInSpawn>("SpawnPiece", fence), piece, at, nullptr);
}

IViewAction* StandInActionFactory::CreateSwapAction(IBoardEvent* fence, ModelCell* swapeeA, ModelCell* swapeeB,
                                                    ModelPiece* pieceA, ModelPiece* pieceB, bool, const IEffectPrefab*,
                                                    const IEffectPrefab*)
{
    auto* action = Record("Swap", fence)->Reserve(swapeeA, swapeeB, pieceA, pieceB);
    // Captured by value, because the parameters are gone when this runs. The order of the two
    // calls does not matter: with a in A and b in B, showing a in B overwrites b there, and
    // showing b in A then leaves B alone, since B no longer lists b. An empty side has a null
    // piece, which Show ignores.
    action->WhenFinished = [=, this] {
        shadow.Show(pieceA, swapeeB);
        shadow.Show(pieceB, swapeeA);
    };
    return action;
}

IViewAction* StandInActionFactory::CreateReparentAction(IBoardEvent* fence, const PieceMoveMap& modelMoveMap)
{
    auto* action = Record("Reparent", fence);
    for (const auto& [cell, piece] : modelMoveMap) {
        action->Reserve(cell, piece);
    }
    // Pieces may trade places in a ring. Show clears a piece's former cell only if that cell still
    // lists it, so a newcomer shown there earlier in the loop is kept.
    action->WhenFinished = [this, modelMoveMap] {
        for (const auto& [cell, piece] : modelMoveMap) {
            shadow.Show(piece, cell);
        }
    };
    return action;
}

IViewAction* StandInActionFactory::CreateScrambleAction(IBoardEvent* fence, const CellList& cells, bool,
                                                        const IEffectPrefab*, ModelCell*)
{
    // The shadow is left as it is; the cells and their pieces are merely held for the duration.
    return HoldContents(Record("Scramble", fence), cells);
}

IViewAction* StandInActionFactory::CreateUpdatePieceDescriptorsAction(IBoardEvent* fence, ModelPiece* piece,
                                                                      const DescriptorList&, const DescriptorSet&,
                                                                      const IEffectPrefab*, bool releaseCellEarly)
{
    // The owner is read at creation and may be null, hence the check below.
    ModelCell* cell = piece->Owner;
    auto* action = Record("UpdatePiece", fence)->Reserve(piece, cell);
    if (cell && releaseCellEarly) {
        // With early release the cell is free from the start of the action, while the piece itself
        // stays reserved.
        action->WhenStarted = [cell] { cell->ReleaseFromAction(); };
    }
    return action;
}

IDamageAction* StandInActionFactory::CreateDeleteGroupAction(IBoardEvent* fence, const CellList& cells,
                                                             const PieceList& pieces, int, const IEffectPrefab*)
{
    return RemovePieces(Record<StandInDamage>("DeleteGroup", fence)->Reserve(cells), pieces);
}

IDamageAction* StandInActionFactory::CreateCombineGroupAction(IBoardEvent* fence, const CellList& cells,
                                                              const PieceList& pieces, ModelCell* toCell)
{
    // The target cell is reserved along with the group's own cells, so nothing else uses it before
    // the pieces have come together.
    return RemovePieces(Record<StandInDamage>("CombineGroup", fence)->Reserve(cells, toCell), pieces);
}

IDamageAction* StandInActionFactory::CreateGemDetonationAction(IBoardEvent* fence, const GemDetonation& detonation,
                                                               const PieceList& spokes)
{
    auto* action = Record<StandInDamage>("GemDetonation", fence)->Reserve(detonation.Cells);
    PieceList pieces = spokes;
    // Without a detonator only the spokes are removed, and the centre is reserved only if it is
    // among the detonation's cells.
    if (detonation.Detonator) {
        pieces.push_back(detonation.Detonator);
        action->Reserve(detonation.Center);
    }
    return RemovePieces(action, pieces);
}

IDamageAction* StandInActionFactory::CreateSwapDetonationAction(IBoardEvent* fence, const IAutoSwapMatch* swapAutoMatch,
                                                                const PieceList& destroyedPieces, const PieceList&,
                                                                const PieceList&)
{
    // The two swapped pieces go as well, so five destroyed pieces make seven removals. A piece
    // that is listed twice does no harm in the shadow, where the second Remove finds nothing.
    PieceList pieces = destroyedPieces;
    pieces.push_back(swapAutoMatch->SwappedPiece());
    pieces.push_back(swapAutoMatch->PartnerPiece());
    auto* action = Record<StandInDamage>("SwapDetonation", fence);
    return RemovePieces(action->Reserve(swapAutoMatch->CellA(), swapAutoMatch->CellB()), pieces);
}

IViewAction* StandInActionFactory::CreateExplosionAction(IBoardEvent* fence, const CellList& cells,
                                                         const IEffectPrefab*, float)
{
    return Record("Explosion", fence)->Reserve(cells);
}

IViewAction* StandInActionFactory::FillFixtureAction(IBoardEvent* fence, const ISpawnableFixture*,
                                                     ModelFixture* fixture, ModelCell* at)
{
    return Record("FillFixture", fence)->Reserve(at, fixture);
}

IViewAction* StandInActionFactory::CreateUpdateFixtureDescriptorsAction(IBoardEvent* fence, ModelFixture* fixture,
                                                                        const DescriptorSet&, const IEffectPrefab*)
{
    return Record("UpdateFixture", fence)->Reserve(fixture);
}

IViewAction* StandInActionFactory::CreateDamageFixturesAction(IBoardEvent* fence, const FixtureList& damagedFixtures,
                                                              const FixtureList& destroyedFixtures)
{
    auto* action = Record("DamageFixtures", fence)->Reserve(damagedFixtures, destroyedFixtures);
    // Damaged fixtures are only held, while destroyed ones are retired once the action ends.
    // ShadowView has no way to take a retirement back.
    action->WhenFinished = [this, destroyedFixtures] {
        for (const ModelFixture* fixture : destroyedFixtures) {
            shadow.Retire(fixture);
        }
    };
    return action;
}

IViewAction* StandInActionFactory::CreateLightRocketAction(IBoardEvent* fence, ModelFixture* rocket,
                                                           ModelCell* explosionCell, const PieceList& verticalPieces,
                                                           const PieceList& explosionPieces,
                                                           const FixtureList& explosionFixtures)
{
    PieceList pieces = verticalPieces;
    pieces.insert(pieces.end(), explosionPieces.begin(), explosionPieces.end());
    // Both groups of pieces leave the shadow together at the end. The explosion's fixtures are
    // reserved but not retired here.
    return RemovePieces(Record("LightRocket", fence)->Reserve(rocket, explosionCell, explosionFixtures), pieces);
}

IViewAction* StandInActionFactory::CreateFireCannonAction(IBoardEvent* fence, ModelCell* cannonCell,
                                                          ModelFixture* cannon, ModelPiece* pieceToFire,
                                                          const std::vector<CannonRecord>* cannonRecords,
                                                          const IEffectPrefab*)
{
    // Made without a drawn length: the shot is given its records in place of a frame count. The
    // pointer is dereferenced, so it must not be null.
    auto* shot = Make<StandInShot>("FireCannon", fence, pieceToFire, *cannonRecords);
    return shot->Reserve(cannon, cannonCell, pieceToFire);
}

IViewAction* StandInActionFactory::SetAccordionState(IBoardEvent* fence, ModelFixture* accordion, bool)
{
    return Record("SetAccordionState", fence)->Reserve(accordion);
}

IViewAction* StandInActionFactory::CreateButtercupCapturePieceAction(IBoardEvent* fence, ModelCell* buttercupLocation,
                                                                     CaptureDirection captureDirection)
{
    // The captured cell is worked out from the buttercup's cell and the direction, and both are
    // held, so the prey's cell is not used by other work meanwhile.
    ModelCell* prey = CaptureDirectionToModelCell(*buttercupLocation, captureDirection);
    return Record("ButtercupCapture", fence)->Reserve(buttercupLocation, prey);
}

IViewAction* StandInActionFactory::CreateCloseButtercupAction(IBoardEvent* fence, ModelCell* buttercupLocation)
{
    return Record("CloseButtercup", fence)->Reserve(buttercupLocation);
}

IViewAction* StandInActionFactory::CreateCellsAction(IBoardEvent* fence, const std::vector<CellAndPosition>& cells,
                                                     ModelCell*)
{
    auto* action = Record("CreateCells", fence);
    for (const CellAndPosition& entry : cells) {
        action->Reserve(entry.Cell);
    }
    return action;
}

IViewAction* StandInActionFactory::DestroyCellsAction(IBoardEvent* fence,
                                                      const std::vector<CellAndPieceAndFixture>& cells, ModelCell*)
{
    auto* action = Record("DestroyCells", fence);
    for (const CellAndPieceAndFixture& entry : cells) {
        action->Reserve(entry.Cell, entry.Piece, entry.Fixture);
    }
    // Until the action ends, the pieces and fixtures still count as shown, as they would on a view
    // that fades them out. The entries are copied so that they are still there by then.
    action->WhenFinished = [this, cells] {
        for (const CellAndPieceAndFixture& entry : cells) {
            shadow.Retire(entry.Fixture);
            shadow.Remove(entry.Piece);
        }
    };
    return action;
}

IViewAction* StandInActionFactory::SwapCellsAction(IBoardEvent* fence, const CellMoveMap& targets)
{
    auto* action = Record("SwapCells", fence);
    // The moving cells are reserved, not their destinations, so a destination is held only if it
    // moves too.
    for (const auto& [cell, destination] : targets) {
        action->Reserve(cell);
    }
    // The board is taken from the first cell, so targets must not be empty. It is told only at the
    // end, with this action as the cause, that the connections between cells have to be worked out
    // again.
    action->WhenFinished = [action, board = targets.front().first->Board] { board->DirtyConnectivity(action); };
    return action;
}

IViewAction* StandInActionFactory::CreateShuffleAction(IBoardEvent* fence,
                                                       const std::vector<ShuffleNodeCollection*>& shuffleCollections)
{
    auto* action = Record("Shuffle", fence);
    for (const ShuffleNodeCollection* lane : shuffleCollections) {
        // All lanes that shuffle together share one action, so their cells are held for the same
        // time.
        action->Reserve(lane->AttachedCells());
    }
    return action;
}

IViewAction* StandInActionFactory::CreateReverseShuffleDirectionAction(IBoardEvent* fence,
                                                                       ShuffleNodeCollection* shuffleGroup)
{
    return Record("ReverseShuffle", fence)->Reserve(shuffleGroup->AttachedCells());
}

IViewAction* StandInActionFactory::CreateAnchorGroupAction(IBoardEvent* fence, const AnchorGroupParameters& parameters)
{
    return Record("AnchorGroup", fence)->Reserve(parameters.CellCollection->ActiveCells());
}

IViewAction* StandInActionFactory::CreateTimeMachineAction(IBoardEvent* fence, const IEffectPrefab*,
                                                           const CellList& cells)
{
    return HoldContents(Record("TimeMachine", fence), cells);
}

IViewAction* StandInActionFactory::CreateButterflyMagnetAction(IBoardEvent* fence, float)
{
    // Reserves nothing, so it delays other work only where that work waits for the action itself.
    return Record("ButterflyMagnet", fence);
}

IViewAction* StandInActionFactory::CreateApplyEffectAction(IBoardEvent* fence, ModelCell* blockingCell,
                                                           const IEffectPrefab*, ChainEvent* chain, float)
{
    auto* action = Record("ApplyEffect", fence)->Reserve(blockingCell);
    // The chain is optional; when there is one, it is tied to this action.
    if (chain) {
        chain->ChainTo(action);
    }
    return action;
}

// This and the four below differ only in the kind they record. What the flight does on landing
// travels in its OnFinish, which Fly attaches to the action.
IViewAction* StandInActionFactory::CreateBlazingSteedAction(IBoardEvent* fence, SuperBoostFlight flight)
{
    return Fly("BlazingSteed", fence, std::move(flight));
}

IViewAction* StandInActionFactory::CreateStarwhalAction(IBoardEvent* fence, SuperBoostFlight flight)
{
    return Fly("Starwhal", fence, std::move(flight));
}

IViewAction* StandInActionFactory::CreateRainDeerAction(IBoardEvent* fence, SuperBoostFlight flight)
{
    return Fly("RainDeer", fence, std::move(flight));
}

IViewAction* StandInActionFactory::CreateWildBullAction(IBoardEvent* fence, SuperBoostFlight flight)
{
    return Fly("WildBull", fence, std::move(flight));
}

IViewAction* StandInActionFactory::CreatePhoenixAction(IBoardEvent* fence, SuperBoostFlight flight)
{
    return Fly("Phoenix", fence, std::move(flight));
}

} // namespace Testing
