#pragma once

#include "engine/render/device/ArtCache.h"
#include "engine/render/device/Batcher.h"
#include "engine/render/device/GraphicsDevice.h"
#include "engine/render/device/Surround.h"

#include <vector>

namespace Engine {

/// Turns draw lists into pixels, in as few batches as their order allows.
class Display {
public:
    explicit Display(Window& window);

    /// Shows one frame in the window. While some of its art is still being rasterised, the last one stays.
    void Show(const DrawList& list);
    /// Does the work of `Show` where nobody sees it, and waits until it is done.
    void Rehearse(const DrawList& list, glm::ivec2 size);
    /// Draws a list off the screen, with all art at its best.
    Bitmap Capture(const DrawList& list, glm::ivec2 size);
    void Warm(const Picture& picture) { art.Warm(picture); }
    /// Whether the last frame was not shown.
    bool IsWaitingForArt() const { return art.IsWaitingForArt(); }
    /// Whether art is being rasterised.
    bool IsMakingArt() const { return art.HasOrders(); }

private:
    void CompileShadersForTextures();
    /// While some of the list's art is missing, the target keeps what it shows.
    void Play(const DrawList& list, DeviceTexture& target, float scale);
    /// False when some art is still missing, so that the last frame should stay.
    bool MakeSmoothBatches(const DrawList& list, float scale);
    void MakeBatches(const DrawList& list, float scale);
    void DrawBatches();
    void BeginWindow();
    void Append(const DrawList& list, const DrawList::Run& run, const TextureRegion& region, float scale);

    GraphicsDevice device;
    ArtCache art;
    std::optional<DeviceTexture> rehearsalScreen;
    Surround surround{device};
    Batcher batcher;
    /// Those of the run that is being appended.
    std::vector<GraphicsDevice::Corner> corners;
};

} // namespace Engine
