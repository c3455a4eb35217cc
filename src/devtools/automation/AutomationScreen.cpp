/*
 * Gives a driver two views of the game: a tree of described scene objects and a picture of the
 * screen. The hierarchy starts at a few named roots, and DescribeTree walks down from each,
 * passing render info from parent to child while DescribeOne reads the single object. The
 * positions and render info sent out here are what a driver sends back in a tap, where they are
 * turned into a point on the screen again. Both handlers turn an exception into an answer whose
 * text begins with "Fail".
 */
#include "devtools/automation/AutomationScreen.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "devtools/automation/AutomationGameObjectUtils.h"
#include "engine/crypto/Crypto.h"
#include "engine/physics/Collider.h"
#include "engine/render/Graphics.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/render/art/Bitmap.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/util/Text.h"
#include "ui/AutomationInterfaces.h"

namespace Tessarine::Automation {
namespace {

using Engine::SceneObject;
using namespace Engine::Text;

// The order here is the order of the trees in the answer. A name that finds nothing is skipped
// without an error.
constexpr std::array ROOT_NAMES{"Hud", "Island", "Canvas", "LastHurrah(Clone)"};

// Only the "cloud" test ignores case, so "CloudLayer" and "cloud_3" both match, while "nodes_full"
// does not. DescribeTree asks this for children only, never for a root.
bool IsDecoration(const std::string& name)
{
    return Contains(name, "Nodes_Full") || name.ends_with("SubConstellation") || Contains(ToLower(name), "cloud") ||
           Contains(name, "Storm Container");
}

// An AutomationId wins and is used as it stands. Otherwise the object's name is trimmed at its
// end, but only when no suffix follows: a name "Gem" with suffix "3" becomes "Gem_3".
std::string NameOf(const SceneObject& object)
{
    if (const auto findable = object.Find<AutomationFindable>()) {
        return findable->AutomationId;
    }
    const auto widget = object.Find<IAutomationNameSuffix>();
    const std::string suffix = widget ? widget->AutomationNameSuffix() : "";
    return suffix.empty() ? TrimEnd(object.Name()) : object.Name() + "_" + suffix;
}

std::string TextOf(const SceneObject& object)
{
    const auto label = object.Find<Engine::Label>();
    const auto worldText = object.Find<Engine::TextRenderer>();
    const std::string text = label ? label->Text() : worldText ? worldText->Text() : "";
    // The test uses the reported name, so an AutomationId beginning with "ErrorDialog" counts as
    // well. The clipboard's text is added on a new line after the object's own.
    const std::string details = NameOf(object).starts_with("ErrorDialog") ? App::PlugIns().GetTextFromClipboard() : "";
    return details.empty() ? text : text + "\n" + details;
}

// A RawImage takes precedence: if it has no texture the result is empty, and an Image on the same
// object is not consulted.
std::string ImageOf(const SceneObject& object)
{
    if (const auto raw = object.Find<Engine::RawImage>()) {
        return raw->GetTexture() ? raw->GetTexture()->Name() : "";
    }
    const auto image = object.Find<Engine::Image>();
    return image && image->GetSprite() ? image->GetSprite()->Name() : "";
}

// Without render info or an event system nothing can be tested, so the object counts as visible.
// Otherwise a point is required, and then any hit there is enough, even on another object that
// covers this one. An object with a box collider needs only the point.
bool IsVisible(const SceneObject& object, const std::string& renderInfo)
{
    if (renderInfo.empty() || !Engine::EventSystem::Current()) {
        return true;
    }
    const auto point = AutomationGameObjectUtils::GetPoint(renderInfo, object.Position());
    return point && (Engine::EventSystem::HitTop(*point) || object.Find<Engine::BoxCollider>());
}

AutomationJsonGameObject DescribeOne(const SceneObject& object, const std::string& renderInfo)
{
    try {
        const Engine::Vec3 position = object.Position();
        const auto button = object.Find<Engine::Button>();
        return {.Name = NameOf(object),
                .Text = TextOf(object),
                .Visible = IsVisible(object, renderInfo),
                .PosX = position.x,
                .PosY = position.y,
                .PosZ = position.z,
                .Tappable = !button || button->IsEnabled(),
                .Image = ImageOf(object),
                .RenderInfo = renderInfo};
    } catch (const std::exception&) {
        // One unreadable object must not spoil the dump. The other members keep their defaults, so
        // it is reported as neither visible nor tappable, and DescribeTree still goes on to its
        // children.
        return {.Name = "DeadObject"};
    }
}

AutomationJsonGameObject DescribeTree(const SceneObject& object, const std::string& parentRenderInfo)
{
    const std::string ownRenderInfo = AutomationGameObjectUtils::GetRenderInfo(object);
    // The nearest ancestor with render info supplies it: if a canvas has some and the panel and
    // button below it have none, both get the canvas's. The reference stays valid through the
    // recursion, since both strings outlive this call.
    const std::string& renderInfo = ownRenderInfo.empty() ? parentRenderInfo : ownRenderInfo;
    AutomationJsonGameObject description = DescribeOne(object, renderInfo);
    for (const auto& child : object.ChildList()) {
        // Leaving out a child leaves out everything below it.
        if (child->IsActiveInHierarchy() && !IsDecoration(child->Name())) {
            description.Children.push_back(DescribeTree(*child, renderInfo));
        }
    }
    return description;
}

std::vector<AutomationJsonGameObject> GetSceneGameObjects()
{
    std::vector<AutomationJsonGameObject> roots;
    for (const char* name : ROOT_NAMES) {
        const auto named = Engine::FindObject(name);
        const auto root = named ? named : AutomationFindableFinder::Find(name);
        // An object of that name inside another tree is not taken for a root. The finder is not
        // tried in that case, as it is asked only when the search by name finds nothing.
        if (root && !root->Parent()) {
            roots.push_back(DescribeTree(*root, ""));
        }
    }
    return roots;
}

} // namespace

AutomationResponseMessage AutomationGetGameHierarchyRequestHandler::HandleRequest()
{
    auto response = AutomationResponseMessage::To(AutomationRequestType::GetMessageHierarchy, PASS);
    try {
        // The list is assigned only once all trees are complete, so a failure sends "Fail" without
        // a partial list.
        response.JsonGameObjectList = GetSceneGameObjects();
    } catch (const std::exception&) {
        response.TextResponseMessage = "Fail";
    }
    return response;
}

AutomationResponseMessage AutomationScreenshotRequestHandler::TakeScreenshot()
{
    auto response = AutomationResponseMessage::To(AutomationRequestType::Screenshot, PASS);
    try {
        // On success the image replaces "Pass" as the text, so a driver must tell a failure by its
        // "Fail" prefix.
        response.TextResponseMessage = Engine::Crypto::ToBase64(Engine::Graphics::Instance().Capture().EncodePng());
    } catch (const std::exception& failure) {
        response.TextResponseMessage = fmt::format("Fail \n{}", failure.what());
    }
    return response;
}

} // namespace Tessarine::Automation
