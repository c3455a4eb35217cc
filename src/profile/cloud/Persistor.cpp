#include "profile/cloud/Persistor.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/util/Numbers.h"
#include "profile/files/FileTransaction.h"
#include "profile/save/RecordJson.h"

namespace Varnok {

using Engine::Json;
namespace RecordJson = Tessarine::Persistence::RecordJson;
using enum VarnokResponseStatus;

/// The service's answer to a save.
struct PersistorResponse {
    VarnokResponseStatus status = ServerError;
    int cn = 0;
    /// The service's copy, in a conflict.
    Persistor::Record dto;
    int deltaInterval = 0;
};

namespace {

/// Two devices cannot go on overtaking each other; a service that says so is broken.
constexpr int MOST_CONFLICTS_IN_A_ROW = 5;

int IntegerOf(const Json& value)
{
    if (!value.is_number_integer()) {
        throw std::invalid_argument("an integer was expected");
    }
    return Engine::Numbers::Narrow<int>(value.get<std::int64_t>());
}

PersistorResponse Interpret(const Json& answer, const Tessarine::Persistence::PersistableType& type, VarnokLogger& log)
{
    PersistorResponse response;
    const Json error = answer.is_object() ? answer.value("qtlError", Json()) : Json();
    if (error == "noFbAuth") {
        response.status = AuthenticationError;
    } else if (!error.is_null()) {
        log.Error("Varnok: qtlError response from server: " + Engine::ToText(answer));
    } else if (!answer.contains("cn")) {
        log.Error("Varnok response not in success format: " + Engine::ToText(answer));
    } else {
        response.cn = IntegerOf(answer["cn"]);
        response.deltaInterval = IntegerOf(answer.value("deltaInterval", Json(0)));
        response.status = Success;
        if (const Json dto = answer.value("dto", Json()); !dto.is_null()) {
            response.dto = type.create();
            RecordJson::FillFromTree(*response.dto, dto);
            response.status = NeedsResolve;
        }
    }
    return response;
}

PersistorResponse ReadResponse(const std::string& answer, const Tessarine::Persistence::PersistableType& type,
                               VarnokLogger& log)
{
    if (answer.empty()) {
        log.Error("Empty response from Varnok server");
        return {};
    }
    try {
        return Interpret(Engine::ParseJson(answer), type, log);
    } catch (const std::exception& failure) {
        log.Error(std::string("Varnok: error deserializing response ") + failure.what());
        return {};
    }
}

} // namespace

Persistor::Persistor(const Tessarine::Persistence::PersistableType& type, HttpStringPoster& poster,
                     const std::string& folder, std::string serverUri, ResolveCallback resolve, LoadCallback load,
                     VarnokLogger& logger)
    : type(type), stringPoster(poster), log(logger), serverUri(std::move(serverUri)), resolveFunc(std::move(resolve)),
      loadAction(std::move(load)), state(folder, type.name), lastKnownServerState(type.create())
{
    ReadLastSave();
}

void Persistor::ReadLastSave()
{
    if (!state.HasLastSave()) {
        log.Info("Varnok: No last save file found");
        hasLostLastSave = state.ChangeNumber() != 0;
        return;
    }
    try {
        lastKnownServerState = RecordFrom(state.LastSave());
    } catch (const std::exception& failure) {
        log.Error(std::string("Error loading last successful save: ") + failure.what());
        hasLostLastSave = true;
    }
}

void Persistor::save(std::shared_ptr<const Account> account, Record record, Completion completion)
{
    saveInternal({std::move(account), std::move(record), false, std::move(completion)});
}

void Persistor::forceSave(std::shared_ptr<const Account> account, Record record, Completion completion)
{
    saveInternal({std::move(account), std::move(record), true, std::move(completion)});
}

void Persistor::forceResolve()
{
    ++generation;
    state.ForgetChangeNumber();
}

void Persistor::saveInternal(Exchange exchange)
{
    if (!exchange.force && intervalChecker.tooSoon(interval)) {
        exchange.completion(RequestLimitExceeded, exchange.record);
        return;
    }
    std::string request;
    try {
        request = RequestFor(exchange);
    } catch (const std::exception& failure) {
        Engine::Log::Error("Cannot send {} to the cloud: {}", type.name, failure.what());
        exchange.completion(ServerError, exchange.record);
        return;
    }
    stringPoster.UploadString(
        serverUri, request,
        [self = Engine::Handle<Persistor>(this), sentIn = generation, exchange](const std::string& answer) {
            if (self && self->generation == sentIn) {
                self->OnAnswer(exchange, answer);
            }
        });
}

std::string Persistor::RequestFor(Exchange& exchange)
{
    if (exchange.conflicts == 0) {
        exchange.changeNumber = state.ChangeNumber();
    }
    Json request;
    request["dto"] = RecordJson::ToTree(*exchange.record);
    request["account"] = exchange.account->Id();
    request["bucket"] = exchange.record->getServerBucket();
    request["cn"] = exchange.changeNumber;
    request["idtype"] = exchange.account->AccountType();
    request["access"] = nullptr;
    request["execute"] = "save";
    log.Verbose("Sending json to Varnok: " + Engine::ToText(request));

    if (const auto token = exchange.account->Token()) {
        request["access"] = *token;
    }
    exchange.sentJson = Engine::ToText(request["dto"]);
    state.NoteUnanswered(exchange.sentJson);
    return Engine::ToText(request);
}

void Persistor::OnAnswer(const Exchange& exchange, const std::string& answer)
{
    log.Verbose("Varnok: response from server is " + answer);
    const PersistorResponse response = ReadResponse(answer, type, log);
    interval = Engine::TimeSpan::FromSeconds(response.deltaInterval);

    VarnokResponseStatus status = response.status;
    try {
        if (status == Success) {
            Accept(exchange, response);
        } else if (status == NeedsResolve && exchange.conflicts < MOST_CONFLICTS_IN_A_ROW) {
            ResolveConflict(exchange, response);
            return;
        }
    } catch (const std::exception& failure) {
        Engine::Log::Error("Cannot finish the cloud save of {}: {}", type.name, failure.what());
        status = ServerError;
    }
    if (status == NeedsResolve) {
        log.Error("Varnok: the server answers every save with a conflict");
        status = ServerError;
    }
    exchange.completion(status, exchange.record);
}

void Persistor::Accept(const Exchange& exchange, const PersistorResponse& response)
{
    intervalChecker.setLastEventTime();
    lastKnownServerState = RecordFrom(exchange.sentJson);
    state.Agree(response.cn, exchange.sentJson);
}

void Persistor::ResolveConflict(Exchange exchange, const PersistorResponse& response)
{
    const std::string serverJson = RecordJson::ToObjectForm(*response.dto);
    const bool hasGoneBack = response.cn < exchange.changeNumber;
    if (hasGoneBack) {
        ServiceWentBack();
    }
    const Record base = hasGoneBack || state.IsUnanswered(serverJson) ? response.dto : lastKnownServerState;
    exchange.record = resolveFunc(*base, *exchange.record, *response.dto);
    if (!exchange.record) {
        return;
    }
    Adopt(exchange.record, response, serverJson);
    ++exchange.conflicts;
    exchange.changeNumber = response.cn;
    saveInternal(std::move(exchange));
}

/// With the merge alone on disk, the next run would apply the other device's changes again. With the change number
/// alone, it would overwrite them.
void Persistor::Adopt(const Record& merged, const PersistorResponse& response, const std::string& serverJson)
{
    const Tessarine::Persistence::FileTransaction transaction;
    lastKnownServerState = response.dto;
    loadAction(merged);
    state.Agree(response.cn, serverJson);
}

Persistor::Record Persistor::RecordFrom(const std::string& json) const
{
    Record record = type.create();
    RecordJson::FillFromTree(*record, Engine::ParseJson(json));
    return record;
}

} // namespace Varnok
