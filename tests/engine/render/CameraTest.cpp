/*
 * Builds cameras from JSON and checks their conversions between world, screen and clip space, then
 * which objects they see. The conversions are tested against fixed numbers and against each other.
 * Visibility is tested through the renderer's event and through IsDrawnBy.
 */
#include "engine/render/Camera.h"

#include "engine/render/SpriteRenderer.h"
#include "engine/ui/Canvas.h"
#include "support/engine/EngineTest.h"

namespace Engine {
namespace {

using CameraTest = Testing::EngineTest;

MATCHER_P(IsNear, expected, "")
{
    // The limit is in the unit of the operands: a hundredth of a pixel for screen points, of a
    // world unit for others.
    return glm::distance(arg, expected) < 0.01f;
}

TEST_F(CameraTest, APerspectiveCameraFitsAWidthAtTheExpectedDistance)
{
    const auto camera = Build(R"({"tag": "MainCamera", "position": [0, 0, -14.241], "Camera": {}})")->Find<Camera>();
    EXPECT_EQ(Camera::Main(), camera);
    // Half of 9.25 units lands on the right edge: 3.079 * 4.625 / 14.241 is 1 in clip space, which
    // is pixel 540. The third number is the distance from the camera.
    EXPECT_THAT(camera->WorldToScreen({9.25f / 2, 0, 0}), IsNear(Vec3(540, 480, 14.241f)));
    EXPECT_NEAR(camera->Projection()[0][0], 3.079f, 0.001f);
}

TEST_F(CameraTest, ConversionsUndoEachOtherWhateverThePose)
{
    const auto camera = Build(R"({"position": [1, 2, -9], "rotation": [10, -15, 30], "Camera": {}})")->Find<Camera>();
    const Vec3 point(0.5f, -1, 2);
    for (const bool orthographic : {false, true}) {
        camera->SetOrthographic(orthographic);
        const Vec3 onScreen = camera->WorldToScreen(point);
        EXPECT_THAT(camera->ScreenToWorld(onScreen), IsNear(point));
        EXPECT_THAT(camera->ScreenToPlane(onScreen, point.z), IsNear(point));

        const Vec4 clip = camera->WorldToClip() * Vec4(point, 1);
        // Dividing by w gives -1 to 1, which is moved to 0 to 1 and scaled to pixels; both paths
        // must agree.
        EXPECT_THAT((Vec2(clip) / clip.w + 1.0f) / 2.0f * camera->PixelSize(), IsNear(Vec2(onScreen)));
    }
}

TEST_F(CameraTest, BecameInvisibleComesOnlyOnTheWayOut)
{
    Build(R"({"position": [0, 0, -10], "Camera": {"orthographic": true}})");
    const auto object = Build(R"({"position": [0, 20], "SpriteRenderer": {"sprite": "FxDisc"}})");
    int calls = 0;
    object->Find<Renderer>()->BecameInvisible().Add(object.Get(), [&] { ++calls; });

    // The object starts out of view, which must not count as leaving. It is lost between -5.4 and
    // -5.6, and going further adds no second call.
    for (const auto& [y, expected] : {std::pair(20.0f, 0), {0.0f, 0}, {-5.4f, 0}, {-5.6f, 1}, {-9.0f, 1}}) {
        object->SetPosition({0, y, 0});
        Step();
        EXPECT_EQ(calls, expected) << "at " << y;
    }
}

TEST_F(CameraTest, WhatStandsOnACanvasIsDrawnByItsCameraAndNoOther)
{
    const auto world = Build(R"({"Camera": {"layers": ["Default"]}})")->Find<Camera>();
    const auto eye = Build(R"({"Camera": {"depth": 1, "layers": ["UI"]}})")->Find<Camera>();
    const auto canvas = Build(R"({"Canvas": {"mode": "Camera"}})")->Find<Canvas>();
    canvas->SetCamera(eye);

    const auto sparks = Build(R"({"SpriteRenderer": {"sprite": "FxDisc"}})");
    const auto renderer = sparks->Find<Renderer>();
    const auto viewers = [&] { return std::pair(renderer->IsDrawnBy(*world), renderer->IsDrawnBy(*eye)); };
    EXPECT_EQ(viewers(), std::pair(true, false));
    sparks->SetParent(canvas->Owner());
    EXPECT_EQ(viewers(), std::pair(false, true));
    // A copy made directly under the canvas must find its camera without being reparented.
    const auto copy = Instantiate(renderer, canvas->Owner());
    EXPECT_TRUE(copy->IsDrawnBy(*eye) && !copy->IsDrawnBy(*world));
}

} // namespace
} // namespace Engine
