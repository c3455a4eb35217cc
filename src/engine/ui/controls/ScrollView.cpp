/*
 * Moves a content object within its parent by drag, wheel, glide or code, and keeps a scrollbar in
 * step. SpanAlong measures the content against the viewport, and the other steps work from that
 * measure and move the content through Shift. The pointer handlers act at once; OnLateUpdate then
 * does the gliding and springing and announces the outcome. The scrollbar closes the loop: it is
 * told what to show, and dragging it sets the position of the view around it.
 */
#include "engine/ui/controls/ScrollView.h"

#include <cmath>

#include "engine/scene/Time.h"
#include "engine/ui/ScreenSpace.h"

namespace Engine {

namespace {

/// The share of the finger's movement that the content follows just beyond an end.
constexpr float STRETCH = 0.55f;
constexpr float REST_SPEED = 1;
constexpr float REST_DISTANCE = 0.05f;
/// How quickly the speed of a drag follows the finger, per second.
constexpr float SPEED_TRACKING = 15;

bool IsVertical(const PointerEvent& drag)
{
    // Measured from the press, not from the last event; an exact diagonal counts as vertical.
    const Vec2 way = glm::abs(drag.position - drag.pressPosition);
    return way.y >= way.x;
}

} // namespace

void ScrollView::Describe(Fields<ScrollView>& fields)
{
    fields.Add("content", &ScrollView::content);
    fields.Add("verticalScrollbar", &ScrollView::verticalScrollbar);
    fields.Add("horizontal", &ScrollView::horizontal);
    fields.Add("vertical", &ScrollView::vertical);
    fields.Add("movement", &ScrollView::movement);
    fields.Add("elasticity", &ScrollView::elasticity);
    fields.Add("inertia", &ScrollView::inertia);
    fields.Add("decelerationRate", &ScrollView::decelerationRate);
    fields.Add("wheelStep", &ScrollView::wheelStep);
    fields.Add("onValueChanged", &ScrollView::onValueChanged);
}

ScrollView::Span ScrollView::SpanAlong(Axis axis) const
{
    // Content that is smaller than the viewport counts as grown to its size, away from the pivot.
    const Rect view = Viewport()->LocalRect();
    const float length = std::max(content->Size()[axis] * content->LocalScale()[axis], view.size[axis]);
    const float start = content->LocalPosition()[axis] - length * content->Pivot()[axis];
    // For content 1000 high with its pivot and position at the top of a 400 high viewport, start
    // is 600 below the viewport's bottom. So hidden is 600 and passed is 600, which is position 1,
    // the top.
    return {length - view.size[axis], view.min[axis] - start};
}

float ScrollView::PositionAlong(Axis axis) const
{
    // Pending layout may still change the sizes that the span is measured from.
    Layout::Flush();
    const Span span = SpanAlong(axis);
    if (span.hidden <= REST_DISTANCE) {
        // With nothing to scroll, the content counts as being at its top or left, and the division
        // by 0 is avoided.
        return axis == AxisY ? 1.0f : 0.0f;
    }
    return span.passed / span.hidden;
}

void ScrollView::SetPositionAlong(Axis axis, float position)
{
    Layout::Flush();
    // Moving the content by some distance lowers passed by as much. With 600 hidden and 600
    // passed, position 0.25 needs a shift of 600 - 150 = 450.
    const Span span = SpanAlong(axis);
    // The place of an item in a list of one comes to 0/0.
    Shift(axis, span.passed - (std::isfinite(position) ? position : 0) * span.hidden);
    velocity[axis] = 0;
}

void ScrollView::Shift(Axis axis, float distance)
{
    Vec2 position = content->AnchoredPosition();
    position[axis] += distance;
    content->SetAnchoredPosition(position);
}

bool ScrollView::WantsDrag(const PointerEvent& event) const
{
    return Scrolls(IsVertical(event) ? AxisY : AxisX);
}

void ScrollView::OnBeginDrag(const PointerEvent& event)
{
    // The finger is measured in the viewport, which stays still while the content moves. Content
    // is tested first because Viewport dereferences it.
    if (const std::optional<Vec2> finger = content ? ScreenToLocal(*Viewport(), event.position) : std::nullopt) {
        isDragging = true;
        fingerAtDragStart = *finger;
        contentAtDragStart = content->AnchoredPosition();
    }
}

void ScrollView::OnDrag(const PointerEvent& event)
{
    const std::optional<Vec2> finger = isDragging ? ScreenToLocal(*Viewport(), event.position) : std::nullopt;
    if (!finger) {
        return;
    }
    // Worked out from the start of the drag rather than from the last event, so the resistance
    // applied below does not build up from one event to the next.
    const Vec2 wanted = contentAtDragStart + *finger - fingerAtDragStart;
    for (const Axis axis : {AxisX, AxisY}) {
        if (Scrolls(axis)) {
            Shift(axis, wanted[axis] - content->AnchoredPosition()[axis]);
            ResistOvershoot(axis);
        }
    }
}

void ScrollView::ResistOvershoot(Axis axis)
{
    const float overshoot = SpanAlong(axis).Overshoot();
    if (movement == Movement::Unrestricted || overshoot == 0) {
        return;
    }
    // The further it is pulled, the less it gives, and never more than the viewport's length.
    const float give = movement == Movement::Elastic ? STRETCH : 0;
    const float viewLength = std::max(Viewport()->Size()[axis], 1.0f);
    // With an overshoot of 100 in a viewport of 400, Elastic leaves 55 / 1.1375, about 48, and
    // takes back the rest. Clamped has a give of 0 and takes back the whole overshoot.
    Shift(axis, overshoot - overshoot * give / (1 + std::abs(overshoot) * give / viewLength));
}

bool ScrollView::WantsWheel(const PointerEvent&) const
{
    const Axis axis = WheelAxis();
    const bool isFree = movement == Movement::Unrestricted;
    return content && Scrolls(axis) && (isFree || SpanAlong(axis).hidden > REST_DISTANCE);
}

void ScrollView::OnWheel(const PointerEvent& event)
{
    const Axis axis = WheelAxis();
    StopMovement();
    // In a vertical view a positive wheel value moves the content down, which brings what is above
    // into sight.
    Shift(axis, event.wheel * (vertical ? -wheelStep : wheelStep));
    if (movement != Movement::Unrestricted) {
        // The wheel stops dead at the ends, even when the movement is Elastic.
        Shift(axis, SpanAlong(axis).Overshoot());
    }
}

void ScrollView::OnLateUpdate()
{
    if (!content) {
        return;
    }
    Layout::Flush();
    const float seconds = Time::UnscaledDelta();
    if (isDragging && inertia && seconds > 0) {
        // Blending smooths out uneven frames: at 60 frames a second, the speed goes a quarter of
        // the way to the newest measurement. It relies on lastPosition from the previous frame, so
        // AnnounceChange, which overwrites that, must come last.
        velocity = Lerp(velocity, (content->AnchoredPosition() - lastPosition) / seconds, seconds * SPEED_TRACKING);
    }
    for (const Axis axis : {AxisX, AxisY}) {
        if (!isDragging && Scrolls(axis)) {
            Coast(axis, seconds);
        }
    }
    AnnounceChange();
}

void ScrollView::OnDisable()
{
    isDragging = false;
    StopMovement();
}

void ScrollView::Coast(Axis axis, float seconds)
{
    const float overshoot = movement == Movement::Unrestricted ? 0 : SpanAlong(axis).Overshoot();
    // While beyond an end, the spring takes over from the glide and uses up its velocity.
    if (movement == Movement::Elastic && std::abs(overshoot) > REST_DISTANCE) {
        SpringBack(axis, overshoot, seconds);
        return;
    }
    if (inertia && std::abs(velocity[axis]) >= REST_SPEED) {
        // The power makes the slowing independent of the frame rate: two half-second steps keep
        // 0.367 each, or 0.135 together, the same as one whole second.
        velocity[axis] *= std::pow(decelerationRate, seconds);
        Shift(axis, velocity[axis] * seconds);
    } else {
        velocity[axis] = 0;
    }
    if (movement == Movement::Clamped && std::abs(SpanAlong(axis).Overshoot()) > REST_DISTANCE) {
        ResistOvershoot(axis);
        velocity[axis] = 0;
    }
}

void ScrollView::SpringBack(Axis axis, float overshoot, float seconds)
{
    // A critically damped spring, solved exactly, so that a long frame cannot make it unstable.
    const float stiffness = 2 / std::max(elasticity, 0.001f);
    const float offset = -overshoot;
    // With elasticity 0.1 the stiffness is 20. From an overshoot of 50 at no speed, after 0.1 s
    // the drift is -100, the decay 0.135 and the next offset about -20.
    const float drift = (velocity[axis] + stiffness * offset) * seconds;
    const float decay = std::exp(-stiffness * seconds);
    const float nextOffset = (offset + drift) * decay;
    // A change of sign means that the spring has passed the end within this step, so it stops
    // exactly there.
    const bool hasArrived = std::abs(nextOffset) <= REST_DISTANCE || nextOffset * offset < 0;
    velocity[axis] = hasArrived ? 0 : (velocity[axis] - stiffness * drift) * decay;
    Shift(axis, (hasArrived ? 0 : nextOffset) - offset);
}

void ScrollView::AnnounceChange()
{
    const Vec2 viewSize = Viewport()->Size();
    if (lastPosition == content->AnchoredPosition() && lastContentSize == content->Size() && lastViewSize == viewSize) {
        return;
    }
    // Recorded before the listeners run, so that a move made by one of them is noticed and
    // announced in the next frame.
    lastPosition = content->AnchoredPosition();
    lastContentSize = content->Size();
    lastViewSize = viewSize;

    const Vec2 position = NormalizedPosition();
    if (verticalScrollbar) {
        // A viewport of 400 with 600 hidden gives a visible share of 0.4.
        verticalScrollbar->Show(position.y, viewSize.y / (viewSize.y + SpanAlong(AxisY).hidden));
    }
    if (onValueChanged) {
        onValueChanged.Call(Owner());
    }
    ValueChanged(position);
}

void Scrollbar::Describe(Fields<Scrollbar>& fields)
{
    fields.Add("thumb", &Scrollbar::thumb);
}

void Scrollbar::Show(float position, float visibleShare)
{
    constexpr float SHORTEST_THUMB = 0.08f;
    const float length = std::max(Clamp01(visibleShare), SHORTEST_THUMB);
    // Position 0.25 with length 0.4 puts the thumb from 0.15 to 0.55 of the track. Beyond the ends
    // the clamps below cut it short, so it appears squeezed.
    const float bottom = position * (1 - length);
    thumb->SetActive(visibleShare < 1);
    thumb->SetAnchors({0, Clamp01(bottom)}, {1, Clamp01(bottom + length)});
}

bool Scrollbar::WantsDrag(const PointerEvent& event) const
{
    return thumb->IsActiveSelf() && IsVertical(event);
}

void Scrollbar::OnBeginDrag(const PointerEvent& event)
{
    // Keeps the gap between the view's position and the finger, so that the thumb does not jump
    // when it is grabbed.
    positionPastFinger = Owner().FindInParents<ScrollView>()->VerticalPosition() - PositionUnder(event.pressPosition);
}

void Scrollbar::OnDrag(const PointerEvent& event)
{
    const float position = PositionUnder(event.position) + positionPastFinger;
    Owner().FindInParents<ScrollView>()->SetVerticalPosition(Clamp01(position));
}

float Scrollbar::PositionUnder(Vec2 finger) const
{
    const float way = Owner().LocalRect().size.y - thumb->LocalRect().size.y;
    const std::optional<Vec2> point = ScreenToLocal(Owner(), finger);
    // The height is taken from the bar's local origin, wherever its pivot lies; that constant part
    // cancels out against positionPastFinger.
    return point ? point->y / way : 0;
}

} // namespace Engine
