/*
 * Checks the dial of boosts in a level: how it turns, what a tap, double-click or hold on a button
 * does, and how it takes in a boost that is new, empty or without an effect. The tests choose how
 * many boosts the player has, as a small dial stands still and a larger one turns. They act on the
 * buttons' current screen points and read the touch mode: Hammer means that a boost is in hand,
 * whichever it is, and Swap that none is. TapBoost centers its button first and waits afterwards,
 * so tests about dragging or double-clicking use the finger directly.
 */
#include "BoostTest.h"

#include "engine/sound/EventPlayer.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/ScrollView.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/crafting/RecipeDescription.h"
#include "features/crafting/screens/panel/SelectARecipe.h"
#include "level/boosts/BoostEffect.h"
#include "level/wheel/BoostWheelScroll.h"
#include "ui/dialogs/DialogManager.h"

using namespace Tessarine;
using namespace Testing;

namespace {

class BoostWheelTest : public BoostTest {
protected:
    // The point holds for the moment only; after a turn of the dial it has to be asked for again.
    static Engine::Vec2 PointOf(const BoostDescription* boost)
    {
        return Engine::ScreenCenterOf(Wheel().GetIconForBoost(boost)->Owner());
    }

    static RecipeIcon::State StateOf(const BoostDescription* boost)
    {
        return Wheel().GetIconForBoost(boost)->CurrentState();
    }

    /// From left to right along the dial.
    static std::vector<std::string> ShownKeys()
    {
        // The limit of 99 is above the number of buttons on the dial, so all visible ones come
        // back. Sorting by x makes the middle of seven shown keys the one at index 3.
        auto icons = Wheel().GetVisibleIcons(99);
        std::ranges::sort(icons, {}, [](const auto& icon) { return icon->Owner().Position().x; });
        std::vector<std::string> keys;
        for (const auto& icon : icons) {
            keys.push_back(icon->Boost()->Key());
        }
        return keys;
    }
};

TEST_F(BoostWheelTest, ASmallDialStandsStillAndSurvivesADrag)
{
    PlayWithBoosts(PLAIN_BOARD, 4);
    Screenshot("wheel-small");
    const Engine::Vec2 hammer = PointOf(Boosts::Hammer());
    // Two x positions that add up to the screen's width lie equally far from its center, so the
    // four buttons are centered as a group.
    EXPECT_NEAR(hammer.x + PointOf(Boosts::MysteryGem()).x, Engine::Screen::Instance().Size().x, 1);
    // A boost that the player has not unlocked has no place on the dial, which the index -1 tells.
    EXPECT_EQ(Wheel().GetIconIndexForBoost(Boosts::Phoenix()), -1);

    Press(hammer);
    DragBy({100, 0});
    Release();
    EXPECT_EQ(PointOf(Boosts::Hammer()), hammer);
    Tap(hammer);
    // Eight steps are short enough for both taps to count as one double-click. Taken as two single
    // taps, the second would put the boost away again.
    Step(8);
    Tap(hammer);
    EXPECT_EQ(Touch().CurrentMode(), Mode::Hammer) << "a double-click takes a boost in hand";
}

TEST_F(BoostWheelTest, ADragTurnsThroughTheWholeRingWithEightButtonsAndCancelsTheSelection)
{
    PlayWithBoosts(PLAIN_BOARD, ALL_BOOSTS);
    Screenshot("wheel-full");
    TapBoost(Boosts::MysteryGem());
    // The finger's way that turns the dial by one button: 22.5 / 0.143 is about 157 design units,
    // scaled to the screen.
    const float slot = 22.5f / 0.143f * Engine::Screen::Instance().DesignScale();

    Press(PointOf(Boosts::MysteryGem()));
    DragBy({slot, 0}, 2);
    // The boost was in hand until the dial turned, and the first slot of the drag is enough to put
    // it away.
    EXPECT_EQ(Touch().CurrentMode(), Mode::Swap);
    DragBy({4 * slot, 0}, 1);
    EXPECT_THAT(ShownKeys(), testing::ElementsAre("BlazingSteed", "RainDeer", "WildBull", "Starwhal", "Phoenix",
                                                  "Hammer", "Scrambler"));
    // With the 5 slots to the right before, this makes 22 to the left in all. The ring closes, and
    // the boost that started in the middle is back there.
    DragBy({-27 * slot, 0});
    Release();
    EXPECT_EQ(ShownKeys().at(3), "MysteryGem");
    // The press lands below the button, on the face of the dial.
    Press(PointOf(Boosts::MysteryGem()) - Engine::Vec2(0, 120) * Engine::Screen::Instance().DesignScale());
    DragBy({slot, 0});
    Release();
    EXPECT_EQ(ShownKeys().at(4), "MysteryGem") << "the dial also turns by its face";
    // Inactive buttons are counted too: the ring makes do with eight objects that take on other
    // boosts as it turns, however many the player has.
    EXPECT_EQ(Wheel().Owner().FindAllInChildren<RecipeIcon>(Engine::Inactive::Include).size(), 8u);
    TapBoost(Boosts::MysteryGem());
    EXPECT_EQ(Touch().CurrentMode(), Mode::Hammer);
}

TEST_F(BoostWheelTest, ASecondBoostOnlyDisarmsTheFirst)
{
    PlayWithBoosts(PLAIN_BOARD);
    TapBoost(Boosts::Hammer());
    EXPECT_EQ(StateOf(Boosts::Scrambler()), RecipeIcon::State::Dimmed);
    // The tap on another boost puts the hammer away but takes nothing in hand itself. The
    // scrambler would need a further tap.
    TapBoost(Boosts::Scrambler());
    EXPECT_EQ(Touch().CurrentMode(), Mode::Swap);
    EXPECT_EQ(StateOf(Boosts::Hammer()), RecipeIcon::State::Normal);
}

TEST_F(BoostWheelTest, AnEmptyBoostArmsNothingAndSaysWhyForAMoment)
{
    PlayWithBoosts(PLAIN_BOARD);
    Inventory().SetInventoryDirectForCheat(Boosts::Scrambler(), 0);
    TapBoost(Boosts::Scrambler());
    StepSeconds(0.2);
    Screenshot("wheel-empty");
    const auto text = Engine::FindObject("BoardText");
    EXPECT_EQ(Touch().CurrentMode(), Mode::Swap);
    EXPECT_THAT(text->Find<Engine::Label>()->Text(), testing::HasSubstr("used up"));
    // With the half second inside TapBoost, the notice has been up for about 2.2 seconds after
    // this wait, and for 3.2 after the next. It has to leave between the two.
    StepSeconds(1.5);
    EXPECT_EQ(text->LocalScale().x, 1) << "nobody has read it yet";
    StepSeconds(1);
    EXPECT_EQ(text->LocalScale().x, 0);

    TapBoost(Boosts::Scrambler());
    // The hammer's prompt takes over the text while the notice is still up. Four seconds are more
    // than the notice had left, so a timer that was not called off would have hidden the prompt by
    // now.
    TapBoost(Boosts::Hammer());
    StepSeconds(4);
    EXPECT_EQ(text->LocalScale().x, 1) << "the hammer's prompt must not leave in the notice's place";
}

TEST_F(BoostWheelTest, AnEmptyBoostLeadsToTheWorkshopOnlyIfThatCanMakeIt)
{
    // The unlocks need a running game, so it is booted here once before PlayWithBoosts boots it
    // again. The mega hammer is not among the three boosts that the helper unlocks.
    Level();
    BootToTitle();
    Inventory().Unlock(ConstellationUnlockables::CraftingUnlock());
    Inventory().Unlock(Boosts::MegaHammer());
    PlayWithBoosts(PLAIN_BOARD);
    // Both are emptied after the level has begun, as PlayWithBoosts fills the stock. They differ
    // in whether the workshop has a recipe for them.
    for (const BoostDescription* boost : {Boosts::MegaHammer(), Boosts::Hammer()}) {
        Inventory().SetInventoryDirectForCheat(boost, 0);
    }
    StepSeconds(1);
    Screenshot("wheel-uncraftable");
    int refusals = 0;
    // Counts the sound of a refusal. The mega hammer comes first, while the workshop is still
    // closed, and brings the count to 1; the hammer must leave it there.
    const auto count = [&](const std::string& event, const auto&) { refusals += event == "PLAY_GEM_SWAP_FAIL"; };
    Engine::EventPlayer::Instance().EventPlayed.Add(&Wheel(), count);
    TapBoost(Boosts::MegaHammer());
    EXPECT_FALSE(Ui::SelectARecipe::IsShowing());
    EXPECT_THAT(Engine::FindObject("BoardText")->Find<Engine::Label>()->Text(), testing::HasSubstr("used up"));
    EXPECT_EQ(refusals, 1);
    TapBoost(Boosts::Hammer());
    EXPECT_TRUE(Ui::SelectARecipe::IsShowing());
    EXPECT_EQ(refusals, 1) << "what opens the workshop is no refusal";
}

TEST_F(BoostWheelTest, AHoldShowsTheTooltipInsteadOfArming)
{
    PlayWithBoosts(PLAIN_BOARD);
    Press(PointOf(Boosts::Hammer()));
    StepSeconds(1);
    Screenshot("wheel-tooltip");
    // The release ends the hold and must not count as a tap. A real tap afterwards still arms the
    // boost, so the tooltip has not left the wheel locked.
    Release();
    StepSeconds(0.3);
    EXPECT_EQ(Touch().CurrentMode(), Mode::Swap);
    TapBoost(Boosts::Hammer());
    EXPECT_EQ(Touch().CurrentMode(), Mode::Hammer);
}

TEST_F(BoostWheelTest, TheTooltipKeepsTheWheelLockedWhileAnotherBoostsEffectEnds)
{
    PlayWithBoosts(PLAIN_BOARD);
    // The order matters: control is off when the tooltip opens, and comes back while the finger
    // still holds it. If that unlocked the wheel, the release would arm the hammer.
    Board().DisableControl();
    Press(PointOf(Boosts::Hammer()));
    StepSeconds(1);
    Board().EnableControl();
    Step();
    Release();
    StepSeconds(0.3);
    EXPECT_EQ(Touch().CurrentMode(), Mode::Swap);
    TapBoost(Boosts::Hammer());
    EXPECT_EQ(Touch().CurrentMode(), Mode::Hammer);
}

TEST_F(BoostWheelTest, ABoostThatNeedsNoCellIsUsedByTheTap)
{
    PlayWithBoosts(PLAIN_BOARD);
    // It overrides nothing, so it asks for no cell and the boost has nothing to wait for. The tap
    // spends one of the two and leaves no boost in hand.
    struct InstantEffect : BoostEffect {};
    InstantEffect effect;
    BoostDescription* boost = Boosts::Hammer();
    boost->BoostEffectAsset = &effect;
    TapBoost(boost);
    EXPECT_EQ(Touch().CurrentMode(), Mode::Swap);
    EXPECT_EQ(Inventory().QuantityInInventory(boost), STOCK - 1);
}

TEST_F(BoostWheelTest, ABoostWhoseEffectIsMissingStaysOff)
{
    PlayWithBoosts(PLAIN_BOARD);
    Boosts::Hammer()->BoostEffectAsset = nullptr;
    TapBoost(Boosts::Hammer());
    EXPECT_EQ(Touch().CurrentMode(), Mode::Swap);
    // A boost that cannot do anything must not cost anything either.
    EXPECT_EQ(Inventory().QuantityInInventory(Boosts::Hammer()), STOCK);
}

/// By the number of boosts that the player has already.
class NewBoostTest : public BoostWheelTest, public testing::WithParamInterface<std::size_t> {};
INSTANTIATE_TEST_SUITE_P(Having, NewBoostTest, testing::Values(3, 5, 12));

TEST_P(NewBoostTest, ABoostThatIsUnlockedDuringPlayTurnsIntoViewAndWorks)
{
    PlayWithBoosts(PLAIN_BOARD, GetParam());
    // The boosts before this index were unlocked by the line above, so it is the first that the
    // player lacks: with 3, the fourth of the list.
    const BoostDescription* boost = Boosts::All()->Items().at(GetParam());
    TapBoost(Boosts::Hammer());
    // The boost arrives while the board takes no touch, and the dial has to rebuild itself all the
    // same.
    Touch().DisableControl();
    Inventory().Unlock(boost);
    StepSeconds(0.5);
    Screenshot(fmt::format("wheel-unlocked-{}", GetParam()));
    EXPECT_TRUE(Wheel().GetIconForBoost(boost));

    Touch().EnableControl();
    // Unlocking is separate from the stock, and an empty boost could not be armed.
    Inventory().SetInventoryDirectForCheat(boost, STOCK);
    TapBoost(boost);
    EXPECT_EQ(Touch().CurrentMode(), Mode::Hammer);
}

TEST_F(BoostWheelTest, TheListHasEveryBoostAndScrollsWhileItsButtonIsHeld)
{
    PlayWithBoosts(PLAIN_BOARD, ALL_BOOSTS);
    const auto list = Instantiate(Engine::LoadTemplate("BoostWheelList"), Hud::Instance()->BoostWheelParent);
    StepSeconds(0.1);
    Screenshot("wheel-list");
    EXPECT_EQ(list->Find<BoostWheelScroll>()->GetVisibleIcons(99).size(), Boosts::All()->Items().size());

    const auto view = list->FindInChildren<Engine::ScrollView>();
    Tap(*list->FindChild("Back"));
    StepSeconds(1);
    // One tap moves the list by a single stretch and then lets it rest, while holding the button
    // for 4 seconds takes it to its end at 0.
    EXPECT_NEAR(view->VerticalPosition(), 0.84f, 0.005f);
    Press(Engine::ScreenCenterOf(*list->FindChild("Back")));
    StepSeconds(4);
    EXPECT_NEAR(view->VerticalPosition(), 0, 0.03f);
}

TEST_F(BoostWheelTest, AnUnlockedBoostIsPresentedOnce)
{
    PlayWithBoosts(PLAIN_BOARD);
    RecipeDescription recipe;
    // The recipe is a local that the dialog is given by address, so it has to last until the
    // dialog has closed.
    recipe.Output = Boosts::Phoenix();
    Hud& hud = *Hud::Instance();
    hud.InitializeSingleBoostDisplay();
    EXPECT_TRUE(hud.IsShowingBoostUnlockDialog());
    hud.ShowSingleBoostUnlockDialog(&recipe);
    StepSeconds(1);
    Screenshot("boost-unlock-closed");
    TapNamed("OpenButton");
    StepSeconds(1);
    Screenshot("boost-unlock-open");
    TapNamed("DoneButton");
    StepSeconds(1);
    EXPECT_FALSE(hud.IsShowingBoostUnlockDialog());
    // Closing the presentation must not bring up a second one for the same boost.
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());
}

} // namespace
