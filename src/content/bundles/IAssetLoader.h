#pragma once

#include "content/bundles/AssetCallbacks.h"

namespace Tessarine::Bundles {

/// Loads content by concept id. A completion may run before the call returns, and brings nothing when the load failed.
///
/// T is Engine::SceneObject for a template, or a class of asset such as Engine::TextAsset.
class IAssetLoader {
public:
    virtual ~IAssetLoader() = default;

    /// Whether the packaged concept file has been read.
    virtual bool Initialized() const = 0;
    /// Whether the device is connected and the server's concept file is known.
    virtual bool CanDownload() const = 0;

    /// Keeps the dependencies of the concept's bundle from being unloaded before it is loaded itself.
    virtual void PrepareLoadAsset(const std::string& conceptID) = 0;

    /// Loads the concept's first asset. Pair it with UnloadAsset.
    template <class T>
    void LoadAsset(const std::string& conceptID, CompleteDelegate onComplete,
                   AssetDowloadProgressDelegate onProgress = {})
    {
        LoadAssetOfType(conceptID, Engine::IsA<T>, std::move(onComplete), std::move(onProgress));
    }

    template <class T>
    void LoadAssets(const std::string& conceptID, BatchCompleteDelegate onComplete,
                    AssetDowloadProgressDelegate onProgress = {})
    {
        LoadAssetsOfType(conceptID, Engine::IsA<T>, std::move(onComplete), std::move(onProgress));
    }

    virtual void LoadAssetOfType(const std::string& conceptID, Engine::TypeTest type, CompleteDelegate onComplete,
                                 AssetDowloadProgressDelegate onProgress) = 0;
    virtual void LoadAssetsOfType(const std::string& conceptID, Engine::TypeTest type, BatchCompleteDelegate onComplete,
                                  AssetDowloadProgressDelegate onProgress) = 0;
    virtual void LoadScene(const std::string& conceptID) = 0;

    /// Releases one use. With its last use a bundle is unloaded, and handles to its templates turn false.
    virtual void UnloadAsset(const std::string& conceptID) = 0;

    /// Withdraws a caller from a pending request and releases its use.
    virtual void UnregisterRequest(const std::string& conceptID, const CompleteDelegate& onComplete,
                                   const AssetDowloadProgressDelegate& onProgress = {}) = 0;
    virtual void UnregisterBatchRequest(const std::string& conceptID, const BatchCompleteDelegate& onComplete,
                                        const AssetDowloadProgressDelegate& onProgress = {}) = 0;

    /// Empty for an unknown concept.
    virtual std::string GetBundleName(const std::string& conceptID) const = 0;
    /// Whether the concept is known only from the packaged concept file.
    virtual bool IsBundlePackaged(const std::string& conceptID) const = 0;
};

} // namespace Tessarine::Bundles
