#pragma once

#include "app/flow/IGameState.h"
#include "engine/core/Event.h"

namespace Tessarine {

/// The game-flow hub: where the progress of the level in play is announced and asked about. It outlives every level.
/// Between levels the game is over, neither won nor lost, with no score, level, goals or limits.
class IGameStateProvider : public IGameState {
public:
    Engine::Event<> OnGameWon;
    Engine::Event<> OnGameWinPending;
    Engine::Event<LossDescription*> OnGameLost;
    /// Win, score, stars: the model knows the result, the view has yet to show it.
    Engine::Event<bool, int, int> OnScoreWillBecomeFinal;
    /// Win, score, stars: the view has shown the result.
    Engine::Event<bool, int, int> OnScoreFinalized;
    Engine::Event<> OnLastHurrahExplosionComplete;
    Engine::Event<LevelDescription*> OnGameplayEnter;
    Engine::Event<> OnAboutToLoadIntoMapScene;
    Engine::Event<> OnAboutToLoadIntoLevelScene;
    Engine::Event<> OnGameplayExit;
    Engine::Event<View::ViewBoard&> OnGameplayConnect;
    Engine::Event<View::ViewBoard&> OnGameplayDisconnect;
    Engine::Event<int> OnScoreChanged;
    Engine::Event<> OnBoardBeginGame;
    Engine::Event<IGoalState&> OnGameplayGoalUpdated;
    Engine::Event<ILimitState&> OnGameplayLimitUpdated;
    /// The number of moves made so far.
    Engine::Event<int> OnMoveComplete;
    Engine::Event<View::ViewCell*, View::ViewCell*> OnSwapSuccessful;
    Engine::Event<View::ViewCell*, View::ViewCell*> OnSwapFailed;
    Engine::Event<> OnScrambleBegin;
    Engine::Event<> OnScrambleFailed;
    Engine::Event<const std::vector<ChainEvent*>&> OnScoreRunupInProgress;
    Engine::Event<> OnGameResetFromLoss;
    Engine::Event<bool> OnActionsActive;
    /// +1 when an effect that the end of the level must wait for starts, -1 when it ends.
    Engine::Event<int> OnLastHurrahHoldRef;
    Engine::Event<bool> OnControlDisabled;

    /// False between levels, when an empty list of goals or limits only means that there is no game.
    virtual bool IsConnected() const = 0;
    /// Listeners of either notification can query the game.
    virtual void TriggerOnGameplayConnect(View::ViewBoard& board, IGameState& state) = 0;
    virtual void TriggerOnGameplayDisconnect(View::ViewBoard& board) = 0;
    /// The update of a moves limit also tells that a move is complete.
    virtual void TriggerOnGameplayLimitUpdated(ILimitState& limit) = 0;
    virtual void NotifySwapSuccessful(Model::ModelCell* first, Model::ModelCell* second) = 0;
    virtual void NotifySwapFailed(Model::ModelCell* first, Model::ModelCell* second) = 0;

    void TriggerOnGameplayEnter(LevelDescription* level) { OnGameplayEnter(level); }
    void TriggerOnGameplayExit() { OnGameplayExit(); }
    void TriggerOnAboutToLoadIntoLevelScene() { OnAboutToLoadIntoLevelScene(); }
    void TriggerOnAboutToLoadIntoMapScene() { OnAboutToLoadIntoMapScene(); }
    void TriggerOnScoreUpdated(int score) { OnScoreChanged(score); }
    void TriggerOnGameplayGoalUpdated(IGoalState& goal) { OnGameplayGoalUpdated(goal); }
    void NotifyBoardBeginGame() { OnBoardBeginGame(); }
    void NotifyGameWon() { OnGameWon(); }
    void NotifyGameWinPending() { OnGameWinPending(); }
    void NotifyLastHurrahExplosionComplete() { OnLastHurrahExplosionComplete(); }
    void NotifyGameLost(LossDescription* loss) { OnGameLost(loss); }
    void NotifyGameScoreFinalizing(bool win, int score, int stars) { OnScoreWillBecomeFinal(win, score, stars); }
    void NotifyGameScoringFinalized(bool win, int score, int stars) { OnScoreFinalized(win, score, stars); }
    void NotifyScoreRunupInProgress(const std::vector<ChainEvent*>& chain) { OnScoreRunupInProgress(chain); }
    void NotifyMoveComplete(int playerMove) { OnMoveComplete(playerMove); }
    void NotifyScrambleBegin() { OnScrambleBegin(); }
    void NotifyScrambleFailed() { OnScrambleFailed(); }
    void NotifyGameResetFromLoss() { OnGameResetFromLoss(); }
    void NotifyActionsActive(bool active) { OnActionsActive(active); }
    void NotifyLastHurrabhHoldRefIncrement(int change) { OnLastHurrahHoldRef(change); }
    void NotifyControlDisabled(bool disabled) { OnControlDisabled(disabled); }
};

} // namespace Tessarine
