#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

class Lifecycle;
class RoutineScheduler;
class Scene;

/// A part of the engine that has work to do each frame. See World::Get.
class System {
public:
    enum class Phase {
        Input,   ///< first in the frame
        Pointer, ///< after Input: hands presses and drags to the objects
        Animate, ///< between routines and OnLateUpdate
        Pose,    ///< after destruction: gives what is new its first pose
        Layout,
        Draw,
    };

    virtual ~System() = default;
    virtual void Run(Phase phase) = 0;
};

/// The scene objects and the frame that moves them.
class World {
public:
    static constexpr float FRAME_SECONDS = 1.0f / 60;

    static World& Instance();

    /// One frame: posted work and HTTP answers, input, first runs, fixed steps, updates, routines, animators and
    /// tweens, late updates, destruction, layout, drawing, end-of-frame routines, destruction again, scene switch. A
    /// simulated Clock is advanced by `seconds`.
    void Step(float seconds = FRAME_SECONDS);

    /// The system of that class, which is made on first use and then runs every frame.
    template <class T>
    static T& Get()
    {
        static T& system = static_cast<T&>(Instance().AddSystem(std::make_unique<T>()));
        return system;
    }

    /// At the end of the frame, destroys what is not kept across scenes and then creates the scene's objects.
    /// A later request in the same frame replaces this one. Logs an error and returns false for an unknown name.
    bool LoadScene(std::string_view name);
    void LoadScene(Scene& scene);

    /// From the request until the scene's objects are created.
    bool IsLoadingScene() const { return nextScene != nullptr; }
    const std::string& SceneName() const { return sceneName; }

    /// After the new scene's OnCreate and OnEnable callbacks, before its first runs.
    Event<const std::string&> SceneLoaded;
    Event<const std::string&> SceneUnloaded;

    void SetPaused(bool paused);
    void SetFocused(bool focused);
    /// False while the player is busy in another window.
    bool IsFocused() const { return isFocused; }

    /// Asks whoever steps the frames to stop and call Shutdown.
    void RequestQuit() { isQuitRequested = true; }
    bool IsQuitRequested() const { return isQuitRequested; }

    /// Tells every component that the application quits, then destroys all objects.
    void Shutdown();

    /// False during and after Shutdown.
    bool IsPlaying() const { return isPlaying; }

private:
    friend class Component;
    friend class Lifecycle;
    friend SceneObject& Stage();

    enum class Spare { Kept, Nothing };

    World();

    System& AddSystem(std::unique_ptr<System> system);
    void RunSystems(System::Phase phase);
    void RunFixedSteps();
    void SwitchScene();
    void DestroyTopObjects(Spare spare);
    void FreeEnded();
    void TellActiveComponents(const std::function<void(Component&)>& tell);

    std::unique_ptr<SceneObject> stage;
    std::unique_ptr<Lifecycle> lifecycle;
    std::unique_ptr<RoutineScheduler> routines;
    std::vector<std::unique_ptr<System>> systems;
    Scene* nextScene = nullptr;
    std::string sceneName;
    bool isPaused = false;
    bool isFocused = true;
    bool isQuitRequested = false;
    bool isPlaying = true;
};

} // namespace Engine
