/*
 * Keeps one measured duration with the number of the frame it belongs to, so that a frame without
 * one falls back to UnscaledDelta.
 */
#include "engine/scene/MeasuredTime.h"

#include "engine/scene/Time.h"

namespace Engine::Time {
namespace {

std::int64_t measuredFrame = -1;
float measuredSeconds = 0;

} // namespace

float MeasuredDelta()
{
    return measuredFrame == FrameCount() ? measuredSeconds : UnscaledDelta();
}

void SetNextMeasuredDelta(float seconds)
{
    measuredFrame = FrameCount() + 1;
    measuredSeconds = seconds;
}

} // namespace Engine::Time
