/*
 * Maps a position linearly onto the pan scale, either between two world x values or across the
 * camera's view, where the screen's edges are -1 and 1.
 */
#include "audio/PanHandler.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

namespace Kestro::Audio::PanHandler {

float ScalePan(float value, float min, float max)
{
    constexpr float EDGE = 100;
    // From -1 to 1, a value of 0.5 gives 50. `min` and `max` must differ, as their difference is
    // the divisor.
    const float pan = (value - min) * 2 * EDGE / (max - min) - EDGE;
    return std::clamp(pan, -MAX_PAN_ABSOLUTE_VALUE, MAX_PAN_ABSOLUTE_VALUE);
}

float SetPanWithMinMaxValues(Engine::Handle<Engine::SceneObject> object, float min, float max)
{
    return object ? ScalePan(object->Position().x, min, max) : 0;
}

float SetPanWithCameraView(Engine::Handle<Engine::SceneObject> object, Engine::Handle<Engine::Camera> camera)
{
    if (!object || !camera) {
        return 0;
    }
    const Engine::Vec3 offset = object->Position() - camera->Owner().Position();
    // An orthographic view does not shrink with distance.
    const float depth = camera->IsOrthographic() ? 1 : offset.z;
    // The projection's first entry scales x to the screen, and dividing by depth adds perspective.
    // At depth 0 there is no such place, so the pan is centred.
    return depth != 0 ? ScalePan(camera->Projection()[0][0] * offset.x / depth, -1, 1) : 0;
}

} // namespace Kestro::Audio::PanHandler
