/*
 * Keeps JSON documents in a database, keyed by stage, account and bucket, behind a single POST
 * route. Execute looks at the member "execute" and hands the request to Save, inside a
 * transaction, or to Load; both look up their rows through Find. Refusals are ordinary JSON
 * answers with the member "qtlError". A change number guards against lost updates: a save that
 * names an outdated one writes nothing and gets the stored document back.
 */
#include "standins/server/services/CloudSaveService.h"

#include "engine/core/Json.h"
#include "engine/io/Files.h"
#include "standins/social/AccessTokens.h"
#include "standins/social/SampleAccounts.h"

namespace StandIns {

using Engine::Json;

namespace {

/// Many times what a player shares. All friends come in one answer, which the game refuses whole when it is too long.
constexpr std::size_t LARGEST_LOADED_DOCUMENT = 200'000;

constexpr const char* CLOUD_SCHEMA = R"(
    CREATE TABLE IF NOT EXISTS documents (
        stage TEXT NOT NULL,
        account TEXT NOT NULL,
        bucket TEXT NOT NULL,
        document TEXT NOT NULL,
        change_number INTEGER NOT NULL,
        needs_login INTEGER NOT NULL,
        PRIMARY KEY (stage, account, bucket)))";

Json Failure(const char* reason)
{
    return {{"qtlError", reason}};
}

} // namespace

CloudSaveService::CloudSaveService(const std::string& dataDirectory)
    : database(Engine::Files::Combine(dataDirectory, "cloudsave.db"), CLOUD_SCHEMA)
{
}

void CloudSaveService::AddRoutes(Routes& routes)
{
    routes.Post("/cloudsave/*/v1", [this](const Request& request) {
        return Response::Json(Execute(request.captures.at(0), request.BodyAsJson()));
    });
}

Json CloudSaveService::Execute(const std::string& stage, const Json& request)
{
    if (request.at("execute") == "save") {
        // Another server may serve the same folder.
        Json answer;
        // Save first reads the row and then writes it. Outside a transaction, two saves that name
        // the same change number could both pass the check, and the second would wipe out the
        // first.
        database.Transaction([&] { answer = Save(stage, request); });
        return answer;
    }
    return request.at("execute") == "load" ? Load(stage, request) : Failure("unknownOperation");
}

Json CloudSaveService::Save(const std::string& stage, const Json& request)
{
    const auto account = request.at("account").get<std::string>();
    const auto bucket = request.at("bucket").get<std::string>();
    // Reading "dto" with at() throws if it is missing, so the unchecked request["dto"] in the
    // INSERT below can rely on it.
    if (account.empty() || !request.at("dto").is_object()) {
        return Failure("badRequest");
    }

    const std::optional<Stored> stored = Find(stage, account, bucket);
    // The mark sticks: once a row needs a login, a later save with another "idtype" still needs a
    // valid token, and writes the mark again.
    const bool needsLogin = request.value("idtype", Json()) == "fb" || (stored && stored->needsLogin);
    const Json token = request.value("access", Json());
    if (needsLogin && !(token.is_string() && AccessTokens::IsValidFor(token.get<std::string>(), account))) {
        return Failure("noFbAuth");
    }
    // With 7 stored, a save that names 5 gets number 7 and its document back, while one that names
    // 7 is written as 8. "cn" is read only if there is a readable document, so a first save may
    // leave it out.
    if (stored && stored->document.is_object() && stored->changeNumber != request.at("cn").get<std::int64_t>()) {
        return {{"cn", stored->changeNumber}, {"dto", stored->document}};
    }

    // An unreadable document is replaced too, but its number still counts on.
    const std::int64_t changeNumber = stored ? stored->changeNumber + 1 : 1;
    database.Execute("INSERT OR REPLACE INTO documents VALUES (?, ?, ?, ?, ?, ?)",
                     {stage, account, bucket, Engine::ToText(request["dto"]), changeNumber, std::int64_t{needsLogin}});
    return {{"cn", changeNumber}};
}

Json CloudSaveService::Load(const std::string& stage, const Json& request)
{
    const auto bucket = request.at("bucket").get<std::string>();
    Json data = Json::array();
    for (const std::string& account : request.at("accounts").get<std::vector<std::string>>()) {
        if (const std::optional<Stored> stored = Find(stage, account, bucket); stored && stored->document.is_object()) {
            Json document = stored->document;
            // A document that needs a login loses its private part even if the request asks for
            // it. The erasing is done on a copy.
            if (stored->needsLogin || !request.value("includePrivate", true)) {
                document.erase("privateData");
            }
            // Measured after the private part is gone. A longer document is left out whole, and
            // the other accounts are still answered.
            if (Engine::ToText(document).size() <= LARGEST_LOADED_DOCUMENT) {
                data.push_back({{"account", account}, {"dto", document}});
            }
        } else if (const auto sample = SampleAccounts::CloudDocumentOf(account); sample && bucket == "defaultBucket") {
            // A sample stands in only while the account has no readable document of its own in
            // this bucket.
            data.push_back({{"account", account}, {"dto", *sample}});
        }
    }
    return {{"data", data}};
}

std::optional<CloudSaveService::Stored> CloudSaveService::Find(const std::string& stage, const std::string& account,
                                                               const std::string& bucket)
{
    const auto row = database.QueryOne(
        "SELECT document, change_number, needs_login FROM documents WHERE stage = ? AND account = ? AND bucket = ?",
        {stage, account, bucket});
    if (!row) {
        return std::nullopt;
    }
    // A text that does not parse becomes null instead of failing, so that Save still learns the
    // row's change number and login mark.
    return Stored{Engine::TryParseJson(row->Text(0)).value_or(Json()), row->Integer(1), row->Integer(2) != 0};
}

} // namespace StandIns
