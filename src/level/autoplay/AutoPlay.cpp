/*
 * Runs an unattended player as three routines side by side: one announces it to the targets, one
 * plays, and one moves stuck tutorials along. The playing routine wakes each frame, connects to a
 * board once there is one, presses a registered target, and then gives clouds, boosts and the
 * hinted swap their turn. Hints arrive from the board by event and wait in CurrentHint until a
 * move uses them up. Win and loss events lead to EndGame, which either removes the player or
 * starts the way back to the map. DisconnectBoard has to run before the player subscribes again or
 * is destroyed, since it takes back the game state subscriptions and lets go of a lifted cloud.
 */
#include "level/autoplay/AutoPlay.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "board/elements/clouds/CellGroup.h"
#include "board/elements/clouds/GroupAnchor.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewFixture.h"
#include "content/descriptors/Descriptors.h"
#include "content/maps/Currencies.h"
#include "engine/scene/Template.h"
#include "engine/scene/Time.h"
#include "engine/util/Random.h"
#include "level/autoplay/AutoPlayTarget.h"
#include "level/boosts/Boosts.h"
#include "level/dialogs/GameOverDialog.h"
#include "level/input/BoardTouchControl.h"
#include "profile/IPlayerInventory.h"
#include "profile/LocalRecords.h"
#include "shell/TzvApp.h"
#include "tutorial/DialogSequence.h"
#include "tutorial/FUEHelper.h"

namespace Tessarine {

using Engine::Random;
using Engine::Routine;
using View::CellHandle;
using View::ViewBoard;

namespace {

constexpr int STARTING_GOLD = 10000;
// Compared with less than, so 13 moves left count as almost out and 14 do not.
constexpr int ALMOST_OUT_OF_MOVES = 14;
constexpr int DIFFICULTY_PER_BOOST = 15;
// Bounds the search for an unlocked boost, which would otherwise never end if none were unlocked.
constexpr int DRAWS_PER_BOOST = 40;
constexpr float WATCHDOG_SECONDS = 10;
constexpr float CLOUD_DRAG_SECONDS = 0.75f;
constexpr float SECONDS_AFTER_BOOST = 5;
constexpr float TUTORIAL_PATIENCE_SECONDS = 3;
/// Whoever watches sees a dialog open before it is pressed away.
constexpr float LOOK_SECONDS = 0.6f;

// The one player, or empty while automatic play is off. IsAutoPlayEnabled reads nothing else.
constinit Engine::Handle<AutoPlay> autoPlayer;

// An empty list gives a default Item, which is null for the pointers and handles picked here, so
// callers test the result. Random::Range must leave out its upper bound, or the index could run
// one past the end.
template <class Item>
Item PickAny(const std::vector<Item>& items)
{
    return items.empty() ? Item() : items[static_cast<std::size_t>(Random::Range(0, static_cast<int>(items.size())))];
}

// Only the first limit counts. A level without limits reports 0, and HasMovesToSpare then holds
// back both clouds and boosts.
int GetMovesLeft()
{
    const std::vector<ILimitState*> limits = App::GameState().Limits();
    return limits.empty() ? 0 : limits.front()->DisplayValue();
}

bool IsGameWon()
{
    const auto touch = BoardTouchControl::Instance();
    return touch && touch->CurrentMode() == BoardTouchControl::Mode::GameOver;
}

// The last move is kept for a swap: with exactly 1 left, neither a cloud nor a boost is tried.
bool HasMovesToSpare()
{
    return !IsGameWon() && GetMovesLeft() > 1;
}

/// The sequence on screen, if any, and the index of its element.
std::pair<DialogSequence*, int> CurrentTutorialStep()
{
    DialogSequence* sequence = FUEHelper::Instance() ? FUEHelper::Instance()->CurrentSequence() : nullptr;
    return {sequence, sequence ? sequence->CurrentIndex() : 0};
}

// A wall adds 2 and a crystal 1, so three walls and four crystals make 10. A fixture with both
// descriptors adds 3.
int DetermineLevelDifficulty(const ViewBoard& board)
{
    int difficulty = 0;
    for (const auto& fixture : board.Owner().FindAllInChildren<View::ViewFixture>()) {
        difficulty += fixture->HasDescriptor(Descriptors::dWall()) ? 2 : 0;
        difficulty += fixture->HasDescriptor(Descriptors::dCrystal()) ? 1 : 0;
    }
    return difficulty;
}

// Draws at random until an unlocked boost turns up, and adds nothing when every draw misses.
void AddAnyUnlockedBoost()
{
    for (int draw = 0; draw < DRAWS_PER_BOOST; ++draw) {
        if (const BoostDescription* boost = PickAny(Boosts::All()->Items()); Inventory().IsUnlocked(boost)) {
            Inventory().AddInventory(boost, 1);
            return;
        }
    }
}

// One boost for each 15 points begun: a difficulty of 31 passes through 31, 16 and 1 and tries
// three times, while 0 adds none.
void AddBoosts(int difficulty)
{
    for (int points = difficulty; points > 0; points -= DIFFICULTY_PER_BOOST) {
        AddAnyUnlockedBoost();
    }
}

// Goes through the cells first and the owned boosts second, so the first cell that suits any boost
// wins, and list order decides between boosts there. Only one cell is ever offered, so a
// BoostEffect that needs two is never chosen, whereas one that needs none accepts the first cell
// if it suits the board.
std::optional<std::pair<BoostDescription*, CellHandle>> DetermineBoostToUse(ViewBoard& board)
{
    std::vector<BoostDescription*> owned = Boosts::All()->Items();
    std::erase_if(owned, [](const BoostDescription* boost) { return !Inventory().CanSpendInventory(boost); });
    for (const CellHandle& cell : board.ActiveCells()) {
        for (BoostDescription* boost : owned) {
            if (boost->Effect()->CanAct(board, {cell})) {
                return std::pair(boost, cell);
            }
        }
    }
    return std::nullopt;
}

} // namespace

void AutoPlay::Describe(Engine::Fields<AutoPlay>& fields)
{
    fields.Add("TimeBetweenBoosts", &AutoPlay::TimeBetweenBoosts);
    fields.Add("TimeBetweenBoostsAlmostOutOfMoves", &AutoPlay::TimeBetweenBoostsAlmostOutOfMoves);
    fields.Add("DontDestroy", &AutoPlay::DontDestroy);
    fields.Add("EnableCloudMovements", &AutoPlay::EnableCloudMovements);
    fields.Add("TimeBetweenCloudMoves", &AutoPlay::TimeBetweenCloudMoves);
}

Engine::Handle<AutoPlay> AutoPlay::Instance()
{
    return autoPlayer;
}

// Calling it again while a player exists creates no second one, but does replace both options.
void AutoPlay::EnableAutoPlay(bool stopWhenGameEnds, bool addBoostsBasedOnDifficulty)
{
    const auto root = TzvApp::Instance();
    if (!root) {
        return;
    }
    if (!IsAutoPlayEnabled()) {
        autoPlayer = Instantiate(Engine::LoadTemplate<AutoPlay>(RESOURCE_NAME), root->Owner());
    }
    autoPlayer->StopWhenGameEnds = stopWhenGameEnds;
    autoPlayer->AddBoostsBasedOnDifficulty = addBoostsBasedOnDifficulty;
}

void AutoPlay::DisableAutoPlay()
{
    // The global handle is emptied first, so IsAutoPlayEnabled is already false while the player
    // is being taken down, and a second call finds nothing to do.
    if (const auto player = std::exchange(autoPlayer, {})) {
        player->DisconnectBoard();
        player->StopAllRoutines();
        Destroy(player->Owner());
    }
}

void AutoPlay::OnFirstRun()
{
    if (DontDestroy) {
        Owner().KeepAcrossScenes();
    }
    StartRoutine(AnnounceWhenInitialized());
    StartRoutine(Play());
    StartRoutine(SkipTutorialStepsThatWait());
}

void AutoPlay::OnApplicationQuit()
{
    if (!DontDestroy) {
        Destroy(Owner());
    }
}

void AutoPlay::OnDestroy()
{
    App::EventManager().SendEvent<Events::AutoPlayerDestroyed>();
}

Routine AutoPlay::AnnounceWhenInitialized()
{
    // The inventory and the event manager are not touched before the application is initialized.
    // Targets that registered on their own beforehand ignore the event.
    co_await Engine::Until([] { return App::Instance().IsInitialized(); });
    Inventory().AddInventory(Currencies::Gold(), STARTING_GOLD);
    App::EventManager().SendEvent<Events::AutoPlayerCreated>();
}

Routine AutoPlay::Play()
{
    // Both timers count down only while a board is connected, as the loop goes back to its start
    // before reaching them otherwise.
    float cloudTimer = GetTimeTillNextCloudMove();
    float boostTimer = GetTimeTillNextBoostMoveTry();
    for (;; co_await Engine::NextFrame()) {
        if (!Board) {
            ConnectBoard(ViewBoard::Instance());
        }
        // Done ahead of the board check, so that dialogs and buttons are pressed outside a level
        // too.
        ClickAutoPlayTarget();
        if (!Board) {
            continue;
        }
        Board->MoveChooser().PickMode = PickMode;

        cloudTimer -= Engine::Time::Delta();
        if (EnableCloudMovements && cloudTimer <= 0) {
            // Awaited inside the loop: until the drag is over no target is pressed and no new swap
            // begins. The boost below holds up the loop in the same way.
            co_await DragCloud();
            cloudTimer = GetTimeTillNextCloudMove();
        }
        boostTimer -= Engine::Time::Delta();
        if (boostTimer <= 0) {
            co_await TryBoost();
            boostTimer = GetTimeTillNextBoostMoveTry();
        }
        if (CurrentHint && IsReadyToMove()) {
            // The exchange empties CurrentHint as it is used, so one hint starts one swap.
            nextMove = StartRoutine(Swap(*std::exchange(CurrentHint, {})));
            RestartMoveWatchdog();
        }
    }
}

// Moves the last click time forward if needed, so that the next press is at least 0.6 seconds
// away. Registered at 100 with the last click at 50, the time becomes 99.6 and the press is due at
// 100.6. A click at 99.9 is kept, and the press waits until 100.9.
void AutoPlay::RegisterTarget(AutoPlayTarget& target)
{
    targetSets.Add(target);
    const double firstClick = Engine::Time::UnscaledNow() + LOOK_SECONDS;
    LastSimulatedClickTime = std::max(LastSimulatedClickTime, firstClick - TimeBetweenSimulatedClicks);
}

void AutoPlay::ClickAutoPlayTarget()
{
    // Real time: the dialog to be pressed may have paused the game.
    const double now = Engine::Time::UnscaledNow();
    if (!targetSets.IsEmpty() && now - LastSimulatedClickTime >= TimeBetweenSimulatedClicks) {
        LastSimulatedClickTime = now;
        targetSets.ClickOne();
    }
}

// Looks at the step twice, 3 seconds apart in real time, and advances it only if sequence and
// index are unchanged. A step that appears half a second into one wait is first noted at 3 and
// skipped at 6, so it may stand for nearly two waits.
Routine AutoPlay::SkipTutorialStepsThatWait()
{
    // A step may ask for what this player never does, such as a tap on the boost wheel.
    for (;;) {
        const auto step = CurrentTutorialStep();
        co_await Engine::RealSeconds(TUTORIAL_PATIENCE_SECONDS);
        if (step.first && step == CurrentTutorialStep()) {
            step.first->Advance();
        }
    }
}

void AutoPlay::ConnectBoard(Engine::Handle<ViewBoard> board)
{
    // Play calls again on the next frame, so a board that is still being set up is simply picked
    // up later.
    if (!board || !board->IsInitialized()) {
        return;
    }
    // The last board went with its scene, and left its subscriptions to the hub behind.
    DisconnectBoard();
    // A return to the map still pending from the last game must not close a dialog in this one.
    exitRoutine.Stop();
    App::GameState().OnGameLost.Add(this, &AutoPlay::HandleOnLoseGame);
    App::GameState().OnGameWon.Add(this, &AutoPlay::HandleOnWinGame);
    Board = board;
    if (AddBoostsBasedOnDifficulty) {
        AddBoosts(DetermineLevelDifficulty(*board));
    }
    board->OnHint.Add(this, &AutoPlay::HandleOnHint);
    // The board may have given its hint before the subscription above, and that event would not
    // come again.
    ReadHintFromBoard();
    RestartMoveWatchdog();
}

void AutoPlay::DisconnectBoard()
{
    App::GameState().OnGameLost.RemoveAll(this);
    App::GameState().OnGameWon.RemoveAll(this);
    DropCloud();
    Board = {};
    CurrentHint.reset();
    moveWatchdog.Stop();
}

void AutoPlay::HandleOnWinGame()
{
    ++Wins;
    EndGame();
}

void AutoPlay::HandleOnLoseGame(LossDescription* /*reason*/)
{
    ++Losses;
    EndGame();
}

// Callers raise their counter first, because this may destroy the player. The check for a running
// routine keeps a second event from starting a second return.
void AutoPlay::EndGame()
{
    if (StopWhenGameEnds) {
        DisableAutoPlay();
    } else if (!exitRoutine.IsRunning()) {
        exitRoutine = StartRoutine(ReturnToMap());
    }
}

Routine AutoPlay::ReturnToMap()
{
    co_await Engine::Seconds(Random::Range(0.0f, 4.0f));
    for (;;) {
        // Looked up before the wait, so the dialog stays on view for at least half a second. It is
        // tested afterwards, since it may have gone or begun to close by then.
        const auto dialog = GameOverDialog::Instance();
        co_await Engine::Seconds(Random::Range(0.5f, 3.0f));
        if (dialog && !dialog->IsClosing()) {
            dialog->CloseThenReturnToMap(true);
            co_return;
        }
    }
}

// A pair with either cell missing clears the hint instead of leaving the former one in place.
void AutoPlay::HandleOnHint(CellHandle cellA, CellHandle cellB)
{
    CurrentHint = cellA && cellB ? std::optional(Hint{cellA, cellB}) : std::nullopt;
}

void AutoPlay::ReadHintFromBoard()
{
    if (Board) {
        HandleOnHint(Board->CurrentHint.first, Board->CurrentHint.second);
    }
}

void AutoPlay::RestartMoveWatchdog()
{
    moveWatchdog.Stop();
    moveWatchdog = StartRoutine(MoveWatchdog());
}

// Fires once, 10 seconds after the last move or connection, and takes up the board's present hint
// in case play has stalled. Each new move starts the wait afresh.
Routine AutoPlay::MoveWatchdog()
{
    co_await Engine::Seconds(WATCHDOG_SECONDS);
    ReadHintFromBoard();
}

bool AutoPlay::IsReadyToMove() const
{
    // Who thinks does so before one move at a time.
    return ThinkingSeconds == 0 || (Board->IsAtRest() && !nextMove.IsRunning());
}

float AutoPlay::GetTimeTillMove() const
{
    if (ThinkingSeconds > 0) {
        return Random::Range(0.5f, 1.5f) * ThinkingSeconds;
    }
    // Squared, so that it is mostly quick and now and then hesitates.
    const float hesitation = Random::Range(0.2f, 1.3f);
    return hesitation * hesitation;
}

Routine AutoPlay::Swap(Hint hint)
{
    co_await Engine::Seconds(GetTimeTillMove());
    // The board may have gone during the wait. If it refuses the swap, its present hint is read so
    // that Play can try again.
    if (Board && !Board->BoardSwapCommand(hint.CellA, hint.CellB)) {
        ReadHintFromBoard();
    }
}

float AutoPlay::GetTimeTillNextCloudMove() const
{
    return Random::Range(0.5f, 1.5f) * TimeBetweenCloudMoves;
}

Routine AutoPlay::DragCloud()
{
    const auto cloud = HasMovesToSpare() ? PickAny(Board->GetActiveCellGroups()) : nullptr;
    const auto anchor = cloud ? PickAny(cloud->Anchors) : nullptr;
    // An unsuitable draw is not repeated; the next attempt comes when the cloud timer runs out
    // again.
    if (!anchor || anchor->IsOccupied() || cloud->IntersectsWithOtherCellGroupsAt(anchor)) {
        co_return;
    }
    // Kept in a member so that DisconnectBoard can put the cloud down if the level ends in
    // mid-drag.
    draggedCloud = cloud;
    cloud->BeginDrag(anchor->Owner().Position());
    const Engine::Vec3 start = cloud->GetGridPositionWRTCellGroupHandle(cloud->Owner().Position());
    const Engine::Vec3 end = cloud->GetGridPositionWRTCellGroupHandle(anchor->Owner().Position());
    // After 0.3 of the 0.75 seconds the cloud is 0.4 of the way. The loop ends without a step at
    // the full distance, and DropCloud settles the cloud on its nearest anchor.
    for (float elapsed = 0; cloud && elapsed < CLOUD_DRAG_SECONDS; elapsed += Engine::Time::Delta()) {
        cloud->DragTo(glm::mix(start, end, elapsed / CLOUD_DRAG_SECONDS));
        co_await Engine::NextFrame();
    }
    DropCloud();
}

// Emptying the member first makes a second call do nothing.
void AutoPlay::DropCloud()
{
    // Also when the game has ended meanwhile: a lifted cloud holds its cells, and the ending would wait for ever.
    if (const auto cloud = std::exchange(draggedCloud, {})) {
        cloud->AnchorToNearest();
    }
}

float AutoPlay::GetTimeTillNextBoostMoveTry() const
{
    return Board && GetMovesLeft() < ALMOST_OUT_OF_MOVES ? TimeBetweenBoostsAlmostOutOfMoves : TimeBetweenBoosts;
}

Routine AutoPlay::TryBoost()
{
    if (const auto choice = Board && HasMovesToSpare() ? DetermineBoostToUse(*Board) : std::nullopt) {
        // Taken from the player's boosts by the board command, then followed by a pause in which
        // Play makes no new move.
        Board->InvokeActiveBoost(choice->first, {choice->second});
        co_await Engine::Seconds(SECONDS_AFTER_BOOST);
    }
}

} // namespace Tessarine
