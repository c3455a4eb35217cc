/*
 * Tells which buttons a player could really press, by asking the event system what lies at points
 * on the screen. ReachableButtons tests each usable button's centre through MetByTapOn, while
 * PartlyCoveredButtons samples a grid on each and looks for disagreement between the points.
 */
#include "support/engine/Buttons.h"

#include "engine/platform/Screen.h"
#include "engine/ui/ScreenSpace.h"
#include "engine/ui/events/EventSystem.h"

namespace Testing {

namespace {

/// What takes the taps at each of some points around a button's middle: nothing where it does itself.
std::vector<Engine::Handle<Engine::SceneObject>> CoversOf(const Engine::Button& button)
{
    // Used for both axes, this gives 25 points within the middle 40 percent of each side, so
    // overlaps at the edges don't count.
    constexpr std::array<float, 5> PLACES{0.3f, 0.4f, 0.5f, 0.6f, 0.7f};
    const Engine::Rect area = button.Owner().LocalRect();
    const auto isOfButton = [&](const auto& hit) { return hit->IsWithin(button.Owner()); };
    std::vector<Engine::Handle<Engine::SceneObject>> covers;
    for (const float x : PLACES) {
        for (const float y : PLACES) {
            const Engine::Vec2 point = Engine::LocalToScreen(button.Owner(), area.min + area.size * Engine::Vec2(x, y));
            const auto hits = Engine::EventSystem::HitAll(point);
            // Points where the button isn't hit at all are left out. Elsewhere the front hit
            // decides: null if it belongs to the button, otherwise the object that covers it.
            if (std::ranges::any_of(hits, isOfButton)) {
                covers.push_back(isOfButton(hits.front()) ? nullptr : hits.front());
            }
        }
    }
    return covers;
}

} // namespace

Engine::Handle<Engine::SceneObject> MetByTapOn(const Engine::SceneObject& object)
{
    const Engine::Vec2 point = Engine::ScreenCenterOf(object);
    const Engine::Vec2 screen = Engine::Screen::Instance().Size();
    // The far edges are outside: on a screen 1080 wide, x may be 0 but not 1080.
    const bool isOnScreen = point.x >= 0 && point.y >= 0 && point.x < screen.x && point.y < screen.y;
    return isOnScreen ? Engine::EventSystem::HitTop(point) : nullptr;
}

std::vector<Engine::Handle<Engine::Button>> ReachableButtons()
{
    std::vector<Engine::Handle<Engine::Button>> buttons = Engine::Stage().FindAllInChildren<Engine::Button>();
    std::erase_if(buttons, [](const auto& button) {
        if (!button->IsUsable()) {
            return true;
        }
        const auto top = MetByTapOn(button->Owner());
        // A hit on a label inside the button still counts, but one on another button nested in it
        // doesn't.
        return !top || top->template FindInParents<Engine::Button>() != button;
    });
    return buttons;
}

std::vector<std::string> PartlyCoveredButtons(const Engine::SceneObject& screen)
{
    std::vector<std::string> covered;
    for (const auto& button : screen.FindAllInChildren<Engine::Button>()) {
        if (!button->IsUsable()) {
            continue;
        }
        const std::vector<Engine::Handle<Engine::SceneObject>> covers = CoversOf(*button);
        const bool isOnOffer = std::ranges::find(covers, nullptr) != covers.end();
        const auto cover = std::ranges::find_if(covers, [](const auto& object) { return object != nullptr; });
        // Both kinds of point are needed, so a button hidden at all its points, as behind a
        // dialog, isn't reported. Only the first cover found is named.
        if (isOnOffer && cover != covers.end()) {
            covered.push_back(fmt::format("{} over {}", (*cover)->Path(), button->Owner().Path()));
        }
    }
    return covered;
}

} // namespace Testing
