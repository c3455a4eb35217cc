/*
 * Sets the camera's size at creation and on each update, so that it follows a change of the
 * screen's shape.
 */
#include "map/input/MapCameraFit.h"

#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

namespace Tessarine::Map {

void MapCameraFit::Fit() const
{
    constexpr float PIXELS_PER_UNIT = 100;
    const Engine::Vec2 design =
        Engine::Vec2(Engine::Screen::DESIGN_WIDTH, Engine::Screen::DESIGN_HEIGHT) / PIXELS_PER_UNIT;
    Engine::Camera& camera = *Owner().Find<Engine::Camera>();
    // The orthographic size is half the view's height. On a narrow screen the width decides, and
    // dividing it by the aspect gives the height it needs.
    camera.SetOrthographicSize(std::max(design.y, design.x / camera.Aspect()) / 2);
}

} // namespace Tessarine::Map
