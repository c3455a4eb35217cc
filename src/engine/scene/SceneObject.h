#pragma once

#include <string>
#include <string_view>

#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"

namespace Engine {

/// What stays the same when an object gets another parent.
enum class Keep { World, Local };

/// Whether a search enters inactive children. The object it starts from is always searched.
enum class Inactive { Skip, Include };

/// A node of a scene: a name, a place, children and components. Made by CreateObject and Instantiate.
class SceneObject final : public Transform {
public:
    explicit SceneObject(std::string name);
    ~SceneObject() override;

    /// What data and animations can set: position, rotation, scale, size, anchors, pivot, active...
    static void Describe(Fields<SceneObject>& fields);

    const std::string& Name() const { return name; }
    const std::string& Tag() const { return tag; }
    int Layer() const { return layer; }
    void SetName(std::string newName) { name = std::move(newName); }
    void SetTag(std::string newTag) { tag = std::move(newTag); }
    void SetLayer(int newLayer) { layer = newLayer; }
    void SetLayerRecursively(int newLayer);

    /// The names from the top object down, joined by slashes.
    std::string Path() const;

    bool IsActiveSelf() const { return isActiveSelf; }
    bool IsActiveInHierarchy() const { return isActiveInHierarchy; }
    void SetActive(bool active);

    /// Lets a top object outlive scene changes. An object with a parent goes with its parent.
    void KeepAcrossScenes() { isKeptAcrossScenes = true; }

    /// False for a top object.
    Handle<SceneObject> Parent() const;
    /// Does nothing to an object that has heard of its destruction: it is too late to save it.
    void SetParent(Handle<SceneObject> newParent, Keep keep = Keep::World);

    /// Also true of the object itself.
    bool IsWithin(const SceneObject& ancestor) const;

    int ChildCount() const { return static_cast<int>(children.size()); }
    Handle<SceneObject> Child(int index) const { return children.at(static_cast<size_t>(index)).get(); }

    /// A copy, so that the loop over it may change the hierarchy.
    std::vector<Handle<SceneObject>> Children() const;

    /// The children and components themselves, for walks that change nothing.
    const std::vector<std::unique_ptr<SceneObject>>& ChildList() const { return children; }
    const std::vector<std::unique_ptr<Component>>& ComponentList() const { return components; }

    /// A child, or "Child/Grandchild".
    Handle<SceneObject> FindChild(std::string_view path) const;

    /// As FindChild, starting at any depth; the shallowest match wins.
    Handle<SceneObject> FindDescendant(std::string_view path) const;

    /// Later siblings are drawn over earlier ones.
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling();

    /// On an active object, the component's OnCreate and OnEnable run before this returns.
    template <class T>
    Handle<T> Add()
    {
        auto* component = new T();
        const Handle<T> handle = component;
        Attach(std::unique_ptr<Component>(component), RecordTypeOf<T>());
        return handle;
    }

    /// T is a component class, a base class or an interface.
    template <class T>
    Handle<T> Find() const
    {
        return HandleAs<T>(FindComponent(IsA<T>));
    }

    template <class T>
    Handle<T> FindOrAdd()
    {
        const Handle<T> found = Find<T>();
        return found ? found : Add<T>();
    }

    /// This object first, then depth first.
    template <class T>
    Handle<T> FindInChildren(Inactive inactive = Inactive::Skip) const
    {
        return HandleAs<T>(FindComponentBelow(IsA<T>, inactive));
    }

    /// This object first, then upwards.
    template <class T>
    Handle<T> FindInParents() const
    {
        return HandleAs<T>(FindComponentAbove(IsA<T>));
    }

    template <class T>
    std::vector<Handle<T>> FindAll() const
    {
        std::vector<Handle<T>> found;
        for (const auto& component : components) {
            if (const Handle<T> handle = HandleAs<T>(component.get())) {
                found.push_back(handle);
            }
        }
        return found;
    }

    template <class T>
    std::vector<Handle<T>> FindAllInChildren(Inactive inactive = Inactive::Skip) const
    {
        std::vector<Handle<T>> found;
        for (Component* component : ComponentsBelow(IsA<T>, inactive)) {
            found.push_back(HandleAs<T>(component));
        }
        return found;
    }

    Component* FindComponent(TypeTest accepts) const;

    /// Whether a component's field table lists this method.
    bool Understands(std::string_view method) const;

    /// Calls the method on every component that lists it, and tells whether any did.
    bool Send(std::string_view method, const Argument& argument = {});

    /// As Send, to this object and its active descendants.
    bool Broadcast(std::string_view method, const Argument& argument = {});

private:
    friend class Lifecycle;
    friend class TreeBuilder;
    friend class World;

    void OnResized() override;
    void Attach(std::unique_ptr<Component> component, const RecordType& type);
    void Adopt(std::unique_ptr<SceneObject> child);
    std::unique_ptr<SceneObject> Detach();
    Component* FindComponentBelow(TypeTest accepts, Inactive inactive) const;
    Component* FindComponentAbove(TypeTest accepts) const;
    std::vector<Component*> ComponentsBelow(TypeTest accepts, Inactive inactive) const;
    void CollectComponents(TypeTest accepts, Inactive inactive, std::vector<Component*>& found) const;
    void Notify(void (Component::*callback)());

    std::string name;
    std::string tag;
    std::vector<std::unique_ptr<Component>> components;
    int layer = 0;
    bool isActiveSelf = true;
    bool isActiveInHierarchy = false;
    bool isKeptAcrossScenes = false;
    bool isBeingDestroyed = false;
    bool isStage = false;
};

/// An empty, active object.
Handle<SceneObject> CreateObject(std::string name, Handle<SceneObject> parent = {});

/// Copies a template or a living object as "Name(Clone)", keeping its local placement. References within the tree
/// follow the copy. If the copy is active, its OnCreate and OnEnable callbacks run before this returns.
Handle<SceneObject> Instantiate(Handle<SceneObject> original, Handle<SceneObject> parent = {});

/// As above, at a place in the world.
Handle<SceneObject> Instantiate(Handle<SceneObject> original, Vec3 position, Quat rotation = NO_ROTATION,
                                Handle<SceneObject> parent = {});

/// A copy that stays inactive, so that it can be prepared before any of its callbacks run.
Handle<SceneObject> InstantiateInactive(Handle<SceneObject> original, Handle<SceneObject> parent = {});

/// Copies the component's object and returns the component of the copy.
template <std::derived_from<Component> T, class... Placement>
Handle<T> Instantiate(Handle<T> original, Placement&&... placement)
{
    const Handle<SceneObject> copy = Instantiate(Handle<SceneObject>(original->Owner()), placement...);
    return copy ? copy->Find<T>() : Handle<T>();
}

/// Destroys an object with its descendants, or one component, at the end of the frame in which `seconds` of game time
/// have passed. A false handle, or a second call, does no harm.
void Destroy(Handle<Object> target, float seconds = 0);

/// Runs the callbacks and turns handles false at once. The memory stays valid until the frame ends.
void DestroyNow(Handle<Object> target);

/// The first active object of that name, or path ending in it, in the order of the hierarchy.
Handle<SceneObject> FindObject(std::string_view path);
Handle<SceneObject> FindObjectWithTag(std::string_view tag);
std::vector<Handle<SceneObject>> FindObjectsWithTag(std::string_view tag);

/// The hidden parent of all top objects: search it for every component of a type.
SceneObject& Stage();

} // namespace Engine
