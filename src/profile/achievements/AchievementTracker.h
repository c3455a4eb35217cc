#pragma once

#include "profile/achievements/AchievementData.h"

#include <vector>

namespace Tessarine {
class AchievementDescription;
class IAchievement;
class InventoryItem;
class IStatistic;
} // namespace Tessarine

namespace Tessarine::Meta {

/// Notices when a statistic reaches a new tier of an achievement, and keeps track of which rewards are still owed.
class AchievementTracker final : public Persistence::IPersistableConsumer, public Engine::Tracked {
public:
    /// Needs the local player. Tiers that were reached meanwhile become pending, without an event.
    static void Create();
    /// Null before Create.
    static AchievementTracker* Instance();

    void OnNetworkDataLoaded(const Persistence::PersistableType& type,
                             const std::shared_ptr<Persistence::IPersistable>& newData) override;

    /// -1 for none.
    int GetHighestClaimedTierForAchievement(const IAchievement& achievement) const;
    int GetHighestEarnedTierForAchievement(const IAchievement& achievement) const;

    /// Answers the rewards of the tier, for the caller to grant; null when every earned tier is claimed.
    const std::vector<InventoryItem*>* GetAndClaimNextTierForAchievement(const IAchievement& achievement,
                                                                         bool claimedDuringPendingCatchUp);

    bool AreAchievementAwardsPending() const { return !GetAchievementsWithPendingRewards().empty(); }
    std::vector<IAchievement*> GetAchievementsWithPendingRewards() const;

private:
    void Initialize();
    bool AwardAchievementTier(const IAchievement& achievement);
    void AnnounceNewTier(AchievementDescription& achievement);
    void AwardTiersReached();
    void ClaimAchievementTier(const IAchievement& achievement, int tier, bool claimedDuringPendingCatchUp);
    bool HasPendingRewards(const IAchievement& achievement) const;

    std::shared_ptr<AchievementData> achievementData;
    std::vector<AchievementDescription*> achievementList;
};

} // namespace Tessarine::Meta
