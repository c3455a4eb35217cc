/*
 * Takes one offer from the tap on its interstitial through the store's answer to a confirmation
 * dialog. Purchase shows an error dialog at once, or starts the spinner and asks the store, whose
 * answer comes back through AnswersTo. Each answer opens a confirmation dialog, which also ends
 * the spinner. From there a retry waits again, and other results end the purchase and fire
 * OnPurchaseOver. SetPurchaseTemplates must be called before the first tap, as both dialogs are
 * made from its templates.
 */
#include "store/serveroffers/ServerOffer.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "sdk/network/CorvelBridge_Network.h"
#include "shell/loading/LoadingEvents.h"
#include "store/OfferDescription.h"
#include "store/screens/StoreCell.h"
#include "store/screens/StoreInProgressDialog.h"
#include "tutorial/FUEHelper.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {

void ServerOffer::SetPurchaseTemplates(Template confirmationDialog, Template wayOut)
{
    purchaseConfirmationDialogPrefab = confirmationDialog;
    wayOutPrefab = wayOut;
}

// Works only while a shared_ptr owns the offer, so it must not be called from a constructor.
std::shared_ptr<ServerOffer> ServerOffer::Self()
{
    return std::static_pointer_cast<ServerOffer>(shared_from_this());
}

std::string ServerOffer::PriceText() const
{
    const IOffer* offer = OfferDescription::FromOfferKey(offerKey);
    return offer ? offer->CostString() : "";
}

void ServerOffer::WipeOfferData()
{
    adID.clear();
    SetInterstitialTexture(nullptr);
}

bool ServerOffer::CanMakePurchase(DialogType& errorType)
{
    const std::optional<DialogType> problem = StoreCell::FindConnectionProblem();
    const bool hasService = CorvelBridge_Network::GetComponent().GetNetworkStatus() == CorvelBridge_Network::STATUS_OK;
    if (problem) {
        // Only a found problem gets here: a bad service status by itself neither blocks the
        // purchase nor sets `errorType`.
        errorType = hasService ? *problem : DialogType::FailedWithNoTarquelService;
    }
    return !problem;
}

ServerOffer::DialogType ServerOffer::GetErrorCode(int code)
{
    // Unlike the store, an offer has no coins to lack and cannot be owned.
    const DialogType type = StoreConfirmationDialog::TypeForErrorCode(code);
    // ALREADY_GRANTED keeps its own type; other codes that map to FailedWithAlreadyClaimed become
    // the general error.
    const bool isOwned = type == DialogType::FailedWithAlreadyClaimed && code != PurchaseError::ALREADY_GRANTED;
    return isOwned || type == DialogType::FailedWithInsufficientCoins ? DialogType::FailedWithGeneralError : type;
}

void ServerOffer::HandleInterstitialClickThrough()
{
    // Set first, because Purchase may open an error dialog at once, and EndPurchase reports
    // nothing while this is false.
    isPurchasing = true;
    Purchase();
    Promotion::HandleInterstitialClickThrough();
}

void ServerOffer::Purchase()
{
    IOffer* offer = OfferDescription::FromOfferKey(offerKey);
    if (DialogType errorType{}; !CanMakePurchase(errorType)) {
        CreateConfirmationDialog(errorType);
    } else if (!offer) {
        CreateConfirmationDialog(DialogType::FailedWithInternalError);
    } else {
        // Comes before the request: if the store answered within the call, the spinner would
        // otherwise start after its dialog, with only the way out to stop it.
        StartSpinner();
        const auto [accepted, rejected, deferred] = AnswersTo(std::make_shared<bool>());
        Profile().PurchaseOffer(offer, accepted, rejected, deferred);
    }
}

/// These hold the offer: the store may answer long after its button has gone.
PurchaseCallbacks ServerOffer::AnswersTo(const Attempt& isAnswered)
{
    const auto answered = [self = Self(), isAnswered]() -> ServerOffer& {
        *isAnswered = true;
        return *self;
    };
    return {
        .accepted = [answered](IOffer* offer) { answered().OnOfferAccepted(offer); },
        .rejected = [answered](IOffer* offer, int code) { answered().OnOfferFailed(offer, code); },
        .deferred = [answered](IOffer*) { answered().OnOfferDeferred(); },
    };
}

void ServerOffer::OnOfferAccepted(IOffer* offer)
{
    ClearOffer();
    WipeOfferData();
    PromotionReady(false, nullptr);
    CreateConfirmationDialog(DialogType::Success, offer);
}

void ServerOffer::OnOfferFailed(IOffer* offer, int code)
{
    CreateConfirmationDialog(GetErrorCode(code), offer);
}

void ServerOffer::OnOfferDeferred()
{
    CreateConfirmationDialog(DialogType::PurchaseDeferred);
}

void ServerOffer::CreateConfirmationDialog(DialogType type, IOffer* offer)
{
    // Shared by the dialog's close handler and the answers to a retry, so that the handler can
    // tell whether the retry was answered before the dialog closed.
    const Attempt retry = std::make_shared<bool>();
    const auto onClosed = [self = Self(), retry](StoreConfirmationDialog::Result result) {
        self->OnConfirmationDialogClosed(result, *retry);
    };
    StoreConfirmationDialog::Create(purchaseConfirmationDialogPrefab, type, onClosed, offer, AnswersTo(retry));
    // Does nothing when Purchase failed before it began to spin.
    StopSpinner();
}

void ServerOffer::OnConfirmationDialogClosed(StoreConfirmationDialog::Result result, bool isRetryAnswered)
{
    // The spinner would lie beneath a lesson with its way out, and keep the map from doing what the lesson asks.
    if (result != StoreConfirmationDialog::Result::Retry || FUEHelper::IsTutorialShowing()) {
        EndPurchase();
    } else if (!isRetryAnswered) {
        // A retry that was already answered has opened a dialog of its own, and a spinner started
        // now would get no further answer to stop it.
        StartSpinner();
    }
}

void ServerOffer::StartSpinner()
{
    if (std::exchange(isSpinning, true)) {
        return;
    }
    App::EventManager().SendEvent(Events::ShowDownloadInterstitialBegin{.ShowImmediate = true});
    wayOutDialog = DialogManager::Instance()->ShowDialog(wayOutPrefab);
    const auto wayOut = wayOutDialog->Find<StoreInProgressDialog>();
    // Giving up ends the wait but not the request: a late answer still opens its dialog, and
    // EndPurchase then has nothing left to report.
    wayOut->OnAbandoned.Add(wayOut.Get(), [self = Self()] {
        self->StopSpinner();
        self->EndPurchase();
    });
}

void ServerOffer::StopSpinner()
{
    if (std::exchange(isSpinning, false)) {
        LeaveInMotion(wayOutDialog);
        App::EventManager().SendEvent<Events::ShowDownloadInterstitialEnd>();
    }
}

void ServerOffer::EndPurchase()
{
    if (std::exchange(isPurchasing, false)) {
        OnPurchaseOver();
    }
}

} // namespace Tessarine
