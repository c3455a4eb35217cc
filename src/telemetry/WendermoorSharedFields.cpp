#include "app/platform/IPlugIns.h"
#include "content/levels/CampaignList.h"
#include "content/levels/LevelDescription.h"
#include "engine/crypto/Crypto.h"
#include "engine/time/Clock.h"
#include "features/crafting/ICraftLabs.h"
#include "features/rewards/daily/DailyChallengesManager.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "profile/save/GamePersistableManager.h"
#include "profile/save/ID.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "telemetry/Reporting.h"
#include "telemetry/WendermoorObject.h"

// The fields, identifiers and level numbers that the reporter's records have in common.

namespace Tessarine {

using namespace Reporting;

namespace {

const LevelDescription* FindLevel(const std::vector<LevelDescription*>& levels, const std::string& sceneFilename)
{
    const auto found = std::ranges::find(levels, sceneFilename, &LevelDescription::SceneFilename);
    return found != levels.end() ? *found : nullptr;
}

} // namespace

void WendermoorObject::AddSharedStats(Record& record)
{
    if (!sessionId) {
        kestroId = Persistence::ID::GetGeneratedGUID();
        sessionId = Engine::Crypto::NewGuid();
    }
    record["LifetimeGames"] = GetTotalGamesPlayed();
    record["Environment"] = Environment;
    record["KestroID"] = *kestroId;
    record["SessionID"] = *sessionId;
    record["Country"] = App::PlugIns().GetCurrCountryCode();
    record["TestSegment"] = ServerSideTunablesManager::Instance().GetTestAssignmentSummaryString();
    AddSnsIdToMetrics(record);
}

void WendermoorObject::SendWithSharedStats(const std::string& type, Record record)
{
    AddSharedStats(record);
    SendMetric(type, std::move(record));
}

void WendermoorObject::AddSnsIdToMetrics(Record& record)
{
    record["SNSUserID"] = IsConnected() ? Persistence::GamePersistableManager::PlayerID().StringValue() : "0";
}

void WendermoorObject::AddSharedGameCurrencyMetrics(Record& record)
{
    const LevelDescription* level = CurrentOrLastLevel();
    record["ProductName"] = ProductId;
    record["Level"] = level ? Engine::Json(GetLevelNumber(level)) : Engine::Json("-1");
    record["LevelName"] = LevelName(level);
    record["LevelAttemptNumber"] = AttemptsAt(level);
    AddSharedStats(record);
    record["MoveCount"] = "0";
    record["Location"] = Location();
    record["EventLevel"] = GetEventLevelNumber(level);
    record["MaxLevel"] = GetMaxLevel();
    record["NumberCraftingStations"] = Metagame().CraftingLabs()->UnlockedLabCount();
    record["Connected"] = IsConnected();
}

void WendermoorObject::AddCurrencyDetailsSharedStats(Record& record) const
{
    AddSnsIdToMetrics(record);
    record["ProductName"] = ProductId;
    record["Environment"] = Environment;
    record["KestroID"] = TextOrNull(kestroId);
}

std::uint64_t WendermoorObject::UniqueIDForDevice()
{
    static std::int64_t lastUniqueIDForDevice = 0;
    lastUniqueIDForDevice = std::max(Engine::Clock::UtcNow().ToUnixSeconds(), lastUniqueIDForDevice + 1);
    return static_cast<std::uint64_t>(lastUniqueIDForDevice);
}

int WendermoorObject::GetLevelNumber(const LevelDescription* level)
{
    const bool isOnMap = level && level->levelType == LevelType::Normal;
    return isOnMap ? Metagame().IndexFromDescription(level) + 1 : 0;
}

int WendermoorObject::GetEventLevelNumber(const LevelDescription* level)
{
    if (!level || level->levelType == LevelType::Normal) {
        return 0;
    }
    if (level->levelType == LevelType::SpecialEvent) {
        return Metagame().ActiveCampaign()->IndexFromLevelDescription(level) + 1;
    }
    return DailyChallengesManager::GetEventLevelIndex(level) + 1;
}

int WendermoorObject::GetMaxLevel()
{
    const Meta::IMetagame& metagame = Metagame();
    return metagame.GetCurrentLevel(metagame.MainCampaign());
}

const LevelDescription* WendermoorObject::LastPlayedLevel()
{
    const Meta::IMetagame& metagame = Metagame();
    const std::string lastLevel = Profile().LastLevel();
    const LevelDescription* level = FindLevel(metagame.LevelsInCampaign(), lastLevel);
    return level ? level : FindLevel(metagame.LevelsinDailyChallengeCampaign(), lastLevel);
}

const LevelDescription* WendermoorObject::CurrentOrLastLevel() const
{
    return inGameLevel ? inGameLevel : LastPlayedLevel();
}

int WendermoorObject::GetTotalGamesPlayed()
{
    return Progress().GetTotalAttempts();
}

int WendermoorObject::GetTotalStarsEarned()
{
    return Progress().GetTotalStarsEarned();
}

} // namespace Tessarine
