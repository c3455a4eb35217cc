/*
 * Checks the hub through which listeners follow the running game. A fake game is connected and
 * disconnected with the Trigger methods, and the tests read the hub's getters inside the callbacks
 * and afterwards. The game has to stay readable while disconnect listeners run and be gone once
 * they are done.
 */
#include "shell/flow/GameStateProvider.h"

#include <gmock/gmock.h>

namespace Tessarine {
namespace {

struct WonGame : IGameState {
    LevelDescription* Level() const override { return nullptr; }
    void ResetFromPOLPurchase() override {}
    bool GameOver() const override { return true; }
    bool GameWon() const override { return true; }
    bool GameLost() const override { return false; }
    int CurrentScore() const override { return 900; }
    // Differs from CurrentScore, so a hub that mixed up the two scores would hand listeners 900
    // instead of 1200.
    int FinalScore() const override { return 1200; }
    std::vector<IGoalState*> Goals() const override { return {}; }
    std::vector<ILimitState*> Limits() const override { return {}; }
};

// The numbers agree with each other: 7 of 20 used leave 13, and 13 / 20 is 0.65.
struct Limit : ILimitState {
    std::string Name() const override { return "Limit"; }
    int Index() const override { return 0; }
    int Remaining() const override { return 13; }
    int Target() const override { return 20; }
    int Used() const override { return 7; }
    float PercentRemaining() const override { return 0.65f; }
    int DisplayValue() const override { return 13; }
    std::string DisplayString() const override { return "13"; }
    bool IsWarning() const override { return false; }
    bool IsMovesLimit() const override { return countsMoves; }
    Engine::Sprite* LimitSprite() const override { return nullptr; }

    bool countsMoves = false;
};

struct GameStateProviderTest : testing::Test, Engine::Tracked {
    GameStateProvider hub;
    WonGame game;
    /// The hub only hands the board on.
    View::ViewBoard& board = *reinterpret_cast<View::ViewBoard*>(&game);
    std::vector<int> seen;
};

TEST_F(GameStateProviderTest, ListenersSeeTheGameAsItComesAndGoes)
{
    const auto noteScore = [this](View::ViewBoard&) { seen.push_back(hub.FinalScore()); };
    hub.OnGameplayConnect.Add(this, noteScore);
    hub.OnGameplayDisconnect.Add(this, noteScore);
    hub.TriggerOnGameplayConnect(board, game);
    hub.TriggerOnGameplayDisconnect(board);

    // The second 1200 is noted during the disconnect, so the hub must let go of the game after its
    // listeners have run, not before.
    EXPECT_THAT(seen, testing::ElementsAre(1200, 1200));
    EXPECT_TRUE(hub.GameOver());
    // The fake still says that it is won; without it the hub answers for no game, which counts as
    // over but not won, with a score of 0.
    EXPECT_FALSE(hub.GameWon());
    EXPECT_EQ(hub.FinalScore(), 0);
}

TEST_F(GameStateProviderTest, TheGameIsForgottenEvenIfAListenerFails)
{
    hub.OnGameplayDisconnect.Add(this, [](View::ViewBoard&) { throw std::runtime_error("listener"); });
    hub.TriggerOnGameplayConnect(board, game);
    // The exception reaches the caller, yet the hub must have dropped its game by then, or it
    // would keep pointing at one that may be destroyed.
    EXPECT_THROW(hub.TriggerOnGameplayDisconnect(board), std::runtime_error);
    EXPECT_FALSE(hub.IsConnected());
}

TEST_F(GameStateProviderTest, OnlyAMovesLimitCompletesAMove)
{
    hub.OnMoveComplete.Add(this, [this](int move) { seen.push_back(move); });
    Limit limit;
    // This update must add nothing to the list. The next one counts moves and passes on Used(),
    // which is 7.
    hub.TriggerOnGameplayLimitUpdated(limit);
    limit.countsMoves = true;
    hub.TriggerOnGameplayLimitUpdated(limit);
    EXPECT_THAT(seen, testing::ElementsAre(7));
}

} // namespace
} // namespace Tessarine
