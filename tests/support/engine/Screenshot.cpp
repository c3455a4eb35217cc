/*
 * Looks the folder up on each call, and leaves the graphics alone when the variable is not set.
 */
#include "support/engine/Screenshot.h"

#include <cstdlib>

#include <fmt/format.h>

#include "engine/render/Graphics.h"

namespace Testing {

void Screenshot(std::string_view name)
{
    if (const char* folder = std::getenv("TESSARINE_SCREENSHOTS")) {
        Engine::Graphics::Instance().SaveScreenshot(fmt::format("{}/{}.png", folder, name));
    }
}

} // namespace Testing
