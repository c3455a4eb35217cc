/*
 * Joins two copies of a player's level results with the help of the last copy they agreed on.
 * OnResolve first settles the daily challenge fields, then unites the scores level by level
 * through BestOf, and then drops the results of earlier challenges, which needs the scene name
 * settled in the first step. Scores take the better side and need no common base. Stamps and the
 * attempts of one day are compared with the last copy, because stamps can fall and attempts are
 * added up.
 */
#include "profile/player/LevelProgressData.h"

#include "app/platform/TimeOfDayClock.h"
#include "engine/util/Text.h"

namespace Tessarine::Persistence {

namespace {

using LevelScoreData = LevelProgressData::LevelScoreData;

// Each member is chosen on its own, so the result can mix both sides. Counts aren't added up: 5
// attempts on one side and 7 on the other give 7.
LevelScoreData BestOf(const LevelScoreData& a, const LevelScoreData& b)
{
    return {
        .HighScore = std::max(a.HighScore, b.HighScore),
        .StarsEarned = std::max(a.StarsEarned, b.StarsEarned),
        .TotalAttempts = std::max(a.TotalAttempts, b.TotalAttempts),
        .RepeatsAfterWon = std::max(a.RepeatsAfterWon, b.RepeatsAfterWon),
        .BoostPickerShown = a.BoostPickerShown || b.BoostPickerShown,
        .Losses = std::max(a.Losses, b.Losses),
        .Wins = std::max(a.Wins, b.Wins),
        .LevelLuck = std::max(a.LevelLuck, b.LevelLuck),
    };
}

/// After the same game the two differ once a full card was collected. The only change holds, and of two the smaller.
int StampsAfterSameGame(int last, int sent, int server)
{
    // With last 6, sent 6 and server 0, only the server has changed, so its 0 holds. Taking the
    // larger would bring back stamps of a card already collected.
    if (sent == last) {
        return server;
    }
    // With last 6, sent 7 and server 0, both have changed, and the smaller, 0, is kept.
    return server == last ? sent : std::min(sent, server);
}

void MergeDailyChallenge(LevelProgressData& merged, const LevelProgressData& last, const LevelProgressData& sent,
                         const LevelProgressData& server)
{
    // On equal dates the server counts as the later. Play date, scene name and start date are all
    // taken from this one side, so that they belong together.
    const LevelProgressData& later =
        sent.LastDailyChallengePlayDate > server.LastDailyChallengePlayDate ? sent : server;
    merged.LastDailyChallengePlayDate = later.LastDailyChallengePlayDate;
    // Only dates equal to the second stand for the same game; falling on the same day isn't
    // enough.
    merged.DailyChallengeGrandPrizeProgress =
        sent.LastDailyChallengePlayDate == server.LastDailyChallengePlayDate
            ? StampsAfterSameGame(last.DailyChallengeGrandPrizeProgress, sent.DailyChallengeGrandPrizeProgress,
                                  server.DailyChallengeGrandPrizeProgress)
            : later.DailyChallengeGrandPrizeProgress;
    merged.LastDailyChallengeSceneFilename = later.LastDailyChallengeSceneFilename;
    merged.DailyChallengeFUEStartDate = later.DailyChallengeFUEStartDate;
    merged.HasCompletedADailyChallenge = sent.HasCompletedADailyChallenge || server.HasCompletedADailyChallenge;

    merged.CurrentDailyChallengeAttempts = later.CurrentDailyChallengeAttempts;
    if (LevelProgressData::IsSameDay(sent.LastDailyChallengePlayDate, server.LastDailyChallengePlayDate)) {
        // The attempts of an earlier day are in neither side's count.
        const bool sharesAttempts =
            LevelProgressData::IsSameDay(last.LastDailyChallengePlayDate, sent.LastDailyChallengePlayDate);
        // With 5 sent, 4 on the server and 2 in a last copy of the same day, both counts include
        // those 2, so the result is 5 + 4 - 2 = 7. If the last copy is of an earlier day, nothing
        // is shared and the result is 9.
        merged.CurrentDailyChallengeAttempts = sent.CurrentDailyChallengeAttempts +
                                               server.CurrentDailyChallengeAttempts -
                                               (sharesAttempts ? last.CurrentDailyChallengeAttempts : 0);
    }
}

/// Only the latest one keeps its results. A record can tell a challenge only by the name of its scene.
void DropEarlierDailyChallenges(LevelProgressData& data)
{
    data.ScoreData.erase_if([&data](const auto& entry) {
        const bool isChallenge = Engine::Text::Contains(entry.first, "Challenge_") || entry.first.starts_with("Daily_");
        return isChallenge && entry.first != data.LastDailyChallengeSceneFilename;
    });
}

} // namespace

void LevelProgressData::LevelScoreData::Describe(Engine::Fields<LevelScoreData>& fields)
{
    fields.Add("HighScore", &LevelScoreData::HighScore);
    fields.Add("StarsEarned", &LevelScoreData::StarsEarned);
    fields.Add("TotalAttempts", &LevelScoreData::TotalAttempts);
    fields.Add("RepeatsAfterWon", &LevelScoreData::RepeatsAfterWon);
    fields.Add("BoostPickerShown", &LevelScoreData::BoostPickerShown);
    fields.Add("Losses", &LevelScoreData::Losses);
    fields.Add("Wins", &LevelScoreData::Wins);
    fields.Add("LevelLuck", &LevelScoreData::LevelLuck);
}

void LevelProgressData::Describe(Engine::Fields<LevelProgressData>& fields)
{
    fields.Add("HighestLevelCompleted", &LevelProgressData::HighestLevelCompleted);
    fields.Add("BoostPickerMap", &LevelProgressData::BoostPickerMap);
    fields.Add("ScoreData", &LevelProgressData::ScoreData);
    fields.Add("LastDailyChallengeSceneFilename", &LevelProgressData::LastDailyChallengeSceneFilename);
    fields.Add("DailyChallengeGrandPrizeProgress", &LevelProgressData::DailyChallengeGrandPrizeProgress);
    fields.Add("LastDailyChallengePlayDate", &LevelProgressData::LastDailyChallengePlayDate);
    fields.Add("CurrentDailyChallengeAttempts", &LevelProgressData::CurrentDailyChallengeAttempts);
    fields.Add("HasCompletedADailyChallenge", &LevelProgressData::HasCompletedADailyChallenge);
    fields.Add("DailyChallengeFUEStartDate", &LevelProgressData::DailyChallengeFUEStartDate);
}

bool LevelProgressData::IsSameDay(std::int64_t first, std::int64_t second)
{
    using Platform::TimeOfDayClock;
    // Compares calendar dates, not a span of 24 hours: 23:59 and 00:01 two minutes later are
    // different days.
    return TimeOfDayClock::FromUnixTime(first).Date() == TimeOfDayClock::FromUnixTime(second).Date();
}

LevelProgressData LevelProgressData::OnResolve(const LevelProgressData& last, const LevelProgressData& sent,
                                               const LevelProgressData& server)
{
    LevelProgressData merged;
    merged.HighestLevelCompleted = std::max(sent.HighestLevelCompleted, server.HighestLevelCompleted);
    MergeDailyChallenge(merged, last, sent, server);

    merged.ScoreData = Union(sent.ScoreData, server.ScoreData, BestOf);
    DropEarlierDailyChallenges(merged);
    // Two picks can't be ranked as scores can, so for a level found on both sides the function
    // returns its second argument.
    merged.BoostPickerMap = Union(sent.BoostPickerMap, server.BoostPickerMap,
                                  [](const std::string&, const std::string& theirs) { return theirs; });
    return merged;
}

} // namespace Tessarine::Persistence
