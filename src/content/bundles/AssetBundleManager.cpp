/*
 * Passes loading, unloading and lookups by concept id on to a loader that Configure sets up.
 * Configure finds the RemoteAssetBundleAssetLoader on its own object, initializes it, wraps it in
 * a HybridAssetLoader and, if the place is still free, makes this manager the shared instance.
 * Before that the forwarding calls throw, while Initialized and CanDownload answer false. Finished
 * downloads are announced through one event shared by all managers.
 */
#include "content/bundles/AssetBundleManager.h"

#include "app/debug/Logger.h"
#include "content/bundles/HybridAssetLoader.h"
#include "content/bundles/RemoteAssetBundleAssetLoader.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::Bundles {

namespace {

// A static inside a function is built at first use, so it does not depend on the order in which
// other files' statics are set up. It is returned by reference because Configure assigns through
// it.
Engine::Handle<AssetBundleManager>& FirstConfigured()
{
    static Engine::Handle<AssetBundleManager> manager;
    return manager;
}

} // namespace

void AssetBundleManager::Describe(Engine::Fields<AssetBundleManager>& fields)
{
    fields.Add("logLevel", &AssetBundleManager::logLevel);
}

Engine::Handle<AssetBundleManager> AssetBundleManager::Instance()
{
    return FirstConfigured();
}

Engine::Event<const AssetBundleDownloadData&>& AssetBundleManager::BundleDownloadEvent()
{
    // Belongs to no single manager, so a listener can subscribe before one has been configured.
    static Engine::Event<const AssetBundleDownloadData&> event;
    return event;
}

void AssetBundleManager::Configure(IApplication& app, const std::string& environment, const std::string& platform)
{
    Logger::SetFormat(LogTag, Logger::FormatStyle::Green);
    loader = Owner().Find<RemoteAssetBundleAssetLoader>();
    loader->Initialize(app, *this, environment, platform);
    // Comes after Initialize, so a forwarding call made on this manager while the loader is still
    // initializing throws.
    hybridLoader = std::make_unique<HybridAssetLoader>(loader);
    // Done last: if a step above throws, this manager does not become the shared instance.
    // Configuring a second one leaves the first in place.
    if (!FirstConfigured()) {
        FirstConfigured() = this;
    }
}

void AssetBundleManager::CompleteBundleDownload(const AssetBundleDownloadData& record)
{
    // A faulty listener must not keep the loader from serving the download that it is told about.
    Engine::Log::Guard("BundleDownloadEvent", [&] { BundleDownloadEvent()(record); });
}

void AssetBundleManager::UnloadAssetGroup(const AssetGroup& group)
{
    // Makes one call for each id the group returns. An empty group therefore passes even on an
    // unconfigured manager, where the first id would throw.
    for (const std::string& conceptID : group.GetAssetGroupConceptIds()) {
        UnloadAsset(conceptID);
    }
}

bool AssetBundleManager::Initialized() const
{
    return hybridLoader && hybridLoader->Initialized();
}

bool AssetBundleManager::CanDownload() const
{
    return hybridLoader && hybridLoader->CanDownload();
}

void AssetBundleManager::PrepareLoadAsset(const std::string& conceptID)
{
    Loader().PrepareLoadAsset(conceptID);
}

void AssetBundleManager::LoadAssetOfType(const std::string& conceptID, Engine::TypeTest type,
                                         CompleteDelegate onComplete, AssetDowloadProgressDelegate onProgress)
{
    Loader().LoadAssetOfType(conceptID, type, std::move(onComplete), std::move(onProgress));
}

void AssetBundleManager::LoadAssetsOfType(const std::string& conceptID, Engine::TypeTest type,
                                          BatchCompleteDelegate onComplete, AssetDowloadProgressDelegate onProgress)
{
    Loader().LoadAssetsOfType(conceptID, type, std::move(onComplete), std::move(onProgress));
}

void AssetBundleManager::LoadScene(const std::string& conceptID)
{
    Loader().LoadScene(conceptID);
}

void AssetBundleManager::UnloadAsset(const std::string& conceptID)
{
    Loader().UnloadAsset(conceptID);
}

void AssetBundleManager::UnregisterRequest(const std::string& conceptID, const CompleteDelegate& onComplete,
                                           const AssetDowloadProgressDelegate& onProgress)
{
    Loader().UnregisterRequest(conceptID, onComplete, onProgress);
}

void AssetBundleManager::UnregisterBatchRequest(const std::string& conceptID, const BatchCompleteDelegate& onComplete,
                                                const AssetDowloadProgressDelegate& onProgress)
{
    Loader().UnregisterBatchRequest(conceptID, onComplete, onProgress);
}

std::string AssetBundleManager::GetBundleName(const std::string& conceptID) const
{
    return Loader().GetBundleName(conceptID);
}

bool AssetBundleManager::IsBundlePackaged(const std::string& conceptID) const
{
    return Loader().IsBundlePackaged(conceptID);
}

// Every forwarding call goes through this one check. It can be const and still give out a mutable
// loader, since a unique_ptr does not pass its constness on.
IAssetLoader& AssetBundleManager::Loader() const
{
    if (!hybridLoader) {
        throw std::logic_error("The asset bundle manager is not configured");
    }
    return *hybridLoader;
}

} // namespace Tessarine::Bundles
