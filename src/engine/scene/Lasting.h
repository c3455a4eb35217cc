#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {

/// A component on a new object of its own that outlives scene changes: the home of a service.
template <class T>
Handle<T> CreateLasting(std::string name)
{
    const Handle<SceneObject> object = CreateObject(std::move(name));
    object->KeepAcrossScenes();
    return object->Add<T>();
}

} // namespace Engine
