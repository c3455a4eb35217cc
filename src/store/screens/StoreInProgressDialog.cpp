/*
 * Gives the player a way out of a long wait by showing a close button once the patience time is
 * over.
 */
#include "store/screens/StoreInProgressDialog.h"

#include "engine/reflect/Fields.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {

void StoreInProgressDialog::Describe(Engine::Fields<StoreInProgressDialog>& fields)
{
    fields.Add("closeButton", &StoreInProgressDialog::closeButton);
    fields.Add("patienceSeconds", &StoreInProgressDialog::patienceSeconds);
    fields.Method("OnCloseClick", &StoreInProgressDialog::OnCloseClick);
}

void StoreInProgressDialog::StartWaiting()
{
    // Cancels an earlier wait, so a restart counts the full time again and the old routine cannot
    // show the button early.
    StopWaiting();
    StartRoutine(OfferWayOut());
}

void StoreInProgressDialog::StopWaiting()
{
    StopAllRoutines();
    closeButton->SetActive(false);
}

Engine::Routine StoreInProgressDialog::OfferWayOut()
{
    co_await Engine::RealSeconds(patienceSeconds);
    closeButton->SetActive(true);
}

void StoreInProgressDialog::OnCloseClick()
{
    // A click counts only while the button is offered.
    if (closeButton->IsActiveSelf()) {
        OnAbandoned();
        LeaveInMotion(Owner());
    }
}

} // namespace Tessarine
