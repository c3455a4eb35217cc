// The main roads of a player who has met every feature.

#include "engine/ui/Label.h"
#include "journey/FeatureJourneyTest.h"

namespace Tessarine {
namespace {

using Testing::Screenshot;

// Starts from a save whose campaign is finished, so no lesson has to be earned first. Each test
// boots the game anew and walks one road from the map.
class FeatureRoadsTest : public FeatureJourneyTest {
protected:
    FeatureRoadsTest() { Testing::ContinueAs("finishedCampaign"); }

    // The whole text of a label has to match, not a part: "Level 5" does not find "Level 53".
    static bool CanRead(std::string_view text)
    {
        const auto labels = Engine::Stage().FindAllInChildren<Engine::Label>();
        return std::ranges::any_of(labels, [&](const auto& label) { return label->Text() == text; });
    }
};

TEST_F(FeatureRoadsTest, GiftsAreAcceptedAndSent)
{
    ReturnToTheMap();
    Press("MapHudMessagesButton");
    Press("ConnectButton");
    GoOnUntilCanPress("MessageCell(Clone)");
    // Taken once the message can be pressed and before it is, so that the difference comes from
    // accepting the gift.
    const std::string before = Belongings();
    Press("MessageCell(Clone)");
    Screenshot("Accepted");
    EXPECT_NE(Belongings(), before);

    Press("RequestsTab");
    Press("MessageCellRequest(Clone)");
    StepSeconds(1);
    Screenshot("Gift");
    Press("SendButton");
    // The badge goes only some time after the gift is sent, so its absence is waited for.
    EXPECT_TRUE(WaitUntil([] { return !Engine::FindObject("RequestsTab/Badge"); })) << "nobody asks any more";
    Screenshot("Sent");
    GoOnAndClose();
}

TEST_F(FeatureRoadsTest, FriendsStandOnTheLeaderBoard)
{
    constexpr int LEVEL_THAT_MIRA_HAS_WON = 46;
    ReturnToTheMap();
    WaitForMap();
    OpenLevel(LEVEL_THAT_MIRA_HAS_WON);
    // The name must be missing before the level is played, or finding it after the win would prove
    // nothing.
    EXPECT_FALSE(CanRead("Mira T"));
    Press("LeaderBoardFacebookCell(Clone)");
    Press("LeaderBoardTopPlaceCell(Clone)");
    StepSeconds(1);
    Screenshot("Friend");
    EXPECT_TRUE(CanRead("Level 53"));
    GoOnAndClose();

    PlayToTheWin();
    // The board comes up after the win, behind whatever dialogs the win brings.
    GoOnUntilCanPress("LeaderBoardTopPlaceCell(Clone)");
    Screenshot("Board");
    EXPECT_TRUE(CanRead("Mira T"));
}

TEST_F(FeatureRoadsTest, TheFestivalsIslandIsVisitedAndLeft)
{
    ReturnToTheMap();
    Press("LanternIslandButton(Clone)");
    Press("GoButton");
    WaitForMap();
    Screenshot("Festival");
    // The festival counts its levels from 0, so this taps MapNode_0001.
    OpenLevel(0);
    PlayToTheWin();
    Press("NextButton");
    WaitForMap();
    OpenLevel(1);
    // That the second level can be played shows that the win in the first was counted.
    GoOnUntilCanPress("Content/PlayButton");
    Screenshot("FestivalWon");
    GoOnAndClose();
    Press("LeaveEventButton");
    // The button to the island stands on the main map, so reaching it again shows that the player
    // is back.
    GoOnUntilCanPress("LanternIslandButton(Clone)");
}

TEST_F(FeatureRoadsTest, AVideoPaysForATreat)
{
    ReturnToTheMap();
    Press("DailyButton");
    GoOnUntilCanPress("FeedVideoButton");
    const std::string before = Belongings();
    Press("FeedVideoButton");
    Press("YesButton");
    StepSeconds(2);
    Screenshot("Video");
    // The button can be pressed again only when the video and the feeding are over, so the
    // belongings are compared after that.
    GoOnUntilCanPress("FeedVideoButton");
    Screenshot("Fed");
    EXPECT_NE(Belongings(), before);
    GoOnAndClose();
}

} // namespace
} // namespace Tessarine
