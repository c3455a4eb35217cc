/*
 * Turns a JSON body into typed tables and answers tunable lookups from them. The client keeps the
 * last body that parsed, and the provider reads it afresh on each call, so new data shows at once.
 * The provider passes the client's load event on to its own listeners until `OnDestroy` ends the
 * subscription.
 */
#include "services/tunables/YarmSSTProvider.h"

#include "app/net/OrreryHttp.h"

namespace Tessarine {

CustomURLYarmClient::CustomURLYarmClient(std::string remoteURL, std::string localFileName,
                                         Kestro::Utilities::IHttp& http, ILog& log)
    : CachedConfigFile(std::move(localFileName), http, log), remoteURL(std::move(remoteURL))
{
    // Called from this body, virtual calls reach this class's overrides and its members are
    // already built; in the base constructor neither would hold.
    LoadCache();
    log.Debug("Yarm URL set: " + this->remoteURL);
}

bool CustomURLYarmClient::ProcessJsonResponse(const std::string& body)
{
    // Parsing into a local first leaves the earlier data untouched when a body fails.
    std::optional<SSTData> parsed = SSTData::Parse(body);
    if (!parsed) {
        return false;
    }
    sstData = std::move(*parsed);
    hasData = true;
    return true;
}

YarmSSTProvider::YarmSSTProvider(std::string url, std::string localFileName, ILog* logger)
    : client(std::move(url), std::move(localFileName), Kestro::Utilities::OrreryHttp::GetInstance(),
             logger ? *logger : silentLog)
{
    client.OnRemoteDataLoaded.Add(this, [this] { OnYarmDataLoaded(); });
}

void YarmSSTProvider::OnDestroy()
{
    client.OnRemoteDataLoaded.RemoveAll(this);
}

bool YarmSSTProvider::HasKey(std::string_view key) const
{
    return std::ranges::find(GetKeys(), key) != GetKeys().end();
}

std::optional<std::string> YarmSSTProvider::FindStringProperty(std::string_view key) const
{
    return SSTData::Find(client.Data().StringProperties, key);
}

int YarmSSTProvider::GetIntProperty(std::string_view key, int defaultValue) const
{
    // Looks in the integer table alone, so a key held under another type gives the default.
    return SSTData::Find(client.Data().IntProperties, key).value_or(defaultValue);
}

bool YarmSSTProvider::GetBoolProperty(std::string_view key, bool defaultValue) const
{
    return SSTData::Find(client.Data().BoolProperties, key).value_or(defaultValue);
}

float YarmSSTProvider::GetFloatProperty(std::string_view key, float defaultValue) const
{
    return SSTData::Find(client.Data().FloatProperties, key).value_or(defaultValue);
}

} // namespace Tessarine
