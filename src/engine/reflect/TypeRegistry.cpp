/*
 * Finds record types by name or by type id. The single registry is filled with the engine's types
 * on first use and is never destroyed.
 */
#include "engine/reflect/TypeRegistry.h"

#include "engine/EngineTypes.h"
#include "engine/core/Log.h"

namespace Engine {

TypeRegistry& TypeRegistry::Instance()
{
    static TypeRegistry* registry = [] {
        auto* types = new TypeRegistry;
        // Takes the registry as an argument, since calling Instance from there would re-enter this
        // static's initialization.
        RegisterEngineTypes(*types);
        return types;
    }();
    return *registry;
}

const RecordType* TypeRegistry::Find(const std::string& name) const
{
    const auto found = byName.find(name);
    return found != byName.end() ? found->second : nullptr;
}

const RecordType* TypeRegistry::Find(const std::type_info& id) const
{
    const auto found = byId.find(id);
    return found != byId.end() ? found->second : nullptr;
}

const RecordType& TypeRegistry::Get(const std::string& name) const
{
    const RecordType* type = Find(name);
    if (!type) {
        throw DataError(fmt::format("there is no type \"{}\"", name));
    }
    return *type;
}

void TypeRegistry::Add(const RecordType& type, std::string name)
{
    byId.emplace(type.Id(), &type);
    // The first type keeps a name; a later one is logged and stays reachable by id only.
    const auto entry = byName.emplace(std::move(name), &type).first;
    if (entry->second != &type) {
        Log::Error("Two types are registered as \"{}\"", entry->first);
    }
}

} // namespace Engine
