#pragma once

#include "app/ITimeScaleManager.h"

#include <vector>

namespace Tessarine {

/// Keeps the engine's time scale at the multiplier times the slow-motion speed, or at 0 while anyone pauses.
/// The fixed step follows the scale, so that slow motion stays smooth.
class TimeScaleManager final : public ITimeScaleManager {
public:
    TimeScaleManager();

    void PauseBegin(const void* requestor) override;
    void PauseEnd(const void* requestor) override;
    void PauseForceResume() override;
    void SlowdownBegin(const void* requestor, float targetSpeed, float transitionSeconds) override;
    void SlowdownEnd(const void* requestor, float transitionSeconds) override;
    void AssertNotPaused() const override {}
    float TimeMultiplier() const override { return timeMultiplier; }
    void SetTimeMultiplier(float multiplier) override;

    int PauseRefCount() const { return static_cast<int>(PauseRequestors.size()); }

    /// Moves a running blend on by some real time.
    void Advance(float realSeconds);

private:
    void StartBlendUnlessPaused();
    float TargetSpeed() const { return SlowdownRefCount >= 1 ? SlowdownTimeScale : 1.0f; }
    void ApplySpeed(float speed) const;

    int SlowdownRefCount = 0;
    float FixedTimeUpdateInitial;
    float SlowdownTimeScale = 1.0f;
    float SlowdownTransitionTime = 0.0f;
    bool LerpingTime = false;
    float ElapsedLerpRealtime = 0.0f;
    float LerpTimeFrom = 1.0f;
    std::vector<const void*> PauseRequestors;
    float timeMultiplier = 1.0f;
};

} // namespace Tessarine
