/*
 * Keeps the one list of record types that travel in the cloud document, and has
 * GamePersistableManager fetch each of them. The merge and the hand-over of merged records in
 * BundledNetworkPersistor.cpp walk this list, while OfLiveRecords picks records by their save
 * policy, so a type's policy and its place here have to agree.
 */
#include "profile/cloud/BundledPersistableData.h"

#include "features/charms/chests/SpawnedTreasureChestData.h"
#include "features/constellations/ConstellationData.h"
#include "features/rewards/chicken/SurpriseChickenData.h"
#include "features/rewards/daily/DailyRecords.h"
#include "features/rewards/loot/SurpriseLootTablesData.h"
#include "profile/achievements/AchievementData.h"
#include "profile/player/InventoryData.h"
#include "profile/player/LevelProgressData.h"
#include "profile/player/PlayerProfileData.h"
#include "profile/save/GamePersistableManager.h"
#include "social/SocialData.h"
#include "store/EventProgress.h"
#include "telemetry/WendermoorData.h"

namespace Tessarine::Persistence {

const std::vector<const PersistableType*>& BundledDataTypes::All()
{
    // Built on the first call and shared afterwards. A bundled type left out would still be sent,
    // but no merge would bring in another device's copy of it.
    static const std::vector<const PersistableType*> types = {
        &Meta::InventoryData::Type(),
        &LevelProgressData::Type(),
        &EventProgressData::Type(),
        &Meta::ConstellationData::Type(),
        &SocialData::Type(),
        &SurpriseChickenData::Type(),
        &SurpriseLootTablesData::Type(),
        &WendermoorData::Type(),
        &Meta::PlayerProfileData::Type(),
        &Meta::AchievementData::Type(),
        &SpawnedTreasureChestData::Type(),
        &QuestionOfTheDayData::Type(),
        &DailyChallengeData::Type(),
    };
    return types;
}

void BundledDataTypes::CreateBundledNetworkPersistables()
{
    for (const PersistableType* type : All()) {
        // Called for its effect alone: OfLiveRecords can send only what persistables() already
        // holds.
        GamePersistableManager::GetPersistable(*type);
    }
}

} // namespace Tessarine::Persistence
