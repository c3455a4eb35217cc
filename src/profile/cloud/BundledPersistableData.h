#pragma once

#include "profile/save/Persistable.h"
#include "profile/save/PersistableValues.h"

#include <vector>

namespace Tessarine::Persistence {

/// The records that travel together in the cloud document.
class BundledDataTypes {
public:
    static const std::vector<const PersistableType*>& All();
    /// Loads every one of them.
    static void CreateBundledNetworkPersistables();
};

/// The cloud document: each bundled record as a JSON text, under its type's name.
class BundledPersistableData : public Persistable<BundledPersistableData> {
public:
    static constexpr std::string_view TypeName = "BundledPersistableData";
    static constexpr int CURRENT_DATA_VERSION = 1;

    static void Describe(Engine::Fields<BundledPersistableData>& fields);

    /// Two merge rules for a record's GetBundledResolveCallback: `return ClientAuthoritativeResolve<MyData>;`
    template <class T>
    static T ServerAuthoritativeResolve(const T&, const T&, const T& dataOnServer)
    {
        return dataOnServer;
    }
    template <class T>
    static T ClientAuthoritativeResolve(const T&, const T& dataSent, const T&)
    {
        return dataSent;
    }

    /// A document of the live records as they are now.
    static std::shared_ptr<BundledPersistableData> OfLiveRecords();

    BundledPersistableData();

    NetworkSavePolicy GetNetworkSavePolicy() const override { return NetworkSavePolicy::Independent; }
    bool SupportsOrreryJson() const override { return false; }
    std::string getServerBucket() const override { return "defaultBucket"; }

    void MigrateToCurrentVersion() { dataVersion = dataVersion == 0 ? CURRENT_DATA_VERSION : dataVersion; }

    void WriteData(IPersistable& record);
    /// Null when the document has no blob of that type, or one that cannot be read.
    std::shared_ptr<IPersistable> ReadData(const PersistableType& type) const;

    /// The document's T; a new T when it has none that can be read.
    template <class T>
    std::shared_ptr<T> ApplyDataToObject() const
    {
        return std::static_pointer_cast<T>(ApplyDataToObject(T::Type()));
    }
    std::shared_ptr<IPersistable> ApplyDataToObject(const PersistableType& type) const;

    std::string appVersion;
    /// What friends may read.
    PersistableStringDictionary dataBlobs;
    PersistableStringDictionary privateData;
};

} // namespace Tessarine::Persistence
