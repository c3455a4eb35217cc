#pragma once

#include "profile/cloud/Persistor.h"

namespace Tessarine::Persistence {

/// Keeps one record in step with the cloud: sends it when it has changed, one request at a time.
class NetworkPersistor {
public:
    using Record = std::shared_ptr<IPersistable>;
    /// Makes a merged record the live one.
    using LoadCallback = std::function<void(const PersistableType& type, const Record& newData)>;

    NetworkPersistor(const PersistableType& type, const std::string& folder, Varnok::HttpStringPoster& poster,
                     LoadCallback load, Varnok::Persistor::ResolveCallback resolve);
    virtual ~NetworkPersistor() = default;

    /// Dropped while another save is under way; the record then stays dirty.
    void Save(const Record& data, std::shared_ptr<const Varnok::Account> account, bool force);
    void SaveImmediately(const Record& data, std::shared_ptr<const Varnok::Account> account)
    {
        Save(data, std::move(account), true);
    }
    /// Abandons a save under way, and makes the next one merge with whatever the cloud holds.
    void ForceResolve();
    bool HasLostLastSave() const { return persistor.HasLostLastSave(); }

protected:
    virtual void OnSent(IPersistable& data) { data.OnSentToCloud(); }
    virtual void OnSaveComplete(Varnok::VarnokResponseStatus status, IPersistable& data);
    virtual void OnLostTrack() {}
    virtual void OnLoaded(const Record& merged);

    LoadCallback loadCallback;

private:
    void OnMerged(const Record& merged);

    Varnok::Persistor persistor;
    bool isSaveInFlight = false;
};

} // namespace Tessarine::Persistence
