/*
 * Gathers the crafts still active in the last, sent or server record, works out how often the
 * merged inventory has paid for each, and adds or takes back the difference. A side has paid for a
 * craft if it has collected it since the last agreed record. The merged profile must be settled
 * before this runs, because a craft that only it marks as collected is still owed.
 */
#include "profile/player/CraftSettlement.h"

#include "content/items/InventoryItem.h"
#include "features/crafting/Recipes.h"
#include "profile/cloud/VarnokStorage.h"

namespace Tessarine::Meta {

using Persistence::InventoryMergeType;
using Persistence::VarnokStorage;

namespace {

Engine::OrderedMap<std::int64_t, std::string> RecipesByCraft(const ProfileMerge& profile)
{
    Engine::OrderedMap<std::int64_t, std::string> recipes;
    for (const PlayerProfileData* record : {&profile.last, &profile.sent, &profile.server}) {
        for (const auto& [slot, craft] : record->ActiveCrafts) {
            recipes[craft.Identity()] = craft.RecipeKey;
        }
    }
    return recipes;
}

/// A negative number takes results back, as far as the player still has them.
void Pay(const RecipeDescription& recipe, int times, InventoryData& inventory)
{
    const InventoryItem& item = *recipe.Output;
    const int quantity = inventory.InventoryMap.ValueOr(item.Key(), item.InitialQuantity());
    // With 3 in stock, times at -1 and an output of 5, the stock ends at 0, not -2.
    inventory.InventoryMap[item.Key()] = std::max(0, quantity + times * recipe.OutputQuantity);
}

} // namespace

void SettleCrafts(const ProfileMerge& profile, InventoryData& inventory)
{
    // The larger of two quantities holds one payment at most.
    const bool addsUp = VarnokStorage::inventoryMergeType.Current() == InventoryMergeType::ApplyLocalDelta;
    for (const auto& [craft, recipeKey] : RecipesByCraft(profile)) {
        const auto hasPaid = [&, id = craft](const PlayerProfileData& record) {
            return record.WasCollected(id) && !profile.last.WasCollected(id);
        };
        const bool isPaid = hasPaid(profile.sent) || hasPaid(profile.server);
        const bool isPaidTwice = addsUp && hasPaid(profile.sent) && hasPaid(profile.server);
        const int due = isPaid || hasPaid(profile.merged) ? 1 : 0;
        const int paid = isPaidTwice ? 2 : isPaid;
        // The difference is -1 when both sides have paid and the quantities were added up, and 1
        // when only the merged profile has the craft as collected. A key with no recipe is
        // skipped.
        if (const RecipeDescription* recipe = Recipes::FromKey(recipeKey); recipe && due != paid) {
            Pay(*recipe, due - paid, inventory);
        }
    }
}

} // namespace Tessarine::Meta
