#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
class Animator;
} // namespace Engine

namespace Tessarine {

/// The menu of the title screen. Its buttons and its "Exit" animation call it by name.
class HomeMenu : public Engine::Component {
public:
    static void Describe(Engine::Fields<HomeMenu>& fields);

    void OnFacebookConnectClick();
    void OnSettingsClick();
    void OnStoreClick();
    void OnPlayButtonClick();
    void OnExitFinished();

private:
    void OnFirstRun() override;

    /// Offers to connect, to invite friends, or neither.
    void Refresh();

    Engine::Handle<Engine::SceneObject> SettingsDialogPrefab;
    Engine::Handle<Engine::Animator> Animator;
    Engine::Handle<Engine::SceneObject> StartButton;
    Engine::Handle<Engine::SceneObject> FacebookConnectButton;
    Engine::Handle<Engine::SceneObject> FacebookConnectObject;
    Engine::Handle<Engine::SceneObject> InviteFriendsButton;
};

/// Lets an animation of the title screen bring the menu in.
class HomeMenuLoader : public Engine::Component {
public:
    static void Describe(Engine::Fields<HomeMenuLoader>& fields);

    void EnableHomeMenu() { homeMenu->Owner().SetActive(true); }

private:
    Engine::Handle<HomeMenu> homeMenu;
};

/// Tells the game that the title scene has loaded.
class SendMainMenuLoadedMessage : public Engine::Component {
private:
    void OnFirstRun() override;
};

} // namespace Tessarine
