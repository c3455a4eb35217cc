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
    /// As when the player taps the link. One that comes before the game has named its receiver waits for that;
    /// one whose scheme and command the game has not registered is dropped.
    void Open(const std::string& url);

    Engine::NativeMethods Methods();

private:
    void SetReceiver(const std::string& objectName);

    /// The handler's name by "scheme://command".
    std::map<std::string, std::string> handlers;
    std::string receiverName;
    std::vector<std::string> waiting;
};

} // namespace StandIns
