/*
 * Lets two devices, "a" and "b", act on one craft while offline, then syncs them in turn and
 * checks that the result is counted once. Online brings a device up to date with the cloud,
 * Offline lets it act on what it already knows, and the tests alternate the two. One device runs
 * at a time, and each helper starts the one it is given, so Lab and Count read whichever device
 * was started last.
 */
#include "support/PlayerTest.h"

#include "app/App.h"
#include "engine/time/Clock.h"
#include "features/crafting/ICraftLabs.h"
#include "features/crafting/Recipes.h"
#include "level/boosts/Boosts.h"

namespace {

using namespace Tessarine;

/// Whatever two devices do with a craft while they know nothing of each other, it pays once.
class CraftOnTwoDevicesTest : public Testing::PlayerTest {
protected:
    Crafting::ICraftLab& Lab() { return *Metagame().CraftingLabs()->GetLab(0); }
    int Count(const IInventoryItem* item) { return Inventory().QuantityInInventory(item); }
    int Hammers() { return Count(Boosts::Hammer()); }

    // The network is off before Start, so the device can't hear of the other's deed before doing
    // its own. SaveLocally has to follow the deed, as the next Start replaces this run and the
    // device then has its files to go on. The network comes back last, after that save.
    void Offline(const std::string& device, const std::function<void()>& deed)
    {
        phone.Network().SetOnline(false);
        Start(device);
        StepSeconds(1);
        deed();
        SaveLocally();
        phone.Network().SetOnline(true);
    }

    void Online(const std::string& device)
    {
        Start(device);
        Sync();
    }

    /// Both know of the hammer that is brewing.
    void BeginHammerOnBoth()
    {
        Online("a");
        Inventory().Unlock(Boosts::Hammer());
        Lab().BeginCrafting(*Recipes::Hammer(), true);
        Sync();
        Online("b");
        ASSERT_TRUE(Lab().IsBusy());
    }
};

TEST_F(CraftOnTwoDevicesTest, WhatBothHaveCollectedPaysOnce)
{
    BeginHammerOnBoth();
    const int before = Hammers();
    const auto collect = [this] { Lab().Redeem(); };
    Offline("a", collect);
    Offline("b", collect);
    // Each device holds a gain of one hammer, so adding up both gains would give before + 2. The
    // second round shows that a device doesn't pay again either when it hears the merged result.
    for (const char* device : {"a", "b", "a", "b"}) {
        Online(device);
        EXPECT_EQ(Hammers(), before + 1) << device;
        EXPECT_FALSE(Lab().IsBusy()) << device;
    }
}

TEST_F(CraftOnTwoDevicesTest, WhatOneHasCollectedIsNotWaitingOnTheOther)
{
    BeginHammerOnBoth();
    const int before = Hammers();
    Offline("a", [this] { Lab().Redeem(); });
    Offline("b", [this] { Lab().Hurry(false); });
    // One side has the craft collected and the other still has it in the lab. The collected side
    // wins whichever device asks, so "b" ends with the hammer and an empty lab.
    for (const char* device : {"a", "b", "a"}) {
        Online(device);
        EXPECT_EQ(Hammers(), before + 1) << device;
        EXPECT_FALSE(Lab().IsBusy()) << device;
    }
}

TEST_F(CraftOnTwoDevicesTest, OfTwoCraftsThatWereBegunApartOneIsPaidAndTheOtherGoesOn)
{
    for (const char* device : {"a", "b"}) {
        Online(device);
        Inventory().Unlock({Boosts::Hammer(), Boosts::Scrambler()});
        Sync();
    }
    const int hammers = Hammers();
    const int scramblers = Count(Boosts::Scrambler());
    Offline("a", [this] { Lab().BeginCrafting(*Recipes::Hammer(), true); });
    Offline("b", [this] { Lab().BeginCrafting(*Recipes::Scrambler(), true); });
    Online("a");
    Online("b");
    EXPECT_EQ(Hammers(), hammers + 1);
    EXPECT_EQ(Lab().CurrentRecipe(), Recipes::Scrambler());

    // The first device has not heard of it, and collects the hammer itself.
    Offline("a", [this] { Lab().Redeem(); });
    for (const char* device : {"a", "b"}) {
        Online(device);
        EXPECT_EQ(Hammers(), hammers + 1) << device;
        EXPECT_EQ(Lab().CurrentRecipe(), Recipes::Scrambler()) << device;
    }
    // The loop ended with "b", so it is the device that began the scrambler that now collects it.
    Lab().Redeem();
    EXPECT_EQ(Count(Boosts::Scrambler()), scramblers + 1);
}

} // namespace
