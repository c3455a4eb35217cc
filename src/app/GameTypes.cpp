/*
 * Hands the engine's shared type registry to the content bundles so they can register their types.
 */
#include "app/GameTypes.h"

#include "content/bundles/BundleTypes.h"
#include "engine/reflect/TypeRegistry.h"

namespace Tessarine {

void RegisterGameTypes()
{
    Engine::TypeRegistry& types = Engine::TypeRegistry::Instance();
    RegisterBundleTypes(types);
}

} // namespace Tessarine
