#pragma once

#include "services/ads/placements/JSONInterstitial.h"
#include "store/serveroffers/CrossPromotion.h"
#include "store/serveroffers/LimitedTimeOffer.h"
#include "store/serveroffers/PromotionButton.h"
#include "store/serveroffers/StaticOffer.h"

namespace Engine {
class Animator;
class Label;
} // namespace Engine

// The four kinds of button behind which the server's promotions stand.

namespace Tessarine {

/// Counts its offer down, and opens it by itself once.
class LimitedTimeOfferButton final : public PromotionButton<LimitedTimeOffer> {
public:
    static void Describe(Engine::Fields<LimitedTimeOfferButton>& fields);

    void HandleClick() override;
    bool ShouldShowInterstitial() const;
    void AttemptToShowInterstitial();
    /// Brings the button back, which leaves while its interstitial or its purchase is open.
    void InterstitialClosed();
    void OnHeartbeatUpdate();

private:
    void DoAwakeLogic() override;
    void DoOnEnableLogic() override;
    void DoOnDisableLogic() override;
    void DoOnApplicationPauseLogic(bool paused) override;
    void PromotionReady(bool isReady, const Promotion::TexturePtr& texture) override;
    void ShowVisualElements(bool shouldShow) override;
    void ShowInterstitial() override;
    void AttemptWhenUncovered();

    /// Its parent is the plate that it stands on, and goes with it.
    Engine::Handle<Engine::Label> timerText;
    ObjectHandle vfxObject;
    ObjectHandle backgroundObject;
    Engine::Handle<Engine::Animator> animator;
    ObjectHandle PurchaseConfirmationDialogPrefab;
    ObjectHandle purchaseWayOutPrefab;

    /// Each map has a new button, and this outlasts them.
    static inline bool didComeFromLevel = false;
};

/// Shows nothing itself: its offer comes once, between the tap on a level's node and the pregame dialog.
class StaticOfferButton final : public PromotionButton<StaticOffer> {
public:
    static void Describe(Engine::Fields<StaticOfferButton>& fields);

    void HandleClick() override;
    bool ShouldShowInterstitial() const;

private:
    void DoAwakeLogic() override;
    void ShowVisualElements(bool /*shouldShow*/) override {}
    void ShowInterstitial() override;

    void OnLevelNodeClicked();
    static void OnInterstitialDismissed();

    ObjectHandle PurchaseConfirmationDialogPrefab;
    ObjectHandle purchaseWayOutPrefab;
};

/// Also notes, for the maker's other apps, when this one was last used.
class CrossPromoButton final : public PromotionButton<CrossPromotion> {
public:
    static void Describe(Engine::Fields<CrossPromoButton>& fields) { fields.Base<PromotionButtonBase>(); }

private:
    void DoOnApplicationPauseLogic(bool paused) override;
};

/// Lets a live event's button, which always shows, open the server's news of that event.
class PromotionEventButton final : public PromotionButton<JSONInterstitial> {
public:
    static void Describe(Engine::Fields<PromotionEventButton>& fields) { fields.Base<PromotionButtonBase>(); }

private:
    void DoOnEnableLogic() override;
    void ShowVisualElements(bool /*shouldShow*/) override {}
};

} // namespace Tessarine
