#pragma once

#include "engine/scene/Component.h"

namespace Tessarine::Persistence {

/// Tells the player when progress cannot be saved, here or in the cloud, without nagging and never during the tutorial.
class SaveAlerts {
public:
    /// From now on a missing network is worth telling about, in later runs too.
    static void NoteOtherDevice();

    SaveAlerts() = default;
    /// The dialogs wait for their moment in routines of this component.
    explicit SaveAlerts(Engine::Component& routineHost) : host(routineHost) {}

    /// At most one dialog a run.
    void OnNetworkError();
    /// At most one dialog a login. The player is then logged out.
    void ShowAuthenticationError();
    void OnLogin() { hadErrorOnCurrentLogin = false; }
    void ShowOldAppVersionError();
    /// The device takes no files, as when its disk is full. At most one dialog a run.
    void ShowUnsavedProgress();

private:
    Engine::Handle<Engine::Component> host;
    bool hasShownErrorThisSession = false;
    bool hadErrorOnCurrentLogin = false;
    bool hasShownUnsavedProgress = false;
};

} // namespace Tessarine::Persistence
