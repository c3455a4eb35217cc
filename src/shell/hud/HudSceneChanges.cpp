// How the Hud covers the screen, changes the scene and uncovers it again.

#include "profile/LocalRecords.h"
#include "shell/hud/Hud.h"

#include "app/App.h"
#include "app/flow/ISceneNavigator.h"
#include "app/platform/IPlugIns.h"
#include "app/util/CoroutineUtil.h"
#include "board/view/serialization/SceneSerializer.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/levels/LevelDescription.h"
#include "engine/assets/Asset.h"
#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "map/MapUIController.h"
#include "profile/IMetagame.h"
#include "shell/loading/LoadingScreen.h"
#include "tutorial/FUEHelper.h"
#include "ui/ScreenFade.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

/// Loading can fail at once, before the navigator has finished announcing the level.
void AbandonLevelNextFrame()
{
    CoroutineUtil::Instance().DelayActionOneFrame([hud = Hud::Instance()] { hud->AbandonLevel(); });
}

} // namespace

void Hud::ChangeScenes(const std::string& sceneName, const LevelDescription* level, bool withSimpleFade)
{
    // The request goes first because it also clears the previous level's file. Otherwise the wait
    // in FadeToBlack could end on that old file.
    if (level) {
        LoadLevelJson(*level);
    }
    ChangeScenes(sceneName, withSimpleFade, level != nullptr);
}

void Hud::ChangeScenes(const std::string& sceneName, bool withSimpleFade, bool isBoardLevel)
{
    useSimpleFade = withSimpleFade;
    // A fade still under way from an earlier change would load its own scene, or lift the block
    // set below when it ends.
    fadeToBlack.Stop();
    fadeFromBlack.Stop();
    BlockUI(true);
    if (const auto map = Map::MapUIController::Instance()) {
        map->LockInput();
    }
    if (useSimpleFade) {
        fadeToBlack = StartRoutine(FadeToBlack(sceneName, isBoardLevel));
    } else {
        loadingScreen->Owner().SetActive(true);
        loadingScreen->Owner().SetAsLastSibling();
        loadingScreen->ChangeScene(sceneName, isBoardLevel);
    }
    crafting.ForceCloseOnMapTransition();
}

void Hud::LoadLevelJson(const LevelDescription& level)
{
    // A level that was called off on the way may have left its file behind.
    Serialization::SceneSerializer::SetNextLevel({});
    if (level.LevelJsonConceptId.empty()) {
        Engine::Log::Error("Level JSON concept ID is missing for level ({})", level.Name());
        AbandonLevelNextFrame();
        return;
    }
    Bundles::AssetBundleManager::Instance()->LoadAsset<Engine::TextAsset>(level.LevelJsonConceptId,
                                                                          {this, &Hud::OnLevelJsonLoaded});
}

void Hud::OnLevelJsonLoaded(const std::string& conceptID, Engine::Handle<Engine::TextAsset> levelJson)
{
    // By now another level may have been asked for, or the map.
    const LevelDescription* level = App::SceneNavigator().CurrentLevel();
    // If level A is asked for and then level B, the answer for A finds B's ID here. A's text is
    // then not passed on, and a failure to load A does not call off B.
    const bool isAwaited = level && level->LevelJsonConceptId == conceptID;
    if (!levelJson || levelJson->text.empty()) {
        Engine::Log::Error("The level file \"{}\" could not be loaded", conceptID);
        if (isAwaited) {
            AbandonLevelNextFrame();
        }
        return;
    }
    if (isAwaited) {
        Serialization::SceneSerializer::SetNextLevel(levelJson->text);
    }
    // Also reached when the file came too late to be wanted, so a level that was left on the way
    // does not keep its asset loaded.
    Bundles::AssetBundleManager::Instance()->UnloadAsset(conceptID);
}

void Hud::AbandonLevel()
{
    // DoMapLoadSequence reads this on arrival at the map and shows the message there. The pregame
    // flag is cleared with it, or the next level would start by itself on account of this one.
    isLevelAbandoned = true;
    alreadyShowedPregame = false;
    Metagame().RefundLifeForLevelExit();
    App::SceneNavigator().GoToMap();
}

// The name is taken by value because the routine goes on after its caller has returned, when a
// reference could point to a string that is gone.
Engine::Routine Hud::FadeToBlack(std::string sceneName, bool isBoardLevel)
{
    co_await simpleFade->Cover(simpleFadeTransitionTime);
    if (isBoardLevel) {
        // The scene is loaded only once the level's text is there. If loading the file fails, no
        // text is set, and this waits until another ChangeScenes stops the routine.
        co_await WaitUntilLevelJSONIsLoaded();
    }
    Engine::World::Instance().LoadScene(sceneName);
}

Engine::Routine Hud::FadeFromBlack()
{
    co_await simpleFade->Uncover(simpleFadeTransitionTime);
    // Kept until the screen is uncovered, since the load sequences read it to choose between the
    // fade and the loading screen.
    useSimpleFade = false;
    BlockUI(false);
}

Engine::Routine Hud::WaitUntilLevelJSONIsLoaded()
{
    // Waits for the end of at least one frame, even if the file is already there.
    do {
        co_await Engine::EndOfFrame();
    } while (!Serialization::SceneSerializer::HasNextLevelJSONLoaded());
}

// Works behind the cover in a fixed order, one step apart: the level's HUD is set up, then play
// may begin, and only then is the screen uncovered.
Engine::Routine Hud::DoLevelLoadSequence()
{
    currentState = State::Level;
    co_await Engine::FixedStep();
    SetupViewBoard();
    co_await Engine::FixedStep();
    ProcessPreGame();
    co_await Engine::FixedStep();
    // FadeFromBlack lifts the block itself when it is through. The outro of the loading screen is
    // only started here, so the block is lifted right after it.
    if (useSimpleFade) {
        fadeFromBlack = StartRoutine(FadeFromBlack());
    } else {
        DoLoadingScreenOutro();
        BlockUI(false);
    }
}

Engine::Routine Hud::DoMapLoadSequence()
{
    currentState = State::Map;
    co_await Engine::FixedStep();
    DoLoadingScreenOutro();
    App::PlugIns().ShowUpgradeDialog(false);
    // While post-level sequences are active, this routine leaves the block in place and does not
    // come back to lift it.
    if (!Metagame().ArePostLevelSequencesActive()) {
        BlockUI(false);
    }
    // Read and reset in one go, so that one abandoned level gives one message and later arrivals
    // at the map give none.
    if (std::exchange(isLevelAbandoned, false)) {
        DialogManager::Instance()->ShowLocalizedErrorDialog("LevelLoadErrorTitle", "LevelLoadErrorText", "ButtonOK");
    }
}

void Hud::DoTitleScreenSequence()
{
    StartRoutine(TitleScreenSequence());
}

Engine::Routine Hud::TitleScreenSequence()
{
    CraftingParent->SetActive(false);
    co_await Engine::FixedStep();
    HideLevelObjects();
    co_await Engine::FixedStep();
    HideMapObjects();
    co_await Engine::FixedStep();
    FUEHelper::Instance()->AbortFUE();
    co_await Engine::FixedStep();
    DoLoadingScreenOutro();
    BlockUI(false);
    // Set last, so whoever finds it true knows that the level's and the map's screens have been
    // dismissed and the tutorial called off.
    finishedLoadingTitleScreenSequence = true;
}

void Hud::DoCinematicLoadingOutro()
{
    if (useSimpleFade) {
        fadeFromBlack = StartRoutine(FadeFromBlack());
    } else {
        DoLoadingScreenOutro();
    }
}

void Hud::DoLoadingScreenOutro()
{
    // A simple fade that was called off has left its sheet under the clouds.
    simpleFade->Owner().SetActive(false);
    loadingScreen->DoOutro();
}

} // namespace Tessarine
