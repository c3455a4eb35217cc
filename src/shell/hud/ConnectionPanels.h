#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine {

/// Stands in for the friends while the player is not logged in, and offers the login.
class NotConnectedDialog : public Engine::Component {
public:
    static void Describe(Engine::Fields<NotConnectedDialog>& fields);

    void HandleFacebookConnectClick();
};

/// A small alert that shows only while the download of the charms has failed. Pressing it explains.
class ConnectionAlert : public Engine::Component {
public:
    static void Describe(Engine::Fields<ConnectionAlert>& fields);

    void OnClick();

private:
    void OnEnable() override;

    Engine::Handle<Engine::SceneObject> background;
    Engine::Handle<Engine::SceneObject> dialogPrefab;
    Engine::Handle<Engine::SceneObject> dialogParent;
};

} // namespace Tessarine
