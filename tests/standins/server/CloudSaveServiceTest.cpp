/*
 * Checks the cloud save service by posting JSON through its routes and comparing the answers.
 * Every save carries the change number it builds on: a match is answered with the next number, a
 * mismatch with the current save. All calls within a test share one folder, so later answers
 * depend on earlier saves.
 */
#include "standins/server/services/CloudSaveService.h"

#include "engine/core/Json.h"
#include "standins/social/AccessTokens.h"
#include "support/engine/Sandbox.h"

#include <gmock/gmock.h>

#include <atomic>
#include <thread>

namespace {

using Engine::Json;

/// Asks a new instance each time, so that whatever it answers has come from its database.
std::string Ask(const Json& body)
{
    StandIns::CloudSaveService service(Testing::ScratchDirectory());
    StandIns::Routes routes;
    service.AddRoutes(routes);
    StandIns::Request request;
    request.method = "POST";
    request.path = "/cloudsave/live/v1";
    request.body = Engine::ToText(body);
    return routes.Answer(request).body;
}

// Stores the change number as the open value too, so that a later answer shows which save was
// kept. The token is JSON, so that null can be sent.
std::string Save(const std::string& account, int changeNumber, const std::string& idType = "", const Json& token = "")
{
    return Ask({{"execute", "save"},
                {"account", account},
                {"bucket", "b"},
                {"cn", changeNumber},
                {"idtype", idType},
                {"access", token},
                {"dto", {{"open", changeNumber}, {"privateData", 1}}}});
}

std::string Load(const std::string& account, bool includePrivate)
{
    return Ask({{"execute", "load"}, {"accounts", {account}}, {"bucket", "b"}, {"includePrivate", includePrivate}});
}

TEST(CloudSaveServiceTest, TakesASaveOnlyOnTopOfTheCurrentOne)
{
    // The name holds path and SQL characters, which must be treated as plain text.
    const std::string account = "../x'; DROP TABLE documents; --";
    EXPECT_EQ(Save(account, 7), R"({"cn":1})");
    // The current number is 1, so 0 is refused and the first save comes back, with its 7. The next
    // call names 1 and is taken as 2.
    EXPECT_EQ(Save(account, 0), R"({"cn":1,"dto":{"open":7,"privateData":1}})");
    EXPECT_EQ(Save(account, 1), R"({"cn":2})");
    EXPECT_EQ(Load("stranger", true), R"({"data":[]})");
    EXPECT_THAT(Load(account, true), testing::HasSubstr(R"("dto":{"open":1,"privateData":1})"));
    // The closing brace matters: it shows that nothing follows the open part.
    EXPECT_THAT(Load(account, false), testing::HasSubstr(R"("dto":{"open":1})"));
}

TEST(CloudSaveServiceTest, TwoServersOfOneFolderNeverTakeSavesOnTopOfTheSameOne)
{
    std::atomic<int> taken = 0;
    const auto saveOften = [&taken] {
        int changeNumber = 0;
        for (int save = 0; save < 100; ++save) {
            const Json answer = Json::parse(Save("ann", changeNumber));
            // A refusal also tells the current number, so the next try builds on it either way.
            // Only a refusal carries a dto, which is how the taken saves are counted.
            changeNumber = answer["cn"];
            taken += answer.contains("dto") ? 0 : 1;
        }
    };
    Save("ann", 0);
    std::thread other(saveOften);
    saveOften();
    other.join();
    // The first save made number 1 and each taken one adds 1, so 150 taken saves must end at 151.
    // Two saves accepted on the same number would leave it lower. This call is itself refused and
    // only reads the number.
    EXPECT_EQ(Json::parse(Save("ann", 0))["cn"], taken + 1);
}

TEST(CloudSaveServiceTest, LeavesOutOnlyTheFriendWhoseSaveWouldFillTheAnswer)
{
    Save("ann", 0);
    Ask({{"execute", "save"},
         {"account", "bob"},
         {"bucket", "b"},
         {"cn", 0},
         {"dto", {{"open", std::string(5 << 20, 'x')}}}});
    const std::string answer =
        Ask({{"execute", "load"}, {"accounts", {"bob", "ann"}}, {"bucket", "b"}, {"includePrivate", false}});
    EXPECT_EQ(answer, R"({"data":[{"account":"ann","dto":{"open":0}}]})");
}

TEST(CloudSaveServiceTest, ASocialAccountNeedsItsOwnToken)
{
    const std::string refused = R"({"qtlError":"noFbAuth"})";
    EXPECT_EQ(Save("1001", 0, "fb", nullptr), refused);
    EXPECT_EQ(Save("1001", 0, "fb", StandIns::AccessTokens::Issue("1002")), refused);
    EXPECT_EQ(Save("1001", 0, "fb", StandIns::AccessTokens::Issue("1001")), R"({"cn":1})");
    // The number is right but the id type and token are missing: an account once saved as social
    // must still be refused.
    EXPECT_EQ(Save("1001", 1), refused);
    // Loading works without a token, but the private part is withheld although it is asked for.
    EXPECT_THAT(Load("1001", true), testing::HasSubstr(R"("dto":{"open":0})"));
}

} // namespace
