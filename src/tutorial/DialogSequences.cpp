#include "tutorial/DialogSequences.h"

#include "app/App.h"
#include "app/IPlayer.h"
#include "profile/IPlayerProfile.h"

#include <algorithm>

namespace Tessarine {

bool DialogSequenceList::IsAnyDialogSequencePartiallyComplete()
{
    const DialogSequenceList* list = DialogSequences::All();
    const Meta::IPlayerInventory& inventory = App::LocalPlayer().Profile().GetInventory();
    return list && std::ranges::any_of(list->Items(), [&](const DialogSequence* sequence) {
               return inventory.IsUnlocked(sequence) && !inventory.IsCompleted(sequence);
           });
}

} // namespace Tessarine
