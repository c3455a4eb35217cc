#pragma once

#include "board/model/game/IModelGame.h"

namespace Tessarine::Model {

/// The game of one level: keeps the score and the moves, feeds the goals and limits, and decides the outcome.
class ModelGame final : public IModelGame {
public:
    /// Attaches the limits and the goals. `level` may be null.
    ModelGame(IGameStateProxy& gameStateProxy, const LevelDescription* level, ModelBoard& board,
              ITimeProvider& timeProvider, std::vector<GoalItem> goals, std::vector<LimitItem> limits,
              DescriptorArray noScrambleList, int scoreBumpForMovesRemaining, int scoreBumpForSecondsRemaining);
    ~ModelGame() override;

    /// Fills the board and starts play. Seed the board's random source first.
    bool BoardBeginGame();

    // The player's commands; each answers whether it was accepted.
    bool BoardSwapCommand(ModelCell* cellA, ModelCell* cellB);
    bool BoardSwapCommand(ModelCell* cellA, int direction);
    bool BoardDeleteOneCommand(ModelCell* cell);
    bool BoardHammerBoostCommand(ModelCell* cell);

    /// Keeps a super boost to be played once more after a win, in place of any earlier one.
    void EnqueueLastHurrahCommand(ICommand* command);
    /// Submits that boost; false when there is none.
    bool DequeueLastHurrahCommands();

    int PlayerMove() const { return playerMove; }
    int CurrentScore() const { return currentScore; }
    bool Won() const { return won; }
    bool Lost() const { return lost; }
    /// The game takes no more commands.
    bool Halted() const { return halted; }
    /// A limit has run out, and the board has yet to settle.
    bool PlayersGonnaLose() const { return playersGonnaLose; }
    bool ScoreFinalized() const { return scoreFinalized; }
    const std::vector<GoalItem>& Goals() const { return goals; }
    const std::vector<LimitItem>& Limits() const { return limits; }

    const LevelDescription* Level() const override { return level; }
    void ResetFromPOLPurchase() override;
    FixtureList TakeFixtureCensus(const Descriptor* withDescriptor) const override;
    PieceList TakePieceCensus(const Descriptor* withDescriptor) const override;
    CellList TakeAlchemyCensus(const std::vector<AlchemyStateDescription>& states) const override;
    void BeginGoal(GoalDescription* goal, int current, int target) override;
    void BeginLimit(LimitDescription* limit, int current, int target) override;
    void UpdateGoal(GoalDescription* goal, int delta, IBoardEvent* why, bool complete) override;
    void UpdateLimit(LimitDescription* limit, int delta, IBoardEvent* why, bool warn) override;
    void UpdateLimitTarget(LimitDescription* limit, int delta, IBoardEvent* why, bool warn) override;
    void HoldForWin() override { --victoryRefCount; }
    void WinGame(GoalDescription* goal, IBoardEvent* why, CellSpan participants) override;
    void PendingWinGame(GoalDescription* goal, IBoardEvent* why, CellSpan participants) override;
    void LoseGame(const LossDescription* loss, bool wantLastHurrah, IBoardEvent* why) override;
    void IncrementScore(int points, IBoardEvent* why, CellSpan participants) override;
    int GetLimitRemaining() const override;
    int ScoreForMovesLeft() const override { return scoreBumpForMovesRemaining; }
    int ScoreForSecondsLeft() const override { return scoreBumpForSecondsRemaining; }

private:
    void ListenToBoard();
    void InitializeNewGame();

    void HandleOnGameTimeChanged(int seconds);
    void HandleScoreGameplayPoints(IBoardEvent* fence, const CellList& cells, int points, ScoreStyle style);
    void HandleOnNoMovesRemaining();
    void HandleOnScrambleFailed(IBoardEvent* why);
    void HandleOnIdle(bool idled, int cascadeCounter);
    void OnSwapResultHandler(bool success, bool moveConsumed, ModelCell* a, ModelCell* b, IBoardEvent* why);

    bool TakesSwaps() const { return !halted && !playersGonnaLose; }
    bool AllGoalsMetOrPending() const { return victoryRefCount + pendingVictoryRefCount == 0; }
    void SetPendingVictoryCause(IBoardEvent* why, CellSpan participants);
    void StartLastHurrahOnce();
    void DecideOutcome();
    void Halt();
    void GameWon(IBoardEvent* why, CellSpan participants);
    void GameLost(IBoardEvent* why, const LossDescription* loss);
    void NotifyGameOverAndIdle();
    std::vector<ChainEvent*> ApplyPostWinScoreBonuses();
    bool ExchangeLimitForScore(IBoardEvent* why);
    void FinalizeScore(int stars);

    ModelBoard& board;
    IGameStateProxy& gameStateProxy;
    const LevelDescription* level;
    std::vector<GoalItem> goals;
    std::vector<LimitItem> limits;
    DescriptorArray noScrambleList;
    int scoreBumpForMovesRemaining;
    int scoreBumpForSecondsRemaining;

    int playerMove = 0;
    int currentScore = 0;
    bool started = false;
    bool halted = false;
    bool won = false;
    bool lost = false;
    bool scoreFinalized = false;
    bool playersGonnaLose = false;
    bool hadLastHurrah = false;

    /// Minus the number of goals that have not been met outright.
    int victoryRefCount = 0;
    int pendingVictoryRefCount = 0;
    IBoardEvent* pendingVictoryCauseEvent = nullptr;
    CellList pendingVictoryParticipants;
    IBoardEvent* lossCauseEvent = nullptr;
    const LossDescription* lossReasonDescription = nullptr;
    ICommand* lastCommand = nullptr;
};

} // namespace Tessarine::Model
