// What a new player is shown, step by step, and what of it survives a kill.

#include "app/flow/IGameStateProvider.h"
#include "app/flow/ISceneNavigator.h"
#include "engine/scene/World.h"
#include "support/TutorialTest.h"

namespace Tessarine {
namespace {

using Testing::TapNamed;

// The steps build on each other: the terms, the intro, the first level, the map. Two sittings made
// of them end without saving, each in a child process, and the tests then come back in this
// process to see what was kept.
class FirstSittingTest : public TutorialTest {
protected:
    static void FollowHintsUntilWon()
    {
        while (!App::GameState().GameOver()) {
            const auto isHinted = [] { return Board().IsAtRest() && Board().CurrentHint.first; };
            // Unlike a step that follows tutorials, this one does not wait for remarks, so they
            // have to be finished before it is called.
            ASSERT_TRUE(StepUntil([&] { return App::GameState().GameOver() || isHinted(); }, 30));
            if (!App::GameState().GameOver()) {
                const auto [from, to] = Board().CurrentHint;
                Drag({from->X, from->Y}, {to->X, to->Y});
                StepSeconds(1);
            }
        }
    }

    static void ReadPage(const std::string& scene)
    {
        WaitForScene(scene);
        StepSeconds(1);
        // This tap comes while the page is still being told. The scene is checked four seconds
        // later, when a turned page would have shown itself, and the caller then turns the page
        // with a tap of its own.
        Testing::Tap(Engine::Vec2(100, 100));
        StepSeconds(4);
        ASSERT_EQ(SceneName(), scene) << "a tap before the page is told does not turn it";
        Testing::Screenshot(scene);
    }

    void AgreeToTheTerms()
    {
        Boot();
        TapNamed("AgeSlider");
        TapNamed("ContinueButton");
        WaitForScene("MainMenu");
    }

    // No terms are expected this time: the main menu has to come without them, as the first
    // sitting agreed to them.
    void ComeBack()
    {
        Boot();
        WaitForScene("MainMenu");
        StepSeconds(4);
        TapNamed("PlayButton");
    }

    static void WinTheIntro()
    {
        PlayFromTitle();
        FollowTutorial();
        ExpectNothingLeft();
        FollowHintsUntilWon();
        // Stops with the remark after the win still unanswered. PlayTheIntro answers it, while
        // StopAtTheRemarkAfterTheIntro ends the process there.
        WaitForTutorial();
    }

    static void PlayTheIntro()
    {
        WinTheIntro();
        FollowTutorial();
        for (const char* page : {"Intro_page_1", "Intro_page_2"}) {
            ReadPage(page);
            Testing::Tap(Engine::Vec2(100, 100));
        }
    }

    static void WinTheFirstLevel()
    {
        WaitForScene("GameScene");
        EXPECT_EQ(App::SceneNavigator().CurrentLevelIndex(), 1);
        WaitForTutorial();
        FollowTutorial();
        FollowHintsUntilWon();
        ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Engine::FindObject("NextButton")); }));
        StepSeconds(6);
        Testing::Screenshot("win");
        TapNamed("NextButton");
    }

    static void EnterTheSecondLevelFromTheMap()
    {
        WaitForScene("IslandMapMain");
        WaitForTutorial();
        EXPECT_EQ(Running(), DialogSequences::Map_Start());
        FollowTutorial();
        // The map's tutorial must be finished as a whole, with none left halfway to be resumed.
        EXPECT_FALSE(DialogSequenceList::IsAnyDialogSequencePartiallyComplete());
        TapNamed("Content/PlayButton");
        WaitForScene("GameScene");
        EXPECT_EQ(App::SceneNavigator().CurrentLevelIndex(), 2);
    }

    /// Ends the process as a kill would, without the chance to save.
    [[noreturn]] void PlayTheFirstSitting()
    {
        // A failed check now throws, so the exit with success below is not reached. Otherwise the
        // process would report success in spite of the failure.
        GTEST_FLAG_SET(throw_on_failure, true);
        AgreeToTheTerms();
        PlayTheIntro();
        WinTheFirstLevel();
        EnterTheSecondLevelFromTheMap();
        // _Exit runs neither destructors nor exit handlers, so nothing can be saved at this point.
        std::_Exit(EXIT_SUCCESS);
    }

    [[noreturn]] void StopAtTheRemarkAfterTheIntro()
    {
        GTEST_FLAG_SET(throw_on_failure, true);
        AgreeToTheTerms();
        WinTheIntro();
        WaitForBubble();
        std::_Exit(EXIT_SUCCESS);
    }
};

TEST_F(FirstSittingTest, ShowsEveryPageAndTutorialAndIsRememberedAfterAKill)
{
    // The sitting runs in a child process, so its memory is lost with it. What ComeBack finds can
    // only come from the files.
    ASSERT_EXIT(PlayTheFirstSitting(), testing::ExitedWithCode(EXIT_SUCCESS), Testing::HasNoErrors());

    ComeBack();
    WaitForMap();
    Testing::Screenshot("map");
    ExpectNothingLeft();
    EXPECT_TRUE(Engine::FindObject("MapNode_0001")->FindDescendant("Star1")->IsActiveInHierarchy());
    // The second level was entered but not won, so it must not have a star.
    EXPECT_FALSE(Engine::FindObject("MapNode_0002")->FindDescendant("Star1")->IsActiveInHierarchy());
}

TEST_F(FirstSittingTest, NeitherAKillNorEscapeAtTheRemarkBeforeTheStorySkipsIt)
{
    ASSERT_EXIT(StopAtTheRemarkAfterTheIntro(), testing::ExitedWithCode(EXIT_SUCCESS), Testing::HasNoErrors());

    ComeBack();
    WaitForTutorial();
    // Escape is pressed for each bubble in turn until no more come. The story's first page must
    // follow all the same.
    while (WaitForBubble()) {
        Testing::PressBack();
    }
    WaitForScene("Intro_page_1");
}

} // namespace
} // namespace Tessarine
