/*
 * Links the running game with the code that watches it. Connecting stores pointers to the board
 * and the game, and disconnecting clears them; in between, queries go to the game and swaps are
 * reported to listeners as view cells, looked up through the board. With no game connected, the
 * lists come back empty and the reset does nothing.
 */
#include "shell/flow/GameStateProvider.h"

#include "board/view/ViewBoard.h"

namespace Tessarine {

void GameStateProvider::TriggerOnGameplayConnect(View::ViewBoard& board, IGameState& state)
{
    // Both pointers are set before the event, so a listener can already query the new game.
    Board = &board;
    GameState = &state;
    OnGameplayConnect(board);
}

void GameStateProvider::TriggerOnGameplayDisconnect(View::ViewBoard& board)
{
    // The game is about to be freed, so it must be forgotten even when a listener fails.
    try {
        // Listeners run while the pointers are still set and can read the final state of the game.
        OnGameplayDisconnect(board);
    } catch (...) {
        Forget();
        throw;
    }
    Forget();
}

void GameStateProvider::TriggerOnGameplayLimitUpdated(ILimitState& limit)
{
    OnGameplayLimitUpdated(limit);
    if (limit.IsMovesLimit()) {
        // For a limit counted in moves, the used amount doubles as the number of the move just
        // completed; other kinds of limit raise no move event.
        OnMoveComplete(limit.Used());
    }
}

void GameStateProvider::NotifySwapSuccessful(Model::ModelCell* first, Model::ModelCell* second)
{
    // The two cell lookups are skipped when nobody listens.
    if (OnSwapSuccessful.HasListeners()) {
        OnSwapSuccessful(ViewOf(first), ViewOf(second));
    }
}

void GameStateProvider::NotifySwapFailed(Model::ModelCell* first, Model::ModelCell* second)
{
    if (OnSwapFailed.HasListeners()) {
        OnSwapFailed(ViewOf(first), ViewOf(second));
    }
}

void GameStateProvider::ResetFromPOLPurchase()
{
    if (GameState) {
        GameState->ResetFromPOLPurchase();
    }
}

std::vector<IGoalState*> GameStateProvider::Goals() const
{
    return GameState ? GameState->Goals() : std::vector<IGoalState*>();
}

std::vector<ILimitState*> GameStateProvider::Limits() const
{
    return GameState ? GameState->Limits() : std::vector<ILimitState*>();
}

void GameStateProvider::Forget()
{
    GameState = nullptr;
    Board = nullptr;
}

// Gives null when no board is connected, so a listener must be ready for cells without a view.
View::ViewCell* GameStateProvider::ViewOf(Model::ModelCell* cell) const
{
    return Board ? Board->FromHandle(cell).Get() : nullptr;
}

} // namespace Tessarine
