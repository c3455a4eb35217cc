#pragma once

#include "profile/save/Persistable.h"
#include "profile/save/PersistableValues.h"

#include <cstdint>

namespace Tessarine::Persistence {

/// The saved results of every level played. Friends can read it.
class LevelProgressData : public BundledPersistable<LevelProgressData> {
public:
    /// The results of one level.
    struct LevelScoreData {
        static void Describe(Engine::Fields<LevelScoreData>& fields);

        /// Above 0 once the level has been won.
        int HighScore = 0;
        int StarsEarned = 0;
        int TotalAttempts = 0;
        int RepeatsAfterWon = 0;
        bool BoostPickerShown = false;
        /// Quitting counts as a loss.
        int Losses = 0;
        int Wins = 0;
        float LevelLuck = 0;
    };
    using PersistableLevelScoreDataDictionary = PersistableDictionary<LevelScoreData>;

    static constexpr std::string_view TypeName = "LevelProgressData";

    static void Describe(Engine::Fields<LevelProgressData>& fields);
    static LevelProgressData OnResolve(const LevelProgressData& last, const LevelProgressData& sent,
                                       const LevelProgressData& server);

    /// Whether two times, in seconds since 1970, fall on one date in UTC.
    static bool IsSameDay(std::int64_t first, std::int64_t second);

    bool IsPublicSocialData() const override { return true; }
    BundledResolveCallback GetBundledResolveCallback() const override { return OnResolve; }

    int HighestLevelCompleted = -1;
    /// From the scene file name of a picker level to that of the level picked.
    PersistableStringDictionary BoostPickerMap;
    /// By scene file name.
    PersistableLevelScoreDataDictionary ScoreData;

    /// Dates are in seconds since 1970, UTC, and 0 for never.
    std::string LastDailyChallengeSceneFilename;
    int DailyChallengeGrandPrizeProgress = 0;
    std::int64_t LastDailyChallengePlayDate = 0;
    int CurrentDailyChallengeAttempts = 0;
    bool HasCompletedADailyChallenge = false;
    std::int64_t DailyChallengeFUEStartDate = 0;
};

} // namespace Tessarine::Persistence
