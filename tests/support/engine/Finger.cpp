#include "support/engine/Finger.h"

#include "engine/input/Input.h"
#include "engine/scene/World.h"

namespace Testing {

using Engine::Input;
using Engine::Vec2;
using Engine::World;

void Tap(Vec2 screenPoint)
{
    Press(screenPoint);
    Release();
}

void Tap(const Engine::SceneObject& object)
{
    Tap(Engine::ScreenCenterOf(object));
}

void Press(Vec2 screenPoint)
{
    Input::Instance().PressPointer(screenPoint);
    World::Instance().Step();
}

void DragBy(Vec2 pixels, int frames)
{
    const Vec2 start = Input::Instance().PointerPosition();
    for (int frame = 1; frame <= frames; ++frame) {
        Input::Instance().MovePointer(start + pixels * static_cast<float>(frame) / static_cast<float>(frames));
        World::Instance().Step();
    }
}

void Release()
{
    Input::Instance().ReleasePointer(Input::Instance().PointerPosition());
    World::Instance().Step();
}

} // namespace Testing
