#include "support/engine/Buttons.h"

#include "engine/ui/ScreenSpace.h"
#include "engine/ui/events/EventSystem.h"

namespace Testing {

std::vector<Engine::Handle<Engine::Button>> ReachableButtons()
{
    std::vector<Engine::Handle<Engine::Button>> buttons = Engine::Stage().FindAllInChildren<Engine::Button>();
    std::erase_if(buttons, [](const auto& button) {
        if (!button->IsUsable()) {
            return true;
        }
        const auto top = Engine::EventSystem::HitTop(Engine::ScreenCenterOf(button->Owner()));
        return !top || top->template FindInParents<Engine::Button>() != button;
    });
    return buttons;
}

} // namespace Testing
