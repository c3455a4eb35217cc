#include "standins/sdk/runtime/Host.h"

#include <fmt/format.h>
#include <random>

namespace StandIns::Corvel {

Json Host::Load(const std::string& name) const
{
    const Json saved = Parse(Read(fmt::format("{}/{}.json", Folder(), name)).value_or(""));
    return saved.is_object() ? saved : Json::object();
}

bool Host::Save(const std::string& name, const Json& object) const
{
    return Write(fmt::format("{}/{}.json", Folder(), name), Corvel::Print(object));
}

Json Parse(const std::string& text)
{
    const Json value = Json::parse(text, nullptr, false);
    return value.is_discarded() ? Json() : value;
}

std::string Print(const Json& value)
{
    return value.dump(-1, ' ', false, Json::error_handler_t::replace);
}

std::string TextAt(const Json& object, const std::string& key)
{
    const auto member = object.find(key);
    return member != object.end() && member->is_string() ? member->get<std::string>() : "";
}

std::string NewId()
{
    std::random_device source;
    return std::to_string(std::uniform_int_distribution<int64_t>(100'000'000'000'000, 999'999'999'999'999)(source));
}

} // namespace StandIns::Corvel
