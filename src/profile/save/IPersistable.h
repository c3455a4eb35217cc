#pragma once

#include "engine/core/Handle.h"
#include "engine/reflect/Fields.h"

#include <memory>
#include <string>
#include <string_view>

namespace Tessarine::Persistence {

class IPersistable;

/// The storages, as flags.
enum class SaveType { None = 0, Local = 1, Network = 2 };

/// How a record reaches the cloud: not at all, inside the one shared document, or in a bucket of its own.
enum class NetworkSavePolicy { None, Bundled, Independent };

/// One kind of saved record. There is one of these for each kind, `T::Type()`, so they compare by identity.
struct PersistableType {
    bool operator==(const PersistableType& other) const { return this == &other; }

    /// Names the record's files, and its bucket or blob in the cloud.
    std::string_view name;
    std::shared_ptr<IPersistable> (*create)();
};

/// A saved record as the storages see it. Records derive from Persistable or BundledPersistable.
class IPersistable {
public:
    virtual ~IPersistable() = default;

    /// The owner calls this after every change; the storages decide when to write.
    void OnDataChanged() { MarkDirty(); }
    bool IsDirty(SaveType type) const { return (isDirty & Bit(type)) != 0; }
    void MarkDirty()
    {
        isDirty = Bit(SaveType::Local) | Bit(SaveType::Network);
        hasChangedSinceSent = true;
    }
    void MarkNotDirty(SaveType type) { isDirty &= ~Bit(type); }

    /// The cloud takes a while to answer. What changes meanwhile leaves the record dirty, for the next save.
    void OnSentToCloud() { hasChangedSinceSent = false; }
    void OnTakenByCloud()
    {
        if (!hasChangedSinceSent) {
            MarkNotDirty(SaveType::Network);
        }
    }

    /// The format that the data is in: 0 for stored data that names none. Migrating it is up to the owner.
    int GetDataVersion() const { return dataVersion; }
    void SetDataVersion(int value) { dataVersion = value; }
    virtual int GetCurrentDataVersion() const = 0;

    virtual bool IsSecurityEnabled() const { return true; }
    virtual NetworkSavePolicy GetNetworkSavePolicy() const { return NetworkSavePolicy::None; }
    /// Whether the local file has the marked form, rather than the object form.
    virtual bool SupportsOrreryJson() const { return true; }
    /// Whether the record notes what the player has been given. It then waits for the goods: on disk without them, it
    /// would have the next run refuse what was never received.
    virtual bool IsReceipt() const { return false; }
    /// Whether friends may read this record in the shared document.
    virtual bool IsPublicSocialData() const { return false; }
    virtual std::string getServerBucket() const { return std::string(GetType().name); }

    virtual const PersistableType& GetType() const = 0;
    /// The record and its field table, for the two JSON forms.
    virtual Engine::ValueRef Members() = 0;
    /// Settles a cloud conflict by the record's own rule. All three are records of this type.
    virtual std::shared_ptr<IPersistable> Resolve(const IPersistable& lastSuccessfulSave, const IPersistable& dataSent,
                                                  const IPersistable& dataOnServer) const = 0;

    int dataVersion = 0;

private:
    static unsigned Bit(SaveType type) { return static_cast<unsigned>(type); }

    unsigned isDirty = 0;
    bool hasChangedSinceSent = false;
};

/// Whoever keeps a record that the cloud save can replace. It must also derive from Engine::Tracked.
///
///     void Chicken::OnNetworkDataLoaded(const PersistableType&, const std::shared_ptr<IPersistable>& newData)
///     {
///         data = std::static_pointer_cast<ChickenData>(newData);
///     }
class IPersistableConsumer {
public:
    virtual ~IPersistableConsumer() = default;

    virtual void OnNetworkDataLoaded(const PersistableType& type, const std::shared_ptr<IPersistable>& newData) = 0;
};

} // namespace Tessarine::Persistence
