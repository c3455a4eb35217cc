#include "app/flow/HomeMenu.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/ui/Hud.h"
#include "app/ui/dialogs/DialogManager.h"
#include "engine/animation/Animator.h"

namespace Tessarine {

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
    // TODO(social): subscribe Refresh to FacebookRequestManager::OnDataLoaded.
    Refresh();
}

void HomeMenu::Refresh()
{
    // TODO(social): take these two from the Facebook manager's IsCompliantForSocialFeatures and IsAuthenticated.
    const bool isCompliant = false;
    const bool isAuthenticated = false;
    FacebookConnectObject->SetActive(isCompliant && !isAuthenticated);
    InviteFriendsButton->SetActive(isCompliant && isAuthenticated);
}

void HomeMenu::OnFacebookConnectClick()
{
    // TODO(social): only if SocialFactory::CanAttemptSocialNetworkLogin(false): Login on the Facebook manager, then
    // refresh.
    Refresh();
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
    Animator->Play("Exit");
}

void HomeMenu::OnExitFinished()
{
    // TODO(constellations): send ConstellationsMetadata with the profile's pending stars and two current indexes.
    // The start button's UIButtonEnterGame decides between the map and the first level.
    StartButton->Send("OnClick");
}

void HomeMenuLoader::Describe(Engine::Fields<HomeMenuLoader>& fields)
{
    fields.Add("homeMenu", &HomeMenuLoader::homeMenu);
    fields.Method("EnableHomeMenu", &HomeMenuLoader::EnableHomeMenu);
}

void SendMainMenuLoadedMessage::OnFirstRun()
{
    App::EventManager().SendEvent<Events::MainMenuLoaded>();
}

} // namespace Tessarine
