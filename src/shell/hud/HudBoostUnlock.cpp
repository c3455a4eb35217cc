/*
 * Keeps a count of boost unlock dialogs, which is above zero from the announcement of a dialog
 * until it closes. Showing one stores its recipe, loads the template if the Hud does not hold it
 * yet and then puts the dialog up. A dialog that nobody announced is counted at the moment of
 * display.
 */
#include "shell/hud/Hud.h"

#include "content/bundles/AssetBundleManager.h"
#include "features/crafting/screens/card/PowerFormula.h"
#include "level/boosts/SingleBoostUnlockDialog.h"
#include "ui/dialogs/DialogManager.h"

// The dialog that presents a boost which a tutorial has unlocked.

namespace Tessarine {

void Hud::InitializeSingleBoostDisplay()
{
    // The flag makes repeated announcements count once: two calls before the display raise the
    // count from 0 to 1, not to 2.
    if (!std::exchange(hasBoostDisplayBeenInitialized, true)) {
        ++singleBoostUnlockDialogCount;
    }
}

void Hud::ShowSingleBoostUnlockDialog(const RecipeDescription* recipe)
{
    singleBoostRecipeToShow = recipe;
    if (SingleBoostUnlockDialogPrefab) {
        DisplaySingleBoostUnlockDialog();
    } else {
        Bundles::AssetBundleManager::Instance()->LoadAsset<Engine::SceneObject>(
            SingleBoostUnlockConceptID, {this, &Hud::OnSingleBoostUnlockDialogLoaded});
    }
}

void Hud::OnSingleBoostUnlockDialogLoaded(const std::string& /*conceptID*/, ObjectHandle prefab)
{
    SingleBoostUnlockDialogPrefab = prefab;
    DisplaySingleBoostUnlockDialog();
}

void Hud::DisplaySingleBoostUnlockDialog()
{
    InitializeSingleBoostDisplay();
    // Cleared as soon as this dialog is counted, so that the next unlock is counted anew even
    // while this one is still open.
    hasBoostDisplayBeenInitialized = false;
    if (!SingleBoostUnlockDialogPrefab) {
        // The map must not wait for a dialog that will never close.
        --singleBoostUnlockDialogCount;
        return;
    }
    const auto dialog = DialogManager::Instance()->ShowDialog<SingleBoostUnlockDialog>(SingleBoostUnlockDialogPrefab);
    dialog->closed.Add(this, [this](SingleBoostUnlockDialog&) { --singleBoostUnlockDialogCount; });
    dialog->Owner().FindInChildren<PowerFormula>()->SetRecipe(*std::exchange(singleBoostRecipeToShow, nullptr), false,
                                                              true);
}

} // namespace Tessarine
