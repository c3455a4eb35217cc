// Making, destroying and finding the objects of the world.

#include "engine/scene/Lifecycle.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/TreeBuilder.h"
#include "engine/scene/World.h"

namespace Engine {
namespace {

// A copy of "Star" is named "Star(Clone)", and a copy of that copy "Star(Clone)(Clone)", so
// FindObject does not find copies by the original's name.
std::unique_ptr<SceneObject> CopyOf(const SceneObject& original)
{
    std::unique_ptr<SceneObject> copy = TreeBuilder::Clone(original);
    copy->SetName(original.Name() + "(Clone)");
    return copy;
}

// Without a parent the tree goes under the stage. Ownership passes to Lifecycle, and the caller
// keeps only a handle.
Handle<SceneObject> Enter(std::unique_ptr<SceneObject> object, Handle<SceneObject> parent)
{
    // Taken before the move, which leaves object null.
    const Handle<SceneObject> handle = object.get();
    std::vector<std::unique_ptr<SceneObject>> trees;
    // Pushed instead of listed in braces, because an initializer list could only copy its
    // elements, and a unique_ptr cannot be copied.
    trees.push_back(std::move(object));
    Lifecycle::Instance().Enter(std::move(trees), parent ? *parent : Stage());
    return handle;
}

/// Visits active objects depth first, until the visitor returns true.
template <class Visitor>
bool VisitActive(const SceneObject& parent, const Visitor& visit)
{
    return std::ranges::any_of(parent.ChildList(), [&](const std::unique_ptr<SceneObject>& child) {
        // An inactive child hides its whole subtree. The parent that the walk starts from is not
        // visited itself.
        return child->IsActiveInHierarchy() && (visit(*child) || VisitActive(*child, visit));
    });
}

} // namespace

SceneObject& Stage()
{
    return *World::Instance().stage;
}

Handle<SceneObject> CreateObject(std::string name, Handle<SceneObject> parent)
{
    auto object = std::make_unique<SceneObject>(std::move(name));
    // A child starts on its parent's layer, as in TreeBuilder::NewChild.
    object->SetLayer(parent ? parent->Layer() : 0);
    return Enter(std::move(object), parent);
}

Handle<SceneObject> Instantiate(Handle<SceneObject> original, Handle<SceneObject> parent)
{
    return Enter(CopyOf(*original), parent);
}

Handle<SceneObject> Instantiate(Handle<SceneObject> original, Vec3 position, Quat rotation, Handle<SceneObject> parent)
{
    // Enters inactive, because the world position and rotation can only be converted once the copy
    // has its parent. The original's own flag comes last, so a copy of an inactive object stays
    // inactive.
    const Handle<SceneObject> copy = InstantiateInactive(original, parent);
    copy->SetPosition(position);
    copy->SetRotation(rotation);
    copy->SetActive(original->IsActiveSelf());
    return copy;
}

Handle<SceneObject> InstantiateInactive(Handle<SceneObject> original, Handle<SceneObject> parent)
{
    std::unique_ptr<SceneObject> copy = CopyOf(*original);
    // Switched off before it enters, so the copy is never active in the world until the caller
    // says so.
    copy->SetActive(false);
    return Enter(std::move(copy), parent);
}

void Destroy(Handle<Object> target, float seconds)
{
    if (target) {
        Lifecycle::Instance().DestroyLater(target, seconds);
    }
}

void DestroyNow(Handle<Object> target)
{
    if (target) {
        Lifecycle::Instance().DestroyNow(*target);
    }
}

Handle<SceneObject> FindObject(std::string_view path)
{
    // "UI/Panel/Star" looks for an active "UI" at any depth, then asks it for "Panel/Star".
    // Without a slash the whole path is the name.
    const size_t slash = path.find('/');
    Handle<SceneObject> found;
    VisitActive(Stage(), [&](SceneObject& object) {
        if (object.Name() == path.substr(0, slash)) {
            const auto named = slash == std::string_view::npos ? Handle<SceneObject>(object)
                                                               : object.FindChild(path.substr(slash + 1));
            // If this "UI" has no such descendant, or an inactive one, found stays empty and the
            // walk goes on to the next "UI".
            found = named && named->IsActiveInHierarchy() ? named : nullptr;
        }
        return static_cast<bool>(found);
    });
    return found;
}

Handle<SceneObject> FindObjectWithTag(std::string_view tag)
{
    // Gathers all matches and takes the first in depth first order, so it costs a full walk.
    const std::vector<Handle<SceneObject>> tagged = FindObjectsWithTag(tag);
    return tagged.empty() ? Handle<SceneObject>() : tagged.front();
}

std::vector<Handle<SceneObject>> FindObjectsWithTag(std::string_view tag)
{
    std::vector<Handle<SceneObject>> found;
    VisitActive(Stage(), [&](SceneObject& object) {
        if (object.Tag() == tag) {
            found.emplace_back(object);
        }
        // Never stops the walk, so that every match is gathered.
        return false;
    });
    return found;
}

} // namespace Engine
