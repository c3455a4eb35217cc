#include "support/ServicesTest.h"

#include "app/App.h"
#include "app/TimeScaleManager.h"
#include "app/localization/Localizer.h"
#include "app/platform/MobilePlatform.h"
#include "app/platform/notifications/MobileLocalNotifications.h"
#include "engine/scene/World.h"
#include "shell/GameTypes.h"
#include "shell/flow/GameStateProvider.h"
#include "shell/flow/SceneNavigator.h"
#include "shell/platform/PlugIns.h"

namespace Testing {

using namespace Tessarine;

ServicesTest::ServicesTest(const std::string& locale)
    : phone({.locale = locale}), services(std::make_shared<AppServices>())
{
    RegisterGameTypes();
    App::SetInstance(services);
    services->plugIns = &PlugIns::Instance();
    services->timeScaleManager = std::make_shared<TimeScaleManager>();
    services->platform = std::make_shared<Platform::MobilePlatform>(
        std::make_unique<Platform::MobileHardwareDevice>(), std::make_unique<Platform::TimeOfDayClock>(),
        std::make_unique<Platform::MobileLocalNotifications>());
    services->gameState = std::make_shared<GameStateProvider>();
    services->sceneNavigator = std::make_shared<SceneNavigator>();
    // The localizer is built from the plug-ins slot, so that slot has to be filled before this
    // line.
    services->localizer = std::make_shared<Localizer>(*services->plugIns);
    // Set last, when the slots above are filled.
    services->isInitialized = true;
}

ServicesTest::~ServicesTest()
{
    // While the phone still answers.
    Engine::World::Instance().Shutdown();
}

} // namespace Testing
