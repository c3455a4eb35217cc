#include "store/StoreTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "store/OfferDescription.h"
#include "store/purchase/MTXDecider.h"

namespace Tessarine {

void RegisterStoreTypes(Engine::TypeRegistry& types)
{
    types.Add<OfferDescription, MTXDecider>();
}

} // namespace Tessarine
