/*
 * Tests content whose answers depend on the player's profile or the metagame, which is why each
 * test boots the game first. Achievements read a running counter, and payouts are looked up in the
 * level before the metagame.
 */
#include "content/levels/LevelDescription.h"
#include "content/maps/Counters.h"
#include "content/meta/AchievementDescription.h"
#include "content/meta/MetagameDescription.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "support/GameTest.h"

using namespace Tessarine;

namespace {

using PlayerContentTest = Testing::GameTest;

TEST_F(PlayerContentTest, AnAchievementFollowsItsStatisticThroughTheTiers)
{
    BootToTitle();
    Engine::Resources::AddText("test.assets.json", R"({"Pen Pal": {
        "type": "AchievementDescription", "_StatToTrack": "MessagesSentProfileAbsolute",
        "_TiersAndRewards": [{"amountRequired": 10}, {"amountRequired": 50}]
    }})");
    const auto& achievement = Engine::Resources::Get<AchievementDescription>("Pen Pal");
    auto& counters = Profile().GetCounters();

    // Tiers count from zero: 49 passes the 10 of tier 0 and leaves tier 1 current. Progress is
    // capped at the requirement, and a tier past the last gives empty text.
    counters.Increment(Counters::MessagesSent(), 49);
    EXPECT_EQ(achievement.GetCurrentTier(), 1);
    EXPECT_EQ(achievement.GetProgressDescriptionForTier(0), "10/10");
    EXPECT_EQ(achievement.GetProgressDescriptionForTier(1), "49/50");
    EXPECT_EQ(achievement.GetProgressDescriptionForTier(2), "");
    EXPECT_FALSE(achievement.AreAllTiersComplete());

    counters.Increment(Counters::MessagesSent());
    EXPECT_TRUE(achievement.AreAllTiersComplete());
}

TEST_F(PlayerContentTest, APayoutComesFromTheLevelAndThenFromTheMetagame)
{
    BootToTitle();
    Metagame().Description().TotalCoinPayoutByStar = {5, 10, 20};
    LevelDescription level;
    level.OverrideCoinPayouts = {1, 2};
    // Stars are looked up one place lower. Two stars take the level's second entry, 2; three find
    // none there and take the metagame's third, 20; four stay at that last entry.
    for (const auto& [stars, coins] : {std::pair{0, 0}, {2, 2}, {3, 20}, {4, 20}}) {
        EXPECT_EQ(level.GetTotalCoinPayout(stars), coins) << stars;
    }
}

} // namespace
