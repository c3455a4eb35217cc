#pragma once

#include "board/model/CascadeContext.h"
#include "board/model/IModelBoard.h"
#include "board/model/commands/PowerUpRatio.h"
#include "board/model/matching/BoardMatch.h"
#include "board/model/recording/GetBoardDelegates.h"

#include <array>
#include <map>
#include <memory>

namespace Tessarine::Model {

class IBoardPostMoveProcessor;
class ILuckModel;

/// What a board works with. All of it outlives the board.
struct BoardCollaborators {
    Arena& Memory;
    IBoardHost& Host;
    IViewActionFactory& ActionFactory;
    IViewBlingActionFactory& BlingActionFactory;
    const ISwapEvaluator& SwapEvaluator;
    const IMatchScorer& MatchScorer;
    IMatchMaker& MatchMaker;
    const IMatchCheckerFactory& MatchCheckerFactory;
    const IEffectFactory& EffectFactory;
    ISequencer& SpawnSequencer;
    /// May be null.
    ISequencer* SpawnInjector;
    IMoveFinder& MoveFinder;
    IRandoms& Randoms;
    const ILuckModel& LuckModel;
    IMoveChooser& MoveChooser;
};

/// The board of one level: its cells, its three command queues and the cascade cycle that serves them.
///
/// The model changes at once, a step of the cycle each frame; what the player sees is recorded for the view to play.
/// The container is in ModelBoard.cpp, the cycle in ModelBoardCascade.cpp, the entry points in ModelBoardCommands.cpp.
class ModelBoard final : public IModelBoard, public ICellCollection, public IGameplayFeatures, public Engine::Tracked {
public:
    /// Asked before any board builds a piece during play: the kind of piece to build instead, or the same one.
    static Engine::Query<const ISpawnablePiece*, const ISpawnablePiece*>& OnBeginCreatePiece();

    explicit ModelBoard(const BoardCollaborators& collaborators);
    ModelBoard(const ModelBoard&) = delete;
    ModelBoard& operator=(const ModelBoard&) = delete;
    ~ModelBoard() override;

    /// The two factories are built around the board and register themselves, before anything is played.
    void SetTransitionFactory(ITransitionFactory* factory);
    void SetCommandFactory(ICommandFactory* factory) { commandFactory = factory; }
    /// Empties the cells and the queues. The board is not used afterwards.
    void Destroy();

    // The structures of a level, which live in its arena.
    void AttachPiecePlacer(ModelPiecePlacer* placer) { piecePlacers.push_back(placer); }
    void AttachShuffleGroup(ShuffleNodeCollection* lane, int movementLayer);
    void AttachDragCellGroup(CloudNodeCollection* group) { dragCellGroups.push_back(group); }
    void AttachDragCellAnchor(CloudNodeAnchor* anchor) { dragCellAnchors.push_back(anchor); }
    const std::vector<CloudNodeCollection*>& DragCellGroups() const { return dragCellGroups; }
    const std::vector<CloudNodeAnchor*>& DragCellAnchors() const { return dragCellAnchors; }

    /// One frame: serves the immediate queue and runs one step of the cycle, or a whole last hurrah.
    void Update();
    /// The board has settled. The view may still be playing.
    bool IsIdled() const { return isIdled; }
    /// Some queue holds a command.
    bool HasPendingCommands() const;
    /// Idle, and nothing is under way that would end that.
    bool IsAtRest() const;
    /// Has the next settled pass raise `OnIdle`, even if the board never stopped being idle.
    void RequestIdleReport() { idleReportRequested = true; }
    /// Matches that are found from now on go off, and count, only after this has been seen.
    void HoldMatchesUntil(IBoardEvent* seen) { matchGate = seen; }
    /// The portals that were closed to end a loop do not open again before the next command.
    void KeepPortalsClosed() { mayRestorePortals = false; }
    bool IsPaused() const { return paused; }
    void ResumeCascade() { paused = false; }

    // Entry points. Each builds a command and answers whether it was accepted.

    /// Resets the spawn sequences and fills the empty cells.
    bool FillBoardCommand();
    /// Submits what the cells want done before play, and connects them for the first time.
    void PreGameCommand();
    /// A swap that must match runs at the very next update; any other waits its turn.
    bool SwapCommand(ModelCell* cellA, ModelCell* cellB, bool rejectIfNoMatch, OnSwapResultDelegate handler);
    bool SwapCommand(ModelCell* cellA, int direction, bool rejectIfNoMatch, OnSwapResultDelegate handler);
    bool AnchorDragGroupCommand(CloudNodeCollection* group, CloudNodeAnchor* anchor);
    bool DeleteOneCommand(ModelCell* cell);
    bool HammerBoostCommand(ModelCell* cell);
    bool MegaHammerBoostCommand(ModelCell* center);
    bool AppendDescriptorCommand(ModelCell* cell, const Descriptor* descriptor);
    bool PlaceCommand(ModelCell* cell, const ISpawnablePiece* piece);
    bool PlaceFixturesCommand(const CellList& targets, const ISpawnableFixture* fixture);
    bool TurnOffGoalTogglesCommand();
    void DestroyFixturesByDescriptorCommand(const Descriptor* descriptor);
    bool LastHurrahCommand();
    void PauseCascade();
    /// Makes a hypercube the next piece to spawn.
    void EnqueueHyperCube();

    // These wait until the board has settled.
    bool LastHurrahOnIdle();
    bool ScrambleCommand(const DescriptorArray& noScrambleDescriptors, bool playerInvoked);
    bool MicroScrambleCommand(ModelCell* center, const DescriptorArray& noScrambleDescriptors);
    bool BlazingSteedCommand(ModelGame* game, const DescriptorArray& noBlazeDescriptors, bool playerInvoked);
    bool StarwhalCommand(ModelGame* game, const StarwhalParameters& parameters);
    bool RainDeerCommand(ModelGame* game, const DescriptorArray& noRainDescriptors, bool playerInvoked);
    bool PhoenixGemCommand(ModelGame* game, int gemsToPromote);
    bool MysteryGemCommand(ModelGame* game, const DescriptorArray& noMysteryDescriptors,
                           const std::vector<PowerUpRatio>& powerUpList);
    bool DetonatorCommand(const DescriptorArray& meteoDescriptors);
    bool WildBullCommand(ModelGame* game, ModelCell* cell);
    bool ReverseShuffleDirectionCommand();
    bool GetBoardIdleCommand(const std::vector<IViewActionSource*>& targets, GetBoardStartDelegate onStartAction);
    bool TimeMachineCommand();
    bool ButterflyMagnetCommand(float animationDelay);
    bool SwapCellsCommand(const CellList& targets);
    bool SetAccordionCommand(ModelCell* accordionCell, ChainEvent* chain);

    IMoveFinder& MoveFinder() const { return with.MoveFinder; }
    ITransitionFactory& TransitionFactory() const { return *transitionFactory; }
    ICommandFactory& CommandFactory() const { return *commandFactory; }
    CellList TakeAlchemyCensus(const std::vector<AlchemyStateDescription>& states) const;

    // IModelBoard
    Arena& GetArena() const override { return with.Memory; }
    IBoardHost& Host() const override { return with.Host; }
    IViewActionFactory& GetActionFactory() const override { return with.ActionFactory; }
    IViewBlingActionFactory& BlingActionFactory() const override { return with.BlingActionFactory; }
    const IEffectFactory& EffectFactory() const override { return with.EffectFactory; }
    IMatchMaker& GetMatchMaker() const override { return with.MatchMaker; }
    const IMatchCheckerFactory& GetMatchCheckerFactory() const override { return with.MatchCheckerFactory; }
    const ISwapEvaluator& GetSwapEvaluator() const override { return with.SwapEvaluator; }
    const IMatchScorer& GetMatchScorer() const override { return with.MatchScorer; }
    const IFixturePostMoveProcessors& GetFixturePostMoveProcessors() const override;
    IRandoms& Randoms() const override { return with.Randoms; }
    IDamagePostProcessor* DamagePostProcessor() const override { return damagePostProcessor; }
    const ICellCollection& CellCollection() const override { return *this; }
    IGameplayFeatures& Features() override { return *this; }
    void AddCommand(ICommand* command) override { pendingCommands.push_back(command); }
    void AddIdleCommand(ICommand* command) override { pendingIdleCommands.push_back(command); }
    void AddImmediateCommand(ICommand* command) override { pendingImmediateCommands.push_back(command); }
    bool SwapCommandQueued(ModelCell* cellA, ModelCell* cellB, bool rejectIfNoMatch,
                           OnSwapResultDelegate handler) override;
    /// Nothing locks a board.
    int GetLockCount() const override { return 0; }
    bool CellIsBusy(const ModelCell* cell) const override;
    void AttachCell(ModelCell* cell) override;
    void DetachCell(ModelCell* cell) override;
    void AttachPortalDestination(ModelCell* cell) override { portalDestinations.Add(cell); }
    void MarkHavingDisabledPortals() override { hasDisabledPortals = true; }
    void DirtyConnectivity(IBoardEvent* /*why*/) override { connectivityIsDirty = true; }
    void UpdateConnectivity() override;
    void SubmitDirtyCell(ModelCell* cell) override;
    void SubmitDirtyCells(CellSpan dirty) override;
    void SubmitClearedCells(CellSpan cleared) override;
    void SubmitFilledCells(CellSpan filled) override;
    ModelPiece* CreatePiece(const ISpawnablePiece*& spawnable) override;
    void DestroyPieceInCell(ModelCell* cell, IBoardEvent* why) override;
    void DestroyFixtureInCell(ModelCell* cell, IBoardEvent* why) override;
    void DestroyPieceDescriptors(ModelCell* location, const DescriptorSet& descriptors, ModelPiece* piece,
                                 IBoardEvent* why) override;
    void PieceHasDirtyDescriptors(ModelCell* cell, IBoardEvent* why) override;
    void FixtureHasDirtyDescriptors(ModelCell* cell, IBoardEvent* why) override;
    std::vector<int> GetAllShuffleMovementLayers() const override;
    const std::vector<ShuffleNodeCollection*>& GetShuffleGroups(int movementLayer) override;
    CellList GetShuffleGroupsCells(int movementLayer) override;
    void NotifyMoveComplete() override { ++lastMoveSubmitted; }
    int LastMoveSubmitted() const override { return lastMoveSubmitted; }
    int GetFrameNumber() const override { return updateCounter; }
    void SetFrameNumber(int frame) override { updateCounter = frame; }
    void UpdateSwap(ModelCell* a, ModelCell* b) override;
    void AdvanceTime() override;
    void PauseCascadeImmediate() override { paused = true; }
    void BlockCascadeProgression(IBoardEvent* blocker) override;
    IFenceAction* CascadeBlocker() const override { return cascadeBlocker; }
    IBoardEvent* GetEntireBoardFence(IBoardEvent* gate) override;
    void NotifyScrambleFailed(IBoardEvent* why) override { OnScrambleFailed(why); }
    void ScoreGameplayPoints(IBoardEvent* fence, const CellList& contributingCells, int points) override;
    void GameOverSoNoMoreDestructionBonuses() override { paysDestructionBonuses = false; }
    void ResumeAfterLoss() override;
    void DoASlamDunk(IBoardEvent* gate) override;

    // ICellCollection
    CellList QueryRect(bool constrainX, int minX, int maxX, bool constrainY, int minY, int maxY) const override;
    CellList QueryDiagonals(int centerX, int centerY) const override;
    CellList QueryMatches(const ModelPiece* piece) const override;
    const CellList& ActiveCells() const override { return cells; }
    FixtureList TakeFixtureCensus(const Descriptor* withDescriptor) const override;
    PieceList TakePieceCensus(const Descriptor* withDescriptor) const override;
    ModelCell* QueryXY(int x, int y) const override;

    // IGameplayFeatures
    void UseFeature(GameplayFeature feature) override;

private:
    // Positions from -4 to 12 are cached; a cell further out is found by a search.
    static constexpr int GridMaxWidthExpected = 9;
    static constexpr int GridCacheGutter = 4;
    static constexpr int GridCacheSize = GridMaxWidthExpected + 2 * GridCacheGutter;
    static constexpr int GridInvalidEntry = -1;

    /// Processors run in this order.
    enum class ProcessorKey { Fixtures = 0, Butterflies = 1, Pieces = 10, Alchemy = 20 };

    using CascadeStep = void (ModelBoard::*)();

    static int GridCacheEntry(int x, int y);
    void RebuildConnectivity();
    void RebuildHint();
    void AddFeatures(std::uint32_t requestedMask);
    void BuildFeature(GameplayFeature feature);
    void ScoreMoustacheBonus(ModelPiece* piece, ModelCell* where, IBoardEvent* why);
    void ScoreRaindeerBonus(ModelPiece* piece, ModelCell* where, IBoardEvent* why);
    void ScoreBonus(const Descriptor* kind, const ModelPiece& piece, ModelCell* where, IBoardEvent* why);

    // The four steps of the cycle.
    void UpdateCascade();
    void UpdateMatch();
    void UpdateDrops();
    void UpdateCascadeInProgress();

    bool IsSettled() const { return !theCascadeContext.HasDirtyCells() && pendingCommands.empty(); }
    void RunCommand(ICommand& command, IBoardEvent* gate);
    void RunPostPlayerMove();
    bool RunSettledPass();
    void LookForMoves();
    void IssueHint(const PossibleMove& move, const PieceList& matchPieces);
    void ReportIdle();
    void ResolveDirtyCells(IBoardEvent* gate);
    TransitionList GenerateMatchTransitions(IBoardEvent* gate, MatchList& matches);
    void DropPieces();
    void ClosePortals();
    void ShuffleLanes();
    void RunMidCascadePostMoveCommands();
    void DetonateEverything(CellList occupied, IBoardEvent* gate);
    ICommand* StartLastHurrah();

    BoardCollaborators with;
    ITransitionFactory* transitionFactory = nullptr;
    ICommandFactory* commandFactory = nullptr;

    CellList cells;
    std::array<ModelCell*, GridCacheSize * GridCacheSize> gridXYCache{};
    bool connectivityIsDirty = true;
    std::vector<ModelPiecePlacer*> piecePlacers;
    std::map<int, std::vector<ShuffleNodeCollection*>> shuffleMap;
    std::vector<CloudNodeCollection*> dragCellGroups;
    std::vector<CloudNodeAnchor*> dragCellAnchors;
    CellSet portalDestinations;
    bool hasDisabledPortals = false;
    /// Once for each command. A loop with a gap in it would otherwise turn again at every idle, and never rest.
    bool mayRestorePortals = false;
    /// Since the last match or command.
    int dropsInARow = 0;

    std::uint32_t featureMask = 0;
    /// A std::map, because a processor's work can add another processor in the middle of a pass.
    std::map<ProcessorKey, std::unique_ptr<IBoardPostMoveProcessor>> postMoveProcessors;
    std::unique_ptr<IFixturePostMoveProcessors> fixturePostMoveProcessors;
    IDamagePostProcessor* damagePostProcessor = nullptr;

    CommandList pendingCommands;
    CommandList pendingIdleCommands;
    CommandList pendingImmediateCommands;
    CascadeStep updateFunction = &ModelBoard::UpdateCascade;
    CascadeContext theCascadeContext;
    IFenceAction* cascadeBlocker = nullptr;
    IBoardEvent* matchGate = nullptr;
    int cascadeCounter = 0;
    int updateCounter = 0;
    bool paysDestructionBonuses = true;
    bool hintIssued = false;
    bool isIdled = false;
    bool idleReportRequested = false;
    bool isUpdating = false;
    bool paused = false;

    // The player's moves, and how far each kind of per-move work has caught up with them.
    int lastMoveSubmitted = 0;
    int lastMoveSequenced = 0;
    int lastMoveShuffled = 0;
    int lastMovePostMoveProcessed = 0;
};

} // namespace Tessarine::Model
