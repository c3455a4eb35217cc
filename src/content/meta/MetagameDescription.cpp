/*
 * Links crafting gems to their items, prefabs and rarities through one table, `OreDefinitions`,
 * which the conversion methods scan from the top. It also builds the working campaign list, a deep
 * copy of the main list that a download can later replace. `Initialize` must run before
 * `OnMainSagaDlcLoaded`, which writes into the list that `Initialize` creates.
 */
#include "content/meta/MetagameDescription.h"

#include "board/model/spawning/PieceDefinition.h"
#include "content/descriptors/Descriptors.h"
#include "content/items/InventoryItem.h"
#include "content/meta/QuestionDescription.h"
#include "engine/core/Log.h"
#include "features/charms/chests/CharmRewardChestControlData.h"
#include "features/rewards/daily/DailyChallengesDescription.h"
#include "services/tunables/ServerSideTunablesManager.h"

#include <algorithm>

namespace Tessarine {
namespace {

using OreEntry = MetagameDescription::OreEntry;

/// Passes over the rows that `Initialize` has found to be faulty.
template <class Predicate>
const OreEntry* FirstOre(const std::vector<OreEntry>& ores, Predicate matches)
{
    // The descriptor is tested before the predicate, so predicates may rely on it being set. If
    // several rows match, the first wins. The result points into the vector and lasts only until
    // the vector changes.
    const auto found =
        std::ranges::find_if(ores, [&](const OreEntry& ore) { return ore.TheDescriptor && matches(ore); });
    return found != ores.end() ? &*found : nullptr;
}

} // namespace

void MetagameDescription::OreEntry::Describe(Engine::Fields<OreEntry>& fields)
{
    fields.Add("TheDescriptor", &OreEntry::TheDescriptor);
    fields.Add("TheItem", &OreEntry::TheItem).Tunable();
    fields.Add("ThePrefab", &OreEntry::ThePrefab);
    fields.Add("TheRarity", &OreEntry::TheRarity);
}

void MetagameDescription::HaloGemMinAndMax::Describe(Engine::Fields<HaloGemMinAndMax>& fields)
{
    fields.Add("minCount", &HaloGemMinAndMax::minCount).Tunable();
    fields.Add("maxCount", &HaloGemMinAndMax::maxCount).Tunable();
}

void MetagameDescription::HaloGemRarityDropRates::Describe(Engine::Fields<HaloGemRarityDropRates>& fields)
{
    fields.Add("TheRarity", &HaloGemRarityDropRates::TheRarity);
    fields.Add("dropRate", &HaloGemRarityDropRates::dropRate).Tunable();
}

void MetagameDescription::TimeCostRow::Describe(Engine::Fields<TimeCostRow>& fields)
{
    fields.Add("seconds", &TimeCostRow::seconds).Tunable();
    fields.Add("cost", &TimeCostRow::cost).Tunable();
}

void MetagameDescription::Describe(Engine::Fields<MetagameDescription>& fields)
{
    using Metagame = MetagameDescription;
    fields.Add("OreDefinitions", &Metagame::OreDefinitions).Tunable();
    fields.Add("HaloGemCountsOnFirstPlay", &Metagame::HaloGemCountsOnFirstPlay).Tunable();
    fields.Add("HaloGemCountsOnRepeatPlays", &Metagame::HaloGemCountsOnRepeatPlays).Tunable();
    fields.Add("ChanceOfIngredientDrop", &Metagame::ChanceOfIngredientDrop).Tunable();
    fields.Add("ShowIngredientsDuringPlay", &Metagame::ShowIngredientsDuringPlay);
    fields.Add("MainCampaignList", &Metagame::MainCampaignList).Tunable();
    // Transient because `Initialize` points it at a list built at run time.
    fields.Add("FullCampaignList", &Metagame::FullCampaignList).Tunable().Transient();
    fields.Add("DailyChallenges", &Metagame::DailyChallenges).Tunable();
    fields.Add("QuestionSchedule", &Metagame::QuestionSchedule).Tunable();
    fields.Add("TotalCoinPayoutByStar", &Metagame::TotalCoinPayoutByStar).Tunable();
    fields.Add("MaxRandomSeed", &Metagame::MaxRandomSeed).Tunable();
    fields.Add("charmChestControlData", &Metagame::charmChestControlData).Tunable();
    fields.Add("postLevelStateOrder", &Metagame::postLevelStateOrder);
    fields.Add("TimeCostTable", &Metagame::TimeCostTable).Tunable();
    fields.Add("TimeCostTableForKeys", &Metagame::TimeCostTableForKeys).Tunable();
    fields.Add("LoadingMessages", &Metagame::LoadingMessages);
    fields.Add("HaloGemDropRatesPerRarity", &Metagame::HaloGemDropRatesPerRarity).Tunable();
}

std::string MetagameDescription::GenerateLoadingMessageStringID(int index)
{
    return fmt::format("LoadingMessage{}", index);
}

void MetagameDescription::Initialize()
{
    Descriptors::Instance();
    // Clearing first keeps a repeated `Initialize` from adding the same descriptors again.
    CraftingGemDescriptors.Clear();
    for (std::size_t row = 0; row < OreDefinitions.size(); ++row) {
        if (const Descriptor* haloGem = OreDefinitions[row].TheDescriptor) {
            CraftingGemDescriptors.Add(haloGem);
        } else {
            // A faulty row stays in the table, so the indices of the others hold. If row 1 of
            // three lacks its descriptor, the log names [1] and lookups still use rows 0 and 2.
            Engine::Log::Error("{}: OreDefinitions: [{}]: lacks TheDescriptor, and is left out", Name(), row);
        }
    }

    // The unique pointer owns the list and `FullCampaignList` is only a view of it. Running this
    // again frees the previous list, so pointers to it must not be kept across calls.
    ownedFullCampaignList = std::make_unique<CampaignList>();
    FullCampaignList = ownedFullCampaignList.get();
    // Needs `MainCampaignList` to be set. The copy lets a later download replace the full list
    // while the main one stays as it was.
    FullCampaignList->DeepCopy(*MainCampaignList);
    FullCampaignList->Initialize();
}

void MetagameDescription::OnMainSagaDlcLoaded(const CampaignList* downloaded)
{
    // Only the first download takes effect, because the flag blocks later ones. The last test
    // avoids copying the list onto itself.
    if (FullCampaignList->IsDlcCampaignListUpdated || !downloaded || downloaded == FullCampaignList) {
        return;
    }
    // The lambda captures by reference, `downloaded` included, so it has to run before this method
    // returns.
    ServerSideTunablesManager::Instance().ExchangeContent([&] {
        FullCampaignList->DeepCopy(*downloaded);
        // Set after the copy, so nothing the copy writes can undo it.
        FullCampaignList->IsDlcCampaignListUpdated = true;
        FullCampaignList->Initialize();
    });
}

MetagameDescription::HaloGemRarity MetagameDescription::ToRarity(const Descriptor* descriptor) const
{
    // A null or unknown descriptor logs an error and counts as `COMMON`, so the return value alone
    // does not tell a caller that the lookup failed.
    if (const OreEntry* ore = FindOre(descriptor)) {
        return ore->TheRarity;
    }
    Engine::Log::Error("Checking for rarity of undefined halo gem");
    return HaloGemRarity::COMMON;
}

const Model::ISpawnablePiece* MetagameDescription::ToPiece(const Descriptor* descriptor) const
{
    const OreEntry* ore = FindOre(descriptor);
    return ore ? ore->ThePrefab : nullptr;
}

const Model::ISpawnablePiece* MetagameDescription::ToPiece(const IInventoryItem* item) const
{
    const OreEntry* ore = FindOre(item);
    return ore ? ore->ThePrefab : nullptr;
}

InventoryItem* MetagameDescription::ToInventory(const Descriptor* descriptor) const
{
    const OreEntry* ore = FindOre(descriptor);
    return ore ? ore->TheItem : nullptr;
}

IUnlockableItem* MetagameDescription::ToUnlockable(const Descriptor* descriptor) const
{
    // Null has two meanings here: no item was found, since casting null gives null, or the item is
    // not unlockable.
    return dynamic_cast<IUnlockableItem*>(ToInventory(descriptor));
}

Descriptor* MetagameDescription::ToDescriptor(const Model::ISpawnablePiece* piece) const
{
    // Compares prefabs by address, so the row must refer to the very object that `Prefab()`
    // returns. A null piece matches no row.
    const OreEntry* ore = FirstOre(
        OreDefinitions, [piece](const OreEntry& entry) { return piece && entry.ThePrefab == &piece->Prefab(); });
    return ore ? ore->TheDescriptor : nullptr;
}

Descriptor* MetagameDescription::ToDescriptor(const IInventoryItem* item) const
{
    const OreEntry* ore = FindOre(item);
    return ore ? ore->TheDescriptor : nullptr;
}

const OreEntry* MetagameDescription::FindOre(const Descriptor* descriptor) const
{
    // Uses `Equals` and not the address, so a distinct but equal descriptor finds the row. Null
    // finds none.
    return FirstOre(OreDefinitions,
                    [descriptor](const OreEntry& ore) { return descriptor && descriptor->Equals(ore.TheDescriptor); });
}

const OreEntry* MetagameDescription::FindOre(const IInventoryItem* item) const
{
    // Compares keys, so two objects with the same key count as one item. Rows without an item are
    // passed over, which keeps `Key()` from being called on null.
    return FirstOre(OreDefinitions,
                    [item](const OreEntry& ore) { return item && ore.TheItem && ore.TheItem->Key() == item->Key(); });
}

} // namespace Tessarine
