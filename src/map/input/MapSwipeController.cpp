/*
 * Tells from a finger's movement whether it was a tap, a swipe or neither, and moves islands
 * sideways while they are dragged, let go or exchanged. Drag, Release and TransitionOut share
 * draggedIsland: Drag sets it, and whichever of the other two comes next clears it. Drag and
 * TransitionOut cancel the island's running tweens first, so that an older movement does not fight
 * the new one.
 */
#include "map/input/MapSwipeController.h"

#include "engine/animation/Tween.h"
#include "engine/reflect/Fields.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

#include <cmath>

namespace Tessarine::Map {
namespace {

using Engine::Tween;

/// How far a drag can pull an island from the middle, in world units.
constexpr float DRAG_REACH = 3;
constexpr float SPRING_BACK_SECONDS = 0.35f;

Engine::Handle<MapSwipeController> swipeController;

} // namespace

void MapSwipeController::Describe(Engine::Fields<MapSwipeController>& fields)
{
    fields.Add("swipeDistanceThreshold", &MapSwipeController::swipeDistanceThreshold);
    fields.Add("tapDistanceMaximum", &MapSwipeController::tapDistanceMaximum);
    fields.Add("offscreenOffset", &MapSwipeController::offscreenOffset);
    fields.Add("transitionInTime", &MapSwipeController::transitionInTime);
    fields.Add("transitionOutTime", &MapSwipeController::transitionOutTime);
    fields.Add("transitionOutCurve", &MapSwipeController::transitionOutCurve);
    fields.Add("transitionInCurve", &MapSwipeController::transitionInCurve);
}

Engine::Handle<MapSwipeController> MapSwipeController::Instance()
{
    return swipeController;
}

void MapSwipeController::OnCreate()
{
    swipeController = this;
}

SwipeType MapSwipeController::GetSwipeType(Engine::Vec2 lastPosition, Engine::Vec2 downPosition) const
{
    // Points from the press to the latest position. With the default limits, (-120, 30) has a
    // squared length of 15300, above 10000, and is mostly horizontal, so it is a swipe to the
    // left. A way of 50 pixels is neither tap nor swipe.
    const Engine::Vec2 way = lastPosition - downPosition;
    const float squaredLength = glm::dot(way, way);
    if (squaredLength < tapDistanceMaximum * tapDistanceMaximum) {
        return SwipeType::Tap;
    }
    if (squaredLength > swipeDistanceThreshold * swipeDistanceThreshold && std::abs(way.x) > std::abs(way.y)) {
        return way.x < 0 ? SwipeType::Left : SwipeType::Right;
    }
    return SwipeType::None;
}

void MapSwipeController::Drag(Engine::SceneObject& island, float pixels)
{
    // A finger that may yet be tapping must not move the node from under itself.
    const float pull = std::copysign(std::max(0.0f, std::abs(pixels) - tapDistanceMaximum), pixels);
    // Once the island is dragged, a pull of zero still goes through, so that a finger returning to
    // its start brings the island back to the middle.
    if (pull == 0 && !draggedIsland) {
        return;
    }
    draggedIsland = island;
    Tween::CancelAll(island);
    const Engine::Camera& camera = *Engine::Camera::Main();
    const float unitsPerPixel = 2 * camera.OrthographicSize() / camera.PixelSize().y;
    Engine::Vec3 position = island.LocalPosition();
    // Set outright and not added, so pixels must be the whole way since the press. Small pulls
    // follow the finger almost exactly, larger ones ever less: a pull of 3 units moves the island
    // about 2.28.
    position.x = DRAG_REACH * std::tanh(pull * unitsPerPixel / DRAG_REACH);
    island.SetLocalPosition(position);
}

void MapSwipeController::Release()
{
    if (const Engine::Handle<Engine::SceneObject> island = std::exchange(draggedIsland, {})) {
        Tween::MoveLocalX(island, 0, SPRING_BACK_SECONDS).SetEase(Engine::Ease::OutBack);
    }
}

void MapSwipeController::TransitionOut(Engine::SceneObject& island, bool movingNext, std::function<void()> onComplete)
{
    // Forgotten here, so that a Release that follows does not spring the island back in the middle
    // of its slide.
    draggedIsland = {};
    Tween::CancelAll(island);
    Tween::Move(island, island.Position() + Slide(movingNext), transitionOutTime)
        .SetEase(transitionOutCurve)
        .OnComplete(std::move(onComplete));
}

void MapSwipeController::TransitionIn(Engine::SceneObject& island, bool movingNext, std::function<void()> onComplete)
{
    // The present position is taken as the goal, so the island must stand in its place when this
    // is called. Moving next, it starts offscreenOffset to the right of it.
    const Engine::Vec3 home = island.Position();
    island.SetPosition(home - Slide(movingNext));
    Tween::Move(island, home, transitionInTime).SetEase(transitionInCurve).OnComplete(std::move(onComplete));
}

} // namespace Tessarine::Map
