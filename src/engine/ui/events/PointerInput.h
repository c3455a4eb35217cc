#pragma once

#include "engine/ui/events/PointerEvent.h"

namespace Engine {

struct Touch;

/// Turns the touch and the wheel into pointer events. Disabling it ends a press without a click.
///
/// The second click of a double-click is meant for what the first has met. If something else lies there by then, or the
/// same does something else, it does nothing. Nor does a click during which the screen changes its meaning, or that
/// stops a gliding list. A deliberate button asks for more: it takes no press just after it has come up, nor for longer
/// where something else was pressed or the finger swipes.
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
    bool IsMeantForAnother(Vec2 position, float dragThreshold) const;
    bool IsTooSoonToSpend(Vec2 position, float dragThreshold) const;
    bool IsSwipeForAnother(float dragThreshold) const;
    bool IsNearLastPress(Vec2 position, float reach) const;
    bool HasNewMeaning() const;
    void Press();
    void BeginDrag(float dragThreshold);
    void Release(bool mayClick);
    void Hover(Handle<SceneObject> over);
    Handle<SceneObject> ChooseDragTarget() const;
    static void TurnWheel(Vec2 position, float notches);

    PointerEvent event;
    bool isDown = false;
    Handle<SceneObject> clickTarget;
    /// What the last press was meant for, which need not take clicks.
    Handle<SceneObject> lastThing;
    /// By `Input::SeenTime`: the last press, and the last that was heard.
    double lastPress = 0;
    double lastHeardPress = 0;
    Handle<SceneObject> dragTarget;
    /// The object under the finger and its ancestors.
    std::vector<Handle<SceneObject>> hovered;
};

} // namespace Engine
