/*
 * Tells drivers which objects the stage holds, which of them are UI, and how their positions map
 * to the screen. `GetRenderInfo` writes a text that comes back later in a request, where
 * `GetPoint` reads it through `CameraOf`. Those functions must agree on the keywords, so a new
 * form of render info has to be added to both sides.
 */
#include "devtools/automation/AutomationGameObjectUtils.h"

#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/Slider.h"
#include "engine/util/Text.h"
#include "ui/AutomationInterfaces.h"

namespace Tessarine::Automation {
namespace {

using Engine::Camera;
using Engine::Handle;
using Engine::SceneObject;

Handle<Camera> GetCamera(std::string_view name)
{
    const std::vector<Handle<Camera>> cameras = Camera::All();
    // The name must match in case too. Among cameras of the same name the first is taken.
    const auto found =
        std::ranges::find_if(cameras, [&](const auto& camera) { return camera->Owner().Name() == name; });
    return found != cameras.end() ? *found : nullptr;
}

Handle<Camera> MainOrLastCamera()
{
    if (const Handle<Camera> main = Camera::Main()) {
        return main;
    }
    const std::vector<Handle<Camera>> cameras = Camera::All();
    return cameras.empty() ? nullptr : cameras.back();
}

Handle<Camera> CameraOf(const std::string& renderInfo)
{
    const size_t colon = renderInfo.find(':');
    // Only the keyword is lowered, since camera names keep their case: "Camera:Hud" gives the
    // keyword "camera" and the name "Hud". Without a colon the whole text is the keyword.
    const std::string keyword = Engine::Text::ToLower(renderInfo.substr(0, colon));
    if (colon != std::string::npos) {
        return keyword == "camera" || keyword.starts_with("worldspace") ? GetCamera(renderInfo.substr(colon + 1))
                                                                        : nullptr;
    }
    // A bare "camera" is refused, because it does not say which one. A bare "worldspace" falls
    // back to the main camera, or to the last one if there is no main camera.
    if (keyword != "default" && !keyword.starts_with("worldspace")) {
        return nullptr;
    }
    return MainOrLastCamera();
}

void AppendTree(SceneObject& object, std::vector<Handle<SceneObject>>& objects)
{
    // A parent comes before its children, and each child's whole subtree before the next child.
    objects.emplace_back(object);
    for (const auto& child : object.ChildList()) {
        AppendTree(*child, objects);
    }
}

} // namespace

void AutomationFindable::Describe(Engine::Fields<AutomationFindable>& fields)
{
    fields.Add("AutomationId", &AutomationFindable::AutomationId);
}

Handle<SceneObject> AutomationFindableFinder::Find(std::string_view automationId)
{
    for (const Handle<AutomationFindable>& findable : Engine::Stage().FindAllInChildren<AutomationFindable>()) {
        if (findable->AutomationId == automationId) {
            return findable->Owner();
        }
    }
    return nullptr;
}

std::string AutomationGameObjectUtils::GetRenderInfo(const SceneObject& object)
{
    const Handle<Engine::Canvas> canvas = object.Find<Engine::Canvas>();
    if (!canvas) {
        // A touch page without a canvas is placed through the default camera.
        return object.Find<IAutomationTouchPage>() ? "default" : "";
    }
    const Handle<Camera> camera = canvas->ViewCamera();
    if (canvas->GetMode() == Engine::Canvas::Mode::World) {
        return camera ? "worldspace:" + camera->Owner().Name() : "worldspace";
    }
    // A canvas that is not in the world and has no camera gives "scaler".
    return camera ? "camera:" + camera->Owner().Name() : "scaler";
}

std::optional<Engine::Vec2> AutomationGameObjectUtils::GetPoint(const std::string& renderInfo, Engine::Vec3 position)
{
    if (Engine::Text::EqualsIgnoreCase(renderInfo, "scaler")) {
        // Positions under "scaler" are screen points already, so no camera is needed and z is
        // dropped.
        return position;
    }
    const Handle<Camera> camera = CameraOf(renderInfo);
    return camera ? std::optional<Engine::Vec2>(camera->WorldToScreen(position)) : std::nullopt;
}

std::vector<Engine::TypeTest> AutomationGameObjectUtils::UIComponentList()
{
    using namespace Engine;
    return {IsA<Button>, IsA<Image>, IsA<InputField>, IsA<Slider>, IsA<Label>};
}

bool AutomationGameObjectUtils::IsGuiElement(const SceneObject& object)
{
    // One component of one listed kind is enough.
    return std::ranges::any_of(UIComponentList(), [&](Engine::TypeTest isOfKind) {
        return std::ranges::any_of(object.ComponentList(), [&](const auto& component) { return isOfKind(*component); });
    });
}

std::vector<Handle<SceneObject>> AutomationGameObjectUtils::GetGameObjects()
{
    std::vector<Handle<SceneObject>> objects;
    for (const auto& top : Engine::Stage().ChildList()) {
        // Only top objects are tested for being active; `AppendTree` does not test the
        // descendants.
        if (top->IsActiveSelf()) {
            AppendTree(*top, objects);
        }
    }
    return objects;
}

} // namespace Tessarine::Automation
