/*
 * Checks what the local files contain and what a player still has after a restart. The fixture
 * goes offline before the first Start, so the files alone carry anything from one run to the next.
 * The tests change the player, let the periodic save run or call SaveLocally, and then read the
 * files as text or start again. Others write, block or replay files to cover older forms, failed
 * writes and saves of a finished campaign.
 */
#include "support/PlayerTest.h"
#include "support/SavedPlayer.h"

#include "content/maps/Counters.h"
#include "content/maps/Stats.h"
#include "content/maps/TemporalItems.h"
#include "engine/core/Json.h"
#include "engine/io/Files.h"
#include "features/charms/chests/StoreChestManager.h"
#include "features/rewards/loot/SurpriseLootItems.h"
#include "features/rewards/loot/SurpriseLootTableItems.h"
#include "profile/cloud/BundledPersistableData.h"
#include "profile/save/GamePersistableManager.h"
#include "profile/save/ID.h"
#include "profile/save/RecordJson.h"

namespace {

using namespace Tessarine;
using namespace Tessarine::Persistence;
using Engine::TimeSpan;

class LocalSaveTest : public Testing::PlayerTest {
protected:
    LocalSaveTest() { phone.Network().SetOnline(false); }
};

TEST_F(LocalSaveTest, ProgressSurvivesAKillAfterFiveSeconds)
{
    Start();
    Metagame().SpendLife({}, {});
    SetGold(77);
    Win(0, 2);
    Profile().GetCounters().Increment(Counters::GemsCollected(), 40);
    Profile().GetTemporals().ExtendBy(TemporalItems::ScoreBonus(), TimeSpan::FromHours(1));
    // Nothing asks for a save here; waiting just over five seconds has to be enough for the
    // periodic one.
    StepSeconds(5.1);

    Start();
    EXPECT_EQ(Metagame().CurrentLives(), 4);
    EXPECT_EQ(Gold(), 77);
    EXPECT_EQ(Progress().GetStarsEarnedForLevel("L0"), 2);
    EXPECT_EQ(Profile().GetStats().Value(Stats::GemsCollectedProfileAbsolute()), 40);
    // One hour is 3600 seconds, of which 5.1 have passed, leaving 3594.9. The tolerance of 2
    // covers the time that starting takes.
    EXPECT_NEAR(Profile().GetTemporals().TimeRemaining(TemporalItems::ScoreBonus()).TotalSeconds(), 3595, 2);
}

TEST_F(LocalSaveTest, FilesHaveTheirFixedNamesAndForms)
{
    Start();
    SetGold(77);
    const std::string none = R"({"DictionaryKeys":[],"DictionaryValues":[]})";
    // The inventory file must be up to date by the time SetGold returns, while the level progress
    // below is still missing until SaveLocally. The text is compared exactly, so the prefix, the
    // order of the fields and the version are all fixed by it.
    EXPECT_EQ(
        ReadFile("InventoryDatalocal.txt"),
        fmt::format(R"(newjson{{"dataVersion":2,"InventoryMap":{{"DictionaryKeys":["Gold"],"DictionaryValues":[77]}},)"
                    R"("UnlockableMap":{0},"UpgradeMap":{0},"CompletedMap":{0}}})",
                    none));

    const std::string guid = phone.Store().Get("deviceGUID");
    EXPECT_EQ(guid.size(), 36u);
    // For a player without a social login both ids are the device's GUID. This file has no
    // "newjson" prefix, unlike the inventory.
    EXPECT_EQ(ReadFile("IDlocal.txt"),
              fmt::format(
                  R"({{"timesIDChanged":0,"StringValue":"{0}","GeneratedID":"{0}","IsSocial":false,"dataVersion":0}})",
                  guid));

    EXPECT_EQ(ReadFile("LevelProgressDatalocal.txt"), "(missing)");
    SaveLocally();
    for (const char* type : {"LevelProgress", "EventProgress", "PlayerProfile", "Achievement"}) {
        EXPECT_THAT(ReadFile(fmt::format("{}Datalocal.txt", type)), testing::StartsWith(R"(newjson{"dataVersion":)"));
    }
}

TEST_F(LocalSaveTest, OlderFilesLoadWithVersionZero)
{
    // The first text is a plain map without a prefix, the second has the prefix and the paired
    // lists. Neither has a dataVersion, which must read as 0 and not as the current version.
    for (const char* text : {R"({"InventoryMap":{"Gold":9}})",
                             R"(newjson{"InventoryMap":{"DictionaryKeys":["Gold"],"DictionaryValues":[9]}})"}) {
        WriteFile("InventoryDatalocal.txt", text);
        Start();
        EXPECT_EQ(Gold(), 9);
        EXPECT_EQ(GamePersistableManager::GetPersistable<Meta::InventoryData>()->dataVersion, 0);
    }
}

TEST_F(LocalSaveTest, AnUpdateLosesNothingThatAPlayerHasSaved)
{
    Testing::ContinueAs("finishedCampaign");
    std::vector<const PersistableType*> types = BundledDataTypes::All();
    // These two records have local files of their own and are looked up along with the bundled
    // ones.
    types.insert(types.end(), {&ID::Type(), &StoreChestManager::StoreChestData::Type()});
    // Parsing starts at the first brace, which skips the prefix where there is one. Flattening
    // gives one entry for each innermost value, so a loss deep inside a record is found and named.
    const auto fieldsOf = [](const std::string& text) {
        return Engine::ParseJson(text.substr(text.find('{'))).flatten();
    };
    for (const std::string& path : Engine::Files::List(Engine::Files::DataDirectory())) {
        const std::string name = Engine::Files::FileName(path);
        if (!name.ends_with("local.txt")) {
            continue;
        }
        // A save file that no record claims fails the test, since an update would then silently
        // stop reading it.
        const auto type =
            std::ranges::find(types, name, [](auto* each) { return fmt::format("{}local.txt", each->name); });
        ASSERT_NE(type, types.end()) << "no record reads " << name;
        const std::string text = ReadFile(name);
        const auto record = (*type)->create();
        RecordJson::FillFromFileText(*record, text);
        const Engine::Json saved = fieldsOf(text);
        const Engine::Json written = fieldsOf(RecordJson::ToFileText(*record));
        // The comparison runs from the old file to the new one. Fields that the record adds are
        // allowed, but a field that is gone reads as "lost" and differs.
        for (const auto& [field, value] : saved.items()) {
            ASSERT_EQ(written.value(field, Engine::Json("lost")), value) << name << field;
        }
    }
}

TEST_F(LocalSaveTest, ARecordThatCannotBeWrittenHoldsBackOnlyWhatWouldBeUntrueWithoutIt)
{
    Testing::ExpectError("Cannot save InventoryData");
    Start();
    const SurpriseLootTableDescription& table = *SurpriseLootTableItems::SurpriseChickenLootTable();
    table.SetPendingReward(*SurpriseLootItems::SL_Coins5());
    SaveLocally();
    Testing::BlockSaving("InventoryDatalocal.txt");
    SetGold(77);
    Win(0);
    table.GrantPendingReward("Test");
    StepSeconds(5.1);
    // The win doesn't depend on the inventory, so it is saved in spite of the blocked file.
    EXPECT_THAT(ReadFile("LevelProgressDatalocal.txt"), testing::HasSubstr("L0"));
    // The granted coins are in the inventory that can't be written. Storing the reward as paid
    // would lose them after a restart, so the file still names it as pending.
    EXPECT_THAT(ReadFile("SurpriseLootTablesDatalocal.txt"), testing::HasSubstr(SurpriseLootItems::SL_Coins5()->Key()));

    Testing::AllowSaving("InventoryDatalocal.txt");
    StepSeconds(5.1);
    Start();
    // With the file free again, both changes are saved together: 77 + 5 = 82.
    EXPECT_EQ(Gold(), 82);
    EXPECT_FALSE(table.HasPendingReward());
}

TEST_F(LocalSaveTest, ASocialIdOutlivesTheRunAndLoggingOutRestoresTheDevices)
{
    Start();
    const std::string guid = GamePersistableManager::PlayerID().StringValue();
    GamePersistableManager::ChangeID("1001");
    // Logging in with the id that is already in use is no change, so the count below stays at 1.
    GamePersistableManager::ChangeID("1001");
    SaveLocally();

    Start();
    EXPECT_TRUE(GamePersistableManager::PlayerID().IsSocial());
    EXPECT_EQ(GamePersistableManager::PlayerID().timesIDChanged, 1);
    EXPECT_EQ(ID::GetLocalUID(), "1001");
    // This follows a restart, so the device's own id must have been saved beside the social one.
    GamePersistableManager::RevertToGUID();
    EXPECT_EQ(GamePersistableManager::PlayerID().StringValue(), guid);
}

} // namespace
