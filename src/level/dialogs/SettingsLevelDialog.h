#pragma once

#include "ui/dialogs/Dialog.h"

namespace Engine {
class Button;
class Label;
} // namespace Engine

namespace Tessarine {

class LevelDescription;
class ObjectiveAnimation;

/// Pauses the level for as long as it is open, recalls the objective, and is the way out of the level.
class SettingsLevelDialog : public Dialog {
public:
    static void Describe(Engine::Fields<SettingsLevelDialog>& fields);

    void OnPlayClick() { Close(); }
    void OnQuitClick();

    /// Set by whoever opens it.
    const LevelDescription* levelDescription = nullptr;

private:
    void OnFirstRun() override;
    void OnDestroy() override;

    Engine::Handle<Engine::Button> QuitButton;
    Engine::Handle<Engine::SceneObject> QuitConfirmationDialogPrefab;
    Engine::Handle<Engine::Label> levelNumber;
    Engine::Handle<Engine::Label> description;
    Engine::Handle<ObjectiveAnimation> objectiveAnimation;
    bool hasPaused = false;
};

} // namespace Tessarine
