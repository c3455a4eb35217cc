#pragma once

#include "app/platform/Timers.h"
#include "engine/core/Handle.h"

#include <string>
#include <string_view>

namespace Kestro::Utilities {
class IHttp;
}

namespace Tessarine {

class ILog;

/// Keeps one configuration file fresh: fetches it at most once an interval, and caches the last good copy on disk.
class CachedConfigFile : public Engine::Tracked {
public:
    virtual ~CachedConfigFile() = default;

    /// Asks for the file unless it did so within the refresh interval.
    void Update();

    /// A wait under way starts again with the new length.
    void SetRefreshInterval(Engine::TimeSpan interval);

protected:
    /// `http` and `log` must outlive the client. The derived constructor calls `LoadCache`.
    CachedConfigFile(std::string fileName, Kestro::Utilities::IHttp& http, ILog& log);

    void LoadCache();

    virtual std::string GetYARMUrl() const = 0;

    /// Returns false, and keeps the data it had, when the body does not parse.
    virtual bool ProcessJsonResponse(const std::string& body) = 0;

    /// Called when a download has been parsed and cached.
    virtual void OnDownloaded() {}

    const std::string& FileName() const { return fileName; }
    Engine::TimeSpan RefreshInterval() const { return refreshInterval; }
    bool WasAnswered() const { return wasAnswered; }
    ILog& Log() const { return log; }

private:
    void OnYARMResponse(int status, const std::string& body);
    std::string ReadLocalConfigFile() const;
    void WriteLocalConfigFile(std::string_view contents) const;

    std::string fileName;
    Kestro::Utilities::IHttp& http;
    ILog& log;
    Engine::TimeSpan refreshInterval{5 * Engine::TimeSpan::TICKS_PER_MINUTE};
    Kestro::Utilities::Counter counter;
    bool wasAnswered = false;
};

} // namespace Tessarine
