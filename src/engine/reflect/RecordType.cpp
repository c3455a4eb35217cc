/*
 * Reads, writes, copies and calls objects known only by a void pointer, with the help of a table
 * of fields and methods for each class. A table holds just its own class's members and links to
 * that of the base, so a walk up the chain converts the record with toBase at each step. Read
 * finds a field by name and hands its JSON to the field's own type, by which nested records
 * recurse; Write and Copy pass values on in the same way. Failures travel as `DataError` and
 * gather the path as they rise.
 */
#include "engine/reflect/RecordType.h"

#include <fmt/format.h>

#include <mutex>

#include "engine/core/Json.h"
#include "engine/reflect/TypeRegistry.h"

namespace Engine {
namespace {

// Reading, writing and copying all pass over read-only and transient fields.
bool IsStored(const Field& field)
{
    return field.IsWritable() && !field.IsTransient();
}

// Converts as a cast does: 2.7 gives the int 2, and any number but 0 gives true. Text and an empty
// argument throw; empty does not count as 0.
template <class Number>
Number NumberIn(const Argument& argument)
{
    const auto convert = []<class T>(const T& value) -> Number {
        if constexpr (std::is_arithmetic_v<T>) {
            return static_cast<Number>(value);
        } else {
            throw DataError("the method needs a number or a flag");
        }
    };
    return std::visit(convert, argument);
}

} // namespace

// Like the two below, returns the field itself, so that marks can be chained where it is added.
Field& Field::Tunable()
{
    isTunable = true;
    return *this;
}

Field& Field::Private()
{
    isPrivate = true;
    return *this;
}

Field& Field::Transient()
{
    isTransient = true;
    return *this;
}

RecordType::RecordType(const std::type_info& id, Operations operations)
    : ValueType(Kind::Record, id), operations(operations)
{
    // Fills in the base, fields and methods through this reference, so it has to wait until the
    // members exist.
    operations.describe(*this);
}

ValueRef RecordType::AsBase(void* record) const
{
    return base ? ValueRef{base, toBase(record)} : ValueRef();
}

// Goes one base at a time, because a base part may lie at another address than the whole. Null if
// `target` is not in the chain.
void* RecordType::Upcast(void* record, const RecordType& target) const
{
    if (this == &target) {
        return record;
    }
    return base ? base->Upcast(toBase(record), target) : nullptr;
}

bool RecordType::DerivesFrom(const RecordType& other) const
{
    return this == &other || (base && base->DerivesFrom(other));
}

// Fields of the base come first. Each is paired with the pointer for the class that declared it,
// not with the one passed in.
std::vector<BoundField> RecordType::AllFields(void* record) const
{
    std::vector<BoundField> all = base ? base->AllFields(toBase(record)) : std::vector<BoundField>();
    for (const auto& field : fields) {
        all.push_back({field.get(), record});
    }
    return all;
}

// Looks in the class itself before its base, so a field hides an inherited one of the same name.
// The result is empty if there is none.
BoundField RecordType::FindField(void* record, std::string_view name) const
{
    for (const auto& field : fields) {
        if (field->Name() == name) {
            return {field.get(), record};
        }
    }
    return base ? base->FindField(toBase(record), name) : BoundField();
}

bool RecordType::HasMethod(std::string_view name) const
{
    const auto isNamed = [&](const auto& entry) { return entry.first == name; };
    return std::ranges::any_of(methods, isNamed) || (base && base->HasMethod(name));
}

// False means that no class in the chain has the method. An argument of the wrong kind throws
// instead.
bool RecordType::Call(void* record, std::string_view method, const Argument& argument) const
{
    for (const auto& [name, call] : methods) {
        if (name == method) {
            call(record, argument);
            return true;
        }
    }
    return base && base->Call(toBase(record), method, argument);
}

void* RecordType::Create() const
{
    if (!operations.create) {
        throw DataError(fmt::format("a {} cannot be made from data", Name()));
    }
    return operations.create();
}

std::unique_ptr<Object> RecordType::CreateObject() const
{
    // Create() runs only if the result can be turned into an Object, so nothing is made and then
    // lost. Other records give null.
    return std::unique_ptr<Object>(operations.toObject ? operations.toObject(Create()) : nullptr);
}

void RecordType::Read(void* value, const Json& json, ReadContext& context) const
{
    if (!json.is_object()) {
        if (!operations.readShorthand) {
            throw DataError(fmt::format("expected the fields of a {}", Name()));
        }
        operations.readShorthand(value, json, context);
        return;
    }
    for (const auto& member : json.items()) {
        const std::string& name = member.key();
        const bool isHeader = name == "type" || name == "from" || name == "name";
        // These keys may describe the definition itself, so they are skipped unless the class has
        // such a field. Other unknown keys go on to be rejected. Fields that the JSON leaves out
        // keep their values.
        if (!isHeader || FindField(value, name)) {
            ReadField(value, name, member.value(), context);
        }
    }
}

void RecordType::ReadField(void* record, const std::string& name, const Json& json, ReadContext& context) const
{
    const BoundField field = FindField(record, name);
    try {
        if (!field) {
            throw DataError(fmt::format("{} has no such field", Name()));
        }
        // A field that is known but not stored is ignored without complaint.
        if (IsStored(*field.field)) {
            field.Edit([&](ValueRef value) { value.type->Read(value.data, json, context); });
        }
    } catch (const std::exception& failure) {
        // If Reject() returns rather than throws, Read goes on with the next member.
        context.Reject(name, failure.what());
    }
}

void RecordType::Write(const void* value, Json& json) const
{
    json = Json::object();
    // The cast is only for AllFields(), which takes a mutable record; View() hands the values out
    // for reading.
    for (const BoundField& field : AllFields(const_cast<void*>(value))) {
        if (IsStored(*field.field)) {
            field.View([&](ValueRef member) { member.type->Write(member.data, json[field->Name()]); });
        }
    }
}

void RecordType::Copy(void* target, const void* source, const CloneMap& clones) const
{
    if (base) {
        base->Copy(toBase(target), toBase(const_cast<void*>(source)), clones);
    }
    // One captured reference keeps the visitors small enough not to allocate.
    struct {
        const Field* field;
        void* target;
        const void* from;
        const CloneMap& clones;
    } copy{nullptr, target, nullptr, clones};
    // Runs inside `read`, while the source is still being viewed. A property may show a temporary
    // that is gone once its View() returns, so `from` must not be used later.
    const ValueVisitor write = [&copy](ValueRef to) { to.type->Copy(to.data, copy.from, copy.clones); };
    const ValueVisitor read = [&copy, &write](ValueRef from) {
        copy.from = from.data;
        copy.field->Edit(copy.target, write);
    };
    for (const auto& field : fields) {
        if (IsStored(*field)) {
            copy.field = field.get();
            field->View(source, read);
        }
    }
}

namespace Detail {

// Takes ownership. The lock is needed because tables of different types may be made on several
// threads at once. References stay valid as the list grows, since only the pointers move.
const ValueType& Keep(ValueType* type)
{
    // Never destroyed: objects that die while the program exits still use their tables.
    static auto* types = new std::vector<std::unique_ptr<ValueType>>;
    static std::mutex mutex;
    const std::scoped_lock lock(mutex);
    return *types->emplace_back(type);
}

const RecordType* FindRecordType(const std::type_info& id)
{
    return TypeRegistry::Instance().Find(id);
}

void ThrowDataError(const char* problem)
{
    throw DataError(problem);
}

void Convert(const Argument& argument, bool& result)
{
    result = NumberIn<bool>(argument);
}

void Convert(const Argument& argument, int& result)
{
    result = NumberIn<int>(argument);
}

void Convert(const Argument& argument, float& result)
{
    result = NumberIn<float>(argument);
}

void Convert(const Argument& argument, std::string& result)
{
    if (const auto* text = std::get_if<std::string>(&argument)) {
        // An empty argument leaves `result` as it was. Numbers and flags are refused, not turned
        // into text.
        result = *text;
    } else if (!std::holds_alternative<std::monostate>(argument)) {
        throw DataError("the method needs a text");
    }
}

} // namespace Detail

} // namespace Engine
