#pragma once

#include "app/flow/IGameState.h"
#include "board/model/game/IModelGame.h"

#include <memory>

namespace Tessarine {
class IGameStateProvider;
} // namespace Tessarine

namespace Tessarine::View {

/// The score, goals and limits of a level as the player has seen them so far. It lags the model by the feedback that
/// has not yet run, and announces each change on the game-flow hub.
class GameStateProxy final : public Model::IGameStateProxy, public IGameState {
public:
    GameStateProxy(IGameStateProvider& hub, LevelDescription* level);
    ~GameStateProxy() override;

    void SetGame(Model::IGame* modelGame) { game = modelGame; }

    // For the game. None of these is announced.
    void BeginScore(int startScore) override { currentScore = startScore; }
    void BeginGoal(GoalDescription* goal, int current, int target) override;
    void BeginLimit(LimitDescription* limit, int current, int target) override;
    void EndScore(int score) override { finalScore = score; }

    // For the feedback. Updating a goal or limit that was never begun throws.
    void UpdateScore(int pointDelta);
    void UpdateGoal(const GoalDescription* goal, int delta, bool isComplete);
    void UpdateLimit(const LimitDescription* limit, int delta, bool shouldWarn);
    void UpdateLimitTarget(const LimitDescription* limit, int delta, bool shouldWarn);
    void NotifyWinGame();
    void NotifyLoseGame(LossDescription* lossDescription);
    void NotifyWinGamePending();
    void NotifyScoringFinalized(bool win, int score, int stars);
    void NotifyScoreRunupInProgress(const std::vector<ChainEvent*>& runupChain);

    LevelDescription* Level() const override { return level; }
    void ResetFromPOLPurchase() override;
    bool GameOver() const override { return gameWon || gameLost; }
    bool GameWon() const override { return gameWon; }
    bool GameLost() const override { return gameLost; }
    int CurrentScore() const override { return currentScore; }
    int FinalScore() const override { return finalScore; }
    /// The states last as long as the level, and later updates change them.
    std::vector<IGoalState*> Goals() const override;
    std::vector<ILimitState*> Limits() const override;

private:
    class GoalState;
    class LimitState;

    IGameStateProvider& hub;
    LevelDescription* level;
    Model::IGame* game = nullptr;
    std::vector<std::unique_ptr<GoalState>> goals;
    std::vector<std::unique_ptr<LimitState>> limits;
    int nextGoalIndex = 0;
    int nextLimitIndex = 0;
    int currentScore = 0;
    int finalScore = 0;
    bool gameWon = false;
    bool gameLost = false;
};

} // namespace Tessarine::View
