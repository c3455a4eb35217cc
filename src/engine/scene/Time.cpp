/*
 * Holds the one frame clock and answers the Time functions from it. BeginFrame moves game time and
 * unscaled time on, then TakeFixedStep is called until it returns false, so that fixed time
 * catches up with game time.
 */
#include "engine/scene/Time.h"

#include "engine/scene/FrameClock.h"

namespace Engine {
namespace {

/// After a long stall the game goes on from where it was, instead of jumping.
constexpr float LONGEST_STEP_SECONDS = 1.0f / 3;
// With a step of 0 TakeFixedStep would never return false.
constexpr float SHORTEST_FIXED_DELTA = 0.0001f;

constinit FrameClock frameClock;

} // namespace

FrameClock& FrameClock::Instance()
{
    return frameClock;
}

void FrameClock::BeginFrame(float seconds)
{
    ++frameCount;
    unscaledDelta = seconds;
    unscaledNow += seconds;
    // After a stall of 2 seconds at scale 0.5, game time gains 1/6 second, while unscaled time
    // gains all 2.
    delta = std::min(seconds, LONGEST_STEP_SECONDS) * scale;
    now += delta;
}

bool FrameClock::TakeFixedStep()
{
    if (scale == 0) {
        // Drops the steps still owed, so that none runs while game time stands still.
        fixedTime = now;
    }
    // If now is 0.05 ahead and the step is 0.02, two steps run and 0.01 is left for the next
    // frame.
    isInFixedStep = fixedTime + fixedDelta <= now;
    if (isInFixedStep) {
        fixedTime += fixedDelta;
    }
    return isInFixedStep;
}

float Time::Delta()
{
    return frameClock.isInFixedStep ? frameClock.fixedDelta : frameClock.delta;
}

float Time::UnscaledDelta()
{
    return frameClock.unscaledDelta;
}

double Time::Now()
{
    return frameClock.now;
}

double Time::UnscaledNow()
{
    return frameClock.unscaledNow;
}

double Time::SinceSceneLoad()
{
    return frameClock.now - frameClock.sceneLoadTime;
}

std::int64_t Time::FrameCount()
{
    return frameClock.frameCount;
}

float Time::Scale()
{
    return frameClock.scale;
}

void Time::SetScale(float scale)
{
    // Written so that NaN, like a negative scale, gives 0.
    frameClock.scale = scale > 0 ? scale : 0;
}

float Time::FixedDelta()
{
    return frameClock.fixedDelta;
}

void Time::SetFixedDelta(float seconds)
{
    frameClock.fixedDelta = seconds > SHORTEST_FIXED_DELTA ? seconds : SHORTEST_FIXED_DELTA;
}

} // namespace Engine
