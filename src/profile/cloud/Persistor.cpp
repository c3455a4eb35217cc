/*
 * Carries one record to the service and settles conflicts by change number. Each save passes
 * through saveInternal, and OnAnswer leads to Accept, to ResolveConflict, which merges and sends
 * again, or to a completion with an error. The state object keeps the change number, the last
 * agreed document and the unanswered request across runs, so a save whose answer was lost can be
 * followed up. Marks in the document, one for each device's last save, show whose saves have gone
 * into a copy.
 */
#include "profile/cloud/Persistor.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/crypto/Crypto.h"
#include "engine/util/Numbers.h"
#include "profile/files/FileTransaction.h"
#include "profile/save/RecordJson.h"

namespace Varnok {

using Engine::Json;
namespace RecordJson = Tessarine::Persistence::RecordJson;
using enum VarnokResponseStatus;

/// The service's answer to a save.
struct PersistorResponse {
    // Stays a failure unless Interpret finds a better status, so an empty or garbled answer needs
    // no case of its own.
    VarnokResponseStatus status = ServerError;
    int cn = 0;
    /// The service's copy, in a conflict.
    ServiceCopy dto;
    /// The service has surely not taken the save.
    bool isRefusal = false;
    // In seconds, for saves that are not forced; 0 when the answer does not name it.
    int deltaInterval = 0;
};

namespace {

/// Two devices cannot go on overtaking each other; a service that says so is broken.
constexpr int MOST_CONFLICTS_IN_A_ROW = 5;

/// The member of a document that lists the devices' last saves.
constexpr const char* LAST_SAVES = "lastSaves";

int IntegerOf(const Json& value)
{
    // Without this test, a fraction such as 3.7 would be cut to 3 on conversion.
    if (!value.is_number_integer()) {
        throw std::invalid_argument("an integer was expected");
    }
    return Engine::Numbers::Narrow<int>(value.get<std::int64_t>());
}

ServiceCopy ReadCopy(const Json& document, const Tessarine::Persistence::PersistableType& type)
{
    // The text is kept beside the record because Adopt stores it, marks included, as the last
    // agreed document that ReadLastSave reads in the next run.
    ServiceCopy copy{type.create(), {}, Engine::ToText(document)};
    RecordJson::FillFromTree(*copy.record, document);
    if (document.contains(LAST_SAVES)) {
        for (const auto& [device, save] : document[LAST_SAVES].items()) {
            copy.lastSaves[device] = save.get<std::string>();
        }
    }
    return copy;
}

PersistorResponse Interpret(const Json& answer, const Tessarine::Persistence::PersistableType& type, VarnokLogger& log)
{
    PersistorResponse response;
    const Json error = answer.is_object() ? answer.value("qtlError", Json()) : Json();
    // An error named by the service proves that the save was not taken. An empty or unreadable
    // answer proves nothing, so there this stays false and the request is kept for a repeat.
    response.isRefusal = !error.is_null();
    response.deltaInterval = answer.is_object() ? IntegerOf(answer.value("deltaInterval", Json(0))) : 0;
    if (error == "noFbAuth") {
        response.status = AuthenticationError;
    } else if (!error.is_null()) {
        log.Error("Varnok: qtlError response from server: " + Engine::ToText(answer));
    } else if (!answer.contains("cn")) {
        log.Error("Varnok response not in success format: " + Engine::ToText(answer));
    } else {
        response.cn = IntegerOf(answer["cn"]);
        response.status = Success;
        // A change number alone means that the save was taken; with a document beside it, there is
        // a conflict. So {"cn": 8} is Success, as is a null dto, while {"cn": 8, "dto": {...}} is
        // NeedsResolve.
        if (const Json dto = answer.value("dto", Json()); !dto.is_null()) {
            response.dto = ReadCopy(dto, type);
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
      loadAction(std::move(load)), state(folder, type.name), lastKnownServerState{type.create(), {}, {}}
{
    ReadLastSave();
}

void Persistor::ReadLastSave()
{
    if (!state.HasLastSave()) {
        log.Info("Varnok: No last save file found");
        // No last save and change number 0 is a device that has not synced yet. Any other number
        // shows that there was an agreed document and that it is gone.
        hasLostLastSave = state.ChangeNumber() != 0;
    }
    try {
        if (state.HasLastSave()) {
            lastKnownServerState = ReadCopy(Engine::ParseJson(state.LastSave()), type);
        }
        if (!state.Unanswered().empty()) {
            // The result is dropped: this only tests that the text can be read, because
            // RequestFor, Accept and CommonAncestor parse it later.
            ReadCopy(Engine::ParseJson(state.Unanswered()), type);
        }
    } catch (const std::exception& failure) {
        log.Error(std::string("Error loading last successful save: ") + failure.what());
        hasLostLastSave = true;
        // An unreadable request would otherwise be taken up again by each later save and fail each
        // time.
        state.NoteUnanswered("");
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
    // An answer still under way carries the old number and is ignored, and its completion is not
    // called, so the caller has to reset its own state.
    ++generation;
    state.ForgetChangeNumber();
}

void Persistor::saveInternal(Exchange exchange)
{
    // The resend after a merge or a repeat passes here too, so an exchange that is not forced can
    // still end with RequestLimitExceeded.
    if (!exchange.force && intervalChecker.tooSoon(interval)) {
        exchange.completion(RequestLimitExceeded, exchange.record);
        return;
    }
    std::string request;
    try {
        // Comes before the lambda copies the exchange, since it sets isRepeat. A failure has to
        // reach the completion, or NetworkPersistor would go on waiting with its save in flight.
        request = RequestFor(exchange);
    } catch (const std::exception& failure) {
        Engine::Log::Error("Cannot send {} to the cloud: {}", type.name, failure.what());
        exchange.completion(ServerError, exchange.record);
        return;
    }
    stringPoster.UploadString(
        serverUri, request,
        [self = Engine::Handle<Persistor>(this), sentIn = generation, exchange](const std::string& answer) {
            // The first test covers a persistor that has gone since, the second a forceResolve
            // after sending.
            if (self && self->generation == sentIn) {
                self->OnAnswer(exchange, answer);
            }
        });
}

std::string Persistor::RequestFor(Exchange& exchange)
{
    // A request without an answer goes out again unchanged, ahead of newer data: the service may
    // have taken it, and its mark is what can show this. The record of this exchange waits until
    // Accept.
    exchange.isRepeat = !state.Unanswered().empty();
    if (!exchange.isRepeat) {
        // Noted before it is sent, so that a run that ends without an answer leaves the request to
        // the next one.
        state.NoteUnanswered(Marked(exchange.record));
    }
    Json request;
    request["dto"] = Engine::ParseJson(state.Unanswered());
    request["account"] = exchange.account->Id();
    request["bucket"] = exchange.record->getServerBucket();
    request["cn"] = state.ChangeNumber();
    request["idtype"] = exchange.account->AccountType();
    request["access"] = nullptr;
    request["execute"] = "save";
    log.Verbose("Sending json to Varnok: " + Engine::ToText(request));

    // Filled in after the request has been logged, which keeps the token out of that log line.
    if (const auto token = exchange.account->Token()) {
        request["access"] = *token;
    }
    return Engine::ToText(request);
}

std::string Persistor::Marked(const Record& record) const
{
    Json document = RecordJson::ToTree(*record);
    for (const auto& [device, save] : lastKnownServerState.lastSaves) {
        document[LAST_SAVES][device] = save;
    }
    // Comes after the loop, so it replaces this device's earlier mark and leaves the others. With
    // {A: 1, B: 2} known, device A sends {A: new id, B: 2}.
    document[LAST_SAVES][state.Device()] = Engine::Crypto::NewGuid();
    return Engine::ToText(document);
}

void Persistor::OnAnswer(const Exchange& exchange, const std::string& answer)
{
    log.Verbose("Varnok: response from server is " + answer);
    const PersistorResponse response = ReadResponse(answer, type, log);
    interval = Engine::TimeSpan::FromSeconds(response.deltaInterval);
    // The refusal of a first sending settles that it was not taken. The refusal of a repeat says
    // nothing about the first sending, which may have arrived, so the request is kept.
    if (response.isRefusal && !exchange.isRepeat) {
        state.NoteUnanswered("");
    }

    VarnokResponseStatus status = response.status;
    try {
        if (status == Success) {
            Accept(exchange, response);
            return;
        }
        // Each merge made for this exchange adds one to conflicts; at five, the next conflict ends
        // as a ServerError instead of another round.
        if (status == NeedsResolve && exchange.conflicts < MOST_CONFLICTS_IN_A_ROW) {
            ResolveConflict(exchange, response);
            return;
        }
    } catch (const std::exception& failure) {
        Engine::Log::Error("Cannot finish the cloud save of {}: {}", type.name, failure.what());
        // Reached when the outcome could not be noted or merged on the device, even if the service
        // took the save.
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
    // The service has taken the text of the request, not necessarily what exchange.record holds
    // now: in a repeat that record is newer, so the agreed copy is read from the request.
    lastKnownServerState = ReadCopy(Engine::ParseJson(state.Unanswered()), type);
    state.OnTaken(response.cn);
    // Only the old request has been taken so far, so the record of this exchange still has to go
    // out.
    if (exchange.isRepeat) {
        saveInternal(exchange);
        return;
    }
    // Starts the pause after the repeat's branch; before it, the pause could hold back the
    // exchange's own record.
    intervalChecker.setLastEventTime();
    exchange.completion(Success, exchange.record);
}

void Persistor::ResolveConflict(Exchange exchange, const PersistorResponse& response)
{
    // Comes before the merge because it may raise LostTrack, whose handler can change how the
    // inventory is merged.
    const Record ancestor = CommonAncestor(response);
    exchange.record = resolveFunc(*ancestor, *exchange.record, *response.dto.record);
    // No completion is called here, so in NetworkPersistor the save stays in flight and later ones
    // are dropped until ForceResolve.
    if (!exchange.record) {
        return;
    }
    // Precedes the resend, which needs the service's change number and marks; with the old number
    // it would run into the same conflict.
    Adopt(exchange.record, response);
    ++exchange.conflicts;
    saveInternal(std::move(exchange));
}

Persistor::Record Persistor::CommonAncestor(const PersistorResponse& response)
{
    const ServiceCopy unanswered = ReadCopy(Engine::ParseJson(state.Unanswered()), type);
    // The unanswered save did arrive, so the merge starts from it; otherwise this device's changes
    // would count twice. Say 10 coins were agreed, the save had 15 and another device made them
    // 18. Measured from 10, the device's 5 would be added again, giving 23; measured from 15 it
    // has changed nothing, and 18 stays.
    if (HasGoneInto(response.dto, unanswered)) {
        return unanswered.record;
    }
    const std::string& device = state.Device();
    const std::string ourLastSave = response.dto.lastSaves.ValueOr(device);
    // An answer of 9 where the device knows 12 means that the service holds an earlier state. Its
    // copy then serves as its own ancestor, so it shows no changes and the differences count as
    // the device's.
    const bool hasGoneBack = response.cn < state.ChangeNumber();
    // A device with an earlier version of the game leaves the list out.
    if (hasGoneBack || (!ourLastSave.empty() && ourLastSave != lastKnownServerState.lastSaves.ValueOr(device))) {
        // The service's copy has a save under this device's name that is not the last one known
        // here, so the device cannot tell what it has changed since.
        LostTrack();
    }
    return hasGoneBack ? response.dto.record : lastKnownServerState.record;
}

/// Goes by this device's mark. If it has lost the name under which it sent the save, by the mark that this has added.
bool Persistor::HasGoneInto(const ServiceCopy& copy, const ServiceCopy& save) const
{
    if (const std::string* ours = save.lastSaves.TryGet(state.Device())) {
        return *ours == copy.lastSaves.ValueOr(state.Device());
    }
    // A request differs from the last agreed marks by the one that Marked added. With {A: 1, B: 2}
    // known and {A: 1, B: 3} sent, finding B: 3 in the service's copy proves the arrival; A: 1
    // proves nothing.
    return std::ranges::any_of(save.lastSaves, [&](const auto& mark) {
        const auto& [device, id] = mark;
        return id != lastKnownServerState.lastSaves.ValueOr(device) && id == copy.lastSaves.ValueOr(device);
    });
}

/// With the merge alone on disk, the next run would apply the other device's changes again. With the change number
/// alone, it would overwrite them.
void Persistor::Adopt(const Record& merged, const PersistorResponse& response)
{
    // Spans both the writing of the merged records in loadAction and the new change number in
    // Agree.
    const Tessarine::Persistence::FileTransaction transaction;
    // The service's copy and not the merge, which the service has yet to take. If the resend
    // fails, the next merge still sees the device's part as its own changes.
    lastKnownServerState = response.dto;
    loadAction(merged);
    state.Agree(response.cn, response.dto.json);
}

} // namespace Varnok
