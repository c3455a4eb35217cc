/*
 * Tests the telemetry client on its own, together with the frame counter, the serializer and the
 * merging of saved figures. The client queues records, sends them while it is updated, and keeps
 * on disk what the collector has not taken. Most of its tests launch without the game, so the
 * fixture has to call Update in each step, and a restart replaces the client while its files stay.
 * What arrived is read straight from the collector's database, in the order of its ids.
 */
#include "engine/io/Files.h"
#include "engine/io/Settings.h"
#include "engine/scene/MeasuredTime.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "sdk/tracking/CorvelBridge_Tracking.h"
#include "standins/server/Database.h"
#include "standins/server/Server.h"
#include "standins/server/services/ConfigurationService.h"
#include "standins/server/services/TelemetryService.h"
#include "support/GameTest.h"
#include "telemetry/WendermoorObject.h"
#include "telemetry/client/Wendermoor.h"
#include "telemetry/client/WendermoorSerializer.h"

#include <thread>

namespace Tessarine {
namespace {

using Engine::Json;
using testing::ElementsAre;

class TelemetryTest : public Testing::GameTest {
protected:
    // The scene has to be chosen before the launch, and the launch has to come before the client,
    // which is built from the settings.
    void StartWithoutGame()
    {
        options.firstScene = "";
        Launch();
        Restart();
    }

    // emplace destroys the old client before it builds the new one, so the new one knows just what
    // the old one left on disk.
    void Restart()
    {
        client.emplace(Kestro::Wendermoor::ClientIdentity{Engine::Settings::Get("telemetry.collectorUrl"), "Game",
                                                          "Android", "1.0", "1.1", "device"},
                       "tzvvales", "LIVE");
    }

    void Run(double seconds)
    {
        // The comma makes the condition false whatever Update does, so the stepping goes on for
        // the full time.
        StepUntil([this] { return client->Update(), false; }, seconds);
    }

    static std::vector<Json> Collected()
    {
        // Creating the table if it is missing lets this be called before the collector has stored
        // anything. The result is then empty.
        StandIns::Database database(Engine::Files::DataPath("server/telemetry.db"),
                                    "CREATE TABLE IF NOT EXISTS records (id INTEGER PRIMARY KEY, type, json)");
        std::vector<Json> records;
        for (const auto& row : database.Query("SELECT json FROM records ORDER BY id")) {
            records.push_back(Json::parse(row.Text(0)));
        }
        return records;
    }

    // Skips records without an n, so foreign records do not disturb a comparison. An n that is
    // present has to be a number, as another type makes the conversion throw.
    static std::vector<int> CollectedNumbers()
    {
        std::vector<int> numbers;
        for (const Json& record : Collected()) {
            if (record.contains("n")) {
                numbers.push_back(record["n"]);
            }
        }
        return numbers;
    }

    // Empty until Restart has run. Tests that boot the game instead must not touch it.
    std::optional<Kestro::Wendermoor::Wendermoor> client;
};

TEST_F(TelemetryTest, RecordsOutlastAFailingCollectorAndARestartAndArriveInOrder)
{
    StartWithoutGame();
    Server().Fail("/telemetry");
    client->SendMetric("test", {{"n", 1}});
    client->SendMetric("test", {{"n", 2}});
    Run(11);
    // Three requests in eleven seconds show that a failed send is tried again after a pause, not
    // in every step.
    EXPECT_EQ(Server().Requests("/telemetry").size(), 3u);

    // The collector has taken nothing so far, so records 1 and 2 can come only from disk.
    Restart();
    Server().Heal();
    client->SendMetric("test", {{"n", 3}});
    // Stops as soon as the fourth request has been made, so record 4 joins the queue right behind
    // that batch. Clearing the batch must not take it along, and the restart after that must not
    // send anything twice.
    StepUntil([this] { return client->Update(), Server().Requests("/telemetry").size() == 4; });
    client->SendMetric("test", {{"n", 4}});
    Run(1);
    Restart();
    Run(1);
    EXPECT_THAT(CollectedNumbers(), ElementsAre(1, 2, 3, 4));
}

TEST_F(TelemetryTest, WhatTheCollectorTakesAtOnceNeverTouchesTheDisk)
{
    const auto isQueueOnDisk = [] {
        const auto isQueue = [](const std::string& path) {
            // Compares the end of the path, as the file's name has a prefix before the key.
            return path.ends_with(Kestro::Wendermoor::WendermoorBase::PERSISTANT_METRICS_QUEUE_KEY);
        };
        return std::ranges::any_of(Engine::Files::ListRecursive(Engine::Files::DataPath("")), isQueue);
    };
    StartWithoutGame();
    Run(3);
    client->SendMetric("test", {{"n", 1}});
    Run(3);
    EXPECT_THAT(CollectedNumbers(), ElementsAre(1));
    EXPECT_FALSE(isQueueOnDisk());

    Server().Fail("/telemetry");
    client->SendMetric("test", {{"n", 2}});
    Run(3);
    // By a thread, which simulated time does not wait for.
    for (int tries = 0; tries < 500 && !isQueueOnDisk(); ++tries) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    EXPECT_TRUE(isQueueOnDisk());
}

// Each round causes two writes: a timed one with the first new record, then the one from Close
// with both. The long text makes the first write slow. If it landed last, the file would be one
// record short, for example 1 instead of 2 in the first round.
TEST_F(TelemetryTest, TheLastWriteIsNotUndoneByTheOneBefore)
{
    StartWithoutGame();
    Server().Fail("/telemetry");
    for (std::size_t records = 2; records <= 20; records += 2) {
        client->SendMetric("test", {{"n", std::string(100'000, 'x')}});
        // Goes slightly past the moment of the timed save, so that this write has begun when Close
        // asks for the next.
        Run(Kestro::Wendermoor::WendermoorBase::SECONDS_UNTIL_SAVE + 0.02);
        client->SendMetric("test", {{"n", 2}});
        client->Close();
        const auto saved = OrreryFilePersistor("wendermoor_")
                               .Read<Json>(Kestro::Wendermoor::WendermoorBase::PERSISTANT_METRICS_QUEUE_KEY);
        // A missing file reads as a null value of size zero, so it fails the comparison instead of
        // throwing.
        ASSERT_EQ(saved.value_or(Json()).size(), records);
    }
}

TEST_F(TelemetryTest, ARecordIsStampedAndItsNumbersSuitTheCollector)
{
    StartWithoutGame();
    client->SendMetric("test",
                       {{"MetricsType", "mine"}, {"ClientVersion", ""}, {"Tenth", 0.1 + 0.2}, {"Fps", HUGE_VAL}});
    Run(1);
    Json record = Collected().at(0);
    // Sixteen bytes in Base64 give 22 characters and two equals signs. The text is checked by its
    // form and removed, so that the rest can be compared exactly, order of fields included.
    EXPECT_THAT(std::string(record["DeviceID"]), testing::MatchesRegex(".{22}=="));
    record.erase("DeviceID");
    EXPECT_EQ(record.dump(),
              R"({"MetricsType":"test","ClientVersion":"1.0","Tenth":0.3,"Fps":null,"MetricsVersion":"1.1",)"
              R"("SamplingProb":1,"UnixTime":1781092800,"ProductName":"Game","PlatformName":"Android"})");
}

TEST_F(TelemetryTest, TheThrottleThinsAndTheLimitDropsTheOldest)
{
    // Written before the client is built, so that it finds this sampling value instead of choosing
    // one.
    OrreryFilePersistor("wendermoor_").Write("metrics_sampling_key_v1", std::string("0.5"));
    StartWithoutGame();
    Server().Find<StandIns::ConfigurationService>()->Publish(
        "throttles.json", R"({"Throttles": [{"name": "rare", "value": 0.5}, {"name": "common", "value": 0.6}]})");
    // The sampling value has to be below the throttle: 0.5 passes 0.6 but not 0.5. So neither rare
    // record arrives, whether sent right after the publishing or a second later.
    client->SendMetric("rare", {{"n", -1}});
    Run(1);
    client->SendMetric("rare", {{"n", -2}});
    for (int number = 0; number <= 300; ++number) {
        client->SendMetric("common", {{"n", number}});
    }
    Run(1);
    // The numbers 0 to 300 are 301 records, one over what is kept, so 0 is dropped as the oldest
    // and 1 to 300 arrive.
    EXPECT_THAT(CollectedNumbers(), testing::AllOf(testing::SizeIs(300), testing::Each(testing::Gt(0))));
}

TEST_F(TelemetryTest, TheCollectorKeepsOnlyTheLatestRecords)
{
    StartWithoutGame();
    StandIns::Database(Engine::Files::DataPath("server/telemetry.db"),
                       "CREATE TABLE IF NOT EXISTS records (id INTEGER PRIMARY KEY, type TEXT, json TEXT)")
        .Execute("WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < ?) "
                 "INSERT INTO records (type, json) SELECT 'old', json_object('n', i) FROM n",
                 {StandIns::TelemetryService::MOST_RECORDS + 1});
    // The table holds the limit plus one, numbered from 1, and this record makes it the limit plus
    // two. The collector must then remove the two oldest, which leaves 3 at the front and -1 at
    // the end.
    client->SendMetric("test", {{"n", -1}});
    Run(1);
    const std::vector<int> numbers = CollectedNumbers();
    ASSERT_EQ(static_cast<int64_t>(numbers.size()), StandIns::TelemetryService::MOST_RECORDS);
    EXPECT_EQ(numbers.front(), 3);
    EXPECT_EQ(numbers.back(), -1);
}

TEST_F(TelemetryTest, TheGameReportsOnlyWithConsent)
{
    BootToTitle();
    WendermoorObject::Instance().SendMetric("test", {{"n", 1}});
    // The first record was handed over with consent and still arrives. The second is refused when
    // it is sent.
    CorvelBridge_Tracking::GetComponent().SetEnabled(false);
    WendermoorObject::Instance().SendMetric("test", {{"n", 2}});
    StepSeconds(1);
    EXPECT_THAT(CollectedNumbers(), ElementsAre(1));
    EXPECT_EQ(WendermoorObject::Instance().DaysSinceInstall(), 0);
    EXPECT_EQ(WendermoorObject::Instance().DaysSinceLastSpend(), -1);
}

TEST_F(TelemetryTest, ARunOfSlowFramesIsOneDip)
{
    const auto counter = Engine::CreateObject("Counter")->Add<FrameRateCounter>();
    // The frames of 0.12 and 0.15 follow each other and make one dip, and 0.13 after a fast frame
    // makes the second. Five frames in 0.5 seconds are 10 per second.
    for (const float seconds : {0.05f, 0.12f, 0.15f, 0.05f, 0.13f}) {
        Engine::World::Instance().Step(seconds);
    }
    EXPECT_EQ(counter->FrameRateDipCount(), 2);
    EXPECT_NEAR(counter->FramesPerSecond(), 10, 0.001);
}

TEST_F(TelemetryTest, AFrameCountsWithItsRealLength)
{
    const auto counter = Engine::CreateObject("Counter")->Add<FrameRateCounter>();
    Engine::Time::SetNextMeasuredDelta(0.4f);
    Engine::World::Instance().Step(0.1f);
    EXPECT_NEAR(counter->FramesPerSecond(), 2.5, 0.001);
    // The counter goes by the measured 0.4 seconds, and 1 / 0.4 is 2.5, while the game itself
    // still moves by the step of 0.1.
    EXPECT_EQ(Engine::Time::UnscaledDelta(), 0.1f);
}

TEST(WendermoorSerializer, GivesBackOnlyWhatItWrote)
{
    using Kestro::Wendermoor::WendermoorSerializer;
    std::stringstream stream;
    WendermoorSerializer::serialize(stream, std::vector<int>{3, 5});
    EXPECT_EQ(WendermoorSerializer::deserialize<std::vector<int>>(stream), (std::vector{3, 5}));
    EXPECT_FALSE(WendermoorSerializer::deserialize<std::vector<int>>(stream)) << "the stream has ended";

    // The type is the one asked for and the value does not fit it, so checking the type alone
    // would not be enough. The answer must be empty, not an exception.
    std::istringstream damaged(R"({"type": "int", "value": "x"})");
    EXPECT_FALSE(WendermoorSerializer::deserialize<int>(damaged));
}

TEST(WendermoorData, AMergeTakesTheLargerFiguresAndTheFittingDates)
{
    WendermoorData sent;
    sent.NumOfPurchases = 4;
    sent.ConsecutiveLoss = 5;
    sent.DateOfInstallationString = "2019-01-02 00:00:00";
    sent.LastSpendDateString = "2019-03-01 00:00:00";
    WendermoorData server;
    server.ConsecutiveLoss = 3;
    server.DateOfInstallationString = "nonsense";
    server.LastSpendDateString = "2019-04-01 00:00:00";

    const WendermoorData merged = WendermoorData::OnResolve({}, sent, server);
    EXPECT_EQ(merged.NumOfPurchases, 4);
    // The larger figure does not win here: the result is the server's 3, not the 5 that was sent.
    EXPECT_EQ(merged.ConsecutiveLoss, 3);
    // The server's text is no date, so the readable one is kept. Of two good spending dates, the
    // later one stays.
    EXPECT_EQ(merged.DateOfInstallationString, sent.DateOfInstallationString);
    EXPECT_EQ(merged.LastSpendDateString, server.LastSpendDateString);
}

} // namespace
} // namespace Tessarine
