#pragma once

#include "ui/widgets/CollectionCell.h"

namespace Tessarine {

class InventoryItem;
class SurpriseLootDescription;

/// Marks a prize as rare, with the variant that belongs to its item.
class RareRewardBanner : public Engine::Component {
public:
    struct HaloGemToBannerMap {
        static void Describe(Engine::Fields<HaloGemToBannerMap>& fields);

        InventoryItem* haloGem = nullptr;
        Engine::Handle<Engine::SceneObject> banner;
    };

    static void Describe(Engine::Fields<RareRewardBanner>& fields);

    void Initialize(const IInventoryItem& item);

private:
    std::vector<HaloGemToBannerMap> haloGemToBannerMapping;
};

/// Gives a cell, an egg or a dialog a banner while the item that it shows is a rare one.
class RareRewardBannerSpawner : public Engine::Component, public IItemDecorator {
public:
    static void Describe(Engine::Fields<RareRewardBannerSpawner>& fields);

    void SetReward(const SurpriseLootDescription& loot);
    void SetReward(const IInventoryItem& item) override;

private:
    std::vector<InventoryItem*> showBannerForItems;
    Engine::Handle<Engine::SceneObject> bannerParent;
    Engine::Handle<RareRewardBanner> bannerPrefab;

    Engine::Handle<Engine::SceneObject> shownBanner;
};

} // namespace Tessarine
