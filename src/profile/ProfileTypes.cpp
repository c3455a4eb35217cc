#include "profile/ProfileTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "profile/Initializers.h"

namespace Tessarine {

void RegisterProfileTypes(Engine::TypeRegistry& types)
{
    types.Add<PersistenceInitializer, MetagameInitializer>();
}

} // namespace Tessarine
