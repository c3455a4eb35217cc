/*
 * Shows the player a dialog about the craft in the focused lab and keeps its text and buttons in
 * step with that craft. Create opens the dialog and hands it the panel; the first run binds the
 * hurry button to the lab's recipe and subscribes to the lab's events. A finished craft swaps
 * hurrying for collecting, while a hurried or redeemed one closes the dialog. Clicks go on to the
 * panel.
 */
#include "features/crafting/screens/panel/FailedDeeplinkDialog.h"

#include "app/localization/ILocalizer.h"
#include "engine/ui/Label.h"
#include "features/crafting/screens/panel/SelectARecipe.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine::Ui {

void FailedDeeplinkDialog::Describe(Engine::Fields<FailedDeeplinkDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("descriptionText", &FailedDeeplinkDialog::descriptionText);
    fields.Add("hurryButton", &FailedDeeplinkDialog::hurryButton);
    fields.Add("collectButton", &FailedDeeplinkDialog::collectButton);
    fields.Method("OnHurryClicked", &FailedDeeplinkDialog::OnHurryClicked);
    fields.Method("OnCollectClicked", &FailedDeeplinkDialog::OnCollectClicked);
}

Engine::Handle<FailedDeeplinkDialog> FailedDeeplinkDialog::Create(Engine::Handle<Engine::SceneObject> prefab,
                                                                  SelectARecipe& panel)
{
    const auto dialog = DialogManager::Instance()->ShowDialog<FailedDeeplinkDialog>(prefab);
    // Both click handlers call through the owner without a test, so it has to be set before a
    // button can be pressed.
    dialog->owner = panel;
    return dialog;
}

void FailedDeeplinkDialog::OnFirstRun()
{
    const Crafting::ICraftLab* lab = Crafting::FocusedLab();
    hurryButton->SetButtonData(lab->CurrentRecipe(), lab);
    listening.To<Events::CraftingFinished>([this] { UpdateTextAndButton(); });
    listening.To<Events::CraftingHurried>([this] { Close(); });
    listening.To<Events::CraftingRedeemed>([this] { Close(); });
    UpdateTextAndButton();
}

void FailedDeeplinkDialog::UpdateTextAndButton()
{
    // A finished event can still arrive once closing has begun; the text and buttons then stay as
    // they were.
    if (IsClosing()) {
        return;
    }
    const bool isComplete = Crafting::IsComplete(Crafting::FocusedLab());
    // Exactly one button is active: a running craft shows hurry and hides collect, a complete one
    // the reverse.
    hurryButton->Owner().SetActive(!isComplete);
    collectButton->SetActive(isComplete);
    App::Localizer().UpdateTextWithLocalizedString(*descriptionText, isComplete
                                                                         ? "FailedDeeplinkDialogCollectDescription"
                                                                         : "FailedDeeplinkDialogHurryDescription");
}

void FailedDeeplinkDialog::OnHurryClicked()
{
    owner->OnHurryClicked();
}

void FailedDeeplinkDialog::OnCollectClicked()
{
    owner->OnCollectClicked();
}

} // namespace Tessarine::Ui
