#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "features/rewards/screens/chicken/SurpriseChickenWatchVideo.h"
#include "ui/dialogs/Dialog.h"

#include <memory>

namespace Engine {
class ParticleSystem;
}

namespace Tessarine {

namespace Meta {
class BackButton;
}
class EggPrizeDialog;
class RewardEgg;
class SurpriseLootTableDescription;

enum class SurpriseChickenDialogState { None, HaveTreats, NoTreats, HaveFreeUse, ChickenFull };

/// Chooses the loot table.
enum class SurpriseChickenFeedType { Crafted, Gifted, Daily, Video };

/// The chicken's page. A feed stores a prize, the chicken lays, and the egg dialog reveals and pays it; meanwhile the
/// player is held on the page. What it shows is in SurpriseChickenDialog.cpp, the feeding in
/// SurpriseChickenFeeding.cpp.
class SurpriseChickenDialog : public Dialog {
public:
    using State = SurpriseChickenDialogState;
    using FeedType = SurpriseChickenFeedType;

    static void Describe(Engine::Fields<SurpriseChickenDialog>& fields);

    /// False while the daily hub is closed.
    static Engine::Handle<SurpriseChickenDialog> Instance();
    static Engine::Event<>& chickenDialogClosed();

    static bool AtFeedingLimit();
    static bool ConnectedToFB();
    static bool GiftingUnlocked();
    static bool RecipeUnlocked();

    /// In the regular or the daily table.
    static bool HasPendingReward();

    void RefreshStateUI();
    void SetDialogState(State state);
    bool InState(State state) const { return dialogState == state; }

    /// An egg is being laid or revealed.
    bool IsDialogBusy() const { return animatingEatingTreat || prizeDialog; }

    /// Just after a login attempt.
    bool ButtonsLocked() const { return facebookLockTimer > 0; }
    bool CanShowVideoButton() const;
    const SurpriseLootTableDescription& GetCurrentLootTable() const;

    void OnDailyFeedButtonClicked();

    /// Gifted treats go first.
    void OnFeedButtonClicked();
    void OnVideoAdClicked();
    void OnAskButtonClicked();
    void OnLoginButtonClicked();
    void OnCraftButtonClicked();
    void OnCloseButtonClicked();
    void SkipEggLayingAnimation();

    Engine::Event<> chickenFed;
    Engine::Event<> chickenAnimationComplete;
    Engine::Event<> prizeRevealed;
    Engine::Event<> prizeDialogClosed;

private:
    using ButtonHandle = Engine::Handle<Engine::Button>;
    using LabelHandle = Engine::Handle<Engine::Label>;

    static void ReportTreat(std::string_view kind, std::string_view action);

    void OnFirstRun() override;
    void OnUpdate() override;

    void Listen();
    void PlayEffect(Engine::Handle<Engine::ParticleSystem> effect, Engine::Vec3 offset, ObjectHandle parent) const;
    void RefreshEachSecond();
    void DetermineDialogState();
    void UpdateUIElements();
    void UpdateLockedElements();
    void UpdateVideoButton();
    void HoldPlayer(bool isHeld);
    void UpdateAnimationState();
    void OnLoginFailed() { facebookLockTimer = 0; }

    bool CanFeed() const { return !ButtonsLocked() && !IsDialogBusy(); }
    void ResumeWaitingEgg();
    void OnVideoFinishedPlaying();

    /// `pay` takes the treat, and tells whether there was one.
    void Feed(FeedType type, const std::function<bool()>& pay);
    void StorePrize() const;
    void WatchEggLaying();
    void OnAnimatingEatingTreatDone();
    void ShowPrizeDialog();
    void OnPrizeRevealed();
    void HandleOnPrizeDialogClosed(EggPrizeDialog& dialog);

    ButtonHandle closeButton;
    ButtonHandle freeButton;
    ButtonHandle feedButton;
    ButtonHandle videoButton;
    ButtonHandle askButton;
    ButtonHandle craftButton;
    std::vector<ObjectHandle> faceBookConnectObjects;
    float facebookLoginLockTime = 2.5f;

    LabelHandle dailyFeedText;
    LabelHandle treatCountText;
    ObjectHandle timerContainer;
    ObjectHandle chickenFullStateGO;
    std::vector<ObjectHandle> lockedGameObjects;
    std::vector<ObjectHandle> unlockedGameObjects;
    LabelHandle lockedText;
    int levelUnlocked = 0;

    Engine::Handle<Engine::Animator> chickenAnimator;
    Engine::Handle<Engine::ParticleSystem> frontEffects;
    Engine::Vec3 frontEffectOffset{};
    ObjectHandle chickenCloudBase;
    Engine::Handle<Engine::ParticleSystem> backEffects;
    Engine::Vec3 backEffectOffset{};
    ObjectHandle chickenBodyBase;

    ObjectHandle prizeDialogPrefab;
    Engine::Handle<RewardEgg> rewardEggPrefab;

    /// These two take the back key and all taps while it is busy.
    Engine::Handle<Meta::BackButton> backButtonComponent;
    ObjectHandle skipClicker;

    State dialogState = State::None;
    FeedType feedType = FeedType::Crafted;
    bool animatingEatingTreat = false;

    /// The animator has left "idle" since the feed.
    bool animatingEatingTreatInProgress = false;
    bool isHoldingPlayer = false;
    float facebookLockTimer = 0;
    std::unique_ptr<SurpriseChickenWatchVideo> watchVideoObject;
    Engine::Handle<EggPrizeDialog> prizeDialog;
};

} // namespace Tessarine
