#pragma once

#include "map/postlevel/PostLevelTransitionState.h"

// The post-level states that belong to the map itself.

namespace Tessarine::Events {
struct ConstellationsDialogClosed;
}

namespace Tessarine::Map {

/// Pops the new stars on the node of the level just won.
class PostLevelAnimateStars final : public PostLevelTransitionState {
protected:
    Engine::Routine RunStateCoroutine() override;
};

/// Begins the island's tutorial if one is due, and waits for it. The tutorial decides which input the map takes.
class PostLevelFUE final : public PostLevelTransitionState {
public:
    bool canRunWithoutStateData() const override { return true; }
    bool BlocksAllMapInput() const override { return false; }

protected:
    void Setup() override;
    Engine::Routine RunStateCoroutine() override;
    void Cleanup() override;

private:
    void OnConstellationsClosed(const Events::ConstellationsDialogClosed&) { constellationsHasClosed = true; }

    /// Closing the constellations ends the wait, even if the tutorial goes on.
    bool constellationsHasClosed = false;
};

/// After an island's last level, congratulates the player and moves on: to the next island, or home from an event.
class PostLevelChangeIsland final : public PostLevelTransitionState {
protected:
    Engine::Routine RunStateCoroutine() override;

private:
    bool ShouldRun() const;
    Engine::Routine MoveToIsland(int index);
};

/// Opens the node of the next level, if it is still locked.
class PostLevelUnockNextNode final : public PostLevelTransitionState {
protected:
    Engine::Routine RunStateCoroutine() override;
};

/// Shows the reward for finishing an event's campaign. It was granted with the win, so nothing is lost if this is not
/// run.
class PostLevelRewardCheck final : public PostLevelTransitionState {
public:
    /// Leaves the reward's coins off the map's counter until the player has been told of them.
    static void HoldBackCoins(const StateData& data);

protected:
    Engine::Routine RunStateCoroutine() override;
};

} // namespace Tessarine::Map
