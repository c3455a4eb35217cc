/*
 * Keeps the tree of objects: each owns its children and components and points back to its parent.
 * Top objects hang under a hidden stage, which Parent and Path leave out, though the internal
 * walks upwards pass through it. SetActive and SetParent change the state first, then let
 * Lifecycle bring the components up to date, and tell the parents' components last. Callbacks may
 * change the tree while it is being walked, so Send and Broadcast go over copied handles and test
 * each one before use.
 */
#include "engine/scene/SceneObject.h"

#include "engine/core/Log.h"
#include "engine/scene/Lifecycle.h"

namespace Engine {
namespace {

Vec3 AnchoredPositionOf(const SceneObject& object)
{
    return {object.AnchoredPosition(), object.LocalPosition().z};
}

void SetAnchoredPositionOf(SceneObject& object, Vec3 position)
{
    // This call is needed for z. The x and y it sets are replaced by the anchored ones, so it has
    // to come first.
    object.SetLocalPosition(position);
    object.SetAnchoredPosition(position);
}

/// The local scale that gives an object this scale in the world. Under a parent scaled to nothing, it stays.
Vec3 LocalScaleFor(const SceneObject& object, Vec3 worldScale)
{
    const Vec3 parentScale = object.Parent() ? object.Parent()->WorldScale() : Vec3(1);
    Vec3 scale = object.LocalScale();
    for (int axis = 0; axis < Vec3::length(); ++axis) {
        // World scale 6 under a parent scale of 3 gives a local 2. A top object divides by 1, as
        // Parent hides the stage.
        if (parentScale[axis] != 0) {
            scale[axis] = worldScale[axis] / parentScale[axis];
        }
    }
    return scale;
}

} // namespace

SceneObject::SceneObject(std::string name) : name(std::move(name)) {}

SceneObject::~SceneObject() = default;

void SceneObject::Describe(Fields<SceneObject>& fields)
{
    fields.Add("tag", &SceneObject::tag);
    fields.Property("active", &SceneObject::IsActiveSelf, &SceneObject::SetActive);
    fields.Property("position", AnchoredPositionOf, SetAnchoredPositionOf);
    fields.Property("rotation", &SceneObject::LocalEuler, &SceneObject::SetLocalEuler);
    fields.Property("scale", &SceneObject::LocalScale, [](SceneObject& object, Vec3 to) { object.SetLocalScale(to); });
    fields.Property("size", &SceneObject::ExtraSize, &SceneObject::SetExtraSize);
    fields.Property("pivot", &SceneObject::Pivot, &SceneObject::SetPivot);
    fields.Property("anchorMin", &SceneObject::AnchorMin,
                    [](SceneObject& object, Vec2 min) { object.SetAnchors(min, object.AnchorMax()); });
    fields.Property("anchorMax", &SceneObject::AnchorMax,
                    [](SceneObject& object, Vec2 max) { object.SetAnchors(object.AnchorMin(), max); });
}

void SceneObject::SetLayerRecursively(int newLayer)
{
    layer = newLayer;
    for (const auto& child : children) {
        child->SetLayerRecursively(newLayer);
    }
}

std::string SceneObject::Path() const
{
    return parent && !parent->isStage ? parent->Path() + "/" + name : name;
}

void SceneObject::SetActive(bool active)
{
    // Under an inactive parent the object is inactive in the hierarchy either way, so only the
    // flag changes and no callback is due.
    if (std::exchange(isActiveSelf, active) != active && parent && parent->isActiveInHierarchy) {
        Lifecycle::Instance().RefreshActivity(*this);
        // Read anew, because callbacks run by RefreshActivity may have moved the object.
        if (parent) {
            parent->Notify(&Component::OnChildrenChanged);
        }
    }
}

Handle<SceneObject> SceneObject::Parent() const
{
    return parent && !parent->isStage ? parent : nullptr;
}

void SceneObject::SetParent(Handle<SceneObject> newParent, Keep keep)
{
    SceneObject& adopter = newParent ? *newParent : Stage();
    // A null newParent has become the stage by now. Refused are an object that has no parent at
    // all, and a move under itself or a descendant, which would close the tree into a loop.
    if (!parent || adopter.IsWithin(*this)) {
        throw std::logic_error(fmt::format("{} cannot become a child of {}", Path(), adopter.Path()));
    }
    if (&adopter == parent || isBeingDestroyed) {
        return;
    }
    // The world values must be read while the old parent still applies; after the move, the same
    // local values can mean another place.
    const Vec3 position = Position();
    const Quat rotation = Rotation();
    const Vec3 scale = WorldScale();
    const Vec2 oldSize = Size();
    SceneObject& oldParent = *parent;
    // Between the two calls the object is in no list, and the pointer that Detach returns is its
    // only owner.
    adopter.Adopt(Detach());
    if (keep == Keep::World) {
        SetSize(oldSize);
        SetPosition(position);
        SetRotation(rotation);
        SetLocalScale(LocalScaleFor(*this, scale));
    }

    Lifecycle::Instance().RefreshActivity(*this);
    // The list is gathered before any callback runs. A component that an earlier callback
    // destroyed is passed over by its flag, its memory being kept until the frame ends.
    for (Component* component : ComponentsBelow(IsA<Component>, Inactive::Include)) {
        if (component->isCreated && !component->isBeingDestroyed) {
            Lifecycle::Call(*component, &Component::OnParentChanged, "OnParentChanged");
        }
    }
    oldParent.Notify(&Component::OnChildrenChanged);
    adopter.Notify(&Component::OnChildrenChanged);
}

bool SceneObject::IsWithin(const SceneObject& ancestor) const
{
    // Climbs through the parents, so the cost grows with depth and not with the size of the tree.
    return this == &ancestor || (parent && parent->IsWithin(ancestor));
}

std::vector<Handle<SceneObject>> SceneObject::Children() const
{
    std::vector<Handle<SceneObject>> handles;
    handles.reserve(children.size());
    for (const auto& child : children) {
        handles.emplace_back(child.get());
    }
    return handles;
}

Handle<SceneObject> SceneObject::FindChild(std::string_view path) const
{
    // "A/B/C" looks for a child "A" and asks it for "B/C". If that fails, the search goes on,
    // since a later sibling may also be called "A".
    const size_t slash = path.find('/');
    for (const auto& child : children) {
        if (child->name != path.substr(0, slash)) {
            continue;
        }
        if (slash == std::string_view::npos) {
            return child.get();
        }
        if (const Handle<SceneObject> found = child->FindChild(path.substr(slash + 1))) {
            return found;
        }
    }
    return {};
}

Handle<SceneObject> SceneObject::FindDescendant(std::string_view path) const
{
    // Breadth first: the queue grows while it is read, and all objects of one depth come before
    // the next, which makes the shallowest match win.
    std::vector<const SceneObject*> queue{this};
    for (size_t index = 0; index < queue.size(); ++index) {
        const SceneObject& object = *queue[index];
        if (const Handle<SceneObject> found = object.FindChild(path)) {
            return found;
        }
        for (const auto& child : object.children) {
            queue.push_back(child.get());
        }
    }
    return {};
}

int SceneObject::SiblingIndex() const
{
    if (!parent) {
        return 0;
    }
    const auto& siblings = parent->children;
    return static_cast<int>(std::ranges::find(siblings, this, &std::unique_ptr<SceneObject>::get) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index)
{
    if (!parent) {
        return;
    }
    auto& siblings = parent->children;
    const auto from = siblings.begin() + SiblingIndex();
    // Clamping lets SetAsLastSibling pass the largest int. The list holds at least this object, so
    // the upper bound is never below 0.
    const auto to = siblings.begin() + std::clamp(index, 0, parent->ChildCount() - 1);
    // Only the siblings between the two places shift, by one. In A B C D, moving A to 2 gives B C
    // A D, and moving D to 1 gives A D B C. With equal places nothing moves, but the parent is
    // still notified.
    if (from < to) {
        std::rotate(from, from + 1, to + 1);
    } else {
        std::rotate(to, from, from + 1);
    }
    parent->Notify(&Component::OnChildrenChanged);
}

void SceneObject::SetAsLastSibling()
{
    SetSiblingIndex(std::numeric_limits<int>::max());
}

Component* SceneObject::FindComponent(TypeTest accepts) const
{
    const auto found = std::ranges::find_if(components, [&](const auto& component) { return accepts(*component); });
    return found != components.end() ? found->get() : nullptr;
}

bool SceneObject::Understands(std::string_view method) const
{
    return std::ranges::any_of(components, [&](const auto& component) { return component->Type().HasMethod(method); });
}

bool SceneObject::Send(std::string_view method, const Argument& argument)
{
    bool wasReceived = false;
    // Copied handles, because a called method may add or destroy components; one destroyed
    // meanwhile has a false handle and is skipped.
    for (const Handle<Component>& component : FindAll<Component>()) {
        if (component && component->Type().HasMethod(method)) {
            // Set before the call, so the method counts as received whatever comes of it.
            wasReceived = true;
            Log::Guard(method, [&] { component->Type().Call(component->AsValue().data, method, argument); });
        }
    }
    return wasReceived;
}

bool SceneObject::Broadcast(std::string_view method, const Argument& argument)
{
    bool wasReceived = Send(method, argument);
    for (const Handle<SceneObject>& child : Children()) {
        // Every active child is asked, even after one has received the method. The starting
        // object's own activity is not tested.
        if (child && child->isActiveSelf && child->Broadcast(method, argument)) {
            wasReceived = true;
        }
    }
    return wasReceived;
}

void SceneObject::OnResized()
{
    Notify(&Component::OnResized);
}

void SceneObject::Attach(std::unique_ptr<Component> component, const RecordType& type)
{
    // Owner and type must be set before Refresh, which may run the component's first callbacks.
    component->owner = this;
    component->type = &type;
    Lifecycle::Instance().Refresh(*components.emplace_back(std::move(component)));
}

void SceneObject::Adopt(std::unique_ptr<SceneObject> child)
{
    child->parent = this;
    children.emplace_back(std::move(child))->Reflow();
}

std::unique_ptr<SceneObject> SceneObject::Detach()
{
    // Needs a parent. The pointer is moved out before its slot is erased, as erasing a slot that
    // still owned the object would destroy it.
    const auto place = parent->children.begin() + SiblingIndex();
    std::unique_ptr<SceneObject> self = std::move(*place);
    parent->children.erase(place);
    parent = nullptr;
    return self;
}

Component* SceneObject::FindComponentBelow(TypeTest accepts, Inactive inactive) const
{
    Component* found = FindComponent(accepts);
    for (auto child = children.begin(); !found && child != children.end(); ++child) {
        // Skipping an inactive child skips its whole subtree, even descendants whose own flag is
        // on.
        if (inactive == Inactive::Include || (*child)->isActiveSelf) {
            found = (*child)->FindComponentBelow(accepts, inactive);
        }
    }
    return found;
}

Component* SceneObject::FindComponentAbove(TypeTest accepts) const
{
    Component* found = FindComponent(accepts);
    // Follows the raw parent link, so the stage's own components are searched last.
    return found || !parent ? found : parent->FindComponentAbove(accepts);
}

std::vector<Component*> SceneObject::ComponentsBelow(TypeTest accepts, Inactive inactive) const
{
    std::vector<Component*> found;
    // One list is passed down the recursion, giving the order of the hierarchy: an object's
    // components, then each child's subtree.
    CollectComponents(accepts, inactive, found);
    return found;
}

void SceneObject::CollectComponents(TypeTest accepts, Inactive inactive, std::vector<Component*>& found) const
{
    for (const auto& component : components) {
        if (accepts(*component)) {
            found.push_back(component.get());
        }
    }
    for (const auto& child : children) {
        if (inactive == Inactive::Include || child->isActiveSelf) {
            child->CollectComponents(accepts, inactive, found);
        }
    }
}

void SceneObject::Notify(void (Component::*callback)())
{
    // By index, with the size read each time, because a callback may add components and move the
    // list. Components that have not been created yet, or are being destroyed, hear nothing.
    for (size_t index = 0; index < components.size(); ++index) {
        if (components[index]->isCreated && !components[index]->isBeingDestroyed) {
            Lifecycle::Call(*components[index], callback, "a change callback");
        }
    }
}

} // namespace Engine
