/*
 * Names the fields of the daily challenge campaigns, and of the asset that holds them, for the
 * engine's field system, and marks which are tunable.
 */
#include "features/rewards/daily/DailyChallengesDescription.h"

#include "content/levels/CampaignDescription.h"

namespace Tessarine {

void DailyChallengeCampaignDescription::Describe(Engine::Fields<DailyChallengeCampaignDescription>& fields)
{
    using Campaign = DailyChallengeCampaignDescription;
    fields.Add("campaign", &Campaign::campaign).Tunable();
    fields.Add("startDate", &Campaign::startDate).Tunable();
    fields.Add("loop", &Campaign::loop).Tunable();
    // The one field here that is not tunable: GetEventLevelIndex multiplies it by 10000, so
    // another value would renumber the campaign's levels in telemetry.
    fields.Add("campaignID", &Campaign::campaignID);
    fields.Add("hasPriorityOverFUE", &Campaign::hasPriorityOverFUE).Tunable();
}

void DailyChallengesDescription::Describe(Engine::Fields<DailyChallengesDescription>& fields)
{
    fields.Add("CampaignDescriptions", &DailyChallengesDescription::CampaignDescriptions).Tunable();
    fields.Add("FUECampaignDescription", &DailyChallengesDescription::FUECampaignDescription).Tunable();
    fields.Add("unlockAfterLevel", &DailyChallengesDescription::unlockAfterLevel).Tunable();
    fields.Add("levelsForGrandPrize", &DailyChallengesDescription::levelsForGrandPrize).Tunable();
}

} // namespace Tessarine
