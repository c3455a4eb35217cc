#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine {

namespace Cheats {
class CheatDialog;
}

/// The Hud's part in the testers' tools: the cheat button, which is hidden until it is asked for, and the menu.
class CheatHooks : public Engine::Component {
public:
    static void Describe(Engine::Fields<CheatHooks>& fields);

    void OnClickCheatButton();

private:
    void OnFirstRun() override;

    void HandleToggleCheatMenuVisibility();
    void HandleToggleCheatButtonEvent();
    void OpenMenu();
    void CloseOverlay();

    ObjectHandle CheatMenuPrefab;
    /// Its first child is the button itself.
    ObjectHandle CheatButton;
    /// An overlay of figures that a tester has put into the Hud's template. The toggles close it, and open none.
    ObjectHandle ActiveCheatMetrics;
    Engine::Handle<Cheats::CheatDialog> ActiveCheatDialog;
};

} // namespace Tessarine
