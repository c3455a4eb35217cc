/*
 * Serves logins, profiles, friends and mailboxes, with the people taken from SampleAccounts and
 * the mail kept in a database. LogIn hands out a token; the graph routes are wrapped by
 * Authorized, which checks that token, admits the account and only then calls the method with the
 * account's id. Sample mail and the requests from Send both pass through Deliver, which limits
 * what waits from one sender. Mailbox reads those rows and Delete removes them.
 */
#include "standins/server/services/SocialService.h"

#include "engine/core/Json.h"
#include "engine/crypto/Crypto.h"
#include "engine/io/Files.h"
#include "engine/time/Clock.h"
#include "standins/social/AccessTokens.h"

namespace StandIns {
namespace {

using Engine::Json;

// The ids of requests are random, so the order of arrival comes from the rowid that SQLite adds by
// itself. Deliver and Mailbox both sort by it, and the table must not be made WITHOUT ROWID.
constexpr const char* SOCIAL_SCHEMA = R"(
    CREATE TABLE IF NOT EXISTS accounts (
        id TEXT PRIMARY KEY,
        shares_friends INTEGER NOT NULL);
    CREATE TABLE IF NOT EXISTS requests (
        id TEXT PRIMARY KEY,
        sender TEXT NOT NULL,
        recipient TEXT NOT NULL,
        created TEXT NOT NULL,
        data TEXT NOT NULL))";

constexpr int UNAUTHORIZED = 401;
// Written in hexadecimal, this makes ids of 16 characters.
constexpr std::size_t ID_BYTES = 8;
constexpr std::size_t LONGEST_DATA = 2048;
constexpr std::int64_t REQUESTS_PER_ANSWER = 500;
/// Two weeks of everything that a friend can give and ask for, after which it has expired, is less.
constexpr std::int64_t REQUESTS_WAITING_PER_SENDER = 100;
constexpr const char* APPLICATION_ID = "tessarine-vales";

std::string NewId()
{
    return Engine::Crypto::ToHex(Engine::Crypto::RandomBytes(ID_BYTES));
}

// A missing header reads as empty text, so callers need no check of their own: AuthorizedAccount
// then fails at the scheme.
std::string HeaderOf(const Request& request, const std::string& name)
{
    const auto found = request.headers.find(name);
    return found == request.headers.end() ? "" : found->second;
}

std::optional<std::string> AuthorizedAccount(const Request& request)
{
    constexpr std::string_view SCHEME = "Bearer ";
    const std::string header = HeaderOf(request, "authorization");
    // The last colon separates the two, so an account may contain colons but a token may not:
    // "Bearer a:b:ff" is the account "a:b" with the token "ff".
    const std::size_t colon = header.rfind(':');
    // The scheme has no colon itself. Once the header starts with it, the colon stands at 7 or
    // later, and the length computed below cannot wrap around.
    if (!header.starts_with(SCHEME) || colon == std::string::npos) {
        return std::nullopt;
    }
    const std::string account = header.substr(SCHEME.size(), colon - SCHEME.size());
    return AccessTokens::IsValidFor(header.substr(colon + 1), account) ? std::optional(account) : std::nullopt;
}

std::string NameOf(const Json& account)
{
    const auto first = account.at("first_name").get<std::string>();
    return account.contains("last_name") ? first + " " + account["last_name"].get<std::string>() : first;
}

Json ProfileOf(const Json& account, const Request& request)
{
    Json profile{{"name", NameOf(account)}};
    // Only these members are copied, which keeps the rest of a sample account, such as its "mail",
    // out of the answers.
    for (const char* member : {"id", "first_name", "last_name", "installed"}) {
        if (account.contains(member)) {
            profile[member] = account[member];
        }
    }
    if (account.contains("portrait")) {
        // Built on the host that the client itself has used, so that the address works from where
        // it stands. It leads to the route of Picture.
        const std::string url = fmt::format("http://{}/social/pictures/{}.png", HeaderOf(request, "host"),
                                            account["id"].get<std::string>());
        profile["picture"]["data"] = {{"url", url}, {"is_silhouette", false}};
    }
    return profile;
}

/// What a request dialog answers. The names are for the SDK's own notice.
Json Receipt(const std::vector<std::string>& recipients)
{
    Json names = Json::array();
    for (const std::string& id : recipients) {
        // The ids must be those of sample accounts with a first name. Both callers take them from
        // SampleAccounts::All().
        names.push_back(SampleAccounts::Find(id).at("first_name"));
    }
    return {{"request", NewId()}, {"to", recipients}, {"names", names}};
}

} // namespace

SocialService::SocialService(const std::string& dataDirectory)
    : database(Engine::Files::Combine(dataDirectory, "social.db"), SOCIAL_SCHEMA)
{
}

void SocialService::AddRoutes(Routes& routes)
{
    routes.Post("/social/login", std::bind_front(&SocialService::LogIn, this));
    // This route is not wrapped, so a picture can be loaded from its plain address without the
    // header.
    routes.Get("/social/pictures/*.png", std::bind_front(&SocialService::Picture, this));
    routes.Get("/social/graph/me", Authorized(&SocialService::Me));
    routes.Get("/social/graph/me/friends", Authorized(&SocialService::Friends));
    routes.Get("/social/graph/me/apprequests", Authorized(&SocialService::Mailbox));
    routes.Post("/social/graph/apprequests", Authorized(&SocialService::Send));
    routes.Post("/social/graph/invitations", Authorized(&SocialService::Invite));
    routes.Post("/social/graph/*/delete", Authorized(&SocialService::Delete));
}

// The handler keeps `this` and the pointer to the method, so the service must outlive the routes
// and stay where it is.
Handler SocialService::Authorized(GraphMethod method)
{
    return [this, method](const Request& request) {
        const std::optional<std::string> account = AuthorizedAccount(request);
        if (!account) {
            return Response::Error(UNAUTHORIZED, "An active access token must be used");
        }
        // Done before every graph call and not only at login, so that a valid token also works
        // with a database that has no row for its account yet. Friends needs that row, and Mailbox
        // the sample mail.
        Admit(*account);
        return Response::Json((this->*method)(*account, request));
    };
}

Response SocialService::LogIn(const Request& request)
{
    const Json form = request.BodyAsJson();
    const auto account = form.at("account").get<std::string>();
    if (account.empty()) {
        return Response::Error(Response::BAD_REQUEST, "There is no such account");
    }
    const auto permissions = form.at("permissions").get<std::vector<std::string>>();
    // A count serves as the flag: 0 is false to SQL, and any other number is true.
    const std::int64_t sharesFriends = std::ranges::count(permissions, "user_friends");
    // The row must exist before the UPDATE, which would otherwise change nothing and lose the
    // player's choice. A new row starts with sharing allowed.
    Admit(account);
    database.Execute("UPDATE accounts SET shares_friends = ? WHERE id = ?", {sharesFriends, account});
    const std::string name = NameOf(SampleAccounts::Find(account));
    return Response::Json({{"token", AccessTokens::Issue(account)}, {"names", Json::array({name})}});
}

/// An account that is seen for the first time finds its sample mail waiting.
void SocialService::Admit(const std::string& account)
{
    database.Transaction([&] {
        // Inserting and testing are one step: no inserted row means that the account is known. Two
        // simultaneous first requests therefore cannot both deliver the sample mail.
        if (database.Execute("INSERT OR IGNORE INTO accounts VALUES (?, 1)", {account}) == 0) {
            return;
        }
        for (const Json& letter : SampleAccounts::Find(account).value("mail", Json::array())) {
            Deliver(letter.at("from"), account, Engine::ToText(letter.at("data")));
        }
    });
}

// Adds the request, then prunes what this sender has waiting with this recipient. The inner SELECT
// skips the newest 100, and LIMIT -1, which is no limit in SQLite, picks all older ones: of 103
// requests the 3 oldest go. It opens no transaction itself; Admit and Send call it inside theirs.
void SocialService::Deliver(const std::string& sender, const std::string& recipient, const std::string& data)
{
    const std::string now = Engine::Clock::UtcNow().ToString("yyyy-MM-dd'T'HH:mm:ss") + "+00:00";
    database.Execute("INSERT INTO requests VALUES (?, ?, ?, ?, ?)", {NewId(), sender, recipient, now, data});
    // Or one sender could fill the mailbox, and keep all others out of it.
    database.Execute(
        "DELETE FROM requests WHERE rowid IN (SELECT rowid FROM requests WHERE sender = ? AND recipient = ? "
        "ORDER BY rowid DESC LIMIT -1 OFFSET ?)",
        {sender, recipient, REQUESTS_WAITING_PER_SENDER});
}

Response SocialService::Picture(const Request& request)
{
    const std::optional<std::string> picture = samples.PortraitOf(request.captures.at(0));
    return picture ? Response{.body = *picture, .contentType = "image/png"} : Response::Error(Response::NOT_FOUND);
}

Json SocialService::Me(const std::string& account, const Request& request)
{
    return ProfileOf(SampleAccounts::Find(account), request);
}

Json SocialService::Friends(const std::string& account, const Request& request)
{
    // Without the permission the answer is an empty list and not an error.
    const bool isAllowed =
        database.QueryOne("SELECT id FROM accounts WHERE id = ? AND shares_friends", {account}).has_value();
    Json friends = Json::array();
    for (const Json& other : SampleAccounts::All()) {
        if (isAllowed && other.at("id") != account) {
            friends.push_back(ProfileOf(other, request));
        }
    }
    return {{"data", friends}};
}

Json SocialService::Mailbox(const std::string& account, const Request&)
{
    Json requests = Json::array();
    // The oldest come first. If more than 500 wait, the later ones appear once earlier ones have
    // been deleted.
    for (const Database::Row& row :
         database.Query("SELECT id, sender, created, data FROM requests WHERE recipient = ? ORDER BY rowid LIMIT ?",
                        {account, REQUESTS_PER_ANSWER})) {
        requests.push_back({{"id", row.Text(0)},
                            {"from", {{"id", row.Text(1)}, {"name", NameOf(SampleAccounts::Find(row.Text(1)))}}},
                            {"created_time", row.Text(2)},
                            {"application", {{"id", APPLICATION_ID}}},
                            {"data", row.Text(3)}});
    }
    return {{"data", requests}};
}

Json SocialService::Send(const std::string& account, const Request& request)
{
    const Json form = request.BodyAsJson();
    const auto data = form.at("data").get<std::string>();
    const auto wanted = form.at("to").get<std::vector<std::string>>();
    std::vector<std::string> reached;
    database.Transaction([&] {
        // Going through the accounts instead of the wanted ids delivers once even if an id is
        // listed twice, and drops unknown ids. The sender is left out as well. Data above 2048
        // bytes reaches nobody, and the receipt then has an empty "to".
        for (const Json& other : SampleAccounts::All()) {
            const auto id = other.at("id").get<std::string>();
            if (id != account && std::ranges::count(wanted, id) > 0 && data.size() <= LONGEST_DATA) {
                Deliver(account, id, data);
                reached.push_back(id);
            }
        }
    });
    return Receipt(reached);
}

/// Invitations reach those who do not play, and who never answer.
Json SocialService::Invite(const std::string&, const Request&)
{
    // Nothing is stored for an invitation; the receipt is all that comes of it.
    std::vector<std::string> reached;
    for (const Json& other : SampleAccounts::All()) {
        if (!other.value("installed", false)) {
            reached.push_back(other.at("id"));
        }
    }
    return Receipt(reached);
}

Json SocialService::Delete(const std::string& account, const Request& request)
{
    // The recipient is part of the condition, so an account can only delete from its own mailbox.
    // The answer is the same if no row matched, which makes repeating a deletion harmless.
    database.Execute("DELETE FROM requests WHERE id = ? AND recipient = ?", {request.captures.at(0), account});
    return {{"success", true}};
}

} // namespace StandIns
