/*
 * Runs the pregame dialog from its opening until the level starts or the player goes back. The
 * first run closes an older banner, sets up at most one kind of offer for extra moves and fills in
 * the texts. A purchase or a rewarded video writes the moves into the level and then calls
 * OnPlayClick, the same path as the Play button. Two flags guard the presses: isLeaving once the
 * way out has begun, and purchaseInProgress once an offer has been taken.
 */
#include "level/dialogs/ObjectiveBanner.h"

#include <fmt/format.h>

#include "app/App.h"
#include "app/AppEnvironment.h"
#include "app/events/EventManager.h"
#include "app/events/PlatformEvents.h"
#include "app/events/PlayerEvents.h"
#include "app/events/SceneEvents.h"
#include "app/flow/ISceneNavigator.h"
#include "app/localization/ILocalizer.h"
#include "app/localization/LocalText.h"
#include "board/view/ViewBoard.h"
#include "content/maps/InventoryItems.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/WhileAlive.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "level/LevelEvents.h"
#include "level/LevelQueries.h"
#include "level/dialogs/DialogStars.h"
#include "level/objective/ObjectiveAnimation.h"
#include "level/objective/ObjectiveStatusWidget.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/meta/DynamicDifficulty.h"
#include "services/ads/video/SupersonicManager.h"
#include "services/ads/video/VideoConfirmation.h"
#include "services/tunables/KillSwitchService.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "shell/hud/Hud.h"
#include "social/SocialFactory.h"
#include "social/friends/ProfileDialog.h"
#include "social/leaderboards/PerLevelLeaderBoardWidget.h"
#include "store/OfferDescription.h"
#include "store/StoreEvents.h"
#include "store/lives/Lives.h"
#include "store/offers/CoinPurchase.h"
#include "telemetry/CorvelMetrics.h"
#include "telemetry/WendermoorObject.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {
namespace {

constexpr const char* METRICS_SOURCE = "Play With Coins";
// Counted from zero, so the closing animation has to be the animator's third clip. Its length sets
// how long DestroyAfterAnimation waits.
constexpr size_t OUTRO_CLIP = 2;
constexpr int DEFAULT_EXTRA_MOVES = 1;
constexpr int DEFAULT_EXTRA_MOVES_COST = 10;

// Set in the first run and not reset when a banner is destroyed, so Instance relies on the handle
// to tell whether its object still exists.
constinit Engine::Handle<ObjectiveBanner> openBanner;

/// The HUD counts them in as it starts, so over a board that is already there they would be paid for and lost. So would
/// any that are bought again while the first are still kept, for a level that could not be loaded.
bool CanUseExtraMoves(const LevelDescription& level)
{
    // Lives count because both offers end in OnPlayClick, which shows the out-of-lives dialog
    // instead of the level when none are left.
    return level.RequiresPlayWithExtraMoves && FindMovesLimit(level) && !Lives::AreUsedUp() &&
           !View::ViewBoard::InstanceOrNull() && level.extraMovesAvailable == 0;
}

std::string ExtraMovesText(int count)
{
    const InventoryItem& item = *InventoryItems::PlayWithExtraMoves();
    // A count of 1 gives "+1" with the singular name, 3 gives "+3" with the plural. Zero would
    // take the singular too, but both offers hide their button unless the count is positive.
    return fmt::format("+{} {}", count, count < 2 ? item.NameSingular() : item.NamePlural());
}

/// It keeps its place, or the panel would jump just before it leaves.
void FadeInPlace(Engine::Handle<Engine::SceneObject> button)
{
    constexpr float FADE_SECONDS = 0.1f;
    if (button) {
        const auto group = button->FindOrAdd<Engine::CanvasGroup>();
        // Unscaled, so the fade does not depend on the game's time scale. The group is captured by
        // value because the tween outlives this call.
        Engine::Tween::Value(button, 1, 0, FADE_SECONDS, [group](float alpha) { group->SetAlpha(alpha); }).Unscaled();
    }
}

} // namespace

void ObjectiveBanner::Describe(Engine::Fields<ObjectiveBanner>& fields)
{
    fields.Add("title", &ObjectiveBanner::title);
    fields.Add("levelTitle", &ObjectiveBanner::levelTitle);
    fields.Add("levelNumber", &ObjectiveBanner::levelNumber);
    fields.Add("description", &ObjectiveBanner::description);
    fields.Add("animator", &ObjectiveBanner::animator);
    fields.Add("objectivesWidget", &ObjectiveBanner::objectivesWidget);
    fields.Add("objectiveAnimation", &ObjectiveBanner::objectiveAnimation);
    fields.Add("difficultyLabel", &ObjectiveBanner::difficultyLabel);
    fields.Add("promotionEventDisplay", &ObjectiveBanner::promotionEventDisplay);
    fields.Add("LeaderBoardWidget", &ObjectiveBanner::LeaderBoardWidget);
    fields.Add("requiresExtraMovesFeature", &ObjectiveBanner::requiresExtraMovesFeature);
    // The registered name has a leading underscore that the member lacks, so data that refers to
    // the field by name has to use this spelling.
    fields.Add("_playWithCoinsOffer", &ObjectiveBanner::playWithCoinsOffer);
    fields.Add("CoinButton", &ObjectiveBanner::CoinButton);
    fields.Add("CostText", &ObjectiveBanner::CostText);
    fields.Add("extraMovesCoinsText", &ObjectiveBanner::extraMovesCoinsText);
    fields.Add("VideoButton", &ObjectiveBanner::VideoButton);
    fields.Add("extraMovesVideoAdText", &ObjectiveBanner::extraMovesVideoAdText);
    fields.Method("OnPlayClick", &ObjectiveBanner::OnPlayClick);
    fields.Method("OnBackClick", &ObjectiveBanner::OnBackClick);
    fields.Method("OnBuyClick", &ObjectiveBanner::OnBuyClick);
    fields.Method("OnAdClick", &ObjectiveBanner::OnAdClick);
}

ObjectiveBanner::ObjectHandle ObjectiveBanner::Create(ObjectHandle prefab, LevelDescription& level,
                                                      const std::string& levelNickName)
{
    const auto dialog = DialogManager::Instance()->ShowDialog<ObjectiveBanner>(prefab);
    // Must be set before OnFirstRun, which dereferences it unchecked. Only the pointer is kept,
    // and an accepted offer writes through it, so the level has to outlive the dialog.
    dialog->levelDescription = &level;
    dialog->levelNickname = levelNickName;
    return dialog->Owner();
}

Engine::Handle<ObjectiveBanner> ObjectiveBanner::Instance()
{
    return openBanner;
}

EventPromotionIconAvailableDisplay::GetPromotionLevelStartRewardAvailableDelegate&
ObjectiveBanner::GetPromotionLevelStartRewardAvailable()
{
    // Created on first use and shared by all banners. Returning it by reference lets a promotion
    // install its answer before any banner is open.
    static EventPromotionIconAvailableDisplay::GetPromotionLevelStartRewardAvailableDelegate hook;
    return hook;
}

void ObjectiveBanner::OnFirstRun()
{
    // The new banner is registered before the old one closes, so Instance already answers with the
    // new one while the old one is still leaving.
    if (const Engine::Handle<ObjectiveBanner> previous = std::exchange(openBanner, this)) {
        previous->CloseWithoutNavigation();
    }
    if (requiresExtraMovesFeature) {
        OfferExtraMoves();
    }
    DynamicDifficulty::Instance().LoadDynamicDifficulty(levelDescription);
    ShowLevel();
    promotionEventDisplay.SetupPromotionRewards(GetPromotionLevelStartRewardAvailable(), levelDescription);
    ShowLeaderBoard();
    SocialFactory::Facebook().OnSocialNetworkLogin.Add(this, [this](SocialNetwork) { ShowLeaderBoard(); });
    IEventManager& events = App::EventManager();
    // OnPlayClick does not close the banner when it finds no lives left. That is left to this
    // listener.
    events.RegisterListenerForEvent<Events::OutOfLivesDialogShown>(this, [this](auto&) { CloseWithoutNavigation(); });
    events.SendEvent<Events::ScreenVeilEnabled>();
}

void ObjectiveBanner::OnDestroy()
{
    // Both ways of leaving close the leaderboard themselves. This covers a banner that is
    // destroyed without having taken either.
    if (!isLeaving) {
        PerLevelLeaderBoardWidget::Close(false);
    }
    if (Engine::World::Instance().IsPlaying()) {
        App::EventManager().SendEvent<Events::ScreenVeilDisabled>();
    }
}

void ObjectiveBanner::OfferExtraMoves()
{
    const KillSwitchService& switches = KillSwitchService::Instance();
    // Both start hidden, so every early return and every disabled switch leaves the player without
    // an offer instead of with whatever the prefab shows.
    UIUtils::SafeSetActive(CoinButton, false);
    UIUtils::SafeSetActive(VideoButton, false);
    if (!switches.IsFeatureEnabled(SstKeyExtraMovesAtGameStartEnabled)) {
        return;
    }
    // Coins come first: with both switches on, only coins are offered, and the video listeners are
    // never registered.
    if (switches.IsFeatureEnabled(SstKeyExtraMovesAtGameStartCoins)) {
        OfferMovesForCoins();
    } else if (switches.IsFeatureEnabled(SstKeyExtraMovesAtGameStartAds)) {
        OfferMovesForVideo();
    }
}

void ObjectiveBanner::OfferMovesForCoins()
{
    const ServerSideTunablesManager& tunables = ServerSideTunablesManager::Instance();
    extraMoves = tunables.GetIntProperty("extraMovesAtGameStartCoinsValue", DEFAULT_EXTRA_MOVES);
    UIUtils::SafeSetActive(CoinButton, extraMoves > 0 && CanUseExtraMoves(*levelDescription));
    playWithCoinsOffer->SetCost(tunables.GetIntProperty("playWithExtraMovesCoinsCost", DEFAULT_EXTRA_MOVES_COST));
    // The offer is changed in place and needs at least one item. Its quantity has to equal
    // extraMoves, because OnOfferSuccessful spends that same number from the inventory.
    playWithCoinsOffer->InventoryItems.at(0).Quantity = extraMoves;
    ShowText(CostText, playWithCoinsOffer->CostString());
    ShowText(extraMovesCoinsText, ExtraMovesText(extraMoves));
}

void ObjectiveBanner::OfferMovesForVideo()
{
    SupersonicManager& videos = SupersonicManager::Instance();
    extraMoves = videos.GetTunable(VideoSSTValues::playWithExtraMovesPlacement, DEFAULT_EXTRA_MOVES);
    ShowText(extraMovesVideoAdText, ExtraMovesText(extraMoves));
    RefreshVideoButton();
    videos.videoRewardGranted.Add(this, &ObjectiveBanner::OnVideoRewardGranted);
    // Whether a video can be offered may change with the connection while the dialog is open, so
    // the button is checked again at each such event.
    App::EventManager().RegisterListenerForEvent<Events::NetworkMonitorEvent>(this,
                                                                              [this](auto&) { RefreshVideoButton(); });
}

void ObjectiveBanner::RefreshVideoButton()
{
    // Once a reward has been written into the level, CanUseExtraMoves is false, so a later network
    // event cannot bring the button back.
    const bool isOffered = extraMoves > 0 && CanUseExtraMoves(*levelDescription) &&
                           SupersonicManager::Instance().CanOfferVideo(VideoSSTValues::playWithExtraMovesPlacement);
    UIUtils::SafeSetActive(VideoButton, isOffered);
}

void ObjectiveBanner::ShowLevel()
{
    const LevelDescription& level = *levelDescription;
    if (objectivesWidget) {
        objectivesWidget->levelDescription = &level;
    } else if (objectiveAnimation) {
        objectiveAnimation->levelDescription = &level;
    }
    ShowText(title, level.Title());
    ShowText(levelTitle, AppEnvironment::IsReleaseBuild() ? "" : levelNickname);
    ShowText(description, level.GenerateGoalsAndLimitsString());
    ShowText(levelNumber, LevelNumberText(level));
    UIUtils::SafeSetActive(difficultyLabel, level.Difficulty == LevelDescription::LevelDifficulty::Hard);
    if (const auto stars = Owner().Find<DialogStars>()) {
        stars->InitializeToMaxEarnedForLevel(level);
    }
}

void ObjectiveBanner::ShowLeaderBoard()
{
    // A login can arrive while the dialog is on its way out. Without the isLeaving check the
    // leaderboard would be created again just after it was closed.
    if (LeaderBoardWidget && !isLeaving && Metagame().AreWeOnTheMainCampaign()) {
        PerLevelLeaderBoardWidget::Create(LeaderBoardWidget, levelDescription, Owner());
    }
}

void ObjectiveBanner::OnPlayClick()
{
    if (isLeaving) {
        return;
    }
    if (Lives::AreUsedUp()) {
        Hud::Instance()->ShowOutOfLivesDialog(false);
    } else {
        StartRoutine(DestroyAfterAnimation(true));
    }
}

void ObjectiveBanner::OnBackClick()
{
    if (isLeaving) {
        return;
    }
    // With a board behind the dialog, Back has to navigate to the map. Without one, it is enough
    // to play the outro and go.
    if (View::ViewBoard::InstanceOrNull()) {
        App::SceneNavigator().GoToMap();
        CloseWithoutNavigation();
    } else {
        StartRoutine(DestroyAfterAnimation(false));
    }
    // Listeners hear of Back at once, while the dialog may still be moving out.
    // onPlayClickCallback, in contrast, waits until the outro is over.
    onBackClickCallback();
    App::EventManager().SendEvent<Events::LevelDialogClosed>();
}

void ObjectiveBanner::CloseWithoutNavigation()
{
    // Set first, so that no further press or login acts on a dialog that is leaving. Neither
    // callback is called from here; OnBackClick does that itself.
    isLeaving = true;
    ProfileDialog::CloseOpenProfile();
    PerLevelLeaderBoardWidget::Close(true);
    LeaveInMotion(Owner());
}

void ObjectiveBanner::OnBuyClick()
{
    // Tested from left to right, so the store can open only when no offer has been taken and the
    // banner is not leaving.
    if (!purchaseInProgress && !isLeaving && CanAffordElseShowStore(*playWithCoinsOffer, METRICS_SOURCE)) {
        Profile().PurchaseOffer(playWithCoinsOffer, [this](IOffer* offer) { OnOfferSuccessful(offer); });
    }
}

void ObjectiveBanner::OnOfferSuccessful(IOffer* offer)
{
    FadeInPlace(CoinButton);
    FadeInPlace(VideoButton);
    // Stays set for the rest of the banner's life, so neither offer button starts anything again.
    purchaseInProgress = true;
    levelDescription->extraMovesAvailable = extraMoves;
    // The moves are used at once instead of being kept. With extraMoves at 3, the offer's quantity
    // is 3, the level receives 3 and 3 are spent here.
    Inventory().SpendInventory(InventoryItems::PlayWithExtraMoves(), extraMoves);
    App::EventManager().SendEvent(Events::VirtualCurrencySpent{offer, METRICS_SOURCE});
    OnPlayClick();
}

void ObjectiveBanner::OnAdClick()
{
    if (purchaseInProgress || isLeaving) {
        return;
    }
    // Checked again at the press, since the video may have gone since the button was shown.
    if (SupersonicManager::Instance().GetIsVideoAvailable(VideoSSTValues::playWithExtraMovesPlacement)) {
        const Replacements count{{ILocalizer::COUNT, std::to_string(extraMoves)}};
        ShowVideoConfirmation(Localized("VideoAdConfimationBody_ExtraMove", count),
                              Engine::WhileAlive(this, &ObjectiveBanner::HandleVideoAdConfimationDialogResult));
    }
    // Hidden in both cases: when no video is left, and while the question is open, so that it
    // cannot be asked twice.
    UIUtils::SafeSetActive(VideoButton, false);
}

void ObjectiveBanner::HandleVideoAdConfimationDialogResult(GenericYesNoDialog::DialogResult result)
{
    if (result == GenericYesNoDialog::DialogResult::YesButtonClicked) {
        SupersonicManager::Instance().ShowRewardedVideo(VideoSSTValues::playWithExtraMovesPlacement);
    }
    // Undoes the hiding in OnAdClick, so that a player who declines can still change their mind if
    // a video can be offered.
    RefreshVideoButton();
}

void ObjectiveBanner::OnVideoRewardGranted(const VideoReward& reward)
{
    // Rewards for other placements arrive here too and must not add moves to this level.
    if (reward.location != VideoSSTValues::playWithExtraMovesPlacement) {
        return;
    }
    CorvelMetrics::Instance().LogWUB2VideoEvent("GameStart", "VideoAdsMoves", "Completed");
    WendermoorObject::Instance().ReportUIBehavior("GameStart", "VideoAds", "VideoAdsMoves", "Completed");
    // Unlike bought moves, these go straight to the level without passing through the inventory.
    // They have to be there before OnPlayClick leads on to entering it.
    levelDescription->extraMovesAvailable = extraMoves;
    purchaseInProgress = true;
    OnPlayClick();
}

Engine::Routine ObjectiveBanner::DestroyAfterAnimation(bool playLevel)
{
    isLeaving = true;
    ProfileDialog::CloseOpenProfile();
    PerLevelLeaderBoardWidget::Close(true);
    animator->SetTrigger("Pop");
    // Real time, so the wait ends even when the game's time scale is zero.
    co_await Engine::RealSeconds(animator->Clips().at(OUTRO_CLIP).length);
    if (playLevel) {
        StartLevel();
    }
    // Comes last because StartLevel still uses the banner's level and callbacks.
    Destroy(Owner());
}

void ObjectiveBanner::StartLevel()
{
    // An existing board has its level loaded and only waits to begin. Otherwise the level has to
    // be entered first.
    if (const auto board = View::ViewBoard::InstanceOrNull()) {
        board->StartTheDamnGameAlready();
    } else {
        Metagame().EnterLevel(levelDescription);
        Hud::Instance()->ShowedPregameDialog();
    }
    onPlayClickCallback();
    App::EventManager().SendEvent(Events::PlayLevelClicked{levelDescription});
}

} // namespace Tessarine
