/*
 * Holds one island's levels and finds them by name or position, sums their stars and starts the
 * island's tutorials. Initialize must run before name lookups, the level count or the tutorial
 * calls give anything; the campaign list then sets the starting index that turns a local position
 * into a global one. Both star totals leave out the first level when the asset asks for it.
 */
#include "content/levels/CampaignDescription.h"

#include "content/levels/LevelDescription.h"
#include "map/islands/IslandTheme.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "store/OfferDescription.h"
#include "tutorial/DialogSequence.h"
#include "tutorial/FUEController.h"

namespace Tessarine {

void FUETrigger::Describe(Engine::Fields<FUETrigger>& fields)
{
    fields.Add("Level", &FUETrigger::Level).Tunable();
    fields.Add("Sequence", &FUETrigger::Sequence);
}

void CampaignDescription::Describe(Engine::Fields<CampaignDescription>& fields)
{
    using Campaign = CampaignDescription;
    fields.Add("Title", &Campaign::Title);
    fields.Add("LevelDescriptions", &Campaign::LevelDescriptions).Tunable();
    fields.Add("fueTriggers", &Campaign::fueTriggers).Tunable();
    fields.Add("islandConceptID", &Campaign::islandConceptID).Tunable();
    fields.Add("theme", &Campaign::theme);
    fields.Add("skipFirstIndexWhenPerformingCalculations", &Campaign::skipFirstIndexWhenPerformingCalculations);
    fields.Add("completionReward", &Campaign::completionReward);
    fields.Add("completionDialogConceptId", &Campaign::completionDialogConceptId);
}

void CampaignDescription::Initialize()
{
    CacheLevelsByName();
    totalNumberOfLevelsInCampaign = static_cast<int>(LevelDescriptions.size());
    fueController = std::make_unique<FUEController>(this);
}

void CampaignDescription::CacheLevelsByName()
{
    if (levelsByName.empty()) {
        levelsByName = PositionsByName(LevelDescriptions);
    }
}

int CampaignDescription::IndexFromKey(std::string_view key, bool /*errorIfMissing*/, bool includeStartLevelIndex) const
{
    const auto found = levelsByName.find(key);
    if (found == levelsByName.end()) {
        return -1;
    }
    // With a starting index of 20, the level at position 3 answers 23, or 3 when the offset is
    // left out.
    return found->second + (includeStartLevelIndex ? startingLevelIndex : 0);
}

int CampaignDescription::IndexFromLevelDescription(const LevelDescription* level, bool errorIfMissing) const
{
    return level ? IndexFromKey(level->Name(), errorIfMissing, true) : -1;
}

LevelDescription* CampaignDescription::LevelDescriptionFromIndex(int position) const
{
    return LevelAt(LevelDescriptions, position);
}

LevelDescription* CampaignDescription::LevelDescriptionFromKey(std::string_view key) const
{
    // Asks for the local position, since LevelDescriptions is indexed from the island's first
    // level. An unknown key passes on -1, for which the result is null.
    return LevelDescriptionFromIndex(IndexFromKey(key, false, false));
}

int CampaignDescription::GetCurrentStarCount() const
{
    const auto& progress = Progress();
    int stars = 0;
    for (const LevelDescription* level : LevelsWithStars()) {
        // Progress is looked up by scene file name, not by the asset name that the name table
        // uses.
        stars += progress.GetStarsEarnedForLevel(level->SceneFilename);
    }
    return stars;
}

int CampaignDescription::GetTotalStarCount() const
{
    return STARS_PER_LEVEL * static_cast<int>(LevelsWithStars().size());
}

bool CampaignDescription::FUEReadyToTrigger() const
{
    // The chooser is absent until Initialize, and until then nothing is ready.
    return fueController && fueController->ShouldShowFUE(fueTriggers);
}

void CampaignDescription::TriggerFUE()
{
    if (FUEReadyToTrigger()) {
        fueController->ShowFUE(fueTriggers);
    }
}

std::span<LevelDescription* const> CampaignDescription::LevelsWithStars() const
{
    const std::span levels(LevelDescriptions);
    // The empty check guards subspan(1), which is undefined on an empty span. Ten levels with the
    // first skipped leave nine, hence 27 stars at most.
    return skipFirstIndexWhenPerformingCalculations && !levels.empty() ? levels.subspan(1) : levels;
}

} // namespace Tessarine
