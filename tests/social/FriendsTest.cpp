/*
 * Plays the social features against a test server: friends on the map and their cards, the friends
 * tab, the leaderboards of a level and the data behind them. Most tests open the map as a given
 * user or with some levels won, tap objects by name, and let the game settle before they read
 * texts, because answers arrive in later frames. Faults and delays are set on Server, whose
 * request counts show what the game really asked for. The last tests call Facebook and
 * FriendProgressManager directly.
 */
#include "engine/assets/Resources.h"
#include "engine/scene/Template.h"
#include "engine/scene/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "level/dialogs/GameOverDialog.h"
#include "level/dialogs/ObjectiveBanner.h"
#include "map/islands/LevelNode.h"
#include "social/SocialTest.h"
#include "social/friends/FriendPicture.h"
#include "social/friends/FriendsContent.h"
#include "social/friends/FriendsExpandedList.h"
#include "social/friends/FriendsOnNode.h"
#include "social/friends/ProfileDialog.h"
#include "social/leaderboards/LeaderBoardDescription.h"
#include "social/leaderboards/PerLevelLeaderBoardCells.h"
#include "social/leaderboards/PerLevelLeaderBoardWidget.h"
#include "social/screens/GiftMessageDialog.h"
#include "support/engine/Sandbox.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

using Engine::Json;
using testing::ElementsAre;
using testing::HasSubstr;
using Testing::Screenshot;
using Testing::TapNamed;

class FriendsTest : public SocialTest {
protected:
    static std::vector<Engine::Handle<FriendPicture>> PicturesOn(int level)
    {
        return Node(level)->FriendsOnNode()->Pictures();
    }

    static void TapOnMap(Engine::Handle<FriendPicture> picture)
    {
        // The picture stands in the world and a tap needs a point on the screen, so its position
        // goes through the camera.
        Testing::Tap(Engine::Vec2(Engine::Camera::Main()->WorldToScreen(picture->Owner().Position())));
        Settle();
    }

    /// The names on the leaderboard of a level, in order.
    static std::string BoardOf(int level)
    {
        // Opens the level, reads the board and closes everything again, so a test can call this
        // several times in a row. It must start from the map with no dialog open.
        TapNode(level);
        Settle();
        Screenshot(fmt::format("Board{}{}", level, Facebook().IsAuthenticated() ? "" : "LoggedOut"));
        std::vector<std::string> names;
        for (const auto& label : PerLevelLeaderBoardWidget::InstanceGO()->FindAllInChildren<Engine::Label>()) {
            // Other labels on the board are passed over. The names come out in the order in which
            // the search meets the labels, which stands for the order on the board.
            if (label->Owner().Name() == "Name" || label->Owner().Name() == "Text") {
                names.push_back(label->Text());
            }
        }
        EXPECT_TRUE(DialogManager::Instance()->TopDialog()->Find<ObjectiveBanner>()) << "it covers nothing";
        Testing::PressBack();
        Settle();
        EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());
        return Engine::Text::Join(names, ", ");
    }
};

TEST_F(FriendsTest, FriendsStandOnTheMapAndAStackSpreadsIntoCards)
{
    OpenMapAs(ROBIN);
    Screenshot("Map");
    ASSERT_EQ(PicturesOn(CROWDED_LEVEL).size(), 2u);
    // This handle turns false once the picture is replaced, which is how the wait below knows that
    // the map has taken in the news.
    const auto last = PicturesOn(CROWDED_LEVEL)[0];
    // Fires the news twice within one frame, as when two answers arrive together. The pictures
    // that replace the old ones must be fully opaque from the start.
    for (int answersInOneFrame = 0; answersInOneFrame < 2; ++answersInOneFrame) {
        FriendProgressManager::Instance().loaded();
    }
    ASSERT_TRUE(WaitUntil([&] { return !last; }));
    EXPECT_EQ(PicturesOn(CROWDED_LEVEL)[0]->Owner().Find<Engine::CanvasGroup>()->Alpha(), 1)
        << "the news makes it blink";

    TapOnMap(PicturesOn(CROWDED_LEVEL)[0]);
    // The first tap has spread the stack. Going back must fold it up again without leaving the
    // map.
    Testing::PressBack();
    Settle();
    EXPECT_EQ(SceneName(), "IslandMapMain");
    EXPECT_THAT(Showing<FriendsExpandedList>(), testing::IsEmpty());

    TapOnMap(PicturesOn(CROWDED_LEVEL).at(0));
    Screenshot("Row");
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());
    const auto row = Showing<FriendsExpandedList>().at(0);
    // News that arrives while the row is open must neither close it nor list anyone twice. The row
    // holds four people although the stack drew only two pictures.
    Facebook().RequestFriends();
    Settle();
    std::vector<std::string> names;
    for (const auto& picture : row->Owner().FindAllInChildren<FriendPicture>()) {
        names.push_back(Facebook().GetProfile(picture->Uid())->firstName);
    }
    EXPECT_THAT(names, ElementsAre("Robin", "Amara", "Bram", "Élodie"));

    row->CenterOnUser("100000007");
    row->OpenProfile("100000007");
    Settle();
    Screenshot("FriendCard");
    EXPECT_FALSE(row);
    EXPECT_THAT(TextsIn("FriendsProfileDialog(Clone)"),
                testing::AllOf(HasSubstr("Amara Okafor"), HasSubstr("Level 12")));
    // Before OpenGifting, asking just brings up a dialog that names level 28. The same button
    // sends a request further down.
    TapNamed("AskButton");
    EXPECT_THAT(TextsIn("GenericDialog(Clone)"), HasSubstr("level 28"));
    TapNamed("OkButton");

    OpenGifting();
    TapNamed("GiftButton");
    TapNamed("SendButton");
    Settle();
    Screenshot("FriendCardSent");
    EXPECT_TRUE(Engine::FindObject("GiftOfTheDay/Sent"));
    EXPECT_FALSE(Engine::FindObject("GiftButton")->Find<Engine::Button>()->IsInteractable());

    TapNamed("AskButton");
    Settle();
    EXPECT_EQ(LastSent()["data"], R"({"type":"request","key":"BronzeTreat"})");
    TapNamed("MessageButton");
    Settle();
    // Hands the dialog the keyboard's result directly, a list with one charm, whose name then
    // appears in the data sent.
    Showing<GiftMessageDialog>().at(0)->OnKeyboardClosed({"animalsea_1_whale"});
    Settle();
    Screenshot("FriendCardMessage");
    TapNamed("SendButton");
    Settle();
    EXPECT_EQ(LastSent()["data"], R"({"type":"gift","key":"CharmMessage","charms":"animalsea_1_whale"})");
    Screenshot("FriendCardAsked");
    Testing::PressBack();
    Settle();

    TapOnMap(PicturesOn(5).at(0));
    EXPECT_THAT(TextsIn("FriendsProfileDialog(Clone)"), HasSubstr("Priya"));
    // Logging out with a friend's card open must close the card and clear the friends from the
    // map. The player's own picture stays and now opens a card that offers to connect.
    Facebook().Logout();
    Settle();
    EXPECT_FALSE(ProfileDialog::ProfileDialogIsOpen());
    EXPECT_THAT(PicturesOn(5), testing::IsEmpty());
    TapOnMap(PicturesOn(CROWDED_LEVEL).at(0));
    Screenshot("CardLoggedOut");
    EXPECT_THAT(TextsIn("PlayerProfileDialog(Clone)"), testing::AllOf(HasSubstr("You"), HasSubstr("Connect")));
}

TEST_F(FriendsTest, TheTabListsEachFriendOnceThroughLoginsAndTheHourlyNews)
{
    OpenMapHavingWon(3);
    TapNamed("MapHudFriendsButton");
    Settle();
    Screenshot("FriendsLoggedOut");
    TapNamed("ConnectButton");
    WaitForFriends();
    StepSeconds(6);
    EXPECT_GT(Engine::FindObject("HeaderAnchor")->AnchoredPosition().y, 0) << "the login has reloaded the map beneath";
    // Going to the mini map and back makes the tab open afresh.
    TapNamed("MapHudMiniMapButton(Clone)");
    TapNamed("MapHudFriendsButton(Clone)");
    Settle();
    Screenshot("Friends");
    EXPECT_THAT(TextsIn("FriendsContent(Clone)/List"),
                testing::ContainsRegex("Mira Thistlewood.Level.53.*Tobias.*Priya"));

    std::size_t loads = Server().Requests("/me/friends").size();
    // Coming back after a second costs no request; after a minute more it costs one. The count in
    // loads is not renewed between the rounds, so the second expects loads + 1.
    for (const double secondsLater : {1, 60}) {
        StepSeconds(secondsLater);
        TapNamed("MapHudMiniMapButton(Clone)");
        TapNamed("MapHudFriendsButton(Clone)");
        Settle();
        EXPECT_EQ(Server().Requests("/me/friends").size(), loads + (secondsLater < 60 ? 0 : 1));
    }
    loads = Server().Requests("/me/friends").size();
    // At a thousand times the speed an hour passes in 3.6 s. The scale goes back to 1 before
    // settling, so that later waits are ordinary ones.
    Engine::Time::SetScale(1000);
    EXPECT_TRUE(StepUntil([&] { return Server().Requests("/me/friends").size() > loads; }));
    Engine::Time::SetScale(1);
    Settle();
    // The list has been filled several times by now, so anyone listed twice would push the count
    // above eight.
    EXPECT_EQ(Showing<FriendListCell>().size(), 8u);

    OpenGifting();
    TapNamed("FriendsContent(Clone)/Player");
    Settle();
    Screenshot("OwnCard");
    TapNamed("PlayerProfileDialog(Clone)/Panel/Content/Buttons/GiftButton");
    TapNamed("SelectAll");
    TapNamed("SendButton");
    Settle();
    // The month's total counts gifts and not requests: these eleven went out in two.
    EXPECT_EQ(SocialTrackedData::Instance().GetGiftsSentThisMonth({}), 11);
    EXPECT_THAT(TextsIn("PlayerProfileDialog(Clone)"), HasSubstr("11"));
    EXPECT_EQ(Server().Requests("/graph/apprequests").size(), 2u) << "one for each kind of gift";

    Facebook().Logout();
    Settle();
    // Inactive cells are searched too, so a list that was merely hidden would fail here.
    EXPECT_THAT(Engine::Stage().FindAllInChildren<FriendListCell>(Engine::Inactive::Include), testing::IsEmpty());
}

TEST_F(FriendsTest, FriendsWhoCouldNotBeReachedAreAskedForAgain)
{
    OpenMapHavingWon(3);
    Server().Fail("/cloudsave", 503);
    Facebook().Login();
    // The tab must be opened after the failure is known, so that it shows the failed state and its
    // button.
    ASSERT_TRUE(WaitUntil([] { return FriendProgressManager::Instance().HasFailed(); }));
    WaitForMap();
    TapNamed("MapHudFriendsButton");
    Settle();
    Screenshot("FriendsNotReached");
    EXPECT_THAT(TextsIn("FriendsContent(Clone)/List"), HasSubstr("can't be reached"));

    Server().Heal();
    TapNamed("TryAgainButton");
    Settle();
    EXPECT_THAT(Showing<FriendListCell>(), testing::Not(testing::IsEmpty()));
}

TEST_F(FriendsTest, OfflineTheTabSaysSoAndFillsOnceTheNetworkIsBack)
{
    OpenMapHavingWon(3);
    Server().Fail("/graph/me", 503);
    Facebook().Login();
    Phone().Network().SetOnline(false);
    TapNamed("MapHudFriendsButton");
    Settle();
    EXPECT_THAT(TextsIn("FriendsContent(Clone)/List"), HasSubstr("can't be reached"));

    Server().Heal();
    // No button is pressed here: the return of the network has to start the new attempt by itself.
    // The server is healed first, so that this attempt can succeed.
    Phone().Network().SetOnline(true);
    Settle();
    EXPECT_THAT(Showing<FriendListCell>(), testing::Not(testing::IsEmpty()));
}

TEST_F(FriendsTest, TheMiniMapMovesThePlayerAfterALoginBesideIt)
{
    OpenMapHavingWon(17);
    TapNamed("MapHudFriendsButton");
    Settle();
    TapNamed("ConnectButton");
    WaitForFriends();
    StepSeconds(1);
    EXPECT_TRUE(Engine::FindObject("SocialSdkNotice(Clone)")) << "it went with the old map";
    StepSeconds(5);
    TapNamed("MapHudMiniMapButton(Clone)");
    Settle();
    TapNamed("MiniMapCard_Island01");
    WaitForMap();
    EXPECT_EQ(IslandOnShow(), "Island01");
}

TEST_F(FriendsTest, LoggedOutThePlayerIsRankedAmongTheStars)
{
    OpenMapHavingWon(3);
    // The three levels put the player in different places: between 3 and 2 stars, above 3 stars,
    // and between 2 stars and 1. Connect keeps third place in all of them.
    EXPECT_EQ(BoardOf(2), "3 stars, You, Connect, 2 stars, 1 star");
    EXPECT_EQ(BoardOf(3), "You, 3 stars, Connect, 2 stars, 1 star");
    EXPECT_EQ(BoardOf(1), "3 stars, 2 stars, Connect, You, 1 star");
}

TEST_F(FriendsTest, APromptToConnectGivesWayToTheFriends)
{
    constexpr int NEXT_LEVEL = 4;
    constexpr const char* PROMPT = "PerLevelLeaderBoardLogin(Clone)";
    OpenMapHavingWon(NEXT_LEVEL - 1);
    TapNode(NEXT_LEVEL);
    // The prompt does not come with every opening, so the level is closed and opened again until
    // it does. The count starts at 1 for the tap above and stops the loop at 50.
    for (int openings = 1; !Engine::FindObject(PROMPT) && openings < 50; ++openings) {
        Testing::PressBack();
        Settle();
        TapNode(NEXT_LEVEL);
    }
    Settle();
    Screenshot("LoginPrompt");
    TapNamed("PerLevelLeaderBoardLogin(Clone)/Board/ConnectButton");
    WaitForFriends();
    Settle();
    EXPECT_FALSE(Engine::FindObject(PROMPT));
    EXPECT_THAT(Showing<PerLevelLeaderBoardCellPlayer>(), testing::Not(testing::IsEmpty()));
}

TEST_F(FriendsTest, ManyFriendsAreRankedWithoutStarsButNotOffline)
{
    OpenMapAs(ROBIN);
    // The pattern fixes places, not people: six entries, Invite in seventh place, two more, and
    // Robin last of ten.
    EXPECT_THAT(BoardOf(1), testing::MatchesRegex("([^,]+, ){6}Invite, [^,]+, [^,]+, Robin A"));
    // Without the network the friends give way to the stars, but Robin is still logged in, so the
    // board says Invite and not Connect.
    Phone().Network().SetOnline(false);
    EXPECT_EQ(BoardOf(2), "3 stars, You, Invite, 2 stars, 1 star");
}

TEST_F(FriendsTest, AFewFriendsAreRankedAmongTheStars)
{
    OpenMapAs(ROBIN, 34);
    EXPECT_EQ(BoardOf(35), "3 stars, Invite, Mira T, Tobias F, 2 stars, 1 star, Robin A");
}

TEST_F(FriendsTest, ALoginFillsTheLeaderBoardThatIsOpenAndAWinShowsItAgain)
{
    OpenMapHavingWon(3);
    TapNode(2);
    TapNamed("LeaderBoardFacebookCell(Clone)");
    WaitForFriends();
    StepSeconds(6);
    // The board was open during the login and has to fill in place, without being opened again.
    EXPECT_EQ(Showing<PerLevelLeaderBoardCellPlayer>().size(), 9u);

    TapNamed("PlayButton");
    WaitForScene("GameScene");
    StepSeconds(4);
    // The board must go with the map, so the dialogs below have to bring up one of their own.
    EXPECT_FALSE(PerLevelLeaderBoardWidget::InstanceGO());
    for (const char* dialog : {"WinDialog", "LosePostGameDialog"}) {
        const auto shown = GameOverDialog::Create(Engine::LoadTemplate(dialog), "The End", 9000, {}, nullptr);
        StepSeconds(3);
        Screenshot(dialog);
        EXPECT_EQ(Showing<PerLevelLeaderBoardCellPlayer>().size(), 9u);
        TapNamed("LeaderBoardTopPlaceCell(Clone)/Portrait");
        EXPECT_TRUE(ProfileDialog::ProfileDialogIsOpen());
        // The dialog is closed while a profile lies on top of it. No picture may stay behind, or
        // it would spoil the next round.
        shown->Find<GameOverDialog>()->CloseThenCallback({});
        Settle();
        EXPECT_THAT(Showing<FriendPicture>(), testing::IsEmpty());
    }
}

TEST_F(FriendsTest, DamagedFriendsCostOnlyThemselves)
{
    // Progress and social data travel as JSON text inside the JSON document, so they are turned
    // into text here before they are wrapped.
    const auto documentOf = [](const char* id, const char* version, Json progress, Json social = {}) {
        const Json blobs{{"LevelProgressData", Engine::ToText(progress)}, {"SocialData", Engine::ToText(social)}};
        return Json{{"account", id}, {"dto", {{"appVersion", version}, {"dataBlobs", blobs}}}};
    };
    constexpr int LARGEST = std::numeric_limits<int>::max();
    // The entries go wrong in different ways: numbers at the limits of int and a huge list of
    // unknown charms, a different version, progress that is no object, and blobs that are just a
    // number. The entry for INES is the ordinary one.
    const Json documents{
        documentOf(MIRA, "1.0.0", {{"HighestLevelCompleted", LARGEST}},
                   {{"DaysSinceInstall", -LARGEST - 1}, {"CharmTag", std::vector<std::string>(900, "no such charm")}}),
        documentOf(TOBIAS, "1.1.0", {{"HighestLevelCompleted", 3}}),
        documentOf(INES, "1.0.9", {{"HighestLevelCompleted", 60}}),
        documentOf("100000006", "", "rubbish"),
        {{"account", "100000007"}, {"dto", {{"dataBlobs", 7}}}},
    };
    OpenMapAs(ASH);
    Server().Garble("/pictures/", "no picture");
    Server().Garble("/cloudsave", Engine::ToText({{"data", documents}}), 1);
    Facebook().RequestFriends();
    Settle();

    const FriendProgressManager& progress = FriendProgressManager::Instance();
    // TOBIAS, with version 1.1.0, and the account whose blobs are a number drop out. MIRA and the
    // account with rubbish stay in the list but count as having no progress, which leaves INES
    // alone in the next check.
    EXPECT_THAT(progress.FriendIDs(), ElementsAre(MIRA, INES, "100000006"));
    EXPECT_THAT(progress.GetFriendIDsWithAnyProgress(), ElementsAre(INES));
    EXPECT_EQ(progress.GetNextLevelForFriend(INES), 60);

    ProfileDialog::Create(Engine::LoadTemplate("FriendsProfileDialog"), *Facebook().GetProfile(MIRA), 0, false, {});
    Settle();
    EXPECT_THAT(TextsIn("FriendsProfileDialog(Clone)"), testing::Not(HasSubstr("Level")));
    EXPECT_FALSE(Facebook().GetProfile(MIRA)->texture);
}

TEST_F(FriendsTest, SixPicturesLoadAtOnceAndEachOnlyOnce)
{
    StartAs(ASH);
    // The delay holds the first answers back, so that the requests open at the same moment can be
    // counted.
    Server().Delay("/pictures/", 1);
    const std::vector<std::string> ids = Facebook().GetFriendIds().value();
    for (const std::string& id : ids) {
        Facebook().LoadUserProfilePicture(id);
        // The second call for the same person must not lead to a second request, neither while the
        // first waits nor while it runs.
        Facebook().LoadUserProfilePicture(id);
    }
    EXPECT_TRUE(WaitUntil([&] { return Server().Requests("/pictures/").size() >= 6; }));
    EXPECT_EQ(Server().Requests("/pictures/").size(), 6u);
    EXPECT_TRUE(WaitUntil([] { return Facebook().GetProfile(JUNO)->texture != nullptr; }));
    EXPECT_EQ(Server().Requests("/pictures/").size(), ids.size() - 1) << "Odile has none";

    const auto picture = Facebook().GetProfile(JUNO)->texture;
    Facebook().RequestFriends();
    Settle();
    EXPECT_EQ(Facebook().GetProfile(JUNO)->texture, picture) << "the hourly news keeps it";
}

TEST_F(FriendsTest, PeopleAreSortedWithThePlayerAndTheStarsInTheirPlaces)
{
    StartAs(ASH);
    const FriendProgressManager& progress = FriendProgressManager::Instance();
    FriendProgressManager::Ids ids{MIRA, "100000010", "100000009", "100000008", ASH};
    // ASH is the player and comes first despite being last in the list; the others follow by their
    // distance from the crowded level, MIRA being the farthest.
    progress.SortByClosestInLevelProgression(ids, true, false, CROWDED_LEVEL);
    EXPECT_THAT(ids, ElementsAre(ASH, "100000008", "100000009", "100000010", MIRA));

    const int score = progress.GetLevelHighScore(MIRA, "Level_040");
    ids = {JUNO, ASH, MIRA};
    // The star limits are built around MIRA's score s: 1, s and s + 1. She reaches Star_2 exactly
    // and stands above it, so a tie goes to the person. ASH and JUNO end up below even the limit
    // of 1.
    progress.SortByLevelProgression(ids, "Level_040", true, {1, score, score + 1});
    EXPECT_THAT(ids, ElementsAre("Star_3", MIRA, "Star_2", "Star_1", ASH, JUNO));

    const auto& stars = Engine::Resources::Get<LeaderBoardDescription>("TotalStarsLeaderBoard");
    EXPECT_EQ(stars.ID(SocialNetwork::GoogleGameService), "total_stars");
    EXPECT_FALSE(stars.ID(SocialNetwork::AppleGameCenter) || stars.ID(SocialNetwork::Facebook));
    // The board has no ID for Facebook, so nothing is expected of this call but that it returns.
    Facebook().PostLeaderBoard(stars, 3, {});
}

} // namespace
} // namespace Tessarine
