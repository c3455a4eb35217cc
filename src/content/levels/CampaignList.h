#pragma once

#include "content/levels/CampaignDescription.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Tessarine {

/// A chain of islands, such as the main saga or an event. It numbers all their levels from 0 in play order.
class CampaignList : public Engine::Asset {
public:
    static void Describe(Engine::Fields<CampaignList>& fields);

    /// Builds the global index. Only the first call does anything.
    void Initialize();

    /// Takes over the other list's content and index. The campaigns and levels are shared, not copied.
    void DeepCopy(const CampaignList& other);

    /// The number of campaigns.
    int Count() const { return static_cast<int>(campaignList.size()); }
    const std::vector<LevelDescription*>& AllLevelDescriptions() const { return allLevelDescriptions; }

    /// `index` must be below `Count`.
    CampaignDescription* GetCampaignForIndex(int index) const;
    int GetIndexForCampaign(const CampaignDescription* campaign) const;

    /// The last island that starts at or before a global index; the first when none does.
    CampaignDescription* GetCampaignForLevelIndex(int levelIndex) const;
    int GetCampaignIndexForLevelIndex(int levelIndex) const;

    /// A key is a level's asset name. These answer -1 for a level of another list, and log nothing.
    int IndexFromKey(std::string_view key, bool errorIfMissing = false) const;
    int IndexFromLevelDescription(const LevelDescription* level, bool errorIfMissing = false) const;

    /// The number that the player sees.
    int GetDisplayIndexFromLevelDescription(const LevelDescription* level, bool errorIfMissing = false) const;

    /// Null when there is no such level.
    LevelDescription* LevelDescriptionFromIndex(int levelIndex) const;
    LevelDescription* LevelDescriptionFromKey(std::string_view key) const;

    /// The reward of the last island that has one, or null.
    OfferDescription* GetCampaignCompletionRewards() const;

    std::vector<CampaignDescription*> campaignList;
    bool ResetProgressionOnLoss = false;
    bool OnlyPlayCurrentStage = false;
    bool DisplayUsingOneIndex = false;

    /// Empty for the main saga.
    std::string SpecialEventName;

    /// The downloaded saga has replaced this list's content.
    bool IsDlcCampaignListUpdated = false;

private:
    /// Absent until the list is initialized.
    std::optional<LevelPositions> aggregatedLevelsByName;
    std::vector<LevelDescription*> allLevelDescriptions;
};

} // namespace Tessarine
