#include "standins/server/services/SocialService.h"

#include <gmock/gmock.h>

#include "engine/core/Json.h"
#include "standins/social/AccessTokens.h"
#include "support/engine/Sandbox.h"

namespace StandIns {
namespace {

TEST(SocialService, AMailboxOpensOnlyToItsOwnersToken)
{
    SocialService service(Testing::ScratchDirectory());
    Routes routes;
    service.AddRoutes(routes);
    const auto ask = [&](const char* method, const std::string& path, const std::string& account,
                         const char* signedFor) {
        const std::string header = "Bearer " + account + ":" + AccessTokens::Issue(signedFor);
        return routes.Answer({.method = method, .path = path, .headers = {{"authorization", header}}, .body = "{}"});
    };
    const auto mailOf = [&](const char* account) {
        return Engine::ParseJson(ask("GET", "/social/graph/me/apprequests", account, account).body).at("data");
    };
    service.Deliver("ann", "bob", "hello");

    EXPECT_EQ(ask("GET", "/social/graph/me/apprequests", "bob", "ann").status, 401);
    EXPECT_EQ(routes.Answer({.method = "GET", .path = "/social/graph/me"}).status, 401);
    EXPECT_EQ(routes.Answer({.method = "GET", .path = "/social/pictures/../social.png"}).status, 404);

    const std::string deletion = "/social/graph/" + mailOf("bob").at(0).at("id").get<std::string>() + "/delete";
    ask("POST", deletion, "ann", "ann");
    EXPECT_EQ(mailOf("bob").size(), 1u);
    ask("POST", deletion, "bob", "bob");
    EXPECT_EQ(mailOf("bob").size(), 0u);
}

} // namespace
} // namespace StandIns
