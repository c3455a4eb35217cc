#pragma once

#include "devtools/automation/AutomationRequest.h"
#include "devtools/automation/AutomationResponse.h"

namespace Tessarine::Automation {

/// Puts the game into the state that a driver's test needs.
class AutomationCheatRequestHandler {
public:
    /// Passes whether or not the command had anything to work on. Throws, having changed nothing, when the parameter
    /// is bad or the game is still starting.
    static AutomationResponseMessage HandleRequest(const AutomationCheatRequest& request);

    /// Commands that grant many boosts at once leave out those for which this is false.
    static bool isBoostImplemented(std::string_view assetName);
};

} // namespace Tessarine::Automation
