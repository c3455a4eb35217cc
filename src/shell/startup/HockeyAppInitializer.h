#pragma once

#include "app/IInitialize.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine {

/// Leaves the call stack of a crash in the player's folder, and mentions it at the next start.
class CrashReporter : public Engine::Component {
private:
    void OnCreate() override;
};

/// Starts the crash reporter of this platform, once per run.
class HockeyAppInitializer : public Engine::Component, public IInitialize {
public:
    static void Describe(Engine::Fields<HockeyAppInitializer>& fields);

    void Initialize(std::function<void()> onInitialized) override;

private:
    static inline Engine::Handle<Engine::SceneObject> HockeyAppObject;

    Engine::Handle<Engine::SceneObject> androidAlphaPrefab;
    Engine::Handle<Engine::SceneObject> iosAlphaPrefab;
    Engine::Handle<Engine::SceneObject> androidStorePrefab;
    Engine::Handle<Engine::SceneObject> iosStorePrefab;
};

} // namespace Tessarine
