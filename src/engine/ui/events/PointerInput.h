#pragma once

#include "engine/ui/events/PointerEvent.h"

namespace Engine {

struct Touch;

/// Turns the touch and the wheel into pointer events. Disabling it ends a press without a click.
class PointerInput : public Component {
public:
    /// Called by the engine, early in the frame.
    void Process(float dragThreshold);

    /// Ends the current press, if there is one, without a click.
    void Cancel();

protected:
    void OnDisable() override { Cancel(); }

private:
    void Follow(const Touch& touch, float dragThreshold);
    void Press();
    void BeginDrag();
    void Release(bool mayClick);
    void Hover(Handle<SceneObject> over);
    Handle<SceneObject> ChooseDragTarget() const;
    static void TurnWheel(Vec2 position, float notches);

    PointerEvent event;
    bool isDown = false;
    Handle<SceneObject> clickTarget;
    Handle<SceneObject> dragTarget;
    /// The object under the finger and its ancestors.
    std::vector<Handle<SceneObject>> hovered;
};

} // namespace Engine
