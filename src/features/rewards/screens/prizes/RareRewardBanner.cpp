/*
 * Puts a banner on whatever shows a rare item. The spawner compares the item with its list and, on
 * a match, creates a banner, which then switches on the variant mapped to that item. Items are
 * matched by address, so the lists must point to the very objects that the loot refers to.
 */
#include "features/rewards/screens/prizes/RareRewardBanner.h"

#include "content/items/InventoryItem.h"
#include "features/rewards/loot/SurpriseLootDescription.h"

#include <algorithm>

namespace Tessarine {

void RareRewardBanner::HaloGemToBannerMap::Describe(Engine::Fields<HaloGemToBannerMap>& fields)
{
    fields.Add("haloGem", &HaloGemToBannerMap::haloGem);
    fields.Add("banner", &HaloGemToBannerMap::banner);
}

void RareRewardBanner::Describe(Engine::Fields<RareRewardBanner>& fields)
{
    fields.Add("haloGemToBannerMapping", &RareRewardBanner::haloGemToBannerMapping);
}

void RareRewardBanner::Initialize(const IInventoryItem& item)
{
    for (const auto& [haloGem, banner] : haloGemToBannerMapping) {
        // Each variant is set either way, so none stays on from the prefab or an earlier item. An
        // unmapped item leaves them all off.
        banner->SetActive(haloGem == &item);
    }
}

void RareRewardBannerSpawner::Describe(Engine::Fields<RareRewardBannerSpawner>& fields)
{
    fields.Add("showBannerForItems", &RareRewardBannerSpawner::showBannerForItems);
    fields.Add("bannerParent", &RareRewardBannerSpawner::bannerParent);
    fields.Add("bannerPrefab", &RareRewardBannerSpawner::bannerPrefab);
}

void RareRewardBannerSpawner::SetReward(const SurpriseLootDescription& loot)
{
    if (loot.LootItem) {
        SetReward(*loot.LootItem);
    }
}

void RareRewardBannerSpawner::SetReward(const IInventoryItem& item)
{
    // The previous banner goes before the new item is checked, so changing from a rare item to a
    // common one leaves no banner behind.
    Destroy(std::exchange(shownBanner, {}));
    if (std::ranges::any_of(showBannerForItems, [&](const InventoryItem* rare) { return rare == &item; })) {
        const auto banner = Instantiate(bannerPrefab, bannerParent);
        banner->Initialize(item);
        // Remembered so that the next call can remove it.
        shownBanner = banner->Owner();
    }
}

} // namespace Tessarine
