/*
 * Reads, writes and copies values as JSON through the abstract operations of each kind: lists use
 * Assign and At, maps Insert and ForEach, optionals Emplace and Get. Containers call the same
 * method on their elements' types, so nested data is handled by recursion, with the ReadContext
 * and CloneMap handed down. The context resolves names of assets, objects and tables. Errors found
 * here are thrown as DataError, and each container level adds its index or key in front.
 */
#include "engine/reflect/ValueType.h"

#include <fmt/format.h>

#include <cstdlib>
#include <cxxabi.h>

#include "engine/assets/Asset.h"
#include "engine/core/Json.h"
#include "engine/reflect/TypeRegistry.h"

namespace Engine {
namespace {

bool NamesTable(const Json& json)
{
    return json.is_string() && json.get_ref<const std::string&>().starts_with('*');
}

/// Replaces each "*Table" in a list of references by the names of that table's rows.
Json SpliceTables(const Json& list, ReadContext& context)
{
    // Other items keep their order: if table T has the rows x and y, the list a, *T, b becomes a,
    // x, y, b.
    Json spliced = Json::array();
    for (const Json& item : list) {
        if (!NamesTable(item)) {
            spliced.push_back(item);
            continue;
        }
        for (std::string& name : context.TableRows(item.get<std::string>().substr(1))) {
            spliced.push_back(std::move(name));
        }
    }
    return spliced;
}

void ReadElement(ValueRef element, const Json& json, ReadContext& context, const std::string& label)
{
    // Nested failures build up a path. A bad third item in a list under the key "waves" reads
    // "[waves]: [2]: expected a list". Catching std::exception gives errors of the JSON library
    // the same form.
    try {
        element.type->Read(element.data, json, context);
    } catch (const std::exception& failure) {
        throw DataError(fmt::format("[{}]: {}", label, failure.what()));
    }
}

} // namespace

std::string NameOfType(const std::type_info& id)
{
    // The demangled text is allocated with malloc, so free must release it. On failure it is null
    // and the raw name is used.
    const std::unique_ptr<char, void (*)(void*)> full(abi::__cxa_demangle(id.name(), nullptr, nullptr, nullptr), free);
    const std::string_view name = full ? full.get() : id.name();
    // Searching backwards from the first '<' skips colons inside template arguments:
    // "Engine::Box<Engine::Rect>" gives "Box<Engine::Rect>". Without a colon, npos + 1 wraps to 0
    // and the whole name stays.
    return std::string(name.substr(name.rfind(':', name.find('<')) + 1));
}

std::string ValueType::Name() const
{
    return NameOfType(id);
}

void EnumType::Read(void* value, const Json& json, ReadContext&) const
{
    // An integer is taken without a look at the table, which lets Read accept the numbers that
    // Write stores for values without a usable name.
    if (json.is_number_integer()) {
        Set(value, json.get<long long>());
        return;
    }
    const std::optional<int> number = json.is_string() ? Table().ValueOf(json.get<std::string>()) : std::nullopt;
    if (!number) {
        throw DataError(fmt::format("{} is not a {}", ToText(json), Name()));
    }
    Set(value, *number);
}

void EnumType::Write(const void* value, Json& json) const
{
    const std::string name = Table().NameOf(Get(value));
    // The name is stored only if the table can turn it back into a value; otherwise the number is.
    json = Table().ValueOf(name) ? Json(name) : Json(Get(value));
}

void EnumType::Copy(void* target, const void* source, const CloneMap&) const
{
    Set(target, Get(source));
}

void ListType::Read(void* value, const Json& json, ReadContext& context) const
{
    if (!json.is_array()) {
        throw DataError("expected a list");
    }
    // A record can have a name as its shorthand.
    const bool takesNames = ElementType().GetKind() == Kind::Reference || ElementType().GetKind() == Kind::Record;
    // Only lists of references or records expand tables, so a list of strings keeps a text that
    // starts with '*'.
    const bool hasTables = takesNames && std::ranges::any_of(json, NamesTable);
    const Json spliced = hasTables ? SpliceTables(json, context) : Json();
    const Json& items = hasTables ? spliced : json;
    Assign(value, items.size(),
           [&](size_t index, ValueRef element) { ReadElement(element, items[index], context, std::to_string(index)); });
}

void ListType::Write(const void* value, Json& json) const
{
    json = Json::array();
    for (size_t index = 0; index < Size(value); ++index) {
        ElementType().Write(At(value, index).data, json.emplace_back());
    }
}

void ListType::Copy(void* target, const void* source, const CloneMap& clones) const
{
    Assign(target, Size(source),
           [&](size_t index, ValueRef element) { element.type->Copy(element.data, At(source, index).data, clones); });
}

std::string MapType::KeyToText(ValueRef key)
{
    // JSON member names must be text, so a key that is not written as a string, such as a number,
    // is converted with ToText.
    Json json;
    key.type->Write(key.data, json);
    return json.is_string() ? json.get<std::string>() : ToText(json);
}

void MapType::KeyFromText(ValueRef key, const std::string& text, ReadContext& context)
{
    const Kind kind = key.type->GetKind();
    // Text and names stay as they are, so that a string key "12" does not turn into a number. For
    // other kinds the text is parsed first: "12" becomes the number 12, while an enum's name that
    // is not valid JSON is passed on as a string.
    const bool isLiteral = kind != Kind::Text && kind != Kind::Reference;
    const std::optional<Json> literal = isLiteral ? TryParseJson(text) : std::nullopt;
    key.type->Read(key.data, literal ? *literal : Json(text), context);
}

void MapType::Read(void* value, const Json& json, ReadContext& context) const
{
    if (!json.is_object()) {
        throw DataError("expected an object");
    }
    // Unlike a list, a map is filled in place, so an error leaves it with the entries read so far.
    Clear(value);
    for (const auto& member : json.items()) {
        const ValueRef mapped = Insert(value, [&](ValueRef key) { KeyFromText(key, member.key(), context); });
        // Different texts can give the same key, such as an enum's name and its number.
        if (!mapped) {
            throw DataError(fmt::format("has the key \"{}\" twice", member.key()));
        }
        ReadElement(mapped, member.value(), context, member.key());
    }
}

void MapType::Write(const void* value, Json& json) const
{
    json = Json::object();
    ForEach(value, [&](ValueRef key, ValueRef mapped) { mapped.type->Write(mapped.data, json[KeyToText(key)]); });
}

void MapType::Copy(void* target, const void* source, const CloneMap& clones) const
{
    // Clearing comes first, so `target` and `source` must be different maps.
    Clear(target);
    ForEach(source, [&](ValueRef key, ValueRef mapped) {
        // Keys are copied with the clone map too, so a Handle used as a key follows its clone.
        const ValueRef copy = Insert(target, [&](ValueRef newKey) { key.type->Copy(newKey.data, key.data, clones); });
        mapped.type->Copy(copy.data, mapped.data, clones);
    });
}

void OptionalType::Read(void* value, const Json& json, ReadContext& context) const
{
    if (json.is_null()) {
        Reset(value);
        return;
    }
    const RecordType* base = ElementType().As<RecordType>();
    const bool hasType = base && json.contains("type") && json["type"].is_string();
    const RecordType* named = hasType ? TypeRegistry::Instance().Find(json["type"].get<std::string>()) : nullptr;
    // A type that is unknown or does not derive from the base is not passed on, and Emplace makes
    // the declared element type.
    const ValueRef element = Emplace(value, named && named->DerivesFrom(*base) ? named : nullptr);
    // Detects that the named class was not made: it is unknown, unrelated, or the holder is a
    // std::optional, which cannot hold a derived class. If the base has a field called "type", the
    // member is ordinary data and no error.
    if (hasType && element.type != named && !base->FindField(element.data, "type")) {
        throw DataError(fmt::format("{} is not a kind of {}", ToText(json["type"]), base->Name()));
    }
    element.type->Read(element.data, json, context);
}

void OptionalType::Write(const void* value, Json& json) const
{
    json = nullptr;
    if (const ValueRef element = Get(value)) {
        element.type->Write(element.data, json);
        // The class is stored only when it differs from the declared one; Read needs it to make
        // the same class again.
        if (element.type != &ElementType()) {
            json["type"] = element.type->Name();
        }
    }
}

void OptionalType::Copy(void* target, const void* source, const CloneMap& clones) const
{
    const ValueRef element = Get(source);
    if (element) {
        // Emplace receives the source's actual class, so a derived object is not cut down to its
        // base. For an element that is no record this is null.
        element.type->Copy(Emplace(target, element.type->As<RecordType>()).data, element.data, clones);
    } else {
        Reset(target);
    }
}

void ReferenceType::Write(const void* value, Json& json) const
{
    // Only assets are saved by name; a reference to any other object is written as null.
    const auto* asset = dynamic_cast<const Asset*>(TargetObject(value));
    json = asset ? Json(asset->Name()) : Json();
}

Object* ReferenceType::ReadAsset(const Json& json, ReadContext& context, TypeTest accepts, const RecordType* fallback)
{
    if (json.is_null()) {
        return nullptr;
    }
    if (json.is_string()) {
        return &context.FindAsset(json.get_ref<const std::string&>(), accepts);
    }
    if (!json.is_object()) {
        throw DataError("expected an asset's name or definition");
    }
    Object& asset = context.MakeAsset(json, fallback);
    // A definition can name its own class, so the result is tested after it is made. For a name,
    // FindAsset receives the test instead.
    if (!accepts(asset)) {
        throw DataError(fmt::format("cannot be a {}", NameOfType(typeid(asset))));
    }
    return &asset;
}

Object* ReferenceType::ReadObject(const Json& json, ReadContext& context, TypeTest accepts)
{
    if (!json.is_null() && !json.is_string()) {
        throw DataError("expected the name of an object");
    }
    return json.is_null() ? nullptr : &context.FindObject(json.get_ref<const std::string&>(), accepts);
}

} // namespace Engine
