#pragma once

#include "devtools/automation/AutomationResponse.h"

// The two ways in which a driver looks at the screen.
namespace Tessarine::Automation {

/// Describes the trees that make up the screen, without what is inactive or mere decoration.
class AutomationGetGameHierarchyRequestHandler {
public:
    static AutomationResponseMessage HandleRequest();
};

/// Answers with the screen as a PNG, in Base64.
class AutomationScreenshotRequestHandler {
public:
    /// To be called at the end of a frame.
    static AutomationResponseMessage TakeScreenshot();
};

} // namespace Tessarine::Automation
