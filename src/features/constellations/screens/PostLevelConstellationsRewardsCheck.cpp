/*
 * Goes through the constellations after a level and makes up for unlocks that a completed one
 * still lacks. Whether something is owed is read from the inventory, so no record of earlier
 * grants is kept here. The routine grants first, then shows the dialog and waits for it before it
 * looks at the next constellation.
 */
#include "features/constellations/screens/PostLevelConstellationsRewardsCheck.h"

#include "content/items/ItemInterfaces.h"
#include "engine/core/WhileAlive.h"
#include "features/constellations/Constellations.h"
#include "features/constellations/ConstellationsController.h"
#include "features/constellations/screens/dialogs/ConstellationCompleteDialog.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {

using RewardsCheck = PostLevelConstellationsRewardsCheck;

ConstellationsController& RewardsCheck::GetConstellationsController()
{
    return LocalConstellations();
}

bool RewardsCheck::PlayerHasCompletedConstellation(ConstellationsController& controller, int position)
{
    // The index moves on only from a complete constellation, so those before it are complete. It
    // never passes the last: of four, position 3 is not below index 3 and needs the second test.
    return position < controller.state().constellationIndex() || controller.areConstellationsComplete();
}

bool RewardsCheck::PlayerHasRewardForConstellation(const ConstellationDescription& description)
{
    // Assets that cannot be unlocked count as owned, and so does an empty list, so neither leads
    // to a dialog.
    return std::ranges::all_of(description.UnlockableItems, [](const Engine::Asset* item) {
        const auto* unlockable = dynamic_cast<const IUnlockableItem*>(item);
        return !unlockable || Inventory().IsUnlocked(unlockable);
    });
}

void RewardsCheck::AwardConstellationReward(int position)
{
    ConstellationsController::GrantConstellationUnlocks(position);
    ConstellationsController::CountAsCompleted(position);
}

Engine::Routine RewardsCheck::RunStateCoroutine()
{
    // A copy, which stays valid while the routine is suspended at a dialog.
    const std::vector<ConstellationDescription*> constellations = Constellations::All()->Items();
    for (int position = 0; position < std::ssize(constellations); ++position) {
        const ConstellationDescription* description = constellations[static_cast<std::size_t>(position)];
        // The controller is asked for on each pass, since a cloud save may replace it while a
        // dialog is open.
        if (PlayerHasCompletedConstellation(GetConstellationsController(), position) &&
            !PlayerHasRewardForConstellation(*description)) {
            // Comes before the dialog, so that the reward does not depend on the player closing
            // it.
            AwardConstellationReward(position);
            co_await ShowRewardDialog(description);
        }
    }
}

Engine::Routine RewardsCheck::ShowRewardDialog(const ConstellationDescription* description)
{
    // Without this, the acceptance of an earlier dialog would end the wait for the next one at
    // once.
    playerHasAcceptedReward = false;
    const auto dialog =
        DialogManager::Instance()->ShowDialog<Ui::ConstellationCompleteDialog>(description->CompleteDialogPrefab);
    dialog->Initialize(*description, Engine::WhileAlive(this, &RewardsCheck::OnRewardDialogClosed));
    // Also ends when the dialog disappears without reporting that it was dismissed.
    co_await Engine::Until([&] { return playerHasAcceptedReward || !dialog; });
}

} // namespace Tessarine
