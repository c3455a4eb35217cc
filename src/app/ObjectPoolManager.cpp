/*
 * Lends out spare scene objects by template and takes them back, keeping one queue of handles per
 * template in pooledObjects. Initialize publishes the manager and subscribes it to four scene
 * events: loading a map or a level fills queues through AddPooledInstances, and unloading either
 * one destroys the spares of every template. Taking an object removes it from its queue, so an
 * object on loan is untouched by disposal until its borrower releases it.
 */
#include "app/ObjectPoolManager.h"

#include "app/App.h"
#include "app/events/EventManager.h"

namespace Tessarine {
namespace {

using ObjectHandle = ObjectPoolManager::ObjectHandle;

Engine::Handle<ObjectPoolManager> poolManager;

} // namespace

void ObjectPoolPreallocation::Describe(Engine::Fields<ObjectPoolPreallocation>& fields)
{
    // The word "template" is reserved in C++, so the member cannot share the name under which it
    // is described.
    fields.Add("template", &ObjectPoolPreallocation::prefab);
    fields.Add("numberToPreallocate", &ObjectPoolPreallocation::numberToPreallocate);
}

void ObjectPoolManager::Describe(Engine::Fields<ObjectPoolManager>& fields)
{
    fields.Add("preallocatedPrefabs", &ObjectPoolManager::preallocatedPrefabs);
    fields.Add("preallocatedLevelPrefabs", &ObjectPoolManager::preallocatedLevelPrefabs);
}

Engine::Handle<ObjectPoolManager> ObjectPoolManager::Instance()
{
    return poolManager;
}

void ObjectPoolManager::Initialize(std::function<void()> onInitialized)
{
    // Set before the callback runs, so that whatever start-up does next can already find the
    // manager through Instance().
    poolManager = this;
    IEventManager& events = App::EventManager();
    events.RegisterListenerForEvent<Events::LevelLoaded>(this, &ObjectPoolManager::OnLevelLoaded);
    events.RegisterListenerForEvent<Events::LevelUnloaded>(this, &ObjectPoolManager::OnLevelUnloaded);
    events.RegisterListenerForEvent<Events::MapLoaded>(this, &ObjectPoolManager::OnMapLoaded);
    events.RegisterListenerForEvent<Events::MapUnLoaded>(this, &ObjectPoolManager::OnMapUnloaded);
    if (onInitialized) {
        onInitialized();
    }
}

// The flag acts on spares only: with false, a spare keeps the state in which it was released,
// which is inactive by default.
ObjectHandle ObjectPoolManager::GetObjectFromPool(ObjectHandle prefab, bool autoActivate)
{
    const ObjectHandle spare = TakeSpare(prefab);
    if (!spare) {
        return AddInstance(prefab, true);
    }
    if (autoActivate) {
        spare->SetActive(true);
    }
    return spare;
}

ObjectHandle ObjectPoolManager::GetObjectFromPool(ObjectHandle prefab, Engine::Vec3 position, Engine::Quat rotation,
                                                  bool autoActivate)
{
    const ObjectHandle object = GetObjectFromPool(prefab, autoActivate);
    object->SetPosition(position);
    object->SetRotation(rotation);
    return object;
}

// The template is the queue's key and must be the one the object was taken with, or a later caller
// receives the wrong kind of object. Release once per loan, since the queue is not searched for
// duplicates.
void ObjectPoolManager::ReleaseObjectToPool(ObjectHandle prefab, ObjectHandle object, bool autoDeactivate)
{
    if (!object) {
        return;
    }
    // Leaves the borrower's part of the scene, so that the spare does not go when that parent is
    // destroyed.
    object->SetParent(Owner(), Engine::Keep::Local);
    if (autoDeactivate) {
        object->SetActive(false);
    }
    pooledObjects[prefab].push_back(object);
}

void ObjectPoolManager::AllocateObjectsInPool(ObjectHandle prefab, int count)
{
    // The count is a threshold as well as an amount: asked for 5, a pool of 3 grows to 8 and a
    // pool of 5 stays as it is.
    if (std::ssize(pooledObjects[prefab]) < count) {
        AddPooledInstances(prefab, count);
    }
}

ObjectHandle ObjectPoolManager::AddInstance(ObjectHandle prefab, bool returnReadyToUse)
{
    const ObjectHandle object = Engine::Instantiate(prefab);
    if (!returnReadyToUse) {
        ReleaseObjectToPool(prefab, object, true);
    }
    // The handle comes back in both cases, but a pooled object may be lent to someone else at any
    // time.
    return object;
}

void ObjectPoolManager::DisposeObjectsFromPool(ObjectHandle prefab)
{
    // Taken out first: an object's destroy callback may release another into the pools.
    if (auto* pool = pooledObjects.TryGet(prefab)) {
        // An object released during this loop lands in the emptied queue and outlives the call.
        for (const ObjectHandle& object : std::exchange(*pool, {})) {
            Engine::DestroyNow(object);
        }
    }
}

void ObjectPoolManager::DisposeAllObjectsInPool()
{
    for (const ObjectHandle& prefab : pooledObjects.Keys()) {
        DisposeObjectsFromPool(prefab);
    }
}

// Works by template, so it also destroys spares that were made for the map if both lists name the
// same one.
void ObjectPoolManager::DeallocateLevelPoolObject()
{
    for (const ObjectPoolPreallocation& entry : preallocatedLevelPrefabs) {
        DisposeObjectsFromPool(entry.prefab);
    }
}

void ObjectPoolManager::AllocatePrefabs()
{
    for (const ObjectPoolPreallocation& entry : preallocatedPrefabs) {
        // Adds the full number whatever the pool holds; the disposal on unloading keeps repeated
        // map loads from piling up spares.
        AddPooledInstances(entry.prefab, entry.numberToPreallocate);
    }
}

void ObjectPoolManager::AllocateLevelPoolObject()
{
    for (const ObjectPoolPreallocation& entry : preallocatedLevelPrefabs) {
        AllocateObjectsInPool(entry.prefab, entry.numberToPreallocate);
    }
}

void ObjectPoolManager::AddPooledInstances(ObjectHandle prefab, int count)
{
    for (int made = 0; made < count; ++made) {
        AddInstance(prefab, false);
    }
}

ObjectHandle ObjectPoolManager::TakeSpare(ObjectHandle prefab)
{
    // A spare may have been destroyed behind the pool's back.
    std::deque<ObjectHandle>& pool = pooledObjects[prefab];
    ObjectHandle spare;
    // Handles to destroyed objects test false and are dropped on the way. With two dead handles
    // ahead of a live one, all three leave the queue and the third is returned; an exhausted queue
    // gives a null handle, which makes GetObjectFromPool create an instance.
    while (!spare && !pool.empty()) {
        spare = pool.front();
        pool.pop_front();
    }
    return spare;
}

} // namespace Tessarine
