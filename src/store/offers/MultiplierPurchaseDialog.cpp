/*
 * Sells a multiplier on the tokens held in one statistic, for a fixed number of coins. A click
 * builds a temporary offer, checks the balance and pays; acceptance then adds the missing share to
 * both the level counter and the running total. From there a smile animation plays and the dialog
 * closes itself, taking the game over dialog along if there is one. Two flags keep order: one
 * stops a second purchase, the other stops the player from closing during the animation.
 */
#include "store/offers/MultiplierPurchaseDialog.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "content/descriptors/Descriptor.h"
#include "content/items/StatDescription.h"
#include "content/maps/Currencies.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Label.h"
#include "level/dialogs/GameOverDialog.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/save/SaveTogether.h"
#include "store/OfferDescription.h"
#include "store/offers/CoinPurchase.h"
#include "telemetry/WendermoorObject.h"

namespace Tessarine {
namespace {

constexpr float SMILE_SECONDS = 2;

void Report(int tokens, const char* eventType)
{
    App::EventManager().SendEvent(Events::UIBehavior{.Source = "EndOfLevel",
                                                     .Subtype = "PromoMultiplier",
                                                     .Subtype2 = std::to_string(tokens),
                                                     .EventType = eventType});
}

} // namespace

void MultiplierPurchaseDialog::Describe(Engine::Fields<MultiplierPurchaseDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("coinsCost", &MultiplierPurchaseDialog::coinsCost);
    fields.Add("multiplierAmount", &MultiplierPurchaseDialog::multiplierAmount);
    fields.Add("coinText", &MultiplierPurchaseDialog::coinText);
    fields.Add("counterText", &MultiplierPurchaseDialog::counterText);
    fields.Add("smileAnimator", &MultiplierPurchaseDialog::smileAnimator);
    fields.Add("smileAnimationName", &MultiplierPurchaseDialog::smileAnimationName);
    fields.Add("sourceStat", &MultiplierPurchaseDialog::sourceStat);
    fields.Add("sourceTotalStat", &MultiplierPurchaseDialog::sourceTotalStat);
    fields.Add("trackedThing", &MultiplierPurchaseDialog::trackedThing);
    fields.Method("OnPurchaseClick", &MultiplierPurchaseDialog::OnPurchaseClick);
}

void MultiplierPurchaseDialog::OnCreate()
{
    coinText->SetText(std::to_string(coinsCost));
    counterText->SetText(std::to_string(Collected()));
    // Keeps the number on screen in step with the statistic, so the bonus shows without a separate
    // update after the purchase.
    Profile().GetStats().OnStatChanged(sourceStat).Add(this, [this](const IStatistic*, int value) {
        counterText->SetText(std::to_string(value));
    });
}

int MultiplierPurchaseDialog::Collected() const
{
    return Profile().GetStats().Value(sourceStat);
}

void MultiplierPurchaseDialog::OnPurchaseClick()
{
    if (purchased || IsClosing()) {
        return;
    }
    // The offer lives on this stack frame, so the pointer handed to the purchase is good only
    // until this method returns.
    OfferDescription offer;
    offer.SetCost(coinsCost);
    offer.SetCurrency(Currencies::Gold());
    // Set before paying, so a second click cannot charge twice. When the coins fall short it stays
    // false, and the player can try again after visiting the store.
    purchased = CanAffordElseShowStore(offer, "Purchase Promotion Multiplier");
    if (purchased) {
        Persistence::SaveTogether(
            [&] { Profile().PurchaseOffer(&offer, [this](IOffer* bought) { OnPurchaseOfferAccepted(bought); }); });
    }
    Report(Collected(), purchased ? "PurchaseButtonClicked_CanAfford" : "PurchaseButtonClicked_CannotAfford");
}

void MultiplierPurchaseDialog::OnPurchaseOfferAccepted(IOffer* offer)
{
    // From here OnCloseClick does nothing, and SmileThenLeave does the closing.
    animatingClosing = true;
    const int collected = Collected();
    // The collected tokens are already counted, so just the difference is added: 40 tokens at a
    // multiplier of 3 give a bonus of 80, for 120 in all. A multiplier of 1 adds nothing. The
    // count is read before the counters go up, since the report below multiplies it again.
    const int bonus = collected * (multiplierAmount - 1);
    Meta::IPlayerCounters& counters = Profile().GetCounters();
    counters.Increment(sourceStat->Counter(), bonus);
    counters.Increment(sourceTotalStat->Counter(), bonus);
    StartRoutine(SmileThenLeave());
    Report(collected * multiplierAmount, "Purchased");
    SendStatCurrencyMetrics(bonus);
    App::EventManager().SendEvent(Events::VirtualCurrencySpent{offer, "PromoMultiplierPurchased"});
}

void MultiplierPurchaseDialog::SendStatCurrencyMetrics(int bonus) const
{
    // The tracked item is optional; without it no token metrics are sent.
    if (trackedThing) {
        WendermoorObject::Instance().ReportTokensCollected(
            trackedThing->Key(), trackedThing->FriendlyName + "Multiplier", bonus, Collected());
    }
}

Engine::Routine MultiplierPurchaseDialog::SmileThenLeave()
{
    smileAnimator->Play(smileAnimationName);
    co_await Engine::Seconds(SMILE_SECONDS);
    // The game over dialog may not exist, so it is looked up after the wait. It leads back to the
    // map with its own result, won or lost.
    if (const Engine::Handle<GameOverDialog> gameOver = GameOverDialog::Instance()) {
        gameOver->CloseThenReturnToMap(gameOver->Won());
    }
    Close();
}

void MultiplierPurchaseDialog::OnCloseClick()
{
    if (!animatingClosing && !IsClosing()) {
        Close();
        Report(Collected(), "PurchaseDialogClosed");
    }
}

} // namespace Tessarine
