/*
 * Turns a link into a message to a handler the game has registered. Until SetReceiver names an
 * object, Open queues links with their origin; after that it checks the origin against the scheme,
 * looks up the address before the question mark and sends the query as JSON. The methods for the
 * native bridge fill the tables that these steps read.
 */
#include "standins/phone/DeepLinks.h"

#include "engine/core/Json.h"
#include "engine/util/Text.h"
#include "standins/phone/Receiver.h"

namespace StandIns {
namespace {

namespace Text = Engine::Text;

/// What stands before and after the first `mark`; without one, everything stands before.
std::pair<std::string_view, std::string_view> Cut(std::string_view text, char mark)
{
    const std::size_t position = text.find(mark);
    return {text.substr(0, position), position == std::string_view::npos ? "" : text.substr(position + 1)};
}

Engine::Json ParametersOf(std::string_view query)
{
    Engine::Json parameters = Engine::Json::object();
    for (const std::string& parameter : Text::Split(query, '&', Text::Empties::Remove)) {
        // Unescaping comes after both cuts, so an escaped & or = stays part of its value. A
        // repeated name keeps its last value.
        const auto [name, value] = Cut(parameter, '=');
        parameters[Text::UrlUnescape(name)] = Text::UrlUnescape(value);
    }
    return parameters;
}

} // namespace

void DeepLinks::Open(const std::string& url, Origin origin)
{
    if (receiverName.empty()) {
        waiting.emplace_back(url, origin);
        return;
    }
    if (origin == Origin::Outside && !IsOpenToOutside(url)) {
        return;
    }
    const auto [address, query] = Cut(url, '?');
    // Handlers are looked up without a trailing slash, so shop/?id=7 reaches the command shop,
    // with id sent as the text 7.
    const auto handler = handlers.find(Text::TrimEnd(address, "/"));
    if (handler != handlers.end()) {
        Receiver{receiverName, handler->second}.SendLater(Engine::ToText(ParametersOf(query)));
    }
}

bool DeepLinks::IsForTheGame(std::string_view url) const
{
    return schemes.contains(Cut(url, ':').first);
}

bool DeepLinks::IsOpenToOutside(std::string_view url) const
{
    const auto scheme = schemes.find(Cut(url, ':').first);
    return scheme != schemes.end() && scheme->second;
}

void DeepLinks::SetReceiver(const std::string& objectName)
{
    // Set before the replay, or Open would queue each link again. The exchange also leaves waiting
    // empty while the old links are walked.
    receiverName = objectName;
    for (const auto& [url, origin] : std::exchange(waiting, {})) {
        Open(url, origin);
    }
}

Engine::NativeMethods DeepLinks::Methods()
{
    using String = const std::string&;

    Engine::NativeMethods methods;
    methods.Add("RegisterDeepLinkCommand", [this](String command, String scheme, String handler) {
        handlers[scheme + "://" + command] = handler;
    });
    methods.Add("RegisterDeepLinkScheme",
                [this](String scheme, bool allowExternal) { schemes[scheme] = allowExternal; });
    methods.Add("RegisterDeepLinkObject", [this](String name) { SetReceiver(name); });
    return methods;
}

} // namespace StandIns
