/*
 * Turns the end of a purchase attempt into a dialog and turns the player's answer into a result
 * for whoever opened it. A table gives each type its texts, buttons and result, and setup and
 * closing both read it, so what is shown and what is reported stay in step. Create fills in the
 * type, offer and callbacks, which must be in place before the first run sets up the labels and
 * buttons. Continue, close and retry then go through Finish, while the settings button goes
 * straight to Leave. Leave tells the opener first and then sends the dialog away.
 */
#include "store/screens/StoreConfirmationDialog.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "app/platform/IPlugIns.h"
#include "content/items/TemporalItem.h"
#include "engine/animation/Animator.h"
#include "engine/core/Log.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Label.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "store/IOffer.h"
#include "store/StoreConfirmationCell.h"
#include "store/widgets/CurrencyWidget.h"
#include "tutorial/DialogSequence.h"
#include "tutorial/FUEHelper.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {
namespace {

using Type = StoreConfirmationDialog::Type;
using Result = StoreConfirmationDialog::Result;

constexpr const char* TITLE_SUCCESS = "StoreConfirmationDialogSuccessTitle";
constexpr const char* TITLE_FAIL = "StoreConfirmationDialogFailTitle";
constexpr const char* TITLE_DEFERRED = "StoreConfirmationDialogDeferredTitle";
constexpr const char* DESCRIPTION_SUCCESS = "StoreConfirmationDialogSuccessDescription";
constexpr const char* DESCRIPTION_FAILED_INTERNAL_ERROR = "StoreConfirmationDialogFailInternalError";
constexpr const char* DESCRIPTION_FAILED_GENERAL_ERROR = "StoreConfirmationDialogFailGeneralError";
constexpr const char* DESCRIPTION_FAILED_USER_CANCELED = "StoreConfirmationDialogFailUserCanceled";
constexpr const char* DESCRIPTION_FAILED_IAP_DISABLED = "StoreConfirmationDialogFailIAPDisabled";
constexpr const char* DESCRIPTION_FAILED_NO_GOOGLE_ACCOUNT = "StoreConfirmationDialogFailNoGoogleAccount";
// Goes with the deferred title but still lands in the failure label, since only Success uses the
// other one.
constexpr const char* DESCRIPTION_FAILED_DEFERRED = "StoreConfirmationDialogFailDeferred";
constexpr const char* DESCRIPTION_FAILED_ALREADY_CLAIMED = "StoreConfirmationDialogFailAlreadyClaimed";
constexpr const char* DESCRIPTION_FAILED_INSUFFICIENT_COINS = "StoreConfirmationDialogFailInsufficientCoins";

// The SDK's reasons for a rejected purchase.
constexpr int NO_STORE_ACCOUNT = 20000;
constexpr int ALREADY_OWNED = 20001;
constexpr int CANCELLED_BY_USER = 20003;

// Continue and Close never show together. RetryAndClose drops to Close alone when the dialog has
// no offer to buy again.
enum class Buttons { Continue, Close, RetryAndClose };

/// How one type of dialog reads, and what closing it means.
struct Outcome {
    // The key of the row. Every type but Retry needs one, or its dialog would open without texts
    // or buttons.
    Type type;
    const char* titleId;
    const char* textId;
    Buttons buttons;
    // Handed to the opener by Finish, whichever of Continue or Close was pressed.
    Result result;
};

// clang-format off
constexpr Outcome OUTCOMES[] = {
    {Type::Success, TITLE_SUCCESS,
     DESCRIPTION_SUCCESS, Buttons::Continue, Result::DismissStore},
    {Type::FailedWithNoNetwork, TITLE_FAIL,
     StoreConfirmationDialog::DESCRIPTION_FAILED_NO_NETWORK, Buttons::Continue, Result::DismissStore},
    {Type::FailedWithNoTarquelService, TITLE_FAIL,
     StoreConfirmationDialog::DESCRIPTION_FAILED_NO_TARQUEL, Buttons::Continue, Result::DismissStore},
    {Type::FailedWithInternalError, TITLE_FAIL,
     DESCRIPTION_FAILED_INTERNAL_ERROR, Buttons::RetryAndClose, Result::DoNothing},
    {Type::FailedWithGeneralError, TITLE_FAIL,
     DESCRIPTION_FAILED_GENERAL_ERROR, Buttons::RetryAndClose, Result::DoNothing},
    {Type::FailedWithUserCancellation, TITLE_FAIL,
     DESCRIPTION_FAILED_USER_CANCELED, Buttons::RetryAndClose, Result::DoNothing},
    {Type::FailedWithInAppPurchaseNotAllowed, TITLE_FAIL,
     DESCRIPTION_FAILED_IAP_DISABLED, Buttons::Continue, Result::DismissStore},
    {Type::FailedWithNoGoogleAccount, TITLE_FAIL,
     DESCRIPTION_FAILED_NO_GOOGLE_ACCOUNT, Buttons::Continue, Result::DismissStore},
    {Type::FailedWithAlreadyClaimed, TITLE_FAIL,
     DESCRIPTION_FAILED_ALREADY_CLAIMED, Buttons::Close, Result::DismissStore},
    {Type::FailedWithInsufficientCoins, TITLE_FAIL,
     DESCRIPTION_FAILED_INSUFFICIENT_COINS, Buttons::Continue, Result::ShowCoinsTab},
    {Type::PurchaseDeferred, TITLE_DEFERRED,
     DESCRIPTION_FAILED_DEFERRED, Buttons::Continue, Result::DismissStore},
};
// clang-format on

/// Null for a retry, which shows nothing.
const Outcome* OutcomeOf(Type type)
{
    // Searches by type because a type's number is not its row: FailedWithUserCancellation is 7 but
    // sits at index 5, as the enum skips 6 and Retry has no row.
    const auto* found = std::ranges::find(OUTCOMES, type, &Outcome::type);
    return found == std::end(OUTCOMES) ? nullptr : found;
}

} // namespace

void StoreConfirmationDialog::Describe(Engine::Fields<StoreConfirmationDialog>& fields)
{
    fields.Add("CloseButton", &StoreConfirmationDialog::CloseButton);
    fields.Add("ContinueButton", &StoreConfirmationDialog::ContinueButton);
    fields.Add("RetryButton", &StoreConfirmationDialog::RetryButton);
    fields.Add("SettingsButton", &StoreConfirmationDialog::SettingsButton);
    fields.Add("Title", &StoreConfirmationDialog::Title);
    fields.Add("DescriptionSuccess", &StoreConfirmationDialog::DescriptionSuccess);
    fields.Add("DescriptionFail", &StoreConfirmationDialog::DescriptionFail);
    fields.Add("StoreConfirmationCellPrefab", &StoreConfirmationDialog::StoreConfirmationCellPrefab);
    fields.Add("PurchaseEffectAnimator", &StoreConfirmationDialog::PurchaseEffectAnimator);
    fields.Add("animationHoldMinimum", &StoreConfirmationDialog::animationHoldMinimum);
    // The key has an underscore that the member lacks. It is a string of its own, so renaming the
    // member does not change it.
    fields.Add("_cellsTransform", &StoreConfirmationDialog::cellsTransform);
    fields.Method("OnContinueButtonClicked", &StoreConfirmationDialog::OnContinueButtonClicked);
    fields.Method("OnCloseButtonClicked", &StoreConfirmationDialog::OnCloseButtonClicked);
    fields.Method("OnRetryButtonClicked", &StoreConfirmationDialog::OnRetryButtonClicked);
    fields.Method("OnSettingsButtonClicked", &StoreConfirmationDialog::OnSettingsButtonClicked);
}

StoreConfirmationDialog::ObjectHandle StoreConfirmationDialog::Create(ObjectHandle prefab, Type type,
                                                                      OnDialogResultDelegate onDialogResult,
                                                                      IOffer* offer, PurchaseCallbacks retryCallbacks)
{
    if (!prefab) {
        return {};
    }
    // The store may answer late, and a lesson that has begun meanwhile would lie over the dialog.
    DialogManager& dialogs = *DialogManager::Instance();
    // Without a tutorial the anchor stays empty and only the prefab decides the call.
    const ObjectHandle anchor = FUEHelper::IsTutorialShowing() ? dialogs.ErrorAnchor() : ObjectHandle();
    const ObjectHandle object = dialogs.ShowDialog(prefab, anchor);
    // SetupDialog reads these fields on the first run, so they have to be set before it happens.
    if (const auto dialog = object->Find<StoreConfirmationDialog>()) {
        dialog->type = type;
        dialog->offer = offer;
        dialog->retryCallbacks = std::move(retryCallbacks);
        dialog->onDialogResult = std::move(onDialogResult);
    }
    return object;
}

// Covers only rejections that come with a code; missing network, disabled purchases and deferral
// are chosen by the caller. For example, 20001 gives FailedWithAlreadyClaimed, whose row offers
// Close alone and dismisses the store. A code not listed here becomes a general error, which can
// be retried.
Type StoreConfirmationDialog::TypeForErrorCode(int code)
{
    switch (code) {
    case PurchaseError::INSUFFICIENT_BALANCE:
        return Type::FailedWithInsufficientCoins;
    case PurchaseError::UNAVAILABLE:
        return Type::FailedWithInternalError;
    case PurchaseError::ALREADY_GRANTED:
    case ALREADY_OWNED:
        return Type::FailedWithAlreadyClaimed;
    case NO_STORE_ACCOUNT:
        return Type::FailedWithNoGoogleAccount;
    case CANCELLED_BY_USER:
        return Type::FailedWithUserCancellation;
    default:
        return Type::FailedWithGeneralError;
    }
}

void StoreConfirmationDialog::SetupDialog()
{
    // Success swaps the whole body: the item cells and the success label are shown instead of the
    // failure label.
    const bool isSuccess = type == Type::Success;
    const Outcome* outcome = OutcomeOf(type);
    cellsTransform->SetActive(isSuccess);
    DescriptionSuccess->Owner().SetActive(isSuccess);
    DescriptionFail->Owner().SetActive(!isSuccess);
    // A type without a row hides all three buttons.
    ContinueButton->SetActive(outcome && outcome->buttons == Buttons::Continue);
    CloseButton->SetActive(outcome && outcome->buttons != Buttons::Continue);
    // A retry hands the offer to the profile again, so a dialog opened without one offers only
    // Close, even for a general error.
    RetryButton->SetActive(outcome && outcome->buttons == Buttons::RetryAndClose && offer);
    // Comes in addition to Continue, and only where the platform can open its settings.
    UIUtils::SafeSetActive(SettingsButton,
                           type == Type::FailedWithInAppPurchaseNotAllowed && App::PlugIns().CanOpenSettingsApp());
    if (outcome) {
        const ILocalizer& localizer = App::Localizer();
        localizer.UpdateTextWithLocalizedString(*Title, outcome->titleId);
        localizer.UpdateTextWithLocalizedString(isSuccess ? *DescriptionSuccess : *DescriptionFail, outcome->textId);
    }
    // The offer is dereferenced from here on, so a Success dialog must be created with one,
    // although Create defaults it to null.
    if (isSuccess) {
        ShowGrantedItems();
    }
}

void StoreConfirmationDialog::ShowGrantedItems()
{
    for (const auto& [item, count] : offer->Items()) {
        // An item without an icon is logged and gets no cell, but the loop still checks it for a
        // tutorial below.
        if (const auto* iconItem = dynamic_cast<const IIconItem*>(item)) {
            const ObjectHandle cell = Instantiate(StoreConfirmationCellPrefab, cellsTransform);
            cell->Find<StoreConfirmationCell>()->Initialize(*iconItem, count);
        } else {
            Engine::Log::Error("Offer: {} contains non-IIconItem: {}", offer->Key(), item->Key());
        }
        const auto* temporal = dynamic_cast<const TemporalItem*>(item);
        // Only remembered here; Finish begins it. If several items have an unfinished tutorial,
        // the last one in the offer wins.
        if (temporal && temporal->TutorialSequence && !temporal->TutorialSequence->IsComplete()) {
            dialogSequence = temporal->TutorialSequence;
        }
    }
}

void StoreConfirmationDialog::OnContinueButtonClicked()
{
    // Close comes through here too. The guard stops a second tap from starting the effect twice or
    // reporting a second result.
    if (animationInProgress || hasLeft) {
        return;
    }
    // Without an animator a success finishes at once, as the other types do.
    if (type == Type::Success && PurchaseEffectAnimator) {
        StartRoutine(PlayPurchaseEffect());
    } else {
        Finish();
    }
}

Engine::Routine StoreConfirmationDialog::PlayPurchaseEffect()
{
    // Set before the first wait, so taps are ignored for as long as the effect runs.
    animationInProgress = true;
    PurchaseEffectAnimator->Owner().SetActive(true);
    // The animator has only just been activated; a frame passes before its current state is asked
    // for its length.
    co_await Engine::NextFrame();
    // The longer of the two wins: with a minimum of 2 and a state of 1.5 seconds the effect holds
    // for 2, with a state of 3 it holds for 3.
    co_await Engine::RealSeconds(std::max(animationHoldMinimum, PurchaseEffectAnimator->CurrentState().length));
    // There may be no currency widget, and then the effect ends without the collect animation.
    if (const Engine::Handle<CurrencyWidget> widget = CurrencyWidget::LastInstance()) {
        widget->PlayCollectAnimation();
    }
    PurchaseEffectAnimator->Owner().SetActive(false);
    animationInProgress = false;
    Finish();
}

void StoreConfirmationDialog::OnRetryButtonClicked()
{
    if (hasLeft) {
        return;
    }
    // The order matters: accepted, rejected, deferred, as PurchaseOffer is given them.
    const auto& [accepted, rejected, deferred] = retryCallbacks;
    Profile().PurchaseOffer(offer, accepted, rejected, deferred);
    // Retry has no row in the table, which is how Finish comes to report Result::Retry instead of
    // the failure's own result.
    type = Type::Retry;
    Finish();
}

void StoreConfirmationDialog::OnSettingsButtonClicked()
{
    // The dialog leaves before the settings app opens, and DoNothing asks nothing further of the
    // opener.
    Leave(Result::DoNothing);
    App::PlugIns().OpenSettingsApp();
}

void StoreConfirmationDialog::Finish()
{
    // Set only by a success that granted an item with an unfinished tutorial. It begins before the
    // opener hears the result.
    if (dialogSequence) {
        dialogSequence->Begin("PurchaseComplete");
    }
    const Outcome* outcome = OutcomeOf(type);
    Leave(outcome ? outcome->result : Result::Retry);
}

void StoreConfirmationDialog::Leave(Result result)
{
    // Set before the callback, so that Continue, Close and Retry are already dead while the opener
    // reacts and the dialog moves out.
    hasLeft = true;
    // Create allows an empty delegate, and calling an empty std::function would throw.
    if (onDialogResult) {
        onDialogResult(result);
    }
    LeaveInMotion(Owner());
}

} // namespace Tessarine
