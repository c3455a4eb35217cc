// The crafting panel over the board, and what a level shows of crafting.

#include "app/events/PlayerEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "app/flow/ISceneNavigator.h"
#include "engine/io/Files.h"
#include "engine/ui/Image.h"
#include "features/CraftingScreens.h"
#include "features/crafting/CraftingDeeplinkHandler.h"
#include "features/crafting/screens/ingredients/IngredientInventory.h"
#include "level/hud/LevelHUD.h"
#include "profile/ProfileEvents.h"
#include "profile/save/LocalStorage.h"
#include "shell/hud/Hud.h"
#include "support/LevelFlowTest.h"

namespace Tessarine {
namespace {

using namespace Engine;
using Testing::Screenshot;
using Testing::TapNamed;

// The fixture sits on a level flow, so the panel and the board under it are both live. Three
// hammers are on hand at the start: a test that crafts one without emptying the boost first
// expects four.
class CraftingInLevelTest : public CraftingScreens<Testing::LevelFlowTest> {
protected:
    CraftingInLevelTest() { options.size = {540, 960}; }

    // The goal of 300 reds is far beyond what the few matches of a test collect, so the level
    // isn't won halfway. The gems are exactly one hammer's worth, so a second craft would have to
    // be paid for.
    void Begin(const std::string& limit = "Moves:20")
    {
        Arrive();
        UnlockCrafting();
        Give(2, 1, 500);
        PlayWith({"CollectRed:300"}, {limit});
    }

    // A held board shows no error, so the score is compared from before the match to two seconds
    // after it. When it returns true a move has been used up, which matters under a tight limit.
    bool BoardTakesAMove()
    {
        const int score = App::GameState().CurrentScore();
        MatchTheReds();
        StepSeconds(2);
        return App::GameState().CurrentScore() > score;
    }
};

TEST_F(CraftingInLevelTest, ThePanelHoldsTheBoardAndTheTabFollowsTheLab)
{
    Begin();
    TapNamed("CraftingTab");
    Pick("Hammer");
    // With a recipe selected the panel must hold the board's input. After the back press further
    // down the same match has to score again, though the craft goes on.
    EXPECT_FALSE(BoardTakesAMove());
    TapNamed("ActiveCreateButton");
    WaitForState(State::ProgressIdle);
    Testing::PressBack();
    StepSeconds(1);
    EXPECT_TRUE(Shows("Looks/AtWork"));
    Screenshot("CraftingTabAtWork");
    EXPECT_TRUE(BoardTakesAMove());

    // It ends while the card of the reopened panel is still on its way.
    TapNamed("CraftingTab");
    Step(2);
    Lab().Hurry(false);
    WaitForState(State::CraftingFinishedIdle);
    // The active card's name has a space before the key, while the list's card, as in
    // Formula_List_Hammer, has none. Both spellings are needed as they are.
    EXPECT_EQ(FindObject("Formula_Active_ Hammer")->Find<PowerFormula>()->GetState(),
              PowerFormula::State::IdleComplete);
    TapNamed("CraftingCloseButton");
    StepSeconds(1);
    EXPECT_TRUE(Shows("Looks/Ready"));
    Screenshot("CraftingTabReady");
}

TEST_F(CraftingInLevelTest, AnInstantBuyChargesOnceAndThePanelClosesAfterIt)
{
    Begin();
    // One red gem is missing and four blue ones are to spare, so the price covers a gem as well as
    // the time.
    Give(1, 5, 500);
    TapNamed("CraftingTab");
    Pick("Hammer");
    const int price = PriceOn("InstantBuyButton");
    // The second tap must not charge again: gold has to end at 500 less a single price.
    DoubleTap("InstantBuyButton");
    StepSeconds(1.2);
    Screenshot("CraftingInstant");
    TapNamed("CraftingCloseButton");
    StepSeconds(1);
    // The bought hammer isn't lost when the panel is closed early. Reopened, the panel comes up in
    // the finished state and the hammer is still to be collected.
    TapNamed("CraftingTab");
    WaitForState(State::CraftingFinishedIdle);
    TapNamed("CraftingCollectButton");
    StepSeconds(2);
    // No close button is tapped after collecting, so the panel has to have closed by itself. The
    // red gem held went into the craft and only one of the five blue ones did.
    EXPECT_FALSE(Panel().IsOpen());
    EXPECT_EQ(Gold(), 500 - price);
    EXPECT_EQ(Hammers(), 4);
    EXPECT_EQ(Count(InventoryItems::RedHaloGem()), 0);
    EXPECT_EQ(Count(InventoryItems::BlueHaloGem()), 4);
    EXPECT_TRUE(BoardTakesAMove());
}

TEST_F(CraftingInLevelTest, ACraftThatTakesNoTimeShowsAsFull)
{
    Begin();
    // A length of zero leaves no elapsed share to work out, so the meter is expected to show
    // exactly 1.
    Recipes::Hammer()->CraftDurationMinutes = 0;
    Lab().BeginCrafting(*Recipes::Hammer(), true);
    Panel().OnOpenClick();
    Step(2);
    EXPECT_EQ(FindObject("Formula_Active_ Hammer/Body/Meter/Fill")->Find<Image>()->FillAmount(), 1);
    WaitForState(State::CraftingFinishedIdle);
}

TEST_F(CraftingInLevelTest, AnEmptyBoostOpensItsRecipeOrOffersToFreeTheLab)
{
    Begin();
    SetCount(Boosts::Hammer(), 0);
    StepSeconds(0.5);
    Screenshot("CraftingEmptyBoost");
    TapNamed("BTN_Hammer");
    // The tap on the empty boost has to select the recipe itself, since nothing is picked from the
    // list here.
    WaitForState(State::FormulaSelectedIdle);
    TapNamed("ActiveCreateButton");
    WaitForState(State::ProgressIdle);
    TapNamed("CraftingCloseButton");

    TapNamed("BTN_Hammer");
    WaitFor("HurryButton");
    Screenshot("CraftingLabTaken");
    // The total length is at least as much as what remains, so the craft ends while the prompt is
    // up and its collect button must appear.
    Lab().ReduceTimeRemaining(Lab().TimeTotal());
    WaitFor("CollectNowButton");
    TapNamed("CollectNowButton");
    // The lab held the very hammer that was asked for, so nothing stays selected. With another
    // craft in the lab, the hammer's recipe would come up next.
    WaitForState(State::EmptyIdle);
    EXPECT_FALSE(Shows("FailedDeeplinkDialog(Clone)"));
    EXPECT_EQ(Hammers(), 1);
}

TEST_F(CraftingInLevelTest, ABoostAskedForAsTheLevelEndsDoesNotComeUpLater)
{
    Begin("Moves:1");
    SetCount(Boosts::Hammer(), 0);
    const Events::CraftingDeeplink link{.boostDescription = Boosts::Hammer(), .fromBoostWheel = true};
    MatchTheReds();
    // The link goes out twice, once while the last match still plays out and once after the game
    // is over. Neither may open the panel or stay pending behind the loss dialog.
    App::EventManager().SendEvent(link);
    ASSERT_TRUE(StepUntil([] { return App::GameState().GameOver(); }));
    App::EventManager().SendEvent(link);
    WaitFor("PointOfLossDialog(Clone)");
    EXPECT_FALSE(Panel().IsOpen() || CraftingDeeplinkHandler::Instance()->IsReturningFromDeepLink());
}

TEST_F(CraftingInLevelTest, ABoostThatOneCameForComesUpOnceTheLabIsFree)
{
    Begin();
    SetCount(Boosts::Hammer(), 0);
    // The lab is taken by something other than the boost that will be asked for, so the request
    // has to outlast the hurry and the collecting.
    Lab().BeginCrafting(*Recipes::Scrambler(), true);
    StepSeconds(0.5);
    TapNamed("BTN_Hammer");
    WaitFor("HurryButton");
    TapNamed("HurryButton");
    WaitForState(State::CraftingFinishedIdle);
    TapNamed("CraftingCollectButton");
    WaitForState(State::FormulaSelectedIdle);
    EXPECT_TRUE(Shows("Formula_Active_ Hammer"));
    Screenshot("CraftingBackToHammer");
    TapNamed("CancelButton");
    // Pick first waits for EmptyIdle, so this also shows that cancelling drops the request and
    // doesn't bring the hammer up again.
    Pick("Scrambler");
}

TEST_F(CraftingInLevelTest, BeingInterruptedAtAnyMomentLosesNothing)
{
    Begin();
    const std::function<void()> steps[] = {
        [] { TapNamed("Formula_List_Hammer"); }, [] { TapNamed("ActiveCreateButton"); },
        [] { TapNamed("ActiveHurryButton"); }, [] { TapNamed("CraftingCollectButton"); }};
    // Zero to four steps with three delays each make fifteen rounds. The delay after the last step
    // puts the interruption at once, or partway through what that step set off.
    for (size_t taken = 0; taken <= std::size(steps); ++taken) {
        for (const double seconds : {0.0, 0.25, 0.6}) {
            SCOPED_TRACE(testing::Message() << taken << " steps and " << seconds << " s");
            // Gems and gold are reset in each round, but hammers pile up, so they are compared
            // with the count taken here.
            Give(2, 1, 500);
            const int hammers = Hammers();
            TapNamed("CraftingTab");
            for (size_t step = 0; step < taken; ++step) {
                StepSeconds(1.2);
                steps[step]();
            }
            StepSeconds(seconds);
            for (int press = 0; press < 200 && Panel().IsOpen(); ++press) {
                Testing::PressBack();
            }
            ASSERT_FALSE(Panel().IsOpen());
            Lab().Redeem();
            // Exactly one of the two must be there. Before Create takes the gem it is 0 hammers +
            // 1 blue gem; afterwards it is 1 + 0, whether the hammer was collected in the panel or
            // came from Redeem.
            EXPECT_EQ(Hammers() - hammers + Count(InventoryItems::BlueHaloGem()), 1);
        }
    }
    EXPECT_TRUE(BoardTakesAMove());
}

TEST_F(CraftingInLevelTest, WhatIsSpentIsSavedTogetherWithTheCraft)
{
    Begin();
    // A kill takes back whatever was written while this folder existed.
    int spends = 0;
    Crafting::Listening listening;
    // The check runs inside the event, so it sees whether the folder exists at the moment of the
    // start or the finish. Each adds 1 if so, and a total of 2 needs both.
    listening.To<Events::CraftingStarted>([&] { spends += Files::DirectoryExists(Files::DataPath("undo")); });
    listening.To<Events::CraftingFinished>([&] { spends += Files::DirectoryExists(Files::DataPath("undo")); });
    TapNamed("CraftingTab");
    Pick("Hammer");
    TapNamed("ActiveCreateButton");
    WaitForState(State::ProgressIdle);
    TapNamed("ActiveHurryButton");
    EXPECT_EQ(spends, 2);
}

TEST_F(CraftingInLevelTest, WhatIsPaidForIsSavedAtOnceAlsoDuringACascade)
{
    Begin();
    Lab().BeginCrafting(*Recipes::Hammer(), true);
    TapNamed("CraftingTab");
    WaitForState(State::ProgressIdle);
    ASSERT_TRUE(Board().BoardSwapCommand(Cell("c2"), Cell("c1")));
    ASSERT_TRUE(StepUntil(Persistence::IsBoardBusy));
    // Click goes to the button with no frame in between, so the file is read while the cascade is
    // still running. A save put off until the board rests would fail the next checks.
    FindObject("ActiveHurryButton")->Find<Button>()->Click();
    EXPECT_LT(Gold(), 500);
    EXPECT_THAT(*Files::Read(Files::DataPath("PlayerProfileDatalocal.txt")), testing::HasSubstr(R"("Complete":true)"));
}

TEST_F(CraftingInLevelTest, ALossClosesThePanelAndBoughtMovesBringItsTabBack)
{
    Begin("Moves:1");
    MatchTheReds();
    // The only move is spent but the loss hasn't come yet, so the panel is open when the game
    // ends.
    Panel().OnOpenClick();
    ASSERT_TRUE(Panel().IsOpen());
    ASSERT_TRUE(StepUntil([] { return App::GameState().GameOver(); }));
    WaitFor("PointOfLossDialog(Clone)");
    EXPECT_FALSE(Panel().IsOpen());
    StepSeconds(2);
    // The button is looked up below the dialog because the offer for missing gems has a BuyButton
    // too.
    FindObject("PointOfLossDialog(Clone)")->FindDescendant("BuyButton")->Find<Button>()->Click();
    StepSeconds(4);
    TapNamed("CraftingTab");
    EXPECT_TRUE(Panel().IsOpen());
}

TEST_F(CraftingInLevelTest, TheSettingsLeaveThePanelOpenAndASceneChangeRemovesIt)
{
    Begin();
    TapNamed("CraftingTab");
    Pick("Hammer");
    Hud::Instance()->GetLevelHUD()->OnSettingsClick();
    StepSeconds(1);
    // This is called directly while the settings are on top. It must not start the craft, so the
    // recipe is still selected once they are closed.
    Panel().OnStartClicked();
    Testing::PressBack();
    StepSeconds(1);
    EXPECT_EQ(Panel().CurrentState(), State::FormulaSelectedIdle);

    TapNamed("ActiveCreateButton");
    // The scene changes right after the tap on Create. The craft must not have begun, so the lab
    // is free and both red gems are still there.
    App::SceneNavigator().GoToMap();
    WaitForScene("IslandMapMain");
    EXPECT_FALSE(Ui::SelectARecipe::Current());
    EXPECT_FALSE(Lab().IsBusy());
    EXPECT_EQ(Count(InventoryItems::RedHaloGem()), 2);
}

TEST_F(CraftingInLevelTest, TheOpenPanelFollowsACraftThatAnotherDeviceCollected)
{
    Begin();
    Lab().BeginCrafting(*Recipes::Hammer(), true);
    Lab().Hurry(false);
    TapNamed("CraftingTab");
    WaitForState(State::CraftingFinishedIdle);
    // Only the profile's slot 0 is changed, as loaded data would do it. The lab and the open panel
    // have to catch up when the event arrives.
    Profile().EndCraft(0);
    App::EventManager().SendEvent<Events::NetworkDataLoaded>();
    WaitForState(State::EmptyIdle);
    EXPECT_FALSE(Lab().IsBusy());

    Profile().BeginCraft(0, StartTime(), "Scrambler", Recipes::Scrambler()->GetTimeToCraft());
    App::EventManager().SendEvent<Events::NetworkDataLoaded>();
    WaitForState(State::ProgressIdle);
    EXPECT_TRUE(Shows("Formula_Active_ Scrambler"));
}

TEST_F(CraftingInLevelTest, AGemThatCompletesARecipeIsAnnouncedOnce)
{
    Begin();
    // The gem has to be in the inventory before the event goes out, since the event itself doesn't
    // say which gem it was.
    const auto collect = [](const IInventoryItem* gem) {
        Inventory().AddInventory(gem, 1);
        App::EventManager().SendEvent<Events::IngredientDropped>();
        StepSeconds(0.6);
        return Shows("CraftingTooltip/Bubble");
    };
    // Begin already covers a hammer, so a third red and then a green complete nothing new. The
    // second blue completes the Scrambler, and a third blue must stay silent.
    EXPECT_FALSE(collect(InventoryItems::RedHaloGem()));
    EXPECT_FALSE(collect(InventoryItems::GreenHaloGem()));
    EXPECT_TRUE(collect(InventoryItems::BlueHaloGem()));
    EXPECT_THAT(TextOf("CraftingTooltip/Bubble/Text"), testing::HasSubstr("Scrambler"));
    Screenshot("CraftingTooltip");
    // The bubble needs time to go away, or the last check would find the old one.
    StepSeconds(4);
    EXPECT_FALSE(collect(InventoryItems::BlueHaloGem()));
}

TEST_F(CraftingInLevelTest, TheStripCountsThePlayersGems)
{
    Begin();
    TapNamed("HaloGemsButton");
    WaitFor("LevelIngredientStrip(Clone)");
    EXPECT_EQ(TextOf("3/IngredientInventoryCell(Clone)/Count"), "2");
    Screenshot("CraftingLevelStrip");
    FindObject("LevelIngredientStrip(Clone)")
        ->Find<IngredientInventory>()
        ->UpdateIngredientStateForRecipe(*Recipes::SwapperFlame());
    StepSeconds(0.5);
    EXPECT_EQ(TextOf("3/IngredientInventoryCell(Clone)/Lack/Needed"), "/3");
    // Nothing tells the strip to update here. Going from 2 to the 3 that the recipe needs must
    // turn the cell from Lack to Have by itself.
    Inventory().AddInventory(InventoryItems::RedHaloGem(), 1);
    StepSeconds(0.5);
    EXPECT_EQ(TextOf("3/IngredientInventoryCell(Clone)/Have/Owned"), "3");
    Testing::PressBack();
    EXPECT_FALSE(Shows("LevelIngredientStrip(Clone)"));

    TapNamed("HaloGemsButton");
    WaitFor("LevelIngredientStrip(Clone)");
    TapNamed("BTN_Hammer");
    EXPECT_FALSE(Shows("LevelIngredientStrip(Clone)")) << "it would hide the boost's prompt";
}

} // namespace
} // namespace Tessarine
