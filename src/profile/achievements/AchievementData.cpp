/*
 * Names the two tier dictionaries of the saved record and merges the copy that was sent with the
 * server's.
 */
#include "profile/achievements/AchievementData.h"

namespace Tessarine::Meta {

void AchievementData::Describe(Engine::Fields<AchievementData>& fields)
{
    fields.Add("highestAchievementTierClaimed", &AchievementData::highestAchievementTierClaimed);
    fields.Add("highestAchievementTierEarned", &AchievementData::highestAchievementTierEarned);
}

// Each dictionary is merged only with its own counterpart, so claimed tiers never mix with earned
// ones. The last copy has no say in the result.
AchievementData AchievementData::AchievementDataResolve(const AchievementData& /*last*/, const AchievementData& sent,
                                                        const AchievementData& server)
{
    using Persistence::UnionOfLargest;
    AchievementData merged;
    merged.highestAchievementTierClaimed =
        UnionOfLargest(sent.highestAchievementTierClaimed, server.highestAchievementTierClaimed);
    merged.highestAchievementTierEarned =
        UnionOfLargest(sent.highestAchievementTierEarned, server.highestAchievementTierEarned);
    return merged;
}

} // namespace Tessarine::Meta
