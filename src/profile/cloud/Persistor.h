#pragma once

#include "engine/core/Event.h"
#include "engine/util/OrderedMap.h"
#include "profile/cloud/Account.h"
#include "profile/cloud/PersistorState.h"
#include "profile/cloud/VarnokServices.h"
#include "profile/save/IPersistable.h"

namespace Varnok {

struct PersistorResponse;

/// A document that the service holds or has held.
struct ServiceCopy {
    std::shared_ptr<Tessarine::Persistence::IPersistable> record;
    /// By device.
    Engine::OrderedMap<std::string, std::string> lastSaves;
    std::string json;
};

/// Saves one record to its bucket in the cloud.
///
/// A save names the change number that it builds on. When the service has moved on, it answers with its own copy;
/// the two are merged, the result is taken into the game and sent again, all within one exchange.
///
/// What is saved also lists the last save of each device that has gone into it. After a lost answer, the device first
/// repeats that save; then it either is taken or comes back in a copy that names it, however much others have added.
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
    /// Makes the first save of the next run one.
    void forceResolveInNextRun() const { state.ForgetChangeNumberInNextRun(); }

    /// The device has saved before, but no longer knows what.
    bool HasLostLastSave() const { return hasLostLastSave; }

    /// Raised before a merge whose common ancestor is unknown: the service has gone back to an older copy, or names a
    /// save of this device that never reached its disk.
    Engine::Event<> LostTrack;

private:
    struct Exchange {
        std::shared_ptr<const Account> account;
        Record record;
        bool force = false;
        Completion completion;
        int conflicts = 0;
        /// What leaves is not the record, but an earlier save that was not answered.
        bool isRepeat = false;
    };

    void ReadLastSave();
    void saveInternal(Exchange exchange);
    std::string RequestFor(Exchange& exchange);
    std::string Marked(const Record& record) const;
    void OnAnswer(const Exchange& exchange, const std::string& answer);
    void Accept(const Exchange& exchange, const PersistorResponse& response);
    void ResolveConflict(Exchange exchange, const PersistorResponse& response);
    Record CommonAncestor(const PersistorResponse& response);
    bool HasGoneInto(const ServiceCopy& copy, const ServiceCopy& save) const;
    void Adopt(const Record& merged, const PersistorResponse& response);

    const Tessarine::Persistence::PersistableType& type;
    HttpStringPoster& stringPoster;
    VarnokLogger& log;
    std::string serverUri;
    ResolveCallback resolveFunc;
    LoadCallback loadAction;

    PersistorState state;
    ServiceCopy lastKnownServerState;
    bool hasLostLastSave = false;

    Engine::TimeSpan interval = Engine::TimeSpan::FromMinutes(4);
    IntervalChecker intervalChecker;
    /// Answers to requests of an earlier generation are ignored.
    int generation = 0;
};

} // namespace Varnok
