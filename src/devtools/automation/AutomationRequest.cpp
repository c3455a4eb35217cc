/*
 * Turns the JSON text of a driver into a typed request. The text is an object whose first member
 * names the request type and holds its fields, as in {"Tap": {"X": 3, "Name": "Play"}}. `Parse`
 * lowers that name, `ParseMembers` picks the matching struct, and `Fill` sets its fields by the
 * names given in the `Describe` methods. `SetField` and the `AutomationObjectParser` functions
 * call one another to go down into nested objects and lists. Standard exceptions on the way become
 * an `AutomationRequestError`, so callers get failures as a value.
 */
#include "devtools/automation/AutomationRequest.h"

#include <fmt/format.h>

#include "engine/core/Json.h"
#include "engine/util/Text.h"

namespace Tessarine::Automation {
namespace {

using enum AutomationRequestType;

/// A vector travels as three members, such as "ItemX", "ItemY" and "ItemZ".
void AddVector(Engine::Fields<AutomationScrollRequest>& fields, const std::string& name,
               Engine::Vec3 AutomationScrollRequest::*vector)
{
    // For "Item", axis 1 gives the field "ItemY". The lambdas copy the axis and the member pointer
    // because they are used after this call has returned.
    for (int axis = 0; axis < Engine::Vec3::length(); ++axis) {
        fields.Property(
            name + "XYZ"[axis], [=](AutomationScrollRequest& request) { return (request.*vector)[axis]; },
            [=](AutomationScrollRequest& request, float value) { (request.*vector)[axis] = value; });
    }
}

void SetPlainField(Engine::ValueRef field, const Engine::Json& value)
{
    // Drivers may send numbers as text: "12.5" for a float field is parsed to 12.5 first. A text
    // that is not JSON is read as it stands, and text fields keep theirs unparsed, so "250" stays
    // a text there.
    const bool mayBeNumber = value.is_string() && field.type->GetKind() != Engine::ValueType::Kind::Text;
    const auto number = mayBeNumber ? Engine::TryParseJson(value.get<std::string>()) : std::nullopt;
    Engine::ReadContext context;
    field.type->Read(field.data, number ? *number : value, context);
}

void SetField(Engine::ValueRef field, const Engine::Json& value)
{
    if (const auto* optional = field.type->As<Engine::OptionalType>()) {
        // An empty optional gets a value first, so that there is something to write into. The call
        // then repeats with the held type, which may itself be a record or a list.
        const Engine::ValueRef held = optional->Get(field.data);
        SetField(held ? held : optional->Emplace(field.data), value);
    } else if (value.is_object() && field.type->As<Engine::RecordType>()) {
        AutomationObjectParser::SetObjectFieldsFromJsonDictionary(field, value);
    } else if (value.is_array() && field.type->As<Engine::ListType>()) {
        AutomationObjectParser::ParseList(field, value);
    } else {
        SetPlainField(field, value);
    }
}

template <class Request>
Request Fill(const Engine::Json& members)
{
    Request request;
    // Members that are not an object, such as null or a number, leave the request at its defaults.
    if (members.is_object()) {
        AutomationObjectParser::SetObjectFieldsFromJsonDictionary({&Engine::TypeOf<Request>(), &request}, members);
    }
    return request;
}

ParsedRequest ParseMembers(const std::string& key, const Engine::Json& members)
{
    // The key must arrive in lower case, as only the enum's name is lowered here. "TAPMOVING" and
    // "TapMoving" thus both match.
    const auto isKey = [&](AutomationRequestType type) { return Engine::Text::ToLower(Engine::EnumName(type)) == key; };
    if (isKey(Tap) || isKey(TapMoving)) {
        return Fill<AutomationTapRequest>(members);
    }
    if (isKey(Scroll) || isKey(Slide)) {
        return Fill<AutomationScrollRequest>(members);
    }
    if (isKey(Cheat)) {
        return Fill<AutomationCheatRequest>(members);
    }
    if (std::ranges::any_of(std::array{GetMessageHierarchy, KeepAlive, Quit, Screenshot}, isKey)) {
        return Fill<AutomationRequest>(members);
    }
    // Returned rather than thrown, so the message does not get the "Error parsing data" wrapping
    // from `Parse`.
    return AutomationRequestError{"Unknown Request Type " + key};
}

} // namespace

void AutomationRequest::Describe(Engine::Fields<AutomationRequest>& fields)
{
    fields.Add("Type", &AutomationRequest::Type);
}

void AutomationTapRequest::Describe(Engine::Fields<AutomationTapRequest>& fields)
{
    fields.Base<AutomationRequest>();
    fields.Add("X", &AutomationTapRequest::X);
    fields.Add("Y", &AutomationTapRequest::Y);
    fields.Add("Z", &AutomationTapRequest::Z);
    fields.Add("RenderInfo", &AutomationTapRequest::RenderInfo);
    fields.Add("Name", &AutomationTapRequest::Name);
}

void AutomationScrollRequest::Describe(Engine::Fields<AutomationScrollRequest>& fields)
{
    fields.Base<AutomationRequest>();
    AddVector(fields, "Item", &AutomationScrollRequest::Item);
    AddVector(fields, "Start", &AutomationScrollRequest::Start);
    AddVector(fields, "End", &AutomationScrollRequest::End);
    fields.Add("RenderInfo", &AutomationScrollRequest::RenderInfo);
    fields.Add("Name", &AutomationScrollRequest::Name);
}

// A parameter that is left out stays unset, while an empty text sets it to an empty string.
// Reading it gives an empty text in both cases.
void AutomationCheatRequest::Describe(Engine::Fields<AutomationCheatRequest>& fields)
{
    using Request = AutomationCheatRequest;
    fields.Base<AutomationRequest>();
    fields.Add("Command", &Request::Command);
    // As a plain text, so that "250" is not taken for a number.
    fields.Property(
        "Parameter", [](Request& request) { return request.Parameter.value_or(""); },
        [](Request& request, const std::string& text) { request.Parameter = text; });
}

void AutomationObjectParser::SetObjectFieldsFromJsonDictionary(Engine::ValueRef object, const Engine::Json& dictionary)
{
    // The object must be a record, as the result of `As` is not checked. `SetField` tests for that
    // before it calls, and `Fill` passes request structs.
    const Engine::RecordType& type = *object.type->As<Engine::RecordType>();
    for (const auto& member : dictionary.items()) {
        const Engine::BoundField field = type.FindField(object.data, member.key());
        // Unknown names are ignored and null counts as not given, so the field keeps its value.
        if (field && !member.value().is_null()) {
            field.Edit([&](Engine::ValueRef value) { SetField(value, member.value()); });
        }
    }
}

void AutomationObjectParser::ParseList(Engine::ValueRef list, const Engine::Json& elements)
{
    // The list takes the length of the JSON array. Unlike a null member, a null element is not
    // skipped but goes on to `SetField`.
    list.type->As<Engine::ListType>()->Assign(list.data, elements.size(), [&](size_t index, Engine::ValueRef element) {
        SetField(element, elements[index]);
    });
}

ParsedRequest AutomationRequestParser::Parse(const std::string& text)
{
    try {
        const Engine::Json json = Engine::ParseJson(text);
        if (!json.is_object()) {
            throw std::invalid_argument("a request is a JSON object");
        }
        // An empty object yields a default `ParsedRequest`, not an error. Otherwise only the first
        // member counts, and others beside it are ignored.
        return json.empty() ? ParsedRequest() : ParseMembers(Engine::Text::ToLower(json.begin().key()), json.front());
    } catch (const std::exception& failure) {
        // Catching by reference keeps the real type of the exception, which `typeid` then reports.
        // The message appears twice in the error: on its own line and again after the type's name.
        const std::string kind = Engine::NameOfType(typeid(failure));
        return AutomationRequestError{
            fmt::format("Error parsing data \n{0}\n{1}\n{2}: {1}", text, failure.what(), kind)};
    }
}

} // namespace Tessarine::Automation
