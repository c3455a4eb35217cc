/*
 * Refreshes a configuration file over HTTP and falls back on the copy that an earlier run stored.
 * The derived class supplies the address and the parser, while fileName names the local copy.
 */
#include "services/config/CachedConfigFile.h"

#include "app/debug/OrreryLog.h"
#include "app/net/OrreryHttp.h"
#include "engine/core/WhileAlive.h"
#include "engine/io/Files.h"
#include "engine/net/Http.h"
#include "services/config/ConfigurationHost.h"

namespace Tessarine {

using Kestro::Utilities::Counter;

CachedConfigFile::CachedConfigFile(std::string fileName, Kestro::Utilities::IHttp& http, ILog& log)
    : fileName(std::move(fileName)), http(http), log(log)
{
}

void CachedConfigFile::Update()
{
    if (!counter.Expired()) {
        return;
    }
    log.Debug("Loading YARM throttle values");
    // The wait starts with the request, not the answer, so a failed download is not retried before
    // the interval is over.
    counter = Counter(refreshInterval);
    http.Get(GetYARMUrl(), Engine::WhileAlive(this, &CachedConfigFile::OnYARMResponse));
}

void CachedConfigFile::SetRefreshInterval(Engine::TimeSpan interval)
{
    refreshInterval = interval;
    // An expired wait is left alone, so the next Update still fetches at once.
    if (!counter.Expired()) {
        counter = Counter(interval);
    }
}

void CachedConfigFile::LoadCache()
{
    // This reaches a pure virtual method, which is why the derived constructor calls it and this
    // class's own does not. It leaves wasAnswered unset.
    if (const std::string cached = ReadLocalConfigFile(); !cached.empty()) {
        ProcessJsonResponse(cached);
    }
}

void CachedConfigFile::OnYARMResponse(int status, const std::string& body)
{
    wasAnswered = true;
    if (status != Engine::Http::STATUS_OK) {
        log.Error(ConfigurationHost::FailureText(status, body));
    } else if (ProcessJsonResponse(body)) {
        // Only a body that parsed replaces the cached copy.
        WriteLocalConfigFile(body);
        OnDownloaded();
    }
}

std::string CachedConfigFile::ReadLocalConfigFile() const
{
    return Engine::Files::Read(Engine::Files::DataPath(fileName)).value_or("");
}

void CachedConfigFile::WriteLocalConfigFile(std::string_view contents) const
{
    // A cache that cannot be written costs only the next offline start: this run has its data.
    Engine::Files::Write(Engine::Files::DataPath(fileName), contents);
}

} // namespace Tessarine
