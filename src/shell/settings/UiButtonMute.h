#pragma once

#include "engine/scene/Component.h"

namespace Tessarine {

/// Switches all sound off and on for this run. The button beside it is black while the sound is off.
class UiButtonMute : public Engine::Component {
public:
    static void Describe(Engine::Fields<UiButtonMute>& fields);

    void OnClick();

private:
    void OnFirstRun() override { ShowState(); }
    void ShowState();
};

} // namespace Tessarine
