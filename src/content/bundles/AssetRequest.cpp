/*
 * Connects the callers waiting for a concept to the bundle loads that serve them. A request
 * registers its own methods as listeners on a BundleRequest, passes progress on, and loads its
 * assets once the bundle arrives. The single request reports after one bundle, the batch after the
 * last of its bundles. Reporting goes through ReportResult, which needs the request to be owned by
 * a shared_ptr and clears it afterwards.
 */
#include "content/bundles/AssetRequest.h"

#include "content/bundles/BundleRequest.h"
#include "content/bundles/IBundle.h"

namespace Tessarine::Bundles {

AssetRequest::AssetRequest(std::string conceptID, Asset assetInfo, Engine::TypeTest type)
    : ConceptRequest(std::move(conceptID), type), assetInfo(std::move(assetInfo))
{
}

void AssetRequest::RegisterToBundleRequest(const std::shared_ptr<BundleRequest>& bundleRequest)
{
    bundleRequest->AddListener(this, &AssetRequest::UpdateProgress, &AssetRequest::Complete);
}

void AssetRequest::UpdateProgress(const std::string&, float progress)
{
    ReportProgress(progress);
}

void AssetRequest::Complete(const std::string&, IBundle* bundle)
{
    // The bundle pointer is good only during this call, so the asset is loaded here and not later.
    // A failed bundle still yields a result, a null one, so that listeners are not left waiting.
    ReportResult(bundle ? bundle->LoadAsset(assetInfo.assetName, assetType) : nullptr);
}

AssetBatchRequest::AssetBatchRequest(std::string conceptID, std::vector<Asset> assets, Engine::TypeTest type)
    : ConceptRequest(std::move(conceptID), type), assetInfos(std::move(assets))
{
    loadedObjects.reserve(assetInfos.size());
    // Reads the member, as the parameter has been moved from. The set holds a name once: three
    // assets spread over two bundles leave two names to wait for.
    for (const Asset& asset : assetInfos) {
        remainingBundles.insert(asset.bundleName);
    }
}

void AssetBatchRequest::RegisterToBundleRequest(const std::shared_ptr<BundleRequest>& bundleRequest)
{
    // Kept so that UpdateProgress can read the progress of the other bundles too.
    bundleRequests.push_back(bundleRequest);
    bundleRequest->AddListener(this, &AssetBatchRequest::UpdateProgress, &AssetBatchRequest::Complete);
}

void AssetBatchRequest::UpdateProgress(const std::string&, float)
{
    // The event's own value is ignored because the bundle request stores it in Progress before
    // raising the event. Each bundle weighs the same: one at 1.0 and one at 0.5 give 0.75.
    float sum = 0;
    for (const auto& bundleRequest : bundleRequests) {
        sum += bundleRequest->Progress;
    }
    ReportProgress(sum / static_cast<float>(bundleRequests.size()));
}

void AssetBatchRequest::Complete(const std::string& bundleName, IBundle* bundle)
{
    for (const Asset& asset : assetInfos) {
        if (bundle && asset.bundleName == bundleName) {
            // Objects are grouped by the order in which bundles finish. With a in X and b in Y,
            // and Y done first, the result is b, a.
            loadedObjects.push_back(bundle->LoadAsset(asset.assetName, assetType));
        }
    }
    // Erased for a failed bundle as well, otherwise the batch would never become empty and report.
    remainingBundles.erase(bundleName);
    if (remainingBundles.empty()) {
        ReportResult(loadedObjects);
    }
}

void AssetBatchRequest::Clear()
{
    ConceptRequest::Clear();
    bundleRequests.clear();
    loadedObjects.clear();
}

} // namespace Tessarine::Bundles
