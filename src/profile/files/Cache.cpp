/*
 * Keeps the facts about each cached object in a small companion file, so that its version and age
 * can be told without reading the object. The object is written first and the companion only if
 * that succeeded, so the facts are not renewed for an object that failed to be stored. The
 * prefixed player files at the end have no companion.
 */
#include "profile/files/Cache.h"

#include "engine/io/Files.h"
#include "engine/time/Clock.h"

namespace Tessarine {

namespace Files = Engine::Files;

namespace {

/// What the cache knows about an entry.
struct CacheMeta {
    static void Describe(Engine::Fields<CacheMeta>& fields)
    {
        fields.Add("key", &CacheMeta::key);
        fields.Add("version", &CacheMeta::version);
        fields.Add("date", &CacheMeta::date);
    }

    std::string key;
    int version = 0;
    Engine::DateTime date;
};

// An object under the key "icon" lies in Cache/icon and its facts in Cache/icon.meta.
constexpr const char* META_SUFFIX = ".meta";

std::string RootPath()
{
    return Files::DataPath("Cache");
}

} // namespace

std::optional<Engine::DateTime> PersistantDataCache::GetObjectDate(const std::string& key) const
{
    const auto meta = ObjectFile::Read<CacheMeta>(PathOf(key) + META_SUFFIX);
    return meta ? std::optional(meta->date.WithKind(Engine::DateTimeKind::Utc)) : std::nullopt;
}

std::optional<int> PersistantDataCache::GetObjectVersion(const std::string& key) const
{
    const auto meta = ObjectFile::Read<CacheMeta>(PathOf(key) + META_SUFFIX);
    // Without readable facts this is nothing, which equals no number, so ContainsObject with a
    // version then answers false.
    return meta ? std::optional(meta->version) : std::nullopt;
}

void PersistantDataCache::Clear()
{
    Files::DeleteDirectory(RootPath());
    Files::CreateDirectories(RootPath());
}

std::string PersistantDataCache::PathOf(const std::string& key)
{
    return Files::Combine(RootPath(), key);
}

void PersistantDataCache::WriteMeta(const std::string& key, int version)
{
    ObjectFile::Write(PathOf(key) + META_SUFFIX, CacheMeta{key, version, Engine::Clock::UtcNow()});
}

PersistantDataCache& Cache::Instance()
{
    static PersistantDataCache cache;
    return cache;
}

bool OrreryFilePersistor::Has(const std::string& key) const
{
    return Files::Exists(PathOf(key));
}

std::string OrreryFilePersistor::PathOf(const std::string& key) const
{
    return Files::DataPath(prefix + key);
}

} // namespace Tessarine
