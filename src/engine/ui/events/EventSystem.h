#pragma once

#include "engine/core/Log.h"
#include "engine/ui/events/PointerEvent.h"

namespace Engine {

/// Finds the UI under a point and hands it pointer events. It lives on the object "EventSystem", which the engine makes
/// by itself and keeps across scenes, beside the PointerInput that feeds it. Disabling either makes the UI deaf.
class EventSystem : public Component {
public:
    /// Enabled or not; false only after the world has shut down.
    static Handle<EventSystem> Instance();

    /// False while it is disabled.
    static Handle<EventSystem> Current();

    /// Every graphic under a screen point that takes hits, the topmost first.
    static std::vector<Handle<SceneObject>> HitAll(Vec2 point);
    static Handle<SceneObject> HitTop(Vec2 point);

    /// Calls the enabled handlers of this one object, and tells whether there was any:
    /// `EventSystem::Send(button, &IClickHandler::OnPointerClick, PointerEvent::At(point))`.
    template <class Handler>
    static bool Send(Handle<SceneObject> target, void (Handler::*method)(const PointerEvent&),
                     const PointerEvent& event)
    {
        if (!target) {
            return false;
        }
        bool wasHandled = false;
        for (const Handle<Handler>& handler : target->FindAll<Handler>()) {
            if (handler && handler.template As<Component>()->IsActiveAndEnabled()) {
                wasHandled = true;
                Log::Guard("pointer event", [&] { (handler.Get()->*method)(event); });
            }
        }
        return wasHandled;
    }

    /// How many pixels a press moves before it is a drag.
    int DragThreshold() const { return dragThreshold; }
    void SetDragThreshold(int pixels) { dragThreshold = pixels; }

private:
    int dragThreshold = 10;
};

} // namespace Engine
