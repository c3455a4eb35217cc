#pragma once

#include "engine/core/Event.h"
#include "profile/cloud/Account.h"
#include "profile/cloud/PersistorState.h"
#include "profile/cloud/VarnokServices.h"
#include "profile/save/IPersistable.h"

namespace Varnok {

struct PersistorResponse;

/// Saves one record to its bucket in the cloud.
///
/// A save names the change number that it builds on. When the service has moved on, it answers with its own copy;
/// the two are merged, the result is taken into the game and sent again, all within one exchange.
class Persistor : public Engine::Tracked {
public:
    using IPersistable = Tessarine::Persistence::IPersistable;
    using Record = std::shared_ptr<IPersistable>;
    /// Answering null ends the exchange, without a completion.
    using ResolveCallback = std::function<Record(const IPersistable& lastSuccessfulSave, const IPersistable& dataSent,
                                                 const IPersistable& dataOnServer)>;
    using LoadCallback = std::function<void(const Record& merged)>;
    /// Told of the record that was sent last, which after a conflict is the merged one.
    using Completion = std::function<void(VarnokResponseStatus status, const Record& record)>;

    Persistor(const Tessarine::Persistence::PersistableType& type, HttpStringPoster& poster, const std::string& folder,
              std::string serverUri, ResolveCallback resolve, LoadCallback load, VarnokLogger& logger);

    /// Refused while the pause that the service has asked for lasts.
    void save(std::shared_ptr<const Account> account, Record record, Completion completion);
    void forceSave(std::shared_ptr<const Account> account, Record record, Completion completion);

    /// Makes the next save a conflict, if the service holds anything. An exchange under way is abandoned.
    void forceResolve();

    /// The device has saved before, but no longer knows what.
    bool HasLostLastSave() const { return hasLostLastSave; }

    /// Raised before a merge with a copy that is older than the last one this device has seen.
    Engine::Event<> ServiceWentBack;

private:
    struct Exchange {
        std::shared_ptr<const Account> account;
        Record record;
        bool force = false;
        Completion completion;
        int conflicts = 0;
        /// What the request builds on. The file may lag behind it, when a merge could not be written.
        int changeNumber = 0;
        /// The record as it was sent: the live one may have changed by the time the answer arrives.
        std::string sentJson = {};
    };

    void ReadLastSave();
    void saveInternal(Exchange exchange);
    std::string RequestFor(Exchange& exchange);
    void OnAnswer(const Exchange& exchange, const std::string& answer);
    void Accept(const Exchange& exchange, const PersistorResponse& response);
    void ResolveConflict(Exchange exchange, const PersistorResponse& response);
    void Adopt(const Record& merged, const PersistorResponse& response, const std::string& serverJson);
    Record RecordFrom(const std::string& json) const;

    const Tessarine::Persistence::PersistableType& type;
    HttpStringPoster& stringPoster;
    VarnokLogger& log;
    std::string serverUri;
    ResolveCallback resolveFunc;
    LoadCallback loadAction;

    PersistorState state;
    Record lastKnownServerState;
    bool hasLostLastSave = false;

    Engine::TimeSpan interval = Engine::TimeSpan::FromMinutes(4);
    IntervalChecker intervalChecker;
    /// Answers to requests of an earlier generation are ignored.
    int generation = 0;
};

} // namespace Varnok
