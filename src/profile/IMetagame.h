#pragma once

#include "profile/ILifeGate.h"
#include "profile/IPassiveCrafter.h"
#include "profile/meta/PostLevelStateData.h"

#include <optional>
#include <string>
#include <vector>

namespace Tessarine {
class CampaignDescription;
class CampaignList;
class LevelDescription;
class MetagameDescription;
} // namespace Tessarine

namespace Tessarine::Map {
class PostLevelTransitionStateController;
}

namespace Tessarine::Meta {

class ILootAwarder;

/// The levels of the map, by their index in the active campaign.
class ISagaMapProgression {
public:
    virtual ~ISagaMapProgression() = default;

    /// Null when there is no such level.
    virtual LevelDescription* DescriptionFromIndex(int index) const = 0;
    /// -1 for a level of another campaign.
    virtual int IndexFromDescription(const LevelDescription* level, bool errorIfMissing = true) const = 0;
    virtual const std::vector<LevelDescription*>& LevelsInCampaign() const = 0;
    /// The levels of every dated campaign of daily challenges.
    virtual std::vector<LevelDescription*> LevelsinDailyChallengeCampaign() const = 0;
};

/// The game around the levels: campaigns, entering and leaving levels, lives and crafting.
///
/// A chunk is one island of the active campaign.
class IMetagame : public ILifeGate, public ICrafter, public IPassiveCrafter, public ISagaMapProgression {
public:
    IPlayerInventory& PlayerInventory() const override = 0;

    /// Called once, when the rest of the application has started.
    virtual void PostInit() = 0;

    virtual MetagameDescription& Description() const = 0;
    virtual ILootAwarder& LootAwarder() const = 0;

    virtual CampaignList* ActiveCampaign() const = 0;
    virtual CampaignList* MainCampaign() const = 0;
    virtual bool AreWeOnTheMainCampaign() const = 0;

    /// -1 before the first win.
    virtual int GetHighestLevelCompleted(const CampaignList* campaign) const = 0;
    /// The level after the highest completed, or the last one of a finished campaign.
    virtual int GetCurrentLevel(const CampaignList* campaign) const = 0;
    virtual bool IsCampaignCompleted(const CampaignList* campaign) const = 0;
    virtual bool HasCompletedLevelForEvent(const std::string& eventName, const LevelDescription* level) const = 0;
    virtual int GetDisplayIndexFromDescription(const LevelDescription* level, bool errorIfMissing = true) const = 0;
    /// The index of the map level entered last, also in an earlier run; else of the highest completed.
    virtual int GetLastLevelPlayed() const = 0;

    /// The chunk last looked at; else that of the last level played; else that of the highest completed.
    virtual CampaignDescription* GetLastCampaignChunk() const = 0;
    virtual CampaignDescription* GetCurrentCampaignChunk() const = 0;
    virtual int GetLastCampaignChunkIndex() const = 0;
    virtual int GetCurrentCampaignChunkIndex() const = 0;
    virtual CampaignDescription* GetCampaignChunkForIndex(int index) const = 0;
    virtual int GetIndexForCampaignChunk(const CampaignDescription* chunk) const = 0;
    virtual bool IsCampaignChunkLocked(const CampaignDescription* chunk) const = 0;
    virtual bool IsCampaignChunkLocked(int chunkIndex) const = 0;

    virtual void EnterLevel(LevelDescription* level) = 0;
    virtual void RetryLevel(LevelDescription* level) = 0;
    virtual void NextLevelFromWin(const LevelDescription* currentLevel) = 0;
    virtual void MapFromEndOfLevel(bool won) = 0;
    /// Gives back what entering the level in play has cost: a life, and the progress of an event that starts over.
    virtual void RefundLifeForLevelExit() = 0;
    virtual bool IsInfiniteLivesActiveThisGame() const = 0;

    /// The result of the last level that ended.
    virtual bool justWon() const = 0;
    virtual int latestWinStars() const = 0;
    virtual int StarsJustEarned() const = 0;
    virtual bool HasPlayedAnyLevelSinceStartup() const = 0;
    /// Despite its name, this is also true after a loss or a quit.
    virtual bool HasJustWonNonDailyChallengeLevel() const = 0;
    virtual void ClearLastLevelPlayed() = 0;
    virtual bool ReturningFromLevel() const = 0;
    virtual void SetReturningFromLevel(bool returning) = 0;

    /// Present from a win until the map has celebrated it.
    virtual const std::optional<PostLevelStateData>& postLevelStateData() const = 0;
    virtual void StartPostLevelStateMachine(std::function<void()> onCompleteCallback) = 0;
    virtual bool ArePostLevelSequencesActive() const = 0;
    virtual Map::PostLevelTransitionStateController& PostLevelController() const = 0;

    /// The price of skipping a wait: in coins, and in keys.
    virtual int GetCostForTime(Engine::TimeSpan time) const = 0;
    virtual int GetKeyCostForTime(Engine::TimeSpan time) const = 0;

    virtual bool ShouldShowConstellationsUI() const = 0;
};

} // namespace Tessarine::Meta
