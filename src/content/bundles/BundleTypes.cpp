#include "content/bundles/BundleTypes.h"

#include "content/bundles/AssetBundleManager.h"
#include "content/bundles/AssetDatabaseAssetLoader.h"
#include "content/bundles/HybridAssetList.h"
#include "content/bundles/LocalAssetBundleAssetLoader.h"
#include "content/bundles/PrefabSelectLoader.h"
#include "content/bundles/RemoteAssetBundleAssetLoader.h"
#include "content/loading/AllAssetDownloadController.h"
#include "content/loading/AssetErrorDialog.h"
#include "content/loading/DownloadObb.h"
#include "content/loading/FatalErrorScreen.h"
#include "content/loading/InterstitialLoadingSpinner.h"
#include "content/loading/LoadingScreen.h"
#include "content/loading/SplashContentDownloadHelper.h"
#include "content/loading/TipsController.h"
#include "engine/reflect/TypeRegistry.h"

namespace Tessarine {

void RegisterBundleTypes(Engine::TypeRegistry& types)
{
    using namespace Bundles;
    types.Add<AssetBundleManager, HybridAssetList, PrefabSelectLoader, PrefabSelector>();
    types.Add<RemoteAssetBundleAssetLoader, LocalAssetBundleAssetLoader, AssetDatabaseAssetLoader>();
    types.Add<AllAssetDownloadController, SplashContentDownloadHelper, AssetErrorDialog, DownloadObb>();
    types.Add<LoadingScreen, TipsController, Loading::InterstitialLoadingSpinner, Loading::FatalErrorScreen>();
}

} // namespace Tessarine
