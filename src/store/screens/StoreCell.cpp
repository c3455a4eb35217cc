/*
 * Shows one offer in the store and takes the player through buying it. Create fills the cell from
 * a store item; a tap then checks the connection, freezes the currency widget, opens the progress
 * dialog and buys through the profile. The answer comes back to one of three methods, each of
 * which opens a confirmation dialog. InProgressDialog ties these steps together: while it is set,
 * further taps are ignored, and a retry after a failure goes on in the same dialog.
 */
#include "store/screens/StoreCell.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/localization/ILocalizer.h"
#include "app/platform/IPlugIns.h"
#include "content/maps/Currencies.h"
#include "engine/core/WhileAlive.h"
#include "engine/reflect/Fields.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "sdk/network/CorvelBridge_Network.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "store/OfferDescription.h"
#include "store/purchase/MTXDecider.h"
#include "store/screens/StoreInProgressDialog.h"
#include "store/widgets/CurrencyWidget.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {
namespace {

using DialogType = StoreConfirmationDialog::Type;

void FreezeCurrencyWidget(bool freeze)
{
    // Screens without a currency widget have nothing to freeze.
    if (const Engine::Handle<CurrencyWidget> widget = CurrencyWidget::LastInstance()) {
        widget->DisableUpdates(freeze);
    }
}

} // namespace

void StoreCell::UpsellConfiguration::Describe(Engine::Fields<UpsellConfiguration>& fields)
{
    fields.Add("upsellType", &UpsellConfiguration::upsellType);
    fields.Add("upsellBadgeSprite", &UpsellConfiguration::upsellBadgeSprite);
    fields.Add("upsellTextID", &UpsellConfiguration::upsellTextID);
    fields.Add("upsellBackground", &UpsellConfiguration::upsellBackground);
}

void StoreCell::Describe(Engine::Fields<StoreCell>& fields)
{
    fields.Add("ItemIcon", &StoreCell::ItemIcon);
    fields.Add("NormalBackground", &StoreCell::NormalBackground);
    fields.Add("PromotionBackground", &StoreCell::PromotionBackground);
    fields.Add("ItemTitle", &StoreCell::ItemTitle);
    fields.Add("ItemDescription", &StoreCell::ItemDescription);
    fields.Add("ItemPrice", &StoreCell::ItemPrice);
    fields.Add("ItemSlashedPrice", &StoreCell::ItemSlashedPrice);
    fields.Add("InProgressPrefab", &StoreCell::InProgressPrefab);
    fields.Add("UpsellBadge", &StoreCell::UpsellBadge);
    fields.Add("UpsellText", &StoreCell::UpsellText);
    fields.Add("UpsellConfigurations", &StoreCell::UpsellConfigurations);
    fields.Add("ConfirmationDialogPrefab", &StoreCell::ConfirmationDialogPrefab);
    fields.Add("Coin", &StoreCell::Coin);
    fields.Method("HandleBuyButtonClicked", &StoreCell::HandleBuyButtonClicked);
}

Engine::Handle<StoreCell> StoreCell::Create(ObjectHandle prefab, const StoreItem& item, bool nameIsQuantity,
                                            StoreConfirmationDialog::OnDialogResultDelegate onConfirmation,
                                            const std::string& sourceForMetrics)
{
    const Engine::Handle<StoreCell> cell = Instantiate(prefab)->Find<StoreCell>();
    OfferDescription& offer = *item.offer;
    cell->Owner().SetName(offer.Key());
    // Only a pointer is kept, so the offer must outlive the cell.
    cell->offer = &offer;
    cell->OnConfirmation = std::move(onConfirmation);
    cell->sourceForMetrics = sourceForMetrics;
    cell->ConfigureForUpsellType(item.upsellType);
    // An offer that the server has made up has no picture of its own.
    if (offer.SupplementalSprite) {
        cell->ItemIcon->SetSprite(Engine::Handle<Engine::Sprite>(offer.SupplementalSprite));
    }
    cell->ItemTitle->SetText(nameIsQuantity ? QuantityText(offer) : offer.DisplayName());
    if (cell->ItemDescription) {
        cell->ItemDescription->SetText(offer.Description());
    }
    cell->ShowPrice();
    // Tunables can change an offer while the cell is on screen, so the price is written again
    // after each change.
    ServerSideTunablesManager::Instance().changed.Add(cell.Get(), &StoreCell::ShowPrice);
    UIUtils::SafeSetActive(cell->Coin, offer.Currency() == Currencies::Gold());
    return cell;
}

void StoreCell::ShowPrice()
{
    ItemPrice->SetText(offer->CostString());
}

// Gives the count of the first item only: an offer of 500 coins shows 500 in the player's number
// format. An offer without items falls back to its name.
std::string StoreCell::QuantityText(const IOffer& offer)
{
    const IOffer::ItemCounts items = offer.Items();
    return items.empty() ? offer.DisplayName() : App::Localizer().FormatNumber(items.begin()->second);
}

std::optional<DialogType> StoreCell::FindConnectionProblem()
{
    // Fake purchases never reach the store, so they need no connection.
    if (MTXDecider::GetInstance()->IsFakePurchaseLoopEnabled()) {
        return std::nullopt;
    }
    // Checked before the service, so that a player who is offline is told about the network.
    if (!App::PlugIns().IsNetworkReachable()) {
        return DialogType::FailedWithNoNetwork;
    }
    if (CorvelBridge_Network::GetComponent().GetNetworkStatus() != CorvelBridge_Network::STATUS_OK) {
        return DialogType::FailedWithNoTarquelService;
    }
    return std::nullopt;
}

void StoreCell::ConfigureForUpsellType(StoreItem::UpsellType type)
{
    const bool isPlain = type == StoreItem::UpsellType::None;
    NormalBackground->SetActive(isPlain);
    if (isPlain) {
        PromotionBackground->SetActive(false);
        UpsellBadge->Owner().SetActive(false);
        UpsellText->Owner().SetActive(false);
        return;
    }
    // The first configuration for the type is used; a repeated one further down has no effect.
    const auto look = std::ranges::find(UpsellConfigurations, type, &UpsellConfiguration::upsellType);
    if (look == UpsellConfigurations.end()) {
        return;
    }
    UpsellBadge->SetSprite(Engine::Handle<Engine::Sprite>(look->upsellBadgeSprite));
    // Badge and text are optional in a configuration, and each is hidden when it has none.
    UpsellBadge->Owner().SetActive(look->upsellBadgeSprite != nullptr);
    UpsellText->Owner().SetActive(!look->upsellTextID.empty());
    if (!look->upsellTextID.empty()) {
        App::Localizer().UpdateTextWithLocalizedString(*UpsellText, look->upsellTextID);
    }
    UIUtils::SafeSetActive(look->upsellBackground, true);
}

void StoreCell::ShowSlashedPrice(const std::string& text)
{
    ItemSlashedPrice->SetText(text);
    ItemSlashedPrice->Owner().SetActive(!text.empty());
}

void StoreCell::OnDestroy()
{
    // The cell can go while a purchase is still waiting. The dialog and the widget's freeze would
    // outlast it, so both are ended here.
    if (InProgressDialog) {
        LeaveInMotion(InProgressDialog);
        FreezeCurrencyWidget(false);
    }
}

void StoreCell::Report(const std::string& action) const
{
    // The action brings its own trailing space: "Purchase " with an offer named Sack at $2 gives
    // "Purchase Sack / $2".
    App::EventManager().SendEvent(Events::UIBehavior{
        .Source = sourceForMetrics,
        .Subtype = "Store",
        .Subtype2 = SubtypeOverride.empty() ? "Coins" : SubtypeOverride,
        .EventType = action + offer->DisplayName() + " / " + offer->CostString(),
    });
}

void StoreCell::HandleBuyButtonClicked()
{
    if (InProgressDialog) {
        return;
    }
    Report("Purchase ");
    // Comes before the freeze and the progress dialog, so that nothing has to be undone. This
    // dialog gets no result handler.
    if (const std::optional<DialogType> problem = FindConnectionProblem()) {
        StoreConfirmationDialog::Create(ConfirmationDialogPrefab, *problem);
        return;
    }
    // The freeze and the dialog come before the purchase, because an answer can arrive before
    // PurchaseOffer returns, as it does for a fake one.
    FreezeCurrencyWidget(true);
    InProgressDialog = DialogManager::Instance()->ShowDialog(InProgressPrefab);
    // Abandoning the wait releases the widget, since the answer may be a long time coming.
    InProgressDialog->Find<StoreInProgressDialog>()->OnAbandoned.Add(this, [] { FreezeCurrencyWidget(false); });
    const auto [accepted, rejected, deferred] = Answers();
    Profile().PurchaseOffer(offer, accepted, rejected, deferred);
}

// Bound to the life of the cell, because the store can answer after the screen has closed.
// ShowFailure makes a fresh set for a retry.
PurchaseCallbacks StoreCell::Answers()
{
    return {
        .accepted = Engine::WhileAlive(this, &StoreCell::OnOfferSuccessful),
        .rejected = Engine::WhileAlive(this, &StoreCell::OnOfferFailed),
        .deferred = Engine::WhileAlive(this, &StoreCell::OnOfferDeferred),
    };
}

StoreConfirmationDialog::OnDialogResultDelegate StoreCell::ResultHandler()
{
    return Engine::WhileAlive(this, &StoreCell::OnDialogResult);
}

void StoreCell::OnOfferSuccessful(IOffer* bought)
{
    OnSuccess(bought);
    // The handle is cleared as the dialog leaves, so that OnDestroy does not send it away again
    // and the next tap is accepted.
    LeaveInMotion(std::exchange(InProgressDialog, {}));
    // Shows the offer handed to the callback, not the cell's own, as a real-money purchase is
    // granted as it stood when it was started.
    StoreConfirmationDialog::Create(ConfirmationDialogPrefab, DialogType::Success, ResultHandler(), bought);
    if (bought->Currency() == Currencies::Gold()) {
        App::EventManager().SendEvent(Events::VirtualCurrencySpent{bought, "Store"});
    }
}

void StoreCell::OnOfferFailed(IOffer* refused, int code)
{
    OnCancelled(refused, code);
    Report("Failed Purchase ");
    // The progress dialog, unlike the freeze, is kept: the player may choose to retry, and only
    // OnDialogResult settles whether it leaves.
    FreezeCurrencyWidget(false);
    ShowFailure(code);
}

void StoreCell::ShowFailure(int code)
{
    if (InProgressDialog) {
        InProgressDialog->Find<StoreInProgressDialog>()->StopWaiting();
    }
    // The dialog is given the offer and a new set of answers, so that another attempt reports back
    // to this cell.
    StoreConfirmationDialog::Create(ConfirmationDialogPrefab, StoreConfirmationDialog::TypeForErrorCode(code),
                                    ResultHandler(), offer, Answers());
}

// The payment is still open, so there is nothing to retry: the progress dialog leaves, the widget
// is released and the player is told.
void StoreCell::OnOfferDeferred(IOffer* pending)
{
    OnDeferred(pending);
    LeaveInMotion(std::exchange(InProgressDialog, {}));
    FreezeCurrencyWidget(false);
    StoreConfirmationDialog::Create(ConfirmationDialogPrefab, DialogType::PurchaseDeferred, ResultHandler());
}

void StoreCell::OnDialogResult(StoreConfirmationDialog::Result result)
{
    // Any result but a retry ends the purchase. After a success or a deferral the handle is
    // already empty by now.
    if (result != StoreConfirmationDialog::Result::Retry) {
        LeaveInMotion(std::exchange(InProgressDialog, {}));
    } else if (InProgressDialog) {
        // Undoes the StopWaiting of ShowFailure, so that the same dialog waits for the new
        // attempt.
        InProgressDialog->Find<StoreInProgressDialog>()->StartWaiting();
    }
    if (OnConfirmation) {
        OnConfirmation(result);
    }
}

} // namespace Tessarine
