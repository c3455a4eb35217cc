/*
 * Wraps Boost.Asio's TCP sockets so that accepting, reading and writing return at once. The
 * listener owns the io_context that its accepted sockets also use. Each operation passes its error
 * code to Succeeded, which separates "nothing now" from real failures.
 */
#include "engine/net/Tcp.h"

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>

namespace Engine {
namespace {

namespace asio = boost::asio;
using asio::ip::tcp;

/// False when the operation would have had to wait.
bool Succeeded(const boost::system::error_code& error)
{
    if (error && error != asio::error::would_block) {
        throw std::system_error(error);
    }
    return !error;
}

} // namespace

// Defined here to keep Asio out of the header.
struct TcpConnection::Socket {
    tcp::socket stream;
};

struct TcpListener::Acceptor {
    // Must come before the acceptor, which is built on it.
    asio::io_context context;
    tcp::acceptor listening{context};
};

TcpConnection::TcpConnection(std::unique_ptr<Socket> opened) : socket(std::move(opened))
{
    socket->stream.non_blocking(true);
    // Sends small writes immediately instead of holding them back to be merged.
    socket->stream.set_option(tcp::no_delay(true));
}

TcpConnection::~TcpConnection() = default;

size_t TcpConnection::Read(std::span<char> buffer)
{
    boost::system::error_code error;
    const size_t count = socket->stream.read_some(asio::buffer(buffer.data(), buffer.size()), error);
    // The end of input is set apart first, since Succeeded would throw for it.
    hasInputEnded = error == asio::error::eof;
    return !hasInputEnded && Succeeded(error) ? count : 0;
}

size_t TcpConnection::Write(std::string_view bytes)
{
    boost::system::error_code error;
    const size_t count = socket->stream.write_some(asio::buffer(bytes), error);
    return Succeeded(error) ? count : 0;
}

TcpListener::TcpListener(int port) : acceptor(std::make_unique<Acceptor>())
{
    const tcp::endpoint endpoint(asio::ip::address_v4::loopback(), static_cast<uint16_t>(port));
    acceptor->listening = tcp::acceptor(acceptor->context, endpoint);
    acceptor->listening.non_blocking(true);
}

TcpListener::~TcpListener() = default;

int TcpListener::Port() const
{
    // Asks the socket itself, so it gives the real port even when 0 was requested.
    return acceptor->listening.local_endpoint().port();
}

std::unique_ptr<TcpConnection> TcpListener::Accept()
{
    boost::system::error_code error;
    // When nobody is waiting this holds an unopened socket, which is simply dropped.
    auto socket = std::make_unique<TcpConnection::Socket>(acceptor->listening.accept(error));
    return std::unique_ptr<TcpConnection>(Succeeded(error) ? new TcpConnection(std::move(socket)) : nullptr);
}

} // namespace Engine
