// Real kills, at any moment of the crafting panel's round.

#include "engine/util/Text.h"
#include "features/CraftingScreens.h"
#include "support/MapTest.h"
#include "support/engine/Child.h"
#include "support/engine/Environment.h"

#include <random>
#include <thread>

namespace Tessarine {
namespace {

using Testing::Child;
using Testing::TapNamed;

// The game runs in child processes, and this process only reads the lines they say and kills them.
// What one round leaves on disk is therefore all that the next round starts from.
class KilledCraftTest : public CraftingScreens<Testing::MapTest> {
protected:
    static constexpr int RED_PER_HAMMER = 2;
    static constexpr int BLUE_PER_HAMMER = 1;

    /// What the player has, in coins at the panel's prices. Each step of the round only changes its form.
    static int Worth()
    {
        const int gemPrice = InventoryItems::RedHaloGem()->CraftingCoinValue();
        const int gems = Count(InventoryItems::RedHaloGem()) + Count(InventoryItems::BlueHaloGem());
        // A busy lab counts as its three gems and a finished one as a whole hammer, which adds the
        // price of the time. Were a gem 10 coins and the time 20, brewing would be 30 and a hammer
        // 50, so paying 20 to hurry keeps the sum level.
        const int brewing = (RED_PER_HAMMER + BLUE_PER_HAMMER) * gemPrice;
        const int hammer = brewing + Metagame().GetCostForTime(Recipes::Hammer()->GetTimeToCraft());
        const int lab = Lab().IsComplete() ? hammer : Lab().IsBusy() ? brewing : 0;
        return Gold() + gems * gemPrice + lab + Hammers() * hammer;
    }

    std::string BeginInAnotherProcess()
    {
        const Child game([this] {
            BootHavingWon(18);
            UnlockCrafting();
            Give(1, 0, 30'000);
            StepSeconds(6);
            Child::Say(std::to_string(Worth()));
        });
        return game.ReadLine();
    }

    static void OpenPanelFromTitle()
    {
        StepSeconds(1);
        TapNamed("PlayButton");
        WaitForMap();
        TapNamed("CraftingButton");
        WaitForScene("CraftingScene");
    }

    /// Does whatever comes next, one tap at a time, and asks for the kill after that many.
    static void GoOnCrafting(unsigned taps)
    {
        // The loop has no end of its own: the child plays on until it is killed. On each pass only
        // the first button found is tapped, so the order of the names decides when several are
        // showing.
        for (unsigned tap = 0;; ++tap) {
            for (const char* button : {"BuyButton", "CraftingCollectButton", "ActiveHurryButton", "ActiveCreateButton",
                                       "Formula_List_Hammer"}) {
                if (const auto shown = Engine::FindObject(button)) {
                    Testing::Tap(*shown);
                    break;
                }
            }
            Step(7);
            if (tap == taps) {
                Child::Say(fmt::format("{} hammers", Hammers()));
            }
        }
    }
};

/// Set TESSARINE_KILL_ROUNDS for a longer trial.
TEST_F(KilledCraftTest, NothingIsLostOrPaidTwice)
{
    const int rounds = Testing::FromEnvironment("TESSARINE_KILL_ROUNDS", 6);
    // The fixed seed repeats the same tap counts and pauses in every run.
    std::mt19937 random(1);

    const std::string worth = BeginInAnotherProcess();
    ASSERT_NE(worth, "");
    std::string progress;
    for (int round = 0; round < rounds; ++round) {
        const unsigned taps = random() % 200;
        const Child game([&] {
            BootToTitle();
            Child::Say(std::to_string(Worth()));
            OpenPanelFromTitle();
            GoOnCrafting(taps);
        });
        // The child reports its worth before it taps anything, so this compares what the kill of
        // the round before left behind.
        ASSERT_EQ(game.ReadLine(), worth) << "round " << round;
        progress = game.ReadLine();
        ASSERT_THAT(progress, testing::HasSubstr("hammers")) << "round " << round;
        // The child goes on playing during this pause of less than 50 ms, which lets the kill land
        // at varying points of its work.
        std::this_thread::sleep_for(std::chrono::microseconds(random() % 50'000));
        game.Kill();
    }
    // std::stoi stops at the first character that is no digit, so "12 hammers" reads as 12.
    EXPECT_GT(std::stoi(progress), 3) << "none were made";
}

} // namespace
} // namespace Tessarine
