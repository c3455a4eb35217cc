/*
 * Answers questions about campaigns, their levels and their chunks, a chunk being a
 * CampaignDescription inside a CampaignList. Lookups by index work on the active campaign, so an
 * index is valid only for the campaign it came from. Progress comes from the profile, in one of
 * three places depending on the campaign, and the notions of current level, completed campaign and
 * locked chunk build on it. Two event handlers keep the viewed chunk and the active campaign up to
 * date.
 */
#include "profile/meta/Metagame.h"

#include "content/levels/CampaignDescription.h"
#include "content/levels/LevelDescription.h"
#include "content/meta/MetagameDescription.h"
#include "features/rewards/daily/DailyChallengesDescription.h"
#include "profile/LevelProgress.h"
#include "store/EventProgress.h"

namespace Tessarine::Meta {

CampaignList* Metagame::MainCampaign() const
{
    return description.FullCampaignList;
}

int Metagame::GetHighestLevelCompleted(const CampaignList* campaign) const
{
    if (campaign == MainCampaign()) {
        return profile.GetLevelProgress().GetHighestLevelCompleted();
    }
    // Both conditions are needed: event progress is stored under the event's name, so a campaign
    // without one falls through to the ordinary record kept per campaign.
    if (campaign->ResetProgressionOnLoss && !campaign->SpecialEventName.empty()) {
        return profile.EventProgress().GetHighestCompletedEventLevel(campaign->SpecialEventName);
    }
    return profile.GetLevelProgress().GetHighestLevelCompleted(campaign);
}

int Metagame::GetCurrentLevel(const CampaignList* campaign) const
{
    const int highest = GetHighestLevelCompleted(campaign);
    // Stops at the last level: with 10 levels, a highest of 4 gives 5, while 9 stays at 9. A
    // highest of -1 gives 0.
    return highest + 1 < std::ssize(campaign->AllLevelDescriptions()) ? highest + 1 : highest;
}

bool Metagame::IsCampaignCompleted(const CampaignList* campaign) const
{
    // Indices start at 0, so 10 levels are complete when the highest is 9.
    return std::ssize(campaign->AllLevelDescriptions()) == GetHighestLevelCompleted(campaign) + 1;
}

bool Metagame::HasCompletedLevelForEvent(const std::string& eventName, const LevelDescription* level) const
{
    if (level->levelType == LevelType::DailyChallenge &&
        profile.GetLevelProgress().GetWinCount(level->SceneFilename) > 0) {
        return true;
    }
    // Only the main campaign's levels are recorded, so those of the event's own island always count as new.
    return profile.EventProgress().IsComplete(eventName, MainCampaign()->IndexFromLevelDescription(level, false));
}

int Metagame::GetLastLevelPlayed() const
{
    const auto& levels = LevelsInCampaign();
    // Matches by scene name, since that is what the profile keeps. A name from another campaign is
    // not found here, and the highest completed level is used instead.
    const auto last = std::ranges::find(levels, profile.LastMapLevel(), &LevelDescription::SceneFilename);
    return last != levels.end() ? IndexFromDescription(*last) : profile.GetLevelProgress().GetHighestLevelCompleted();
}

LevelDescription* Metagame::DescriptionFromIndex(int index) const
{
    return activeCampaign->LevelDescriptionFromIndex(index);
}

int Metagame::IndexFromDescription(const LevelDescription* level, bool errorIfMissing) const
{
    return activeCampaign->IndexFromLevelDescription(level, errorIfMissing);
}

int Metagame::GetDisplayIndexFromDescription(const LevelDescription* level, bool errorIfMissing) const
{
    return activeCampaign->GetDisplayIndexFromLevelDescription(level, errorIfMissing);
}

const std::vector<LevelDescription*>& Metagame::LevelsInCampaign() const
{
    return activeCampaign->AllLevelDescriptions();
}

std::vector<LevelDescription*> Metagame::LevelsinDailyChallengeCampaign() const
{
    // Gathered anew from every dated campaign at each call, hence returned by value, unlike
    // LevelsInCampaign.
    std::vector<LevelDescription*> levels;
    for (const DailyChallengeCampaignDescription& dated : description.DailyChallenges->CampaignDescriptions) {
        std::ranges::copy(dated.campaign->LevelDescriptions, std::back_inserter(levels));
    }
    return levels;
}

CampaignDescription* Metagame::GetLastCampaignChunk() const
{
    // A viewed chunk takes precedence, provided its index fits the active campaign: of 3 chunks, 0
    // to 2 pass, while 3 and NoCampaignIndex do not.
    if (lastViewedCampaignIndex >= 0 && lastViewedCampaignIndex < activeCampaign->Count()) {
        return GetCampaignChunkForIndex(lastViewedCampaignIndex);
    }
    const int level =
        lastLevelPlayed ? IndexFromDescription(lastLevelPlayed) : GetHighestLevelCompleted(activeCampaign);
    return activeCampaign->GetCampaignForLevelIndex(level);
}

CampaignDescription* Metagame::GetCurrentCampaignChunk() const
{
    return activeCampaign->GetCampaignForLevelIndex(GetCurrentLevel(activeCampaign));
}

CampaignDescription* Metagame::GetCampaignChunkForIndex(int index) const
{
    return activeCampaign->GetCampaignForIndex(index);
}

int Metagame::GetIndexForCampaignChunk(const CampaignDescription* chunk) const
{
    return activeCampaign->GetIndexForCampaign(chunk);
}

bool Metagame::IsCampaignChunkLocked(const CampaignDescription* chunk) const
{
    return IsCampaignChunkLocked(GetIndexForCampaignChunk(chunk));
}

void Metagame::HandleCurrentCampaignChunkChanged(const Events::CurrentCampaignChunkChanged& event)
{
    lastViewedCampaignIndex = event.campaignIndex;
}

void Metagame::HandleActiveCampaignChanged(const Events::ActiveCampaignChanged& event)
{
    // Both fields refer to the old campaign. Kept, they would make GetLastCampaignChunk look up a
    // foreign level or index in the new one.
    lastLevelPlayed = nullptr;
    lastViewedCampaignIndex = NoCampaignIndex;
    activeCampaign = event.activeCampaign;
}

} // namespace Tessarine::Meta
