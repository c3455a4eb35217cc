#pragma once

#include "board/model/ICellCollection.h"
#include "board/model/ModelFwd.h"
#include "board/model/commands/IModelTransition.h"
#include "board/model/game/LastHurrahState.h"
#include "engine/core/Event.h"

#include <cstdint>

namespace Tessarine::Model {

class IFixturePostMoveProcessors;

/// Rules that cost time on every move and are therefore only switched on by the elements that need them.
enum class GameplayFeature : std::uint32_t {
    PieceProcessor = 1,
    FixtureProcessor = 2,
    Butterflies = 4,
    Moustaches = 8,
    Raindeers = 16,
    Alchemy = 32,
    NextFeature = 64,
};

/// The switch for those rules.
class IGameplayFeatures {
public:
    virtual ~IGameplayFeatures() = default;

    virtual void UseFeature(GameplayFeature feature) = 0;
};

/// The board as commands, transitions and processors see it. Wherever an operation takes a `why`, that is the
/// event at which the change shows.
class IModelBoard {
public:
    virtual ~IModelBoard() = default;

    // Collaborators.
    virtual Arena& GetArena() const = 0;
    virtual IBoardHost& Host() const = 0;
    virtual IViewActionFactory& GetActionFactory() const = 0;
    virtual IViewBlingActionFactory& BlingActionFactory() const = 0;
    virtual const IEffectFactory& EffectFactory() const = 0;
    virtual IMatchMaker& GetMatchMaker() const = 0;
    virtual const IMatchCheckerFactory& GetMatchCheckerFactory() const = 0;
    virtual const ISwapEvaluator& GetSwapEvaluator() const = 0;
    virtual const IMatchScorer& GetMatchScorer() const = 0;
    virtual const IFixturePostMoveProcessors& GetFixturePostMoveProcessors() const = 0;
    virtual IRandoms& Randoms() const = 0;
    /// Null unless the board has alchemy cells.
    virtual IDamagePostProcessor* DamagePostProcessor() const = 0;
    virtual const ICellCollection& CellCollection() const = 0;
    virtual IGameplayFeatures& Features() = 0;

    // The three queues. Nothing is checked here: a command asks its own `IsAccepted` before it calls them.
    virtual void AddCommand(ICommand* command) = 0;
    virtual void AddIdleCommand(ICommand* command) = 0;
    virtual void AddImmediateCommand(ICommand* command) = 0;
    virtual bool SwapCommandQueued(ModelCell* cellA, ModelCell* cellB, bool rejectIfNoMatch,
                                   OnSwapResultDelegate handler) = 0;
    virtual int GetLockCount() const = 0;
    virtual bool CellIsBusy(const ModelCell* cell) const = 0;

    // Cells.
    virtual void AttachCell(ModelCell* cell) = 0;
    virtual void DetachCell(ModelCell* cell) = 0;
    virtual void AttachPortalDestination(ModelCell* cell) = 0;
    virtual void MarkHavingDisabledPortals() = 0;
    virtual void DirtyConnectivity(IBoardEvent* why) = 0;
    virtual void UpdateConnectivity() = 0;
    /// Dirty cells are searched for matches and for moves; cleared and filled ones for moves only.
    virtual void SubmitDirtyCell(ModelCell* cell) = 0;
    virtual void SubmitDirtyCells(CellSpan cells) = 0;
    virtual void SubmitClearedCells(CellSpan cells) = 0;
    virtual void SubmitFilledCells(CellSpan cells) = 0;

    // Pieces and fixtures.
    /// Builds a piece, without placing it. A promotion may replace `spawnable`; the caller goes on with the new one.
    virtual ModelPiece* CreatePiece(const ISpawnablePiece*& spawnable) = 0;
    virtual void DestroyPieceInCell(ModelCell* cell, IBoardEvent* why) = 0;
    virtual void DestroyFixtureInCell(ModelCell* cell, IBoardEvent* why) = 0;
    /// Reports descriptors that a piece has lost while it stays on the board.
    virtual void DestroyPieceDescriptors(ModelCell* location, const DescriptorSet& descriptors, ModelPiece* piece,
                                         IBoardEvent* why) = 0;
    virtual void PieceHasDirtyDescriptors(ModelCell* cell, IBoardEvent* why) = 0;
    virtual void FixtureHasDirtyDescriptors(ModelCell* cell, IBoardEvent* why) = 0;
    virtual FixtureList TakeFixtureCensus(const Descriptor* withDescriptor) const = 0;
    virtual PieceList TakePieceCensus(const Descriptor* withDescriptor) const = 0;

    // Conveyor lanes.
    /// Ascending; empty on a board without lanes.
    virtual std::vector<int> GetAllShuffleMovementLayers() const = 0;
    virtual const std::vector<ShuffleNodeCollection*>& GetShuffleGroups(int movementLayer) = 0;
    virtual CellList GetShuffleGroupsCells(int movementLayer) = 0;

    // Moves and the cascade.
    virtual void NotifyMoveComplete() = 0;
    virtual int LastMoveSubmitted() const = 0;
    /// The number that new pieces are stamped with, so that they sit out the move in which they appear.
    int MoveStamp() const { return LastMoveSubmitted(); }
    virtual int GetFrameNumber() const = 0;
    virtual void SetFrameNumber(int frame) = 0;
    virtual void UpdateSwap(ModelCell* a, ModelCell* b) = 0;
    /// Runs the per-move work of the last move once more.
    virtual void AdvanceTime() = 0;
    virtual void PauseCascadeImmediate() = 0;
    /// Gates the cascade's commands and post-drop work until `blocker` has finished.
    virtual void BlockCascadeProgression(IBoardEvent* blocker) = 0;
    /// Null until the cascade has been blocked.
    virtual IFenceAction* CascadeBlocker() const = 0;
    /// An event that finishes once `gate` and all view work now on the cells have.
    virtual IBoardEvent* GetEntireBoardFence(IBoardEvent* gate) = 0;
    virtual void NotifyScrambleFailed(IBoardEvent* why) = 0;

    // Score and the end of the level.
    virtual void ScoreGameplayPoints(IBoardEvent* fence, const CellList& contributingCells, int points) = 0;
    virtual void GameOverSoNoMoreDestructionBonuses() = 0;
    /// Takes back what a loss has done to the board, when the player goes on.
    virtual void ResumeAfterLoss() = 0;
    /// The finale of a won level: blows up everything that is left, then pauses the board.
    virtual void DoASlamDunk(IBoardEvent* gate) = 0;

    /// Set by a boost: a falling plain gem whose colour is in here gets a moustache.
    std::vector<std::pair<const Descriptor*, const Descriptor*>> DropAppendDescriptors;
    bool ButterfliesCanEscape = true;
    LastHurrahState LastHurrah;

    Engine::Event<ModelFixture*, ModelCell*, IBoardEvent*> OnFixtureDestroyed;
    Engine::Event<ModelFixture*, IBoardEvent*> OnFixtureDescriptorDirty;
    Engine::Event<ModelPiece*, ModelCell*, IBoardEvent*> OnPieceDestroyed;
    Engine::Event<ModelPiece*, IBoardEvent*> OnPieceDescriptorDirty;
    Engine::Event<> OnNoMovesRemaining;
    Engine::Event<IBoardEvent*> OnScrambleFailed;
    Engine::Event<> OnPostPlayerMove;
    /// (idled, match searches that found something since the board was last idle)
    Engine::Event<bool, int> OnIdle;
    Engine::Event<ModelCell*, const DescriptorSet&, ModelPiece*, IBoardEvent*> OnDestroyPieceDescriptors;
    /// (fence, contributing cells, points, style)
    Engine::Event<IBoardEvent*, const CellList&, int, ScoreStyle> OnScoreGameplayPoints;
};

} // namespace Tessarine::Model
