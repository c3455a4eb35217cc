#pragma once

#include "app/events/SceneEvents.h"
#include "devtools/cheats/CheatEventHandlers.h"
#include "engine/scene/SceneObject.h"
#include "shell/AppServices.h"

namespace Tessarine {

class LivesNotifications;
class DailyChallengesNotifications;
class DeviceCapsList;
class MetagameDescription;
class SceneTrampoline;
class SurpriseChickenNotifications;
class TimeScaleManager;

namespace Crafting {
class CraftingNotifications;
}

namespace Bundles {
class AssetBundleManager;
} // namespace Bundles

/// The application root: made by the boot scene, it lives for the whole run. It builds the services that App hands
/// out, starts the initialisers one per frame, chooses the first scene once all have reported back, and passes on
/// what the phone tells the application.
class TzvApp : public Engine::Component {
public:
    static constexpr const char* AUTOPLAY_FLAG = "autoplay";
    static constexpr const char* FULLSCREEN_FLAG = "fullscreen";

    static void Describe(Engine::Fields<TzvApp>& fields);

    /// False before the boot scene has loaded, and when something else stands in for the application.
    static Engine::Handle<TzvApp> Instance();

    /// For the initialisers that publish a service, such as the local player.
    AppServices& Services() const { return *services; }

    MetagameDescription& MetagameContent() const { return *metagameDescription; }

    void LoadTitleScreen();

    /// A phone has no command line.
    static bool HasCommandLineArg(std::string_view /*name*/) { return false; }
    static bool ShouldAutoPlay() { return HasCommandLineArg(AUTOPLAY_FLAG); }
    static bool ShouldRunFullScreen() { return HasCommandLineArg(FULLSCREEN_FLAG); }

    /// Made by the metagame initialiser.
    std::shared_ptr<Crafting::CraftingNotifications> craftingNotifications;

protected:
    virtual std::shared_ptr<ISceneNavigator> NewSceneNavigator();

    void OnCreate() override;

private:
    using Template = Engine::Handle<Engine::SceneObject>;

    void OnFirstRun() override;
    void OnUpdate() override;
    void OnApplicationPause(bool paused) override;
    void OnApplicationFocus(bool focused) override;
    void OnApplicationQuit() override;

    Engine::Routine StartUp();
    void BuildPlatform();
    void BuildGameServices();
    void StartInitializer(Engine::Handle<Engine::Component> entry);
    void InitCompleted();
    bool TrySceneTrampoline();
    void StartLastingObjects();
    void StartPlayerServices();

    Engine::Routine BeatEverySecond();

    void OnNetworkStatusChanged(const std::string& message);
    void GetAdvertiserIDCallBack(const std::string& data);

    // The hand-off at the first title screen, in TzvAppTitleHandOff.cpp.
    void OnMainMenuLoaded(const Events::MainMenuLoaded&);
    void RegisterCorvelPushQLM(int ageInYears);
    static Engine::Routine InvokeWhenConditionIsTrue(std::function<void()> action, std::function<bool()> condition);
    static bool IsTarquelReady();

    Engine::Handle<SceneTrampoline> sceneTrampoline;
    Template HUDPrefab;
    Template WwiseSoundEnginePrefab;
    Template MTXPrefab;
    Template FUEStatTrackerPrefab;
    Template DeepLinkControllerPrefab;
    DeviceCapsList* DeviceList = nullptr;
    Engine::Handle<Bundles::AssetBundleManager> bundleManager;
    /// In the order in which they start.
    std::vector<Engine::Handle<Engine::Component>> Initializers;
    MetagameDescription* metagameDescription = nullptr;

    std::shared_ptr<AppServices> services;
    std::shared_ptr<TimeScaleManager> timeScale;
    std::shared_ptr<DailyChallengesNotifications> dailyChallengesNotifications;
    std::shared_ptr<SurpriseChickenNotifications> surpriseChickenNotifications;
    Cheats::CheatMenuToggler cheatToggler;
    int initializationsInProgress = 0;
    std::shared_ptr<LivesNotifications> livesNotifications;
    bool pushNotificationRegistered = false;
};

} // namespace Tessarine
