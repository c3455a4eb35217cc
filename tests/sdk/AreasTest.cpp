/*
 * Calls the SDK's bridge classes and checks identifiers, the age check, push, stored values,
 * connectors and HTTP requests. Many answers come through callbacks, so the tests collect them in
 * a list or variable and look only after Step or Wait has let them arrive. Restarting the native
 * SDK separates what is stored from what is merely remembered. The HTTP tests add a local server
 * that returns each body posted to it.
 */
#include "engine/io/Files.h"
#include "sdk/SdkTest.h"
#include "sdk/connectors/CorvelBridge_GoogleConnectorService.h"
#include "sdk/connectors/TokenConnectors.h"
#include "sdk/environment/CorvelBridge_AgeCompliance.h"
#include "sdk/environment/CorvelBridge_Persistence.h"
#include "sdk/environment/CorvelBridge_TarquelEnvironment.h"
#include "sdk/environment/CorvelBridge_TarquelIdManager.h"
#include "sdk/network/CorvelBridge_Network.h"
#include "sdk/network/CorvelBridge_TarquelNetwork.h"
#include "sdk/notifications/CorvelBridge_PushQLM.h"
#include "standins/server/Server.h"

namespace Tessarine {
namespace {

using namespace Testing;
using testing::ElementsAre;
using Age = CorvelBridge_AgeCompliance;
using SdkAreasTest = SdkTest;

TEST_F(SdkAreasTest, TheBackendIdComesWithTheFirstConnectionAndStays)
{
    const CorvelBridge_TarquelEnvironment backend;
    phone.Network().SetOnline(false);
    // The stored data goes before the restart, so the SDK comes up with no identifier and, being
    // offline, cannot get one.
    Engine::Files::DeleteDirectory(Engine::Files::DataPath("sdk"));
    nativeSdk.Restart();
    EXPECT_EQ(CorvelBridge_Network().GetNetworkStatus(), CorvelBridge_Network::STATUS_NONE);
    EXPECT_EQ(backend.GetTarquelId(), "");

    phone.Network().SetOnline(true);
    const std::string id = backend.GetTarquelId();
    EXPECT_NE(id, "");

    const CorvelBridge_TarquelIdManager ids;
    EXPECT_EQ(CodeOf(ids.Login("77", "facebook")), 0);
    EXPECT_EQ(backend.GetTarquelId(), "77");
    // Logging out of a service that was not logged in is an error and leaves the login in place,
    // so the logout after it still succeeds.
    EXPECT_EQ(CodeOf(ids.Logout("velma")), 5000);
    EXPECT_EQ(CodeOf(ids.Logout("facebook")), 0);
    // Offline, a new identifier cannot be fetched, so the first one must have been kept through
    // login, logout and restart.
    phone.Network().SetOnline(false);
    nativeSdk.Restart();
    EXPECT_EQ(backend.GetTarquelId(), id);
}

TEST_F(SdkAreasTest, TheAgeCheckTurnsOnTheThirteenthBirthday)
{
    std::vector<std::pair<bool, int>> answers;
    const auto note = [&](bool isCompliant, const CorvelBridge_Error& error) {
        answers.emplace_back(isCompliant, CodeOf(error));
    };
    // Exactly 13 years before the start. Born a day later, the player is still too young; born 0.7
    // seconds later, old enough, as the fraction does not count.
    const Engine::DateTime birth = StartTime().AddYears(-13);
    EXPECT_EQ(Age::GetBirthdate(), std::nullopt);
    // No birth date is known yet, so the check reports error 103 rather than a plain refusal.
    Age::CheckCompliance(note);
    Age::CheckCompliance(birth.AddDays(1), note);
    Age::CheckCompliance(birth.AddSeconds(0.7), note);
    // Hits the next check only. The error is reported, but the birth date and the good status from
    // the check before must survive it.
    Corvel::Sdk()->age.failNextWith = 1007;
    Age::CheckCompliance(note);
    Step(2);
    using testing::Pair;
    EXPECT_THAT(answers, ElementsAre(Pair(false, 103), Pair(false, 0), Pair(true, 0), Pair(false, 1007)));

    nativeSdk.Restart();
    // The date given last had 0.7 seconds more; it comes back without them.
    EXPECT_EQ(Age::GetBirthdate(), birth);
    EXPECT_EQ(Age::GetComplianceStatus(), Age::ComplianceStatus::COMPLIANT);
    // A stored value that cannot serve as a date reads as no date at all.
    Corvel::Sdk()->Remember("birthdate", "-2147483648.4");
    EXPECT_EQ(Age::GetBirthdate(), std::nullopt);
}

TEST_F(SdkAreasTest, PushReportsThroughTheMatchingCallback)
{
    std::vector<int> statuses;
    const CorvelBridge_PushQLM push;
    push.Start("me", 0, false, {.onRegistrationSuccess = [&](int status, const auto&) { statuses.push_back(status); }});
    // Without any callback the call must still work, and it adds nothing to the list.
    push.Start("me", 0, false);
    // The network goes before Step delivers anything, yet the first registration still reports
    // 200: what counts is the connection at the time of Start.
    phone.Network().SetOnline(false);
    push.Start("me", 0, false, {.onConnectionError = [&](int status, const auto&) { statuses.push_back(status); }});
    Step(2);
    EXPECT_THAT(statuses, ElementsAre(200, 1002));
}

TEST_F(SdkAreasTest, StoresKeepValuesAndMergeByPolicy)
{
    using enum CorvelBridge_Persistence::Storage;
    using enum CorvelBridge_Persistence::MergePolicy;
    const CorvelBridge_PersistenceService service;
    // Store "a" is merged into "b", and both hold the key "shared". Overwriting leaves only what
    // "a" has, so "own" is lost. The other two policies keep it and differ in whose value of
    // "shared" wins.
    for (const auto& [policy, shared, own] : {std::tuple{MERGE_OVERWRITE, "source", false},
                                              {MERGE_SOURCE_FIRST, "source", true},
                                              {MERGE_TARGET_FIRST, "target", true}}) {
        service.GetPersistence("a", STORAGE_CACHE).SetValue("shared", "source");
        service.GetPersistence("b", STORAGE_CACHE).AddEntries({{"shared", "target"}, {"own", ""}});
        service.MigratePersistence("a", STORAGE_CACHE, "b", policy);
        // Makes the checks read what was stored and not what was still in memory.
        nativeSdk.Restart();
        EXPECT_EQ(service.GetPersistence("b", STORAGE_CACHE).GetStringValue("shared"), shared);
        EXPECT_EQ(service.GetPersistence("b", STORAGE_CACHE).GetStringValue("own").has_value(), own);
    }
    // The same name in another storage is a separate store.
    EXPECT_EQ(service.GetPersistence("b", STORAGE_TEMP).GetStringValue("shared"), std::nullopt);
}

TEST_F(SdkAreasTest, GoogleConnectsByAskingTheGameForACode)
{
    using Google = CorvelBridge_GoogleConnectorService;
    const auto google = Google::GetComponent();
    std::vector<Google::State> states;
    auto listener = google.AddStateChangedListener([&](Google::State state) { states.push_back(state); });
    // The SDK calls back with a client and a function for the answer, and the game obtains the
    // code and passes it on. The connection is complete only after this exchange.
    google.Connect([&](const std::string& client, const auto& answer) { google.RequestServerAuthCode(client, answer); },
                   "title", std::nullopt);
    Step(4);
    EXPECT_EQ(google.GetParameters(), (Sdk::TextMap{{"registrationSource", "title"}}));

    google.RemoveStateChangedListener(listener);
    // Removing a listener twice does no harm. With it gone, the disconnection below is not
    // recorded, and the list ends with CONNECTED.
    google.RemoveStateChangedListener(listener);
    google.Disconnect();
    Step();
    EXPECT_THAT(states, ElementsAre(Google::State::CONNECTED));

    const auto kakao = CorvelBridge_KakaoConnectorService::GetComponent();
    kakao.Connect("token", "secret");
    // This connector gets its token directly and is connected at once, without a step.
    EXPECT_EQ(kakao.GetState(), Google::State::CONNECTED);
    EXPECT_TRUE(kakao.GetParameters().empty());
}

/// With a server that says back what it is sent.
class SdkHttpTest : public SdkTest {
protected:
    SdkHttpTest()
    {
        // The route is added before the server starts, so no request can arrive too early.
        server.Post("/echo", [](const StandIns::Request& request) { return StandIns::Response::Text(request.body); });
        server.Start();
    }

    StandIns::Server server{ScratchDirectory() + "/server"};
};

TEST_F(SdkHttpTest, BytesGoOutAndComeBack)
{
    // The bytes 0 and 255 would be cut off or altered if the body were handled as text on the way.
    const Sdk::Bytes body = {1, 0, 255};
    int completions = 0;
    const auto connection =
        CorvelBridge_Network().SendPostRequest(server.Url() + "/echo", body, [&](const auto&) { ++completions; });
    connection.Wait();
    EXPECT_EQ(connection.GetResponse().GetStatusCode(), 200);
    EXPECT_EQ(connection.GetResponse().GetData(), body);
    EXPECT_TRUE(connection.GetCompletionCallback());
    EXPECT_FALSE(connection.GetHeaderCallback());
    Step(2);
    EXPECT_EQ(completions, 1);

    // Holding the worker keeps the request from finishing before Cancel. Wait must return even so,
    // and the response carries the error for a cancelled request.
    Corvel::Worker::Instance().SetHeld(true);
    const auto cancelled = CorvelBridge_Network().SendGetRequest(server.Url(), {});
    cancelled.Cancel();
    cancelled.Wait();
    EXPECT_EQ(CodeOf(cancelled.GetResponse().GetError()), 1005);
}

TEST_F(SdkHttpTest, ABackendRequestIsPreparedSentAndRead)
{
    // SendRequest hands the request to this function, which fills in the address and parameters
    // and has to call Send itself.
    const CorvelBridge_TarquelRequest request("/echo", CorvelBridge_HttpRequest::Method::HTTP_POST,
                                              [&](const CorvelBridge_TarquelRequest& prepared) {
                                                  prepared.SetBaseUrl(server.Url());
                                                  prepared.SetUrlParameters({{"q", "a&b"}});
                                                  prepared.Send();
                                              });
    request.SetJsonData(R"({"n": 12})");
    Engine::Json answer;
    CorvelBridge_TarquelNetwork().SendRequest(request,
                                              [&](const auto& done) { answer = done.GetResponse().GetJsonData(); });
    Step(3);
    // The number 12 comes back as the text "12", so callers must not expect a JSON number here.
    EXPECT_EQ(Engine::ToText(answer), R"({"n":"12"})");
    // The & has to be escaped in the address; otherwise the server would read q as "a" and take b
    // for another parameter.
    EXPECT_EQ(server.Requests("/echo").at(0).Query("q"), "a&b");

    // The answer is valid JSON but a list and not an object, which GetJsonData refuses by
    // throwing.
    const auto list = CorvelBridge_TarquelNetwork().SendPostRequest(server.Url(), "/echo", {}, "[1]", {});
    list.Wait();
    EXPECT_THROW(list.GetResponse().GetJsonData(), std::invalid_argument);
}

} // namespace
} // namespace Tessarine
