/*
 * Checks who may read and delete mail, and how much one sender can leave in a mailbox. Letters are
 * put in directly with Deliver, while reading and deleting go through the routes with a bearer
 * header made of an account and its token.
 */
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
    // The header names one account while its token may be issued for another, so a test can try a
    // mismatch.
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

    // The letter's id is known only from the mailbox, so Bob's mail is read first to build the
    // address.
    const std::string deletion = "/social/graph/" + mailOf("bob").at(0).at("id").get<std::string>() + "/delete";
    // Ann's token is valid, but the letter is Bob's. Only the mailbox is checked afterwards: the
    // letter must still be there.
    ask("POST", deletion, "ann", "ann");
    EXPECT_EQ(mailOf("bob").size(), 1u);
    ask("POST", deletion, "bob", "bob");
    EXPECT_EQ(mailOf("bob").size(), 0u);
}

TEST(SocialService, NobodyCanFillAMailboxAlone)
{
    SocialService service(Testing::ScratchDirectory());
    Routes routes;
    service.AddRoutes(routes);
    for (int letter = 0; letter < 600; ++letter) {
        service.Deliver("cheat", "bob", std::to_string(letter));
    }
    service.Deliver("ann", "bob", "hello");
    const std::string token = "Bearer bob:" + AccessTokens::Issue("bob");
    const Response answer =
        routes.Answer({.method = "GET", .path = "/social/graph/me/apprequests", .headers = {{"authorization", token}}});
    const Engine::Json mail = Engine::ParseJson(answer.body).at("data");
    EXPECT_EQ(mail.back().at("data"), "hello");
    // Of the letters 0 to 599 from one sender, the last 100 stay, so the oldest left is 500. Ann's
    // letter comes after them and pushes none out.
    EXPECT_EQ(mail.front().at("data"), "500") << "a sender's latest letters stay";
}

} // namespace
} // namespace StandIns
