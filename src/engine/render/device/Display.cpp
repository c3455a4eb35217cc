#include "engine/render/device/Display.h"

#include "engine/render/art/Bitmap.h"

namespace Engine {

Display::Display(Window& window)
    : device(window),
      art(device, [this](const DrawList& list, DeviceTexture& target, float scale) { Play(list, &target, scale); })
{
}

void Display::Show(const DrawList& list)
{
    art.BeginFrame(ArtCache::Quality::Smooth);
    Play(list, nullptr, device.ScreenScale());
    device.Present();
}

void Display::Rehearse(const DrawList& list, glm::ivec2 size)
{
    if (!rehearsalScreen) {
        rehearsalScreen.emplace(device, size, DeviceTexture::Use::DrawInto);
    }
    art.BeginFrame(ArtCache::Quality::Smooth);
    Play(list, &*rehearsalScreen, 1);
    device.Finish();
}

Bitmap Display::Capture(const DrawList& list, glm::ivec2 size)
{
    art.BeginFrame(ArtCache::Quality::Exact);
    DeviceTexture target(device, size, DeviceTexture::Use::DrawInto);
    Play(list, &target, 1);
    return device.ReadBack(target);
}

void Display::Play(const DrawList& list, DeviceTexture* target, float scale)
{
    // All art comes first: finding a render texture plays another list, and an upload would split a batch.
    std::vector<TextureRegion> regions;
    regions.reserve(list.Runs().size());
    for (const DrawList::Run& run : list.Runs()) {
        regions.push_back(run.picture ? art.Find(*run.picture, run.detail * scale, run.grey) : TextureRegion{});
    }

    if (target) {
        device.Begin(*target);
    } else {
        device.BeginScreen();
    }
    for (std::size_t index = 0; index < regions.size(); ++index) {
        Append(list, list.Runs()[index], regions[index], scale);
    }
    Flush();
}

void Display::Append(const DrawList& list, const DrawList::Run& run, const TextureRegion& region, float scale)
{
    if (region.texture != texture || run.blend != blend) {
        Flush();
        texture = region.texture;
        blend = run.blend;
    }
    const int first = static_cast<int>(corners.size());
    for (const int index : list.IndicesOf(run)) {
        indices.push_back(first + index);
    }
    for (const DrawList::Point& point : list.PointsOf(run)) {
        const Vec2 fromTop(Clamp01(point.uv.x), 1 - Clamp01(point.uv.y));
        corners.push_back({point.position * scale, device.Encode(point.color), region.corner + fromTop * region.size});
    }
}

void Display::Flush()
{
    if (!indices.empty()) {
        device.Draw(texture, blend, corners, indices);
    }
    corners.clear();
    indices.clear();
}

} // namespace Engine
