/*
 * Checks how tunable values travel from the server through the manager and its cache file to the
 * typed lookups, and when listeners hear of it. Most tests publish a file, launch, and read
 * minutesPerLife, where 30 is the fallback and 10 the published value. The order matters: what
 * should be loaded at the start is published before Launch, and a listener belongs to the manager
 * that exists when it is created. The last tests cover release names and the choice of split test
 * variants.
 */
#include "services/TunablesTest.h"

#include "content/maps/Currencies.h"
#include "engine/net/Http.h"
#include "engine/scene/Time.h"
#include "services/tunables/KillSwitchService.h"
#include "services/tunables/ServerEnvironmentInitializer.h"
#include "services/tunables/SplitTests.h"
#include "services/tunables/YarmSSTProvider.h"

using namespace Tessarine;
using testing::ElementsAre;
using Testing::TunablesTest;

namespace {

constexpr std::string_view TEN_MINUTE_LIVES = R"({"IntProperties": [{"name": "minutesPerLife", "value": 10}]})";

/// Writes down the events of the current manager.
struct Listener : Engine::Tracked {
    // Binds to the manager of this moment. After Relaunch a new listener is needed, and it has to
    // exist before Initialize or it misses the first events.
    Listener()
    {
        auto& tunables = ServerSideTunablesManager::Instance();
        tunables.changed.Add(this, [this] { heard.push_back("changed"); });
        tunables.OnAllClientsHaveOnlineData.Add(this,
                                                [this](bool first) { heard.push_back(first ? "first" : "online"); });
    }

    std::vector<std::string> heard;
};

int MinutesPerLife()
{
    return ServerSideTunablesManager::Instance().GetIntProperty("minutesPerLife", 30);
}

// Replaces the manager but leaves the files on the device, as a new start of the application
// would. The values are those of the fixture, so the same cache file is found again.
void Relaunch()
{
    ServerSideTunablesManager::ReinitializeInstance("live", "tzvvales", "android", "1.4");
}

TEST_F(TunablesTest, WithoutDataEveryLookupGivesItsDefault)
{
    EXPECT_EQ(MinutesPerLife(), 30);
    server.Fail("/sst/");
    const Listener listener;
    Launch();
    KillSwitchService::Instance().Initialize();

    EXPECT_EQ(MinutesPerLife(), 30);
    EXPECT_EQ(Tunables().GetOfferString("coins"), std::nullopt);
    EXPECT_EQ(Tunables().GetTestAssignmentSummaryString(), "unavailable");
    EXPECT_FALSE(KillSwitchService::Instance().IsFeatureEnabled("EggPrizeMultiplierSwitch"));
    EXPECT_THAT(listener.heard, testing::IsEmpty());

    server.Heal();
    // Six minutes in the background are more than the five that a refresh needs, so the healed
    // server is asked again without a new launch.
    ReturnToForegroundAfter(6);
    StepSeconds(1);
    EXPECT_TRUE(KillSwitchService::Instance().IsFeatureEnabled("EggPrizeMultiplierSwitch"));
    // A switch that the data does not mention stays off, just as every switch read here does
    // without data.
    EXPECT_FALSE(KillSwitchService::Instance().IsFeatureEnabled("UnheardOfSwitch"));
}

TEST_F(TunablesTest, AValueIsFoundOnlyInTheArrayOfItsTypeAndTheFirstWins)
{
    // Moves the local zone away from UTC. The zoned value below must still read 10 o'clock, which
    // would go unnoticed if both zones were the same.
    Engine::Clock::SetZoneOffset(Engine::TimeSpan::FromHours(2));
    Publish(R"({
        "StringProperties": [{"name": "offer-coins", "value": ""}, {"name": "on", "value": "true"}, null,
                             {"name": "day", "value": "2017-12-18"}, {"name": "zoned", "value": "2017-12-18T10:00:00Z"}],
        "IntProperties": [{"name": "n", "value": 4}, {"name": "n", "value": 5}, {"name": "big", "value": 3000000000},
                          {"name": "word", "value": "7"}, {"name": "InventoryItem_Gold_DefaultInitialQuantity", "value": 7}],
        "FloatProperties": [{"name": "n", "value": 0.5}]
    })");
    Launch();

    // The name n exists as 4 and 5 among the integers and as 0.5 among the floats. The integer
    // lookup takes the first, 4, and the string lookup finds nothing and returns its default.
    EXPECT_EQ(Tunables().GetIntProperty("n", 0), 4);
    EXPECT_EQ(Tunables().GetFloatProperty("n", 0), 0.5f);
    EXPECT_EQ(Tunables().GetStringProperty("n", "none"), "none");
    EXPECT_TRUE(Tunables().HasKey("on"));
    // The key exists, but as the string "true", and the lookup does not convert it to a bool.
    EXPECT_FALSE(Tunables().GetBoolProperty("on", false));
    // 3000000000 lies above 2147483647, the largest 32-bit int, so the default is returned instead
    // of a wrapped number.
    EXPECT_EQ(Tunables().GetIntProperty("big", 1), 1);
    EXPECT_EQ(Tunables().GetIntProperty("word", 1), 1);
    EXPECT_EQ(Tunables().GetOfferString("coins"), "");
    EXPECT_EQ(Tunables().GetDateTimeProperty("day", {}), Engine::DateTime(2017, 12, 18));
    EXPECT_EQ(Tunables().GetDateTimeProperty("zoned", {}), Engine::DateTime(2017, 12, 18, 10));
    EXPECT_EQ(Tunables().GetDateTimeProperty("on", StartTime()), StartTime());
    EXPECT_EQ(Currencies::Gold()->InitialQuantity(), 7);
}

TEST_F(TunablesTest, TheCacheServesAStartWithoutNetwork)
{
    Publish(TEN_MINUTE_LIVES);
    const Listener firstLaunch;
    Launch();
    EXPECT_THAT(firstLaunch.heard, ElementsAre("changed", "first"));
    EXPECT_EQ(server.Requests().at(0).path, "/sst/sst-v2-android-1.4.json");

    Engine::Http::SetOffline(true);
    Relaunch();
    const Listener secondLaunch;
    Tunables().Initialize();
    // Read straight after Initialize with no step in between, so the cached value has to be in
    // place by the time that call returns.
    EXPECT_EQ(MinutesPerLife(), 10);
    // The second start hears "online" where the first heard "first", so the flag is not raised
    // again just because the manager is new.
    EXPECT_THAT(secondLaunch.heard, ElementsAre("changed", "online"));
}

TEST_F(TunablesTest, ADamagedCacheCountsAsAbsent)
{
    Publish(TEN_MINUTE_LIVES);
    Launch();
    // Breaks off in the middle of a name and so is not valid JSON. The launch that follows has to
    // take its data from the server.
    Engine::Files::Write(Engine::Files::DataPath("yarmSST.v2.local"), R"({"IntProp)");
    Relaunch();
    const Listener listener;
    Launch();
    EXPECT_THAT(listener.heard, ElementsAre("changed", "online"));
}

TEST_F(TunablesTest, MalformedFilesChangeNeitherTheValuesNorTheCache)
{
    Publish(TEN_MINUTE_LIVES);
    Launch();
    const Listener listener;
    for (const char* body : {"", "<html>", "[]", "null", R"({"IntProperties": 5})", R"({"IntProperties": [)"}) {
        Publish(body);
        ReturnToForegroundAfter(6);
        EXPECT_EQ(MinutesPerLife(), 10) << body;
    }
    // One request for the launch and one for each of the six bodies make 7, so each malformed file
    // really was fetched and then rejected.
    EXPECT_EQ(server.Requests().size(), 7u);
    EXPECT_THAT(listener.heard, testing::IsEmpty());
    EXPECT_EQ(Engine::Files::Read(Engine::Files::DataPath("yarmSST.v2.local")), TEN_MINUTE_LIVES);
}

// Returning after 4 minutes is too early, and 4 more in the foreground start nothing by
// themselves. The last return needs no time of its own because 8 minutes have passed by then.
TEST_F(TunablesTest, ARefreshNeedsTheForegroundAndFiveMinutes)
{
    Launch();
    Publish(TEN_MINUTE_LIVES);
    ReturnToForegroundAfter(4);
    Engine::Clock::Advance(Engine::TimeSpan::FromMinutes(4));
    StepSeconds(1);
    EXPECT_EQ(MinutesPerLife(), 30);
    ReturnToForegroundAfter(0);
    EXPECT_EQ(MinutesPerLife(), 10);
}

TEST_F(TunablesTest, WhileTheGameIsPausedDataIsAppliedButNotAnnounced)
{
    const Listener listener;
    // With time standing still the values are taken over, but the online announcement is held back
    // until the scale is 1 again.
    Engine::Time::SetScale(0);
    Launch();
    EXPECT_THAT(listener.heard, ElementsAre("changed"));
    Engine::Time::SetScale(1);
    StepSeconds(1.5);
    EXPECT_THAT(listener.heard, ElementsAre("changed", "first"));
}

TEST_F(TunablesTest, ATestTagSelectsAnotherFileUntilItIsCleared)
{
    Publish(TEN_MINUTE_LIVES, "test/sst-v2-android-qa1.json");
    Manager::SetTestUserTag("qa1");
    EXPECT_TRUE(Manager::PopTestUserTagInput());
    // The first call used up the input, so a tag is reported once per setting.
    EXPECT_FALSE(Manager::PopTestUserTagInput());
    Launch();
    EXPECT_EQ(MinutesPerLife(), 10);
    // The tag is part of the cache's name, which keeps test data out of the file used without a
    // tag.
    EXPECT_TRUE(Engine::Files::Exists(Engine::Files::DataPath("yarmSSTqa1.v2.local")));

    Manager::ClearTestUserTag();
    // Clearing the tag loads the ordinary file without another Launch, and the value falls back
    // from 10 to the default of 30.
    StepSeconds(0.5);
    EXPECT_TRUE(Tunables().HasOnlineData());
    EXPECT_EQ(MinutesPerLife(), 30);
}

TEST_F(TunablesTest, ATagWithASlashIsAFileOnTheDevice)
{
    const std::string path = Engine::Files::Combine(Testing::ScratchDirectory(), "sst.json");
    Engine::Files::Write(path, TEN_MINUTE_LIVES);
    Manager::SetTestUserTag(path);
    Launch();
    EXPECT_EQ(MinutesPerLife(), 10);
    EXPECT_TRUE(Engine::Files::Exists(Engine::Files::DataPath("yarmSSTLocalFile.v2.local")));
}

TEST(ServerEnvironmentInitializer, PatchesShareTheirReleasesFile)
{
    // Cuts at the second dot, so 2.10.3 becomes 2.10. A version without a dot is returned whole.
    EXPECT_EQ(ServerEnvironmentInitializer::ReleaseOf("2.10.3"), "2.10");
    EXPECT_EQ(ServerEnvironmentInitializer::ReleaseOf("7"), "7");
}

/// A player in the groups B of "checkout" and A of "tips".
class TwoGroups : public ABTestIterable {
public:
    std::vector<ABTestAssignment> GetGroupAssignments() const override { return {{"checkout", "B"}, {"tips", "A"}}; }
    bool HasOnlineData() const override { return true; }
    void OnDestroy() override {}
    // The lookups hold no values and hand back the default, so what the provider below finds comes
    // from its base while the groups come from here.
    bool HasKey(std::string_view) const override { return false; }
    std::optional<std::string> FindStringProperty(std::string_view) const override { return {}; }
    int GetIntProperty(std::string_view, int value) const override { return value; }
    bool GetBoolProperty(std::string_view, bool value) const override { return value; }
    float GetFloatProperty(std::string_view, float value) const override { return value; }
};

TEST_F(TunablesTest, ASplitTestReadsTheVariantOfThePlayersGroupUnlessSwitchedOff)
{
    Engine::Files::Write(Engine::Files::DataPath("cache"), R"({
        "StringProperties": [{"name": "tax_useSwrve", "value": "false"}],
        "IntProperties": [{"name": "price", "value": 1}, {"name": "price@tips@B", "value": 2},
                          {"name": "price@tips@A", "value": 3}, {"name": "tax", "value": 4}, {"name": "tax@tips@A", "value": 5}]
    })");
    YarmSSTProvider base("", "cache");
    TwoGroups groups;
    const SelectKeyBasedOnSplitTest provider(base, groups);
    // A variant is named key@test@group. The player is in A of tips, so price reads price@tips@A,
    // which is 3. For tax the useSwrve string is "false", so the variant 5 is ignored and the
    // plain 4 remains.
    EXPECT_EQ(provider.GetIntProperty("price", 0), 3);
    EXPECT_EQ(provider.GetIntProperty("tax", 0), 4);

    using Assignments = std::vector<ABTestAssignment>;
    // Spaces and the @ sign are dropped from the names, the control group is left out, and the
    // rest are joined by underscores.
    EXPECT_EQ(ABTestAssignment::Summarize(Assignments{{"new tips", "@A"}, {"x", "control"}, {"y", "B"}}),
              "newtips-A_y-B");
    EXPECT_EQ(ABTestAssignment::Summarize(Assignments{{"x", "control"}}), "controlOnly");
    EXPECT_EQ(ABTestAssignment::Summarize({}), "notAssigned");
}

} // namespace
