/*
 * Adds the life-cycle helper component to the type registry that the caller passes.
 */
#include "sdk/SdkTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "sdk/environment/CorvelBridge_LifeCycleHelper.h"

namespace Tessarine {

void RegisterSdkTypes(Engine::TypeRegistry& types)
{
    types.Add<CorvelBridge_LifeCycleHelper>();
}

} // namespace Tessarine
