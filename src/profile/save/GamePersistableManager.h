#pragma once

#include "engine/util/OrderedMap.h"
#include "profile/save/IPersistable.h"

#include <memory>
#include <string>

namespace Tessarine::Persistence {

class ID;

/// A place where records are kept.
class PersistableStorage {
public:
    virtual ~PersistableStorage() = default;

    /// Answers the record to go on with: a stored one, or the one given.
    virtual std::shared_ptr<IPersistable> HandleNewPersistableCreated(std::shared_ptr<IPersistable> newPersistable) = 0;
    /// Also called when the two are equal.
    virtual void HandleChangeID(const std::string& oldID, const std::string& newID) = 0;
    /// A new record passes through the storages from the lowest priority up.
    virtual int GetPriority() const = 0;
};

/// Holds the one record of each saved type, and loads it when it is first asked for.
class GamePersistableManager {
public:
    using Registry = Engine::OrderedMap<const PersistableType*, std::shared_ptr<IPersistable>>;

    static void RegisterStorage(PersistableStorage& storage);
    static void UnregisterStorage(PersistableStorage& storage);

    /// Loads the player id.
    static void Initialize();
    /// Forgets every record, consumer and storage, without saving.
    static void Shutdown();

    /// The cloud save can replace the record. Whoever keeps it passes itself as `consumer`.
    template <class T>
    static std::shared_ptr<T> GetPersistable(const Engine::Handle<IPersistableConsumer>& consumer = {})
    {
        return std::static_pointer_cast<T>(GetPersistable(T::Type(), consumer));
    }
    static std::shared_ptr<IPersistable> GetPersistable(const PersistableType& type,
                                                        const Engine::Handle<IPersistableConsumer>& consumer = {});

    template <class T>
    static void RegisterConsumer(const Engine::Handle<IPersistableConsumer>& consumer)
    {
        RegisterConsumer(T::Type(), consumer);
    }
    static void RegisterConsumer(const PersistableType& type, const Engine::Handle<IPersistableConsumer>& consumer);

    /// Replaces a type's record and tells its consumers.
    static void ChangePersistable(const PersistableType& type, std::shared_ptr<IPersistable> persistable);

    /// In the order in which they were first asked for.
    static const Registry& persistables();

    static ID& PlayerID();
    /// Switches to a social account's id, or back. Ignored before Initialize.
    static void ChangeID(const std::string& newID);
    static void RevertToGUID();
};

} // namespace Tessarine::Persistence
