#pragma once

#include "engine/core/Handle.h"

namespace Engine {
class Camera;
class SceneObject;
} // namespace Engine

/// Turns an object's place into a pan: -100 on the left, 100 on the right, and a little more beyond those.
namespace Kestro::Audio::PanHandler {

inline constexpr float MAX_PAN_ABSOLUTE_VALUE = 125;

float ScalePan(float value, float min, float max);

/// By the object's world x; 0 without an object.
float SetPanWithMinMaxValues(Engine::Handle<Engine::SceneObject> object, float min, float max);

/// By the object's place on the screen; 0 without an object or a camera.
float SetPanWithCameraView(Engine::Handle<Engine::SceneObject> object, Engine::Handle<Engine::Camera> camera);

} // namespace Kestro::Audio::PanHandler
