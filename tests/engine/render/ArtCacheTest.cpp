/*
 * Checks when the cache rasterises pictures, at what width, on which thread and when it drops
 * them. A test begins a frame, asks for a picture with Find, and then looks at whether orders are
 * open and whether the frame has to wait for them. Orders are finished by other threads, so the
 * helpers go on beginning frames until none are left. The pictures note how they were rasterised,
 * which shows whether the cache reused a raster or made a new one.
 */
#include "engine/render/device/ArtCache.h"

#include "engine/platform/Window.h"
#include "engine/render/DrawList.h"
#include "engine/render/Texture.h"
#include "engine/render/art/Bitmap.h"
#include "engine/render/art/Picture.h"
#include "engine/render/device/GraphicsDevice.h"

#include <gmock/gmock.h>

#include <thread>

namespace Engine {
namespace {

using testing::ElementsAre;

/// Notes the width of each raster that is made of it.
class CountingArt : public Picture {
public:
    Kind PictureKind() const override { return Kind::Art; }
    Vec2 Size() const override { return {100, 100}; }

    Bitmap Rasterise(int width, int height) const override
    {
        widths.push_back(width);
        return {width, height};
    }

    // Mutable because Rasterise is const. It may be written on another thread, so it is read only
    // after the picture's orders are done.
    mutable std::vector<int> widths;
};

/// Takes longer than a frame has for new pictures.
class LongText : public Picture {
public:
    Kind PictureKind() const override { return Kind::Text; }
    Vec2 Size() const override { return {100, 100}; }

    Bitmap Rasterise(int width, int height) const override
    {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        painter = std::this_thread::get_id();
        return {width, height};
    }

    // Tells whether the text was painted within Find, on the test's thread, or as an order on
    // another.
    mutable std::thread::id painter;
};

class ArtCacheTest : public testing::Test {
protected:
    /// For as many frames as it takes until everything that has been asked for is rasterised.
    TextureRegion Show(float detail)
    {
        while (true) {
            cache.BeginFrame(ArtCache::Quality::Smooth);
            const TextureRegion region = cache.Find(*art, detail, false);
            // While orders are open, Find may return no texture or an older raster, so only a
            // region found with none left is final.
            if (!cache.HasOrders()) {
                return region;
            }
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }

    // Finishes the orders without asking for any picture again. The cache is a parameter because
    // DrawnTextureTest has a second one.
    static void AwaitOrders(ArtCache& cache)
    {
        while (cache.HasOrders()) {
            cache.BeginFrame(ArtCache::Quality::Smooth);
            cache.AwaitArt();
        }
    }

    // The device needs the window and the cache needs the device, so these three must keep their
    // order.
    Window window{{.offscreen = true}};
    GraphicsDevice device{window};
    ArtCache cache{device, {}};
    std::shared_ptr<CountingArt> art = std::make_shared<CountingArt>();
};

TEST_F(ArtCacheTest, WarmedArtPopsUpWithoutBeingRasterisedAgain)
{
    cache.Warm(*art);
    EXPECT_FALSE(cache.IsWaitingForArt());
    for (const float detail : {0.05f, 0.2f, 0.4f, 0.6f, 0.7f, 0.55f, 0.5f}) {
        Show(detail);
    }
    // The raster made by Warm is 100 wide, enough for details up to 0.7; smaller details shrink it
    // rather than make a new one.
    EXPECT_THAT(art->widths, ElementsAre(100));
}

TEST_F(ArtCacheTest, TheFrameWaitsOnlyForArtThatHasNoRasterYet)
{
    cache.BeginFrame(ArtCache::Quality::Smooth);
    EXPECT_FALSE(cache.Find(*art, 0.5f, false).texture);
    EXPECT_TRUE(cache.IsWaitingForArt());
    Show(0.5f);
    // The raster for 0.5 is too coarse for 2 but is shown meanwhile, so a sharper one is ordered
    // without holding up the frame.
    EXPECT_TRUE(cache.Find(*art, 2, false).texture);
    EXPECT_TRUE(cache.HasOrders());
    EXPECT_FALSE(cache.IsWaitingForArt());

    cache.BeginFrame(ArtCache::Quality::Exact);
    // With Exact quality even a new picture is rasterised before Find returns.
    EXPECT_TRUE(cache.Find(*std::make_shared<CountingArt>(), 1, false).texture);
}

TEST_F(ArtCacheTest, TextsAreDrawnAtOnceUntilTheFrameHasNoTimeLeft)
{
    const auto first = std::make_shared<LongText>();
    const auto second = std::make_shared<LongText>();
    cache.BeginFrame(ArtCache::Quality::Smooth);
    EXPECT_TRUE(cache.Find(*first, 1, false).texture);
    EXPECT_FALSE(cache.IsWaitingForArt());
    // The first text has used up the frame's time, so this one becomes an order and the frame has
    // to wait for it.
    EXPECT_FALSE(cache.Find(*second, 1, false).texture);
    EXPECT_TRUE(cache.IsWaitingForArt());

    AwaitOrders(cache);
    EXPECT_TRUE(cache.Find(*second, 1, false).texture);
    EXPECT_EQ(first->painter, std::this_thread::get_id());
    EXPECT_NE(second->painter, std::this_thread::get_id());
}

// Adds a texture whose content is drawn by a callback that itself asks for art. The texture is
// complete only if that art was there during the drawing.
class DrawnTextureTest : public ArtCacheTest {
protected:
    DrawnTextureTest() { texture->SetDrawing(std::make_shared<DrawList>()); }

    // Tells whether the frame could be shown without waiting for art.
    bool ShowFrame()
    {
        textures.BeginFrame(ArtCache::Quality::Smooth);
        textures.Find(*texture, 1, false);
        return !textures.IsWaitingForArt();
    }

    int drawings = 0;
    std::shared_ptr<RenderTexture> texture = std::make_shared<RenderTexture>(100, 100);
    // The callback reads the art member anew at each drawing, so a test can swap the picture
    // between frames.
    ArtCache textures{device, [this](const DrawList&, DeviceTexture&, float) {
                          ++drawings;
                          textures.Find(*art, 0.5f, false);
                      }};
};

TEST_F(DrawnTextureTest, IsDrawnAgainUntilAllItsArtIsThere)
{
    EXPECT_FALSE(ShowFrame());
    AwaitOrders(textures);
    EXPECT_TRUE(ShowFrame());
    EXPECT_TRUE(ShowFrame());
    // One drawing without the art and one with it; the third frame reuses the result.
    EXPECT_EQ(drawings, 2);
}

TEST_F(DrawnTextureTest, IsRedrawnNowAndThenAndNoFrameWaitsForArtThatWasGivenUp)
{
    ShowFrame();
    AwaitOrders(textures);
    ShowFrame();
    // The texture does not know of the swap, so only its occasional redrawing can ask for the new
    // picture.
    art = std::make_shared<CountingArt>();
    drawings = 0;
    for (int frame = 0; drawings == 0; ++frame) {
        ASSERT_LT(frame, 100);
        // Holds even in the frame that orders the new art, because the texture already has an
        // older content to show.
        ASSERT_TRUE(ShowFrame());
    }
    EXPECT_TRUE(textures.HasOrders());
    AwaitOrders(textures);
    EXPECT_TRUE(ShowFrame());
    EXPECT_EQ(drawings, 2);
    EXPECT_TRUE(ShowFrame());
    EXPECT_EQ(drawings, 2);
}

TEST_F(ArtCacheTest, BlurredArtIsRedrawnAtOnceAndShrunkArtAfterAWhile)
{
    Show(0.5f);
    Show(2);
    Show(0.1f);
    // For a picture 100 wide, detail 0.5 gives 100 and detail 2 gives 400. The sudden step down to
    // 0.1 goes on using the 400.
    EXPECT_THAT(art->widths, ElementsAre(100, 400));
    for (int frame = 0; frame < 100; ++frame) {
        Show(0.1f);
    }
    // After a while the oversized raster is replaced by a small one, and only once.
    EXPECT_THAT(art->widths, ElementsAre(100, 400, 18));
}

TEST_F(ArtCacheTest, SmallArtSharesPagesWithoutOverlapping)
{
    std::vector<TextureRegion> regions;
    for (int count = 0; count < 150; ++count) {
        art = std::make_shared<CountingArt>();
        // Mixes two sizes, since pages are harder to fill without overlaps when the pieces differ.
        const TextureRegion region = Show(count % 3 == 0 ? 0.9f : 0.5f);
        for (const TextureRegion& other : regions) {
            // Equal places are fine on different pages, so the overlap counts only within one
            // texture.
            const bool overlaps = Rect{region.corner, region.size}.Overlaps({other.corner, other.size});
            ASSERT_FALSE(overlaps && region.texture == other.texture);
        }
        regions.push_back(region);
    }
    EXPECT_EQ(regions[0].texture, regions[10].texture);
}

TEST_F(ArtCacheTest, ArtOfPastScenesMakesRoomAndArtOnScreenStays)
{
    constexpr float DETAIL = 2;
    std::vector<std::shared_ptr<CountingArt>> past;
    float pixelsHalfway = 0;
    for (int count = 0; count < 1000; ++count) {
        // Keeps this picture on screen in every round, and also waits for the order left by the
        // Find of the round before.
        Show(3 * DETAIL);
        // The vector keeps the past pictures alive, so room can come only from dropping rasters
        // that are no longer shown.
        cache.Find(*past.emplace_back(std::make_shared<CountingArt>()), count % 2 == 0 ? 1 : DETAIL, false);
        pixelsHalfway = count < 500 ? std::max(pixelsHalfway, device.TexturePixels()) : pixelsHalfway;
    }
    // The second 500 pictures may add next to nothing to the peak of the first 500.
    EXPECT_LT(device.TexturePixels(), pixelsHalfway * 1.2f);
    EXPECT_EQ(art->widths.size(), 1u);

    cache.Find(*past.front(), 1, false);
    Show(3 * DETAIL);
    // The first picture had been dropped, so asking for it again rasterises it a second time.
    EXPECT_THAT(past.front()->widths, ElementsAre(200, 200));
}

TEST_F(ArtCacheTest, NewArtIsNotWhatMakesRoom)
{
    std::vector<std::shared_ptr<CountingArt>> shown;
    for (int count = 0; count < 300; ++count) {
        shown.push_back(art = std::make_shared<CountingArt>());
        Show(1);
        // The second call would add another 200 to the widths if the new raster had already been
        // dropped to make room.
        Show(1);
        ASSERT_THAT(art->widths, ElementsAre(200)) << "after " << count << " pictures";
    }
}

} // namespace
} // namespace Engine
