/*
 * Follows events from the typed classes that build them to what the SDK receives. An event
 * collects its JSON and its problems as it is filled, and the service refuses it if there are
 * problems or else passes it on to the SDK and to registered trackers. The tests compare the exact
 * JSON, so the order of keys and the treatment of empty values are part of what they fix.
 */
#include "engine/time/Clock.h"
#include "sdk/SdkTest.h"
#include "sdk/tracking/CorvelBridge_OperationalTelemetry.h"
#include "sdk/tracking/CorvelBridge_Tracking.h"
#include "sdk/tracking/CorvelBridge_TrackingService.h"
#include "sdk/tracking/events/AccountEvents.h"
#include "sdk/tracking/events/EconomyEvents.h"
#include "sdk/tracking/events/GameplayEvents.h"
#include "sdk/tracking/events/MultiplayerEvents.h"
#include "sdk/tracking/events/QorHardwareProfileEvent.h"
#include "sdk/tracking/events/SessionEvents.h"
#include "sdk/tracking/events/SocialEvents.h"

namespace Tessarine::Tracking {
namespace {

using namespace Testing;
using Engine::Json;
using testing::ElementsAre;
using SdkTrackingTest = SdkTest;

/// Notes what it hears.
struct Tracker : ICorvelTracker, Engine::Tracked {
    void onSetDefaultEnableState(bool, bool) override { heard.push_back("default"); }
    void onSetEnable(bool enable) override { heard.push_back(enable ? "on" : "off"); }
    void onSetPostEnable(bool enable) override { heard.push_back(enable ? "post" : "hold"); }
    void onSetContextAttribute(const std::string& key, const Json& value) override
    {
        // Key and value are joined without a separator, so level 5 reads "lev5".
        heard.push_back(key + value.dump());
    }
    std::string onLogEvent(const Json& event) override { return heard.emplace_back(event.dump()); }

    std::vector<std::string> heard;
};

TEST_F(SdkTrackingTest, ConsentLastsAndKeepsEventsFromBeingPosted)
{
    using Operations = CorvelBridge_OperationalTelemetryDispatch;
    const CorvelBridge_Tracking tracking;
    tracking.SetEnabled(false);
    // Consent is withdrawn before the restart, so the answer after it must come from what was
    // stored.
    nativeSdk.Restart();
    EXPECT_FALSE(tracking.IsEnabled());
    tracking.LogEvent("private", {});
    // Consent works forward only: "private" was logged without it and must not be posted later,
    // which leaves one event.
    tracking.SetEnabled(true);
    tracking.LogEvent("shared", {{"level", "3"}});

    const auto posted = Operations().GetEvents(Operations::EVENTTYPE_TRACKING_TARQUEL_PAYLOADS);
    ASSERT_EQ(posted.size(), 1u);
    EXPECT_EQ(posted[0].GetEventDictionary().dump(), R"({"type":"shared","parameters":{"level":"3"}})");
    EXPECT_TRUE(CorvelBridge_Tracking::IsEventTypeMemberOfSet("b", {"a", "b"}));
    EXPECT_FALSE(CorvelBridge_Tracking::IsEventTypeMemberOfSet("b", {}));
}

TEST_F(SdkTrackingTest, ATrackerHearsEachChangeOnceAndNoFaultyEvent)
{
    const auto service = CorvelBridge_TrackingService::GetService();
    Tracker tracker;
    service.registerTracker(tracker);
    // Registering the same tracker again must not make it hear things twice.
    service.registerTracker(tracker);
    QorLoginEvent login("guest", QorLoginEvent::Status::SUCCESS);
    login.setSource("title");
    EXPECT_EQ(CodeOf(service.LogEvent(login)), 0);
    // An event without a name is refused with a reason and must not reach the tracker.
    EXPECT_EQ(service.LogEvent(QorEvent("")).GetReason(), "Invalid event name.\n");
    service.SetContextAttribute(ContextParameters::TRACKING_QOR_KEY_LEVEL, 5);
    service.SetPostEnable(false);
    service.SetEnable(true);
    // Enters the way the SDK does, with the data of the tracker that the SDK holds. Together with
    // SetEnable(true) above, it must yield a single "on".
    CorvelBridge_Tracker::OnOrreryTrackerCallback(4, "1", Corvel::Sdk()->tracking.tracker.Data());
    Step(2);
    // Unregistered before the tracker goes out of scope. The change that follows must leave no
    // "off" in the list.
    service.unregisterTracker(tracker);
    service.SetEnable(false);
    Step();
    EXPECT_THAT(tracker.heard,
                ElementsAre(R"({"core":{"en":"login"},"type":"guest","status":"success","source":"title"})", "lev5",
                            "hold", "on"));
}

TEST_F(SdkTrackingTest, ABuilderCollectsProblemsAndDropsEmptyOptions)
{
    Engine::Clock::SetZoneOffset(Engine::TimeSpan::FromHours(2));
    // The empty status is a problem, but it is collected, not thrown, so the event can still be
    // filled.
    QorChallengeEvent event("");
    event.addParameterAsBool("", true);
    event.setRecipients(Json::array({"a"}));
    event.setChallenger(7);
    // A required zero is written, while the same zero as an option is dropped on the next line.
    event.addRequiredParameterAsUInt("zero", 0);
    event.addParameterAsUInt("dropped", 0);
    // This is 2^24 + 1, the first positive whole number that a 32-bit float cannot hold, so
    // 16777216 is expected. In the same way 0.1f shows the digits it gains as a double.
    event.addParameterAsLong("long", 16'777'217);
    event.addParameterAsFloat("float", 0.1f);
    event.addParameterAsJsonNode("null", nullptr, true);
    // The smallest date stands for no time and is left out. The local time 05:06:07 below is
    // written as 03:06:07 in UTC.
    event.addParameterAsTimestamp("never", Engine::DateTime::MinValue());
    event.addParameterAsTimestamp("time", Engine::DateTime(2020, 3, 4, 5, 6, 7, Engine::DateTimeKind::Local));
    EXPECT_EQ(event.getJsonString(), R"({"core":{"en":"challenge"},"challenger":"7","zero":0,"long":16777216,)"
                                     R"("float":0.10000000149011612,"null":null,"time":"2020-03-04T03:06:07Z"})");
    EXPECT_EQ(CodeOf(event.getError()), 300);
    // The problems are listed in the order in which they arose, one to a line.
    EXPECT_EQ(event.getError().GetReason(), "Null/empty value for key status\nNull/empty key\n");
}

TEST_F(SdkTrackingTest, EventsOfEveryFamilyReachTheServiceWithTheZerosThatTheyKeep)
{
    // Storing the events as QorEvent cuts off their derived parts, so what they wrote must already
    // lie in the base. Empty texts, null, 0 and empty objects stay here, since these fields are
    // required.
    const std::pair<QorEvent, const char*> cases[] = {
        {QorAccountEvent("ban", ""), R"({"core":{"en":"account"},"type":"ban","account_type":""})"},
        {QorInventoryEvent(nullptr), R"({"core":{"en":"inventory"},"assets":null})"},
        {QorRoundStartEvent(0, "join"), R"({"core":{"en":"round_start"},"round":0,"status":"join"})"},
        {QorBootEndEvent("normal", 0), R"({"core":{"en":"boot_end"},"end_reason":"normal","sdur":0})"},
        {QorFriendsEvent({"7"}, "persona", "ban"),
         R"({"core":{"en":"friends"},"frid":["7"],"friend_type":"persona","action":"ban"})"},
        {QorMultiplayerMatchInfoEvent("join", "in_game", {}, {}),
         R"({"core":{"en":"mp_match_info"},"status":"join","phase":"in_game","team_stats":{},"player_stats":{}})"},
    };
    for (const auto& [event, sent] : cases) {
        ASSERT_EQ(CodeOf(CorvelBridge_TrackingService::GetService().LogEvent(event)), 0) << sent;
        // Looks at the last event received, which is this one only because logging it succeeded.
        EXPECT_EQ(Corvel::Sdk()->tracking.events.back().parameters.at("json"), sent);
    }
}

TEST_F(SdkTrackingTest, TheHardwareProfileWritesOnlyWhatParses)
{
    // Set before the event is built, which reads them. "wide" is no number, so the width is left
    // out, "960" becomes a number, and the ABIs are split at the comma.
    Corvel::Sdk()->identity.overrides = {{"displayWidth", "wide"}, {"displayHeight", "960"}, {"deviceAbis", "a,b"}};
    const QorHardwareProfileEvent event;
    EXPECT_EQ(Engine::ParseJson(event.getJsonString())["display_attr"], Json({{"pixel_height", 960}}));
    EXPECT_EQ(event.getSystemAttribute("abis"), Json::array({"a", "b"}));
    // An attribute that is not there reads as null instead of throwing.
    EXPECT_TRUE(event.getGpuAttribute("name").is_null());
}

} // namespace
} // namespace Tessarine::Tracking
