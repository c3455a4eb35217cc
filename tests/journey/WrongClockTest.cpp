// The automatic player on a phone whose clock jumps back and forth.
// For a long run: TESSARINE_CLOCK_JUMPS=60 journey_tests --gtest_filter='WrongClock*'

#include "app/App.h"
#include "app/IPlayer.h"
#include "app/flow/ISceneNavigator.h"
#include "content/meta/MetagameDescription.h"
#include "features/charms/chests/CharmRewardChestControlData.h"
#include "features/charms/chests/SpawnedTreasureChestTrackedData.h"
#include "features/charms/chests/TreasureChestInstance.h"
#include "features/crafting/ICraftLabs.h"
#include "features/crafting/Recipes.h"
#include "level/autoplay/AutoPlay.h"
#include "map/MapUIController.h"
#include "profile/IMetagame.h"
#include "profile/player/InventoryData.h"
#include "profile/save/GamePersistableManager.h"
#include "support/MapTest.h"
#include "support/SavedPlayer.h"
#include "support/engine/Environment.h"

namespace Testing {
namespace {

using namespace Tessarine;
using Engine::Clock;
using Engine::TimeSpan;

class WrongClockTest : public MapTest {
protected:
    static Crafting::ICraftLab& Lab() { return *Metagame().CraftingLabs()->GetLab(0); }

    // Null away from the map, where there is no controller, and also on a map without a chest.
    // BeginWaits therefore goes to the map and waits before Jump dereferences the result.
    static std::shared_ptr<TreasureChestInstance> Chest()
    {
        const auto map = Map::MapUIController::Instance();
        return map ? map->GetCurrentTreasureChestInstance() : nullptr;
    }

    static Persistence::PersistableIntDictionary Belongings()
    {
        return Persistence::GamePersistableManager::GetPersistable<Meta::InventoryData>()->InventoryMap;
    }

    /// A craft, and a chest on the map.
    static void BeginWaits()
    {
        // A craft or chest from an earlier round may still be waiting. It is kept, so that one
        // wait can live through several jumps.
        if (!Lab().IsBusy()) {
            Lab().BeginCrafting(*Recipes::Hammer(), true);
        }
        auto& chests = SpawnedTreasureChestTrackedData::Instance();
        if (!chests.DoesPlayerHaveExistingChest()) {
            chests.SpawnChest(*Metagame().Description().charmChestControlData->RollForColor(), 0, "", false);
            chests.FinalizeSpawnedChest();
        }
        App::SceneNavigator().GoToMap();
        StepSeconds(1);
        ASSERT_TRUE(WaitUntil([] { return Chest() != nullptr; }));
    }

    /// Nobody touches the game meanwhile.
    static void Jump(double days)
    {
        const auto belongings = Belongings();
        const bool wasCrafted = Lab().IsComplete();
        const bool wasReady = Chest()->HasExpired();
        Clock::SetUtcNow(Clock::UtcNow().AddDays(days));
        StepSeconds(2.5);

        SCOPED_TRACE(fmt::format("{} days to {} in {}", days, Clock::UtcNow().ToString(), SceneName()));
        for (const auto& [key, quantity] : belongings) {
            // More is fine, less is a loss.
            EXPECT_GE(Belongings().ValueOr(key), quantity) << key;
        }
        // On truth values this means that what was done stays done: false may become true, but
        // true may not become false.
        EXPECT_GE(Lab().IsComplete(), wasCrafted);
        // With the clock set back by 400 days, a plain subtraction from the end time would leave a
        // wait of over a year. The rest of a wait may be at most its full length.
        EXPECT_LE(Lab().TimeRemaining(), Lab().TimeTotal());
        EXPECT_GE(Chest()->HasExpired(), wasReady);
        EXPECT_LE(Chest()->GetTimeToExpire(), TimeSpan::FromMinutes(Chest()->expireTimeInMinutes));
    }
};

TEST_F(WrongClockTest, TakesNothingFromThePlayerAndMakesNobodyWaitLonger)
{
    // The jumps are relative and add up: one round of seven ends 0.1 days ahead of where it began.
    // The default takes each jump once, and a longer run starts over.
    constexpr std::array DAYS = {-1.0, 1.0, 1.0, -1.0, 0.1, -400.0, 400.0};
    ContinueAs("earlierSave");
    BootToTitle();
    const int jumps = FromEnvironment("TESSARINE_CLOCK_JUMPS", 7);
    for (int jump = 0; jump < jumps && !HasFailure(); ++jump) {
        AutoPlay::EnableAutoPlay(false);
        StepSeconds(45);
        // The player stops before the waits begin, since a boost or life that it spent during the
        // jump would look like a loss.
        AutoPlay::DisableAutoPlay();
        BeginWaits();
        Jump(DAYS.at(static_cast<std::size_t>(jump) % DAYS.size()));
    }
}

} // namespace
} // namespace Testing
