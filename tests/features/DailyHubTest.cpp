/*
 * Plays the daily hub as a player would, by taps, swipes and the back key, and checks which page
 * opens, what it offers and how the lessons lead through it. The first tests start from a player
 * whose unlock lessons have been processed. DailyLessonsTest instead erases chosen lessons between
 * boot and the Play button, so that their bubbles run. Results are read from scene objects found
 * by name, so waits between an input and its check give the screen time to catch up.
 */
#include "features/DailyHubTest.h"

#include "engine/input/Input.h"
#include "engine/util/Random.h"
#include "features/rewards/chicken/SurpriseChickenManager.h"
#include "features/rewards/daily/QuestionOfTheDayManager.h"
#include "level/autoplay/AutoPlay.h"
#include "map/MapUIController.h"
#include "profile/LevelProgress.h"
#include "profile/player/InventoryData.h"
#include "profile/save/GamePersistableManager.h"
#include "standins/server/Server.h"
#include "tutorial/FUEHelper.h"

namespace Tessarine {
namespace {

using namespace Testing;
using namespace DailyFeatures;

TEST_F(DailyHubTest, TheButtonComesWithTheChickenAndALockedPageSaysWhenItOpens)
{
    // Index 19 lies just below 20, where ArriveHavingWon processes the chicken's lesson, so no
    // daily feature is unlocked yet. The single unlock two lines on is then what brings the
    // button.
    ArriveHavingWon(19);
    EXPECT_FALSE(IsShowing("DailyButton"));
    Inventory().Unlock(ConstellationUnlockables::SurpriseChickenFeatureUnlock());
    OpenHub();
    EXPECT_FALSE(IsShowing("CloudSea"));

    // The hub opens on the chicken page, so one swipe shows the question page and a second the
    // challenge page. The level is text because it goes into both the screenshot name and the
    // expected label.
    for (const auto& [page, level] : {std::pair{QuestionPage, "35"}, {ChallengePage, "25"}}) {
        Swipe({-120, 0});
        Screenshot(fmt::format("Locked{}", level));
        ASSERT_EQ(PageOnShow(), page);
        const auto text = Engine::FindObject("Pages")->Child(page)->FindDescendant("LockedText");
        EXPECT_TRUE(text->IsActiveInHierarchy());
        EXPECT_THAT(text->Find<Engine::Label>()->Text(), testing::HasSubstr(fmt::format("Reach level {}", level)));
        EXPECT_TRUE(NavButton(page)->FindDescendant("Locked")->IsActiveSelf());
    }
    CloseHub();
    EXPECT_TRUE(IsShowing("CloudSea"));
}

TEST_F(DailyHubTest, OpensOnTheFirstPageWithABadge)
{
    options.size = {540, 1200};
    ArriveHavingWon(34);
    // Reopens the hub for each check, as the page to show is chosen on opening. Screenshots are
    // named by the page's number, so the chicken page gives Tall0.
    const auto expectToOpenOn = [](Page page) {
        OpenHub();
        Screenshot(fmt::format("Tall{}", static_cast<int>(page)));
        EXPECT_EQ(PageOnShow(), page);
        CloseHub();
    };
    // Each action between these calls removes the reason for one badge, which moves the opening
    // page one further along.
    expectToOpenOn(ChickenPage);
    SurpriseChickenManager::Instance().UseFreeTreat();
    expectToOpenOn(QuestionPage);
    QuestionOfTheDayManager::Instance()->SetQuestionAnswered();
    expectToOpenOn(ChallengePage);

    // The free treat is already spent, so the waiting egg alone must bring the hub back to the
    // chicken page, ahead of the challenge page that won a moment ago.
    const SurpriseLootTableDescription& eggs = *SurpriseLootTableItems::SurpriseChickenGiftedLootTable();
    eggs.SetPendingReward(*eggs.ChooseRewardFromAvailableLoot(true));
    OpenHub();
    EXPECT_EQ(PageOnShow(), ChickenPage);
}

TEST_F(DailyHubTest, OffersNothingThatAnotherDeviceHasTakenSinceTheLastSave)
{
    ArriveHavingWon(34);
    QuestionOfTheDayManager& questions = *QuestionOfTheDayManager::Instance();
    questions.SetQuestionAnswered();
    questions.AddStamp(5);
    // Progress and stamps must both come to exactly 5, because the replacements below search for
    // that number in the saved text.
    for (int day = 0; day < 5; ++day) {
        Progress().AddDailyChallengeProgress();
    }
    // Each entry names a saved record, the text to look for in it and the text to put there
    // instead. This device still holds a treat, five stamps and five steps of progress.
    SaveElsewhere({
        {"SurpriseChickenData", R"("numFreeTreats":1)", R"("numFreeTreats":0)"},
        {"QuestionOfTheDayData", R"("currentStampCount":5)", R"("currentStampCount":0)"},
        {"LevelProgressData", R"("DailyChallengeGrandPrizeProgress":5)", R"("DailyChallengeGrandPrizeProgress":0)"},
    });

    OpenHub();
    // The difference lies in the save from elsewhere, so the checks make sense once the server's
    // answers are in.
    WaitForAnswers();
    EXPECT_FALSE(IsShowing("FreeTreatButton") || HasBadge(ChickenPage));
    Tap(*NavButton(QuestionPage));
    StepSeconds(1.5);
    Screenshot("QuestionCollectedElsewhere");
    EXPECT_FALSE(IsShowing("CollectPrizeButton"));
    EXPECT_EQ(StampsOn("QuestionCard"), 0);
    Tap(*NavButton(ChallengePage));
    StepSeconds(1.5);
    Screenshot("ChallengeCollectedElsewhere");
    EXPECT_EQ(TextOf("PlayChallengeButton/Text"), "Play");
    EXPECT_FALSE(GrandPrizes().HasPendingReward());
}

TEST_F(DailyHubTest, APageThatLayOpenFollowsAnotherDeviceOnceThePlayerIsBack)
{
    ArriveHavingWon(34);
    // The page has to be open with its prize on offer before the other save is made. Otherwise
    // this would repeat the case of a hub opened afterwards.
    QuestionOfTheDayManager::Instance()->SetQuestionAnswered();
    QuestionOfTheDayManager::Instance()->AddStamp(5);
    OpenHubAt(QuestionPage);
    SaveElsewhere({{"QuestionOfTheDayData", R"("currentStampCount":5)", R"("currentStampCount":0)"}});
    // Counted after SaveElsewhere, so that earlier requests do not enter the comparison.
    const std::size_t savesBefore = Server().Requests("/cloudsave").size();
    StepSeconds(300);
    EXPECT_EQ(Server().Requests("/cloudsave").size(), savesBefore) << "each would have the other device merge";
    EXPECT_TRUE(IsShowing("CollectPrizeButton"));

    // Moving the pointer is the sign that the player is back. One step lets the game see it, then
    // come the answers and half a second for the page to change.
    Engine::Input::Instance().MovePointer({9, 9});
    Step();
    WaitForAnswers();
    StepSeconds(0.5);
    EXPECT_FALSE(IsShowing("CollectPrizeButton"));
}

TEST_F(DailyHubTest, KeepsItsPageInTheMiddleWhenTheWindowWidens)
{
    options.locale = "de-DE";
    ArriveHavingWon(34);
    OpenHubAt(ChallengePage);
    Screenshot("ChallengeGerman");
    Engine::Screen::Instance().SetSize(1280, 720);
    StepSeconds(1);
    Screenshot("ChallengeWide");

    // The card is compared with the hub's own centre, within one unit, after the resize took place
    // with the page open.
    EXPECT_NEAR(Engine::FindObject("ChallengeCard")->Position().x, LiveHub::Instance()->Owner().Position().x, 1);
}

TEST_F(DailyHubTest, RandomTapsAndBackKeysFindNoDeadEnd)
{
    // Offline, so that no video or login takes the screen.
    options.offline = true;
    ArriveHavingWon(34);
    // Four stamps leave the prize one short of ready, since the fifth completes the goal.
    QuestionOfTheDayManager::Instance()->AddStamp(4);
    // A fixed seed gives the same draws on each run, so that a failure can be repeated.
    Engine::RandomGenerator random(5);
    const Engine::Vec2 screen = Engine::Screen::Instance().Size();
    // A hub that is closing still has an instance, so that alone does not mean it takes input. The
    // null check has to come before IsClosing.
    const auto isInHub = [] {
        return SceneName() == "IslandMapMain" && LiveHub::Instance() && !LiveHub::Instance()->IsClosing();
    };
    for (int input = 0; input < 250 && SceneName() == "IslandMapMain"; ++input) {
        if (!isInHub()) {
            // Going back also when the play button of a level shows keeps a random tap from
            // starting it, which would end the loop by leaving the map.
            Engine::FindObject("DailyButton")->Find<Engine::Button>()->Click();
        } else if (random.Range(0, 8) == 0 || IsShowing("Content/PlayButton")) {
            PressBack();
        } else {
            // Scales fractions to the screen: at 540 by 1200, x runs from 108 to 432 and y from 24
            // to 840.
            Tap(screen * Engine::Vec2(random.Range(0.2f, 0.8f), random.Range(0.02f, 0.7f)));
        }
        // Uneven pauses let inputs fall in the middle of animations as well as after them.
        Step(random.Range(1, 20));
    }

    // Dialogs may still be open when the inputs run out. The limit of ten rounds keeps one that
    // will not close from hanging the test.
    for (int attempt = 0; attempt < 10 && DialogManager::Instance()->AreDialogsOpen(); ++attempt) {
        Tap(screen / 2.0f + Engine::Vec2(0, 20));
        StepSeconds(3);
        PressBack();
        StepSeconds(1);
    }
    EXPECT_FALSE(Map::MapUIController::Instance()->HudInputDisabled());
}

/// A player who has yet to meet any of the daily features.
class DailyLessonsTest : public DailyHubTest {
protected:
    // Null while no lesson runs, which is why the tests use it as a condition.
    static DialogSequence* Running() { return FUEHelper::Instance()->CurrentSequence(); }

    // Removes both traces of a lesson, its unlock in the inventory and its entry in the completed
    // map, under the same key.
    static void Forget(const std::string& lesson)
    {
        Inventory().Lock(DialogSequences::FromKey(lesson));
        Persistence::GamePersistableManager::GetPersistable<Meta::InventoryData>()->CompletedMap.erase(lesson);
    }

    // Lessons are erased after the boot but before Play, so the map finds them undone. It does not
    // wait for the map, so callers wait for it or for the first bubble themselves.
    void BootAsNewcomer(int highestIndex, const std::vector<std::string>& lessons)
    {
        BootHavingWon(highestIndex);
        std::ranges::for_each(lessons, Forget);
        TapNamed("PlayButton");
    }

    // A text ID is the lesson's key followed by a bubble number. A timeout fails the test but
    // returns from this function alone, so the caller's next lines still run.
    static void WaitForBubble(const std::string& textID)
    {
        ASSERT_TRUE(WaitUntil([&] { return Running() && Running()->GetCurrentStringID() == textID; }, 20)) << textID;
        StepSeconds(1.5);
        Screenshot(textID);
    }

    static void Obey(const std::string& textID, std::string_view target)
    {
        WaitForBubble(textID);
        TapNamed(target);
    }
};

TEST_F(DailyLessonsTest, TheChickenIsFedOnce)
{
    BootAsNewcomer(19, {"Map_Unlock_SurpriseChicken", "Map_SurpriseChicken", "OptIn_Unlock_SurpriseChicken",
                        "OptIn_Unlock_QuestionOfTheDay"});
    WaitForMap();
    // The win at 20 makes the chicken's lesson due; booting with 19 keeps it from starting
    // earlier.
    Win(20, 2);
    Obey("Map_Unlock_SurpriseChicken1", "DailyButton");
    Obey("Map_SurpriseChicken1", "FreeTreatButton");
    Obey("Map_SurpriseChicken4", "Nest2");
    StepSeconds(3);
    CollectThePrize();
    EXPECT_FALSE(Running() || IsShowing("FreeTreatButton") || HasBadge(ChickenPage));

    // Leaving the chicken page and coming back would start its lesson again if the feed had not
    // been recorded.
    Tap(*NavButton(QuestionPage));
    Obey("OptIn_Unlock_QuestionOfTheDay1", "Pager");
    StepSeconds(1);
    Tap(*NavButton(ChickenPage));
    StepSeconds(2);
    EXPECT_FALSE(Running() || IsShowing("FreeTreatButton"));
    CloseHub();
    EXPECT_FALSE(IsShowing("DailyButton/Badge"));
}

TEST_F(DailyLessonsTest, LeavingAfterTheFeedKeepsTheEggAndGivesNoSecondTreat)
{
    BootAsNewcomer(20, {"Map_Unlock_SurpriseChicken", "Map_SurpriseChicken"});
    Obey("Map_Unlock_SurpriseChicken1", "DailyButton");
    Obey("Map_SurpriseChicken1", "FreeTreatButton");
    // The treat has been used but no nest picked, so the egg must outlive the lesson. On
    // reopening, the lesson goes on at bubble 4 rather than at the feeding.
    FUEHelper::Instance()->AbortFUE();
    DialogManager::Instance()->CloseAllDialogs();
    WaitForMap();

    OpenHub();
    Obey("Map_SurpriseChicken4", "Nest2");
    StepSeconds(3);
    CollectThePrize();
    EXPECT_FALSE(Running() || IsShowing("FreeTreatButton"));
    CloseHub();
}

TEST_F(DailyLessonsTest, TheBackKeyAtAnyBubbleLeavesNothingLocked)
{
    // Goes from a bubble to the main menu by the back key and returns to the map. The hub is
    // closed afterwards, so callers open it again.
    const auto leaveAt = [](const std::string& textID) {
        WaitForBubble(textID);
        PressBack();
        WaitForScene("MainMenu");
        StepSeconds(2);
        TapNamed("PlayButton");
        WaitForMap();
    };
    BootAsNewcomer(20, {"Map_Unlock_SurpriseChicken", "Map_SurpriseChicken"});
    leaveAt("Map_Unlock_SurpriseChicken1");
    OpenHub();
    leaveAt("Map_SurpriseChicken1");
    OpenHub();
    Obey("Map_SurpriseChicken1", "FreeTreatButton");
    leaveAt("Map_SurpriseChicken4");

    OpenHub();
    HatchAnEgg();
    CollectThePrize();
    EXPECT_FALSE(Running() || IsShowing("FreeTreatButton") || IsShowing("Eggs"));
    CloseHub();
}

TEST_F(DailyLessonsTest, TheAutomaticPlayerGetsThroughALessonAndAWaitingEgg)
{
    BootAsNewcomer(20, {"Map_Unlock_SurpriseChicken", "Map_SurpriseChicken"});
    Obey("Map_Unlock_SurpriseChicken1", "DailyButton");
    Obey("Map_SurpriseChicken1", "FreeTreatButton");

    // Switched on after the treat is used, so the automatic player takes over with both the lesson
    // and an egg unfinished.
    AutoPlay::EnableAutoPlay(true);
    EXPECT_TRUE(WaitUntil([] { return !LiveHub::Instance(); }));
    EXPECT_FALSE(SurpriseLootTableItems::SurpriseChickenDailyLootTable()->HasPendingReward());
}

TEST_F(DailyLessonsTest, TheCrowLeadsIntoTheFirstChallenge)
{
    BootAsNewcomer(24, {"Map_Unlock_DailyChallenges", "Map_DailyChallenges", "OptIn_Unlock_DailyChallenges",
                        "Level_FirstDailyChallenge"});
    // Bubble 0 asks for the pager and bubble 1 for the challenge's button; the last bubble waits
    // inside the level itself.
    Obey("Map_Unlock_DailyChallenges1", "DailyButton");
    Obey("Map_DailyChallenges0", "Pager");
    Obey("Map_DailyChallenges1", "PlayChallengeButton");
    StepSeconds(1);
    TapNamed("Content/PlayButton");
    Obey("Level_FirstDailyChallenge0", "TapTarget");
    StepSeconds(1);
    EXPECT_FALSE(Running());
}

TEST_F(DailyLessonsTest, TheLlamaLeadsToTheKeyboard)
{
    BootAsNewcomer(34, {"Map_Unlock_QuestionOfTheDay", "Map_QuestionOfTheDay", "OptIn_Unlock_QuestionOfTheDay"});
    Obey("Map_Unlock_QuestionOfTheDay1", "DailyButton");
    Obey("Map_QuestionOfTheDay0", "Pager");
    Obey("Map_QuestionOfTheDay1", "AnswerButton");
    StepSeconds(1);
    EXPECT_FALSE(Running());
    EXPECT_TRUE(IsShowing("AcceptKey"));
}

TEST_F(DailyLessonsTest, AHastyTapOpensNothingBeneathTheLesson)
{
    ArriveHavingWon(34);
    // Only the page's own lesson is forgotten, so the hub opens freely and the lesson starts once
    // the question page is reached.
    Forget("Map_QuestionOfTheDay");
    OpenHub();
    Tap(*NavButton(QuestionPage));
    // Short enough that the lesson has not begun, as the check after the tap confirms. The tap
    // must not open the keyboard under the coming bubble.
    StepSeconds(0.4);
    Tap(*Engine::FindObject("AnswerButton"));
    EXPECT_FALSE(Running());
    WaitForBubble("Map_QuestionOfTheDay0");
    EXPECT_FALSE(IsShowing("AcceptKey"));
    TapNamed("Pager");
    Obey("Map_QuestionOfTheDay1", "AnswerButton");
    EXPECT_TRUE(IsShowing("AcceptKey"));
}

} // namespace
} // namespace Tessarine
