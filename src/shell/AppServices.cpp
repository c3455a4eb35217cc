/*
 * Hands out services from slots that start-up fills over time. Most accessors that return a
 * reference go through one check, so a call made too early throws with the service's name instead
 * of following a null pointer. The event bus and heartbeat exist from construction and skip that
 * check.
 */
#include "shell/AppServices.h"

#include "app/IHeartbeatProvider.h"
#include "app/events/EventManager.h"
#include "profile/ILuckModifier.h"

namespace Tessarine {
namespace {

// Works for raw and shared pointers alike, since both can be tested and dereferenced.
auto& Required(const auto& service, const char* name)
{
    if (!service) {
        throw std::logic_error(fmt::format("The {} was used before start-up had made it", name));
    }
    return *service;
}

} // namespace

AppServices::AppServices()
    : eventManager(std::make_shared<Tessarine::EventManager>()), heartbeat(std::make_shared<IHeartbeatProvider>())
{
}

IPlayer& AppServices::LocalPlayer() const
{
    return Required(localPlayer, "local player");
}

Platform::IPlatform& AppServices::Platform() const
{
    return Required(platform, "platform");
}

ILocalizer& AppServices::Localizer() const
{
    return Required(localizer, "localiser");
}

ISceneNavigator& AppServices::SceneNavigator() const
{
    return Required(sceneNavigator, "scene navigator");
}

IPlugIns& AppServices::PlugIns() const
{
    return Required(plugIns, "plug-in object");
}

IGameStateProvider& AppServices::GameState() const
{
    return Required(gameState, "game-flow hub");
}

ITimeScaleManager& AppServices::TimeScaleManager() const
{
    return Required(timeScaleManager, "time-scale manager");
}

void AppServices::SetLuckModifier(std::shared_ptr<Meta::ILuckModifier> modifier)
{
    // The outgoing modifier is disabled while this slot still holds it. Passing null therefore
    // switches the current one off and leaves the slot empty.
    if (luckModifier) {
        luckModifier->Disable();
    }
    luckModifier = std::move(modifier);
}

} // namespace Tessarine
