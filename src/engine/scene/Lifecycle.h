#pragma once

#include <memory>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace Engine {

class World;

/// Takes components through their callbacks, from creation to destruction, and keeps the lists that each frame runs.
class Lifecycle {
public:
    explicit Lifecycle(World& world) : world(world) {}

    static Lifecycle& Instance();

    /// Puts new trees into the world, and wakes them together.
    void Enter(std::vector<std::unique_ptr<SceneObject>> trees, SceneObject& parent);

    /// After an object was switched on or off, or has another parent.
    void RefreshActivity(SceneObject& object);

    /// Runs the callbacks that are due after a component was added, enabled or disabled.
    void Refresh(Component& component);

    void RunFirstRuns();

    /// Calls one of the per-frame callbacks on every component that is enabled and has had its first run.
    void RunEach(void (Component::*callback)(), const char* callbackName);

    void DestroyLater(Handle<Object> target, float seconds);
    void DestroyDue();
    void DestroyNow(Object& target);

    /// All are disabled before any hears OnDestroy, and all hear it before any handle turns false.
    void DestroyTogether(const std::vector<Handle<SceneObject>>& trees);

    /// Frees what was destroyed. No callback may be running.
    void FreeDestroyed();

    /// Runs one callback, logging what it throws.
    static void Call(Component& component, void (Component::*callback)(), const char* callbackName);

private:
    using Components = std::vector<Handle<Component>>;

    struct Doomed {
        Handle<Object> target;
        double time;
    };

    void UpdateActiveFlags(SceneObject& object, Components& affected);
    void Refresh(const Components& affected);
    void CreateIfDue(Component& component);
    void Enable(Component& component);
    void Disable(Component& component);
    void StartUpdating(Component& component);
    void DropStoppedUpdates();
    void DestroyComponent(Component& component);
    void TellDestroyed(Component& component);
    void TellDestroyed(SceneObject& object);
    void EndLives(SceneObject& object);

    World& world;
    Components awaitingFirstRun;

    /// A component that is disabled leaves a null behind, so that a pass over the list can go on.
    std::vector<Component*> updated;
    bool hasStoppedUpdates = false;

    std::vector<Doomed> doomed;
    std::vector<std::unique_ptr<Object>> destroyed;
};

} // namespace Engine
