#include "app/GameTypes.h"

#include "engine/reflect/TypeRegistry.h"

namespace Tessarine {

void RegisterGameTypes()
{
    [[maybe_unused]] Engine::TypeRegistry& types = Engine::TypeRegistry::Instance();
}

} // namespace Tessarine
