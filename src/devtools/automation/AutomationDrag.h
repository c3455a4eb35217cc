#pragma once

#include "devtools/automation/AutomationRequest.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/events/PointerEvent.h"

namespace Tessarine::Automation {

/// The gesture of a Scroll or Slide request. Preparing or playing it throws a std::runtime_error that gives the reason.
class AutomationDrag {
public:
    AutomationDrag(Engine::Handle<Engine::SceneObject> target, Engine::Vec2 from, Engine::Vec2 to);

    /// Takes a second of game time. Only a target with a DragHandlerHelper is dragged; any other is pressed and
    /// released.
    Engine::Routine Play() const;

private:
    template <class Handler>
    void Deliver(void (Handler::*method)(const Engine::PointerEvent&), const Engine::PointerEvent& event) const;

    Engine::Handle<Engine::SceneObject> target;
    Engine::PointerEvent start;
    Engine::PointerEvent end;
};

/// Drags the object of that name under the item's point, from the start point to the end point.
class AutomationScrollRequestHandler {
public:
    static AutomationDrag StartScroll(const AutomationScrollRequest& request);
    /// The nearest ancestor that scrolls, if there is one.
    static Engine::Handle<Engine::SceneObject> FindParentScrollRect(const Engine::SceneObject& object);
};

/// Nudges the object of that name.
class AutomationSlideRequestHandler {
public:
    static AutomationDrag StartSlide(const AutomationScrollRequest& request);
};

} // namespace Tessarine::Automation
