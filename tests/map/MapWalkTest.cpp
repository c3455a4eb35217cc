/*
 * Drives the map scene as a player would, by taps, drags, swipes and the back key, and checks what
 * it shows. Tests start from a profile with a given number of levels won, act, let steps run, and
 * then read nodes, islands and dialogs. Levels are numbered across the islands in runs of fifteen,
 * so the number of wins decides which island opens and what is locked: 17 wins put the player on
 * Island02 with Island03 closed.
 */
#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/events/SceneEvents.h"
#include "app/flow/ISceneNavigator.h"
#include "content/levels/CampaignDescription.h"
#include "content/levels/CampaignList.h"
#include "content/levels/LevelDescription.h"
#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/ui/Label.h"
#include "level/LevelQueries.h"
#include "level/autoplay/AutoPlay.h"
#include "map/MapEvents.h"
#include "map/MapUIController.h"
#include "map/islands/Island.h"
#include "map/islands/IslandLoader.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "support/MapTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"
#include "ui/dialogs/DialogManager.h"

#include <fmt/format.h>

namespace Tessarine::Map {
namespace {

using namespace Testing;
using Engine::FindObject;

class MapWalkTest : public MapTest, public Engine::Tracked {
protected:
    // Reads the state the node's animator is in, not the profile, so it can lag behind the data
    // until the animation has moved on. Complete3x is the look of a level with three stars.
    static std::string LookOf(int number)
    {
        return std::string(Node(number)->Owner().Find<Engine::Animator>()->CurrentState().name);
    }

    // Zero means the island is at rest; a drag to the left makes it negative.
    static float IslandX() { return IslandLoader::Instance().CurrentIslandInstance()->Owner().Position().x; }
    static bool AreDialogsOpen() { return DialogManager::Instance()->AreDialogsOpen(); }
};

TEST_F(MapWalkTest, NodesShowTheProgressAndOnlyOpenOnesAnswerATap)
{
    OpenMapHavingWon(3);
    EXPECT_EQ(IslandOnShow(), "Island01");
    // The prepared wins carry 1, 2 and 3 stars in turn. Over the fifteen levels of an island that
    // makes 5 × 6 = 30, the count the mini map test expects.
    EXPECT_EQ(std::vector({StarsOn(1), StarsOn(2), StarsOn(3), StarsOn(4)}), std::vector({1, 2, 3, 0}));
    EXPECT_EQ(std::vector({LookOf(2), LookOf(3), LookOf(4), LookOf(5)}),
              std::vector<std::string>({"Complete", "Complete3x", "Waiting", "Locked"}));

    std::vector<LevelDescription*> clicked;
    App::EventManager().RegisterListenerForEvent<Events::LevelNodeClicked>(
        this, [&](const Events::LevelNodeClicked& event) { clicked.push_back(event.levelDescription); });
    TapNode(5);
    TapNode(4);
    // The tap on locked node 5 must send no event, so the list holds level 4 alone.
    EXPECT_EQ(clicked, std::vector{Metagame().DescriptionFromIndex(4)});
}

TEST_F(MapWalkTest, ANodeStartsItsLevelAndTheWinOpensTheNext)
{
    OpenMapHavingWon(0);
    EXPECT_TRUE(Node(2)->IsLocked());
    Screenshot("FirstMap");
    TapNode(1);
    StepSeconds(1);
    Screenshot("Pregame");
    TapNamed("PlayButton");
    // Checked before the new scene is waited for: input has to be off while the change is still
    // under way.
    EXPECT_TRUE(MapUIController::Instance()->GlobalDisable());
    WaitForScene("GameScene");
    EXPECT_FALSE(FindObject("MapSettingsButton"));

    AutoPlay::EnableAutoPlay(false);
    ASSERT_TRUE(WaitUntil([] { return App::SceneNavigator().IsOnMap(); }, 600));
    AutoPlay::DisableAutoPlay();
    WaitForMap();
    EXPECT_GE(StarsOn(1), 1);
    EXPECT_FALSE(Node(2)->IsLocked());
}

TEST_F(MapWalkTest, TheOpenMapFollowsWhatOtherDevicesHaveWon)
{
    OpenMapHavingWon(3);
    // Puts a win straight into the profile, with no level played and no scene change, and then
    // sends the event that tells the open map to look again. The last score break is worth three
    // stars.
    const auto winElsewhere = [](int index) {
        const LevelDescription& level = *Metagame().DescriptionFromIndex(index);
        Profile().WinLevel(*Metagame().MainCampaign(), level, index, level.ScoreBreaks.back());
        App::EventManager().SendEvent<Events::NetworkDataLoaded>();
    };
    TapNode(4);
    winElsewhere(4);
    winElsewhere(5);
    StepSeconds(2);
    EXPECT_EQ(std::vector({LookOf(3), LookOf(4), LookOf(5), LookOf(6), LookOf(7)}),
              std::vector<std::string>({"Complete3x", "Complete3x", "Complete3x", "Waiting", "Locked"}));
    EXPECT_EQ(StarsOn(5), 3);
    EXPECT_TRUE(FindObject("MapNode_0006/Friends/MapPlayerPicture(Clone)"));

    PressBack();
    Win(6, 1);
    // Sent before the map is waited for, so the synced win can arrive while the player's own win
    // on 6 is being shown. Both must count.
    winElsewhere(7);
    WaitForMap();
    EXPECT_EQ(std::vector({LookOf(6), LookOf(7), LookOf(8)}),
              std::vector<std::string>({"Complete", "Complete3x", "Waiting"}));

    for (int index = 8; index <= 15; ++index) {
        winElsewhere(index);
    }
    StepSeconds(1);
    TapNamed("NextIslandButton");
    WaitForMap();
    EXPECT_EQ(IslandOnShow(), "Island02");

    TapNamed("MapHudMiniMapButton");
    StepSeconds(1);
    EXPECT_EQ(TextOf("MiniMapCard_Island02/Stars/Count"), "0 / 45");
    // Island02 holds levels 16 to 30. Its card must follow while the mini map stays open: 15
    // levels × 3 stars make 45, and the pin moves on to Island03.
    for (int index = 16; index <= 30; ++index) {
        winElsewhere(index);
    }
    EXPECT_EQ(TextOf("MiniMapCard_Island02/Stars/Count"), "45 / 45");
    EXPECT_TRUE(FindObject("MiniMapCard_Island03/Pin"));
    TapNamed("MiniMapCard_Island03");
    WaitForMap();
    EXPECT_EQ(IslandOnShow(), "Island03");
}

TEST_F(MapWalkTest, EveryIslandHasAPlaceOnScreenForEachOfItsLevels)
{
    // 52 wins reach into the fourth island, levels 46 to 60. The walk therefore starts at chunk
    // index 3 and swipes back through islands that are already open.
    OpenMapHavingWon(52);
    for (int index = 3; index >= 0; --index) {
        const CampaignDescription& chunk = *Metagame().GetCampaignChunkForIndex(index);
        ASSERT_EQ(IslandOnShow(), chunk.Name());
        const auto& nodes = IslandLoader::Instance().CurrentIslandInstance()->GetCurrentLevelBatch();
        EXPECT_EQ(std::ssize(nodes), chunk.GetLevelCount());
        for (const auto& node : nodes) {
            EXPECT_LT(std::abs(node->Owner().Position().x), 4.7f) << node->Owner().Name();
        }
        for (const int height : {1200, 960}) {
            Engine::Screen::Instance().SetSize(540, height);
            Step(2);
            Screenshot(fmt::format("{}-{}", chunk.Name(), height));
        }
        Swipe({150, 0});
    }
}

TEST_F(MapWalkTest, TheIslandFollowsTheFingerAndSwipesAndButtonsStopAtWhatIsLocked)
{
    OpenMapHavingWon(17);
    ASSERT_EQ(IslandOnShow(), "Island02");
    EXPECT_TRUE(FindObject("NextIslandLocked"));

    Press({400, 480});
    // The island follows the finger even towards the locked side, but letting go must bring it
    // back to 0.
    DragBy({-200, 0});
    EXPECT_LT(IslandX(), -1);
    Release();
    StepSeconds(1);
    EXPECT_EQ(IslandOnShow(), "Island02");
    EXPECT_EQ(IslandX(), 0);

    // 60 across is too short for a swipe, and 150 by 150 is as much vertical as horizontal. The
    // 150 by 20 below does count.
    for (const Engine::Vec2 noSwipe : {Engine::Vec2(60, 0), Engine::Vec2(150, 150)}) {
        Swipe(noSwipe);
        EXPECT_EQ(IslandOnShow(), "Island02");
    }
    // Two quick taps are no swipe.
    Engine::Input::Instance().Tap({60, 480});
    // The taps lie 420 apart, so taking them for one movement would change the island.
    Engine::Input::Instance().Tap({480, 480});
    StepSeconds(2);
    EXPECT_EQ(IslandOnShow(), "Island02");

    Swipe({150, 20});
    EXPECT_EQ(IslandOnShow(), "Island01");
    EXPECT_FLOAT_EQ(IslandX(), 0);
    EXPECT_FALSE(FindObject("PreviousIslandButton"));

    TapNamed("NextIslandButton");
    StepSeconds(0.45);
    Screenshot("IslandChange");
    WaitForMap();
    EXPECT_EQ(IslandOnShow(), "Island02");
    EXPECT_EQ(TextOf("IslandName/Text"), "Amberfall Ridge");
    EXPECT_FALSE(FindObject("IslandClouds(Clone)"));
}

TEST_F(MapWalkTest, TheMiniMapListsTheIslandsAndMovesToAnOpenOne)
{
    OpenMapHavingWon(17);
    TapNamed("MapHudMiniMapButton");
    StepSeconds(1);
    Screenshot("MiniMap");
    EXPECT_EQ(TextOf("MiniMapCard_Island01/Lockable/Levels"), "Levels 1–15");
    EXPECT_EQ(TextOf("MiniMapCard_Island01/Stars/Count"), "30 / 45");
    EXPECT_TRUE(FindObject("MiniMapCard_Island02/Pin"));

    // A locked island's card must not move the map, and the swipe must not reach the map beneath
    // the open dialog.
    TapNamed("MiniMapCard_Island03");
    Swipe({150, 0});
    EXPECT_TRUE(AreDialogsOpen());
    EXPECT_EQ(IslandOnShow(), "Island02");

    TapNamed("MiniMapCard_Island01");
    WaitForMap();
    EXPECT_EQ(IslandOnShow(), "Island01");

    TapNamed("MapHudMiniMapButton");
    StepSeconds(1);
    PressBack();
    WaitForMap();
}

TEST_F(MapWalkTest, SettingsOpenAndTheBackKeyLeadsToTheTitleAndPlayBackToThePlayersIsland)
{
    OpenMapHavingWon(17);
    TapNamed("MapSettingsButton");
    StepSeconds(1);
    EXPECT_TRUE(AreDialogsOpen());
    PressBack();
    WaitForMap();
    // Leaves Island01 in view, so that coming back from the title shows whether the map returns to
    // the player's own island or to the one last looked at.
    Swipe({150, 0});

    PressBack();
    WaitForScene("MainMenu");
    EXPECT_FALSE(MapUIController::MapHUD());
    EXPECT_FALSE(FindObject("MapSettingsButton"));
    StepSeconds(2);
    TapNamed("PlayButton");
    WaitForMap();
    EXPECT_EQ(IslandOnShow(), "Island02");
}

TEST_F(MapWalkTest, NewStarsLandOneByOneWhileTheMapWaits)
{
    OpenMapHavingWon(20);
    Win(21, 3);
    ASSERT_TRUE(StepUntil([] { return static_cast<bool>(Node(21)); }));
    EXPECT_EQ(StarsOn(21), 0);
    // The stars must be seen at 1, 2 and 3 in turn, with taps shut off and level 22 locked
    // meanwhile. A jump straight to 3 would make the wait for 1 run out.
    for (const int stars : {1, 2, 3}) {
        ASSERT_TRUE(StepUntil([&] { return StarsOn(21) == stars; }));
        EXPECT_TRUE(MapUIController::Instance()->MapTapInputDisabled());
        Step(8);
        Screenshot(fmt::format("Star{}", stars));
        EXPECT_TRUE(Node(22)->IsLocked());
    }
    ASSERT_TRUE(StepUntil([] { return !Node(22)->IsLocked(); }));
    ASSERT_TRUE(StepUntil([] { return !MapUIController::Instance()->MapTapInputDisabled(); }));
    EXPECT_EQ(LookOf(22), "Waiting") << "the pin was still falling";
    WaitForMap();
    EXPECT_EQ(LookOf(21), "Complete3x");
    EXPECT_FALSE(Node(22)->IsLocked());

    // A better result on an earlier island returns there, and adds only the new star.
    Swipe({150, 0});
    // The prepared profile gives level 1 one star, so the count must start at 1, not 0, before the
    // second lands.
    Win(1, 2);
    ASSERT_TRUE(StepUntil([] { return static_cast<bool>(Node(1)); }));
    EXPECT_EQ(StarsOn(1), 1);
    WaitForMap();
    EXPECT_EQ(StarsOn(1), 2);
}

TEST_F(MapWalkTest, AnIslandsLastLevelLeadsToTheNextIslandOnlyOnce)
{
    OpenMapHavingWon(14);
    Win(15, 1);
    ASSERT_TRUE(StepUntil(AreDialogsOpen));
    StepSeconds(0.8);
    Screenshot("IslandComplete");
    EXPECT_EQ(IslandOnShow(), "Island01");
    TapNamed("OnwardButton");
    WaitForMap();
    EXPECT_EQ(IslandOnShow(), "Island02");
    EXPECT_FALSE(Node(16)->IsLocked());

    Swipe({150, 0});
    // Two stars in place of one is a better result but no first completion, so the map must not
    // lead on again.
    Win(15, 2);
    WaitForMap();
    EXPECT_EQ(IslandOnShow(), "Island01");
}

TEST_F(MapWalkTest, ARestartReturnsToTheSamePlace)
{
    // Runs in a child process. _Exit skips destructors and exit handlers, so the boot below finds
    // nothing but what had already been written to storage.
    const auto playAndBeKilled = [this] {
        OpenMapHavingWon(30);
        Win(31, 2);
        std::_Exit(0);
    };
    ASSERT_EXIT(playAndBeKilled(), testing::ExitedWithCode(0), "");

    BootToTitle();
    TapNamed("PlayButton");
    WaitForMap();
    EXPECT_EQ(IslandOnShow(), "Island03");
    EXPECT_EQ(StarsOn(31), 2);
    EXPECT_EQ(LookOf(32), "Waiting");
}

TEST_F(MapWalkTest, TheLastIslandHasNowhereToLead)
{
    OpenMapHavingWon(59);
    // Four islands of fifteen levels end at 60; the map must still become ready with no island to
    // lead on to.
    Win(60, 1);
    WaitForMap();
    EXPECT_EQ(IslandOnShow(), "Island04");
}

TEST_F(MapWalkTest, TheIntroHasNeitherANumberNorStars)
{
    OpenMapHavingWon(3);
    EXPECT_TRUE(FindObject("MapNode_0000/Body/Emblem"));
    EXPECT_FALSE(FindObject("MapNode_0001/Body/Emblem"));
    EXPECT_EQ(StarsOn(0), 0);
    TapNode(0);
    StepSeconds(1);
    Screenshot("IntroPregame");
    EXPECT_TRUE(AreDialogsOpen());
    EXPECT_EQ(LevelNumberText(*Node(0)->Level()), "Prologue");
}

TEST_F(MapWalkTest, TheToasterCountsOffALevelOnce)
{
    OpenMapHavingWon(12);
    ASSERT_TRUE(StepUntil([] { return static_cast<bool>(FindObject("Toaster/Card")); }));
    EXPECT_EQ(TextOf("Toaster/Card/Count"), "6");
    StepSeconds(1.8);
    Screenshot("Toaster");
    EXPECT_EQ(TextOf("Toaster/Card/Count"), "5");

    // False if no card shows up before the wait of 6 runs out. A plain return to the map must not
    // bring it, another win must.
    const auto returns = [] { return StepUntil([] { return static_cast<bool>(FindObject("Toaster/Card")); }, 6); };
    App::SceneNavigator().GoToMap();
    WaitForMap();
    EXPECT_FALSE(returns());
    Win(13, 1);
    EXPECT_TRUE(returns());
}

} // namespace
} // namespace Tessarine::Map
