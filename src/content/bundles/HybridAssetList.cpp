/*
 * Describes the override list's fields to the engine and builds a lookup from concept id to object
 * on demand. Assets fills the map from bundleOverrides once and returns that same map on later
 * calls.
 */
#include "content/bundles/HybridAssetList.h"

#include "engine/core/Log.h"

namespace Tessarine::Bundles {

void HybridAssetList::ResourcePair::Describe(Engine::Fields<ResourcePair>& fields)
{
    fields.Add("ConceptId", &ResourcePair::ConceptId);
    fields.Add("Resource", &ResourcePair::Resource);
    fields.Add("ResourceAsset", &ResourcePair::ResourceAsset);
}

void HybridAssetList::Describe(Engine::Fields<HybridAssetList>& fields)
{
    fields.Add("bundleOverrides", &HybridAssetList::bundleOverrides);
}

const HybridAssetList::AssetMap& HybridAssetList::Assets()
{
    if (assetsDictionary) {
        return *assetsDictionary;
    }
    assetsDictionary.emplace();
    for (const ResourcePair& pair : bundleOverrides) {
        Engine::Object* resource = pair.ResourceAsset;
        // ResourceAsset wins when both are set. A pair with neither is stored too, with a null
        // object. A repeated id is logged, and building goes on.
        if (!assetsDictionary->emplace(pair.ConceptId, resource ? resource : pair.Resource.Get()).second) {
            Engine::Log::Error("{} overrides the concept {} twice", Owner().Path(), pair.ConceptId);
        }
    }
    return *assetsDictionary;
}

} // namespace Tessarine::Bundles
