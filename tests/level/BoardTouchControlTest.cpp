/*
 * Plays the board through the finger and checks how touches become selections, swaps, boosts,
 * tooltips and cloud drags. Most tests press, move and release at the screen point of a square,
 * let the board settle, and then read the move count, the selection or the touch mode. The mode
 * tells what the next touch would do: swap, use the boost in hand, or carry a group. Squares count
 * rows from the top, and screen points grow upwards, so a drag with a positive y goes to a lower
 * row number.
 */
#include "BoostTest.h"

#include "app/ITimeScaleManager.h"
#include "app/events/EventManager.h"
#include "board/view/decor/Selector.h"
#include "content/descriptors/Descriptors.h"
#include "engine/input/Input.h"
#include "tutorial/tooltips/TooltipEvents.h"
#include "ui/dialogs/DialogManager.h"

using namespace Tessarine;
using namespace Testing;

namespace {

class BoardTouchControlTest : public BoostTest {
protected:
    // A drag has to be longer than 1.5 percent of the screen's height: 14.4 pixels on a screen of
    // 960. The tests measure in this unit to hold on any size.
    static float Threshold() { return Engine::Screen::Instance().Size().y * 0.015f; }

    void Drag(std::string_view square, Engine::Vec2 pixels) const
    {
        Press(ScreenPointOf(square));
        DragBy(pixels, 1);
        Release();
        Settle();
    }
};

TEST_F(BoardTouchControlTest, SwapsOnADragPastTheThreshold)
{
    PlayWithBoosts(PLAIN_BOARD);
    // One pixel short of the threshold is still a tap, which selects the gem and costs no move.
    Drag("c2", {0, Threshold() - 1});
    EXPECT_EQ(Moves(), 0);
    EXPECT_EQ(Board().GemSelector->CurrentCell(), Cell("c2"));

    // Column a is the leftmost, so this drag is long enough but has no neighbor to swap with.
    Drag("a3", {-3 * Threshold(), 0});
    EXPECT_FALSE(Board().GemSelector->CurrentCell()) << "a drag over the edge drops the selection";

    // The longer of the two directions decides: 2 pixels sideways don't turn the swap upwards into
    // one to the side.
    Drag("c2", {2, Threshold() + 1});
    EXPECT_EQ(Moves(), 1);
}

TEST_F(BoardTouchControlTest, HearsADragThatBeginsRightAfterTheLastTouch)
{
    PlayWithBoosts(PLAIN_BOARD);
    Engine::Input& input = Engine::Input::Instance();
    // These calls go straight to the input with no step between them, so a whole touch and the
    // start of the next arrive together. The steps come afterwards.
    input.Tap(ScreenPointOf("e5"));
    input.PressPointer(ScreenPointOf("c2"));
    input.ReleasePointer(ScreenPointOf("c1"));
    Step(6);
    Settle();
    EXPECT_EQ(Moves(), 1);
}

TEST_F(BoardTouchControlTest, SwapsOnTwoTapsOnNeighbors)
{
    PlayWithBoosts(PLAIN_BOARD);
    // A tap on a distant gem moves the selection there, and a second tap on the selected one
    // leaves it selected. Only the neighbor c1 then makes a swap.
    for (const char* square : {"e5", "c2", "c2"}) {
        TapCell(square);
        EXPECT_EQ(Board().GemSelector->CurrentCell(), Cell(square));
    }
    TapCell("c1");
    Settle();
    EXPECT_EQ(Moves(), 1);
}

TEST_F(BoardTouchControlTest, IgnoresTheFingerUnderADialogAndRecoversFromAnEffectThatEndsThere)
{
    PlayWithBoosts(PLAIN_BOARD);
    // Control goes off as for an effect, and comes back while the dialog is open. That must not
    // let the finger through, yet once the dialog is gone the board has to take touches again.
    Board().DisableControl();
    const auto dialog = DialogManager::Instance()->ShowLocalizedErrorDialog("ButtonOK", "ButtonOK", "ButtonOK");
    Board().EnableControl();
    StepSeconds(0.5);
    Drag("c2", {0, 2 * Threshold()});
    EXPECT_EQ(Moves(), 0);

    Destroy(dialog);
    Step();
    TapBoost(Boosts::Hammer());
    EXPECT_EQ(Touch().CurrentMode(), Mode::Hammer);
}

TEST_F(BoardTouchControlTest, ATouchThatIsLostUsesNoBoost)
{
    PlayWithBoosts(PLAIN_BOARD);
    TapBoost(Boosts::Hammer());
    Press(ScreenPointOf("c2"));
    // The touch is taken away instead of being released. A boost is used on release, so the hammer
    // stays in hand and the next full tap still uses it.
    Engine::Input::Instance().CancelPointer();
    Step(3);
    EXPECT_EQ(Touch().CurrentMode(), Mode::Hammer);

    TapCell("c2");
    Settle();
    EXPECT_EQ(Touch().CurrentMode(), Mode::Swap);
}

TEST_F(BoardTouchControlTest, AHoldExplainsAGemAndAfterAWinSpeedsTimeUp)
{
    struct Listener : Engine::Tracked {
        std::vector<const Descriptor*> explained;
    } listener;
    PlayWithBoosts("r gF b\ng b r\nr y b\nb r y");
    App::EventManager().RegisterListenerForEvent<Events::ShowTooltips>(
        &listener, [&](const auto& event) { listener.explained = event.descriptors; });

    Press(ScreenPointOf("b1"));
    StepSeconds(0.7);
    // Nothing after 0.7 seconds and the tooltip after 0.8 pin the length of a hold between the
    // two.
    EXPECT_THAT(listener.explained, testing::IsEmpty());
    StepSeconds(0.1);
    EXPECT_THAT(listener.explained, testing::Contains(Descriptors::dFlameGem()));
    Release();
    Step();

    // Once the game is over, the same hold on the same gem doubles the speed of time instead, for
    // as long as the finger is down.
    Touch().DisableControlGameOver();
    Press(ScreenPointOf("b1"));
    StepSeconds(0.8);
    EXPECT_EQ(App::TimeScaleManager().TimeMultiplier(), 2);
    Release();
    Step();
    EXPECT_EQ(App::TimeScaleManager().TimeMultiplier(), 1);
}

TEST_F(BoardTouchControlTest, AHoldLiftsACloudAndAReleaseDropsIt)
{
    PlayWithBoosts(R"(
        v v v v
        r r b y
        g b r p
        y p g b
        b _ _ _
        cloud a5 > d5
    )");
    const View::CellHandle cloud = Cell("a5");
    // The way is measured in the row above and spans three columns, the same as from a5 to d5.
    const Engine::Vec2 way = ScreenPointOf("d4") - ScreenPointOf("a4");
    Press(ScreenPointOf("a5"));
    StepSeconds(1);
    EXPECT_EQ(Touch().CurrentMode(), Mode::DragGroup);
    DragBy(way);
    StepSeconds(0.5);
    Release();
    Settle();
    EXPECT_EQ(Touch().CurrentMode(), Mode::Swap);
    // The handle was taken before the drag, so this shows that the very same cell has moved, not
    // that a like one has appeared.
    EXPECT_EQ(Cell("d5"), cloud);
}

} // namespace
