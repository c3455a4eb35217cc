/*
 * Drives the message center by tapping its rows and checks the effect on lives, treats, pending
 * mail and what is sent to friends. Each test posts mail or uses an account that comes with some,
 * opens the map, sets the lives and lets the game settle before it reads the rows. The number of
 * lives matters throughout, because lives are offered just while there is room for them. Other
 * tests change the gifting lock, the clock, the network or the cloud save while mail is waiting
 * and expect the rows to follow.
 */
#include "content/maps/UpgradeItems.h"
#include "engine/io/Preferences.h"
#include "features/charms/screens/keyboard/CharmKeyboard.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/crafting/Recipes.h"
#include "features/rewards/screens/chicken/SurpriseChickenDialog.h"
#include "profile/cloud/VarnokStorage.h"
#include "shell/hud/Hud.h"
#include "shell/legal/AgeCompliance.h"
#include "social/SocialTest.h"
#include "social/screens/FriendSelectorDialog.h"
#include "social/screens/GiftMessageDialog.h"
#include "social/screens/MessageCell.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

using testing::HasSubstr;
using testing::Not;
using Testing::Screenshot;
using Testing::TapNamed;

class MessageCenterTest : public SocialTest {
protected:
    // Also opens gifting, which most tests here need. The test of locked gifts calls
    // SocialTest::OpenMapAs directly to go without it.
    void OpenMapAs(const char* account)
    {
        SocialTest::OpenMapAs(account);
        OpenGifting();
    }

    static void OpenMessages()
    {
        TapNamed("MapHudMessagesButton");
        Settle();
    }

    static std::string Rows() { return TextsIn("MessageCenter(Clone)"); }

    // Taps the first label that contains the text, in the order of the rows, so a text that fits
    // several rows picks the top one. FAIL ends just this helper; the test itself goes on.
    static void TapRow(std::string_view text)
    {
        for (const auto& cell : Showing<MessageCell>()) {
            for (const auto& label : cell->Owner().FindAllInChildren<Engine::Label>()) {
                if (Engine::Text::Contains(label->Text(), text)) {
                    Testing::Tap(label->Owner());
                    return;
                }
            }
        }
        FAIL() << "no row says " << text;
    }
};

TEST_F(MessageCenterTest, TheSampleMailIsAcceptedAnsweredAndRepliedTo)
{
    OpenMapAs(ROBIN);
    SetLives(3);
    OpenMessages();
    Screenshot("Messages");
    EXPECT_THAT(Rows(), HasSubstr("Mira and 1 more sent you 2 lives!"));
    EXPECT_EQ(Showing<MessageCell>().size(), 5u);
    EXPECT_EQ(Showing<MessageCell>()[1]->Owner().FindChild("Charms")->ChildCount(), 3);

    // Kept to compare later: when the row above it is accepted, this same cell must move up and
    // not be built anew.
    const auto treat = Showing<MessageCell>()[1];
    TapRow("2 lives");
    // Follows the first tap with no pause, so it falls into the time in which the first gift is
    // being accepted and must have no effect. The treat is taken further down, once things have
    // settled.
    TapRow("sent you a treat");
    Settle();
    EXPECT_EQ(Showing<MessageCell>()[0], treat) << "what still waits keeps its row";
    EXPECT_EQ(Metagame().CurrentLives(), 5);
    EXPECT_EQ(Inventory().QuantityInInventory(InventoryItems::BronzeTreatGifted()), 0) << "a double tap";
    for (const char* row : {"up to two weeks", "sent you a treat", "sent you a favorite"}) {
        TapRow(row);
        Settle();
    }
    EXPECT_EQ(Inventory().QuantityInInventory(InventoryItems::BronzeTreatGifted()), 1);
    EXPECT_TRUE(SocialTrackedData::Instance().HasSentMeFavorite("100000009"));

    TapNamed("ReplyButton");
    // Fetches while the reply is open, so the dialog has to survive a refresh of the mail beneath
    // it.
    Fetch();
    // Nothing can be sent until the reply has some content.
    EXPECT_FALSE(Engine::FindObject("SendButton")->Find<Engine::Button>()->IsInteractable());
    Showing<GiftMessageDialog>().at(0)->OnKeyboardClosed({"animalsea_1_whale", " ", "achiever_star"});
    Settle();
    Screenshot("Reply");
    TapNamed("SendButton");
    Settle();
    Screenshot("Replied");
    // The charms are joined with commas in the order chosen, and a blank counts as one of them,
    // hence the ", ," in the middle.
    EXPECT_EQ(LastSent()["data"],
              R"({"type":"gift","key":"CharmMessage","charms":"animalsea_1_whale, ,achiever_star"})");
    EXPECT_EQ(Showing<MessageCell>().size(), 1u) << "only the life that there is no room for";

    TapNamed("RequestsTab");
    StepSeconds(2);
    Settle();
    Screenshot("Requests");
    EXPECT_EQ(Showing<MessageCell>().size(), 4u) << "an ask and three suggestions";
    TapRow("Kenji is asking for a life");
    Settle();
    Screenshot("Gift");
    TapNamed("MessageBox");
    StepSeconds(1);
    Showing<CharmKeyboard>().at(0)->OnCloseClick();
    TapNamed("SendButton");
    Settle();
    // Answering an ask sends the gift to the friend who asked, and the row leaves the list once it
    // is sent.
    EXPECT_EQ(LastSent()["to"][0], "100000006");
    EXPECT_THAT(Rows(), Not(HasSubstr("Kenji")));

    Facebook().Logout();
    Settle();
    Screenshot("MessagesLoggedOut");
    // Includes inactive objects, so rows that were merely hidden at the logout would be found as
    // well.
    EXPECT_THAT(Engine::Stage().FindAllInChildren<MessageCell>(Engine::Inactive::Include), testing::IsEmpty());
    EXPECT_TRUE(Engine::FindObject("NotConnected"));
}

TEST_F(MessageCenterTest, AnAcceptedGiftIsCountedAsTheLivesBarAndTheChickenCount)
{
    OpenMapAs(ROBIN);
    Inventory().Unlock(Recipes::BronzeTreat());
    Inventory().AddInventory(InventoryItems::BronzeTreat(), 2);
    // The upgrade makes room beyond the usual five lives, so 4 + 2 can be accepted in full and
    // shown as 6.
    Inventory().AddInventory(UpgradeItems::HeartUpgrade(), 1);
    SetLives(4);
    OpenMessages();
    TapRow("2 lives");
    EXPECT_EQ(TextOf("Receipt/Text"), "Your lives: 6");
    Settle();
    TapRow("sent you a treat");
    // The 2 treats already owned and the 1 that was given are separate inventory items, but the
    // receipt adds them up to 3.
    EXPECT_EQ(TextOf("Receipt/Text"), "Treats for your chicken: 3");
}

TEST_F(MessageCenterTest, AMessageWaitsUntilItsReplyHasReachedTheFriend)
{
    OpenMapAs(ROBIN);
    OpenMessages();
    // The cancelled reply has to come first: it leaves the message and its button in place for the
    // second pass, whereas the sent one removes them.
    for (const char* ending : {"cancel", "send"}) {
        Engine::Settings::Set("social.dialog", ending);
        TapNamed("ReplyButton");
        Settle();
        Showing<GiftMessageDialog>().at(0)->OnKeyboardClosed({"achiever_star"});
        TapNamed("SendButton");
        Settle();
        EXPECT_EQ(Engine::FindObject("ReplyButton") != nullptr, ending == std::string_view("cancel"));
    }
}

TEST_F(MessageCenterTest, BeforeTheirLevelGiftsWaitAndDoNotExpire)
{
    // Leaves gifting closed, unlike the OpenMapAs of this fixture.
    SocialTest::OpenMapAs(ROBIN);
    SetLives(3);
    EXPECT_EQ(TextOf("MapHudMessagesButton/Badge/Text"), "1") << "only a message can be answered";
    OpenMessages();
    Screenshot("MessagesLocked");
    EXPECT_THAT(Rows(), HasSubstr("until you have won level 28"));
    EXPECT_THAT(Rows(), Not(HasSubstr("two weeks")));
    TapRow("2 lives");
    EXPECT_THAT(TextsIn("GenericDialog(Clone)"), HasSubstr("level 28"));
    TapNamed("OkButton");
    // Tapping the gift just explains the lock; the lives stay at 3 and the gift goes on waiting.
    EXPECT_EQ(Metagame().CurrentLives(), 3);

    // Lists the dates of gifts and then requests in their stored order, so comparing two lists
    // shows a lost, moved or newly dated entry alike.
    const auto waiting = [] {
        std::vector<std::int64_t> dates;
        std::ranges::transform(Requests().GetAllPendingGifts(), std::back_inserter(dates), &GiftObject::SentDate);
        std::ranges::transform(Requests().GetAllPendingRequests(), std::back_inserter(dates), &RequestObject::SentDate);
        return dates;
    };
    const std::vector<std::int64_t> mail = waiting();
    // Well past the two weeks after which lives and asks otherwise expire, but the time doesn't
    // count while gifting is locked.
    Engine::Clock::SetUtcNow(StartTime().AddDays(25));
    EXPECT_EQ(waiting(), mail) << "each keeps its date, and so its place";
    // The waiting time starts to run here, on day 25. Day 30 is just 5 days later, so nothing is
    // lost yet; by day 60 it has been 35 days and some mail has expired.
    OpenGifting();
    Engine::Clock::SetUtcNow(StartTime().AddDays(30));
    EXPECT_EQ(waiting(), mail);
    Engine::Clock::SetUtcNow(StartTime().AddDays(60));
    // Fewer, not none: a Favorite, for one, doesn't expire.
    EXPECT_LT(waiting().size(), mail.size());
}

TEST_F(MessageCenterTest, TheLiveHubHasThemTooOnceGiftingIsOpen)
{
    StartAs(ROBIN, 28);
    Inventory().Unlock(ConstellationUnlockables::SurpriseChickenFeatureUnlock());
    OpenGifting();
    DialogManager::Instance()->ShowDialog(Hud::Instance()->GetDailyHubPrefab());
    Settle();
    // Index 3 is the fourth tab, the one that a child doesn't get in the next test.
    const auto tab = Engine::FindObject("NavButtons")->Child(3);
    EXPECT_TRUE(tab->FindDescendant("Badge")->IsActiveSelf());
    Testing::Tap(*tab);
    Settle();
    Screenshot("HubMessages");
    TapRow("sent you a treat");
    EXPECT_EQ(Inventory().QuantityInInventory(InventoryItems::BronzeTreatGifted()), 1);

    // Asking from the chicken's dialog must request a treat and not a life, as the data of the
    // last request shows.
    Showing<SurpriseChickenDialog>().at(0)->OnAskButtonClicked();
    Settle();
    Screenshot("HubAsk");
    Testing::Tap(Showing<FriendSelectorCell>().at(0)->Owner());
    TapNamed("AskButton");
    Settle();
    EXPECT_EQ(LastSent()["data"], R"({"type":"request","key":"BronzeTreat"})");
}

TEST_F(MessageCenterTest, TheLiveHubHasNoneForAChild)
{
    BootHavingWon(28);
    Inventory().Unlock(ConstellationUnlockables::SurpriseChickenFeatureUnlock());
    // Set before the hub is opened, so that it is built without the messages tab: three buttons
    // remain.
    Engine::Preferences::SetInt(AgeCompliance::savedUserCompliant, 0);
    DialogManager::Instance()->ShowDialog(Hud::Instance()->GetDailyHubPrefab());
    Settle();
    Screenshot("HubOfAChild");
    EXPECT_EQ(Engine::FindObject("NavButtons")->ChildCount(), 3);
    EXPECT_FALSE(Engine::FindObject("MessageCenter(Clone)"));
}

TEST_F(MessageCenterTest, LivesAreOfferedOnlyWhileThereIsRoomWhereverTheOthersCameFrom)
{
    OpenMapAs(ROBIN);
    SetLives(3);
    OpenMessages();
    EXPECT_THAT(Rows(), HasSubstr("2 lives!"));
    // Fills the lives from 3 to 5 without touching the mail, so the open list has to notice the
    // change by itself.
    Metagame().GainLife(2);
    Settle();
    EXPECT_THAT(Rows(), Not(HasSubstr("2 lives!")));
    // A tap on this row accepts nothing: six gifts are still waiting after it.
    TapRow("up to two weeks");
    EXPECT_EQ(Requests().GetAllPendingGifts().size(), 6u);
}

TEST_F(MessageCenterTest, ALifeWithCharmsThatHadNoRoomShowsThemOnceALifeIsSpent)
{
    Post(TOBIAS, R"({"type":"gift","key":"Life","charms":"achiever_star"})");
    Post(TOBIAS, R"({"type":"gift","key":"Favorite"})");
    OpenMapAs(ASH);
    OpenMessages();
    EXPECT_FALSE(Engine::FindObject("Charms"));
    // Goes from room to none and back to room with the list open. Both rows stay each time; at 5
    // lives just the charms are withheld.
    for (const int lives : {3, 5, 4}) {
        SetLives(lives);
        Settle();
        Screenshot(fmt::format("CharmsWith{}Lives", lives));
        EXPECT_EQ(Showing<MessageCell>().size(), 2u);
        EXPECT_EQ(Engine::FindObject("Charms") != nullptr, lives < 5);
    }
    TapRow("sent you a life");
    Settle();
    // The life is accepted at 4, the last value of the loop, and so fills the last place.
    EXPECT_EQ(Metagame().CurrentLives(), 5);
}

TEST_F(MessageCenterTest, AGroupNamesOnlyThoseWhoseGiftsAreInIt)
{
    constexpr const char* A_LIFE = R"({"type":"gift","key":"Life"})";
    // A life with charms gets a row of its own, so its sender must not be counted in the group of
    // plain lives, neither as a name nor as "1 more".
    Post(TOBIAS, R"({"type":"gift","key":"Life","charms":"achiever_star"})");
    Post(MIRA, A_LIFE);
    OpenMapAs(ASH);
    SetLives(1);
    OpenMessages();
    EXPECT_THAT(Rows(), HasSubstr("Mira sent you a life!"));
    Post(INES, A_LIFE);
    Fetch();
    EXPECT_THAT(Rows(), HasSubstr("Mira and 1 more sent you 2 lives!"));
}

TEST_F(MessageCenterTest, OfflineItSaysSoAndFillsOnceTheNetworkIsBack)
{
    BootHavingWon(CROWDED_LEVEL);
    TapNamed("PlayButton");
    WaitForMap();
    // The login is made to fail at the server first and then loses the network, so the list opens
    // with a connection still wanted.
    Server().Fail("/graph/me", 503);
    Facebook().Login();
    Phone().Network().SetOnline(false);
    OpenMessages();
    EXPECT_THAT(Rows(), HasSubstr("can't be reached"));
    TapNamed("TryAgainButton");
    // Trying again while offline must not leave the list claiming to connect.
    EXPECT_THAT(Rows(), Not(HasSubstr("Connecting")));

    Server().Heal();
    Phone().Network().SetOnline(true);
    // No button is tapped here: the rows have to appear by themselves once the network is back.
    Settle();
    EXPECT_THAT(Showing<MessageCell>(), Not(testing::IsEmpty()));
}

TEST_F(MessageCenterTest, OffersNothingThatAnotherDeviceHasAcceptedWhileTheMapLayOpen)
{
    OpenMapAs(ROBIN);
    SetLives(3);
    Persistence::VarnokStorage::Instance().DoIndependentNetworkSaves(true);
    WaitForAnswers();
    Engine::Json save;
    // Goes through all the saves and keeps the last one that holds pending gifts, since other
    // saves may lack that part.
    for (const auto& request : Server().Requests("/cloudsave")) {
        if (Engine::Text::Contains(request.body, R"("PendingGifts")")) {
            save = request.BodyAsJson();
        }
    }
    // A reference into the live record, so it has to be used before the next merge can change the
    // list it points into.
    const std::string& treat = Requests().GetTrackedData().PendingGifts.at("BronzeTreat").at(0).RequestId;
    // Marks the treat as settled in the server's copy, just as a device that had accepted it
    // would. The list must drop it and keep the rest.
    save["dto"]["SettledRequestIds"].push_back(treat);
    PostNextSave(save);

    OpenMessages();
    WaitForAnswers();
    EXPECT_THAT(Rows(), Not(HasSubstr("sent you a treat")));
    EXPECT_THAT(Rows(), HasSubstr("2 lives!"));

    // The other device now reports 5 lives in place of 3. The lives on offer have to go after the
    // merge, although nobody tapped them.
    SaveElsewhere({{"InventoryData", R"("Life":3)", R"("Life":5)"}});
    Persistence::VarnokStorage::Instance().DoBundledNetworkSave(true);
    WaitForAnswers();
    EXPECT_THAT(Rows(), Not(HasSubstr("2 lives!"))) << "there is no room for them";
}

TEST_F(MessageCenterTest, WithTheServerDownMailIsAcceptedAndNothingCountsAsSent)
{
    OpenMapAs(ROBIN);
    SetLives(3);
    OpenMessages();
    Server().Stop();
    // Accepting needs no server: the lives go from 3 to 5 at once.
    TapRow("2 lives");
    EXPECT_EQ(Metagame().CurrentLives(), 5);

    TapNamed("RequestsTab");
    Settle();
    TapRow("Kenji is asking for a life");
    Settle();
    TapNamed("SendButton");
    Settle();
    // The gift never left, so the ask keeps its row and the friend must not be blocked as though
    // it had.
    EXPECT_THAT(Rows(), HasSubstr("Kenji is asking for a life"));
    EXPECT_TRUE(SocialUtils::IsRequestAllowed(RequestType::Gift, GiftType::Life, "100000006"));

    Facebook().Logout();
    Facebook().Login();
    Settle();
    EXPECT_FALSE(Facebook().IsAuthenticated());
}

TEST_F(MessageCenterTest, WhatDoesNotFitIsCounted)
{
    // With 20 rows at most, 24 gifts leave 4 to be counted in the last line.
    Post(MIRA, R"({"type":"gift","key":"Favorite"})", 24);
    OpenMapAs(ASH);
    OpenMessages();
    EXPECT_EQ(Showing<MessageCell>().size(), 20u);
    EXPECT_THAT(Rows(), testing::EndsWith("Invite friends|More gifts waiting: 4"));

    // Uses 24 different senders, 100000002 to 100000025, since equal asks from one friend are
    // merged into a single request. Again 24 - 20 = 4 are left over.
    for (int sender = 100000002; sender < 100000026; ++sender) {
        Post(std::to_string(sender).c_str(), R"({"type":"request","key":"Life"})");
    }
    Fetch();
    TapNamed("RequestsTab");
    Settle();
    EXPECT_THAT(Rows(), testing::EndsWith("More requests waiting: 4"));
}

TEST_F(MessageCenterTest, APlayerWithoutLivesAllowsFriendsAndAsksThemOnce)
{
    Engine::Settings::Set("social.withhold", "user_friends");
    OpenMapAs(ASH);
    SetLives(0);
    Hud::Instance()->ShowOutOfLivesDialog(false);
    Settle();
    Screenshot("OutOfLives");
    EXPECT_EQ(TextOf("AskFriendsButton/Text"), "Find friends");
    TapNamed("AskFriendsButton");
    Settle();
    Screenshot("SelectorWithoutPermission");
    // Spoils just one answer to the friends query, so the repeat can succeed. The error it logs is
    // announced before the tap that causes it.
    Server().Garble("/me/friends", "<html>", 1);
    Testing::ExpectError("decoding failed");
    TapNamed("AllowButton");
    const auto isLooking = [] {
        return Engine::Text::Contains(TextsIn("FriendSelectorDialog(Clone)"), "Looking for your friends");
    };
    EXPECT_TRUE(WaitUntil(isLooking));
    Screenshot("SelectorWaiting");
    // The longer limit of 12 allows for the pause before the query is repeated.
    EXPECT_TRUE(WaitUntil([] { return !Showing<FriendSelectorCell>().empty(); }, 12));
    EXPECT_EQ(Showing<FriendSelectorCell>().size(), 11u);
    Testing::PressBack();
    Settle();

    TapNamed("AskFriendsButton");
    Settle();
    Testing::Tap(Showing<FriendSelectorCell>().at(1)->Owner());
    Testing::Tap(Showing<FriendSelectorCell>().at(2)->Owner());
    Settle();
    Screenshot("Selector");
    TapNamed("AskButton");
    Settle();
    EXPECT_EQ(LastSent(), Engine::Json({{"to", {MIRA, TOBIAS}}, {"data", R"({"type":"request","key":"Life"})"}}));

    // The first ask put the friends on hold, so a second one is met with a notice instead of the
    // selector.
    TapNamed("AskFriendsButton");
    EXPECT_THAT(TextsIn("GenericDialog(Clone)"), HasSubstr("Already Asked"));
}

TEST_F(MessageCenterTest, APlayerWithoutLivesHearsOfThoseThatWait)
{
    // This account has lives waiting in its mail, so being out of lives leads to a notice. One tap
    // on its button must also get rid of the out-of-lives dialog.
    OpenMapAs(ROBIN);
    SetLives(0);
    Hud::Instance()->ShowOutOfLivesDialog(false);
    TapNamed("OkButton");
    Settle();
    EXPECT_FALSE(Engine::FindObject("OutOfLivesDialog(Clone)"));
}

} // namespace
} // namespace Tessarine
