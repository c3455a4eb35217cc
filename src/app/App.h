#pragma once

#include "app/IApplication.h"

namespace Tessarine {

/// The locator through which every part of the game reaches the application's services.
class App {
public:
    static bool HasInstance();
    /// Throws std::logic_error before the application root exists.
    static IApplication& Instance();
    /// The services outlive the root's scene object, so that destroy callbacks can still use them at shutdown.
    static void SetInstance(std::shared_ptr<IApplication> application);

    static IPlayer& LocalPlayer() { return Instance().LocalPlayer(); }
    static Platform::IPlatform& Platform() { return Instance().Platform(); }
    static ILocalizer& Localizer() { return Instance().Localizer(); }
    static IEventManager& EventManager() { return Instance().EventManager(); }
    static IGameStateProvider& GameState() { return Instance().GameState(); }
    static ISceneNavigator& SceneNavigator() { return Instance().SceneNavigator(); }
    static IPlugIns& PlugIns() { return Instance().PlugIns(); }
    static IHeartbeatProvider& Heartbeat() { return Instance().Heartbeat(); }
    static ITimeScaleManager& TimeScaleManager() { return Instance().TimeScaleManager(); }
    static Kestro::Audio::SoundManager* SoundManager() { return Instance().SoundManager(); }
};

} // namespace Tessarine
