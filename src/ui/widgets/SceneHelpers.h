#pragma once

#include "engine/scene/SceneObject.h"

// Small components that scenes and templates carry for one narrow job each.
namespace Tessarine {

/// Activates objects one frame after it first runs.
class DelayActivate : public Engine::Component {
public:
    static void Describe(Engine::Fields<DelayActivate>& fields);

protected:
    void OnFirstRun() override { StartRoutine(ActivateNextFrame()); }

private:
    Engine::Routine ActivateNextFrame();

    std::vector<Engine::Handle<Engine::SceneObject>> gameObjects;
};

/// Makes a copy of a template as its child, where a placeholder stands or else where it does itself.
class InstantiateOnAwake : public Engine::Component {
public:
    static void Describe(Engine::Fields<InstantiateOnAwake>& fields);

    Engine::Handle<Engine::SceneObject> instance;

protected:
    void OnCreate() override;

private:
    Engine::Handle<Engine::SceneObject> templateToInstantiate;
    Engine::Handle<Engine::SceneObject> transformPlaceholder;
};

/// Destroys its object some seconds after it first runs.
class SelfDestruct : public Engine::Component {
public:
    static void Describe(Engine::Fields<SelfDestruct>& fields);

    float Delay = 2;

protected:
    void OnFirstRun() override { Engine::Destroy(Owner(), Delay); }
};

/// Marks an object as an aid to authoring, which is destroyed as soon as it is made.
class EditorOnlyObject : public Engine::Component {
protected:
    void OnCreate() override { Engine::Destroy(Owner()); }
};

/// Opens the log channel "SceneObjectMonitor".
class SceneObjectMonitor : public Engine::Component {
protected:
    void OnFirstRun() override;
};

// Marks for authors, which have no effect on the game.
class SortingLayerExposed : public Engine::Component {};
class ConvertToUI : public Engine::Component {};
class Replay : public Engine::Component {};

} // namespace Tessarine
