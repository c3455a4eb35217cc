#pragma once

#include "content/levels/LevelLookup.h"
#include "engine/assets/Asset.h"

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Tessarine {

class DialogSequence;
class IslandTheme;
class LevelDescription;
class OfferDescription;

/// A tutorial sequence of an island, due at a global level index.
struct FUETrigger {
    static void Describe(Engine::Fields<FUETrigger>& fields);

    int Level = 0;
    DialogSequence* Sequence = nullptr;
};

/// Chooses which of an island's tutorial sequences to show.
class IFUEController {
public:
    virtual ~IFUEController() = default;

    virtual bool ShouldShowFUE(std::span<const FUETrigger> triggers) = 0;
    virtual bool ShouldShowButtonFUE(std::span<const FUETrigger> triggers) = 0;
    /// Both begin all that are due, and tell whether there was any.
    virtual bool ShowFUE(std::span<const FUETrigger> triggers) = 0;
    virtual bool ShowButtonFUE(std::span<const FUETrigger> triggers) = 0;
};

/// One island of the map: its levels in play order, its look, its tutorials and its reward.
class CampaignDescription : public Engine::Asset {
public:
    static constexpr int STARS_PER_LEVEL = 3;

    static void Describe(Engine::Fields<CampaignDescription>& fields);

    /// Builds the table of names, counts the levels and makes a new tutorial chooser.
    void Initialize();
    void CacheLevelsByName();

    int GetLevelCount() const { return totalNumberOfLevelsInCampaign; }

    /// The global index of the island's first level.
    int GetStartingLevelIndex() const { return startingLevelIndex; }
    void SetStartingLevelIndex(int index) { startingLevelIndex = index; }

    /// A key is a level's asset name. These answer -1 for a level of another island, and log nothing.
    int IndexFromKey(std::string_view key, bool errorIfMissing, bool includeStartLevelIndex) const;
    int IndexFromLevelDescription(const LevelDescription* level, bool errorIfMissing = false) const;

    /// `position` counts from the island's first level. Null when there is no such level.
    LevelDescription* LevelDescriptionFromIndex(int position) const;
    LevelDescription* LevelDescriptionFromKey(std::string_view key) const;

    /// The stars that the local player has earned here, and those that can be earned.
    int GetCurrentStarCount() const;
    int GetTotalStarCount() const;

    const std::vector<FUETrigger>& GetFueTriggerList() const { return fueTriggers; }
    bool FUEReadyToTrigger() const;
    void TriggerFUE();

    std::string GenerateTitleStringID() const { return Name() + "_TitleText"; }
    const std::string& ConceptID() const { return islandConceptID; }
    IslandTheme* Theme() const { return theme; }
    OfferDescription* CompletionRewardOffer() const { return completionReward; }
    const std::string& CompletionDialogConceptId() const { return completionDialogConceptId; }

    /// A note for authors; the player reads the localized title.
    std::string Title;
    std::vector<LevelDescription*> LevelDescriptions;

private:
    std::span<LevelDescription* const> LevelsWithStars() const;

    std::vector<FUETrigger> fueTriggers;
    std::string islandConceptID;
    IslandTheme* theme = nullptr;
    bool skipFirstIndexWhenPerformingCalculations = false;
    OfferDescription* completionReward = nullptr;
    std::string completionDialogConceptId;

    LevelPositions levelsByName;
    int totalNumberOfLevelsInCampaign = 0;
    int startingLevelIndex = 0;
    std::unique_ptr<IFUEController> fueController;
};

} // namespace Tessarine
