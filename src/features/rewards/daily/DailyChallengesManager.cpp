/*
 * Picks the daily challenge level from dated campaigns and a first-use campaign, and renews prizes
 * and progress when the local day moves on. Initialize loads the saved record, prepares the levels
 * and subscribes to the day timer and to unlocks; then SetActiveDay compares the stored day with
 * today. The timer later runs SetActiveDay again and raises OnResetPrize. The level itself is not
 * stored: GetCurrentLevel works it out from the clock at each call.
 */
#include "features/rewards/daily/DailyChallengesManager.h"

#include "content/levels/CampaignDescription.h"
#include "content/levels/LevelDescription.h"
#include "content/meta/MetagameDescription.h"
#include "engine/time/Clock.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/rewards/daily/DailySchedule.h"
#include "features/rewards/daily/DailyTimer.h"
#include "features/rewards/loot/SurpriseLootTableItems.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "profile/save/GamePersistableManager.h"

#include <ranges>

namespace Tessarine {

using Engine::Clock;
using Engine::DateTime;

namespace {

// Indexes within a campaign must stay below this, or their numbers in GetEventLevelIndex run into
// those of the next campaign ID.
constexpr int EVENT_INDEXES_PER_CAMPAIGN = 10000;

Engine::Handle<DailyChallengesManager> challengesManager;

} // namespace

Engine::Handle<DailyChallengesManager> DailyChallengesManager::Instance()
{
    return challengesManager;
}

Engine::Event<>& DailyChallengesManager::OnResetPrize()
{
    static Engine::Event<> event;
    return event;
}

DailyChallengesDescription& DailyChallengesManager::DailyChallenges()
{
    return *Metagame().Description().DailyChallenges;
}

void DailyChallengesManager::Initialize(std::function<void()> onInitialized)
{
    challengesManager = this;
    persistentData = Persistence::GamePersistableManager::GetPersistable<DailyChallengeData>(this);
    for (const DailyChallengeCampaignDescription& dated : DailyChallenges().CampaignDescriptions) {
        dated.campaign->CacheLevelsByName();
        for (LevelDescription* level : dated.campaign->LevelDescriptions) {
            level->levelType = LevelType::DailyChallenge;
        }
    }
    DailyTimer::OnTimerComplete().Add(this, &DailyChallengesManager::HandleOnTimerComplete);
    Inventory().OnInventoryItemUnlocked.Add(this, &DailyChallengesManager::HandleOnInventoryItemUnlocked);
    SetActiveDay(onInitialized);
}

void DailyChallengesManager::OnNetworkDataLoaded(const Persistence::PersistableType&,
                                                 const std::shared_ptr<Persistence::IPersistable>& newData)
{
    persistentData = std::static_pointer_cast<DailyChallengeData>(newData);
}

LevelDescription* DailyChallengesManager::GetCurrentLevelFromCampaign(const DailyChallengeCampaignDescription& campaign,
                                                                      DateTime campaignStart, DateTime now)
{
    // At midnight sharp on the start date there is still no level; ItemFor alone would already
    // give the first.
    if (!campaign.campaign || now <= campaignStart) {
        return nullptr;
    }
    return DailySchedule::ItemFor(now, campaign.campaign->LevelDescriptions, campaignStart, campaign.loop);
}

LevelDescription* DailyChallengesManager::FirstUseLevel(DateTime now)
{
    const auto unlocked = Progress().GetDailyChallengeFUEStartDate();
    if (!unlocked) {
        return nullptr;
    }
    // The stored moment becomes a local date, so the unlock day is day 0 whatever the hour:
    // unlocked at 18:00 on the 5th, the player gets the first level that day and the second from
    // midnight.
    return GetCurrentLevelFromCampaign(DailyChallenges().FUECampaignDescription, Clock::ToLocal(*unlocked).Date(), now);
}

LevelDescription* DailyChallengesManager::GetCurrentLevel() const
{
    const DateTime now = Clock::LocalNow().AddDays(cheatAdvanceDays);
    LevelDescription* firstUseLevel = FirstUseLevel(now);
    for (const auto& dated : DailyChallenges().CampaignDescriptions | std::views::reverse) {
        // While there is a first-use level, only campaigns with priority may displace it; the
        // others are passed over.
        if (firstUseLevel && !dated.hasPriorityOverFUE) {
            continue;
        }
        if (LevelDescription* level =
                GetCurrentLevelFromCampaign(dated, DailySchedule::StartOf(dated.startDate), now)) {
            return level;
        }
    }
    return firstUseLevel;
}

int DailyChallengesManager::GetEventLevelIndex(const LevelDescription* level)
{
    for (const auto& dated : DailyChallenges().CampaignDescriptions | std::views::reverse) {
        if (const int index = dated.campaign->IndexFromLevelDescription(level); index >= 0) {
            // Index 3 in the campaign with ID 2 gives 20003. A level found in several campaigns
            // takes its number from the last entry.
            return index + EVENT_INDEXES_PER_CAMPAIGN * dated.campaignID;
        }
    }
    return -1;
}

void DailyChallengesManager::DrawPrizeUnlessPending()
{
    const SurpriseLootTableDescription& prizes = *SurpriseLootTableItems::DailyChallengeLootTable();
    // A reward that is already pending stays as it is, so a repeated call does not swap it.
    if (!prizes.HasPendingReward()) {
        prizes.SetPendingReward(*prizes.ChooseRewardFromVisibleLoot(true));
    }
}

Engine::TimeSpan DailyChallengesManager::GetTimeToExpiration()
{
    return DailyTimer::GetLocalTimeToTomorrow();
}

DateTime DailyChallengesManager::GetLocalDayMonthYear(DateTime date)
{
    return date.Date().WithKind(Engine::DateTimeKind::Local);
}

void DailyChallengesManager::SetActiveDay(const std::function<void()>& resetDayCallback)
{
    const DateTime today = GetLocalDayMonthYear(Clock::LocalNow());
    const DateTime stored = GetLocalDayMonthYear(persistentData->GetActiveDay());
    // A record without a day is new, so there is nothing to renew. A clock put back also renews
    // nothing, though the earlier day is stored below.
    if (stored != DateTime::MinValue() && today > stored) {
        SurpriseLootTableItems::DailyChallengeLootTable()->ResetVisibleLoot();
        if (const LevelDescription* level = GetCurrentLevel()) {
            Progress().RenewDailyChallenge(level->SceneFilename);
        }
    }
    persistentData->SetActiveDay(today);
    persistentData->OnDataChanged();
    if (resetDayCallback) {
        resetDayCallback();
    }
}

bool DailyChallengesManager::HasChallengeResetSinceDateTime(DateTime time) const
{
    // Only dates count: with the 5th active, 23:59 on the 4th gives true and 00:01 on the 5th
    // false.
    return persistentData->GetActiveDay().Date() > time.Date();
}

void DailyChallengesManager::AdvanceCheatDays()
{
    ++cheatAdvanceDays;
    // The stored day does not move with the cheat, so SetActiveDay would see no change; the loot
    // is reset and the event raised here instead.
    SurpriseLootTableItems::DailyChallengeLootTable()->ResetVisibleLoot();
    OnResetPrize()();
}

void DailyChallengesManager::HandleOnTimerComplete()
{
    // First the day, then the event, so that listeners find the new loot and progress.
    SetActiveDay();
    OnResetPrize()();
}

void DailyChallengesManager::HandleOnInventoryItemUnlocked(const IUnlockableItem* item)
{
    if (item == ConstellationUnlockables::DailyChallengesFeatureUnlock()) {
        Progress().SetDailyChallengeFUEStartDate();
    }
}

} // namespace Tessarine
