#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Binding.h"
#include "engine/ui/events/PointerEvent.h"
#include "engine/ui/layout/Layout.h"

namespace Engine {

class Scrollbar;

/// Lets the finger or the wheel move a content object within its parent, the viewport. The content glides on when it
/// is let go and springs back from beyond its ends, in real time.
class ScrollView : public Component, public IDragHandler, public IWheelHandler {
public:
    /// What happens at the ends of the content.
    enum class Movement { Elastic, Clamped, Unrestricted };

    static void Describe(Fields<ScrollView>& fields);

    Handle<SceneObject> Content() const { return content; }
    Handle<SceneObject> Viewport() const { return content->Parent(); }
    Handle<Scrollbar> VerticalScrollbar() const { return verticalScrollbar; }
    bool Scrolls(Axis axis) const { return axis == AxisX ? horizontal : vertical; }

    /// 0 at the left or the bottom, 1 at the right or the top, and beyond these while it is stretched.
    /// Setting it moves the content at once and stops the glide; values outside 0 to 1 are allowed.
    Vec2 NormalizedPosition() const { return {PositionAlong(AxisX), PositionAlong(AxisY)}; }
    float HorizontalPosition() const { return PositionAlong(AxisX); }
    float VerticalPosition() const { return PositionAlong(AxisY); }
    void SetHorizontalPosition(float position) { SetPositionAlong(AxisX, position); }
    void SetVerticalPosition(float position) { SetPositionAlong(AxisY, position); }

    /// In the viewport's units a second.
    Vec2 Velocity() const { return velocity; }
    void StopMovement() { velocity = {}; }

    bool WantsDrag(const PointerEvent& event) const override;
    void OnDragPossible(const PointerEvent&) override { StopMovement(); }
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent&) override { isDragging = false; }
    bool WantsWheel(const PointerEvent&) const override;
    void OnWheel(const PointerEvent& event) override;

    /// Late in every frame in which the content has moved or either size has changed, with the normalised position.
    Event<Vec2> ValueChanged;
    Binding onValueChanged;

protected:
    void OnLateUpdate() override;
    void OnDisable() override;

private:
    /// The content along one axis of the viewport.
    struct Span {
        /// How much of it is out of view; 0 when it is smaller than the viewport.
        float hidden;
        /// How much of that lies to the left or below.
        float passed;

        float Overshoot() const { return passed - std::clamp(passed, 0.0f, hidden); }
    };

    Axis WheelAxis() const { return vertical ? AxisY : AxisX; }
    Span SpanAlong(Axis axis) const;
    float PositionAlong(Axis axis) const;
    void SetPositionAlong(Axis axis, float position);
    void Shift(Axis axis, float distance);
    void ResistOvershoot(Axis axis);
    void Coast(Axis axis, float seconds);
    void SpringBack(Axis axis, float overshoot, float seconds);
    void AnnounceChange();

    Handle<SceneObject> content;
    Handle<Scrollbar> verticalScrollbar;
    bool horizontal = false;
    bool vertical = true;
    Movement movement = Movement::Elastic;
    /// Roughly the seconds that the way back from beyond an end takes.
    float elasticity = 0.1f;
    bool inertia = true;
    /// The share of its speed that a glide keeps after a second.
    float decelerationRate = 0.135f;
    /// How far a notch of the wheel moves the content.
    float wheelStep = 140;

    Vec2 velocity{};
    bool isDragging = false;
    Vec2 fingerAtDragStart{};
    Vec2 contentAtDragStart{};
    Vec2 lastPosition{};
    Vec2 lastContentSize{};
    Vec2 lastViewSize{};
};

/// Shows how much of the vertical scroll view around it is in sight, and where. The finger can drag it, given a graphic
/// that takes hits. Its thumb is hidden when everything is in sight.
class Scrollbar : public Component, public IDragHandler {
public:
    static void Describe(Fields<Scrollbar>& fields);

    void Show(float position, float visibleShare);

    bool WantsDrag(const PointerEvent& event) const override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;

private:
    /// Where the finger is, as a share of the way that the thumb can go.
    float PositionUnder(Vec2 finger) const;

    Handle<SceneObject> thumb;
    float positionPastFinger = 0;
};

} // namespace Engine
