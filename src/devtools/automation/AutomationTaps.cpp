/*
 * Carries out taps by sending click events straight to scene objects. A Tap trusts the place: its
 * render info and position give a screen point, where an object of the right name is sought first
 * and any control at that position second. A TapMoving trusts the name and works out the point
 * from where the object is now. The helpers return the answer's text, which the two handlers wrap
 * in a response.
 */
#include "devtools/automation/AutomationTaps.h"

#include "devtools/automation/AutomationGameObjectUtils.h"
#include "engine/core/Log.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/util/Text.h"
#include "ui/AutomationInterfaces.h"

namespace Tessarine::Automation {
namespace {

using namespace AutomationGameObjectUtils;
using Engine::EventSystem;
using Engine::Handle;
using Engine::SceneObject;

constexpr double TOLERANCE = 0.0001;
constexpr Engine::Vec3 MOVING_TARGET_OFFSET{0.7f, 0.7f, 0};
constexpr const char* NO_POINT = "Fail \nThe render info gives no point on the screen";

/// The larger of the two distances on the screen's plane.
double DistanceFrom(const SceneObject& object, const AutomationTapRequest& request)
{
    return std::max(std::abs(object.Position().x - request.X), std::abs(object.Position().y - request.Y));
}

// Looks at the direct parent only, so a label two levels below a button is not treated as part of
// it.
bool IsInButton(const SceneObject& object)
{
    return object.Parent() && object.Parent()->Find<Engine::Button>();
}

// For a label or icon directly inside a button, the click goes to the button itself.
void Click(SceneObject& target, Engine::Vec2 point)
{
    const Handle<SceneObject> receiver = IsInButton(target) ? target.Parent() : Handle<SceneObject>(target);
    EventSystem::Send(receiver, &Engine::IClickHandler::OnPointerClick, Engine::PointerEvent::At(point));
}

// A touch page gets its own call, without the point. If the page lies directly in a button, the
// button is clicked instead.
void TapTarget(SceneObject& target, Engine::Vec2 point)
{
    if (const auto page = target.Find<IAutomationTouchPage>(); page && !IsInButton(target)) {
        page->FakeTouch();
    } else {
        Click(target, point);
    }
}

// Checks all hits, not just the first, so an object with another name in front does not stop the
// tap. The result tells that a match was found, not that it reacted to the click.
bool TapByRayCast(const AutomationTapRequest& request, Engine::Vec2 point)
{
    for (const Handle<SceneObject>& hit : EventSystem::HitAll(point)) {
        if (Engine::Text::EqualsIgnoreCase(hit->Name(), request.Name)) {
            TapTarget(*hit, point);
            Engine::Log::Info("Raycast Tap");
            return true;
        }
    }
    return false;
}

// The name is not compared. This also serves objects that the dump lists under an AutomationId or
// with a suffix, which the ray cast cannot match by their scene name. Only the first active
// control at the place is tapped.
bool TapByPosition(const AutomationTapRequest& request, Engine::Vec2 point)
{
    for (const Handle<SceneObject>& object : GetGameObjects()) {
        const bool isControl =
            object->Find<Engine::Button>() || object->Find<Engine::Toggle>() || object->Find<IAutomationTouchPage>();
        if (isControl && object->IsActiveInHierarchy() && DistanceFrom(*object, request) <= TOLERANCE) {
            TapTarget(*object, point);
            Engine::Log::Info("Brute force tap");
            return true;
        }
    }
    return false;
}

/// For objects outside the UI, which have no render info.
bool SendOnClickByPosition(const AutomationTapRequest& request)
{
    // Unlike TapByPosition, this does not stop at the first match: each object at the place gets
    // the message, and one is enough for success.
    bool wasSent = false;
    for (const Handle<SceneObject>& object : GetGameObjects()) {
        if (object && DistanceFrom(*object, request) < TOLERANCE) {
            object->Send("OnClick");
            wasSent = true;
        }
    }
    return wasSent;
}

std::string NotSent(const AutomationTapRequest& request)
{
    return fmt::format("Fail - tap not sent. Name:{}, Type:{}, PosX:{}, PosY:{}, PosZ:{}", request.Name,
                       Engine::EnumName(request.Type), request.X, request.Y, request.Z);
}

// Without an event system the result is empty, so the answer carries no text at all, where
// TapByName reports a failure.
std::optional<std::string> TapAtPlace(const AutomationTapRequest& request)
{
    if (!EventSystem::Current()) {
        return std::nullopt;
    }
    const std::optional<Engine::Vec2> point = GetPoint(request.RenderInfo, {request.X, request.Y, request.Z});
    if (!point) {
        return SendOnClickByPosition(request) ? PASS : NO_POINT;
    }
    // The search by position runs only if the ray cast found no object of that name.
    return TapByRayCast(request, *point) || TapByPosition(request, *point) ? PASS : NotSent(request);
}

// The request's own coordinates appear only in the failure text. The click goes directly to the
// object found, without a ray cast, so whatever covers it does not matter.
std::string TapByName(const AutomationTapRequest& request)
{
    if (!EventSystem::Current()) {
        return "Fail - there is no current event system";
    }
    const Handle<SceneObject> target = Engine::FindObject(request.Name);
    if (!target) {
        return NotSent(request) + " RenderInfo:" + request.RenderInfo;
    }
    // The offset moves the point away from the object's origin before it is converted to the
    // screen.
    const std::optional<Engine::Vec2> point = GetPoint(request.RenderInfo, target->Position() + MOVING_TARGET_OFFSET);
    if (!point) {
        return NO_POINT;
    }
    Click(*target, *point);
    return PASS;
}

} // namespace

AutomationResponseMessage AutomationTapRequestHandler::HandleRequest(const AutomationTapRequest& request)
{
    return AutomationResponseMessage::To(AutomationRequestType::Tap, TapAtPlace(request));
}

AutomationResponseMessage AutomationTapMovingRequestHandler::HandleRequest(const AutomationTapRequest& request)
{
    return AutomationResponseMessage::To(AutomationRequestType::TapMoving, TapByName(request));
}

} // namespace Tessarine::Automation
