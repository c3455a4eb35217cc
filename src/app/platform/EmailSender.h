/*
 * Defines an interface for sending mail and its SMTP implementation, which builds one Engine::Mail
 * per call and sends it through the given host.
 */
#pragma once

#include "engine/net/Mail.h"

namespace Kestro::SystemWrappers {

/// Sends a mail through a host.
class IEmailSender {
public:
    // Virtual, so that deleting a sender through the interface runs the right destructor.
    virtual ~IEmailSender() = default;

    virtual void Send(const std::string& from, const std::string& subject, const std::string& body,
                      const std::string& host, const std::vector<std::string>& addresses) = 0;
};

/// Sends over SMTP, without credentials.
class EmailSender final : public IEmailSender {
public:
    void Send(const std::string& from, const std::string& subject, const std::string& body, const std::string& host,
              const std::vector<std::string>& addresses) override
    {
        // The addresses come second here but last in the parameters of Send.
        Engine::Mail{from, addresses, subject, body}.Send(host, SMTP_PORT);
    }

private:
    static constexpr int SMTP_PORT = 25;
};

} // namespace Kestro::SystemWrappers
