/*
 * Puts objects from the scene ahead of bundles. Each call that loads, prepares, releases or
 * withdraws a single concept first searches the tagged lists and goes to the inner loader if no
 * object is found. Nothing is remembered between calls, so the lists must give the same answer at
 * load and at unload; otherwise the inner loader's count of uses no longer matches.
 */
#include "content/bundles/HybridAssetLoader.h"

#include "content/bundles/HybridAssetList.h"

namespace Tessarine::Bundles {

Engine::Handle<Engine::Object> HybridAssetLoader::GetObjectFromHybridAssetList(const std::string& conceptID)
{
    for (const auto& object : Engine::FindObjectsWithTag(HybridAssetListTag)) {
        for (const auto& list : object->FindAll<HybridAssetList>()) {
            // The pointer tells whether the id is listed, not whether its object exists. A listed
            // id with a null object ends the search, and the callers then turn to the inner
            // loader.
            if (const auto* resource = list->Assets().TryGet(conceptID)) {
                return *resource;
            }
        }
    }
    return {};
}

void HybridAssetLoader::PrepareLoadAsset(const std::string& conceptID)
{
    if (!GetObjectFromHybridAssetList(conceptID)) {
        internalLoader->PrepareLoadAsset(conceptID);
    }
}

void HybridAssetLoader::LoadAssetOfType(const std::string& conceptID, Engine::TypeTest type,
                                        CompleteDelegate onComplete, AssetDowloadProgressDelegate onProgress)
{
    if (const Engine::Handle<Engine::Object> resource = GetObjectFromHybridAssetList(conceptID)) {
        // Mirrors a bundle load that finishes at once: full progress first, then the completion,
        // both before this call returns. Callers must have their own state ready beforehand.
        onProgress(conceptID, 1);
        onComplete(conceptID, resource);
    } else {
        internalLoader->LoadAssetOfType(conceptID, type, std::move(onComplete), std::move(onProgress));
    }
}

void HybridAssetLoader::LoadAssetsOfType(const std::string&, Engine::TypeTest, BatchCompleteDelegate,
                                         AssetDowloadProgressDelegate)
{
    // By contract: a concept that may be a plain resource names one asset, not a batch.
    throw std::logic_error("The hybrid loader loads no batches: ask the bundle loader");
}

void HybridAssetLoader::UnloadAsset(const std::string& conceptID)
{
    // An object from a list was never counted as a use by the inner loader, so there is nothing to
    // release.
    if (!GetObjectFromHybridAssetList(conceptID)) {
        internalLoader->UnloadAsset(conceptID);
    }
}

void HybridAssetLoader::UnregisterRequest(const std::string& conceptID, const CompleteDelegate& onComplete,
                                          const AssetDowloadProgressDelegate& onProgress)
{
    // A listed concept was answered during the load call itself, so no request of it is pending.
    if (!GetObjectFromHybridAssetList(conceptID)) {
        internalLoader->UnregisterRequest(conceptID, onComplete, onProgress);
    }
}

void HybridAssetLoader::UnregisterBatchRequest(const std::string& conceptID, const BatchCompleteDelegate& onComplete,
                                               const AssetDowloadProgressDelegate& onProgress)
{
    if (!GetObjectFromHybridAssetList(conceptID)) {
        internalLoader->UnregisterBatchRequest(conceptID, onComplete, onProgress);
    }
}

std::string HybridAssetLoader::GetBundleName(const std::string& conceptID) const
{
    // The lists are not consulted, so an overridden concept still gets the inner loader's answer,
    // here and in IsBundlePackaged.
    return internalLoader->GetBundleName(conceptID);
}

bool HybridAssetLoader::IsBundlePackaged(const std::string& conceptID) const
{
    return internalLoader->IsBundlePackaged(conceptID);
}

} // namespace Tessarine::Bundles
