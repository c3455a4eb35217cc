/*
 * Asks the service for the records of other accounts and turns its JSON answer into records by
 * account id. The request goes out in load, OnAnswer turns the answer into a status, and
 * ReadAnswer builds the records. The interval is shared between loads: an answer may change its
 * length, and a readable answer starts it anew.
 */
#include "profile/cloud/Loader.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "profile/save/RecordJson.h"

namespace Varnok {

using Engine::Json;

namespace {
constexpr int VERSION = 2;
constexpr const char* DATALIST_JSON_KEY = "data";
constexpr const char* INTERVAL_JSON_KEY = "deltaInterval";
} // namespace

RecordLoader::RecordLoader(const Tessarine::Persistence::PersistableType& type,
                           std::shared_ptr<HttpStringPoster> poster, std::string serverUri, VarnokLogger& logger)
    : type(type), stringPoster(std::move(poster)), serverUri(std::move(serverUri)), log(logger)
{
}

void RecordLoader::load(const std::vector<std::string>& accounts, Callback callback, LoadParameters parameters)
{
    if (intervalChecker.tooSoon(interval)) {
        // Nothing is sent, and the callback runs before load returns.
        callback(VarnokResponseStatus::RequestLimitExceeded, {});
        return;
    }
    const std::string request = Engine::ToText({
        {"execute", "load"},
        {"accounts", accounts},
        {"bucket", type.create()->getServerBucket()},
        {"v", VERSION},
        {"includePrivate", parameters.IncludePrivate},
    });
    log.Verbose("Varnok: load request is " + request);
    // The captured pointer keeps this loader alive until the answer comes. It requires that a
    // shared_ptr owns the object; otherwise shared_from_this throws.
    stringPoster->UploadString(serverUri, request, [self = shared_from_this(), callback](const std::string& answer) {
        self->OnAnswer(answer, callback);
    });
}

void RecordLoader::OnAnswer(const std::string& answer, const Callback& callback)
{
    log.Verbose("Varnok: load response from server is " + answer);
    if (answer.empty()) {
        log.Error("Empty response from Varnok server");
        callback(VarnokResponseStatus::ServerError, {});
        return;
    }
    Records records;
    try {
        records = ReadAnswer(answer);
    } catch (const std::exception& failure) {
        log.Error(std::string("Varnok: error deserializing response ") + failure.what());
        callback(VarnokResponseStatus::ServerError, {});
        return;
    }
    // Failed answers return above, so they do not start the pause.
    intervalChecker.setLastEventTime();
    callback(VarnokResponseStatus::Success, records);
}

RecordLoader::Records RecordLoader::ReadAnswer(const std::string& answer)
{
    const Json tree = Engine::ParseJson(answer);
    Records records;
    for (const Json& element : tree.at(DATALIST_JSON_KEY).get_ref<const Json::array_t&>()) {
        const auto account = element.at("account").get<std::string>();
        // An unreadable document costs only its own account. A missing account id or data list is
        // outside this block and fails the whole load.
        try {
            const auto record = type.create();
            Tessarine::Persistence::RecordJson::FillFromTree(*record, element.at("dto"));
            records[account] = record;
        } catch (const std::exception& failure) {
            Engine::Log::Warning("Another player's cloud document is unreadable: {}", failure.what());
        }
    }
    // An answer of 60 shortens the pause to one minute; without the member the earlier pause
    // stays.
    if (tree.contains(INTERVAL_JSON_KEY)) {
        interval = Engine::TimeSpan::FromSeconds(tree[INTERVAL_JSON_KEY].get<double>());
    }
    return records;
}

} // namespace Varnok
