/*
 * Plays through menus, the map and levels as a player would, and checks which sound events reach
 * the player on the way. An Ear belongs to each fixture and so listens before the test body starts
 * the game, which lets it catch the splash screen too. It never forgets: Heard picks events by
 * prefix from everything since the start. A test therefore expects silence first, then acts, and
 * then names the complete list.
 */
#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "audio/AudioParticleTracker.h"
#include "board/model/ModelBoard.h"
#include "content/descriptors/Descriptors.h"
#include "engine/scene/Template.h"
#include "engine/sound/EventPlayer.h"
#include "engine/ui/controls/Slider.h"
#include "support/LevelFlowTest.h"
#include "support/MapTest.h"
#include "support/engine/Finger.h"

// The moments whose sounds only a template asks for, and which would fall silent unnoticed.
namespace Kestro::Audio {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

/// Notes the events that reach the event player.
class Ear : public Engine::Tracked {
public:
    Ear()
    {
        // The subscription is made in this object's name, which is what Tracked is for. The lambda
        // holds this, so an Ear must not be copied or moved elsewhere.
        Engine::EventPlayer::Instance().EventPlayed.Add(
            this, [this](const std::string& event, const std::string&) { heard.push_back(event); });
    }

    /// In the order in which they came.
    std::vector<std::string> Heard(std::string_view prefix) const
    {
        // Filters a copy, so the record stays whole and may be asked again with another prefix.
        std::vector<std::string> events = heard;
        std::erase_if(events, [prefix](const std::string& event) { return !event.starts_with(prefix); });
        return events;
    }

private:
    std::vector<std::string> heard;
};

class MenuMomentsTest : public Testing::MapTest {
protected:
    Ear ear;
};

TEST_F(MenuMomentsTest, TheTitleItsPlayButtonAndTheCloudsAreHeard)
{
    OpenMapHavingWon(3);

    EXPECT_THAT(ear.Heard("PLAY_SPLASH_"), ElementsAre("PLAY_SPLASH_LOGO_START"));
    EXPECT_THAT(ear.Heard("PLAY_UI_BUTTON_"), ElementsAre("PLAY_UI_BUTTON_PLAY_GAMESTART"));
    EXPECT_THAT(ear.Heard("PLAY_UI_CLOUDS_"), ElementsAre("PLAY_UI_CLOUDS_IN", "PLAY_UI_CLOUDS_OUT"));
    EXPECT_THAT(ear.Heard("PLAY_MAPNODE_"), SizeIs(1)) << "the pin drops on the current level";
    // Stars that were won earlier are shown without their sounds, unlike the new ones in
    // NewStarsRiseInPitch.
    EXPECT_THAT(ear.Heard("PLAY_SFX_MAPNODE_"), IsEmpty()) << "for what was won before";
}

TEST_F(MenuMomentsTest, AButtonThatGoesWhenItIsTappedIsHeard)
{
    Boot();
    WaitForScene("LegalScreen");
    Testing::TapNamed("AgeSlider");
    // The screen closes with this tap, so the sound must not depend on the button still being
    // there.
    Testing::TapNamed("ContinueButton");
    Step();
    EXPECT_THAT(ear.Heard("PLAY_UI_BUTTON_"), ElementsAre("PLAY_UI_BUTTON_TERMSOFSERVICE_ACCEPT"));
}

TEST_F(MenuMomentsTest, TheEffectsSliderGivesASampleOfItsVolume)
{
    BootToTitle();
    Testing::TapNamed("SettingsButton");
    StepSeconds(1);
    // Opening the settings sets the slider to the current volume, which must stay silent. A sound
    // here would also spoil the list expected after the tap.
    EXPECT_THAT(ear.Heard("PLAY_UI_SETTINGS_"), IsEmpty());

    Testing::TapNamed("SoundVolume/Slider");
    Step();
    EXPECT_THAT(ear.Heard("PLAY_UI_SETTINGS_"), ElementsAre("PLAY_UI_SETTINGS_SFXVOLUME"));
}

TEST_F(MenuMomentsTest, NewStarsRiseInPitch)
{
    OpenMapHavingWon(3);
    // Three stars are won in a level beyond those already won, so three events are due, one for
    // each star in turn.
    Win(4, 3);
    WaitForMap();

    EXPECT_THAT(ear.Heard("PLAY_SFX_MAPNODE_"),
                ElementsAre("PLAY_SFX_MAPNODE_STAR_01", "PLAY_SFX_MAPNODE_STAR_02", "PLAY_SFX_MAPNODE_STAR_03"));
}

class LevelMomentsTest : public Testing::LevelFlowTest {
protected:
    Ear ear;
};

TEST_F(LevelMomentsTest, PraiseAndNoticesSoundEachTimeTheyShowAndNotBefore)
{
    // A goal of 90 keeps the level from being won, so no sound of winning mixes with those
    // expected here.
    PlayWith({"CollectBlue:90"}, {"Moves:20"});
    EXPECT_THAT(ear.Heard("PLAY_SFX_"), IsEmpty());

    // Twice, because an object that sounds just when it is first created would pass a single
    // round.
    for (int time = 0; time < 2; ++time) {
        Board().Model().OnIdle(true, 6);
        StepSeconds(3);
        Tessarine::App::GameState().NotifyScrambleBegin();
        StepSeconds(3);
    }
    // The list covers both rounds, as Heard does not start afresh.
    EXPECT_THAT(ear.Heard("PLAY_SFX_"),
                ElementsAre("PLAY_SFX_AWESOME", "PLAY_SFX_NOMORESWAPS", "PLAY_SFX_AWESOME", "PLAY_SFX_NOMORESWAPS"));
}

TEST_F(LevelMomentsTest, AGoalsProgressAndTheWinAreHeard)
{
    PlayWith({"CollectRed:3"}, {"Moves:2"});
    // Pings may already have come while the level opened, so what counts is that there are more of
    // them afterwards.
    const std::size_t pingsBefore = ear.Heard("PLAY_UI_HUD_OBJECTIVE_PING").size();
    MatchTheReds();
    EXPECT_THAT(ear.Heard("PLAY_EVENTWIDGET_"), SizeIs(1)) << "the gem that was touched";
    // One match reaches the goal of 3. Waiting for this button lets the win play out before its
    // sounds are counted.
    WaitFor("NextButton");

    EXPECT_GT(ear.Heard("PLAY_UI_HUD_OBJECTIVE_PING").size(), pingsBefore);
    EXPECT_THAT(ear.Heard("PLAY_UI_BUTTON_GEMCOUNTER"), SizeIs(1)) << "the goal that is done";
    EXPECT_THAT(ear.Heard("PLAY_SFX_"), ElementsAre("PLAY_SFX_LEVELCOMPLETE"));
}

TEST_F(LevelMomentsTest, TheLastMoveBringsTheGameOverSound)
{
    // One move and a goal that it cannot reach: matching the reds uses up the move and loses the
    // level.
    PlayWith({"CollectBlue:90"}, {"Moves:1"});
    MatchTheReds();

    EXPECT_TRUE(StepUntil([&] { return !ear.Heard("PLAY_SFX_GAMEOVER").empty(); }));
}

TEST_F(LevelMomentsTest, ATileRingsAsItTurnsToGold)
{
    // Rows count from the top. The swap lifts the red of c2 into the first row, beside the reds on
    // the two lead tiles, and completes r r r.
    Play("r:lead r:lead b y\ng b r p\ny p g b");
    EXPECT_THAT(ear.Heard("PLAY_ALCHEMY_GOLD"), IsEmpty());

    Swap("c2", "c1");
    // Asks only that the sound is among them, since the tiles may make others of the same family.
    EXPECT_THAT(ear.Heard("PLAY_ALCHEMY_"), Contains("PLAY_ALCHEMY_GOLD"));
}

TEST_F(LevelMomentsTest, ABeaconIsHeardAsItGoesOutAndAsItIsLitAgain)
{
    // The two tiles start in opposite states, so that a single match over both brings each of the
    // two sounds.
    Play("r:ToggleTileOn r:ToggleTileOff b y\ng b r p\ny p g b");
    EXPECT_THAT(ear.Heard("PLAY_ALCHEMY_"), IsEmpty());

    Swap("c2", "c1");
    EXPECT_THAT(ear.Heard("PLAY_ALCHEMY_"), ElementsAre("PLAY_ALCHEMY_GOLD", "PLAY_ALCHEMY_LEAD"));
}

TEST_F(LevelMomentsTest, SparklesFollowTheStarwhalsTrailAndEndWithIt)
{
    Play(PICTURE);
    Board().BoardStarwhalCommand(1, Tessarine::Descriptors::dStarGem(), 0.1f);
    // Looks anew each time, because the tracker appears some time after the command and is gone
    // again later.
    const auto tracker = [] { return Engine::Stage().FindInChildren<AudioParticleTracker>(); };
    ASSERT_TRUE(WaitUntil([&] { return tracker() != nullptr; }));
    StepSeconds(1);
    EXPECT_THAT(ear.Heard("PLAY_UI_GAMEPLAY_BOOST_SPENT_STARWHAL_SPARKLE"), Not(IsEmpty()));

    Settle();
    StepSeconds(2);
    // The search leaves out inactive objects, so a tracker that has switched itself off counts as
    // gone.
    EXPECT_FALSE(tracker());
}

} // namespace
} // namespace Kestro::Audio
