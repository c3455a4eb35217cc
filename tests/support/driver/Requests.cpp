#include "support/driver/Requests.h"

namespace Testing {

using Engine::Json;

std::string Request(const std::string& type, Json members)
{
    members["Type"] = type;
    return Json{{type, members}}.dump();
}

Json Ask(Wire& wire, const std::string& type, Json members)
{
    wire.Send(Request(type, std::move(members)));
    return Json::parse(wire.Receive().value())["ResponseMessage"];
}

Json ListScreen(Wire& wire)
{
    return Ask(wire, "GetMessageHierarchy")["JsonGameObjectList"];
}

const Json* FindNamed(const Json& objects, std::string_view path)
{
    if (const std::size_t slash = path.find('/'); slash != std::string_view::npos) {
        const Json* ancestor = FindNamed(objects, path.substr(0, slash));
        return ancestor ? FindNamed((*ancestor)["Children"], path.substr(slash + 1)) : nullptr;
    }
    for (const Json& object : objects) {
        if (const Json* found = object["Name"] == std::string(path) ? &object : FindNamed(object["Children"], path)) {
            return found;
        }
    }
    return nullptr;
}

} // namespace Testing
