/*
 * Checks how records are merged when the device and the cloud have both changed. A merge takes
 * three copies, in this order: the last one both agreed on, the one the device sends and the one
 * on the server. Most tests fill these by hand, call the record's static rule and compare single
 * fields. The first two go through the generic record types instead, to check that no field is
 * dropped and that a failing rule is survived.
 */
#include "support/PlayerTest.h"

#include "engine/core/Json.h"
#include "engine/time/Clock.h"
#include "profile/achievements/AchievementData.h"
#include "profile/cloud/VarnokStorage.h"
#include "profile/save/RecordJson.h"
#include "social/gifts/RequestTrackedData.h"
#include "store/EventProgress.h"
#include "tutorial/DialogSequences.h"

namespace {

using namespace Tessarine::Meta;
using namespace Tessarine::Persistence;
using Engine::DateTime;
using Kestro::Facebook::RequestTrackedData;

/// A record whose merge rule always fails.
struct Fragile : BundledPersistable<Fragile> {
    // The same name is the key of this record in the bundle's privateData.
    static constexpr std::string_view TypeName = "Fragile";

    static void Describe(Engine::Fields<Fragile>& fields) { fields.Add("value", &Fragile::value); }

    BundledResolveCallback GetBundledResolveCallback() const override
    {
        // The body only throws, so the return type has to be spelt out; it would otherwise be
        // deduced as void.
        return [](const Fragile&, const Fragile&, const Fragile&) -> Fragile { throw std::runtime_error("broken"); };
    }

    int value = 0;
};

/// Gives all that a record holds values that a new one doesn't have. What only older saves hold stays absent.
void Fill(Engine::ValueRef value)
{
    using Kind = Engine::ValueType::Kind;
    // Counting on across fields and records gives each number a value of its own and never 0, so a
    // merge that mixes up two fields is noticed as well.
    static int lastNumber = 0;
    Engine::ReadContext context;
    switch (value.type->GetKind()) {
    case Kind::Record:
        for (const Engine::BoundField& field : value.type->As<Engine::RecordType>()->AllFields(value.data)) {
            field.Edit(Fill);
        }
        break;
    case Kind::Map:
        // One entry is enough. Insert uses Fill for the key and returns the new value, which is
        // then filled by the outer call.
        Fill(value.type->As<Engine::MapType>()->Insert(value.data, Fill));
        break;
    case Kind::List:
        value.type->As<Engine::ListType>()->Assign(value.data, 1, [](size_t, Engine::ValueRef item) { Fill(item); });
        break;
    case Kind::Bool:
        *static_cast<bool*>(value.data) ^= true;
        break;
    case Kind::Text:
    case Kind::DateTime:
        // One text serves both kinds: it is a valid date, and some records keep their dates as
        // text, where a merge may have to parse them.
        value.type->Read(value.data, "2025-01-31 00:00:00", context);
        break;
    case Kind::Integer:
    case Kind::Real:
        value.type->Read(value.data, ++lastNumber, context);
        break;
    default:
        break;
    }
}

using MergeRulesTest = Testing::ServicesTest;

TEST_F(MergeRulesTest, NoFieldOfARecordIsLostInAMerge)
{
    std::vector<const PersistableType*> types = BundledDataTypes::All();
    // This record is merged too, but is not among the bundled types.
    types.push_back(&RequestTrackedData::Type());
    for (const PersistableType* type : types) {
        const auto record = type->create();
        Fill(record->Members());
        // Its texts are encoded lists of levels, and no dates.
        if (const auto events = std::dynamic_pointer_cast<Tessarine::EventProgressData>(record)) {
            events->EventProgressMap = {{"Event", Tessarine::EventProgressData::Encode({true})}};
        }
        // What waits is not what was settled.
        if (const auto mail = std::dynamic_pointer_cast<RequestTrackedData>(record)) {
            mail->SettledRequestIds = {"Settled"};
        }
        // With three equal copies there is nothing to decide, so the result must equal the input.
        // A field that the rule forgets falls back to its default, which Fill has made sure is
        // different.
        const auto merged = record->Resolve(*record, *record, *record);
        EXPECT_EQ(RecordJson::ToTree(*merged).dump(1), RecordJson::ToTree(*record).dump(1)) << type->name;
    }
}

TEST_F(MergeRulesTest, ARuleThatFailsLeavesTheDevicesCopy)
{
    Testing::ExpectError("Cannot merge Fragile");
    BundledPersistableData device;
    BundledPersistableData server;
    device.privateData["Fragile"] = R"({"value":1})";
    server.privateData["Fragile"] = R"({"value":2})";
    // The exception must not reach the caller. The error is logged and the device's 1 is taken,
    // not the server's 2; the empty argument is a missing last copy.
    EXPECT_EQ(dynamic_cast<Fragile&>(*BundledNetworkResolver::Merge(Fragile::Type(), {}, device, server)).value, 1);
}

TEST_F(MergeRulesTest, InventoryAppliesTheDevicesChangesOrKeepsTheLarger)
{
    InventoryData last;
    InventoryData sent;
    InventoryData server;
    last.InventoryMap = {{"gained", 10}, {"spent", 10}};
    sent.InventoryMap = {{"gained", 12}, {"spent", 2}, {"new", 4}};
    server.InventoryMap = {{"gained", 15}, {"spent", 3}};
    last.UnlockableMap["once"] = true;
    sent.UnlockableMap["once"] = false;

    // The device's change since the last copy is added to the server's count. "gained" is 15 + (12
    // - 10) = 17, "new" is 0 + 4, and "spent" would be 3 + (2 - 10) = -5, which is held at 0.
    const InventoryData merged = InventoryData::InventoryResolve(last, sent, server);
    EXPECT_EQ(merged.InventoryMap, (PersistableIntDictionary{{"gained", 17}, {"spent", 0}, {"new", 4}}));
    // An unlock isn't taken back, even though the device now says false and the server has no
    // entry.
    EXPECT_TRUE(merged.UnlockableMap.at("once"));
    // With nothing on the server, adding the changes would give 2 for "gained" and 0 for "spent".
    // The device's counts are kept whole instead.
    EXPECT_EQ(InventoryData::InventoryResolve(last, sent, {}).InventoryMap, sent.InventoryMap) << "an emptied cloud";

    // This switches a shared setting, so it has to follow the checks of the other rule. From here
    // the larger count wins: 15 of 12 and 15, and 3 of 2 and 3.
    VarnokStorage::inventoryMergeType.RequireMergeMax();
    EXPECT_EQ(InventoryData::InventoryResolve(last, sent, server).InventoryMap,
              (PersistableIntDictionary{{"gained", 15}, {"spent", 3}, {"new", 4}}));
}

TEST_F(MergeRulesTest, ALessonIsAsFarAsItsLongestRunAndNotAsAllTogether)
{
    const std::string lesson = Tessarine::DialogSequences::Map_EndOfContent()->Key();
    InventoryData sent;
    InventoryData server;
    sent.InventoryMap = {{lesson, 2}};
    server.InventoryMap = {{lesson, 3}};
    // Adding the two would give 5, though neither device has come further than 3.
    EXPECT_EQ(InventoryData::InventoryResolve({}, sent, server).InventoryMap, server.InventoryMap);
}

TEST_F(MergeRulesTest, ALessonThatWasToldOnTwoDevicesPaysOnce)
{
    const std::string lesson = Tessarine::DialogSequences::Map_EndOfContent()->Key();
    InventoryData last;
    last.InventoryMap = {{"Gold", 100}, {lesson, 4}};
    last.UnlockableMap = {{lesson, true}};
    InventoryData paid = last;
    paid.InventoryMap = {{"Gold", 600}, {lesson, 5}};
    // The step from 4 to 5 paid 500 gold on each device. Adding both gains would make 1100, but
    // the same step on both sides counts once and leaves 600. The next two lines cover a lesson
    // told only on the other device, and one that all three copies already know.
    EXPECT_EQ(InventoryData::InventoryResolve(last, paid, paid).InventoryMap, paid.InventoryMap);
    EXPECT_EQ(InventoryData::InventoryResolve(last, last, paid).InventoryMap, paid.InventoryMap);
    EXPECT_EQ(InventoryData::InventoryResolve(paid, paid, paid).InventoryMap, paid.InventoryMap);
}

TEST_F(MergeRulesTest, ALessonInWhichABoostIsUsedCostsNoneOnTwoDevices)
{
    const std::string lesson = Tessarine::DialogSequences::FromKey("Level_Hammer")->Key();
    // Builds a copy in which the lesson has been told, with the given number of hammers left over.
    const auto told = [&](int hammers) {
        InventoryData data;
        data.InventoryMap = {{"Hammer", hammers}, {lesson, 3}};
        data.UnlockableMap = {{lesson, true}};
        return data;
    };
    InventoryData last;
    last.InventoryMap = {{"Hammer", 2}};
    const auto merged = [&](int ours, int theirs) {
        return InventoryData::InventoryResolve(last, told(ours), told(theirs)).InventoryMap["Hammer"];
    };
    // Each device was given a hammer and used it, so both still have the 2 they began with, and
    // nothing may be added or taken.
    EXPECT_EQ(merged(2, 2), 2) << "given and used on both";
    // Here the device has gained one, from 2 to 3, and the server has none left. The gain is laid
    // on the server's count: 0 + 1 = 1.
    EXPECT_EQ(merged(3, 0), 1) << "still to be used here, but all used up there";
}

TEST_F(MergeRulesTest, WhatIsCountedInOneGameIsTheDevicesOwn)
{
    PlayerProfileData sent;
    PlayerProfileData server;
    const std::string inGame = "HarvestGemsPendingGameSessionAbsolute";
    server.ProfileStats = {{inGame, 40}, {"HarvestGemsEarnedProfileAbsolute", 120}};
    // The device has no count for the game, and must not inherit the 40 from a game played
    // elsewhere.
    EXPECT_FALSE(PlayerProfileData::ProfileResolve({}, sent, server).ProfileStats.contains(inGame));
    sent.ProfileStats = {{inGame, 10}, {"HarvestGemsEarnedProfileAbsolute", 90}};
    // The count for the game stays at the device's 10 although the server's is larger, while the
    // count for the whole profile takes the larger 120.
    EXPECT_EQ(PlayerProfileData::ProfileResolve({}, sent, server).ProfileStats,
              (PersistableIntDictionary{{inGame, 10}, {"HarvestGemsEarnedProfileAbsolute", 120}}));
}

TEST_F(MergeRulesTest, WhatHasRunOutComesBackOnlyIfItWasRenewed)
{
    const DateTime now = Engine::Clock::UtcNow();
    PlayerProfileData sent;
    PlayerProfileData server;
    // One item ended a minute ago, the other has nine minutes left.
    server.TemporalMap = {{"over", now.AddMinutes(-1).ToString()}, {"renewed", now.AddMinutes(9).ToString()}};
    // The device knew of both items and has dropped them. The one that is over stays away, while
    // the one with time left is taken back from the server.
    const PlayerProfileData merged = PlayerProfileData::ProfileResolve(server, sent, server);
    EXPECT_THAT(merged.TemporalMap.Keys(), testing::ElementsAre("renewed"));
    // The device still holds both and the server has none. The finished one is kept, since the
    // device has not yet noticed its end and would miss telling the player.
    EXPECT_THAT(PlayerProfileData::ProfileResolve(server, server, sent).TemporalMap, server.TemporalMap)
        << "the heartbeat has yet to tell of it";
    // The last copy is empty, so the device never knew of either item. Even the finished one is
    // handed over, because its end has not been reported here.
    EXPECT_THAT(PlayerProfileData::ProfileResolve({}, sent, server).TemporalMap, server.TemporalMap)
        << "nor has it told this device of one that was started on the other";
}

TEST_F(MergeRulesTest, ProfileTakesTheCloudsSettingsAndTheLaterProgress)
{
    PlayerProfileData sent;
    PlayerProfileData server;
    sent.MusicVolume = 10;
    server.MusicVolume = 60;
    sent.SFXVolume = 20;
    server.VoiceVolume = 30;
    sent.HasOptedOut = true;
    sent.WebGLTermsOfServiceAccepted = true;
    sent.ProfileCounters = {{"both", 7}};
    server.ProfileCounters = {{"both", 5}, {"theirs", 1}};
    sent.ActiveCrafts = {{"0", {0, 50, "ours"}}, {"1", {1, 10, "ours"}}};
    server.ActiveCrafts = {{"0", {0, 50, "theirs"}}, {"1", {1, 20, "theirs"}}};
    sent.TemporalMap = {{"item", "2030-01-01 00:00:00"}};
    server.TemporalMap = {{"item", "soon"}};
    sent.DynamicDifficulty.ChurnRisk = 1;

    // Volumes show the three cases: set on both sides, the cloud's 60 wins; set on one side only,
    // that side's value is taken, whichever it is.
    PlayerProfileData merged = PlayerProfileData::ProfileResolve({}, sent, server);
    EXPECT_EQ(merged.MusicVolume, 60);
    EXPECT_EQ(merged.SFXVolume, 20);
    EXPECT_EQ(merged.VoiceVolume, 30);
    EXPECT_TRUE(merged.HasOptedOut);
    EXPECT_TRUE(merged.WebGLTermsOfServiceAccepted);
    // Counters take the larger value, 7 of 7 and 5, and keep entries that only one side has.
    EXPECT_EQ(merged.ProfileCounters, (PersistableIntDictionary{{"both", 7}, {"theirs", 1}}));
    // In slot 0 the numbers are equal on both sides and the device's craft stays. In slot 1 the
    // second number is 10 here and 20 there, and the craft with 20 is taken.
    EXPECT_EQ(merged.ActiveCrafts["0"].RecipeKey, "ours");
    EXPECT_EQ(merged.ActiveCrafts["1"].RecipeKey, "theirs");
    // "soon" is no date, so it can't outweigh the device's readable one.
    EXPECT_EQ(merged.TemporalMap, sent.TemporalMap);
    EXPECT_EQ(merged.DynamicDifficulty.ChurnRisk, 0);

    // Neither side had a start time above, and the difficulty came from the server. Now only the
    // device has one, so its difficulty is taken together with the time.
    sent.LifeStartTime = "2025-01-01 00:00:00";
    merged = PlayerProfileData::ProfileResolve({}, sent, server);
    EXPECT_EQ(merged.LifeStartTime, sent.LifeStartTime);
    EXPECT_EQ(merged.DynamicDifficulty.ChurnRisk, 1);
}

TEST_F(MergeRulesTest, OneCraftKeepsTheProgressOfBothSidesAndStaysCollected)
{
    PlayerProfileData skipped;
    PlayerProfileData hurried;
    // Both records carry ID 7, so they are the same craft in two states: one with an earlier
    // start, the other complete.
    skipped.ActiveCrafts = {{"0", {.Start = 3200, .RecipeKey = "Hammer", .ID = 7}}};
    hurried.ActiveCrafts = {{"0", {.Start = 5000, .RecipeKey = "Hammer", .Complete = true, .ID = 7}}};
    PlayerProfileData collected;
    collected.RememberCollected(7);
    PlayerProfileData begunAgain = collected;
    begunAgain.ActiveCrafts = {{"0", {.Start = 4000, .RecipeKey = "Scrambler", .ID = 8}}};

    // Each check runs with the sides exchanged too, since the outcome must not depend on which
    // device syncs first.
    for (const bool swapped : {false, true}) {
        const auto merge = [swapped](const PlayerProfileData& one, const PlayerProfileData& other) {
            return PlayerProfileData::ProfileResolve({}, swapped ? other : one, swapped ? one : other);
        };
        // The two kinds of progress are combined. The earlier start, 3200, comes from one side and
        // the completion from the other.
        EXPECT_EQ(merge(skipped, hurried).ActiveCrafts["0"].Start, 3200);
        EXPECT_TRUE(merge(skipped, hurried).ActiveCrafts["0"].Complete);
        // After the first merge, the only trace of the collection is the remembered ID. It has to
        // outlast that merge, or the second would bring the craft back.
        EXPECT_TRUE(merge(merge(collected, hurried), skipped).ActiveCrafts.empty());
        // ID 7 is collected and ID 8 is not, so the scrambler stays, although its start of 4000 is
        // earlier than the hammer's 5000.
        EXPECT_EQ(merge(begunAgain, hurried).ActiveCrafts["0"].RecipeKey, "Scrambler");
    }
}

TEST_F(MergeRulesTest, LevelsKeepTheBestOfBothAndOnlyTheLatestDailyChallenge)
{
    LevelProgressData last;
    LevelProgressData sent;
    LevelProgressData server;
    // Score and stars are judged separately: L1 ends with 900 from the device and 2 stars from the
    // server. Of the daily challenges only the one named by the later side survives, so
    // "Challenge_Old" and "Daily_7" go.
    sent.ScoreData = {{"L1", {.HighScore = 900, .StarsEarned = 1}}, {"Challenge_Old", {}}, {"Daily_7", {}}};
    server.ScoreData = {{"L1", {.HighScore = 500, .StarsEarned = 2}}, {"L2", {}}, {"Challenge_New", {}}};
    server.LastDailyChallengeSceneFilename = "Challenge_New";
    // The device last played on the day before the server did. Its 2 attempts belong to a day that
    // is over, and the server's 3 stand alone.
    sent.LastDailyChallengePlayDate = DateTime(2025, 1, 31).ToUnixSeconds();
    server.LastDailyChallengePlayDate = DateTime(2025, 2, 1, 12).ToUnixSeconds();
    last.CurrentDailyChallengeAttempts = 1;
    sent.CurrentDailyChallengeAttempts = 2;
    server.CurrentDailyChallengeAttempts = 3;

    LevelProgressData merged = LevelProgressData::OnResolve(last, sent, server);
    EXPECT_THAT(merged.ScoreData.Keys(), testing::ElementsAre("L1", "L2", "Challenge_New"));
    EXPECT_EQ(merged.ScoreData["L1"].HighScore, 900);
    EXPECT_EQ(merged.ScoreData["L1"].StarsEarned, 2);
    EXPECT_EQ(merged.CurrentDailyChallengeAttempts, 3);

    // Now both played on the same day, at 9 and at 12 o'clock, so their attempts add up: 2 + 3 =
    // 5. The last copy has no date yet, so its one attempt isn't subtracted.
    sent.LastDailyChallengePlayDate = DateTime(2025, 2, 1, 9).ToUnixSeconds();
    EXPECT_EQ(LevelProgressData::OnResolve(last, sent, server).CurrentDailyChallengeAttempts, 5);

    // Only attempts that were known on the same day are in both counts.
    last.LastDailyChallengePlayDate = DateTime(2025, 2, 1, 8).ToUnixSeconds();
    // The attempt in the last copy is contained in both counts and is taken off once: 2 + 3 - 1 =
    // 4.
    EXPECT_EQ(LevelProgressData::OnResolve(last, sent, server).CurrentDailyChallengeAttempts, 4);
}

TEST_F(MergeRulesTest, AchievementsKeepTheHigherTier)
{
    AchievementData sent;
    AchievementData server;
    sent.highestAchievementTierClaimed = {{"A", 1}};
    server.highestAchievementTierClaimed = {{"A", 2}, {"B", 0}};
    sent.highestAchievementTierEarned = {{"A", 3}};
    // "A" takes the higher tier, 2 of 1 and 2. "B" has tier 0, which must be kept as an entry and
    // not be treated as missing, and the earned tier exists on the device alone.
    const AchievementData merged = AchievementData::AchievementDataResolve({}, sent, server);
    EXPECT_EQ(merged.highestAchievementTierClaimed, server.highestAchievementTierClaimed);
    EXPECT_EQ(merged.highestAchievementTierEarned, sent.highestAchievementTierEarned);
}

} // namespace
