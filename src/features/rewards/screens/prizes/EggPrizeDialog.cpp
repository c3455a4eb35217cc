/*
 * Lets the player pick one of several eggs, reveals the prize and may offer to multiply it. The
 * prize is settled in LoadPrize before any tap, so the pick decides only which egg plays the
 * winning animation. The state goes from PickingEgg through HatchingEggs and WaitingForClose to
 * Closing, and taps that do not fit it are ignored. GrantPrize gives the prize itself, once, while
 * ApplyMultiplier adds only the extra shares, paid for with coins or a video.
 */
#include "features/rewards/screens/prizes/EggPrizeDialog.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlatformEvents.h"
#include "app/events/PlayerEvents.h"
#include "app/localization/LocalText.h"
#include "content/items/TemporalItem.h"
#include "content/maps/InventoryItems.h"
#include "engine/particles/ParticleSystem.h"
#include "features/rewards/loot/SurpriseLootTableDescription.h"
#include "features/rewards/screens/prizes/RareRewardBanner.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "profile/cloud/VarnokStorage.h"
#include "profile/save/SaveTogether.h"
#include "services/ads/video/SupersonicManager.h"
#include "services/ads/video/VideoConfirmation.h"
#include "services/tunables/VideoSSTValues.h"
#include "telemetry/CorvelMetrics.h"
#include "tutorial/DialogSequence.h"
#include "tutorial/TutorialEvents.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/RewardMoment.h"
#include "ui/widgets/UIUtils.h"
#include "ui/widgets/motion/FadeCanvasGroup.h"

namespace Tessarine {

namespace {

/// Only the chicken offers a multiplier.
constexpr const char* MULTIPLIER_LOCATION = "SurpriseChicken";

constexpr float SECONDS_TO_SEE_PRIZE_TAKEN = 0.2f;

DialogSequence* TutorialDueFor(const SurpriseLootDescription& loot)
{
    // The result is null when the loot has no temporal item, the item has no tutorial, or the
    // tutorial is already complete.
    DialogSequence* tutorial = loot.UseTemporalItem ? loot.TemporalItem->TutorialSequence : nullptr;
    return tutorial && !tutorial->IsComplete() ? tutorial : nullptr;
}

/// Lives come to nothing once all hearts are full.
bool HasRoomFor(const SurpriseLootDescription& loot, int times)
{
    // With 5 hearts at most and 3 left, 2 are missing: a prize of one life fits twice but not
    // three times. Loot other than lives fits whatever the count.
    const int missingLives = Metagame().MaxLives() - Metagame().CurrentLives();
    return loot.LootItem != InventoryItems::Life() || loot.ItemQuantity * times <= missingLives;
}

} // namespace

void EggPrizeDialog::Describe(Engine::Fields<EggPrizeDialog>& fields)
{
    fields.Add("rewardMoment", &EggPrizeDialog::rewardMoment);
    fields.Add("fadeCanvas", &EggPrizeDialog::fadeCanvas);
    fields.Add("descriptionText", &EggPrizeDialog::descriptionText);
    fields.Add("iconImage", &EggPrizeDialog::iconImage);
    fields.Add("rewardParent", &EggPrizeDialog::rewardParent);
    fields.Add("eggParent", &EggPrizeDialog::eggParent);
    fields.Add("closeButton", &EggPrizeDialog::closeButton);
    fields.Add("explosionEffect", &EggPrizeDialog::explosionEffect);
    fields.Add("eggParents", &EggPrizeDialog::eggParents);
    fields.Add("secondaryHatchDelay", &EggPrizeDialog::secondaryHatchDelay);
    fields.Add("VideoButton", &EggPrizeDialog::VideoButton);
    fields.Add("CoinButton", &EggPrizeDialog::CoinButton);
    fields.Add("CostText", &EggPrizeDialog::CostText);
    fields.Add("godRayParticles", &EggPrizeDialog::godRayParticles);
    fields.Add("prompt", &EggPrizeDialog::prompt);
    fields.Method("OnCloseButtonClicked", &EggPrizeDialog::OnCloseButtonClicked);
    fields.Method("OnBuyClick", &EggPrizeDialog::OnBuyClick);
    fields.Method("OnAdClick", &EggPrizeDialog::OnAdClick);
}

Engine::Handle<EggPrizeDialog> EggPrizeDialog::Show(ObjectHandle prefab, const SurpriseLootTableDescription& table,
                                                    Engine::Handle<RewardEgg> eggPrefab, bool requiresMultiplierOffer)
{
    const auto dialog = DialogManager::Instance()->ShowDialog<EggPrizeDialog>(prefab);
    dialog->Initialize(table, eggPrefab, requiresMultiplierOffer);
    return dialog;
}

void EggPrizeDialog::Initialize(const SurpriseLootTableDescription& table, Engine::Handle<RewardEgg> eggPrefab,
                                bool requiresMultiplierOffer)
{
    // Only the address is kept, so the table must outlive the dialog, which goes back to it in
    // GrantPrize.
    lootTable = &table;
    if (requiresMultiplierOffer) {
        // The tunables have to be read before the cost is shown and the buttons are judged further
        // down.
        multiplier.ReadTunables();
        SupersonicManager::Instance().videoRewardGranted.Add(this, &EggPrizeDialog::OnVideoRewardGranted);
        SupersonicManager::Instance().OnVideoEnded.Add(this, &EggPrizeDialog::OnVideoEnded);
    }
    if (CostText) {
        CostText->SetText(std::to_string(multiplier.Cost()));
    }
    LoadPrize();
    CreateEggs(eggPrefab);
    // The close button is hidden along with the prize, so it cannot be pressed before an egg has
    // hatched.
    ShowPrize(false);
    RefreshMultiplierButtons();
    App::EventManager().RegisterListenerForEvent<Events::NetworkMonitorEvent>(
        this, [this](auto&) { RefreshMultiplierButtons(); });
}

void EggPrizeDialog::LoadPrize()
{
    surpriseLoot = lootTable->GetPendingReward();
    // The prize stays pending in the table until GrantPrize clears it, so showing it does not use
    // it up.
    lootTable->SetPendingReward(Prize());
    tutorialForTemporalItem = TutorialDueFor(Prize());

    Owner().Find<RewardEggText>()->UpdateText(Prize());
    Owner().Find<RareRewardBannerSpawner>()->SetReward(Prize());
    iconImage->SetSprite(Prize().SupplementalSprite);
    rewardMoment->LoadRewardMoment();
}

void EggPrizeDialog::CreateEggs(Engine::Handle<RewardEgg> eggPrefab)
{
    for (size_t slot = 0; slot < EggCount; ++slot) {
        const auto egg = rewardEggs.emplace_back(Instantiate(eggPrefab, eggParents.at(slot)));
        egg->Owner().SetLayerRecursively(Owner().Layer());
        egg->OnClicked.Add(this, &EggPrizeDialog::OnEggClicked);
        // What these eggs hold is only for show. GrantPrize gives the prize from LoadPrize and
        // does not look at them.
        egg->SetReward(*lootTable->ChooseRewardFromAvailableLoot(true));
    }
}

void EggPrizeDialog::ShowPrize(bool isShown)
{
    descriptionText->Owner().SetActive(isShown);
    iconImage->Owner().SetActive(isShown);
    closeButton->SetActive(isShown);
}

void EggPrizeDialog::GrantPrize(const std::string& location)
{
    // Later calls do nothing, so the prize is given and the event sent at most once.
    if (!std::exchange(isPrizeGranted, true)) {
        // Clearing the pending prize and granting it belong in one save. If only the first were
        // kept, the prize would be lost; if only the second, it could be given again.
        Persistence::SaveTogether([&] {
            lootTable->ClearPendingReward();
            Prize().GrantReward(location);
        });
        App::EventManager().SendEvent<Events::EggPrizeGranted>();
    }
}

void EggPrizeDialog::OnEggClicked(RewardEgg& egg)
{
    if (state != State::PickingEgg) {
        return;
    }
    // The state changes before anything plays, so a second tap, on this egg or another, is turned
    // away above.
    state = State::HatchingEggs;
    if (prompt) {
        HideInMotion(prompt);
    }
    for (const auto& each : rewardEggs) {
        each->StopTakingTaps();
    }
    clickedEgg = egg;
    // Only the clicked egg is listened to, so the hatching of the others does not reveal the prize
    // again.
    egg.OnEggHatched.Add(this, &EggPrizeDialog::OnEggHatched);
    egg.PlaySelectedHatchAnimation();
    rewardParent->PlayAnimationOnClickedEggHatched(egg.Owner());
    CallAfter(secondaryHatchDelay, [this] { HatchOtherEggs(); });
}

void EggPrizeDialog::HatchOtherEggs()
{
    for (const auto& egg : rewardEggs) {
        if (egg != clickedEgg) {
            egg->PlayUnselectedHatchAnimation();
        }
    }
}

void EggPrizeDialog::OnEggHatched()
{
    state = State::WaitingForClose;
    const auto explosion = Instantiate(explosionEffect, Owner());
    explosion->Owner().SetLayerRecursively(Owner().Layer());
    explosion->Play();
    ShowPrize(true);
    // Listeners are told before isPrizeGranted is tested, so a prize that one of them grants right
    // here is still sent to the cloud at once.
    OnPrizeRevealed();
    if (isPrizeGranted) {
        // Until the cloud knows, the player's other devices still offer the treat or the card that the prize has cost.
        Persistence::VarnokStorage::Instance().DoNetworkSavesImmediately(false);
    }
    App::EventManager().SendEvent(Events::FueEvent{"EggPicked"});
    rewardMoment->PlayOpenAnim();
    RefreshMultiplierButtons();
}

void EggPrizeDialog::RefreshMultiplierButtons()
{
    // The room is checked for the extra shares alone. With a factor of 3, two more prizes must
    // fit, so lives are not sold to a player who could not hold them all.
    const bool isOnOffer = state == State::WaitingForClose && !purchaseInProgress && !isWatchingVideo &&
                           HasRoomFor(Prize(), multiplier.Factor() - 1);
    ShowOrHideInMotion(CoinButton, isOnOffer && multiplier.CanBuy());
    ShowOrHideInMotion(VideoButton, isOnOffer && multiplier.CanWatch());
}

void EggPrizeDialog::OnBuyClick()
{
    if (CanClose() && !purchaseInProgress) {
        // Paying and receiving share one save, and a purchase that fails leaves the prize as it
        // was.
        Persistence::SaveTogether([&] {
            if (multiplier.Buy()) {
                ApplyMultiplier();
            }
        });
    }
    RefreshMultiplierButtons();
}

void EggPrizeDialog::OnAdClick()
{
    // The handle of the confirmation is tested too, so that repeated taps do not stack a second
    // question on the first.
    if (!CanClose() || purchaseInProgress || videoAdConfimationDialog || !multiplier.CanWatch()) {
        return;
    }
    // The answer may come after this dialog is gone. A handle is then empty and the answer is
    // ignored, where a plain `this` would dangle.
    const auto onResult = [self = Engine::Handle<EggPrizeDialog>(this)](GenericYesNoDialog::DialogResult result) {
        if (self && result == GenericYesNoDialog::DialogResult::YesButtonClicked) {
            self->StartVideo();
        }
    };
    videoAdConfimationDialog = ShowVideoConfirmation(Localized("VideoAdConfimationBody_DoubleReward"), onResult);
}

void EggPrizeDialog::StartVideo()
{
    // The video may have gone while the player was being asked.
    isWatchingVideo = multiplier.CanWatch();
    // With the flag set, this hides both offers before the video starts. If there is no video any
    // more, it takes away the button that promised one.
    RefreshMultiplierButtons();
    if (isWatchingVideo) {
        UIUtils::SafeSetActive(godRayParticles, false);
        SupersonicManager::Instance().ShowRewardedVideo(VideoSSTValues::eggPrizeMultiplierPlacement);
    }
}

void EggPrizeDialog::OnVideoRewardGranted(const VideoReward& reward)
{
    // The manager is shared, so rewards for other placements arrive here as well. The reward must
    // come before OnVideoEnded, which clears isWatchingVideo; after that it would be ignored.
    if (!isWatchingVideo || purchaseInProgress || reward.location != VideoSSTValues::eggPrizeMultiplierPlacement) {
        return;
    }
    CorvelMetrics::Instance().LogWUB2VideoEvent(MULTIPLIER_LOCATION, "VideoAdsDoubleReward", "Completed");
    App::EventManager().SendEvent(
        Events::UIBehavior{MULTIPLIER_LOCATION, "VideoAds", "VideoAdsDoubleRewards", "Completed"});
    Persistence::SaveTogether([this] { ApplyMultiplier(); });
}

void EggPrizeDialog::OnVideoEnded()
{
    // Ends of videos that this dialog did not start are passed over. If the player got no reward,
    // the refresh can bring the offers back; after a reward, purchaseInProgress keeps them hidden.
    if (std::exchange(isWatchingVideo, false)) {
        UIUtils::SafeSetActive(godRayParticles, true);
        rewardMoment->PlayOpenAnim();
        RefreshMultiplierButtons();
    }
}

void EggPrizeDialog::ApplyMultiplier()
{
    // The flag is not cleared once the reward is given, so the prize is multiplied at most once.
    purchaseInProgress = true;
    Owner().Find<RewardEggText>()->UpdateText(Prize(), multiplier.Factor());
    // The first share is left to GrantPrize. With a factor of 2 the text shows the doubled prize,
    // but only 1 share is added here.
    Prize().GrantReward(MULTIPLIER_LOCATION, multiplier.Factor() - 1);
    rewardMoment->PlayOpenAnim();
}

void EggPrizeDialog::OnCloseButtonClicked()
{
    if (!CanClose()) {
        return;
    }
    // Set before the fade, during which another tap on the button could otherwise start a second
    // closing.
    state = State::Closing;
    rewardMoment->StopParticles();
    eggParent->SetActive(false);
    if (fadeCanvas) {
        // No counter is in sight to which the prize could fly, so it is seen to be taken where it stands.
        iconImage->Owner().Find<Engine::Animator>()->Play("Taken");
        // The dialog must live through the delay and the fade, so CloseDialog, which destroys it,
        // is called only when the fade is done.
        CallAfter(SECONDS_TO_SEE_PRIZE_TAKEN, [this] { fadeCanvas->FadeOut([this] { CloseDialog(); }); });
    } else {
        CloseDialog();
    }
}

void EggPrizeDialog::CloseDialog()
{
    // The tutorial chosen in LoadPrize waits until now, so that it does not start over the prize.
    // The exchange empties the pointer, so it cannot begin twice.
    if (DialogSequence* tutorial = std::exchange(tutorialForTemporalItem, nullptr)) {
        tutorial->Begin(TemporalTutorialInitialState);
    }
    // Listeners receive a reference to the dialog, so they must be told before it is destroyed.
    OnClosed(*this);
    Destroy(Owner());
}

} // namespace Tessarine
