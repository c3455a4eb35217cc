#pragma once

#include "engine/scene/SceneObject.h"

// The components of the constellations' own scene, which holds the sky behind the panel.

namespace Tessarine {

/// Has the Hud make the panel and opens it. The panel goes with the scene.
class ConstellationsSceneInitializer : public Engine::Component {
public:
    static constexpr const char* SCENE_NAME = "ConstellationsScene";

private:
    void OnFirstRun() override;
    void OnDestroy() override;
};

/// Makes a layer of the sky follow a little of the picture's zooming and panning, which gives the sky its depth.
class SkyParallax : public Engine::Component {
public:
    static void Describe(Engine::Fields<SkyParallax>& fields);

private:
    void OnLateUpdate() override;

    float share = 0.1f;
};

} // namespace Tessarine
