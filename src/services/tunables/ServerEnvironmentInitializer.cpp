/*
 * Turns the build's environment and version into the values that select a tunables file, then
 * starts the manager with them.
 */
#include "services/tunables/ServerEnvironmentInitializer.h"

#include "app/App.h"
#include "app/AppEnvironment.h"
#include "app/platform/IPlugIns.h"
#include "engine/util/Text.h"
#include "services/tunables/ServerSideTunablesManager.h"

namespace Tessarine {

std::string ServerEnvironmentInitializer::ReleaseOf(std::string_view version)
{
    const std::vector<std::string> parts = Engine::Text::Split(version, '.');
    return parts.size() > 2 ? parts[0] + "." + parts[1] : std::string(version);
}

void ServerEnvironmentInitializer::Initialize(std::function<void()> onInitialized)
{
    const std::string environment = Engine::Text::ToLower(AppEnvironment::NameOf(AppEnvironment::GetEnvironmentType()));
    const std::string release = ReleaseOf(App::PlugIns().GetVersionString());
    // Must come before the manager's Initialize, which builds the address from these values once.
    ServerSideTunablesManager::Configure(environment, "tzvvales", "android", release);
    ServerSideTunablesManager::Instance().Initialize();
    if (onInitialized) {
        onInitialized();
    }
}

} // namespace Tessarine
