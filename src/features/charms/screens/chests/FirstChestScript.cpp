/*
 * Runs when the first chest's lesson begins and makes sure that its player can open the chest. The
 * chest record decides: with the first chest still held a key is added if needed, otherwise this
 * lesson is skipped to its end.
 */
#include "features/charms/screens/chests/FirstChestScript.h"

#include "content/items/InventoryItem.h"
#include "features/charms/chests/SpawnedTreasureChestTrackedData.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "tutorial/DialogSequence.h"

namespace Tessarine {

void FirstChestScript::Describe(Engine::Fields<FirstChestScript>& fields)
{
    fields.Base<DialogSequenceController>();
    fields.Add("key", &FirstChestScript::key);
    fields.Add("lessonWithoutChest", &FirstChestScript::lessonWithoutChest);
}

void FirstChestScript::Begin()
{
    const auto& record = SpawnedTreasureChestTrackedData::Instance();
    if (!record.DoesPlayerHaveExistingChest() || !record.GetTreasureChest().fueChest) {
        if (lessonWithoutChest->IsDue()) {
            lessonWithoutChest->Begin("Map");
        }
        dialogSequence->FastAdvance(dialogSequence->ElementCount());
        return;
    }
    Meta::IPlayerInventory& inventory = Inventory();
    const bool isFirstRun = dialogSequence->HighestCompletedIndex() < 0;
    // A first run adds a key even to a player who has some, so 2 become 3; a later run leaves 2
    // alone and turns 0 into 1.
    if (isFirstRun || inventory.QuantityInInventory(key) == 0) {
        inventory.AddInventory(key, 1);
    }
}

} // namespace Tessarine
