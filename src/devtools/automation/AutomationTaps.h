#pragma once

#include "devtools/automation/AutomationResponse.h"

namespace Tessarine::Automation {

/// Taps the object of that name at that place; failing that, whatever control stands there.
class AutomationTapRequestHandler {
public:
    static AutomationResponseMessage HandleRequest(const AutomationTapRequest& request);
};

/// Taps the object of that name wherever it is now.
class AutomationTapMovingRequestHandler {
public:
    static AutomationResponseMessage HandleRequest(const AutomationTapRequest& request);
};

} // namespace Tessarine::Automation
