/*
 * Plays short levels, or opens the dialog that comes before one, and checks what the player sees
 * on the way. PlayWith and SetRules take goals and limits as a name and an amount, and a big
 * amount keeps a goal out of reach while something else is tested. Where real play would take long
 * to reach a state, the tests raise the signal themselves on the board model, the game state or
 * the event manager. Objects are read by name, so the time stepped before an expectation is part
 * of what is tested.
 */
#include "level/hud/LevelHUD.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "audio/MusicEvents.h"
#include "board/model/ModelBoard.h"
#include "content/levels/LimitDescription.h"
#include "content/maps/Counters.h"
#include "engine/io/Settings.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "level/LevelQueries.h"
#include "level/boosts/Boosts.h"
#include "level/hud/LevelNotices.h"
#include "level/input/BoardTouchControl.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "shell/hud/Hud.h"
#include "support/LevelFlowTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"
#include "tutorial/DialogSequence.h"
#include "tutorial/DialogSequences.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

using LevelHUDTest = Testing::LevelFlowTest;
using PregameTest = Testing::LevelFlowTest;
using Testing::Screenshot;
using Testing::TapNamed;

TEST_F(LevelHUDTest, FollowsTheMovesAndTheGoals)
{
    PlayWith({"CollectBlue:90", "CollectRed:3", "CollectYellow:40"}, {"Moves:20"});
    // One move is spent, so the medallion goes from 20 to 19, and the three red gems fill the
    // second goal alone.
    MatchTheReds();
    Settle();
    StepSeconds(2);
    Screenshot("hud-three-goals");
    EXPECT_EQ(TextOf("Medallion/Moves"), "19");
    EXPECT_FALSE(IsShowing("ThreeGoals/Goal1/Checkmark"));
    EXPECT_TRUE(IsShowing("ThreeGoals/Goal2/Checkmark"));
    EXPECT_FALSE(IsShowing("TwoGoals"));
}

TEST_F(LevelHUDTest, KeepsClearOfNotches)
{
    constexpr int NOTCH_PIXELS = 40;
    Engine::Settings::Set("phone.topCutOut", std::to_string(NOTCH_PIXELS));
    Engine::Settings::Set("phone.bottomCutOut", std::to_string(NOTCH_PIXELS));
    PlayWith({"CollectBlue:90"}, {"Moves:20"});
    Screenshot("hud-notches");
    EXPECT_TRUE(IsShowing("Footer/Notch"));
    // Corner 1 is an upper one and screen y grows upwards. On a screen 800 high the medallion's
    // top must therefore lie below 800 - 40 = 760.
    const Engine::Vec3 top = Engine::FindObject("Medallion")->WorldCorners()[1];
    const int height = Engine::Screen::Instance().Height();
    EXPECT_LT(Hud::Instance()->UICamera->WorldToScreen(top).y, height - NOTCH_PIXELS);
}

TEST_F(LevelHUDTest, AnEarnedAchievementLeavesTheMovesInSight)
{
    PlayWith({"CollectBlue:90", "CollectRed:30", "CollectYellow:40"}, {"Moves:20"});
    Profile().GetCounters().Increment(Counters::GemsCollected(), 1000);
    StepSeconds(1);
    Screenshot("hud-achievement");
    // The banner's upper edge is held against the caption's lower edge, corner 0, so the two
    // cannot overlap.
    const Engine::Vec3 top = Engine::FindObject("Toaster/Banner")->WorldCorners()[1];
    EXPECT_LT(top.y, Engine::FindObject("Medallion/Caption")->WorldCorners()[0].y);
}

TEST_F(LevelHUDTest, LeavesTheBackKeyToADialogThatCameUpWhileTheLevelLoaded)
{
    Arrive();
    const auto showNews = [](const std::string&) { DialogManager::Instance()->ShowGenericDialog({.title = "News"}); };
    // The listener is bound to the HUD, which Arrive must have brought up first. The dialog is
    // then up before the player can do anything in the level.
    Engine::World::Instance().SceneLoaded.Add(Hud::Instance().Get(), showNews);
    PlayWith({"CollectBlue:90"}, {"Moves:20"});
    Testing::PressBack();
    StepSeconds(1);
    // Had the first press also reached the level, the settings would be open now. They are due on
    // the second press.
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());
    Testing::PressBack();
    EXPECT_TRUE(StepUntil([] { return IsShowing("SettingsLevel(Clone)"); }, 2));
}

TEST_F(LevelHUDTest, TheScoreRunsUpInEverSmallerSteps)
{
    PlayWith({"ReachScore:90000"}, {"Moves:20"});
    EXPECT_TRUE(IsShowing("ScoreGoal"));
    App::GameState().TriggerOnScoreUpdated(2225);
    std::vector<std::string> shown;
    // A text is noted down when it differs from the last one, so the list holds the order of the
    // numbers and not how long each stayed.
    for (int frame = 0; frame < 90; ++frame, Step()) {
        if (shown.empty() || shown.back() != TextOf("ScorePlate/Score")) {
            shown.push_back(TextOf("ScorePlate/Score"));
        }
    }
    // The steps shrink with what is left of 2225: two of 1000, two of 100, two of 10, and the last
    // 5 in one go.
    EXPECT_THAT(shown, testing::ElementsAre("1,000", "2,000", "2,100", "2,200", "2,210", "2,220", "2,225"));
    Screenshot("hud-score-goal");
}

TEST_F(LevelHUDTest, WarnsOfTheLastMovesUntilThereAreMore)
{
    PlayWith({"CollectBlue:90"}, {"Moves:2"});
    const auto warning = Engine::FindObject("Medallion/Warning")->Find<Engine::CanvasGroup>();
    const auto moves = Engine::FindObject("Medallion/Moves")->Find<Engine::Label>();
    // Two moves less one leaves the last move, which brings up the warning.
    MatchTheReds();
    Settle();
    EXPECT_TRUE(StepUntil([&] { return warning->Alpha() > 0.95f; }, 3));
    Screenshot("hud-last-move");
    EXPECT_NE(moves->GetColor(), Engine::Color::White());

    FindMovesLimit(Level())->AddToLimit(10);
    StepSeconds(4);
    EXPECT_EQ(warning->Alpha(), 0);
}

TEST_F(LevelHUDTest, PraisesALongCascadeAndAnnouncesAShuffle)
{
    PlayWith({"CollectBlue:90"}, {"Moves:20"});
    // OnIdle is called by hand, which spares the test a real cascade: 6 earns Radiant and 9
    // Legendary.
    Board().Model().OnIdle(true, 6);
    WaitFor("PraiseRadiant(Clone)");
    Screenshot("hud-praise");
    Board().Model().OnIdle(true, 9);
    WaitFor("PraiseLegendary(Clone)");
    EXPECT_FALSE(IsShowing("PraiseRadiant(Clone)"));
    StepSeconds(2);
    EXPECT_FALSE(IsShowing("PraiseLegendary(Clone)"));

    App::GameState().NotifyScrambleBegin();
    WaitFor("NoMoreMovesNotice(Clone)");
    Screenshot("hud-shuffle");
    // Nothing tells the notice to go, so it must leave by itself in this time.
    StepSeconds(2);
    EXPECT_FALSE(IsShowing("NoMoreMovesNotice(Clone)"));

    App::GameState().NotifyScrambleFailed();
    Step(2);
    Screenshot("hud-shuffle-failed");
    EXPECT_EQ(TextOf("ScrambleFailed"), "No matches are left!");
}

TEST_F(LevelHUDTest, TheTaskMakesWayForAnEarlyWin)
{
    PlayWith({"CollectRed:3"}, {"Moves:20"});
    StepSeconds(1);
    Screenshot("hud-task");
    EXPECT_TRUE(IsShowing("Balloon"));
    // Three reds are the whole goal, so this one move wins while the balloon is still up.
    MatchTheReds();
    WaitFor("LevelCompleteNotice(Clone)");
    EXPECT_FALSE(IsShowing("Balloon"));
}

TEST_F(LevelHUDTest, TheTaskLeavesForABoostOrABannerAndWaitsForOneThatWasThereFirst)
{
    // Each call adds seven beaten levels on top of those before, and the test counts on a banner
    // from each.
    const auto earnAchievement = [] { Profile().GetCounters().Increment(Counters::LevelsBeat(), 7); };
    const auto play = [this] { PlayWith({"CollectBlue:90"}, {"Moves:20"}); };
    play();
    BoardTouchControl::Instance()->ToggleHammerMode(Boosts::Hammer());
    Step(2);
    EXPECT_FALSE(IsShowing("Balloon"));

    play();
    EXPECT_TRUE(IsShowing("Balloon"));
    earnAchievement();
    Step(2);
    EXPECT_FALSE(IsShowing("Balloon"));

    StepSeconds(5);
    // Now the banner is there before the level begins. The balloon already exists but is held at
    // scale 0, which is why its scale is read; it grows to 1 when its turn comes.
    earnAchievement();
    play();
    EXPECT_EQ(Engine::FindObject("Balloon")->LocalScale().x, 0);
    StepSeconds(5);
    EXPECT_EQ(Engine::FindObject("Balloon")->LocalScale().x, 1);
}

TEST_F(LevelHUDTest, PraiseMakesWayForALesson)
{
    PlayWith({"CollectBlue:90"}, {"Moves:20"});
    Board().Model().OnIdle(true, 9);
    WaitFor("PraiseLegendary(Clone)");
    DialogSequences::FromKey("Level_Chambers")->Begin("Test");
    EXPECT_FALSE(IsShowing("PraiseLegendary(Clone)"));
    Board().Model().OnIdle(true, 9);
    // StepUntil gives false when its time runs out, so no praise may come up during three seconds
    // of the running lesson.
    EXPECT_FALSE(StepUntil([] { return IsShowing("PraiseLegendary(Clone)"); }, 3));
}

TEST_F(LevelHUDTest, ALessonClosesTheSettingsThatWereOpenedJustBefore)
{
    PlayWith({"CollectBlue:90"}, {"Moves:20"});
    TapNamed("PauseButton");
    // The lesson begins right after the tap, to catch the settings as they open.
    DialogSequence& lesson = *DialogSequences::Misc_DarkcubeCreated();
    lesson.Begin("Test");
    StepSeconds(2);
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());
    Testing::Tap(Engine::Vec2(10, 10));
    StepSeconds(2);
    EXPECT_TRUE(lesson.IsComplete());
    EXPECT_EQ(BoardTouchControl::Instance()->CurrentMode(), BoardTouchControl::Mode::Swap);
}

TEST_F(LevelHUDTest, APositiveThoughtHoldsTheBoardUntilItHasLeft)
{
    PlayWith({"CollectBlue:90"}, {"Moves:20"});
    const auto thought = Instantiate(Engine::LoadTemplate("PositiveThoughts"), Engine::FindObject("Scaling Canvas"));
    StepSeconds(1.2);
    Screenshot("positive-sealed");
    // The first tap opens the sealed thought and the later ones send it away. The spare tap must
    // not free the board early.
    Testing::Tap(*thought);
    StepSeconds(1);
    Screenshot("positive-open");
    EXPECT_THAT(TextOf("Thought"), testing::Not(testing::HasSubstr("MISSING")));
    Testing::Tap(*thought);
    Testing::Tap(*thought);
    EXPECT_EQ(BoardTouchControl::Instance()->CurrentMode(), BoardTouchControl::Mode::None);
    StepSeconds(1.6);
    // The handle turns false once its object is gone, and by then the board must take swaps again.
    EXPECT_FALSE(thought);
    EXPECT_EQ(BoardTouchControl::Instance()->CurrentMode(), BoardTouchControl::Mode::Swap);
}

TEST_F(LevelHUDTest, TheMusicalEndingLaunchesFireworksOnTheirCuesAlone)
{
    PlayWith({"CollectBlue:90"}, {"Moves:20"});
    Instantiate(Engine::LoadTemplate("MusicalLastHurrah"));
    Step();
    // The checks follow their events without a step, so a firework has to come out within
    // SendEvent itself, and a cue for the drums must bring none.
    App::EventManager().SendEvent(Events::MusicString{"Trigger_Drums"});
    EXPECT_FALSE(IsShowing("GoldFirework(Clone)"));
    App::EventManager().SendEvent(Events::MusicString{"Trigger_Firework_Initial"});
    EXPECT_TRUE(IsShowing("GoldFirework(Clone)"));
    EXPECT_TRUE(IsShowing("HurrahGlitter(Clone)"));
}

TEST_F(LevelHUDTest, TheMusicalEndingWaitsForABeatAndThenForTheBar)
{
    PlayWith({"CollectBlue:90"}, {"Moves:20"});
    const auto ending = Instantiate(Engine::LoadTemplate("MusicalLastHurrah"));
    Step();
    // The beat starts a wait as long as the bar, 2 seconds, so at 1.9 the ending must still be
    // there.
    App::EventManager().SendEvent(Events::MusicBar{2});
    App::EventManager().SendEvent<Events::MusicBeat>();
    StepSeconds(1.9);
    EXPECT_TRUE(ending);
    WaitFor("TryAgainButton");
    EXPECT_FALSE(ending);
}

TEST_F(LevelHUDTest, PraiseCanBeAPlainText)
{
    Arrive();
    // The switch is set on the template, before PlayWith makes the clone that the level uses.
    Engine::LoadTemplate<LevelNotices>("LevelHUDLayout")->useFancyPraises = false;
    PlayWith({"CollectBlue:90"}, {"Moves:20"});
    Board().Model().OnIdle(true, 9);
    WaitFor("LevelHUDLayout(Clone)/Praise");
    Screenshot("hud-plain-praise");
    EXPECT_EQ(TextOf("LevelHUDLayout(Clone)/Praise"), "Legendary!");
    StepSeconds(1);
    EXPECT_FALSE(IsShowing("LevelHUDLayout(Clone)/Praise"));
}

TEST_F(LevelHUDTest, APromotionsCounterIsCountedUpByName)
{
    PlayWith({"CollectBlue:90"}, {"Moves:20"});
    const auto counter = Instantiate(Engine::LoadTemplate("PromotionCounter"), Hud::Instance()->GetLevelHUD()->Owner());
    // The second message comes before the first has had time to count up, and neither may be lost:
    // 2 + 1 = 3.
    counter->Send("IncrementCounter", 2);
    counter->Send("IncrementCounter", 1);
    StepSeconds(4);
    Screenshot("hud-promotion-counter");
    EXPECT_EQ(TextOf("PromotionCounter(Clone)/Text"), "3");
}

TEST_F(PregameTest, OverALoadedBoardItSellsNoMovesAndCostsNoSecondLife)
{
    // Starting the level takes one of five lives. Play, tapped over the board that is already
    // loaded, must not take another, so 4 remain.
    PlayWith({"CollectBlue:90"}, {"Moves:20"});
    Hud::Instance()->ShowPregameDialog(&Level());
    WaitFor("Content/PlayButton");
    EXPECT_FALSE(IsShowing("BuyMovesButton"));
    TapNamed("Content/PlayButton");
    StepSeconds(1);
    EXPECT_EQ(Lives(), 4);
    EXPECT_EQ(BoardTouchControl::Instance()->CurrentMode(), BoardTouchControl::Mode::Swap);
}

TEST_F(PregameTest, ShowsTheLevelAndEntersItOnce)
{
    Arrive();
    SetRules({"CollectRed:15", "CollectBlue:20"}, {"Moves:20"});
    Level().Difficulty = LevelDescription::LevelDifficulty::Hard;
    Profile().GetLevelProgress().OnWonLevel(Level().SceneFilename, 1, 5000, 2, LevelType::Normal);
    const auto replaced = Hud::Instance()->ShowPregameDialog(&Level());
    Step();
    // Asking again replaces the first dialog, whose handle turns false, instead of stacking a
    // second one over it.
    Hud::Instance()->ShowPregameDialog(&Level());
    StepSeconds(1);
    Screenshot("pregame");
    EXPECT_FALSE(replaced);
    EXPECT_EQ(TextOf("Ribbon/Title"), "Level 1");
    EXPECT_TRUE(IsShowing("Stars/Star2/Gold"));
    EXPECT_FALSE(IsShowing("Stars/Star3/Gold"));

    // However hard the button is worked, the level is entered once: 5 lives become 4.
    Hammer("Content/PlayButton");
    WaitFor("Medallion");
    StepSeconds(3);
    EXPECT_EQ(Lives(), 4);
    EXPECT_EQ(TextOf("Medallion/Moves"), "20");
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());
}

TEST_F(PregameTest, ExtraMovesArePaidOnceAndServeOneGame)
{
    Arrive();
    SetRules({"CollectRed:90"}, {"Moves:20"});
    Hud::Instance()->ShowPregameDialog(&Level());
    // One purchase costs 40 of the 200 coins and adds 3 moves to the 20, however often the button
    // is hit. The first game uses them up, so the retry starts from 20 again.
    Hammer("BuyMovesButton");
    StepSeconds(0.15);
    EXPECT_EQ(Engine::FindObject("Content/ExtraMoves")->Find<Engine::CanvasGroup>()->Alpha(), 0);
    WaitFor("Medallion");
    StepSeconds(3);
    EXPECT_EQ(Coins(), 200 - 40);
    EXPECT_EQ(TextOf("Medallion/Moves"), "23");

    Metagame().RetryLevel(&Level());
    StepSeconds(8);
    EXPECT_EQ(TextOf("Medallion/Moves"), "20");
}

TEST_F(PregameTest, ExtraMovesThatALevelStillOwesAreNotSoldAgain)
{
    Arrive();
    // Three moves that are still owed to the level hide the offer.
    Level().extraMovesAvailable = 3;
    Hud::Instance()->ShowPregameDialog(&Level());
    WaitFor("Content/PlayButton");
    EXPECT_FALSE(IsShowing("BuyMovesButton"));
}

TEST_F(PregameTest, WithoutALifeItMakesWayForTheRefill)
{
    Arrive();
    SetLives(0);
    const auto pregame = Hud::Instance()->ShowPregameDialog(&Level());
    WaitFor("Content/PlayButton");
    EXPECT_FALSE(IsShowing("BuyMovesButton"));
    // Without a life, Play leads to the refill in place of the level. After the refill there is
    // still no board, so the player has to choose the level again.
    TapNamed("Content/PlayButton");
    WaitFor("RefillButton");
    EXPECT_FALSE(pregame);
    TapNamed("RefillButton");
    StepSeconds(3);
    EXPECT_EQ(Lives(), 5);
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());
    EXPECT_FALSE(View::ViewBoard::Instance());
}

} // namespace
} // namespace Tessarine
