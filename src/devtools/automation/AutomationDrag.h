#pragma once

#include "devtools/automation/AutomationRequest.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/events/PointerEvent.h"

namespace Tessarine::Automation {

/// The gesture of a Scroll or Slide request. Preparing or playing it throws a std::runtime_error that gives the reason.
class AutomationDrag {
public:
    /// On the object of that name under the item's point, from the start point to the end point.
    static AutomationDrag StartScroll(const AutomationScrollRequest& request);

    /// A nudge on the object of that name.
    static AutomationDrag StartSlide(const AutomationScrollRequest& request);

    /// Takes a second of game time. Only a target with a DragHandlerHelper is dragged; any other is pressed and
    /// released.
    Engine::Routine Play() const;

private:
    AutomationDrag(Engine::Handle<Engine::SceneObject> target, Engine::Vec2 from, Engine::Vec2 to);

    template <class Handler>
    void Deliver(void (Handler::*method)(const Engine::PointerEvent&), const Engine::PointerEvent& event) const;

    Engine::Handle<Engine::SceneObject> target;
    Engine::PointerEvent start;
    Engine::PointerEvent end;
};

} // namespace Tessarine::Automation
