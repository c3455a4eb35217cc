/*
 * Checks that timed waits and endless lives survive a device clock that is moved by a year. The
 * phone is offline throughout, so the local clock and the saved records are what the game has to
 * go by. Tests set the clock, call Continue to start the game under it, and save before the next
 * start so that the later run finds what the earlier one left.
 */
#include "support/PlayerTest.h"

#include "app/App.h"
#include "app/IHeartbeatProvider.h"
#include "content/maps/TemporalItems.h"
#include "content/meta/MetagameDescription.h"
#include "engine/time/Clock.h"
#include "features/charms/chests/CharmRewardChest.h"
#include "features/charms/chests/CharmRewardChestControlData.h"
#include "features/charms/chests/SpawnedTreasureChestTrackedData.h"
#include "features/charms/chests/TreasureChestInstance.h"
#include "features/crafting/ICraftLabs.h"
#include "features/crafting/Recipes.h"
#include "features/rewards/chicken/SurpriseChickenManager.h"
#include "level/boosts/Boosts.h"

namespace {

using namespace Tessarine;
using Engine::TimeSpan;

class ClockChangeTest : public Testing::PlayerTest {
protected:
    ClockChangeTest() { phone.Network().SetOnline(false); }

    void Continue()
    {
        // The manager is initialized after the start, and one heartbeat then runs, before a test
        // reads a wait.
        Start();
        SurpriseChickenManager::Instance().Initialize();
        App::Heartbeat().OnHeartbeatPerSecond();
    }

    TimeSpan UntilNextLife()
    {
        TimeSpan wait;
        Metagame().LifeCheck(wait);
        return wait;
    }

    /// Until the next life, the crafted boost, the free treat and the chest.
    std::vector<TimeSpan> Waits()
    {
        return {UntilNextLife(), Metagame().CraftingLabs()->GetLab(0)->TimeRemaining(),
                SurpriseChickenManager::GetTimeToNextFreeTreat(),
                TreasureChestInstance::FromRecord(*content.charmChestControlData)->GetTimeToExpire()};
    }

    void BeginWaits()
    {
        // Starts the four waits that Waits reads, and saves them for the next start. The treat has
        // to be added before it can be used, and the chest spawned before it is finalized.
        Metagame().SpendLife({}, {});
        Inventory().Unlock(Boosts::Hammer());
        Metagame().CraftingLabs()->GetLab(0)->BeginCrafting(*Recipes::Hammer(), true);
        SurpriseChickenManager::Instance().AddFreeTreats(1);
        SurpriseChickenManager::Instance().UseFreeTreat();
        SpawnedTreasureChestTrackedData::Instance().SpawnChest(*content.charmChestControlData->RollForColor(), 0, "",
                                                               false);
        SpawnedTreasureChestTrackedData::Instance().FinalizeSpawnedChest();
        SaveLocally();
    }
};

TEST_F(ClockChangeTest, AClockThatIsPutBackProlongsNoWait)
{
    Engine::Clock::SetUtcNow(StartTime().AddYears(1));
    Continue();
    BeginWaits();
    const std::vector<TimeSpan> waits = Waits();

    Engine::Clock::SetUtcNow(StartTime());
    Continue();
    for (std::size_t index = 0; index < waits.size(); ++index) {
        // A wait that had already ended would pass the next check without proving anything.
        EXPECT_GT(waits[index], TimeSpan::Zero()) << index;
        // Uncorrected, a wait begun a year ahead would now last a year longer. One second of
        // tolerance is left for the run itself.
        EXPECT_LE(Waits()[index], waits[index] + TimeSpan::FromSeconds(1)) << index;
    }

    // Corrected for good: the next run goes on from there.
    SaveLocally();
    Engine::Clock::SetUtcNow(StartTime().AddMinutes(10));
    Continue();
    for (std::size_t index = 0; index < waits.size(); ++index) {
        // Ten minutes have passed on the corrected clock, and nine of them must show in each wait.
        EXPECT_LE(Waits()[index], waits[index] - TimeSpan::FromMinutes(9)) << index;
    }
}

TEST_F(ClockChangeTest, EndlessLivesAddUpButAWrongClockGivesNoYearOfThem)
{
    const auto hoursAfterWinning = [this](int hours) {
        Profile().GetTemporals().ExtendBy(TemporalItems::InfiniteLives(), TimeSpan::FromHours(hours));
        // The result is dropped; the call is there to run LifeCheck before the remaining time is
        // read.
        UntilNextLife();
        return std::lround(Profile().GetTemporals().TimeRemaining(TemporalItems::InfiniteLives()).TotalHours());
    };
    Engine::Clock::SetUtcNow(StartTime().AddYears(1));
    Continue();
    EXPECT_EQ(hoursAfterWinning(1), 1);
    SaveLocally();

    Engine::Clock::SetUtcNow(StartTime());
    Continue();
    // Adding 0 hours just reads the rest. A year ahead would leave more than 8,700 hours, but at
    // most 30 days, 720 hours, may remain.
    EXPECT_LE(hoursAfterWinning(0), 30 * 24);
    Profile().GetTemporals().SetLatestExpiration(TemporalItems::InfiniteLives(), TimeSpan::Zero());
    // Seven packs of 24 hours reach 168, well under that limit, so each must count in full.
    for (int pack = 1; pack <= 7; ++pack) {
        EXPECT_EQ(hoursAfterWinning(24), pack * 24);
    }
}

} // namespace
