/*
 * Converts world points to view, viewport, screen and clip space and back, for a camera placed by
 * its object's position and rotation. ToView brings a point into the camera's frame, and
 * ViewSizeAt gives the extent seen at a distance. The projection and the viewport conversions both
 * scale by that extent, so drawing and picking agree. While enabled, the camera is in the list
 * that Graphics keeps, which the lookups by tag search.
 */
#include "engine/render/Camera.h"

#include "engine/platform/Screen.h"
#include "engine/render/Graphics.h"
#include "engine/render/Texture.h"

namespace Engine {

namespace {
/// Keeps a point in the camera's own plane from dividing by zero.
constexpr float SMALLEST_DISTANCE = 1e-4f;
} // namespace

void Camera::Describe(Fields<Camera>& fields)
{
    fields.Add("orthographic", &Camera::orthographic);
    fields.Add("orthographicSize", &Camera::orthographicSize);
    fields.Add("fieldOfView", &Camera::fieldOfView);
    fields.Add("aspect", &Camera::aspect);
    fields.Add("depth", &Camera::depth);
    fields.Add("layers", &Camera::layers);
    fields.Add("background", &Camera::background);
}

Handle<Camera> Camera::Main()
{
    return WithTag("MainCamera");
}

// With several matches the first in drawing order wins; with none the handle is empty.
Handle<Camera> Camera::WithTag(std::string_view tag)
{
    for (Camera* camera : Graphics::Instance().Cameras()) {
        if (camera->Owner().Tag() == tag) {
            return camera;
        }
    }
    return {};
}

std::vector<Handle<Camera>> Camera::All()
{
    const std::span<Camera* const> cameras = Graphics::Instance().Cameras();
    return {cameras.begin(), cameras.end()};
}

float Camera::Aspect() const
{
    return aspect.value_or(PixelSize().x / PixelSize().y);
}

Vec2 Camera::PixelSize() const
{
    return targetTexture ? targetTexture->Size() : Screen::Instance().Size();
}

/// There is no depth buffer, so z passes through as the distance.
Mat4 Camera::Projection() const
{
    // Perspective scales for distance 1 and leaves the rest to the division by w, which becomes z
    // below. At 60 degrees the view is about 1.15 high there, so y is scaled by about 1.73.
    const Vec2 scale = 2.0f / ViewSizeAt(1);
    Mat4 projection(1);
    projection[0][0] = scale.x;
    projection[1][1] = scale.y;
    if (!orthographic) {
        projection[2][3] = 1;
        projection[3][3] = 0;
    }
    return projection;
}

Mat4 Camera::WorldToClip() const
{
    Mat4 view = glm::mat4_cast(glm::conjugate(Owner().Rotation()));
    // The last column is where the world's origin lies in view space, which undoes the camera's
    // position.
    view[3] = Vec4(ToView(Vec3(0)), 1);
    return Projection() * view;
}

float Camera::DistanceTo(Vec3 worldPoint) const
{
    return ToView(worldPoint).z;
}

Vec2 Camera::ViewSizeAt(float distance) const
{
    const float halfHeight = orthographic ? orthographicSize : distance * std::tan(glm::radians(fieldOfView) / 2);
    return 2 * halfHeight * Vec2(Aspect(), 1);
}

bool Camera::Sees(std::span<const Vec3> worldCorners) const
{
    const Mat4 worldToClip = WorldToClip();
    const auto allOutside = [&](Vec4 plane) {
        return std::ranges::all_of(worldCorners,
                                   [&](Vec3 corner) { return glm::dot(plane, worldToClip * Vec4(corner, 1)) < 0; });
    };
    // Inside means that x and y lie between -w and w, and that w is not negative. Only a shape
    // wholly beyond one plane is rejected, so one near a corner of the view may pass without
    // showing. An orthographic w is 1, so there the last plane rejects nothing.
    const std::array planes{Vec4(1, 0, 0, 1), Vec4(-1, 0, 0, 1), Vec4(0, 1, 0, 1), Vec4(0, -1, 0, 1), Vec4(0, 0, 0, 1)};
    return std::ranges::none_of(planes, allOutside);
}

Vec3 Camera::WorldToScreen(Vec3 worldPoint) const
{
    return WorldToViewport(worldPoint) * Vec3(PixelSize(), 1);
}

Vec3 Camera::ScreenToWorld(Vec3 screenPoint) const
{
    return ViewportToWorld(screenPoint / Vec3(PixelSize(), 1));
}

Vec3 Camera::WorldToViewport(Vec3 worldPoint) const
{
    const Vec3 seen = ToView(worldPoint);
    // Only the divisor is kept from zero; the z returned is the true one. In a view 20 wide, a
    // point 5 to the right lands at 5 / 20 + 0.5 = 0.75.
    const float distance = std::abs(seen.z) < SMALLEST_DISTANCE ? SMALLEST_DISTANCE : seen.z;
    return {Vec2(seen) / ViewSizeAt(distance) + 0.5f, seen.z};
}

Vec3 Camera::ViewportToWorld(Vec3 viewportPoint) const
{
    const Vec3 seen((Vec2(viewportPoint) - 0.5f) * ViewSizeAt(viewportPoint.z), viewportPoint.z);
    return Owner().Position() + Owner().Rotation() * seen;
}

Ray Camera::ScreenPointToRay(Vec2 screenPoint) const
{
    // At distance 0 a perspective view has no size, so the ray starts at the camera itself; an
    // orthographic one starts at the pixel's place in the camera's plane.
    const Vec3 origin = ScreenToWorld({screenPoint, 0});
    return {origin, Normalized(ScreenToWorld({screenPoint, 1}) - origin)};
}

Vec3 Camera::ScreenToPlane(Vec2 screenPoint, float worldZ) const
{
    const Ray ray = ScreenPointToRay(screenPoint);
    // A ray that runs along the plane has no single meeting point and would divide by zero, so its
    // origin is moved onto the plane instead.
    const bool isParallel = std::abs(ray.direction.z) < SMALLEST_DISTANCE;
    return isParallel ? Vec3(Vec2(ray.origin), worldZ) : ray.At((worldZ - ray.origin.z) / ray.direction.z);
}

void Camera::OnEnable()
{
    Graphics::Instance().Add(*this);
}

void Camera::OnDisable()
{
    Graphics::Instance().Remove(*this);
}

Vec3 Camera::ToView(Vec3 worldPoint) const
{
    return glm::conjugate(Owner().Rotation()) * (worldPoint - Owner().Position());
}

} // namespace Engine
