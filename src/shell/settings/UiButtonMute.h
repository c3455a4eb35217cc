#pragma once

#include "engine/scene/Component.h"

namespace Engine {
class Sprite;
}

namespace Tessarine {

/// Switches all sound off and on for this run. While it is off, the button beside it is black and shows `soundOff`.
class UiButtonMute : public Engine::Component {
public:
    static void Describe(Engine::Fields<UiButtonMute>& fields);

    void OnClick();

private:
    void OnFirstRun() override { ShowState(); }
    void ShowState();

    Engine::Sprite* soundOn = nullptr;
    Engine::Sprite* soundOff = nullptr;
};

} // namespace Tessarine
