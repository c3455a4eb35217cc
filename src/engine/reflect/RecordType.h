#pragma once

#include <deque>
#include <memory>
#include <variant>

#include "engine/reflect/ValueType.h"

namespace Engine {

/// What a call by name passes to its method.
using Argument = std::variant<std::monostate, bool, int, float, std::string>;

/// One entry of a field table: a data member, or a property that is reached through methods.
class Field {
public:
    Field(std::string_view name, bool isProperty) : name(name), isProperty(isProperty) {}
    virtual ~Field() = default;

    /// Lets text from a server or a link reach this field.
    Field& Tunable();

    /// Marks a member that saves treat as private: only the marked form holds it.
    Field& Private();

    /// Marks a member that is never saved, read from assets or cloned; it is listed for paths and animation only.
    Field& Transient();

    const std::string& Name() const { return name; }
    bool IsProperty() const { return isProperty; }
    bool IsTunable() const { return isTunable; }
    bool IsPrivate() const { return isPrivate; }
    bool IsTransient() const { return isTransient; }

    virtual const ValueType& Type() const = 0;
    virtual bool IsWritable() const = 0;

    /// Shows the value. That of a property may be a temporary.
    virtual void View(const void* record, const ValueVisitor& visit) const = 0;

    /// Lets the visitor change the value; a property is set afterwards.
    virtual void Edit(void* record, const ValueVisitor& visit) const = 0;

private:
    std::string name;
    bool isProperty;
    bool isTunable = false;
    bool isPrivate = false;
    bool isTransient = false;
};

/// A field together with the part of an object that declares it.
struct BoundField {
    const Field* field = nullptr;
    void* record = nullptr;

    explicit operator bool() const { return field != nullptr; }
    const Field* operator->() const { return field; }

    void View(const ValueVisitor& visit) const { field->View(record, visit); }
    void Edit(const ValueVisitor& visit) const { field->Edit(record, visit); }
};

/// The field table of a class. `record` is always the address of an object as that class.
class RecordType : public ValueType {
public:
    /// How the class is made and read; entries that do not apply are null.
    struct Operations {
        void* (*create)() = nullptr;
        Object* (*toObject)(void*) = nullptr;
        void (*readShorthand)(void*, const Json&, ReadContext&) = nullptr;
        void (*describe)(RecordType&) = nullptr;
    };
    using Method = std::function<void(void* record, const Argument&)>;

    RecordType(const std::type_info& id, Operations operations);

    /// The fields that the class itself declares, in order.
    const std::vector<std::unique_ptr<Field>>& OwnFields() const { return fields; }

    /// The same object as its described base class; false when there is none.
    ValueRef AsBase(void* record) const;

    /// Null unless `target` is this class or one of its described bases.
    void* Upcast(void* record, const RecordType& target) const;
    bool DerivesFrom(const RecordType& other) const;

    /// Inherited fields first.
    std::vector<BoundField> AllFields(void* record) const;
    BoundField FindField(void* record, std::string_view name) const;

    bool HasMethod(std::string_view name) const;

    /// False when the class has no such method.
    bool Call(void* record, std::string_view method, const Argument& argument) const;

    /// A new object for the caller to own. Throws for a class that cannot be made without arguments.
    void* Create() const;

    /// Null when the class is not an Object.
    std::unique_ptr<Object> CreateObject() const;

    /// Skips the members "type", "from" and "name" where the class has no such field.
    void Read(void* value, const Json& json, ReadContext& context) const override;
    void ReadField(void* record, const std::string& name, const Json& json, ReadContext& context) const;
    void Write(const void* value, Json& json) const override;
    void Copy(void* target, const void* source, const CloneMap& clones) const override;

private:
    template <class T>
    friend class Fields;

    Operations operations;
    std::vector<std::unique_ptr<Field>> fields;
    std::vector<std::pair<std::string, Method>> methods;
    const RecordType* base = nullptr;
    void* (*toBase)(void*) = nullptr;
};

namespace Detail {

/// Keeps a type for the whole run.
const ValueType& Keep(ValueType* type);

/// The table of a registered class; null for any other.
const RecordType* FindRecordType(const std::type_info& id);

void Convert(const Argument& argument, bool& result);
void Convert(const Argument& argument, int& result);
void Convert(const Argument& argument, float& result);
void Convert(const Argument& argument, std::string& result);

} // namespace Detail

} // namespace Engine
