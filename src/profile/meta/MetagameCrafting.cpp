/*
 * Keeps the crafting labs and the profile in step, and prices crafts by ingredients and by time.
 * Events from a lab are written to the profile as they happen; in the other direction, LoadLabs
 * brings the labs into line with the saved crafts, at construction and again after network data
 * arrives. Costs for time come from tables in the metagame description, interpolated for one and
 * stepwise for keys. The remaining methods connect ingredient drops to the board or pass
 * conversions on to the description.
 */
#include "profile/meta/Metagame.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "app/platform/TimeOfDayClock.h"
#include "board/model/ModelBoard.h"
#include "board/view/ViewBoard.h"
#include "content/maps/Counters.h"
#include "content/meta/MetagameDescription.h"
#include "engine/util/Numbers.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/crafting/CraftingEvents.h"
#include "features/crafting/CraftingLaboratory.h"
#include "features/crafting/Recipes.h"
#include "level/boosts/Boosts.h"
#include "profile/save/SaveTogether.h"

namespace Tessarine::Meta {

using TimeCostRow = MetagameDescription::TimeCostRow;

namespace {

// A negative time counts as zero, and fractions are rounded, so 59.6 seconds become 60.
int WholeSecondsOf(Engine::TimeSpan time)
{
    return std::max(0, Engine::Numbers::RoundToInt(static_cast<float>(time.TotalSeconds())));
}

/// The last row that is not beyond `seconds`, or else the first.
std::size_t RowFor(const std::vector<TimeCostRow>& table, int seconds)
{
    // The table must have at least one row: with none, this wraps to a huge index and at() throws.
    // Rows are expected in ascending order of seconds, as the search walks back from the end.
    std::size_t row = table.size() - 1;
    while (row > 0 && table.at(row).seconds > seconds) {
        --row;
    }
    return row;
}

// Compares in the form the profile stores, Unix time and recipe key. IsBusy comes first because an
// idle lab may have no recipe to ask. The duration is not compared, so a difference in that alone
// does not count.
bool Holds(const Crafting::ICraftLab& lab, const CraftData& craft)
{
    return lab.IsBusy() && lab.CurrentRecipe()->Key() == craft.RecipeKey && lab.IsComplete() == craft.Complete &&
           Platform::TimeOfDayClock::ToUnixTime(lab.TimeStarted()) == craft.Start;
}

} // namespace

Crafting::ICraftLabs* Metagame::CraftingLabs() const
{
    return craftingLabs.get();
}

void Metagame::SetupCrafting()
{
    craftingLabs->OnCraftStarted.Add(this, &Metagame::HandleOnCraftStarted);
    craftingLabs->OnCraftFinished.Add(this, &Metagame::HandleOnCraftCompleted);
    craftingLabs->OnCraftRedeemed.Add(this, &Metagame::HandleOnCraftRedeemed);
    craftingLabs->OnCraftStartTimeChanged.Add(this, &Metagame::HandleOnCraftStartTimeChanged);
    // The result is ignored here: CraftingLabsReloaded is sent only when FollowCraftsFromCloud
    // finds a change.
    LoadLabs();
}

bool Metagame::LoadLabs()
{
    bool hasChanged = false;
    for (Crafting::ICraftLab& lab : craftingLabs->Labs()) {
        const CraftData* saved = profile.GetActiveCrafts().TryGet(std::to_string(lab.Slot()));
        // Null both when the slot has no saved craft and when its key yields no recipe. Either way
        // a busy lab is emptied below and an idle one is left alone.
        const RecipeDescription* recipe = saved ? Recipes::FromKey(saved->RecipeKey) : nullptr;
        if (!recipe && lab.IsBusy()) {
            lab.Load(nullptr, {}, {}, false);
            hasChanged = true;
        } else if (recipe && !Holds(lab, *saved)) {
            lab.Load(recipe, Platform::TimeOfDayClock::FromUnixTime(saved->Start),
                     Engine::TimeSpan(saved->DurationTicks), saved->Complete);
            hasChanged = true;
        }
    }
    return hasChanged;
}

void Metagame::FollowCraftsFromCloud()
{
    if (LoadLabs()) {
        App::EventManager().SendEvent<Events::CraftingLabsReloaded>();
    }
}

void Metagame::HandleOnCraftStarted(Crafting::ICraftLab& lab, const RecipeDescription* recipe)
{
    // Slot, start, recipe key and duration are what LoadLabs later needs to restore this craft.
    profile.BeginCraft(lab.Slot(), lab.TimeStarted(), recipe->Key(), lab.TimeTotal());
}

void Metagame::HandleOnCraftStartTimeChanged(Crafting::ICraftLab& lab, const RecipeDescription*)
{
    profile.ChangeCraftStartTime(lab.Slot(), lab.TimeStarted());
}

void Metagame::HandleOnCraftCompleted(Crafting::ICraftLab& lab, const RecipeDescription*)
{
    profile.CompleteCraft(lab.Slot());
}

void Metagame::HandleOnCraftRedeemed(Crafting::ICraftLab& lab, const RecipeDescription* recipe)
{
    // The output and the end of the craft belong in one save. Were the output kept but the craft
    // still on record, LoadLabs would put it back in its lab, ready to be redeemed again.
    Persistence::SaveTogether([&] {
        PlayerInventory().AddInventory(recipe->Output, recipe->OutputQuantity);
        profile.EndCraft(lab.Slot());

        IPlayerCounters& counters = profile.GetCounters();
        // Counts the craft once, whatever it yields, while the two counters below go up by the
        // quantity: a recipe for 3 hammers adds 3 there.
        counters.Increment(Counters::CraftedItems());
        if (recipe->Output == Boosts::Hammer()) {
            counters.Increment(Counters::CraftedHammers(), recipe->OutputQuantity);
        } else if (recipe->Output == Boosts::Scrambler()) {
            counters.Increment(Counters::CraftedScrambles(), recipe->OutputQuantity);
        }
    });
}

Metagame::Ingredients Metagame::RequiredIngredients(const RecipeDescription& recipe) const
{
    Ingredients required;
    for (const Descriptor* input : recipe.Inputs) {
        // An ingredient needed several times is listed several times, so three equal inputs add up
        // to 3. Inputs without an inventory item are left out and thus never block a craft.
        if (const InventoryItem* item = ToInventory(input)) {
            ++required[item];
        }
    }
    return required;
}

Metagame::Ingredients Metagame::MissingCraftIngredients(const RecipeDescription& recipe) const
{
    Ingredients missing;
    for (const auto& [item, needed] : RequiredIngredients(recipe)) {
        if (!PlayerInventory().CanSpendInventory(item, needed)) {
            // Holds the shortfall, not the total: needing 5 and having 2 gives 3.
            missing[item] = needed - PlayerInventory().QuantityInInventory(item);
        }
    }
    return missing;
}

Engine::TimeSpan Metagame::CurrentTimeToCraft(const RecipeDescription& recipe) const
{
    return recipe.GetTimeToCraft();
}

std::string Metagame::CurrentTimeToCraftString(const RecipeDescription& recipe) const
{
    return recipe.FormattedTimeString();
}

int Metagame::GetCostForTime(Engine::TimeSpan time) const
{
    const std::vector<TimeCostRow>& table = description.TimeCostTable;
    const int seconds = WholeSecondsOf(time);
    const std::size_t row = RowFor(table, seconds);
    const TimeCostRow lower = table.at(row);
    // Past the end of the table a row of twice the last one is made up, which continues in
    // proportion: after a last row of 120 seconds for 16, 180 seconds cost 24.
    const TimeCostRow upper = row + 1 < table.size() ? table[row + 1] : TimeCostRow{lower.seconds * 2, lower.cost * 2};

    // Linear between the two rows: with 60 seconds for 10 and 120 for 16, 90 seconds give 30 * 6 /
    // 60 + 10 = 13. Below the first row the rise is negative, so 30 seconds give 7. Neighbouring
    // rows must differ in seconds, or the division below has a zero divisor.
    const float rise = static_cast<float>(seconds - lower.seconds) * static_cast<float>(upper.cost - lower.cost);
    return Engine::Numbers::RoundToInt(rise / static_cast<float>(upper.seconds - lower.seconds) +
                                       static_cast<float>(lower.cost));
}

int Metagame::GetKeyCostForTime(Engine::TimeSpan time) const
{
    const std::vector<TimeCostRow>& table = description.TimeCostTableForKeys;
    // No interpolation: with rows at 60 and 3600 seconds, 600 seconds cost what the first row
    // says, and so does anything shorter than 60.
    return table.at(RowFor(table, WholeSecondsOf(time))).cost;
}

Metagame::SpawnablePiece Metagame::ToPiece(const Descriptor* descriptor) const
{
    return description.ToPiece(descriptor);
}

Metagame::SpawnablePiece Metagame::ToPiece(const IInventoryItem* item) const
{
    return description.ToPiece(item);
}

InventoryItem* Metagame::ToInventory(const Descriptor* descriptor) const
{
    return description.ToInventory(descriptor);
}

Descriptor* Metagame::ToDescriptor(SpawnablePiece piece) const
{
    return description.ToDescriptor(piece);
}

Descriptor* Metagame::ToDescriptor(const IInventoryItem* item) const
{
    return description.ToDescriptor(item);
}

bool Metagame::ShouldShowCraftingUI() const
{
    return PlayerInventory().IsUnlocked(ConstellationUnlockables::CraftingUnlock());
}

bool Metagame::ShouldShowConstellationsUI() const
{
    return PlayerInventory().IsUnlocked(ConstellationUnlockables::ConstellationsFeatureUnlock());
}

void Metagame::HandleOnGameplayConnect(View::ViewBoard& board)
{
    // Without a level there is nothing to base the drops on, so they stay unconnected.
    if (const LevelDescription* level = gameState.Level()) {
        ingredientDrops.Connect(board.Model(), board.SpawnSequencerUsed, *level);
    }
}

void Metagame::HandleOnGameplayDisconnect(View::ViewBoard& /*board*/)
{
    // Called even if connecting was skipped for want of a level.
    ingredientDrops.Disconnect();
}

} // namespace Tessarine::Meta
