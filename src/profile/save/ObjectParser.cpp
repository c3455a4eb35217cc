/*
 * Turns reflected objects into JSON and back, in one of two forms. Both directions ask MembersOf
 * which members count, then handle each value by its kind and recurse through records, lists, maps
 * and optionals. The marked form leaves out properties and stores a map as two parallel lists; the
 * other form takes properties, leaves out private fields and stores a map as a JSON object. Data
 * must therefore be read in the form it was written in. Input that does not fit ends in an
 * exception.
 */
#include "profile/save/ObjectParser.h"

#include "engine/core/Json.h"
#include "engine/reflect/RecordType.h"
#include "engine/time/Clock.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace Varnok {

using Engine::BoundField;
using Engine::Json;
using Engine::ValueRef;
using Form = ObjectParser::Form;
using Kind = Engine::ValueType::Kind;

namespace {

// Both names are part of the stored marked form: the writer creates them and the reader looks them
// up, so changing one makes saved maps unreadable.
constexpr const char* KEYS = "DictionaryKeys";
constexpr const char* VALUES = "DictionaryValues";

template <class T>
T& As(ValueRef value)
{
    return *static_cast<T*>(value.data);
}

// The cast is unchecked, so the caller must already know the value's kind.
template <class Type>
const Type& TypeAs(ValueRef value)
{
    return static_cast<const Type&>(*value.type);
}

void Require(bool holds, const char* problem)
{
    if (!holds) {
        throw std::invalid_argument(problem);
    }
}

/// The members that a form holds, in its order.
std::vector<BoundField> MembersOf(ValueRef object, Form form)
{
    std::vector<BoundField> members;
    if (form == Form::Marked) {
        members = TypeAs<Engine::RecordType>(object).AllFields(object.data);
        std::erase_if(members, [](const BoundField& member) { return member->IsTransient() || member->IsProperty(); });
        return members;
    }
    // Climbs from the object's own type to its bases. Each field is bound to the part that
    // declares it, since a base part can have an address of its own.
    for (ValueRef part = object; part; part = TypeAs<Engine::RecordType>(part).AsBase(part.data)) {
        for (const auto& field : TypeAs<Engine::RecordType>(part).OwnFields()) {
            if (!field->IsTransient() && !field->IsPrivate()) {
                members.push_back({field.get(), part.data});
            }
        }
    }
    // Plain fields come before properties, so on reading, the setters run once the fields are
    // filled. Within each group the order stays as it was.
    std::ranges::stable_partition(members, [](const BoundField& member) { return !member->IsProperty(); });
    return members;
}

/// The shortest decimal that reads back as the same number. JSON has no way to write one that is not finite.
double ShortestReal(ValueRef value)
{
    const bool isFloat = value.type->Id() == typeid(float);
    const double number = isFloat ? static_cast<double>(As<float>(value)) : As<double>(value);
    if (!std::isfinite(number)) {
        return 0;
    }
    // Widening a float directly would expose its rounding: 0.1f would be written as
    // 0.10000000149011612. Formatting it as a float gives 0.1, and parsing that text gives the
    // double that prints as 0.1.
    return isFloat ? Engine::Numbers::ParseDouble(fmt::format("{}", As<float>(value))).value_or(number) : number;
}

/// Turns values into JSON.
class Writer {
public:
    explicit Writer(Form form) : form(form) {}

    Json toDictionary(ValueRef object, int depth) const
    {
        Json dictionary = Json::object();
        for (const BoundField& member : MembersOf(object, form)) {
            // A JSON object holds one value per name, so a member that shares its name with a
            // base's would silently replace it.
            Require(!dictionary.contains(member->Name()), "two members have the same name");
            member.View([&](ValueRef value) { dictionary[member->Name()] = serializeValue(value, depth + 1); });
        }
        return dictionary;
    }

private:
    Json serializeValue(ValueRef value, int depth) const
    {
        if (depth > ObjectParser::MaxNestingLevel) {
            throw std::invalid_argument(fmt::format("unable to serialize object: exceeded max nesting level of {}",
                                                    ObjectParser::MaxNestingLevel));
        }
        // An optional passes its content through this method again, so an absent one ends here as
        // null, which deserializeNullable turns back into a reset.
        if (!value) {
            return nullptr;
        }
        switch (value.type->GetKind()) {
        case Kind::Real:
            return ShortestReal(value);
        case Kind::DateTime:
            return UniversalTicks(As<Engine::DateTime>(value));
        case Kind::TimeSpan:
            return As<Engine::TimeSpan>(value).Ticks();
        case Kind::Enum:
            return TypeAs<Engine::EnumType>(value).Get(value.data);
        case Kind::Optional:
            return serializeValue(TypeAs<Engine::OptionalType>(value).Get(value.data), depth);
        case Kind::Record:
            // A nested record uses up two levels: the outermost members are at depth 1, a record
            // among them opens at 2, and its members are at 3. List items and map values add one
            // level, an optional none.
            return toDictionary(value, depth + 1);
        case Kind::List:
            return serializeList(value, depth);
        case Kind::Map:
            return serializeDictionary(value, depth);
        default:
            return serializePrimitive(value);
        }
    }

    static std::int64_t UniversalTicks(Engine::DateTime date)
    {
        // "Never" must read back as "never" in every time zone.
        return date == Engine::DateTime::MinValue() ? 0 : Engine::Clock::ToUtc(date).Ticks();
    }

    static Json serializePrimitive(ValueRef value)
    {
        Require(value.type->GetKind() != Kind::Reference, "a saved object cannot refer to another by pointer");
        Json json;
        value.type->Write(value.data, json);
        return json;
    }

    Json serializeList(ValueRef list, int depth) const
    {
        const auto& type = TypeAs<Engine::ListType>(list);
        Json items = Json::array();
        for (size_t index = 0; index < type.Size(list.data); ++index) {
            items.push_back(serializeValue(type.At(list.data, index), depth + 1));
        }
        return items;
    }

    Json serializeDictionary(ValueRef map, int depth) const
    {
        Json entries = Json::object();
        if (form == Form::Marked) {
            // Made before the loop, so that an empty map still has both lists.
            entries[KEYS] = Json::array();
            entries[VALUES] = Json::array();
        }
        TypeAs<Engine::MapType>(map).ForEach(map.data, [&](ValueRef key, ValueRef value) {
            Require(key.type->GetKind() == Kind::Text, "the keys of a dictionary must be strings");
            if (form == Form::Marked) {
                entries[KEYS].push_back(As<std::string>(key));
                entries[VALUES].push_back(serializeValue(value, depth + 1));
            } else {
                entries[As<std::string>(key)] = serializeValue(value, depth + 1);
            }
        });
        return entries;
    }

    Form form;
};

double NumberFrom(const Json& source)
{
    if (source.is_boolean()) {
        return source.get<bool>() ? 1 : 0;
    }
    if (source.is_string()) {
        const std::optional<double> number = Engine::Numbers::ParseDouble(source.get<std::string>());
        Require(number.has_value(), "a text is not a number");
        return *number;
    }
    return source.get<double>();
}

/// Numbers, booleans and texts convert into each other. The field's own type then checks that the result fits.
Json Converted(const Json& source, Kind kind)
{
    // An integer passes untouched, because a trip through double would lose digits above 2^53:
    // 9007199254740993 would become 9007199254740992. Other input is rounded with ties to even, so
    // 2.5 gives 2 and 3.5 gives 4, and true gives 1.
    if (kind == Kind::Integer && !source.is_number_integer()) {
        return Engine::Numbers::Checked<std::int64_t>(Engine::Numbers::RoundToEven(NumberFrom(source)));
    }
    if (kind == Kind::Real) {
        return NumberFrom(source);
    }
    // Texts must be handled before the numeric rule below, which would refuse the word true as not
    // being a number.
    if (kind == Kind::Bool && source.is_string()) {
        const std::optional<bool> flag = Engine::Text::ParseBool(source.get<std::string>());
        Require(flag.has_value(), "a text is neither true nor false");
        return *flag;
    }
    if (kind == Kind::Bool) {
        return NumberFrom(source) != 0;
    }
    // The number 12 becomes the text 12. Lists and objects fall through unchanged, for the field's
    // own type to judge.
    if (kind == Kind::Text && !source.is_string() && source.is_primitive()) {
        return source.is_null() ? "" : Engine::ToText(source);
    }
    return source;
}

// Dates and time spans get no conversion: a tick count given as a text or a real is refused, not
// rounded.
std::int64_t IntegerFrom(const Json& source)
{
    Require(source.is_number_integer(), "an integer was expected");
    return source.get<std::int64_t>();
}

/// Fills values from JSON. A null text, list or dictionary reads as an empty one.
class Reader {
public:
    explicit Reader(Form form) : form(form) {}

    void deserializeObject(ValueRef object, const Json& dictionary)
    {
        Require(dictionary.is_object(), "an object was expected");
        for (const BoundField& member : MembersOf(object, form)) {
            // The loop runs over the object's members, so unknown names in the JSON are ignored,
            // and a member the JSON lacks keeps the value it had.
            const auto found = dictionary.find(member->Name());
            if (found != dictionary.end() && member->IsWritable()) {
                member.Edit([&](ValueRef value) { deserialize(value, *found); });
            }
        }
    }

private:
    void deserialize(ValueRef value, const Json& source)
    {
        switch (value.type->GetKind()) {
        case Kind::DateTime:
            // The writer stores UTC ticks, so the date has to be marked as UTC here.
            As<Engine::DateTime>(value) = Engine::DateTime(IntegerFrom(source), Engine::DateTimeKind::Utc);
            break;
        case Kind::TimeSpan:
            As<Engine::TimeSpan>(value) = Engine::TimeSpan(IntegerFrom(source));
            break;
        case Kind::Optional:
            deserializeNullable(value, source);
            break;
        case Kind::Record:
            // A null record reads as an object without members, which leaves its fields as they
            // are.
            deserializeObject(value, source.is_null() ? Json::object() : source);
            break;
        case Kind::List:
            deserializeList(value, source);
            break;
        case Kind::Map:
            deserializeDictionary(value, source);
            break;
        default:
            value.type->Read(value.data, Converted(source, value.type->GetKind()), context);
        }
    }

    void deserializeNullable(ValueRef value, const Json& source)
    {
        const auto& type = TypeAs<Engine::OptionalType>(value);
        if (source.is_null()) {
            type.Reset(value.data);
        } else {
            deserialize(type.Emplace(value.data), source);
        }
    }

    void deserializeList(ValueRef list, const Json& source)
    {
        Require(source.is_array() || source.is_null(), "a list was expected");
        TypeAs<Engine::ListType>(list).Assign(list.data, source.size(),
                                              [&](size_t index, ValueRef item) { deserialize(item, source[index]); });
    }

    void deserializeDictionary(ValueRef map, const Json& source)
    {
        Require(source.is_object() || source.is_null(), "a dictionary was expected");
        // Old entries have to go first: AddEntry throws on a key that is already there.
        TypeAs<Engine::MapType>(map).Clear(map.data);
        // An empty or null source has no lists to look up, and the loop below then adds nothing.
        if (form == Form::Marked && !source.empty()) {
            ReadFromLists(map, source.at(KEYS), source.at(VALUES));
            return;
        }
        for (const auto& [key, value] : source.items()) {
            AddEntry(map, key, value);
        }
    }

    void ReadFromLists(ValueRef map, const Json& keys, const Json& values)
    {
        Require(keys.is_array() && values.is_array(), "two lists were expected");
        // Keys and values are paired by index: keys a, b with values 1, 2 give a=1 and b=2. A
        // third key without a value would have no partner, so the counts must match.
        Require(keys.size() == values.size(), "Key and value counts do not correspond");
        for (size_t index = 0; index < keys.size(); ++index) {
            AddEntry(map, keys[index], values[index]);
        }
    }

    void AddEntry(ValueRef map, const Json& key, const Json& value)
    {
        // The key is read inside Insert and the value afterwards, straight into the new entry. An
        // empty result means that the key was taken.
        const ValueRef entry =
            TypeAs<Engine::MapType>(map).Insert(map.data, [&](ValueRef newKey) { deserialize(newKey, key); });
        Require(static_cast<bool>(entry), "a dictionary has the same key twice");
        deserialize(entry, value);
    }

    Form form;
    Engine::ReadContext context;
};

} // namespace

Json ObjectParser::toJsonDictionary(ValueRef object, Form form)
{
    return Writer(form).toDictionary(object, 0);
}

// Fills the object in place, so an exception midway leaves the members read so far changed. A
// caller that needs all or nothing should pass a fresh object and drop it on failure.
void ObjectParser::setObjectFieldsFromJsonDictionary(ValueRef object, const Json& dictionary, Form form)
{
    Reader(form).deserializeObject(object, dictionary);
}

} // namespace Varnok
