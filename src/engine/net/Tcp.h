#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string_view>

// Sockets on the loopback address. Nothing here blocks, and every failure throws std::system_error or the like.
namespace Engine {

class TcpConnection {
public:
    ~TcpConnection();

    /// How many bytes were waiting, up to the buffer's size.
    size_t Read(std::span<char> buffer);
    /// Read has found that the peer sends no more. It may still be listening.
    bool HasInputEnded() const { return hasInputEnded; }

    /// How many of the bytes the connection could take now.
    size_t Write(std::string_view bytes);

private:
    friend class TcpListener;
    struct Socket;

    explicit TcpConnection(std::unique_ptr<Socket> socket);

    std::unique_ptr<Socket> socket;
    bool hasInputEnded = false;
};

/// It must outlive its connections.
class TcpListener {
public:
    /// Port 0 takes a free one.
    explicit TcpListener(int port);
    ~TcpListener();

    int Port() const;

    /// Null when nobody is waiting.
    std::unique_ptr<TcpConnection> Accept();

private:
    struct Acceptor;

    std::unique_ptr<Acceptor> acceptor;
};

} // namespace Engine
