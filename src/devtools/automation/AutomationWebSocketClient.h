#pragma once

#include <memory>

#include "devtools/automation/IAutomationConnection.h"
#include "engine/scene/Component.h"

namespace Engine {
class WebSocket;
}

namespace Tessarine::Automation {

/// Connects out to the driver at the setting "automation.host", and takes one message a frame. It never reconnects.
class AutomationWebSocketClient : public Engine::Component, public IAutomationConnection {
public:
    void StartConnection(int port, MessageHandler onMessageReceived) override;

private:
    Engine::Routine HandleConnection(std::shared_ptr<Engine::WebSocket> websocket, MessageHandler onMessageReceived);
};

} // namespace Tessarine::Automation
