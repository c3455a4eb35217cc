/*
 * Chooses ads for a placement, records how they are seen and clicked, and hands out their rewards.
 * Choose gathers a Visit from the request and passes each ad of the catalogue through IsDue and
 * then Offer. Offer adds tracking addresses that lead to Track, and the views stored there are
 * what MinutesSince reads to space later ads. An ad with a reward carries a token from TokenFor,
 * which Redeem accepts once; until then IsRewardWaiting keeps a one-time ad on offer.
 */
#include "standins/server/services/ads/AdService.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/crypto/Crypto.h"
#include "engine/io/Files.h"
#include "engine/time/Clock.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"

namespace StandIns {

namespace Files = Engine::Files;
namespace Text = Engine::Text;
using Engine::Json;

// What one request says about the player and the place, gathered once so that IsDue and Offer work
// from the same facts.
struct AdService::Visit {
    /// As the player's device has addressed this server.
    std::string host;
    std::string language;
    std::string placement;
    // The variable "uuid", under which views and tokens are stored.
    std::string player;
    // The game's variables, against which the conditions in an ad's "when" are tested.
    Json variables;
    /// Whether the player has been left in peace for long enough.
    bool mayInterrupt = false;
};

namespace {

// "paced" repeats the ad's own flag in each tracking row, so that Choose can find the last paced
// view without the catalogue. "reward" keeps the reward as it was when the token was made.
constexpr const char* AD_SCHEMA = R"(
    CREATE TABLE IF NOT EXISTS tracking (player TEXT, ad TEXT, kind TEXT, paced INTEGER, time INTEGER);
    CREATE INDEX IF NOT EXISTS byPlayer ON tracking (player, ad);
    CREATE TABLE IF NOT EXISTS tokens (token TEXT PRIMARY KEY, player TEXT, ad TEXT, reward TEXT, spent INTEGER))";

constexpr double SECONDS_PER_MINUTE = 60;
/// What the game sends as "TimeSinceAd" before the first.
constexpr double NO_AD_YET = -1;

std::string AssetsDirectory()
{
    return Files::Combine(Files::DirectoryOf(Files::ProgramDirectory()), "assets");
}

std::string OwnDirectory()
{
    return Files::Combine(AssetsDirectory(), "services/server/ads");
}

/// The member, or `usual` if there is none. One of another type throws, with its name for whoever wrote it.
template <class T>
T MemberOf(const Json& object, const char* name, T usual)
{
    try {
        return object.value(name, std::move(usual));
    } catch (const Json::exception& failure) {
        throw std::runtime_error(fmt::format("\"{}\": {}", name, failure.what()));
    }
}

// Only text counts: a variable sent as a number or a boolean reads as empty, just like a missing
// one.
std::string VariableOf(const Json& variables, const std::string& name)
{
    const Json value = variables.value(name, Json());
    return value.is_string() ? value.get<std::string>() : "";
}

/// A condition is the very text, a range with a "min" and a "max", or a list of such, of which one is enough.
bool Meets(const std::string& value, const Json& condition)
{
    // Lists may be nested. An empty one is met by nothing.
    if (condition.is_array()) {
        return std::ranges::any_of(condition, [&](const Json& each) { return Meets(value, each); });
    }
    if (!condition.is_object()) {
        // Compares JSON with text, so a number has to be quoted in the catalogue: the condition 5
        // does not match the value "5".
        return condition == value;
    }
    // A missing bound is replaced by the number itself and so always holds: with only "min" 10,
    // the value "12" passes as 12 >= 10 and 12 <= 12. Text that is not a number meets no range.
    const std::optional<double> number = Engine::Numbers::ParseDouble(value);
    return number && *number >= MemberOf(condition, "min", *number) && *number <= MemberOf(condition, "max", *number);
}

bool MeetsAll(const Json& variables, const Json& conditions)
{
    // An ad without "when" has null here, which has no items, so it suits everyone.
    for (const auto& [name, condition] : conditions.items()) {
        if (!Meets(VariableOf(variables, name), condition)) {
            return false;
        }
    }
    return true;
}

void FillInAddresses(Json& value, const std::string& host, const std::string& language)
{
    if (value.is_string()) {
        // A picture's address names no language: the game keeps some for days, and the player may have changed it.
        std::string text = Text::Replace(value.get<std::string>(), "{pictures}", "{host}/ads/pictures");
        text = Text::Replace(text, "{language}", language);
        // This has to come last, because {pictures} has been replaced by a text that contains
        // {host}.
        value = Text::Replace(text, "{host}", host);
    } else if (value.is_structured()) {
        // Members are taken by reference, so the payload is changed in place at every depth.
        for (Json& member : value) {
            FillInAddresses(member, host, language);
        }
    }
}

} // namespace

AdService::AdService(const std::string& dataDirectory)
    : publishedDirectory(Files::Combine(dataDirectory, "ads")),
      database(Files::Combine(dataDirectory, "ads.db"), AD_SCHEMA), painter(OwnDirectory(), AssetsDirectory())
{
}

void AdService::AddRoutes(Routes& routes)
{
    routes.Post("/3/tzv-vales/android/*/*", [this](const Request& request) { return Choose(request); });
    routes.Post("/ads/track/*", [this](const Request& request) { return Track(request); });
    routes.Get("/ads/pictures/*", [this](const Request& request) { return Picture(request); });
}

void AdService::Publish(const std::string& name, std::string_view contents) const
{
    Files::Write(Files::Combine(publishedDirectory, name), contents);
}

// Read anew at each call, so a published file counts from the next request. If the chosen file
// does not parse, the catalogue stays empty; the shipped one is used only when no published file
// can be served.
Json AdService::Catalogue() const
{
    Response file = Response::File(publishedDirectory, "ads.json");
    if (file.status != Response::OK) {
        file = Response::File(OwnDirectory(), "ads.json");
    }
    Json catalogue = Json::object();
    Engine::Log::Guard("ads.json", [&] { catalogue = Engine::ParseJson(file.body); });
    return catalogue;
}

Response AdService::Choose(const Request& request)
{
    const auto host = request.headers.find("host");
    Visit visit{
        .host = host == request.headers.end() ? "" : "http://" + host->second,
        .language = request.captures[0],
        .placement = request.captures[1],
        .variables = request.BodyAsJson().at("game_variables"),
    };
    visit.player = VariableOf(visit.variables, "uuid");

    // The game counts only the ads that it draws itself, and the server only those whose view has reached it.
    const Json catalogue = hasAds ? Catalogue() : Json::object();
    const double pause = MemberOf(catalogue, "minutesBetweenAds", 0.0);
    // A missing or unreadable time counts as no ad yet, which never holds an ad back.
    const double byGame = Engine::Numbers::ParseDouble(VariableOf(visit.variables, "TimeSinceAd")).value_or(NO_AD_YET);
    // Without a recorded view the pause itself stands in, so that the comparison below passes.
    const double byServer = MinutesSince("player = ? AND paced", {visit.player}).value_or(pause);
    // Both counts must allow it. With a pause of 5 minutes, 8 by the game and 2 by the server is
    // too early; -1 by the game and 7 by the server is fine.
    visit.mayInterrupt = (byGame < 0 || byGame >= pause) && byServer >= pause;

    Json ads = Json::array();
    for (const Json& ad : catalogue.value("ads", Json::array())) {
        // A mistake in one must not keep back the others.
        Engine::Log::Guard("ads.json: " + Engine::ToText(ad.is_object() ? ad.value("id", Json()) : ad), [&] {
            if (IsDue(ad, visit)) {
                ads.push_back(Offer(ad, visit));
            }
        });
    }
    return Response::Json({{"ads", ads}});
}

bool AdService::IsDue(const Json& ad, const Visit& visit)
{
    // All these members are read before the first return, so a wrong type in an ad is reported
    // whatever placement was asked for.
    const auto id = MemberOf(ad, "id", std::string());
    const auto conditions = MemberOf(ad, "when", Json());
    const bool isPaced = MemberOf(ad, "paced", false);
    const bool comesOnce = MemberOf(ad, "once", false);
    const double restMinutes = MemberOf(ad, "restMinutes", 0.0);
    const Json& placements = ad.at("placements");
    if (std::find(placements.begin(), placements.end(), visit.placement) == placements.end()) {
        return false;
    }
    // The tests that need no database come first. An ad that is not paced ignores the pause
    // between ads.
    if ((isPaced && !visit.mayInterrupt) || !MeetsAll(visit.variables, conditions)) {
        return false;
    }
    const std::optional<double> sinceView = MinutesSince("player = ? AND ad = ?", {visit.player, id});
    // A one-time ad is over after its first view, unless its reward is still unclaimed. Without a
    // reward it has no token, and so nothing is waiting.
    const bool isOver = comesOnce && !IsRewardWaiting(visit.player, id);
    // An ad that was never viewed is due at once. Otherwise it rests: with "restMinutes" 60, a
    // view 45 minutes ago holds it back and one 61 minutes ago does not.
    return !sinceView || (!isOver && *sinceView >= restMinutes);
}

Json AdService::Offer(const Json& ad, const Visit& visit)
{
    const std::string id = MemberOf(ad, "id", std::string());
    Json payload = MemberOf(ad, "payload", Json::object());
    // Done before the token is made, so that the reward stored with it has its addresses filled in
    // too.
    FillInAddresses(payload, visit.host, visit.language);
    if (payload.contains("reward")) {
        const std::string token = TokenFor(visit.player, id, payload["reward"]);
        payload["claim_token"] = token;
    }
    const auto trackingUrl = [&](std::string_view kind) {
        // "paced" is written as "true" or "false", and Track compares it with exactly "true". The
        // id and the player are escaped because they may contain characters that would end a query
        // value.
        return fmt::format("{}/ads/track/{}?ad={}&player={}&paced={}", visit.host, kind, Text::UrlEscape(id),
                           Text::UrlEscape(visit.player), MemberOf(ad, "paced", false));
    };
    return {
        {"id", id},
        {"provider", MemberOf(ad, "provider", std::string("json"))},
        {"payload", payload},
        {"view_track", trackingUrl("view")},
        {"click_track", trackingUrl("click")},
    };
}

/// A player has one token for each ad, however often it is offered.
std::string AdService::TokenFor(const std::string& player, const std::string& adId, const Json& reward)
{
    // A spent token is returned as well, so an ad that is shown again cannot pay twice. A reward
    // changed later in the catalogue does not reach players who already have their token.
    if (const auto given = database.QueryOne("SELECT token FROM tokens WHERE player = ? AND ad = ?", {player, adId})) {
        return given->Text(0);
    }
    const std::string token = Engine::Crypto::NewGuid();
    database.Execute("INSERT INTO tokens VALUES (?, ?, ?, ?, 0)", {token, player, adId, Engine::ToText(reward)});
    return token;
}

bool AdService::IsRewardWaiting(const std::string& player, const std::string& adId)
{
    return database.QueryOne("SELECT 1 FROM tokens WHERE player = ? AND ad = ? AND NOT spent", {player, adId})
        .has_value();
}

// Returns null for a token that is unknown, already spent or another player's. The reward comes
// from the token's row and not from the current catalogue.
Json AdService::Redeem(const std::string& player, const std::string& token)
{
    const auto row =
        database.QueryOne("SELECT reward FROM tokens WHERE token = ? AND player = ? AND NOT spent", {token, player});
    if (!row) {
        return nullptr;
    }
    database.Execute("UPDATE tokens SET spent = 1 WHERE token = ?", {token});
    return Engine::TryParseJson(row->Text(0)).value_or(Json());
}

// `whichViews` becomes part of the SQL as it stands, so it must be a fixed condition with a
// question mark for each entry of `values`. The result is empty if no view matches.
std::optional<double> AdService::MinutesSince(std::string_view whichViews, const Database::Values& values)
{
    const auto latest = database.QueryOne(
        fmt::format("SELECT time FROM tracking WHERE kind = 'view' AND {} ORDER BY rowid DESC LIMIT 1", whichViews),
        values);
    if (!latest) {
        return std::nullopt;
    }
    // A clock that was set back must not put the next ad off until it has caught up.
    const auto now = static_cast<double>(Engine::Clock::UtcNow().ToUnixSeconds());
    // A view stored 90 seconds ago gives 1.5. If the clock has since gone back two hours, the
    // distance counts as about 120 minutes instead of a negative time.
    return std::abs(now - static_cast<double>(latest->Integer(0))) / SECONDS_PER_MINUTE;
}

Response AdService::Track(const Request& request)
{
    // The values come back from the address that Offer wrote. The kind is the last part of the
    // path, and only "view" has a bearing on when ads are due.
    const std::int64_t isPaced = request.Query("paced") == "true";
    database.Execute("INSERT INTO tracking VALUES (?, ?, ?, ?, ?)",
                     {request.Query("player"), request.Query("ad"), request.captures[0], isPaced,
                      Engine::Clock::UtcNow().ToUnixSeconds()});
    return Response::Text("OK");
}

Response AdService::Picture(const Request& request)
{
    // Older games have saved addresses with a folder for their language.
    const std::string name = Files::FileName(request.captures[0]);
    // A published file wins over a painted poster of the same name.
    if (Response published = Response::File(publishedDirectory, "pictures/" + name); published.status == Response::OK) {
        return published;
    }
    const auto language = request.headers.find("accept-language");
    // Stays null if the painter knows no such picture or fails, which leads to NOT_FOUND below.
    // Otherwise the answer takes a copy of what it points to.
    const std::string* painted = nullptr;
    Engine::Log::Guard("posters.json: " + name, [&] {
        painted = painter.Paint(name, language == request.headers.end() ? "en" : language->second);
        if (!painted) {
            Engine::Log::Warning("An ad names the picture {}, which is neither a poster nor a file", name);
        }
    });
    const char* type = name.ends_with(".jpg") ? "image/jpeg" : "image/png";
    return painted ? Response{.body = *painted, .contentType = type} : Response::Error(Response::NOT_FOUND);
}

} // namespace StandIns
