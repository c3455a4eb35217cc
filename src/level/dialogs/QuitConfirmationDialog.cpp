/*
 * Asks before the level is left and shows the cost. The first run picks the button by whether a
 * life is at stake, and the text by whether a loss resets the campaign. A confirmed quit is only
 * noted at the press; OnDestroy carries it out.
 */
#include "level/dialogs/QuitConfirmationDialog.h"

#include "app/localization/LocalText.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "level/LevelExit.h"
#include "store/lives/Lives.h"

namespace Tessarine {

void QuitConfirmationDialog::Describe(Engine::Fields<QuitConfirmationDialog>& fields)
{
    using Self = QuitConfirmationDialog;
    fields.Base<Dialog>();
    fields.Add("descriptionText", &Self::descriptionText);
    fields.Add("lossAversionText", &Self::lossAversionText);
    fields.Add("buttonWithHeart", &Self::buttonWithHeart);
    fields.Add("buttonNoHeart", &Self::buttonNoHeart);
    fields.Method("OnQuitClick", &Self::OnQuitClick);
    fields.Method("OnCancelClick", &Self::OnCancelClick);
}

void QuitConfirmationDialog::OnFirstRun()
{
    const bool isFree = !Lives::IsOneAtStake();
    buttonWithHeart->SetActive(!isFree);
    buttonNoHeart->SetActive(isFree);
    descriptionText->SetText(Localized(isFree ? DescriptionNoLifeLost : DescriptionNormal));

    const bool resetsProgress = DoesLossResetCampaign();
    descriptionText->Owner().SetActive(!resetsProgress);
    lossAversionText->Owner().SetActive(resetsProgress);
}

void QuitConfirmationDialog::OnQuitClick()
{
    if (!IsClosing()) {
        shouldQuit = true;
        // Sent before Close, so that listeners can hide what lies beneath while this dialog still
        // covers it.
        OnQuit();
        Close();
    }
}

void QuitConfirmationDialog::OnDestroy()
{
    // A cancelled dialog is destroyed too, as is one still open at shutdown, and neither may quit
    // the level.
    if (shouldQuit && Engine::World::Instance().IsPlaying()) {
        QuitLevel();
    }
}

} // namespace Tessarine
