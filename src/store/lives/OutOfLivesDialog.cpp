/*
 * Runs the dialog that sells or gives lives and closes itself once they are full. A routine polls
 * the life gate four times a second, updating the offer, the countdown and the fold of the refill
 * section. Purchases and video rewards both end in PlayPurchaseEffect, which holds
 * purchaseInProgress while hearts fly to the lives counter, so that clicks and polling cannot
 * close the dialog meanwhile. What should follow the closing is kept in closeCallback and runs
 * from OnDestroy.
 */
#include "store/lives/OutOfLivesDialog.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlatformEvents.h"
#include "app/events/PlayerEvents.h"
#include "app/events/SceneEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "app/flow/ISceneNavigator.h"
#include "app/localization/LocalText.h"
#include "content/levels/LevelDescription.h"
#include "content/maps/Currencies.h"
#include "content/maps/UpgradeItems.h"
#include "engine/animation/Animator.h"
#include "engine/core/WhileAlive.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "features/crafting/screens/panel/SelectARecipe.h"
#include "level/LevelExit.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "services/ads/video/SupersonicManager.h"
#include "services/ads/video/VideoConfirmation.h"
#include "store/OfferDescription.h"
#include "store/StoreEvents.h"
#include "store/lives/Lives.h"
#include "store/offers/CoinPurchase.h"
#include "store/widgets/LivesWidget.h"
#include "tutorial/DialogBubble.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

// Short enough that the shown seconds lag by no more than about a quarter of a second.
constexpr float COUNTDOWN_STEP_SECONDS = 0.25f;
constexpr float FOLD_SECONDS = 0.25f;

} // namespace

void OutOfLivesDialog::Describe(Engine::Fields<OutOfLivesDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("CostText", &OutOfLivesDialog::CostText);
    fields.Add("CountdownTimer", &OutOfLivesDialog::CountdownTimer);
    fields.Add("CoinButton", &OutOfLivesDialog::CoinButton);
    fields.Add("VideoButton", &OutOfLivesDialog::VideoButton);
    fields.Add("FacebookButton", &OutOfLivesDialog::FacebookButton);
    fields.Add("FacebookButtonText", &OutOfLivesDialog::FacebookButtonText);
    fields.Add("refillSection", &OutOfLivesDialog::refillSection);
    fields.Add("MainDialogAnimator", &OutOfLivesDialog::MainDialogAnimator);
    fields.Add("PurchaseEffectsAnimator", &OutOfLivesDialog::PurchaseEffectsAnimator);
    fields.Add("_livesOffer", &OutOfLivesDialog::livesOffer);
    fields.Add("currentCoinsDisplay", &OutOfLivesDialog::currentCoinsDisplay);
    fields.Add("animationHoldMinimum", &OutOfLivesDialog::animationHoldMinimum);
    fields.Method("OnFacebookButtonClick", &OutOfLivesDialog::OnFacebookButtonClick);
    fields.Method("OnBuyClick", &OutOfLivesDialog::OnBuyClick);
    fields.Method("OnAdClick", &OutOfLivesDialog::OnAdClick);
}

Engine::Handle<Engine::SceneObject> OutOfLivesDialog::Create(Engine::Handle<Engine::SceneObject> prefab)
{
    return DialogManager::Instance()->ShowDialog(prefab);
}

void OutOfLivesDialog::OnFirstRun()
{
    IEventManager& events = App::EventManager();
    events.SendEvent<Events::OutOfLivesDialogShown>();
    RefreshVideoButton();
    SupersonicManager::Instance().videoRewardGranted.Add(this, &OutOfLivesDialog::OnVideoRewardGranted);
    events.RegisterListenerForEvent<Events::NetworkMonitorEvent>(this, [this](auto&) { RefreshVideoButton(); });
    // Set before the first poll, so the section opens folded or unfolded at once, and OfferRefill
    // animates only later changes.
    isRefillOffered = Lives::AreUsedUp();
    UnfoldRefillSection(isRefillOffered ? 1 : 0);
    StartRoutine(CountDown());
    SetUpFacebookButton();
    // OnDestroy sends the matching ScreenVeilDisabled.
    events.SendEvent<Events::ScreenVeilEnabled>();
    Inventory().OnInventoryChanged.Add(this, [this](auto*, int) { ShowCoins(); });
    events.RegisterListenerForEvent<Events::NetworkDataLoaded>(this, [this](auto&) { ShowCoins(); });
    ShowCoins();
}

void OutOfLivesDialog::OnDestroy()
{
    // When the world is no longer playing, neither the callback nor the event goes out.
    if (!Engine::World::Instance().IsPlaying()) {
        return;
    }
    // The exchange empties the member before the call, so the callback can run only once.
    if (const auto callback = std::exchange(closeCallback, {})) {
        callback();
    }
    App::EventManager().SendEvent<Events::ScreenVeilDisabled>();
}

/// The refill fills every heart that the player has, and the upgraded ones come free.
void OutOfLivesDialog::UpdateLivesOffer()
{
    // With 7 lives at most, 2 of them from upgrades, the player pays for 5 and gets 2 free. The
    // offer must list the ordinary lives first and the bonus lives second, since at() throws if an
    // entry is missing. The cost has to be set before CostString reads it.
    const int bonusLives = Inventory().QuantityInInventory(UpgradeItems::HeartUpgrade());
    const int lives = Metagame().MaxLives() - bonusLives;
    livesOffer->SetCost(TunedCost(*livesOffer, "coinsPerLife", lives));
    livesOffer->InventoryItems.at(0).Quantity = lives;
    livesOffer->InventoryItems.at(1).Quantity = bonusLives;
    CostText->SetText(livesOffer->CostString());
}

void OutOfLivesDialog::ShowCoins()
{
    if (currentCoinsDisplay) {
        const int coins = Inventory().QuantityInInventory(Currencies::Gold());
        currentCoinsDisplay->SetText(App::Localizer().FormatNumber(coins));
    }
}

Engine::Routine OutOfLivesDialog::CountDown()
{
    while (!IsClosing()) {
        UpdateLivesOffer();
        FollowLives();
        co_await Engine::RealSeconds(COUNTDOWN_STEP_SECONDS);
    }
}

void OutOfLivesDialog::FollowLives()
{
    Meta::ILifeGate& lifeGate = Metagame();
    Engine::TimeSpan untilNextLife;
    // Its result is not needed, but the call counts lives that have come back before LivesFull is
    // asked, and it gives the time for the countdown.
    lifeGate.LifeCheck(untilNextLife);
    if (lifeGate.LivesFull() && !IsCovered()) {
        // As by the button: closing alone would strand the player on a finished board.
        OnCloseClick();
    }
    // Asked after the possible close above, so that a closing dialog no longer changes.
    if (!purchaseInProgress && !IsClosing()) {
        OfferRefill(Lives::AreUsedUp());
        CountdownTimer->SetText(Lives::CountdownText(untilNextLife));
    }
}

void OutOfLivesDialog::OfferRefill(bool isOffered)
{
    // Only a change starts a tween; otherwise each poll would restart it. Cancelling stops a fold
    // that is still running the other way.
    if (std::exchange(isRefillOffered, isOffered) != isOffered) {
        Engine::Tween::CancelAll(refillSection);
        Engine::Tween::Value(refillSection, isOffered ? 0 : 1, isOffered ? 1 : 0, FOLD_SECONDS,
                             Engine::WhileAlive(this, &OutOfLivesDialog::UnfoldRefillSection))
            .SetEase(Engine::Ease::InOutQuad)
            .Unscaled();
    }
}

// The share runs from 0, folded, to 1, open. At 0.9 the section has 90% of its height and an alpha
// of 0.7; at two thirds the alpha has already come down to 0.
void OutOfLivesDialog::UnfoldRefillSection(float share)
{
    const float wholeHeight = refillSection->Find<Engine::LayoutGroup>()->PreferredHeight();
    refillSection->SetActive(share > 0);
    refillSection->Find<Engine::LayoutElement>()->SetPreferredSize({-1, share * wholeHeight});
    // Its contents have gone by the time that the panel's edge comes up to them.
    refillSection->Find<Engine::CanvasGroup>()->SetAlpha(3 * share - 2);
}

/// By the store, say, which can fill the lives: leaving then would change the scene under the player's purchase.
bool OutOfLivesDialog::IsCovered() const
{
    return DialogBubble::Any() || DialogManager::Instance()->TopDialog().Get() != &Owner();
}

void OutOfLivesDialog::SetButtonsInteractable(bool interactable)
{
    CoinButton->SetInteractable(interactable);
    VideoButton->SetInteractable(interactable);
    FacebookButton->SetInteractable(interactable);
}

void OutOfLivesDialog::OnBuyClick()
{
    // The press may be what woke the device, hours after the last count.
    FollowLives();
    // CanAffordElseShowStore stands last because it may open the store, which must not happen when
    // the count above has closed the dialog or withdrawn the refill.
    if (purchaseInProgress || IsClosing() || !isRefillOffered || !CanAffordElseShowStore(*livesOffer, "Out Of Lives")) {
        return;
    }
    Profile().PurchaseOffer(
        livesOffer, [this](IOffer* offer) { OnOfferSuccessful(offer); }, {}, [this](IOffer*) { OnOfferDeferred(); });
}

void OutOfLivesDialog::OnOfferSuccessful(IOffer* offer)
{
    // The buttons stay off, since this effect ends by closing.
    SetButtonsInteractable(false);
    StartRoutine(PlayPurchaseEffect(TriggerShowFiveHearts, true));
    App::EventManager().SendEvent(Events::VirtualCurrencySpent{.Offer = offer});
}

// No lives have arrived yet. A level in play is therefore retried if a life is left, and otherwise
// left for the map; outside a level the dialog just closes.
void OutOfLivesDialog::OnOfferDeferred()
{
    if (LevelDescription* level = App::SceneNavigator().CurrentLevel()) {
        if (Lives::AreUsedUp()) {
            App::SceneNavigator().GoToMap();
        } else {
            Metagame().RetryLevel(level);
        }
    }
    Close();
}

void OutOfLivesDialog::RefreshVideoButton()
{
    VideoButton->Owner().SetActive(SupersonicManager::Instance().CanOfferVideo(VideoSSTValues::outOfLivesPlacement));
}

void OutOfLivesDialog::OnAdClick()
{
    // Counts first, as in OnBuyClick: the lives may have filled up while the device slept.
    FollowLives();
    if (purchaseInProgress || IsClosing()) {
        return;
    }
    if (SupersonicManager::Instance().GetIsVideoAvailable(VideoSSTValues::outOfLivesPlacement)) {
        ShowVideoConfirmation(Localized("VideoAdConfimationBody_Heart"),
                              Engine::WhileAlive(this, &OutOfLivesDialog::HandleVideoAdConfimationDialogResult));
    }
    // Hidden whether or not a video was ready. The answer to the confirmation brings it back;
    // without a video it waits for the next RefreshVideoButton, as after a network event.
    VideoButton->Owner().SetActive(false);
}

void OutOfLivesDialog::HandleVideoAdConfimationDialogResult(GenericYesNoDialog::DialogResult result)
{
    if (result == GenericYesNoDialog::DialogResult::YesButtonClicked) {
        SupersonicManager::Instance().ShowRewardedVideo(VideoSSTValues::outOfLivesPlacement);
    }
    VideoButton->Owner().SetActive(true);
}

void OutOfLivesDialog::OnVideoRewardGranted(const VideoReward& reward)
{
    // Rewards of other placements arrive here too.
    if (reward.location != VideoSSTValues::outOfLivesPlacement) {
        return;
    }
    Meta::ILifeGate& lifeGate = Metagame();
    // A tunable below 0 grants nothing. The life must be granted before LivesFull is asked below,
    // since it may be the one that fills them.
    lifeGate.GainLife(std::max(0, SupersonicManager::Instance().GetTunable(VideoSSTValues::outOfLivesReward, 1)));

    const LevelDescription* level = App::SceneNavigator().CurrentLevel();
    const bool isLevelOver = level && level->RequiresLives && App::GameState().GameLost();
    // A replay of a level that was won starts by itself too, and must not begin under the dialog.
    StartRoutine(PlayPurchaseEffect(TriggerShowOneHeart, isLevelOver || IsPointOfLoss || lifeGate.LivesFull()));
    RefreshVideoButton();
}

// The trigger is taken by value because the routine outlives the call that started it.
Engine::Routine OutOfLivesDialog::PlayPurchaseEffect(std::string heartsTrigger, bool closeAfterwards)
{
    purchaseInProgress = true;
    co_await FlyHearts(heartsTrigger, closeAfterwards);
    // Looked up only after the wait, during which the scene may have changed.
    LevelDescription* level = App::SceneNavigator().CurrentLevel();
    if (level && IsPointOfLoss && App::GameState().GameOver()) {
        App::SceneNavigator().GoToLevel(level, false);
    }
    purchaseInProgress = false;
    if (closeAfterwards) {
        // By now all of it has left the screen.
        MainDialogAnimator->SetEnabled(false);
        Close();
    } else {
        SetButtonsInteractable(true);
    }
}

Engine::Routine OutOfLivesDialog::FlyHearts(std::string heartsTrigger, bool closeAfterwards)
{
    const Engine::Handle<LivesWidget> widget = LivesWidget::LastInstance();
    // Without a visible counter there is nowhere to fly to. Returning here lets PlayPurchaseEffect
    // finish at once.
    if (!widget || !widget->IsActiveAndEnabled()) {
        co_return;
    }
    // Holds the counter at its old number until the hearts land.
    widget->DisableUpdates(true);
    MainDialogAnimator->Play(closeAfterwards ? "OutofLives_Outro_Refill" : "OutofLives_Outro_Refill_JustHeartOn");

    Engine::SceneObject& effect = PurchaseEffectsAnimator->Owner();
    const Engine::Vec3 destination = widget->Owner().Position();
    effect.SetAnchoredPosition({0, 0});
    effect.SetActive(true);
    PurchaseEffectsAnimator->SetTrigger(heartsTrigger);
    // Until the trigger takes effect the animator is still in "Idle", and the length read next
    // would be that state's.
    co_await Engine::Until([&] { return !PurchaseEffectsAnimator->IsInState("Idle"); });
    // A state of 0.8 seconds with a minimum of 1.2 flies for 1.2.
    const float seconds = std::max(animationHoldMinimum, PurchaseEffectsAnimator->CurrentState().length);
    Engine::Tween::Move(effect, destination, seconds).SetEase(Engine::Ease::InQuint).Unscaled();
    co_await Engine::RealSeconds(seconds);

    effect.SetActive(false);
    // Checked again, since the widget may have been destroyed during the flight.
    if (widget) {
        widget->DisableUpdates(false);
        widget->PlayCollectAnimation();
    }
    // The counter leaves last, once the new lives have been seen on it.
    co_await Engine::Until([&] { return !closeAfterwards || MainDialogAnimator->CurrentState().normalizedTime >= 1; });
}

void OutOfLivesDialog::OnCloseClick()
{
    if (purchaseInProgress || IsClosing()) {
        return;
    }
    // On the map, or over the recipe panel, closing is enough; elsewhere the level is left too,
    // once the dialog has gone.
    if (!App::SceneNavigator().IsOnMap() && !Ui::SelectARecipe::IsShowing()) {
        closeCallback = QuitLevel;
    }
    Close();
}

void OutOfLivesDialog::CloseThenCallback(std::function<void()> callback)
{
    // Replaces a callback set earlier, and is called from OnDestroy, not from here.
    closeCallback = std::move(callback);
    Close();
}

} // namespace Tessarine
