#pragma once

#include "engine/scene/Component.h"

namespace Tessarine::Map {

/// Keeps the whole design area in the view of the camera beside it, as the HUD's canvas does for itself.
class MapCameraFit : public Engine::Component {
protected:
    void OnCreate() override { Fit(); }
    void OnUpdate() override { Fit(); }

private:
    void Fit() const;
};

} // namespace Tessarine::Map
