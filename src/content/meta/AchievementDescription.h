#pragma once

#include "content/items/StatDescription.h"
#include "content/maps/ContentList.h"

#include <string>
#include <string_view>
#include <vector>

namespace Engine {
class SceneObject;
}

namespace Tessarine {

class DialogSequence;
class InventoryItem;

/// A statistic to raise through tiers, each with its rewards. Tiers count from 0.
class IAchievement : public IContentItem {
public:
    virtual std::string DisplayName() const = 0;
    virtual Engine::Handle<Engine::SceneObject> IconPrefab() const = 0;
    virtual const IStatistic* GetTrackingStat() const = 0;

    /// The local player's value of the statistic.
    virtual int GetCurrentProgress() const = 0;

    /// The number of leading tiers that the progress meets.
    virtual int GetCurrentTier() const = 0;
    virtual int TierCount() const = 0;
    virtual bool AreAllTiersComplete() const = 0;
    virtual int GetRequiredAmount(int tier) const = 0;
    virtual const std::vector<InventoryItem*>& GetRewardsForTier(int tier) const = 0;

    /// What is still missing for the current tier, or the earned text after the last.
    virtual std::string Description() const = 0;
    virtual std::string GetDescriptionForTier(int tier) const = 0;

    /// Such as "12/50"; empty beyond the last tier.
    virtual std::string GetProgressDescriptionForTier(int tier) const = 0;
};

/// The data asset of one achievement.
class AchievementDescription : public Engine::Asset, public IAchievement {
public:
    /// One tier.
    struct AchievementTrigger {
        static void Describe(Engine::Fields<AchievementTrigger>& fields);

        int amountRequired = 0;
        std::vector<InventoryItem*> rewards;
    };

    static void Describe(Engine::Fields<AchievementDescription>& fields);

    const std::string& Key() const override { return key.empty() ? Name() : key; }
    std::string DisplayName() const override;
    Engine::Handle<Engine::SceneObject> IconPrefab() const override { return iconPrefab; }
    const StatDescription* GetTrackingStat() const override { return statToTrack; }

    int GetCurrentProgress() const override;
    int GetCurrentTier() const override;
    bool AreAllTiersComplete() const override { return GetCurrentTier() >= TierCount(); }
    int GetRequiredAmount(int tier) const override { return Tier(tier).amountRequired; }
    const std::vector<InventoryItem*>& GetRewardsForTier(int tier) const override { return Tier(tier).rewards; }
    int TierCount() const override { return static_cast<int>(tiersAndRewards.size()); }

    std::string Description() const override;
    std::string GetDescriptionForTier(int tier) const override;
    std::string GetProgressDescriptionForTier(int tier) const override;

    std::string GenerateNameStringID() const { return Name() + "_Name"; }
    std::string GenerateEarnedDescriptionStringID() const { return Name() + "_EarnedDescription"; }
    std::string GenerateInProgressDescriptionStringID() const { return Name() + "_InProgressDescription"; }

    DialogSequence* fueToShowWhenFirstAchieved = nullptr;

private:
    const AchievementTrigger& Tier(int tier) const { return tiersAndRewards.at(static_cast<std::size_t>(tier)); }
    std::string InProgressText(int count) const;

    std::string key;
    StatDescription* statToTrack = nullptr;
    std::vector<AchievementTrigger> tiersAndRewards;
    Engine::Handle<Engine::SceneObject> iconPrefab;

    /// Notes for authors; the player reads the localized texts.
    std::string sourceName;
    std::string earnedDescription;
    std::string inProgressDescription;
};

/// The asset that lists the achievements.
class AchievementList : public ContentList<AchievementDescription> {
public:
    static constexpr std::string_view ResourceFile = "AllAchievements_List";

    /// Null when the asset is missing.
    static AchievementList* Instance();
};

} // namespace Tessarine
