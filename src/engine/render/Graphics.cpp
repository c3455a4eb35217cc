/*
 * Records what cameras and overlays show into draw lists, and passes the screen's list to a
 * display when there is one to draw for. In the draw phase, render textures are recorded first,
 * then the screen is drawn and some waiting art is warmed, and last the renderers that have gone
 * out of view are reported. Renderers, cameras and lights register themselves here. Sort and
 * Record share the member `sorted`, so its content holds only until the next Sort.
 */
#include "engine/render/Graphics.h"

#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/platform/Screen.h"
#include "engine/platform/Window.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/render/device/Display.h"

namespace Engine {

namespace {

Mat4 PixelsToClip(Vec2 size)
{
    // Maps (0, 0) to (-1, -1) and `size` to (1, 1); at a width of 800, x = 400 lands at 0.
    Mat4 matrix(1);
    matrix[0][0] = 2 / size.x;
    matrix[1][1] = 2 / size.y;
    matrix[3] = Vec4(-1, -1, 0, 1);
    return matrix;
}

} // namespace

Graphics::Graphics()
{
    World::Instance().SceneLoaded.Add(this, &Graphics::WarmScene);
}

// Defined here, where Window and Display are complete types, as the unique_ptrs need in order to
// delete them.
Graphics::~Graphics() = default;

void Graphics::ShowIn(Window& window)
{
    CloseDevice();
    display = std::make_unique<Display>(window);
    drawsEveryFrame = true;
}

void Graphics::Rehearse()
{
    CloseDevice();
    OpenOffscreen();
    drawsEveryFrame = true;
}

void Graphics::OpenOffscreen()
{
    offscreenWindow = std::make_unique<Window>(Window::Options{.size = glm::ivec2(1), .offscreen = true});
    display = std::make_unique<Display>(*offscreenWindow);
}

void Graphics::CloseDevice()
{
    // While this flag is set a display exists, and other methods use the display on the strength
    // of it. So the flag falls first here, and is raised last when a device opens.
    drawsEveryFrame = false;
    // The display was built on the window, so it goes before the window does.
    display.reset();
    offscreenWindow.reset();
}

Bitmap Graphics::Capture()
{
    Bitmap picture = Capture(RecordScreen(), Screen::Instance().Size());
    // Captures start from a clear ground, so places that nothing covers would otherwise stay
    // transparent.
    picture.MakeOpaque();
    return picture;
}

Bitmap Graphics::Capture(const DrawList& drawing, glm::ivec2 size)
{
    if (!display) {
        // The device is kept for later captures, but drawsEveryFrame stays false, so Run does not
        // start drawing to it.
        OpenOffscreen();
    }
    return display->Capture(drawing, size);
}

bool Graphics::SaveScreenshot(const std::string& path)
{
    return Files::Write(path, Capture().EncodePng());
}

const DrawList& Graphics::RecordScreen()
{
    screenDrawing.Clear();
    for (const Camera* camera : Cameras()) {
        if (!camera->TargetTexture()) {
            Record(screenDrawing, camera);
        }
    }
    // Overlays come last, to lie over every camera's picture. The list returned is reused, and the
    // next recording overwrites it.
    Record(screenDrawing, nullptr);
    return screenDrawing;
}

void Graphics::Warm(const Sprite& sprite)
{
    if (drawsEveryFrame) {
        // The queue shares ownership, so the art outlives its sprite if need be until its turn
        // comes.
        artToWarm.push_back(sprite.Art().shared_from_this());
    }
}

void Graphics::Warm(const SceneObject& tree)
{
    if (!drawsEveryFrame) {
        return;
    }
    std::vector<const Picture*> art;
    for (const Handle<Renderer>& renderer : tree.FindAllInChildren<Renderer>(Inactive::Include)) {
        renderer->ListArt(art);
    }
    for (const Picture* picture : art) {
        artToWarm.push_back(picture->shared_from_this());
    }
}

bool Graphics::IsWaitingForArt() const
{
    return drawsEveryFrame && display->IsWaitingForArt();
}

std::span<Camera* const> Graphics::Cameras()
{
    // Cameras of equal depth are ordered by serial number, which keeps their order the same from
    // frame to frame.
    const auto order = [](const Camera* camera) { return std::pair(camera->Depth(), camera->Life().Serial()); };
    std::ranges::sort(cameras, {}, order);
    return cameras;
}

void Graphics::Run(Phase phase)
{
    if (phase != Phase::Draw) {
        return;
    }
    RecordRenderTextures();
    if (drawsEveryFrame) {
        // Only Rehearse leaves both an offscreen window and drawsEveryFrame set; ShowIn closes any
        // offscreen window first.
        if (offscreenWindow) {
            display->Rehearse(RecordScreen(), Screen::Instance().Size());
        } else {
            display->Show(RecordScreen());
        }
        WarmSome();
    }
    ReportVisibility();
}

void Graphics::Add(Renderer& renderer)
{
    renderer.indexInGraphics = renderers.size();
    renderers.push_back(&renderer);
}

void Graphics::Remove(Renderer& renderer)
{
    const std::size_t index = renderer.indexInGraphics;
    // The check lets a renderer that is not in the list be removed without effect. The last
    // renderer fills the gap and takes over its index: removing 1 of 0 to 3 moves 3 to place 1.
    if (index < renderers.size() && renderers[index] == &renderer) {
        renderers[index] = renderers.back();
        renderers[index]->indexInGraphics = index;
        renderers.pop_back();
    }
}

void Graphics::SetLight(Light& newLight)
{
    light = newLight;
}

void Graphics::WatchVisibility(Renderer& renderer)
{
    // Starts from the present state, so that a renderer already out of view is not reported until
    // it has been seen and lost again.
    renderer.wasVisible = renderer.IsVisible();
    watched.push_back(renderer);
}

void Graphics::RecordRenderTextures()
{
    for (const Camera* camera : Cameras()) {
        if (camera->TargetTexture()) {
            const auto drawing = std::make_shared<DrawList>();
            Record(*drawing, camera);
            camera->TargetTexture()->SetDrawing(drawing);
        }
    }
}

void Graphics::Sort(const Camera* camera)
{
    sorted.clear();
    for (Renderer* renderer : renderers) {
        if (camera ? !renderer->IsOverlay() && renderer->IsDrawnBy(*camera) : renderer->IsOverlay()) {
            sorted.emplace_back(renderer->OrderIn(camera), renderer);
        }
    }
    // Equal orders are settled by comparing the pointers, so the result does not hang on the order
    // of `renderers`, which Remove disturbs.
    std::sort(sorted.begin(), sorted.end());
}

/// With no camera it records the overlays.
void Graphics::Record(DrawList& list, const Camera* camera)
{
    Sort(camera);
    const Vec2 size = camera ? camera->PixelSize() : Screen::Instance().Size();
    if (camera && camera->Background()) {
        // A background covers the whole target, so what earlier cameras recorded is dropped. It is
        // filled in pixels, and the second Begin then switches to the camera's own projection.
        list.Clear();
        painter.Begin(list, PixelsToClip(size), size);
        painter.FillRect({Vec2(0), size}, *camera->Background());
    }
    painter.Begin(list, camera ? camera->WorldToClip() : PixelsToClip(size), size);
    for (const auto& entry : sorted) {
        Log::Guard(entry.second->Owner().Name(), [&] { PaintRenderer(*entry.second, painter); });
    }
}

// Unlike Record, this does not call Begin on `into`; that is left to the caller.
void Graphics::PaintWithin(const SceneObject& tree, const Camera* camera, Painter& into)
{
    Sort(camera);
    for (const auto& entry : sorted) {
        if (entry.second->Owner().IsWithin(tree)) {
            PaintRenderer(*entry.second, into);
        }
    }
}

void Graphics::PaintRenderer(Renderer& renderer, Painter& into) const
{
    const Material* material = renderer.SharedMaterial();
    const bool adds = renderer.additive || (material && material->additive);
    const Paint paint{.tint = material ? renderer.color * material->color : renderer.color,
                      .blend = adds ? BlendMode::Additive : BlendMode::Normal,
                      .grey = material && material->grey};
    into.Reset(renderer.Owner().LocalToWorld(), paint);
    renderer.Draw(into);

    if (material && material->lit && light && light->IsActiveAndEnabled() && light->intensity > 0) {
        const Color glow = paint.tint * light->GlowOn(renderer.Owner().Forward());
        // The light is a second, additive drawing of the same shape. The transform is set again
        // because Draw may have replaced it, as a LineRenderer in world space does.
        into.Reset(renderer.Owner().LocalToWorld(), {glow, BlendMode::Additive, paint.grey});
        renderer.Draw(into);
    }
}

void Graphics::ReportVisibility()
{
    std::erase(watched, nullptr);
    // By index: a listener may start to watch another renderer.
    for (std::size_t index = 0; index < watched.size(); ++index) {
        Renderer* renderer = watched[index].Get();
        // The exchange stores the new state and yields the old one, so the listener is called only
        // on the change from visible to invisible. The handle is read afresh each turn, since an
        // earlier listener may have destroyed the renderer.
        if (renderer && std::exchange(renderer->wasVisible, renderer->IsVisible()) && !renderer->wasVisible) {
            Log::Guard(renderer->Owner().Name(), [&] { (*renderer->becameInvisible)(); });
        }
    }
}

void Graphics::WarmScene(const std::string&)
{
    Warm(Stage());
}

void Graphics::WarmSome()
{
    // What is already on show comes first.
    while (!artToWarm.empty() && !display->IsMakingArt()) {
        display->Warm(*artToWarm.front());
        artToWarm.pop_front();
    }
}

} // namespace Engine
