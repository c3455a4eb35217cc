/*
 * Keeps one game for the benchmarks and drives it to the moments they measure. Instance fills a
 * single optional on first use and Quit empties it. FillBoard and GoToMap go through Arrive, which
 * boots the game and hands out the player's progress once; OpenSky and OpenCharms get there
 * through GoToMap. The steps that are measured, such as SetOffHypercubes or WatchStarsFill, rely
 * on the matching preparation having run just before.
 */
#include "game/RunningGame.h"

#include "app/App.h"
#include "app/flow/ISceneNavigator.h"
#include "board/view/BoardInspection.h"
#include "content/levels/CampaignList.h"
#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/platform/Screen.h"
#include "engine/scene/World.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/constellations/ConstellationsController.h"
#include "features/constellations/ConstellationsPlayerProfile.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "support/engine/Finger.h"
#include "tutorial/DialogSequences.h"
#include "ui/dialogs/DialogManager.h"

namespace Testing {

using namespace Tessarine;

namespace {

constexpr int LEVELS_WON = 60;
constexpr const char* MAP_SCENE = "IslandMapMain";
constexpr int PENDING_STARS = 12;
constexpr const char* EMPTY_SCENE = "Nothing";
constexpr const char* FULL_BOARD = R"(
    . . . . . . . . .
    . . . . . . . . .
    . . . . . . . . .
    . . . . . . . . .
    . . . . H H . . .
    . . . . . . . . .
    . . . . . . . . .
    . . . . . . . . .
    . . . . . . . . .
)";

// Starts from the middle of the screen, so the sign of the pixels alone decides the direction.
void Flick(Engine::Vec2 pixels)
{
    Press(Engine::Screen::Instance().Size() / 2.0f);
    DragBy(pixels, 6);
    Release();
}

} // namespace

RunningGame& RunningGame::Instance()
{
    if (!Game()) {
        Game().emplace();
    }
    return *Game();
}

void RunningGame::Quit()
{
    Game().reset();
}

std::optional<RunningGame>& RunningGame::Game()
{
    // The optional allows the game to be destroyed by Quit, well before static objects are
    // destroyed at exit.
    static std::optional<RunningGame> game;
    return game;
}

RunningGame::RunningGame()
{
    Engine::Log::SetThreshold(Engine::Log::Level::Error);
    options.useScratchPlayer = true;
    // Registers the empty scene that LeaveStageEmpty loads later.
    Engine::Resources::AddText("Nothing.scene.json", "{}");
}

void RunningGame::Arrive()
{
    // An existing application means that the boot and the progress below are done, so later calls
    // return at once.
    if (App::HasInstance()) {
        return;
    }
    BootToTitle();
    // Lessons, features and wins are all entered before the play button is tapped, so the map
    // opens with them in place.
    for (DialogSequence* lesson : DialogSequences::All()->Items()) {
        Inventory().Unlock(lesson);
        lesson->CompleteSequence();
        lesson->ProcessUnlocks();
    }
    for (UnlockableInventoryItem* feature : ConstellationUnlockables::All()->Items()) {
        Inventory().Unlock(feature);
    }
    for (int index = 0; index < LEVELS_WON; ++index) {
        // The saga needs at least 60 levels, each with a score break, since the description is
        // dereferenced and its last break serves as the winning score.
        const LevelDescription& level = *Saga().LevelDescriptionFromIndex(index);
        Profile().WinLevel(Saga(), level, index, level.ScoreBreaks.back());
    }
    TapNamed("PlayButton");
    WaitForMap();
}

void RunningGame::GoToMap()
{
    Arrive();
    if (!IsOnMap()) {
        App::SceneNavigator().GoToMap();
        WaitForMap();
    }
}

bool RunningGame::IsOnMap()
{
    return SceneName() == MAP_SCENE;
}

void RunningGame::LeaveStageEmpty()
{
    DialogManager::Instance()->CloseAllDialogs();
    Engine::World::Instance().LoadScene(EMPTY_SCENE);
    // Lets two steps pass, so that the game has moved on from the old scene before the caller
    // continues.
    Step(2);
}

void RunningGame::FillBoard()
{
    Arrive();
    Play(FULL_BOARD);
    // The player looks at the board, and its art is warmed.
    StepSeconds(1);
}

void RunningGame::SetOffHypercubes()
{
    // These are the fifth and sixth columns of the middle row, where FULL_BOARD has its two H.
    Board().BoardSwapCommand(Cell("e5"), Cell("f5"));
    StepUntil([] { return View::IsStill(Board()); }, 50);
}

void RunningGame::LeafThroughIslands()
{
    // Three flicks one way and three back, whose distances add up to 0. The pauses alone make 6 *
    // 2 = 12 seconds of play.
    for (const float pixels : {250, 250, 250, -250, -250, -250}) {
        Flick({pixels, 0});
        StepSeconds(2);
    }
}

void RunningGame::OpenSky()
{
    GoToMap();
    // The stars are added before the scene opens, so that they are pending when WatchStarsFill
    // starts.
    LocalConstellations().AddPendingStars(PENDING_STARS, false);
    TapNamed("ConstellationsButton");
    WaitForScene("ConstellationsScene");
}

void RunningGame::WatchStarsFill()
{
    StepSeconds(12);
}

void RunningGame::OpenCharms()
{
    GoToMap();
    TapNamed("CharmsButton");
    StepSeconds(2);
}

void RunningGame::FlickThroughCharms()
{
    // The same pattern as for the islands, but vertical and with one second after each flick.
    for (const float pixels : {300, 300, 300, -300, -300, -300}) {
        Flick({0, pixels});
        StepSeconds(1);
    }
}

} // namespace Testing
