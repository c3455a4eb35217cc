#pragma once

#include "engine/core/Event.h"
#include "ui/dialogs/Dialog.h"

namespace Engine {
class Label;
} // namespace Engine

namespace Tessarine {

/// Asks whether to leave the level, and says what that costs. The level is left once the dialog has gone.
class QuitConfirmationDialog : public Dialog {
public:
    static constexpr std::string_view DescriptionNormal = "QuitConfirmationBody";
    static constexpr std::string_view DescriptionNoLifeLost = "QuitConfirmationBodyNoLifeLost";

    static void Describe(Engine::Fields<QuitConfirmationDialog>& fields);

    void OnQuitClick();
    void OnCancelClick() { Close(); }

    /// The player has decided to leave.
    Engine::Event<> OnQuit;

private:
    void OnFirstRun() override;
    void OnDestroy() override;

    Engine::Handle<Engine::Label> descriptionText;
    /// Shown instead in a campaign that starts again after a loss.
    Engine::Handle<Engine::Label> lossAversionText;
    Engine::Handle<Engine::SceneObject> buttonWithHeart;
    Engine::Handle<Engine::SceneObject> buttonNoHeart;
    bool shouldQuit = false;
};

} // namespace Tessarine
