#include "features/charms/chests/ChestPrize.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "features/charms/CharmList.h"
#include "features/charms/chests/SpawnedTreasureChestTrackedData.h"
#include "features/rewards/loot/SurpriseLootTableDescription.h"
#include "profile/cloud/VarnokStorage.h"
#include "profile/save/SaveTogether.h"
#include "store/IOffer.h"

namespace Tessarine {

namespace {

SpawnedTreasureChestTrackedData& Record()
{
    return SpawnedTreasureChestTrackedData::Instance();
}

/// The recorded prize is the key of a loot or, from the tutorial's chest, the name of a charm of any colour.
ChestPrize Recorded(const TreasureChestInstance& chest)
{
    if (const SurpriseLootDescription* loot = chest.LootTable().GetLootFromKey(chest.pendingReward, true)) {
        return {dynamic_cast<const CharmDescription*>(loot->LootItem), loot->ItemQuantity};
    }
    return {CharmList::GetCharmDescription(chest.pendingReward)};
}

void SetPendingReward(TreasureChestInstance& chest, const std::string& key)
{
    chest.pendingReward = key;
    Record().SetPendingReward(key);
}

} // namespace

ChestPrize ChestPrize::Draw(TreasureChestInstance& chest)
{
    if (chest.openOffer->Cost() > 0) {
        Record().NoteKeysPaid();
    }
    const bool isFixed = std::exchange(chest.fueChest, false) && Recorded(chest).charm;
    Record().OpenFUEChest();
    if (!isFixed) {
        SetPendingReward(chest, chest.LootTable().ChooseReward(false)->Key());
    }
    return Recorded(chest);
}

ChestPrize ChestPrize::Resume(TreasureChestInstance& chest)
{
    if (chest.pendingReward.empty() || chest.fueChest) {
        return {};
    }
    const ChestPrize prize = Recorded(chest);
    if (!prize.charm) {
        SetPendingReward(chest, "");
    }
    return prize;
}

void ChestPrize::Claim(const TreasureChestInstance& chest) const
{
    Persistence::SaveTogether([&] {
        // Meanwhile the cloud may have brought a later chest, which stays, or this one, claimed on another device.
        const bool isRecorded = chest.IsTheRecordedChest();
        const bool wasClaimed = isRecorded && Record().GetTreasureChest().playerClaimed;
        chest.LootTable().ClearPendingReward();
        if (isRecorded) {
            Record().ClaimChest();
        }
        if (charm && !wasClaimed) {
            charm->AwardThisCharm(quantity, Events::CharmAwarded::Type::TreasureChest);
        }
    });
    App::EventManager().SendEvent<Events::TreasureChestOpened>();
    // Until the cloud knows, the player's other devices still offer the chest.
    Persistence::VarnokStorage::Instance().DoNetworkSavesImmediately(false);
}

} // namespace Tessarine
