/*
 * Declares the view's side of the action factory that the model records through. The model calls
 * the interface and gets back interface pointers, so the concrete action classes are known only to
 * the source file. Nearly every method takes a fence first, which ties the new work to a board
 * event. Since making an action also queues it, a call has its effect even if the result is
 * ignored, and calls should be made in the order in which the work is meant to be recorded.
 */
#pragma once

#include "board/model/recording/IViewActionFactory.h"
#include "board/view/ViewFwd.h"

namespace Tessarine::View {

/// Turns the work that the model records into the actions that show it. It decides nothing itself.
class ViewActionFactory final : public IViewActionFactory {
public:
    // Only binds the two references and makes no actions. Both the board and the spawner must
    // outlive the factory.
    ViewActionFactory(ViewBoard& board, Model::IPieceSpawner& defaultSpawner)
        : board(board), defaultSpawner(defaultSpawner)
    {
    }

    // The one method without a fence. It queues nothing, and its result has the type that the fill
    // and spawn methods below take as their spawn.
    const Model::ISpawnablePiece* GenerateRandomSpawn() override;
    IFenceAction* CreateFenceAction(IBoardEvent* fence) override;
    // Returns an event and not an action, so the caller can use it as the fence of what should
    // follow the wait.
    IBoardEvent* CreateTimerEvent(IBoardEvent* fence, float seconds) override;
    // The delegate is taken by value, so a caller that is done with its own can move it in.
    IViewAction* GetBoardAction(IBoardEvent* fence, const std::vector<IViewActionSource*>& targets,
                                GetBoardStartDelegate onStartAction) override;
    // Returns the narrower fall interface, which lets the caller keep working with the fall after
    // it was made.
    IFallAction* CreateFallAction(IBoardEvent* fence,
                                  const Model::GameElementParameters::FallParameters& parameters) override;
    IViewAction* CreateFillPieceAction(IBoardEvent* fence, const Model::ISpawnablePiece* spawn, ModelPiece* piece,
                                       ModelCell* at) override;
    // For a plain fill use CreateFillPieceAction. This one also needs a stack number and gives
    // back the spawn interface.
    ISpawnAction* CreateSpawnPieceAction(IBoardEvent* fence, const Model::ISpawnablePiece* spawn, ModelPiece* piece,
                                         ModelCell* at, int spawnStack) override;
    // Cells, pieces and effects each come as a pair with A first. Keep A and B in step across all
    // three pairs, or a piece is shown with the other's cell or effect.
    IViewAction* CreateSwapAction(IBoardEvent* fence, ModelCell* swapeeA, ModelCell* swapeeB, ModelPiece* pieceA,
                                  ModelPiece* pieceB, bool invisibleSwap, const IEffectPrefab* pieceAEffect,
                                  const IEffectPrefab* pieceBEffect) override;
    IViewAction* CreateReparentAction(IBoardEvent* fence, const PieceMoveMap& modelMoveMap) override;
    // The effect and the centre cell are pointers and are handed on without a check.
    IViewAction* CreateScrambleAction(IBoardEvent* fence, const CellList& cells, bool playerInvoked,
                                      const IEffectPrefab* effectPrefab, ModelCell* centerCell) override;
    IViewAction* CreateUpdatePieceDescriptorsAction(IBoardEvent* fence, ModelPiece* piece,
                                                    const DescriptorList& newMatchDescriptors,
                                                    const DescriptorSet& newDescriptors,
                                                    const IEffectPrefab* effectPrefab, bool releaseCellEarly) override;
    // This and the next three methods return an IDamageAction, so the caller can treat deletion,
    // combination and both kinds of detonation alike.
    IDamageAction* CreateDeleteGroupAction(IBoardEvent* fence, const CellList& cells, const PieceList& pieces,
                                           int cascadeNumber, const IEffectPrefab* effectPrefab) override;
    IDamageAction* CreateCombineGroupAction(IBoardEvent* fence, const CellList& cells, const PieceList& pieces,
                                            ModelCell* toCell) override;
    // The detonation is passed by reference, so there is always one, while the list of spokes may
    // be empty.
    IDamageAction* CreateGemDetonationAction(IBoardEvent* fence, const GemDetonation& detonation,
                                             const PieceList& spokes) override;
    // The match must not be null, although it is a pointer. The three lists that follow have the
    // same type, so check their order at each call.
    IDamageAction* CreateSwapDetonationAction(IBoardEvent* fence, const Model::IAutoSwapMatch* swapAutoMatch,
                                              const PieceList& destroyedPieces, const PieceList& indestructiblePieces,
                                              const PieceList& childDetonations) override;
    IViewAction* CreateExplosionAction(IBoardEvent* fence, const CellList& cells, const IEffectPrefab* effectPrefab,
                                       float delay) override;
    // Like a few others, this lacks the Create prefix. The names are fixed by the interface that
    // they override.
    IViewAction* FillFixtureAction(IBoardEvent* fence, const Model::ISpawnableFixture* spawn, ModelFixture* fixture,
                                   ModelCell* at) override;
    IViewAction* CreateUpdateFixtureDescriptorsAction(IBoardEvent* fence, ModelFixture* fixture,
                                                      const DescriptorSet& newDescriptors,
                                                      const IEffectPrefab* effectPrefab) override;
    // A single action takes both lists, so damage and destruction from one hit stay behind the
    // same fence.
    IViewAction* CreateDamageFixturesAction(IBoardEvent* fence, const FixtureList& damagedFixtures,
                                            const FixtureList& destroyedFixtures) override;
    // Pieces come in two lists, vertical and explosion, with the explosion's fixtures last.
    IViewAction* CreateLightRocketAction(IBoardEvent* fence, ModelFixture* rocket, ModelCell* explosionCell,
                                         const PieceList& verticalPieces, const PieceList& explosionPieces,
                                         const FixtureList& explosionFixtures) override;
    // The records must point to a vector, which may be empty. A null pointer is not a way to say
    // that there are none.
    IViewAction* CreateFireCannonAction(IBoardEvent* fence, ModelCell* cannonCell, ModelFixture* cannon,
                                        ModelPiece* pieceToFire, const std::vector<CannonRecord>* cannonRecords,
                                        const IEffectPrefab* projectileEffect) override;
    IViewAction* SetAccordionState(IBoardEvent* fence, ModelFixture* accordion, bool stateExpanded) override;
    IViewAction* CreateButtercupCapturePieceAction(IBoardEvent* fence, ModelCell* buttercupLocation,
                                                   CaptureDirection captureDirection) override;
    IViewAction* CreateCloseButtercupAction(IBoardEvent* fence, ModelCell* buttercupLocation) override;
    // The positions travel inside the entries, and one parent cell applies to the whole list.
    IViewAction* CreateCellsAction(IBoardEvent* fence, const std::vector<CellAndPosition>& cells,
                                   ModelCell* parent) override;
    IViewAction* DestroyCellsAction(IBoardEvent* fence, const std::vector<CellAndPieceAndFixture>& cells,
                                    ModelCell* parent) override;
    // The moves come as a map, so a cell used as a key has one target at most, unlike in a list of
    // pairs.
    IViewAction* SwapCellsAction(IBoardEvent* fence, const CellMoveMap& targets) override;
    IViewAction* CreateShuffleAction(IBoardEvent* fence,
                                     const std::vector<Model::ShuffleNodeCollection*>& shuffleCollections) override;
    IViewAction* CreateReverseShuffleDirectionAction(IBoardEvent* fence,
                                                     Model::ShuffleNodeCollection* shuffleGroup) override;
    IViewAction*
    CreateAnchorGroupAction(IBoardEvent* fence,
                            const Model::GameElementParameters::AnchorGroupParameters& parameters) override;
    IViewAction* CreateTimeMachineAction(IBoardEvent* fence, const IEffectPrefab* effectPrefab,
                                         const CellList& cells) override;
    IViewAction* CreateButterflyMagnetAction(IBoardEvent* fence, float time) override;
    // Takes both a fence and a delay, which are passed on separately.
    IViewAction* CreateApplyEffectAction(IBoardEvent* fence, ModelCell* blockingCell, const IEffectPrefab* effectPrefab,
                                         ChainEvent* chain, float delay) override;
    // This and the four methods after it take the flight by value and build the same kind of
    // action from it. Pass a temporary or a moved flight to save a copy.
    IViewAction* CreateBlazingSteedAction(IBoardEvent* fence, SuperBoostFlight flight) override;
    IViewAction* CreateStarwhalAction(IBoardEvent* fence, SuperBoostFlight flight) override;
    IViewAction* CreateRainDeerAction(IBoardEvent* fence, SuperBoostFlight flight) override;
    IViewAction* CreateWildBullAction(IBoardEvent* fence, SuperBoostFlight flight) override;
    IViewAction* CreatePhoenixAction(IBoardEvent* fence, SuperBoostFlight flight) override;

private:
    /// Making an action is what queues it.
    template <class Action, class... Arguments>
    Action* Record(Arguments&&... arguments);

    // A reference can't be bound again, so a factory serves one board for its whole life, and
    // another board needs a factory of its own.
    ViewBoard& board;
    // Used only for random spawns. Pieces with a chosen spawn get it from the caller.
    Model::IPieceSpawner& defaultSpawner;
};

} // namespace Tessarine::View
