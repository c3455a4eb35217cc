#pragma once

#include "engine/render/DrawList.h"
#include "engine/render/Painter.h"
#include "engine/render/SortingLayer.h"
#include "engine/render/art/Bitmap.h"
#include "engine/scene/World.h"

#include <deque>
#include <memory>
#include <span>
#include <vector>

namespace Engine {

class Camera;
class Display;
class Light;
class Renderer;
class Sprite;
class Window;

/// Draws the world each frame: the cameras in order, then the overlays.
/// Without a window nothing is rasterised, and no graphics device is opened, until a picture is asked for.
class Graphics : public System, public Tracked {
public:
    static Graphics& Instance() { return World::Get<Graphics>(); }

    Graphics();
    ~Graphics() override;

    /// From now on every frame is shown in the window, which must stay until `CloseDevice`.
    void ShowIn(Window& window);
    /// For benchmarks: from now on every frame is drawn as for a window, but unseen, and is waited for.
    void Rehearse();
    void CloseDevice();

    /// The screen as it would look now.
    Bitmap Capture();
    /// Any drawing, on a clear ground.
    Bitmap Capture(const DrawList& drawing, glm::ivec2 size);
    /// Writes a PNG file, and tells whether it could.
    bool SaveScreenshot(const std::string& path);
    /// What the screen would show now, as triangles.
    const DrawList& RecordScreen();

    /// Rasterises art over the next frames, so that its first showing costs nothing. A scene's own art is warmed when
    /// it loads; this is for what comes later, such as the templates of effects.
    void Warm(const Sprite& sprite);
    void Warm(const SceneObject& tree);

    /// Whether the screen still shows an earlier frame, because new art is being rasterised.
    bool IsWaitingForArt() const;

    /// Paints what the renderers within a tree show to a camera or, without one, as overlays.
    void PaintWithin(const SceneObject& tree, const Camera* camera, Painter& into);

    /// The active cameras, in the order in which they draw.
    std::span<Camera* const> Cameras();

    void Run(Phase phase) override;

private:
    friend class Camera;
    friend class Light;
    friend class Renderer;

    void Add(Renderer& renderer);
    void Remove(Renderer& renderer);
    void Add(Camera& camera) { cameras.push_back(&camera); }
    void Remove(Camera& camera) { std::erase(cameras, &camera); }
    void SetLight(Light& newLight);
    void WatchVisibility(Renderer& renderer);

    void RecordRenderTextures();
    void Record(DrawList& list, const Camera* camera);
    /// Finds what a camera draws, in its order; with no camera, the overlays.
    void Sort(const Camera* camera);
    void PaintRenderer(Renderer& renderer, Painter& into) const;
    void ReportVisibility();
    void WarmScene(const std::string& name);
    void WarmSome();
    void OpenOffscreen();

    std::vector<Renderer*> renderers;
    std::vector<Camera*> cameras;
    std::vector<Handle<Renderer>> watched;
    Handle<Light> light;

    std::vector<std::pair<DrawOrder, Renderer*>> sorted;
    Painter painter;
    DrawList screenDrawing;

    std::unique_ptr<Window> offscreenWindow;
    std::unique_ptr<Display> display;
    bool drawsEveryFrame = false;
    std::deque<std::shared_ptr<const Picture>> artToWarm;
};

} // namespace Engine
