/*
 * Moves the game between scenes behind a cloud animation. ChangeScene stores the target and plays
 * the intro, OnIntroComplete swaps in the loading scene, and LoadTargetScene starts the routine
 * that loads the target and plays the outro. OnOutroComplete then deactivates the owner until the
 * next ChangeScene.
 */
#include "content/loading/LoadingScreen.h"

#include "app/App.h"
#include "app/ITimeScaleManager.h"
#include "engine/animation/Animator.h"
#include "engine/scene/World.h"

namespace Tessarine {

namespace {

Engine::Handle<LoadingScreen>& Current()
{
    static Engine::Handle<LoadingScreen> screen;
    return screen;
}

bool HasLevelFile()
{
    // TODO(board): return SceneSerializer::HasNextLevelJSONLoaded().
    return true;
}

} // namespace

void LoadingScreen::Describe(Engine::Fields<LoadingScreen>& fields)
{
    fields.Method("OnIntroComplete", &LoadingScreen::OnIntroComplete);
    fields.Method("OnOutroComplete", &LoadingScreen::OnOutroComplete);
}

Engine::Handle<LoadingScreen> LoadingScreen::Instance()
{
    return Current();
}

void LoadingScreen::OnCreate()
{
    Current() = this;
    // The routine and the outro run after scenes have been replaced, so the owner must outlive
    // them.
    Owner().KeepAcrossScenes();
}

void LoadingScreen::ChangeScene(std::string sceneName, bool isBoardLevel)
{
    // A routine left from an earlier change could otherwise still load a scene or start the outro
    // in the middle of this intro.
    StopAllRoutines();
    _targetScene = std::move(sceneName);
    isDestinationBoardLevel = isBoardLevel;
    Owner().SetActive(true);
    App::TimeScaleManager().PauseForceResume();
    App::TimeScaleManager().AssertNotPaused();
    Play("CloudIntro");
}

// Redirects a change already under way: LoadWhenReady reads the target just before loading it, so
// a call made earlier than that takes effect without a new intro.
void LoadingScreen::AbandonLevel(std::string sceneName)
{
    _targetScene = std::move(sceneName);
    isDestinationBoardLevel = false;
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
    while (isDestinationBoardLevel && !HasLevelFile()) {
        co_await Engine::EndOfFrame();
    }
    Engine::World& world = Engine::World::Instance();
    world.LoadScene(_targetScene);
    co_await Engine::Until([&] { return !world.IsLoadingScene(); });
    DoOutro();
}

void LoadingScreen::DoOutro()
{
    Play("CloudOutro");
}

void LoadingScreen::OnOutroComplete()
{
    Owner().SetActive(false);
}

void LoadingScreen::Play(std::string_view state)
{
    // TODO(social): ProfileDialog::CloseOpenProfile().
    Owner().Find<Engine::Animator>()->Play(state);
}

} // namespace Tessarine
