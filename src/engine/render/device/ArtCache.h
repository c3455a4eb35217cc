#pragma once

#include "engine/render/art/ArtWorkshop.h"
#include "engine/render/device/Atlas.h"

#include <chrono>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <unordered_map>
#include <vector>

namespace Engine {

class DrawList;
class Picture;

/// Keeps pictures rasterised on the device, at the sizes at which they are shown.
///
/// Sizes come in levels half an octave apart. A picture is rasterised when it is first shown; after that the nearest
/// level stands in until another has been wanted for a while, so a sprite that grows or shrinks costs no frames.
/// Other threads rasterise art, and the texts for which a frame has no time. Until it is there `IsWaitingForArt` asks
/// for the last frame to stay.
/// When the textures outgrow their budget, those that have been least in use are given up.
class ArtCache {
public:
    enum class Quality {
        /// Spreads new levels over frames.
        Smooth,
        /// Always makes the right level at once, whatever it costs.
        Exact,
    };

    /// Plays a render texture's drawing into a texture that many times its own size. While art for it is missing, the
    /// texture keeps what it shows.
    using PlayDrawing = std::function<void(const DrawList&, DeviceTexture&, float scale)>;

    ArtCache(GraphicsDevice& device, PlayDrawing playDrawing);
    ~ArtCache();

    /// Forgets what has long been unused. Regions that were handed out before are no longer valid.
    void BeginFrame(Quality frameQuality);
    /// `detail` is how many target pixels one pixel of the picture covers.
    TextureRegion Find(const Picture& picture, float detail, bool grey);
    /// Whether something that was asked for in this frame has no raster at all yet.
    bool IsWaitingForArt() const { return isWaitingForArt; }
    /// Gives the art on order as long to arrive as the frame has time for new pictures. Ask for everything again after
    /// it.
    void AwaitArt();
    /// Makes the raster that the picture's first showing would.
    void Warm(const Picture& picture);
    bool HasOrders() const { return !orders.empty(); }

private:
    using Clock = std::chrono::steady_clock;

    struct Raster {
        TextureRegion region;
        /// Null for a raster in the atlas.
        std::unique_ptr<DeviceTexture> ownTexture;
        int revision = 0;
        std::int64_t lastUsed = 0;
        std::int64_t lastDrawnInto = 0;
    };

    /// What is kept of one picture in colour, or in grey.
    struct Entry {
        std::weak_ptr<const Picture> picture;
        std::map<int, Raster> rasterByLevel;
        std::map<int, int> missesByLevel;
    };

    /// A raster that is being made in the workshop.
    struct Order {
        std::uint64_t key;
        std::shared_ptr<const Picture> picture;
        int level;
        std::future<Bitmap> bitmap;
    };

    /// How much a texture, with all the rasters on it, has lately been shown.
    struct Usage {
        const DeviceTexture* texture = nullptr;
        /// The share of the texture that is being shown.
        float busyShare = 0;
        /// The shares of its rasters, each counting less the longer it has not been shown.
        float worth = 0;
    };

    int LevelFor(const Picture& picture, float detail) const;
    float LargestSideFor(float designSide) const;
    int ChooseLevel(Entry& entry, const Picture& picture, int wanted);
    bool IsForWorkshop(std::uint64_t key, const Picture& picture) const;
    bool IsOnOrder(std::uint64_t key) const;
    void OrderRaster(std::uint64_t key, const Picture& picture, int level);
    void AcceptDeliveries();
    void Accept(Order order);
    bool MayBeLost(const Raster& raster, const Picture& picture) const;
    void Fill(Raster& raster, const Picture& picture, int level, bool grey);
    void Store(Raster& raster, const Picture& picture, Bitmap bitmap, bool grey);
    void Sweep();
    void KeepWithinBudget();
    float PixelsInUse() const;
    std::vector<Usage> MeasureUsage() const;
    void GiveUp(const DeviceTexture* texture);

    GraphicsDevice& device;
    PlayDrawing playDrawing;
    Atlas atlas;
    std::unordered_map<std::uint64_t, Entry> entries;
    Quality quality = Quality::Smooth;
    std::int64_t frame = 0;
    int refinementsLeft = 0;
    /// By this frame on new pictures.
    Clock::duration timeSpent{};
    bool isWaitingForArt = false;
    std::vector<Order> orders;
    ArtWorkshop workshop;
};

} // namespace Engine
