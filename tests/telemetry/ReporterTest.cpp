/*
 * Feeds the telemetry reporter with game events, purchases, time away and restarts, then checks
 * both the records that reach the collector and the figures that the reporter keeps. Events go in
 * through the event manager or through real screens, and records are read after a few steps
 * because they do not arrive at once. Records and figures are separate: a refused or failing
 * collector holds back the first but not the second. For restarts, a child process plays and is
 * killed, and the test then starts its own game on the data left behind.
 */
#include "Collector.h"
#include "app/events/EventManager.h"
#include "app/events/PlatformEvents.h"
#include "app/events/PlayerEvents.h"
#include "app/platform/IPlatform.h"
#include "app/platform/notifications/ILocalNotifications.h"
#include "app/platform/notifications/NotificationCategories.h"
#include "content/maps/Counters.h"
#include "devtools/cheats/CheatEvents.h"
#include "engine/scene/World.h"
#include "engine/time/Clock.h"
#include "features/charms/CharmEvents.h"
#include "features/crafting/CraftingEvents.h"
#include "features/crafting/CraftingOffers.h"
#include "features/crafting/ICraftLabs.h"
#include "features/crafting/Recipes.h"
#include "profile/LocalRecords.h"
#include "profile/player/InventoryData.h"
#include "profile/save/GamePersistableManager.h"
#include "shell/hud/Hud.h"
#include "social/SocialFacebookManager.h"
#include "social/SocialFactory.h"
#include "standins/server/Server.h"
#include "store/OfferDescription.h"
#include "support/LevelFlowTest.h"
#include "support/engine/Child.h"
#include "support/engine/Finger.h"
#include "telemetry/CorvelMetrics.h"
#include "telemetry/WendermoorObject.h"
#include "tutorial/TutorialEvents.h"

namespace Tessarine {
namespace {

using namespace Testing;
using Engine::Json;
using Engine::TimeSpan;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class ReporterTest : public LevelFlowTest {
protected:
    static WendermoorObject& Reporter() { return WendermoorObject::Instance(); }

    /// Gives the records of that type once they have arrived.
    static Records Arrived(const std::string& type, const Json& values = Json::object())
    {
        // A record sent just before the call is still on its way, and reading at once could miss
        // it.
        Step(4);
        return Collected(type, values);
    }

    template <class Event>
    static void Send(const Event& event)
    {
        App::EventManager().SendEvent(event);
    }

    // The clock must move while the world is paused. Then the whole span counts as absence and
    // none of it as play.
    static void StayAway(TimeSpan span)
    {
        Engine::World::Instance().SetPaused(true);
        Engine::Clock::Advance(span);
        Engine::World::Instance().SetPaused(false);
    }

    // Needs the map's HUD to exist, so call it after Arrive. It ends with the purchase confirmed
    // and the dialog closed, 550 coins richer.
    static void BuyCoins()
    {
        Hud::Instance()->ShowCoinStore("Map", true);
        TapNamed("coins_550/BuyButton");
        TapNamed("PayButton");
        TapNamed("ContinueButton");
    }

    /// A run of the game in a process of its own, which ends as by a kill.
    void RunAndKill(const std::function<void()>& play)
    {
        // The word is written after play has returned, so reading it both waits for the child and
        // shows that it got to the end. The child lives as long as this object, which goes when
        // the helper returns.
        const Child game([&] {
            play();
            Child::Say("played");
        });
        ASSERT_EQ(game.ReadLine(), "played");
    }
};

// Ten minutes exactly still belong to the old session, and one second more starts another.
TEST_F(ReporterTest, ASessionEndsAfterMoreThanTenMinutesAway)
{
    Arrive();
    StepSeconds(5);
    ExpectFields(Arrived("sessionstart").at(0), R"({"LastPurchaseDate": "null", "TransactionCount": 0, "TotalXP": 0,
        "LastPlayed": "", "LocalNotesEnabled": "31", "PaidOrOrganic": "Organic", "Connected": false})");

    StayAway(TimeSpan(0, 10, 0));
    EXPECT_THAT(Arrived("sessionstart"), SizeIs(1));
    // The ten minutes away are left out of the length, which would otherwise be over 600.
    EXPECT_THAT(Reporter().SessionLengthInSec(), testing::AllOf(testing::Ge(5), testing::Lt(60)));

    StayAway(TimeSpan(0, 10, 1));
    EXPECT_EQ(Reporter().SessionLengthInSec(), 0);
    // Neither cheat may add a session: the count stays at two, the first one and the one that the
    // long absence began.
    Send(Events::FlushQueuedWendermoorDataCheat{});
    Send(Events::SetWendermoorProtocolTypeCheat{});
    ASSERT_THAT(Arrived("sessionstart"), SizeIs(2));
    // A new session within one run keeps the identifier of the first.
    EXPECT_EQ(Collected("sessionstart")[0]["SessionID"], Collected("sessionstart")[1]["SessionID"]);
}

TEST_F(ReporterTest, SessionsThatWaitForASilentLoginAreReportedAllTheSame)
{
    Arrive();
    StepSeconds(5);
    // Makes the login look unfinished, so the two forced sessions have to wait. After four more
    // seconds both must come, which with the one from the arrival makes three.
    dynamic_cast<SocialFacebookManager&>(SocialFactory::Facebook()).Initialized = false;
    Send(Events::ForceNewWendermoorSessionCheat{});
    Send(Events::ForceNewWendermoorSessionCheat{});
    EXPECT_THAT(Arrived("sessionstart"), SizeIs(1));
    StepSeconds(4);
    EXPECT_THAT(Arrived("sessionstart"), SizeIs(3));
}

TEST_F(ReporterTest, ItIsMadeAgainWhenItHasGone)
{
    Arrive();
    // Destroys the object at once, so the next call to Instance finds none and has to make
    // another.
    Engine::DestroyNow(Engine::FindObject("_wendermoor"));
    Reporter().ReportFennixVariables(true, "ad7");
    ExpectFields(Arrived("fennix").at(0), R"({"KestroID": null, "AdID": "ad7", "EventType": "Clicked"})");
    ExpectFields(CustomEvents().at(0), R"({"eventType": "3597", "05": "absent", "07": "ad7", "08": "success"})");

    Send(Events::UIBehavior{"Map", "LiveHub", "", "Open"});
    const Records records = Arrived("UIBehavior");
    // One record shows that the new object listens to events and that the old one no longer does.
    // Outside a level the fields take fixed values, with -1 for the level.
    ASSERT_THAT(records, SizeIs(1));
    ExpectFields(records[0], R"({"Level": -1, "LevelName": "", "LevelAttemptNumber": 0, "Subtype2": ""})");
}

TEST_F(ReporterTest, APurchaseIsRecordedAndACancelledOneIsNot)
{
    Arrive();
    Hud::Instance()->ShowCoinStore("Map", true);
    // Set before the tap, since it applies to the next payment alone. The retry below then goes
    // through.
    StandIns::Corvel::Sdk()->store.FailNextPayment(20003);
    TapNamed("coins_550/BuyButton");
    WaitFor("RetryButton");
    EXPECT_THAT(Arrived("ecomm"), IsEmpty());
    EXPECT_THAT(Arrived("GameCurrencyEvent"), IsEmpty());
    EXPECT_FALSE(Reporter().IsMonetized());

    TapNamed("RetryButton");
    TapNamed("PayButton");
    WaitFor("ContinueButton");
    // The first purchase is already in the count, but the date of the last one is empty, as there
    // was none before it. In the session record the same lack is written as "null".
    ExpectFields(Arrived("ecomm").at(0), R"({"FirstPurchase": true, "TransactionCount": 1, "DollarAmount": "4.99",
        "LastPurchaseDate": "", "WherePurchased": "map", "CurrencyType": "USD", "Level": "-1", "MoveCount": "0"})");
    const Records events = Collected("GameCurrencyEvent");
    ASSERT_THAT(events, SizeIs(1));
    ExpectFields(events[0], R"({"Type": "Purchase", "Subtype": "Consumable", "Location": "Map"})");
    EXPECT_THAT(DetailsOf(events[0]), ElementsAre("Gold 550 200", "DollarCurrency -4.99 0"));
    // This total is of coins spent, so paying money for coins leaves it at zero.
    EXPECT_EQ(Reporter().TotalSpend(), 0);
}

TEST_F(ReporterTest, AnOfferWithoutAPriceCountsAsAPurchaseOfNothing)
{
    Arrive();
    // With no price there is no sum to record, so no ecomm record is made, yet the purchase is
    // counted and adds nothing to the amount.
    Profile().OnMTXSuccess(&OfferDescription::CreateHardCurrencyOfferFromInventoryItemJSON("unsold", "{}"));
    EXPECT_THAT(Arrived("ecomm"), IsEmpty());
    EXPECT_EQ(Reporter().GetTotalPurchaseCount(), 1);
    EXPECT_EQ(Reporter().GetTotalPurchases(), 0);

    Reporter().Reset();
    EXPECT_EQ(Reporter().GetTotalPurchaseCount(), 0);
    // Minus one stands for no purchase at all, as zero would mean today.
    EXPECT_EQ(Reporter().DaysSinceLastPurchase(), -1);
}

TEST_F(ReporterTest, FiguresAndUnsentRecordsSurviveAKill)
{
    RunAndKill([this] {
        // Set inside the child, so the collector fails for that run and answers in the next one.
        Server().Fail("/telemetry", 503);
        Arrive();
        BuyCoins();
        // Time for the figures and the unsent records to reach the disk, because a kill leaves no
        // chance to save them later.
        StepSeconds(6);
    });
    EXPECT_THAT(Collected("ecomm"), IsEmpty());

    Arrive();
    EXPECT_TRUE(Reporter().IsMonetized());
    EXPECT_EQ(Reporter().DaysSinceLastPurchase(), 0);
    EXPECT_EQ(Profile().GetCounters().GetProfileValue(Counters::Purchases()), 1);
    StepSeconds(5);
    EXPECT_THAT(Collected("ecomm"), SizeIs(1));
    // The zero comes from the killed run, whose session began before the purchase, and the one
    // from the present run. Both arrive now, the older first.
    EXPECT_EQ(Column(Collected("sessionstart"), "TransactionCount"), Json({0, 1}));

    // Still above what a new player has.
    SetCoins(700);
    // 200 coins and the 550 bought make 750, so going down to 700 is a spend of 50.
    EXPECT_EQ(Reporter().TotalSpend(), 50);
}

TEST_F(ReporterTest, CoinsThatAMergeTakesAwayWereNotSpent)
{
    Arrive();
    SetCoins(10);
    // This must be a copy, or the next change of coins would alter it too.
    const Meta::InventoryData poor = *Persistence::GamePersistableManager::GetPersistable<Meta::InventoryData>();
    SetCoins(500);
    Persistence::GamePersistableManager::ChangePersistable(poor.Type(), std::make_shared<Meta::InventoryData>(poor));
    SetCoins(30);
    // The fall from 200 to 10 is a spend of 190. The merge then takes 500 down to 10, and counting
    // that as well would give 680.
    EXPECT_EQ(Reporter().TotalSpend(), 190);
}

TEST_F(ReporterTest, ARefusalToShareHoldsInTheNextRun)
{
    RunAndKill([this] {
        Arrive();
        // Lets the first session record go out before sharing is refused. It is the single one
        // expected at the end, so the second run must add none.
        StepSeconds(5);
        for (const char* button : {"SettingsButton", "LegalButton", "UsageSharingButton", "YesButton"}) {
            TapNamed(button);
        }
        StepSeconds(1);
    });
    Arrive();
    BuyCoins();
    StepSeconds(5);
    EXPECT_THAT(Collected("sessionstart"), SizeIs(1));
    EXPECT_THAT(Collected("ecomm"), IsEmpty());
    // The refusal stops the records, not the figures: the purchase is still known.
    EXPECT_TRUE(Reporter().IsMonetized());
}

TEST_F(ReporterTest, ACraftIsFollowedFromItsStartToItsCollection)
{
    Arrive();
    const RecipeDescription& recipe = *Recipes::FromKey("Hammer");
    Crafting::ICraftLab& lab = *Metagame().CraftingLabs()->GetLab(0);
    lab.BeginCrafting(recipe, true);
    // Ninety seconds into a craft of thirty minutes leave 28.5, which the record gives as 28 whole
    // minutes.
    Engine::Clock::Advance(TimeSpan(0, 1, 30));
    const Crafting::HurryOffer hurry(lab);
    // The two events differ in the last flag alone, and just one of them leaves a record. Craft,
    // speed-up and collection then make three.
    Send(Events::CraftingHurried{&lab, &recipe, &hurry, true});
    Send(Events::CraftingHurried{&lab, &recipe, &hurry, false});

    StayAway(TimeSpan(0, 1, 0));
    // The notification has to come before the collection, as it is what makes the driver of that
    // record "LocalNote".
    App::Platform().LocalNotifications().OnLocalNotificationReceived(
        {.category = NotificationCategories::Crafting()->ID_Number});
    lab.Redeem();

    const Records events = Arrived("GameCurrencyEvent");
    ASSERT_THAT(events, SizeIs(3));
    ExpectFields(events[0], R"({"Type": "Craft", "Subtype": "Hammer", "Recipe": "RedHaloGem x 2|BlueHaloGem x 1",
        "TimeRemaining": 30, "CraftingStationUsed": 0})");
    // The details put blue before red, although the recipe's text has red first.
    EXPECT_THAT(DetailsOf(events[0]), ElementsAre("BlueHaloGem -1 1", "RedHaloGem -2 2"));
    ExpectFields(events[1], R"({"Type": "SpeedUp", "TimeRemaining": 28, "Recipe": ""})");
    ExpectFields(events[2], R"({"Type": "Collect", "Driver": "LocalNote"})");
    EXPECT_THAT(DetailsOf(events[2]), ElementsAre("Hammer 1 3"));
    // The shared identifier is what ties a collection to the craft that it came from.
    EXPECT_EQ(events[2]["CraftID"], events[0]["CraftID"]);
}

TEST_F(ReporterTest, SmallRecordsKeepTheirOddForms)
{
    Arrive();
    Send(Events::FUEEventTriggered{.FUEEventName = "timed", .FUEEventTime = TimeSpan(0, 0, 0, 2, 345)});
    Send(Events::FUEEventTriggered{.FUEEventName = "untimed"});
    // The number is the millisecond part alone: 2.345 seconds give 345, not 2345. An event without
    // a time gives an empty text instead of zero.
    EXPECT_EQ(Column(Arrived("fuetracking", {{"Level", "0"}}), "FUEEventTime"), Json({345, ""}));

    Send(Events::FacebookLoggedIn{.Gender = "женский"});
    Send(Events::FacebookLoggedIn{.Gender = ""});
    // The first letter is taken as a character, not as a byte, since this one takes two bytes in
    // UTF-8. An empty gender becomes "u".
    EXPECT_EQ(Column(Arrived("facebookconnect"), "Gender"), Json::array({"ж", "u"}));

    // The category travels as its number in text and is reported by name. A number that fits no
    // category, such as 999, must give "Unknown" and not fail.
    Send(Events::LocalNotificationAccepted{std::to_string(NotificationCategories::Lives()->ID_Number), true});
    Send(Events::LocalNotificationAccepted{"999", false});
    const Records notes = Arrived("LocalNote", {{"EventType", "Accept"}});
    ExpectFields(notes.at(0),
                 R"({"LocalNoteCategory": "Lives", "LocalNotesEnabled": true, "GameInForeground": false})");
    ExpectFields(notes.at(1), R"({"LocalNoteCategory": "Unknown", "LocalNotesEnabled": false})");

    Send(Events::PlayerUsedCharms{.type = Events::PlayerUsedCharms::Type::SendMessage, .charms = {"Owl", "Fox"}});
    const Json use = Arrived("CharmsEvent", {{"Type", "SendMessage"}, {"Level", -1}}).at(0);
    // One record stands for the use and one for each charm, joined by the identifier, with the
    // order counted from one.
    EXPECT_EQ(Column(Collected("CharmsEventDetails", {{"CharmsEventID", use["CharmsEventID"]}}), "OrderUsed"),
              Json({1, 2}));
    EXPECT_EQ(Column(CustomEvents(), "07"), Json({"SendMessage", "Owl", "Fox"}));
}

TEST_F(ReporterTest, SocialEventsNeedALogin)
{
    Arrive();
    const CorvelMetrics& metrics = CorvelMetrics::Instance();
    metrics.LogSocialInvite(2);
    // An invite before the login is dropped, not kept for later: the three events further down are
    // those sent after it.
    EXPECT_THAT(CustomEvents(), IsEmpty());

    SocialFactory::Facebook().Login();
    ASSERT_TRUE(WaitUntil([] { return !Collected("facebookconnect").empty(); }));
    metrics.LogSocialInvite(2);
    metrics.LogSocialRequest("Life", 3);
    metrics.LogSocialAccept("Life", 1, "77");
    EXPECT_EQ(Column(CustomEvents(), "03"), Json({"", "null", ""}));
    EXPECT_EQ(Column(CustomEvents(), "05"), Json({"Friends", "Life", "Request for Life"}));
}

TEST_F(ReporterTest, AScreenThatDescribesItselfIsReportedEachTimeItShows)
{
    Arrive();
    // Built without a name to report, this one must leave no record, so both records below belong
    // to the dialog.
    Build(R"({"ReportMetricsOnShow": {}})");
    const auto dialog = Build(R"({"from": "NotificationsDialog"})");
    // It has to be hidden first, or showing it again would change nothing. Building it gives the
    // first record and this second showing the other, both named without the ending "Dialog".
    dialog->SetActive(false);
    dialog->SetActive(true);
    EXPECT_EQ(Column(Arrived("UIBehavior"), "Subtype"), Json::array({"Notifications", "Notifications"}));
}

} // namespace
} // namespace Tessarine
