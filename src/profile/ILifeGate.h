#pragma once

#include "engine/core/Event.h"
#include "engine/time/DateTime.h"

#include <functional>

namespace Tessarine::Meta {

class IPlayerInventory;

/// The player's lives. They have no timer of their own: a life that has regenerated arrives with the next LifeCheck.
///
/// With `forUserDisplay` the life that was paid for the level in play still counts as held.
class ILifeGate {
public:
    /// The new number of lives.
    using OnLivesUpdatedDelegate = Engine::Event<int>;

    /// Unless the server says otherwise.
    static constexpr int USUAL_MINUTES_PER_LIFE = 20;

    virtual ~ILifeGate() = default;

    virtual int MinutesPerLife() const = 0;
    virtual int MaxLives() const = 0;
    virtual int CurrentLives() const = 0;
    virtual bool LivesFull(bool forUserDisplay = false) const = 0;
    virtual bool LivesEmpty(bool forUserDisplay = false) const = 0;

    /// Grants the lives that have regenerated and returns the count. With full lives the time can be zero or negative.
    virtual int LifeCheck(Engine::TimeSpan& timeUntilNextLife, bool forUserDisplay = false) = 0;
    virtual void LifeCheckTillFull(Engine::TimeSpan& timeUntilLivesFull) = 0;

    virtual IPlayerInventory& PlayerInventory() const = 0;

    /// Returns how many of the lives there was room for.
    virtual int GainLife(int lifeCount) = 0;
    /// Pays for the scene navigator's pending level, and calls one of the callbacks before it returns.
    virtual void SpendLife(const std::function<void()>& onSuccess, const std::function<void()>& onFail) = 0;

    /// Raised when lives have regenerated.
    OnLivesUpdatedDelegate OnLivesUpdated;
};

} // namespace Tessarine::Meta
