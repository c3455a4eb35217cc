#pragma once

#include "engine/scene/Component.h"

namespace Tessarine::Persistence {

/// Tells the player when the cloud save cannot do its work, without nagging and never during the tutorial.
class CloudSaveAlerts {
public:
    /// From now on a missing network is worth telling about, in later runs too.
    static void NoteOtherDevice();

    CloudSaveAlerts() = default;
    /// The dialogs wait for their moment in routines of this component.
    explicit CloudSaveAlerts(Engine::Component& routineHost) : host(routineHost) {}

    /// At most one dialog a run.
    void OnNetworkError();
    /// At most one dialog a login. The player is then logged out.
    void ShowAuthenticationError();
    void OnLogin() { hadErrorOnCurrentLogin = false; }
    void ShowOldAppVersionError();

private:
    Engine::Handle<Engine::Component> host;
    bool hasShownErrorThisSession = false;
    bool hadErrorOnCurrentLogin = false;
};

} // namespace Tessarine::Persistence
