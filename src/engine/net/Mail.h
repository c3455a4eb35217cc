#pragma once

#include <string>
#include <vector>

namespace Engine {

/// A plain-text mail.
struct Mail {
    /// The headers and the body. Throws std::invalid_argument for a line break in an address or in the subject.
    std::string Message() const;

    /// Hands it to an SMTP server without logging in, and waits for that. Throws std::runtime_error on failure.
    void Send(const std::string& host, int port) const;

    std::string from;
    std::vector<std::string> recipients;
    std::string subject;
    std::string body;
};

} // namespace Engine
