/*
 * Gets the current environment from the plug-ins, and converts environments to and from text by
 * the names of the enumerators.
 */
#include "app/AppEnvironment.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "engine/reflect/Enums.h"

namespace Tessarine {

AppEnvironment::EnvironmentType AppEnvironment::GetEnvironmentType()
{
    // This goes through App::Instance, so it throws std::logic_error while no application is set.
    return App::PlugIns().GetEnvironmentType();
}

std::string AppEnvironment::NameOf(EnvironmentType type)
{
    return Engine::EnumName(type);
}

AppEnvironment::EnvironmentType AppEnvironment::Parse(std::string_view name)
{
    if (const auto type = Engine::ParseEnum<EnvironmentType>(name)) {
        return *type;
    }
    throw std::invalid_argument(fmt::format("\"{}\" is not a build environment", name));
}

} // namespace Tessarine
