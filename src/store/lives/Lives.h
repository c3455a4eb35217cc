#pragma once

#include <string>

#include "engine/time/DateTime.h"

namespace Tessarine::Lives {

bool AreInfinite();

/// Whether the local player has to wait, or pay, before the next level.
bool AreUsedUp();

/// Whether losing or leaving the level in play costs a life.
bool IsOneAtStake();

/// "4:07": the minutes and seconds of a clock, without its hours. Empty when no time remains.
std::string CountdownText(Engine::TimeSpan time);

/// As CountdownText, or "2:05:09" when the clock's hours are not zero.
std::string CountdownTextWithHours(Engine::TimeSpan time);

} // namespace Tessarine::Lives
