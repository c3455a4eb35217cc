/*
 * Plays the lantern festival through the game's own map, levels and dialogs, against a server that
 * the tests control. Typically a test opens the map past a given level, bends the rules of the
 * next one so that its outcome is settled, lets auto play run it, and then reads the result from
 * named scene objects, the profile or the disk. To end the festival, a test moves the clock, and
 * the game must then be stepped before it can react. Level indices belong to the active campaign,
 * so the same index means another level once the island is open.
 */
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "app/flow/ISceneNavigator.h"
#include "board/model/ModelBoard.h"
#include "board/model/spawning/PieceDefinition.h"
#include "board/view/ViewPiece.h"
#include "content/descriptors/Descriptors.h"
#include "content/levels/CampaignList.h"
#include "content/levels/LevelDescription.h"
#include "content/maps/Counters.h"
#include "content/maps/InventoryItems.h"
#include "content/maps/Stats.h"
#include "engine/assets/Resources.h"
#include "engine/core/Json.h"
#include "engine/io/Files.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/World.h"
#include "engine/time/Clock.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "level/autoplay/AutoPlay.h"
#include "level/hud/LevelHUD.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "profile/cloud/VarnokStorage.h"
#include "profile/player/PlayerProfileData.h"
#include "profile/save/LocalPersistor.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "standins/server/Server.h"
#include "standins/server/services/ConfigurationService.h"
#include "store/FestivalTest.h"
#include "store/promotions/PromotionCriteria.h"
#include "store/promotions/map/GoalMapAnimationBehavior.h"
#include "support/Ads.h"
#include "support/engine/Screenshot.h"
#include "tutorial/DialogSequences.h"
#include "tutorial/FUEHelper.h"

namespace Tessarine {
namespace {

using Engine::FindObject;
using Testing::PressBack;
using Testing::Screenshot;
using Testing::TapNamed;

// The helpers look up scene objects by name and read static game state, so the map, level or
// dialog they ask about must be on show when they are called.
class LanternFestivalTest : public Testing::FestivalTest {
protected:
    // The behavior's instance serves as the sign of a running festival, whichever map is open.
    static bool IsRunning() { return static_cast<bool>(GoalMapAnimationBehavior::Instance()); }
    static int Stat(const IStatistic* statistic) { return Profile().GetStats().Value(statistic); }
    // What the profile has been credited with, multiplier included. It is already final while the
    // win dialog and the map's button are still counting up.
    static int Total() { return Stat(Stats::HarvestGemsEarnedProfileAbsolute()); }
    // What the level in play has gathered so far. A loss shows this number but credits none of it.
    static int Collected() { return Stat(Stats::HarvestGemsPendingGameSessionAbsolute()); }
    static int LanternsOnDisk()
    {
        // Loads the record afresh from the data directory, so the result shows what a kill at this
        // moment would leave behind, not what the live profile holds.
        const Persistence::LocalPersistor files(Engine::Files::DataDirectory());
        const auto record = files.Load(Meta::PlayerProfileData::Type()).record;
        return dynamic_cast<Meta::PlayerProfileData&>(*record).GetOrCreateCounterValue(
            Counters::HarvestGemsEarned()->Key());
    }
    // Throws if the text is not a number, which fails the test at that point.
    static int Number(std::string_view path) { return std::stoi(TextOf(path)); }
    static int OnButton() { return Number("LanternButton(Clone)/Count/Text"); }
    static bool HasIcon(int node) { return Node(node)->Owner().FindChild("EventReward")->IsActiveSelf(); }
    // Moves only the clock. The festival is still up when this returns, and callers step the game
    // to let it notice.
    static void EndTheFestival() { Engine::Clock::SetUtcNow(StartTime().AddMonths(3)); }

    static int LanternsOnBoard()
    {
        const auto isLantern = [](const auto& piece) { return piece->HasDescriptor(Descriptors::dPromotionGem()); };
        return static_cast<int>(std::ranges::count_if(Engine::Stage().FindAllInChildren<View::ViewPiece>(), isLantern));
    }

    void PublishDates(const std::string& promotions, const std::string& start, const std::string& end)
    {
        // The raw string is closed and reopened around each argument, which goes in unescaped, so
        // an argument must not contain a quote. MapNode and Unknown get dates that are open at any
        // time, so that their dates cannot be what decides a case.
        Server().Find<StandIns::ConfigurationService>()->Publish("tunables.json", R"({"StringProperties": [
            {"name": "AdditionalPromotions", "value": ")" + promotions + R"("},
            {"name": "eventStart-LanternFestival", "value": ")" + start + R"("},
            {"name": "eventEnd-LanternFestival", "value": ")" + end + R"("},
            {"name": "eventStart-MapNode", "value": "2000-01-01"}, {"name": "eventEnd-MapNode", "value": "9999-12-31"},
            {"name": "eventStart-Unknown", "value": "2000-01-01"}, {"name": "eventEnd-Unknown", "value": "9999-12-31"}]})");
    }

    /// Gives a level of the active campaign a goal of points, and stars that are won at once or never.
    static void SetRules(int index, int points, int moves, int stars)
    {
        // Changes the loaded description in place, so the map must be open on the right campaign
        // first and the level entered afterwards. On the main map node 29 plays index 29, but on
        // the island node 2 plays index 1.
        LevelDescription& level = *Metagame().DescriptionFromIndex(index);
        // Goals and limits are borrowed from a level that has the wanted kinds, and then just
        // their first values are replaced.
        level.Goals = Engine::Resources::Get<LevelDescription>("Event_5").Goals;
        level.Goals.at(0).Value = points;
        level.Limits = Engine::Resources::Get<LevelDescription>("Event_5").Limits;
        level.Limits.at(0).Value = moves;
        // A star that must not be won gets a score far out of reach. With stars = 2 the breaks are
        // 1, 2 and 20,000,000: two stars come with the first points and the third never does.
        level.ScoreBreaks = {1, stars > 1 ? 2 : 10'000'000, stars > 2 ? 3 : 20'000'000};
    }

    // Goes the player's way through the pregame dialog. It needs a level that really loads, since
    // it waits for the game scene.
    static void Enter(int node)
    {
        TapNode(node);
        WaitFor("PlayButton");
        Screenshot("festival-pregame");
        TapNamed("PlayButton");
        WaitForScene("GameScene");
        StepSeconds(3);
    }

    static void PlayUntil(const std::function<bool()>& isDone)
    {
        AutoPlay::EnableAutoPlay(true);
        // A failed ASSERT returns from this helper alone, and the calling test carries on.
        ASSERT_TRUE(WaitUntil(isDone, 120));
        // Switched off again so that the test has the following taps to itself.
        AutoPlay::DisableAutoPlay();
    }

    static void PlayToTheEnd()
    {
        PlayUntil([] { return App::GameState().GameOver(); });
    }

    // Starts the game itself, so call it first. Afterwards the island's campaign is the active
    // one, and Win(0, ...) wins the island's first level.
    void GoToTheIsland()
    {
        OpenMapHavingWon(FIRST_LEVEL);
        TapNamed("LanternIslandButton(Clone)");
        WaitFor("GoButton");
        Screenshot("festival-island-dialog");
        TapNamed("GoButton");
        WaitForMap();
        ASSERT_EQ(IslandOnShow(), "EventIsland");
    }
};

TEST_F(LanternFestivalTest, OpensWithTheWinOfItsLevel)
{
    // One level short: node 26 can be played, but the festival waits until it has been won.
    OpenMapHavingWon(FIRST_LEVEL - 1);
    EXPECT_FALSE(IsRunning());
    EXPECT_FALSE(HasIcon(FIRST_LEVEL));
    Win(FIRST_LEVEL, 2);
    WaitForMap();
    // The win that opens the festival earns no lanterns itself.
    EXPECT_EQ(OnButton(), 0);
    EXPECT_TRUE(IsShowing("LanternIslandButton(Clone)"));
    EXPECT_TRUE(HasIcon(FIRST_LEVEL + 1));
    Screenshot("festival-map");
    EXPECT_THAT(Server().Requests("/en/PromotionEvent").at(0).body, testing::HasSubstr("LanternsEarned"))
        << "else no card fits, and the button is dead";
}

TEST_F(LanternFestivalTest, TheSkysButtonCountsTheStarsOfItsFirstLevelOnce)
{
    // The island's first level has index 0 in its own campaign. Its stars must show up in the
    // sky's total on the main map, and not twice.
    GoToTheIsland();
    Inventory().Unlock(ConstellationUnlockables::ConstellationsFeatureUnlock());
    Win(0, 3);
    WaitForMap();
    TapNamed("LeaveEventButton");
    WaitForMap();
    EXPECT_EQ(Number("ConstellationsButton/Count/Text"), Progress().GetTotalStarsEarned());
}

// Follows the lanterns from the board to the tally, the profile and the map's button, and then
// makes sure that a second visit to the level yields none.
TEST_F(LanternFestivalTest, LanternsAreMultipliedByTheStarsFlyHomeAndComeOncePerLevel)
{
    OpenMapHavingWon(28);
    SetRules(29, 2500, 9, 3);
    Enter(29);
    EXPECT_GT(LanternsOnBoard(), 0);
    PlayUntil([] { return IsShowing("CollectedLantern(Clone)"); });
    StepSeconds(0.3);
    Screenshot("festival-level");
    PlayToTheEnd();

    WaitFor("Tally");
    const int counted = Number("LanternCounter(Clone)/Text");
    ASSERT_GT(counted, 0);
    // The tally starts at the plain count and is multiplied before the player's eyes: with 4
    // lanterns and three stars it goes from 4 to 12.
    EXPECT_EQ(Number("Tally/Text"), counted);
    StepSeconds(3);
    EXPECT_EQ(Number("Tally/Text"), 3 * counted);
    EXPECT_EQ(Total(), 3 * counted);
    Screenshot("festival-win");

    TapNamed("NextButton");
    WaitFor("FlyingLantern(Clone)");
    StepSeconds(0.4);
    Screenshot("festival-flight");
    // This event arrives in mid-flight, when the profile already holds the full total. A button
    // that refreshed from the profile now would give the number away before the lanterns land.
    App::EventManager().SendEvent<Events::NetworkDataLoaded>();
    EXPECT_EQ(OnButton(), 0) << "the lanterns are still on their way";
    const auto icon = FindObject("LanternButton(Clone)/Icon");
    EXPECT_TRUE(StepUntil([&] { return icon->LocalScale().x > 1; }, 1)) << "an arrival makes the button jump";
    WaitForMap();
    EXPECT_EQ(OnButton(), 3 * counted);
    EXPECT_FALSE(HasIcon(29));
    EXPECT_TRUE(HasIcon(30));

    // A level that has paid out has neither lanterns nor a counter when it is replayed.
    Enter(29);
    EXPECT_EQ(LanternsOnBoard(), 0);
    EXPECT_FALSE(IsShowing("LanternCounter(Clone)"));
    // Straight on into another level, with no map between them.
    Metagame().EnterLevel(Metagame().DescriptionFromIndex(30));
    WaitFor("LanternCounter(Clone)");
    StepSeconds(2);
    // The replay without lanterns must not leave them switched off for the next level.
    EXPECT_GT(LanternsOnBoard(), 0);
}

TEST_F(LanternFestivalTest, TheButtonFollowsWhatAnotherDeviceHasWon)
{
    OpenMapHavingWon(FIRST_LEVEL);
    const std::string total = R"("HarvestGemsEarnedProfileAbsolute":)";
    // Gives the other device's save a total of 12 where this one has 0. The quoted key and colon
    // must match the saved text exactly.
    SaveElsewhere({{"PlayerProfileData", total + "0", total + "12"}});
    Persistence::VarnokStorage::Instance().DoBundledNetworkSave(true);
    WaitForAnswers();
    EXPECT_EQ(OnButton(), 12);
}

TEST_F(LanternFestivalTest, LanternsEarnGiftsAndTheCardTellsTheNext)
{
    // Has to be in place before the boot.
    Testing::AllowAds(Server());
    BootHavingWon(FIRST_LEVEL);
    // Looks at the latest request whenever it is called, so it tells which card the game asked for
    // last.
    const auto card = [this] { return Server().Requests("/LanternFestival").back().path; };
    TapNamed("PlayButton");
    WaitForMap();
    PressBack();
    EXPECT_THAT(card(), testing::EndsWith("/LanternFestival.png"));

    // Puts the counter at 150 without playing, so that the next win is met by a gift.
    Profile().GetCounters().Increment(Counters::HarvestGemsEarned(), 150);
    const int coins = Coins();
    Win(FIRST_LEVEL + 1, 1);
    WaitFor("PromotionInterstitial(Clone)");
    Screenshot("festival-gift");
    // At least 50, because the coins were counted before the win, which may bring some of its own.
    EXPECT_GE(Coins(), coins + 50);
    TapNamed("PromotionInterstitial(Clone)/Panel");
    WaitForMap();
    EXPECT_THAT(card(), testing::EndsWith("/LanternFestival2.png"));
    TapNamed("LanternButton(Clone)");
    WaitFor("PromotionInterstitial(Clone)");
    Screenshot("festival-next-gift");
}

// Buying the multiplier must charge once, save the lanterns along with the payment, and survive a
// second tap on the same button.
TEST_F(LanternFestivalTest, TheWinDialogSellsTheMultiplierOnce)
{
    OpenMapHavingWon(28);
    // With lives missing, the count in the dialog can show whether it includes the life that the
    // win returns.
    Metagame().PlayerInventory().SpendInventory(InventoryItems::Life(), 2);
    SetRules(29, 2500, 9, 2);
    Enter(29);
    PlayToTheEnd();
    WaitFor("TripleButton");
    const int total = Total();
    const int coins = Coins();
    // The tally has not been multiplied yet, while the profile already has both stars' worth: 4
    // lanterns read 4 here and 8 in the profile. The purchase then triples the 8 to 24.
    EXPECT_EQ(Number("Tally/Text") * 2, total);
    TapNamed("TripleButton");
    WaitFor("MultiplyButton");
    Screenshot("festival-multiplier");
    EXPECT_EQ(Number("LivesLeftWidget(Clone)/Icon/Count"), Metagame().CurrentLives()) << "the win has given one back";
    EXPECT_EQ(Engine::FindObject("Star1/Burst")->Find<Engine::ParticleSystem>()->GetColor().a, 0) << "it lies above";
    TapNamed("MultiplyButton");
    // Read before anything else is stepped or tapped: the purchase must already be on disk.
    EXPECT_EQ(LanternsOnDisk(), 3 * total) << "with their price";
    // The second tap of a double-click, which must not cost another 50 coins.
    TapNamed("MultiplyButton");
    WaitForMap();
    EXPECT_EQ(Coins(), coins - 50);
    EXPECT_EQ(OnButton(), 3 * total);
}

TEST_F(LanternFestivalTest, TheMultiplierIsNoLongerSoldAfterTheLastGift)
{
    OpenMapHavingWon(28);
    int lastGift = 0;
    const auto catalogue = Engine::ParseJson(Engine::Resources::Library().FilesEndingIn("ads/ads.json").at(0)->read());
    for (const Engine::Json& ad : catalogue.at("ads")) {
        // Ads without a lantern condition count as 0, so the result is the highest threshold in
        // the packaged catalogue.
        lastGift = std::max(lastGift, ad.value("/when/LanternsEarned/min"_json_pointer, 0));
    }
    // One lantern short of the last gift, so the win itself crosses the line. With a last
    // threshold of 500 the counter would start at 499.
    Profile().GetCounters().Increment(Counters::HarvestGemsEarned(), lastGift - 1);
    // Two stars, as in the test where the button does appear, so its absence can only come from
    // the total.
    SetRules(29, 2500, 9, 2);
    Enter(29);
    PlayToTheEnd();
    WaitFor("Tally");
    EXPECT_FALSE(IsShowing("TripleButton"));
}

TEST_F(LanternFestivalTest, TheFirstLanternBeginsTheLessonAndALossKeepsNone)
{
    OpenMapHavingWon(28);
    DialogSequence& lesson = *DialogSequences::Level_SummerEventHaloGem();
    // Sequences that have been seen are kept in the inventory. Locking this one makes it new to
    // the player again.
    Metagame().PlayerInventory().Lock(&lesson);
    // A million points in eight moves cannot be reached, so the level is bound to be lost.
    SetRules(29, 1'000'000, 8, 1);
    Enter(29);
    PlayUntil([&] { return FUEHelper::Instance()->CurrentSequence() == &lesson; });
    StepSeconds(1.5);
    Screenshot("festival-lesson");
    PlayToTheEnd();
    WaitFor("LanternPointOfLossDialog(Clone)");
    EXPECT_EQ(Number("Lanterns/Count"), Collected());
    Screenshot("festival-point-of-loss");
    TapNamed("GiveUpButton");
    WaitFor("Buttons/MapButton");
    Screenshot("festival-loss");
    TapNamed("Buttons/MapButton");
    WaitForMap();
    // The lanterns shown in the dialog are gone after giving up, and the level keeps its icon for
    // another try.
    EXPECT_EQ(OnButton(), 0);
    EXPECT_TRUE(HasIcon(29));
}

TEST_F(LanternFestivalTest, OnlyPlainYellowGemsBecomeLanterns)
{
    OpenMapHavingWon(FIRST_LEVEL);
    for (const std::string name : {"YellowGem", "RedGem", "YellowCraftingGem", "YellowButterfly", "YellowFlameGem",
                                   "YellowMoustacheGem", "HyperCubeGem"}) {
        const auto& kind = Engine::Resources::Get<Model::PieceDefinition>(name);
        // The hook answers with the definition to create. Getting back the same pointer means that
        // the piece stays as it was, which must hold for yellow pieces with a special role too.
        EXPECT_EQ(Model::ModelBoard::OnBeginCreatePiece()(&kind).value() != &kind, name == "YellowGem") << name;
    }
}

TEST_F(LanternFestivalTest, TheIslandsLevelsKeepTheirLanternsWhateverWasWonOnTheMainMap)
{
    OpenMapHavingWon(FIRST_LEVEL);
    // Wins index 0 of the main campaign. The island's first level has the same index, and must not
    // be taken for one that has already paid out.
    Win(0, 1);
    WaitForMap();
    TapNamed("LanternIslandButton(Clone)");
    WaitFor("GoButton");
    TapNamed("GoButton");
    WaitForMap();
    EXPECT_TRUE(HasIcon(1));
    Enter(1);
    EXPECT_GT(LanternsOnBoard(), 0);
}

TEST_F(LanternFestivalTest, ALossOnTheIslandAsksTwiceAndStartsItAgain)
{
    GoToTheIsland();
    Win(0, 1);
    WaitForMap();
    Screenshot("festival-island");
    // Index 1 is the island's second level, entered below as node 2. Two moves make the loss
    // certain.
    SetRules(1, 1'000'000, 2, 1);
    Enter(2);
    PlayToTheEnd();
    WaitFor("GiveUpButton");
    StepSeconds(1);
    // A double-click at its upper edge, where the button still lies when the question has moved it.
    const Engine::Vec2 edge = Engine::ScreenCenterOf(*FindObject("GiveUpButton")) + Engine::Vec2(0, 26);
    Testing::Tap(edge);
    StepSeconds(0.15);
    Testing::Tap(edge);
    StepSeconds(1);
    // If the second tap had reached the button of the new question, the island would have been
    // given up by accident and this would be gone.
    EXPECT_TRUE(IsShowing("AreYouSure"));
    Screenshot("festival-are-you-sure");
    TapNamed("GiveUpButton");
    WaitFor("IslandButton");
    Screenshot("festival-island-loss");
    TapNamed("IslandButton");
    WaitForMap();
    // A loss takes the island back to its start: node 2, opened by the win above, is locked again.
    EXPECT_FALSE(Node(1)->IsLocked());
    EXPECT_TRUE(Node(2)->IsLocked());
    TapNamed("LeaveEventButton");
    WaitForMap();
    EXPECT_EQ(IslandOnShow(), "Island02");
}

// Leaving a level without losing it must not reset the island. It is tried twice, with a level
// file that cannot be loaded and by going back during a lesson.
TEST_F(LanternFestivalTest, ALevelOfTheIslandThatIsCalledOffCostsNothing)
{
    GoToTheIsland();
    Win(0, 1);
    WaitForMap();
    Testing::ExpectError("could not be loaded");
    std::string& file = Metagame().DescriptionFromIndex(1)->LevelJsonConceptId;
    // The description outlives the level, so the good name is kept and put back before node 2 is
    // entered for real.
    const std::string goodFile = std::exchange(file, "nowhere");
    // Enter() would wait for a game scene that never comes here.
    TapNode(2);
    WaitFor("PlayButton");
    TapNamed("PlayButton");
    ASSERT_TRUE(WaitUntil([] { return OpenDialogs() > 0; })) << "the map says what has happened";
    StepSeconds(2);
    PressBack();
    WaitForMap();
    EXPECT_FALSE(Node(2)->IsLocked());

    file = goodFile;
    Enter(2);
    DialogSequences::Level_Hammer()->Begin("Test");
    StepSeconds(2);
    PressBack();
    WaitForMap();
    EXPECT_FALSE(Node(2)->IsLocked());
}

TEST_F(LanternFestivalTest, TheIslandsPrizeIsCountedWhenItIsCollected)
{
    GoToTheIsland();
    // The island has five levels, and the win of the last brings the prize.
    for (int index = 0; index < 5; ++index) {
        Win(index, 1);
    }
    const auto counted = [] { return Number("CoinWidget(Clone)/Text"); };
    WaitFor("CollectButton");
    // The coins are in the inventory before the button is tapped. Until then the widget holds back
    // the 250.
    EXPECT_EQ(counted(), Coins() - 250);
    Screenshot("festival-island-prize");
    TapNamed("CollectButton");
    StepSeconds(1.2);
    EXPECT_EQ(counted(), Coins());
}

TEST_F(LanternFestivalTest, TheIslandsPrizeIsPaidOnceEvenIfTheMapIsInterrupted)
{
    GoToTheIsland();
    for (int index = 0; index < 4; ++index) {
        Win(index, 1);
    }
    const int coins = Coins();
    Win(4, 1);
    const int paid = Coins() - coins;
    // May exceed the prize if the win pays something of its own, so the exact sum is remembered
    // for the comparison below.
    EXPECT_GE(paid, 250);
    ASSERT_TRUE(WaitUntil([] { return Metagame().ArePostLevelSequencesActive(); }));
    // Leaves while the sequences after the win are still running. The map that follows must not
    // pay again.
    App::SceneNavigator().GoToMap();
    StepSeconds(3);
    WaitForMap();
    EXPECT_EQ(Coins(), coins + paid);

    PressBack();
    WaitForMap();
    EXPECT_TRUE(IsShowing("LanternIslandButton(Clone)/Done"));
    TapNamed("LanternIslandButton(Clone)");
    WaitFor("Finished");
    Screenshot("festival-island-finished");
}

TEST_F(LanternFestivalTest, WhenItEndsTheMapReloadsWithoutItButNotUnderADialog)
{
    OpenMapHavingWon(FIRST_LEVEL);
    // Both this and the node below are handles that turn false once their object is destroyed.
    // They show that the bundle was unloaded and that the map was really rebuilt.
    const auto bundledTemplate = LevelHUD::GetPromotionPointOfLossDialog()().value();
    const auto node = Node(FIRST_LEVEL);
    TapNamed("LanternIslandButton(Clone)");
    EndTheFestival();
    StepSeconds(3);
    // The open dialog holds the reload back, although the festival is over by now.
    EXPECT_TRUE(IsRunning());

    // The button would lead to the island, but with the festival ended the player stays on the
    // main map.
    TapNamed("GoButton");
    StepSeconds(6);
    WaitForMap();
    EXPECT_FALSE(node);
    EXPECT_FALSE(bundledTemplate) << "the bundle is unloaded";
    EXPECT_EQ(IslandOnShow(), "Island02");
    EXPECT_FALSE(IsShowing("LanternButton(Clone)"));
    EXPECT_FALSE(HasIcon(FIRST_LEVEL));
}

TEST_F(LanternFestivalTest, AlsoEndsWhenTheServerNoLongerListsIt)
{
    PublishDates("LanternFestival", "2000-01-01", "9999-12-31");
    OpenMapHavingWon(FIRST_LEVEL);
    ASSERT_TRUE(IsRunning());
    // Withdraws the name and moves the end to one month after the start. EndTheFestival() goes to
    // three months, past this new date but far before the old one.
    PublishDates("", "2000-01-01", StartTime().AddMonths(1).ToString());
    Engine::World::Instance().SetPaused(true);
    // Ten minutes away from the game make it fetch the tunables again on its return.
    Engine::Clock::Advance(Engine::TimeSpan::FromMinutes(10));
    Engine::World::Instance().SetPaused(false);
    ASSERT_TRUE(WaitUntil([] {
        return !ServerSideTunablesManager::Instance().FindStringProperty("AdditionalPromotions").value_or("").size();
    }));
    StepSeconds(3);
    // Vanishing from the list is not enough to stop a running festival. It leaves when the new end
    // date has passed.
    EXPECT_TRUE(IsRunning());

    EndTheFestival();
    StepSeconds(6);
    WaitForMap();
    EXPECT_FALSE(IsRunning());
}

TEST_F(LanternFestivalTest, ComesBackWholeAfterItHasEnded)
{
    OpenMapHavingWon(28);
    const auto passAMap = [] {
        App::SceneNavigator().GoToMap();
        StepSeconds(3);
        WaitForMap();
    };
    EndTheFestival();
    passAMap();
    // A second map without the festival, to be sure that nothing of it lingers before it comes
    // back.
    passAMap();
    ASSERT_FALSE(IsRunning());

    Engine::Clock::SetUtcNow(StartTime());
    passAMap();
    EXPECT_TRUE(IsShowing("LanternButton(Clone)") && IsShowing("LanternIslandButton(Clone)"));
    Enter(29);
    // The board has to change its gems again as well, not just the map its buttons.
    EXPECT_GT(LanternsOnBoard(), 0);
}

TEST_F(LanternFestivalTest, ALevelOfTheIslandOutlastsTheEndAndLeadsToTheMainMap)
{
    GoToTheIsland();
    SetRules(0, 2500, 9, 2);
    Enter(1);
    EndTheFestival();
    // Makes the game look at the dates in the middle of the level, which must still be played and
    // paid out by the festival's rules.
    ServerSideTunablesManager::Instance().changed();
    PlayToTheEnd();
    WaitFor("Tally");
    TapNamed("NextButton");
    WaitForMap();
    EXPECT_FALSE(IsRunning());
    EXPECT_EQ(IslandOnShow(), "Island02");
}

TEST_F(LanternFestivalTest, RunsOfflineAfterAKillInTheFireworksAndRemembersItsLevelsAndLanterns)
{
    // Whatever this process held in memory dies with it, so the checks below rest on what it had
    // saved.
    PlayAndDie([this] {
        OpenMapHavingWon(28);
        SetRules(29, 1500, 6, 1);
        Enter(29);
        // Stops as soon as the win is recorded, without waiting for the win dialog.
        PlayUntil([] { return Progress().GetHighestLevelCompleted() == 29; });
    });
    options.offline = true;
    BootToTitle();
    ASSERT_TRUE(WaitUntil([] { return OpenDialogs() > 0; })) << "the title says that it cannot download";
    StepSeconds(1);
    PressBack();
    TapNamed("PlayButton");
    WaitForMap();
    EXPECT_GT(OnButton(), 0);
    EXPECT_FALSE(HasIcon(29));
    EXPECT_TRUE(HasIcon(30));
}

TEST_F(LanternFestivalTest, ABundleThatWasAskedForTwiceStillLeavesWithTheFestival)
{
    PublishNewerBundle("lanternFestival.bundle");
    Server().Delay("lanternFestival.bundle", 4.5);
    OpenMapHavingWon(FIRST_LEVEL);
    ASSERT_FALSE(IsRunning());
    // Asks for the bundle a second time while the first download is still held up by the 4.5
    // seconds.
    ServerSideTunablesManager::Instance().changed();
    ASSERT_TRUE(WaitUntil(IsRunning));
    App::SceneNavigator().GoToMap();
    StepSeconds(3);
    WaitForMap();
    EXPECT_TRUE(IsShowing("LanternButton(Clone)"));

    const auto bundledTemplate = LevelHUD::GetPromotionPointOfLossDialog()().value();
    EndTheFestival();
    StepSeconds(6);
    WaitForMap();
    EXPECT_FALSE(IsRunning());
    // Two requests must not leave a second hold on the bundle that keeps it loaded.
    EXPECT_FALSE(bundledTemplate) << "the bundle is still loaded";
}

TEST_F(LanternFestivalTest, DoesNotBeginIfItEndsWhileItsBundleLoads)
{
    PublishNewerBundle("lanternFestival.bundle");
    Server().Delay("lanternFestival.bundle", 4.5);
    OpenMapHavingWon(FIRST_LEVEL);
    ASSERT_FALSE(IsRunning());
    EndTheFestival();
    // Waits well beyond the delay of 4.5, so the bundle has had time to arrive and be turned down.
    EXPECT_FALSE(WaitUntil(IsRunning, 8));
}

TEST_F(LanternFestivalTest, ThePackagedFestivalStandsInForADamagedBundle)
{
    PublishNewerBundle("lanternFestival.bundle");
    Server().Garble("lanternFestival.bundle", "no archive");
    OpenMapHavingWon(FIRST_LEVEL);
    EXPECT_TRUE(WaitUntil(IsRunning, 5));
    // Without this, the test would also pass if the download had never been tried.
    EXPECT_FALSE(Server().Requests("lanternFestival.bundle").empty());
}

// The arguments of PublishDates() and whether the festival should be on the map with them.
struct Listing {
    const char* promotions;
    const char* start;
    const char* end;
    bool runs;
};

class ListingTest : public LanternFestivalTest, public testing::WithParamInterface<Listing> {};

TEST_P(ListingTest, DecidesWhetherItRunsAndNeverHoldsUpTheGame)
{
    // Published before the launch, so that the very first map is already decided by these dates.
    PublishDates(GetParam().promotions, GetParam().start, GetParam().end);
    OpenMapHavingWon(FIRST_LEVEL);
    EXPECT_EQ(IsShowing("LanternButton(Clone)"), GetParam().runs);
}

// Empty entries, a trailing comma and the widest dates are accepted. A space after the comma makes
// the name a different one, and a start in the future or dates that cannot be read keep the
// festival away.
INSTANTIATE_TEST_SUITE_P(, ListingTest,
                         testing::Values(Listing{"Unknown,,MapNode,LanternFestival,", "0001-01-01", "9999-12-31", true},
                                         Listing{"Unknown, LanternFestival", "2000-01-01", "9999-12-31", false},
                                         Listing{"LanternFestival", "9000-01-01", "9999-12-31", false},
                                         Listing{"LanternFestival", "soon", "never", false}),
                         [](const auto& info) { return std::to_string(info.index); });

TEST(LevelRangeTest, HoldsItsLowerEndInEitherOrder)
{
    using Criterion = LevelRangeActivationCriterion;
    // The bounds are given the wrong way round and must be sorted to 10 up to, but not including,
    // 30.
    const Criterion::LevelRange between{Criterion::RangeOperator::BetweenLevels, 30, 10};
    for (const int level : {9, 10, 29, 30}) {
        EXPECT_EQ(between.Contains(level), level == 10 || level == 29) << level;
    }
}

} // namespace
} // namespace Tessarine
