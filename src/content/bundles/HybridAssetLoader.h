/*
 * Declares a loader that wraps another and adds scene objects as a first source. Single assets go
 * through the static lookup and fall back to internalLoader, while state queries, scenes and
 * bundle names are forwarded directly.
 */
#pragma once

#include "content/bundles/IAssetLoader.h"

namespace Tessarine::Bundles {

/// Answers a concept id from the scene's HybridAssetLists before it asks the loader behind it.
class HybridAssetLoader : public IAssetLoader {
public:
    // The search starts from this tag, so a list on an object without it is not found.
    static constexpr const char* HybridAssetListTag = "HybridAssetList";

    // The handle is used without a check, so the loader behind it must exist for as long as this
    // one is called.
    explicit HybridAssetLoader(Engine::Handle<IAssetLoader> loader) : internalLoader(loader) {}

    /// The first list that names the concept decides.
    static Engine::Handle<Engine::Object> GetObjectFromHybridAssetList(const std::string& conceptID);

    // Describes the inner loader alone. Listed concepts are served even while this and CanDownload
    // are false.
    bool Initialized() const override { return internalLoader->Initialized(); }
    bool CanDownload() const override { return internalLoader->CanDownload(); }
    void PrepareLoadAsset(const std::string& conceptID) override;
    void LoadAssetOfType(const std::string& conceptID, Engine::TypeTest type, CompleteDelegate onComplete,
                         AssetDowloadProgressDelegate onProgress) override;
    void LoadAssetsOfType(const std::string& conceptID, Engine::TypeTest type, BatchCompleteDelegate onComplete,
                          AssetDowloadProgressDelegate onProgress) override;
    // Goes straight through, since the lists hold objects and not scenes.
    void LoadScene(const std::string& conceptID) override { internalLoader->LoadScene(conceptID); }
    void UnloadAsset(const std::string& conceptID) override;
    void UnregisterRequest(const std::string& conceptID, const CompleteDelegate& onComplete,
                           const AssetDowloadProgressDelegate& onProgress) override;
    void UnregisterBatchRequest(const std::string& conceptID, const BatchCompleteDelegate& onComplete,
                                const AssetDowloadProgressDelegate& onProgress) override;
    std::string GetBundleName(const std::string& conceptID) const override;
    bool IsBundlePackaged(const std::string& conceptID) const override;

private:
    Engine::Handle<IAssetLoader> internalLoader;
};

} // namespace Tessarine::Bundles
