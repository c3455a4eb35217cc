#pragma once

#include <string>
#include <vector>

#include "engine/ui/controls/Button.h"

namespace Testing {

/// What a tap on the middle of the object would meet. Nothing if that is off the screen.
Engine::Handle<Engine::SceneObject> MetByTapOn(const Engine::SceneObject& object);

/// The usable buttons that a tap on their middle would press.
std::vector<Engine::Handle<Engine::Button>> ReachableButtons();

/// The usable buttons below an object of which something else takes the taps on a part, as "Cover over Button". One
/// that is wholly covered, as by a dialog, is no longer on offer.
std::vector<std::string> PartlyCoveredButtons(const Engine::SceneObject& screen);

} // namespace Testing
