#pragma once

#include "sdk/frame/Library.h"

namespace Tessarine {

/// One of the SDK's key-value stores on the device.
class CorvelBridge_Persistence : public Sdk::Owned<"CorvelBridge_PersistenceWrapper_Dispose"> {
public:
    enum class Storage : int32_t { STORAGE_DOCUMENT, STORAGE_CACHE, STORAGE_TEMP };
    enum class RemoteSynchronization : int32_t { REMOTE_LOCAL, REMOTE_ICLOUD, REMOTE_VAULT_SERVICE };
    enum class MergePolicy : int32_t { MERGE_OVERWRITE, MERGE_SOURCE_FIRST, MERGE_TARGET_FIRST };

    using Owned::Owned;

    Text GetIdentifier() const { return Core::Call<"CorvelBridge_Persistence_getIdentifier", Text>(*this); }
    Storage GetStorage() const { return Core::Call<"CorvelBridge_Persistence_getStorage", Storage>(*this); }
    bool GetEncryption() const { return Core::Call<"CorvelBridge_Persistence_getEncryption", bool>(*this); }
    void SetEncryption(bool encryption) const
    {
        Core::Call<"CorvelBridge_Persistence_setEncryption">(*this, encryption);
    }

    void SetValue(const Text& key, const Text& value) const
    {
        Core::Call<"CorvelBridge_Persistence_setValue">(*this, key, value);
    }
    OptionalText GetStringValue(const Text& key) const
    {
        return Core::Call<"CorvelBridge_Persistence_getStringValue", OptionalText>(*this, key);
    }
    void AddEntries(const TextMap& entries) const { Core::Call<"CorvelBridge_Persistence_addEntries">(*this, entries); }
    void Clean() const { Core::Call<"CorvelBridge_Persistence_clean">(*this); }
    void Synchronize() const { Core::Call<"CorvelBridge_Persistence_synchronize">(*this); }
};

/// Opens, merges and wipes the SDK's key-value stores.
class CorvelBridge_PersistenceService : public Sdk::Wrapper<CorvelBridge_PersistenceService> {
public:
    using Store = CorvelBridge_Persistence;

    static Store GetAppPersistence(Store::Storage storage)
    {
        return Core::Call<"CorvelBridge_PersistenceService_getAppPersistence", Store>(storage);
    }
    static Store GetPersistenceForCorvelComponent(const Text& componentId, Store::Storage storage)
    {
        return Core::Call<"CorvelBridge_PersistenceService_getPersistenceForCorvelComponent", Store>(componentId,
                                                                                                     storage);
    }
    Store GetPersistence(const Text& identifier, Store::Storage storage) const
    {
        return Core::Call<"CorvelBridge_PersistenceService_getPersistence", Store>(identifier, storage);
    }
    void MigratePersistence(const Text& sourceId, Store::Storage storage, const Text& targetId,
                            Store::MergePolicy policy) const
    {
        Core::Call<"CorvelBridge_PersistenceService_migratePersistence">(sourceId, storage, targetId, policy);
    }

    /// Erases all that the SDK has stored, and ends the application.
    void WipeAllDataAndForceTerminate() const
    {
        Core::Call<"CorvelBridge_PersistenceService_wipeAllDataAndForceTerminate">();
    }
};

} // namespace Tessarine
