/*
 * Connects the map's buttons to their promotions and decides when an offer opens. The limited-time
 * button counts down on each heartbeat and tries to open its offer when the promotion is ready,
 * the map has loaded or the app resumes. The static button waits for a tap on a level node and
 * hides the pregame dialog until its offer is over. Both hand purchase templates to the promotion
 * on awake and listen for its close and the end of a purchase. Whether an offer was already shown
 * is asked of the promotion, not kept in the button.
 */
#include "store/serveroffers/OfferButtons.h"

#include "app/App.h"
#include "app/IHeartbeatProvider.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/localization/TimeText.h"
#include "content/levels/CampaignDescription.h"
#include "engine/animation/Animator.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "map/MapEvents.h"
#include "map/MapUIController.h"
#include "map/islands/IslandLoader.h"
#include "services/ads/placements/PostLevelAdStates.h"
#include "store/serveroffers/PromotionCloudStorageHelper.h"
#include "tutorial/FUEHelper.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {
namespace {

/// No offer opens by itself before a lesson, during one, or after the first lesson of a feature.
bool IsLessonInTheWay()
{
    // There may be no current island, and then only the tutorial checks count.
    const CampaignDescription* island = Map::IslandLoader::Instance().CurrentCampaignDescription();
    return (island && island->FUEReadyToTrigger()) || FUEHelper::IsTutorialShowing() ||
           FUEHelper::Instance()->HasIntroducedFeature();
}

bool IsMapBusy()
{
    return !Map::MapUIController::MapHUD() || Map::MapUIController::Instance()->GlobalDisable();
}

} // namespace

void LimitedTimeOfferButton::Describe(Engine::Fields<LimitedTimeOfferButton>& fields)
{
    fields.Base<PromotionButtonBase>();
    fields.Add("timerText", &LimitedTimeOfferButton::timerText);
    fields.Add("vfxObject", &LimitedTimeOfferButton::vfxObject);
    fields.Add("backgroundObject", &LimitedTimeOfferButton::backgroundObject);
    fields.Add("animator", &LimitedTimeOfferButton::animator);
    fields.Add("purchaseConfirmationDialogPrefab", &LimitedTimeOfferButton::PurchaseConfirmationDialogPrefab);
    fields.Add("purchaseWayOutPrefab", &LimitedTimeOfferButton::purchaseWayOutPrefab);
}

void LimitedTimeOfferButton::DoAwakeLogic()
{
    PromotionButton::DoAwakeLogic();
    promotion->SetPurchaseTemplates(PurchaseConfirmationDialogPrefab, purchaseWayOutPrefab);
    // Both events lead to the same method. If the interstitial closes while a purchase is running,
    // InterstitialClosed does nothing, and the end of the purchase brings the button back.
    promotion->closeCallback.Add(this, &LimitedTimeOfferButton::InterstitialClosed);
    promotion->OnPurchaseOver.Add(this, &LimitedTimeOfferButton::InterstitialClosed);
    // The offer is usually ready while the map is still busy with its entry.
    App::EventManager().RegisterListenerForEvent<Events::MapLoadedComplete>(this,
                                                                            [this](auto&) { AttemptWhenUncovered(); });
}

void LimitedTimeOfferButton::DoOnEnableLogic()
{
    PromotionButton::DoOnEnableLogic();
    App::Heartbeat().OnHeartbeatPerSecond.Add(this, &LimitedTimeOfferButton::OnHeartbeatUpdate);
}

void LimitedTimeOfferButton::DoOnDisableLogic()
{
    // Being static, it reaches the next map's button: once a button was disabled, no offer opens
    // by itself until the app comes back from a pause.
    didComeFromLevel = true;
    App::Heartbeat().OnHeartbeatPerSecond.RemoveAll(this);
}

void LimitedTimeOfferButton::DoOnApplicationPauseLogic(bool paused)
{
    if (!paused) {
        didComeFromLevel = false;
        AttemptToShowInterstitial();
    }
}

void LimitedTimeOfferButton::PromotionReady(bool isReady, const Promotion::TexturePtr& texture)
{
    PromotionButton::PromotionReady(isReady, texture);
    // Fills in the countdown now, and withdraws the offer again if it has already run out.
    OnHeartbeatUpdate();
    AttemptWhenUncovered();
}

void LimitedTimeOfferButton::AttemptWhenUncovered()
{
    constexpr float SECONDS_FOR_CLOUDS_TO_PART = 1.2f;
    // Two attempts can be pending, one from the loaded map and one from the ready promotion. The
    // conditions are checked after the wait, and once one attempt has opened the offer,
    // HasOfferShown stops the other.
    CallAfter(SECONDS_FOR_CLOUDS_TO_PART, [this] { AttemptToShowInterstitial(); });
}

bool LimitedTimeOfferButton::ShouldShowInterstitial() const
{
    return hasPromotion && promotion->IsOfferValid() && !promotion->HasOfferShown() && !didComeFromLevel &&
           PostLevelShowGameStartFennix::HasShownGameStartYet() && !IsMapBusy() && !IsLessonInTheWay();
}

void LimitedTimeOfferButton::AttemptToShowInterstitial()
{
    if (ShouldShowInterstitial()) {
        ShowInterstitial();
    }
}

void LimitedTimeOfferButton::ShowInterstitial()
{
    // A tap comes through here too, so an offer that the player has opened does not open by itself
    // later.
    promotion->SetHasOfferShown(true);
    animator->Play("Button-Disappear");
    PromotionButton::ShowInterstitial();
}

void LimitedTimeOfferButton::InterstitialClosed()
{
    if (!promotion->IsPurchasing()) {
        animator->Play("Button-Appear");
    }
}

void LimitedTimeOfferButton::HandleClick()
{
    PromotionButton::HandleClick();
    promotion->ReportEventToMetrics("ButtonClicked");
}

void LimitedTimeOfferButton::ShowVisualElements(bool shouldShow)
{
    PromotionButton::ShowVisualElements(shouldShow);
    icon->Owner().SetActive(shouldShow);
    UIUtils::SafeSetActive(vfxObject, shouldShow);
    UIUtils::SafeSetActive(backgroundObject, shouldShow);
    timerText->Owner().Parent()->SetActive(shouldShow && !promotion->IsOfferUntimed());
}

void LimitedTimeOfferButton::OnHeartbeatUpdate()
{
    if (!hasPromotion) {
        return;
    }
    // Done before the checks, so that a clock put back cannot make the countdown show more than
    // the offer's length.
    promotion->KeepWithinLength();
    if (promotion->IsOfferValid()) {
        timerText->SetText(ClockText(promotion->GetTimeRemaining()));
    } else {
        // Cleared so that later beats return early and the next enable loads again.
        hasPromotion = false;
        ShowVisualElements(false);
        promotion->ClearOffer();
    }
}

void StaticOfferButton::Describe(Engine::Fields<StaticOfferButton>& fields)
{
    fields.Base<PromotionButtonBase>();
    fields.Add("purchaseConfirmationDialogPrefab", &StaticOfferButton::PurchaseConfirmationDialogPrefab);
    fields.Add("purchaseWayOutPrefab", &StaticOfferButton::purchaseWayOutPrefab);
}

void StaticOfferButton::DoAwakeLogic()
{
    PromotionButton::DoAwakeLogic();
    promotion->SetPurchaseTemplates(PurchaseConfirmationDialogPrefab, purchaseWayOutPrefab);
    // The promotion owns these, so that the dialogs come back even if the button has gone.
    const auto bringDialogsBack = [offer = promotion.get()] {
        // A plain pointer will do, since both events are members of this promotion. A shared one
        // kept in them would hold the promotion alive for good.
        if (!offer->IsPurchasing()) {
            OnInterstitialDismissed();
        }
    };
    promotion->closeCallback.Add(promotion.get(), bringDialogsBack);
    promotion->OnPurchaseOver.Add(promotion.get(), bringDialogsBack);
    App::EventManager().RegisterListenerForEvent<Events::LevelNodeClicked>(this,
                                                                           [this](auto&) { OnLevelNodeClicked(); });
}

bool StaticOfferButton::ShouldShowInterstitial() const
{
    return hasPromotion && !promotion->HasOfferShown() && !IsLessonInTheWay();
}

/// The map has heard of the tap first, and opened the pregame dialog.
void StaticOfferButton::OnLevelNodeClicked()
{
    if (ShouldShowInterstitial()) {
        // Hides the pregame dialog while the offer is open; bringDialogsBack shows it again.
        DialogManager::Instance()->ToggleActiveDialogVisibility(false);
        ShowInterstitial();
    } else {
        OnInterstitialDismissed();
    }
}

void StaticOfferButton::OnInterstitialDismissed()
{
    DialogManager::Instance()->ToggleActiveDialogVisibility(true);
}

void StaticOfferButton::ShowInterstitial()
{
    PromotionButton::ShowInterstitial();
    promotion->SetHasOfferShown(true);
    // The Hud has the promotion by now. With the flag cleared, the next tap on a node goes
    // straight to the dialog, and the next enable asks for a new offer.
    hasPromotion = false;
    promotion->ClearOffer();
}

void StaticOfferButton::HandleClick()
{
    PromotionButton::HandleClick();
    promotion->ReportEventToMetrics("ButtonClicked");
}

void CrossPromoButton::DoOnApplicationPauseLogic(bool /*paused*/)
{
    // Runs on both pause and resume, so the stamp is written at either end of a break. UTC keeps
    // it comparable across time zones.
    PromotionCloudStorageHelper::SetCrossPromoData(PromotionCloudStorageHelper::OWN_PREFIX, "lastSessionTimestamp",
                                                   Engine::Clock::UtcNow().ToString(), false);
}

void PromotionEventButton::DoOnEnableLogic()
{
    // Makes the base load on every enable; otherwise it would keep the ad that it already has.
    hasPromotion = false;
    PromotionButton::DoOnEnableLogic();
}

} // namespace Tessarine
