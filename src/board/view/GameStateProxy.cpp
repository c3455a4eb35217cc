/*
 * Keeps the counters of one level and passes each shown change on to the hub. The game first opens
 * the goals and limits; the feedback then sends differences, which are added to the state found by
 * its description. A state is changed before the hub hears of it, so a listener that asks back
 * reads the new values. The proxy owns the states, and callers get plain pointers to them.
 */
#include "board/view/GameStateProxy.h"

#include "app/flow/IGameStateProvider.h"
#include "content/levels/GoalDescription.h"
#include "content/levels/LimitDescription.h"

namespace Tessarine::View {

/// A goal's counter as it has been shown.
class GameStateProxy::GoalState final : public IGoalState {
public:
    // The description is kept as a plain pointer and must outlive this state, because nearly all
    // the getters go through it.
    GoalState(Tessarine::GoalDescription* goal, int current, int target, int index)
        : Description(goal), CurrentValue(current), target(target), index(index)
    {
    }

    std::string Name() const override { return Description->Name(); }
    int Index() const override { return index; }
    int Remaining() const override { return Description->GetRemaining(CurrentValue, target); }
    int Completed() const override { return Description->GetCompleted(CurrentValue, target); }
    // Comes from the description, not from the target given to BeginGoal, so the two may differ.
    int InitialTarget() const override { return Description->InitialTarget; }
    float PercentComplete() const override { return Description->GetPercentComplete(CurrentValue, target); }
    int DisplayValue() const override { return Description->GetDisplayValue(CurrentValue, target); }
    std::string DisplayString() const override { return Description->GetDisplayString(CurrentValue, target); }
    std::string GetGoalTypeDescriptionString() const override { return Description->GetGoalTypeDescriptionString(); }
    // A flag set by updates, not worked out from the counter. A goal that is begun with its target
    // already reached reports false until an update says it is complete.
    bool IsComplete() const override { return Complete; }
    Engine::Sprite* GoalSprite() const override { return Description->GoalSprite; }
    bool IsScoreGoal() const override { return Description->IsScoreGoal(); }
    Tessarine::GoalDescription& GoalDescription() const override { return *Description; }

    // Public because Find and the proxy's update methods use these fields, and an enclosing class
    // has no access to a nested class's private members.
    Tessarine::GoalDescription* Description;
    int CurrentValue;
    bool Complete = false;

private:
    int target;
    int index;
};

/// A limit's use and allowance as they have been shown.
class GameStateProxy::LimitState final : public ILimitState {
public:
    LimitState(LimitDescription* limit, int current, int target, int index)
        : Description(limit), CurrentValue(current), TargetValue(target), index(index)
    {
    }

    std::string Name() const override { return Description->Name(); }
    int Index() const override { return index; }
    int Remaining() const override { return Description->GetRemaining(CurrentValue, TargetValue); }
    int Target() const override { return Description->GetTarget(CurrentValue, TargetValue); }
    int Used() const override { return Description->GetUsed(CurrentValue, TargetValue); }
    float PercentRemaining() const override { return Description->GetPercentRemaining(CurrentValue, TargetValue); }
    int DisplayValue() const override { return Description->GetDisplayValue(CurrentValue, TargetValue); }
    std::string DisplayString() const override { return Description->GetDisplayString(CurrentValue, TargetValue); }
    bool IsWarning() const override { return Warns; }
    bool IsMovesLimit() const override { return Description->IsMovesLimit(); }
    Engine::Sprite* LimitSprite() const override { return Description->LimitSprite; }

    LimitDescription* Description;
    int CurrentValue;
    // Public, unlike a goal's target, because UpdateLimitTarget moves it during play.
    int TargetValue;
    bool Warns = false;

private:
    int index;
};

namespace {

// Compares addresses, not contents: two descriptions with equal values are still two entries.
// Answers null if there is no match.
template <class State>
State* Find(const std::vector<std::unique_ptr<State>>& states, const Engine::Asset* description)
{
    const auto found =
        std::ranges::find_if(states, [=](const auto& state) { return state->Description == description; });
    return found == states.end() ? nullptr : found->get();
}

template <class State>
State& Begun(const std::vector<std::unique_ptr<State>>& states, const Engine::Asset* description)
{
    State* state = Find(states, description);
    // The throw takes no part in the type of the conditional, so the result is the state itself
    // and not a copy. The description must not be null, as its name goes into the message.
    return state ? *state : throw std::logic_error(description->Name() + " is no goal or limit of this game");
}

/// A description that is begun again keeps its place.
template <class State>
void Open(std::vector<std::unique_ptr<State>>& states, const State& state)
{
    // Overwriting the object in place keeps pointers from an earlier Goals() or Limits() valid.
    // The new state also clears Complete or Warns.
    if (State* earlier = Find(states, state.Description)) {
        *earlier = state;
    } else {
        // Each state has its own allocation, so when the vector grows only the owning pointers
        // move and the states stay where they are.
        states.push_back(std::make_unique<State>(state));
    }
}

// The caller names Interface, and State is deduced. The list is a snapshot: a state begun later is
// not in it.
template <class Interface, class State>
std::vector<Interface*> Listed(const std::vector<std::unique_ptr<State>>& states)
{
    std::vector<Interface*> list;
    std::ranges::transform(states, std::back_inserter(list), &std::unique_ptr<State>::get);
    return list;
}

} // namespace

GameStateProxy::GameStateProxy(IGameStateProvider& hub, LevelDescription* level) : hub(hub), level(level) {}

// Defined here because the vectors' unique_ptrs need the complete GoalState and LimitState to
// delete them.
GameStateProxy::~GameStateProxy() = default;

void GameStateProxy::BeginGoal(GoalDescription* goal, int current, int target)
{
    Open(goals, GoalState(goal, current, target, nextGoalIndex++));
}

void GameStateProxy::BeginLimit(LimitDescription* limit, int current, int target)
{
    Open(limits, LimitState(limit, current, target, nextLimitIndex++));
}

void GameStateProxy::UpdateScore(int pointDelta)
{
    currentScore += pointDelta;
    // Sends the new total, not the difference: 100 points and a delta of 50 announce 150.
    hub.TriggerOnScoreUpdated(currentScore);
}

void GameStateProxy::UpdateGoal(const GoalDescription* goal, int delta, bool isComplete)
{
    GoalState& state = Begun(goals, goal);
    state.CurrentValue += delta;
    // The updates of one move can be shown in any order, and a goal that is met stays met.
    state.Complete |= isComplete;
    hub.TriggerOnGameplayGoalUpdated(state);
}

void GameStateProxy::UpdateLimit(const LimitDescription* limit, int delta, bool shouldWarn)
{
    LimitState& state = Begun(limits, limit);
    state.CurrentValue += delta;
    // Assigned rather than accumulated, so the latest update decides and a warning can go away
    // again.
    state.Warns = shouldWarn;
    hub.TriggerOnGameplayLimitUpdated(state);
}

void GameStateProxy::UpdateLimitTarget(const LimitDescription* limit, int delta, bool shouldWarn)
{
    LimitState& state = Begun(limits, limit);
    // Moves the allowance and leaves the use alone: 18 used of 20 with a delta of 5 becomes 18 of
    // 25.
    state.TargetValue += delta;
    state.Warns = shouldWarn;
    hub.TriggerOnGameplayLimitUpdated(state);
}

void GameStateProxy::NotifyWinGame()
{
    // Set before the hub is told, so GameOver() is already true for whoever reacts.
    gameWon = true;
    hub.NotifyGameWon();
}

void GameStateProxy::NotifyLoseGame(LossDescription* lossDescription)
{
    gameLost = true;
    hub.NotifyGameLost(lossDescription);
}

void GameStateProxy::NotifyWinGamePending()
{
    // Sets no flag: GameOver() stays as it was until NotifyWinGame.
    hub.NotifyGameWinPending();
}

void GameStateProxy::NotifyScoringFinalized(bool win, int score, int stars)
{
    // Passes the score through without storing it; FinalScore() is set by EndScore.
    hub.NotifyGameScoringFinalized(win, score, stars);
}

void GameStateProxy::NotifyScoreRunupInProgress(const std::vector<ChainEvent*>& runupChain)
{
    hub.NotifyScoreRunupInProgress(runupChain);
}

void GameStateProxy::ResetFromPOLPurchase()
{
    if (game) {
        // Cleared before the model resets, so GameOver() no longer reports the loss while that
        // runs. Without a game nothing changes.
        gameLost = false;
        game->ResetFromPOLPurchase();
    }
}

std::vector<IGoalState*> GameStateProxy::Goals() const
{
    return Listed<IGoalState>(goals);
}

std::vector<ILimitState*> GameStateProxy::Limits() const
{
    return Listed<ILimitState>(limits);
}

} // namespace Tessarine::View
