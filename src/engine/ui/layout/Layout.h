#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {

/// Also the index into a vector.
enum Axis { AxisX, AxisY };

/// The room that something asks for along one axis. A negative entry leaves the answer to others.
struct LayoutSize {
    float min = -1;
    float preferred = -1;
    /// Its share of the room that is left over.
    float flexible = -1;
};

/// A component with a say in how large its object should be.
class ILayoutSource {
public:
    /// Widths are settled first, so a height may depend on the object's width.
    virtual LayoutSize Measure(Axis axis) const = 0;

protected:
    ~ILayoutSource() = default;
};

/// A component whose changes call for a new layout.
class LayoutParticipant : public Component {
protected:
    void OnEnable() override { MarkLayoutDirty(); }
    void OnDisable() override;
    void OnResized() override { MarkLayoutDirty(); }
    void OnParentChanged() override { MarkLayoutDirty(); }

    /// Does nothing unless the component is active and enabled; it is laid out when it becomes so.
    void MarkLayoutDirty();

    template <class Value>
    void SetAndMark(Value& member, const Value& value)
    {
        if (member != value) {
            member = value;
            MarkLayoutDirty();
        }
    }
};

/// A component that sizes its own object.
class LayoutFitter : public LayoutParticipant {
public:
    virtual void Fit(Axis axis) = 0;
};

/// Layout runs once a frame, before drawing, and only where something has changed.
namespace Layout {

/// What the object's components ask for together. No entry is negative.
LayoutSize Measure(const SceneObject& object, Axis axis);

void MarkDirty(SceneObject& object);

/// Settles now whatever is waiting for the end of the frame.
void Flush();

void SetLength(SceneObject& object, Axis axis, float length);

} // namespace Layout

} // namespace Engine
