/*
 * Turns requests for a level, the map, the menu or a cinematic into scene changes, telling the
 * game-flow hub before the Hud is asked to switch. A level is entered in two stages: GoToLevel
 * records it as pending and asks for a life, and one of two callbacks then makes it current or
 * gives it up. The other destinations need no life and go through LoadLevel.
 */
#include "shell/flow/SceneNavigator.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "board/view/ViewBoard.h"
#include "engine/scene/World.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "shell/hud/Hud.h"

namespace Tessarine {
namespace {

const char* SceneOf(Cinematic cinematic)
{
    switch (cinematic) {
    case Cinematic::IntroPage1:
        return "Intro_page_1";
    case Cinematic::IntroPage2:
        return "Intro_page_2";
    default:
        return "";
    }
}

} // namespace

bool SceneNavigator::IsOnMap() const
{
    return Engine::World::Instance().SceneName() == LevelSelectSceneName;
}

LevelDescription* SceneNavigator::CurrentLevel() const
{
    const Engine::Handle<View::ViewBoard> board = View::ViewBoard::Instance();
    // A level entered through GoToLevel comes first. If there is none, and the scene is not the
    // map, the board on screen supplies its own level; without a board the answer is null.
    return !TheCurrentLevel && !IsOnMap() && board ? board->TheLevelDescription : TheCurrentLevel;
}

int SceneNavigator::CurrentLevelIndex() const
{
    LevelDescription* level = CurrentLevel();
    // With no level the index is -1, so test it before using it as a position.
    return level ? Metagame().IndexFromDescription(level, true) : -1;
}

void SceneNavigator::GoToLevel(LevelDescription* level, bool useSimpleFade)
{
    _useSimpleFade = useSimpleFade;
    // The lives gate reads the pending level to learn whether it costs a life at all.
    ThePendingLevel = level;
    // The callbacks carry no arguments, which is why the level and the fade wait in members.
    Metagame().SpendLife([this] { OnLifeSpent(); }, [this] { OnNoLifeToSpend(); });
}

void SceneNavigator::OnLifeSpent()
{
    focusPlayer = nullptr;
    // Made current before the events below, so their listeners already read the new level. The
    // pending level stays set after success; a refused life clears it.
    TheCurrentLevel = ThePendingLevel;
    App::EventManager().SendEvent<Events::LevelLoadStarted>();
    App::GameState().TriggerOnAboutToLoadIntoLevelScene();
    ChangeScenes(GameSceneName, TheCurrentLevel, _useSimpleFade);
    App::GameState().TriggerOnGameplayEnter(TheCurrentLevel);
    _useSimpleFade = false;
}

void SceneNavigator::OnNoLifeToSpend()
{
    // Cleared before the failure is reported, so a listener no longer finds a pending level.
    ThePendingLevel = nullptr;
    OnLevelLoadFailed();
}

// Map, main menu and cinematics share this path, so the map-scene trigger fires for all of them.
void SceneNavigator::LoadLevel(const std::string& sceneName, bool useSimpleFade)
{
    App::GameState().TriggerOnAboutToLoadIntoMapScene();
    ChangeScenes(sceneName, nullptr, useSimpleFade);
}

void SceneNavigator::GoToMap()
{
    // Clears the level and remembers whether there was one. Coming from the title with no level
    // set, wasInLevel is false and no gameplay exit is reported.
    const bool wasInLevel = std::exchange(TheCurrentLevel, nullptr) != nullptr;
    focusPlayer = nullptr;
    LoadLevel(LevelSelectSceneName, false);
    if (wasInLevel) {
        App::GameState().TriggerOnGameplayExit();
    }
}

void SceneNavigator::GoToMainMenu()
{
    LoadLevel(MainMenuSceneName, false);
}

void SceneNavigator::GoToCinematic(Cinematic cinematic)
{
    LoadLevel(SceneOf(cinematic), true);
}

void SceneNavigator::ChangeScenes(const std::string& sceneName, LevelDescription* level, bool useSimpleFade)
{
    Hud::Instance()->ChangeScenes(sceneName, level, useSimpleFade);
}

} // namespace Tessarine
