#pragma once

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/Routine.h"

namespace Engine {

class SceneObject;

/// Behaviour attached to a scene object. An exception in a callback is logged and ends only that callback.
class Component : public Object {
public:
    using ObjectHandle = Handle<SceneObject>;

    static void Describe(Fields<Component>&) {}

    SceneObject& Owner() const { return *owner; }

    /// The component as its own class's field table sees it.
    ValueRef AsValue() { return {type, dynamic_cast<void*>(this)}; }
    const RecordType& Type() const { return *type; }

    /// A disabled component gets no updates; its routines go on. In data: "enabled".
    bool IsEnabled() const { return isEnabled; }
    void SetEnabled(bool enabled);

    /// Between OnEnable and OnDisable.
    bool IsActiveAndEnabled() const { return isLive; }

    /// Runs the routine up to its first wait. It ends when the object is deactivated or the component destroyed.
    /// An inactive object refuses it with a warning.
    RoutineHandle StartRoutine(Routine routine);
    void StopAllRoutines();

    /// Calls after some game time, unless the component is destroyed first. Deactivation does not cancel these.
    RoutineHandle CallAfter(float seconds, std::function<void()> callback);
    RoutineHandle CallEvery(float firstSeconds, float intervalSeconds, std::function<void()> callback);
    void CancelCalls();

protected:
    /// Once, when the object is first active, enabled or not. The fields are filled. Parents come before children.
    virtual void OnCreate() {}

    /// Whenever it becomes both active and enabled; after the OnCreate of all that were activated with it.
    virtual void OnEnable() {}

    /// Once, after whoever made it has returned and before it is first updated or drawn.
    virtual void OnFirstRun() {}

    virtual void OnUpdate() {}

    /// After routines, animators and tweens.
    virtual void OnLateUpdate() {}

    virtual void OnDisable() {}

    /// Only if OnCreate ran. Everything that is destroyed with it can still be used.
    virtual void OnDestroy() {}

    virtual void OnApplicationPause(bool /*paused*/) {}
    virtual void OnApplicationFocus(bool /*focused*/) {}
    virtual void OnApplicationQuit() {}

    /// The size of the object's rectangle has changed.
    virtual void OnResized() {}

    /// The object or one of its ancestors has another parent.
    virtual void OnParentChanged() {}

    /// A child has come, gone, moved among its siblings, or been activated or deactivated.
    virtual void OnChildrenChanged() {}

private:
    friend class Lifecycle;
    friend class RoutineScheduler;
    friend class SceneObject;
    friend class TreeBuilder;
    friend class World;

    static constexpr size_t NOT_UPDATED = SIZE_MAX;

    SceneObject* owner = nullptr;
    const RecordType* type = nullptr;
    size_t updateIndex = NOT_UPDATED;
    bool isEnabled = true;
    bool isCreated = false;
    bool isLive = false;
    bool hasRun = false;
    bool isBeingDestroyed = false;
    bool hasHostedRoutines = false;
};

} // namespace Engine
