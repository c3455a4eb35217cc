#pragma once

#include "profile/player/LevelProgressData.h"

#include <memory>
#include <optional>
#include <string>

namespace Tessarine {
class CampaignList;
}

namespace Tessarine::Meta {

enum class LevelType;

/// Records the results of levels and answers questions about them. A level is known by its scene file name.
class LevelProgress {
public:
    using LevelProgressData = Persistence::LevelProgressData;
    using LevelScoreData = LevelProgressData::LevelScoreData;

    explicit LevelProgress(std::shared_ptr<LevelProgressData> savedData) : record(std::move(savedData)) {}

    LevelProgressData& data() const { return *record; }
    /// Goes on with the record that the cloud save has put in the place of the old one.
    void Follow(std::shared_ptr<LevelProgressData> newData) { record = std::move(newData); }

    /// Forgets the levels, but not the daily challenge.
    void Reset();
    void ClearScores();

    /// Has the manager of the friends ready, whom the end of the level will show.
    static void OnEnterLevel();
    void OnWonLevel(const std::string& sceneFilename, int index, int score, int stars, LevelType levelType);
    void OnLoseLevel(const std::string& sceneFilename, int index, LevelType levelType);
    void OnQuitLevel(const std::string& sceneFilename, int index, LevelType levelType);

    /// Null for a level never played. Valid until the next result is recorded.
    const LevelScoreData* GetLevelScoreData(const std::string& sceneFileName) const;
    bool HasWonLevel(const std::string& sceneFilename) const { return GetHighScoreForLevel(sceneFilename) > 0; }
    bool HasWonLevel(int index) const { return GetHighestLevelCompleted() >= index; }
    /// In the main saga; -1 before the first win.
    int GetHighestLevelCompleted() const { return record->HighestLevelCompleted; }
    /// The last of the unbroken run of won levels from the campaign's start.
    int GetHighestLevelCompleted(const CampaignList* campaign) const;

    int GetHighScoreForLevel(const std::string& sceneFileName) const { return ScoreOf(sceneFileName).HighScore; }
    int GetStarsEarnedForLevel(const std::string& sceneFileName) const { return ScoreOf(sceneFileName).StarsEarned; }
    int GetTotalAttemptsForLevel(const std::string& sceneFileName) const
    {
        return ScoreOf(sceneFileName).TotalAttempts;
    }
    int GetRepeatsAfterWonForLevel(const std::string& sceneFileName) const
    {
        return ScoreOf(sceneFileName).RepeatsAfterWon;
    }
    int GetLossCount(const std::string& sceneFileName) const { return ScoreOf(sceneFileName).Losses; }
    int GetWinCount(const std::string& sceneFileName) const { return ScoreOf(sceneFileName).Wins; }
    float GetLuckForLevel(const std::string& sceneFileName) const { return ScoreOf(sceneFileName).LevelLuck; }
    /// For a luck that has moved since the result was recorded.
    void SetLuckForLevel(const std::string& sceneFileName, float luck);
    int GetTotalStarsEarned() const { return Total(&LevelScoreData::StarsEarned); }
    int GetTotalAttempts() const { return Total(&LevelScoreData::TotalAttempts); }

    /// From now on, questions about the entry level are answered from the level selected.
    void OnBoostPickerResult(const std::string& entrySceneFileName, const std::string& selectedSceneFileName);
    std::optional<std::string> GetBoostPickerSceneNameFromEntry(const std::string& entry) const;
    std::optional<std::string> GetBoostPickerEntryNameFromScene(const std::string& sceneName) const;
    bool HasBoostPickerShown(const std::string& sceneFileName) const;

    int GetDailyChallengeGrandPrizeProgress() const { return record->DailyChallengeGrandPrizeProgress; }
    void AddDailyChallengeProgress();
    void ResetDailyChallengeProgress();
    /// The plays of the challenge that is running now.
    int GetDailyChallengeAttempts() const;
    /// Counts one play, now.
    void SetLastDailyChallengePlayDate();
    /// The level's day has come again, and it can be won as if for the first time.
    void RenewDailyChallenge(const std::string& sceneFilename);
    Engine::DateTime GetLastDailyChallengePlayDate() const;
    void ResetDailyChallenge();
    void SetHasCompletedADailyChallenge(bool completed);
    bool GetHasCompletedADailyChallenge() const { return record->HasCompletedADailyChallenge; }
    std::optional<Engine::DateTime> GetDailyChallengeFUEStartDate() const;
    void SetDailyChallengeFUEStartDate();

    bool lastWinWasFirstTimeWin = false;

private:
    LevelScoreData ScoreOf(const std::string& sceneFileName) const;
    int Total(int LevelScoreData::*member) const;
    LevelScoreData& CountAttempt(const std::string& sceneFilename, bool previouslyWon);
    void SwitchDailyChallenge(const std::string& sceneFilename);

    std::shared_ptr<LevelProgressData> record;
};

} // namespace Tessarine::Meta
