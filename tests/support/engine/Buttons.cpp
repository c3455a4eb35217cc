#include "support/engine/Buttons.h"

#include "engine/platform/Screen.h"
#include "engine/ui/ScreenSpace.h"
#include "engine/ui/events/EventSystem.h"

namespace Testing {

Engine::Handle<Engine::SceneObject> MetByTapOn(const Engine::SceneObject& object)
{
    const Engine::Vec2 point = Engine::ScreenCenterOf(object);
    const Engine::Vec2 screen = Engine::Screen::Instance().Size();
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
        return !top || top->template FindInParents<Engine::Button>() != button;
    });
    return buttons;
}

} // namespace Testing
