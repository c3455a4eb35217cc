// What each feature's screens leave at the two ends of telemetry, by the player's own road.

#include "Collector.h"
#include "features/ChestsTest.h"
#include "features/CraftingScreens.h"
#include "features/DailyHubTest.h"
#include "features/SkyTest.h"
#include "features/charms/CharmWidget.h"
#include "features/charms/screens/keyboard/CharmCategoryContainer.h"
#include "features/rewards/daily/DailyChallengesManager.h"
#include "services/AdsTest.h"
#include "social/SocialTest.h"
#include "social/screens/MessageCell.h"
#include "support/Videos.h"

namespace Tessarine {
namespace {

using namespace Testing;
using Engine::Json;
using testing::ElementsAre;

// Positions in the result count within this one type, in the order sent. The type is compared as
// text, so the number is passed as a string.
Records EventsOf(const std::string& number)
{
    Records events = CustomEvents();
    std::erase_if(events, [&](const Json& event) { return event["eventType"] != number; });
    return events;
}

// Gives the earliest of that type and throws when there is none, which fails the test. Later ones
// of the same type go unseen.
Json CurrencyEvent(const std::string& type)
{
    return Collected("GameCurrencyEvent", {{"Type", type}}).at(0);
}

class MailRecordsTest : public SocialTest {
protected:
    /// Opens the keyboard of the message and types these of the charms that it offers first.
    static void WriteCharms(const std::vector<size_t>& positions)
    {
        TapNamed("MessageBox");
        StepSeconds(1);
        // Needs the keyboard on screen, hence the wait above, because front on an empty list is
        // undefined.
        const auto recent = Engine::Stage().FindAllInChildren<CharmCategoryContainer>().front();
        // Positions start at zero and may repeat: {0, 1, 0} types the first charm, the second, and
        // the first again.
        for (const size_t position : positions) {
            Tap(recent->GetCharmWidgets().at(position)->Owner());
        }
        TapNamed("AcceptKey");
    }
};

TEST_F(MailRecordsTest, AnAcceptedGiftAndAReplyInCharms)
{
    OpenMapAs(ASH);
    OpenGifting();
    // Two charms are unlocked so that the keyboard has something at positions 0 and 1 when the
    // reply is written.
    for (const char* charm : {"cat_happy", "fruit_banana"}) {
        Inventory().Unlock(CharmList::GetCharmDescription(charm));
    }
    Post(MIRA, R"({"type":"gift","key":"BronzeTreat"})");
    Post(MIRA, R"({"type":"gift","key":"CharmMessage","charms":"cat_happy"})");
    Fetch();
    TapNamed("MapHudMessagesButton");
    Settle();
    // Accepts the first message shown, which is the treat, as the record below confirms. The charm
    // message stays for the reply.
    Tap(Showing<MessageCell>().at(0)->Owner());
    Settle();
    ExpectFields(EventsOf("3453").at(0), R"({"04": "Accept", "05": "Request for BronzeTreat", "06": "1"})");
    ExpectFields(CurrencyEvent("Receive"), R"({"Driver": "Gift", "Subtype": "BronzeTreat", "Connected": true})");

    TapNamed("ReplyButton");
    WriteCharms({0, 1, 0});
    TapNamed("SendButton");
    Settle();
    // Sending the reply adds two events to the one from the treat: the request that carries it,
    // then another accept.
    EXPECT_EQ(Column(EventsOf("3453"), "04"), Json({"Accept", "Request", "Accept"}));
    ExpectFields(EventsOf("3453").at(1), R"({"05": "CharmMessage", "06": "1"})");
    ExpectFields(EventsOf("3660").at(0), R"({"07": "SendMessage", "08": "Normal", "09": "TRUE"})");
    // A charm typed twice counts twice: three were typed from two different ones, and the events
    // number them from one to three.
    EXPECT_EQ(Column(EventsOf("3661"), "08"), Json({"1", "2", "3"}));
    EXPECT_THAT(Collected("CharmsEventDetails"), testing::SizeIs(3));
    ExpectFields(CurrencyEvent("Send"), R"({"Driver": "Gift", "Subtype": "CharmMessage"})");
}

using AdRecordsTest = AdsTest;

TEST_F(AdRecordsTest, AnAdThatIsTapped)
{
    // The ad has to be on the server before the game arrives, so that it is there to be shown
    // after the win.
    ServeAds(Server(), PICTURE_AD);
    ArriveHavingWon(10);
    WinALevel();
    TapNamed("NextButton");
    WaitFor("CanvasInterstitial");
    // Taps a point of the screen, not a named button, since the picture itself is what has to
    // react.
    Tap({270, 480});
    WaitForIdleMap();
    // The same tap is told at both ends, and both must name the same ad.
    ExpectFields(EventsOf("3597").at(0), R"({"05": "Level_001", "07": "watch", "08": "success"})");
    ExpectFields(Collected("fennix").at(0), R"({"AdID": "watch", "EventType": "Clicked"})");
}

using VideoRecordsTest = MapTest;

TEST_F(VideoRecordsTest, AVideoForALife)
{
    OpenMapHavingWon(12);
    // The video is offered for a missing life, so the lives have to be used up before the level is
    // tried.
    while (Metagame().CurrentLives() > 0) {
        Metagame().SpendLife([] {}, [] {});
    }
    TapNode(13);
    TapNamed("PlayButton");
    TapNamed("VideoButton");
    AcceptVideo();
    FinishVideo();
    const Records events = EventsOf("3697");
    // One video gives three events of the same type, told apart by the state in this field.
    EXPECT_EQ(Column(events, "09"), Json({"Available", "Started", "Completed"}));
    ExpectFields(events.at(2), R"({"06": "Map", "07": "Video Ads - Lives", "08": "absent"})");
}

using ChallengeRecordsTest = DailyHubTest;

TEST_F(ChallengeRecordsTest, ADailyLevelHasANumberOfItsOwn)
{
    ArriveHavingWon(24);
    OpenHubAt(ChallengePage);
    // The buttons lead from the challenge page into the level and on to its quit dialog, with a
    // second after each for the next screen to come up.
    for (const char* button : {"PlayChallengeButton", "Content/PlayButton", "PauseButton", "QuitButton"}) {
        TapNamed(button);
        StepSeconds(1);
    }
    TapNamed("QuitWithHeartButton");
    WaitForMap();
    const Json level = Collected("gameplay", {{"EndOfGameState", "Quit"}}).at(0);
    ExpectFields(level, R"({"Level": "absent", "MaxLevel": 25, "LevelAttemptNumber": 1})");
    // A daily level leaves out the usual number and has its own in EventLevel, counted from one:
    // an index of 4 is reported as 5. MaxLevel still follows the map, where 24 wins make 25 the
    // furthest.
    EXPECT_EQ(level["EventLevel"], DailyChallengesManager::GetEventLevelIndex(DailyFeatures::TodaysLevel()) + 1);
    EXPECT_EQ(Column(Collected("UIBehavior", {{"Source", "LiveHub"}}), "Subtype"), Json({"DailyChallengeIntro"}));
}

using SkyRecordsTest = SkyTest;

TEST_F(SkyRecordsTest, ACompletedConstellationIsReportedWhenItWakesAndWhenItIsPaid)
{
    OpenMapAt(0, 2, 2, 3);
    OpenSky();
    WatchToTheEnd();
    StepSeconds(1);
    const Records events = Collected("GameCurrencyEvent", {{"Type", "ConstellationComplete"}});
    // The same key comes twice, once for the waking and once for the reward, so one record alone
    // would mean that a stage was not reported.
    EXPECT_EQ(Column(events, "Subtype"), Json({Constellation(0).Key(), Constellation(0).Key()}));
    ExpectFields(events.at(0), R"({"Location": "Map", "CraftID": -1, "TimeSinceCrafted": "absent"})");
}

using ChestRecordsTest = ChestsTest;

TEST_F(ChestRecordsTest, ACharmFromAChest)
{
    BootWithCharms();
    // Names the charm that the chest holds, so the outcome does not hang on chance. It must be
    // there before the map is entered.
    Record().SpawnChest(*Rules().GetChestFromKey("GreenChest"), 0, "animalsea_1_whale", true);
    EnterMap();
    SetKeys(7);
    OpenHub();
    TapNamed("OpenChestButton");
    Reveal();
    Collect();
    StepSeconds(0.5);
    const Json event = CurrencyEvent("Unlock");
    ExpectFields(event, R"({"Subtype": "Charm", "Driver": "TreasureChest", "Location": "Map"})");
    // One gained with none held before, which makes it an unlock.
    EXPECT_THAT(DetailsOf(event), ElementsAre("animalsea_1_whale 1 0"));
}

using WorkshopRecordsTest = CraftingScreens<MapTest>;

TEST_F(WorkshopRecordsTest, ABoostBoughtOnTheSpotWithAGemShort)
{
    BootHavingWon(18);
    UnlockCrafting();
    TapNamed("PlayButton");
    WaitForMap();
    // One gem of each kind and 100 coins. The hammer takes two red and one blue, so a single red
    // gem is short.
    Give(1, 1, 100);
    TapNamed("CraftingButton");
    WaitForState(State::EmptyIdle);
    Pick("Hammer");
    // Read from the button before the tap, both because the screen changes afterwards and so that
    // the test holds at another price.
    const int price = PriceOn("InstantBuyButton");
    TapNamed("InstantBuyButton");
    StepSeconds(0.5);
    const Json event = CurrencyEvent("InstaCraft");
    // Nothing is left to collect later from such a purchase, and the record has no craft
    // identifier, in contrast to a craft in a lab.
    ExpectFields(event, R"({"Subtype": "Hammer", "CraftID": "absent", "Driver": "absent"})");
    // The missing gem is booked as a gain first, one on top of one. That is why the recipe can
    // then take two red from a stock of two.
    EXPECT_THAT(DetailsOf(event), ElementsAre("RedHaloGem 1 1", "BlueHaloGem -1 1", "RedHaloGem -2 2",
                                              fmt::format("Gold -{} 100", price)));
}

} // namespace
} // namespace Tessarine
