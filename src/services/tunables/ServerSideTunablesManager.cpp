/*
 * Connects one cached and downloaded file of values to lookups, injected members and listeners.
 * The parts of the address and the tester's tag live in shared state that outlasts a manager, so
 * Configure has to run before the Initialize that builds the provider from them. Loads reported by
 * the provider end in DataChanged, which undoes the earlier writes, injects the current values and
 * raises `changed`. If there is no cached data at start, a polling routine raises the one-time
 * event later.
 */
#include "services/tunables/ServerSideTunablesManager.h"

#include "engine/io/Preferences.h"
#include "engine/scene/Lasting.h"
#include "engine/scene/SceneObject.h"
#include "profile/save/LocalPlayerSettings.h"
#include "services/config/ConfigurationHost.h"
#include "services/tunables/SSTReflectionUtil.h"
#include "services/tunables/SplitTests.h"
#include "services/tunables/YarmSSTProvider.h"

#include <fmt/format.h>

namespace Tessarine {
namespace {

constexpr std::string_view HAD_ONLINE_DATA_KEY = "allClientsLoadedOnlineDataOnce";
constexpr double ONLINE_DATA_POLL_SECONDS = 1;

/// What outlasts one manager.
struct SharedState {
    std::string environment;
    std::string gameName;
    std::string platform;
    std::string version;
    std::string testUserTag;
    bool isTestUserTagInputComplete = false;
    // ReinitializeInstance relies on this testing false once the manager is destroyed, so that
    // CreateInstance makes another.
    Engine::Handle<ServerSideTunablesManager> instance;
    Engine::Event<const std::string&, const std::string&> onYarmClientInitialized;
};

SharedState& Shared()
{
    // Built on the first call, so static objects elsewhere can use it whatever the order of their
    // construction.
    static SharedState state;
    return state;
}

std::string CacheFileName()
{
    // A local tag contains slashes and would not do as part of a file name, so it gets a fixed
    // one. Otherwise each tag has its own cache: "qa" gives "yarmSSTqa.v2.local", no tag
    // "yarmSST.v2.local".
    const bool isLocal = ServerSideTunablesManager::IsTestUserTagLocal();
    return isLocal ? "yarmSSTLocalFile.v2.local" : fmt::format("yarmSST{}.v2.local", Shared().testUserTag);
}

} // namespace

// Both are defined here because the header only declares YarmSSTProvider, and the unique_ptr needs
// the complete type to delete it.
ServerSideTunablesManager::ServerSideTunablesManager() = default;
ServerSideTunablesManager::~ServerSideTunablesManager() = default;

ServerSideTunablesManager& ServerSideTunablesManager::Instance()
{
    CreateInstance();
    return *Shared().instance;
}

void ServerSideTunablesManager::CreateInstance()
{
    if (!Shared().instance) {
        Shared().instance = Engine::CreateLasting<ServerSideTunablesManager>("_serverSideTunablesManager");
    }
}

void ServerSideTunablesManager::Configure(std::string environment, std::string gameShortName, std::string platform,
                                          std::string version)
{
    Shared().environment = std::move(environment);
    Shared().gameName = std::move(gameShortName);
    Shared().platform = std::move(platform);
    Shared().version = std::move(version);
}

void ServerSideTunablesManager::ReinitializeInstance(std::string environment, std::string gameShortName,
                                                     std::string platform, std::string version)
{
    // The injectors are moved out before the old manager is destroyed with its owner. The last
    // call to Instance then creates the new manager that receives them.
    SSTInjectionManager kept = std::move(Instance().injectionManager);
    Engine::DestroyNow(Instance().Owner());
    Configure(std::move(environment), std::move(gameShortName), std::move(platform), std::move(version));
    Instance().injectionManager = std::move(kept);
}

std::string ServerSideTunablesManager::GetSSTURL()
{
    const SharedState& shared = Shared();
    if (IsTestUserTagLocal()) {
        return "file://" + shared.testUserTag + ConfigurationHost::CacheBuster();
    }
    // Platform "android" and version "1.4" give "/sst/sst-v2-android-1.4.json" after the address;
    // the tag "qa" gives "/sst/test/sst-v2-android-qa.json".
    return fmt::format("{}/sst{}/sst-v2-{}-{}.json{}", ConfigurationHost::Address(shared.gameName, shared.environment),
                       UseTestUserTag() ? "/test" : "", shared.platform,
                       UseTestUserTag() ? shared.testUserTag : shared.version, ConfigurationHost::CacheBuster());
}

void ServerSideTunablesManager::SetTestUserTag(const std::string& tag)
{
    Shared().testUserTag = tag;
    // Clearing the tag also drops a pending signal, so PopTestUserTagInput reports only a tag that
    // was really entered.
    Shared().isTestUserTagInputComplete = !tag.empty();
    LocalPlayerSettings::SetTestUserTag(tag);
}

bool ServerSideTunablesManager::PopTestUserTagInput()
{
    return std::exchange(Shared().isTestUserTagInputComplete, false);
}

std::string ServerSideTunablesManager::GetTestUserTag()
{
    return Shared().testUserTag;
}

void ServerSideTunablesManager::ClearTestUserTag()
{
    // The empty tag has to be saved first, since Initialize reads the tag back from the settings.
    // The shared strings are then passed by value, so Configure can overwrite them from the
    // copies.
    SetTestUserTag("");
    ReinitializeInstance(Shared().environment, Shared().gameName, Shared().platform, Shared().version);
    Instance().Initialize();
}

bool ServerSideTunablesManager::IsTestUserTagLocal()
{
    return Shared().testUserTag.find_first_of("/\\") != std::string::npos;
}

Engine::Event<const std::string&, const std::string&>& ServerSideTunablesManager::OnYarmClientInitialized()
{
    return Shared().onYarmClientInitialized;
}

void ServerSideTunablesManager::Initialize()
{
    // The provider doubles as the mark that Initialize has run.
    if (provider) {
        return;
    }
    // Loaded before the address and the cache file name are formed, as both depend on the tag.
    Shared().testUserTag = LocalPlayerSettings::GetTestUserTag();
    const std::string url = GetSSTURL();
    provider = std::make_unique<YarmSSTProvider>(url, CacheFileName());
    OnYarmClientInitialized()(url, CacheFileName());
    provider->OnYarmDataLoaded.Add(this, &ServerSideTunablesManager::DataChanged);
    StartRoutine(DownloadAtEndOfFrame());
    // Registered before the check for cached data, so that the first DataChanged already finds
    // this injector. As no data has been applied yet, registering it injects nothing by itself.
    RegisterVariableInjector(std::make_shared<SSTReflectionInjector>());

    if (HasOnlineData()) {
        // Applied before the event is raised, so that its listeners find the injected values in
        // place.
        DataChanged();
        OnAllClientsHaveOnlineData(false);
    } else {
        StartRoutine(WaitForOnlineData());
    }
}

bool ServerSideTunablesManager::HasOnlineData() const
{
    return provider && provider->HasOnlineData();
}

bool ServerSideTunablesManager::HasKey(std::string_view key) const
{
    return provider && provider->HasKey(key);
}

std::optional<std::string> ServerSideTunablesManager::FindStringProperty(std::string_view key) const
{
    return provider ? provider->FindStringProperty(key) : std::nullopt;
}

int ServerSideTunablesManager::GetIntProperty(std::string_view key, int defaultValue) const
{
    return provider ? provider->GetIntProperty(key, defaultValue) : defaultValue;
}

bool ServerSideTunablesManager::GetBoolProperty(std::string_view key, bool defaultValue) const
{
    return provider ? provider->GetBoolProperty(key, defaultValue) : defaultValue;
}

float ServerSideTunablesManager::GetFloatProperty(std::string_view key, float defaultValue) const
{
    return provider ? provider->GetFloatProperty(key, defaultValue) : defaultValue;
}

Engine::DateTime ServerSideTunablesManager::GetDateTimeProperty(std::string_view key,
                                                                Engine::DateTime defaultValue) const
{
    // A text that does not parse as a date gives the caller's default.
    return Engine::DateTime::Parse(GetStringProperty(key, "")).value_or(defaultValue);
}

std::optional<std::string> ServerSideTunablesManager::GetOfferString(std::string_view offerKey) const
{
    return FindStringProperty(fmt::format("offer-{}", offerKey));
}

void ServerSideTunablesManager::RegisterVariableInjector(std::shared_ptr<IVariableInjector> injector)
{
    injectionManager.RegisterInjector(std::move(injector));
    if (dataChangedWasCalled) {
        // Applies the data through the earlier injectors too, because DataChanged starts by
        // undoing the reflection writes.
        DataChanged();
    }
}

void ServerSideTunablesManager::ExchangeContent(const std::function<void()>& exchange)
{
    // The undo must run while the old content is still in place, because the writes were made to
    // its members.
    SSTReflectionUtil::RevertAllChanges();
    exchange();
    if (dataChangedWasCalled) {
        DataChanged();
    }
}

std::string ServerSideTunablesManager::GetTestAssignmentSummaryString() const
{
    // Kept distinct from Summarize's "notAssigned", which means that the groups are known and the
    // player is in none.
    if (!splitTestProvider || !splitTestProvider->HasOnlineData()) {
        return "unavailable";
    }
    return ABTestAssignment::Summarize(splitTestProvider->GetGroupAssignments());
}

void ServerSideTunablesManager::OnApplicationPause(bool paused)
{
    // The app can return to the foreground before Initialize has made a provider.
    if (!paused && provider) {
        provider->Update();
    }
}

void ServerSideTunablesManager::OnApplicationQuit()
{
    SSTReflectionUtil::RevertAllChanges();
}

void ServerSideTunablesManager::OnDestroy()
{
    if (provider) {
        provider->OnDestroy();
    }
}

Engine::Routine ServerSideTunablesManager::DownloadAtEndOfFrame()
{
    // The wait lets Initialize finish, and code that runs later in the frame subscribe, before the
    // download is requested.
    co_await Engine::EndOfFrame();
    provider->Update();
}

Engine::Routine ServerSideTunablesManager::WaitForOnlineData()
{
    while (!HasOnlineData()) {
        co_await Engine::Seconds(ONLINE_DATA_POLL_SECONDS);
    }
    // The key is tested before the next line writes it; in the other order the event would always
    // carry false.
    OnAllClientsHaveOnlineData(!Engine::Preferences::HasKey(HAD_ONLINE_DATA_KEY));
    Engine::Preferences::SetString(HAD_ONLINE_DATA_KEY, "true");
}

void ServerSideTunablesManager::DataChanged()
{
    dataChangedWasCalled = true;
    // Undoing first returns a member to its built-in value when its key is gone from the new data:
    // built in as 5 and tuned to 8, it is 5 again. The provider is set whenever this method runs,
    // since the other callers test dataChangedWasCalled, which only this method sets.
    SSTReflectionUtil::RevertAllChanges();
    injectionManager.DataChanged(*this, provider->GetKeys());
    changed();
}

} // namespace Tessarine
