/*
 * Fidgets at random with a level in which all boosts are in stock, then calms the game down and
 * does the accounts. Each action is a back key or one touch on the wheel or the board, followed by
 * a random number of steps, so that touches fall into running effects. Afterwards the recorded
 * uses must explain what is missing from the stock, and the wheel must still work. The test's
 * parameter seeds the generator, which makes a failing run repeatable.
 */
#include "BoostTest.h"

#include "engine/util/Random.h"
#include "level/input/MultiSelectIndicator.h"
#include "profile/IPlayerStats.h"
#include "profile/LocalRecords.h"
#include "tutorial/DialogBubble.h"
#include "ui/dialogs/DialogManager.h"

using namespace Tessarine;
using namespace Testing;

namespace {

/// Taps, holds, drags and back keys on the wheel and the board, at moments that no careful player would choose.
class BoostFidgetTest : public BoostTest, public testing::WithParamInterface<int> {
protected:
    // An open dialog is closed at once, as it would swallow the touches that follow. Otherwise
    // about half of the touches go to the wheel and half to the board. One in ten is held, two in
    // ten are dragged sideways, and the rest are plain taps.
    void Fidget()
    {
        const float choice = random.Value();
        // On a tutorial's bubble, such as the first dark cube brings, the back key would leave the level.
        if ((choice < 0.03f && !DialogBubble::Any()) || DialogManager::Instance()->AreDialogsOpen()) {
            PressBack();
            return;
        }
        Press(choice < 0.5f ? AnyButton() : AnyPointOfTheBoard());
        const float gesture = random.Value();
        if (gesture < 0.1f) {
            // The range lies around the length of a hold, so some of these still count as taps and
            // others bring up a tooltip.
            StepSeconds(random.Range(0.5f, 0.9f));
        } else if (gesture < 0.3f) {
            DragBy({random.Range(-150.0f, 150.0f), 0}, 3);
        }
        Release();
    }

    /// Closes the settings, the kind word and a tutorial, and puts an armed boost away.
    static void CalmDown()
    {
        // Whatever lies on top is dealt with first, one thing per attempt, because a dialog or
        // bubble would catch the tap meant for the wheel. If nothing needs closing, an effect is
        // still running and the wait alone helps. After 30 attempts it gives up, and the checks
        // that follow tell what is stuck.
        for (int attempt = 0; attempt < 30 && !(Touch().CurrentMode() == Mode::Swap && Board().IsIdle()); ++attempt) {
            if (DialogManager::Instance()->AreDialogsOpen() || Engine::FindObject("PositiveThoughts(Clone)")) {
                PressBack();
            } else if (DialogBubble::Any()) {
                Tap(Engine::Screen::Instance().Size() / 2.0f);
            } else if (Touch().CurrentMode() == Mode::Hammer) {
                // A second tap on the boost in hand puts it back without using it.
                TapBoost(Touch().GetPendingBoost());
            }
            StepSeconds(2);
        }
    }

    Engine::RandomGenerator random{static_cast<uint64_t>(GetParam())};

private:
    Engine::Vec2 AnyButton()
    {
        const auto icons = Wheel().GetVisibleIcons(BoostWheelRound::MAX_ONSCREEN_BOOSTS);
        const int index = random.Range(0, static_cast<int>(icons.size()));
        return Engine::ScreenCenterOf(icons.at(static_cast<std::size_t>(index))->Owner());
    }

    Engine::Vec2 AnyPointOfTheBoard()
    {
        // The margins keep the touch within the middle of the screen, off the wheel and the
        // controls at the edges.
        const float x = random.Range(0.1f, 0.9f);
        const float y = random.Range(0.35f, 0.65f);
        return Engine::Screen::Instance().Size() * Engine::Vec2(x, y);
    }
};

TEST_P(BoostFidgetTest, EveryBoostThatIsSpentIsUsedAndTheWheelEndsUpFree)
{
    PlayWithBoosts(PLAIN_BOARD, ALL_BOOSTS);
    for (int action = 0; action < 300; ++action) {
        Fidget();
        Step(random.Range(0, 30));
    }
    CalmDown();

    int uses = 0;
    for (const BoostDescription* boost : Boosts::All()->Items()) {
        const int used = Profile().GetStats().Value(boost);
        // A boost used once must have 1 of its 2 left. A lower number would mean one that was
        // spent for nothing, a higher one a free use.
        EXPECT_EQ(Inventory().QuantityInInventory(boost), STOCK - used) << boost->Key();
        uses += used;
    }
    // Without some uses the accounts above would balance trivially.
    EXPECT_GT(uses, 3);
    EXPECT_FALSE(Engine::Stage().FindInChildren<MultiSelectIndicatorCell>());
    // The hammers may all be used up by now, and an empty boost could not be armed.
    Inventory().AddInventory(Boosts::Hammer(), 1);
    TapBoost(Boosts::Hammer());
    EXPECT_EQ(Touch().CurrentMode(), Mode::Hammer);
}

// The end of the range is left out, so the seeds are 1 and 2.
INSTANTIATE_TEST_SUITE_P(Seeds, BoostFidgetTest, testing::Range(1, 3));

} // namespace
