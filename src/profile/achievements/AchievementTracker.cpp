/*
 * Compares the tiers that statistics have reached with those saved as earned and claimed, and
 * hands out the rewards in between. A change of a statistic goes through AnnounceNewTier, which
 * records the tier and sends an event; Initialize and newly loaded data go through
 * AwardTiersReached, which records without one. Claiming is a separate step, one tier per call,
 * and leaves the granting to the caller.
 */
#include "profile/achievements/AchievementTracker.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "content/meta/AchievementDescription.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/save/GamePersistableManager.h"
#include "tutorial/DialogSequence.h"

namespace Tessarine::Meta {

namespace {

// One below the first tier, so that claimed + 1 gives tier 0 when nothing has been claimed yet.
constexpr int NO_TIER = -1;

std::unique_ptr<AchievementTracker>& TheTracker()
{
    static std::unique_ptr<AchievementTracker> instance;
    return instance;
}

} // namespace

void AchievementTracker::Create()
{
    // Stored before Initialize, so Instance already answers during it. A second Create destroys
    // the earlier tracker, and pointers to that one end with it.
    TheTracker() = std::make_unique<AchievementTracker>();
    TheTracker()->Initialize();
}

AchievementTracker* AchievementTracker::Instance()
{
    return TheTracker().get();
}

void AchievementTracker::Initialize()
{
    achievementData = Persistence::GamePersistableManager::GetPersistable<AchievementData>(this);
    if (const AchievementList* list = AchievementList::Instance()) {
        achievementList = list->Items();
    }
    IPlayerStats& playerStats = Profile().GetStats();
    for (AchievementDescription* achievement : achievementList) {
        playerStats.OnStatChanged(achievement->GetTrackingStat())
            .Add(this, [this, achievement](const IStatistic*, int) { AnnounceNewTier(*achievement); });
    }
    // Comes last because it needs both the record and the list. It picks up tiers reached before
    // the callbacks were added.
    AwardTiersReached();
}

void AchievementTracker::OnNetworkDataLoaded(const Persistence::PersistableType& /*type*/,
                                             const std::shared_ptr<Persistence::IPersistable>& newData)
{
    // The new record must be in place before tiers are awarded, or they would be written to the
    // old one. The cast is unchecked and relies on this tracker having asked for AchievementData
    // alone.
    achievementData = std::static_pointer_cast<AchievementData>(newData);
    AwardTiersReached();
}

void AchievementTracker::AnnounceNewTier(AchievementDescription& achievement)
{
    if (AwardAchievementTier(achievement)) {
        App::EventManager().SendEvent(Events::AchievementTierCompleted{&achievement});
    }
}

void AchievementTracker::AwardTiersReached()
{
    for (const AchievementDescription* achievement : achievementList) {
        AwardAchievementTier(*achievement);
    }
}

/// Awards the highest tier that the statistic reaches. False when that is nothing new.
bool AchievementTracker::AwardAchievementTier(const IAchievement& achievement)
{
    // With no tier reached this is -1, which is never above the earned tier, so nothing is saved.
    const int tier = achievement.GetCurrentTier() - 1;
    if (tier <= GetHighestEarnedTierForAchievement(achievement)) {
        return false;
    }
    // Only the highest tier is kept, and those below it count as earned too. A jump from tier 0 to
    // tier 2 leaves both 1 and 2 to be claimed.
    achievementData->highestAchievementTierEarned[achievement.Key()] = tier;
    achievementData->OnDataChanged();
    return true;
}

int AchievementTracker::GetHighestClaimedTierForAchievement(const IAchievement& achievement) const
{
    // There is no upper limit here: a claim saved above the last tier just leaves nothing pending.
    return std::max(achievementData->highestAchievementTierClaimed.ValueOr(achievement.Key(), NO_TIER), NO_TIER);
}

int AchievementTracker::GetHighestEarnedTierForAchievement(const IAchievement& achievement) const
{
    const int saved = achievementData->highestAchievementTierEarned.ValueOr(achievement.Key(), NO_TIER);
    // Keeps the tier within the achievement's present list, since rewards are looked up by it. A
    // saved 4 reads as 2 when there are three tiers, and as -1 when there are none.
    return std::clamp(saved, NO_TIER, achievement.TierCount() - 1);
}

bool AchievementTracker::HasPendingRewards(const IAchievement& achievement) const
{
    return GetHighestClaimedTierForAchievement(achievement) < GetHighestEarnedTierForAchievement(achievement);
}

std::vector<IAchievement*> AchievementTracker::GetAchievementsWithPendingRewards() const
{
    std::vector<IAchievement*> pending(achievementList.begin(), achievementList.end());
    std::erase_if(pending, [this](const IAchievement* achievement) { return !HasPendingRewards(*achievement); });
    return pending;
}

const std::vector<InventoryItem*>*
AchievementTracker::GetAndClaimNextTierForAchievement(const IAchievement& achievement, bool claimedDuringPendingCatchUp)
{
    if (!HasPendingRewards(achievement)) {
        return nullptr;
    }
    // With none claimed and tier 1 earned, successive calls answer tier 0, tier 1 and then null.
    const int tier = GetHighestClaimedTierForAchievement(achievement) + 1;
    ClaimAchievementTier(achievement, tier, claimedDuringPendingCatchUp);
    return &achievement.GetRewardsForTier(tier);
}

void AchievementTracker::ClaimAchievementTier(const IAchievement& achievement, int tier,
                                              bool claimedDuringPendingCatchUp)
{
    achievementData->highestAchievementTierClaimed[achievement.Key()] = tier;
    achievementData->OnDataChanged();
    // The sequence begins only with the first tier, and not during the catch-up at the start.
    if (tier == 0 && !claimedDuringPendingCatchUp) {
        const auto* description = dynamic_cast<const AchievementDescription*>(&achievement);
        if (description && description->fueToShowWhenFirstAchieved) {
            description->fueToShowWhenFirstAchieved->Begin("AchievementTracker");
        }
    }
}

} // namespace Tessarine::Meta
