/*
 * Times each level, remembers its outcome and sends one gameplay record for it. Loading and
 * entering a level start the measurements; a win or loss stores the result and limits, then waits
 * for the final score. A win is sent as soon as that score arrives, a loss only when it is
 * declared final, and a quit at once. All three end in ReportGameplay, which fills the record from
 * the game state, progress, counters and device. The outcome is held in members between these
 * events, so their order matters.
 */
#include "app/events/PlayerEvents.h"
#include "app/events/SceneEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "app/platform/IPlugIns.h"
#include "app/platform/os/TessarineLumensOrreryPlatform.h"
#include "audio/MixManager.h"
#include "audio/SoundManager.h"
#include "board/model/spawning/SpawnPaletteSequence.h"
#include "board/view/ViewBoard.h"
#include "content/levels/LossDescription.h"
#include "content/maps/Counters.h"
#include "engine/time/Clock.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"
#include "features/constellations/ConstellationEvents.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "telemetry/CorvelMetrics.h"
#include "telemetry/Reporting.h"
#include "telemetry/WendermoorObject.h"

// Follows each level from its load to its one record.

namespace Tessarine {

using namespace Reporting;
using Engine::Numbers::RoundToInt;
using Record = WendermoorObject::Record;

namespace {

constexpr const char* gameplayKey = "gameplay";
constexpr int LAST_TUTORIAL_LEVEL_NUMBER = 18;
constexpr size_t REPORTED_GOALS = 4;
// ReportGameplay indexes this with the numeric value of LevelResult, so the order here must match
// that enum.
constexpr std::array RESULT_NAMES{"Won", "Lost", "Quit"};
/// The collector still expects these columns.
constexpr std::array RETIRED_FIELDS{"StarVireoGainedCount", "MegaCubesMade",    "RainbowMoves", "SpawnSequence",
                                    "InjectorSequence",     "DifficultyBucket", "Transactions"};

// Indexes start at 0, hence the +1: index 17 is level 18 and still tutorial, index 18 is level 19
// and past it. No level, or a daily challenge, is never past it.
bool IsPastTheTutorial(const LevelDescription* level)
{
    return level && level->levelType != LevelType::DailyChallenge &&
           Metagame().IndexFromDescription(level) + 1 > LAST_TUTORIAL_LEVEL_NUMBER;
}

// Without a moves limit both fields stay as empty text. If there were several such limits, the
// last would win.
Record ReportLimits()
{
    Record record{{"StartingMoves", ""}, {"MovesUsed", ""}};
    for (const ILimitState* limit : App::GameState().Limits()) {
        if (limit->IsMovesLimit()) {
            record["StartingMoves"] = std::to_string(limit->Target());
            record["MovesUsed"] = std::to_string(limit->Used());
        }
    }
    return record;
}

void SetObjective(Record& record, size_t slot, const std::string& name, const Engine::Json& start,
                  const Engine::Json& remain)
{
    record[fmt::format("Objectives{}Name", slot)] = name;
    record[fmt::format("Objectives{}Start", slot)] = start;
    record[fmt::format("Objectives{}Remain", slot)] = remain;
}

// Always fills four slots, so that the columns exist for any number of goals; a fifth goal is left
// out. With two goals, slots 1 and 2 are real, slot 3 gets an empty name and numeric zeros, and
// slot 4 gets the text "0" throughout. Remaining is held at 0 when a goal is overshot.
void ReportGoals(Record& record)
{
    const std::vector<IGoalState*> goals = App::GameState().Goals();
    for (size_t slot = 1; slot <= REPORTED_GOALS; ++slot) {
        if (slot <= goals.size()) {
            const IGoalState& goal = *goals[slot - 1];
            SetObjective(record, slot, goal.GetGoalTypeDescriptionString(), goal.InitialTarget(),
                         std::max(0, goal.Remaining()));
        } else if (slot < REPORTED_GOALS) {
            SetObjective(record, slot, "", 0, 0);
        } else {
            SetObjective(record, slot, "0", "0", "0");
        }
    }
}

void ReportLevel(Record& record, const LevelDescription& level)
{
    // A level number of 0 leaves the Level field out of the record altogether.
    if (const int number = WendermoorObject::GetLevelNumber(&level); number != 0) {
        record["Level"] = number;
    }
    record["LevelName"] = level.GetLevelNameForMetrics();
    record["EventLevel"] = WendermoorObject::GetEventLevelNumber(&level);
    record["LuckGain"] = Single(level.LuckGain);
    record["DDAStatus"] = level.IsDDAEnabled ? 1 : 0;
}

void ReportProgress(Record& record, const LevelDescription& level)
{
    const Meta::LevelProgress& progress = Progress();
    record["MaxLevel"] = WendermoorObject::GetMaxLevel();
    record["LevelAttemptNumber"] = progress.GetTotalAttemptsForLevel(level.SceneFilename);
    record["NumberOfRepeats"] = progress.GetRepeatsAfterWonForLevel(level.SceneFilename);
    record["StarsEarned"] = progress.GetStarsEarnedForLevel(level.SceneFilename);
    record["TotalStars"] = progress.GetTotalStarsEarned();
    record["LivesBalance"] = Metagame().MaxLives();
    // Progress counts from 0 and the report from 1, so a progress of 2 is sent as 3.
    record["ConsecutiveDailyChallengeLevel"] =
        Engine::Numbers::WrapAdd(progress.GetDailyChallengeGrandPrizeProgress(), 1);
    // Luck is looked up by the level's Name, while the attempts, repeats and stars above use its
    // SceneFilename.
    record["PlayerLuck"] = Single(progress.GetLuckForLevel(level.Name()));
}

// Without a mix manager, sound and music are both reported as off.
void ReportDevice(Record& record)
{
    const auto* mix = Kestro::Audio::SoundManager::GetMixManager();
    record["DeviceVolume"] = Single(App::PlugIns().GetSystemVolume());
    record["NetworkUp"] = App::PlugIns().IsNetworkReachable();
    record["Sound"] = mix && mix->IsSoundEnabled();
    record["Music"] = mix && mix->IsMusicEnabled();
}

// The field names come from the counter descriptions, so a counter whose key matches a field
// already in the record replaces that field. A counter with no value this session is sent as 0.
void ReportStatsCounters(Record& record)
{
    for (const CounterDescription* counter : Counters::All()->Items()) {
        if (counter->ReportToMetrics()) {
            record[counter->MetricsKey()] = Profile().GetCounters().GetGameSessionValue(counter).value_or(0);
        }
    }
}

void ReportFrameRate(Record& record, const FrameRateCounter& counter)
{
    record["AverageFPS"] = Engine::Numbers::RoundToEven(counter.FramesPerSecond());
    record["FramerateDips"] = counter.FrameRateDipCount();
}

// Sends only the length of each step, as text: steps of 3, 5 and 2 become [3,5,2]. The field is
// missing when the board used no sequencer.
void ReportSequences(Record& record, const View::ViewBoard& board)
{
    if (!board.SpawnSequencerUsed) {
        return;
    }
    std::vector<std::string> lengths;
    for (const Model::SequencePair& step : board.SpawnSequencerUsed->Sequence) {
        lengths.push_back(std::to_string(step.SequenceSteps));
    }
    record["DropSequence"] = "[" + Engine::Text::Join(lengths, ",") + "]";
}

} // namespace

// OnScoreFinalized is not joined here, because ReportLevelOutcomeWhenScoringComplete adds that
// handler for each outcome and OnScoringComplete takes it off again.
void WendermoorObject::SubscribeToLevels()
{
    Listen(this, &WendermoorObject::HandleStartLevelLoad);
    Listen(this, &WendermoorObject::HandleEndLevelLoad);
    Listen(this, &WendermoorObject::HandleLossIsFinal);
    Listen(this, &WendermoorObject::HandlePlayerQuitLevel);
    Listen(this, &WendermoorObject::HandleMapLoaded);
    Listen(this, &WendermoorObject::HandleConstellationsMetadata);
    App::GameState().OnGameplayEnter.Add(this, &WendermoorObject::HandleGameplayEnter);
    App::GameState().OnGameWon.Add(this, &WendermoorObject::HandleGameWon);
    App::GameState().OnGameLost.Add(this, &WendermoorObject::HandleGameLost);
}

void WendermoorObject::HandleStartLevelLoad(const Events::LevelLoadStarted&)
{
    levelLoadLength = {};
    levelLoadLength.SetStartTime();
    // Counts loads that have begun, whether or not the level is later finished.
    ++gamesSinceSessionStart;
}

void WendermoorObject::HandleEndLevelLoad(const Events::LevelLoaded&)
{
    levelLoadLength.SetEndTime();
}

void WendermoorObject::HandleMapLoaded(const Events::MapLoaded&)
{
    inGameLevel = nullptr;
}

// Starts the measurements afresh, so nothing from the previous level leaks into this one's record.
// The level may be null, in which case the loss streak is left alone.
void WendermoorObject::HandleGameplayEnter(LevelDescription* level)
{
    inGameLevel = level;
    launchedWithCraftingNote = false;
    // From here on HandleLocalNotificationReceived no longer marks the session as launched by a
    // crafting note.
    craftedOrPlayedSinceSessionStart = true;
    gameLength = {};
    gameLength.SetStartTime();
    batteryLevel = {};
    batteryLevel.SetStart(App::PlugIns().GetBatteryLevel());
    ingredientsDropped.clear();

    WendermoorData& figures = GetTrackedData();
    // The streak belongs to one level, and its name is stored on entry, not on failure. After two
    // losses on one level, entering it again keeps the 2, while entering another sets it to 0.
    if (level && level->Name() != figures.LastFailedLevel) {
        figures.LastFailedLevel = level->Name();
        figures.ConsecutiveLoss = 0;
        figures.OnDataChanged();
    }
}

void WendermoorObject::HandleGameWon()
{
    ReportLevelOutcomeWhenScoringComplete(LevelResult::Won, nullptr);
    failedLastGame = false;

    WendermoorData& figures = GetTrackedData();
    figures.ConsecutiveLoss = 0;
    // The saved flag lets the tutorial's completion be logged once, at the first win past the
    // tutorial, and not at every later one.
    if (!figures.FUECompleted && IsPastTheTutorial(App::GameState().Level())) {
        figures.FUECompleted = true;
        CorvelMetrics::Instance().LogTutorialComplete();
    }
    figures.OnDataChanged();
}

void WendermoorObject::HandleGameLost(LossDescription* reason)
{
    ReportLevelOutcomeWhenScoringComplete(LevelResult::Lost, reason);
    failedLastGame = true;
    // Counted as soon as the game is lost, without waiting for the loss to become final, so a loss
    // that is then played on has already been added to the streak.
    CountLoss();
}

// Stores the outcome without sending it. If a loss is played on and then won, the second call
// overwrites the result, reason and limits, and the handler that is already registered serves the
// new outcome.
void WendermoorObject::ReportLevelOutcomeWhenScoringComplete(LevelResult result, const LossDescription* reason)
{
    ComputeGameLength();
    levelResult = result;
    lossDescription = reason;
    // Copied now because the record goes out later, when the limits in the game state may have
    // changed.
    limitMetrics = ReportLimits();

    // A loss that was played on may still be waiting for its score.
    auto& onScoreFinalized = App::GameState().OnScoreFinalized;
    if (!onScoreFinalized.Has(this, &WendermoorObject::OnScoringComplete)) {
        onScoreFinalized.Add(this, &WendermoorObject::OnScoringComplete);
    }
}

// Removes itself first, so it runs once for each registration. The level and score are kept in
// members because the record of a loss is sent later, from HandleLossIsFinal.
void WendermoorObject::OnScoringComplete(bool /*won*/, int score, int /*stars*/)
{
    App::GameState().OnScoreFinalized.Remove(this, &WendermoorObject::OnScoringComplete);
    finishedLevel = App::GameState().Level();
    finalScore = score;
    if (levelResult == LevelResult::Won) {
        FinalizeGameOver();
    }
}

// Relies on OnScoringComplete having stored the level and score before this event. A null level
// would make ReportGameplay send nothing.
void WendermoorObject::HandleLossIsFinal(const Events::LossIsFinal&)
{
    FinalizeGameOver();
}

// A quit does not wait for a final score; it takes the level from the event and the score as it
// stands. It also adds to the loss streak.
void WendermoorObject::HandlePlayerQuitLevel(const Events::PlayerQuitLevel& event)
{
    ComputeGameLength();
    ReportGameplay(LevelResult::Quit, event.Level, App::GameState().CurrentScore(), ReportLimits(), nullptr);
    inGameLevel = nullptr;
    CountLoss();
}

// Has to run before ReportMeasurements, which reads the differences between these ends and the
// starts set in HandleGameplayEnter.
void WendermoorObject::ComputeGameLength()
{
    gameLength.SetEndTime();
    batteryLevel.SetEnd(App::PlugIns().GetBatteryLevel());
}

void WendermoorObject::FinalizeGameOver()
{
    GetTrackedData().DateOfLastGamePlayedString = Engine::Clock::UtcNow().ToString();
    GetTrackedData().OnDataChanged();
    // The exchange hands the limits over and leaves an empty record, so they cannot turn up again
    // in a later report.
    ReportGameplay(levelResult, finishedLevel, finalScore, std::exchange(limitMetrics, {}), lossDescription);
    ReportGameCurrencyHaloGemsCollected();
}

// The limits serve as the base of the record and the other fields are added to it. A null level
// returns before anything is sent or the attempt is counted.
void WendermoorObject::ReportGameplay(LevelResult result, const LevelDescription* level, int score, Record limits,
                                      const LossDescription* reason)
{
    if (!level) {
        return;
    }
    Record record = std::move(limits);
    record["ProductName"] = ProductId;
    record["EndOfGameState"] = RESULT_NAMES[static_cast<size_t>(result)];
    record["Score"] = score;
    record["LossReason"] = reason ? reason->FriendlyName : "";
    // This call also raises the count, so it must be made just once for each record.
    record["AttemptsThisSession"] = TimesLevelPlayedThisSession(*level);
    for (const char* field : RETIRED_FIELDS) {
        record[field] = "0";
    }
    ReportLevel(record, *level);
    ReportProgress(record, *level);
    ReportGoals(record);
    ReportStatsCounters(record);
    ReportDevice(record);
    ReportMeasurements(record);
    // With no board, the seed and the drop sequence are simply absent.
    if (const Engine::Handle<View::ViewBoard> board = View::ViewBoard::Instance()) {
        record["RandomSeed"] = board->GetRandomSeed();
        ReportSequences(record, *board);
    }
    SendWithSharedStats(gameplayKey, std::move(record));

    ComputeSessionLength();
    sendCustomGameplayEndCurrencyMetrics();
    // The test is on the reason and not on the result, so wins and quits, which pass none, both
    // get here.
    if (!reason) {
        CorvelMetrics::Instance().LogGameCompletedLevelUp(RoundToInt(gameLength.GetDelta()), sessionLengthInSec,
                                                          GetTotalGamesPlayed());
    }
}

void WendermoorObject::ReportMeasurements(Record& record)
{
    record["GameTime"] = RoundToInt(gameLength.GetDelta());
    // Load time is scaled by 1000 and game time is not: a load of 2.5 is sent as 2500.
    record["LoadTime"] = RoundToInt(levelLoadLength.GetDelta() * 1000);
    batteryLevel.PostValue(record, "BatteryPercentChange");
    ReportFrameRate(record, FrameRate());
}

// A level not seen before starts at 0 in the map, so its first call returns 1 and its third
// returns 3. Each call counts as one more play.
int WendermoorObject::TimesLevelPlayedThisSession(const LevelDescription& level)
{
    return ++levelAttemptsThisSession[level.SceneFilename];
}

// Goes out under the same key as the level records but with its own, much smaller set of fields.
void WendermoorObject::HandleConstellationsMetadata(const Events::ConstellationsMetadata& event)
{
    const LevelDescription* level = LastPlayedLevel();
    Record record{
        {"Level", GetLevelNumber(level)},
        {"LevelName", LevelName(level)},
        {"MaxLevel", GetMaxLevel()},
        {"CurrentConstellationIndex", event.CurrentConstellationIndex},
        {"CurrentSubConstellationIndex", event.CurrentSubConstellationIndex},
        {"PendingStars", event.PendingStars},
        {"DeviceID", TextOrNull(Device().GetVendorID())},
        {"TotalStars", GetTotalStarsEarned()},
    };
    SendWithSharedStats(gameplayKey, std::move(record));
}

} // namespace Tessarine
