#pragma once

#include "standins/ads/VideoSdk.h"

// Rewarded videos in the running game. They are offered once level 10 is won and the tunables have come.
namespace Testing {

/// To arrange no fill, a capped placement or a failure, and to see what was shown.
StandIns::VideoSdk& Videos();

/// Taps yes in the confirmation, and steps until the film has begun. Throws if it does not.
void AcceptVideo();
/// Skips to the end of the film that plays, which grants its reward.
void FinishVideo();
/// Taps the film's close button.
void CloseVideoEarly();

} // namespace Testing
