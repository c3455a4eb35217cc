#pragma once

#include "ui/dialogs/Dialog.h"

namespace Engine {
class Toggle;
}

namespace Tessarine {

/// One switch for each kind of local notification. Switching a kind off cancels what is scheduled of it.
class NotificationsDialog : public Dialog {
public:
    static void Describe(Engine::Fields<NotificationsDialog>& fields);

private:
    void OnFirstRun() override;

    Engine::Handle<Engine::Toggle> moreLivesToggle;
    Engine::Handle<Engine::Toggle> boostCollectToggle;
    Engine::Handle<Engine::Toggle> dailyChallengesToggle;
    Engine::Handle<Engine::Toggle> chickenToggle;
    Engine::Handle<Engine::Toggle> treasureChestToggle;
};

} // namespace Tessarine
