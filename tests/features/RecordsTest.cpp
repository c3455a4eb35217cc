/*
 * Checks how saved records merge when two devices, or a device and the cloud, have gone different
 * ways. Some tests play whole sessions, switching between a phone and a tablet by starting under
 * another name and cutting the network or the server to create a conflict. Others call a record's
 * OnResolve directly with three versions: the last one both sides shared, this device's and the
 * server's. Each record has its own rule, and many cases turn on dates that a wrong clock or an
 * older game has spoiled.
 */
#include "support/PlayerTest.h"

#include "app/App.h"
#include "app/IHeartbeatProvider.h"
#include "content/maps/TemporalItems.h"
#include "engine/time/Clock.h"
#include "features/charms/chests/SpawnedTreasureChestData.h"
#include "features/charms/chests/SpawnedTreasureChestTrackedData.h"
#include "features/constellations/ConstellationData.h"
#include "features/constellations/ConstellationsPlayerProfile.h"
#include "features/rewards/chicken/SurpriseChickenManager.h"
#include "features/rewards/daily/DailyRecords.h"
#include "features/rewards/loot/SurpriseLootTablesData.h"
#include "profile/LevelProgress.h"
#include "profile/save/GamePersistableManager.h"
#include "social/SocialData.h"

namespace {

using namespace Tessarine;
using Engine::DateTime;
using Persistence::GamePersistableManager;

class RecordsTest : public Testing::PlayerTest {
protected:
    template <class Record>
    static Record& Edit()
    {
        Record& record = *GamePersistableManager::GetPersistable<Record>();
        // The record is marked as changed before the caller writes through the reference, so the
        // write has to follow at once. The checks also read through Edit and mark it in the same
        // way.
        record.OnDataChanged();
        return record;
    }

    static void PlayOn(int day, int pendingStars, int timesFed, const std::string& prize)
    {
        // The day drives most values, so a merged record tells by its numbers which session it
        // came from.
        const DateTime date(2026, 6, day);
        Edit<Meta::ConstellationData>().PendingStars = pendingStars;
        Edit<SurpriseChickenData>().numTimesFed = timesFed;
        Edit<SurpriseLootTablesData>().tablesData["Table"].PendingRewardKey = prize;
        Edit<DailyChallengeData>().SetActiveDay(date);
        Edit<QuestionOfTheDayData>().SetLastAnswerDay(date);
        Edit<QuestionOfTheDayData>().currentStampCount = day;
        Edit<SocialData>().DaysSinceInstall = day;
        Edit<SpawnedTreasureChestData>().treasureChestInfo.chestKey = prize;
        // The extra tick shows whether the creation time passes through saving and merging without
        // being rounded.
        Edit<SpawnedTreasureChestData>().treasureChestInfo.SetCreationTime(date.AddTicks(1));
    }

    /// The cloud answers only after the game has looked whether a treat is due.
    void VisitChicken(const char* device)
    {
        // Offline, the game starts and initialises the chicken from what the device itself knows,
        // and only Sync brings in the other device's feed.
        phone.Network().SetOnline(false);
        Start(device);
        chicken.Initialize();
        phone.Network().SetOnline(true);
        Sync();
    }

    SurpriseChickenManager& chicken = SurpriseChickenManager::Instance();
};

TEST_F(RecordsTest, InACloudConflictEachRecordMergesByItsOwnRule)
{
    // The phone starts first, before the tablet has played, and then falls behind.
    Start("phone");
    Start("tablet");
    PlayOn(5, 9, 7, "tablet");
    Sync();

    // The server has to fail before the phone starts, or the phone would fetch the tablet's
    // progress and there would be no conflict.
    server.Fail(CLOUD, 503);
    Start("phone");
    PlayOn(4, 2, 3, "phone");
    SaveLocally();
    server.Heal();
    Start("phone");
    Sync();

    // The tablet played on the 5th with 9 stars and 7 feeds, the phone on the 4th with 2 and 3.
    // The higher star count, the fewer feeds, the phone's own pending prize and the later day's
    // dates, stamps and chest come out.
    EXPECT_EQ(Meta::ConstellationsPlayerProfile::Local().constellationsController().pendingStarCount(), 9);
    EXPECT_EQ(Edit<SurpriseChickenData>().numTimesFed, 3);
    EXPECT_EQ(Edit<SurpriseLootTablesData>().tablesData["Table"].PendingRewardKey, "phone");
    EXPECT_EQ(Edit<DailyChallengeData>().GetActiveDay().Day(), 5);
    EXPECT_EQ(Edit<QuestionOfTheDayData>().currentStampCount, 5);
    EXPECT_EQ(Edit<SocialData>().DaysSinceInstall, 5);
    EXPECT_EQ(SpawnedTreasureChestTrackedData::Instance().GetTreasureChest().chestKey, "tablet");
    EXPECT_EQ(SpawnedTreasureChestTrackedData::Instance().GetCreationTimeForChest(), DateTime(2026, 6, 5).AddTicks(1));
}

TEST_F(RecordsTest, AFreeTreatThatOneDeviceHasUsedIsGoneOnTheOther)
{
    for (int day = 1; day <= 3; ++day) {
        VisitChicken("phone");
        EXPECT_TRUE(chicken.HasFreeTreats()) << day;
        chicken.UseFreeTreat();
        Sync();
        // The tablet learns of the feed through the cloud, and then the phone is visited again to
        // show that the tablet's visit has not handed the treat back.
        for (const char* device : {"tablet", "phone"}) {
            VisitChicken(device);
            EXPECT_FALSE(chicken.HasFreeTreats()) << device << " on day " << day;
        }
        Engine::Clock::Advance(Engine::TimeSpan::FromDays(1));
    }
}

TEST_F(RecordsTest, ADeviceThatKnewNothingOfAFeedPutsTheNextFreeTreatOffNoFurther)
{
    VisitChicken("phone");
    chicken.UseFreeTreat();
    Sync();
    const Engine::TimeSpan wait = chicken.GetTimeToNextFreeTreat();
    // One hour before the treat is due the tablet starts for the first time. If it began a period
    // of its own, the wait would be far longer than the hour checked below.
    Engine::Clock::Advance(wait - Engine::TimeSpan::FromHours(1));
    VisitChicken("tablet");
    // The heartbeat gives the manager the chance to act on the synced record before it is asked.
    App::Heartbeat().OnHeartbeatPerSecond();
    EXPECT_FALSE(chicken.HasFreeTreats());
    EXPECT_LE(chicken.GetTimeToNextFreeTreat().TotalHours(), 1);
}

/// What a game leaves of the record that does not know isLastFeedKnown.
SurpriseChickenData SavedByOlderGame(SurpriseChickenData data)
{
    // The record comes in by value, so the caller's own copy keeps its flag.
    data.isLastFeedKnown = false;
    return data;
}

TEST_F(RecordsTest, AfterAFreeFeedInAnOlderGameTheNextTreatIsAPeriodAway)
{
    VisitChicken("phone");
    chicken.UseFreeTreat();
    Sync();
    // The feed this record knows is now two days old. With the flag cleared that date must not
    // make a treat due at once; the 20 hours set below count instead, and 19 leaves room for time
    // passing.
    Engine::Clock::Advance(Engine::TimeSpan::FromDays(2));
    Edit<SurpriseChickenData>() = SavedByOlderGame(Edit<SurpriseChickenData>());
    Profile().GetTemporals().SetEarliestExpiration(TemporalItems::FreeChickenTreat(), Engine::TimeSpan::FromHours(20));
    App::Heartbeat().OnHeartbeatPerSecond();
    EXPECT_FALSE(chicken.HasFreeTreats());
    EXPECT_GT(chicken.GetTimeToNextFreeTreat().TotalHours(), 19);
}

TEST_F(RecordsTest, TheOnlyRealChangeToTheChickensTreatsHolds)
{
    SurpriseChickenData last;
    last.numFreeTreats = 1;
    last.numTimesFed = 3;
    // The device's side is blank while the server still equals the last shared version, so the
    // blank must not pass for a used treat.
    EXPECT_EQ(SurpriseChickenData::OnResolve(last, {}, last).numFreeTreats, 1) << "the device's file was lost";

    last.NoteFreeFeed(Engine::Clock::UtcNow().AddDays(-1));
    SurpriseChickenData fed = last;
    fed.numFreeTreats = 0;
    // Here only the server's side has used the treat, and in the next line only the device's. The
    // flag an older game drops from either side must not hide that change or count as one itself.
    EXPECT_EQ(SurpriseChickenData::OnResolve(last, last, SavedByOlderGame(fed)).numFreeTreats, 0);
    EXPECT_EQ(SurpriseChickenData::OnResolve(last, fed, SavedByOlderGame(last)).numFreeTreats, 0);

    last.NoteFreeFeed(Engine::Clock::UtcNow().AddDays(1));
    // Both sides now carry the same date a day ahead, so the date cannot choose between them and
    // the used treat has to decide.
    fed.mostRecentDay = last.mostRecentDay;
    EXPECT_EQ(SurpriseChickenData::OnResolve(last, last, fed).numFreeTreats, 0) << "one date, though it lies ahead";
}

TEST_F(RecordsTest, AFullCardThatOneDeviceHasCollectedIsEmptyOnTheOther)
{
    Start("phone");
    Edit<QuestionOfTheDayData>().SetLastAnswerDay(Engine::Clock::LocalNow().Date());
    Edit<QuestionOfTheDayData>().currentStampCount = 5;
    Progress().SetLastDailyChallengePlayDate();
    Progress().AddDailyChallengeProgress();
    Sync();
    Start("tablet");
    // The tablet now holds the full card as well, so it has an outdated copy when the phone
    // collects.
    EXPECT_EQ(Progress().GetDailyChallengeGrandPrizeProgress(), 1);

    phone.Network().SetOnline(false);
    Start("phone");
    Edit<QuestionOfTheDayData>().currentStampCount = 0;
    Progress().ResetDailyChallengeProgress();
    SaveLocally();
    phone.Network().SetOnline(true);
    // The tablet syncs first with its full card, then the phone brings the emptied one, and the
    // last visit shows what the tablet makes of it.
    for (const char* device : {"tablet", "phone", "tablet"}) {
        Start(device);
        Sync();
    }
    EXPECT_EQ(Edit<QuestionOfTheDayData>().currentStampCount, 0);
    EXPECT_EQ(Progress().GetDailyChallengeGrandPrizeProgress(), 0);
}

TEST_F(RecordsTest, OfTwoCardsStampedOnOneDayTheFullerCountsUnlessOneWasCollected)
{
    const auto merge = [](int last, int here, int there) {
        const auto card = [](int stamps) {
            QuestionOfTheDayData data;
            data.SetLastAnswerDay(Engine::Clock::LocalNow().Date());
            data.currentStampCount = stamps;
            return data;
        };
        const int merged = QuestionOfTheDayData::OnResolve(card(last), card(here), card(there)).currentStampCount;
        // Swapping the two sides must give the same count, so that both devices end up with one
        // card whichever of them merges.
        EXPECT_EQ(QuestionOfTheDayData::OnResolve(card(last), card(there), card(here)).currentStampCount, merged);
        return merged;
    };
    EXPECT_EQ(merge(0, 4, 1), 4);
    EXPECT_EQ(merge(3, 4, 5), 5);
    // A count below the last shared one means the card was collected. From 5, the side with 0
    // beats the side still at 5, and from 3 a side with 1 beats one with 4.
    EXPECT_EQ(merge(5, 5, 0), 0);
    EXPECT_EQ(merge(3, 4, 1), 1) << "the third stamp of five was followed by a prize and another answer";
    EXPECT_EQ(merge(4, 0, 1), 1) << "both were collected";
}

TEST_F(RecordsTest, ADayFromAWrongClockWinsNoMerge)
{
    const auto stampsAfterMerge = [](DateTime answeredHere, DateTime answeredThere) {
        QuestionOfTheDayData sent;
        QuestionOfTheDayData onServer;
        sent.currentStampCount = 1;
        onServer.currentStampCount = 2;
        sent.SetLastAnswerDay(answeredHere);
        onServer.SetLastAnswerDay(answeredThere);
        // The sent record has one stamp and the server's two, so the result names the winner.
        return QuestionOfTheDayData::OnResolve({}, sent, onServer).currentStampCount;
    };
    const DateTime today = Engine::Clock::LocalNow().Date();
    // An answer dated a year ahead loses to today's, while one dated tomorrow is accepted and wins
    // with its two stamps. Against yesterday's answer the server's record is kept even with the
    // far date.
    EXPECT_EQ(stampsAfterMerge(today, today.AddYears(1)), 1);
    EXPECT_EQ(stampsAfterMerge(today, today.AddDays(1)), 2) << "further east it is tomorrow already";
    EXPECT_EQ(stampsAfterMerge(today.AddDays(-1), today.AddYears(1)), 2);
}

TEST_F(RecordsTest, ATreatUsedUnderAWrongClockWinsOneMergeAtMost)
{
    SurpriseChickenData phone;
    phone.numFreeTreats = 1;
    phone.NoteFreeFeed(Engine::Clock::UtcNow().AddYears(1));
    for (const int treatsLeft : {1, 0}) {
        // The tablet starts each pass as a copy of the phone's merged record and then uses the
        // treat under the right clock.
        SurpriseChickenData tablet = phone;
        tablet.numFreeTreats = 0;
        tablet.NoteFreeFeed(Engine::Clock::UtcNow());
        // The tablet's feed thus lies an hour before the merge. The phone's date a year ahead may
        // win the first pass and keep its treat, but in the second the count must drop to 0.
        Engine::Clock::Advance(Engine::TimeSpan::FromHours(1));
        phone = SurpriseChickenData::OnResolve(phone, phone, tablet);
        EXPECT_EQ(phone.numFreeTreats, treatsLeft);
    }
}

TEST(ChestMergeTest, OfOneChestTheCopyThatGotFurtherWinsAndElseThisDevice)
{
    // The stages run from no chest, through a chest found and one with its loot drawn, to one with
    // its final flag set. The index therefore says how far a copy has got.
    const std::vector<TreasureChestData> stages = {
        {"", -1, 0, "", false, false},
        {"RedChest", 0, 0, "", false, false},
        {"RedChest", 0, 0, "Loot", false, false},
        {"RedChest", 0, 0, "", false, true},
    };
    for (std::size_t mine = 0; mine < stages.size(); ++mine) {
        for (std::size_t theirs = 0; theirs < stages.size(); ++theirs) {
            SpawnedTreasureChestData sent;
            SpawnedTreasureChestData onServer;
            sent.treasureChestInfo = stages[mine];
            // Only the sent copy carries this mark, so it shows which side won. All 16 pairs are
            // tried, and on equal stages the sent one must win.
            sent.spawnPending = true;
            onServer.treasureChestInfo = stages[theirs];
            EXPECT_EQ(SpawnedTreasureChestData::OnResolve({}, sent, onServer).spawnPending, mine >= theirs);
        }
    }
}

TEST(ChestMergeTest, WhereBothHavePaidKeysEachKeepsItsPrize)
{
    const auto chest = [](std::int64_t keysPaid, const char* reward) {
        SpawnedTreasureChestData data;
        // An empty reward stands for a prize already taken, so playerClaimed is true exactly when
        // the text is empty.
        data.treasureChestInfo = {.chestKey = "RedChest", .pendingReward = reward, .playerClaimed = !*reward};
        data.treasureChestInfo.keysPaidTicks = keysPaid;
        return data;
    };
    const auto hasPrizeLeft = [](const SpawnedTreasureChestData& here, const SpawnedTreasureChestData& there) {
        return !SpawnedTreasureChestData::OnResolve({}, here, there).treasureChestInfo.playerClaimed;
    };
    // Payments of 5 and 4 ticks are two separate purchases, so this device keeps its own state:
    // its prize here, and its claimed chest in the next line. Equal payments, or a payment of 0,
    // let the claimed copy win.
    EXPECT_TRUE(hasPrizeLeft(chest(5, "Loot"), chest(4, "")));
    EXPECT_FALSE(hasPrizeLeft(chest(4, ""), chest(5, "Loot")));
    EXPECT_FALSE(hasPrizeLeft(chest(4, "Loot"), chest(4, ""))) << "one payment, revealed on the other device";
    EXPECT_FALSE(hasPrizeLeft(chest(5, "Loot"), chest(0, ""))) << "one of them was free";
}

TEST(ChickenMergeTest, MoreUsableTreatsWinThenFewerFeedsThenTheServer)
{
    const auto sentWins = [](int sentFree, int sentFed, int serverFree, int serverFed) {
        SurpriseChickenData sent;
        SurpriseChickenData onServer;
        sent.numFreeTreats = sentFree;
        sent.numTimesFed = sentFed;
        // The text serves only as a label to recognise the winning record.
        sent.activeDayString = "sent";
        onServer.numFreeTreats = serverFree;
        onServer.numTimesFed = serverFed;
        return SurpriseChickenData::OnResolve({}, sent, onServer).activeDayString == "sent";
    };
    // One treat beats none, and with one each, 4 feeds beat 9. A complete tie goes to the server.
    EXPECT_TRUE(sentWins(1, 3, 0, 0));
    EXPECT_FALSE(sentWins(1, 9, 1, 4));
    EXPECT_FALSE(sentWins(1, 4, 1, 4));
    // After ten feeds the remaining treat no longer counts as usable, so the server's 2 feeds win
    // although it has no treat.
    EXPECT_FALSE(sentWins(1, 10, 0, 2));
}

} // namespace
