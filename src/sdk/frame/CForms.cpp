#include "sdk/frame/CForms.h"

namespace Tessarine::Sdk {
namespace {

constexpr auto RETURNED = MarshalUtility::MarshalType::ReturnValue;

void FreeTexts(char** texts)
{
    for (char** text = texts; text && *text; ++text) {
        std::free(*text);
    }
    std::free(texts);
}

} // namespace

Argument<const char*> ToC(const Text& text)
{
    return {text.c_str()};
}

Argument<const char*> ToC(const OptionalText& text)
{
    return {text ? text->c_str() : nullptr};
}

Argument<char**> ToC(const TextList& texts)
{
    char** array = MarshalUtility::ConvertArrayToPtr(texts);
    return {array, std::shared_ptr<char*>(array, FreeTexts)};
}

Argument<CorvelBridge_Map> ToC(const TextMap& dictionary)
{
    const CorvelBridge_Map map = MarshalUtility::ConvertDictionaryToMap(dictionary);
    const auto freeMap = [map](char**) {
        FreeTexts(map.keys);
        FreeTexts(map.values);
    };
    return {map, std::shared_ptr<char*>(map.keys, freeMap)};
}

Argument<CorvelBridge_Data> ToC(const Bytes& bytes)
{
    const CorvelBridge_Data data = MarshalUtility::ConvertDataToStruct(bytes);
    return {data, std::shared_ptr<void>(data.bytes, std::free)};
}

Argument<double> ToC(Engine::DateTime date)
{
    return {MarshalUtility::DateTimeToUnixTimeStamp(date)};
}

OptionalText Result<OptionalText>::Take(C text)
{
    return MarshalUtility::ConvertPtrToString(text, RETURNED);
}

Text Result<Text>::Take(C text)
{
    return Result<OptionalText>::Take(text).value_or("");
}

TextList Result<TextList>::Take(C texts)
{
    return MarshalUtility::ConvertPtrToStringArray(texts, RETURNED);
}

TextMap Result<TextMap>::Take(C map)
{
    return MarshalUtility::ConvertMapToDictionary(map, RETURNED);
}

Text Borrowed(const char* text)
{
    return text ? text : "";
}

} // namespace Tessarine::Sdk
