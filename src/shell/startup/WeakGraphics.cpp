/*
 * Halves the screen size when the graphics processor is in a short table of weak ones and the
 * device has few enough processor cores.
 */
#include "shell/startup/WeakGraphics.h"

#include "engine/platform/Device.h"
#include "engine/platform/Screen.h"
#include "engine/util/Text.h"

namespace Tessarine {
namespace {

struct WeakChip {
    std::string_view family;
    std::string_view model;
    int maxProcessors;
};

constexpr std::array<WeakChip, 4> WEAK_CHIPS = {
    {{"GC1000", "", 4}, {"MALI", "400", 2}, {"MALI", "604", 2}, {"ADRENO", "305", 2}}};
constexpr int WIDEST_SCREEN_LEFT_ALONE = 599;

bool IsWeak(const Engine::Device& device)
{
    // The table is in capitals, so the name is too: "Mali-400 MP" matches the row of MALI and 400,
    // and counts as weak with 2 processors but not with 4.
    const std::string name = Engine::Text::ToUpper(device.graphicsName);
    return std::ranges::any_of(WEAK_CHIPS, [&](const WeakChip& chip) {
        const bool isChip = Engine::Text::Contains(name, chip.family) && Engine::Text::Contains(name, chip.model);
        return isChip && device.processorCount <= chip.maxProcessors;
    });
}

} // namespace

void HalveResolutionOnWeakGraphics()
{
    Engine::Screen& screen = Engine::Screen::Instance();
    // A width of 600 is the first to be halved, to 300; odd sizes round down.
    if (screen.Width() > WIDEST_SCREEN_LEFT_ALONE && IsWeak(Engine::Device::Instance())) {
        screen.SetSize(screen.Width() / 2, screen.Height() / 2);
    }
}

} // namespace Tessarine
