/*
 * Hands the component classes of the bundle system to the type registry it is given.
 */
#include "content/bundles/BundleTypes.h"

#include "content/bundles/AssetBundleManager.h"
#include "content/bundles/AssetDatabaseAssetLoader.h"
#include "content/bundles/HybridAssetList.h"
#include "content/bundles/LocalAssetBundleAssetLoader.h"
#include "content/bundles/PrefabSelectLoader.h"
#include "content/bundles/RemoteAssetBundleAssetLoader.h"
#include "engine/reflect/TypeRegistry.h"

namespace Tessarine {

void RegisterBundleTypes(Engine::TypeRegistry& types)
{
    using namespace Bundles;
    types.Add<AssetBundleManager, HybridAssetList, PrefabSelectLoader, PrefabSelector>();
    // HybridAssetLoader has no place here: it derives from IAssetLoader alone and is no component,
    // unlike these three loaders.
    types.Add<RemoteAssetBundleAssetLoader, LocalAssetBundleAssetLoader, AssetDatabaseAssetLoader>();
}

} // namespace Tessarine
