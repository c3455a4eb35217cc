#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

#include <memory>
#include <optional>
#include <span>
#include <vector>

namespace Engine {

class RenderTexture;

/// Draws the renderers of its layers as seen along its object's Z axis. Cameras draw in order of depth, each over the
/// picture so far unless it has a background colour. Screen points are pixels from the lower left of its target.
class Camera : public Component {
public:
    static void Describe(Fields<Camera>& fields);

    /// The active camera whose object has the tag "MainCamera".
    static Handle<Camera> Main();
    static Handle<Camera> WithTag(std::string_view tag);
    /// The active cameras, in the order in which they draw.
    static std::vector<Handle<Camera>> All();

    bool IsOrthographic() const { return orthographic; }
    void SetOrthographic(bool value) { orthographic = value; }
    /// Half the height of an orthographic view, in world units.
    float OrthographicSize() const { return orthographicSize; }
    void SetOrthographicSize(float size) { orthographicSize = size; }
    /// From the bottom to the top of a perspective view, in degrees.
    float FieldOfView() const { return fieldOfView; }
    /// Width over height: its target's, until another is set.
    float Aspect() const;
    void SetAspect(float value) { aspect = value; }

    float Depth() const { return depth; }
    void SetDepth(float value) { depth = value; }
    LayerMask Layers() const { return layers; }
    void SetLayers(LayerMask mask) { layers = mask; }
    const std::optional<Color>& Background() const { return background; }
    void SetBackground(std::optional<Color> color) { background = color; }
    /// Null for the screen.
    const std::shared_ptr<RenderTexture>& TargetTexture() const { return targetTexture; }
    void SetTargetTexture(std::shared_ptr<RenderTexture> texture) { targetTexture = std::move(texture); }
    Vec2 PixelSize() const;

    Mat4 Projection() const;
    Mat4 WorldToClip() const;
    /// Along the view; negative behind the camera.
    float DistanceTo(Vec3 worldPoint) const;
    /// The width and height of the view at a distance, in world units.
    Vec2 ViewSizeAt(float distance) const;
    /// Whether any of the convex shape with these corners may be in view.
    bool Sees(std::span<const Vec3> worldCorners) const;

    // The z of a screen or viewport point is its distance along the view. The viewport runs from (0, 0) to (1, 1).
    Vec3 WorldToScreen(Vec3 worldPoint) const;
    Vec3 ScreenToWorld(Vec3 screenPoint) const;
    Vec3 WorldToViewport(Vec3 worldPoint) const;
    Vec3 ViewportToWorld(Vec3 viewportPoint) const;
    Ray ScreenPointToRay(Vec2 screenPoint) const;
    /// The point of the plane z = `worldZ` that shows at a screen point.
    Vec3 ScreenToPlane(Vec2 screenPoint, float worldZ = 0) const;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Vec3 ToView(Vec3 worldPoint) const;

    bool orthographic = false;
    float orthographicSize = 5;
    float fieldOfView = 60;
    std::optional<float> aspect;
    float depth = 0;
    LayerMask layers;
    std::optional<Color> background;
    std::shared_ptr<RenderTexture> targetTexture;
};

} // namespace Engine
