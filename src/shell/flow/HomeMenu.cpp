/*
 * Drives the title menu and its way into the game. The social buttons follow the Facebook state,
 * which Refresh reads afresh whenever a login, loaded request data or a new age could have changed
 * it. Play runs in two steps: the click starts the exit animation, and the end of that animation
 * reports the constellation figures and presses the start button. A separate small component
 * announces the title scene, which is the event that TzvApp::OnMainMenuLoaded waits for.
 */
#include "shell/flow/HomeMenu.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "engine/animation/Animator.h"
#include "features/constellations/ConstellationEvents.h"
#include "features/constellations/ConstellationsPlayerProfile.h"
#include "shell/hud/Hud.h"
#include "shell/legal/AgeCompliance.h"
#include "social/SocialFactory.h"
#include "social/SocialHelpers.h"
#include "social/gifts/FacebookRequestManager.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {

// The method names are what the scene's buttons and animations call, so a name changed here must
// change there too.
void HomeMenu::Describe(Engine::Fields<HomeMenu>& fields)
{
    fields.Add("SettingsDialogPrefab", &HomeMenu::SettingsDialogPrefab);
    fields.Add("Animator", &HomeMenu::Animator);
    fields.Add("StartButton", &HomeMenu::StartButton);
    fields.Add("FacebookConnectButton", &HomeMenu::FacebookConnectButton);
    fields.Add("FacebookConnectObject", &HomeMenu::FacebookConnectObject);
    fields.Add("InviteFriendsButton", &HomeMenu::InviteFriendsButton);
    fields.Method("OnFacebookConnectClick", &HomeMenu::OnFacebookConnectClick);
    fields.Method("OnSettingsClick", &HomeMenu::OnSettingsClick);
    fields.Method("OnStoreClick", &HomeMenu::OnStoreClick);
    fields.Method("OnPlayButtonClick", &HomeMenu::OnPlayButtonClick);
    fields.Method("OnExitFinished", &HomeMenu::OnExitFinished);
}

void HomeMenu::OnFirstRun()
{
    // The event's arguments are ignored, since Refresh asks for the current state itself.
    SocialFactory::Facebook().OnSocialNetworkLoginChanged.Add(this, [this](auto, auto) { Refresh(); });
    FacebookRequestManager::Instance().OnDataLoaded.Add(this, &HomeMenu::Refresh);
    App::EventManager().RegisterListenerForEvent<Events::CorvelRefreshAgeSuccess>(this, [this](auto&) { Refresh(); });
    // Sets the first state directly, as none of the three events above need come after this point.
    Refresh();
}

// Compliant and logged out shows the connect object; compliant and logged in shows the invite
// button; not compliant hides both, whatever the login. The two are therefore never switched on
// together.
void HomeMenu::Refresh()
{
    const bool isCompliant = SocialFactory::Facebook().IsCompliantForSocialFeatures();
    const bool isAuthenticated = SocialFactory::Facebook().IsAuthenticated();
    FacebookConnectObject->SetActive(isCompliant && !isAuthenticated);
    InviteFriendsButton->SetActive(isCompliant && isAuthenticated);
}

void HomeMenu::OnFacebookConnectClick()
{
    LogInIfPossible();
}

void HomeMenu::OnSettingsClick()
{
    DialogManager::Instance()->ShowDialog(SettingsDialogPrefab);
}

void HomeMenu::OnStoreClick()
{
    Hud::Instance()->ShowCoinStore("Splash Coin HUD", true);
}

void HomeMenu::OnPlayButtonClick()
{
    // Nothing is loaded yet. The rest waits for the animation to call OnExitFinished, so an "Exit"
    // animation without that call would leave the player on the title.
    Animator->Play("Exit");
}

void HomeMenu::OnExitFinished()
{
    const ConstellationsController& constellations =
        Meta::ConstellationsPlayerProfile::Local().constellationsController();
    // Sent before the button is pressed, because the press can start a change of scene.
    App::EventManager().SendEvent(Events::ConstellationsMetadata{
        .PendingStars = constellations.pendingStarCount(),
        .CurrentConstellationIndex = constellations.currentConstellationIndex(),
        .CurrentSubConstellationIndex = constellations.currentSubConstellationIndex(),
    });

    // The start button's UIButtonEnterGame decides between the map and the first level.
    StartButton->Send("OnClick");
}

void HomeMenuLoader::Describe(Engine::Fields<HomeMenuLoader>& fields)
{
    fields.Add("homeMenu", &HomeMenuLoader::homeMenu);
    fields.Method("EnableHomeMenu", &HomeMenuLoader::EnableHomeMenu);
}

// Announces the scene from a component's first run, so placing the component in a scene is what
// makes that scene count as the main menu.
void SendMainMenuLoadedMessage::OnFirstRun()
{
    App::EventManager().SendEvent<Events::MainMenuLoaded>();
}

} // namespace Tessarine
