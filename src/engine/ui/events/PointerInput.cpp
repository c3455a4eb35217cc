#include "engine/ui/events/PointerInput.h"

#include "engine/input/Input.h"
#include "engine/ui/EnabledComponents.h"
#include "engine/ui/controls/Deliberate.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/events/EventSystem.h"

namespace Engine {

namespace {

/// Within this, a press at the same place belongs to the one before.
constexpr double REPEAT_SECONDS = 0.5;
/// For a player who goes on clicking.
constexpr double LONGEST_REPEAT_SECONDS = 1;
/// In drag thresholds: how far the hand strays between the clicks of a double-click.
constexpr float REPEAT_REACH = 3;

/// How long a deliberate button must have been seen, and how long a press for something else keeps others near it off.
constexpr double LOOK_SECONDS = 0.7;
constexpr double CHANGE_OF_MIND_SECONDS = 1.5;
constexpr float CHANGE_OF_MIND_REACH = 8;

/// For this long a press that moves is no click on a deliberate button. Later it is, or an unsteady hand could never
/// buy.
constexpr double SWIPE_SECONDS = 3;
/// In drag thresholds: how far a finger strays while it taps.
constexpr float TAP_REACH = 3;

/// In the list's units a second: one that is slower lets the finger aim.
constexpr float GLIDE_SPEED = 100;

bool IsWithin(Handle<SceneObject> object, const Handle<SceneObject>& whole)
{
    while (object && object != whole) {
        object = object->Parent();
    }
    return object != nullptr;
}

/// A box and its tick are one thing, of which either may take the click.
bool AreOneThing(const Handle<SceneObject>& first, const Handle<SceneObject>& second)
{
    return first == second || IsWithin(first, second) || IsWithin(second, first);
}

/// What a press at that point is meant for: what would take the click or, where nothing does, what lies on top.
Handle<SceneObject> ThingAt(Vec2 position)
{
    const Handle<SceneObject> top = EventSystem::HitTop(position);
    const Handle<SceneObject> clickable = NearestWithEnabled<IClickHandler>(top);
    return clickable ? clickable : top;
}

/// The nearest object, from `start` upwards, of which every handler wants the event.
template <class Handler>
Handle<SceneObject> NearestThatWants(bool (Handler::*wants)(const PointerEvent&) const, const PointerEvent& event,
                                     Handle<SceneObject> start)
{
    for (auto object = NearestWithEnabled<Handler>(start); object;
         object = NearestWithEnabled<Handler>(object->Parent())) {
        bool isWanted = true;
        ForEachEnabled<Handler>(*object, [&](const Handler& handler) { isWanted &= (handler.*wants)(event); });
        if (isWanted) {
            return object;
        }
    }
    return nullptr;
}

bool IsGlidingList(const Handle<SceneObject>& object)
{
    const ScrollView* list = object ? FindEnabled<ScrollView>(*object) : nullptr;
    return list && glm::length(list->Velocity()) > GLIDE_SPEED;
}

} // namespace

void PointerInput::Process(float dragThreshold)
{
    const Input& input = Input::Instance();
    if (const std::optional<Touch> touch = input.TouchOnScreen()) {
        Follow(*touch, dragThreshold);
    } else if (input.WheelDelta() != 0) {
        TurnWheel(input.PointerPosition(), input.WheelDelta());
    }
}

void PointerInput::Cancel()
{
    if (isDown) {
        Release(false);
    }
}

void PointerInput::Follow(const Touch& touch, float dragThreshold)
{
    const bool isNew = touch.phase == TouchPhase::Began;
    if (isNew) {
        Cancel();
        const bool isMeantForAnother =
            IsMeantForAnother(touch.position, dragThreshold) || IsTooSoonToSpend(touch.position, dragThreshold);
        lastPress = Input::Instance().PressTime();
        if (isMeantForAnother) {
            Input::Instance().IgnoreTouch();
            return;
        }
        lastHeardPress = Input::Instance().SeenTime();
        event = PointerEvent::At(touch.position);
        lastThing = ThingAt(touch.position);
        isDown = true;
    }
    if (!isDown) {
        return;
    }
    event.delta = touch.position - event.position;
    event.position = touch.position;
    Hover(EventSystem::HitTop(touch.position));

    if (isNew) {
        Press();
    }
    if (dragTarget && !event.isDragging && glm::distance(event.position, event.pressPosition) >= dragThreshold) {
        BeginDrag(dragThreshold);
    }
    if (event.isDragging && event.delta != Vec2(0)) {
        EventSystem::Send(dragTarget, &IDragHandler::OnDrag, event);
    }
    if (IsSwipeForAnother(dragThreshold)) {
        clickTarget = nullptr;
        EventSystem::Send(std::exchange(event.pressed, nullptr), &IPressHandler::OnPointerUp, event);
    }
    if (touch.IsOver() && isDown) {
        Release(touch.phase == TouchPhase::Ended);
    }
}

bool PointerInput::IsMeantForAnother(Vec2 position, float dragThreshold) const
{
    const Input& input = Input::Instance();
    const double now = input.PressTime();
    const bool isSoon = now - lastPress < REPEAT_SECONDS && now - lastHeardPress < LONGEST_REPEAT_SECONDS;
    const bool isAtSamePlace = IsNearLastPress(position, REPEAT_REACH * dragThreshold);
    // Asked of where the last press was, so that a key beside an unchanged one may be pressed at once.
    const Handle<SceneObject> there = NearestWithEnabled<IClickHandler>(EventSystem::HitTop(event.pressPosition));
    const bool hasChanged = !AreOneThing(there, clickTarget) || HasNewMeaning();
    // A press that met nothing has changed nothing.
    return isSoon && isAtSamePlace && clickTarget.WasGiven() && hasChanged;
}

bool PointerInput::IsTooSoonToSpend(Vec2 position, float dragThreshold) const
{
    const Handle<SceneObject> target = NearestWithEnabled<IClickHandler>(EventSystem::HitTop(position));
    const Deliberate* deliberate = target ? FindEnabled<Deliberate>(*target) : nullptr;
    if (!deliberate) {
        return false;
    }
    const double now = Input::Instance().PressTime();
    if (now - deliberate->ShownSince() < LOOK_SECONDS) {
        return true;
    }
    // Someone who has just missed the button, or pressed it before, has not changed anything there.
    return now - lastHeardPress < CHANGE_OF_MIND_SECONDS &&
           IsNearLastPress(position, CHANGE_OF_MIND_REACH * dragThreshold) &&
           (!AreOneThing(ThingAt(event.pressPosition), lastThing) || HasNewMeaning());
}

/// Whoever swipes at a board goes on for a moment when a button has come up over it.
bool PointerInput::IsSwipeForAnother(float dragThreshold) const
{
    const Deliberate* deliberate = clickTarget ? FindEnabled<Deliberate>(*clickTarget) : nullptr;
    return deliberate && Input::Instance().PressTime() - deliberate->ShownSince() < SWIPE_SECONDS &&
           glm::distance(event.position, event.pressPosition) >= TAP_REACH * dragThreshold;
}

/// The end of a drag is a good place to begin the next.
bool PointerInput::IsNearLastPress(Vec2 position, float reach) const
{
    return glm::distance(position, event.pressPosition) < reach && glm::distance(position, event.position) < reach;
}

/// Whether the screen does something else since the last press. The change can come in the very frame of the press.
bool PointerInput::HasNewMeaning() const
{
    return Input::Instance().LastNewMeaning() >= lastHeardPress;
}

void PointerInput::Press()
{
    dragTarget = NearestWithEnabled<IDragHandler>(event.over);
    // Who stops a list has not aimed at what has come under the finger.
    const Handle<SceneObject> aim = IsGlidingList(dragTarget) ? nullptr : event.over;
    event.pressed = NearestWithEnabled<IPressHandler>(aim);
    clickTarget = NearestWithEnabled<IClickHandler>(aim);
    EventSystem::Send(event.pressed, &IPressHandler::OnPointerDown, event);
    EventSystem::Send(dragTarget, &IDragHandler::OnDragPossible, event);
}

Handle<SceneObject> PointerInput::ChooseDragTarget() const
{
    const Handle<SceneObject> taker = NearestThatWants(&IDragHandler::WantsDrag, event, dragTarget);
    return taker ? taker : dragTarget;
}

void PointerInput::BeginDrag(float dragThreshold)
{
    dragTarget = ChooseDragTarget();
    event.isDragging = true;

    // Scrolling a list does not press the button that the finger came down on.
    if (clickTarget != dragTarget) {
        clickTarget = nullptr;
    }
    if (event.pressed != dragTarget) {
        EventSystem::Send(std::exchange(event.pressed, nullptr), &IPressHandler::OnPointerUp, event);
    }

    // A whole flick can fall into this frame, and what lies past the threshold counts.
    PointerEvent start = event;
    start.position = event.pressPosition + dragThreshold * Normalized(event.position - event.pressPosition);
    EventSystem::Send(dragTarget, &IDragHandler::OnBeginDrag, start);
}

void PointerInput::Release(bool mayClick)
{
    // A handler may disable this component, which must then find nothing left to cancel.
    isDown = false;
    const bool isOnTarget = NearestWithEnabled<IClickHandler>(event.over) == clickTarget;
    const bool isClick = mayClick && isOnTarget && !HasNewMeaning();
    EventSystem::Send(event.pressed, &IPressHandler::OnPointerUp, event);
    if (isClick) {
        EventSystem::Send(clickTarget, &IClickHandler::OnPointerClick, event);
    }
    if (std::exchange(event.isDragging, false)) {
        EventSystem::Send(dragTarget, &IDragHandler::OnEndDrag, event);
    }
    dragTarget = nullptr;
    Hover(nullptr);
}

void PointerInput::Hover(Handle<SceneObject> over)
{
    if (over == event.over) {
        return;
    }
    event.over = over;
    std::vector<Handle<SceneObject>> now;
    for (; over; over = over->Parent()) {
        now.push_back(over);
    }
    const std::vector<Handle<SceneObject>> before = std::exchange(hovered, now);
    for (const Handle<SceneObject>& object : before) {
        if (std::ranges::find(now, object) == now.end()) {
            EventSystem::Send(object, &IHoverHandler::OnPointerExit, event);
        }
    }
    for (const Handle<SceneObject>& object : now) {
        if (std::ranges::find(before, object) == before.end()) {
            EventSystem::Send(object, &IHoverHandler::OnPointerEnter, event);
        }
    }
}

void PointerInput::TurnWheel(Vec2 position, float notches)
{
    PointerEvent turn = PointerEvent::At(position);
    turn.wheel = notches;
    turn.over = EventSystem::HitTop(position);
    const Handle<SceneObject> taker = NearestThatWants(&IWheelHandler::WantsWheel, turn, turn.over);
    EventSystem::Send(taker, &IWheelHandler::OnWheel, turn);
}

} // namespace Engine
