#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine {

/// Creates, as it is itself created, the layout that suits the device, and keeps it clear of the screen's cut-outs.
/// A layout without a template is loaded by its concept id.
class PrefabSelectLoader : public Engine::Component {
public:
    static void Describe(Engine::Fields<PrefabSelectLoader>& fields);

    /// A component of the layout. Throws while there is no layout.
    template <class T>
    Engine::Handle<T> SelectPrefab() const
    {
        return prefabInstance->Find<T>();
    }

protected:
    void OnCreate() override;

private:
    void CreateOrLoad(Engine::Handle<Engine::SceneObject> prefab, const std::string& conceptID);
    void OnPrefabLoaded(const std::string& conceptID, Engine::Handle<Engine::SceneObject> prefab);
    void SetPrefabInstance(Engine::Handle<Engine::SceneObject> prefab);
    void AvoidCutOuts();

    std::string mobilePrefabConceptID;
    std::string webglPrefabConceptID;
    Engine::Handle<Engine::SceneObject> MobilePrefab;
    Engine::Handle<Engine::SceneObject> WebGLPrefab;
    Engine::Handle<Engine::SceneObject> IphoneXPrefab;
    Engine::Handle<Engine::SceneObject> prefabInstance;
};

/// Of two layouts that are its children, activates the one that suits the platform.
class PrefabSelector : public Engine::Component {
public:
    static void Describe(Engine::Fields<PrefabSelector>& fields);

    /// A component of the active layout.
    template <class T>
    Engine::Handle<T> SelectPrefab() const
    {
        return activePrefab->Find<T>();
    }

protected:
    void OnCreate() override;

private:
    Engine::Handle<Engine::SceneObject> MobilePrefab;
    Engine::Handle<Engine::SceneObject> WebGLPrefab;
    Engine::Handle<Engine::SceneObject> activePrefab;
};

} // namespace Tessarine
