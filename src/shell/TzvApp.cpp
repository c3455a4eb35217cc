/*
 * Brings the application up in stages and then passes system events on to it. `OnCreate` claims
 * the single instance, makes the service slots and starts a routine that builds the platform,
 * waits for the asset bundles, builds the game services and launches the initialisers over several
 * frames. Their completions count down to the choice of the first scene. The order matters, since
 * later stages read slots that earlier ones filled.
 */
#include "shell/TzvApp.h"

#include "app/App.h"
#include "app/IHeartbeatProvider.h"
#include "app/IInitialize.h"
#include "app/IPlayer.h"
#include "app/TimeScaleManager.h"
#include "app/debug/Logger.h"
#include "app/events/EventManager.h"
#include "app/events/PlatformEvents.h"
#include "app/localization/Localizer.h"
#include "app/platform/MobilePlatform.h"
#include "app/platform/notifications/MobileLocalNotifications.h"
#include "audio/SoundBankManager.h"
#include "audio/SoundManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/descriptors/Descriptors.h"
#include "content/meta/DeviceCapsList.h"
#include "content/meta/MetagameDescription.h"
#include "engine/io/Settings.h"
#include "engine/platform/Device.h"
#include "engine/platform/Screen.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/scene/Time.h"
#include "engine/util/Text.h"
#include "features/charms/chests/SpawnedTreasureChestTrackedData.h"
#include "features/rewards/chicken/SurpriseChickenManager.h"
#include "profile/IMetagame.h"
#include "profile/achievements/AchievementTracker.h"
#include "profile/meta/DynamicDifficulty.h"
#include "profile/save/LocalStorage.h"
#include "services/ads/difficulty/DDAFennixProvider.h"
#include "services/ads/video/SupersonicManager.h"
#include "services/links/DeepLinkController.h"
#include "services/links/PartnerAffiliations.h"
#include "services/tunables/KillSwitchService.h"
#include "services/tunables/SSTUnlockService.h"
#include "shell/flow/GameStateProvider.h"
#include "shell/flow/SceneNavigator.h"
#include "shell/legal/AgeCompliance.h"
#include "shell/platform/PlugIns.h"
#include "shell/platform/StaticOrreryPlatform.h"
#include "shell/startup/SceneTrampoline.h"
#include "shell/startup/WeakGraphics.h"
#include "store/purchase/MTXDecider.h"
#include "store/serveroffers/PromotionCloudStorageHelper.h"
#include "ui/BackButton.h"

namespace Tessarine {

using Engine::Handle;
using Engine::SceneObject;
using Platform::HardwareDevice;

namespace {

// At 240 frames a second, waiting for a frame costs about 4 ms, against about 33 ms at 30.
constexpr int START_UP_FRAME_RATE = 240;

Handle<TzvApp> theApp;

/// An object that outlives scene changes; none for a template that the boot scene does not give.
Handle<SceneObject> InstantiateLasting(Handle<SceneObject> prefab, const std::string& name)
{
    if (!prefab) {
        return nullptr;
    }
    const Handle<SceneObject> object = Engine::Instantiate(prefab);
    object->SetName(name);
    object->KeepAcrossScenes();
    return object;
}

// Prefers an object that is already present, so a scene that carries its own does not get a second
// one.
Handle<SceneObject> FindOrInstantiate(const std::string& tag, Handle<SceneObject> prefab)
{
    const Handle<SceneObject> found = Engine::FindObjectWithTag(tag);
    return found ? found : InstantiateLasting(prefab, tag);
}

// Unfamiliar text becomes `Unknown` rather than `None`, so it is not mistaken for a lost
// connection.
NetworkMonitorStatus StatusFromMessage(std::string_view message)
{
    if (message == "NetworkReachabilityWifi") {
        return NetworkMonitorStatus::Wifi;
    }
    if (message == "NetworkReachability3G") {
        return NetworkMonitorStatus::Data3G;
    }
    return message == "NetworkReachabilityNone" ? NetworkMonitorStatus::None : NetworkMonitorStatus::Unknown;
}

void HoldUpright()
{
    Engine::Device::Instance().orientation = Engine::Device::Orientation::Portrait;
}

void SaveNow()
{
    Persistence::LocalStorage::Instance().DoLocalSavesImmediately(true);
}

} // namespace

void TzvApp::Describe(Engine::Fields<TzvApp>& fields)
{
    fields.Add("SceneTrampoline", &TzvApp::sceneTrampoline);
    fields.Add("HUDPrefab", &TzvApp::HUDPrefab);
    fields.Add("WwiseSoundEnginePrefab", &TzvApp::WwiseSoundEnginePrefab);
    fields.Add("MTXPrefab", &TzvApp::MTXPrefab);
    fields.Add("FUEStatTrackerPrefab", &TzvApp::FUEStatTrackerPrefab);
    fields.Add("DeepLinkControllerPrefab", &TzvApp::DeepLinkControllerPrefab);
    fields.Add("DeviceList", &TzvApp::DeviceList);
    fields.Add("bundleManager", &TzvApp::bundleManager);
    fields.Add("Initializers", &TzvApp::Initializers);
    fields.Add("metagameDescription", &TzvApp::metagameDescription).Tunable();
    fields.Method("LoadTitleScreen", &TzvApp::LoadTitleScreen);
    // This text must match the method name that `OnCreate` gives to the network monitor.
    fields.Method("OnNetworkStatusChanged", &TzvApp::OnNetworkStatusChanged);
    fields.Method("GetAdvertiserIDCallBack", &TzvApp::GetAdvertiserIDCallBack);
}

Handle<TzvApp> TzvApp::Instance()
{
    return theApp;
}

// Virtual, so that a subclass can supply another navigator. `BuildGameServices` calls it well
// after construction, when an override is in force.
std::shared_ptr<ISceneNavigator> TzvApp::NewSceneNavigator()
{
    return std::make_shared<SceneNavigator>();
}

void TzvApp::OnCreate()
{
    if (App::HasInstance()) {
        SetEnabled(false);
        Engine::Destroy(Owner());
        return;
    }
    Owner().KeepAcrossScenes();
    theApp = this;
    services = std::make_shared<AppServices>();
    // Published while most slots are still empty: the event bus and heartbeat can be used at once,
    // but the checked accessors throw until their services are built.
    App::SetInstance(services);

    services->plugIns = &PlugIns::Instance();
    services->plugIns->InitializeVersionCheck();
    services->plugIns->RegisterNetworkMonitor(Owner().Name(), "OnNetworkStatusChanged");
    services->EventManager().RegisterListenerForEvent<Events::MainMenuLoaded>(this, &TzvApp::OnMainMenuLoaded);

    const std::string environment = AppEnvironment::NameOf(AppEnvironment::GetEnvironmentType());
    // Must come before `StartUp`, which waits for this manager to report that it is initialised.
    bundleManager->Configure(*services, Engine::Text::ToLower(environment), "android");
    StartRoutine(StartUp());
}

void TzvApp::OnFirstRun()
{
    // Each service gets a frame of its own to start in, and there is nothing to see yet.
    Engine::Screen::Instance().SetTargetFrameRate(START_UP_FRAME_RATE);
    StartRoutine(BeatEverySecond());
}

void TzvApp::OnUpdate()
{
    cheatToggler.Update();
    // Unscaled time keeps the manager moving while the game is slowed or stopped; scaled time
    // would stand still at a scale of zero.
    timeScale->Advance(Engine::Time::UnscaledDelta());
}

Engine::Routine TzvApp::StartUp()
{
    // Makes `timeScale`, which `OnUpdate` dereferences on each frame, so it has to stay ahead of
    // the first wait.
    BuildPlatform();
    while (!bundleManager->Initialized()) {
        co_await Engine::NextFrame();
    }
    BuildGameServices();

    // The whole count is set before any initialiser starts. Counting up one by one would let an
    // initialiser that finishes at once bring the count back to zero and choose the scene early.
    // With three entries it runs 3, 2, 1, 0, and the last completion chooses the scene.
    initializationsInProgress = static_cast<int>(Initializers.size());
    // With no entries nothing calls `InitCompleted`, so the scene is chosen directly.
    if (Initializers.empty()) {
        TrySceneTrampoline();
    }
    for (const Handle<Engine::Component>& entry : Initializers) {
        co_await Engine::NextFrame();
        StartInitializer(entry);
    }

    // The loop above spaces out the launches but does not wait for completions, so an initialiser
    // may still be at work from here on.
    co_await Engine::NextFrame();
    StartLastingObjects();
    // The player is published by an initialiser. If the slot is still empty at this point, the
    // player services are not started.
    if (services->HasLocalPlayer()) {
        StartPlayerServices();
    }
    // Replaces the fast rate that `OnFirstRun` set for start-up.
    services->platform->HardwareDevice().SetFrameRate(HardwareDevice::FrameRates::Low);
}

void TzvApp::BuildPlatform()
{
    HalveResolutionOnWeakGraphics();
    // Text that does not parse as a flag counts as off.
    const bool isBoardLogged = Engine::Text::ParseBool(Engine::Settings::Get("board.log")).value_or(false);
    for (const char* channel : {"Commands", "Actions", "Transitions"}) {
        Logger::SetFormat(channel, isBoardLogged ? Logger::FormatStyle::Plain : Logger::FormatStyle::Off);
    }
    // Held twice: the slot offers the interface, while `timeScale` keeps the concrete type that
    // `OnUpdate` advances.
    timeScale = std::make_shared<TimeScaleManager>();
    services->timeScaleManager = timeScale;

    // Descriptor sets take their size from the descriptors, so these load before anything can make one.
    Descriptors::Instance();

    services->platform = std::make_shared<Platform::MobilePlatform>(
        std::make_unique<Platform::MobileHardwareDevice>(), std::make_unique<Platform::TimeOfDayClock>(),
        std::make_unique<Platform::MobileLocalNotifications>());
    if (DeviceList) {
        const HardwareDevice::DeviceCaps caps = DeviceCapsList::GetPerfCapsOverride(services->plugIns->GetDeviceName());
        // `None` means that there is no override, and the hardware device keeps the capabilities
        // it has.
        if (caps != HardwareDevice::DeviceCaps::None) {
            services->platform->HardwareDevice().SetPerfCaps(caps);
        }
    }
}

void TzvApp::BuildGameServices()
{
    metagameDescription->Initialize();
    services->gameState = std::make_shared<GameStateProvider>();
    services->sceneNavigator = NewSceneNavigator();
    services->localizer = std::make_shared<Localizer>(*services->plugIns);
    services->plugIns->ShowUpgradeDialog(false);
}

void TzvApp::StartInitializer(Handle<Engine::Component> entry)
{
    // The result is empty both for an empty entry and for a component of the wrong type, so one
    // branch handles both.
    const Handle<IInitialize> initializer = entry.As<IInitialize>();
    if (!initializer) {
        const std::string name = entry ? Engine::NameOfType(typeid(*entry.Get())) : "nothing";
        Engine::Log::Error("Tried to initialize: {} that doesn't implement IInitialize.", name);
        // A bad entry still counts as finished; otherwise the count could not reach zero and no
        // scene would be chosen.
        InitCompleted();
        return;
    }
    // The callback may come after the root is gone, so it holds a handle and tests it. An
    // initialiser must call it exactly once: a second call would use up another one's place in the
    // count.
    initializer->Initialize([root = Handle<TzvApp>(this)] {
        if (root) {
            root->InitCompleted();
        }
    });
}

void TzvApp::InitCompleted()
{
    if (--initializationsInProgress == 0) {
        TrySceneTrampoline();
    }
}

bool TzvApp::TrySceneTrampoline()
{
    if (!sceneTrampoline) {
        return false;
    }
    sceneTrampoline->ChooseScene();
    OrreryPlatform::StaticOrreryPlatform::Get().OnSplashDone();
    return true;
}

void TzvApp::StartLastingObjects()
{
    if (const Handle<SceneObject> soundEngine = FindOrInstantiate("SoundEngine", WwiseSoundEnginePrefab)) {
        services->soundManager = soundEngine->Find<Kestro::Audio::SoundManager>();
    }
    // Set before the Hud and the objects after it are made, so code that runs during their
    // creation already sees the application as initialised.
    services->isInitialized = true;

    InstantiateLasting(HUDPrefab, "Hud");

    if (!OrreryPlatform::StaticOrreryPlatform::Get().IsMobile()) {
        MTX::InitCanvasMTXManger();
        // No notification of the native SDK will ask for it.
        MTX::GetManager().BuildCatalogMap();
    }
    if (const Handle<SceneObject> decider = FindOrInstantiate("MTXDecider", MTXPrefab)) {
        services->mtxDecider = decider->Find<MTXDecider>();
    }

    InstantiateLasting(FUEStatTrackerPrefab, "FUEStatTracker");

    // There may be no sound bank manager, in which case the global banks are skipped.
    if (auto* soundBanks = Kestro::Audio::SoundManager::GetSoundBankManager()) {
        soundBanks->LoadGlobalSoundBanks();
    }
}

void TzvApp::StartPlayerServices()
{
    DynamicDifficulty::Instance().Initialize(*this);
    DDAFennixProvider::Instance().Initialize();
    SurpriseChickenManager::Instance().Initialize();
    PromotionCloudStorageHelper::Initialize();
    // `LocalPlayer` throws while its slot is empty, which is why `StartUp` checks for a player
    // before calling this method.
    services->LocalPlayer().Metagame().PostInit();

    if (const Handle<SceneObject> links = InstantiateLasting(DeepLinkControllerPrefab, "DeepLinkController")) {
        services->deepLinkController = links->Find<DeepLinkController>();
    }

    Meta::AchievementTracker::Create();
    SpawnedTreasureChestTrackedData::Create();
    PartnerAffiliations::Create();
    SSTUnlockService::Initialize();
    KillSwitchService::Instance().Initialize();
    AgeCompliance::GetInstance().Initialize();
}

// The first beat goes out before any wait. Each wait begins after the listeners have returned, so
// a slow listener pushes later beats back.
Engine::Routine TzvApp::BeatEverySecond()
{
    while (true) {
        services->heartbeat->OnHeartbeatPerSecond();
        co_await Engine::Seconds(1);
    }
}

void TzvApp::LoadTitleScreen()
{
    services->SceneNavigator().LoadLevel(SceneNavigator::MainMenuSceneName, false);
    // The root's own object must carry a `BackButton` component.
    Owner().Find<Meta::BackButton>()->SetEnabled(false);
}

void TzvApp::OnNetworkStatusChanged(const std::string& message)
{
    // A root that withdrew in `OnCreate` has no services, and a message that reaches it is
    // dropped.
    if (services) {
        services->EventManager().SendEvent(Events::NetworkMonitorEvent{StatusFromMessage(message)});
    }
}

void TzvApp::GetAdvertiserIDCallBack(const std::string& data)
{
    // The setter belongs to the concrete class, so with another implementation of the interface
    // the identifier is ignored.
    if (auto* android = dynamic_cast<PlugIns*>(services->plugIns)) {
        android->SetAndroidAdvertisingId(data);
    }
}

void TzvApp::OnApplicationPause(bool paused)
{
    if (paused) {
        // Saving comes first because Android may end a paused application without further notice.
        SaveNow();
        SupersonicManager::Instance().OnPause();
        App::PlugIns().OnApplicationPause();
    } else {
        HoldUpright();
        SupersonicManager::Instance().OnResume();
        App::PlugIns().OnApplicationResume();
    }
}

void TzvApp::OnApplicationFocus(bool focused)
{
    if (focused) {
        // Focus can return without a pause having taken place, so the orientation is set here as
        // well as on resume.
        HoldUpright();
    }
}

void TzvApp::OnApplicationQuit()
{
    // Progress is written before the root is destroyed.
    SaveNow();
    Engine::Destroy(Owner());
}

} // namespace Tessarine
