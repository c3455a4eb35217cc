#pragma once

#include <functional>

#include "ui/dialogs/Dialog.h"
#include "ui/dialogs/GenericDialog.h"

namespace Engine {
class Animator;
class Button;
class Label;
} // namespace Engine

namespace Tessarine {

class IOffer;
class OfferDescription;
struct VideoReward;

/// Counts down to the next life, and sells a refill while there is none. It closes by itself once lives are full.
class OutOfLivesDialog : public Dialog {
public:
    static constexpr const char* OutOfLivesTitle = "ZeroLifeTitle";
    static constexpr const char* OutOfLivesMessage = "ZeroLifeMessage";
    static constexpr const char* TriggerShowFiveHearts = "ShowFiveHearts";
    static constexpr const char* TriggerShowOneHeart = "ShowOneHeart";

    static void Describe(Engine::Fields<OutOfLivesDialog>& fields);
    static Engine::Handle<Engine::SceneObject> Create(Engine::Handle<Engine::SceneObject> prefab);

    void OnBuyClick();
    void OnFacebookButtonClick();
    void OnAdClick();
    /// In a level, this leads back to the map, unless the dialog lies over the crafting panel.
    void OnCloseClick() override;
    /// The callback runs when the dialog is destroyed.
    void CloseThenCallback(std::function<void()> callback);

    /// The player asked to replay the level that has just ended: a refill starts it again.
    bool IsPointOfLoss = false;

private:
    void OnFirstRun() override;
    void OnDestroy() override;
    void OnApplicationPause(bool) override { SetButtonsInteractable(true); }

    void UpdateLivesOffer();
    void ShowCoins();
    Engine::Routine CountDown();
    /// Counts the lives that have come back, and offers what is still of use, or closes.
    void FollowLives();
    /// Folds the section out or up, and all below it moves along.
    void OfferRefill(bool isOffered);
    void UnfoldRefillSection(float share);
    bool IsCovered() const;
    void SetButtonsInteractable(bool interactable);

    void OnOfferSuccessful(IOffer* offer);
    void OnOfferDeferred();
    void SetUpFacebookButton();
    void RefreshFacebookButton();
    void TellOfWaitingLives();
    void RefreshVideoButton();
    void HandleVideoAdConfimationDialogResult(GenericYesNoDialog::DialogResult result);
    void OnVideoRewardGranted(const VideoReward& reward);
    Engine::Routine PlayPurchaseEffect(std::string heartsTrigger, bool closeAfterwards);
    Engine::Routine FlyHearts(std::string heartsTrigger, bool closeAfterwards);

    Engine::Handle<Engine::Label> CostText;
    Engine::Handle<Engine::Label> CountdownTimer;
    Engine::Handle<Engine::Button> CoinButton;
    Engine::Handle<Engine::Button> VideoButton;
    Engine::Handle<Engine::Button> FacebookButton;
    Engine::Handle<Engine::Label> FacebookButtonText;
    /// Holds that button and the balance, which mean nothing while the player has a life.
    Engine::Handle<Engine::SceneObject> refillSection;
    Engine::Handle<Engine::Animator> MainDialogAnimator;
    Engine::Handle<Engine::Animator> PurchaseEffectsAnimator;
    OfferDescription* livesOffer = nullptr;
    Engine::Handle<Engine::Label> currentCoinsDisplay;
    float animationHoldMinimum = 0;

    std::function<void()> closeCallback;
    bool purchaseInProgress = false;
    bool isRefillOffered = true;
};

} // namespace Tessarine
