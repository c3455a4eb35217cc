#pragma once

#include "engine/scene/Component.h"

namespace Engine {
class CanvasScaler;
} // namespace Engine

namespace Tessarine {

/// Scales its canvas with the screen's height, up to a limit.
class LimitedCanvasScaler : public Engine::Component {
public:
    static void Describe(Engine::Fields<LimitedCanvasScaler>& fields);

private:
    void OnFirstRun() override;

    /// Has the reference resolution.
    Engine::Handle<Engine::CanvasScaler> scalingCanvas;
    float maxScale = 1;
};

} // namespace Tessarine
