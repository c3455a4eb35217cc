#include "profile/cloud/BundledPersistableData.h"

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
    static const std::vector<const PersistableType*> types = {
        &Meta::InventoryData::Type(), &LevelProgressData::Type(), &EventProgressData::Type(),
        // TODO(constellations): &ConstellationData::Type(),
        &SocialData::Type(),
        // TODO(rewards): &SurpriseChickenData::Type(), &SurpriseLootTablesData::Type(),
        &WendermoorData::Type(), &Meta::PlayerProfileData::Type(), &Meta::AchievementData::Type(),
        // TODO(charms): &SpawnedTreasureChestData::Type(),
        // TODO(rewards): &QuestionOfTheDayData::Type(), &DailyChallengeData::Type(),
    };
    return types;
}

void BundledDataTypes::CreateBundledNetworkPersistables()
{
    for (const PersistableType* type : All()) {
        GamePersistableManager::GetPersistable(*type);
    }
}

} // namespace Tessarine::Persistence
