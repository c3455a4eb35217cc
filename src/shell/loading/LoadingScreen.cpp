/*
 * Plays a scene change as a chain of animation events and loads. ChangeScene notes the target and
 * closes the clouds; the end of that animation loads the intermediate scene, which calls
 * LoadTargetScene; a routine then loads the target and opens the clouds, and the end of the
 * opening deactivates the object. isTargetPending is set from ChangeScene until the target load is
 * asked for, and decides whether a call starts a new intro.
 */
#include "shell/loading/LoadingScreen.h"

#include "app/App.h"
#include "app/ITimeScaleManager.h"
#include "board/view/serialization/SceneSerializer.h"
#include "engine/animation/Animator.h"
#include "engine/scene/World.h"
#include "social/friends/ProfileDialog.h"

namespace Tessarine {

namespace {

constinit Engine::Handle<LoadingScreen> loadingScreen;

} // namespace

void LoadingScreen::Describe(Engine::Fields<LoadingScreen>& fields)
{
    fields.Method("OnIntroComplete", &LoadingScreen::OnIntroComplete);
    fields.Method("OnOutroComplete", &LoadingScreen::OnOutroComplete);
}

Engine::Handle<LoadingScreen> LoadingScreen::Instance()
{
    return loadingScreen;
}

bool LoadingScreen::IsShowing()
{
    return loadingScreen && loadingScreen->Owner().IsActiveInHierarchy();
}

void LoadingScreen::OnCreate()
{
    loadingScreen = this;
    Owner().KeepAcrossScenes();
}

void LoadingScreen::ChangeScene(std::string sceneName, bool isBoardLevel)
{
    _targetScene = std::move(sceneName);
    isDestinationBoardLevel = isBoardLevel;
    Owner().SetActive(true);
    App::TimeScaleManager().PauseForceResume();
    App::TimeScaleManager().AssertNotPaused();
    // Only a call that finds the flag clear starts an intro, and it stops a wait left over from
    // the change before.
    if (!std::exchange(isTargetPending, true)) {
        StopAllRoutines();
        Play("CloudIntro");
    }
}

void LoadingScreen::OnIntroComplete()
{
    Engine::World::Instance().LoadScene(kLoadingSceneName);
}

void LoadingScreen::LoadTargetScene()
{
    StartRoutine(LoadWhenReady());
}

Engine::Routine LoadingScreen::LoadWhenReady()
{
    while (isDestinationBoardLevel && !Serialization::SceneSerializer::HasNextLevelJSONLoaded()) {
        co_await Engine::EndOfFrame();
    }
    Engine::World& world = Engine::World::Instance();
    // The name is read only now, so a ChangeScene made during the wait decides what is loaded.
    world.LoadScene(_targetScene);
    // Must be cleared before DoOutro, which does nothing while a target is pending.
    isTargetPending = false;
    co_await Engine::Until([&] { return !world.IsLoadingScene(); });
    DoOutro();
}

void LoadingScreen::DoOutro()
{
    // The scene that is being left may end its own load sequence late; that must not call off the next change. Nor may
    // the new one, which asks too, close clouds that have begun to open.
    if (!isTargetPending && !Owner().Find<Engine::Animator>()->IsInState("CloudOutro")) {
        Play("CloudOutro");
    }
}

void LoadingScreen::OnOutroComplete()
{
    Owner().SetActive(false);
}

void LoadingScreen::Play(std::string_view state)
{
    ProfileDialog::CloseOpenProfile();
    Owner().Find<Engine::Animator>()->Play(state);
}

} // namespace Tessarine
