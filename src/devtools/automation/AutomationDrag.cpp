#include "devtools/automation/AutomationDrag.h"

#include "app/ui/widgets/input/PointerRelays.h"
#include "devtools/automation/AutomationGameObjectUtils.h"
#include "engine/ui/events/EventSystem.h"

namespace Tessarine::Automation {
namespace {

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

} // namespace

AutomationDrag::AutomationDrag(Handle<SceneObject> target, Engine::Vec2 from, Engine::Vec2 to)
    : target(target), start(Engine::PointerEvent::At(from)), end(start)
{
    end.position = to;
    // Backwards, as drivers expect it.
    end.delta = from - to;
}

AutomationDrag AutomationDrag::StartScroll(const AutomationScrollRequest& request)
{
    const auto pointOf = [&](Engine::Vec3 position) {
        const std::optional<Engine::Vec2> point = AutomationGameObjectUtils::GetPoint(request.RenderInfo, position);
        Require(point && EventSystem::Current());
        return *point;
    };
    const std::vector<Handle<SceneObject>> hits = EventSystem::HitAll(pointOf(request.Item));
    const auto named = std::ranges::find_if(hits, [&](const auto& hit) { return hit->Name() == request.Name; });
    Require(named != hits.end());
    return {*named, pointOf(request.Start), pointOf(request.End)};
}

AutomationDrag AutomationDrag::StartSlide(const AutomationScrollRequest& request)
{
    Require(EventSystem::Current() != nullptr);
    const Handle<SceneObject> named = Engine::FindObject(request.Name);
    Require(named != nullptr, "No game object found with name: " + request.Name);
    const Engine::Vec2 from = named->Position();
    return {named, from, from + SLIDE_DISTANCE};
}

template <class Handler>
void AutomationDrag::Deliver(void (Handler::*method)(const Engine::PointerEvent&),
                             const Engine::PointerEvent& event) const
{
    Require(target != nullptr, "The object has gone");
    EventSystem::Send(target, method, event);
}

Engine::Routine AutomationDrag::Play() const
{
    if (target->Find<DragHandlerHelper>()) {
        Deliver(&Engine::IDragHandler::OnBeginDrag, start);
        co_await Engine::Seconds(GESTURE_SECONDS / 2);
        Deliver(&Engine::IDragHandler::OnDrag, end);
        co_await Engine::Seconds(GESTURE_SECONDS / 2);
        Deliver(&Engine::IDragHandler::OnEndDrag, end);
    } else {
        Deliver(&Engine::IPressHandler::OnPointerDown, start);
        co_await Engine::Seconds(GESTURE_SECONDS);
        Deliver(&Engine::IPressHandler::OnPointerUp, end);
    }
}

} // namespace Tessarine::Automation
