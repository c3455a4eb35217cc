#pragma once

#include <vector>

#include "engine/ui/controls/Button.h"

namespace Testing {

/// What a tap on the middle of the object would meet. Nothing if that is off the screen.
Engine::Handle<Engine::SceneObject> MetByTapOn(const Engine::SceneObject& object);

/// The usable buttons that a tap on their middle would press.
std::vector<Engine::Handle<Engine::Button>> ReachableButtons();

} // namespace Testing
