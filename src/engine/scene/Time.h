#pragma once

#include <cstdint>

/// The clocks of the frame loop, in seconds. They stand still within a frame; for one that does not, see Clock.
namespace Engine::Time {

/// Game time since the last frame; the fixed step in a routine that a fixed step has resumed.
float Delta();
float UnscaledDelta();

/// Game time since the start.
double Now();
double UnscaledNow();
double SinceSceneLoad();
std::int64_t FrameCount();

/// How fast game time runs, from the next frame on. At 0 frames go on, but fixed steps and waits for game time do not.
float Scale();
void SetScale(float scale);

/// Game time between fixed steps.
float FixedDelta();
void SetFixedDelta(float seconds);

} // namespace Engine::Time
