#pragma once

#include "level/dialogs/GameOverDialog.h"

namespace Engine {
class Image;
} // namespace Engine

namespace Tessarine {

/// The dialog after a lost level: back to the map, or try again.
class LosePostGameDialog : public GameOverDialog {
public:
    static void Describe(Engine::Fields<LosePostGameDialog>& fields);

    bool Won() const override { return false; }

    void HandleBackButtonClicked();
    void HandleTryAgainButton();

private:
    void Initialize() override;

    // When butterflies have escaped, the last two take the place of the first two.
    Engine::Handle<Engine::Image> lostHeart;
    ObjectHandle objectiveStatusText;
    ObjectHandle butterFliesEscapedGraphic;
    Engine::Handle<Engine::Label> lossText;
};

} // namespace Tessarine
