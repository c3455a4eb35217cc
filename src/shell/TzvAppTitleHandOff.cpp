/*
 * Finishes the game's start-up when the title scene reports that it has loaded. One event handler
 * does the work in a fixed order: social managers, metrics and gifting, then notification channels
 * and the objects that follow them, then tracking and push registration. Push registration has to
 * wait for an id that may not be there yet, so it is handed to a routine that checks once a frame.
 * The handler takes itself off the event first, and a flag guards the push step separately.
 */
#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/platform/IPlatform.h"
#include "app/platform/notifications/ILocalNotifications.h"
#include "features/rewards/chicken/SurpriseChickenNotifications.h"
#include "features/rewards/daily/DailyChallengesNotifications.h"
#include "sdk/environment/CorvelBridge_TarquelEnvironment.h"
#include "sdk/tracking/CorvelBridge_Tracking.h"
#include "shell/TzvApp.h"
#include "shell/legal/AgeCompliance.h"
#include "shell/platform/StaticOrreryPlatform.h"
#include "shell/startup/PushRegistration.h"
#include "shell/startup/UsageSharing.h"
#include "social/SocialFactory.h"
#include "social/SocialTrackedData.h"
#include "social/friends/FriendProgressManager.h"
#include "social/gifts/FacebookRequestManager.h"
#include "social/gifts/GiftingManager.h"
#include "store/lives/LivesNotifications.h"
#include "telemetry/CorvelMetrics.h"
#include "telemetry/WendermoorObject.h"

// What the root starts once per run, when there is a profile and a title screen.

namespace Tessarine {
namespace {

// Called before the notification objects are made, so the channels already exist when those
// objects are constructed.
void CreateNotificationChannels()
{
    Platform::ILocalNotifications& notifications = App::Platform().LocalNotifications();
    notifications.CreateNotificationChannel("Lives", "Channel for notifications related to Lives.");
    notifications.CreateNotificationChannel("DailyChallenges",
                                            "Channel for notifications related to Daily Challenges.");
    notifications.CreateNotificationChannel("SurpriseChicken",
                                            "Channel for notifications related to Surprise Chicken.");
    notifications.CreateNotificationChannel("TreasureChest", "Channel for notifications related to Treasure Chest.");
    notifications.CreateNotificationChannel("Crafting", "Channel for notifications related to Crafting.");
}

} // namespace

void TzvApp::OnMainMenuLoaded(const Events::MainMenuLoaded&)
{
    // The title scene can load again, for example after SceneNavigator::GoToMainMenu. Without this
    // step a second load would initialize the managers again and replace the three notification
    // objects below.
    App::EventManager().UnregisterListenerForEvent<Events::MainMenuLoaded>(this, &TzvApp::OnMainMenuLoaded);

    FriendProgressManager::Initialize(*this);
    for (const auto network :
         {SocialNetwork::Facebook, SocialNetwork::AppleGameCenter, SocialNetwork::GoogleGameService}) {
        SocialFactory::GetSocialNetworkManager(network)->Initialize();
    }
    services->socialTrackedData = SocialTrackedData::Instance();
    CorvelMetrics::Instance().Initialize();
    services->fbRequestManager = FacebookRequestManager::Instance();
    GiftingManager::Instance().Initialize();
    WendermoorObject::Instance();
    OrreryPlatform::StaticOrreryPlatform::Get().InitializeSupersonic();

    CreateNotificationChannels();
    livesNotifications = std::make_shared<LivesNotifications>();
    dailyChallengesNotifications = std::make_shared<DailyChallengesNotifications>();
    surpriseChickenNotifications = std::make_shared<SurpriseChickenNotifications>();

    // Set on both outcomes, so a refusal switches tracking off explicitly and does not rely on its
    // default.
    CorvelBridge_Tracking::GetComponent().SetEnabled(IsUsageSharingAllowed());

    // The age is read once, here. The waiting routine keeps this value even if the age changes
    // before the id arrives.
    RegisterCorvelPushQLM(AgeCompliance::GetInstance().UserAge());
}

void TzvApp::RegisterCorvelPushQLM(int ageInYears)
{
    // The exchange sets the flag and returns its old value: the first call gets false and goes on,
    // the second gets true and leaves. The flag is set before the wait begins, so a call made
    // while the routine is still waiting is turned away too.
    if (std::exchange(pushNotificationRegistered, true)) {
        return;
    }
    const PushRegistration registration(ageInYears);
    // The registration is captured by copy because the local object is gone long before a routine
    // that waits for several frames gets to call Start.
    StartRoutine(InvokeWhenConditionIsTrue([registration] { registration.Start(); }, IsTarquelReady));
}

// Both functions are taken by value so that the coroutine owns them across its suspensions;
// references to the caller's temporaries would dangle after the first wait. The condition is
// tested before the first wait, so an action whose condition already holds runs without waiting
// for a frame.
Engine::Routine TzvApp::InvokeWhenConditionIsTrue(std::function<void()> action, std::function<bool()> condition)
{
    while (!condition()) {
        co_await Engine::NextFrame();
    }
    action();
}

// Ready means that the environment reports an id that is not empty. It takes no object, which lets
// it be passed as a plain function.
bool TzvApp::IsTarquelReady()
{
    return !CorvelBridge_TarquelEnvironment::GetComponent().GetTarquelId().empty();
}

} // namespace Tessarine
