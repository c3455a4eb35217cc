#pragma once

#include "profile/files/FileWrapper.h"
#include "profile/save/IPersistable.h"

namespace Tessarine::Persistence {

/// Reads and writes the local save files: one for each type of record.
class LocalPersistor {
public:
    /// What came of reading a file. The record is null unless it was read.
    struct LoadResult {
        std::shared_ptr<IPersistable> record;
        /// There is a file, but it is empty or damaged.
        bool isUnreadable = false;
    };

    explicit LocalPersistor(std::string folder) : persistentDataPath(std::move(folder)) {}

    std::string StoragePathFor(const PersistableType& type) const;

    /// Throws when the write fails.
    void Save(IPersistable& data) const;
    LoadResult Load(const PersistableType& type) const;

    /// Moves a type's file out of the way of the next save, so that it can still be recovered by hand.
    void KeepAside(const PersistableType& type) const;

private:
    std::string persistentDataPath;
    Varnok::FileWrapper fileWrapper;
};

} // namespace Tessarine::Persistence
