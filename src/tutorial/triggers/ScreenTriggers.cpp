/*
 * Ties the elements of a tutorial to taps, clicks, scene loads, events and the clock, and moves
 * the sequence on when the awaited thing happens. A Watch sets up the wait, and its callback goes
 * on through Advance, AdvanceAfter or JumpTo. The wait for a scene runs two watches side by side:
 * one hears of loads, the other looks at every frame whether the player is left standing on the
 * map.
 */
#include "tutorial/triggers/ScreenTriggers.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/flow/ISceneNavigator.h"
#include "content/levels/LevelDescription.h"
#include "engine/core/WhileAlive.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/util/Text.h"
#include "map/MapEvents.h"
#include "shell/loading/LoadingScreen.h"
#include "tutorial/DialogBubble.h"
#include "tutorial/DialogSequence.h"
#include "tutorial/FUEHelper.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {

void TapTrigger::Watch()
{
    if (const auto bubble = Sequence().CurrentDialog()) {
        bubble->dialogClicked.Add(this, &TapTrigger::Advance);
    }
}

void WhitelistedButtonTrigger::Watch()
{
    // Stays false if there are no lifted objects, or none of them holds a button. Then no click
    // could ever arrive.
    bool hasButton = false;
    for (const auto& object : Sequence().GetWhitelistedObjects()) {
        for (const auto& button : object->FindAllInChildren<Engine::Button>()) {
            button->Clicked.Add(this, &WhitelistedButtonTrigger::OnButtonClicked);
            hasButton = true;
        }
    }
    if (!hasButton) {
        // The player would be shut in behind the overlay.
        AdvanceAfter(0);
    }
}

void WhitelistedButtonTrigger::OnButtonClicked()
{
    // The lifted objects and the pointer go at the click itself, not after the delay, which may
    // last for seconds.
    Sequence().RemoveWhitelistObjects();
    if (const auto bubble = Sequence().CurrentDialog()) {
        bubble->StopPointing();
    }
    AdvanceAfter(FloatParameter(0));
}

void SceneLoadedTrigger::Watch()
{
    // The load may have come before this element did. Waiting for the next one would then miss it.
    if (Sequence().HasSceneLoadedSinceMoving()) {
        OnSceneLoaded();
    } else {
        AwaitSceneLoad();
    }
    NextFrame([this] { WatchForMap(); });
}

void SceneLoadedTrigger::AwaitSceneLoad()
{
    FUEHelper::Instance()->RunActionOnSceneLoad(Engine::WhileAlive(this, &SceneLoadedTrigger::OnSceneLoaded));
}

void SceneLoadedTrigger::OnSceneLoaded()
{
    if (IsThere()) {
        AdvanceAfter(FloatParameter(1));
    } else {
        // Some other scene was loaded, so the wait is set up again for the one after it.
        AwaitSceneLoad();
    }
}

bool SceneLoadedTrigger::IsThere() const
{
    // The name may be that of the engine's scene or of the current level's file. CurrentLevel can
    // be null, hence the test before its name is read.
    const std::string awaited = TextParameter(0);
    const LevelDescription* level = App::SceneNavigator().CurrentLevel();
    return Engine::Text::EqualsIgnoreCase(awaited, Engine::World::Instance().SceneName()) ||
           Engine::Text::EqualsIgnoreCase(awaited, level ? level->SceneFilename : "");
}

void SceneLoadedTrigger::WatchForMap()
{
    // Off the map, under the loading screen or at the goal there is nothing to decide yet, so it
    // looks again a frame later.
    if (!App::SceneNavigator().IsOnMap() || LoadingScreen::IsShowing() || IsThere()) {
        NextFrame([this] { WatchForMap(); });
    } else if (DialogManager::Instance()->AreDialogsOpen() || Sequence().HasSceneLoadedSinceMoving()) {
        // A dialog has kept the button from leading there, or the map was loaded anew in its place.
        Sequence().Abort();
    } else {
        // An index equal to the count lies past the last element, so this ends the lesson.
        JumpTo(Sequence().ElementCount());
    }
}

void MapNodeClickedTrigger::Watch()
{
    App::EventManager().RegisterListenerForEvent<Events::LevelNodeClicked>(this, [this](auto&) { Advance(); });
}

void ChronoTrigger::Watch()
{
    AdvanceAfter(FloatParameter(0));
}

void ChronoTrigger::Abort()
{
    FUEHelper::Instance()->StopAllRoutines();
}

void FueAdvanceOnEvent::Watch()
{
    App::EventManager().RegisterListenerForEvent<Events::FueEvent>(this, [this](const Events::FueEvent& event) {
        // The identifier must match exactly, in case too, unlike the scene names above. Other
        // events leave the wait in place.
        if (event.identifier == TextParameter(0)) {
            Advance();
        }
    });
}

} // namespace Tessarine
