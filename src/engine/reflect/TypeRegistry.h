#pragma once

#include <string>
#include <typeindex>
#include <unordered_map>

#include "engine/reflect/Fields.h"

namespace Engine {

/// The classes that data may name: components, assets, and records that are held through a pointer to their base.
class TypeRegistry {
public:
    /// Holds the engine's own types from the start.
    static TypeRegistry& Instance();

    /// Adds classes under their names without namespaces. Adding a class again does nothing.
    template <class... Types>
    void Add()
    {
        (Add(RecordTypeOf<Types>(), NameOfType(typeid(Types))), ...);
    }

    /// For a class whose own name is taken or unwieldy.
    template <class T>
    void AddAs(std::string name)
    {
        Add(RecordTypeOf<T>(), std::move(name));
    }

    const RecordType* Find(const std::string& name) const;
    const RecordType* Find(const std::type_info& id) const;

    /// Throws a DataError for an unknown name.
    const RecordType& Get(const std::string& name) const;

private:
    void Add(const RecordType& type, std::string name);

    std::unordered_map<std::string, const RecordType*> byName;
    std::unordered_map<std::type_index, const RecordType*> byId;
};

} // namespace Engine
