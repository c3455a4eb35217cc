#pragma once

#include "board/model/Arena.h"
#include "board/model/IBoardHost.h"
#include "board/model/Randoms.h"
#include "board/model/commands/PowerUpRatio.h"
#include "board/model/game/IModelGame.h"
#include "board/model/recording/GetBoardDelegates.h"
#include "board/model/scheduling/ActionScheduler.h"
#include "board/view/BoardHandles.h"
#include "content/levels/LevelDescription.h"
#include "engine/scene/Component.h"

#include <memory>
#include <optional>

namespace Tessarine::Model {
class AutoMatchList;
class MoveChooser;
class SpawnInjectorSequence;
class SpawnPaletteSequence;
} // namespace Tessarine::Model

namespace Tessarine::Model {
class IModelSequencer;
} // namespace Tessarine::Model

namespace Tessarine::View {

struct BoardMachinery;
class ViewBlingActionFactory;

/// The root of the board on screen, for the length of one level. It owns the level's arena, model and game, drives them
/// and their view actions each frame, and is the one door through which commands reach the model.
///
/// Its life and frame are in ViewBoard.cpp, the views joining it in ViewBoardRegistration.cpp, the commands in
/// ViewBoardCommands.cpp.
class ViewBoard : public Engine::Component, public BoardHandles, public Model::ITimeProvider, public Model::ILuckModel {
public:
    static constexpr std::string_view OBJECT_NAME = "Board";
    static constexpr float DEFAULT_WIDTH_FOR_CAMERA = 9.25f;

    ViewBoard();
    ~ViewBoard() override;
    static void Describe(Engine::Fields<ViewBoard>& fields);

    /// False outside a level.
    static Engine::Handle<ViewBoard> Instance();
    static Engine::Handle<ViewBoard> InstanceOrNull() { return Instance(); }
    /// True when a boost's command is accepted, false when the board goes idle.
    static Engine::Event<bool>& BoostActiveEvent();

    /// Builds the model and the game, once the level's objects stand under the board.
    void InitializeGame();
    bool IsInitialized() const { return machinery != nullptr; }

    // These throw before `InitializeGame`.
    Model::ModelBoard& Model() const;
    Model::ModelGame& Game() const;
    View::GameStateProxy& GameStateProxy() const;
    Model::MoveChooser& MoveChooser() const;
    IViewActionFactory& ActionFactory() const;
    ViewBlingActionFactory& BlingActionFactory() const;

    /// Holds actions, fences and all else that the model may point at. It outlasts every destroy callback of the scene.
    Model::Arena& Arena() { return arena; }
    ActionScheduler& Scheduler() { return scheduler; }
    Model::IRandoms& Randoms() { return randoms; }
    const ILuckValue* Luck() const override { return luck.get(); }
    const Model::DescriptorArray& NoScrambleList() const;
    /// Chosen once: by the level file, a tutorial, dynamic difficulty or chance.
    int GetRandomSeed();

    bool Won() const { return won; }
    /// The model's last report. The view may still be playing.
    bool IsIdle() const;
    /// Some actions are playing while others still wait.
    bool HasAction() const { return scheduler.HasAction(); }
    /// The model has settled and all of its work has been shown.
    bool IsAtRest() const;

    /// By the model's positions; false unless exactly one cell is there.
    CellHandle FindCell(int x, int y) const;
    /// Null for a piece that is unbound or has no countdown.
    static Model::IModelSequencer* FindSequencer(const ViewPiece& piece);
    bool HasShuffleGroups() const;

    // Views joining and leaving.
    void AttachViewCell(ViewCell& view);
    void AttachViewCell(ViewCell& view, Model::ModelCell* cellModel);
    void DetachViewCell(ViewCell& view);
    void SetSpawnerToDefault(ViewCell& view);
    void CreateModelPiece(ViewPiece& piece, ViewCell& cell);
    void DestroyModelPiece(ViewPiece& piece, ViewCell& cell);
    void CreateModelFixture(ViewFixture& fixture, ViewCell& cell);
    void DestroyModelFixture(ViewFixture& fixture, ViewCell& cell);
    /// The cells are connected anew once no view work is outstanding.
    void SetConnectivityDirty() { connectivityDirty = true; }
    void RebuildConnectivityImmediateNoDirty() { ConnectModelCells(); }

    // These join the model at the board's next update.
    void AttachPiecePlacer(ViewCells cells, Model::SpawnPaletteSequence* spawner, bool ignoreMatch);
    void AttachShuffleGroup(Engine::Handle<ShuffleGroup> group) { pendingShuffleGroups.push_back(group); }
    void AttachDragCellAnchor(Engine::Handle<GroupAnchor> anchor) { pendingCellGroupAnchors.push_back(anchor); }
    void AttachDragCellGroup(Engine::Handle<CellGroup> group) { pendingCellGroups.push_back(group); }

    // Commands. Each answers whether the model accepted it; one that names an unbound view is refused.
    bool BoardSwapCommand(CellHandle cellA, CellHandle cellB);
    bool BoardSwapCommand(CellHandle cellA, int direction);
    bool BoardDeleteOneCommand(CellHandle cell);
    bool BoardAppendDescriptorCommand(CellHandle cell, const Descriptor* descriptor);
    bool BoardPlaceCommand(CellHandle cell, const Model::ISpawnablePiece* piece);
    bool PlaceFixturesCommand(const ViewCells& cells, const Model::ISpawnableFixture* fixture);
    bool SwapCellsCommand(const ViewCells& cells);
    bool TimeMachineCommand();
    bool ButterflyMagnetCommand(float animationDelay);
    void ReverseShuffleDirectionCommand();
    bool RotateRocketCommand(FixtureHandle rocket);
    bool AnchorGroupCommand(Engine::Handle<CellGroup> group, Engine::Handle<GroupAnchor> anchor);
    void AnchorAllGroupsCommand();
    void TriggerLastHurrahOnBoard();
    bool GetBoardIdleCommand(const ViewCells& targets, GetBoardStartDelegate onStartAction);

    // The commands that raise `BoostActiveEvent` when they are accepted.
    bool BoardHammerBoostCommand(CellHandle cell);
    bool BoardMegaHammerBoostCommand(CellHandle cell);
    bool BoardMicroScrambleCommand(CellHandle cell);
    bool BoardScrambleCommand();
    bool BoardBlazingSteedCommand();
    bool BoardStarwhalCommand(int numToChange, const Descriptor* newDescriptor, float timeDelayForEffect);
    bool BoardRainDeerCommand();
    bool BoardPhoenixCommand(int gemsToPromote);
    bool BoardMysteryGemCommand(const std::vector<Model::PowerUpRatio>& powerUpList);
    bool BoardDetonatorCommand(const Model::DescriptorArray& meteoDescriptors);
    bool BoardWildBullCommand(CellHandle cell);

    /// Spends one of the boost and uses it on the cells, if it can act there.
    void InvokeActiveBoost(BoostDescription* boost, const ViewCells& cells);
    /// Take and release one lock on the player's touch.
    void DisableControl();
    void EnableControl();

    /// Without both cells it hides the hint.
    void DisplayHint(CellHandle cellA, CellHandle cellB, ViewPieces potentialMatch);
    void DisableHint();
    void EnableHint();

    // The level's tutorial triggers.
    void FireFUETrigger(LevelDescription::FUETriggerType type);
    /// Fires the GameStart triggers as soon as the board has been filled.
    void StartTheDamnGameAlready();
    void AboutToShowGameOver();

    /// Null for a board that belongs to no level.
    LevelDescription* TheLevelDescription = nullptr;
    Model::SpawnPaletteSequence* DefaultSpawnSequencer = nullptr;
    /// The default sequence, unless dynamic difficulty names another.
    Model::SpawnPaletteSequence* SpawnSequencerUsed = nullptr;
    Model::SpawnInjectorSequence* InjectorSequencer = nullptr;
    /// Null for the game's own list of special swaps.
    Model::AutoMatchList* AutoMatchList = nullptr;
    bool HasRandomSeed = false;
    int RandomSeed = 0;
    Model::DescriptorArray OverrideNoScrambleList;
    /// The width, in cells, that the camera fits to the screen.
    float BoardWidthForCamera = DEFAULT_WIDTH_FOR_CAMERA;
    /// A super boost has been used in this level.
    bool UberGemUsed = false;
    /// Carried by level files; play does not read it.
    float luckValue = 0;

    Engine::Handle<ViewBling> Bling;
    Engine::Handle<Selector> GemSelector;
    /// Both false while no hint is shown.
    std::pair<CellHandle, CellHandle> CurrentHint;
    /// Raised whenever the hint is shown or, with false handles, hidden.
    Engine::Event<CellHandle, CellHandle> OnHint;
    /// The model has reported that the board is busy again.
    Engine::Event<> OnBoardActiveEvent;
    /// Run after each use of an active boost; the icon that was clicked sets it.
    std::function<void()> BoostIconExplode;

protected:
    void OnCreate() override;
    void OnFirstRun() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    struct PiecePlacer {
        ViewCells Cells;
        Model::SpawnPaletteSequence* SpawnSequence = nullptr;
        bool IgnoreMatch = false;
    };

    BoardMachinery& Machinery() const;
    void ApplyDynamicDifficulty();
    void AdvanceBoard(float deltaTime);
    void BeginGame();
    void AdvanceGameTime(float deltaTime);
    Engine::Routine BuildBordersNextFrame();
    Engine::Routine FireFUEWhenBoardFilled();

    void HandleOnWinGame();
    void HandleOnLoseGame(LossDescription* reason);
    void HandleOnGameResetFromLoss();
    void HandleOnMovesChanged(int playerMove);
    void HandleOnIdle(bool idled, int cascadeCounter);

    void ConnectModelCells();
    void InjectPiecePlacers();
    void InjectShuffleGroups();
    void InjectDragCellAnchors();
    void InjectDragCellGroups();

    static bool TrySendBoostEvent(bool accepted);

    // The arena comes first, so that it goes last.
    Model::Arena arena;
    ActionScheduler scheduler;
    Model::Randoms randoms;
    std::shared_ptr<ILuckValue> luck;
    std::unique_ptr<BoardMachinery> machinery;

    std::vector<PiecePlacer> pendingPiecePlacers;
    std::vector<Engine::Handle<ShuffleGroup>> pendingShuffleGroups;
    std::vector<Engine::Handle<GroupAnchor>> pendingCellGroupAnchors;
    std::vector<Engine::Handle<CellGroup>> pendingCellGroups;

    Engine::Handle<HintEffect> hintPrefabInstance;
    ViewPieces currentPotentialMatch;
    float cumulativeGameTime = 0;
    int lastGameTime = 0;
    bool hasServerDifficulty = false;
    bool isConnected = false;
    bool connectivityDirty = false;
    bool initialBoardFill = false;
    bool won = false;
};

} // namespace Tessarine::View
