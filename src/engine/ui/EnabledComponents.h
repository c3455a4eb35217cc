#pragma once

#include "engine/scene/SceneObject.h"

// To the UI, a disabled component is as good as absent.
namespace Engine {

template <class T>
T* FindEnabled(const SceneObject& object)
{
    for (const auto& component : object.ComponentList()) {
        if (T* found = component->IsEnabled() ? dynamic_cast<T*>(component.get()) : nullptr) {
            return found;
        }
    }
    return nullptr;
}

/// The visitor must not add or remove components of the object.
template <class T, class Visitor>
void ForEachEnabled(const SceneObject& object, Visitor visit)
{
    for (const auto& component : object.ComponentList()) {
        if (T* found = component->IsEnabled() ? dynamic_cast<T*>(component.get()) : nullptr) {
            visit(*found);
        }
    }
}

/// The nearest object, from `start` upwards, with an enabled T.
template <class T>
Handle<SceneObject> NearestWithEnabled(Handle<SceneObject> start)
{
    while (start && !FindEnabled<T>(*start)) {
        start = start->Parent();
    }
    return start;
}

} // namespace Engine
