#pragma once

#include "engine/core/Event.h"
#include "services/config/CachedConfigFile.h"
#include "services/config/NullLog.h"
#include "services/tunables/IValueProvider.h"
#include "services/tunables/SSTData.h"

namespace Tessarine {

/// Fetches and caches the tunables file from one fixed address.
class CustomURLYarmClient final : public CachedConfigFile {
public:
    CustomURLYarmClient(std::string remoteURL, std::string localFileName, Kestro::Utilities::IHttp& http, ILog& log);

    bool HasOnlineData() const { return hasData; }

    /// Empty until a body has been parsed; each download replaces it whole.
    const SSTData& Data() const { return sstData; }

    Engine::Event<> OnRemoteDataLoaded;

private:
    std::string GetYARMUrl() const override { return remoteURL; }
    bool ProcessJsonResponse(const std::string& body) override;
    void OnDownloaded() override { OnRemoteDataLoaded(); }

    std::string remoteURL;
    SSTData sstData;
    bool hasData = false;
};

/// Answers lookups from the downloaded tunables file. The cached copy is there as soon as the provider is.
class YarmSSTProvider final : public ISSTProvider, public Engine::Tracked {
public:
    /// Without a logger, messages are discarded.
    YarmSSTProvider(std::string url, std::string localFileName, ILog* logger = nullptr);

    /// Downloads the file unless that was tried within the last five minutes.
    void Update() { client.Update(); }

    bool HasOnlineData() const override { return client.HasOnlineData(); }
    void OnDestroy() override;

    bool HasKey(std::string_view key) const override;
    std::optional<std::string> FindStringProperty(std::string_view key) const override;
    int GetIntProperty(std::string_view key, int defaultValue) const override;
    bool GetBoolProperty(std::string_view key, bool defaultValue) const override;
    float GetFloatProperty(std::string_view key, float defaultValue) const override;
    const std::vector<std::string>& GetKeys() const { return client.Data().Keys; }

    /// Raised after each download that parsed.
    Engine::Event<> OnYarmDataLoaded;

private:
    NullLog silentLog;
    CustomURLYarmClient client;
};

} // namespace Tessarine
