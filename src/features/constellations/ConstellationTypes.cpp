#include "features/constellations/ConstellationTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/constellations/Constellations.h"

namespace Tessarine {

void RegisterConstellationTypes(Engine::TypeRegistry& types)
{
    types.Add<ConstellationDescription, ConstellationList, UnlockableItemList>();
}

} // namespace Tessarine
