/*
 * Plays levels and checks what an attempt leaves behind: a gameplay record, a group of numbered
 * custom events, and the running figures that the reporter and the profile keep. The fixture's
 * helpers bring a level to a win, a loss or a quit by taps, and the tests then read the records in
 * the order they came. Win and Lose stop at an end screen, so a test has to go back to the map
 * before it starts another level, while Quit ends on the map by itself. With tracking switched
 * off, the records stop but the figures still move.
 */
#include "Collector.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "app/flow/ISceneNavigator.h"
#include "engine/time/Clock.h"
#include "launcher/LevelShortcut.h"
#include "level/boosts/Boosts.h"
#include "profile/LocalRecords.h"
#include "profile/meta/DynamicDifficulty.h"
#include "profile/player/BasicPlayerProfile.h"
#include "sdk/tracking/CorvelBridge_Tracking.h"
#include "standins/server/Server.h"
#include "standins/server/services/ConfigurationService.h"
#include "support/LevelFlowTest.h"
#include "support/engine/Finger.h"
#include "telemetry/WendermoorObject.h"

namespace Tessarine {
namespace {

using namespace Testing;
using Engine::Json;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class LevelRecordsTest : public LevelFlowTest {
protected:
    static void BackToTheMap()
    {
        PressBack();
        WaitForScene("IslandMapMain");
        StepSeconds(2);
    }

    // One match of three reds meets the whole goal, so the level is won with one of its two moves
    // unused. It returns on the end screen, not on the map.
    void Win()
    {
        PlayWith({"CollectRed:3"}, {"Moves:2"});
        MatchTheReds();
        WaitFor("NextButton");
    }

    // The single move goes to the reds, and 90 blues stay out of reach, so the moves must run out.
    // It stops at the offer to play on, where the attempt is not yet lost.
    void RunOutOfMoves()
    {
        PlayWith({"CollectRed:3", "CollectBlue:90"}, {"Moves:1"});
        MatchTheReds();
        WaitFor("GiveUpButton");
    }

    // Declining the offer is what makes the loss final.
    void Lose()
    {
        RunOutOfMoves();
        TapNamed("GiveUpButton");
        WaitFor("TryAgainButton");
    }

    // Needs a level in play with no dialog over it, since it starts from the pause button.
    static void Quit()
    {
        TapNamed("PauseButton");
        TapNamed("QuitButton");
        TapNamed("QuitWithHeartButton");
        WaitForScene("IslandMapMain");
        StepSeconds(1);
    }

    static Records Levels() { return Collected("gameplay", {{"Transactions", "0"}}); }

    static long StandardEvents(const std::string& name)
    {
        return std::ranges::count(StandIns::Corvel::Sdk()->tracking.events, "CORVELSTANDARD::" + name,
                                  &StandIns::Corvel::TrackingState::Event::type);
    }

    // The cast is to a reference, so a profile of another class throws std::bad_cast instead of
    // giving null.
    static const Meta::DynamicDifficultyPlayerData& LastGame()
    {
        return dynamic_cast<Meta::BasicPlayerProfile&>(Profile()).ProfileData().DynamicDifficulty;
    }

    static WendermoorObject& Reporter() { return WendermoorObject::Instance(); }
};

TEST_F(LevelRecordsTest, AWinALossAndAQuitLeaveOneRecordAndFiveEventsEach)
{
    Win();
    BackToTheMap();
    Lose();
    BackToTheMap();
    PlayWith({"CollectRed:30"}, {"Moves:9"});
    Quit();

    ASSERT_THAT(Collected("sessionstart"), SizeIs(1));
    const Records levels = Levels();
    ASSERT_THAT(levels, SizeIs(3));
    // Whether a number is quoted is part of what is checked: StartingMoves is the text "2", but
    // Objectives1Start is the number 3. Unused goals differ as well: the second has an empty name,
    // while the fourth has "0" for both its name and its start.
    ExpectFields(levels[0], R"({"EndOfGameState": "Won", "Level": 2, "LevelName": "Level_001", "EventLevel": 0,
        "StartingMoves": "2", "MovesUsed": "1", "LossReason": "", "LevelAttemptNumber": 1, "AttemptsThisSession": 1,
        "Objectives1Start": 3, "Objectives1Remain": 0, "Objectives2Name": "", "Objectives3Start": 0,
        "Objectives4Name": "0", "Objectives4Start": "0", "RainbowMoves": "0", "LivesBalance": 5, "AverageFPS": 60,
        "FramerateDips": 0, "Sound": true, "NetworkUp": true, "LuckGain": 0.125, "DDAStatus": 0, "SNSUserID": "0",
        "Environment": "LIVE", "BatteryPercentChange": "0", "ConsecutiveDailyChallengeLevel": 1})");
    ExpectFields(levels[1], R"({"EndOfGameState": "Lost", "AttemptsThisSession": 2, "Objectives2Start": 90})");
    ExpectFields(levels[2], R"({"EndOfGameState": "Quit", "Score": 0, "MovesUsed": "0", "LossReason": ""})");
    // The reason for a loss may be any text but the empty one, which is what a win and a quit
    // carry.
    EXPECT_NE(levels[1]["LossReason"], "");
    for (const char* field : {"Score", "GameTime", "LoadTime"}) {
        EXPECT_GT(levels[0].at(field), 0) << field;
    }
    EXPECT_EQ(levels[2]["SessionID"], Collected("sessionstart")[0]["SessionID"]);
    // A quit counts as a loss here: the lost level makes one and the abandoned one makes two.
    EXPECT_EQ(Reporter().GetConsecutiveLoss(), 2);
    EXPECT_EQ(StandardEvents("LEVEL_UP"), 2);

    const Records events = CustomEvents();
    ASSERT_THAT(events, SizeIs(15));
    // Three attempts give 3 x 5 = 15 events, and the five types repeat in the same order. Event 7
    // is therefore 5 + 2, the 3412 of the second attempt, and event 12 is the 3412 of the third.
    for (size_t index = 0; index < events.size(); ++index) {
        EXPECT_EQ(events[index]["eventType"], (std::array{"3410", "3411", "3412", "3413", "3452"}[index % 5]));
    }
    ExpectFields(events[0], R"({"02": "2", "04": "Level_001", "05": "4", "07": "{\"Gold\":200}", "08": "{}",
        "keyType10": "15"})");
    ExpectFields(events[1], R"({"02": "absent", "04": "{\"Moves\":2}", "05": "{\"CollectRed\":3}",
        "07": "{\"DDA\":{\"modelType\":\"not_used\"}}", "08": "{}"})");
    ExpectFields(events[2], R"({"02": "pass_level_up", "04": "{\"Moves\":1}", "06": "{}", "10": "Level_001"})");
    EXPECT_EQ(events[7]["02"], "fail");
    EXPECT_EQ(events[12]["02"], "abandon");
}

TEST_F(LevelRecordsTest, ALossThatIsPlayedOnAndWonIsOneRecord)
{
    // Has to be published before the level starts, so that the attempt is played with the setting
    // on.
    Server().Find<StandIns::ConfigurationService>()->Publish(
        "tunables.json", R"({"BoolProperties": [{"name": "UseDynamicDifficulty", "value": true}]})");
    PlayWith({"CollectGems:60"}, {"Moves:1"});
    MatchTheReds();
    TapNamed("FiveMoves/BuyButton");
    StepSeconds(3);
    // The price is worked out from the 200 coins held at the start, so the test does not depend on
    // what the five moves cost.
    const int price = 200 - Coins();
    Profile().GetInventory().AddInventory(Boosts::Hammer(), 60);
    // A hammer is used only when the board has come to rest or the game is over. The limit of
    // sixty matches the hammers added above, so a goal that is never met ends the loop once the
    // reporter has counted them.
    while (!App::GameState().GameOver() && Reporter().GetTotalPowerSpent() < 60) {
        Board().InvokeActiveBoost(Boosts::Hammer(), {Cell("c6")});
        ASSERT_TRUE(StepUntil([] { return App::GameState().GameOver() || Board().IsAtRest(); }));
    }
    WaitFor("NextButton");

    EXPECT_EQ(Column(Levels(), "EndOfGameState"), Json({"Won"}));
    EXPECT_EQ(Reporter().GetConsecutiveLoss(), 0);
    const Json purchase = Collected("GameCurrencyEvent", {{"Type", "Purchase"}}).at(0);
    ExpectFields(purchase, R"({"Subtype": "POL_OutOfMoves", "Location": "DuringLevel", "CraftID": -1})");
    // An entry reads as name, change, and amount held before the change. The hammers show the
    // same: three at the start and sixty added make 63 before the first is used.
    EXPECT_THAT(DetailsOf(purchase), ElementsAre("ExtraMoves 5 0", fmt::format("Gold -{} 200", price)));
    EXPECT_THAT(DetailsOf(Collected("GameCurrencyEvent", {{"Type", "UseBoost"}}).at(0)), ElementsAre("Hammer -1 63"));

    // Asks for advice once more after the game, because the request carries the state of the game
    // just played. That state must agree with the level's record on score and seed, and with the
    // coins on what was spent.
    DynamicDifficulty::Instance().LoadDynamicDifficulty(&Level());
    WaitForAnswers();
    const Json state = Engine::ParseJson(Server().Requests("/advice/DDA").back().body)["state"];
    ExpectFields(state, R"({"failed": 0, "starting_obj": {"CollectGems": 60}, "starting_constraint": {"Moves": 1}})");
    EXPECT_EQ(state["gold_used"], price);
    EXPECT_EQ(state["score"], Levels()[0]["Score"]);
    EXPECT_EQ(state["seed"], Levels()[0]["RandomSeed"]);
}

// Tracking goes off after the arrival and before the level, so the whole attempt is played without
// consent. The loss must still reach both the reporter and the profile.
TEST_F(LevelRecordsTest, WithoutConsentNothingLeavesButTheFiguresGoOn)
{
    Arrive();
    CorvelBridge_Tracking::GetComponent().SetEnabled(false);
    Lose();
    EXPECT_THAT(Levels(), IsEmpty());
    EXPECT_THAT(Collected("UIBehavior"), IsEmpty());
    EXPECT_THAT(CustomEvents(), IsEmpty());
    EXPECT_EQ(Reporter().GetConsecutiveLoss(), 1);
    EXPECT_TRUE(Reporter().FailedLastGame());
    EXPECT_TRUE(LastGame().LastGameWasLost.Value);
}

TEST_F(LevelRecordsTest, AFourthGoalAndARepeatedOneAreReported)
{
    // Five goals, but four different ones: red comes twice. Green is fourth in the level's record,
    // and the custom event names red once.
    PlayWith({"CollectRed:30", "CollectBlue:31", "CollectYellow:32", "CollectGreen:33", "CollectRed:30"}, {"Moves:9"});
    Quit();
    ExpectFields(Levels().at(0), R"({"Objectives3Start": 32, "Objectives4Start": 33, "Objectives4Remain": 33})");
    EXPECT_EQ(CustomEvents().at(1)["05"], R"({"CollectRed":30,"CollectBlue":31,"CollectYellow":32,"CollectGreen":33})");
}

TEST_F(LevelRecordsTest, ALevelLeftBeforeItsFirstFrameIsAValidQuit)
{
    Arrive();
    // No step runs between entering and quitting, so there are no frames to average and no seed to
    // report. The result must be plain zeros and absent fields, and 3412 comes first, without the
    // 3410 and 3411 that precede it in a played level.
    Metagame().EnterLevel(&Level());
    App::EventManager().SendEvent(Events::PlayerQuitLevel{&Level()});
    Step(3);
    ExpectFields(Levels().at(0), R"({"EndOfGameState": "Quit", "AverageFPS": 0, "GameTime": 0, "LoadTime": 0,
        "StartingMoves": "", "RandomSeed": "absent", "DropSequence": "absent"})");
    ExpectFields(CustomEvents().at(0), R"({"eventType": "3412", "02": "abandon", "03": "0"})");
}

TEST_F(LevelRecordsTest, TheFirstWinFromLevelNineteenOnEndsTheTutorial)
{
    Arrive();
    // Indices start at zero, so 18 is level nineteen. The second number is the running total: it
    // stays at one after index 19, because the event is sent a single time.
    for (const auto& [index, reports] : {std::pair{17, 0}, {18, 1}, {19, 1}}) {
        const auto previous = View::ViewBoard::Instance();
        EnterLevelDirectly(*Metagame().DescriptionFromIndex(index));
        // The board of the level before has to be gone first, or the game state could still be the
        // old one and the win would go to the wrong level.
        ASSERT_TRUE(WaitUntil([&] { return !previous && App::GameState().IsConnected(); }));
        StepSeconds(2);
        App::GameState().NotifyGameWon();
        EXPECT_EQ(StandardEvents("TUTORIAL_COMPLETE"), reports) << index;
    }
    EXPECT_TRUE(Reporter().GetFUECompleted());
}

} // namespace
} // namespace Tessarine
