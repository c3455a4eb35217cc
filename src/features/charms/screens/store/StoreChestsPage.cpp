/*
 * Fills the store page with one chest cell per entry of StoreItems. Initialize settles whether
 * chests are unlocked, and Refresh relies on that result, so it must run first. Refresh destroys
 * the old cells and, for each slot, takes the offer string kept by StoreChestManager or makes a
 * new one, then builds a cell from it. Within a day the same chests therefore come back each time
 * the page is refreshed.
 */
#include "features/charms/screens/store/StoreChestsPage.h"

#include "engine/core/WhileAlive.h"
#include "engine/util/Text.h"
#include "features/charms/CharmColor.h"
#include "features/charms/chests/StoreChestManager.h"
#include "features/charms/screens/store/StoreChestCell.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "store/OfferDescription.h"

namespace Tessarine {

namespace {

constexpr std::string_view OFFER_PREFIX = "chest_";

// The prefix alone isn't enough: the string must also resolve to an offer, or the cell would have
// nothing to sell.
bool NamesAChest(const std::string& offerString)
{
    return offerString.starts_with(OFFER_PREFIX) && StoreItem::FromString(offerString).offer;
}

} // namespace

void StoreChestsPage::Describe(Engine::Fields<StoreChestsPage>& fields)
{
    fields.Add("CellGrid", &StoreChestsPage::CellGrid);
    fields.Add("StoreCellPrefab", &StoreChestsPage::StoreCellPrefab);
    fields.Add("StoreItems", &StoreChestsPage::StoreItems);
    fields.Add("Timer", &StoreChestsPage::Timer);
    fields.Add("storeChestLocked", &StoreChestsPage::storeChestLocked);
    fields.Add("ChestUnlockLevel", &StoreChestsPage::ChestUnlockLevel);
}

void StoreChestsPage::Initialize()
{
    const Meta::IMetagame& metagame = Metagame();
    Meta::IPlayerInventory& inventory = Inventory();
    if (metagame.GetHighestLevelCompleted(metagame.MainCampaign()) >= ChestUnlockLevel) {
        inventory.Unlock(ConstellationUnlockables::StoreChestUnlockable());
    }
    // Read back after the possible unlock above, so reaching the level counts at once. An unlock
    // that is already in the inventory counts even below ChestUnlockLevel.
    unlockChests = inventory.IsUnlocked(ConstellationUnlockables::StoreChestUnlockable());
}

void StoreChestsPage::Refresh(const std::string& sourceForMetrics)
{
    for (const ObjectHandle& cell : std::exchange(allStoreItems, {})) {
        Destroy(cell);
    }
    storeChestLocked->SetActive(!unlockChests);
    Timer->SetActive(unlockChests);
    CellGrid->SetActive(unlockChests);
    // A locked page stops before the day is marked, so it doesn't use up the day's refresh.
    if (!unlockChests) {
        return;
    }

    StoreChestManager& manager = *StoreChestManager::Instance();
    const bool refreshed = manager.HasStoreRefreshedToday();
    for (int slot = 0; slot < std::ssize(StoreItems); ++slot) {
        // On a day already refreshed, a slot whose stored string no longer names an offer is
        // rebuilt alone, and the others keep theirs.
        const bool isKept = refreshed && NamesAChest(manager.GetOfferString(slot));
        const std::string offerString = isKept ? manager.GetOfferString(slot) : BuildChestFromScratch(slot);
        AddCell(slot, StoreItem::FromString(offerString), sourceForMetrics);
    }
    if (!refreshed) {
        // Marked only after the loop, when every slot has its new string.
        manager.SetStoreChestRefreshDay();
    }
}

void StoreChestsPage::AddCell(int slot, const StoreItem& item, const std::string& sourceForMetrics)
{
    const auto cell = StoreCell::Create(StoreCellPrefab, item, false,
                                        Engine::WhileAlive(this, &StoreChestsPage::OnConfirmation), sourceForMetrics);
    cell.As<StoreChestCell>()->chestNumber = slot;
    cell->Owner().SetParent(CellGrid, Engine::Keep::Local);
    allStoreItems.emplace_back(cell->Owner());
}

std::string StoreChestsPage::BuildChestFromScratch(int slot)
{
    const std::string color = Engine::Text::ToLower(CharmColorList::Instance()->GetRandomCharmColor()->Name());
    const std::string stem = fmt::format("{}{}_{}_", OFFER_PREFIX, color, slot);
    const std::string variant =
        ServerSideTunablesManager::Instance().GetStringProperty(fmt::format("chestStoreItem[{}]", slot), "base");
    // For slot 2, the colour blue and a tunable of "sale", this gives "chest_blue_2_sale" if that
    // names an offer, and "chest_blue_2_base" if not. A wrong tunable thus falls back to the base
    // chest.
    std::string offerString = stem + (NamesAChest(stem + variant) ? variant : "base");
    StoreChestManager::Instance()->SetOfferString(slot, offerString);
    return offerString;
}

} // namespace Tessarine
