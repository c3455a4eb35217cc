/*
 * Joins the levels of several islands into one sequence and translates between global index,
 * level, name and island. Initialize walks the islands in order, prepares each and gives it its
 * starting index, on which the search for a level's island relies. Until then level lookups find
 * nothing, unless DeepCopy has brought over the index of another list.
 */
#include "content/levels/CampaignList.h"

#include "content/levels/LevelDescription.h"

#include <algorithm>

namespace Tessarine {

void CampaignList::Describe(Engine::Fields<CampaignList>& fields)
{
    fields.Add("campaignList", &CampaignList::campaignList).Tunable();
    fields.Add("ResetProgressionOnLoss", &CampaignList::ResetProgressionOnLoss).Tunable();
    fields.Add("OnlyPlayCurrentStage", &CampaignList::OnlyPlayCurrentStage).Tunable();
    fields.Add("DisplayUsingOneIndex", &CampaignList::DisplayUsingOneIndex);
    fields.Add("SpecialEventName", &CampaignList::SpecialEventName);
}

void CampaignList::Initialize()
{
    // The optional, not the size of the table, marks the work as done, so a list without levels is
    // not indexed again either.
    if (aggregatedLevelsByName) {
        return;
    }
    allLevelDescriptions.clear();
    for (CampaignDescription* campaign : campaignList) {
        campaign->Initialize();
        // Set before this island's levels are appended, so the size is the count of all earlier
        // levels. Islands of 10, 15 and 20 levels start at 0, 10 and 25.
        campaign->SetStartingLevelIndex(static_cast<int>(allLevelDescriptions.size()));
        std::ranges::copy(campaign->LevelDescriptions, std::back_inserter(allLevelDescriptions));
    }
    aggregatedLevelsByName = PositionsByName(allLevelDescriptions);
}

void CampaignList::DeepCopy(const CampaignList& other)
{
    campaignList = other.campaignList;
    ResetProgressionOnLoss = other.ResetProgressionOnLoss;
    OnlyPlayCurrentStage = other.OnlyPlayCurrentStage;
    DisplayUsingOneIndex = other.DisplayUsingOneIndex;
    SpecialEventName = other.SpecialEventName;
    // Copied along with the levels, so an initialized source leaves this list initialized too. An
    // absent index stays absent, and a later Initialize builds it here.
    aggregatedLevelsByName = other.aggregatedLevelsByName;
    allLevelDescriptions = other.allLevelDescriptions;
}

CampaignDescription* CampaignList::GetCampaignForIndex(int index) const
{
    // A negative index becomes a huge unsigned one, so at() throws std::out_of_range for it as for
    // one past the end.
    return campaignList.at(static_cast<std::size_t>(index));
}

int CampaignList::GetIndexForCampaign(const CampaignDescription* campaign) const
{
    const auto found = std::ranges::find(campaignList, campaign);
    return found != campaignList.end() ? static_cast<int>(found - campaignList.begin()) : -1;
}

CampaignDescription* CampaignList::GetCampaignForLevelIndex(int levelIndex) const
{
    return GetCampaignForIndex(GetCampaignIndexForLevelIndex(levelIndex));
}

int CampaignList::GetCampaignIndexForLevelIndex(int levelIndex) const
{
    // Searches from the last island back. With starts of 0, 10 and 25, level 12 passes over 25 and
    // stops at 10, giving island 1. Island 0 is not tested, so it also answers for a negative
    // level index.
    for (int index = Count() - 1; index > 0; --index) {
        if (GetCampaignForIndex(index)->GetStartingLevelIndex() <= levelIndex) {
            return index;
        }
    }
    return 0;
}

int CampaignList::IndexFromKey(std::string_view key, bool /*errorIfMissing*/) const
{
    if (!aggregatedLevelsByName) {
        return -1;
    }
    const auto found = aggregatedLevelsByName->find(key);
    return found != aggregatedLevelsByName->end() ? found->second : -1;
}

int CampaignList::IndexFromLevelDescription(const LevelDescription* level, bool errorIfMissing) const
{
    return level ? IndexFromKey(level->Name(), errorIfMissing) : -1;
}

int CampaignList::GetDisplayIndexFromLevelDescription(const LevelDescription* level, bool errorIfMissing) const
{
    return IndexFromLevelDescription(level, errorIfMissing) + (DisplayUsingOneIndex ? 1 : 0);
}

LevelDescription* CampaignList::LevelDescriptionFromIndex(int levelIndex) const
{
    return LevelAt(allLevelDescriptions, levelIndex);
}

LevelDescription* CampaignList::LevelDescriptionFromKey(std::string_view key) const
{
    return LevelDescriptionFromIndex(IndexFromKey(key));
}

OfferDescription* CampaignList::GetCampaignCompletionRewards() const
{
    for (auto campaign = campaignList.rbegin(); campaign != campaignList.rend(); ++campaign) {
        if (OfferDescription* reward = (*campaign)->CompletionRewardOffer()) {
            return reward;
        }
    }
    return nullptr;
}

} // namespace Tessarine
