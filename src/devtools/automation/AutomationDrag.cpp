/*
 * Plays Scroll and Slide requests as pointer events sent straight to a scene object. `StartScroll`
 * and `StartSlide` do the checks first: they find the target and both points, and throw if
 * something is missing. The `AutomationDrag` they return sends nothing until `Play` runs, which
 * spreads the events over time and can still fail if the target goes away meanwhile.
 */
#include "devtools/automation/AutomationDrag.h"

#include "devtools/automation/AutomationGameObjectUtils.h"
#include "engine/core/Log.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/events/EventSystem.h"
#include "ui/widgets/input/PointerRelays.h"

namespace Tessarine::Automation {
namespace {

namespace Log = Engine::Log;
using Engine::EventSystem;
using Engine::Handle;
using Engine::SceneObject;

constexpr float GESTURE_SECONDS = 1;
constexpr float SLIDE_DISTANCE = 0.02f;

/// Most failures give no reason: drivers compare the whole text.
void Require(bool condition, const std::string& reason = {})
{
    if (!condition) {
        throw std::runtime_error(reason);
    }
}

Engine::Vec2 PointOf(const AutomationScrollRequest& request, Engine::Vec3 position)
{
    const std::optional<Engine::Vec2> point = AutomationGameObjectUtils::GetPoint(request.RenderInfo, position);
    // Render info that leads to no camera ends the request here, with an empty reason.
    Require(point.has_value());
    return *point;
}

Handle<SceneObject> HitNamed(const std::string& name, Engine::Vec2 point)
{
    // Every object under the point is looked at, so the target is found even when another object
    // covers it. Of several with the same name, the first hit wins.
    const std::vector<Handle<SceneObject>> hits = EventSystem::HitAll(point);
    Log::Info("************************* raycastResults size: {}", hits.size());
    Log::Info("request Name:{}", name);
    for (const Handle<SceneObject>& hit : hits) {
        Log::Info("{} Request Name: {}", hit->Name(), name);
        if (hit->Name() == name) {
            return hit;
        }
    }
    return nullptr;
}

} // namespace

// `end` is copied from `start`, so `start` must stay declared before it in the class.
AutomationDrag::AutomationDrag(Handle<SceneObject> target, Engine::Vec2 from, Engine::Vec2 to)
    : target(target), start(Engine::PointerEvent::At(from)), end(start)
{
    // A drag from (10, 20) to (10, 120) has the delta (0, -100).
    end.position = to;
    // Backwards, as drivers expect it.
    end.delta = from - to;
}

template <class Handler>
void AutomationDrag::Deliver(void (Handler::*method)(const Engine::PointerEvent&),
                             const Engine::PointerEvent& event) const
{
    // Checked before each event, because the object can be destroyed during the waits in `Play`.
    Require(target != nullptr, "The object has gone");
    EventSystem::Send(target, method, event);
}

// The routine reads the members again after each wait, so this object must outlive it.
Engine::Routine AutomationDrag::Play() const
{
    if (target->Find<DragHandlerHelper>()) {
        Deliver(&Engine::IDragHandler::OnBeginDrag, start);
        co_await Engine::Seconds(GESTURE_SECONDS / 2);
        // The one move event comes halfway and already carries the end point; the release repeats
        // it.
        Deliver(&Engine::IDragHandler::OnDrag, end);
        co_await Engine::Seconds(GESTURE_SECONDS / 2);
        Deliver(&Engine::IDragHandler::OnEndDrag, end);
    } else {
        Deliver(&Engine::IPressHandler::OnPointerDown, start);
        co_await Engine::Seconds(GESTURE_SECONDS);
        Deliver(&Engine::IPressHandler::OnPointerUp, end);
    }
}

AutomationDrag AutomationScrollRequestHandler::StartScroll(const AutomationScrollRequest& request)
{
    Require(EventSystem::Current() != nullptr);
    Log::Info("************************* Scroll has an event system");
    const Engine::Vec2 item = PointOf(request, request.Item);
    Log::Info("************************* We have a point. Render info: {}", request.RenderInfo);
    const Handle<SceneObject> target = HitNamed(request.Name, item);
    Require(target != nullptr);
    Log::Info("Scrolling {}", request.Name);
    return {target, PointOf(request, request.Start), PointOf(request, request.End)};
}

Engine::Handle<Engine::SceneObject>
AutomationScrollRequestHandler::FindParentScrollRect(const Engine::SceneObject& object)
{
    // The search starts at the parent, so an object that scrolls is not its own answer. Past the
    // root the result is null.
    auto ancestor = object.Parent();
    while (ancestor && !ancestor->Find<Engine::ScrollView>()) {
        ancestor = ancestor->Parent();
    }
    return ancestor;
}

AutomationDrag AutomationSlideRequestHandler::StartSlide(const AutomationScrollRequest& request)
{
    Require(EventSystem::Current() != nullptr);
    Log::Info("************************* Slider has an event system");
    Log::Info("************************* We have a point. Render info: {}", request.RenderInfo);
    Log::Info("request Name:{}", request.Name);
    // The target is found by name alone, with no hit test, and the request's item, start and end
    // points are not used.
    const Handle<SceneObject> target = Engine::FindObject(request.Name);
    Require(target != nullptr, "No game object found with name: " + request.Name);
    Log::Info("Sliding {}", request.Name);
    const Engine::Vec2 from = target->Position();
    return {target, from, from + SLIDE_DISTANCE};
}

} // namespace Tessarine::Automation
