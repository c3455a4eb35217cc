#pragma once

#include "content/bundles/AssetBundleDownloadData.h"
#include "content/bundles/AssetLoader.h"
#include "content/bundles/AssetRequest.h"
#include "content/bundles/ConceptFile.h"
#include "content/bundles/LoadedBundles.h"

#include <deque>
#include <optional>

namespace Tessarine::Events {
struct NetworkMonitorEvent;
}

namespace Tessarine::Bundles {

/// Turns requests for concepts into loads of packaged or downloaded bundles: dependencies first, a few downloads at a
/// time, each with a time-out. One that fails is replaced by the packaged copy, or retried once if there is none.
/// A bundle stays loaded for as long as something refers to it.
class AssetBundleAssetLoader : public AssetLoader {
public:
    static constexpr int RetryAttempts = 1;
    static constexpr float Timeout = 5;
    /// Once the server has let a download wait in vain, the next get so long for their first byte, if there is a
    /// packaged copy to use in their place.
    static constexpr float SilentTimeout = 0.5f;
    static constexpr float RetryDelay = 3;
    static constexpr int MaxRequests = 3;
    static constexpr const char* ConceptFileCacheKey = "ConceptFile";

    /// Where the server's concept file and bundles are, with a closing slash.
    virtual std::string URL() const = 0;

    void Initialize(IApplication& app, AssetBundleManager& owningManager, const std::string& environment,
                    const std::string& platform) override;
    bool Initialized() const override { return packagedConceptFile.has_value(); }
    bool CanDownload() const override { return Initialized() && ConnectedToInternet() && remoteConceptFile; }

    using AssetLoader::LoadAsset;
    using AssetLoader::LoadAssets;

    /// With `unloadImmediately` the bundle goes again as soon as the callers have been served.
    template <class T>
    void LoadAsset(const std::string& conceptID, bool unloadImmediately, CompleteDelegate onComplete,
                   AssetDowloadProgressDelegate onProgress)
    {
        RequestAsset(conceptID, Engine::IsA<T>, unloadImmediately, std::move(onComplete), std::move(onProgress));
    }

    template <class T>
    void LoadAssets(const std::string& conceptID, bool unloadImmediately, BatchCompleteDelegate onComplete,
                    AssetDowloadProgressDelegate onProgress)
    {
        RequestBatch(conceptID, Engine::IsA<T>, unloadImmediately, std::move(onComplete), std::move(onProgress));
    }

    void PrepareLoadAsset(const std::string& conceptID) override;
    void LoadAssetOfType(const std::string& conceptID, Engine::TypeTest type, CompleteDelegate onComplete,
                         AssetDowloadProgressDelegate onProgress) override;
    void LoadAssetsOfType(const std::string& conceptID, Engine::TypeTest type, BatchCompleteDelegate onComplete,
                          AssetDowloadProgressDelegate onProgress) override;
    void LoadScene(const std::string& conceptID) override;
    void UnloadAsset(const std::string& conceptID) override;
    void UnregisterRequest(const std::string& conceptID, const CompleteDelegate& onComplete,
                           const AssetDowloadProgressDelegate& onProgress = {}) override;
    void UnregisterBatchRequest(const std::string& conceptID, const BatchCompleteDelegate& onComplete,
                                const AssetDowloadProgressDelegate& onProgress = {}) override;

    // Lookups. Where both concept files list a name, the server's counts.
    std::string GetBundleName(const std::string& conceptID) const override;
    bool IsBundlePackaged(const std::string& conceptID) const override;
    bool AvailableConceptID(const std::string& conceptID) const { return FileWithConcept(conceptID) != nullptr; }
    /// Empty for an unknown concept.
    std::vector<Asset> GetAssetBundleMaps(const std::string& conceptID) const;
    std::optional<Asset> GetAssetBundleMap(const std::string& conceptID) const;
    /// Empty for an unknown bundle.
    NameSet GetBundleDependencies(const std::string& bundleName) const;
    int GetBundleVersion(const std::string& bundleName, bool packaged) const;

private:
    using BundleRequestPtr = std::shared_ptr<BundleRequest>;

    // The concept files
    bool ConnectedToInternet() const;
    void OnNetworkStatusChanged(const Events::NetworkMonitorEvent& event);
    Engine::Routine ReadConceptFiles();
    Engine::Routine DownloadRemoteConcept();
    void RestoreCachedConceptFile();
    bool AcceptRemoteConceptFile(const std::string& text);
    const ConceptFile* FileWithConcept(const std::string& conceptID) const;
    const ConceptFile* FileWithBundle(const std::string& bundleName) const;
    bool HasPackagedCopy(const std::string& bundleName) const;

    // Requests
    void RequestAsset(const std::string& conceptID, Engine::TypeTest type, bool unloadImmediately,
                      CompleteDelegate onComplete, AssetDowloadProgressDelegate onProgress);
    /// Each caller takes a use of the bundle, to be given back by `UnloadAsset` unless the load brings nothing.
    void AddCaller(AssetRequest& request, const std::string& bundleName, CompleteDelegate onComplete,
                   AssetDowloadProgressDelegate onProgress);
    void RequestBatch(const std::string& conceptID, Engine::TypeTest type, bool unloadImmediately,
                      BatchCompleteDelegate onComplete, AssetDowloadProgressDelegate onProgress);
    BundleRequestPtr CreateAndSendBundleRequest(const std::string& bundleName, bool unloadImmediately,
                                                IAssetRequest* listener);
    void GetBundle(const BundleRequestPtr& request);
    std::vector<BundleRequestPtr> RequestDependencies(const BundleRequest& request);

    // Downloads
    void StartPackagedLoad(const BundleRequestPtr& request);
    void StartRemoteLoad(const BundleRequestPtr& request);
    Engine::Routine LoadBundle(BundleRequestPtr request, std::string baseUrl, int version);
    std::vector<Engine::Bundle*> LoadedDependencies(const std::string& bundleName) const;
    void Report(AssetBundleDownloadData& record, const std::string& error, int retries);
    void Serve(BundleRequest& request, Engine::Bundle* bundle);
    void StartNextWaiting();

    // References
    void Release(const std::string& bundleName, const std::string& conceptID);
    void RemoveBundle(const std::string& bundleName);

    std::map<std::string, std::shared_ptr<AssetRequest>> assetRequests;
    std::map<std::string, std::shared_ptr<AssetBatchRequest>> assetBatchRequests;
    std::map<std::string, BundleRequestPtr> bundleRequests;
    std::deque<BundleRequestPtr> waitingQueue;
    int openRequests = 0;
    /// A download has ended without a byte, on the present network.
    bool isServerSilent = false;
    LoadedBundles loadedBundles;
    Engine::Handle<AssetBundleManager> manager;
    NetworkMonitorStatus currentNetworkStatus = NetworkMonitorStatus::Unknown;
    std::optional<ConceptFile> packagedConceptFile;
    std::optional<ConceptFile> remoteConceptFile;
};

} // namespace Tessarine::Bundles
