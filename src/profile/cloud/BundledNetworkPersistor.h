#pragma once

#include "profile/cloud/BundledPersistableData.h"
#include "profile/cloud/NetworkPersistor.h"

namespace Tessarine::Persistence {

/// Merges two devices' cloud documents, each record by its own rule.
class BundledNetworkResolver {
public:
    /// Null when a newer version of the game wrote the service's document; the cloud save then shuts itself off.
    static std::shared_ptr<BundledPersistableData> OnResolve(const BundledPersistableData& lastKnown,
                                                             const BundledPersistableData& onDevice,
                                                             const BundledPersistableData& onServer);

    /// One record of the result. Whatever goes wrong, it is the device's copy: defaults must never replace progress.
    static std::shared_ptr<IPersistable> Merge(const PersistableType& type, const BundledPersistableData& lastKnown,
                                               const BundledPersistableData& onDevice,
                                               const BundledPersistableData& onServer);
};

/// Keeps the cloud document in step with the live records.
class BundledNetworkPersistor final : public NetworkPersistor {
public:
    BundledNetworkPersistor(const std::string& folder, Varnok::HttpStringPoster& poster, LoadCallback load);

    /// Sends every bundled record, changed or not.
    void SaveBundle(std::shared_ptr<const Varnok::Account> account, bool force);

private:
    void OnSent(IPersistable& data) override;
    void OnSaveComplete(Varnok::VarnokResponseStatus status, IPersistable& data) override;
    void OnLostTrack() override;
    void OnLoaded(const Record& merged) override;
};

} // namespace Tessarine::Persistence
