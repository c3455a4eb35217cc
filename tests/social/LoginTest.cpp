#include <filesystem>

#include "engine/io/Files.h"
#include "engine/time/Clock.h"
#include "level/boosts/Boosts.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/cloud/VarnokStorage.h"
#include "profile/save/GamePersistableManager.h"
#include "profile/save/ID.h"
#include "social/SocialDialogBuilder.h"
#include "social/SocialFactory.h"
#include "social/SocialTrackedData.h"
#include "standins/server/Server.h"
#include "support/GameTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"
#include "tutorial/FUEHelper.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

using testing::HasSubstr;
using Testing::TapNamed;

class LoginTest : public Testing::GameTest {
protected:
    static ISocial& Facebook() { return SocialFactory::Facebook(); }
    static std::string PlayerId() { return Persistence::GamePersistableManager::PlayerID().StringValue(); }

    void SetUp() override
    {
        BootToTitle();
        StepSeconds(2);
    }

    /// The body of the request that a save sends now.
    std::string Save()
    {
        // Changes the tracked data first, so that there is something new to save. The second
        // stepped after the save lets the request reach the server, where back() picks the latest
        // one.
        SocialTrackedData::Instance().RecordRequestSent("Life", 1, RequestType::Gift);
        Persistence::VarnokStorage::Instance().DoNetworkSavesImmediately(true);
        StepSeconds(1);
        return Server().Requests("/cloudsave").back().body;
    }
};

TEST_F(LoginTest, TheCloudSaveFollowsTheLoginThereAndBack)
{
    // Taken before the login, to prove that the logout brings back this very id and not a new one.
    const std::string deviceId = PlayerId();
    TapNamed("ConnectButton");
    ASSERT_TRUE(StepUntil([] { return Facebook().IsDataLoaded(); }));
    StepSeconds(1);
    EXPECT_EQ(TextOf("SocialSdkNotice(Clone)/Banner/Detail"), "Robin Alder");
    // The token exists just while logged in, so it is kept here for the check after the logout
    // that saves no longer contain it.
    const std::string token = Facebook().GetAccessToken(false).value();
    EXPECT_THAT(Save(), testing::AllOf(HasSubstr("\"100000001\""), HasSubstr(token)));
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());
    EXPECT_EQ(Facebook().GetProfile()->firstName, "Robin");
    EXPECT_EQ(Facebook().GetFriendIds()->size(), 11u);
    EXPECT_EQ(Facebook().GetProfile("100000005")->installed, SocialInstallType::NotInstalled);

    TapNamed("SettingsButton");
    TapNamed("AccountButton");
    Step(8);
    Testing::Tap(*Engine::FindObject("AccountButton"));
    StepSeconds(1);
    EXPECT_EQ(PlayerId(), deviceId);
    // The save after the logout must carry the device's id again and must have dropped the token,
    // or it would still be filed under the account.
    EXPECT_THAT(Save(), testing::AllOf(HasSubstr(deviceId), testing::Not(HasSubstr(token))));
    EXPECT_FALSE(Facebook().GetProfile() || Facebook().GetAccessToken(false));
}

TEST_F(LoginTest, TheTokenIsNeverLoggedOrStoredInTheClear)
{
    Facebook().Login();
    StepSeconds(10);
    const std::string token = Facebook().GetAccessToken(false).value();
    EXPECT_FALSE(Testing::WasLogged(token));
    // Looks through every file below the data directory, so a copy of the token in a save or a
    // cache would be found too. A file that can't be read counts as empty.
    for (const std::string& path : Engine::Files::ListRecursive(Engine::Files::DataDirectory())) {
        EXPECT_THAT(Engine::Files::Read(path).value_or(""), testing::Not(HasSubstr(token))) << path;
    }
    using std::filesystem::perms;
    const auto stored = std::filesystem::status(Engine::Files::DataPath("protected/FacebookAccessToken"));
    // The file's mode must be exactly read and write for its owner, with no rights for group or
    // others.
    EXPECT_EQ(stored.permissions(), perms::owner_read | perms::owner_write);

    Facebook().Logout();
    // With true the token can still be had after the logout, whereas the test above shows that
    // false yields nothing then.
    EXPECT_EQ(Facebook().GetAccessToken(true), token);
}

TEST_F(LoginTest, AFailedRequestIsRepeatedEverLaterUntilTheLoginEnds)
{
    // Three failures in a row outlast the 69 seconds, so the login never completes. That the time
    // brings no more than three queries shows that the pauses between them are long.
    SocialSdk().failingQueries = 3;
    Facebook().Login();
    StepSeconds(69);
    EXPECT_EQ(SocialSdk().queries, 3);

    Facebook().Logout();
    // A repeat still scheduled at the logout would raise the count if it fell due in these ten
    // seconds.
    StepSeconds(10);
    EXPECT_EQ(SocialSdk().queries, 3);
    EXPECT_FALSE(Facebook().IsDataLoaded() || Persistence::ID::IsSocialID(PlayerId()));
}

TEST_F(LoginTest, ARefusedLoginIsExplained)
{
    SocialSdk().refusesLogin = true;
    TapNamed("ConnectButton");
    TapNamed("GenericErrorDialog(Clone)/Panel/Content/OkButton");
    EXPECT_FALSE(Facebook().IsAuthenticated());
}

TEST_F(LoginTest, ASilentServerIsExplainedOnceAndAlsoDuringTheFirstLesson)
{
    Server().Hang("/social");
    // Pressing three times while the server is silent must not queue up three logins, each with
    // its own error later.
    for (int press = 0; press < 3; ++press) {
        TapNamed("ConnectButton");
        StepSeconds(1);
    }
    TapNamed("PlayButton");
    // The game goes on into the first lesson while the login is still waiting, so the error has to
    // appear on top of the lesson.
    ASSERT_TRUE(WaitUntil([] { return DialogManager::Instance()->AreDialogsOpen(); }, 60));
    ASSERT_TRUE(StepUntil([] { return FUEHelper::IsTutorialShowing(); }));
    StepSeconds(2);
    Testing::Screenshot("ErrorInLesson");
    EXPECT_EQ(DialogManager::Instance()->ActiveDialogs().size(), 1u);
    TapNamed("GenericErrorDialog(Clone)/Panel/Content/OkButton");
    // Time for a second error to turn up. The lesson must also have outlasted the dialog that
    // covered it.
    StepSeconds(20);
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());
    EXPECT_TRUE(FUEHelper::IsTutorialShowing());
}

TEST_F(LoginTest, MonthlyCountsAndTheGiftOfTheDayRollOver)
{
    SocialTrackedData& social = SocialTrackedData::Instance();
    social.RecordRequestSent("Life", 2, RequestType::Gift);
    // The seven asks must not be counted as gifts, so the month stands at 2.
    social.RecordRequestSent("Life", 7, RequestType::Ask);
    EXPECT_EQ(social.GetGiftsSentThisMonth({}), 2);
    EXPECT_EQ(social.GetGiftOfTheDay("friend", {"Key"}), "Key");
    // Once picked, a friend's gift stays the same for the day, even if the choice offered later no
    // longer contains it.
    EXPECT_EQ(social.GetGiftOfTheDay("friend", {"Treat"}), "Key");

    Engine::Clock::SetUtcNow(StartTime().AddMonths(1));
    EXPECT_EQ(social.GetGiftsSentThisMonth({}), 0);
    social.RecordRequestSent("Life", 1, RequestType::Gift);
    EXPECT_EQ(social.GetGiftsSentThisMonth({}), 1);
    // The lifetime count is not reset with the month: 2 + 1 = 3, while the monthly one has started
    // again at 1.
    EXPECT_EQ(social.GetTrackedData()->SentGiftsLifeTime.at("Life"), 3);
    EXPECT_EQ(social.GetGiftOfTheDay("friend", {"Treat"}), "Treat");
    EXPECT_EQ(social.GetGameBirthday("stranger"), "Not Available");
}

TEST_F(LoginTest, OnlyBoostsThatAreSpentCountAsUsed)
{
    Meta::IPlayerInventory& inventory = Inventory();
    const BoostDescription* boost = Boosts::ButterflyMagnet();
    inventory.Unlock(boost);
    inventory.AddInventory(boost, 5);
    inventory.SpendInventory(boost, 3);
    inventory.AddInventory(boost, 2);
    // Of 5 added, 3 spent and 2 more added, just the 3 count. A count taken from the change in
    // stock would come to 1.
    EXPECT_EQ(SocialTrackedData::Instance().GetTrackedData()->usedBoost.at(boost->Key()), 3);
    EXPECT_EQ(SocialTrackedData::Instance().GetMostUsedBoostKey({}), boost->Key());
}

TEST(SocialDialogBuilder, EachKindOfDialogGetsOnlyItsOwnSettings)
{
    SocialDialogBuilder::Builder builder;
    builder.AddNetwork(SocialNetwork::Facebook).ConfigRecipients({"chosen"}, 3).ConfigSuggestions({"suggested"});
    // Returns a copy, since the built dialog is a temporary that is gone after the call. The cast
    // to a reference throws bad_cast if the dialog is of another kind, which is how the None case
    // is checked.
    const auto request = [&](SocialDialogType type) {
        return dynamic_cast<FacebookAppRequestDialogConfiguration&>(*builder.SetConfig({type}).Build());
    };
    EXPECT_THROW(request(SocialDialogType::None), std::bad_cast);
    // The same builder holds recipients and suggestions all the time; the type chosen last decides
    // which of them reach the dialog.
    EXPECT_THAT(request(SocialDialogType::AppRequest).recipients, testing::ElementsAre("chosen"));
    EXPECT_THAT(request(SocialDialogType::AppRequest).suggests, testing::IsEmpty());
    EXPECT_THAT(request(SocialDialogType::MFS).recipients, testing::IsEmpty());
    EXPECT_THAT(request(SocialDialogType::MFS).suggests, testing::ElementsAre("suggested"));

    const auto scores = builder.AddNetwork(SocialNetwork::GoogleGameService).AddIdentifer("scores").Build();
    EXPECT_EQ(dynamic_cast<GooglePlayDialogConfiguration&>(*scores).identifier, "scores");
}

TEST(SocialData, AMergeKeepsTheFavouritesOfBothSides)
{
    SocialData sent;
    sent.favoriteIds = {"b", "c"};
    SocialData server;
    server.favoriteIds = {"a", "b"};
    server.CanAskForLives = false;

    const SocialData merged = SocialData::SocialDataResolve({}, sent, server);
    // The favourites become a union in which b, present on both sides, appears once. The server's
    // false for CanAskForLives doesn't carry over.
    EXPECT_THAT(merged.favoriteIds, testing::ElementsAre("a", "b", "c"));
    EXPECT_TRUE(merged.CanAskForLives);
}

TEST(SocialData, ATagThatOnlyThisDeviceHasChangedOutlastsAMerge)
{
    // The boost count stands for the progress in a record and so tells a tag that was cleared on
    // purpose from a record that has been lost.
    const auto with = [](const char* charm, int boostsUsed) {
        SocialData data;
        data.usedBoost = {{"Hammer", boostsUsed}};
        if (*charm) {
            data.CharmTag = {charm};
        }
        return data;
    };
    const auto merge = [&](const SocialData& sent, const char* onServer) {
        // The first record is the last state both sides shared, with tag "old" and 2 boosts. A
        // side has changed the tag if it differs from that.
        return SocialData::SocialDataResolve(with("old", 2), sent, with(onServer, 2)).CharmTag;
    };
    EXPECT_THAT(merge(with("new", 2), "old"), testing::ElementsAre("new"));
    // An empty tag with 3 boosts, more than the shared 2, is a real change and wins. With 0
    // boosts, as in the last case, the record has gone backwards, so the server's tag is kept.
    EXPECT_THAT(merge(with("", 3), "old"), testing::IsEmpty());
    EXPECT_THAT(merge(with("new", 2), "theirs"), testing::ElementsAre("theirs"));
    EXPECT_THAT(merge(with("", 0), "old"), testing::ElementsAre("old")) << "the device's record was lost";
}

} // namespace
} // namespace Tessarine
