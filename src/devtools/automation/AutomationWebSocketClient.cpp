/*
 * Runs the game's end of a driver connection as a routine that polls the socket once a frame until
 * the driver falls silent or the socket fails. StartConnection hands the socket to
 * HandleConnection, which holds it while the loop runs and passes each text to the handler along
 * with a Send for answers.
 */
#include "devtools/automation/AutomationWebSocketClient.h"

#include "engine/core/Log.h"
#include "engine/io/Settings.h"
#include "engine/net/WebSocket.h"
#include "engine/time/Clock.h"

namespace Tessarine::Automation {
namespace {

// The hold on the socket is weak, so a Send kept for later cannot keep a finished connection open;
// its answer is then dropped, as is an empty one.
Send SenderTo(std::weak_ptr<Engine::WebSocket> socket)
{
    return [socket = std::move(socket)](const std::string& answer) {
        if (const auto websocket = socket.lock(); websocket && !answer.empty()) {
            websocket->Send(answer);
        }
    };
}

} // namespace

void AutomationWebSocketClient::StartConnection(int port, MessageHandler onMessageReceived)
{
    auto websocket = std::make_shared<Engine::WebSocket>(Engine::Settings::Get("automation.host"), port,
                                                         Engine::Settings::Get("automation.trustedCertificates"));
    StartRoutine(HandleConnection(std::move(websocket), std::move(onMessageReceived)));
}

Engine::Routine AutomationWebSocketClient::HandleConnection(std::shared_ptr<Engine::WebSocket> websocket,
                                                            MessageHandler onMessageReceived)
{
    const Send send = SenderTo(websocket);
    // Starts the count, so a driver silent from the outset is dropped after 20 seconds too.
    double dataLastReceived = Engine::Clock::RealSeconds();
    while (true) {
        if (const std::optional<std::string> message = websocket->Receive()) {
            dataLastReceived = Engine::Clock::RealSeconds();
            onMessageReceived(*message, send);
        } else if (Engine::Clock::RealSeconds() - dataLastReceived > TimeOut) {
            Engine::Log::Warning("Automation Time out");
            co_return;
        } else if (!websocket->Error().empty()) {
            Engine::Log::Warning("Automation web socket error: {}", websocket->Error());
            co_return;
        }
        co_await Engine::NextFrame();
    }
}

} // namespace Tessarine::Automation
