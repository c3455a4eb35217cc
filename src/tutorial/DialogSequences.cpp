/*
 * Tells whether some listed tutorial is unlocked but not yet completed in the player's inventory.
 */
#include "tutorial/DialogSequences.h"

#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"

#include <algorithm>

namespace Tessarine {

bool DialogSequenceList::IsAnyDialogSequencePartiallyComplete()
{
    const DialogSequenceList* list = DialogSequences::All();
    const Meta::IPlayerInventory& inventory = Inventory();
    // A null list gives false before any item is read, and so does an empty one.
    return list && std::ranges::any_of(list->Items(), [&](const DialogSequence* sequence) {
               return inventory.IsUnlocked(sequence) && !inventory.IsCompleted(sequence);
           });
}

} // namespace Tessarine
