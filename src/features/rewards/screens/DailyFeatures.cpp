/*
 * Answers the yes-or-no and how-many questions of the daily screens by reading the inventory, loot
 * tables, challenge manager and progress afresh on each call, so it holds no state of its own.
 * Only UnlockIfEarned changes anything. The stamp count and the stamps required are clamped
 * separately, then compared to decide whether the grand prize is due, which in turn feeds the
 * wider question of whether a prize waits.
 */
#include "features/rewards/screens/DailyFeatures.h"

#include "content/levels/LevelDescription.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/rewards/daily/DailyChallengesManager.h"
#include "features/rewards/loot/SurpriseLootTableItems.h"
#include "profile/IMetagame.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"

namespace Tessarine::DailyFeatures {

bool IsChickenUnlocked()
{
    return Inventory().IsUnlocked(ConstellationUnlockables::SurpriseChickenFeatureUnlock());
}

bool IsChallengeUnlocked()
{
    return Inventory().IsUnlocked(ConstellationUnlockables::DailyChallengesFeatureUnlock());
}

bool IsQuestionUnlocked()
{
    return Inventory().IsUnlocked(ConstellationUnlockables::QuestionOfTheDayFeatureUnlock());
}

void UnlockIfEarned(const IUnlockableItem* feature, int unlockAfterLevel)
{
    const Meta::IMetagame& metagame = Metagame();
    // The level bound is inclusive: with unlockAfterLevel 20, a highest level of 20 unlocks and 19
    // does not. Once unlocked, further calls do nothing.
    if (!Inventory().IsUnlocked(feature) &&
        metagame.GetHighestLevelCompleted(metagame.MainCampaign()) >= unlockAfterLevel) {
        Inventory().Unlock(feature);
    }
}

bool IsEggWaiting()
{
    using Tables = SurpriseLootTableItems;
    return Tables::SurpriseChickenLootTable()->HasPendingReward() ||
           Tables::SurpriseChickenGiftedLootTable()->HasPendingReward() ||
           Tables::SurpriseChickenDailyLootTable()->HasPendingReward();
}

LevelDescription* TodaysLevel()
{
    return DailyChallengesManager::Instance()->GetCurrentLevel();
}

bool HasWonTodaysLevel()
{
    const LevelDescription* level = TodaysLevel();
    return level && Progress().HasWonLevel(level->SceneFilename);
}

int ChallengeStamps()
{
    return std::max(0, Progress().GetDailyChallengeGrandPrizeProgress());
}

int ChallengeStampsForGrandPrize()
{
    // At least one stamp is required, so a configured 0 cannot make an empty card count as full.
    return std::max(1, DailyChallengesManager::DailyChallenges().levelsForGrandPrize);
}

const SurpriseLootTableDescription& DailyPrizes()
{
    return *SurpriseLootTableItems::DailyChallengeLootTable();
}

const SurpriseLootTableDescription& GrandPrizes()
{
    return *SurpriseLootTableItems::DailyChallengeGrandPrizeLootTable();
}

bool IsGrandPrizeDue()
{
    return ChallengeStamps() >= ChallengeStampsForGrandPrize();
}

bool IsChallengePrizeWaiting()
{
    // The grand prize counts by stamps, so this can be true before a grand reward has been drawn.
    return DailyPrizes().HasPendingReward() || IsGrandPrizeDue();
}

} // namespace Tessarine::DailyFeatures
