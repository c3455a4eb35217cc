#pragma once

#include "engine/scene/SceneObject.h"

// Between the screen and the rectangles of UI objects, through whatever camera shows the object's canvas.
namespace Engine {

/// The ray into the world that passes through a screen point, as the object is seen.
Ray RayThrough(const SceneObject& object, Vec2 screenPoint);

/// Where a ray meets the plane of the object, in its own space.
std::optional<Vec2> RayToLocal(const SceneObject& object, const Ray& ray);

/// Where a screen point falls in the object's own space. Nothing when the object is edge-on or scaled to nothing.
std::optional<Vec2> ScreenToLocal(const SceneObject& object, Vec2 screenPoint);

Vec2 LocalToScreen(const SceneObject& object, Vec2 localPoint);

/// The middle of the object's rectangle: the place to tap it.
Vec2 ScreenCenterOf(const SceneObject& object);

bool ContainsScreenPoint(const SceneObject& object, Vec2 screenPoint);

} // namespace Engine
