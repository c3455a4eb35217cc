#pragma once

#include "devtools/automation/AutomationResponse.h"
#include "devtools/automation/IAutomationConnection.h"
#include "engine/scene/Component.h"

namespace Tessarine::Automation {

/// Carries out the drivers' requests. Its object outlives scenes, so that a request that takes time is always answered.
class AutomationRequestHandler : public Engine::Component {
public:
    /// Every text gets exactly one answer, except KeepAlive and Quit, which get none.
    void OnMessageReceived(const std::string& message, const Send& send);

private:
    void HandleRequest(AutomationRequestType type, const ParsedRequest& request, const Send& send);
    Engine::Routine Drag(AutomationScrollRequest request, Send send);
    Engine::Routine CaptureScreen(Send send);
};

} // namespace Tessarine::Automation
