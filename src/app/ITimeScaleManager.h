#pragma once

namespace Tessarine {

/// The one place that changes the speed of game time. Every Begin is paired with an End by the same requestor.
class ITimeScaleManager {
public:
    virtual ~ITimeScaleManager() = default;

    /// Time stands still while any request is outstanding. A requestor is only compared, never followed.
    virtual void PauseBegin(const void* requestor) = 0;
    virtual void PauseEnd(const void* requestor) = 0;
    virtual void PauseForceResume() = 0;

    /// Blends to `targetSpeed`, and back again, over `transitionSeconds` of real time.
    virtual void SlowdownBegin(const void* requestor, float targetSpeed, float transitionSeconds) = 0;
    virtual void SlowdownEnd(const void* requestor, float transitionSeconds) = 0;

    /// Marks a place that expects time to be running; reports nothing in this build.
    virtual void AssertNotPaused() const = 0;

    virtual float TimeMultiplier() const = 0;
    virtual void SetTimeMultiplier(float multiplier) = 0;
};

} // namespace Tessarine
