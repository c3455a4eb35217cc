/*
 * Runs the world one frame at a time. Step moves the clocks on, delivers posted work and HTTP
 * answers, and then takes systems, fixed steps, component updates and routines through a set order
 * before it frees what has ended. LoadScene only notes the wanted scene, and SwitchScene opens it
 * at the end of the frame, when no update is under way. Scene changes and Shutdown both clear the
 * stage through DestroyTopObjects.
 */
#include "engine/scene/World.h"

#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/net/Http.h"
#include "engine/scene/FrameClock.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/RoutineScheduler.h"
#include "engine/scene/Template.h"
#include "engine/scene/TreeBuilder.h"
#include "engine/time/Clock.h"
#include "engine/util/MainThread.h"

namespace Engine {
namespace {

/// Destroy callbacks may make new objects, whose destroy callbacks may do the same.
constexpr int MAX_CLEARING_PASSES = 8;

} // namespace

World& World::Instance()
{
    // Never destroyed: Shutdown ends the objects while the services that they use are still there.
    static auto* world = new World;
    return *world;
}

World::World()
    : stage(std::make_unique<SceneObject>("")), lifecycle(std::make_unique<Lifecycle>(*this)),
      routines(std::make_unique<RoutineScheduler>())
{
    stage->isStage = true;
    // Set by hand, because the stage has no parent to take it from.
    stage->isActiveInHierarchy = true;
}

void World::Step(float seconds)
{
    if (Clock::IsSimulated()) {
        // Multiplied as a double, because a float has too few digits to keep single ticks.
        Clock::Advance(TimeSpan::FromTicks(std::llround(double{seconds} * TimeSpan::TICKS_PER_SECOND)));
    }
    FrameClock::Instance().BeginFrame(seconds);
    Log::Guard("Posted work", [] { MainThread::Pump(); });
    Log::Guard("An HTTP answer", [] { Http::Pump(); });
    RunSystems(System::Phase::Input);
    RunSystems(System::Phase::Pointer);
    RunFixedSteps();

    lifecycle->RunEach(&Component::OnUpdate, "OnUpdate");
    // Repeated after the stages that run game code, so that what they add gets its first run
    // before the next stage.
    lifecycle->RunFirstRuns();
    routines->ResumeDue(RoutineScheduler::Moment::Update);
    lifecycle->RunFirstRuns();
    RunSystems(System::Phase::Animate);
    lifecycle->RunEach(&Component::OnLateUpdate, "OnLateUpdate");
    lifecycle->RunFirstRuns();
    // Comes before posing, layout and drawing, so that objects due to go are not drawn once more.
    // The second call below takes those that the end of frame routines have doomed.
    lifecycle->DestroyDue();
    lifecycle->RunFirstRuns();

    RunSystems(System::Phase::Pose);
    RunSystems(System::Phase::Layout);
    RunSystems(System::Phase::Draw);
    routines->ResumeDue(RoutineScheduler::Moment::EndOfFrame);
    lifecycle->DestroyDue();
    FreeEnded();
    if (nextScene) {
        SwitchScene();
    }
}

System& World::AddSystem(std::unique_ptr<System> system)
{
    return *systems.emplace_back(std::move(system));
}

void World::RunSystems(System::Phase phase)
{
    // Goes by index, because a system may add another while it runs, which could invalidate
    // iterators. The new one then still runs in this phase.
    for (size_t index = 0; index < systems.size(); ++index) {
        Log::Guard("The frame", [&] { systems[index]->Run(phase); });
    }
    lifecycle->RunFirstRuns();
}

void World::RunFixedSteps()
{
    // Runs no step, one or several, depending on how far game time has moved.
    while (FrameClock::Instance().TakeFixedStep()) {
        routines->ResumeDue(RoutineScheduler::Moment::FixedStep);
    }
    lifecycle->RunFirstRuns();
}

bool World::LoadScene(std::string_view name)
{
    Scene* scene = Resources::Load<Scene>(name);
    if (!scene) {
        Log::Error("There is no scene \"{}\"", name);
        return false;
    }
    LoadScene(*scene);
    return true;
}

void World::LoadScene(Scene& scene)
{
    // A later request in the same frame replaces this one.
    nextScene = &scene;
}

void World::SwitchScene()
{
    // Copied first: what the old scene's objects do as they go may unload the new scene's bundle.
    const Scene& scene = *nextScene;
    const std::unique_ptr<SceneObject> copy = scene.Root() ? TreeBuilder::Clone(*scene.Root()) : nullptr;
    if (!copy) {
        Log::Error("The scene \"{}\" was unloaded before it could open", std::exchange(nextScene, nullptr)->Name());
        return;
    }
    DestroyTopObjects(Spare::Kept);
    Log::Guard("SceneUnloaded", [&] { SceneUnloaded(sceneName); });

    // Destroy callbacks or SceneUnloaded may have asked for another scene. That request is kept
    // and served at the end of the next frame.
    if (nextScene == &scene) {
        nextScene = nullptr;
    }
    sceneName = scene.Name();
    // Set before the new objects enter, so that they see SinceSceneLoad start from 0.
    FrameClock::Instance().sceneLoadTime = FrameClock::Instance().now;
    // Only the children enter the world. The copied root was just their container and is dropped.
    lifecycle->Enter(std::exchange(copy->children, {}), *stage);
    Log::Guard("SceneLoaded", [&] { SceneLoaded(sceneName); });
}

void World::DestroyTopObjects(Spare spare)
{
    for (int pass = 0; pass < MAX_CLEARING_PASSES; ++pass) {
        // Read anew in each pass, to catch objects that the last pass's destroy callbacks made.
        // After the last pass, any still there are left.
        std::vector<Handle<SceneObject>> tops = stage->Children();
        std::erase_if(tops, [&](const auto& top) { return spare == Spare::Kept && top->isKeptAcrossScenes; });
        if (tops.empty()) {
            break;
        }
        lifecycle->DestroyTogether(tops);
        lifecycle->DestroyDue();
    }
    FreeEnded();
}

void World::FreeEnded()
{
    routines->FreeEnded();
    lifecycle->FreeDestroyed();
}

void World::SetPaused(bool paused)
{
    // Only a change is passed on, whereas SetFocused tells the components at each call.
    if (std::exchange(isPaused, paused) != paused) {
        TellActiveComponents([paused](Component& component) { component.OnApplicationPause(paused); });
    }
}

void World::SetFocused(bool focused)
{
    isFocused = focused;
    TellActiveComponents([focused](Component& component) { component.OnApplicationFocus(focused); });
}

void World::Shutdown()
{
    // Cleared first, so that a second Shutdown does not announce the end again.
    if (std::exchange(isPlaying, false)) {
        TellActiveComponents([](Component& component) { component.OnApplicationQuit(); });
    }
    DestroyTopObjects(Spare::Nothing);
    // Comes last, to drop a scene that a callback asked for on the way out.
    nextScene = nullptr;
}

void World::TellActiveComponents(const std::function<void(Component&)>& tell)
{
    for (const Handle<Component>& component : stage->FindAllInChildren<Component>()) {
        // The list was gathered beforehand, so an earlier call may have destroyed a component that
        // is still in it.
        if (component && component->isCreated) {
            Log::Guard(component->Type().Name(), [&] { tell(*component); });
        }
    }
}

} // namespace Engine
