#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/time/DateTime.h"
#include "services/tunables/SSTInjectionManager.h"

#include <memory>

namespace Tessarine {

class ABTestIterable;
class YarmSSTProvider;

/// The game's remote configuration: named values from a file on the server, with a cache for starts without network.
///
/// The file is fetched at start and on each return to the foreground, at most every five minutes. Until `Initialize`
/// has run and there is data, every lookup gives the caller's default.
class ServerSideTunablesManager final : public Engine::Component, public IValueProvider {
public:
    ServerSideTunablesManager();
    ~ServerSideTunablesManager() override;

    /// Made on first use, not initialized, on an object that outlives scenes.
    static ServerSideTunablesManager& Instance();
    static void CreateInstance();

    /// Chooses the file that the next `Initialize` asks for.
    static void Configure(std::string environment, std::string gameShortName, std::string platform,
                          std::string version);

    /// Replaces the manager by a new one, not yet initialized, that keeps the injectors.
    static void ReinitializeInstance(std::string environment, std::string gameShortName, std::string platform,
                                     std::string version);

    static std::string GetSSTURL();

    /// A tester's tag selects a test file on the server, or with a slash in it a file on the device. A new tag takes
    /// effect at the next launch; clearing it takes effect at once.
    static void SetTestUserTag(const std::string& tag);
    static std::string GetTestUserTag();
    static void ClearTestUserTag();
    static bool UseTestUserTag() { return !GetTestUserTag().empty(); }
    static bool IsTestUserTagLocal();
    /// True once after each tag that was set, for the screen on which testers type it.
    static bool PopTestUserTagInput();

    /// Whether split tests may come from a service of their own. The game has none, and nothing asks.
    static bool ShouldUseSWRVE() { return true; }

    /// Raised by `Initialize` with the address and the name of the cache file.
    static Engine::Event<const std::string&, const std::string&>& OnYarmClientInitialized();

    /// Reads and applies the cache, and starts the download. Only the first call does anything.
    void Initialize();

    /// True once there is data, cached or downloaded.
    bool HasOnlineData() const;

    bool HasKey(std::string_view key) const override;
    std::optional<std::string> FindStringProperty(std::string_view key) const override;
    int GetIntProperty(std::string_view key, int defaultValue) const override;
    bool GetBoolProperty(std::string_view key, bool defaultValue) const override;
    float GetFloatProperty(std::string_view key, float defaultValue) const override;

    /// A text tunable read as a date in UTC, whatever time zone it names.
    Engine::DateTime GetDateTimeProperty(std::string_view key, Engine::DateTime defaultValue) const;

    /// The server's description of a store offer.
    std::optional<std::string> GetOfferString(std::string_view offerKey) const;

    /// Replaces an injector with the same prefix. If there is data, all of it is applied again at once.
    void RegisterVariableInjector(std::shared_ptr<IVariableInjector> injector);

    /// For content that is exchanged while the game runs: `exchange` finds the built-in values in place, and the data
    /// is then applied to what it leaves.
    void ExchangeContent(const std::function<void()>& exchange);

    /// The player's split-test groups, for telemetry.
    std::string GetTestAssignmentSummaryString() const;

    /// Raised whenever data has been applied, when the injected members already hold their new values.
    Engine::Event<> changed;

    /// Raised once, when there is data; with true if this device never had any before.
    Engine::Event<bool> OnAllClientsHaveOnlineData;

private:
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override;
    void OnDestroy() override;

    Engine::Routine DownloadAtEndOfFrame();
    Engine::Routine WaitForOnlineData();
    void DataChanged();

    /// Null until `Initialize`.
    std::unique_ptr<YarmSSTProvider> provider;

    /// The game runs no split tests at present.
    ABTestIterable* splitTestProvider = nullptr;
    SSTInjectionManager injectionManager;
    bool dataChangedWasCalled = false;
};

} // namespace Tessarine
