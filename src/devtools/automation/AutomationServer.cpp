/*
 * Carries texts between a driver's TCP connection and the main thread. The worker thread accepts a
 * connection, reads bytes, cuts them into messages and posts each one to the main thread, together
 * with a sender for its answer. Answers go into an OutgoingMessageQueue, which the worker empties
 * onto the socket between reads. Each connection has its own parser, queue and count of open
 * requests, so nothing carries over to the next driver.
 */
#include "devtools/automation/AutomationServer.h"

#include <array>
#include <chrono>
#include <mutex>

#include "devtools/automation/AutomationServerMessageParser.h"
#include "engine/core/Log.h"
#include "engine/net/Tcp.h"
#include "engine/time/Clock.h"
#include "engine/util/MainThread.h"

namespace Tessarine::Automation {
namespace {

// The most that one read takes, not a limit on messages: the parser joins longer ones from several
// reads.
constexpr size_t DataBufferSize = 1024;
constexpr std::chrono::milliseconds POLL_INTERVAL{10};

/// The answers on their way to one driver: queued by the main thread, written by the worker.
class OutgoingMessageQueue {
public:
    void EnqueueMessage(const std::string& message)
    {
        const std::scoped_lock lock(mutex);
        if (!message.empty()) {
            queued += AutomationServerMessageParser::Frame(message);
        }
    }

    /// Writes what the connection takes, outside the lock, and tells whether it took anything.
    bool SendOutgoingMessages(Engine::TcpConnection& client)
    {
        // New answers are fetched only when the last batch is fully written. If a batch has 3000
        // bytes and the connection takes 1000, the next call goes on from byte 1000. The lock
        // covers just the exchange, so a slow driver does not hold up the main thread.
        if (written == writing.size()) {
            const std::scoped_lock lock(mutex);
            writing = std::exchange(queued, {});
            written = 0;
        }
        const size_t count = writing.empty() ? 0 : client.Write(std::string_view(writing).substr(written));
        written += count;
        return count > 0;
    }

    // Needs no lock, because only the worker touches `writing` and `written`.
    bool IsBackedUp() const { return written < writing.size(); }

    bool IsEmpty()
    {
        const std::scoped_lock lock(mutex);
        return queued.empty() && !IsBackedUp();
    }

private:
    // Guards `queued` alone, the one member that both threads use.
    std::mutex mutex;
    std::string queued;
    std::string writing;
    size_t written = 0;
};

/// Whoever may still answer a request holds the sender, and so a share in `unanswered`.
Send SenderTo(std::weak_ptr<OutgoingMessageQueue> queue, std::shared_ptr<void> unanswered)
{
    // The queue is held weakly: an answer that comes after its connection has ended finds no queue
    // and is dropped.
    return [queue = std::move(queue), unanswered = std::move(unanswered)](const std::string& answer) {
        if (const auto outgoing = queue.lock()) {
            outgoing->EnqueueMessage(answer);
        }
    };
}

} // namespace

AutomationServer::AutomationServer() = default;

// Members are destroyed in reverse order, so the worker is asked to stop and joined before the
// listener and the handler it uses go away. Keep `worker` declared last.
AutomationServer::~AutomationServer() = default;

void AutomationServer::StartConnection(int port, MessageHandler onMessageReceived)
{
    OnMessageReceived = std::move(onMessageReceived);
    // The worker uses the handler and the listener at once, so both must be in place before it
    // starts.
    Engine::Log::Guard(fmt::format("The automation server on port {}", port), [&] {
        listener = std::make_unique<Engine::TcpListener>(port);
        worker = std::jthread([this](const std::stop_token& stop) { RunServer(stop); });
    });
}

void AutomationServer::RunServer(const std::stop_token& stop)
{
    while (!stop.stop_requested()) {
        try {
            if (const std::unique_ptr<Engine::TcpConnection> client = listener->Accept()) {
                HandleConnection(*client, stop);
            }
        } catch (const std::exception& failure) {
            // Any failure, such as a bad frame length, ends only this connection; the loop then
            // accepts the next one.
            Engine::Log::Info("The automation client has gone: {}", failure.what());
        }
        std::this_thread::sleep_for(POLL_INTERVAL);
    }
}

void AutomationServer::HandleConnection(Engine::TcpConnection& client, const std::stop_token& stop)
{
    AutomationServerMessageParser parser;
    const auto outgoing = std::make_shared<OutgoingMessageQueue>();
    // Only the use count matters, not the value. It is 1 when no posted message, sender or running
    // routine holds a share, so requests that get no answer are released as well.
    const auto unanswered = std::make_shared<bool>();
    std::array<char, DataBufferSize> buffer{};
    double lastActivity = Engine::Clock::RealSeconds();

    while (!stop.stop_requested() && Engine::Clock::RealSeconds() - lastActivity <= TimeOut) {
        // A driver may stop sending and still get its answers. The count must be tested before the
        // queue: an answer is queued before its sender is released, so at a count of 1 nothing
        // more can arrive. In the opposite order, an answer queued between the two tests could be
        // lost.
        if (client.HasInputEnded() && unanswered.use_count() == 1 && outgoing->IsEmpty()) {
            return;
        }
        // A driver that does not read its answers is not heard either, so they cannot pile up.
        const size_t received = outgoing->IsBackedUp() ? 0 : client.Read(buffer);
        for (std::string& message : parser.ConsumeBytes({buffer.data(), received})) {
            // The handler is copied into the posted call, which may run after this connection has
            // ended.
            Engine::MainThread::Post(
                std::bind_front(OnMessageReceived, std::move(message), SenderTo(outgoing, unanswered)));
        }
        // Only received bytes count as activity; writing answers does not extend the time.
        if (received > 0) {
            lastActivity = Engine::Clock::RealSeconds();
        }
        // Writing comes first in the condition so that it is tried on each round, even when input
        // has just arrived. The thread sleeps only if nothing moved in either direction.
        if (!outgoing->SendOutgoingMessages(client) && received == 0) {
            std::this_thread::sleep_for(POLL_INTERVAL);
        }
    }
}

} // namespace Tessarine::Automation
