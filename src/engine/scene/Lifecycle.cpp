/*
 * Brings components to life, updates them and takes them down again. A change of activity first
 * updates the flags of a whole tree and collects the components concerned, and only then runs
 * callbacks, which may themselves change the tree; hence the handles and the checks before each
 * use. Live components wait in `awaitingFirstRun` until `RunFirstRuns`, then sit in `updated` for
 * `RunEach`. Destruction runs the callbacks first and parks the objects in `destroyed`, where they
 * stay in memory until `FreeDestroyed`.
 */
#include "engine/scene/Lifecycle.h"

#include "engine/core/Log.h"
#include "engine/scene/RoutineScheduler.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"

namespace Engine {

Lifecycle& Lifecycle::Instance()
{
    return *World::Instance().lifecycle;
}

void Lifecycle::Call(Component& component, void (Component::*callback)(), const char* callbackName)
{
    // One failing callback must not keep the others in the same round from running.
    try {
        (component.*callback)();
    } catch (const std::exception& failure) {
        Log::Error("{}::{} on {}: {}", component.Type().Name(), callbackName, component.Owner().Path(), failure.what());
    }
}

void Lifecycle::Enter(std::vector<std::unique_ptr<SceneObject>> trees, SceneObject& parent)
{
    Components affected;
    for (std::unique_ptr<SceneObject>& tree : trees) {
        // Taken before the move below empties the pointer.
        SceneObject& root = *tree;
        parent.Adopt(std::move(tree));
        UpdateActiveFlags(root, affected);
    }
    // Waits until all trees are in place, so that callbacks in one can already find the others.
    Refresh(affected);
    parent.Notify(&Component::OnChildrenChanged);
}

void Lifecycle::RefreshActivity(SceneObject& object)
{
    Components affected;
    UpdateActiveFlags(object, affected);
    Refresh(affected);
}

void Lifecycle::UpdateActiveFlags(SceneObject& object, Components& affected)
{
    const bool isParentActive = object.parent && object.parent->isActiveInHierarchy;
    const bool isActive = isParentActive && object.isActiveSelf && !object.isBeingDestroyed;
    // Descendants depend on this flag, so if it has not changed, theirs need no visit either.
    // Components are collected before those of the children, which is why parents are created
    // first.
    if (std::exchange(object.isActiveInHierarchy, isActive) == isActive) {
        return;
    }
    for (const auto& component : object.components) {
        affected.emplace_back(component.get());
        if (!isActive && component->hasHostedRoutines) {
            // Only routines end here. Delayed calls have the other role and outlast deactivation.
            world.routines->StopAll(*component, RoutineRun::Role::Routine);
        }
    }
    for (const auto& child : object.children) {
        UpdateActiveFlags(*child, affected);
    }
}

void Lifecycle::Refresh(const Components& affected)
{
    // Two passes, so that each `OnEnable` can rely on the `OnCreate` of everything activated with
    // it. A callback may destroy a later entry, whose handle is then empty.
    for (const Handle<Component>& component : affected) {
        if (component) {
            CreateIfDue(*component);
        }
    }
    for (const Handle<Component>& component : affected) {
        if (component) {
            Refresh(*component);
        }
    }
}

void Lifecycle::Refresh(Component& component)
{
    CreateIfDue(component);
    // Worked out afresh rather than when the list was made, since an earlier callback may have
    // changed it.
    const bool shouldBeLive =
        component.owner->isActiveInHierarchy && component.isEnabled && !component.isBeingDestroyed;
    if (shouldBeLive && !component.isLive) {
        Enable(component);
    } else if (!shouldBeLive && component.isLive) {
        Disable(component);
    }
}

void Lifecycle::CreateIfDue(Component& component)
{
    if (component.owner->isActiveInHierarchy && !component.isCreated && !component.isBeingDestroyed) {
        // Set before the call, so that a callback that leads back here does not create the
        // component twice.
        component.isCreated = true;
        Call(component, &Component::OnCreate, "OnCreate");
    }
}

void Lifecycle::Enable(Component& component)
{
    // Set before `OnEnable`, so that a component that disables itself there goes through `Disable`
    // properly.
    component.isLive = true;
    if (component.hasRun) {
        StartUpdating(component);
    } else {
        awaitingFirstRun.emplace_back(component);
    }
    Call(component, &Component::OnEnable, "OnEnable");
}

void Lifecycle::Disable(Component& component)
{
    component.isLive = false;
    if (component.updateIndex != Component::NOT_UPDATED) {
        // The slot is emptied, not erased: `RunEach` may be walking the list, and erasing would
        // shift the entries after it.
        updated[std::exchange(component.updateIndex, Component::NOT_UPDATED)] = nullptr;
        hasStoppedUpdates = true;
    }
    Call(component, &Component::OnDisable, "OnDisable");
}

void Lifecycle::StartUpdating(Component& component)
{
    component.updateIndex = updated.size();
    updated.push_back(&component);
}

void Lifecycle::RunFirstRuns()
{
    // The list grows while it is served.
    for (size_t index = 0; index < awaitingFirstRun.size(); ++index) {
        Component* component = awaitingFirstRun[index].Get();
        // A component disabled in the meantime is dropped, and `Enable` queues it again later
        // because `hasRun` is still false. One that is queued twice still runs only once.
        if (component && component->isLive && !std::exchange(component->hasRun, true)) {
            StartUpdating(*component);
            Call(*component, &Component::OnFirstRun, "OnFirstRun");
        }
    }
    awaitingFirstRun.clear();
}

void Lifecycle::RunEach(void (Component::*callback)(), const char* callbackName)
{
    DropStoppedUpdates();
    // Components that start during this round are appended beyond the count and wait for the next
    // one. Going by index survives the list's reallocation.
    const size_t count = updated.size();
    for (size_t index = 0; index < count; ++index) {
        if (Component* component = updated[index]) {
            Call(*component, callback, callbackName);
        }
    }
}

void Lifecycle::DropStoppedUpdates()
{
    if (std::exchange(hasStoppedUpdates, false)) {
        std::erase(updated, nullptr);
        for (size_t index = 0; index < updated.size(); ++index) {
            // Each component knows its own slot, so closing gaps means renumbering: in [A, null,
            // C], C moves from 2 to 1.
            updated[index]->updateIndex = index;
        }
    }
}

void Lifecycle::DestroyLater(Handle<Object> target, float seconds)
{
    // A negative delay counts as none.
    doomed.push_back({target, Time::Now() + (seconds > 0 ? seconds : 0)});
}

void Lifecycle::DestroyDue()
{
    // Destroy callbacks add to the list.
    for (size_t index = 0; index < doomed.size(); ++index) {
        if (doomed[index].target && doomed[index].time <= Time::Now()) {
            // The entry is emptied first, so that nothing can destroy the target through it again,
            // and the cleanup below removes it. Something doomed without delay by a callback is
            // still reached in this loop.
            DestroyNow(*std::exchange(doomed[index].target, {}));
        }
    }
    std::erase_if(doomed, [](const Doomed& each) { return !each.target; });
}

void Lifecycle::DestroyNow(Object& target)
{
    if (auto* component = dynamic_cast<Component*>(&target)) {
        DestroyComponent(*component);
    } else if (auto* object = dynamic_cast<SceneObject*>(&target); object && object->parent) {
        DestroyTogether({object});
    } else {
        Log::Error("Only objects in the world and components can be destroyed");
    }
}

void Lifecycle::DestroyComponent(Component& component)
{
    if (component.isBeingDestroyed) {
        return;
    }
    // Callbacks come before the search below, because they may change the list of siblings.
    TellDestroyed(component);
    component.EndLife();
    auto& siblings = component.owner->components;
    const auto place = std::ranges::find(siblings, &component, &std::unique_ptr<Component>::get);
    // Kept rather than deleted, as the component may be in the middle of one of its own methods.
    destroyed.push_back(std::move(*place));
    siblings.erase(place);
}

// Works in stages over all trees: mark and deactivate, `OnDisable`, `OnDestroy`, and only then
// detach. A callback in one tree can thus still use the others.
void Lifecycle::DestroyTogether(const std::vector<Handle<SceneObject>>& trees)
{
    std::vector<Handle<SceneObject>> roots;
    Components affected;
    for (const Handle<SceneObject>& tree : trees) {
        // Skips duplicates and trees whose destruction has already begun.
        if (tree && !std::exchange(tree->isBeingDestroyed, true)) {
            roots.push_back(tree);
            UpdateActiveFlags(*tree, affected);
        }
    }
    Refresh(affected);
    for (const Handle<SceneObject>& root : roots) {
        if (root) {
            TellDestroyed(*root);
        }
    }
    for (const Handle<SceneObject>& root : roots) {
        if (SceneObject* object = root.Get()) {
            // Remembered now, because detaching takes the object away from its parent, which is
            // told afterwards.
            SceneObject& parent = *object->parent;
            EndLives(*object);
            destroyed.push_back(object->Detach());
            parent.Notify(&Component::OnChildrenChanged);
        }
    }
}

void Lifecycle::TellDestroyed(Component& component)
{
    // The mark also makes `Refresh` below see that the component should no longer be live, so
    // `OnDisable` comes before `OnDestroy`.
    if (std::exchange(component.isBeingDestroyed, true)) {
        return;
    }
    Refresh(component);
    if (component.isCreated) {
        Call(component, &Component::OnDestroy, "OnDestroy");
    }
    if (component.hasHostedRoutines) {
        world.routines->StopAll(component, RoutineRun::Role::Routine);
        world.routines->StopAll(component, RoutineRun::Role::Call);
    }
}

void Lifecycle::TellDestroyed(SceneObject& object)
{
    object.isBeingDestroyed = true;
    // The size is read anew each time, as callbacks may add or remove components.
    for (size_t index = 0; index < object.components.size(); ++index) {
        TellDestroyed(*object.components[index]);
    }
    for (const Handle<SceneObject>& child : object.Children()) {
        // A callback may have saved the child by giving it another parent.
        if (child && child->parent == &object) {
            TellDestroyed(*child);
        }
    }
}

void Lifecycle::EndLives(SceneObject& object)
{
    // From the bottom up: children end before their parent's components, and the object itself
    // comes last.
    for (const auto& child : object.children) {
        EndLives(*child);
    }
    for (const auto& component : object.components) {
        component->EndLife();
    }
    object.EndLife();
}

void Lifecycle::FreeDestroyed()
{
    while (!destroyed.empty()) {
        // Taken off the list before it is deleted at the end of the pass, so a destructor that
        // adds to the list finds it in order, and the loop frees that too.
        const std::unique_ptr<Object> object = std::move(destroyed.back());
        destroyed.pop_back();
    }
}

} // namespace Engine
