/*
 * Supplies a component that meets the whole loader interface with stubs. The queries answer with
 * fixed values, so code that waits until a loader is initialized or can download goes straight on.
 * The load, unload and unregister calls have empty bodies: they keep no request and count no use,
 * so their order does not matter and a missing unload leaves nothing behind.
 */
#pragma once

#include "content/bundles/AssetLoader.h"
#include "engine/util/OrderedMap.h"

namespace Tessarine::Bundles {

/// The loader for an editor's own assets. In the game it claims to be ready, loads nothing and never calls back.
class AssetDatabaseAssetLoader : public AssetLoader {
public:
    static void Describe(Engine::Fields<AssetDatabaseAssetLoader>& fields);

    /// Imitates a slow load, if delays are enabled.
    Engine::Routine DelayLoading(std::string conceptID, std::function<void()> onComplete,
                                 AssetDowloadProgressDelegate onProgress);

    bool Initialized() const override { return true; }
    bool CanDownload() const override { return true; }
    // Also true for ids that no concept file lists, since the argument is ignored.
    bool IsBundlePackaged(const std::string&) const override { return true; }
    // The empty text is the interface's answer for an unknown concept, so callers must be ready
    // for it here with every id.
    std::string GetBundleName(const std::string&) const override { return {}; }

    void Initialize(IApplication&, AssetBundleManager&, const std::string&, const std::string&) override {}
    void PrepareLoadAsset(const std::string&) override {}
    // Both delegates are dropped when the call returns, so a caller must not make its next step
    // depend on a completion.
    void LoadAssetOfType(const std::string&, Engine::TypeTest, CompleteDelegate, AssetDowloadProgressDelegate) override
    {
    }
    void LoadAssetsOfType(const std::string&, Engine::TypeTest, BatchCompleteDelegate,
                          AssetDowloadProgressDelegate) override
    {
    }
    void LoadScene(const std::string&) override {}
    void UnloadAsset(const std::string&) override {}
    void UnregisterRequest(const std::string&, const CompleteDelegate&, const AssetDowloadProgressDelegate&) override {}
    void UnregisterBatchRequest(const std::string&, const BatchCompleteDelegate&,
                                const AssetDowloadProgressDelegate&) override
    {
    }

private:
    Engine::OrderedMap<std::string, std::vector<std::string>> conceptToAssetPaths;
    float artificialDelayMax = 0;
    float artificialDelayMin = 0;
    bool enabledArtificalDelays = false;
};

} // namespace Tessarine::Bundles
