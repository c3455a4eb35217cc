#pragma once

#include <functional>
#include <string>

#include "engine/reflect/Enums.h"
#include "engine/reflect/ReadContext.h"

// What is known at run time about the type of a field. Read and Write speak the JSON of assets; other formats, and
// paths into objects, walk a value by its Kind.
namespace Engine {

class ValueType;

/// A value of any described type. It does not own the value.
struct ValueRef {
    const ValueType* type = nullptr;
    void* data = nullptr;

    explicit operator bool() const { return data != nullptr; }
};

using ValueVisitor = std::function<void(ValueRef)>;

class ValueType {
public:
    enum class Kind {
        Bool,
        Integer,
        Real,
        Text,
        DateTime,
        TimeSpan,
        Enum,      ///< an EnumType; reads a name or a number, writes the name
        Record,    ///< a RecordType
        List,      ///< a ListType
        Map,       ///< a MapType
        Optional,  ///< an OptionalType: std::optional, unique_ptr or shared_ptr
        Reference, ///< a ReferenceType: a plain pointer or a Handle
        Other,     ///< vectors, colours, raw JSON, and classes with a FromJson of their own
    };

    ValueType(Kind kind, const std::type_info& id) : kind(kind), id(id) {}
    virtual ~ValueType() = default;

    Kind GetKind() const { return kind; }
    const std::type_info& Id() const { return id; }

    /// The C++ name without namespaces.
    std::string Name() const;

    /// Null unless this is that kind of type.
    template <class Kind>
    const Kind* As() const
    {
        return dynamic_cast<const Kind*>(this);
    }

    /// Throws for JSON of the wrong type and for a number that does not fit. Members that a record's JSON lacks keep
    /// their values; lists and maps are replaced.
    virtual void Read(void* value, const Json& json, ReadContext& context) const = 0;
    virtual void Write(const void* value, Json& json) const = 0;

    /// Copies what the field tables list. Handles into the cloned tree follow it; assets and shared_ptrs are shared.
    virtual void Copy(void* target, const void* source, const CloneMap& clones) const = 0;

private:
    Kind kind;
    const std::type_info& id;
};

class EnumType : public ValueType {
public:
    explicit EnumType(const std::type_info& id) : ValueType(Kind::Enum, id) {}

    virtual const EnumTable& Table() const = 0;
    virtual long long Get(const void* value) const = 0;
    virtual void Set(void* value, long long number) const = 0;

    void Read(void* value, const Json& json, ReadContext& context) const override;
    void Write(const void* value, Json& json) const override;
    void Copy(void* target, const void* source, const CloneMap& clones) const override;
};

/// A vector, an array or a set.
class ListType : public ValueType {
public:
    explicit ListType(const std::type_info& id) : ValueType(Kind::List, id) {}

    virtual const ValueType& ElementType() const = 0;
    virtual size_t Size(const void* list) const = 0;

    /// The elements of a set must not be changed through this.
    virtual ValueRef At(const void* list, size_t index) const = 0;

    /// Replaces the elements with `count` new ones, each filled in turn. An array takes at most its own size.
    virtual void Assign(void* list, size_t count, const std::function<void(size_t, ValueRef)>& fill) const = 0;

    void Read(void* value, const Json& json, ReadContext& context) const override;
    void Write(const void* value, Json& json) const override;
    void Copy(void* target, const void* source, const CloneMap& clones) const override;
};

/// In assets, an object whose member names are the keys.
class MapType : public ValueType {
public:
    explicit MapType(const std::type_info& id) : ValueType(Kind::Map, id) {}

    virtual const ValueType& KeyType() const = 0;
    virtual const ValueType& MappedType() const = 0;
    virtual void ForEach(const void* map, const std::function<void(ValueRef key, ValueRef value)>& visit) const = 0;
    virtual void Clear(void* map) const = 0;

    /// Adds an entry and returns its value, or nothing if the key is there already.
    virtual ValueRef Insert(void* map, const ValueVisitor& fillKey) const = 0;

    /// Keys as the names of JSON members.
    static std::string KeyToText(ValueRef key);
    static void KeyFromText(ValueRef key, const std::string& text, ReadContext& context);

    void Read(void* value, const Json& json, ReadContext& context) const override;
    void Write(const void* value, Json& json) const override;
    void Copy(void* target, const void* source, const CloneMap& clones) const override;
};

/// Owns a value or is null. In assets, a pointer to a base class takes the derived class from the member "type".
class OptionalType : public ValueType {
public:
    explicit OptionalType(const std::type_info& id) : ValueType(Kind::Optional, id) {}

    virtual const ValueType& ElementType() const = 0;

    /// The value as its most derived registered type; false when there is none.
    virtual ValueRef Get(const void* optional) const = 0;

    /// Makes a new value: a `derived` if one is given, else of the element type.
    virtual ValueRef Emplace(void* optional, const RecordType* derived = nullptr) const = 0;
    virtual void Reset(void* optional) const = 0;

    void Read(void* value, const Json& json, ReadContext& context) const override;
    void Write(const void* value, Json& json) const override;
    void Copy(void* target, const void* source, const CloneMap& clones) const override;
};

/// Refers to something that it does not own: an asset by pointer, a scene object or component by handle.
class ReferenceType : public ValueType {
public:
    explicit ReferenceType(const std::type_info& id) : ValueType(Kind::Reference, id) {}

    /// The target as its most derived registered type; false when there is none, or it has no field table.
    virtual ValueRef Target(const void* reference) const = 0;

    /// Null for no target, and for one that is not an Object.
    virtual const Object* TargetObject(const void* reference) const = 0;

    /// Writes an asset's name, else null.
    void Write(const void* value, Json& json) const override;

protected:
    static Object* ReadAsset(const Json& json, ReadContext& context, TypeTest accepts, const RecordType* fallback);
    static Object* ReadObject(const Json& json, ReadContext& context, TypeTest accepts);
};

/// The name of a type without its namespaces.
std::string NameOfType(const std::type_info& id);

} // namespace Engine
