/*
 * Stands between a record and its Varnok::Persistor, lets one save run at a time and passes the
 * outcome on to the record and the local files. Save raises isSaveInFlight and OnSaveComplete
 * lowers it. A conflict in between arrives in OnMerged, which makes the merged record live while
 * the same save goes on.
 */
#include "profile/cloud/NetworkPersistor.h"

#include "profile/cloud/VarnokStorage.h"
#include "profile/save/LocalStorage.h"

namespace Tessarine::Persistence {

using Varnok::VarnokResponseStatus;

NetworkPersistor::NetworkPersistor(const PersistableType& type, const std::string& folder,
                                   Varnok::HttpStringPoster& poster, LoadCallback load,
                                   Varnok::Persistor::ResolveCallback resolve)
    : loadCallback(std::move(load)), persistor(
                                         type, poster, folder, VarnokStorage::VarnokURL(), std::move(resolve),
                                         [this](const Record& merged) { OnMerged(merged); }, Logger::Instance())
{
    // The handler runs after construction, so the virtual call reaches a subclass's OnLostTrack.
    persistor.LostTrack.Add(&persistor, [this] { OnLostTrack(); });
}

void NetworkPersistor::Save(const Record& data, std::shared_ptr<const Varnok::Account> account, bool force)
{
    // Force skips the test for changes, but not the one for a save under way.
    if (!data || isSaveInFlight || (!force && !data->IsDirty(SaveType::Network))) {
        return;
    }
    // Raised before the persistor is called, because a refused save completes within that call and
    // lowers the flag again.
    isSaveInFlight = true;
    OnSent(*data);
    auto completion = [this](VarnokResponseStatus status, const Record& sent) { OnSaveComplete(status, *sent); };
    if (force) {
        persistor.forceSave(std::move(account), data, completion);
    } else {
        persistor.save(std::move(account), data, completion);
    }
}

void NetworkPersistor::ForceResolve()
{
    // The persistor drops the answer to an abandoned request together with its completion, so
    // nothing else would lower the flag.
    isSaveInFlight = false;
    persistor.forceResolve();
}

void NetworkPersistor::OnSaveComplete(VarnokResponseStatus status, IPersistable& data)
{
    isSaveInFlight = false;
    if (status == VarnokResponseStatus::Success) {
        data.OnTakenByCloud();
    } else if (status == VarnokResponseStatus::AuthenticationError) {
        VarnokStorage::Instance().ShowAuthenticationError();
    }
    // Files that are behind the cloud would otherwise overwrite it in the next run.
    if (LocalStorage::Instance().HasUnwrittenRecords()) {
        persistor.forceResolveInNextRun();
    }
}

void NetworkPersistor::OnMerged(const Record& merged)
{
    // Has to come first: it marks the record dirty or refills it, and OnSent then notes that this
    // state is on its way.
    OnLoaded(merged);
    // It goes out at once.
    OnSent(*merged);
}

void NetworkPersistor::OnLoaded(const Record& merged)
{
    merged->MarkDirty();
    loadCallback(merged->GetType(), merged);
    LocalStorage::Instance().Save(*merged);
}

} // namespace Tessarine::Persistence
