#pragma once

#include <functional>
#include <string>

namespace Tessarine::Automation {

/// Sends an answer to the driver that asked, at any later time; it does nothing once that driver has gone.
using Send = std::function<void(const std::string& answer)>;

/// A transport between a test driver and the game.
class IAutomationConnection {
public:
    /// Always called on the main thread, in the order in which the texts came.
    using MessageHandler = std::function<void(const std::string& message, const Send& send)>;

    /// A driver that sends nothing for this many seconds is dropped.
    static constexpr double TimeOut = 20;

    virtual ~IAutomationConnection() = default;
    virtual void StartConnection(int port, MessageHandler onMessageReceived) = 0;
};

} // namespace Tessarine::Automation
