#include "standins/sdk/runtime/Runtime.h"

#include <fmt/format.h>

using namespace StandIns::Corvel;

namespace {

enum class MergePolicy : int32_t { Overwrite, SourceFirst, TargetFirst };

/// Names one key-value store. All of them share a file, which every change rewrites.
struct Shelf {
    std::string identifier;
    int32_t storage = 0;

    std::string Key() const { return fmt::format("{}/{}", storage, identifier); }

    Json Read() const
    {
        const Json values = Sdk()->host.Load("persistence")[Key()];
        return values.is_object() ? values : Json::object();
    }

    void Write(const Json& values) const
    {
        const Sdk sdk;
        Json all = sdk->host.Load("persistence");
        all[Key()] = values;
        sdk->host.Save("persistence", all);
    }

    void Add(const Json& entries) const
    {
        const Sdk lock;
        Json values = Read();
        values.update(entries);
        Write(values);
    }
};

constexpr auto ShelfAt = Reference::Get<Shelf>;

} // namespace

extern "C" {

Ref CorvelBridge_PersistenceService_getPersistence(CText identifier, int32_t storage)
{
    return Reference::ToCopy(Shelf{In(identifier), storage});
}

Ref CorvelBridge_PersistenceService_getAppPersistence(int32_t storage)
{
    return Reference::ToCopy(Shelf{"[APPLICATION]", storage});
}

Ref CorvelBridge_PersistenceService_getPersistenceForCorvelComponent(CText component, int32_t storage)
{
    return Reference::ToCopy(Shelf{"[COMPONENT]" + In(component), storage});
}

void CorvelBridge_PersistenceService_migratePersistence(CText sourceId, int32_t storage, CText targetId,
                                                        MergePolicy policy)
{
    const Sdk lock;
    const Shelf source{In(sourceId), storage};
    const Shelf target{In(targetId), storage};
    Json values = policy == MergePolicy::SourceFirst ? target.Read() : source.Read();
    values.update(policy == MergePolicy::TargetFirst ? target.Read() : source.Read());
    source.Write(Json::object());
    target.Write(values);
}

void CorvelBridge_PersistenceService_wipeAllDataAndForceTerminate()
{
    Sdk()->host.WipeAndQuit();
}

void CorvelBridge_PersistenceWrapper_Dispose(Ref shelf)
{
    delete shelf;
}

char* CorvelBridge_Persistence_getIdentifier(Ref shelf)
{
    return Out(ShelfAt(shelf)->identifier);
}

int32_t CorvelBridge_Persistence_getStorage(Ref shelf)
{
    return ShelfAt(shelf)->storage;
}

// The wish for encryption is remembered, but the stand-in encrypts nothing.

int32_t CorvelBridge_Persistence_getEncryption(Ref shelf)
{
    return Sdk()->Recall("encrypted " + ShelfAt(shelf)->Key()) == "yes";
}

void CorvelBridge_Persistence_setEncryption(Ref shelf, int32_t encrypt)
{
    Sdk()->Remember("encrypted " + ShelfAt(shelf)->Key(), encrypt ? "yes" : "");
}

void CorvelBridge_Persistence_setValue(Ref shelf, CText key, CText value)
{
    ShelfAt(shelf)->Add({{In(key), In(value)}});
}

char* CorvelBridge_Persistence_getStringValue(Ref shelf, CText key)
{
    const Json values = ShelfAt(shelf)->Read();
    return values.contains(In(key)) ? Out(TextAt(values, In(key))) : nullptr;
}

void CorvelBridge_Persistence_addEntries(Ref shelf, CorvelBridge_Map entries)
{
    ShelfAt(shelf)->Add(In(entries));
}

void CorvelBridge_Persistence_clean(Ref shelf)
{
    ShelfAt(shelf)->Write(Json::object());
}

void CorvelBridge_Persistence_synchronize(Ref shelf)
{
    ShelfAt(shelf)->Add(Json::object());
}

} // extern "C"
