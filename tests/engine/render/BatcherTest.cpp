/*
 * Feeds right triangles with legs of 10 units to the batcher and counts the batches that result,
 * to pin down when a shape may move into an earlier batch without changing the picture.
 */
#include "engine/render/device/Batcher.h"

#include <gmock/gmock.h>

namespace Engine {
namespace {

using testing::ElementsAre;

constexpr glm::u8vec4 PAINT(255);
/// What adds as paint that covers nothing.
constexpr glm::u8vec4 LIGHT(255, 255, 255, 0);

void AddTriangle(Batcher& batcher, BlendMode blend, float left, glm::u8vec4 color = PAINT)
{
    const std::array<GraphicsDevice::Corner, 3> corners{
        {{{left, 0}, color, {}}, {{left + 10, 0}, color, {}}, {{left, 10}, color, {}}}};
    batcher.Add(nullptr, blend, corners, std::array{0, 1, 2});
}

TEST(BatcherTest, AShapeJoinsAnEarlierBatchOnlyWhenItCoversNothingBetween)
{
    Batcher batcher;
    AddTriangle(batcher, BlendMode::Normal, 0);
    AddTriangle(batcher, BlendMode::Additive, 5);
    // This one spans 100 to 110, clear of the additive triangle, so it joins batch 0 and its
    // indices are raised by the three corners already there.
    AddTriangle(batcher, BlendMode::Normal, 100);
    ASSERT_EQ(batcher.Batches().size(), 2u);
    EXPECT_THAT(batcher.Batches()[0].indices, ElementsAre(0, 1, 2, 3, 4, 5));

    // Spanning 10 to 20, it overlaps the additive triangle at 5 to 15 and may not slip beneath it.
    AddTriangle(batcher, BlendMode::Normal, 10);
    EXPECT_EQ(batcher.Batches().size(), 3u);

    batcher.Clear();
    AddTriangle(batcher, BlendMode::Additive, 0);
    ASSERT_EQ(batcher.Batches().size(), 1u);
    EXPECT_THAT(batcher.Batches()[0].indices, ElementsAre(0, 1, 2));
}

TEST(BatcherTest, LightPassesLightButNotPaint)
{
    Batcher batcher;
    AddTriangle(batcher, BlendMode::Normal, 0, LIGHT);
    AddTriangle(batcher, BlendMode::Additive, 0);
    // It lies right on the additive triangle, yet two additions give the same sum in either order.
    AddTriangle(batcher, BlendMode::Normal, 0, LIGHT);
    EXPECT_EQ(batcher.Batches().size(), 2u);

    AddTriangle(batcher, BlendMode::Normal, 0, PAINT);
    EXPECT_EQ(batcher.Batches().size(), 3u) << "paint hides the light under it";
    AddTriangle(batcher, BlendMode::Additive, 0);
    EXPECT_EQ(batcher.Batches().size(), 4u) << "light shines on the paint under it";
}

} // namespace
} // namespace Engine
