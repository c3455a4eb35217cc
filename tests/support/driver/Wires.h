#pragma once

#include <memory>
#include <optional>
#include <string>

#include <openssl/ssl.h>

// A driver's two kinds of connection, written from the wire formats alone.
namespace Testing {

/// A port at which the game can listen, and that nobody else gets.
int FreePort();

/// A connection to the game's automation server.
class Wire {
public:
    virtual ~Wire() = default;
    virtual void Send(const std::string& text) = 0;

    /// Nothing once the game has closed the connection.
    virtual std::optional<std::string> Receive() = 0;
};

/// Connects to the game's server, waiting for it to start.
class TcpWire : public Wire {
public:
    explicit TcpWire(int port);
    ~TcpWire() override;

    void SendBytes(std::string_view bytes) const;
    /// Closes only the sending side.
    void EndSending() const;
    void Send(const std::string& text) override;
    std::optional<std::string> Receive() override;

private:
    std::optional<std::string> ReceiveBytes(size_t count) const;

    int descriptor = -1;
};

/// A "wss://" server for the game to connect to, with a certificate that it has signed itself.
class WebSocketWire : public Wire {
public:
    explicit WebSocketWire(const std::string& certifiedHost);
    ~WebSocketWire() override;

    int Port() const;
    const std::string& CertificateFile() const { return certificateFile; }

    /// False when the game refuses the certificate.
    bool Accept();

    void Send(const std::string& text) override;
    std::optional<std::string> Receive() override;

private:
    std::string ReceiveBytes(size_t count) const;
    size_t ReceiveNumber(size_t byteCount) const;
    void SendBytes(const std::string& bytes) const;

    std::string certificateFile;
    int listener = -1;
    int descriptor = -1;
    std::unique_ptr<SSL_CTX, void (*)(SSL_CTX*)> context{SSL_CTX_new(TLS_server_method()), SSL_CTX_free};
    std::unique_ptr<SSL, void (*)(SSL*)> tls{nullptr, SSL_free};
};

} // namespace Testing
