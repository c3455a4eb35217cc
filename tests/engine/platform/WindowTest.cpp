/*
 * Opens windows without a real screen and checks the area used for drawing, and that a graphics
 * device can be made on a virtual desktop without GLX.
 */
#include "engine/platform/Window.h"

#include "engine/platform/Screen.h"
#include "engine/render/device/GraphicsDevice.h"
#include "support/engine/VirtualDesktop.h"

#include <gtest/gtest.h>

#include <cstdlib>

namespace Engine {
namespace {

TEST(WindowTest, AShapeThatNoPhoneOrTabletHasGetsBars)
{
    struct Case {
        glm::ivec2 window;
        Vec2 corner;
        Vec2 screen;
    };
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    // The first shape is used whole. The second is too wide and keeps 300 of 1000 pixels, leaving
    // (1000 - 300) / 2 = 350 on either side; the third is too tall and keeps 500 of 1100, leaving
    // 300 above and below.
    for (const Case& shape : {Case{{360, 800}, {0, 0}, {360, 800}}, Case{{1000, 400}, {350, 0}, {300, 400}},
                              Case{{200, 1100}, {0, 300}, {200, 500}}}) {
        const Window window({.size = shape.window});
        EXPECT_EQ(window.ScreenArea().min, shape.corner);
        EXPECT_EQ(Screen::Instance().Size(), shape.screen);
    }
}

TEST(WindowTest, HasOpenGlThoughTheServerLacksGlx)
{
    const Testing::VirtualDesktop desktop({200, 400}, Testing::VirtualDesktop::Glx::Missing);
    Window window({.size = glm::ivec2(200, 400)});
    EXPECT_FALSE(GraphicsDevice(window).NeedsStraightAlpha());
}

} // namespace
} // namespace Engine
