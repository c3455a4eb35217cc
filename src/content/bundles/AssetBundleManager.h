#pragma once

#include "content/bundles/AssetBundleDownloadData.h"
#include "content/bundles/AssetGroup.h"
#include "content/bundles/AssetLoader.h"
#include "engine/core/Event.h"

#include <memory>

namespace Tessarine::Bundles {

/// The game's one door to content that is loaded by concept id. Its object also carries a RemoteAssetBundleAssetLoader.
///
///     AssetBundleManager::Instance()->LoadAsset<Engine::SceneObject>(conceptID, {this, &Island::OnLoaded});
///     void Island::OnLoaded(const std::string& conceptID, Engine::Handle<Engine::SceneObject> prefab);
class AssetBundleManager : public Engine::Component, public IAssetLoader {
public:
    enum class LogLevels { None, Low, Medium, High };

    static constexpr const char* LogTag = "AssetBundles";

    static void Describe(Engine::Fields<AssetBundleManager>& fields);

    /// The first manager that was configured.
    static Engine::Handle<AssetBundleManager> Instance();
    /// Raised for every finished download, successful or not.
    static Engine::Event<const AssetBundleDownloadData&>& BundleDownloadEvent();

    void Configure(IApplication& app, const std::string& environment, const std::string& platform);
    void CompleteBundleDownload(const AssetBundleDownloadData& record);
    void UnloadAssetGroup(const AssetGroup& group);

    /// Prints nothing in this build, whatever the level.
    template <class... Args>
    void Log(LogLevels /*level*/, std::string_view /*format*/, const Args&...) const
    {
    }

    bool Initialized() const override;
    bool CanDownload() const override;
    void PrepareLoadAsset(const std::string& conceptID) override;
    void LoadAssetOfType(const std::string& conceptID, Engine::TypeTest type, CompleteDelegate onComplete,
                         AssetDowloadProgressDelegate onProgress) override;
    /// Not available through the manager: throws.
    void LoadAssetsOfType(const std::string& conceptID, Engine::TypeTest type, BatchCompleteDelegate onComplete,
                          AssetDowloadProgressDelegate onProgress) override;
    void LoadScene(const std::string& conceptID) override;
    void UnloadAsset(const std::string& conceptID) override;
    void UnregisterRequest(const std::string& conceptID, const CompleteDelegate& onComplete,
                           const AssetDowloadProgressDelegate& onProgress = {}) override;
    void UnregisterBatchRequest(const std::string& conceptID, const BatchCompleteDelegate& onComplete,
                                const AssetDowloadProgressDelegate& onProgress = {}) override;
    std::string GetBundleName(const std::string& conceptID) const override;
    bool IsBundlePackaged(const std::string& conceptID) const override;

private:
    IAssetLoader& Loader() const;

    Engine::Handle<AssetLoader> loader;
    std::unique_ptr<IAssetLoader> hybridLoader;
    LogLevels logLevel = LogLevels::None;
};

} // namespace Tessarine::Bundles
