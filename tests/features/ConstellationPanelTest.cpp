// The constellations' panel and the map's counter, by the player's own road.

#include "SkyTest.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "content/maps/Counters.h"
#include "engine/platform/Screen.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "features/constellations/ConstellationEvents.h"
#include "features/constellations/screens/dialogs/ConstellationNotices.h"
#include "features/constellations/screens/dialogs/SubConstellationCompleteDialog.h"
#include "features/constellations/screens/panel/ConstellationButtons.h"
#include "features/constellations/screens/picture/ConstellationController.h"
#include "features/constellations/screens/picture/ConstellationLoader.h"
#include "features/crafting/Recipes.h"
#include "features/crafting/screens/card/PowerFormula.h"
#include "features/rewards/loot/SurpriseLootItems.h"
#include "features/rewards/loot/SurpriseLootTableItems.h"
#include "features/rewards/screens/prizes/EggPrizeDialog.h"
#include "standins/server/Server.h"
#include "ui/dialogs/DialogManager.h"

namespace {

using namespace Tessarine;
using testing::ElementsAre;
using Testing::PressBack;
using Testing::Screenshot;
using Testing::TapNamed;

class ConstellationPanelTest : public Testing::SkyTest {
protected:
    // Entries are numbered as in the pack, and at() throws if the pack has no such entry.
    static int Owned(const RewardPack& pack, std::size_t entry = 0)
    {
        return Inventory().QuantityInInventory(pack.ItemCounts.at(entry).item);
    }
    static int CoinsForWaking(int constellation)
    {
        // Takes the first entry of the reward for the coins, so the order of the items in the
        // description matters to these tests.
        return Constellation(constellation).ConstellationCompleteRewards.ItemCounts.front().count;
    }
    static int Counted()
    {
        // Throws if the counter has no value yet, so ask only after a constellation has been
        // completed.
        return Profile().GetCounters().GetProfileValue(Counters::ConstellationsCompleted()).value();
    }
    static const SurpriseLootTableDescription& Egg() { return *SurpriseLootTableItems::SubconstellationLootTable(); }

    static void Browse(std::string_view arrow)
    {
        TapNamed(arrow);
        // Long enough for a pan or zoom to come to rest, since the headers and arrows are read
        // straight afterwards.
        StepSeconds(1.8);
    }
};

TEST_F(ConstellationPanelTest, TheMapsCounterIsLockedThenCountsAWinStarByStar)
{
    OpenMapHavingWon(3);
    Screenshot("CounterLocked");
    EXPECT_TRUE(IsShowing("ConstellationsButton/Locked"));
    EXPECT_FALSE(IsShowing("ConstellationsButton/Count")) << "stars do not open it";
    TapNamed("ConstellationsButton");
    StepSeconds(2);
    ASSERT_EQ(SceneName(), "IslandMapMain");
    Screenshot("CounterExplained");
    EXPECT_THAT(TextOf("GenericDialog(Clone)/Panel/Content/Description"), testing::HasSubstr("level 6"));
    Testing::PressBack();
    StepSeconds(1);

    // Stars that wait count on the map as well: the full first ring of 4, 2 in the second and 3
    // pending make the 9 of 12 awaited below.
    SetProgress(0, 1, 2, 3);
    Inventory().Unlock(ConstellationUnlockables::ConstellationsFeatureUnlock());
    EXPECT_TRUE(IsShowing("ConstellationsButton/InProgress"));
    Win(4, 3);
    for (const char* count : {"9/12", "10/12", "11/12", "12/12"}) {
        // Checked before each wait, so the complete look may not appear while the counter still
        // reads 11.
        EXPECT_FALSE(IsShowing("ConstellationsButton/Complete"));
        ASSERT_TRUE(StepUntil([&] {
            return IsShowing("ConstellationsButton") && TextOf("ConstellationsButton/Count/Text") == count;
        })) << count;
    }
    EXPECT_TRUE(IsShowing("ConstellationsButton/Complete"));
    EXPECT_TRUE(IsShowing("ConstellationsButton/Badge"));
    WaitForMap();
    Screenshot("CounterComplete");
}

TEST_F(ConstellationPanelTest, AFullRingPaysWhatItsDialogAndItsEggShowedAndTheRestGoesOn)
{
    // The second ring holds 2 of 5, so three of the waiting stars fill it and two are left for the
    // last ring.
    OpenMapAt(0, 1, 2, 5);
    OpenSky();
    ASSERT_TRUE(StepUntil([] { return Panel()->StateIs(State::StarsFilling); }));
    StepSeconds(1.1);
    Screenshot("Filling");
    // Caught in mid-flight: the ring began at 2, and two more stars have landed.
    EXPECT_EQ(TextOf("RingHeader/Count/Text"), "4/5");
    WaitFor("OnwardButton");
    Screenshot("RingDialog");
    // The dialog already shows the reward while the record is unchanged, so a visit that ended
    // here would be played again in full.
    EXPECT_THAT(Saved(), ElementsAre(0, 1, 2, 5));

    // Fixes the egg's content before it is hatched, so the holding to compare is known.
    Egg().SetPendingReward(*SurpriseLootItems::SL_Hammer());
    const int hammers = Holding(*SurpriseLootItems::SL_Hammer());
    const int coins = Coins();
    TapNamed("OnwardButton");
    StepSeconds(1.5);
    Screenshot("RingEggs");
    const std::size_t savesBefore = Server().Requests("/cloudsave").size();
    HatchAnEgg();
    EXPECT_EQ(Server().Requests("/cloudsave").size(), savesBefore) << "news from another device would close the sky";
    Screenshot("RingEggHatched");
    // Hatching pays nothing by itself. Ring, coins and the egg's prize are booked together when
    // the prize is collected.
    EXPECT_EQ(Coins(), coins);
    CollectThePrize();
    EXPECT_THAT(Saved(), ElementsAre(0, 2, 0, 2));
    EXPECT_EQ(Coins(), coins + 10);
    EXPECT_EQ(Holding(*SurpriseLootItems::SL_Hammer()), hammers + 1);
    EXPECT_FALSE(Egg().HasPendingReward());

    WatchToTheEnd();
    EXPECT_THAT(Saved(), ElementsAre(0, 2, 2, 0));
    EXPECT_TRUE(Panel()->StateIs(State::IdleZoomedIn));
    StepSeconds(1.5);
    Screenshot("ZoomedIn");
    Browse("ZoomOut");
    Screenshot("ZoomedOut");
    // Zoomed out, the header counts the whole constellation, 4 + 5 + 2 = 11, and not the ring on
    // show.
    EXPECT_EQ(TextOf("IncompleteHeader/Count/Text"), "11/12");
    Browse("ZoomIn");
    EXPECT_TRUE(Panel()->StateIs(State::IdleZoomedIn));
    PressBack();
    WaitForMap();
    EXPECT_EQ(TextOf("ConstellationsButton/Count/Text"), "11/12");
    // The saves held back during the visit are sent once the map is back.
    EXPECT_GT(Server().Requests("/cloudsave").size(), savesBefore);
}

TEST_F(ConstellationPanelTest, ARingThatAnotherDeviceWasPaidForWhileTheMapLayOpenIsNotPaidAgain)
{
    OpenMapAt(0, 1, 2, 5);
    // Edits the record on the server as if the ring had been finished elsewhere: its index goes
    // from 1 to 2 and the five waiting stars are gone. The local game still believes in the old
    // state.
    SaveElsewhere({{"ConstellationData", R"("CurrentSubConstellationIndex":1)", R"("CurrentSubConstellationIndex":2)"},
                   {"ConstellationData", R"("PendingStars":5)", R"("PendingStars":0)"}});
    const int coins = Coins();
    TapNamed("ConstellationsButton");
    // The answer from the server has to arrive before the sky opens, or the old ring would be
    // played and paid a second time.
    WaitForAnswers();
    WaitForScene("ConstellationsScene");
    WatchToTheEnd();
    EXPECT_THAT(Saved(), ElementsAre(0, 2, 2, 0));
    EXPECT_EQ(Coins(), coins);
}

TEST_F(ConstellationPanelTest, ACompletedConstellationWakesAndIsPaidWithTheNextOnesIntroduction)
{
    OpenMapAt(0, 2, 2, 3);
    const int coins = Coins();
    OpenSky();
    WaitFor("ConstellationCompleteEffect(Clone)");
    Screenshot("Gathering");
    StepSeconds(0.9);
    Screenshot("Waking");
    StepSeconds(1.8);
    Screenshot("Awake");
    WaitFor("Pegasus_CompleteDialog(Clone)");
    Screenshot("CompleteDialog");
    // The completion is counted by the time its dialog is up, while coins and recipe wait until
    // the introduction of the next constellation has been passed.
    EXPECT_EQ(Counted(), 1);
    EXPECT_EQ(Panel()->Owner().FindInChildren<PowerFormula>()->recipe(), Recipes::BlazingSteed());
    TapNamed("OnwardButton");
    WaitFor("IntroduceConstellationDialog(Clone)");
    StepSeconds(1);
    Screenshot("Introduction");
    EXPECT_EQ(Coins(), coins);
    EXPECT_FALSE(Inventory().IsUnlocked(Recipes::BlazingSteed()));

    WatchToTheEnd();
    StepSeconds(4);
    EXPECT_EQ(Coins(), coins + CoinsForWaking(0));
    EXPECT_TRUE(Inventory().IsUnlocked(Recipes::BlazingSteed()));
    // One star was needed to complete the ring of three, and the other two went on to the next
    // constellation.
    EXPECT_THAT(Saved(), ElementsAre(1, 0, 2, 0));
}

TEST_F(ConstellationPanelTest, AHundredStarsPlayThroughSixConstellationsInOneVisit)
{
    OpenMapAt(0, 0, 0, 100);
    OpenSky();
    WatchToTheEnd();
    EXPECT_THAT(Saved(), ElementsAre(6, 2, 2, 0));
    // Stars placed and stars pending are added up, so none may be lost or doubled on the way.
    EXPECT_EQ(Meta::ConstellationData::GetTotalStars(Record()), 100);
    EXPECT_EQ(Counted(), 6);
    for (const RecipeDescription* recipe : Recipes::All()->Items()) {
        if (recipe->unlockConstellation) {
            EXPECT_TRUE(Inventory().IsUnlocked(recipe)) << recipe->Key();
            // The recipe alone is not the whole reward: one piece of what it makes is given with
            // it.
            EXPECT_EQ(Inventory().QuantityInInventory(recipe->Output), 1) << recipe->Key() << ": one was promised";
        }
    }
}

TEST_F(ConstellationPanelTest, TheLastConstellationEndsInOneDialogAndThenThePanelIdles)
{
    // One star fills the last ring, 7 + 1 = 8, and the other four have nowhere to go. They stay
    // pending, and the index stays at 16 because no constellation follows.
    OpenMapAt(16, 2, 7, 5);
    OpenSky();
    WaitFor("OnwardButton");
    Screenshot("LastDialog");
    TapNamed("OnwardButton");
    WaitFor("OkButton");
    Screenshot("AllComplete");
    EXPECT_TRUE(Record().AreConstellationsComplete);
    TapNamed("OkButton");
    StepSeconds(1);
    CloseSky();
    EXPECT_FALSE(IsShowing("ConstellationsButton/Badge"));

    const int coins = Coins();
    OpenSky();
    StepSeconds(8);
    // A second visit must settle down although stars are still waiting. Treating them as work to
    // do would open the dialogs and pay again.
    EXPECT_TRUE(Panel()->StateIs(State::IdleZoomedOut));
    EXPECT_FALSE(IsShowing("OkButton") || IsShowing("OnwardButton") || Panel()->IsInteresting());
    EXPECT_THAT(Saved(), ElementsAre(16, 2, 8, 4));
    EXPECT_EQ(Coins(), coins);
}

TEST_F(ConstellationPanelTest, AtEveryFrameOfAnImpatientVisitTheRecordAndThePursesAgree)
{
    OpenMapAt(0, 0, 0, 13);
    Egg().SetPendingReward(*SurpriseLootItems::SL_Coins5());
    const int coins = Coins();
    // The second entry of the first ring's reward, which tells that ring apart from the later ones
    // that are seen in the coins.
    const int keys = Owned(Constellation(0).SubConstellationRewards[0], 1);
    OpenSky();
    ASSERT_TRUE(StepUntil([] { return Panel()->StateIs(State::StarsFilling); }));
    for (int frame = 0; Record().PendingStars > 0; ++frame) {
        ASSERT_LT(frame, 6000);
        ASSERT_TRUE(Panel());
        Panel()->ToggleShowing();
        Panel()->OnZoomInClick();
        Panel()->OnZoomOutClick();
        Panel()->ShowPrevious();
        // Back and onward take turns, frame by frame, on top of all the calls above, so each state
        // of the panel gets interrupted in some way.
        frame % 2 == 0 ? PressBack() : PressOn();

        // Rings finished so far, at three to a constellation: index 1 with ring 0 gives 3.
        const int rings = 3 * Record().CurrentConstellationIndex + Record().CurrentSubConstellationIndex;
        ASSERT_EQ(Meta::ConstellationData::GetTotalStars(Record()), 13);
        ASSERT_EQ(Owned(Constellation(0).SubConstellationRewards[0], 1), keys + (rings >= 1));
        // The second ring brings 10 coins and 5 from the egg, and the third adds those for waking.
        // With two rings done, that is 15 more than at the start. It has to hold on each frame, so
        // record and payment may never be a frame apart.
        ASSERT_EQ(Coins(), coins + (rings >= 2 ? 10 + 5 : 0) + (rings >= 3 ? CoinsForWaking(0) : 0));
        ASSERT_EQ(Inventory().IsUnlocked(Recipes::BlazingSteed()), rings >= 3);
    }
    EXPECT_THAT(Saved(), ElementsAre(1, 0, 1, 0));
}

TEST_F(ConstellationPanelTest, AVisitThatIsCutShortIsPlayedAgainAndPaysOnce)
{
    // One star fills the second ring and three fill the last, so a single visit passes through all
    // three moments below.
    OpenMapAt(0, 1, 4, 4);
    const int coins = Coins();
    Egg().SetPendingReward(*SurpriseLootItems::SL_Coins5());
    for (const char* moment : {"Eggs", "Pegasus_CompleteDialog(Clone)", "IntroduceConstellationDialog(Clone)"}) {
        SCOPED_TRACE(moment);
        OpenSky();
        for (int presses = 0; !IsShowing(moment); ++presses) {
            ASSERT_LT(presses, 3000);
            PressOn();
            Step();
        }
        // Taken just before the cut. Whatever had not been committed by then must not be committed
        // afterwards either.
        const auto before = Saved();
        // News from the server closes the sky at this moment and leads back to the map.
        App::EventManager().SendEvent<Events::NetworkDataLoaded>();
        WaitForMap();
        // As the next win does.
        Sky().Commit();
        EXPECT_EQ(Saved(), before);
    }
    OpenSky();
    WatchToTheEnd();
    // Three broken visits and one full one pay the same as a single visit would.
    EXPECT_EQ(Coins(), coins + 10 + 5 + CoinsForWaking(0));
    EXPECT_EQ(Counted(), 1);
}

TEST_F(ConstellationPanelTest, BrowsingGoesBackThroughTheCompletedOnesAndNoFurtherThanTheCurrent)
{
    options.offline = true;
    BootToTitle();
    StepSeconds(3);
    // Clears away what the offline start has put on the screen, so that the taps below reach the
    // map.
    DialogManager::Instance()->CloseAllDialogs();
    OpenMapAt(2, 0, 3, 0);
    OpenSky();
    WatchToTheEnd();
    EXPECT_FALSE(IsShowing("PreviousConstellation"));
    Browse("ZoomOut");
    EXPECT_FALSE(IsShowing("NextConstellation"));
    TapNamed("PreviousConstellation");
    StepSeconds(0.7);
    Screenshot("Panning");
    // The second step back, from the third constellation past the second to the first, where the
    // arrow must end.
    Browse("PreviousConstellation");
    Screenshot("Browsed");
    EXPECT_EQ(TextOf("CompleteHeader/Title"), "The Blazing Steed");
    EXPECT_TRUE(IsShowing("Pegasus_Background(Clone)/Complete"));
    EXPECT_FALSE(IsShowing("PreviousConstellation") || Panel()->CanZoomIn());

    for (int frame = 0; frame < 300; ++frame) {
        Panel()->ShowNext();
        Step();
        // Asking for the next one on each frame must not pile up pictures: while one pans in,
        // further requests are not allowed to load more.
        ASSERT_LE(Engine::Stage().FindAllInChildren<ConstellationLoader>().size(), 1u);
    }
    EXPECT_FALSE(IsShowing("WildBull_Background(Clone)/Complete"));
    // The picture has come to rest in the middle, and browsing has stopped at the current
    // constellation, which is still incomplete.
    EXPECT_EQ(Engine::FindObject("WildBull_Background(Clone)")->LocalPosition().x, 0);
    EXPECT_EQ(TextOf("IncompleteHeader/Count/Text"), "3/15");
}

TEST_F(ConstellationPanelTest, TheMapRepairsAMissingUnlockWithItsDialog)
{
    BootHavingWon(7);
    SetProgress(2, 0, 0, 0);
    // The record has two constellations complete, but the second one's recipe is locked. The map
    // must notice this on loading and make up for it.
    Inventory().Lock(Recipes::RainDeer());
    const int coins = Coins();
    TapNamed("PlayButton");
    WaitFor("RainDeer_CompleteDialog(Clone)");
    StepSeconds(1);
    Screenshot("Repair");
    EXPECT_TRUE(Inventory().IsUnlocked(Recipes::RainDeer()));
    PressBack();
    PressBack();
    WaitForMap();
    // The repair pays the coins for waking the second constellation too, and not just the recipe.
    EXPECT_EQ(Coins(), coins + CoinsForWaking(1));
    EXPECT_EQ(Counted(), 2);
}

TEST_F(ConstellationPanelTest, AMissingPictureLeadsBackToTheMap)
{
    OpenMapAt(0, 0, 0, 3);
    OpenSky();
    // Asks for a picture that does not exist, to bring about the failure that the dialog reports.
    Engine::Stage().FindInChildren<ConstellationLoader>()->LoadConstellationMap("Nobody_Background");
    WaitFor("OkButton");
    Screenshot("LoadFailure");
    EXPECT_EQ(TextOf("OkButton/Text"), "OK");
    TapNamed("OkButton");
    WaitForMap();
    EXPECT_FALSE(Panel());
}

TEST_F(ConstellationPanelTest, TheTabsMeterJumpsWhenEmptyAndMovesBothWays)
{
    OpenMapAt(0, 1, 2, 3);
    Hud::Instance()->UpdateConstellationsButtonMapVisibility();
    Step(3);
    const auto tab = Engine::FindObject("SkyTab")->Find<ConstellationShowHideButton>();
    const auto meter = Engine::FindObject("InProgress/Meter")->Find<Engine::Image>();
    // The first value is taken over at once: after three steps the meter already stands at 9 of
    // 12, where later changes glide.
    EXPECT_FLOAT_EQ(meter->FillAmount(), 0.75f);

    // Not a number must be ignored. If it got into the running movement, the fill could never
    // reach a proper value again.
    tab->UpdateMeter(std::nanf(""));
    tab->UpdateMeter(0.25f);
    StepSeconds(0.2);
    EXPECT_THAT(meter->FillAmount(), testing::AllOf(testing::Gt(0.25f), testing::Lt(0.75f)));
    StepSeconds(1);
    EXPECT_FLOAT_EQ(meter->FillAmount(), 0.25f);

    // Three more stars make 12 of 12. The tab shows it only after the panel has been told to
    // update its button.
    Sky().AddPendingStars(3, false);
    Panel()->UpdateHUDButton();
    EXPECT_TRUE(IsShowing("SkyTab/Complete"));
    Hud::Instance()->Close();
    Step();
    EXPECT_FALSE(IsShowing("SkyTab"));
}

TEST_F(ConstellationPanelTest, ARingsDialogMergesItsItemsAndThePreviewsAnswerOnce)
{
    OpenMapAt(0, 0, 0, 0);
    auto& pack = Constellation(0).SubConstellationRewards[1];
    // The two gold entries are kept apart on purpose: they must come out as one label reading 5,
    // at the place of the first.
    pack.ItemCounts = {{Currencies::Gold(), 2},
                       Constellation(0).SubConstellationRewards[0].ItemCounts[0],
                       {nullptr, 1},
                       {Currencies::Gold(), 3}};
    const auto dialog = DialogManager::Instance()->ShowDialog<Ui::SubConstellationCompleteDialog>(
        Engine::LoadTemplate("SubConstellationCompleteDialog"));
    dialog->Initialize(Constellation(0), 1, "", "");
    std::vector<std::string> texts;
    for (const auto& label : dialog->Owner().FindDescendant("Rewards")->FindAllInChildren<Engine::Label>()) {
        texts.push_back(label->Text());
    }
    EXPECT_THAT(texts, ElementsAre("5/5", "5", "1", "1"));
    // Showing the dialog is enough to settle what the egg holds, so that the egg can later pay
    // what was shown.
    EXPECT_TRUE(Egg().HasPendingReward());
    Engine::DestroyNow(dialog->Owner());

    for (const char* name : {"ConstellationRewardPreviewDialog", "SubConstellationRewardPreviewDialog"}) {
        int answers = 0;
        const auto preview = DialogManager::Instance()->ShowDialog<ConstellationNotice>(Engine::LoadTemplate(name));
        preview->Initialize([&] { ++answers; });
        TapNamed("OnwardButton");
        // Back is pressed while the notice is already closing, and must not call the callback a
        // second time.
        PressBack();
        StepSeconds(1);
        EXPECT_EQ(answers, 1);
        EXPECT_FALSE(preview);
    }
}

TEST_F(ConstellationPanelTest, EveryPictureHasTheStarsOfItsDescription)
{
    options.size = {540, 1200};
    OpenMapAt(0, 0, 0, 0);
    // Set before the sky opens, so that the viewer is laid out with the cut-out and shows its
    // notch.
    Engine::Screen::Instance().SetCutOuts({.top = 90});
    OpenSky();
    EXPECT_TRUE(IsShowing("Viewer/Notch"));
    WatchToTheEnd();
    Browse("ZoomOut");
    const int last = Sky().state().constellationCount() - 1;
    const auto show = [](int position, const char* look) {
        Panel()->ShowConstellation(position);
        // The picture is swapped over some frames, so the controller is fetched only after the
        // wait; earlier it might belong to the picture before.
        StepSeconds(2);
        const auto picture = Panel()->GetShowingConstellationController();
        // Walks the rings of the picture and of the description side by side. A star added to one
        // but not to the other shows up here.
        for (int ring = 0; const int stars : picture->CalculateSubConstellationStarCountsFromPrefab()) {
            EXPECT_EQ(stars, Constellation(position).GetSubConstellationStarCount(ring++));
        }
        Screenshot(fmt::format("Sky{}{:02}", look, position));
    };
    // Goes through the pictures twice, first with the record at its start and then with every star
    // placed, so that both looks of each one are saved under their own name.
    for (int position = last; position >= 0; --position) {
        show(position, "Empty");
    }
    SetProgress(last, 2, 8, 0);
    for (int position = last; position >= 0; --position) {
        show(position, "Complete");
    }
}

} // namespace
