// The crafting panel in its own scene, and what the map shows of the lab.

#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "features/CraftingScreens.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/crafting/screens/panel/BoostInfoComponent.h"
#include "shell/hud/Hud.h"
#include "standins/phone/Phone.h"
#include "standins/server/Server.h"
#include "standins/server/services/ConfigurationService.h"
#include "support/MapTest.h"
#include "support/Videos.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

using namespace Engine;
using Testing::Screenshot;
using Testing::TapNamed;

class CraftingOnMapTest : public CraftingScreens<Testing::MapTest> {
protected:
    // Crafting is unlocked between the boot and the tap on Play, so the map already comes up with
    // it open.
    void Arrive()
    {
        BootHavingWon(18);
        UnlockCrafting();
        TapNamed("PlayButton");
        WaitForMap();
    }

    static void OpenPanel()
    {
        TapNamed("CraftingButton");
        WaitForScene("CraftingScene");
        StepSeconds(2);
    }

    static void ClosePanel()
    {
        TapNamed("CraftingCloseButton");
        WaitForMap();
    }

    // Counts the cards that exist right now, which can be fewer than the list's rows.
    static int CardCount() { return static_cast<int>(List().Owner().FindAllInChildren<PowerFormula>().size()); }
};

// The parameter is the screen's height. It also chooses the language, so two runs cover two
// heights and two languages.
class CraftingRoundTest : public CraftingOnMapTest, public testing::WithParamInterface<int> {};

TEST_P(CraftingRoundTest, LeadsFromThePickToTheBoost)
{
    options.size = {540, GetParam()};
    options.locale = GetParam() == 960 ? "en-US" : "de-DE";
    // The height goes into the name, so the two runs don't overwrite each other's pictures.
    const auto shoot = [](const std::string& name) { Screenshot(name + std::to_string(GetParam())); };
    Arrive();
    Give(3, 1, 100);
    OpenPanel();
    shoot("CraftingList");
    // The Scrambler is only selected and cancelled, to show that the list is usable again before
    // the real pick.
    Pick("Scrambler");
    TapNamed("CancelButton");
    Pick("Hammer");
    shoot("CraftingSelected");
    DoubleTap("ActiveCreateButton");
    StepSeconds(0.75);
    shoot("CraftingStarted");
    WaitForState(State::ProgressIdle);
    // The double tap on Create may pay only once: 3 - 2 leaves one red gem and 1 - 1 no blue one.
    EXPECT_EQ(Count(InventoryItems::RedHaloGem()), 1);
    EXPECT_EQ(Count(InventoryItems::BlueHaloGem()), 0);

    ClosePanel();
    EXPECT_TRUE(Shows("WorkshopLooks/AtWork"));
    shoot("CraftingMapAtWork");
    OpenPanel();
    // The panel's scene has been left and loaded again, so the state has to come from the lab.
    EXPECT_EQ(Panel().CurrentState(), State::ProgressIdle);
    shoot("CraftingInProgress");
    TapNamed("RecipesButton");
    StepSeconds(0.4);
    Testing::Tap(*Engine::FindObject("RecipesButton"));
    // While a craft runs the recipes can only be looked at. Tapping one must neither select it nor
    // disturb the progress state.
    TapNamed("Formula_List_Scrambler");
    shoot("CraftingBrowsing");
    EXPECT_EQ(Panel().CurrentState(), State::ProgressIdle);
    Testing::PressBack();
    StepSeconds(1);

    // The price is read right before the taps because the cost of the remaining time can fall as
    // time passes.
    const int price = PriceOn("ActiveHurryButton");
    DoubleTap("ActiveHurryButton");
    WaitForState(State::CraftingFinishedIdle);
    shoot("CraftingFinished");
    EXPECT_EQ(Gold(), 100 - price);
    DoubleTap("CraftingCollectButton");
    StepSeconds(0.4);
    shoot("CraftingCollected");
    // Pick waits for EmptyIdle, so a second tap on Collect must not have upset the way back to the
    // list. The count then shows that it paid one hammer, not two.
    Pick("Hammer");
    EXPECT_EQ(Hammers(), 4);
}

INSTANTIATE_TEST_SUITE_P(Heights, CraftingRoundTest, testing::Values(960, 1200));

TEST_F(CraftingOnMapTest, MissingGemsAreSoldAndMissingCoinsLeadToTheStore)
{
    Arrive();
    // One red and one blue gem are missing and there is no gold, so both ways to buy must end at
    // the store.
    Give(1, 0, 0);
    OpenPanel();
    Pick("Hammer");
    TapNamed("InstantBuyButton");
    EXPECT_TRUE(Shows("Store(Clone)"));
    DialogManager::Instance()->CloseAllDialogs();
    TapNamed("ActiveCreateButton");
    TapNamed("BuyButton");
    EXPECT_TRUE(Shows("Store(Clone)"));
    // The failed purchase must not have used up the gem already held.
    EXPECT_EQ(Count(InventoryItems::RedHaloGem()), 1);
    StepSeconds(1);
    // The first back press closes the store and leaves the offer under it. The second closes the
    // offer, so Create has to be tapped again below.
    Testing::PressBack();
    StepSeconds(1);
    Screenshot("CraftingMissingGems");
    Testing::PressBack();
    StepSeconds(1);
    EXPECT_FALSE(Shows("BuyButton"));
    TapNamed("ActiveCreateButton");

    const int price =
        InventoryItems::RedHaloGem()->CraftingCoinValue() + InventoryItems::BlueHaloGem()->CraftingCoinValue();
    // Fifteen coins above the price show whether it was charged exactly once, in spite of the
    // double tap.
    SetCount(Currencies::Gold(), price + 15);
    DoubleTap("BuyButton");
    WaitForState(State::ProgressIdle);
    EXPECT_EQ(Gold(), 15);
    // The bought gems go straight into the craft together with the one already held, so none are
    // left over.
    EXPECT_EQ(Count(InventoryItems::RedHaloGem()) + Count(InventoryItems::BlueHaloGem()), 0);
}

TEST_F(CraftingOnMapTest, AWatchedVideoTakesTimeOffAndADeclinedOneNothing)
{
    Arrive();
    Lab().BeginCrafting(*Recipes::SwapperFlame(), true);
    OpenPanel();
    const auto minutesLeft = [] { return Lab().TimeRemaining().TotalSeconds() / 60; };
    // Called after each way out of the video prompt, since any of them could leave parts of the
    // panel hidden.
    const auto expectWholePanel = [] {
        EXPECT_TRUE(Shows("CraftingStorm(Clone)") && Shows("CraftingGemStrip(Clone)"));
    };

    TapNamed("ActiveVideoButton");
    expectWholePanel();
    TapNamed("NoButton");
    expectWholePanel();
    TapNamed("ActiveVideoButton");
    Testing::AcceptVideo();
    Testing::CloseVideoEarly();
    StepSeconds(1);
    expectWholePanel();
    // The craft takes about an hour. Refusing the prompt and closing the video early must both
    // leave more than 55 minutes.
    EXPECT_GT(minutesLeft(), 55);

    TapNamed("ActiveVideoButton");
    Testing::AcceptVideo();
    Testing::FinishVideo();
    StepSeconds(2);
    expectWholePanel();
    // A full video takes off about half an hour, so 26 to 30 minutes remain. Another one would
    // cover that, and the button's text changes to say so.
    EXPECT_NEAR(minutesLeft(), 28, 2);
    EXPECT_EQ(TextOf("ActiveVideoButton/Text"), "Finish");

    Phone().Network().SetOnline(false);
    const auto edges = [](std::string_view path) { return Engine::FindObject(path)->WorldCorners(); };
    // The assertion makes sure the picture has appeared. Without it the loop below could run zero
    // times and check nothing.
    ASSERT_TRUE(StepUntil([] { return Shows("LeavingPicture(Clone)/ActiveVideoButton"); }));
    for (; Shows("LeavingPicture(Clone)/ActiveVideoButton"); Step()) {
        // Corner 2 of one is set against corner 0 of the other, right edge against left edge, so
        // the two must not overlap in any frame while the video button leaves.
        EXPECT_LT(edges("ActiveHurryButton")[2].x, edges("LeavingPicture(Clone)/ActiveVideoButton")[0].x);
    }
    EXPECT_FALSE(Shows("ActiveVideoButton"));
}

TEST_F(CraftingOnMapTest, AFinishedCraftShowsOnTheMapAndWaitsInThePanel)
{
    Arrive();
    Lab().BeginCrafting(*Recipes::MicroScrambler(), true);
    // Checked while the craft is still running, so the badge below can only come from its end.
    EXPECT_FALSE(Shows("CraftReadyBadge"));
    Lab().Hurry(false);
    StepSeconds(2);
    EXPECT_TRUE(Shows("CraftReadyBadge") && Shows("WorkshopLooks/Ready"));
    EXPECT_EQ(TextOf("Lab/Status"), "Full");
    Screenshot("CraftingMapReady");
    OpenPanel();
    EXPECT_EQ(Panel().CurrentState(), State::CraftingFinishedIdle);
    EXPECT_TRUE(Shows("Results/Third"));
    Screenshot("CraftingThree");
    ClosePanel();
    // Looking into the panel isn't collecting, so the badge must survive the visit.
    EXPECT_TRUE(Shows("CraftReadyBadge"));
}

TEST_F(CraftingOnMapTest, ALinkOpensOnlyARecipeThatIsUnlocked)
{
    Arrive();
    // The first link names an unlocked recipe and brings up its active card. A locked recipe and
    // an empty link both fall back to the plain list, for which the hammer's list card stands.
    const std::pair<Events::CraftingDeeplink, const char*> links[] = {
        {{.recipeDescription = Recipes::TreasureChestKey(), .fromMap = true}, "Formula_Active_ TreasureChestKey"},
        {{.recipeDescription = Recipes::PhoenixPrism()}, "Formula_List_Hammer"},
        {{}, "Formula_List_Hammer"},
    };
    for (const auto& [link, card] : links) {
        App::EventManager().SendEvent(link);
        WaitForScene("CraftingScene");
        StepSeconds(2);
        EXPECT_TRUE(Shows(card)) << card;
        ClosePanel();
    }
}

// One setup of the server's tunables, with the number of rows it should give and the name on the
// last row's card.
struct LockedRecipesCase {
    const char* tunables;
    size_t rows;
    const char* lastName;
};

class CraftingListTest : public CraftingOnMapTest, public testing::WithParamInterface<LockedRecipesCase> {};

TEST_P(CraftingListTest, ScrollsToItsEndWithAWindowOfCards)
{
    // The server has to be up and the tunables published before Arrive boots the game.
    Launch();
    Server().Find<StandIns::ConfigurationService>()->Publish("tunables.json", GetParam().tunables);
    Arrive();
    OpenPanel();
    // This stops the test on a wrong count, because the index of the last row is worked out from
    // it.
    ASSERT_EQ(List().Rows().size(), GetParam().rows);
    List().ScrollToItemIndex(static_cast<int>(GetParam().rows) - 1);
    StepSeconds(1);
    Screenshot("CraftingListEnd" + std::to_string(GetParam().rows));
    // Even 22 rows may have no more than nine cards at once, so the cards must be reused while
    // scrolling.
    EXPECT_LE(CardCount(), 9);
    // The last row is asked for its card only after scrolling there, when it is sure to be among
    // the rows that hold one.
    EXPECT_EQ(List().Rows().back()->CurrentFormula()->Owner().FindDescendant("Name")->Find<Label>()->Text(),
              GetParam().lastName);
    // An index of -1 leads back to the start, where the hammer's card must exist again for Pick to
    // tap it.
    List().ScrollToItemIndex(-1);
    StepSeconds(1);
    Pick("Hammer");
}

// At 0 only the four unlocked recipes are listed, so the nine rows without a setting include five
// locked ones, and -1 lifts the limit. The last name is hidden behind "Secret Recipe" unless
// locked names are shown.
INSTANTIATE_TEST_SUITE_P(
    Tunables, CraftingListTest,
    testing::Values(LockedRecipesCase{"{}", 9, "Secret Recipe"},
                    LockedRecipesCase{R"({"IntProperties": [{"name": "FormulaListLockedFormulasShown", "value": 0}]})",
                                      4, "Chest Key"},
                    LockedRecipesCase{R"({"IntProperties": [{"name": "FormulaListLockedFormulasShown", "value": -1}],
                                          "BoolProperties": [{"name": "FormulaShowLockedName", "value": true}]})",
                                      22, "Night Wand"}));

TEST_F(CraftingOnMapTest, TheRecipeDialogAndThePickerInfoShowRecipesOutsideThePanel)
{
    Arrive();
    EXPECT_FALSE(Inventory().IsUnlocked(Recipes::BronzeTreat()));
    Inventory().Unlock(ConstellationUnlockables::SurpriseChickenFeatureUnlock());
    const auto dialog = DialogManager::Instance()->ShowDialog(LoadTemplate("PowerFormulaDialog"));
    StepSeconds(1);
    Screenshot("CraftingRecipeDialog");
    // The four recipes unlocked on arrival and BronzeTreat, which the line above the dialog
    // unlocked, make five.
    EXPECT_EQ(dialog->FindAllInChildren<PowerFormula>().size(), 5u);
    EXPECT_TRUE(Shows("Formula_List_BronzeTreat/Body/Chicken"));
    EXPECT_FALSE(Shows("Formula_List_Hammer/Body/Chicken"));
    TapNamed("Panel/CloseButton");
    StepSeconds(1);
    // The handle doesn't keep the dialog alive, so it turns false once the dialog has closed.
    EXPECT_FALSE(dialog);

    const auto info = BoostInfoComponent::Create(LoadTemplate("BoostPickerInfo"), *Recipes::Hammer(), false);
    info->SetParent(Hud::Instance()->ModalDialogAnchor, Keep::Local);
    Step();
    Screenshot("CraftingPickerInfo");
    // The first slot is the two red gems. A hammer has only two kinds of gem, so there must be no
    // third slot and no second row.
    EXPECT_EQ(TextOf("Ingredients/1/Count"), "2");
    EXPECT_FALSE(Shows("Ingredients/3") || Shows("SecondRow"));
    TapNamed("InfoButton");
    EXPECT_FALSE(Shows("Ingredients"));
    EXPECT_TRUE(Shows("BoostPickerInfo(Clone)/Description"));
}

TEST_F(CraftingOnMapTest, TheMapCountsDownToCraftingAndKeepsItShutUntilThen)
{
    // Arrive isn't used here because it would unlock crafting.
    OpenMapHavingWon(14);
    ASSERT_TRUE(StepUntil([] { return Shows("Toaster/Card"); }));
    StepSeconds(1.7);
    Screenshot("CraftingCountdown");
    EXPECT_EQ(TextOf("Toaster/Card/Count"), "3");
    TapNamed("WorkshopLooks/Locked");
    // Once crafting is unlocked an empty link opens the panel. Here it must do as little as the
    // tap on the locked workshop, and the map stays.
    App::EventManager().SendEvent<Events::CraftingDeeplink>();
    StepSeconds(2);
    EXPECT_EQ(SceneName(), "IslandMapMain");
}

} // namespace
} // namespace Tessarine
