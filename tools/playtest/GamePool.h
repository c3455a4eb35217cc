#pragma once

#include "TestGame.h"

#include <functional>
#include <vector>

namespace Playtest {

using ReportHandler = std::function<void(const TestGame& game, const GameReport& report)>;

/// Plays each game in a process of its own, `jobs` at a time, and reports them in the order given.
void PlayAll(const std::vector<TestGame>& games, int jobs, const ReportHandler& onReport);

} // namespace Playtest
