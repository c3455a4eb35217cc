#pragma once

#include "content/bundles/AssetCallbacks.h"
#include "content/bundles/ConceptFile.h"

#include <memory>

namespace Tessarine::Bundles {

class BundleRequest;
class IBundle;

/// Something that waits for a bundle.
class IAssetRequest {
public:
    virtual ~IAssetRequest() = default;

    virtual void RegisterToBundleRequest(const std::shared_ptr<BundleRequest>& bundleRequest) = 0;
};

/// What both kinds of request share: a concept, and the callers who wait for a Result.
template <class Result>
class ConceptRequest : public IAssetRequest,
                       public Engine::Tracked,
                       public std::enable_shared_from_this<ConceptRequest<Result>> {
public:
    using Completion = ConceptCallback<Result>;

    void AddListener(AssetDowloadProgressDelegate onProgress, Completion onComplete)
    {
        onProgressCallbacks.push_back(std::move(onProgress));
        onCompleteCallbacks.push_back(std::move(onComplete));
    }

    void RemoveListener(const AssetDowloadProgressDelegate& onProgress, const Completion& onComplete)
    {
        RemoveFirst(onProgressCallbacks, onProgress);
        RemoveFirst(onCompleteCallbacks, onComplete);
    }

    virtual void Clear()
    {
        onProgressCallbacks.clear();
        onCompleteCallbacks.clear();
    }

    const std::string& ToString() const { return conceptID; }

protected:
    ConceptRequest(std::string conceptID, Engine::TypeTest type) : conceptID(std::move(conceptID)), assetType(type) {}

    void ReportProgress(float progress) const
    {
        for (const auto& callback : std::vector(onProgressCallbacks)) {
            callback(conceptID, progress);
        }
    }

    void ReportResult(const Result& result)
    {
        // The first listener drops the loader's reference to this request.
        const auto self = this->shared_from_this();
        for (const auto& callback : std::vector(onCompleteCallbacks)) {
            callback(conceptID, result);
        }
        Clear();
    }

    const std::string conceptID;
    const Engine::TypeTest assetType;

private:
    template <class Callback>
    static void RemoveFirst(std::vector<Callback>& callbacks, const Callback& callback)
    {
        if (const auto found = std::find(callbacks.begin(), callbacks.end(), callback); found != callbacks.end()) {
            callbacks.erase(found);
        }
    }

    std::vector<Completion> onCompleteCallbacks;
    std::vector<AssetDowloadProgressDelegate> onProgressCallbacks;
};

/// A request for the first asset of a concept.
class AssetRequest : public ConceptRequest<LoadedAsset> {
public:
    AssetRequest(std::string conceptID, Asset assetInfo, Engine::TypeTest type);

    void RegisterToBundleRequest(const std::shared_ptr<BundleRequest>& bundleRequest) override;
    void UpdateProgress(const std::string& bundleName, float progress);
    void Complete(const std::string& bundleName, IBundle* bundle);

private:
    Asset assetInfo;
};

/// A request for all assets of a concept.
class AssetBatchRequest : public ConceptRequest<std::vector<Engine::Handle<Engine::Object>>> {
public:
    AssetBatchRequest(std::string conceptID, std::vector<Asset> assetInfos, Engine::TypeTest type);

    /// In the order in which they first appear among the assets.
    const NameSet& RemainingBundles() const { return remainingBundles; }

    void RegisterToBundleRequest(const std::shared_ptr<BundleRequest>& bundleRequest) override;
    void UpdateProgress(const std::string& bundleName, float progress);
    /// A failed bundle adds no objects, and the batch still completes.
    void Complete(const std::string& bundleName, IBundle* bundle);
    void Clear() override;

private:
    std::vector<Asset> assetInfos;
    NameSet remainingBundles;
    std::vector<std::shared_ptr<BundleRequest>> bundleRequests;
    std::vector<Engine::Handle<Engine::Object>> loadedObjects;
};

} // namespace Tessarine::Bundles
