/*
 * Checks two clients that fetch throttles and properties over HTTP and keep the last good answer.
 * ManualHttp holds each request until the test answers it, and Wait() moves the clock, so neither
 * a network nor real time is involved.
 */
#include "app/net/OrreryHttp.h"
#include "engine/io/Files.h"
#include "engine/io/Settings.h"
#include "engine/time/Clock.h"
#include "services/config/YARM.h"
#include "services/config/YARMClient.h"
#include "services/tunables/YarmSSTProvider.h"
#include "support/engine/EngineTest.h"

using namespace Tessarine;

namespace {

/// Keeps requests until the test answers them.
class ManualHttp : public Kestro::Utilities::IHttp {
public:
    void Get(const std::string& url, HttpResponseDelegate callback) override
    {
        urls.push_back(url);
        // Only the newest callback is kept, so a request must be answered before the next one is
        // made.
        answer = std::move(callback);
    }

    void Post(const std::string&, const std::string&, HttpResponseDelegate, const Engine::HttpHeaders&) override {}

    std::vector<std::string> urls;
    HttpResponseDelegate answer;
};

class ConfigClientTest : public Testing::EngineTest {
protected:
    static void Wait(double seconds) { Engine::Clock::Advance(Engine::TimeSpan::FromSeconds(seconds)); }

    ManualHttp http;
    NullLog log;
};

TEST_F(ConfigClientTest, ThrottlesKeepTheLastGoodFileAndWhatItDoesNotList)
{
    // The placeholders are filled from the constructor's arguments, "tzv" and "live".
    Engine::Settings::Set("configurationHost", "https://{GAMENAME}-{ENV}.example");
    YARM yarm("tzv", "live", "yarm-android.json", http, log);
    yarm.Update();
    // Just short of the interval, so the second Update() sends nothing, although the first is
    // still unanswered.
    Wait(299);
    yarm.Update();
    EXPECT_THAT(http.urls, testing::ElementsAre("https://tzv-live.example/sst/yarm-android.json"));
    EXPECT_FALSE(yarm.IsInitialized());

    // The first "gameplay" counts, not the later 0, and the 7, which is no object, is skipped.
    http.answer(200, R"({"Throttles": [{"name": "gameplay", "value": 0.25}, {"name": "gameplay", "value": 0}, 7]})");
    // Neither a failed request nor a 200 with a body that is not JSON may replace the good file.
    for (const int status : {-1, 200}) {
        Wait(301);
        yarm.Update();
        http.answer(status, "<html>");
    }
    EXPECT_EQ(http.urls.size(), 3u);
    EXPECT_EQ(yarm.GetSamplingValueFor("gameplay"), 0.25);
    EXPECT_EQ(yarm.GetSamplingValueFor("ecomm"), 1.0);
}

TEST_F(ConfigClientTest, TheServiceClientAnswersFromItsCacheButSamplesOnlyOnceAnswered)
{
    // Written before the client is built, which takes it as its cache.
    Engine::Files::Write(Engine::Files::DataPath("quests.json"),
                         R"({"Throttles": {"gameplay": {"value": 0.5}}, "Properties": {"host": "here"}})");
    YARMClient client("quests.json", http, log);
    EXPECT_EQ(client.GetStringProperty("host", ""), "here");
    EXPECT_EQ(client.GetSamplingValueFor("ecomm"), 1.0);

    client.Update();
    EXPECT_THAT(http.urls.at(0), testing::HasSubstr("/v2/quests.json?"));
    // Even a failed answer ends the waiting: the cached throttles now count, and an unlisted name
    // drops from 1.0 to 0.0.
    http.answer(-1, "no network");
    EXPECT_EQ(client.GetSamplingValueFor("gameplay"), 0.5);
    EXPECT_EQ(client.GetSamplingValueFor("ecomm"), 0.0);
}

TEST_F(ConfigClientTest, PropertiesAreConvertedAndCanShortenTheInterval)
{
    YARMClient client("quests.json", http, log);
    client.Update();
    http.answer(
        200, R"({"Properties": {"YARM.RefreshInterval": 60, "half": 2.5, "huge": 1e12, "word": "TRUE", "on": true}})");
    // 2.5 is cut to 2, while 1e12, too big for an int, and a word give the default 9.
    EXPECT_EQ(client.GetIntegerProperty("half", 9), 2);
    EXPECT_EQ(client.GetIntegerProperty("huge", 9), 9);
    EXPECT_EQ(client.GetIntegerProperty("word", 9), 9);
    EXPECT_TRUE(client.GetBooleanProperty("word", false));
    EXPECT_EQ(client.GetFloatProperty("on", 9), 1);
    EXPECT_EQ(client.GetStringProperty("on", ""), "True");
    EXPECT_EQ(client.GetStringProperty("half", ""), "2.5");

    // The property set the interval to 60 seconds, so 61 are enough.
    Wait(61);
    client.Update();
    EXPECT_EQ(http.urls.size(), 2u);
}

TEST_F(ConfigClientTest, AnAnswerToAClientThatIsGoneIsDropped)
{
    // The client is destroyed at the end of this statement while its callback lives on in "http".
    // The answer must then touch nothing and write no file.
    YARMClient("quests.json", http, log).Update();
    http.answer(200, "{}");
    EXPECT_FALSE(Engine::Files::Exists(Engine::Files::DataPath("quests.json")));
}

} // namespace
