/*
 * Derives the engine's time scale from outstanding pauses, a slow-motion speed and a multiplier.
 * The first pause stops time outright and cancels a running blend, while a slowdown starts a blend
 * that moves only when Advance is called. A slowdown that begins or ends during a pause just
 * records its values, and the last PauseEnd jumps straight to the speed then due.
 */
#include "app/TimeScaleManager.h"

#include "engine/scene/Time.h"

namespace Tessarine {

namespace Time = Engine::Time;

TimeScaleManager::TimeScaleManager() : FixedTimeUpdateInitial(Time::FixedDelta()) {}

void TimeScaleManager::PauseBegin(const void* requestor)
{
    if (PauseRequestors.empty()) {
        Time::SetScale(0.0f);
        LerpingTime = false;
    }
    PauseRequestors.push_back(requestor);
}

void TimeScaleManager::PauseEnd(const void* requestor)
{
    // Removes one entry per call, so a requestor that paused twice must end twice.
    const auto found = std::ranges::find(PauseRequestors, requestor);
    if (found == PauseRequestors.end()) {
        return;
    }
    PauseRequestors.erase(found);
    if (PauseRequestors.empty()) {
        ApplySpeed(TargetSpeed());
        LerpingTime = false;
    }
}

void TimeScaleManager::PauseForceResume()
{
    while (!PauseRequestors.empty()) {
        PauseEnd(PauseRequestors.front());
    }
}

void TimeScaleManager::SlowdownBegin(const void* /*requestor*/, float targetSpeed, float transitionSeconds)
{
    SlowdownTimeScale = targetSpeed;
    SlowdownTransitionTime = transitionSeconds;
    if (SlowdownRefCount++ == 0) {
        StartBlendUnlessPaused();
    }
}

void TimeScaleManager::SlowdownEnd(const void* /*requestor*/, float transitionSeconds)
{
    SlowdownTimeScale = 1.0f;
    SlowdownTransitionTime = transitionSeconds;
    if (SlowdownRefCount-- == 1) {
        StartBlendUnlessPaused();
    }
}

void TimeScaleManager::SetTimeMultiplier(float multiplier)
{
    const float previous = std::exchange(timeMultiplier, multiplier);
    // During a pause the new multiplier is only stored; ApplySpeed brings it in on resuming.
    if (multiplier == previous || !PauseRequestors.empty()) {
        return;
    }
    // A multiplier of 0 has left nothing to scale from.
    Time::SetScale(previous == 0.0f ? multiplier * TargetSpeed() : Time::Scale() * multiplier / previous);
}

void TimeScaleManager::Advance(float realSeconds)
{
    if (!LerpingTime) {
        return;
    }
    ElapsedLerpRealtime += realSeconds;
    LerpingTime = ElapsedLerpRealtime < SlowdownTransitionTime;
    // The last step uses exactly 1, so the blend lands on its target and a transition of 0 never
    // reaches smoothstep. A quarter of the way from 1 to 0.2, progress is 0.15625 and the speed
    // 0.875.
    const float progress = LerpingTime ? glm::smoothstep(0.0f, SlowdownTransitionTime, ElapsedLerpRealtime) : 1.0f;
    ApplySpeed(std::lerp(LerpTimeFrom, SlowdownTimeScale, progress));
}

void TimeScaleManager::StartBlendUnlessPaused()
{
    if (PauseRequestors.empty()) {
        ElapsedLerpRealtime = 0.0f;
        LerpTimeFrom = Time::Scale();
        LerpingTime = true;
    }
}

void TimeScaleManager::ApplySpeed(float speed) const
{
    const float scale = timeMultiplier * speed;
    Time::SetScale(scale);
    Time::SetFixedDelta(FixedTimeUpdateInitial * scale);
}

} // namespace Tessarine
