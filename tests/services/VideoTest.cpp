#include "app/App.h"
#include "app/ITimeScaleManager.h"
#include "content/levels/LevelDescription.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/sound/EventPlayer.h"
#include "level/dialogs/ObjectiveBanner.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "services/ads/video/SupersonicManager.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "shell/hud/Hud.h"
#include "standins/server/Server.h"
#include "standins/server/services/ConfigurationService.h"
#include "support/MapTest.h"
#include "support/Videos.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"

namespace Tessarine {
namespace {

using namespace Testing;

constexpr std::string_view LIVES = VideoSSTValues::outOfLivesPlacement;

class VideoTest : public MapTest, public Engine::Tracked {
protected:
    // Waits for the tunables because the offers depend on them. Asking earlier would test the
    // defaults instead of the server's values.
    void Arrive(int highestWon)
    {
        OpenMapHavingWon(highestWon);
        ASSERT_TRUE(WaitUntil([] { return ServerSideTunablesManager::Instance().HasOnlineData(); }));
    }

    void OpenLivesDialogWithoutLives()
    {
        Arrive(12);
        // Spends the lives one by one until none is left, so it works for whatever number the
        // player arrives with.
        while (Metagame().CurrentLives() > 0) {
            Metagame().SpendLife([] {}, [] {});
        }
        Hud::Instance()->ShowOutOfLivesDialog(false);
        StepSeconds(1);
    }

    /// Extra moves are sold for coins unless the server says otherwise.
    void OfferMovesForVideo()
    {
        // The same name appears once as a string, the placement, and once as an integer, the
        // number of moves. The lookup goes by type, so the two do not clash.
        Server().Find<StandIns::ConfigurationService>()->Publish("tunables.json", R"({
            "StringProperties": [{"name": "video-nonSpender-playWithExtraMovesPlacement", "value": "Moves"}],
            "IntProperties": [{"name": "video-nonSpender-playWithExtraMovesPlacement", "value": 2},
                {"name": "video-nonSpender-minimumDays", "value": 0}, {"name": "video-nonSpender-minimumLevel", "value": 10}],
            "BoolProperties": [{"name": "ExtraMovesAtGameStartSwitch", "value": true},
                {"name": "ExtraMovesAtGameStartAdsEnabled", "value": true}]})");
    }

    static SupersonicManager& Manager() { return SupersonicManager::Instance(); }
};

TEST_F(VideoTest, IsOfferedFromLevelTenWhileTheSdkHasOne)
{
    Arrive(9);
    EXPECT_EQ(Videos().appKey, "9e2c1b6f");
    EXPECT_FALSE(Manager().GetIsVideoAvailable(LIVES));

    Profile().WinLevel(*Metagame().MainCampaign(), *Metagame().DescriptionFromIndex(10), 10, 99999);
    EXPECT_TRUE(Manager().GetIsVideoAvailable(LIVES));
    EXPECT_FALSE(Manager().GetIsVideoAvailable("nowhere"));
    // A cap closes this one placement and leaves crafting open, whereas the missing fill further
    // down closes crafting too.
    Videos().cappedPlacements = {"OutOfLives"};
    EXPECT_FALSE(Manager().GetIsVideoAvailable(LIVES));
    EXPECT_TRUE(Manager().GetIsVideoAvailable(VideoSSTValues::craftingTimePlacement));
    Videos().hasFill = false;
    EXPECT_FALSE(Manager().GetIsVideoAvailable(VideoSSTValues::craftingTimePlacement));
}

TEST_F(VideoTest, EachPlaceHasItsDailyShare)
{
    Arrive(12);
    // Uses up the cap of one placement, checking before each film that it is still offered. The
    // cap is per placement and is lifted 24 hours later.
    for (int watched = 0; watched < StandIns::VideoSdk::DAILY_CAP; ++watched) {
        ASSERT_TRUE(Manager().GetIsVideoAvailable(LIVES));
        Manager().ShowRewardedVideo(LIVES);
        Step();
        FinishVideo();
    }
    EXPECT_FALSE(Manager().GetIsVideoAvailable(LIVES));
    EXPECT_TRUE(Manager().GetIsVideoAvailable(VideoSSTValues::craftingTimePlacement));
    Engine::Clock::Advance(Engine::TimeSpan::FromHours(24));
    EXPECT_TRUE(Manager().GetIsVideoAvailable(LIVES));
}

TEST_F(VideoTest, WatchedToItsEndItGivesOneLife)
{
    OpenLivesDialogWithoutLives();
    Screenshot("video-lives");
    TapNamed("VideoButton");
    StepSeconds(0.5);
    Screenshot("video-confirmation");
    AcceptVideo();
    StepSeconds(2.3);
    Screenshot("video-early");
    EXPECT_EQ(Engine::Time::Scale(), 0);

    Engine::World::Instance().SetPaused(true);
    // Lets a whole film's length pass while the game is in the background. None of it may count,
    // so two seconds after the return there is still no life.
    StepSeconds(StandIns::VideoSdk::FILM_SECONDS);
    Engine::World::Instance().SetPaused(false);
    StepSeconds(2);
    Screenshot("video-late");
    EXPECT_EQ(Metagame().CurrentLives(), 0) << "a film in the background stands still";

    StepSeconds(5);
    Screenshot("video-rewarded");
    EXPECT_FALSE(Videos().Screen());
    EXPECT_EQ(Metagame().CurrentLives(), 1);
    EXPECT_EQ(Engine::Time::Scale(), 1);
    EXPECT_TRUE(Engine::FindObject("VideoButton"));
}

TEST_F(VideoTest, EachLifeThatItGivesIsHeardToArrive)
{
    OpenLivesDialogWithoutLives();
    int heard = 0;
    const auto count = [&](const std::string& event, const auto&) { heard += event == "PLAY_UI_HEARTPURCHASEFX"; };
    Engine::EventPlayer::Instance().EventPlayed.Add(this, count);
    // Goes round twice to show that the dialog can be used again and that the sound plays once for
    // each life, not once for the whole dialog.
    for (int life = 1; life <= 2; ++life) {
        TapNamed("VideoButton");
        AcceptVideo();
        FinishVideo();
        StepSeconds(3);
        EXPECT_EQ(heard, life);
    }
}

TEST_F(VideoTest, ClosedEarlyFailedOrAskedForElsewhereItGivesNothingAndLeavesOtherPausesAlone)
{
    OpenLivesDialogWithoutLives();
    // Holds a pause of the test's own through everything below. The scale must stay 0 after each
    // video has ended, and only the matching PauseEnd brings it back to 1.
    App::TimeScaleManager().PauseBegin(this);

    TapNamed("VideoButton");
    AcceptVideo();
    CloseVideoEarly();
    TapNamed("VideoButton");
    AcceptVideo();
    StepSeconds(1);
    PressBack();
    StepSeconds(1);
    EXPECT_FALSE(Videos().Screen());
    ASSERT_TRUE(Engine::FindObject("VideoButton")) << "the key must not close the dialog beneath";

    // This film is watched to its end, but for the crafting placement, so the open lives dialog
    // must not take the reward for its own.
    Manager().ShowRewardedVideo(VideoSSTValues::craftingTimePlacement);
    Step();
    FinishVideo();

    Videos().failsToShow = true;
    Manager().ShowRewardedVideo(LIVES);
    StepSeconds(1);
    EXPECT_EQ(Metagame().CurrentLives(), 0);
    EXPECT_EQ(Engine::Time::Scale(), 0);
    App::TimeScaleManager().PauseEnd(this);
    EXPECT_EQ(Engine::Time::Scale(), 1);
}

TEST_F(VideoTest, EarnsExtraMovesOnlyOnALevelThatTakesThem)
{
    OfferMovesForVideo();
    Arrive(12);
    LevelDescription& level = *Metagame().DescriptionFromIndex(13);
    level.RequiresPlayWithExtraMoves = false;
    TapNode(13);
    StepSeconds(1);
    // Losing and regaining the network could bring the offer up afresh. On a level that does not
    // take extra moves it has to stay away even then.
    Phone().Network().SetOnline(false);
    Phone().Network().SetOnline(true);
    StepSeconds(1);
    ASSERT_TRUE(ObjectiveBanner::Instance());
    EXPECT_FALSE(Engine::FindObject("VideoMoves"));
    PressBack();
    StepSeconds(1);

    level.RequiresPlayWithExtraMoves = true;
    TapNode(13);
    StepSeconds(1);
    Screenshot("video-pregame");
    TapNamed("VideoMoves/VideoButton");
    AcceptVideo();
    FinishVideo();
    // The 2 is the integer published for this placement. The moves are stored on the level
    // description before the game scene opens.
    EXPECT_EQ(level.extraMovesAvailable, 2);
    WaitForScene("GameScene");
}

} // namespace
} // namespace Tessarine
