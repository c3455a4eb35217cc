#pragma once

#include "app/IInitialize.h"
#include "app/events/SceneEvents.h"
#include "engine/scene/SceneObject.h"
#include "engine/util/OrderedMap.h"

#include <deque>

namespace Tessarine {

/// How many instances of a template to make ahead of need.
struct ObjectPoolPreallocation {
    static void Describe(Engine::Fields<ObjectPoolPreallocation>& fields);

    Engine::Handle<Engine::SceneObject> prefab;
    int numberToPreallocate = 0;
};

/// Keeps spare instances of templates, so that short-lived effects are taken and returned instead of made and
/// destroyed. The pools fill when the map or a level loads and are emptied when it unloads.
class ObjectPoolManager : public Engine::Component, public IInitialize {
public:
    static void Describe(Engine::Fields<ObjectPoolManager>& fields);

    /// False until start-up has initialised the manager.
    static Engine::Handle<ObjectPoolManager> Instance();

    void Initialize(std::function<void()> onInitialized) override;

    /// A spare instance, still a child of the manager, or else a new one as its template has it.
    ObjectHandle GetObjectFromPool(ObjectHandle prefab, bool autoActivate = true);
    ObjectHandle GetObjectFromPool(ObjectHandle prefab, Engine::Vec3 position, Engine::Quat rotation,
                                   bool autoActivate = true);
    void ReleaseObjectToPool(ObjectHandle prefab, ObjectHandle object, bool autoDeactivate = true);

    /// Adds `count` more instances, unless the pool already holds that many.
    void AllocateObjectsInPool(ObjectHandle prefab, int count);
    /// A new instance, which goes into the pool unless it is wanted ready to use.
    ObjectHandle AddInstance(ObjectHandle prefab, bool returnReadyToUse);

    void DisposeObjectsFromPool(ObjectHandle prefab);
    void DisposeAllObjectsInPool();
    void DeallocateLevelPoolObject();

    std::vector<ObjectPoolPreallocation> preallocatedPrefabs;
    std::vector<ObjectPoolPreallocation> preallocatedLevelPrefabs;

private:
    void OnDestroy() override { DisposeAllObjectsInPool(); }

    void OnLevelLoaded(const Events::LevelLoaded&) { AllocateLevelPoolObject(); }
    void OnLevelUnloaded(const Events::LevelUnloaded&) { DisposeAllObjectsInPool(); }
    void OnMapLoaded(const Events::MapLoaded&) { AllocatePrefabs(); }
    void OnMapUnloaded(const Events::MapUnLoaded&) { DisposeAllObjectsInPool(); }

    void AllocatePrefabs();
    void AllocateLevelPoolObject();
    void AddPooledInstances(ObjectHandle prefab, int count);
    ObjectHandle TakeSpare(ObjectHandle prefab);

    /// The spares of each template, in the order of their release.
    Engine::OrderedMap<ObjectHandle, std::deque<ObjectHandle>> pooledObjects;
};

} // namespace Tessarine
