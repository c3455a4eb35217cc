#pragma once

#include "engine/render/device/GraphicsDevice.h"

#include <vector>

namespace Engine {

/// Gathers shapes into few draw calls. A shape joins an earlier batch of its kind when nothing that has been added
/// since lies under it, so the picture is the same as if all had been drawn in order. Light only adds to what is
/// there, so lights may change places with each other.
class Batcher {
public:
    struct Batch {
        const DeviceTexture* texture = nullptr;
        BlendMode blend = BlendMode::Normal;
        std::vector<GraphicsDevice::Corner> corners;
        std::vector<int> indices;
        /// The bounds of each of its shapes: of those that cover what is under them, and of those that only light it.
        std::vector<Rect> covered;
        std::vector<Rect> lit;
    };

    /// `indices` count from the shape's own first corner.
    void Add(const DeviceTexture* texture, BlendMode blend, std::span<const GraphicsDevice::Corner> corners,
             std::span<const int> indices);
    /// In the order in which to draw them.
    std::span<const Batch> Batches() const { return std::span(batches).first(usedCount); }
    void Clear() { usedCount = 0; }

private:
    Batch& BatchFor(const DeviceTexture* texture, BlendMode blend, const Rect& bounds, bool isLight);
    Batch& StartBatch(const DeviceTexture* texture, BlendMode blend);

    /// Those beyond `usedCount` are kept for their capacity.
    std::vector<Batch> batches;
    std::size_t usedCount = 0;
};

} // namespace Engine
