#pragma once

#include "engine/reflect/TypeOf.h"

namespace Engine {
namespace Detail {

template <class T, class Owner, class Value>
class MemberField : public Field {
public:
    MemberField(std::string_view name, Value Owner::*member) : Field(name, false), member(member) {}
    const ValueType& Type() const override { return TypeOf<std::remove_const_t<Value>>(); }
    bool IsWritable() const override { return !std::is_const_v<Value>; }
    void View(const void* record, const ValueVisitor& visit) const override { visit(In(record)); }
    void Edit(void* record, const ValueVisitor& visit) const override { visit(In(record)); }

private:
    ValueRef In(const void* record) const
    {
        return {&Type(), const_cast<std::remove_const_t<Value>*>(&(Cast<T>(record).*member))};
    }

    Value Owner::*member;
};

template <class T, class Getter, class Setter>
class PropertyField : public Field {
    using Result = std::invoke_result_t<Getter, T&>;
    using Value = std::remove_cvref_t<Result>;

    /// A reference to an interface is shown as a pointer to it.
    static constexpr bool IS_INTERFACE = std::is_polymorphic_v<Value> && !Described<Value>;

public:
    PropertyField(std::string_view name, Getter get, Setter set) : Field(name, true), get(get), set(set) {}
    const ValueType& Type() const override { return TypeOf<std::conditional_t<IS_INTERFACE, Value*, Value>>(); }
    bool IsWritable() const override { return !std::is_null_pointer_v<Setter>; }

    void View(const void* record, const ValueVisitor& visit) const override
    {
        auto&& value = std::invoke(get, Cast<T>(record));
        Value* address = const_cast<Value*>(&value);
        visit({&Type(), IS_INTERFACE ? static_cast<void*>(&address) : address});
    }

    void Edit(void* record, const ValueVisitor& visit) const override
    {
        if constexpr (std::is_null_pointer_v<Setter>) {
            View(record, visit);
        } else {
            Value value = std::invoke(get, Cast<T>(record));
            visit({&Type(), &value});
            std::invoke(set, Cast<T>(record), std::move(value));
        }
    }

private:
    Getter get;
    Setter set;
};

template <class Result, class Owner, class Parameter>
std::remove_cvref_t<Parameter> ParameterOf(Result (Owner::*)(Parameter));

template <class Result, class Owner, class Parameter>
std::remove_cvref_t<Parameter> ParameterOf(Result (Owner::*)(Parameter) const);

template <class T, class Method>
decltype(auto) CallWith(T& object, Method method, [[maybe_unused]] const Argument& argument)
{
    if constexpr (std::is_invocable_v<Method, T&>) {
        return (object.*method)();
    } else {
        using Parameter = decltype(ParameterOf(method));
        using Plain = std::conditional_t<std::is_same_v<Parameter, std::string_view>, std::string, Parameter>;
        std::conditional_t<std::is_enum_v<Plain>, int, Plain> value{};
        Convert(argument, value);
        return (object.*method)(static_cast<Parameter>(value));
    }
}

} // namespace Detail

/// Where a class lists its fields and the methods that data may name, in `static void Describe(Fields<T>& fields)`.
///
/// A field can be a number, bool, std::string, enum class, vector, Color, Rect, DateTime, TimeSpan, Json, a described
/// class, a pointer to an asset, a Handle, or a vector, array, set, map, optional, unique_ptr or shared_ptr of these.
/// A class with `static T FromJson(const Json&, ReadContext&)` reads itself; if it also has a table, that is its
/// shorthand for JSON that is not an object. Include the headers of the fields' classes where Describe is defined.
template <class T>
class Fields {
public:
    explicit Fields(RecordType& type) : type(type) {}

    /// Inherits the table of a base class. A class with no Describe of its own does so by itself.
    template <class Parent>
    void Base()
    {
        type.base = &RecordTypeOf<Parent>();
        type.toBase = [](void* record) -> void* { return static_cast<Parent*>(static_cast<T*>(record)); };
    }

    template <class Owner, class Value>
    Field& Add(std::string_view name, Value Owner::*member)
    {
        return Keep(new Detail::MemberField<T, Owner, Value>(name, member));
    }

    /// The getter and setter are methods, members or lambdas that take the object. Without a setter it is read-only.
    template <class Getter, class Setter = std::nullptr_t>
    Field& Property(std::string_view name, Getter get, Setter set = nullptr)
    {
        return Keep(new Detail::PropertyField<T, Getter, Setter>(name, get, set));
    }

    /// For buttons, animation events and messages. The method takes nothing, or one bool, int, float, enum or text.
    template <class Pointer>
    void Method(std::string_view name, Pointer method)
    {
        type.methods.emplace_back(name, [method](void* record, const Argument& argument) {
            Detail::CallWith(*static_cast<T*>(record), method, argument);
        });
    }

private:
    Field& Keep(Field* field) { return *type.fields.emplace_back(field); }

    RecordType& type;
};

} // namespace Engine
