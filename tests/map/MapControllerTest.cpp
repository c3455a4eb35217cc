/*
 * Opens the island map in various states of progress and checks how it loads, changes campaign,
 * reloads and is left again. Most tests start with OpenMapHavingWon, or with BootHavingWon where
 * something must be changed before the map comes up. Many act while a load or a change of scene is
 * still under way, so the order of an action and the next wait matters. Events are counted to tell
 * one notification from two, and handles to old objects are used to see them go.
 */
#include "map/MapController.h"
#include "app/App.h"
#include "app/IPlayer.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/flow/ISceneNavigator.h"
#include "content/levels/CampaignList.h"
#include "content/maps/Currencies.h"
#include "content/maps/InventoryItems.h"
#include "content/meta/MetagameDescription.h"
#include "engine/assets/Resources.h"
#include "engine/platform/Screen.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "map/MapEvents.h"
#include "map/MapUIController.h"
#include "map/hud/IslandMapHUD.h"
#include "map/hud/MiniMap.h"
#include "map/input/MapSwipeController.h"
#include "map/islands/Island.h"
#include "map/islands/IslandLoader.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerInventory.h"
#include "profile/LocalRecords.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "shell/loading/LoadingEvents.h"
#include "social/ISocial.h"
#include "social/SocialFactory.h"
#include "standins/server/Server.h"
#include "standins/server/services/ConfigurationService.h"
#include "support/MapTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine::Map {
namespace {

using namespace Testing;
using Engine::FindObject;

class MapControllerTest : public MapTest, public Engine::Tracked {
protected:
    template <class Event>
    void Count(int& counter, int step = 1)
    {
        App::EventManager().RegisterListenerForEvent<Event>(this, [&counter, step](const Event&) { counter += step; });
    }

    void PublishTunable(const std::string& name, const std::string& value)
    {
        // The JSON is put together by plain joining, so neither the name nor the value may contain
        // quotes or backslashes.
        Server().Find<StandIns::ConfigurationService>()->Publish(
            "tunables.json", R"({"StringProperties": [{"name": ")" + name + R"(", "value": ")" + value + R"("}]})");
    }

    static CampaignList& EventCampaign()
    {
        auto& campaign = Engine::Resources::Get<CampaignList>("EventCampaignList");
        campaign.Initialize();
        return campaign;
    }
};

TEST_F(MapControllerTest, LeavingInTheMiddleOfACelebrationReleasesTheMapAndDoesNotRepeatIt)
{
    OpenMapHavingWon(14);
    Win(15, 3);
    int unloads = 0;
    int completions = 0;
    Count<Events::MapUnLoaded>(unloads);
    Count<Events::MapLoadedComplete>(completions);
    // Win gives three stars, so the moment when the first one is on the node lies in the middle of
    // the celebration.
    ASSERT_TRUE(StepUntil([] { return Node(15) && StarsOn(15) == 1; }));

    App::SceneNavigator().GoToMainMenu();
    WaitForScene("MainMenu");
    EXPECT_EQ(unloads, 1);
    // The map was left before it had finished, so it reports its unloading but no completion.
    EXPECT_EQ(completions, 0);
    EXPECT_FALSE(MapController::Instance());
    EXPECT_FALSE(IslandLoader::Instance().CurrentCampaignDescription());
    EXPECT_FALSE(Metagame().ArePostLevelSequencesActive());
    EXPECT_FALSE(Metagame().postLevelStateData());

    StepSeconds(2);
    TapNamed("PlayButton");
    WaitForMap();
    EXPECT_EQ(IslandOnShow(), "Island02");
}

TEST_F(MapControllerTest, AnIslandThatDoesNotLoadEndsTheSpinnerAndOffersARetryAndTheTitle)
{
    BootHavingWon(3);
    CampaignDescription& chunk = *Metagame().GetCampaignChunkForIndex(0);
    // The field is found by its name and cast to a string, so this breaks if the field is renamed
    // or changes its type.
    const auto setConcept = [&](const std::string& id) {
        const Engine::BoundField field =
            Engine::RecordTypeOf<CampaignDescription>().FindField(&chunk, "islandConceptID");
        field.Edit([&](Engine::ValueRef value) { *static_cast<std::string*>(value.data) = id; });
    };
    setConcept("Atlantis");
    int spinners = 0;
    Count<Events::ShowDownloadInterstitialBegin>(spinners);
    Count<Events::ShowDownloadInterstitialEnd>(spinners, -1);
    AllowError("Atlantis");
    const auto playUntilItFails = [] {
        StepSeconds(2);
        TapNamed("PlayButton");
        return WaitUntil([] { return static_cast<bool>(FindObject("MapLoadErrorDialog")); });
    };

    // The failure is brought about three times, once for each way out of the dialog: No, the back
    // key, and Yes after the island has been put right.
    ASSERT_TRUE(playUntilItFails());
    StepSeconds(2);
    Screenshot("MapLoadError");
    EXPECT_EQ(spinners, 0);
    TapNamed("NoButton");
    WaitForScene("MainMenu");

    ASSERT_TRUE(playUntilItFails());
    StepSeconds(1);
    PressBack();
    WaitForScene("MainMenu");

    ASSERT_TRUE(playUntilItFails());
    StepSeconds(2);
    // The name is corrected while the dialog is still open, so the retry has to read it afresh.
    setConcept("Island01");
    TapNamed("YesButton");
    WaitForMap();
    EXPECT_TRUE(Node(4));
    EXPECT_EQ(spinners, 0);
}

TEST_F(MapControllerTest, AnEventOpensOneLevelAtATimePaysOnceAndLeadsHome)
{
    OpenMapHavingWon(17);
    ASSERT_TRUE(MapController::Instance()->ChangeActiveCampaign(&EventCampaign()));
    WaitForMap();
    EXPECT_EQ(IslandOnShow(), "EventIsland");
    EXPECT_FALSE(FindObject("MapHudMiniMapButton"));
    for (int index = 0; index < 4; ++index) {
        Win(index, 2);
        WaitForMap();
        for (int number = 1; number <= 5; ++number) {
            // Node numbers run one ahead of the indices here. After index 0 is won, node 2 alone
            // is open; after index 3, node 5 alone, so levels already won are locked again.
            EXPECT_EQ(Node(number)->IsLocked(), number != index + 2) << number;
        }
    }
    Screenshot("EventIsland");

    int switches = 0;
    Count<Events::ActiveCampaignChanged>(switches);
    Win(4, 1);
    // The gold is read after the win and before the dialog is closed, so a second payment on
    // closing would show as a difference.
    const int gold = Metagame().PlayerInventory().QuantityInInventory(Currencies::Gold());
    ASSERT_TRUE(WaitUntil([] { return DialogManager::Instance()->AreDialogsOpen(); }));
    StepSeconds(1);
    PressBack();
    ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(FindObject("IslandHUD")); }));
    EXPECT_LT(FindObject("IslandHUD")->Find<Engine::CanvasGroup>()->Alpha(), 1) << "the buttons fade in";
    WaitForMap();
    EXPECT_EQ(Metagame().PlayerInventory().QuantityInInventory(Currencies::Gold()), gold) << "the win has paid it";
    EXPECT_EQ(IslandOnShow(), "Island02");
    EXPECT_EQ(switches, 1);
}

TEST_F(MapControllerTest, ADownloadedIslandWithoutASkyHasTheLastOne)
{
    // Sixty wins take the player past the campaign's own islands, so the one added to the end of
    // the list is where the map opens.
    BootHavingWon(60);
    CampaignList downloaded;
    downloaded.campaignList = Metagame().MainCampaign()->campaignList;
    downloaded.campaignList.push_back(EventCampaign().GetCampaignForIndex(0));
    Metagame().Description().OnMainSagaDlcLoaded(&downloaded);
    TapNamed("PlayButton");
    WaitForMap();
    EXPECT_EQ(IslandOnShow(), "EventIsland");
    Screenshot("FifthIsland");
}

TEST_F(MapControllerTest, ACampaignSwitchWaitsForTheIslandOnItsWayAndTheBackKeyLeavesTheEvent)
{
    OpenMapHavingWon(17);
    MapController::Instance()->SwitchToCampaignChunk(0);
    // False means here that the switch cannot happen yet, not that it is dropped: once the first
    // island has arrived, the event follows without another call.
    EXPECT_FALSE(MapController::Instance()->ChangeActiveCampaign(&EventCampaign()));
    WaitForMap();
    EXPECT_EQ(IslandOnShow(), "EventIsland");

    PressBack();
    WaitForMap();
    EXPECT_EQ(IslandOnShow(), "Island02");
}

TEST_F(MapControllerTest, EmptyUnknownAndRepeatedSideBarIdsAreSkipped)
{
    Launch();
    // Of the four entries the first makes a button, the second is empty, the third is unknown and
    // the last repeats the first, which leaves one child.
    PublishTunable("SideBarButtons", "MapHudMiniMapButton,,Nonsense,MapHudMiniMapButton");
    AllowError("Nonsense");
    OpenMapHavingWon(1);
    // Without the published value the count below would say nothing about the list.
    ASSERT_TRUE(ServerSideTunablesManager::Instance().HasOnlineData());
    EXPECT_EQ(FindObject("SideColumn")->ChildCount(), 1);
    TapNamed("MapHudMiniMapButton");
    EXPECT_TRUE(FindObject("MiniMapCard_Island01"));
}

TEST_F(MapControllerTest, TunablesThatComeLateRebuildTheColumnOfALivingHudOnly)
{
    Launch();
    // The failing server keeps the tunables away while the map opens; the manager's callback is
    // then called by hand to play their late arrival.
    Server().Fail("/sst/", 503);
    OpenMapHavingWon(1);
    ASSERT_FALSE(ServerSideTunablesManager::Instance().HasOnlineData());
    ServerSideTunablesManager::Instance().OnAllClientsHaveOnlineData(true);
    StepSeconds(1);
    // The column is built anew and not added to, so its buttons do not double.
    EXPECT_EQ(FindObject("SideColumn")->ChildCount(), 3);

    App::SceneNavigator().GoToMap();
    StepSeconds(3);
    PressBack();
    WaitForScene("MainMenu");
    // The HUDs of both map visits are gone by now, and a listener left over from one of them must
    // not build buttons on the title.
    ServerSideTunablesManager::Instance().OnAllClientsHaveOnlineData(true);
    StepSeconds(1);
    EXPECT_FALSE(FindObject("MapHudMiniMapButton"));
}

TEST_F(MapControllerTest, ALoginReloadsTheMapUnlessThePlayerIsLeavingForALevel)
{
    const auto logIn = [] { SocialFactory::Facebook().OnSocialNetworkDataLoaded(SocialNetwork::Facebook); };
    OpenMapHavingWon(17);
    // The swipe takes the view away from the player's island. The reload brings it back to
    // Island02.
    Swipe({150, 0});
    logIn();
    // The lambda keeps a handle to the present map, which turns false when that map is destroyed.
    // Without this wait, WaitForMap could be content with the old one.
    ASSERT_TRUE(WaitUntil([map = MapController::Instance()] { return !map; }));
    WaitForMap();
    EXPECT_EQ(IslandOnShow(), "Island02");

    TapNamed("MapSettingsButton");
    logIn();
    ASSERT_TRUE(WaitUntil([map = MapController::Instance()] { return !map; }));
    ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(MapUIController::MapHUD()); }));
    StepSeconds(3);
    // The settings were open during the reload, and the new map must not take the back key from
    // them.
    PressBack();
    WaitForMap();
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen()) << "the back key is still the dialog's";

    Metagame().EnterLevel(Metagame().DescriptionFromIndex(18));
    Step(2);
    // The login falls between EnterLevel and the arrival of the game scene, where a reload would
    // bring the player back to the map.
    logIn();
    WaitForScene("GameScene");
    EXPECT_EQ(App::SceneNavigator().CurrentLevelIndex(), 18);
}

TEST_F(MapControllerTest, ATapOnALevelOnTheWayToAnotherSceneOpensNothing)
{
    OpenMapHavingWon(17);
    Inventory().Unlock(ConstellationUnlockables::ConstellationsFeatureUnlock());
    Inventory().Unlock(ConstellationUnlockables::CraftingUnlock());
    // Each name serves twice, as the start of the button's name and of the scene's.
    for (const std::string feature : {"Constellations", "Crafting"}) {
        TapNamed(feature + "Button");
        // The tap on the level comes before the wait for the scene, while the map is still there
        // to be touched.
        TapNode(18);
        EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen()) << feature;
        WaitForScene(feature + "Scene");
        App::SceneNavigator().GoToMap();
        WaitForMap();
    }
}

TEST_F(MapControllerTest, StaysOpenIfAnotherDeviceSpendsTheLastLifeAsALevelIsEntered)
{
    OpenMapHavingWon(17);
    TapNode(18);
    TapNamed("PlayButton");
    // The life goes after Play was tapped, when the dialog had already found one to spend.
    Inventory().SetInventoryDirectForCheat(InventoryItems::Life(), 0);
    StepSeconds(2);
    ASSERT_TRUE(FindObject("OutOfLivesDialog(Clone)"));
    DialogManager::Instance()->CloseAllDialogs();
    WaitForMap();
}

TEST_F(MapControllerTest, InputCountersNestAndNeverGoBelowZero)
{
    OpenMapHavingWon(17);
    MapUIController& screen = *MapUIController::Instance();
    // The count is 0 and must stay there. Then two calls to disable make 2 and one to enable
    // leaves 1, so taps are still off. Had it gone to -1 first, it would be 0 now and the tap
    // would open a dialog.
    screen.EnableMapTapInput();
    screen.DisableMapTapInput();
    screen.DisableMapTapInput();
    screen.EnableMapTapInput();
    TapNode(18);
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());
    // Swipes are not covered by the tap counter and still move the map.
    Swipe({150, 0});
    EXPECT_EQ(IslandOnShow(), "Island01");
    screen.EnableMapTapInput();
    EXPECT_FALSE(screen.MapTapInputDisabled());

    int moves = 0;
    Count<Events::IslandMoved>(moves);
    const auto next = FindObject("NextIslandButton")->Find<Engine::Button>();
    next->Click();
    // No frame passes between the clicks, so the second one meets a move that is still going on.
    next->Click();
    EXPECT_EQ(moves, 1) << "the second is refused";
}

TEST_F(MapControllerTest, OnlyAVeryWideScreenGetsASmallerIsland)
{
    // No window shows a screen as wide as this.
    BootHavingWon(3);
    // The size is set before the map is opened, so that the island is scaled for it.
    Engine::Screen::Instance().SetSize(1200, 540);
    TapNamed("PlayButton");
    WaitForMap();
    Screenshot("WideScreen");
    const float scale = IslandLoader::Instance().CurrentIslandInstance()->Owner().LocalScale().x;
    EXPECT_LT(scale, 1);
    EXPECT_GT(scale, 0.5f);
}

TEST(MapSwipeControllerTest, TellsTapsFromSwipes)
{
    // Less than 20 pixels is a tap and more than 100 a swipe, with the lengths between counting as
    // neither. The last case is long enough both ways but has no clear direction.
    const std::pair<Engine::Vec2, SwipeType> cases[] = {
        {{19, 0}, SwipeType::Tap},    {{20, 0}, SwipeType::None},   {{100, 0}, SwipeType::None},
        {{101, 0}, SwipeType::Right}, {{-101, 9}, SwipeType::Left}, {{106, 106}, SwipeType::None},
    };
    for (const auto& [way, expected] : cases) {
        EXPECT_EQ(MapSwipeController().GetSwipeType(way, {0, 0}), expected) << way.x << ", " << way.y;
    }
}

TEST(MiniMapTest, ScrollsToThePlayersIsland)
{
    // Positions run from 0 to 1. Of ten islands, 1 stays at the start and 9 is already at the end,
    // while 5 lies between them at 3.5 / 6, about 0.58. The short lists of 4 and 3 must give
    // usable positions too.
    const std::tuple<int, int, float> cases[] = {{1, 10, 0}, {5, 10, 3.5f / 6}, {9, 10, 1}, {2, 4, 0.5f}, {2, 3, 1}};
    for (const auto& [island, count, position] : cases) {
        EXPECT_FLOAT_EQ(MiniMapContent::ScrollPositionFor(island, count), position) << island << " of " << count;
    }
}

} // namespace
} // namespace Tessarine::Map
