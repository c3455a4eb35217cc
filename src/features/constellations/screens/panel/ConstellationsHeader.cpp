/*
 * Puts a name, a star count and a row of reward cells on the screen. ShowRewards rebuilds the row
 * from nothing, and every cell is made in AddRewardSprite, which records it in the list that
 * ClearRewards later destroys. Adding a cell also makes the row visible, while ClearRewards leaves
 * its visibility alone.
 */
#include "features/constellations/screens/panel/ConstellationsHeader.h"

#include "content/items/InventoryItem.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Label.h"
#include "features/constellations/ConstellationDescription.h"
#include "features/constellations/screens/FirstOfKind.h"
#include "features/constellations/screens/StarRatio.h"
#include "features/constellations/screens/dialogs/ConstellationRewardItemCell.h"

namespace Tessarine {

void ConstellationsHeader::Describe(Engine::Fields<ConstellationsHeader>& fields)
{
    fields.Add("nameText", &ConstellationsHeader::nameText);
    fields.Add("starCountText", &ConstellationsHeader::starCountText);
    fields.Add("rewardParent", &ConstellationsHeader::rewardParent);
    fields.Add("rewardPrefab", &ConstellationsHeader::rewardPrefab);
    fields.Add("rewardEggSprite", &ConstellationsHeader::rewardEggSprite);
}

void ConstellationsHeader::SetName(std::string_view name)
{
    if (nameText) {
        App::Localizer().UpdateTextWithString(*nameText, name);
    }
}

void ConstellationsHeader::SetCount(int current, int total)
{
    ShowStarRatio(*starCountText, current, total);
}

void ConstellationsHeader::ShowRewards(const RewardPack& pack, const std::vector<Engine::Asset*>& unlockables)
{
    ClearRewards();
    // A boost that the pack also gives would stand there twice.
    const auto* unlocked = FirstOfKind<InventoryItem>(unlockables);
    // With 3 of the unlocked item in the pack, the row gets one cell showing 3, not a further cell
    // showing 1.
    if (unlocked && std::ranges::count(pack.ItemCounts, unlocked, &ItemCount::item) == 0) {
        AddReward(*unlocked, 1);
    }
    for (const ItemCount& reward : pack.ItemCounts) {
        if (reward.item) {
            AddReward(*reward.item, reward.count);
        }
    }
    if (pack.IncludesSilverEgg) {
        AddEggReward();
    }
    // Each added cell has shown the row already, so this matters when nothing was added: it hides
    // the empty row.
    ShowRewardDisplay(!rewards.empty());
}

void ConstellationsHeader::AddReward(const InventoryItem& item, int quantity)
{
    AddRewardSprite(item.GetIcon(), quantity);
}

void ConstellationsHeader::AddRewardSprite(Engine::Sprite* sprite, int quantity)
{
    ShowRewardDisplay(true);
    rewards.emplace_back(rewardPrefab->AddCopyTo(rewardParent, sprite, quantity));
}

void ConstellationsHeader::ClearRewards()
{
    // The exchange empties the member before the first cell goes, so the list never holds a
    // destroyed cell.
    for (const auto& cell : std::exchange(rewards, {})) {
        DestroyNow(cell);
    }
}

} // namespace Tessarine
