#include "engine/render/device/Display.h"

#include "engine/render/art/Bitmap.h"

namespace Engine {

Display::Display(Window& window)
    : device(window),
      art(device, [this](const DrawList& list, DeviceTexture& target, float scale) { Play(list, target, scale); })
{
    CompileShadersForTextures();
}

/// Software OpenGL compiles its shaders once more when something is first drawn into a texture, and that takes a frame
/// or two. So it is done before there is anything to see.
void Display::CompileShadersForTextures()
{
    // No power of two, as with all textures: see ArtCache.
    constexpr glm::ivec2 SIZE{3, 3};
    constexpr std::array TRIANGLE{0, 1, 2};
    constexpr std::array<GraphicsDevice::Corner, 3> CORNERS{
        {{{0, 0}, {}, {0, 0}}, {{3, 0}, {}, {1, 0}}, {{0, 3}, {}, {0, 1}}}};
    const DeviceTexture picture(device, SIZE, DeviceTexture::Use::Upload);
    DeviceTexture target(device, SIZE, DeviceTexture::Use::DrawInto);
    device.Begin(target);
    device.Draw(&picture, BlendMode::Normal, CORNERS, TRIANGLE);
    device.Draw(nullptr, BlendMode::Normal, CORNERS, TRIANGLE);
    device.Finish();
}

void Display::Show(const DrawList& list)
{
    if (!MakeSmoothBatches(list, device.ScreenScale())) {
        return;
    }
    BeginWindow();
    device.BeginScreen();
    DrawBatches();
    device.Present();
}

void Display::BeginWindow()
{
    const Rect screen = device.ScreenArea();
    if (screen.size == device.WindowSize()) {
        device.BeginWindow();
        return;
    }
    device.Begin(surround.Miniature(), Vec2(surround.Miniature().Size()) / screen.size);
    DrawBatches();
    surround.Blur();
    device.BeginWindow();
    surround.Draw(device.WindowSize(), screen);
}

void Display::Rehearse(const DrawList& list, glm::ivec2 size)
{
    if (!rehearsalScreen || rehearsalScreen->Size() != size) {
        rehearsalScreen.emplace(device, size, DeviceTexture::Use::DrawInto);
    }
    if (!MakeSmoothBatches(list, 1)) {
        return;
    }
    device.Begin(*rehearsalScreen);
    DrawBatches();
    device.Finish();
}

Bitmap Display::Capture(const DrawList& list, glm::ivec2 size)
{
    art.BeginFrame(ArtCache::Quality::Exact);
    DeviceTexture target(device, size, DeviceTexture::Use::DrawInto);
    Play(list, target, 1);
    return device.ReadBack(target);
}

void Display::Play(const DrawList& list, DeviceTexture& target, float scale)
{
    MakeBatches(list, scale);
    if (art.IsWaitingForArt()) {
        return;
    }
    device.Begin(target);
    DrawBatches();
}

bool Display::MakeSmoothBatches(const DrawList& list, float scale)
{
    art.BeginFrame(ArtCache::Quality::Smooth);
    MakeBatches(list, scale);
    if (art.IsWaitingForArt()) {
        // A spark's art arrives within the frame; only a whole new screen takes longer.
        art.AwaitArt();
        MakeBatches(list, scale);
    }
    return !art.IsWaitingForArt();
}

void Display::MakeBatches(const DrawList& list, float scale)
{
    // All art comes first: finding a render texture plays another list, and an upload would split a batch.
    std::vector<TextureRegion> regions;
    regions.reserve(list.Runs().size());
    for (const DrawList::Run& run : list.Runs()) {
        regions.push_back(run.picture ? art.Find(*run.picture, run.detail * scale, run.grey) : TextureRegion{});
    }

    batcher.Clear();
    for (std::size_t index = 0; index < regions.size(); ++index) {
        Append(list, list.Runs()[index], regions[index], scale);
    }
}

void Display::DrawBatches()
{
    for (const Batcher::Batch& batch : batcher.Batches()) {
        device.Draw(batch.texture, batch.blend, batch.corners, batch.indices);
    }
}

void Display::Append(const DrawList& list, const DrawList::Run& run, const TextureRegion& region, float scale)
{
    // With colours multiplied by alpha, light is paint that covers nothing, and needs no batch of its own.
    const bool addsAsPaint = run.blend == BlendMode::Additive && !device.NeedsStraightAlpha();
    const Vec4 mask(1, 1, 1, addsAsPaint ? 0 : 1);
    corners.clear();
    for (const DrawList::Point& point : list.PointsOf(run)) {
        const Vec2 fromTop(Clamp01(point.uv.x), 1 - Clamp01(point.uv.y));
        const Vec2 uv = region.corner + fromTop * region.size;
        corners.push_back({point.position * scale, device.Encode(point.color * mask), uv});
    }
    batcher.Add(region.texture, addsAsPaint ? BlendMode::Normal : run.blend, corners, list.IndicesOf(run));
}

} // namespace Engine
