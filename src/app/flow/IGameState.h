#pragma once

#include "app/GameFwd.h"

#include <string>
#include <vector>

namespace Engine {
class Sprite;
} // namespace Engine

namespace Tessarine {

/// A goal of the level in play, as far as the view has shown it.
class IGoalState {
public:
    virtual ~IGoalState() = default;

    virtual std::string Name() const = 0;
    virtual int Index() const = 0;
    virtual int Remaining() const = 0;
    virtual int Completed() const = 0;
    virtual int InitialTarget() const = 0;
    virtual float PercentComplete() const = 0;
    virtual int DisplayValue() const = 0;
    virtual std::string DisplayString() const = 0;
    virtual std::string GetGoalTypeDescriptionString() const = 0;
    virtual bool IsComplete() const = 0;
    virtual Engine::Sprite* GoalSprite() const = 0;
    virtual bool IsScoreGoal() const = 0;
    virtual Tessarine::GoalDescription& GoalDescription() const = 0;
};

/// A limit of the level in play, as far as the view has shown it.
class ILimitState {
public:
    virtual ~ILimitState() = default;

    virtual std::string Name() const = 0;
    virtual int Index() const = 0;
    virtual int Remaining() const = 0;
    virtual int Target() const = 0;
    virtual int Used() const = 0;
    virtual float PercentRemaining() const = 0;
    virtual int DisplayValue() const = 0;
    virtual std::string DisplayString() const = 0;
    virtual bool IsWarning() const = 0;
    virtual bool IsMovesLimit() const = 0;
    virtual Engine::Sprite* LimitSprite() const = 0;
};

/// The game of one level.
class IGame {
public:
    virtual ~IGame() = default;

    virtual LevelDescription* Level() const = 0;
    /// Carries a lost game on after the player has bought the offer shown at the point of loss.
    virtual void ResetFromPOLPurchase() = 0;
};

/// The state of a game, as far as the view has shown it.
class IGameState : public IGame {
public:
    virtual bool GameOver() const = 0;
    virtual bool GameWon() const = 0;
    virtual bool GameLost() const = 0;
    virtual int CurrentScore() const = 0;
    virtual int FinalScore() const = 0;
    virtual std::vector<IGoalState*> Goals() const = 0;
    virtual std::vector<ILimitState*> Limits() const = 0;
};

} // namespace Tessarine
