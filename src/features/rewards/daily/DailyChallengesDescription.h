#pragma once

#include "content/meta/QuestionDescription.h"

namespace Tessarine {

class CampaignDescription;

/// A run of levels, one a day, with its date.
struct DailyChallengeCampaignDescription {
    static void Describe(Engine::Fields<DailyChallengeCampaignDescription>& fields);

    CampaignDescription* campaign = nullptr;
    DailyChallengeCampaignStartDate startDate;
    /// After its last level the run starts again.
    bool loop = false;
    /// Numbers the campaign's levels for telemetry.
    int campaignID = 0;
    /// Applies also on a player's first days.
    bool hasPriorityOverFUE = false;
};

/// When which level is the daily challenge.
class DailyChallengesDescription : public Engine::Asset {
public:
    static void Describe(Engine::Fields<DailyChallengesDescription>& fields);

    /// Later entries take precedence.
    std::vector<DailyChallengeCampaignDescription> CampaignDescriptions;
    /// Counted from the day on which the player unlocked the feature.
    DailyChallengeCampaignDescription FUECampaignDescription;
    /// The index of a level of the main saga.
    int unlockAfterLevel = 0;
    int levelsForGrandPrize = 0;
};

} // namespace Tessarine
