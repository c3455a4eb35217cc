/*
 * Casts rays at a flat, turned box and a ball in front of it, checking order, layers, inactive
 * objects and rotation.
 */
#include "engine/physics/Collider.h"

#include "support/engine/EngineTest.h"

namespace Engine {
namespace {

using ColliderTest = Testing::EngineTest;

TEST_F(ColliderTest, RaysHitTheNearestEnabledShapeOnTheirLayers)
{
    const auto flat = Build(R"({ "position": [0, 0, 5], "rotation": 45, "scale": [2, 2, 0], "BoxCollider": {} })");
    const auto ball = Build(R"({ "position": [1, 0, 3], "layer": "UI", "SphereCollider": {} })");
    const Ray ray{{1.3f, 0, 0}};

    EXPECT_EQ(RayCast(ray)->object, ball);
    // The ray passes 0.3 beside the centre of a ball of radius 0.5, so it enters 0.4 before the
    // centre: 3 - 0.4.
    EXPECT_NEAR(RayCast(ray)->distance, 2.6f, 0.001f);
    EXPECT_EQ(RayCast(ray, LayerMask::Of(flat->Layer()))->object, flat);
    // The turned square reaches 1.41 along the axes but misses this point, which an unturned one
    // would cover.
    EXPECT_FALSE(RayCast({{0.9f, 0.9f, 0}}));

    ball->SetActive(false);
    flat->SetPosition({-1, 0, 5});
    EXPECT_FALSE(RayCast(ray));
}

} // namespace
} // namespace Engine
