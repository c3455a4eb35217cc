/*
 * Grants things to the player's inventory from entries of the cheat menu, and groups those entries
 * into pages. A switched cheat stores its state, grants, tells its listeners and may then load the
 * map again. A page answers for its visibility by asking its entries, down through nested pages.
 * Both kinds make their own control from a prefab of the dialog.
 */
#include "devtools/cheats/CheatItems.h"

#include "app/App.h"
#include "app/flow/ISceneNavigator.h"
#include "content/items/InventoryItem.h"
#include "devtools/cheats/CheatDialog.h"
#include "devtools/cheats/CheatDialogItems.h"
#include "engine/core/Log.h"
#include "engine/reflect/Fields.h"
#include "features/crafting/RecipeDescription.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/files/FileTransaction.h"

namespace Tessarine::Cheats {
namespace {

bool IsUpper(char letter)
{
    return letter >= 'A' && letter <= 'Z';
}

} // namespace

void CheatItem::InventoryAddItem::Describe(Engine::Fields<InventoryAddItem>& fields)
{
    fields.Add("Item", &InventoryAddItem::Item);
    fields.Add("Quantity", &InventoryAddItem::Quantity);
}

void CheatItem::Describe(Engine::Fields<CheatItem>& fields)
{
    fields.Add("Key", &CheatItem::Key);
    fields.Add("Description", &CheatItem::Description);
    fields.Add("IsCheckbox", &CheatItem::IsCheckbox);
    fields.Add("InitialState", &CheatItem::InitialState);
    fields.Add("ExcludeIfMap", &CheatItem::ExcludeIfMap);
    fields.Add("ExcludeIfBoard", &CheatItem::ExcludeIfBoard);
    fields.Add("ReloadMap", &CheatItem::ReloadMap);
    fields.Add("ItemsToUnlock", &CheatItem::ItemsToUnlock);
    fields.Add("RecipesToUnlock", &CheatItem::RecipesToUnlock);
    fields.Add("InventoryAddQuantities", &CheatItem::InventoryAddQuantities);
    fields.Add("CurrentState", &CheatItem::CurrentState);
}

Engine::Handle<Engine::SceneObject> CheatItem::CreateButtonInstanceFor(CheatDialog& dialog)
{
    return IsCheckbox ? CheatDialogCheckbox::Create(dialog.CheckboxPrefab, *this, dialog)
                      : CheatDialogCheatButton::Create(dialog.CheatButtonPrefab, *this, dialog);
}

// The order matters: listeners run once the state and the grants are in place, and the map loads
// last. The old state is not compared, so setting the same state twice grants twice.
void CheatItem::SetState(bool state)
{
    CurrentState = state;
    Grant();
    OnStateChange(CurrentState);
    if (ReloadMap && App::Instance().IsInitialized() && App::SceneNavigator().IsOnMap()) {
        App::SceneNavigator().GoToMap();
    }
}

void CheatItem::Grant() const
{
    // Lives until the method returns, and so spans the three loops below.
    const Persistence::FileTransaction together;
    Meta::IPlayerInventory& inventory = Inventory();
    for (const InventoryItem* item : ItemsToUnlock) {
        // The cast gives null for a null entry too, so an empty slot ends in the warning and the
        // loop goes on.
        if (const auto* unlockable = dynamic_cast<const IUnlockableItem*>(item)) {
            inventory.Unlock(unlockable);
        } else {
            Engine::Log::Warning("Cheatset has an invalid unlockable item: {}", item ? item->Name() : "<null>");
        }
    }
    for (const RecipeDescription* recipe : RecipesToUnlock) {
        inventory.Unlock(recipe);
    }
    for (const InventoryAddItem& entry : InventoryAddQuantities) {
        inventory.AddInventory(entry.Item, entry.Quantity);
    }
}

std::string CheatItemContainer::PrettifyName(std::string_view name)
{
    std::string pretty;
    for (const char letter : name) {
        // A space goes between a capital and a preceding character that is not one: "AddFUELevel"
        // becomes "Add FUELevel", as U, E and L each follow a capital.
        if (IsUpper(letter) && !pretty.empty() && !IsUpper(pretty.back())) {
            pretty += ' ';
        }
        pretty += letter;
    }
    return pretty;
}

Engine::Handle<Engine::SceneObject> CheatItemContainer::CreateButtonInstanceFor(CheatDialog& dialog)
{
    // The page must already be owned by a shared_ptr, or shared_from_this throws.
    return CheatDialogNavigationButton::Create(dialog.NavigationButtonPrefab, shared_from_this(), dialog);
}

bool CheatItemContainer::ExcludeCheatIfMap() const
{
    // Also true for a page without entries, since all_of holds for an empty range.
    return std::ranges::all_of(cheatItems, &ICheatItem::ExcludeCheatIfMap);
}

bool CheatItemContainer::ExcludeCheatIfBoard() const
{
    return std::ranges::all_of(cheatItems, &ICheatItem::ExcludeCheatIfBoard);
}

void CheatItemContainer::AddCheatContainer(const Pointer& container)
{
    // The map serves lookup and searches, the list display and visibility. A second page with the
    // same key would replace the first in the map but stay beside it in the list, so look the name
    // up first.
    cheatContainerMap[container->CheatKey()] = container;
    AddCheat(container);
}

} // namespace Tessarine::Cheats
