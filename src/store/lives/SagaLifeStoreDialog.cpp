/*
 * Wires three buttons to handlers that finish by dismissing the dialog, whether or not a life was
 * granted. The life count stays with the metagame's life gate, which is asked afresh on each
 * click.
 */
#include "store/lives/SagaLifeStoreDialog.h"

#include "engine/reflect/Fields.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "ui/widgets/input/PointerRelays.h"

namespace Tessarine {

void SagaLifeStoreDialog::Describe(Engine::Fields<SagaLifeStoreDialog>& fields)
{
    fields.Add("BuyButton", &SagaLifeStoreDialog::BuyButton);
    fields.Add("CancelButton", &SagaLifeStoreDialog::CancelButton);
    fields.Add("FacebookButton", &SagaLifeStoreDialog::FacebookButton);
    fields.Method("Dismiss", &SagaLifeStoreDialog::Dismiss);
}

void SagaLifeStoreDialog::OnFirstRun()
{
    BuyButton->OnClickCallback.Add(this, &SagaLifeStoreDialog::Refill);
    FacebookButton->OnClickCallback.Add(this, &SagaLifeStoreDialog::GiveOneLife);
    CancelButton->OnClickCallback.Add(this, &SagaLifeStoreDialog::Dismiss);
}

void SagaLifeStoreDialog::Refill()
{
    Meta::ILifeGate& lifeGate = Metagame();
    // Adding the maximum suits an empty count alone: with a maximum of 5, 0 becomes 5, but 2 would
    // ask for 7.
    if (lifeGate.LivesEmpty()) {
        lifeGate.GainLife(lifeGate.MaxLives());
    }
    Dismiss();
}

void SagaLifeStoreDialog::GiveOneLife()
{
    Meta::ILifeGate& lifeGate = Metagame();
    if (!lifeGate.LivesFull()) {
        lifeGate.GainLife(1);
    }
    Dismiss();
}

} // namespace Tessarine
