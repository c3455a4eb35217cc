#pragma once

#include "profile/IPlayerInventory.h"
#include "profile/LocalRecords.h"

namespace Tessarine {
class LevelDescription;
class SurpriseLootTableDescription;
} // namespace Tessarine

/// What the daily hub's pages, dialogs and badges all ask about the local player.
namespace Tessarine::DailyFeatures {

bool IsChickenUnlocked();
bool IsChallengeUnlocked();
bool IsQuestionUnlocked();

/// For a player who has passed the level without meeting the feature's lesson.
void UnlockIfEarned(const IUnlockableItem* feature, int unlockAfterLevel);

/// The chicken has laid an egg that is yet to be picked.
bool IsEggWaiting();

/// Null on a day without a challenge.
LevelDescription* TodaysLevel();

/// False on a day without a challenge.
bool HasWonTodaysLevel();

/// The first wins since the last grand prize, and how many it takes.
int ChallengeStamps();
int ChallengeStampsForGrandPrize();

const SurpriseLootTableDescription& DailyPrizes();
const SurpriseLootTableDescription& GrandPrizes();

/// The card is full.
bool IsGrandPrizeDue();
bool IsChallengePrizeWaiting();

} // namespace Tessarine::DailyFeatures
