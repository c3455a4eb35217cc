#pragma once

#include "engine/platform/Screen.h"
#include "engine/ui/ScreenSpace.h"
#include "engine/ui/events/EventSystem.h"

// The player's finger. These go through the real input and hit testing, and step the frames that they take.
namespace Testing {

void Tap(Engine::Vec2 screenPoint);

/// Taps the middle of the object's rectangle, and so whatever lies on top there.
void Tap(const Engine::SceneObject& object);

/// Waits for an active object of that name or path to come and stand still, and taps it. Throws if none does.
void TapNamed(std::string_view path);

void PressBack();

void Press(Engine::Vec2 screenPoint);

/// Moves the pressed finger in a straight line.
void DragBy(Engine::Vec2 pixels, int frames = 10);
void Release();

} // namespace Testing
