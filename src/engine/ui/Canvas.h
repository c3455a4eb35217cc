#pragma once

#include "engine/platform/Screen.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

/// Draws the graphics of its object and of the descendants, parents first and siblings in order.
///
/// A canvas inside another is drawn as part of it, unless it overrides sorting: then it takes its own place among the
/// renderers, for drawing and for hits alike, and leaves the masks above it behind. A disabled canvas hides its tree.
/// Other renderers on it, such as particles, show to the cameras that show it.
class Canvas : public Renderer, public IDrawingPlane {
public:
    enum class Mode {
        Overlay, ///< Covers the screen, over all cameras. World units are screen pixels.
        Camera,  ///< Covers the view of its camera, among that camera's renderers. Without a camera, an overlay.
        World,   ///< Stays where it is put, like any renderer.
    };

    static void Describe(Fields<Canvas>& fields);

    /// The nearest canvas at or above an object.
    static Handle<Canvas> Of(const SceneObject& object) { return object.FindInParents<Canvas>(); }

    /// The outermost canvas, whose mode, camera and scale hold for those inside it.
    Canvas& Root();
    const Canvas& Root() const;

    Mode GetMode() const { return Root().mode; }
    void SetMode(Mode newMode);

    /// The camera that it is seen through; false for an overlay. In the world, by default, the last one that draws it.
    Handle<Camera> ViewCamera() const;
    void SetCamera(Handle<Camera> newCamera);

    bool OverridesSorting() const { return overrideSorting; }
    void SetOverrideSorting(bool overrides) { overrideSorting = overrides; }

    /// Screen pixels for each unit of a canvas that covers the screen. See CanvasScaler.
    float ScaleFactor() const;

    /// Makes it cover the screen now; this happens by itself in every frame.
    void FitToScreen();

    /// Whether it is drawn by itself, and not as part of the canvas above.
    bool StandsAlone() const { return overrideSorting || &Root() == this; }

    bool IsSeenBy(const Camera& viewer) const override;
    bool IsDrawnBy(const Camera& viewer) const override { return StandsAlone() && IsSeenBy(viewer); }
    bool IsOverlay() const override;
    void ListArt(std::vector<const Picture*>& art) const override;

protected:
    void OnCreate() override { FitToScreen(); }
    void OnEnable() override;
    void OnDisable() override;
    void Draw(Painter& painter) override;

private:
    bool CoversScreenDirectly() const { return mode == Mode::Overlay || (mode == Mode::Camera && !camera); }
    void PlaceAt(Vec3 position, Quat rotation, float scale);

    Mode mode = Mode::Overlay;
    Handle<Camera> camera;
    /// How far in front of its camera it stands.
    float planeDistance = 10;
    bool overrideSorting = false;
};

/// Decides the scale of the canvas beside it. A canvas without one fits the design size, 1080 by 1920, on the screen.
class CanvasScaler : public Component {
public:
    enum class Mode { Fit, MatchWidth, MatchHeight, Constant };

    static void Describe(Fields<CanvasScaler>& fields);

    Vec2 ReferenceResolution() const { return referenceResolution; }
    float ScaleFactor() const;

    /// Fixes the scale, whatever the screen's size.
    void SetScaleFactor(float factor);

private:
    Mode mode = Mode::Fit;
    Vec2 referenceResolution{Screen::DESIGN_WIDTH, Screen::DESIGN_HEIGHT};
    float scaleFactor = 1;
};

} // namespace Engine
