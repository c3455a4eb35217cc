/*
 * Follows one level from entry to end and reports it. Entering resets the tallies, the clocks and
 * the profile's record; the board's beginning sends two start events and records the goals and
 * limits; during play, handlers add up boosts, items and gold. A win, a final loss or a quit then
 * leads to LogLevelEnd, which writes the record and sends three closing events from the same
 * tallies. Goals and limits are snapshots, so a handler has to capture them before the end is
 * logged.
 */
#include "app/events/PlayerEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "board/model/spawning/SpawnPaletteSequence.h"
#include "board/view/BoardViewEvents.h"
#include "board/view/ViewBoard.h"
#include "content/levels/GoalDescription.h"
#include "content/levels/LimitDescription.h"
#include "content/maps/Counters.h"
#include "content/maps/Currencies.h"
#include "engine/time/Clock.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"
#include "features/crafting/CraftingEvents.h"
#include "features/crafting/RecipeDescription.h"
#include "level/boosts/Boosts.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "profile/ProfileEvents.h"
#include "profile/meta/DynamicDifficulty.h"
#include "profile/player/BasicPlayerProfile.h"
#include "sdk/environment/CorvelBridge_TarquelEnvironment.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "store/IOffer.h"
#include "telemetry/CorvelMetrics.h"
#include "telemetry/Reporting.h"
#include "telemetry/WendermoorObject.h"

// The five events of a level, the tallies behind them, and the profile's record of the last game.

namespace Tessarine {

using namespace Reporting;
using Engine::Json;
using Counts = Engine::OrderedMap<std::string, int>;

namespace {

constexpr int LEVEL_START_EVENT = 3410;
constexpr int LEVEL_SETUP_EVENT = 3411;
constexpr int LEVEL_END_EVENT = 3412;
constexpr int LEVEL_ECONOMY_EVENT = 3413;
constexpr int PLAYER_HEALTH_EVENT = 3452;

Meta::PlayerProfileData& ProfileData()
{
    // The cast is to a reference, so a profile of another class throws std::bad_cast. The result
    // refers to the live data, and what is written through it changes the profile.
    return dynamic_cast<Meta::BasicPlayerProfile&>(Profile()).ProfileData();
}

void BeginLastGame()
{
    Meta::PlayerProfileData& record = ProfileData();
    // The churn risk outlives a single game, so it is saved before the reset and put back after
    // it. The other difficulty values return to their defaults.
    const float churnRisk = record.DynamicDifficulty.ChurnRisk;
    record.DynamicDifficulty = {};
    record.DynamicDifficulty.ChurnRisk = churnRisk;
    record.DynamicDifficulty.LastGameDateString = Engine::Clock::LocalNow().ToString();
    record.LastGameGoals.clear();
    record.LastGameGoalProgress.clear();
    record.LastGameLimits.clear();
    record.LastGameLimitStatus.clear();
    record.OnDataChanged();
}

Json ObjectOf(const Counts& counts)
{
    // Starting from an object makes an empty tally go out as an empty object.
    Json object = Json::object();
    for (const auto& [name, count] : counts) {
        object[name] = count;
    }
    return object;
}

int Gold()
{
    return Profile().GetInventory().QuantityInInventory(Currencies::Gold());
}

bool IsHaloGem(const std::string& key)
{
    return Engine::Text::Contains(Engine::Text::ToLower(key), "halogem");
}

Json CountPrimaryCurrencies()
{
    // Gold is listed even at zero, whereas the two balances below leave out whatever the player
    // has none of.
    return {{Currencies::Gold()->Key(), Gold()}};
}

Json CountVirtualCurrencies()
{
    Json balance = Json::object();
    for (const InventoryItem* item : InventoryItems::All()->Items()) {
        // Both tests must pass: the player holds some of the item, and its key contains "halogem"
        // in any mix of case.
        if (const int quantity = Profile().GetInventory().QuantityInInventory(item);
            quantity > 0 && IsHaloGem(item->Key())) {
            balance[item->Key()] = quantity;
        }
    }
    return balance;
}

Json CountBoosts()
{
    Json balance = Json::object();
    for (const BoostDescription* boost : Boosts::All()->Items()) {
        if (const int quantity = Profile().GetInventory().QuantityInInventory(boost); quantity > 0) {
            balance[boost->Name()] = quantity;
        }
    }
    return balance;
}

// Where a name repeats in one of these three, the last value stays.

Counts LimitsOf(const LevelDescription& level)
{
    Counts limits;
    for (const LimitItem& item : level.Limits) {
        limits[item.Limit->Name()] = item.Limit->Value;
    }
    return limits;
}

Counts GoalsOf(const LevelDescription& level)
{
    Counts goals;
    for (const GoalItem& item : level.Goals) {
        goals[item.Goal->Name()] = item.Goal->InitialTarget;
    }
    return goals;
}

// Describes the spawn sequence by the size of each step's palette. Palettes of 5 and then 4, with
// a count of 20 for the first step, give c5 = 20 and c4 = 0. With sizes 5, 4 and 5 and counts of
// 20 and 30, the last step takes over the key of the first, giving c5 = 0 and c4 = 30. Without a
// board or a sequence the object is empty.
Json DropSequence()
{
    const Engine::Handle<View::ViewBoard> board = View::ViewBoard::Instance();
    const Model::SpawnPaletteSequence* sequence = board ? board->SpawnSequencerUsed : nullptr;
    const int stepCount = sequence ? static_cast<int>(sequence->Sequence.size()) : 0;
    Json steps = Json::object();
    for (int step = 0; step < stepCount; ++step) {
        const Model::SpawnPalette* palette = sequence->Sequence[step].Palette;
        const std::string key = fmt::format("c{}", palette ? palette->Palette.size() : 0);
        // The last step is not looked up and is written as 0; a step without a palette gets the
        // key c0.
        steps[key] = step + 1 < stepCount ? sequence->GetSequenceStepCount(step) : 0;
    }
    return steps;
}

int BoardSeed()
{
    const Engine::Handle<View::ViewBoard> board = View::ViewBoard::Instance();
    // Without a board the seed is reported as 0.
    return board ? board->GetRandomSeed() : 0;
}

Json DifficultyModel(const LevelDescription* level)
{
    const DynamicDifficulty& difficulty = DynamicDifficulty::Instance();
    Json model{{"modelType", difficulty.GetIsActive(level) ? "PRM" : "not_used"}};
    // The group is left out when there is none or its name is empty, so the model type may stand
    // alone.
    if (const std::string group = difficulty.GetExperimentGroup(level).value_or(""); !group.empty()) {
        model["experimentGrp"] = group;
    }
    return model;
}

} // namespace

void CorvelMetrics::SubscribeToLevels()
{
    IGameStateProvider& game = App::GameState();
    game.OnGameplayEnter.Add(this, &CorvelMetrics::HandleGameplayEnter);
    game.OnBoardBeginGame.Add(this, &CorvelMetrics::HandleBoardBeginGame);
    game.OnGameWon.Add(this, &CorvelMetrics::HandleGameWon);
    game.OnGameLost.Add(this, &CorvelMetrics::HandleGameLost);
    game.OnScoreFinalized.Add(this, &CorvelMetrics::HandleOnScoreFinalized);
    Listen(this, &CorvelMetrics::HandleBoostSpent);
    Listen(this, &CorvelMetrics::HandlePlayerQuitLevel);
    Listen(this, &CorvelMetrics::HandleIngredientDropped);
    Listen(this, &CorvelMetrics::HandleCraftingStarted);
    Listen(this, &CorvelMetrics::HandleCraftingFinished);
    Listen(this, &CorvelMetrics::HandleLootAwarded);
    Listen(this, &CorvelMetrics::HandleLossIsFinal);
    Listen(this, &CorvelMetrics::HandleNetworkDataLoaded);
    Profile().OnMTXSuccess.Add(this, &CorvelMetrics::HandleOnMTXSuccess);
    Profile().GetInventory().OnInventoryChanged.Add(this, &CorvelMetrics::HandleOnInventoryChanged);
}

void CorvelMetrics::HandleGameplayEnter(LevelDescription* level)
{
    gameLength = {};
    gameLength.SetStartTime();
    // The board's beginning sets it again, but a level can be left before that.
    startDateTime = Engine::Clock::UtcNow();
    levelDescription = level;
    // Asked at entry and kept, because once a win is in the progress the level no longer counts as
    // unwon, and OutcomeName could not tell a first win from a replay.
    canLevelUp = level && level->levelType == LevelType::Normal &&
                 !Progress().HasWonLevel(Metagame().IndexFromDescription(level));
    // HandleOnInventoryChanged measures spending against this number, so it has to match the
    // inventory before play begins.
    currentGold = Gold();
    tallies = {};
    BeginLastGame();
}

void CorvelMetrics::HandleBoardBeginGame()
{
    // The order matters for the time: the first event sets startDateTime, from which the end of
    // the level is measured.
    LogLevelStartEvent1();
    LogLevelStartEvent2();
    RecordLevelStart();
}

void CorvelMetrics::HandleBoostSpent(const Events::BoostSpent& event)
{
    if (event.Boost) {
        tallies.boostsUsed.Increment(event.Boost->Name(), 1);
    }
}

void CorvelMetrics::HandleIngredientDropped(const Events::IngredientDropped& event)
{
    if (event.Item) {
        tallies.virtualCurrenciesGained.Increment(event.Item->Key(), 1);
    }
}

void CorvelMetrics::HandleCraftingStarted(const Events::CraftingStarted& event)
{
    for (const Descriptor* input : event.Recipe->Inputs) {
        // Inputs without an inventory item are skipped. Each input counts as one, so a recipe that
        // lists the same item twice adds 2.
        if (const InventoryItem* item = Metagame().ToInventory(input)) {
            tallies.virtualCurrenciesUsed.Increment(item->Key(), 1);
        }
    }
}

void CorvelMetrics::HandleCraftingFinished(const Events::CraftingFinished& event)
{
    if (event.Recipe) {
        // Counts the items made and not the crafts: a recipe that yields 3 adds 3.
        tallies.boostsFinished.Increment(event.Recipe->Output->Name(), event.Recipe->OutputQuantity);
    }
}

void CorvelMetrics::HandleLootAwarded(const Events::LootAwarded& event)
{
    tallies.currenciesGround.Increment(event.Currency->Key(), event.Award);
}

void CorvelMetrics::HandleOnMTXSuccess(IOffer* offer)
{
    // Only offers priced in dollars count as bought; gold that comes by other ways is left out of
    // this tally.
    if (offer && offer->Currency() == Currencies::Dollars()) {
        for (const auto& [item, quantity] : offer->Items()) {
            tallies.primaryCurrenciesBought.Increment(item->Key(), quantity);
        }
    }
}

void CorvelMetrics::HandleOnInventoryChanged(const IInventoryItem* item, int quantity)
{
    if (item != Currencies::Gold()) {
        return;
    }
    // The quantity is the new balance and not the change. Going from 100 to 70 adds 30 to the gold
    // used; going on to 120 adds nothing and only moves the baseline, so a later drop to 110
    // counts as 10.
    if (quantity < currentGold) {
        tallies.primaryCurrenciesUsed.Increment(item->Key(), currentGold - quantity);
    }
    currentGold = quantity;
}

void CorvelMetrics::HandleNetworkDataLoaded(const Events::NetworkDataLoaded&)
{
    // Loaded data can replace the balance without any spending. If it went from 100 to 40 and the
    // baseline stayed, the next change to 30 would count 70 as used instead of 10.
    currentGold = Gold();
}

void CorvelMetrics::CaptureGoals()
{
    // Clearing and then assigning makes this a snapshot, so it can run at the start and again at
    // the end without adding up. CaptureLimits works the same way.
    tallies.goalProgress.clear();
    for (const IGoalState* goal : App::GameState().Goals()) {
        tallies.goalProgress[goal->Name()] = goal->Completed();
    }
}

void CorvelMetrics::CaptureLimits()
{
    tallies.limitStatus.clear();
    for (const ILimitState* limit : App::GameState().Limits()) {
        tallies.limitStatus[limit->Name()] = limit->Used();
    }
}

void CorvelMetrics::HandleGameWon()
{
    // A win takes its limits and end time here, but its goals and its report wait for the
    // finalized score. The play time therefore leaves out whatever passes in between.
    CaptureLimits();
    gameLength.SetEndTime();
}

void CorvelMetrics::HandleGameLost(LossDescription*)
{
    // Nothing is sent yet and the clock runs on, since the loss is reported only when it is final.
    // If play goes on, a later capture replaces these limits.
    CaptureLimits();
}

void CorvelMetrics::HandleOnScoreFinalized(bool won, int /*score*/, int /*stars*/)
{
    // For a loss this only refreshes the goals; HandleLossIsFinal sends them as they stand and
    // captures nothing itself.
    CaptureGoals();
    if (won) {
        LogLevelEnd(EndLevelType::Won);
    }
}

void CorvelMetrics::HandleLossIsFinal(const Events::LossIsFinal&)
{
    gameLength.SetEndTime();
    LogLevelEnd(EndLevelType::Lost);
}

void CorvelMetrics::HandlePlayerQuitLevel(const Events::PlayerQuitLevel&)
{
    // A quit needs no earlier event: it takes both snapshots and stops the clock before it
    // reports.
    CaptureGoals();
    CaptureLimits();
    gameLength.SetEndTime();
    LogLevelEnd(EndLevelType::Quit);
}

void CorvelMetrics::LogLevelStartEvent1()
{
    // The time sent in slot 10 is the same moment that LogLevelEnd counts from.
    startDateTime = Engine::Clock::UtcNow();
    Engine::TimeSpan timeToLife;
    CorvelParameters parameters;
    if (levelDescription) {
        parameters.AddParameterInt(2, WendermoorObject::GetLevelNumber(levelDescription));
        parameters.AddParameterString(4, levelDescription->SceneFilename);
    }
    parameters.AddParameterInt(3, WendermoorObject::GetMaxLevel() + 1);
    // LifeCheck also fills in timeToLife, so it has to run before the next slot reads it.
    parameters.AddParameterInt(5, Metagame().LifeCheck(timeToLife));
    parameters.AddParameterObject(6, {{"time", Engine::Numbers::Saturate(timeToLife.TotalSeconds())}});
    parameters.AddParameterObject(7, CountPrimaryCurrencies());
    parameters.AddParameterObject(8, CountVirtualCurrencies());
    parameters.AddParameterObject(9, CountBoosts());
    parameters.AddParameterString(10, TimeStamp(startDateTime));
    LogEvent(LEVEL_START_EVENT, std::move(parameters));
}

void CorvelMetrics::LogLevelStartEvent2()
{
    CorvelParameters parameters;
    parameters.AddParameterObject(3, {{"seed", BoardSeed()}});
    parameters.AddParameterObject(6, {{"DropSeq", DropSequence()}});
    parameters.AddParameterObject(7, {{"DDA", DifficultyModel(levelDescription)}});
    parameters.AddParameterObject(8, Json::object());
    // Without a description, slots 4, 5, 9 and 10 are missing, but the seed, the drop sequence and
    // the difficulty model still go out.
    if (levelDescription) {
        const Meta::LevelProgress& progress = Progress();
        parameters.AddParameterObject(4, ObjectOf(LimitsOf(*levelDescription)));
        parameters.AddParameterObject(5, ObjectOf(GoalsOf(*levelDescription)));
        parameters.AddParameterInt(9, progress.GetLossCount(levelDescription->SceneFilename));
        parameters.AddParameterInt(10, progress.GetWinCount(levelDescription->SceneFilename));
    }
    LogEvent(LEVEL_SETUP_EVENT, std::move(parameters));
}

void CorvelMetrics::RecordLevelStart()
{
    Meta::PlayerProfileData& record = ProfileData();
    // The seed is recorded even without a level; the goal and limit lists then stay empty, as
    // BeginLastGame left them.
    record.DynamicDifficulty.LastGameSeed = BoardSeed();
    if (levelDescription) {
        // The snapshots come first because the record copies them from the tallies. It then holds
        // the targets beside the state at the start, and RecordLevelEnd replaces only the state.
        CaptureLimits();
        CaptureGoals();
        record.LastGameLimits = LimitsOf(*levelDescription);
        record.LastGameLimitStatus = tallies.limitStatus;
        record.LastGameGoals = GoalsOf(*levelDescription);
        record.LastGameGoalProgress = tallies.goalProgress;
    }
    record.OnDataChanged();
}

void CorvelMetrics::LogLevelEnd(EndLevelType type)
{
    // Worked out once, so that the profile's record and the end event carry the same duration. It
    // runs up to this call, unlike gameLength, which stops when its handler says so.
    const int seconds = Engine::Numbers::Saturate((Engine::Clock::UtcNow() - startDateTime).TotalSeconds());
    RecordLevelEnd(type, seconds);
    LogLevelEndEvent1(type, seconds);
    LogLevelEndEvent2();
    LogPlayerHealthEvent();
}

void CorvelMetrics::RecordLevelEnd(EndLevelType type, int seconds) const
{
    const std::string& gold = Currencies::Gold()->Key();
    const int score = App::GameState().CurrentScore();
    Meta::PlayerProfileData& record = ProfileData();
    Meta::DynamicDifficultyPlayerData& game = record.DynamicDifficulty;
    // A quit is recorded as a loss too; only the end event tells the two apart.
    game.LastGameWasLost = type != EndLevelType::Won;
    game.LastGameTimeUsed = seconds;
    game.LastGameScore = score;
    // Without a level, the stars keep the default that was set on entry.
    if (levelDescription) {
        game.LastGameStars = levelDescription->GetStarsEarned(score);
    }
    game.LastGameGoldBought = tallies.primaryCurrenciesBought.ValueOr(gold);
    game.LastGameGoldGround = tallies.currenciesGround.ValueOr(gold);
    game.LastGameGoldUsed = tallies.primaryCurrenciesUsed.ValueOr(gold);
    record.LastGameLimitStatus = tallies.limitStatus;
    record.LastGameGoalProgress = tallies.goalProgress;
    record.OnDataChanged();
}

const char* CorvelMetrics::OutcomeName(EndLevelType type) const
{
    if (type == EndLevelType::Won) {
        // The first win of a normal level is "pass_level_up"; winning it again, or winning a level
        // of another type, is "pass_not_level_up".
        return canLevelUp ? "pass_level_up" : "pass_not_level_up";
    }
    return type == EndLevelType::Lost ? "fail" : "abandon";
}

void CorvelMetrics::LogLevelEndEvent1(EndLevelType type, int seconds) const
{
    const int score = App::GameState().CurrentScore();
    CorvelParameters parameters;
    Json result{{"Score", score}};
    // Without a level, the result holds the score alone, and slots 9 and 10 are left out.
    if (levelDescription) {
        result["Stars"] = levelDescription->GetStarsEarned(score);
        parameters.AddParameterInt(9, WendermoorObject::GetLevelNumber(levelDescription));
        parameters.AddParameterString(10, levelDescription->Name());
    }
    parameters.AddParameterString(2, OutcomeName(type));
    parameters.AddParameterInt(3, seconds);
    parameters.AddParameterObject(4, ObjectOf(tallies.limitStatus));
    parameters.AddParameterObject(5, ObjectOf(tallies.goalProgress));
    parameters.AddParameterObject(6, ObjectOf(tallies.boostsUsed));
    parameters.AddParameterObject(7, ObjectOf(tallies.boostsFinished));
    parameters.AddParameterObject(8, result);
    LogEvent(LEVEL_END_EVENT, std::move(parameters));
}

void CorvelMetrics::LogLevelEndEvent2() const
{
    CorvelParameters parameters;
    // Slots 2 to 4 are what gold did during the level, and slot 5 is the balance now. Slots 6 to 8
    // do the same for the virtual currencies, and 9 and 10 for boosts.
    parameters.AddParameterObject(2, ObjectOf(tallies.primaryCurrenciesBought));
    parameters.AddParameterObject(3, ObjectOf(tallies.currenciesGround));
    parameters.AddParameterObject(4, ObjectOf(tallies.primaryCurrenciesUsed));
    parameters.AddParameterObject(5, CountPrimaryCurrencies());
    parameters.AddParameterObject(6, ObjectOf(tallies.virtualCurrenciesGained));
    parameters.AddParameterObject(7, ObjectOf(tallies.virtualCurrenciesUsed));
    parameters.AddParameterObject(8, CountVirtualCurrencies());
    parameters.AddParameterObject(9, ObjectOf(tallies.boostsFinished));
    parameters.AddParameterObject(10, CountBoosts());
    LogEvent(LEVEL_ECONOMY_EVENT, std::move(parameters));
}

void CorvelMetrics::LogPlayerHealthEvent() const
{
    // Uses the play time and not the span since startDateTime: a delta of 95 is sent as 1.58.
    const auto minutes = static_cast<float>(Engine::Numbers::RoundToEven(gameLength.GetDelta() / 60.0, 2));
    CorvelParameters parameters = Identity(CorvelBridge_TarquelEnvironment::GetComponent().GetWUBDeviceId());
    parameters.AddParameterString(5, levelDescription ? levelDescription->Name() : "");
    parameters.AddParameterInt(6, Gold());
    // A profile that has no such counter leaves slot 7 out instead of sending 0.
    if (const std::optional<int> crafted = Profile().GetCounters().GetProfileValue(Counters::CraftedItems())) {
        parameters.AddParameterInt(7, *crafted);
    }
    parameters.AddParameterString(9, Engine::Numbers::ToString(minutes));
    parameters.AddParameterString(10, ServerSideTunablesManager::Instance().GetTestAssignmentSummaryString());
    LogEvent(PLAYER_HEALTH_EVENT, std::move(parameters));
}

} // namespace Tessarine
