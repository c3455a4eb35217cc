#pragma once

#include "app/IInitialize.h"
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "features/rewards/daily/DailyChallengesDescription.h"
#include "features/rewards/daily/DailyRecords.h"

namespace Tessarine {

class IUnlockableItem;
class LevelDescription;

/// Chooses the level of the day, and renews its prizes when the day changes. Level progress keeps the results.
class DailyChallengesManager : public Engine::Component, public Persistence::IPersistableConsumer, public IInitialize {
public:
    /// False until start-up has reached it.
    static Engine::Handle<DailyChallengesManager> Instance();
    /// Raised after a day change.
    static Engine::Event<>& OnResetPrize();

    static DailyChallengesDescription& DailyChallenges();
    static LevelDescription* GetCurrentLevelFromCampaign(const DailyChallengeCampaignDescription& campaign,
                                                         Engine::DateTime campaignStart, Engine::DateTime now);
    /// The level's number for telemetry; -1 when no dated campaign has it.
    static int GetEventLevelIndex(const LevelDescription* level);
    /// For a first win: stores one of the prizes on show as the pending reward.
    static void DrawPrizeUnlessPending();

    static Engine::TimeSpan GetTimeToExpiration();
    static Engine::DateTime GetLocalDayMonthYear(Engine::DateTime date);

    void Initialize(std::function<void()> onInitialized) override;
    void OnNetworkDataLoaded(const Persistence::PersistableType& type,
                             const std::shared_ptr<Persistence::IPersistable>& newData) override;

    /// Null on a day for which no campaign has a level.
    LevelDescription* GetCurrentLevel() const;
    void SetActiveDay(const std::function<void()>& resetDayCallback = {});
    /// Whether the active day is later than the day of this local time.
    bool HasChallengeResetSinceDateTime(Engine::DateTime time) const;
    void AdvanceCheatDays();

private:
    static LevelDescription* FirstUseLevel(Engine::DateTime now);

    void HandleOnTimerComplete();
    void HandleOnInventoryItemUnlocked(const IUnlockableItem* item);

    int cheatAdvanceDays = 0;
    std::shared_ptr<DailyChallengeData> persistentData;
};

} // namespace Tessarine
