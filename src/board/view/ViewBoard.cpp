/*
 * Runs one level's board from creation to teardown. `OnCreate` settles difficulty and luck,
 * `InitializeGame` picks the spawn sequence and builds the model and game, and `OnFirstRun`
 * announces the board, so they must come in that order. Each update lets waiting views join the
 * model, begins the game if it has not begun, then advances the view's scheduler and the model
 * together. The model runs ahead of what is shown, which is why several checks ask both. Events
 * from the game come back through the handlers, which drive touch control, tutorials and the hint.
 */
#include "board/view/ViewBoard.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "app/flow/ISceneNavigator.h"
#include "app/platform/HardwareDevice.h"
#include "app/platform/IPlatform.h"
#include "app/platform/IPlugIns.h"
#include "board/animation/feedback/HintEffect.h"
#include "board/elements/frame/BorderBuilder.h"
#include "board/model/ModelPiece.h"
#include "board/model/damage/AutoMatchList.h"
#include "board/model/spawning/SpawnInjectorSequence.h"
#include "board/view/BoardMachinery.h"
#include "board/view/BoardProperties.h"
#include "board/view/LevelDifficulty.h"
#include "board/view/LevelTutorials.h"
#include "board/view/ViewPiece.h"
#include "board/view/decor/Selector.h"
#include "board/view/feedback/ViewBling.h"
#include "content/meta/MetagameDescription.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/time/Clock.h"
#include "engine/util/Numbers.h"
#include "engine/util/Random.h"
#include "level/input/BoardTouchControl.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "profile/meta/DynamicDifficulty.h"
#include "profile/meta/LuckModifier.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "tutorial/FUEHelper.h"

namespace Tessarine::View {

namespace {

using FrameRates = Platform::HardwareDevice::FrameRates;
using FUETriggerType = LevelDescription::FUETriggerType;

/// Luck moves toward the first after a win and toward the second after a loss.
constexpr float WinLuckFactor = 0;
constexpr float LossLuckFactor = 10;

Engine::Handle<ViewBoard>& CurrentBoard()
{
    static Engine::Handle<ViewBoard> board;
    return board;
}

/// From the engine's generator, so that a seeded run repeats.
int GenerateRandomSeed()
{
    return Engine::Random::Range(0, Metagame().Description().MaxRandomSeed);
}

void SetFrameRate(FrameRates rate)
{
    App::Platform().HardwareDevice().SetFrameRate(rate);
}

} // namespace

ViewBoard::ViewBoard() : scheduler(arena, *this, Engine::Clock::RealSeconds) {}

// Defined here, where `BoardMachinery` is a complete type, as the `unique_ptr` needs that to
// delete it; the header only declares it.
ViewBoard::~ViewBoard() = default;

void ViewBoard::Describe(Engine::Fields<ViewBoard>& fields)
{
    fields.Add("DefaultSpawnSequencer", &ViewBoard::DefaultSpawnSequencer);
    fields.Add("AutoMatchList", &ViewBoard::AutoMatchList);
    fields.Add("BoardWidthForCamera", &ViewBoard::BoardWidthForCamera);
    fields.Add("UberGemUsed", &ViewBoard::UberGemUsed);
    fields.Property("IsIdle", &ViewBoard::IsIdle);
    fields.Property("Won", &ViewBoard::Won);
}

Engine::Handle<ViewBoard> ViewBoard::Instance()
{
    return CurrentBoard();
}

Engine::Event<bool>& ViewBoard::BoostActiveEvent()
{
    static Engine::Event<bool> event;
    return event;
}

BoardMachinery& ViewBoard::Machinery() const
{
    if (!machinery) {
        throw std::logic_error("The board has no game yet");
    }
    return *machinery;
}

Model::ModelBoard& ViewBoard::Model() const
{
    return Machinery().Board;
}

Model::ModelGame& ViewBoard::Game() const
{
    return Machinery().Game;
}

GameStateProxy& ViewBoard::GameStateProxy() const
{
    return Machinery().Proxy;
}

Model::MoveChooser& ViewBoard::MoveChooser() const
{
    return Machinery().MoveChooser;
}

IViewActionFactory& ViewBoard::ActionFactory() const
{
    return Machinery().ActionFactory;
}

ViewBlingActionFactory& ViewBoard::BlingActionFactory() const
{
    return Machinery().BlingActionFactory;
}

const Model::DescriptorArray& ViewBoard::NoScrambleList() const
{
    // An empty override means "use the default", so it cannot ask for an empty list.
    return OverrideNoScrambleList.empty() ? BoardProperties::Instance()->DefaultNoScrambleList : OverrideNoScrambleList;
}

// Asked of the model, because the game hears of an idle before this view does, and saves a win there and then.
bool ViewBoard::IsIdle() const
{
    // The null test lets this be asked before `InitializeGame`, when `Model()` would throw.
    return machinery && Model().IsIdled();
}

bool ViewBoard::IsAtRest() const
{
    // The fill flag is tested first, so before the first update this answers false without
    // reaching for the model.
    return initialBoardFill && Model().IsAtRest() && scheduler.IsDrained();
}

int ViewBoard::GetRandomSeed()
{
    // The exchange marks the seed as chosen and tells whether it already was, so a seed that came
    // with the flag set is returned untouched. A tutorial's seed goes before that of dynamic
    // difficulty. Both are optionals, so a seed of 0 counts as found.
    if (!std::exchange(HasRandomSeed, true)) {
        std::optional<int> seed = LevelTutorials::RandomSeedFromTrigger(TheLevelDescription);
        if (!seed) {
            seed = DynamicDifficulty::Instance().GetSeed(TheLevelDescription);
        }
        RandomSeed = seed ? *seed : GenerateRandomSeed();
    }
    return RandomSeed;
}

void ViewBoard::OnCreate()
{
    TheLevelDescription = App::SceneNavigator().CurrentLevel();
    CurrentBoard() = this;

    // With the tunable off, the level's own flag is cleared too. With it on but no entry from the
    // server, the level keeps the flag it has.
    if (ServerSideTunablesManager::Instance().GetBoolProperty("UseDDA", false)) {
        if (const auto overrides = LevelDifficulty::FindServerOverrides(TheLevelDescription)) {
            hasServerDifficulty = true;
            // May be null, and `InitializeGame` then falls back to the default sequence.
            SpawnSequencerUsed =
                LevelDifficulty::AssignFennixDDAOverwriteValues(*TheLevelDescription, *overrides, arena);
        }
    } else if (TheLevelDescription) {
        TheLevelDescription->IsDDAEnabled = false;
    }
    // Must follow the block above, because the kind of luck depends on the level's final
    // `IsDDAEnabled`.
    luck = LevelDifficulty::CreateLuck(TheLevelDescription);
    // Halo gems are drawn before the level's own seed is set.
    randoms.Seed(GenerateRandomSeed());
}

void ViewBoard::InitializeGame()
{
    // The step counts from `DynamicDifficulty` go only to a copy of the default. A sequence named
    // by the server keeps its own.
    if (!SpawnSequencerUsed) {
        SpawnSequencerUsed = LevelDifficulty::CopyForBoard(*DefaultSpawnSequencer, arena);
        SpawnSequencerUsed->OverrideSequenceStepCounts =
            DynamicDifficulty::Instance().GetDropSequenceStepCounts(TheLevelDescription);
    }
    if (InjectorSequencer) {
        InjectorSequencer->BindToSpawner(SpawnSequencerUsed);
    }
    // From here on `Model()` and `Game()` stop throwing, so the listener on the model can only be
    // added below this line.
    machinery = std::make_unique<BoardMachinery>(*this);

    IGameStateProvider& hub = App::GameState();
    hub.OnGameWon.Add(this, &ViewBoard::HandleOnWinGame);
    hub.OnGameLost.Add(this, &ViewBoard::HandleOnLoseGame);
    hub.OnGameResetFromLoss.Add(this, &ViewBoard::HandleOnGameResetFromLoss);
    hub.OnMoveComplete.Add(this, &ViewBoard::HandleOnMovesChanged);
    Model().OnIdle.Add(this, &ViewBoard::HandleOnIdle);
    scheduler.NotifyActionsActive = [&hub](bool active) { hub.NotifyActionsActive(active); };
}

void ViewBoard::OnFirstRun()
{
    SpawnSequencerUsed->SetReplacementPolicy(nullptr);
    ApplyDynamicDifficulty();
    StartRoutine(BuildBordersNextFrame());
    GemSelector = Instantiate(BoardProperties::Instance()->GemSelector)->Find<Selector>();

    // Set before the announcement, so that `OnDestroy` still sends the matching disconnect if a
    // listener throws here.
    isConnected = true;
    App::GameState().TriggerOnGameplayConnect(*this, GameStateProxy());
    App::EventManager().SendEvent<Events::LevelLoaded>();
}

void ViewBoard::ApplyDynamicDifficulty()
{
    // Without dynamic difficulty the modifier is set to null, so none from an earlier level stays
    // in force.
    if (!TheLevelDescription || !TheLevelDescription->IsDDAEnabled) {
        App::Instance().SetLuckModifier(nullptr);
        return;
    }
    // The modifier shares the board's luck object, so what it writes there is what `Luck()` shows.
    App::Instance().SetLuckModifier(std::make_shared<Meta::LuckModifier>(
        luck, App::GameState(), WinLuckFactor, LossLuckFactor, TheLevelDescription->LuckGain));
    LevelDifficulty::ApplyToSequence(*TheLevelDescription, *SpawnSequencerUsed, hasServerDifficulty);
}

Engine::Routine ViewBoard::BuildBordersNextFrame()
{
    co_await Engine::NextFrame();
    if (const ObjectHandle borders = BoardProperties::Instance()->BorderCanvasPrefab) {
        Instantiate(borders)->Find<BorderBuilder>()->ConstructBorders();
    }
}

void ViewBoard::OnUpdate()
{
    scheduler.BeginFrame();
    InjectPiecePlacers();
    InjectShuffleGroups();
    InjectDragCellAnchors();
    InjectDragCellGroups();
    // The order of the test matters: while view work is outstanding the exchange is not reached,
    // and the flag stays set for a later frame.
    if (scheduler.IsDrained() && std::exchange(connectivityDirty, false)) {
        ConnectModelCells();
    }
    if (!initialBoardFill) {
        BeginGame();
    }

    const float deltaTime = Engine::Time::Delta();
    AdvanceBoard(deltaTime);
    // Neither reading a tutorial, working in another window nor thinking about more moves uses up a timed level.
    if (!Game().Halted() && !FUEHelper::IsTutorialShowing() && Engine::World::Instance().IsFocused()) {
        AdvanceGameTime(deltaTime);
    }
    // The model idles long before its work has been shown, and gems must not fall at half the frame rate.
    SetFrameRate(IsIdle() && scheduler.IsDrained() ? FrameRates::Low : FrameRates::High);
}

/// The model takes one step a frame. A long frame takes several, or a timed level would be harder on a slow screen.
void ViewBoard::AdvanceBoard(float deltaTime)
{
    // A frame 2.5 times the nominal length gives 3 steps of a third of the time each, so the steps
    // add up to `deltaTime`. The lower bound of 1 keeps the model moving when the delta is 0.
    const float steps = std::max(std::ceil(deltaTime / Engine::World::FRAME_SECONDS), 1.0f);
    for (int step = 0; step < static_cast<int>(steps); ++step) {
        scheduler.Update(deltaTime / steps);
        Model().Update();
    }
}

void ViewBoard::BeginGame()
{
    // Set first: a listener that throws must not make the game begin twice.
    initialBoardFill = true;
    // Replaces the seed from `OnCreate` before the game begins, so draws from here on follow the
    // level's seed.
    randoms.Seed(GetRandomSeed());
    Game().BoardBeginGame();
    App::GameState().NotifyBoardBeginGame();
}

void ViewBoard::AdvanceGameTime(float deltaTime)
{
    cumulativeGameTime += deltaTime;
    const int seconds = Engine::Numbers::FloorToInt(cumulativeGameTime);
    // Reports only a change of whole second. Going from 0.9 to 1.1 reports 1, and a jump from 1.9
    // to 3.1 reports 3 once and skips 2.
    if (std::exchange(lastGameTime, seconds) != seconds) {
        OnGameTimeChanged(seconds);
    }
}

void ViewBoard::OnDestroy()
{
    if (isConnected) {
        Engine::Log::Guard("LevelUnloaded", [] { App::EventManager().SendEvent<Events::LevelUnloaded>(); });
        Engine::Log::Guard("OnGameplayDisconnect", [this] { App::GameState().TriggerOnGameplayDisconnect(*this); });
    }
    if (Meta::ILuckModifier* modifier = App::Instance().LuckModifier()) {
        modifier->Disable();
    }
    // The sequence bound in `InitializeGame` may live in this board's arena, so the injector must
    // let go of it before the arena goes.
    if (InjectorSequencer) {
        InjectorSequencer->BindToSpawner(nullptr);
    }
    if (Bling) {
        Bling->Clear();
    }
    // Another board may already have put itself here in its own `OnCreate`, and must not be
    // cleared by the one that leaves.
    if (CurrentBoard().Get() == this) {
        CurrentBoard() = {};
    }
    // A board can be destroyed before its game was built, and `Model()` would throw then.
    if (machinery) {
        Model().Destroy();
    }
    ClearHandleMaps();
}

void ViewBoard::HandleOnWinGame()
{
    if (TheLevelDescription) {
        App::PlugIns().PassCheckpoint(TheLevelDescription->SceneFilename);
    }
    won = true;
    BoardTouchControl::Instance()->DisableControlGameOver();
    FireFUETrigger(FUETriggerType::GameEnd);
    DisableHint();
    // A win forgets the hint for good. A loss only hides it, so that a reset can bring it back
    // through `EnableHint`.
    CurrentHint = {};
}

void ViewBoard::HandleOnLoseGame(LossDescription* /*reason*/)
{
    BoardTouchControl::Instance()->DisableControl();
    FireFUETrigger(FUETriggerType::GameEnd);
    DisableHint();
}

void ViewBoard::HandleOnGameResetFromLoss()
{
    BoardTouchControl::Instance()->EnableControl();
    EnableHint();
}

void ViewBoard::HandleOnMovesChanged(int playerMove)
{
    // A move that ends the game starts no tutorial once the hub reports the game as over.
    if (!App::GameState().GameOver()) {
        LevelTutorials::CheckForMovesTrigger(TheLevelDescription, playerMove);
    }
}

void ViewBoard::HandleOnIdle(bool idled, int /*cascadeCounter*/)
{
    if (idled) {
        BoostActiveEvent()(false);
    } else {
        // Empty handles hide the hint, which was picked for a board that is now changing.
        DisplayHint({}, {}, {});
        OnBoardActiveEvent();
    }
}

void ViewBoard::FireFUETrigger(FUETriggerType type)
{
    LevelTutorials::FireFUETrigger(TheLevelDescription, type);
}

void ViewBoard::StartTheDamnGameAlready()
{
    StartRoutine(FireFUEWhenBoardFilled());
}

Engine::Routine ViewBoard::FireFUEWhenBoardFilled()
{
    // Waits for the flag that `BeginGame` sets, so the caller may ask before or after the game
    // begins.
    co_await Engine::Until([&] { return initialBoardFill; });
    FireFUETrigger(FUETriggerType::GameStart);
}

void ViewBoard::AboutToShowGameOver()
{
    // Comes in addition to `GameEnd`, which the win and loss handlers have already fired.
    FireFUETrigger(won ? FUETriggerType::GameWon : FUETriggerType::GameLost);
}

Model::IModelSequencer* ViewBoard::FindSequencer(const ViewPiece& piece)
{
    return piece.ModelPiece() ? piece.ModelPiece()->Sequencer.get() : nullptr;
}

bool ViewBoard::HasShuffleGroups() const
{
    // Groups that have not joined the model yet count too, so the answer does not depend on
    // whether an update has run.
    return !pendingShuffleGroups.empty() || HasMappedShuffleGroups();
}

void ViewBoard::DisplayHint(CellHandle cellA, CellHandle cellB, ViewPieces potentialMatch)
{
    const ObjectHandle hintPrefab = BoardProperties::Instance()->HintPrefab;
    // The effect is created at the first call and reused, even if that call only hides the hint.
    if (!hintPrefabInstance && hintPrefab) {
        hintPrefabInstance = Instantiate(hintPrefab)->Find<HintEffect>();
    }

    // The model runs ahead of the view, so it may have picked a move before the win was seen.
    if (won) {
        cellA = {};
        cellB = {};
    }
    const bool isShown = cellA && cellB;
    // Stored even while hints are disabled, so that `EnableHint` has something to show.
    CurrentHint = isShown ? std::pair(cellA, cellB) : std::pair<CellHandle, CellHandle>();
    currentPotentialMatch = isShown ? std::move(potentialMatch) : ViewPieces();
    const bool areHintsEnabled = MoveChooser().PickMode != Model::MoveChooser::Mode::DisablePicking;
    if (hintPrefabInstance && isShown && areHintsEnabled) {
        hintPrefabInstance->Reset(cellA, cellB, currentPotentialMatch);
    } else if (hintPrefabInstance) {
        hintPrefabInstance->Hide();
    }
    OnHint(cellA, cellB);
}

void ViewBoard::DisableHint()
{
    MoveChooser().PickMode = Model::MoveChooser::Mode::DisablePicking;
    if (hintPrefabInstance) {
        hintPrefabInstance->Hide();
    }
}

void ViewBoard::EnableHint()
{
    // The mode is restored first, because `DisplayHint` keeps the effect hidden while picking is
    // disabled. The stored hint is passed by value, so `DisplayHint` can overwrite the members it
    // came from.
    MoveChooser().PickMode = BoardProperties::Instance()->HintPicker;
    DisplayHint(CurrentHint.first, CurrentHint.second, currentPotentialMatch);
}

} // namespace Tessarine::View
