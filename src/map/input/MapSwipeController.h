#pragma once

#include "engine/animation/Curve.h"
#include "engine/scene/Component.h"

#include <functional>

namespace Tessarine::Map {

enum class SwipeType { None, Left, Right, Tap };

/// Tells taps from swipes, and moves the islands sideways. The map's camera stands still.
class MapSwipeController : public Engine::Component {
public:
    static void Describe(Engine::Fields<MapSwipeController>& fields);

    /// False outside the map scene.
    static Engine::Handle<MapSwipeController> Instance();

    /// The positions are screen pixels.
    SwipeType GetSwipeType(Engine::Vec2 lastPosition, Engine::Vec2 downPosition) const;

    /// Lets the island give way to a finger that has moved this many pixels to the right, as if on a spring.
    void Drag(Engine::SceneObject& island, float pixels);
    /// Lets go of the island that was dragged, unless it is already sliding away.
    void Release();

    /// Moving to the next island, both slide to the left.
    void TransitionOut(Engine::SceneObject& island, bool movingNext, std::function<void()> onComplete);
    void TransitionIn(Engine::SceneObject& island, bool movingNext, std::function<void()> onComplete);

protected:
    void OnCreate() override;

private:
    Engine::Vec3 Slide(bool movingNext) const { return {movingNext ? -offscreenOffset : offscreenOffset, 0, 0}; }

    float swipeDistanceThreshold = 100;
    float tapDistanceMaximum = 20;
    float offscreenOffset = 20;
    float transitionInTime = 0.5f;
    float transitionOutTime = 0.5f;
    Engine::Curve transitionOutCurve;
    Engine::Curve transitionInCurve;

    Engine::Handle<Engine::SceneObject> draggedIsland;
};

} // namespace Tessarine::Map
