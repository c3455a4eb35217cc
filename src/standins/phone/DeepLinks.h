#pragma once

#include "engine/native/NativeBridge.h"

#include <map>
#include <string>
#include <utility>
#include <vector>

namespace StandIns {

/// Hands links of the form scheme://command?name=value to the game, with their parameters as a JSON object.
class DeepLinks {
public:
    /// Inside is the game itself, and its own notifications; outside is any other app or page.
    enum class Origin { Inside, Outside };

    /// As when the player taps the link. One that comes before the game has named its receiver waits for that. One
    /// whose scheme and command the game has not registered is dropped, as is one from outside on a scheme that the
    /// game has not opened to the outside.
    void Open(const std::string& url, Origin origin);
    /// Whether the address is in one of the game's schemes.
    bool IsForTheGame(std::string_view url) const;

    Engine::NativeMethods Methods();

private:
    bool IsOpenToOutside(std::string_view url) const;
    void SetReceiver(const std::string& objectName);

    /// The handler's name by "scheme://command".
    std::map<std::string, std::string> handlers;
    /// Whether it may be used from outside, by scheme.
    std::map<std::string, bool, std::less<>> schemes;
    std::string receiverName;
    std::vector<std::pair<std::string, Origin>> waiting;
};

} // namespace StandIns
