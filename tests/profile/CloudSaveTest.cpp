#include "support/PlayerTest.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "engine/core/Json.h"
#include "engine/io/Files.h"
#include "engine/net/Http.h"
#include "engine/time/Clock.h"
#include "engine/util/Text.h"
#include "profile/cloud/Loader.h"
#include "profile/cloud/VarnokStorage.h"
#include "profile/player/InventoryData.h"
#include "profile/save/ID.h"
#include "standins/server/Database.h"

namespace {

using namespace Tessarine;
using namespace Tessarine::Persistence;
using Engine::Json;
using Varnok::VarnokResponseStatus;

/// A record with a bucket of its own, which merges by adding up both sides' changes.
struct Tally : Persistable<Tally> {
    static constexpr std::string_view TypeName = "Tally";

    static void Describe(Engine::Fields<Tally>& fields) { fields.Add("count", &Tally::count); }
    NetworkSavePolicy GetNetworkSavePolicy() const override { return NetworkSavePolicy::Independent; }

    ResolveCallback GetResolveCallback() const override
    {
        return [](const Tally& last, const Tally& sent, const Tally& server) {
            Tally merged;
            // Both sides contain the last common count, so it is taken off once. With last 1, sent
            // 101 and server 11 the result is 111.
            merged.count = sent.count + server.count - last.count;
            return merged;
        };
    }

    int count = 0;
};

/// All devices of a test share one phone, and so one account until a test changes it.
class CloudSaveTest : public Testing::PlayerTest {
protected:
    std::size_t RequestCount() const { return server.Requests(CLOUD).size(); }
    // Needs at least one request to have been made.
    Json LastRequest() const { return server.Requests(CLOUD).back().BodyAsJson(); }

    /// Answers the next requests with this text, and later ones as usual.
    void AnswerWith(const std::string& text, int times = 1) { server.Garble(CLOUD, text, times); }

    /// Leaves device "a" running, with 500 coins and two levels both on it and in the cloud.
    void StartWithProgress()
    {
        Start("a");
        SetGold(500);
        Win(0);
        Win(1);
        Sync();
    }

    /// As another device would that has taken in the last save, and has as many coins now.
    void SaveElsewhere(std::string_view goldHere, std::string_view goldThere)
    {
        // Builds on the newest save sent. The first save carries 0 and leaves 1 in the change
        // number file, so adding one gives the number of a device that is up to date.
        Json save = LastRequest();
        save["cn"] = save["cn"].get<int>() + 1;
        Json& inventory = save["dto"]["privateData"]["InventoryData"];
        // The inventory is JSON text inside a JSON string, so the coins are changed as text;
        // goldHere has to be the amount in that last save.
        inventory = Engine::Text::Replace(inventory.get<std::string>(), goldHere, goldThere);
        // Posted past VarnokStorage, so the running device learns of it no sooner than its own
        // next request.
        Engine::Http::Post(VarnokStorage::VarnokURL(), Engine::ToText(save));
        Settle();
    }

    void ExpectCloudHolds(int gold, int highestLevel)
    {
        // A device name not used before has no files, so what it shows came from the cloud. It
        // also stays the running device afterwards.
        Start(fmt::format("new{}", ++newDevices));
        EXPECT_EQ(Gold(), gold);
        EXPECT_EQ(Progress().GetHighestLevelCompleted(), highestLevel);
    }

    // Does not wait for the answer, which lets a test change things while the request is under
    // way.
    static void BeginSync() { VarnokStorage::Instance().DoNetworkSavesImmediately(true); }

private:
    int newDevices = 0;
};

TEST_F(CloudSaveTest, TheFirstSaveHasTheAgreedShape)
{
    Start();
    Json request = LastRequest();
    const Json document = request["dto"];
    // The document is taken out so that the envelope around it can be compared word for word.
    request["dto"] = 0;
    EXPECT_EQ(
        Engine::ToText(request),
        fmt::format(
            R"({{"dto":0,"account":"{}","bucket":"defaultBucket","cn":0,"idtype":"","access":"","execute":"save"}})",
            ID::GetGeneratedGUID()));
    EXPECT_THAT(Engine::ToText(document), testing::StartsWith(R"({"dataVersion":1,"appVersion":)"));
    EXPECT_TRUE(document["dataBlobs"].contains("LevelProgressData"));
    // The records are split between a public and a private part; together they must match the
    // number of bundled types.
    EXPECT_EQ(document["dataBlobs"].size() + document["privateData"].size(), BundledDataTypes::All().size());
    EXPECT_EQ(Engine::ParseJson(document["privateData"]["InventoryData"].get<std::string>())["dataVersion"], 2);

    EXPECT_EQ(ReadFile("BundledPersistableDatachangenumber.txt"), "1");
    EXPECT_EQ(ReadFile("BundledPersistableDatalastsave.txt"), Engine::ToText(document));
}

TEST_F(CloudSaveTest, TwoDevicesPlayApartAndEndWithTheSameMergedProgress)
{
    Start("a");
    Start("b");
    const int start = Gold();
    phone.Network().SetOnline(false);
    AddGold(30);
    Metagame().SpendLife({}, {});
    Win(0, 3);
    // Saved before the switch, so that the offline changes are on disk when this device starts
    // again.
    SaveLocally();
    Start("a");
    AddGold(7);
    Metagame().SpendLife({}, {});
    Win(0, 1);
    Win(1, 2);
    SaveLocally();

    phone.Network().SetOnline(true);
    // The devices take turns because each has to send its own changes and later fetch the other's.
    for (const char* device : {"a", "b", "a", "b", "a"}) {
        Start(device);
    }
    for (const char* device : {"a", "b"}) {
        Start(device);
        // Coins add up, 30 + 7, while stars keep the better result for each level: 3 on the first
        // and 2 on the second make 5.
        EXPECT_EQ(Gold(), start + 37);
        EXPECT_EQ(Metagame().CurrentLives(), 3);
        EXPECT_EQ(Progress().GetTotalStarsEarned(), 5);
    }
}

TEST_F(CloudSaveTest, AConflictKeepsWhatChangedDuringTheRequest)
{
    StartWithProgress();
    SaveElsewhere("500", "510");

    const Testing::Heard<Events::NetworkDataLoaded> loads(App::EventManager());
    std::optional<Testing::Listener> listener(std::in_place);
    // Adds coins in the middle of the merge's own announcement. The sum is 500, 10 from elsewhere,
    // 5 during the request and these 2: 517.
    App::EventManager().RegisterListenerForEvent<Events::NetworkDataLoaded>(&*listener, [this](auto&) { AddGold(2); });
    BeginSync();
    AddGold(5);
    Win(2);
    Settle();
    EXPECT_EQ(loads.size(), 1u);
    EXPECT_EQ(phone.Store().Get("HasPlayedOnAnotherDevice"), "true");
    EXPECT_EQ(Gold(), 517);
    // Stops the listener, or the loads of the next device could add coins too.
    listener.reset();
    ExpectCloudHolds(517, 2);
}

TEST_F(CloudSaveTest, AMergeThatBringsNothingNewTellsNobodyAndIsStillWrittenDown)
{
    StartWithProgress();
    const Testing::Heard<Events::NetworkDataLoaded> loads(App::EventManager());
    const auto inventory = GamePersistableManager::GetPersistable<Meta::InventoryData>();
    // Same coins under a newer change number: a conflict whose merge changes nothing.
    SaveElsewhere("500", "500");
    BeginSync();
    AddGold(30);
    Settle();
    EXPECT_EQ(loads.size(), 0u);
    // The same object must still be in place, not an equal copy.
    EXPECT_EQ(GamePersistableManager::GetPersistable<Meta::InventoryData>(), inventory);
    EXPECT_EQ(ReadFile("BundledPersistableDatalastsave.txt"), Engine::ToText(LastRequest()["dto"]));

    // The other device spent 130 of the 530. This one has changed nothing since its last save, so
    // it must take over the 400.
    SaveElsewhere("530", "400");
    Start("a");
    EXPECT_EQ(Gold(), 400);
    ExpectCloudHolds(400, 1);
}

TEST_F(CloudSaveTest, ASaveWhoseAnswerIsLostIsNotCountedTwice)
{
    StartWithProgress();
    AddGold(50);
    // The save reaches the server but its answer comes too late. On the next start the 50 coins
    // are in the cloud and still look unsent; adding them again would give 600.
    server.Delay(CLOUD, 100, 1);
    Sync();
    EXPECT_TRUE(Testing::WasLogged("error persisting data to server"));

    Start("a");
    EXPECT_EQ(Gold(), 550);
    ExpectCloudHolds(550, 1);
}

TEST_F(CloudSaveTest, ADeviceThatLosesItsNameCountsAnUnansweredSaveOnce)
{
    for (const bool hasArrived : {false, true}) {
        StartWithProgress();
        AddGold(50);
        // Either the save is stored and its answer late, or the server refuses it. The device
        // can't tell which, yet the 50 must count once: 500 + 50 + 7 in both cases.
        if (hasArrived) {
            server.Delay(CLOUD, 100, 1);
        } else {
            server.Fail(CLOUD, 500, 1);
        }
        Sync();
        Engine::Files::Delete(Engine::Files::DataPath("device.txt"));

        Start("b");
        AddGold(7);
        Sync();
        Start("a");
        EXPECT_EQ(Gold(), 557) << hasArrived;
    }
}

TEST_F(CloudSaveTest, ADamagedFileIsKeptAsideAndTheCloudRestoresIt)
{
    StartWithProgress();
    const std::string sound = ReadFile("InventoryDatalocal.txt");
    // Empty, cut in half, and junk. The length 6 is given because the text has a zero byte in it,
    // where a plain C string would end.
    for (const std::string& damage : {std::string(), sound.substr(0, sound.size() / 2), std::string("\xff\0junk", 6)}) {
        WriteFile("InventoryDatalocal.txt", damage);
        WriteFile("LevelProgressDatalocal.txt", damage);
        // The worst case: the fresh records are written, and the game closed, before the cloud is reached.
        phone.Network().SetOnline(false);
        Start("a");
        EXPECT_EQ(ReadFile("InventoryDatalocal.txt.unreadable"), damage);
        // Removed so that the next round's check can't be met by this round's copy.
        Engine::Files::Delete(Engine::Files::DataPath("InventoryDatalocal.txt.unreadable"));
        SaveLocally();

        phone.Network().SetOnline(true);
        Start("a");
        EXPECT_EQ(Gold(), 500);
        EXPECT_EQ(Progress().GetHighestLevelCompleted(), 1);
    }
    EXPECT_TRUE(Testing::WasLogged("is unreadable"));
    ExpectCloudHolds(500, 1);
}

TEST_F(CloudSaveTest, AMissingInventoryIsRestoredAndNotTakenForSpent)
{
    StartWithProgress();
    const std::string path = Engine::Files::DataPath("InventoryDatalocal.txt");
    // The file is missing in the first round, and in the second a folder has taken its name.
    // Neither may be read as coins spent.
    for (const bool isFolderInItsPlace : {false, true}) {
        Engine::Files::Delete(path);
        if (isFolderInItsPlace) {
            Engine::Files::CreateDirectories(path);
        }
        Start("a");
        EXPECT_EQ(Gold(), 500);
        EXPECT_TRUE(Engine::Files::Exists(path));
    }
    ExpectCloudHolds(500, 1);
}

TEST_F(CloudSaveTest, ACloudThatHasGoneBackInTimeTakesNothingWithIt)
{
    StartWithProgress();
    // Pairs the present document with a newer change number, before more is earned. Sent back
    // later, it looks like a conflict with a cloud at 500 coins; taking the difference for
    // spending would cost the 300 earned since.
    const Json older = {{"cn", LastRequest()["cn"].get<int>() + 1}, {"dto", LastRequest()["dto"]}};
    AddGold(300);
    Win(2);
    Sync();

    AnswerWith(Engine::ToText(older));
    BeginSync();
    Step();
    EXPECT_EQ(Gold(), 800);
    Settle();
    ExpectCloudHolds(800, 2);
}

TEST_F(CloudSaveTest, AStoredDocumentThatCannotBeReadIsReplaced)
{
    StartWithProgress();
    // The change number 77 differs from the device's, and the document is cut off after its first
    // brace, so there is nothing to merge with. The temporary Database is gone before the sync
    // begins.
    StandIns::Database(Engine::Files::Combine(server.DataDirectory(), "cloudsave.db"), "")
        .Execute("UPDATE documents SET document = '{', change_number = 77");
    Sync();
    ExpectCloudHolds(500, 1);
}

TEST_F(CloudSaveTest, DamagedStateFilesDoNotDoubleTheInventory)
{
    StartWithProgress();
    // One number too large for 32 bits and one last save that doesn't parse. Without a base, the
    // 500 here could pass for new and be added to the 500 in the cloud.
    WriteFile("BundledPersistableDatachangenumber.txt", "99999999999");
    WriteFile("BundledPersistableDatalastsave.txt", "{");
    Start("a");
    EXPECT_EQ(Gold(), 500);

    // Earlier versions of the game noted a fingerprint here.
    WriteFile("BundledPersistableDataunanswered.txt", "9f86d081884c7d659a2feaa0c55ad015\n");
    Start("a");
    EXPECT_EQ(Gold(), 500);
}

TEST_F(CloudSaveTest, FilesThatCouldNotBeWrittenDoNotRollBackTheCloud)
{
    Testing::ExpectError("Cannot save LevelProgressData");
    Testing::ExpectError("Cannot save InventoryData");
    StartWithProgress();
    // The cloud receives 550 coins and the third win while the files stay at 500 and two. After
    // the restart the older files must not count as 50 coins spent.
    Testing::BlockSaving("LevelProgressDatalocal.txt");
    Testing::BlockSaving("InventoryDatalocal.txt");
    Win(2);
    AddGold(50);
    Sync();
    Testing::AllowSaving("LevelProgressDatalocal.txt");
    Testing::AllowSaving("InventoryDatalocal.txt");

    Start("a");
    EXPECT_EQ(Gold(), 550);
    ExpectCloudHolds(550, 2);
}

TEST_F(CloudSaveTest, AFileThatCouldNotBeWrittenBringsNoSpentCoinsBack)
{
    Testing::ExpectError("Cannot save LevelProgressData");
    StartWithProgress();
    Testing::BlockSaving("LevelProgressDatalocal.txt");
    Win(2);
    Sync();
    Testing::AllowSaving("LevelProgressDatalocal.txt");

    // The other device spends 100 meanwhile. Device a must accept that, although its level file is
    // behind and has to be restored.
    Start("b");
    SetGold(400);
    Sync();
    Start("a");
    EXPECT_EQ(Gold(), 400);
    ExpectCloudHolds(400, 2);
}

TEST_F(CloudSaveTest, ANoteThatAPowerCutHasEmptiedBringsNoSpentCoinsBack)
{
    StartWithProgress();
    // Zero bytes where a note should be must not make the device doubt its last save and bring
    // back the 100 coins spent on b.
    WriteFile("BundledPersistableDataunanswered.txt", std::string(5000, '\0'));

    Start("b");
    SetGold(400);
    Sync();
    Start("a");
    EXPECT_EQ(Gold(), 400);
}

TEST_F(CloudSaveTest, AFailingServerCostsNothingAndSavingGoesOn)
{
    StartWithProgress();
    server.Fail(CLOUD, 500, 1);
    Sync();
    server.Hang(CLOUD, 1);
    Sync();
    // Ranges from no JSON at all, through wrong types and an error answer, to a well-formed
    // conflict whose inventory text is cut off.
    for (const char* nonsense :
         {"", "<html>", "[]", "{}", R"({"cn":"x"})", R"({"cn":3,"dto":7})", R"({"qtlError":"busy","cn":3})",
          R"({"cn":0,"dto":{}})", R"({"cn":0,"dto":{"privateData":{"InventoryData":"{"}}})"}) {
        AnswerWith(nonsense);
        Sync();
        EXPECT_EQ(Gold(), 500) << nonsense;
    }
    // Each save is now answered with another conflict. The sync has to give up and log it instead
    // of resending without end.
    AnswerWith(R"({"cn":0,"dto":{}})", StandIns::Server::ALWAYS);
    Sync();
    EXPECT_TRUE(Testing::WasLogged("Varnok: error deserializing response"));
    EXPECT_TRUE(Testing::WasLogged("every save with a conflict"));

    server.Heal();
    Win(2);
    Sync();
    ExpectCloudHolds(500, 2);
}

TEST_F(CloudSaveTest, AnotherAccountsSaveIsMergedEvenWhenTheChangeNumbersAgree)
{
    Start("b");
    GamePersistableManager::ChangeID("other-account");
    Settle();
    SetGold(900);
    Win(4);
    Sync();
    // Read while b is still running, because StartWithProgress switches to device a, whose own
    // file then gets this number. Equal numbers must not hide that the saves belong to different
    // accounts.
    const std::string changeNumber = ReadFile("BundledPersistableDatachangenumber.txt");

    StartWithProgress();
    WriteFile("BundledPersistableDatachangenumber.txt", changeNumber);
    GamePersistableManager::ChangeID("other-account");
    Settle();
    // On a change of account the coins are not added up, which would give 1400; the account's 900
    // stand. Wins from both sides are kept, and later merges are back to applying local changes.
    EXPECT_EQ(Gold(), 900);
    EXPECT_EQ(Progress().GetHighestLevelCompleted(), 4);
    EXPECT_TRUE(Progress().HasWonLevel("L1"));
    EXPECT_EQ(VarnokStorage::inventoryMergeType.Current(), InventoryMergeType::ApplyLocalDelta);
}

TEST_F(CloudSaveTest, ALoginWhoseMergeWentUnansweredLeavesNoDoubtAboutWhatIsEarnedLater)
{
    const auto logIn = [] {
        GamePersistableManager::ChangeID("other-account");
        Settle();
    };
    Start("b");
    SetGold(1000);
    logIn();
    Start("a");
    server.Delay(CLOUD, 1000, 1);
    server.Delay(CLOUD, 0, 1);
    GamePersistableManager::ChangeID("other-account");
    // One answer is held back and one comes at once. Gold at 1000 shows that the merge has been
    // applied although the login is not yet fully answered.
    StepSeconds(1);
    ASSERT_EQ(Gold(), 1000);

    Start("b");
    AddGold(200);
    Sync();
    phone.Network().SetOnline(false);
    Start("a");
    AddGold(300);
    SaveLocally();
    phone.Network().SetOnline(true);
    Sync();
    // The cloud holds 1200 after b's 200, and the 300 earned offline come on top. The unanswered
    // login must cast no doubt on them.
    EXPECT_EQ(Gold(), 1500);
}

TEST_F(CloudSaveTest, ADocumentOfANewerGameShutsTheCloudSaveOff)
{
    StartWithProgress();
    const std::string changeNumber = ReadFile("BundledPersistableDatachangenumber.txt");
    // The game's own documents have dataVersion 1. A higher one must stop further requests and
    // leave the change number as it was, not at 9.
    AnswerWith(R"({"cn":9,"dto":{"dataVersion":2}})");
    Sync();
    const std::size_t requests = RequestCount();
    Sync();
    EXPECT_EQ(RequestCount(), requests);
    EXPECT_EQ(ReadFile("BundledPersistableDatachangenumber.txt"), changeNumber);
    EXPECT_EQ(Gold(), 500);
}

TEST_F(CloudSaveTest, AChangeDuringASaveGoesOutWithTheNext)
{
    Start();
    Sync();
    AddGold(1);
    StepSeconds(1);
    server.Delay(CLOUD, 2);
    Persistence::VarnokStorage::Instance().DoNetworkSavesImmediately(false);
    StepSeconds(1);
    // Falls between the request and its answer, which takes 2 seconds. The answer must not mark
    // this coin as saved, so another request has to follow.
    AddGold(1);
    Settle();
    const std::size_t before = RequestCount();
    StepSeconds(130);
    Settle();
    EXPECT_GT(RequestCount(), before);
}

TEST_F(CloudSaveTest, ChangesGoOutEveryMinuteUnlessTheServerAsksForAPause)
{
    Start();
    const auto requestsAfter = [this](double seconds) {
        const std::size_t before = RequestCount();
        // Gives the interval something to send.
        AddGold(1);
        StepSeconds(seconds);
        Settle();
        return RequestCount() - before;
    };
    EXPECT_EQ(requestsAfter(55), 0u);
    // 55 and 10 seconds together pass the minute, so this answers the first request. Its 100
    // seconds then keep the next 60 quiet, and 60 more bring a request.
    AnswerWith(R"({"cn":1,"deltaInterval":100})");
    EXPECT_EQ(requestsAfter(10), 1u);
    EXPECT_EQ(requestsAfter(60), 0u);
    EXPECT_EQ(requestsAfter(60), 1u);
    // A refusal can ask for a pause as well.
    AnswerWith(R"({"qtlError":"busy","deltaInterval":150})");
    EXPECT_EQ(requestsAfter(60), 1u);
    EXPECT_EQ(requestsAfter(60), 0u);
    EXPECT_EQ(requestsAfter(60), 1u);

    const std::size_t before = RequestCount();
    App::GameState().TriggerOnGameplayExit();
    // The second exit finds nothing new to send, so the pair makes one request.
    App::GameState().TriggerOnGameplayExit();
    Settle();
    EXPECT_EQ(RequestCount(), before + 1);
}

TEST_F(CloudSaveTest, AnIndependentRecordMergesByItsOwnRuleInItsOwnBucket)
{
    const auto addOn = [this](const char* device, int amount) {
        Start(device);
        GamePersistableManager::GetPersistable<Tally>()->count += amount;
        // The count is a plain field, so the change has to be announced by hand. The record is
        // looked up again after the sync, not held, since a merge may have changed it.
        GamePersistableManager::GetPersistable<Tally>()->OnDataChanged();
        Settle();
        Sync();
        return GamePersistableManager::GetPersistable<Tally>()->count;
    };
    EXPECT_EQ(addOn("a", 1), 1);
    EXPECT_EQ(addOn("b", 10), 11);
    EXPECT_EQ(addOn("a", 100), 111);
    EXPECT_EQ(ReadFile("Tallylocal.txt"), R"(newjson{"dataVersion":0,"count":111})");
}

TEST_F(CloudSaveTest, FriendsSeeOnlyThePublicRecords)
{
    StartWithProgress();
    const Testing::Listener owner;
    using Loader = Varnok::Loader<BundledPersistableData>;
    Loader loader = Loader::Create(std::make_shared<HttpStringPoster>(owner), VarnokStorage::VarnokURL());
    Loader::Results documents;
    const auto load = [&] {
        // Starts with a status no check below expects, so a callback that never ran would show.
        // The callback writes to locals, so it has to run within Settle, before load returns.
        auto result = VarnokResponseStatus::NeedsResolve;
        const auto keep = [&](VarnokResponseStatus status, const Loader::Results& results) {
            result = status;
            documents = results;
        };
        // Asks for the own account and for one nobody has; a single document must come back.
        loader.load({ID::GetGeneratedGUID(), "nobody"}, keep, {.IncludePrivate = false});
        Settle();
        return result;
    };

    for (const char* nonsense : {"", "[]", R"({"data":{}})", R"({"data":[3]})"}) {
        AnswerWith(nonsense);
        EXPECT_EQ(load(), VarnokResponseStatus::ServerError) << nonsense;
    }
    ASSERT_EQ(load(), VarnokResponseStatus::Success);
    ASSERT_EQ(documents.size(), 1u);
    EXPECT_EQ(documents.begin()->second->ApplyDataToObject<LevelProgressData>()->HighestLevelCompleted, 1);
    EXPECT_TRUE(documents.begin()->second->privateData.empty());
    // Comes after four failed loads and one good one, and must be turned down.
    EXPECT_EQ(load(), VarnokResponseStatus::RequestLimitExceeded);
}

} // namespace
