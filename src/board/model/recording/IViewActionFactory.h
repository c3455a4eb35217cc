#pragma once

#include "board/model/ModelFwd.h"
#include "board/model/recording/ActionRecords.h"
#include "board/model/recording/GetBoardDelegates.h"
#include "board/model/scheduling/IViewAction.h"

#include <vector>

namespace Tessarine {

/// How the model records its visible work.
///
/// Each operation makes one action behind the given fence (null: no wait), queues it with the scheduler and reserves
/// the cells, pieces and fixtures that it will animate. An action copies the lists and sets it needs. Effects may be
/// null.
class IViewActionFactory {
protected:
    using ModelCell = Model::ModelCell;
    using ModelPiece = Model::ModelPiece;
    using ModelFixture = Model::ModelFixture;
    using CellList = Model::CellList;
    using PieceList = Model::PieceList;
    using FixtureList = Model::FixtureList;

public:
    virtual ~IViewActionFactory() = default;

    /// Draws a template from the level's default spawner with the board's random source. Records nothing.
    virtual const Model::ISpawnablePiece* GenerateRandomSpawn() = 0;

    // Waiting.
    virtual IFenceAction* CreateFenceAction(IBoardEvent* fence) = 0;
    virtual IBoardEvent* CreateTimerEvent(IBoardEvent* fence, float seconds) = 0;
    virtual IViewAction* GetBoardAction(IBoardEvent* fence, const std::vector<IViewActionSource*>& targets,
                                        GetBoardStartDelegate onStartAction) = 0;

    // Pieces arriving and moving.
    virtual IFallAction* CreateFallAction(IBoardEvent* fence,
                                          const Model::GameElementParameters::FallParameters& parameters) = 0;
    virtual IViewAction* CreateFillPieceAction(IBoardEvent* fence, const Model::ISpawnablePiece* spawn,
                                               ModelPiece* piece, ModelCell* at) = 0;
    virtual ISpawnAction* CreateSpawnPieceAction(IBoardEvent* fence, const Model::ISpawnablePiece* spawn,
                                                 ModelPiece* piece, ModelCell* at, int spawnStack) = 0;
    /// One of the two pieces may be null.
    virtual IViewAction* CreateSwapAction(IBoardEvent* fence, ModelCell* swapeeA, ModelCell* swapeeB,
                                          ModelPiece* pieceA, ModelPiece* pieceB, bool invisibleSwap,
                                          const IEffectPrefab* pieceAEffect, const IEffectPrefab* pieceBEffect) = 0;
    virtual IViewAction* CreateReparentAction(IBoardEvent* fence, const PieceMoveMap& modelMoveMap) = 0;
    virtual IViewAction* CreateScrambleAction(IBoardEvent* fence, const CellList& cells, bool playerInvoked,
                                              const IEffectPrefab* effectPrefab, ModelCell* centerCell) = 0;

    // Pieces changing and leaving.
    virtual IViewAction* CreateUpdatePieceDescriptorsAction(IBoardEvent* fence, ModelPiece* piece,
                                                            const DescriptorList& newMatchDescriptors,
                                                            const DescriptorSet& newDescriptors,
                                                            const IEffectPrefab* effectPrefab,
                                                            bool releaseCellEarly) = 0;
    virtual IDamageAction* CreateDeleteGroupAction(IBoardEvent* fence, const CellList& cells, const PieceList& pieces,
                                                   int cascadeNumber, const IEffectPrefab* effectPrefab) = 0;
    virtual IDamageAction* CreateCombineGroupAction(IBoardEvent* fence, const CellList& cells, const PieceList& pieces,
                                                    ModelCell* toCell) = 0;
    virtual IDamageAction* CreateGemDetonationAction(IBoardEvent* fence, const GemDetonation& detonation,
                                                     const PieceList& spokes) = 0;
    virtual IDamageAction* CreateSwapDetonationAction(IBoardEvent* fence, const Model::IAutoSwapMatch* swapAutoMatch,
                                                      const PieceList& destroyedPieces,
                                                      const PieceList& indestructiblePieces,
                                                      const PieceList& childDetonations) = 0;
    virtual IViewAction* CreateExplosionAction(IBoardEvent* fence, const CellList& cells,
                                               const IEffectPrefab* effectPrefab, float delay) = 0;

    // Fixtures.
    virtual IViewAction* FillFixtureAction(IBoardEvent* fence, const Model::ISpawnableFixture* spawn,
                                           ModelFixture* fixture, ModelCell* at) = 0;
    virtual IViewAction* CreateUpdateFixtureDescriptorsAction(IBoardEvent* fence, ModelFixture* fixture,
                                                              const DescriptorSet& newDescriptors,
                                                              const IEffectPrefab* effectPrefab) = 0;
    virtual IViewAction* CreateDamageFixturesAction(IBoardEvent* fence, const FixtureList& damagedFixtures,
                                                    const FixtureList& destroyedFixtures) = 0;
    virtual IViewAction* CreateLightRocketAction(IBoardEvent* fence, ModelFixture* rocket, ModelCell* explosionCell,
                                                 const PieceList& verticalPieces, const PieceList& explosionPieces,
                                                 const FixtureList& explosionFixtures) = 0;
    /// The model fills `cannonRecords` after this call, and reserves their cells and pieces for the action itself. The
    /// list lives as long as the level: keep the pointer, and read it when the action is asked whether it is ready.
    virtual IViewAction* CreateFireCannonAction(IBoardEvent* fence, ModelCell* cannonCell, ModelFixture* cannon,
                                                ModelPiece* pieceToFire, const std::vector<CannonRecord>* cannonRecords,
                                                const IEffectPrefab* projectileEffect) = 0;
    virtual IViewAction* SetAccordionState(IBoardEvent* fence, ModelFixture* accordion, bool stateExpanded) = 0;
    virtual IViewAction* CreateButtercupCapturePieceAction(IBoardEvent* fence, ModelCell* buttercupLocation,
                                                           CaptureDirection captureDirection) = 0;
    virtual IViewAction* CreateCloseButtercupAction(IBoardEvent* fence, ModelCell* buttercupLocation) = 0;

    // Cells.
    virtual IViewAction* CreateCellsAction(IBoardEvent* fence, const std::vector<CellAndPosition>& cells,
                                           ModelCell* parent) = 0;
    /// The views of the cells go. A blast of the same step or a conveyor can still name such a cell, and must not wait
    /// for its view.
    virtual IViewAction* DestroyCellsAction(IBoardEvent* fence, const std::vector<CellAndPieceAndFixture>& cells,
                                            ModelCell* parent) = 0;
    /// When it finishes, the action marks the board's connectivity dirty.
    virtual IViewAction* SwapCellsAction(IBoardEvent* fence, const CellMoveMap& targets) = 0;
    virtual IViewAction* CreateShuffleAction(IBoardEvent* fence,
                                             const std::vector<Model::ShuffleNodeCollection*>& shuffleCollections) = 0;
    virtual IViewAction* CreateReverseShuffleDirectionAction(IBoardEvent* fence,
                                                             Model::ShuffleNodeCollection* shuffleGroup) = 0;
    virtual IViewAction*
    CreateAnchorGroupAction(IBoardEvent* fence,
                            const Model::GameElementParameters::AnchorGroupParameters& parameters) = 0;

    // Boosts.
    virtual IViewAction* CreateTimeMachineAction(IBoardEvent* fence, const IEffectPrefab* effectPrefab,
                                                 const CellList& cells) = 0;
    virtual IViewAction* CreateButterflyMagnetAction(IBoardEvent* fence, float time) = 0;
    /// A `chain`, when there is one, must get chained: to the visual moment of the effect, or else to the action.
    virtual IViewAction* CreateApplyEffectAction(IBoardEvent* fence, ModelCell* blockingCell,
                                                 const IEffectPrefab* effectPrefab, ChainEvent* chain, float delay) = 0;
    virtual IViewAction* CreateBlazingSteedAction(IBoardEvent* fence, SuperBoostFlight flight) = 0;
    virtual IViewAction* CreateStarwhalAction(IBoardEvent* fence, SuperBoostFlight flight) = 0;
    virtual IViewAction* CreateRainDeerAction(IBoardEvent* fence, SuperBoostFlight flight) = 0;
    virtual IViewAction* CreateWildBullAction(IBoardEvent* fence, SuperBoostFlight flight) = 0;
    virtual IViewAction* CreatePhoenixAction(IBoardEvent* fence, SuperBoostFlight flight) = 0;
};

} // namespace Tessarine
