#pragma once

#include <memory>
#include <thread>

#include "devtools/automation/IAutomationConnection.h"

namespace Engine {
class TcpConnection;
class TcpListener;
} // namespace Engine

namespace Tessarine::Automation {

/// Serves one driver at a time on the loopback address, from a thread of its own. Whatever a driver does, it is only
/// that driver's connection that ends.
class AutomationServer : public IAutomationConnection {
public:
    AutomationServer();
    ~AutomationServer() override;

    /// Logs an error when the port cannot be used.
    void StartConnection(int port, MessageHandler onMessageReceived) override;

private:
    void RunServer(const std::stop_token& stop);
    void HandleConnection(Engine::TcpConnection& client, const std::stop_token& stop);

    MessageHandler OnMessageReceived;
    std::unique_ptr<Engine::TcpListener> listener;
    std::jthread worker;
};

} // namespace Tessarine::Automation
