#pragma once

#include "engine/time/DateTime.h"
#include "profile/files/ObjectFile.h"

namespace Tessarine {

/// Versioned copies of things that can be fetched again, in the folder "Cache". A damaged entry counts as absent.
class PersistantDataCache {
public:
    template <class T>
    void AddObject(const std::string& key, const T& object, int version)
    {
        if (ObjectFile::Write(PathOf(key), object)) {
            WriteMeta(key, version);
        }
    }

    /// Nothing when the entry is of another type.
    template <class T>
    std::optional<T> GetObject(const std::string& key) const
    {
        return ObjectFile::Read<T>(PathOf(key));
    }

    bool ContainsObject(const std::string& key) const { return ObjectFile::IsSound(PathOf(key)); }
    bool ContainsObject(const std::string& key, int version) const
    {
        return ContainsObject(key) && GetObjectVersion(key) == version;
    }

    /// When the entry was added, in UTC.
    std::optional<Engine::DateTime> GetObjectDate(const std::string& key) const;
    std::optional<int> GetObjectVersion(const std::string& key) const;

    void Clear();

private:
    static std::string PathOf(const std::string& key);
    static void WriteMeta(const std::string& key, int version);
};

/// Holds the cache that the whole game shares.
class Cache {
public:
    static PersistantDataCache& Instance();
};

/// Objects by key, each in a file of the player's folder whose name begins with a prefix.
class OrreryFilePersistor {
public:
    explicit OrreryFilePersistor(std::string filePrefix) : prefix(std::move(filePrefix)) {}

    /// A failure is only logged.
    template <class T>
    void Write(const std::string& key, const T& object) const
    {
        ObjectFile::Write(PathOf(key), object);
    }

    bool Has(const std::string& key) const;

    /// Nothing when the file is missing, damaged or of another type.
    template <class T>
    std::optional<T> Read(const std::string& key) const
    {
        return ObjectFile::Read<T>(PathOf(key));
    }

private:
    std::string PathOf(const std::string& key) const;

    std::string prefix;
};

} // namespace Tessarine
