// The road of one feed: from the treat, through the laying, to the prize.

#include "features/rewards/screens/chicken/SurpriseChickenDialog.h"

#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "content/maps/Counters.h"
#include "content/maps/InventoryItems.h"
#include "features/rewards/chicken/SurpriseChickenManager.h"
#include "features/rewards/loot/SurpriseLootTableItems.h"
#include "features/rewards/screens/DailyFeatures.h"
#include "features/rewards/screens/prizes/EggPrizeDialog.h"
#include "profile/IPlayerProfile.h"
#include "profile/save/SaveTogether.h"

namespace Tessarine {

using enum SurpriseChickenFeedType;

namespace {

constexpr const char* IDLE_STATE = "idle";
// Feed looks a name up by the numeric value of the feed type, so the order here must follow
// SurpriseChickenFeedType. A type added there without a name here makes `at` throw.
constexpr std::array FEED_TYPE_NAMES = {"Crafted", "Gifted", "Daily", "Video"};

// Crafted and Video share the regular table, while Gifted and Daily have one each.
const SurpriseLootTableDescription& TableOf(SurpriseChickenFeedType type)
{
    if (type == Gifted) {
        return *SurpriseLootTableItems::SurpriseChickenGiftedLootTable();
    }
    return type == Daily ? *SurpriseLootTableItems::SurpriseChickenDailyLootTable()
                         : *SurpriseLootTableItems::SurpriseChickenLootTable();
}

bool SpendFreeTreat()
{
    SurpriseChickenManager& chicken = SurpriseChickenManager::Instance();
    if (!chicken.HasFreeTreats()) {
        return false;
    }
    chicken.UseFreeTreat();
    return true;
}

// The result is read as soon as SpendInventory returns, so this counts on the callback having run
// by then. If it never runs, the treat counts as not spent.
bool SpendTreat(const InventoryItem* treat)
{
    bool isSpent = false;
    Inventory().SpendInventory(treat, [&] { isSpent = true; });
    return isSpent;
}

} // namespace

bool SurpriseChickenDialog::HasPendingReward()
{
    return TableOf(Crafted).HasPendingReward() || TableOf(Daily).HasPendingReward();
}

const SurpriseLootTableDescription& SurpriseChickenDialog::GetCurrentLootTable() const
{
    return TableOf(feedType);
}

// Goes straight to the prize dialog for an egg that was stored but not yet paid. Video needs no
// entry, since its prizes lie in the table that Crafted also reads. Only the first table with a
// prize is served per call.
void SurpriseChickenDialog::ResumeWaitingEgg()
{
    for (const FeedType type : {Crafted, Gifted, Daily}) {
        if (TableOf(type).HasPendingReward()) {
            // Must come first, because ShowPrizeDialog finds the table through feedType.
            feedType = type;
            OnAnimatingEatingTreatDone();
            return;
        }
    }
}

void SurpriseChickenDialog::OnDailyFeedButtonClicked()
{
    if (CanFeed()) {
        Feed(Daily, SpendFreeTreat);
    }
}

void SurpriseChickenDialog::OnFeedButtonClicked()
{
    if (!CanFeed()) {
        return;
    }
    if (Inventory().CanSpendInventory(InventoryItems::BronzeTreatGifted())) {
        Feed(Gifted, [] { return SpendTreat(InventoryItems::BronzeTreatGifted()); });
    } else {
        Feed(Crafted, [] { return SpendTreat(InventoryItems::BronzeTreat()); });
    }
}

void SurpriseChickenDialog::OnVideoAdClicked()
{
    if (CanFeed()) {
        // Nothing is fed yet; the feed starts when the callback reports a watched video.
        watchVideoObject->SetCallbackActions([this] { OnVideoFinishedPlaying(); });
        watchVideoObject->PlayVideoForSurpriseChicken();
    }
}

void SurpriseChickenDialog::OnVideoFinishedPlaying()
{
    // Watching was the payment, so there is nothing left to take and `pay` cannot fail.
    Feed(Video, [] { return true; });
}

void SurpriseChickenDialog::Feed(FeedType type, const std::function<bool()>& pay)
{
    bool isFed = false;
    // The page hears of the payment at once, and must not offer the next treat.
    animatingEatingTreat = true;
    // Payment and prize share one SaveTogether, so that a treat is not saved as spent without its
    // prize. A failed payment stores nothing.
    Persistence::SaveTogether([&] {
        isFed = pay();
        if (isFed) {
            // StorePrize reads feedType, both to pick the table and to decide whether the feed is
            // tracked.
            feedType = type;
            StorePrize();
        }
    });
    // A failed payment frees the page again; a successful one keeps it busy until the egg is laid.
    animatingEatingTreat = isFed;
    if (isFed) {
        animatingEatingTreatInProgress = false;
        chickenFed();
        ReportTreat(FEED_TYPE_NAMES.at(static_cast<size_t>(type)), "Feed");
    }
    RefreshStateUI();
}

void SurpriseChickenDialog::StorePrize() const
{
    const SurpriseLootTableDescription& table = GetCurrentLootTable();
    Profile().GetCounters().Increment(Counters::BronzeTreatUsed());
    // The prize is fixed here, before the laying starts, so skipping the animation cannot change
    // it.
    table.SetPendingReward(*table.ChooseRewardFromAvailableLoot(true));
    // The daily feed stays out of the recent feeds; crafted, gifted and video feeds go in.
    if (feedType != Daily) {
        SurpriseChickenManager::Instance().TrackRecentFeed();
    }
}

// The animator may still be idle just after a feed, so idle alone does not mean done. Seen over
// successive calls, idle, laying, idle: the first does nothing, the second sets the flag, the
// third finishes.
void SurpriseChickenDialog::WatchEggLaying()
{
    if (!chickenAnimator->IsInState(IDLE_STATE)) {
        animatingEatingTreatInProgress = true;
    } else if (animatingEatingTreatInProgress) {
        OnAnimatingEatingTreatDone();
    }
}

void SurpriseChickenDialog::SkipEggLayingAnimation()
{
    // Finishing clears the flag, so a second tap does not open a second dialog.
    if (animatingEatingTreat) {
        OnAnimatingEatingTreatDone();
    }
}

void SurpriseChickenDialog::OnAnimatingEatingTreatDone()
{
    animatingEatingTreat = false;
    animatingEatingTreatInProgress = false;
    chickenAnimator->Play(IDLE_STATE, 0);
    // The dialog opens before the refresh, so that IsDialogBusy is true again although
    // animatingEatingTreat has just been cleared.
    ShowPrizeDialog();
    RefreshStateUI();
    chickenAnimationComplete();
}

void SurpriseChickenDialog::ShowPrizeDialog()
{
    prizeDialog = EggPrizeDialog::Show(prizeDialogPrefab, GetCurrentLootTable(), rewardEggPrefab, true);
    prizeDialog->OnPrizeRevealed.Add(this, &SurpriseChickenDialog::OnPrizeRevealed);
    prizeDialog->OnClosed.Add(this, &SurpriseChickenDialog::HandleOnPrizeDialogClosed);
}

void SurpriseChickenDialog::OnPrizeRevealed()
{
    // The prize is paid on reveal, not on closing, and before prizeRevealed is sent, so listeners
    // find it granted.
    prizeDialog->GrantPrize("SurpriseChicken");
    Kestro::Audio::PlaySound(Kestro::Audio::AudioEventList::PLAY_UI_BUTTON_SURPRISECHICKEN_SKIP);
    prizeRevealed();
}

void SurpriseChickenDialog::HandleOnPrizeDialogClosed(EggPrizeDialog& /*dialog*/)
{
    // Cleared before the refresh, or IsDialogBusy could still count the closing dialog.
    prizeDialog = {};
    RefreshStateUI();
    prizeDialogClosed();
}

} // namespace Tessarine
