/*
 * Derives an achievement's state on demand from one tracked statistic and a list of tiers, and
 * stores no progress itself. The profile's value gives the current tier, and the tier selects the
 * text and the numbers to show. Text IDs are built from the asset's name, so renaming the asset
 * also changes which localized texts it finds.
 */
#include "content/meta/AchievementDescription.h"

#include "app/localization/ILocalizer.h"
#include "app/localization/LocalText.h"
#include "content/items/InventoryItem.h"
#include "engine/assets/Resources.h"
#include "engine/scene/SceneObject.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "tutorial/DialogSequence.h"

#include <algorithm>

namespace Tessarine {

void AchievementDescription::AchievementTrigger::Describe(Engine::Fields<AchievementTrigger>& fields)
{
    fields.Add("amountRequired", &AchievementTrigger::amountRequired);
    fields.Add("rewards", &AchievementTrigger::rewards);
}

void AchievementDescription::Describe(Engine::Fields<AchievementDescription>& fields)
{
    fields.Add("_Key", &AchievementDescription::key);
    fields.Add("_Name", &AchievementDescription::sourceName);
    fields.Add("_EarnedDescription", &AchievementDescription::earnedDescription);
    fields.Add("_InProgressDescription", &AchievementDescription::inProgressDescription);
    fields.Add("_StatToTrack", &AchievementDescription::statToTrack);
    fields.Add("_TiersAndRewards", &AchievementDescription::tiersAndRewards);
    fields.Add("_IconPrefab", &AchievementDescription::iconPrefab);
    fields.Add("fueToShowWhenFirstAchieved", &AchievementDescription::fueToShowWhenFirstAchieved);
}

std::string AchievementDescription::DisplayName() const
{
    return Localized(GenerateNameStringID());
}

int AchievementDescription::GetCurrentProgress() const
{
    return Profile().GetStats().Value(statToTrack);
}

// Finds the first tier whose amount exceeds the progress; its index equals the number of tiers met
// before it. With amounts 10, 50 and 100, a progress of 60 gives 2 and a progress of 100 gives 3,
// which equals `TierCount()`. Amounts should ascend, because the search stops at the first miss.
int AchievementDescription::GetCurrentTier() const
{
    const int progress = GetCurrentProgress();
    const auto firstMissed = std::ranges::find_if(
        tiersAndRewards, [progress](const AchievementTrigger& tier) { return progress < tier.amountRequired; });
    return static_cast<int>(firstMissed - tiersAndRewards.begin());
}

std::string AchievementDescription::Description() const
{
    // This check must come first: once all tiers are met, the current tier is one past the end and
    // `GetRequiredAmount` would throw.
    if (AreAllTiersComplete()) {
        return Localized(GenerateEarnedDescriptionStringID());
    }
    // Counts down: with 50 required and 12 reached, the text receives 38.
    return InProgressText(GetRequiredAmount(GetCurrentTier()) - GetCurrentProgress());
}

std::string AchievementDescription::GetDescriptionForTier(int tier) const
{
    // Passes the tier's whole amount, whatever the progress; a tier past the end throws.
    return InProgressText(GetRequiredAmount(tier));
}

std::string AchievementDescription::GetProgressDescriptionForTier(int tier) const
{
    if (tier >= TierCount()) {
        return {};
    }
    const int required = GetRequiredAmount(tier);
    // A finished tier shows its own amount, not the larger progress. With amounts 10 and 50 and a
    // progress of 12, tier 0 has 10 of 10 and tier 1 has 12 of 50.
    const int have = tier < GetCurrentTier() ? required : GetCurrentProgress();
    return Localized(ILocalizer::RATIO_DISPLAY,
                     {{ILocalizer::REQUIRED, std::to_string(required)}, {ILocalizer::HAVE, std::to_string(have)}});
}

std::string AchievementDescription::InProgressText(int count) const
{
    return Localized(GenerateInProgressDescriptionStringID(), {{ILocalizer::COUNT, std::to_string(count)}});
}

AchievementList* AchievementList::Instance()
{
    return Engine::Resources::Load<AchievementList>(ResourceFile);
}

} // namespace Tessarine
