/*
 * Runs one level from the first fill of the board to the final score, between the player's
 * commands, the board, and the goals and limits. Board events come in through listeners, and goals
 * and limits call back to report progress, a win or a loss. Running out of a limit only marks the
 * game; the verdict falls once the board is at rest. A win halts play, lets the last hurrah run,
 * and settles the score at a later idle, after leftover limits have been traded for points. Flags
 * such as `halted` and `scoreFinalized` carry this state from one callback to the next.
 */
#include "board/model/game/ModelGame.h"

#include "board/model/Arena.h"
#include "board/model/IBoardHost.h"
#include "board/model/ModelBoard.h"
#include "board/model/commands/ICommand.h"
#include "board/model/moves/MoveFinder.h"
#include "board/model/recording/IViewBlingActionFactory.h"
#include "content/levels/GoalDescription.h"
#include "content/levels/LevelDescription.h"
#include "content/levels/LimitDescription.h"
#include "content/maps/LossDescriptions.h"
#include "engine/util/Numbers.h"

#include <functional>
#include <utility>

namespace Tessarine::Model {

ModelGame::ModelGame(IGameStateProxy& gameStateProxy, const LevelDescription* level, ModelBoard& board,
                     ITimeProvider& timeProvider, std::vector<GoalItem> goals, std::vector<LimitItem> limits,
                     DescriptorArray noScrambleList, int scoreBumpForMovesRemaining, int scoreBumpForSecondsRemaining)
    : board(board), gameStateProxy(gameStateProxy), level(level), goals(std::move(goals)), limits(std::move(limits)),
      noScrambleList(std::move(noScrambleList)), scoreBumpForMovesRemaining(scoreBumpForMovesRemaining),
      scoreBumpForSecondsRemaining(scoreBumpForSecondsRemaining)
{
    timeProvider.OnGameTimeChanged.Add(this, &ModelGame::HandleOnGameTimeChanged);
    ListenToBoard();
    InitializeNewGame();
}

ModelGame::~ModelGame() = default;

void ModelGame::ListenToBoard()
{
    // Hands the board this game's own event by reference instead of a copy, so that listeners who
    // join the game's event later are reached too.
    const auto forwardTo = [](auto& event) { return std::cref(event); };
    board.OnPieceDestroyed.Add(this, forwardTo(OnPieceDestroyed));
    board.OnFixtureDestroyed.Add(this, forwardTo(OnFixtureDestroyed));
    board.OnFixtureDescriptorDirty.Add(this, forwardTo(OnFixtureDescriptorDirty));
    board.OnPieceDescriptorDirty.Add(this, forwardTo(OnPieceDescriptorDirty));
    board.OnDestroyPieceDescriptors.Add(this, forwardTo(OnDestroyPieceDescriptors));
    board.OnScrambleFailed.Add(this, &ModelGame::HandleOnScrambleFailed);
    board.OnNoMovesRemaining.Add(this, &ModelGame::HandleOnNoMovesRemaining);
    board.OnIdle.Add(this, &ModelGame::HandleOnIdle);
    board.OnScoreGameplayPoints.Add(this, &ModelGame::HandleScoreGameplayPoints);
}

void ModelGame::InitializeNewGame()
{
    gameStateProxy.BeginScore(currentScore);
    for (const LimitItem& item : limits) {
        item.Limit->AttachToGame(*this, item.Value);
    }
    for (const GoalItem& item : goals) {
        item.Goal->AttachToGame(*this, item.Value);
    }
}

bool ModelGame::BoardBeginGame()
{
    halted = !board.FillBoardCommand();
    board.PreGameCommand();
    // The goals look at their targets only after the fill and the pre-game command, when the board
    // has its opening contents.
    for (const GoalItem& item : goals) {
        item.Goal->EvaluateInitialTarget();
    }
    started = !halted;
    return started;
}

// The swap's outcome comes back through `OnSwapResultHandler`, which is where the move is counted.
bool ModelGame::BoardSwapCommand(ModelCell* cellA, ModelCell* cellB)
{
    return TakesSwaps() &&
           board.SwapCommand(cellA, cellB, true, std::bind_front(&ModelGame::OnSwapResultHandler, this));
}

bool ModelGame::BoardSwapCommand(ModelCell* cellA, int direction)
{
    return TakesSwaps() &&
           board.SwapCommand(cellA, direction, true, std::bind_front(&ModelGame::OnSwapResultHandler, this));
}

bool ModelGame::BoardDeleteOneCommand(ModelCell* cell)
{
    return !halted && board.DeleteOneCommand(cell);
}

bool ModelGame::BoardHammerBoostCommand(ModelCell* cell)
{
    return !halted && board.HammerBoostCommand(cell);
}

void ModelGame::OnSwapResultHandler(bool success, bool moveConsumed, ModelCell* a, ModelCell* b, IBoardEvent* why)
{
    // A swap that costs no move skips the counting, but still gets its feedback and `OnSwap`
    // below.
    if (moveConsumed) {
        // The game goes on, and is won where it ends. A blast that this very swap has set off is still to be seen.
        if (pendingVictoryCauseEvent && HasStartedEvent(pendingVictoryCauseEvent).IsFinished()) {
            SetPendingVictoryCause(why, std::array{a, b});
        }
        ++playerMove;
        OnMovesChanged(playerMove, why);
        OnModelScoreChanged(currentScore, why, std::array{a, b});
        board.NotifyMoveComplete();
    }
    board.BlingActionFactory().CreateSwapResultBlingAction(why, success, a, b);
    board.BlingActionFactory().CreateSwapAudioBlingAction(why, success, a);
    OnSwap(success, a, b);
}

// There is room for one command: a later one replaces it, and after a win none is taken.
void ModelGame::EnqueueLastHurrahCommand(ICommand* command)
{
    if (!won) {
        lastCommand = command;
    }
}

bool ModelGame::DequeueLastHurrahCommands()
{
    if (!lastCommand) {
        return false;
    }
    // The slot is emptied before the command is submitted, so it runs once. Reopening makes the
    // celebration count as incomplete, which keeps `NotifyGameOverAndIdle` from settling the score
    // before the command has played out.
    std::exchange(lastCommand, nullptr)->SubmitToIdleQueue();
    board.LastHurrah.Reopen();
    return true;
}

FixtureList ModelGame::TakeFixtureCensus(const Descriptor* withDescriptor) const
{
    return board.TakeFixtureCensus(withDescriptor);
}

PieceList ModelGame::TakePieceCensus(const Descriptor* withDescriptor) const
{
    return board.TakePieceCensus(withDescriptor);
}

CellList ModelGame::TakeAlchemyCensus(const std::vector<AlchemyStateDescription>& states) const
{
    return board.TakeAlchemyCensus(states);
}

void ModelGame::BeginGoal(GoalDescription* goal, int current, int target)
{
    gameStateProxy.BeginGoal(goal, current, target);
}

void ModelGame::BeginLimit(LimitDescription* limit, int current, int target)
{
    gameStateProxy.BeginLimit(limit, current, target);
}

void ModelGame::UpdateGoal(GoalDescription* goal, int delta, IBoardEvent* why, bool complete)
{
    board.BlingActionFactory().CreateUpdateGoalBlingAction(why, goal, delta, complete);
}

void ModelGame::UpdateLimit(LimitDescription* limit, int delta, IBoardEvent* why, bool warn)
{
    board.BlingActionFactory().CreateUpdateLimitBlingAction(why, limit, delta, warn);
}

void ModelGame::UpdateLimitTarget(LimitDescription* limit, int delta, IBoardEvent* why, bool warn)
{
    board.BlingActionFactory().CreateUpdateLimitTargetBlingAction(why, limit, delta, warn);
}

int ModelGame::GetLimitRemaining() const
{
    return limits.empty() ? 0 : limits.front().Limit->LimitRemaining();
}

void ModelGame::HandleOnGameTimeChanged(int seconds)
{
    if (!halted) {
        OnTimeChanged(seconds);
    }
}

void ModelGame::HandleScoreGameplayPoints(IBoardEvent* fence, const CellList& cells, int points, ScoreStyle style)
{
    // A bonus reaches the score only when its points have flown up: `arrival` takes the place of
    // the fence for the score update. Styles other than these two show no points here, but still
    // score.
    if (style == ScoreStyle::Bonus) {
        auto* arrival = board.GetArena().New<TriggerEvent>();
        board.BlingActionFactory().CreateScoreFlyUpBlingAction(fence, cells, points, arrival);
        fence = arrival;
    } else if (style == ScoreStyle::Match) {
        board.BlingActionFactory().CreateScoreBlingAction(fence, cells, points);
    }
    IncrementScore(points, fence, cells);
}

void ModelGame::IncrementScore(int points, IBoardEvent* why, CellSpan participants)
{
    if (scoreFinalized) {
        return;
    }
    // Added as a double, because an int sum could overflow: 2147483600 plus 100 is held as
    // 2147483700 until `Saturate` brings it back into the range of an int.
    currentScore = Engine::Numbers::Saturate(static_cast<double>(currentScore) + points);
    board.BlingActionFactory().CreateUpdateScoreBlingAction(why, points);
    OnModelScoreChanged(currentScore, why, participants);
}

void ModelGame::HandleOnNoMovesRemaining()
{
    if (!halted) {
        board.ScrambleCommand(noScrambleList, false);
    }
    OnNoMovesRemaining();
}

void ModelGame::HandleOnScrambleFailed(IBoardEvent* why)
{
    if (halted) {
        return;
    }
    playersGonnaLose = true;
    // The loss waits for a fence over the entire board, and the notice to the host hangs on the
    // same event. Unlike `LoseGame`, this path neither waits for an idle nor looks at the goals.
    lossCauseEvent = board.GetEntireBoardFence(why);
    board.BlingActionFactory().CreateGenericBlingAction(
        lossCauseEvent, [&host = board.Host()] { host.NotifyScrambleFailed(); }, false);
    GameLost(lossCauseEvent, LossDescriptions::NoMoreScrambles());
}

void ModelGame::WinGame(GoalDescription* /*goal*/, IBoardEvent* why, CellSpan participants)
{
    // A board that never got started still counts its goals, but the check on `halted` below keeps
    // it from winning.
    if (halted && started) {
        return;
    }
    // The count climbs to zero, so the goals' holds must have taken it below: from -3, three met
    // goals bring it to -2, -1 and 0, and the last one wins.
    ++victoryRefCount;
    if (AllGoalsMetOrPending()) {
        board.TurnOffGoalTogglesCommand();
    }
    if (!halted && victoryRefCount == 0) {
        GameWon(why, participants);
    }
}

void ModelGame::PendingWinGame(GoalDescription* /*goal*/, IBoardEvent* why, CellSpan participants)
{
    // With several pending goals, the latest one supplies the cause and the cells. The win itself
    // is left to `DecideOutcome`.
    SetPendingVictoryCause(why, participants);
    ++pendingVictoryRefCount;
    if (AllGoalsMetOrPending()) {
        board.TurnOffGoalTogglesCommand();
    }
}

void ModelGame::SetPendingVictoryCause(IBoardEvent* why, CellSpan participants)
{
    pendingVictoryCauseEvent = why;
    // The cells are copied because the span may not outlive the call: `OnSwapResultHandler` passes
    // a temporary array.
    pendingVictoryParticipants.assign(participants.begin(), participants.end());
}

void ModelGame::LoseGame(const LossDescription* loss, bool wantLastHurrah, IBoardEvent* why)
{
    // Running out of moves does not displace a loss that is already under way. Another reason
    // does, and takes over the cause as well.
    if (playersGonnaLose && loss == LossDescriptions::OutOfMoves()) {
        return;
    }
    lossReasonDescription = loss;
    const auto allowsLastHurrah = [](const GoalItem& item) { return item.Goal->AllowLastHurrahOnLoss; };
    // One goal that allows it is enough. The outcome is decided after this, so what the last
    // hurrah clears can still meet a goal.
    if (wantLastHurrah && std::ranges::any_of(goals, allowsLastHurrah)) {
        StartLastHurrahOnce();
    }
    playersGonnaLose = true;
    lossCauseEvent = why;
    board.MoveFinder().ForceFlushes(true);

    // Time can run out on a board that is idle already, and would never say so again.
    if (!halted && board.IsAtRest()) {
        DecideOutcome();
    } else if (!halted) {
        board.RequestIdleReport();
    }
}

void ModelGame::StartLastHurrahOnce()
{
    // The flag is set as it is tested, so a last hurrah that ran when the limit did is not
    // repeated by `GameWon`.
    if (!std::exchange(hadLastHurrah, true)) {
        board.LastHurrahCommand();
    }
}

void ModelGame::HandleOnIdle(bool idled, int /*cascadeCounter*/)
{
    if (!idled) {
        return;
    }
    // After the end, an idle moves the final score along; before it, an idle settles the loss that
    // `LoseGame` left open.
    if (halted) {
        NotifyGameOverAndIdle();
    } else if (playersGonnaLose) {
        DecideOutcome();
    }
}

void ModelGame::DecideOutcome()
{
    // Running out of a limit with every goal met or pending is a win, credited to the recorded
    // cause.
    if (AllGoalsMetOrPending()) {
        GameWon(pendingVictoryCauseEvent, pendingVictoryParticipants);
    } else {
        // The blasts of a last hurrah could still have won: nobody is told before they have been seen.
        GameLost(hadLastHurrah ? board.GetEntireBoardFence(lossCauseEvent) : lossCauseEvent, lossReasonDescription);
    }
}

void ModelGame::Halt()
{
    IBoardHost& host = board.Host();
    host.SetLastUsedMoveCount(limits.empty() ? 0 : host.FirstLimitUsed());
    host.SendGameOver();
    // From here on delete and hammer commands are refused, the clock is no longer passed on, and
    // idles go to `NotifyGameOverAndIdle`.
    halted = true;
}

void ModelGame::GameWon(IBoardEvent* why, CellSpan participants)
{
    Halt();
    won = true;
    // This score is provisional: the last hurrah and the leftover limits can still add to it.
    OnWinGame({why, participants, nullptr, currentScore, level, goals, limits});
    board.BlingActionFactory().CreateGamePendingWinBlingAction(why);
    board.BlingActionFactory().CreateGameWonBlingAction(why, level);
    board.ButterfliesCanEscape = false;
    StartLastHurrahOnce();
    // The score becomes final at the next idle. If the last hurrah ran when the limit did, nothing else brings one.
    board.RequestIdleReport();
}

void ModelGame::GameLost(IBoardEvent* why, const LossDescription* loss)
{
    constexpr int STARS = 0;
    Halt();
    lost = true;
    OnLoseGame({why, {}, loss, currentScore, level, goals, limits});
    board.BlingActionFactory().CreateGameLostBlingAction(why, level, loss);
    board.BlingActionFactory().CreateScoreFinalizedBlingAction(why, won, currentScore, STARS);
    // A loss settles its score at once, without waiting for an idle, so `IncrementScore` drops any
    // points that come later.
    FinalizeScore(STARS);
}

void ModelGame::NotifyGameOverAndIdle()
{
    // Idles can come repeatedly; only one that finds the celebration completed gets through, and
    // `scoreFinalized` shuts out those after it.
    if (!won || scoreFinalized || !board.LastHurrah.IsCompleted()) {
        return;
    }
    // A held command goes first, since its points must still count. A later idle comes back here
    // to finish.
    if (DequeueLastHurrahCommands()) {
        board.LastHurrahOnIdle();
        return;
    }
    IViewBlingActionFactory& feedback = board.BlingActionFactory();
    // Fetched before the bonuses queue feedback of their own, so that the run-up waits for what
    // was outstanding until now and not for itself.
    IBoardEvent* outstanding = feedback.OutstandingViewActions();
    const std::vector<ChainEvent*> runUp = ApplyPostWinScoreBonuses();
    // Read after the bonuses, which may lift the score over another star's threshold.
    const int stars = level ? level->GetStarsEarned(currentScore) : 0;
    feedback.CreateScoreFinalizedBlingAction(runUp.back(), won, currentScore, stars);
    feedback.CreateScoreRunupBlingAction(outstanding, runUp);
    FinalizeScore(stars);
}

/// Answers one event for each step of the run-up, and at least one.
std::vector<ChainEvent*> ModelGame::ApplyPostWinScoreBonuses()
{
    // The limits are saved before the loop below starts to use them up.
    for (const LimitItem& item : limits) {
        item.Limit->SaveLimitStateAsFinal();
    }
    std::vector<ChainEvent*> runUp;
    // The event is made before the limits are asked, so the caller can rely on `back()` even
    // without limits. One limit with 3 units left gives three events, and so do two limits with 3
    // and 1.
    do {
        runUp.push_back(board.GetArena().New<ChainEvent>());
    } while (ExchangeLimitForScore(runUp.back()));
    return runUp;
}

/// Turns one unit of every limit into score, and answers whether any has more.
bool ModelGame::ExchangeLimitForScore(IBoardEvent* why)
{
    bool more = false;
    for (const LimitItem& item : limits) {
        // `|=` evaluates its right side every time, so each limit gives up its unit even when an
        // earlier one has already answered that it has more.
        more |= item.Limit->ExchangeLimitForScoreOnWin(why);
    }
    return more;
}

void ModelGame::FinalizeScore(int stars)
{
    board.Host().NotifyGameScoreFinalizing(won, currentScore, stars);
    board.GameOverSoNoMoreDestructionBonuses();
    // From here `IncrementScore` drops points, so the total handed to the proxy next can no longer
    // move.
    scoreFinalized = true;
    gameStateProxy.EndScore(currentScore);
}

void ModelGame::ResetFromPOLPurchase()
{
    // Only what the loss set is undone. The score, the move count and the counts of met goals
    // stay, so play goes on from where it was lost, and a later end may have a last hurrah again.
    halted = false;
    lost = false;
    scoreFinalized = false;
    playersGonnaLose = false;
    hadLastHurrah = false;
    board.ResumeAfterLoss();
    board.Host().NotifyGameResetFromLoss();
    // Takes back the forced flushes that `LoseGame` switched on.
    board.MoveFinder().ForceFlushes(false);
}

} // namespace Tessarine::Model
