/*
 * Takes a player's constellation record through the controller and checks what survives. Stars
 * wait as pending until AdvanceStars() moves them into the current ring, and a commit is what
 * keeps the new position. A second Start() within a test acts as a restart: it drops what was only
 * in memory and reads back what was saved, so a test that asks what was kept commits or saves
 * first. The merge and two-device tests deal with the same record when it meets another copy of
 * itself.
 */
#include "support/PlayerTest.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "content/items/TemporalItem.h"
#include "content/maps/Counters.h"
#include "content/meta/AchievementDescription.h"
#include "features/constellations/ConstellationData.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/constellations/Constellations.h"
#include "features/constellations/ConstellationsPlayerProfile.h"
#include "features/crafting/Recipes.h"
#include "features/rewards/loot/SurpriseLootItems.h"
#include "features/rewards/loot/SurpriseLootTableItems.h"
#include "profile/achievements/AchievementTracker.h"
#include "profile/save/GamePersistableManager.h"

namespace {

using namespace Tessarine;
using Meta::ConstellationData;

// Leaves AreConstellationsComplete at its default and checks nothing, so tests can also build
// positions outside the content, such as At(-3, -1, -8, 7).
ConstellationData At(int constellation, int sub, int stars, int pending)
{
    ConstellationData record;
    record.CurrentConstellationIndex = constellation;
    record.CurrentSubConstellationIndex = sub;
    record.CurrentStarCount = stars;
    record.PendingStars = pending;
    return record;
}

class ConstellationsTest : public Testing::PlayerTest {
protected:
    ConstellationsTest() { Start(); }

    // Looked up at each call, as Record() is, so a test can go on after a Start() without holding
    // a reference from before it.
    static ConstellationsController& Sky()
    {
        return Meta::ConstellationsPlayerProfile::Local().constellationsController();
    }
    static ConstellationData& Record()
    {
        return *Persistence::GamePersistableManager::GetPersistable<ConstellationData>();
    }
    static const ConstellationDescription& Constellation(std::size_t position)
    {
        return *Constellations::All()->Items().at(position);
    }

    void RestartFrom(const ConstellationData& record)
    {
        // This changes the live record only. Without SaveLocally() the restart would find the
        // older progress.
        Record() = record;
        SaveLocally();
        Start();
    }
};

TEST_F(ConstellationsTest, StarsFillOneRingAtATimeAndOnlyACommitKeepsThem)
{
    const int ring = Constellation(0).GetSubConstellationStarCount(0);
    // The first ring is still empty, and a ring that is not full must not be left.
    EXPECT_THROW(Sky().state().AdvanceSubConstellation(), std::logic_error);
    Sky().AddPendingStars(ring + 2, true);
    Sky().Commit();
    Sky().AdvanceStars();
    // The first call fills the ring and leaves 2 stars pending. The second finds no room and must
    // not spill them into the next ring.
    Sky().AdvanceStars();
    EXPECT_EQ(Sky().pendingStarCount(), 2);

    Start();
    // The two advances were not committed, so the whole ring + 2 is pending again.
    EXPECT_EQ(Sky().pendingStarCount(), ring + 2);
    Sky().AdvanceStars();
    Sky().state().AdvanceSubConstellation();
    Sky().AdvanceStars();
    Sky().Commit();

    Start();
    EXPECT_EQ(Sky().pendingStarCount(), 0);
    EXPECT_EQ(Sky().currentSubConstellationIndex(), 1);
    EXPECT_EQ(Sky().state().GetCurrentConstellationState().GetCurrentSubConstellationState().starCount(), 2);
    EXPECT_FALSE(Sky().IsConstellationComplete(Constellation(0)));
}

TEST_F(ConstellationsTest, TheWholeSkyCanBeFilledAndLeavesTheFeaturesToTheLevels)
{
    // Has to cover the stars of the whole content, because the loop below ends only when the sky
    // is complete. A pass fills at most one ring, and AdvancePayAndCommit() pays for it and moves
    // on to the next. Stars left over stay pending and still count, which is why the total is 1000
    // at the end.
    Sky().AddPendingStars(1000, false);
    while (!Sky().areConstellationsComplete()) {
        Sky().AdvanceStars();
        Sky().AdvancePayAndCommit();
    }
    const int coins = Gold();
    Sky().AdvancePayAndCommit();
    Start();

    EXPECT_EQ(Gold(), coins) << "nothing is paid twice";
    EXPECT_TRUE(Sky().areConstellationsComplete());
    EXPECT_TRUE(Sky().IsConstellationComplete(*Constellations::WhiteHaloGem()));
    EXPECT_EQ(ConstellationData::GetTotalStars(Record()), 1000);
    EXPECT_TRUE(Inventory().IsUnlocked(Recipes::PhoenixPrism()));
    for (const UnlockableInventoryItem* feature : ConstellationUnlockables::All()->Items()) {
        EXPECT_FALSE(Inventory().IsUnlocked(feature)) << feature->Key();
    }
}

TEST_F(ConstellationsTest, AKillAmongTheItemsOfAPackLeavesNeitherThemNorTheCommit)
{
    // Two stars stand in the third ring and one is pending, which completes the ring and sets off
    // its rewards.
    RestartFrom(At(0, 2, 2, 1));
    const int coins = Gold();
    const auto dieWhilePaying = [&] {
        Inventory().OnInventoryChanged.Add(&Sky(), [&](const IInventoryItem* item, int) {
            if (item->Key() == "Scrambler") {
                // Ends the process without destructors or exit handlers, so nothing can be saved
                // on the way out.
                std::_Exit(EXIT_SUCCESS);
            }
        });
        Sky().AdvanceStars();
        Sky().AdvancePayAndCommit();
    };
    // The lambda runs in a child process that must end at the Scrambler; if that item is not
    // granted, the lambda returns and the assertion fails. The memory of this process stays as it
    // was, so it takes the Start() below to bring in anything the child may have saved.
    ASSERT_EXIT(dieWhilePaying(), testing::ExitedWithCode(EXIT_SUCCESS), "");

    Start();
    EXPECT_EQ(Gold(), coins);
    EXPECT_FALSE(Inventory().IsUnlocked(Recipes::BlazingSteed()));
    EXPECT_EQ(Sky().pendingStarCount(), 1);
}

TEST_F(ConstellationsTest, TheSilverEggPaysThePrizeThatItShowedEvenIfThatIsLockedByNow)
{
    const SurpriseLootTableDescription& egg = *SurpriseLootTableItems::SubconstellationLootTable();
    const SurpriseLootDescription& shown = *SurpriseLootItems::SL_InfiniteLives();
    egg.SetPendingReward(shown);
    // This direct grant is what locks the loot for the egg. The 120 minutes expected below are
    // this grant and the egg's added up.
    shown.GrantReward("Test");
    ASSERT_TRUE(egg.IsRewardLocked(&shown));
    ConstellationsController::GrantSilverEggReward({.ItemCounts = {}, .IncludesSilverEgg = true});
    // Ring 99 and constellation 99 do not exist, and both calls have to return without an
    // exception.
    ConstellationsController::GrantSubConstellationReward(0, 99);
    ConstellationsController::GrantSubConstellationReward(99, 0);
    EXPECT_NEAR(Profile().GetTemporals().TimeRemaining(shown.TemporalItem).TotalMinutes(), 120, 0.1);
    EXPECT_FALSE(egg.HasPendingReward());
}

TEST_F(ConstellationsTest, ReopeningStartsTheNextConstellationEmptyAlsoAfterAnotherRestart)
{
    const int lastRing = Constellation(4).SubConstellationsCount() - 1;
    // The record of a player who finished the fifth constellation while it was the last one: its
    // last ring is full and 3 stars are pending. As a sixth exists, the start has to clear the
    // flag and move on to At(5, 0, 0, 3).
    ConstellationData finished = At(4, lastRing, Constellation(4).GetSubConstellationStarCount(lastRing), 3);
    finished.AreConstellationsComplete = true;
    RestartFrom(finished);
    SaveLocally();
    Start();

    EXPECT_FALSE(Sky().areConstellationsComplete());
    EXPECT_EQ(ConstellationData::CompareCommitedProgress(Record(), At(5, 0, 0, 3)), 0);
    EXPECT_EQ(Sky().state().GetCurrentConstellationState().GetSubConstellationState(0).starCount(), 0);
    // No step of this test raises the counter, so the start has to derive it from the position: 5
    // for the constellations 0 to 4. The later restart must not count them again.
    EXPECT_EQ(Profile().GetCounters().GetProfileValue(Counters::ConstellationsCompleted()), 5);
}

class GoldenCharmTest : public ConstellationsTest {
protected:
    static const IAchievement& Astronomer()
    {
        return Engine::Resources::Get<AchievementDescription>("AchievementAstronomer");
    }

    void Open(const std::string& device)
    {
        Start(device);
        Meta::AchievementTracker::Create();
    }

    /// What the phone announces when it hears of the other device's progress while it lies open.
    std::size_t CharmsAnnouncedOnPhone()
    {
        // Opened offline, the phone cannot learn of the tablet's progress before the listener
        // exists. Two syncs follow, so an announcement repeated by the second would raise the
        // count to 2.
        phone.Network().SetOnline(false);
        Open("phone");
        const Testing::Heard<Events::AchievementTierCompleted> charms(App::EventManager());
        phone.Network().SetOnline(true);
        Sync();
        Sync();
        return charms.size();
    }
};

TEST_F(GoldenCharmTest, IsGivenOnceThoughAnotherDeviceHearsOfTheConstellationFirst)
{
    Open("tablet");
    Record() = At(2, 0, 0, 0);
    // Here the position, the counter and the claimed tier are all in place before the sync, which
    // leaves the phone nothing to announce.
    Profile().GetCounters().Increment(Counters::ConstellationsCompleted(), 2);
    EXPECT_TRUE(Meta::AchievementTracker::Instance()->GetAndClaimNextTierForAchievement(Astronomer(), true));
    Sync();
    EXPECT_EQ(CharmsAnnouncedOnPhone(), 0u);
}

TEST_F(GoldenCharmTest, IsGivenWithoutARestartIfTheOtherDeviceHasNotCounted)
{
    Open("tablet");
    // Only the position is set. The phone has to work out the two finished constellations from it
    // and give the charm itself.
    Record() = At(2, 0, 0, 0);
    Sync();
    EXPECT_EQ(CharmsAnnouncedOnPhone(), 1u);
}

TEST_F(ConstellationsTest, APositionOutsideTheContentKeepsItsPendingStars)
{
    // One position lies before the first constellation, one past the last ring and one past the
    // last constellation. The 7 + 1 pending stars must survive in all three, and the index may be
    // raised, as from -3, but not lowered.
    for (const ConstellationData& odd : {At(-3, -1, -8, 7), At(2, 50, 1, 7), At(40, 2, 1, 7)}) {
        RestartFrom(odd);
        Sky().AddPendingStars(1, false);
        Sky().Commit();
        EXPECT_EQ(Record().PendingStars, 8);
        EXPECT_GE(Record().CurrentConstellationIndex, odd.CurrentConstellationIndex);
        EXPECT_GE(ConstellationData::ConstellationPlayerDataResolve({}, Record(), At(0, 0, 0, 0)).PendingStars, 8);
    }
}

TEST_F(ConstellationsTest, AMergeKeepsTheFurtherPositionAndTheLargerTotal)
{
    ConstellationData behind = At(0, 0, 1, 60);
    behind.AreConstellationsComplete = true;
    const ConstellationData ahead = At(1, 1, 2, 0);

    // Merged in both orders, as the result must not depend on which copy comes first. The copy
    // behind has 1 + 60 = 61 stars in total; the one ahead has the first constellation, one more
    // ring and 2 stars. The merged record takes the position ahead and keeps the rest of the 61 as
    // pending.
    for (const auto& merged : {ConstellationData::ConstellationPlayerDataResolve({}, ahead, behind),
                               ConstellationData::ConstellationPlayerDataResolve({}, behind, ahead)}) {
        EXPECT_EQ(ConstellationData::CompareCommitedProgress(merged, ahead), 0);
        EXPECT_EQ(merged.PendingStars, 61 - Constellation(0).ConstellationStarCount() -
                                           Constellation(1).GetSubConstellationStarCount(0) - 2);
        EXPECT_TRUE(merged.AreConstellationsComplete);
    }
}

TEST_F(ConstellationsTest, LevelOverridesAreSavedAndReset)
{
    Meta::ConstellationsPlayerProfile::Local().levelOverrideController().OverrideCampaignLevel(7, "L");
    SaveLocally();
    Start();
    const auto& overrides = Meta::ConstellationsPlayerProfile::Local().levelOverrideController();
    EXPECT_EQ(overrides.LevelOverrideKey(7), "L");
    EXPECT_EQ(overrides.LevelOverride("L"), 7);
    Profile().Reset();
    // Read through the reference taken before Reset(), so the reset has to empty this controller
    // in place. The -1 says that the key overrides no level.
    EXPECT_EQ(overrides.LevelOverride("L"), -1);
}

} // namespace
