/*
 * Shows the chicken page and decides what the player can do there: use a free treat, feed an owned
 * one, or find ways to get more. RefreshStateUI is the common path: it derives the state from the
 * manager, updates the buttons and texts, then sets the animator. Inventory, login, timer and
 * treat events lead to it, backed by a check each second. While the dialog is busy, the buttons
 * are hidden and the player is held on the page. dialogState, prizeDialog and animatingEatingTreat
 * are the state these methods share.
 */
#include "features/rewards/screens/chicken/SurpriseChickenDialog.h"

#include "app/App.h"
#include "app/AppEnvironment.h"
#include "app/events/EventManager.h"
#include "app/events/PlatformEvents.h"
#include "app/events/PlayerEvents.h"
#include "app/localization/ILocalizer.h"
#include "content/maps/InventoryItems.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Time.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/crafting/CraftingEvents.h"
#include "features/crafting/Recipes.h"
#include "features/rewards/chicken/SurpriseChickenManager.h"
#include "features/rewards/daily/DailyTimer.h"
#include "features/rewards/screens/DailyFeatures.h"
#include "features/rewards/screens/hub/LiveHub.h"
#include "features/rewards/screens/prizes/EggPrizeDialog.h"
#include "map/hud/MapHUDButtonParementers.h"
#include "social/SocialFactory.h"
#include "social/gifts/SocialUtils.h"
#include "tutorial/TutorialEvents.h"
#include "ui/BackButton.h"
#include "ui/NetworkConnectionTester.h"
#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

using enum SurpriseChickenDialogState;

namespace {

constexpr const char* METRICS_SOURCE = "SurpriseChickenDialog";

// Set by OnFirstRun, so Instance gives an empty handle until a dialog has run.
constinit Engine::Handle<SurpriseChickenDialog> chickenDialog;

} // namespace

void SurpriseChickenDialog::Describe(Engine::Fields<SurpriseChickenDialog>& fields)
{
    using Page = SurpriseChickenDialog;
    // Adds the fields of the base dialog, which the list below does not repeat.
    fields.Base<Dialog>();
    fields.Add("closeButton", &Page::closeButton);
    fields.Add("freeButton", &Page::freeButton);
    fields.Add("feedButton", &Page::feedButton);
    fields.Add("videoButton", &Page::videoButton);
    fields.Add("askButton", &Page::askButton);
    fields.Add("craftButton", &Page::craftButton);
    fields.Add("faceBookConnectObjects", &Page::faceBookConnectObjects);
    fields.Add("facebookLoginLockTime", &Page::facebookLoginLockTime);
    fields.Add("dailyFeedText", &Page::dailyFeedText);
    fields.Add("treatCountText", &Page::treatCountText);
    fields.Add("timerContainer", &Page::timerContainer);
    fields.Add("chickenFullStateGO", &Page::chickenFullStateGO);
    fields.Add("lockedGameObjects", &Page::lockedGameObjects);
    fields.Add("unlockedGameObjects", &Page::unlockedGameObjects);
    fields.Add("lockedText", &Page::lockedText);
    fields.Add("levelUnlocked", &Page::levelUnlocked);
    fields.Add("chickenAnimator", &Page::chickenAnimator);
    fields.Add("frontEffects", &Page::frontEffects);
    fields.Add("frontEffectOffset", &Page::frontEffectOffset);
    fields.Add("chickenCloudBase", &Page::chickenCloudBase);
    fields.Add("backEffects", &Page::backEffects);
    fields.Add("backEffectOffset", &Page::backEffectOffset);
    fields.Add("chickenBodyBase", &Page::chickenBodyBase);
    fields.Add("prizeDialogPrefab", &Page::prizeDialogPrefab);
    fields.Add("rewardEggPrefab", &Page::rewardEggPrefab);
    fields.Add("backButtonComponent", &Page::backButtonComponent);
    fields.Add("skipClicker", &Page::skipClicker);
    fields.Method("OnDailyFeedButtonClicked", &Page::OnDailyFeedButtonClicked);
    fields.Method("OnFeedButtonClicked", &Page::OnFeedButtonClicked);
    fields.Method("OnVideoAdClicked", &Page::OnVideoAdClicked);
    fields.Method("OnAskButtonClicked", &Page::OnAskButtonClicked);
    fields.Method("OnLoginButtonClicked", &Page::OnLoginButtonClicked);
    fields.Method("OnCraftButtonClicked", &Page::OnCraftButtonClicked);
    fields.Method("OnCloseButtonClicked", &Page::OnCloseButtonClicked);
    fields.Method("SkipEggLayingAnimation", &Page::SkipEggLayingAnimation);
}

Engine::Handle<SurpriseChickenDialog> SurpriseChickenDialog::Instance()
{
    return chickenDialog;
}

Engine::Event<>& SurpriseChickenDialog::chickenDialogClosed()
{
    // Created on the first call and kept for the rest of the program, so listeners can subscribe
    // before a dialog exists and stay subscribed from one dialog to the next.
    static Engine::Event<> event;
    return event;
}

bool SurpriseChickenDialog::AtFeedingLimit()
{
    return SurpriseChickenManager::Instance().GetTimesFed() >= SurpriseChickenManager::maxFeedLimit;
}

bool SurpriseChickenDialog::ConnectedToFB()
{
    return SocialFactory::Facebook().IsAuthenticated();
}

bool SurpriseChickenDialog::GiftingUnlocked()
{
    return SocialUtils::IsGiftingUnlocked();
}

bool SurpriseChickenDialog::RecipeUnlocked()
{
    // Both are needed: the recipe alone is no use while crafting itself is locked.
    return Inventory().IsUnlocked(ConstellationUnlockables::CraftingUnlock()) &&
           Inventory().IsUnlocked(Recipes::BronzeTreat());
}

void SurpriseChickenDialog::ReportTreat(std::string_view kind, std::string_view action)
{
    App::EventManager().SendEvent(Events::UIBehavior{METRICS_SOURCE, "Treat", std::string(kind), std::string(action)});
}

void SurpriseChickenDialog::OnFirstRun()
{
    chickenDialog = this;
    watchVideoObject = std::make_unique<SurpriseChickenWatchVideo>();
    // Comes before the first refresh, so that the buttons and animation are chosen with a resumed
    // egg already taken into account.
    ResumeWaitingEgg();
    RefreshStateUI();
    Listen();
    PlayEffect(frontEffects, frontEffectOffset, chickenCloudBase);
    PlayEffect(backEffects, backEffectOffset, chickenBodyBase);
    CallEvery(1, 1, [this] { RefreshEachSecond(); });
}

void SurpriseChickenDialog::Listen()
{
    DailyTimer::OnTimerComplete().Add(this, &SurpriseChickenDialog::RefreshStateUI);
    Inventory().OnInventoryChanged.Add(this, [this](const IInventoryItem* item, int) {
        // Other inventory changes are ignored; only the plain and the gifted bronze treat lead to
        // a refresh.
        if (item == InventoryItems::BronzeTreat() || item == InventoryItems::BronzeTreatGifted()) {
            RefreshStateUI();
        }
    });
    SocialFactory::Facebook().OnSocialNetworkLoginChanged.Add(this, [this](auto, auto) { RefreshStateUI(); });
    SocialFactory::Facebook().OnSocialNetworkLoadingFailed.Add(this, [this](auto, auto&) { OnLoginFailed(); });

    IEventManager& events = App::EventManager();
    events.RegisterListenerForEvent<Events::NetworkMonitorEvent>(this, [this](auto&) { UpdateVideoButton(); });
    events.RegisterListenerForEvent<Events::SurpriseChickenFreeTreatsUpdated>(this,
                                                                              [this](auto&) { RefreshStateUI(); });

    // A lesson counts as a free treat, and still counts as showing while this event is sent.
    events.RegisterListenerForEvent<Events::DialogSequenceEnded>(
        this, [this](auto&) { CallAfter(0, [this] { RefreshStateUI(); }); });
}

void SurpriseChickenDialog::PlayEffect(Engine::Handle<Engine::ParticleSystem> effect, Engine::Vec3 offset,
                                       ObjectHandle parent) const
{
    const auto copy = Instantiate(effect, parent);
    copy->Owner().SetLayerRecursively(Owner().Layer());
    // Set after parenting and measured from the chicken, so the offset does not depend on where
    // the parent sits.
    copy->Owner().SetPosition(chickenAnimator->Owner().Position() + offset);
    copy->Play();
}

void SurpriseChickenDialog::OnUpdate()
{
    // Stops at zero: with 0.01 seconds left and a frame of 0.03, the timer becomes 0 and not
    // -0.02. OnLoginButtonClicked starts it again.
    facebookLockTimer = std::max(0.0f, facebookLockTimer - Engine::Time::Delta());
    if (animatingEatingTreat) {
        WatchEggLaying();
    }
}

void SurpriseChickenDialog::RefreshEachSecond()
{
    // Catches a free treat that falls due while the page is open. The refresh repeats each second
    // for as long as the time left stays at zero.
    if (SurpriseChickenManager::GetTimeToNextFreeTreat() == Engine::TimeSpan::Zero()) {
        RefreshStateUI();
    }
}

void SurpriseChickenDialog::RefreshStateUI()
{
    // The state has to be settled first, because UpdateAnimationState reads it.
    DetermineDialogState();
    treatCountText->SetText(std::to_string(SurpriseChickenManager::GetInventoryTreats()));
    UpdateAnimationState();
}

void SurpriseChickenDialog::DetermineDialogState()
{
    // The order sets the priority. With a limit of 3, a chicken fed 3 times still gives
    // HaveFreeUse if a free treat is there, and ChickenFull only without one. While a prize dialog
    // exists, the full state is held back and the choice falls to the treats owned.
    if (SurpriseChickenManager::Instance().HasFreeTreats()) {
        SetDialogState(HaveFreeUse);
    } else if (AtFeedingLimit() && !prizeDialog) {
        SetDialogState(ChickenFull);
    } else {
        SetDialogState(SurpriseChickenManager::CanSpendTreats() ? HaveTreats : NoTreats);
    }
}

void SurpriseChickenDialog::SetDialogState(State state)
{
    dialogState = state;
    // Runs even if the state is unchanged, because the busy flag, the login and the locks can
    // change without it.
    UpdateUIElements();
}

void SurpriseChickenDialog::UpdateUIElements()
{
    // Busy hides the close button and every action button, but the feed text and the timer follow
    // the state alone, one being shown exactly when the other is not.
    const bool isFree = !IsDialogBusy();
    UpdateLockedElements();
    UpdateVideoButton();
    ShowOrHideInMotion(closeButton, isFree);
    ShowOrHideInMotion(freeButton, isFree && InState(HaveFreeUse));
    ShowOrHideInMotion(feedButton, isFree && InState(HaveTreats));
    // Asking and crafting are not exclusive: a player without treats sees both buttons if both
    // features are open to them.
    ShowOrHideInMotion(askButton, isFree && InState(NoTreats) && ConnectedToFB() && GiftingUnlocked());
    ShowOrHideInMotion(craftButton, isFree && InState(NoTreats) && RecipeUnlocked());
    SetActiveInMotion(dailyFeedText->Owner(), InState(HaveFreeUse));
    SetActiveInMotion(timerContainer, !InState(HaveFreeUse));
    SetActiveInMotion(chickenFullStateGO, isFree && InState(ChickenFull));
    HoldPlayer(!isFree);
}

void SurpriseChickenDialog::UpdateLockedElements()
{
    const bool isLocked = SurpriseChickenManager::IsLocked();
    const bool canConnect = !ConnectedToFB() && SocialFactory::Facebook().IsCompliantForSocialFeatures();
    UIUtils::SetActiveGameObjectList(lockedGameObjects, isLocked);
    UIUtils::SetActiveGameObjectList(unlockedGameObjects, !isLocked);
    // The connect objects need an unlocked chicken, no current login, and a player for whom social
    // features are permitted.
    UIUtils::SetActiveGameObjectList(faceBookConnectObjects, !isLocked && canConnect);
    if (isLocked) {
        App::Localizer().UpdateTextWithLocalizedString(*lockedText, "SurpriseChickenLocked",
                                                       {{ILocalizer::LEVELNUMBER, std::to_string(levelUnlocked)}});
    }
}

bool SurpriseChickenDialog::CanShowVideoButton() const
{
    // Video is an extra way to feed, so it is left out when a free treat is waiting or the chicken
    // is full. The connection is tested last, and only if all the other conditions hold.
    return (InState(HaveTreats) || InState(NoTreats)) && !IsDialogBusy() &&
           !LowMemoryDeviceChecker::IsLowMemoryDevice() && NetworkConnectionTester::IsConnectedToInternet(false, false);
}

void SurpriseChickenDialog::UpdateVideoButton()
{
    // Kept apart from the full refresh so that a network event can update this button alone.
    ShowOrHideInMotion(videoButton, CanShowVideoButton() && SurpriseChickenWatchVideo::ShowVideoButton());
}

void SurpriseChickenDialog::HoldPlayer(bool isHeld)
{
    skipClicker->SetActive(isHeld);
    // The page can run without a hub, in which case there is no scrolling to stop.
    if (const auto hub = LiveHub::Instance()) {
        hub->SetScrollActive(!isHeld);
    }
    // The exchange stores the new value and returns the old one, so the back button is touched
    // only on a change: false to true registers, true to true returns here, true to false
    // unregisters. Without it, each refresh while busy would register again.
    if (std::exchange(isHoldingPlayer, isHeld) == isHeld) {
        return;
    }
    if (isHeld) {
        backButtonComponent->RegisterBackButton();
    } else {
        backButtonComponent->UnregisterBackButton();
    }
}

void SurpriseChickenDialog::UpdateAnimationState()
{
    chickenAnimator->SetBool("layingegg", animatingEatingTreat);
    // The full pose waits until the laying animation is over, so the two flags are never both
    // true.
    chickenAnimator->SetBool("full", !animatingEatingTreat && InState(ChickenFull));
}

void SurpriseChickenDialog::OnAskButtonClicked()
{
    SocialUtils::SendUsingFriendSelector(RequestType::Ask, METRICS_SOURCE, GiftType::None);
}

void SurpriseChickenDialog::OnLoginButtonClicked()
{
    if (!IsDialogBusy() && !ButtonsLocked() && SocialFactory::CanAttemptSocialNetworkLogin()) {
        // Started before the login call, so the lock already runs if the login reports back at
        // once.
        facebookLockTimer = facebookLoginLockTime;
        SocialFactory::Facebook().Login();
    }
}

void SurpriseChickenDialog::OnCraftButtonClicked()
{
    // The page is closed first, so listeners to its closing have run before crafting is asked to
    // open.
    OnCloseButtonClicked();
    App::EventManager().SendEvent(Events::CraftingDeeplink{
        .recipeDescription = Recipes::BronzeTreat(),
        .fromMap = true,
        .mapSource = static_cast<int>(Map::HUDElements::Daily),
    });
    ReportTreat("", "Craft");
}

void SurpriseChickenDialog::OnCloseButtonClicked()
{
    // The first parentheses fetch the shared event and the second fire it. Listeners hear of the
    // closing before Close begins.
    chickenDialogClosed()();
    Close();
}

} // namespace Tessarine
