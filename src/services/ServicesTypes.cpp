/*
 * Hands the component types of the services to the type registry, which must already exist and is
 * filled in place. A new component needs both its header and its name in one of these lists.
 */
#include "services/ServicesTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "services/ads/client/Fennix.h"
#include "services/ads/client/FennixOrreryHttpStringPoster.h"
#include "services/ads/placements/AddStatValueToFennix.h"
#include "services/ads/placements/FennixManager.h"
#include "services/ads/providers/FennixDFPAdProvider.h"
#include "services/ads/providers/FennixNativeAdProvider.h"
#include "services/ads/providers/FennixNativeCanvasAdProvider.h"
#include "services/ads/providers/RateMyAppForIOSAdProvider.h"
#include "services/links/DeepLinkController.h"
#include "services/tunables/ServerEnvironmentInitializer.h"

namespace Tessarine {

void RegisterServicesTypes(Engine::TypeRegistry& types)
{
    using namespace Kestro::FennixClient;
    types.Add<ServerEnvironmentInitializer, DeepLinkController>();
    // Fennix is qualified because it sits directly in Kestro, outside the namespace opened above;
    // the other ad types are found through that using-directive.
    types.Add<Kestro::Fennix, FennixOrreryHttpStringPoster, FennixManager, AddStatValueToFennix>();
    types.Add<FennixNativeAdProvider, FennixNativeCanvasAdProvider, FennixOrreryCanvasInterstitial>();
    types.Add<FennixDFPAdProvider, RateMyAppForIOSAdProvider>();
}

} // namespace Tessarine
