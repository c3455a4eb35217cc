#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace Tessarine::Automation {

/// Gives its object a name by which drivers find it, whatever it is called in the scene.
class AutomationFindable : public Engine::Component {
public:
    static void Describe(Engine::Fields<AutomationFindable>& fields);

    std::string AutomationId;
};

namespace AutomationFindableFinder {

/// The first active object with that id.
Engine::Handle<Engine::SceneObject> Find(std::string_view automationId);

} // namespace AutomationFindableFinder

/// Render info is a text that tells how an object's place in the world becomes a point on the screen: "scaler",
/// "camera:Name", "worldspace", "worldspace:Name" or "default". Drivers get it in the dump and send it back.
namespace AutomationGameObjectUtils {

/// Empty for an object that is drawn as its parent is.
std::string GetRenderInfo(const Engine::SceneObject& object);

/// Nothing for render info that is empty, unknown, or names no camera.
std::optional<Engine::Vec2> GetPoint(const std::string& renderInfo, Engine::Vec3 position);

/// Tests for a button, an image, an input field, a slider and a label, in that order.
std::vector<Engine::TypeTest> UIComponentList();
bool IsGuiElement(const Engine::SceneObject& object);

/// Each active top object followed by all its descendants, inactive ones included.
std::vector<Engine::Handle<Engine::SceneObject>> GetGameObjects();

} // namespace AutomationGameObjectUtils

} // namespace Tessarine::Automation
