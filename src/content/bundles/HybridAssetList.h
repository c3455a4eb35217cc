#pragma once

#include "engine/assets/Asset.h"
#include "engine/scene/SceneObject.h"
#include "engine/util/OrderedMap.h"

#include <optional>

namespace Tessarine::Bundles {

/// Objects of the scene that answer for concept ids in place of a bundle. Its object needs the tag "HybridAssetList".
class HybridAssetList : public Engine::Component {
public:
    /// A template or object goes in `Resource`; any other asset in `ResourceAsset`.
    struct ResourcePair {
        static void Describe(Engine::Fields<ResourcePair>& fields);

        std::string ConceptId;
        Engine::Handle<Engine::SceneObject> Resource;
        Engine::Asset* ResourceAsset = nullptr;
    };

    using AssetMap = Engine::OrderedMap<std::string, Engine::Handle<Engine::Object>>;

    static void Describe(Engine::Fields<HybridAssetList>& fields);

    /// Made from the overrides on first use; later changes to them are not seen.
    const AssetMap& Assets();

    std::vector<ResourcePair> bundleOverrides;

private:
    std::optional<AssetMap> assetsDictionary;
};

} // namespace Tessarine::Bundles
