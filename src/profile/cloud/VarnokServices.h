#pragma once

#include "engine/time/DateTime.h"

#include <functional>
#include <string>

// What the cloud-save client is put together from.

namespace Varnok {

enum class VarnokResponseStatus { Success, NeedsResolve, ServerError, AuthenticationError, RequestLimitExceeded };

/// Carries a JSON text to the service.
class HttpStringPoster {
public:
    using Callback = std::function<void(const std::string& answer)>;

    virtual ~HttpStringPoster() = default;

    /// The answer is empty when the request fails or takes too long.
    virtual void UploadString(const std::string& address, const std::string& text, Callback callback) = 0;
};

/// Keeps requests as far apart as the service has asked.
class IntervalChecker {
public:
    bool tooSoon(Engine::TimeSpan interval) const;
    void setLastEventTime();

private:
    Engine::DateTime lastEvent;
};

/// Where the client reports its traffic.
class VarnokLogger {
public:
    virtual ~VarnokLogger() = default;

    virtual void Verbose(const std::string& message) = 0;
    virtual void Debug(const std::string& message) = 0;
    virtual void Info(const std::string& message) = 0;
    virtual void Error(const std::string& message) = 0;
};

/// Writes every message as a line of standard output.
class VarnokConsoleLogger final : public VarnokLogger {
public:
    void Verbose(const std::string& message) override { WriteLine(message); }
    void Debug(const std::string& message) override { WriteLine(message); }
    void Info(const std::string& message) override { WriteLine(message); }
    void Error(const std::string& message) override { WriteLine(message); }

private:
    static void WriteLine(const std::string& message);
};

} // namespace Varnok

namespace Tessarine::Persistence {

/// Keeps the traffic out of the game's log, but lets failures through as warnings.
class Logger final : public Varnok::VarnokLogger {
public:
    static Logger& Instance();

    void Verbose(const std::string&) override {}
    void Debug(const std::string&) override {}
    void Info(const std::string&) override {}
    void Error(const std::string& message) override;
};

} // namespace Tessarine::Persistence
