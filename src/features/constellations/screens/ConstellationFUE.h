#pragma once

#include "engine/scene/SceneObject.h"
#include "tutorial/scripts/DialogSequenceController.h"

namespace Tessarine {

class ConstellationsHUD;

namespace Events {
struct ConstellationsDialogClosing;
struct ConstellationsDialogOpened;
struct ConstellationsDialogOpening;
} // namespace Events

/// Steers a tutorial through the constellations' panel. It lifts the tab until the panel opens, then the picture while
/// the tutorial talks about it, and then the tab again until the panel closes. With a panel that is open already it
/// begins at the picture; without one it lifts nothing, and waits.
class ConstellationFUE : public DialogSequenceController {
public:
    void Begin() override;

private:
    void OnCreate() override;
    Engine::Routine WaitForStart();
    void OnConstellationsOpening(const Events::ConstellationsDialogOpening&);
    void OnConstellationsOpened(const Events::ConstellationsDialogOpened&);
    Engine::Routine WaitForConstellationsReady();
    void OnConstellationFinishedFilling();
    Engine::Routine WaitForFillFinish();
    void OnConstellationsClosing(const Events::ConstellationsDialogClosing&);
    static void LiftTab();
    static void LiftPicture();
};

} // namespace Tessarine
