/*
 * Covers the player's profile: stock, offers, statistics, timed items, charms, crafts, daily
 * challenges and special events. Each test starts from a profile begun by the fixture, changes it
 * through its public interfaces and reads it back, often after another Start to prove that the
 * change was saved. Where announcements matter, a listener is set up before the action, because it
 * counts only what is sent during its lifetime.
 */
#include "support/PlayerTest.h"

#include "app/App.h"
#include "app/IHeartbeatProvider.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "content/levels/CampaignList.h"
#include "content/levels/LevelDescription.h"
#include "content/maps/Counters.h"
#include "content/maps/Stats.h"
#include "content/maps/TemporalItems.h"
#include "content/maps/UpgradeItems.h"
#include "engine/time/Clock.h"
#include "profile/save/GamePersistableManager.h"

namespace {

using namespace Tessarine;
using Engine::TimeSpan;
using testing::ElementsAre;

class ProfileTest : public Testing::PlayerTest {
protected:
    ProfileTest() { Start(); }
};

TEST_F(ProfileTest, QuantitiesStayWithinTheirBounds)
{
    const InventoryItem* life = InventoryItems::Life();
    std::string outcomes;
    const auto spend = [&](int count) {
        Inventory().SpendInventory(
            life, count, [&] { outcomes += "paid "; }, [&] { outcomes += "refused "; });
    };
    // Of five lives two are paid for. Spending 4 of the remaining 3 is refused as a whole and
    // takes nothing, so adding 5 then has room for just 2.
    spend(2);
    spend(4);
    EXPECT_EQ(outcomes, "paid refused ");
    EXPECT_EQ(Inventory().AddInventory(life, 5), 2);
    EXPECT_FALSE(Inventory().CanAddInventory(life));

    // Whatever gold is already there, the sum must stop at the largest int and not wrap round to a
    // negative amount.
    AddGold(std::numeric_limits<int>::max());
    EXPECT_EQ(Gold(), std::numeric_limits<int>::max());
}

TEST_F(ProfileTest, AnUpgradeCanBeAddedLikeAnyItem)
{
    EXPECT_EQ(Inventory().AddInventory(UpgradeItems::HeartUpgrade(), 1), 1);
    EXPECT_EQ(Inventory().QuantityInInventory(UpgradeItems::HeartUpgrade()), 1);
}

TEST_F(ProfileTest, ANegativeMaximumIsNone)
{
    // The asset has to be registered before it can be looked up by name. A maximum of -1 sets no
    // limit, so all 70 pieces are kept.
    Engine::Resources::AddText("Odd.assets.json", R"({"Odd": {"type": "InventoryItem", "_MaximumAllowed": -1}})");
    const InventoryItem& item = Engine::Resources::Get<InventoryItem>("Odd");
    Inventory().AddInventory(&item, 70);
    EXPECT_EQ(Inventory().QuantityInInventory(&item), 70);
}

TEST_F(ProfileTest, ALockedItemCountsAsNoneAndLockingIsSaved)
{
    const auto* gem = dynamic_cast<const UnlockableInventoryItem*>(InventoryItems::RedHaloGem());
    const Testing::Heard<Events::InventoryUnlock> unlocks(App::EventManager());
    // The three gems are stored although the item is locked. They merely count as none until the
    // unlock reveals them, and the second unlock announces nothing.
    Inventory().AddInventory(gem, 3);
    EXPECT_EQ(Inventory().QuantityInInventory(gem), 0);
    Inventory().Unlock(gem);
    Inventory().Unlock(gem);
    EXPECT_EQ(Inventory().QuantityInInventory(gem), 3);
    EXPECT_EQ(unlocks.size(), 1u);

    SaveLocally();
    // Locking comes after the explicit save, so only the game's own saving during the steps that
    // follow can carry it into the next run.
    Inventory().Lock(gem);
    StepSeconds(5.1);
    Start();
    EXPECT_FALSE(Inventory().IsUnlocked(gem));
}

TEST_F(ProfileTest, AnOfferGrantsStockUpgradesAndTime)
{
    Testing::Gift gift;
    // 99 upgrades are cut to the allowed maximum, and for a timed item the quantity multiplies its
    // default duration, here by 3.
    gift.items = {{Currencies::Gold(), 5}, {UpgradeItems::HeartUpgrade(), 99}, {TemporalItems::ScoreBonus(), 3}};
    SetGold(0);
    Profile().GrantOfferItems(&gift);

    // No explicit save comes first, so the grant has to store itself.
    Start();
    EXPECT_EQ(Gold(), 5);
    EXPECT_EQ(Inventory().QuantityInInventory(UpgradeItems::HeartUpgrade()),
              UpgradeItems::HeartUpgrade()->MaximumAllowed());
    EXPECT_NEAR(Profile().GetTemporals().TimeRemaining(TemporalItems::ScoreBonus()).TotalMinutes(),
                3 * TemporalItems::ScoreBonus()->DefaultDurationInMinutes, 0.1);
}

TEST_F(ProfileTest, StatisticsFollowTheirCountersAcrossLevels)
{
    Meta::IPlayerCounters& counters = Profile().GetCounters();
    for (const int count : {12, 7}) {
        // Entering a level starts the session's counters over, while the profile's keep running.
        App::GameState().TriggerOnGameplayEnter(Metagame().DescriptionFromIndex(1));
        counters.Increment(Counters::ActiveBoostsUsed(), count);
        counters.Increment(Counters::CatGemsCollected(), count);
    }
    counters.Pause();
    // Increments made during a pause are dropped, not postponed.
    counters.Increment(Counters::CatGemsCollected(), 100);
    counters.Resume();
    counters.Decrement(Counters::CatGemsCollected());

    const Meta::IPlayerStats& stats = Profile().GetStats();
    // The maximum keeps the better session, 12. The session's gems are 7 - 1 = 6, the profile's 12
    // + 7 - 1 = 18. A counter that was never touched has no value at all, which differs from 0.
    EXPECT_EQ(stats.Value(Stats::ActiveBoostsUsedGameSessionMax()), 12);
    EXPECT_EQ(stats.Value(Stats::CatGemsCollectedGameSessionAbsolute()), 6);
    EXPECT_EQ(stats.Value(Stats::CatGemsCollectedProfileAbsolute()), 18);
    EXPECT_EQ(counters.GetProfileValue(Counters::CloudMoves()), std::nullopt);

    // The references taken above are used again afterwards, so a reset has to clear these objects
    // in place and not replace them.
    Profile().Reset();
    EXPECT_EQ(stats.Value(Stats::ActiveBoostsUsedGameSessionMax()), 0);
    EXPECT_EQ(counters.GetAppSessionValue(Counters::CatGemsCollected()), 0);
}

TEST_F(ProfileTest, TimedItemsAnnounceTheirStartAndEndOnce)
{
    Engine::Clock::SetUtcNow(StartTime());
    const Testing::Heard<Events::TemporalItemActivated> started(App::EventManager());
    const Testing::Heard<Events::TemporalItemExpired> expired(App::EventManager());
    Meta::IPlayerTemporals& temporals = Profile().GetTemporals();
    const TemporalItem* bonus = TemporalItems::ScoreBonus();
    const auto minutes = TimeSpan::FromMinutes;

    // An upper limit on the end only shortens time that is running, so it does not activate the
    // item.
    temporals.SetLatestExpiration(bonus, minutes(60));
    EXPECT_FALSE(temporals.IsActive(bonus));
    temporals.ExtendBy(bonus, minutes(10));
    temporals.ExtendBy(bonus, minutes(30));
    // A lower limit leaves a longer time alone: 10 + 30 = 40 minutes remain. The upper limit after
    // it cuts them to 20.
    temporals.SetEarliestExpiration(bonus, minutes(20));
    EXPECT_EQ(temporals.TimeRemaining(bonus), minutes(40));
    temporals.SetLatestExpiration(bonus, minutes(20));

    // The end is noticed on a heartbeat: not at 10 minutes, once at 20, and not again at 30.
    for (int beat = 0; beat < 3; ++beat) {
        Engine::Clock::Advance(minutes(10));
        App::Heartbeat().OnHeartbeatPerSecond();
        EXPECT_EQ(expired.size(), beat == 0 ? 0u : 1u);
    }
    EXPECT_EQ(started.size(), 1u);
}

TEST_F(ProfileTest, RecentCharmsAreUniqueNewestFirstAndAtMostTwelve)
{
    Profile().AddRecentlyUsedCharms({"b", "c"});
    // Blank names are dropped, a repeated name counts once, and b moves ahead of c because it was
    // used again.
    Profile().AddRecentlyUsedCharms({"a", " ", "b", "a"});
    EXPECT_THAT(Profile().GetRecentlyUsedCharms(), ElementsAre("a", "b", "c"));
    // Ten new names and three old ones make 13, so the oldest, c, falls out and b is last.
    Profile().AddRecentlyUsedCharms({"0", "1", "2", "3", "4", "5", "6", "7", "8", "9"});
    EXPECT_EQ(Profile().GetRecentlyUsedCharms().back(), "b");
}

TEST_F(ProfileTest, EveryChangeOfACraftIsSavedAtOnce)
{
    // Without the network, what the next run finds can come only from this device.
    phone.Network().SetOnline(false);
    Profile().BeginCraft(2, StartTime(), "Hammer", TimeSpan::FromHours(1));
    Profile().CompleteCraft(2);
    // Completing a craft that was never begun must not create an entry.
    Profile().CompleteCraft(3);
    Start();
    EXPECT_THAT(Profile().GetActiveCrafts().Keys(), ElementsAre("2"));
    EXPECT_TRUE(Profile().GetActiveCrafts().at("2").Complete);
    Profile().EndCraft(2);
    Start();
    EXPECT_TRUE(Profile().GetActiveCrafts().empty());
}

TEST_F(ProfileTest, OnlyTheLatestDailyChallengeKeepsItsResults)
{
    Progress().OnLoseLevel("A", 0, LevelType::DailyChallenge);
    // The result for another challenge discards that of A. The second win on B lowers no high
    // score and adds a repeat, but no further step towards the grand prize.
    Progress().OnWonLevel("B", 0, 100, 1, LevelType::DailyChallenge);
    Progress().OnWonLevel("B", 0, 50, 1, LevelType::DailyChallenge);
    EXPECT_EQ(Progress().GetLevelScoreData("A"), nullptr);
    EXPECT_EQ(Progress().GetHighScoreForLevel("B"), 100);
    EXPECT_EQ(Progress().GetRepeatsAfterWonForLevel("B"), 1);
    EXPECT_EQ(Progress().GetDailyChallengeGrandPrizeProgress(), 1);
    EXPECT_EQ(Progress().GetHighestLevelCompleted(), -1);

    Progress().SetLastDailyChallengePlayDate();
    Progress().SetLastDailyChallengePlayDate();
    EXPECT_EQ(Progress().data().CurrentDailyChallengeAttempts, 2);
    // Attempts are counted per challenge date, so a month later the count starts again at 1.
    Engine::Clock::SetUtcNow(Engine::Clock::UtcNow().AddMonths(1));
    Progress().SetLastDailyChallengePlayDate();
    EXPECT_EQ(Progress().data().CurrentDailyChallengeAttempts, 1);
}

TEST_F(ProfileTest, AnEventThatStartsOverIsForfeitedOnEntryAndRegainedByTheWin)
{
    CampaignList event;
    event.SpecialEventName = "Climb";
    event.ResetProgressionOnLoss = true;
    LevelDescription level;
    level.SceneFilename = "Climb_3";
    level.levelType = LevelType::SpecialEvent;
    App::EventManager().SendEvent(Events::ActiveCampaignChanged{&event});

    Profile().WinLevel(event, level, 1, 100);
    // Entry alone wipes the progress made by the first win, before any result is known. The next
    // win sets it to its own index, 2, and quitting wipes it again.
    App::GameState().TriggerOnGameplayEnter(&level);
    EXPECT_EQ(Metagame().GetHighestLevelCompleted(&event), -1);
    Profile().WinLevel(event, level, 2, 100);
    EXPECT_EQ(Metagame().GetHighestLevelCompleted(&event), 2);
    Profile().QuitLevel(event, level, 3);
    EXPECT_EQ(Metagame().GetHighestLevelCompleted(&event), -1);
}

} // namespace
