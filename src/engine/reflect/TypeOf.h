/*
 * Chooses, at compile time, the ValueType that describes a C++ type. TypeOf sends basic types to
 * BasicTypeOf, described classes to RecordTypeOf, and the rest to DescriptionOf, whose result
 * stays in a function-local static. The templates in Detail receive untyped addresses, cast them
 * back to the type they were made for, and reach nested values through TypeOf of the element, key
 * or mapped type. RefTo adds the run-time side: it pairs an object's address with the table of its
 * most derived registered class.
 */
#pragma once

#include <array>
#include <memory>
#include <optional>
#include <type_traits>

#include "engine/core/Math.h"
#include "engine/reflect/RecordType.h"

// Finds the ValueType of a C++ type. Only Fields.h needs the details.
namespace Engine {

class Asset;
class DateTime;
class TimeSpan;

template <class T>
class Fields;

template <class T>
const ValueType& TypeOf();

template <class T>
const RecordType& RecordTypeOf();

/// Has a field table, its own or an inherited one.
template <class T>
concept Described = requires
{
    &T::Describe;
};

/// An object as its most derived registered type, or else as a T; false for null and for no field table at all.
template <class T>
ValueRef RefTo(T* object)
{
    using Plain = std::remove_const_t<T>;
    auto* target = const_cast<Plain*>(object);
    if constexpr (std::is_polymorphic_v<T>) {
        // The null test must come first, since typeid of a dereferenced null pointer to a
        // polymorphic class throws.
        if (const RecordType* type = target ? Detail::FindRecordType(typeid(*target)) : nullptr) {
            // The cast to void* gives the start of the most derived object, the address that the
            // table found by typeid expects. With several base classes it can differ from
            // `target`.
            return {type, dynamic_cast<void*>(target)};
        }
    }
    // Such a T has no table to fall back on, so an object of an unregistered class cannot be shown
    // at all.
    if constexpr (std::is_polymorphic_v<T> && !Described<Plain>) {
        return {};
    } else {
        return {&TypeOf<Plain>(), target};
    }
}

namespace Detail {

template <class T, class... Candidates>
concept OneOf = (std::is_same_v<T, Candidates> || ...);

template <class T>
concept Basic = OneOf<T, bool, signed char, unsigned char, short, unsigned short, int, unsigned, long, unsigned long,
                      long long, unsigned long long, float, double, std::string, DateTime, TimeSpan, Vec2, Vec3, Vec4,
                      glm::ivec2, Color, Rect, Json, Argument>;

template <class T>
concept HasFromJson = requires(const Json& json, ReadContext& context)
{
    {
        T::FromJson(json, context)
        } -> std::same_as<T>;
};

template <class T>
const ValueType& BasicTypeOf();

[[noreturn]] void ThrowDataError(const char* problem);

// Drops const so that one helper serves both reading and writing. The address must be that of a T
// exactly: a cast from void* neither checks nor adjusts it.
template <class T>
T& Cast(const void* value)
{
    return *static_cast<T*>(const_cast<void*>(value));
}

// Passes the enum's value as a long long, which lets EnumType read, write and copy it without
// knowing T.
template <class T>
class EnumTypeOf : public EnumType {
public:
    EnumTypeOf() : EnumType(typeid(T)) {}
    const EnumTable& Table() const override { return EnumTableOf<T>(); }
    long long Get(const void* value) const override { return static_cast<long long>(Cast<T>(value)); }
    void Set(void* value, long long number) const override { Cast<T>(value) = static_cast<T>(number); }
};

// Serves classes with FromJson but no Describe; with both, TypeOf picks the field table instead.
template <class T>
class CustomTypeOf : public ValueType {
public:
    CustomTypeOf() : ValueType(Kind::Other, typeid(T)) {}

    void Read(void* value, const Json& json, ReadContext& context) const override
    {
        Cast<T>(value) = T::FromJson(json, context);
    }

    void Write([[maybe_unused]] const void* value, [[maybe_unused]] Json& json) const override
    {
        // Without a ToJson, `json` stays as the caller passed it, which is null for a new list
        // entry.
        if constexpr (requires { Cast<T>(value).ToJson(json); }) {
            Cast<T>(value).ToJson(json);
        }
    }

    void Copy(void* target, const void* source, const CloneMap&) const override { Cast<T>(target) = Cast<T>(source); }
};

template <class T>
class ListTypeOf : public ListType {
    using Element = typename T::value_type;
    static_assert(!std::is_same_v<T, std::vector<bool>>, "its elements have no address: use std::deque<bool>");

public:
    ListTypeOf() : ListType(typeid(T)) {}
    const ValueType& ElementType() const override { return TypeOf<Element>(); }
    size_t Size(const void* list) const override { return Cast<T>(list).size(); }

    ValueRef At(const void* list, size_t index) const override
    {
        // Steps from begin() because sets have no index operator. In a container without random
        // access this takes `index` steps.
        const Element& element = *std::next(Cast<T>(list).begin(), static_cast<std::ptrdiff_t>(index));
        // The elements of a set are const and ordered by value, so they must not be changed
        // through this reference.
        return {&ElementType(), const_cast<Element*>(&element)};
    }

    void Assign(void* list, size_t count, const std::function<void(size_t, ValueRef)>& fill) const override
    {
        // Filling a new container keeps the old list intact when `fill` throws. The braces also
        // give a fixed array default values: two items read into a std::array<float, 3> leave the
        // third at 0.
        T elements{};
        for (size_t index = 0; index < count; ++index) {
            // The element is complete before it is added, because a set places it by its value.
            Element element{};
            fill(index, {&ElementType(), &element});
            Append(elements, index, std::move(element));
        }
        Cast<T>(list) = std::move(elements);
    }

private:
    static void Append(T& list, [[maybe_unused]] size_t index, Element&& element)
    {
        if constexpr (requires { list.push_back(std::move(element)); }) {
            list.push_back(std::move(element));
        } else if constexpr (requires { list.insert(std::move(element)); }) {
            // A std::set ignores an equal element, so 1, 1, 2 ends as two elements.
            list.insert(std::move(element));
        } else if (index < list.size()) {
            // Reached by containers of fixed size. A std::array of 3 takes the indices 0 to 2; a
            // fourth item has index 3, fails the test and throws.
            list[index] = std::move(element);
        } else {
            ThrowDataError("has too many elements");
        }
    }
};

template <class T>
class MapTypeOf : public MapType {
    using Key = typename T::key_type;
    using Mapped = typename T::mapped_type;

public:
    MapTypeOf() : MapType(typeid(T)) {}
    const ValueType& KeyType() const override { return TypeOf<Key>(); }
    const ValueType& MappedType() const override { return TypeOf<Mapped>(); }
    void Clear(void* map) const override { Cast<T>(map).clear(); }

    void ForEach(const void* map, const std::function<void(ValueRef, ValueRef)>& visit) const override
    {
        for (auto& [key, mapped] : Cast<T>(map)) {
            visit({&KeyType(), const_cast<Key*>(&key)}, {&MappedType(), &mapped});
        }
    }

    // Builds the key outside the map, since its value decides its place. A key that is already
    // there gives an empty reference and leaves the map unchanged; otherwise the caller fills the
    // new default value through the returned address.
    ValueRef Insert(void* map, const ValueVisitor& fillKey) const override
    {
        Key key{};
        fillKey({&KeyType(), &key});
        return Cast<T>(map).contains(key) ? ValueRef() : ValueRef{&MappedType(), &Cast<T>(map)[key]};
    }
};

// One class serves std::optional, std::unique_ptr and std::shared_ptr, since all three can be
// tested, dereferenced and reset in the same way.
template <class T, class Element>
class OptionalTypeOf : public OptionalType {
public:
    OptionalTypeOf() : OptionalType(typeid(T)) {}
    const ValueType& ElementType() const override { return TypeOf<Element>(); }
    ValueRef Get(const void* value) const override { return Cast<T>(value) ? RefTo(&*Cast<T>(value)) : ValueRef(); }
    void Reset(void* value) const override { Cast<T>(value).reset(); }

    ValueRef Emplace(void* value, [[maybe_unused]] const RecordType* derived) const override
    {
        if constexpr (std::is_same_v<T, std::optional<Element>>) {
            // An optional stores the element itself, so it cannot hold a derived class and
            // `derived` has no effect.
            Cast<T>(value) = Element{};
        } else if constexpr (Described<Element>) {
            const RecordType& type = derived ? *derived : RecordTypeOf<Element>();
            // Create returns the address as the derived class, and Upcast turns it into the
            // address of its Element part. `derived` must be Element or derive from it, as Upcast
            // gives null for any other class.
            Cast<T>(value).reset(static_cast<Element*>(type.Upcast(type.Create(), RecordTypeOf<Element>())));
        } else {
            Cast<T>(value).reset(new Element());
        }
        // Get goes through RefTo, so the result carries the registered class of the new object.
        // OptionalType::Read compares that type with the one the data named.
        return Get(value);
    }

    void Copy(void* target, const void* source, const CloneMap& clones) const override
    {
        if constexpr (std::is_same_v<T, std::shared_ptr<Element>>) {
            // Copies share one object instead of cloning it.
            Cast<T>(target) = Cast<T>(source);
        } else {
            OptionalType::Copy(target, source, clones);
        }
    }
};

// A plain pointer owns nothing. Its copy keeps pointing at the original target, even when that
// target is being cloned too; a Handle follows the clone.
template <class T>
class PointerTypeOf : public ReferenceType {
public:
    PointerTypeOf() : ReferenceType(typeid(T*)) {}
    ValueRef Target(const void* value) const override { return RefTo(Cast<T*>(value)); }
    void Copy(void* target, const void* source, const CloneMap&) const override { Cast<T*>(target) = Cast<T*>(source); }

    const Object* TargetObject([[maybe_unused]] const void* value) const override
    {
        // dynamic_cast needs a polymorphic source. For other classes the null result makes
        // ReferenceType::Write store null.
        if constexpr (std::is_polymorphic_v<T>) {
            return dynamic_cast<const Object*>(Cast<T*>(value));
        }
        return nullptr;
    }

    void Read([[maybe_unused]] void* value, [[maybe_unused]] const Json& json,
              [[maybe_unused]] ReadContext& context) const override
    {
        if constexpr (Described<T> && std::is_polymorphic_v<T>) {
            // Only a described T has a table to offer for definitions; the branch below passes
            // null instead.
            const RecordType& fallback = RecordTypeOf<std::remove_const_t<T>>();
            Cast<T*>(value) = dynamic_cast<T*>(ReadAsset(json, context, IsA<T>, &fallback));
        } else if constexpr (std::is_polymorphic_v<T>) {
            Cast<T*>(value) = dynamic_cast<T*>(ReadAsset(json, context, IsA<T>, nullptr));
        } else {
            ThrowDataError("is a pointer to something other than an asset");
        }
    }
};

template <class T>
class HandleTypeOf : public ReferenceType {
public:
    HandleTypeOf() : ReferenceType(typeid(Handle<T>)) {}
    ValueRef Target(const void* value) const override { return RefTo(Cast<Handle<T>>(value).Get()); }

    const Object* TargetObject(const void* value) const override
    {
        return dynamic_cast<const Object*>(Cast<Handle<T>>(value).Get());
    }

    void Read(void* value, const Json& json, ReadContext& context) const override
    {
        const bool isAsset = std::is_base_of_v<Asset, T>;
        // An asset may be given by name or by an inline definition, any other object by name
        // alone.
        Object* target = isAsset ? ReadAsset(json, context, IsA<T>, nullptr) : ReadObject(json, context, IsA<T>);
        Cast<Handle<T>>(value) = HandleAs<T>(target);
    }

    void Copy(void* target, const void* source, const CloneMap& clones) const override
    {
        const Handle<T>& original = Cast<Handle<T>>(source);
        // If the target was cloned in the same pass, the new handle follows the clone. When A
        // holds a handle to B and both are cloned, the copy of A refers to the copy of B; a handle
        // to an object outside the clone keeps its target.
        Object* copy = clones.CopyOf(original.Life());
        Cast<Handle<T>>(target) = copy ? HandleAs<T>(copy) : original;
    }
};

/// Picks the class that describes a T.
template <class T>
auto* DescriptionOf(T*)
{
    // The order of the tests matters: FromJson comes before the container tests so that a class
    // can replace their format, and mapped_type comes before value_type because maps have both.
    if constexpr (std::is_enum_v<T>) {
        return new EnumTypeOf<T>;
    } else if constexpr (std::is_pointer_v<T>) {
        return new PointerTypeOf<std::remove_pointer_t<T>>;
    } else if constexpr (HasFromJson<T>) {
        return new CustomTypeOf<T>;
    } else if constexpr (requires { typename T::mapped_type; }) {
        return new MapTypeOf<T>;
    } else {
        static_assert(
            requires { typename T::value_type; }, "a field's class needs Describe or FromJson");
        return new ListTypeOf<T>;
    }
}

// The argument is a null pointer used only to select an overload. For a Handle this one is more
// specialized than the general template, so it wins; the overloads below work alike.
template <class T>
auto* DescriptionOf(Handle<T>*)
{
    return new HandleTypeOf<T>;
}

template <class T>
auto* DescriptionOf(std::optional<T>*)
{
    return new OptionalTypeOf<std::optional<T>, T>;
}

template <class T>
auto* DescriptionOf(std::unique_ptr<T>*)
{
    return new OptionalTypeOf<std::unique_ptr<T>, T>;
}

template <class T>
auto* DescriptionOf(std::shared_ptr<T>*)
{
    return new OptionalTypeOf<std::shared_ptr<T>, T>;
}

// Needs no body, as it is used only inside decltype, to deduce which class declares the Describe
// that T sees.
template <class Describer>
Describer* DescriberOf(void (*)(Fields<Describer>&));

// Collects what a RecordType needs to know about T as plain function pointers. An operation that T
// does not support stays null.
template <class T>
RecordType::Operations OperationsOf()
{
    RecordType::Operations operations;
    if constexpr (std::is_default_constructible_v<T>) {
        operations.create = []() -> void* { return new T(); };
    }
    if constexpr (std::is_base_of_v<Object, T>) {
        // `record` must become a T* first, so that the conversion to Object* can adjust the
        // address.
        operations.toObject = [](void* record) -> Object* { return static_cast<T*>(record); };
    }
    if constexpr (HasFromJson<T>) {
        operations.readShorthand = [](void* record, const Json& json, ReadContext& context) {
            Cast<T>(record) = T::FromJson(json, context);
        };
    }
    operations.describe = [](RecordType& type) {
        using Describer = std::remove_pointer_t<decltype(DescriberOf(&T::Describe))>;
        Fields<T> fields(type);
        // If B inherits Describe from A, the type of &B::Describe names Fields<A>, so Describer is
        // A. B then gets a table with no fields of its own and A as its base, instead of listing
        // A's fields as its own.
        if constexpr (std::is_same_v<Describer, T>) {
            T::Describe(fields);
        } else {
            fields.template Base<Describer>();
        }
    };
    return operations;
}

} // namespace Detail

template <class T>
const RecordType& RecordTypeOf()
{
    // The static makes one table per class, on first use, so tables can be compared by address.
    static const ValueType& type = Detail::Keep(new RecordType(typeid(T), Detail::OperationsOf<T>()));
    return static_cast<const RecordType&>(type);
}

template <class T>
const ValueType& TypeOf()
{
    // Basic types come first because std::string also has a value_type and would otherwise count
    // as a list. Described comes next, so that a class with Describe and FromJson stays a record
    // and uses FromJson as its shorthand.
    if constexpr (Detail::Basic<T>) {
        return Detail::BasicTypeOf<T>();
    } else if constexpr (Described<T>) {
        return RecordTypeOf<T>();
    } else {
        static const ValueType& type = Detail::Keep(Detail::DescriptionOf(static_cast<T*>(nullptr)));
        return type;
    }
}

} // namespace Engine
