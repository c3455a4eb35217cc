/*
 * Checks what a scene navigator announces, to whom and in which order. A navigator that notes
 * scene changes instead of making them takes the place of the app's own, and listeners on the game
 * state hub, the event manager and the navigator itself write to the same trace. One list
 * therefore shows the order across all these sources.
 */
#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "content/levels/LevelDescription.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "shell/AppServices.h"
#include "shell/flow/SceneNavigator.h"
#include "support/GameTest.h"

namespace Tessarine {
namespace {

using testing::ElementsAre;

/// Notes the changes that it would hand to the UI shell.
struct RecordingNavigator : SceneNavigator, Engine::Tracked {
    void ChangeScenes(const std::string& sceneName, LevelDescription*, bool useSimpleFade) override
    {
        trace.push_back(sceneName + (useSimpleFade ? " by fade" : ""));
    }

    // The result takes any arguments and ignores them, so one helper fits events with different
    // signatures. It keeps a pointer to this navigator, which must outlive the calls.
    auto Note(const char* what)
    {
        return [this, what](const auto&...) { trace.emplace_back(what); };
    }

    std::vector<std::string> trace;
};

struct SceneFlowTest : Testing::GameTest {
    void SetUp() override
    {
        BootToTitle();
        // Swapped in after the boot, so the way to the title leaves nothing in the trace.
        dynamic_cast<AppServices&>(App::Instance()).sceneNavigator = navigator;
        IGameStateProvider& hub = App::GameState();
        hub.OnAboutToLoadIntoLevelScene.Add(navigator.get(), navigator->Note("to level"));
        hub.OnAboutToLoadIntoMapScene.Add(navigator.get(), navigator->Note("to map"));
        hub.OnGameplayEnter.Add(navigator.get(), navigator->Note("enter"));
        hub.OnGameplayExit.Add(navigator.get(), navigator->Note("exit"));
        navigator->OnLevelLoadFailed.Add(navigator.get(), navigator->Note("no life"));
        App::EventManager().RegisterListenerForEvent<Events::LevelLoadStarted>(navigator.get(),
                                                                               navigator->Note("started"));
    }

    std::shared_ptr<RecordingNavigator> navigator = std::make_shared<RecordingNavigator>();
};

TEST_F(SceneFlowTest, ALevelIsAnnouncedOnTheWayInAndOut)
{
    LevelDescription* level = Metagame().DescriptionFromIndex(2);
    navigator->GoToLevel(level, true);
    EXPECT_EQ(navigator->CurrentLevelIndex(), 2);
    navigator->GoToMap();
    EXPECT_EQ(navigator->CurrentLevelIndex(), -1);
    // Enter and exit each follow their scene change, while the two announcements come before it.
    EXPECT_THAT(navigator->trace,
                ElementsAre("started", "to level", "GameScene by fade", "enter", "to map", "IslandMapMain", "exit"));
}

TEST_F(SceneFlowTest, OtherScenesEndNoLevel)
{
    navigator->GoToMap();
    navigator->GoToCinematic(Cinematic::IntroPage2);
    // A cinematic is announced like the map. No exit appears, because no level was entered.
    EXPECT_THAT(navigator->trace, ElementsAre("to map", "IslandMapMain", "to map", "Intro_page_2 by fade"));
}

TEST_F(SceneFlowTest, WithoutALifeNothingChanges)
{
    LevelDescription level;
    level.RequiresLives = true;
    // Tries the level until an attempt leaves nothing pending, which means it was refused for want
    // of a life. Clearing the trace each time keeps just the notes of the last attempt, and the
    // limit of 100 stops a loop that is never refused.
    for (int attempt = 0; attempt < 100 && (attempt == 0 || navigator->PendingLevel()); ++attempt) {
        navigator->trace.clear();
        navigator->GoToLevel(&level, false);
    }
    EXPECT_THAT(navigator->trace, ElementsAre("no life"));
    EXPECT_EQ(navigator->CurrentLevel(), &level);
}

} // namespace
} // namespace Tessarine
