#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {

/// What the finger is doing. Positions are screen pixels, y up.
struct PointerEvent {
    Vec2 position{};
    Vec2 pressPosition{};
    /// The movement since the last frame.
    Vec2 delta{};
    /// Notches of the mouse wheel; positive is away from the player.
    float wheel = 0;
    bool isDragging = false;
    /// The topmost graphic under the finger now.
    Handle<SceneObject> over;
    /// The object that took the press.
    Handle<SceneObject> pressed;

    /// A finger that has come down here and not moved.
    static PointerEvent At(Vec2 point)
    {
        PointerEvent event;
        event.position = point;
        event.pressPosition = point;
        return event;
    }
};

// A component hears the pointer by deriving from these. An event goes to the nearest object, from the graphic that was
// hit upwards, that has an enabled handler of its kind, and there to every such handler.

/// Hears the finger come down, and go up again wherever it is then or start to drag something else.
class IPressHandler {
public:
    virtual void OnPointerDown(const PointerEvent&) {}
    virtual void OnPointerUp(const PointerEvent&) {}

protected:
    ~IPressHandler() = default;
};

/// Hears a press that is released on the same object.
class IClickHandler {
public:
    virtual void OnPointerClick(const PointerEvent& event) = 0;

protected:
    ~IClickHandler() = default;
};

/// Hears the finger reach and leave the object or its descendants. Every ancestor hears it too.
class IHoverHandler {
public:
    virtual void OnPointerEnter(const PointerEvent&) {}
    virtual void OnPointerExit(const PointerEvent&) {}

protected:
    ~IHoverHandler() = default;
};

/// Hears a press that has moved further than the drag threshold.
class IDragHandler {
public:
    /// Declining lets an ancestor have the drag, if one wants it.
    virtual bool WantsDrag(const PointerEvent&) const { return true; }

    /// The finger has come down, and may or may not go on to drag.
    virtual void OnDragPossible(const PointerEvent&) {}
    /// The position is where the finger crossed the threshold.
    virtual void OnBeginDrag(const PointerEvent&) {}
    virtual void OnDrag(const PointerEvent&) {}
    virtual void OnEndDrag(const PointerEvent&) {}

protected:
    ~IDragHandler() = default;
};

/// Hears the mouse wheel.
class IWheelHandler {
public:
    /// Declining leaves it to an ancestor.
    virtual bool WantsWheel(const PointerEvent&) const { return true; }

    virtual void OnWheel(const PointerEvent& event) = 0;

protected:
    ~IWheelHandler() = default;
};

} // namespace Engine
