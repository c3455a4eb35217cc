#pragma once

#include <map>

#include "engine/assets/Asset.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

/// A tree of objects to make copies of. Its components can be read, and never run.
/// Fields refer to a template as a Handle to its root, or to a component of its root, written "@Name".
class Template : public Asset {
public:
    /// False once the template's bundle is unloaded.
    Handle<SceneObject> Root() const { return root.get(); }

    void SetRoot(std::unique_ptr<SceneObject> newRoot) { root = std::move(newRoot); }

private:
    friend class TreeBuilder;

    std::unique_ptr<SceneObject> root;

    /// The assets that the tree defines in place, by their type and text. Living copies may use them, so they stay when
    /// the root is unloaded, and the next root gets them again.
    std::map<std::pair<const RecordType*, std::string>, Object*> parts;
};

/// A template whose root's children are the top objects of a scene.
class Scene : public Template {};

/// The root of a template among the resources; false when there is none.
Handle<SceneObject> LoadTemplate(std::string_view name);

template <class T>
Handle<T> LoadTemplate(std::string_view name)
{
    const Handle<SceneObject> root = LoadTemplate(name);
    return root ? root->Find<T>() : Handle<T>();
}

} // namespace Engine
