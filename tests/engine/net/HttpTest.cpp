/*
 * Runs the HTTP client against a local server on a simulated clock. A request is sent at once but
 * finishes only inside Http::Pump, which stands for a frame and also runs the callbacks; most
 * tests therefore send, pump once through AfterOneFrame and look at the response. Faults, delays
 * and oversized answers are set up on the server beforehand. Offline mode belongs to the client as
 * a whole, so the fixture resets it after each test.
 */
#include "engine/net/Http.h"

#include "engine/core/Json.h"
#include "engine/io/Files.h"
#include "engine/time/Clock.h"
#include "standins/server/Server.h"
#include "support/engine/Sandbox.h"

#include <gtest/gtest.h>

using namespace Engine;
using StandIns::Request;
using StandIns::Response;

namespace {

class HttpTest : public testing::Test {
protected:
    HttpTest()
    {
        Clock::Simulate(DateTime(2020, 1, 1));
        // Answers with the part matched by the star and the decoded tail: a.txt with the tail %2C
        // gives "a,".
        server.Get("/echo/*.txt",
                   [](const Request& request) { return Response::Text(request.captures[0] + request.Query("tail")); });
        server.Post("/name", [](const Request& request) { return Response::Json(request.BodyAsJson().at("name")); });
        server.Start();
    }

    // Runs before the server member is destroyed, so no request outlives the server it talks to.
    ~HttpTest() override
    {
        Http::CancelAll();
        Http::SetOffline(false);
    }

    HttpRequestPtr Get(const std::string& path, Http::Callback onDone = {})
    {
        return Http::Get(server.Url() + path, std::move(onDone));
    }

    // Expects the request to be unfinished before the pump and finished after exactly one.
    static HttpResponse AfterOneFrame(const HttpRequestPtr& request)
    {
        EXPECT_FALSE(request->IsDone());
        Http::Pump();
        EXPECT_TRUE(request->IsDone());
        return request->Response();
    }

    StandIns::Server server{Files::DataPath("server")};
};

} // namespace

TEST_F(HttpTest, AnswersComeOnTheNextFrameInTheOrderSent)
{
    std::string trace;
    const auto note = [&](const HttpResponse& response) { trace += response.body; };
    for (const char letter : std::string("abcdef")) {
        Get(fmt::format("/echo/{}.txt?tail=%2C", letter), note);
    }
    // All six answers may have arrived by now, but callbacks wait for the pump.
    EXPECT_EQ(trace, "");
    Http::Pump();
    EXPECT_EQ(trace, "a,b,c,d,e,f,");
    EXPECT_EQ(Http::RunningCount(), 0);
}

TEST_F(HttpTest, PostsABodyAndReportsARefusal)
{
    const HttpResponse accepted = AfterOneFrame(Http::Post(server.Url() + "/name", R"({"name": "Ada"})"));
    EXPECT_EQ(accepted.body, "\"Ada\"");
    EXPECT_EQ(accepted.Header("content-type"), "application/json");

    // An empty body, broken JSON and an object without the name are all the sender's mistake,
    // hence 400.
    for (const char* body : {"", "{", "{}"}) {
        const HttpResponse refused = AfterOneFrame(Http::Post(server.Url() + "/name", body));
        EXPECT_EQ(refused.status, 400);
        EXPECT_FALSE(refused.Ok());
    }
}

TEST_F(HttpTest, AnAnswerLongerThanAskedForFails)
{
    // The answer of 5 MiB is over the default limit but under the 6 MiB that the second request
    // allows.
    server.Garble("/echo", std::string(5 << 20, 'x'));
    EXPECT_FALSE(AfterOneFrame(Get("/echo/a.txt")).Ok());
    EXPECT_TRUE(AfterOneFrame(Http::Send({.url = server.Url() + "/echo/a.txt", .largestBody = 6 << 20})).Ok());
}

TEST_F(HttpTest, TheServerCountsABodyOfUnannouncedLength)
{
    HttpOptions options{.url = server.Url() + "/name", .method = "POST", .body = std::string(17 << 20, ' ')};
    // A chunked body announces no length, so the server can notice the 17 MiB only while reading.
    // The request must not be recorded either.
    options.headers = {{"Transfer-Encoding", "chunked"}, {"Content-Type", "application/json"}};
    EXPECT_FALSE(AfterOneFrame(Http::Send(options)).Ok());
    EXPECT_TRUE(server.Requests("/name").empty());
}

TEST_F(HttpTest, TheServerObeysNoWebPage)
{
    HttpOptions options{.url = server.Url() + "/faults/fail?path=/echo", .method = "POST"};
    // Browsers add an Origin header to such a POST, and "null" is what they send for a page
    // without a usable origin. Were either accepted, the fault would hit the last request of this
    // test.
    for (const char* origin : {"http://example.com", "null"}) {
        options.headers = {{"Origin", origin}};
        EXPECT_EQ(AfterOneFrame(Http::Send(options)).status, 400);
    }
    EXPECT_TRUE(AfterOneFrame(Get("/echo/a.txt")).Ok());
}

TEST_F(HttpTest, AFaultStrikesAsOftenAsAsked)
{
    // The fault covers paths that begin with /echo and is used up by one request. The third
    // request gets 404 because the route has to match up to its end, and the failed requests are
    // recorded as well.
    AfterOneFrame(Http::Post(server.Url() + "/faults/fail?path=/echo&status=503&times=1", ""));
    EXPECT_EQ(AfterOneFrame(Get("/echo/a.txt")).status, 503);
    EXPECT_EQ(AfterOneFrame(Get("/echo/a.txt")).status, 200);
    EXPECT_EQ(AfterOneFrame(Get("/echo/a.txt.old")).status, 404);
    EXPECT_EQ(server.Requests("/echo").size(), 3u);
}

TEST_F(HttpTest, SlowAnswersAndTimeOutsFollowTheClock)
{
    server.Delay("slow", 10);
    server.Hang("never");
    const HttpRequestPtr slow = Get("/echo/slow.txt");
    const HttpRequestPtr never = Get("/echo/never.txt");
    Http::Pump();
    EXPECT_FALSE(slow->IsDone());

    Clock::Advance(TimeSpan::FromSeconds(10));
    // The clock is past the delay, but the answer still has to travel over a real connection, so
    // the number of pumps is not fixed.
    while (!slow->IsDone()) {
        Http::Pump();
    }
    EXPECT_EQ(slow->Body(), "slow");

    // The clock now stands 30 seconds after the request was sent; at 10 seconds it had not timed
    // out yet.
    Clock::Advance(TimeSpan::FromSeconds(20));
    EXPECT_EQ(AfterOneFrame(never).error, "The request timed out");
}

TEST_F(HttpTest, ACallbackMayCancelOthersOrThrow)
{
    Testing::ExpectError("broken");
    HttpRequestPtr second;
    Get("/echo/a.txt", [&](const HttpResponse&) {
        // The callback runs during the pump, when second has long been assigned. Callbacks run in
        // the order sent, so the cancel comes before the second one's turn.
        second->Cancel();
        throw std::runtime_error("broken");
    });
    second = Get("/echo/b.txt", [](const HttpResponse&) { ADD_FAILURE(); });
    EXPECT_TRUE(AfterOneFrame(Get("/echo/c.txt")).Ok());
}

TEST_F(HttpTest, WithoutAServerOrANetworkOnlyFilesAnswer)
{
    Http::SetOffline(true);
    Files::Write(Files::DataPath("local.json"), "here");
    // The query is not part of the file name and has to be cut off.
    EXPECT_EQ(AfterOneFrame(Http::Get("file://" + Files::DataPath("local.json?t=1"))).body, "here");
    EXPECT_FALSE(AfterOneFrame(Http::Get("file:///no/such/file")).Ok());
    EXPECT_FALSE(AfterOneFrame(Get("/echo/a.txt")).Ok());

    Http::SetOffline(false);
    server.Stop();
    const HttpResponse response = AfterOneFrame(Get("/echo/a.txt"));
    // No server answered, so there is no HTTP status to report.
    EXPECT_EQ(response.status, 0);
    EXPECT_FALSE(response.Ok());
}
