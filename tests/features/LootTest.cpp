/*
 * Checks how loot tables draw rewards, which rewards they hold back, and how a drawn prize
 * survives a restart. The tests work on the game's own tables and steer them through the player's
 * inventory, the clock and the date ranges of single loots. A prize passes through two steps,
 * being stored as pending and then granted, and the restart tests save and start the game again
 * between such steps.
 */
#include "support/PlayerTest.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "content/maps/TemporalItems.h"
#include "engine/time/Clock.h"
#include "features/rewards/loot/SurpriseLootItems.h"
#include "features/rewards/loot/SurpriseLootTableItems.h"

namespace {

using namespace Tessarine;
using Engine::TimeSpan;
using Loots = SurpriseLootItems;
using Table = SurpriseLootTableDescription;

class LootTest : public Testing::PlayerTest {
protected:
    LootTest() { Start(); }

    // Member initialisers run before the constructor's body, so both tables are looked up before
    // Start. The same references are used after later restarts too.
    const Table& chicken = *SurpriseLootTableItems::SurpriseChickenLootTable();
    const Table& daily = *SurpriseLootTableItems::DailyChallengeLootTable();
};

TEST_F(LootTest, ADrawFallsOnTheEarlierEntryInATieAndNeverOnNothing)
{
    // The second number of each entry works as its weight, so the running totals are 0, 1, 3 and
    // 3. A draw of 1 meets the total of SL_Red4 exactly and stays there, and 1.5 moves on to
    // SL_Red8. A draw of 3.001 overshoots the sum and still gives SL_Red8, since SL_Red10 weighs
    // nothing.
    const Table::Entries entries = {
        {Loots::SL_Red2(), 0, 0}, {Loots::SL_Red4(), 1, 0}, {Loots::SL_Red8(), 2, 0}, {Loots::SL_Red10(), 0, 0}};
    const std::pair<float, const char*> cases[] = {
        {0, "SL_Red2"}, {1, "SL_Red4"}, {1.5f, "SL_Red8"}, {3.001f, "SL_Red8"}};
    for (const auto& [draw, key] : cases) {
        EXPECT_EQ(Table::EntryAt(draw, entries, false)->Description->Key(), key) << draw;
    }
    EXPECT_EQ(chicken.ChooseRewardFromLootList({nullptr, Loots::TestSurpriseLootItem()}), Loots::SL_Coins5());
    EXPECT_EQ(SurpriseLootTableItems::CharmsRedLootTable()->ChooseReward(true)->ItemQuantity, 1);
}

TEST_F(LootTest, LootThatWouldBeWastedIsLocked)
{
    // Each pair of checks changes one thing in the player's state between them: a gem is unlocked,
    // two lives are spent, or a period of infinite lives begins.
    EXPECT_TRUE(chicken.IsRewardLocked(Loots::SL_Red4()));
    Inventory().Unlock(dynamic_cast<IUnlockableItem*>(InventoryItems::RedHaloGem()));
    EXPECT_FALSE(chicken.IsRewardLocked(Loots::SL_Red4()));

    EXPECT_TRUE(chicken.IsRewardLocked(Loots::SL_Lives()));
    Inventory().SpendInventory(InventoryItems::Life(), 2);
    EXPECT_FALSE(chicken.IsRewardLocked(Loots::SL_Lives()));

    EXPECT_FALSE(chicken.IsRewardLocked(Loots::SL_InfiniteLives()));
    Loots::SL_InfiniteLives()->GrantReward("Test", 2);
    EXPECT_NEAR(Profile().GetTemporals().TimeRemaining(TemporalItems::InfiniteLives()).TotalMinutes(), 120, 0.1);
    EXPECT_TRUE(chicken.IsRewardLocked(Loots::SL_InfiniteLives()));
}

TEST_F(LootTest, ASeasonIsTheSameHoweverItsDatesAreWritten)
{
    // Nine hours east, 09:00 local time is midnight UTC, so the second season equals the third.
    // The first, a bare date, has to mean midnight UTC as well.
    Engine::Clock::SetZoneOffset(TimeSpan::FromHours(9));
    const SurpriseLootDescription::DateAvailabilityRange seasons[] = {
        {true, false, "2030-01-01", "2030-01-02"},
        {true, true, "2030-01-01 09:00", "2030-01-02 09:00"},
        {true, true, "2030-01-01T00:00:00Z", "2030-01-02T00:00:00Z"},
    };
    for (const auto& season : seasons) {
        Loots::SL_Hammer()->DateRange = season;
        // One hour before the start in UTC it is already 08:00 on the first of January locally,
        // and the loot must still be locked.
        Engine::Clock::SetUtcNow(Engine::DateTime(2029, 12, 31, 23));
        EXPECT_TRUE(chicken.IsRewardLocked(Loots::SL_Hammer())) << season.StartAvailabilityDate;
        Engine::Clock::SetUtcNow(Engine::DateTime(2030, 1, 2));
        EXPECT_FALSE(chicken.IsRewardLocked(Loots::SL_Hammer())) << season.EndAvailabilityDate;
        // The end itself belongs to the season; a single tick later the loot is locked.
        Engine::Clock::Advance(TimeSpan(1));
        EXPECT_TRUE(chicken.IsRewardLocked(Loots::SL_Hammer())) << season.EndAvailabilityDate;
    }
}

TEST_F(LootTest, ASeasonsCharmIsLikelyOnlyUntilItIsFound)
{
    constexpr int CHESTS = 200;
    const Table& epicChest = *SurpriseLootTableItems::CharmsPurpleRareLootTable();
    const SurpriseLootDescription* coffin = epicChest.GetLootFromKey("Purple_halloween2_5_coffin", false);
    Engine::Clock::SetUtcNow(Engine::DateTime(2027, 10, 20));
    const auto coffinsDrawn = [&] {
        int count = 0;
        for (int chest = 0; chest < CHESTS; ++chest) {
            // ChooseReward only draws and grants nothing, so 200 draws do not change the odds they
            // measure. Adding the comparison counts one for each coffin.
            count += epicChest.ChooseReward(false) == coffin;
        }
        return count;
    };
    EXPECT_GT(coffinsDrawn(), CHESTS / 2);
    coffin->GrantReward("Test");
    // Once the coffin is granted its share must fall from over 100 in 200 draws to under 50.
    EXPECT_LT(coffinsDrawn(), CHESTS / 4);
}

TEST_F(LootTest, TheVisibleLootLastsUntilOneOfItIsLockedAndIsAllThatCanBeWon)
{
    const Table::Loots visible = daily.GetPersistedVisibleLoot(true);
    ASSERT_EQ(std::set(visible.begin(), visible.end()).size(), 3u);
    // Saving and starting again shows that the three visible loots come from the save and are not
    // picked afresh.
    SaveLocally();
    Start();
    for (int draw = 0; draw < 30; ++draw) {
        EXPECT_THAT(visible, testing::Contains(daily.ChooseReward(true)));
    }

    // A season long past locks this loot, which forces the table to replace it in the visible set.
    visible[0]->DateRange = {true, false, "2001-01-01", "2001-01-02"};
    EXPECT_THAT(daily.GetPersistedVisibleLoot(true), testing::Not(testing::Contains(visible[0])));
}

TEST_F(LootTest, AQuitBetweenDrawAndGrantNeitherLosesNorDoublesThePrize)
{
    SetGold(0);
    chicken.SetPendingReward(*Loots::SL_Coins5());
    SaveLocally();
    Start();
    ASSERT_TRUE(chicken.HasPendingReward());
    EXPECT_EQ(Gold(), 0);

    const Testing::Heard<Events::LootAwarded> awards(App::EventManager());
    EXPECT_EQ(chicken.GrantPendingReward("SurpriseChicken"), Loots::SL_Coins5());
    // No SaveLocally comes between the grant and this restart, so the grant has to reach the save
    // without the test's help.
    Start();
    EXPECT_FALSE(chicken.HasPendingReward());
    EXPECT_EQ(Gold(), 5);
    // The listener was attached before the grant and is read after the restart, so a second award
    // on starting would show up here.
    ASSERT_EQ(awards.size(), 1u);
    EXPECT_EQ(awards[0].Location, "SurpriseChicken");
}

} // namespace
