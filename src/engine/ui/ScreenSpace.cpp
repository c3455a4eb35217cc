/*
 * Converts between screen points and an object's local plane by way of a world-space ray. Screen
 * input becomes a ray, which is then intersected with the plane; the way back goes through a world
 * point. Both directions pick the camera in CameraOf, so they agree.
 */
#include "engine/ui/ScreenSpace.h"

#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"

namespace Engine {

namespace {

Handle<Camera> CameraOf(const SceneObject& object)
{
    const Handle<Canvas> canvas = Canvas::Of(object);
    return canvas ? canvas->ViewCamera() : Camera::Main();
}

} // namespace

Ray RayThrough(const SceneObject& object, Vec2 screenPoint)
{
    const Handle<Camera> camera = CameraOf(object);
    // Without a camera, screen coordinates serve directly as world coordinates, as they do in
    // LocalToScreen.
    return camera ? camera->ScreenPointToRay(screenPoint) : Ray{Vec3(screenPoint, 0)};
}

std::optional<Vec2> RayToLocal(const SceneObject& object, const Ray& ray)
{
    // Solved from the X and Y axes alone, so that a Z scale of 0 does no harm.
    const Mat4& matrix = object.LocalToWorld();
    const glm::mat3 axes{Vec3(matrix[0]), Vec3(matrix[1]), ray.direction};
    if (glm::determinant(axes) == 0) {
        return std::nullopt;
    }
    // The solution holds local x, local y and the negated distance along the ray; Vec2 drops the
    // last.
    return Vec2(glm::inverse(axes) * (ray.origin - Vec3(matrix[3])));
}

std::optional<Vec2> ScreenToLocal(const SceneObject& object, Vec2 screenPoint)
{
    return RayToLocal(object, RayThrough(object, screenPoint));
}

Vec2 LocalToScreen(const SceneObject& object, Vec2 localPoint)
{
    const Vec3 world = object.PointToWorld(Vec3(localPoint, 0));
    const Handle<Camera> camera = CameraOf(object);
    return camera ? camera->WorldToScreen(world) : world;
}

Vec2 ScreenCenterOf(const SceneObject& object)
{
    return LocalToScreen(object, object.LocalRect().Center());
}

bool ContainsScreenPoint(const SceneObject& object, Vec2 screenPoint)
{
    const std::optional<Vec2> point = ScreenToLocal(object, screenPoint);
    return point && object.LocalRect().Contains(*point);
}

} // namespace Engine
