/*
 * Sends the toggle event once, in the first input phase that finds a Hud, and only if the setting
 * parses as true.
 */
#include "launcher/CheatButtonSetting.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "devtools/cheats/CheatEvents.h"
#include "engine/io/Settings.h"
#include "engine/scene/World.h"
#include "engine/util/Text.h"
#include "shell/hud/Hud.h"

namespace Tessarine {
namespace {

class CheatButtonRevealer : public Engine::System {
public:
    void Run(Phase phase) override
    {
        // The exchange stands last in the condition, so that a frame without a Hud does not use up
        // the single event.
        if (phase == Phase::Input && Hud::Instance() && !std::exchange(hasRevealed, true)) {
            App::EventManager().SendEvent<Events::ToggleCheatButton>();
        }
    }

private:
    bool hasRevealed = false;
};

} // namespace

void ApplyCheatButtonSetting()
{
    if (Engine::Text::ParseBool(Engine::Settings::Get("cheats.showButton")).value_or(false)) {
        Engine::World::Get<CheatButtonRevealer>();
    }
}

} // namespace Tessarine
