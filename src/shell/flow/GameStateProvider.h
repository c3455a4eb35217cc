/*
 * Declares the hub's queries, which ask the connected game and fall back to a fixed answer when
 * there is none. The connect and disconnect triggers set and clear the pointer that decides
 * between the two, so callers may ask at any time.
 */
#pragma once

#include "app/flow/IGameStateProvider.h"

namespace Tessarine {

/// The game-flow hub: forwards its queries to the game that the board view has connected.
class GameStateProvider : public IGameStateProvider {
public:
    bool IsConnected() const override { return GameState != nullptr; }
    void TriggerOnGameplayConnect(View::ViewBoard& board, IGameState& state) override;
    void TriggerOnGameplayDisconnect(View::ViewBoard& board) override;
    void TriggerOnGameplayLimitUpdated(ILimitState& limit) override;
    void NotifySwapSuccessful(Model::ModelCell* first, Model::ModelCell* second) override;
    void NotifySwapFailed(Model::ModelCell* first, Model::ModelCell* second) override;

    LevelDescription* Level() const override { return GameState ? GameState->Level() : nullptr; }
    void ResetFromPOLPurchase() override;
    // Without a game this is true, while GameWon and GameLost are both false. Code that needs a
    // real result must ask those two, or IsConnected first.
    bool GameOver() const override { return !GameState || GameState->GameOver(); }
    bool GameWon() const override { return GameState && GameState->GameWon(); }
    bool GameLost() const override { return GameState && GameState->GameLost(); }
    int CurrentScore() const override { return GameState ? GameState->CurrentScore() : 0; }
    int FinalScore() const override { return GameState ? GameState->FinalScore() : 0; }
    std::vector<IGoalState*> Goals() const override;
    std::vector<ILimitState*> Limits() const override;

private:
    void Forget();
    View::ViewCell* ViewOf(Model::ModelCell* cell) const;

    // Borrowed, not owned: the game is freed elsewhere, so this must be null before that happens.
    // It is set and cleared together with Board.
    IGameState* GameState = nullptr;
    View::ViewBoard* Board = nullptr;
};

} // namespace Tessarine
