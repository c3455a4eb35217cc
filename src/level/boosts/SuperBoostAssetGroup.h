#pragma once

#include "content/bundles/AssetGroup.h"

namespace Tessarine::Bundles {

/// The animals of the super boosts, which are loaded when they are called and released after the level.
class SuperBoostAssetGroup final : public AssetGroup {
public:
    static constexpr const char* BlazingSteedAsset = "blazingsteed_prefab";
    static constexpr const char* RaindeerAsset = "raindeer_prefab";
    static constexpr const char* RaindeerLowAsset = "raindeer_low_prefab";
    static constexpr const char* PhoenixAsset = "phoenixspawn_v2_prefab";
    static constexpr const char* WildBullAsset = "bull_v2_prefab";
    static constexpr const char* StarWhalAsset = "starwhal_prefab";

    static SuperBoostAssetGroup& Instance()
    {
        static SuperBoostAssetGroup instance;
        return instance;
    }

    std::vector<std::string> GetAssetGroupConceptIds() const override
    {
        return {BlazingSteedAsset, RaindeerAsset, RaindeerLowAsset, PhoenixAsset, WildBullAsset, StarWhalAsset};
    }
};

} // namespace Tessarine::Bundles
