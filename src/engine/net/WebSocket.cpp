/*
 * Runs a WebSocket client over TLS as a chain of asynchronous steps: resolve, connect, TLS
 * handshake, WebSocket handshake, then reading and writing side by side. The constructor only
 * starts the chain. Its handlers run when Receive polls the context, so nothing moves on, not even
 * queued sends, unless Receive is called regularly. Each step passes through Holds, which keeps
 * the first error and ends the chain for good.
 */
#include "engine/net/WebSocket.h"

#include <deque>

#include <boost/asio/connect.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <boost/beast/websocket/stream.hpp>

namespace Engine {

namespace asio = boost::asio;
using asio::ip::tcp;

class WebSocket::Session {
public:
    Session(std::string serverHost, int port, const std::string& trustedCertificatesFile) : host(std::move(serverHost))
    {
        boost::system::error_code ignored;
        // A source that cannot be loaded only leaves fewer certificates to vouch for the server;
        // the handshake then decides.
        tls.set_default_verify_paths(ignored);
        tls.load_verify_file(trustedCertificatesFile, ignored);
        stream.next_layer().set_verify_mode(asio::ssl::verify_peer);
        stream.next_layer().set_verify_callback(asio::ssl::host_name_verification(host));
        // Names the host during the handshake, so that a server with several hosts can present the
        // right certificate.
        SSL_set_tlsext_host_name(stream.next_layer().native_handle(), host.c_str());

        authority = host + ":" + std::to_string(port);
        resolver.async_resolve(host, std::to_string(port), [this](const auto& failure, const auto& addresses) {
            if (Holds(failure)) {
                asio::async_connect(stream.next_layer().next_layer(), addresses, Then(&Session::Secure));
            }
        });
    }

    std::optional<std::string> Receive()
    {
        // Runs the handlers that are ready, without waiting. Messages that came before an error
        // are still handed out afterwards.
        context.poll();
        if (incoming.empty()) {
            return std::nullopt;
        }
        std::string message = std::move(incoming.front());
        incoming.pop_front();
        return message;
    }

    void Send(std::string text)
    {
        outgoing.push_back(std::move(text));
        // A length of 1 means that no write is under way. Otherwise OnWritten gets to this text in
        // turn, as the stream allows just one write at a time.
        if (isOpen && outgoing.size() == 1) {
            WriteNext();
        }
    }

    std::string error;

private:
    /// A completion handler that takes the next step unless the operation failed.
    struct Continuation {
        Session* session;
        void (Session::*step)();

        // The trailing pack swallows what some operations add, such as an endpoint or a byte
        // count.
        void operator()(const boost::system::error_code& failure, const auto&...) const
        {
            if (session->Holds(failure)) {
                (session->*step)();
            }
        }
    };

    Continuation Then(void (Session::*step)()) { return {this, step}; }

    bool Holds(const boost::system::error_code& failure)
    {
        // Later failures do not replace the first, and even a success is refused once an error is
        // set.
        if (failure && error.empty()) {
            error = failure.message();
        }
        return error.empty();
    }

    void Secure() { stream.next_layer().async_handshake(asio::ssl::stream_base::client, Then(&Session::Upgrade)); }
    void Upgrade() { stream.async_handshake(authority, "/", Then(&Session::OnOpen)); }
    void ReadNext() { stream.async_read(buffer, Then(&Session::OnRead)); }

    void OnOpen()
    {
        isOpen = true;
        ReadNext();
        // Sends what was queued before the connection opened.
        WriteNext();
    }

    void OnRead()
    {
        incoming.push_back(boost::beast::buffers_to_string(buffer.data()));
        // The next read appends to the buffer, so the old message has to go first.
        buffer.clear();
        ReadNext();
    }

    void WriteNext()
    {
        if (!outgoing.empty()) {
            // The write refers to the text in place. It stays at the front until OnWritten, and
            // adding to the back of a deque does not move it.
            stream.async_write(asio::buffer(outgoing.front()), Then(&Session::OnWritten));
        }
    }

    void OnWritten()
    {
        outgoing.pop_front();
        WriteNext();
    }

    std::string host;
    std::string authority;
    std::deque<std::string> incoming;
    std::deque<std::string> outgoing;
    boost::beast::flat_buffer buffer;
    bool isOpen = false;

    // Declared before the resolver and the stream, which use it and so must be destroyed first.
    asio::io_context context;
    asio::ssl::context tls{asio::ssl::context::tls_client};
    tcp::resolver resolver{context};
    boost::beast::websocket::stream<asio::ssl::stream<tcp::socket>, false> stream{context, tls};
};

WebSocket::WebSocket(const std::string& host, int port, const std::string& trustedCertificatesFile)
    : session(std::make_unique<Session>(host, port, trustedCertificatesFile))
{
}

WebSocket::~WebSocket() = default;

std::optional<std::string> WebSocket::Receive()
{
    return session->Receive();
}

void WebSocket::Send(std::string text)
{
    session->Send(std::move(text));
}

const std::string& WebSocket::Error() const
{
    return session->error;
}

} // namespace Engine
