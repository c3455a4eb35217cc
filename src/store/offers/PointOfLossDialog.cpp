/*
 * Offers more moves after a lost level, in two sizes, and otherwise lets the loss stand. The loss
 * description supplies both offers and decides the texts, the graphics and what a purchase does. A
 * paid offer comes back through OnOfferAccepted, which hands its benefit to the level and closes
 * the dialog as accepted. Declining goes through CloseDialog too, but may first turn the dialog
 * into a question when the loss would reset a campaign. OnDialogClosed tells the outcome once,
 * whichever way the dialog is closed.
 */
#include "store/offers/PointOfLossDialog.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/events/SceneEvents.h"
#include "app/flow/ISceneNavigator.h"
#include "app/localization/ILocalizer.h"
#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "board/view/ViewBoard.h"
#include "content/levels/LimitDescription.h"
#include "content/maps/InventoryItems.h"
#include "content/maps/LossDescriptions.h"
#include "engine/input/Input.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Label.h"
#include "level/LevelExit.h"
#include "level/LevelQueries.h"
#include "level/boosts/Boosts.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/ProfileEvents.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "store/OfferDescription.h"
#include "store/lives/Lives.h"
#include "store/offers/CoinPurchase.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {
namespace {

using Kestro::Audio::AudioEventList;

constexpr const char* FIVE_MOVES = "Plus_5_Moves";
constexpr const char* TEN_MOVES = "Plus_10_Moves";

void Report(const char* offer, const char* eventType)
{
    App::EventManager().SendEvent(Events::UIBehavior{
        .Source = "Map", .Subtype = "Point of Loss Dialog", .Subtype2 = offer, .EventType = eventType});
}

/// The asset itself changes, so that the price shown, the price charged and the moves granted agree.
void ApplyTunables(OfferDescription& offer)
{
    int& offeredMoves = offer.InventoryItems.at(0).Quantity;
    const int tunedMoves = ServerSideTunablesManager::Instance().GetIntProperty("numberOfExtraMoves", 0);
    // A tuned number below 1, or none, leaves the offer's own quantity in place.
    const int moves = tunedMoves >= 1 ? tunedMoves : offeredMoves;
    // The cost must be set before the quantity is overwritten, because the fallback unit price
    // divides the old cost by the old quantity. With 900 coins for 5 moves, a unit is 180, and 10
    // tuned moves cost 1800; with the quantity written first they would cost 900. Applying this
    // again gives 1800 / 10 = 180 per move, so reopening the dialog does not raise the price.
    offer.SetCost(TunedCost(offer, "costPerExtraMove", moves));
    offeredMoves = moves;
}

} // namespace

void PointOfLossDialog::Describe(Engine::Fields<PointOfLossDialog>& fields)
{
    fields.Add("lossReasonText", &PointOfLossDialog::lossReasonText);
    fields.Add("purchaseFiveMovesButtonText", &PointOfLossDialog::purchaseFiveMovesButtonText);
    fields.Add("costFiveMovesText", &PointOfLossDialog::costFiveMovesText);
    fields.Add("purchaseTenMovesButtonText", &PointOfLossDialog::purchaseTenMovesButtonText);
    fields.Add("costTenMovesText", &PointOfLossDialog::costTenMovesText);
    fields.Add("buttonWithHeart", &PointOfLossDialog::buttonWithHeart);
    fields.Add("buttonNoHeart", &PointOfLossDialog::buttonNoHeart);
    fields.Add("lossTitleText", &PointOfLossDialog::lossTitleText);
    fields.Add("butterflyLossTitleText", &PointOfLossDialog::butterflyLossTitleText);
    fields.Add("butterFliesEscapedGraphic", &PointOfLossDialog::butterFliesEscapedGraphic);
    fields.Add("objectiveWidget", &PointOfLossDialog::objectiveWidget);
    fields.Add("butterflyPoLOfferLocKey", &PointOfLossDialog::butterflyPoLOfferLocKey);
    fields.Add("eventLossAreYouSureInset", &PointOfLossDialog::eventLossAreYouSureInset);
    fields.Add("eventLossAreYouSureTitle", &PointOfLossDialog::eventLossAreYouSureTitle);
    fields.Method("OnPurchaseClick", &PointOfLossDialog::OnPurchaseClick);
    fields.Method("OnPurchaseClickTenMoves", &PointOfLossDialog::OnPurchaseClickTenMoves);
    fields.Method("OnCloseClick", &PointOfLossDialog::OnCloseClick);
}

Engine::Handle<PointOfLossDialog> PointOfLossDialog::CreatePointOfLossDialog(ObjectHandle prefab, LossDescription& loss)
{
    const auto dialog = DialogManager::Instance()->ShowDialog<PointOfLossDialog>(prefab);
    // OnFirstRun dereferences this pointer, so it has to be set before the dialog first runs. The
    // dialog does not own the loss, which must outlive it.
    dialog->lossDescription = &loss;
    return dialog;
}

void PointOfLossDialog::OnFirstRun()
{
    ShowOffer(*lossDescription->PointOfLossFiveMovesOffer, *purchaseFiveMovesButtonText, *costFiveMovesText);
    ShowOffer(*lossDescription->PointOfLossTenMovesOffer, *purchaseTenMovesButtonText, *costTenMovesText);
    ShowWhatGivingUpCosts();
    ShowLossReason();
    UIUtils::SafeSetActive(eventLossAreYouSureInset, false);
    // MustAskAgain reads this title's active state as the sign that the question was already put,
    // so it has to start hidden.
    UIUtils::SafeSetActive(eventLossAreYouSureTitle, false);
    IEventManager& events = App::EventManager();
    // Unloading the level destroys the dialog outright: no question, no OnDialogClosed and no
    // leaving motion.
    events.RegisterListenerForEvent<Events::LevelUnloaded>(this, [this](auto&) { Destroy(Owner()); });
    // The store, which opens over this, sells endless lives too.
    events.RegisterListenerForEvent<Events::TemporalItemActivated>(this, [this](auto&) { ShowWhatGivingUpCosts(); });
    Report(FIVE_MOVES, "Open");
    Report(TEN_MOVES, "Open");
}

bool PointOfLossDialog::IsLostTo(const LossDescription* reason) const
{
    // Compares names, not addresses, so a different description object with the same name is the
    // same loss.
    return lossDescription->FriendlyName == reason->FriendlyName;
}

void PointOfLossDialog::ShowOffer(OfferDescription& offer, Engine::Label& description, Engine::Label& price) const
{
    // Tunables apply to running out of moves; other losses keep the price and quantity in the
    // asset. This comes before the texts are read, so that they show the tuned values.
    if (IsLostTo(LossDescriptions::OutOfMoves())) {
        ApplyTunables(offer);
    }
    description.SetText(offer.Description());
    price.SetText(offer.CostString());
}

void PointOfLossDialog::ShowWhatGivingUpCosts()
{
    // Asked again whenever a temporal item is activated, as endless lives can take the heart off
    // the button while the dialog is open.
    const bool costsLife = Lives::IsOneAtStake();
    buttonWithHeart->SetActive(costsLife);
    buttonNoHeart->SetActive(!costsLife);
}

void PointOfLossDialog::ShowLossReason()
{
    // Escaped butterflies bring their own offer text, title and graphic, and hide the objective
    // widget; other losses show the usual title and their own reason.
    const bool butterfliesEscaped = IsLostTo(LossDescriptions::ButterfliesEscaped());
    App::Localizer().UpdateTextWithLocalizedString(
        *lossReasonText, butterfliesEscaped ? butterflyPoLOfferLocKey : lossDescription->GetUserFacingLossStringID());
    butterFliesEscapedGraphic->SetActive(butterfliesEscaped);
    butterflyLossTitleText->SetActive(butterfliesEscaped);
    lossTitleText->SetActive(!butterfliesEscaped);
    objectiveWidget->SetActive(!butterfliesEscaped);
}

void PointOfLossDialog::OnPurchaseClick()
{
    Report(FIVE_MOVES, "PlayOn");
    Purchase(*lossDescription->PointOfLossFiveMovesOffer);
}

void PointOfLossDialog::OnPurchaseClickTenMoves()
{
    Report(TEN_MOVES, "PlayOn");
    Purchase(*lossDescription->PointOfLossTenMovesOffer);
}

void PointOfLossDialog::Purchase(OfferDescription& offer)
{
    // The order matters: the block is set last, so a click that ends in the coin store leaves the
    // buttons usable for another try. Once one click gets through, both offers are blocked, as
    // they share the flag.
    if (isClosed || !CanAffordElseShowStore(offer, "Point Of Loss") || std::exchange(blockFutureClicks, true)) {
        return;
    }
    Profile().PurchaseOffer(&offer, [this](IOffer* bought) { OnOfferAccepted(bought); });
}

void PointOfLossDialog::OnOfferAccepted(IOffer* offer)
{
    const bool butterfliesEscaped = IsLostTo(LossDescriptions::ButterfliesEscaped());
    // Moves are handed over for these two losses; any other goes straight to the sound and the
    // closing.
    if (butterfliesEscaped || IsLostTo(LossDescriptions::OutOfMoves())) {
        PlayBoughtMoves(offer);
    }
    if (butterfliesEscaped) {
        // The magnet comes on top of the moves, and is invoked with no target cells.
        ForceInvokeBoost(*Boosts::ButterflyMagnet(), {});
    }
    Kestro::Audio::PlaySound(IsDailyChallenge(*App::SceneNavigator().CurrentLevel())
                                 ? AudioEventList::PLAY_POL_EXTRAMOVES_GAMEPLAYRESUMED_DAILYCHALLENGE
                                 : AudioEventList::PLAY_POL_EXTRAMOVES_GAMEPLAYRESUMED);
    CloseDialog(true);
}

/// Takes the moves that the purchase has put in the inventory, and gives them to the level.
void PointOfLossDialog::PlayBoughtMoves(IOffer* offer) const
{
    Meta::IPlayerInventory& inventory = Inventory();
    // Takes the whole quantity held, not the number in the offer, so extra moves already in the
    // inventory are played as well.
    const int moves = inventory.QuantityInInventory(InventoryItems::ExtraMoves());
    AddMoves(moves);
    inventory.SpendInventory(InventoryItems::ExtraMoves(), moves);
    App::EventManager().SendEvent(Events::VirtualCurrencySpent{offer, "POL_" + lossDescription->Name()});
}

void PointOfLossDialog::AddMoves(int moves)
{
    // A level without a moves limit is left as it is.
    if (LimitDescription* limit = FindMovesLimit(*App::SceneNavigator().CurrentLevel())) {
        limit->AddToLimit(moves);
    }
}

void PointOfLossDialog::ForceInvokeBoost(BoostDescription& boost, const View::ViewCells& cells)
{
    View::ViewBoard& board = *View::ViewBoard::Instance();
    // The effect is asked first, so a boost that cannot act on this board is skipped.
    if (boost.Effect()->CanAct(board, cells)) {
        boost.Effect()->InvokeActive(board, cells);
    }
}

void PointOfLossDialog::OnCloseClick()
{
    // Sent on each press, including one that merely brings up the question.
    Report(FIVE_MOVES, "Close");
    Report(TEN_MOVES, "Close");
    CloseDialog(false);
}

void PointOfLossDialog::CloseDialog(bool offerAccepted)
{
    // In a campaign that would reset, the first close shows the question and leaves isClosed
    // false; the second finds the title active and really closes. An accepted offer skips the
    // question. The exchange keeps a repeated call from reporting the outcome twice.
    if (!offerAccepted && MustAskAgain()) {
        ShowConfirmation();
    } else if (!std::exchange(isClosed, true)) {
        OnDialogClosed(offerAccepted);
        LeaveInMotion(Owner());
    }
}

bool PointOfLossDialog::MustAskAgain() const
{
    // A dialog without this title cannot put the question, so it closes at the first press.
    return DoesLossResetCampaign() && eventLossAreYouSureTitle && !eventLossAreYouSureTitle->IsActiveSelf();
}

void PointOfLossDialog::ShowConfirmation()
{
    // The offer fades away over the question.
    LeavingPicture::Of(*Owner().FindChild("Panel"));
    // Hidden after the picture of the panel is taken, so that the fading offer still shows them.
    for (const ObjectHandle& part :
         {butterflyLossTitleText, lossTitleText, butterFliesEscapedGraphic, objectiveWidget}) {
        part->SetActive(false);
    }
    lossReasonText->Owner().SetActive(false);
    UIUtils::SafeSetActive(eventLossAreYouSureInset, true);
    // Also records that the question was put, which lets the next close through.
    eventLossAreYouSureTitle->SetActive(true);
    // The next close is final, so a quick double press must not answer a question the player has
    // not yet read.
    Engine::Input::Instance().IgnoreHastyPresses();
}

} // namespace Tessarine
