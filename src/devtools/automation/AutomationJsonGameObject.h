#pragma once

#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace Tessarine::Automation {

/// What a driver is told about one scene object.
struct AutomationJsonGameObject {
    static void Describe(Engine::Fields<AutomationJsonGameObject>& fields);

    /// The trees that make up the screen, without what is inactive or mere decoration.
    static std::vector<AutomationJsonGameObject> GetSceneGameObjects();

    std::string Name;
    std::string Text;

    /// Whether any UI at all is hit at its place.
    bool Visible = false;
    float PosX = 0;
    float PosY = 0;
    float PosZ = 0;

    /// False only for a disabled button.
    bool Tappable = false;
    std::string Image;
    std::string RenderInfo;
    std::vector<AutomationJsonGameObject> Children;
};

} // namespace Tessarine::Automation
