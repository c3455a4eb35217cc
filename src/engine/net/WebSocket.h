#pragma once

#include <memory>
#include <optional>
#include <string>

namespace Engine {

/// A client of a "wss://" address, which does its work inside its own calls and never blocks. Destroying it closes it.
class WebSocket {
public:
    /// The server's certificate must be for `host`, and be vouched for by the system or by the given PEM file.
    WebSocket(const std::string& host, int port, const std::string& trustedCertificatesFile = {});
    ~WebSocket();

    /// The next message, if one has come. Call it every frame.
    std::optional<std::string> Receive();

    /// Waits its turn until the connection is open.
    void Send(std::string text);

    /// Empty until the connection has failed or was closed by the server.
    const std::string& Error() const;

private:
    class Session;

    std::unique_ptr<Session> session;
};

} // namespace Engine
