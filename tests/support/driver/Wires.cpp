/*
 * Connects a test driver to the game in two ways, both over loopback sockets. TcpWire is a client
 * that puts a length before each text, while WebSocketWire is a TLS server that makes its own
 * certificate, performs the WebSocket handshake and then exchanges frames. For the latter, the
 * port and certificate file are ready once it is constructed, but Accept must succeed before Send
 * or Receive, since it creates the TLS session they use.
 */
#include "support/driver/Wires.h"

#include <arpa/inet.h>
#include <csignal>
#include <cstring>
#include <thread>

#include <openssl/pem.h>

#include "engine/crypto/Crypto.h"
#include "support/engine/Sandbox.h"

namespace Testing {
namespace {

constexpr int PATIENCE_SECONDS = 120;

sockaddr_in Loopback(int port)
{
    return {.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
}

int OpenSocket()
{
    const int descriptor = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const timeval patience{.tv_sec = PATIENCE_SECONDS};
    // Bounds each blocking recv, so that a silent game ends a test instead of hanging it.
    setsockopt(descriptor, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    return descriptor;
}

void TakeAnyPort(int descriptor)
{
    // Port 0 lets the system choose a free port, which PortOf can then read back from the socket.
    const sockaddr_in address = Loopback(0);
    if (bind(descriptor, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0) {
        throw std::runtime_error("there is no free port");
    }
}

int Listen()
{
    const int descriptor = OpenSocket();
    TakeAnyPort(descriptor);
    listen(descriptor, 1);
    return descriptor;
}

int PortOf(int descriptor)
{
    sockaddr_in address{};
    socklen_t size = sizeof address;
    getsockname(descriptor, reinterpret_cast<sockaddr*>(&address), &size);
    return ntohs(address.sin_port);
}

void UseNewCertificate(SSL_CTX* context, const std::string& host, const std::string& path)
{
    EVP_PKEY* key = EVP_PKEY_Q_keygen(nullptr, nullptr, "ED25519");
    X509* certificate = X509_new();
    X509_NAME* name = X509_get_subject_name(certificate);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>(host.c_str()), -1, -1,
                               0);
    // Issuer and subject are the same name, which makes the certificate self-signed.
    X509_set_issuer_name(certificate, name);
    // Valid from 120 seconds ago until 1200 seconds ahead, so a start time equal to the current
    // second can't make it look not yet valid.
    X509_gmtime_adj(X509_getm_notBefore(certificate), -PATIENCE_SECONDS);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 10 * PATIENCE_SECONDS);
    X509_set_pubkey(certificate, key);
    // Signing comes after all fields are set, because the signature covers them. Ed25519 does its
    // own hashing, so the digest must be null.
    X509_sign(certificate, key, nullptr);
    // The context takes its own references to both, which is why they can be freed below.
    SSL_CTX_use_cert_and_key(context, certificate, key, nullptr, 1);

    BIO* file = BIO_new_file(path.c_str(), "w");
    PEM_write_bio_X509(file, certificate);
    BIO_free(file);
    X509_free(certificate);
    EVP_PKEY_free(key);
}

} // namespace

int FreePort()
{
    // Kept until the test ends, or another program could be given the port. A server may listen there all the same,
    // since both reuse the address and this one doesn't listen.
    const int descriptor = OpenSocket();
    const int yes = 1;
    // This has to precede the bind, which is when the address conflict is judged.
    setsockopt(descriptor, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    TakeAnyPort(descriptor);
    return PortOf(descriptor);
}

TcpWire::TcpWire(int port) : descriptor(OpenSocket())
{
    const sockaddr_in address = Loopback(port);
    const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(PATIENCE_SECONDS);
    // A refused connection is expected while the game is still starting, so it is tried again
    // every 50 milliseconds until the deadline.
    while (connect(descriptor, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0) {
        if (std::chrono::steady_clock::now() > deadline) {
            throw std::runtime_error("the game does not listen");
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    }
}

TcpWire::~TcpWire()
{
    close(descriptor);
}

void TcpWire::SendBytes(std::string_view bytes) const
{
    // With MSG_NOSIGNAL, writing to a closed connection fails quietly instead of killing the test
    // process with SIGPIPE.
    send(descriptor, bytes.data(), bytes.size(), MSG_NOSIGNAL);
}

void TcpWire::EndSending() const
{
    shutdown(descriptor, SHUT_WR);
}

void TcpWire::Send(const std::string& text)
{
    // The prefix is four bytes, little-endian, and counts only the text: "hello" goes out as 05 00
    // 00 00 and then its five letters.
    const std::uint32_t length = htole32(text.size());
    SendBytes(std::string(reinterpret_cast<const char*>(&length), sizeof length) + text);
}

std::optional<std::string> TcpWire::Receive()
{
    std::uint32_t length = 0;
    const std::optional<std::string> prefix = ReceiveBytes(sizeof length);
    if (!prefix) {
        return std::nullopt;
    }
    std::memcpy(&length, prefix->data(), sizeof length);
    return ReceiveBytes(le32toh(length));
}

std::optional<std::string> TcpWire::ReceiveBytes(size_t count) const
{
    std::string bytes(count, '\0');
    // MSG_WAITALL gathers the full count across packets. A shorter result means that the
    // connection ended, failed or timed out, and the partial bytes are dropped.
    return recv(descriptor, bytes.data(), count, MSG_WAITALL) == std::ssize(bytes) ? std::optional(bytes)
                                                                                   : std::nullopt;
}

WebSocketWire::WebSocketWire(const std::string& certifiedHost) : listener(Listen())
{
    // OpenSSL writes to the socket without MSG_NOSIGNAL, so the signal is turned off for the whole
    // process.
    std::signal(SIGPIPE, SIG_IGN);
    // The listener holds its port, so wires that are alive together get different file names.
    certificateFile = ScratchDirectory() + "/" + std::to_string(Port()) + ".pem";
    UseNewCertificate(context.get(), certifiedHost, certificateFile);
}

WebSocketWire::~WebSocketWire()
{
    // SSL_set_fd doesn't hand over ownership, so freeing the session leaves this descriptor to be
    // closed here.
    close(descriptor);
    close(listener);
}

int WebSocketWire::Port() const
{
    return PortOf(listener);
}

bool WebSocketWire::Accept()
{
    descriptor = accept(listener, nullptr, nullptr);
    tls.reset(SSL_new(context.get()));
    SSL_set_fd(tls.get(), descriptor);
    if (SSL_accept(tls.get()) != 1) {
        return false;
    }
    std::string request;
    // Reading single bytes stops exactly at the blank line, leaving whatever follows for Receive.
    while (!request.ends_with("\r\n\r\n")) {
        request += ReceiveBytes(1);
    }
    constexpr std::string_view KEY_HEADER = "Sec-WebSocket-Key: ";
    const size_t begin = request.find(KEY_HEADER) + KEY_HEADER.size();
    const std::string key = request.substr(begin, request.find('\r', begin) - begin);
    // The WebSocket standard fixes this suffix. The client checks the hash of its key and the
    // suffix to know that the server speaks the protocol.
    const std::string proof =
        Engine::Crypto::Hash(Engine::Crypto::Digest::Sha1, key + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11");
    SendBytes(
        "HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Accept: " +
        Engine::Crypto::ToBase64(proof) + "\r\n\r\n");
    return true;
}

void WebSocketWire::Send(const std::string& text)
{
    // 0x81 marks a final text frame. Below 126 the length fits in one byte; otherwise 126
    // announces two bytes, high first, so 300 becomes 126, 1, 44. A server's frames carry no mask.
    const auto low = static_cast<char>(text.size());
    const auto high = static_cast<char>(text.size() >> 8);
    SendBytes((text.size() < 126 ? std::string{'\x81', low} : std::string{'\x81', 126, high, low}) + text);
}

std::optional<std::string> WebSocketWire::Receive()
{
    std::string message;
    for (bool isLast = false; !isLast;) {
        // The top bit of the first byte marks the last frame of a message; until it is seen,
        // payloads are joined.
        isLast = (ReceiveNumber(1) & 0x80) != 0;
        const size_t shortLength = ReceiveNumber(1) & 0x7f;
        // A short length of 126 means that the real one follows in two bytes, and 127 that it
        // follows in eight.
        const size_t length = shortLength < 126 ? shortLength : ReceiveNumber(shortLength == 126 ? 2 : 8);
        // A client must mask its frames, so four mask bytes always precede the payload and are
        // repeated along it.
        const std::string mask = ReceiveBytes(4);
        const std::string payload = ReceiveBytes(length);
        for (size_t index = 0; index < length; ++index) {
            message += static_cast<char>(payload[index] ^ mask[index % mask.size()]);
        }
    }
    return message;
}

std::string WebSocketWire::ReceiveBytes(size_t count) const
{
    std::string bytes(count, '\0');
    for (size_t filled = 0, read = 0; filled < count; filled += read) {
        // One read may yield less than was asked for, so the loop continues where the last one
        // stopped.
        if (SSL_read_ex(tls.get(), bytes.data() + filled, count - filled, &read) != 1) {
            throw std::runtime_error("the game has closed the connection");
        }
    }
    return bytes;
}

size_t WebSocketWire::ReceiveNumber(size_t byteCount) const
{
    size_t number = 0;
    for (const unsigned char byte : ReceiveBytes(byteCount)) {
        // Most significant byte first: 1, 44 gives 1 * 256 + 44 = 300. The unsigned type keeps
        // bytes above 127 from turning negative.
        number = number << 8 | byte;
    }
    return number;
}

void WebSocketWire::SendBytes(const std::string& bytes) const
{
    SSL_write(tls.get(), bytes.data(), static_cast<int>(bytes.size()));
}

} // namespace Testing
