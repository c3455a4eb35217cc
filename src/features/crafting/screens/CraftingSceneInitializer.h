#pragma once

#include "engine/scene/Component.h"

namespace Tessarine {

/// Opens the panel in the scene that it has to itself.
class CraftingSceneInitializer : public Engine::Component {
public:
    static constexpr const char* SCENE_NAME = "CraftingScene";

private:
    void OnFirstRun() override;
    void OnDestroy() override;
};

} // namespace Tessarine
