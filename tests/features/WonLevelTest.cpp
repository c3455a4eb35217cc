/*
 * Plays one winning swap on a tiny board and checks what the win leaves behind for the map: stars,
 * a chest, luck and the state saved to disk. The fixture bends the game's rules so that chance
 * plays no part, and single tests then change one condition. A chest is at first only pending, and
 * becomes the player's existing chest when FinalizeSpawnedChest is called. Further results are
 * reported directly, without a second round of play.
 */
#include "support/LevelTest.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "content/levels/LevelDescription.h"
#include "content/maps/InventoryItems.h"
#include "content/meta/MetagameDescription.h"
#include "engine/io/Files.h"
#include "features/charms/StaticCharmList.h"
#include "features/charms/chests/CharmRewardChest.h"
#include "features/charms/chests/CharmRewardChestControlData.h"
#include "features/charms/chests/SpawnedTreasureChestTrackedData.h"
#include "features/charms/chests/TreasureChestInstance.h"
#include "features/constellations/ConstellationsPlayerProfile.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "support/PlayerTest.h"

namespace {

using namespace Tessarine;
using Engine::TimeSpan;

class WonLevelTest : public Testing::LevelTest {
protected:
    WonLevelTest()
    {
        SetRules({"CollectRed:2"}, {"Moves:2"});
        // A score of 3 is enough for three stars, and the drop rates of 1 below make a chest
        // certain for each number of stars.
        Level().ScoreBreaks = {1, 2, 3};
        BootToTitle();
        StepSeconds(5);
        Inventory().Unlock(Rules().treasureChestFeatureLock);
        Rules().dropPercentagesPerStar = {1, 1, 1};
    }

    static SpawnedTreasureChestTrackedData& Chest() { return SpawnedTreasureChestTrackedData::Instance(); }
    static CharmRewardChestControlData& Rules() { return *Metagame().Description().charmChestControlData; }

    /// Matches three reds, of which one is a halo gem.
    void Win()
    {
        Play(R"(
            r rC b y
            g b  r g
            y g  y b
        )");
        // Exchanging the r in c2 with the b in c1 makes the top row read r rC r y. That is three
        // reds where the level asks for 2.
        Swap("c2", "c1");
        ASSERT_TRUE(StepUntil([] { return Metagame().postLevelStateData().has_value(); }));
    }

    /// Reports one more result of the level in play.
    static void WinAgain() { App::GameState().NotifyGameScoreFinalizing(true, 100, 3); }
};

TEST_F(WonLevelTest, AWinAddsItsStarsDropsAChestAndYieldsItsHaloGems)
{
    Level().DisableIngredientDrops = false;
    Inventory().Unlock(dynamic_cast<IUnlockableItem*>(InventoryItems::RedHaloGem()));
    const Testing::Heard<Events::IngredientCreated> prepared(App::EventManager());
    Win();

    const ConstellationsController& sky = Meta::ConstellationsPlayerProfile::Local().constellationsController();
    EXPECT_EQ(sky.pendingStarCount(), 3);
    EXPECT_EQ(sky.HighlightAddedStarCount, 3);
    EXPECT_FALSE(prepared.empty());
    EXPECT_GE(Inventory().QuantityInInventory(InventoryItems::RedHaloGem()), 1);
    EXPECT_TRUE(Chest().IsSpawnPending());
    EXPECT_FALSE(Chest().DoesPlayerHaveExistingChest());

    WinAgain();
    // The first win already had all three stars, so the repetition adds nothing.
    EXPECT_EQ(sky.pendingStarCount(), 3);
}

TEST_F(WonLevelTest, TheNextAttemptStartsFromTheLuckThatTheWinHasLeft)
{
    Level().IsDDAEnabled = true;
    Level().LuckGain = 0.5f;
    Progress().SetLuckForLevel(Level().SceneFilename, 4);
    Win();
    // Win returns as soon as the level's results exist, so the test waits for the game to count as
    // won before it reads the luck: 4 at a gain of 0.5 becomes 2.
    ASSERT_TRUE(StepUntil([] { return App::GameState().GameWon(); }));
    EXPECT_EQ(Progress().GetLuckForLevel(Level().SceneFilename), 2);
}

TEST_F(WonLevelTest, TheMapHasTheStarsOfAReplayAndOfTheWinBeforeItYetToShow)
{
    // The first win gets one star, as the next break is out of reach. With the low breaks the
    // replay gets three, two of them new, and the map still owes both results: 1 + 2 = 3.
    Level().ScoreBreaks = {1, 1'000'000, 2'000'000};
    Win();
    Level().ScoreBreaks = {1, 2, 3};
    WinAgain();
    EXPECT_EQ(Metagame().postLevelStateData()->newStars, 3);
    EXPECT_EQ(Meta::ConstellationsPlayerProfile::Local().constellationsController().HighlightAddedStarCount, 3);
}

TEST_F(WonLevelTest, APlayerHoldsOneChestWhoseLockRunsFromItsArrivalOnTheMap)
{
    Win();
    Engine::Clock::Advance(TimeSpan::FromHours(3));
    // The three hours before this call must not count towards the lock, as the creation time is
    // that of the placing. With two hours left an offer costs 2 keys, and with none left it costs
    // 0.
    Chest().FinalizeSpawnedChest();
    const Engine::DateTime placed = Engine::Clock::UtcNow();
    const CharmRewardChestControlData::ChestOpenOffer offer(placed.AddHours(2), Rules().openCurrency);
    EXPECT_EQ(offer.Cost(), 2);

    Engine::Clock::Advance(TimeSpan::FromHours(3));
    WinAgain();
    EXPECT_EQ(offer.Cost(), 0);
    EXPECT_TRUE(Chest().DoesPlayerHaveExistingChest());
    EXPECT_EQ(Chest().GetCreationTimeForChest(), placed);

    Chest().ClaimChest();
    // Claiming makes room for a new chest, but a daily challenge drops none even at a drop rate of
    // 1. The normal level afterwards shows that the room was there.
    Level().levelType = LevelType::DailyChallenge;
    WinAgain();
    EXPECT_FALSE(Chest().IsSpawnPending());
    Level().levelType = LevelType::Normal;
    WinAgain();
    EXPECT_TRUE(Chest().IsSpawnPending());
}

TEST_F(WonLevelTest, AForcedChestHasAUsableRarityEvenAfterARollThatDroppedNothing)
{
    // No stars means no chest from the roll. The chest forced by the level must still get a valid
    // rarity, here 0.
    EXPECT_EQ(Rules().RollForChest(0), nullptr);
    Level().ForceChestDropOnFirstWin = true;
    Win();
    EXPECT_THAT(*Engine::Files::Read(Engine::Files::DataPath("SpawnedTreasureChestDatalocal.txt")),
                testing::HasSubstr(R"("spawnPending":true)"))
        << "a kill during the finale would lose it";
    EXPECT_EQ(Chest().GetTreasureChest().rarityIndex, 0);
    EXPECT_FALSE(Chest().GetTreasureChest().fueChest);
    EXPECT_EQ(Rules().GetChestFromKey("RetiredChest"), Rules().potentialChests.front());
}

TEST_F(WonLevelTest, ATutorialChestCarriesItsCharm)
{
    Level().ForceChestDropOnFirstWin = true;
    Level().forcedChestColor = Rules().GetChestFromKey("RedChest");
    Level().forcedChestContent = StaticCharmList::dessert_cookie();
    Win();
    const TreasureChestData chest = Chest().GetTreasureChest();
    EXPECT_EQ(chest.chestKey, "RedChest");
    // Content fixed by the level becomes the pending prize and marks the chest as the tutorial's,
    // which forcing the drop alone does not.
    EXPECT_EQ(chest.pendingReward, "dessert_cookie");
    EXPECT_TRUE(chest.fueChest);
}

TEST_F(WonLevelTest, TheRarityEntriesAreThresholds)
{
    Rules().rarityPercentages = {0.7f, 0.95f, 0.96f};
    std::array<int, 3> counts{};
    for (int roll = 0; roll < 2000; ++roll) {
        ++counts.at(static_cast<std::size_t>(Rules().RollForRarity()));
    }
    // As thresholds, the entries give 0.7 of 2000 rolls, or 1400, to the first rarity, and all
    // above 0.95, or 100, to the last. Read as the end of the last range, 0.96 would leave it only
    // 20, outside the tolerance.
    EXPECT_NEAR(counts[0], 1400, 80);
    EXPECT_NEAR(counts[2], 100, 40);
}

} // namespace
