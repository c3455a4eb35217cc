#pragma once

#include <vector>

#include "engine/ui/controls/Button.h"

namespace Testing {

/// The usable buttons that a tap on their middle would press.
std::vector<Engine::Handle<Engine::Button>> ReachableButtons();

} // namespace Testing
