#pragma once

#include "engine/core/Handle.h"

namespace Engine {

/// The base of what data can refer to: scene objects, components and assets. Objects have identity and are not copied.
class Object : public Tracked {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object() = default;
};

/// Tells whether an object is of the type that someone is looking for.
using TypeTest = bool (*)(Object&);

template <class T>
bool IsA([[maybe_unused]] Object& object)
{
    if constexpr (std::same_as<T, Object>) {
        return true;
    } else {
        return dynamic_cast<T*>(&object) != nullptr;
    }
}

/// A handle to `object` as a T; false when it is null or something else.
template <class T>
Handle<T> HandleAs(Object* object)
{
    return Handle<Object>(object).As<T>();
}

} // namespace Engine
