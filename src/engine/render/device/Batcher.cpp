/*
 * Each shape is measured, classed as light or covering, and appended to a batch with its texture
 * and blend mode. The search for one runs from the newest batch back and ends where the shape
 * would wrongly slip under something; then a new batch is started. Batches from before the last
 * clearing are refilled, so their vectors keep their memory.
 */
#include "engine/render/device/Batcher.h"

#include <algorithm>

namespace Engine {

namespace {

/// Bounds the search, which would otherwise grow with the square of the shapes.
constexpr std::size_t MOST_BATCHES_PASSED = 16;

Rect BoundsOf(std::span<const GraphicsDevice::Corner> corners)
{
    Vec2 min = corners.front().position;
    Vec2 max = min;
    for (const GraphicsDevice::Corner& corner : corners) {
        min = glm::min(min, corner.position);
        max = glm::max(max, corner.position);
    }
    return Rect::FromCorners(min, max);
}

bool IsLight(BlendMode blend, std::span<const GraphicsDevice::Corner> corners)
{
    const auto coversNothing = [](const GraphicsDevice::Corner& corner) { return corner.color.a == 0; };
    return blend == BlendMode::Additive || std::ranges::all_of(corners, coversNothing);
}

} // namespace

void Batcher::Add(const DeviceTexture* texture, BlendMode blend, std::span<const GraphicsDevice::Corner> corners,
                  std::span<const int> indices)
{
    if (indices.empty()) {
        return;
    }
    const Rect bounds = BoundsOf(corners);
    const bool isLight = IsLight(blend, corners);
    Batch& batch = BatchFor(texture, blend, bounds, isLight);
    // Taken before the corners are appended: with 4 already in the batch, index 2 becomes 6.
    const int first = static_cast<int>(batch.corners.size());
    for (const int index : indices) {
        batch.indices.push_back(first + index);
    }
    batch.corners.insert(batch.corners.end(), corners.begin(), corners.end());
    (isLight ? batch.lit : batch.covered).push_back(bounds);
}

Batcher::Batch& Batcher::BatchFor(const DeviceTexture* texture, BlendMode blend, const Rect& bounds, bool isLight)
{
    const auto liesUnder = [&](const Rect& other) { return other.Overlaps(bounds); };
    for (std::size_t passed = 0; passed < std::min(usedCount, MOST_BATCHES_PASSED); ++passed) {
        Batch& batch = batches[usedCount - 1 - passed];
        // Checked before the overlap, since a shape that joins is drawn after the batch's own
        // shapes anyway.
        if (batch.texture == texture && batch.blend == blend) {
            return batch;
        }
        // A light may pass under lights that it overlaps, but a covering shape would then hide or
        // dim them differently.
        if (std::ranges::any_of(batch.covered, liesUnder) || (!isLight && std::ranges::any_of(batch.lit, liesUnder))) {
            break;
        }
    }
    return StartBatch(texture, blend);
}

Batcher::Batch& Batcher::StartBatch(const DeviceTexture* texture, BlendMode blend)
{
    // Only ever grows, and may move the batches, so references to them from earlier calls end
    // here.
    batches.resize(std::max(batches.size(), usedCount + 1));
    Batch& batch = batches[usedCount++];
    batch.texture = texture;
    batch.blend = blend;
    batch.corners.clear();
    batch.indices.clear();
    batch.covered.clear();
    batch.lit.clear();
    return batch;
}

} // namespace Engine
