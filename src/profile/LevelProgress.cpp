/*
 * Keeps the player's results in a saved record: scores, stars and attempts by scene file name, the
 * daily challenge's state and the choices made in the boost picker. Wins, losses and quits all go
 * through CountAttempt, which finds or creates the level's entry and updates what they share.
 * Changes are announced through the record's OnDataChanged.
 */
#include "profile/LevelProgress.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/platform/IPlatform.h"
#include "app/platform/TimeOfDayClock.h"
#include "content/levels/CampaignList.h"
#include "content/levels/LevelDescription.h"
#include "engine/time/Clock.h"
#include "features/rewards/daily/DailyChallengesManager.h"
#include "profile/ILuckModifier.h"
#include "social/SocialFactory.h"

namespace Tessarine::Meta {

using Platform::TimeOfDayClock;

namespace {

std::int64_t UnixNow()
{
    return TimeOfDayClock::ToUnixTime(App::Platform().TimeOfDayClock().CurrentTime());
}

} // namespace

void LevelProgress::Reset()
{
    // Set before ClearScores, whose OnDataChanged then covers both changes. With -1 as the start,
    // a win at index 0 still raises the value.
    record->HighestLevelCompleted = -1;
    ClearScores();
}

void LevelProgress::ClearScores()
{
    record->ScoreData.clear();
    record->OnDataChanged();
}

void LevelProgress::OnEnterLevel()
{
    SocialFactory::GetSocialNetworkManager(SocialNetwork::Facebook);
}

void LevelProgress::OnWonLevel(const std::string& sceneFilename, int index, int score, int stars, LevelType levelType)
{
    // Has to be read before this win is counted, or each win would look like a repeat.
    const bool previouslyWon = HasWonLevel(sceneFilename);
    lastWinWasFirstTimeWin = !previouslyWon;
    if (levelType == LevelType::Normal) {
        // Replaying level 3 after reaching 7 leaves 7.
        record->HighestLevelCompleted = std::max(record->HighestLevelCompleted, index);
    } else if (levelType == LevelType::DailyChallenge) {
        // Done before CountAttempt, so the old challenge's entry is gone before a reference into
        // the map is taken.
        SwitchDailyChallenge(sceneFilename);
        if (!previouslyWon) {
            SetHasCompletedADailyChallenge(true);
            AddDailyChallengeProgress();
        }
    }

    LevelScoreData& level = CountAttempt(sceneFilename, previouslyWon);
    // Taken before StarsEarned is raised: 3 stars on a level that held 1 give 2 new ones.
    const int newStars = stars - level.StarsEarned;
    level.HighScore = std::max(level.HighScore, score);
    level.StarsEarned = std::max(level.StarsEarned, stars);
    ++level.Wins;
    // Sent last, so listeners that look at the record find this win in it.
    App::EventManager().SendEvent(Events::PlayerWonLevel{sceneFilename, index, score, stars, previouslyWon, newStars});
}

void LevelProgress::OnLoseLevel(const std::string& sceneFilename, int /*index*/, LevelType levelType)
{
    const bool previouslyWon = HasWonLevel(sceneFilename);
    if (levelType == LevelType::DailyChallenge) {
        SwitchDailyChallenge(sceneFilename);
    }
    ++CountAttempt(sceneFilename, previouslyWon).Losses;
}

void LevelProgress::OnQuitLevel(const std::string& sceneFilename, int index, LevelType levelType)
{
    // A quit counts as an attempt and a loss.
    OnLoseLevel(sceneFilename, index, levelType);
}

// Returns a reference into the record, so the caller can add its win or loss to the same entry.
// RepeatsAfterWon grows with each attempt at a level already won, whatever the outcome.
LevelProgress::LevelScoreData& LevelProgress::CountAttempt(const std::string& sceneFilename, bool previouslyWon)
{
    LevelScoreData& level = record->ScoreData[sceneFilename];
    ++level.TotalAttempts;
    if (previouslyWon) {
        ++level.RepeatsAfterWon;
    }
    // Without a modifier the entry keeps the luck it had.
    if (const ILuckModifier* modifier = App::Instance().LuckModifier()) {
        level.LevelLuck = modifier->GetLuckValue().PlayerLuck();
    }
    record->OnDataChanged();
    return level;
}

/// Only the latest daily challenge keeps its results.
void LevelProgress::SwitchDailyChallenge(const std::string& sceneFilename)
{
    // Another attempt at the same challenge adds to its results. The change is not announced here;
    // that is left to the callers.
    if (sceneFilename != record->LastDailyChallengeSceneFilename) {
        record->ScoreData.erase(record->LastDailyChallengeSceneFilename);
        record->LastDailyChallengeSceneFilename = sceneFilename;
    }
}

void LevelProgress::RenewDailyChallenge(const std::string& sceneFilename)
{
    // Switching away erases the results, so the next attempt starts a new entry. A name other than
    // the latest challenge changes nothing.
    if (sceneFilename == record->LastDailyChallengeSceneFilename) {
        SwitchDailyChallenge("");
        record->OnDataChanged();
    }
}

void LevelProgress::SetLuckForLevel(const std::string& sceneFileName, float luck)
{
    // Creates the entry if the level has none, without counting an attempt.
    record->ScoreData[sceneFileName].LevelLuck = luck;
    record->OnDataChanged();
}

const LevelProgress::LevelScoreData* LevelProgress::GetLevelScoreData(const std::string& sceneFileName) const
{
    // A boost picker entry answers with the results of the scene chosen for it: if A led to B,
    // asking for A returns B's data. Null when there is no entry.
    const std::string* selected = record->BoostPickerMap.TryGet(sceneFileName);
    return record->ScoreData.TryGet(selected ? *selected : sceneFileName);
}

LevelProgress::LevelScoreData LevelProgress::ScoreOf(const std::string& sceneFileName) const
{
    const LevelScoreData* level = GetLevelScoreData(sceneFileName);
    return level ? *level : LevelScoreData();
}

int LevelProgress::Total(int LevelScoreData::*member) const
{
    // Sums one field over all entries, the current daily challenge included: levels with 3 and 2
    // stars give 5.
    int total = 0;
    for (const auto& [name, level] : record->ScoreData) {
        total += level.*member;
    }
    return total;
}

int LevelProgress::GetHighestLevelCompleted(const CampaignList* campaign) const
{
    // Counts the unbroken run of wins from the start, not the saved HighestLevelCompleted. Wins at
    // 0, 1 and 3 give 1, no wins give -1, and a finished campaign gives its last index.
    const auto& levels = campaign->AllLevelDescriptions();
    const auto firstNotWon = std::ranges::find_if(
        levels, [this](const LevelDescription* level) { return !HasWonLevel(level->SceneFilename); });
    return static_cast<int>(firstNotWon - levels.begin()) - 1;
}

void LevelProgress::OnBoostPickerResult(const std::string& entrySceneFileName, const std::string& selectedSceneFileName)
{
    record->ScoreData[entrySceneFileName].BoostPickerShown = true;
    record->BoostPickerMap[entrySceneFileName] = selectedSceneFileName;
    record->OnDataChanged();
}

std::optional<std::string> LevelProgress::GetBoostPickerSceneNameFromEntry(const std::string& entry) const
{
    const std::string* selected = record->BoostPickerMap.TryGet(entry);
    return selected ? std::optional(*selected) : std::nullopt;
}

std::optional<std::string> LevelProgress::GetBoostPickerEntryNameFromScene(const std::string& sceneName) const
{
    // Searches the map backwards, from choice to entry. If several entries led to the same scene,
    // the first in map order is returned.
    for (const auto& [entry, selected] : record->BoostPickerMap) {
        if (selected == sceneName) {
            return entry;
        }
    }
    return std::nullopt;
}

bool LevelProgress::HasBoostPickerShown(const std::string& sceneFileName) const
{
    // Reads the entry's own data. GetLevelScoreData would follow the map to the chosen scene, and
    // the flag is set on the entry.
    return record->ScoreData.ValueOr(sceneFileName).BoostPickerShown;
}

void LevelProgress::AddDailyChallengeProgress()
{
    ++record->DailyChallengeGrandPrizeProgress;
    record->OnDataChanged();
}

void LevelProgress::ResetDailyChallengeProgress()
{
    record->DailyChallengeGrandPrizeProgress = 0;
    record->OnDataChanged();
}

int LevelProgress::GetDailyChallengeAttempts() const
{
    const auto challenges = DailyChallengesManager::Instance();
    // After a reset the answer is 0, though the saved count stays until the next play date is set.
    // The saved date is converted to local time for the comparison.
    if (challenges &&
        challenges->HasChallengeResetSinceDateTime(Engine::Clock::ToLocal(GetLastDailyChallengePlayDate()))) {
        return 0;
    }
    return record->CurrentDailyChallengeAttempts;
}

void LevelProgress::SetLastDailyChallengePlayDate()
{
    const std::int64_t now = UnixNow();
    // Compared before the date is overwritten. A third play on one day turns 2 into 3; the first
    // on another day gives 1.
    const bool isSameDay = LevelProgressData::IsSameDay(now, record->LastDailyChallengePlayDate);
    record->CurrentDailyChallengeAttempts = isSameDay ? record->CurrentDailyChallengeAttempts + 1 : 1;
    record->LastDailyChallengePlayDate = now;
    record->OnDataChanged();
}

Engine::DateTime LevelProgress::GetLastDailyChallengePlayDate() const
{
    return TimeOfDayClock::FromUnixTime(record->LastDailyChallengePlayDate);
}

void LevelProgress::ResetDailyChallenge()
{
    record->LastDailyChallengePlayDate = 0;
    record->CurrentDailyChallengeAttempts = 0;
    record->HasCompletedADailyChallenge = false;
    // Comes last because its OnDataChanged announces the fields above as well.
    ResetDailyChallengeProgress();
}

void LevelProgress::SetHasCompletedADailyChallenge(bool completed)
{
    // Writes the new value and compares the old one, so setting the same value again announces
    // nothing.
    if (std::exchange(record->HasCompletedADailyChallenge, completed) != completed) {
        record->OnDataChanged();
    }
}

std::optional<Engine::DateTime> LevelProgress::GetDailyChallengeFUEStartDate() const
{
    // 0 means that no date was set; converting it would yield a real date in 1970.
    if (record->DailyChallengeFUEStartDate == 0) {
        return std::nullopt;
    }
    return TimeOfDayClock::FromUnixTime(record->DailyChallengeFUEStartDate);
}

void LevelProgress::SetDailyChallengeFUEStartDate()
{
    record->DailyChallengeFUEStartDate = UnixNow();
    record->OnDataChanged();
}

} // namespace Tessarine::Meta
