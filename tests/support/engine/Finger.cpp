/*
 * Turns gestures into calls on the input singleton, each followed by a frame, so that the world
 * meets a press and its release in separate frames. DragBy and Release go on from the pointer's
 * current position.
 */
#include "support/engine/Finger.h"

#include "engine/input/Input.h"
#include "support/engine/FrameWatch.h"

namespace Testing {

using Engine::Input;
using Engine::Vec2;

void Tap(Vec2 screenPoint)
{
    Press(screenPoint);
    Release();
}

void Tap(const Engine::SceneObject& object)
{
    Tap(Engine::ScreenCenterOf(object));
}

void TapNamed(std::string_view path)
{
    constexpr int PATIENCE_FRAMES = 1800;
    // Long enough for a new dialog to take presses, also on a button that spends.
    constexpr int STILL_FRAMES = 45;
    constexpr float STILL_PIXELS = 0.5f;

    Engine::Vec2 place{-1};
    int framesStill = 0;
    for (int frame = 0; frame < PATIENCE_FRAMES; ++frame) {
        const Engine::Handle<Engine::SceneObject> object = Engine::FindObject(path);
        // A missing object puts place back to -1. The first sighting is thus normally far from the
        // previous place and counts 0, and the tap comes at the 46th sighting in a row.
        const Engine::Vec2 previous = std::exchange(place, object ? ScreenCenterOf(*object) : Engine::Vec2(-1));
        framesStill = object && glm::distance(place, previous) < STILL_PIXELS ? framesStill + 1 : 0;
        if (framesStill == STILL_FRAMES) {
            Tap(*object);
            return;
        }
        StepFrame();
    }
    throw std::runtime_error("there is nothing to tap named " + std::string(path));
}

void PressBack()
{
    Engine::Input::Instance().ReleaseBack();
    StepFrame();
}

void Press(Vec2 screenPoint)
{
    Input::Instance().PressPointer(screenPoint);
    StepFrame();
}

void DragBy(Vec2 pixels, int frames)
{
    const Vec2 start = Input::Instance().PointerPosition();
    for (int frame = 1; frame <= frames; ++frame) {
        // Measured from the start, so that rounding does not add up: for 100 pixels in 10 frames,
        // frame 3 is at 30.
        Input::Instance().MovePointer(start + pixels * static_cast<float>(frame) / static_cast<float>(frames));
        StepFrame();
    }
}

void Release()
{
    Input::Instance().ReleasePointer(Input::Instance().PointerPosition());
    StepFrame();
}

} // namespace Testing
