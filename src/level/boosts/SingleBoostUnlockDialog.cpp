/*
 * Handles the two taps of the unlock dialog. The first tap on the gift plays its opening
 * animation, and closing tells the listeners of the closed event before the dialog itself goes.
 */
#include "level/boosts/SingleBoostUnlockDialog.h"

#include "app/localization/LocalText.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Label.h"

namespace Tessarine {

void SingleBoostUnlockDialog::Describe(Engine::Fields<SingleBoostUnlockDialog>& fields)
{
    using Self = SingleBoostUnlockDialog;
    fields.Base<Dialog>();
    fields.Add("dialogTitle", &Self::dialogTitle);
    fields.Add("giftAnimator", &Self::giftAnimator);
    fields.Method("HandleOpenButtonClick", &Self::HandleOpenButtonClick);
    fields.Method("HandleCloseButtonClick", &Self::HandleCloseButtonClick);
}

void SingleBoostUnlockDialog::OnFirstRun()
{
    dialogTitle->SetText(Localized("BoostUnlocked"));
}

void SingleBoostUnlockDialog::HandleOpenButtonClick()
{
    // Later taps find the flag already set, so the animation does not start over.
    if (!std::exchange(open, true)) {
        giftAnimator->Play("Closed_to_Open");
    }
}

void SingleBoostUnlockDialog::HandleCloseButtonClick()
{
    AnnounceClosed();
    Close();
}

void SingleBoostUnlockDialog::AnnounceClosed()
{
    // Clearing the listeners keeps the event to one call, since OnDestroy comes here again after a
    // close by button.
    closed(*this);
    closed.Clear();
}

} // namespace Tessarine
