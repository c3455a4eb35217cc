/*
 * Builds the JSON requests a driver sends over a Wire and reads the answers. Ask pairs one send
 * with one receive, so each request's answer must be read before the next goes out. WaitFor polls
 * ListScreen and searches the trees with FindNamed, and SendTap uses it to aim at an object that
 * has come to rest.
 */
#include "support/driver/Requests.h"

#include <thread>

#include <gtest/gtest.h>

namespace Testing {

using Engine::Json;

std::string Request(const std::string& type, Json members)
{
    // The type goes in twice, as a member and as the key around the members: "Tap" gives {"Tap":
    // {"Type": "Tap", ...}}.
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
        // "A/B/C" finds A, then seeks "B/C" below it. Only the first A is searched, even if a
        // later one has the B.
        return ancestor ? FindNamed((*ancestor)["Children"], path.substr(slash + 1)) : nullptr;
    }
    for (const Json& object : objects) {
        if (const Json* found = object["Name"] == std::string(path) ? &object : FindNamed(object["Children"], path)) {
            return found;
        }
    }
    return nullptr;
}

Json WaitFor(Wire& wire, const std::string& path)
{
    Json roots;
    Json previous;
    for (int attempt = 0; attempt < 300; ++attempt) {
        roots = ListScreen(wire);
        const Json* found = FindNamed(roots, path);
        // Two listings in a row must agree on the position. A listing without the object clears
        // the earlier one, so the comparison starts again.
        if (found && previous.is_object() && previous["PosX"] == (*found)["PosX"] &&
            previous["PosY"] == (*found)["PosY"]) {
            return previous;
        }
        previous = found ? *found : Json();
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
    }
    throw std::runtime_error(path + " does not appear on " + roots.dump());
}

void SendTap(Wire& wire, const std::string& path)
{
    const Json object = WaitFor(wire, path);
    wire.Send(Request("Tap", {{"Name", object["Name"]},
                              {"RenderInfo", object["RenderInfo"]},
                              {"X", object["PosX"]},
                              {"Y", object["PosY"]},
                              {"Z", object["PosZ"]}}));
}

void Tap(Wire& wire, const std::string& path)
{
    SendTap(wire, path);
    EXPECT_EQ(Json::parse(wire.Receive().value())["ResponseMessage"]["TextResponseMessage"], "Pass") << path;
}

} // namespace Testing
