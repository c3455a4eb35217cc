#include "services/ServicesTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "services/tunables/ServerEnvironmentInitializer.h"

namespace Tessarine {

void RegisterServicesTypes(Engine::TypeRegistry& types)
{
    types.Add<ServerEnvironmentInitializer>();
}

} // namespace Tessarine
