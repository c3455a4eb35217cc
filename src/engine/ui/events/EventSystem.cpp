/*
 * Creates the event system on first request and looks up the graphics under a point.
 */
#include "engine/ui/events/EventSystem.h"

#include "engine/scene/World.h"
#include "engine/ui/CanvasSystem.h"
#include "engine/ui/events/PointerInput.h"

namespace Engine {

Handle<EventSystem> EventSystem::Instance()
{
    static Handle<EventSystem> instance;
    // Tested on each call: an empty handle is filled again while the world is playing, and stays
    // empty otherwise.
    if (!instance && World::Instance().IsPlaying()) {
        const Handle<SceneObject> host = CreateObject("EventSystem");
        host->KeepAcrossScenes();
        instance = host->Add<EventSystem>();
        host->Add<PointerInput>();
    }
    return instance;
}

Handle<EventSystem> EventSystem::Current()
{
    const Handle<EventSystem> instance = Instance();
    return instance && instance->IsActiveAndEnabled() ? instance : nullptr;
}

std::vector<Handle<SceneObject>> EventSystem::HitAll(Vec2 point)
{
    const auto& hits = World::Get<CanvasSystem>().GraphicsAt(point);
    // The topmost graphic comes last in the list, as HitTop shows, so it is copied backwards.
    return {hits.rbegin(), hits.rend()};
}

Handle<SceneObject> EventSystem::HitTop(Vec2 point)
{
    const auto& hits = World::Get<CanvasSystem>().GraphicsAt(point);
    return hits.empty() ? nullptr : hits.back();
}

} // namespace Engine
