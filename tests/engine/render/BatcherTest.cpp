#include "engine/render/device/Batcher.h"

#include <gmock/gmock.h>

namespace Engine {
namespace {

using testing::ElementsAre;

void AddTriangle(Batcher& batcher, BlendMode blend, float left)
{
    const std::array<GraphicsDevice::Corner, 3> corners{
        {{.position = {left, 0}}, {.position = {left + 10, 0}}, {.position = {left, 10}}}};
    batcher.Add(nullptr, blend, corners, std::array{0, 1, 2});
}

TEST(BatcherTest, AShapeJoinsAnEarlierBatchOnlyWhenItCoversNothingBetween)
{
    Batcher batcher;
    AddTriangle(batcher, BlendMode::Normal, 0);
    AddTriangle(batcher, BlendMode::Additive, 5);
    AddTriangle(batcher, BlendMode::Normal, 100);
    ASSERT_EQ(batcher.Batches().size(), 2u);
    EXPECT_THAT(batcher.Batches()[0].indices, ElementsAre(0, 1, 2, 3, 4, 5));

    AddTriangle(batcher, BlendMode::Normal, 10);
    EXPECT_EQ(batcher.Batches().size(), 3u);

    batcher.Clear();
    AddTriangle(batcher, BlendMode::Additive, 0);
    ASSERT_EQ(batcher.Batches().size(), 1u);
    EXPECT_THAT(batcher.Batches()[0].indices, ElementsAre(0, 1, 2));
}

} // namespace
} // namespace Engine
