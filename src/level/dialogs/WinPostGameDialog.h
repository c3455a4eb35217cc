#pragma once

#include "level/dialogs/GameOverDialog.h"

namespace Tessarine {

/// Ends a level that was won. It leads back to the map, or into the same level again.
class WinPostGameDialog : public GameOverDialog {
public:
    static void Describe(Engine::Fields<WinPostGameDialog>& fields);

    bool Won() const override { return true; }

    void HandleOnNextLevelClickCallback();
    void HandleReplayLevelButtonClicked();
    void HandleBackButtonClicked() { HandleOnNextLevelClickCallback(); }

private:
    void Initialize() override;
};

} // namespace Tessarine
