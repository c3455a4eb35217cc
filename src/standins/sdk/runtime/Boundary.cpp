#include "standins/sdk/runtime/Boundary.h"

#include <cstring>

namespace StandIns::Corvel {

namespace {

std::atomic<int> liveReferences = 0;

} // namespace

Token::Hook Token::invalidateHook;
Token::Hook Token::disposeHook;

std::string In(CText text)
{
    return text ? text : "";
}

TextMap In(CorvelBridge_Map map)
{
    TextMap copy;
    for (int i = 0; i < map.length; ++i) {
        copy[In(map.keys[i])] = In(map.values[i]);
    }
    return copy;
}

std::string In(CorvelBridge_Data data)
{
    return {data.bytes, data.bytes + data.length};
}

std::vector<std::string> In(const CText* texts)
{
    std::vector<std::string> copy;
    for (; texts && *texts; ++texts) {
        copy.emplace_back(*texts);
    }
    return copy;
}

char* Out(const std::string& text)
{
    return strdup(text.c_str());
}

CorvelBridge_Map Out(const TextMap& map)
{
    if (map.empty()) {
        return {};
    }
    CorvelBridge_Map copy{0, NewArray<char*>(map.size()), NewArray<char*>(map.size())};
    for (const auto& [key, value] : map) {
        copy.keys[copy.length] = Out(key);
        copy.values[copy.length] = Out(value);
        ++copy.length;
    }
    return copy;
}

char** Out(const std::vector<std::string>& texts)
{
    char** array = NewArray<char*>(texts.size());
    for (size_t i = 0; i < texts.size(); ++i) {
        array[i] = Out(texts[i]);
    }
    return array;
}

CorvelBridge_Data Lend(std::string& bytes)
{
    return {static_cast<int32_t>(bytes.size()), bytes.empty() ? nullptr : reinterpret_cast<uint8_t*>(bytes.data())};
}

Reference::Reference(std::shared_ptr<void> target) : object(std::move(target))
{
    ++liveReferences;
}

Reference::~Reference()
{
    --liveReferences;
}

int Reference::LiveCount()
{
    return liveReferences;
}

ErrorPtr Failure(int32_t code, std::string reason)
{
    return std::make_shared<Error>(Error{code, std::move(reason)});
}

Ref Out(ErrorPtr error)
{
    return Reference::To(std::move(error));
}

Token::~Token()
{
    if (const auto dispose = disposeHook.load()) {
        dispose(data);
    }
}

void Token::Invalidate() const
{
    if (const auto invalidate = invalidateHook.load()) {
        invalidate(data);
    }
}

} // namespace StandIns::Corvel
