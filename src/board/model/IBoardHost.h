#pragma once

#include "board/model/ModelFwd.h"

namespace Tessarine::Model {

/// The player's luck in the level being played.
class ILuckModel {
public:
    virtual ~ILuckModel() = default;

    /// May be null, which counts as no luck.
    virtual const ILuckValue* Luck() const = 0;
};

/// All that the rules need of the world around the board: the board view in the game, a plain object in a test.
class IBoardHost {
public:
    virtual ~IBoardHost() = default;

    /// Pieces with one of these descriptors are left alone by scrambles and piece placers.
    virtual const DescriptorArray& NoScrambleList() const = 0;
    /// Seconds between the starts of two portal hints.
    virtual float PortalHintDelay() const = 0;
    /// Seconds between two cells of an alchemy spread.
    virtual float AlchemySpreadSpeed() const = 0;
    /// True on devices of the high performance class.
    virtual bool IsHighDetail() const = 0;

    /// Adds one to a counter of the local player's profile.
    virtual void IncrementCounter(const CounterDescription* counter) = 0;
    /// The used amount of the level's first limit, as the game state shows it. Only asked when there is a limit.
    virtual int FirstLimitUsed() const = 0;
    /// Keeps the figure in the local player's settings, for metrics.
    virtual void SetLastUsedMoveCount(int count) = 0;

    /// Sends the `GameOver` event.
    virtual void SendGameOver() = 0;

    // Passed on to the game-flow hub.
    virtual void NotifyGameScoreFinalizing(bool won, int finalScore, int stars) = 0;
    virtual void NotifyGameResetFromLoss() = 0;
    virtual void NotifyScrambleFailed() = 0;
    virtual void NotifyLastHurrahExplosionComplete() = 0;
};

} // namespace Tessarine::Model
