/*
 * Reads the port setting at start-up and, unless it is 0, opens one connection whose messages all
 * go to a request handler on the same scene object.
 */
#include "devtools/automation/AutomationConnectionManager.h"

#include "devtools/automation/AutomationRequestHandler.h"
#include "devtools/automation/AutomationServer.h"
#include "devtools/automation/AutomationWebSocketClient.h"
#include "engine/io/Settings.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::Automation {

void AutomationConnectionManager::Initialize(std::function<void()> onInitialized)
{
    if (const int port = Engine::Settings::GetInt("automation.port"); port != 0) {
        Start(port);
    }
    // The callback runs with automation on or off, so start-up goes on either way; it may be
    // empty.
    if (onInitialized) {
        onInitialized();
    }
}

void AutomationConnectionManager::Start(int port)
{
    const auto onMessageReceived = [handler = Owner().Add<AutomationRequestHandler>()](const auto& text,
                                                                                       const auto& send) {
        // The connection can deliver a message after the handler component has gone; such a
        // message is dropped.
        if (handler) {
            handler->OnMessageReceived(text, send);
        }
    };
    if (Engine::Settings::Get("automation.host").empty()) {
        server = std::make_unique<AutomationServer>();
        server->StartConnection(port, onMessageReceived);
    } else {
        Owner().Add<AutomationWebSocketClient>()->StartConnection(port, onMessageReceived);
    }
}

} // namespace Tessarine::Automation
