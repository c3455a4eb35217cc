#pragma once

namespace Engine::Time {

/// How long this frame really took. UnscaledDelta is smoothed and capped for the sake of motion, which would flatter a
/// frame rate. The two are equal where frames do not follow the clock.
float MeasuredDelta();
/// For whoever steps the frames, before each step.
void SetNextMeasuredDelta(float seconds);

} // namespace Engine::Time
