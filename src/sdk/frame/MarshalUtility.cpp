#include "sdk/frame/MarshalUtility.h"

#include "engine/core/Json.h"
#include "engine/time/Clock.h"
#include "engine/util/Numbers.h"

namespace Tessarine {

using Engine::Json;

namespace {

/// Filled with zeros, so one spare element ends a text or an array.
template <class T>
T* Allocate(size_t count)
{
    void* block = std::calloc(count, sizeof(T));
    if (!block) {
        throw std::bad_alloc();
    }
    return static_cast<T*>(block);
}

template <class Convert>
Json ConvertMembers(Json container, Convert convert)
{
    for (Json& member : container) {
        member = convert(member);
    }
    return container;
}

/// The node if it is of the same kind as `empty`, or `empty` if it is null.
Json Expect(const Json& node, const Json& empty)
{
    if (node.is_null()) {
        return empty;
    }
    if (node.type() != empty.type()) {
        throw std::invalid_argument(fmt::format("Cannot cast a JSON {} to an {}", node.type_name(), empty.type_name()));
    }
    return node;
}

Json ConvertMemberToObject(const Json& member)
{
    if (member.is_structured()) {
        return ConvertMembers(member, ConvertMemberToObject);
    }
    return member.is_string() ? member : Json(Engine::ToText(member));
}

bool IsWideInteger(const Json& value)
{
    if (value.is_number_unsigned()) {
        return !std::in_range<int32_t>(value.get<uint64_t>());
    }
    return value.is_number_integer() && !std::in_range<int32_t>(value.get<int64_t>());
}

} // namespace

char* MarshalUtility::StringToCoTaskMemUtf8(std::string_view text)
{
    char* copy = Allocate<char>(text.size() + 1);
    std::ranges::copy(text, copy);
    return copy;
}

CorvelBridge_Map MarshalUtility::ConvertDictionaryToMap(const Sdk::TextMap& dictionary)
{
    return {Engine::Numbers::Narrow<int32_t>(dictionary.size()), ConvertArrayToPtr(dictionary.Keys()),
            ConvertArrayToPtr(dictionary.Values())};
}

CorvelBridge_Data MarshalUtility::ConvertDataToStruct(const Sdk::Bytes& bytes)
{
    if (bytes.empty()) {
        return {};
    }
    const CorvelBridge_Data data{Engine::Numbers::Narrow<int32_t>(bytes.size()), Allocate<uint8_t>(bytes.size())};
    std::ranges::copy(bytes, data.bytes);
    return data;
}

char** MarshalUtility::ConvertArrayToPtr(const Sdk::TextList& texts)
{
    if (texts.empty()) {
        return nullptr;
    }
    char** array = Allocate<char*>(texts.size() + 1);
    std::ranges::transform(texts, array, StringToCoTaskMemUtf8);
    return array;
}

Sdk::OptionalText MarshalUtility::ConvertPtrToString(char* text, MarshalType type)
{
    if (!text) {
        return std::nullopt;
    }
    std::string copy = text;
    if (type != MarshalType::CallbackParam) {
        std::free(text);
    }
    return copy;
}

Sdk::TextMap MarshalUtility::ConvertMapToDictionary(CorvelBridge_Map map, MarshalType type)
{
    Sdk::TextMap dictionary;
    if (map.length <= 0) {
        return dictionary;
    }
    Sdk::OptionalText duplicate;
    for (int i = 0; i < map.length; ++i) {
        const std::string key = ConvertPtrToString(map.keys[i], type).value_or("");
        if (!dictionary.emplace(key, ConvertPtrToString(map.values[i], type).value_or("")).second) {
            duplicate = key;
        }
    }
    std::free(map.keys);
    std::free(map.values);
    if (duplicate) {
        throw std::invalid_argument("The map holds this key twice: " + *duplicate);
    }
    return dictionary;
}

std::optional<Sdk::Bytes> MarshalUtility::ConvertStructToData(CorvelBridge_Data data)
{
    if (!data.bytes) {
        return std::nullopt;
    }
    return Sdk::Bytes(data.bytes, data.bytes + std::max(data.length, 0));
}

Sdk::TextList MarshalUtility::ConvertPtrToStringArray(char** texts, MarshalType type)
{
    Sdk::TextList list;
    for (char** text = texts; text && *text; ++text) {
        list.push_back(*ConvertPtrToString(*text, type));
    }
    std::free(texts);
    return list;
}

Json MarshalUtility::ConvertJsonToObject(const Json& node)
{
    return node.is_null() ? node : ConvertMemberToObject(node);
}

Json MarshalUtility::ConvertJsonToList(const Json& array)
{
    return ConvertJsonToObject(Expect(array, Json::array()));
}

Json MarshalUtility::ConvertJsonToDictionary(const Json& object)
{
    return ConvertJsonToObject(Expect(object, Json::object()));
}

Json MarshalUtility::ParseDictionary(std::string_view text)
{
    const std::optional<Json> node = Engine::TryParseJson(text);
    return node && node->is_object() ? ConvertJsonToDictionary(*node) : Json::object();
}

Json MarshalUtility::ConvertObjectToJson(const Json& value)
{
    if (value.is_binary() || IsWideInteger(value)) {
        throw std::invalid_argument("Unknown value in dictionary: " + Engine::ToText(value));
    }
    return value.is_structured() ? ConvertMembers(value, ConvertObjectToJson) : value;
}

Json MarshalUtility::ConvertListToJson(const Json& list)
{
    return ConvertObjectToJson(Expect(list, Json::array()));
}

Json MarshalUtility::ConvertDictionaryToJson(const Json& dictionary)
{
    return ConvertObjectToJson(Expect(dictionary, Json::object()));
}

Engine::DateTime MarshalUtility::UnixTimeStampToDateTime(double seconds)
{
    return Engine::Clock::ToLocal(Engine::DateTime::FromUnixSeconds(seconds));
}

double MarshalUtility::DateTimeToUnixTimeStamp(Engine::DateTime date)
{
    return static_cast<double>(Engine::Clock::ToUtc(date).ToUnixSeconds());
}

} // namespace Tessarine
