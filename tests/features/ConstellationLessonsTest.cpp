// The constellations' tutorials, and the triggers and the script that they are made of.

#include "SkyTest.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/flow/ISceneNavigator.h"
#include "content/levels/LevelDescription.h"
#include "features/crafting/Recipes.h"
#include "features/rewards/loot/SurpriseLootItems.h"
#include "features/rewards/loot/SurpriseLootTableItems.h"
#include "level/autoplay/AutoPlay.h"
#include "tutorial/DialogBubble.h"
#include "tutorial/DialogSequences.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"

namespace {

using namespace Tessarine;
using Testing::TapNamed;

class ConstellationLessonsTest : public Testing::SkyTest {
protected:
    // Null when no lesson is running, so the tests use it as a yes or no before they read its
    // text.
    static DialogSequence* Running() { return FUEHelper::Instance()->CurrentSequence(); }
    static bool IsLifted(Engine::Handle<Engine::SceneObject> object)
    {
        return FUEHelper::Instance()->IsObjectWhitelisted(object);
    }

    /// As a player who has had every lesson but those of the constellations.
    void BootUntaught(int highestLevel, int pendingStars, std::string_view alsoDue = {})
    {
        BootToTitle();
        // Both ends are included: a highestLevel of 5 wins the six levels with the indexes 0 to 5,
        // each with the score of its first break.
        for (int index = 0; index <= highestLevel; ++index) {
            const LevelDescription& level = *Metagame().DescriptionFromIndex(index);
            Profile().WinLevel(*Metagame().MainCampaign(), level, index, level.ScoreBreaks.front());
        }
        for (DialogSequence* lesson : DialogSequences::All()->Items()) {
            // The lesson named by alsoDue is left open too, so that a test can see it compete with
            // those of the constellations.
            if (lesson->Name() != alsoDue && lesson->Name().find("Constellation") == std::string::npos) {
                Inventory().Unlock(lesson);
                lesson->CompleteSequence();
            }
        }
        // Comes after the wins, so the count of waiting stars is the one asked for whatever the
        // wins added. The map is still loading when this method returns, and callers wait for it
        // or for a lesson.
        SetProgress(0, 0, 0, pendingStars);
        TapNamed("PlayButton");
    }

    static void WaitToHear(const std::string& id)
    {
        // Waits for the exact line of text, so lines must be awaited in the order in which they
        // are spoken. A failure ends this helper only, and the id in the message tells which line
        // never came.
        ASSERT_TRUE(StepUntil([&] { return Running() && Running()->GetCurrentStringID() == id; })) << id;
        StepSeconds(2);
        Testing::Screenshot(id);
    }

    // The answer is a tap on the whole target unless the lesson asks for a certain button, whose
    // name is then passed.
    static void Hear(const std::string& id, std::string_view answer = "TapTarget")
    {
        WaitToHear(id);
        TapNamed(answer);
    }

    static void PressOnUntilSpokenTo()
    {
        // Gives the lesson just answered time to end. The loop stops as soon as any lesson runs,
        // so it would otherwise take the old one for the new.
        StepSeconds(1);
        for (int presses = 0; !Running(); ++presses) {
            // At a quarter of a second for each press, this gives up after about 100 seconds of
            // play.
            ASSERT_LT(presses, 400);
            PressOn();
            StepSeconds(0.25);
        }
    }

    /// Gives a lesson these steps, and begins it.
    static DialogSequence& Teach(std::initializer_list<AdvancementTrigger> triggers, bool withScript)
    {
        // This rewrites the shared lesson and not a copy, so a second call replaces the steps of
        // the first, and the reference returned is the same one each time.
        DialogSequence& lesson = *DialogSequences::Map_Constellations();
        lesson.Elements.clear();
        for (const AdvancementTrigger trigger : triggers) {
            lesson.Elements.push_back({.triggerToAdvance = trigger, .DontShowDialog = true});
        }
        // With 0 the script has control from the first step on, and with -1 it never takes over.
        lesson.ExternalControlStartIndex = withScript ? 0 : -1;
        lesson.Begin("Test");
        StepSeconds(1);
        return lesson;
    }
};

TEST_F(ConstellationLessonsTest, TheSixthWinLeadsIntoTheSkyAndBack)
{
    BootUntaught(5, 11);
    WaitForMap();
    EXPECT_FALSE(Running() || ConstellationsHUD::isUnlocked());
    Win(6, 3);
    Hear("Map_Constellations0");
    Hear("Map_Constellations1", "ConstellationsButton");
    WaitToHear("Map_Constellations3");
    StepSeconds(5);
    EXPECT_TRUE(IsLifted(Panel()->fueObjects.Constellation));
    // The 11 stars from the start and the 3 of the win are all still pending, since none may fly
    // while the lesson holds the picture.
    EXPECT_EQ(Sky().pendingStarCount(), 14) << "the stars wait for the lesson";
    TapNamed("TapTarget");

    PressOnUntilSpokenTo();
    Hear("Constellation_NextShape0");
    PressOnUntilSpokenTo();
    Hear("Constellation_BlazingSteed0");
    Hear("Constellation_BlazingSteed1");
    PressOnUntilSpokenTo();
    Hear("Constellation_WayBack1", "SkyTab");
    WaitForMap();

    // The first constellation takes 4 + 5 + 3 = 12 of the 14 stars, so 2 lie in the first ring of
    // the next. The four numbers are the constellation, the ring, the stars in that ring and the
    // stars still waiting.
    EXPECT_THAT(Saved(), testing::ElementsAre(1, 0, 2, 0));
    EXPECT_TRUE(Inventory().IsUnlocked(Recipes::BlazingSteed()));
    EXPECT_FALSE(DialogSequenceList::IsAnyDialogSequencePartiallyComplete());
    OpenSky();
    StepSeconds(5);
    EXPECT_FALSE(Running());
}

TEST_F(ConstellationLessonsTest, AnOldSaveIsTaughtTooAndTheBackKeyLeavesNothingLocked)
{
    BootUntaught(20, 2);
    // The feature is already unlocked here, as it may be in a save that is further on, and the
    // lesson must come nevertheless.
    Inventory().Unlock(ConstellationUnlockables::ConstellationsFeatureUnlock());
    Hear("Map_Constellations0");
    WaitToHear("Map_Constellations1");
    // Leaving in the middle must take the script object along. The lesson does not count as
    // learnt, and starts again from its first line after the next win.
    Testing::PressBack();
    WaitForScene("MainMenu");
    StepSeconds(3);
    TapNamed("PlayButton");
    WaitForMap();
    EXPECT_FALSE(Engine::FindObject("ConstellationsTutorialScript(Clone)"));

    Win(21, 1);
    Hear("Map_Constellations0");
    Hear("Map_Constellations1", "ConstellationsButton");
    WaitToHear("Map_Constellations3");
    // In the sky, the first press of back jumps to the lesson's last line, and the second returns
    // to the map.
    Testing::PressBack();
    WaitToHear("Constellation_WayBack1");
    Testing::PressBack();
    WaitForMap();
    EXPECT_FALSE(Running() || Panel() || DialogBubble::Any() || IsShowing("SkyTab"));
    // The 2 stars from before and the 1 just won lie in the first ring, which needs 4 and so pays
    // nothing yet.
    EXPECT_THAT(Saved(), testing::ElementsAre(0, 0, 3, 0));
}

TEST_F(ConstellationLessonsTest, ATapThatADialogBarsLeavesTheMapOpenAndTheLessonDue)
{
    BootUntaught(6, 11);
    Hear("Map_Constellations0");
    WaitToHear("Map_Constellations1");
    // The dialog opens over the lesson and keeps the tap from leading into the sky.
    DialogManager::Instance()->ShowGenericDialog({.title = "Late", .exitButtonText = "OK"});
    StepSeconds(1);
    // The place is noted before the tap, to be compared with the pictures that are fading out just
    // after it.
    const Engine::Vec3 place = Engine::FindObject("ConstellationsButton")->Position();
    TapNamed("ConstellationsButton");
    const auto fadesInPlace = [&](const auto& picture) { return picture->Owner().Position() == place; };
    EXPECT_TRUE(std::ranges::any_of(Engine::Stage().FindAllInChildren<LeavingPicture>(), fadesInPlace));
    StepSeconds(3);
    EXPECT_FALSE(Running());
    TapNamed("OkButton");
    WaitForMap();
    // The lesson has ended without being completed, so it stays due and can be given again.
    EXPECT_TRUE(DialogSequences::Map_Constellations()->IsDue());
}

TEST_F(ConstellationLessonsTest, AMapThatReloadsUnderTheTapStaysOpenToo)
{
    BootUntaught(6, 11);
    Hear("Map_Constellations0");
    Hear("Map_Constellations1", "ConstellationsButton");
    // The map is asked to load again while the tap is already leading away from it. The sky must
    // not open, and the lesson must be neither running nor used up.
    App::SceneNavigator().GoToMap();
    StepSeconds(4);
    WaitForMap();
    EXPECT_FALSE(Running());
    EXPECT_TRUE(DialogSequences::Map_Constellations()->IsDue());
}

TEST_F(ConstellationLessonsTest, TheLessonWaitsForTheAwardOfABoostThatWasDueBeforeIt)
{
    BootUntaught(21, 2, "Map_Unlock_StarSwapper");
    Hear("Map_Unlock_StarSwapper0");
    TapNamed("OpenButton");
    // The award is open but not yet dismissed. Starting the next lesson here would put its bubble
    // over the award, so it has to wait for the DoneButton.
    StepSeconds(1.5);
    EXPECT_FALSE(Running());
    TapNamed("DoneButton");
    Hear("Map_Constellations0");
    Hear("Map_Constellations1", "ConstellationsButton");
    WaitForScene("ConstellationsScene");
}

TEST_F(ConstellationLessonsTest, TheAutomaticPlayerGetsThroughTheLessonsAndTheDialogs)
{
    BootUntaught(6, 13);
    Hear("Map_Constellations0");
    Hear("Map_Constellations1", "ConstellationsButton");
    WaitToHear("Map_Constellations3");
    AutoPlay::EnableAutoPlay(false, false);
    EXPECT_TRUE(StepUntil([] { return SceneName() == "IslandMapMain"; }, 240));
    // Of the 13 stars, 12 complete the first constellation and 1 goes on to the next.
    EXPECT_THAT(Saved(), testing::ElementsAre(1, 0, 1, 0));
}

TEST_F(ConstellationLessonsTest, TheAutomaticPlayerMayAlsoStayOnTheMap)
{
    BootUntaught(6, 13);
    WaitToHear("Map_Constellations0");
    // Switched on at the first line, so the automatic player answers the whole lesson itself. Only
    // its completion is checked, not a visit to the sky.
    AutoPlay::EnableAutoPlay(false, false);
    EXPECT_TRUE(StepUntil([] { return DialogSequences::Map_Constellations()->IsComplete(); }, 40));
}

TEST_F(ConstellationLessonsTest, TheScriptLiftsTheTabThenThePictureThenTheTab)
{
    using enum AdvancementTrigger;
    OpenMapAt(0, 0, 0, 0);
    // A copy of the handles, which stays usable while the lesson moves the objects between layers.
    const auto objects = Hud::Instance()->GetOrCreateConstellations()->fueObjects;
    DialogSequence& lesson = Teach({ExternallyControlled, Tap, ExternallyControlled}, true);
    EXPECT_TRUE(IsLifted(objects.MainTab));
    TapNamed("SkyTab");
    StepSeconds(2);
    EXPECT_TRUE(IsLifted(objects.Constellation) && !IsLifted(objects.MainTab));

    // Stands in for the tap on the picture. The script must then lower the picture and lift the
    // tab again, or the player could not leave.
    lesson.Advance();
    StepSeconds(1);
    EXPECT_TRUE(IsLifted(objects.MainTab) && !IsLifted(objects.Constellation));
    TapNamed("SkyTab");
    EXPECT_FALSE(Running() || Panel());
}

TEST_F(ConstellationLessonsTest, TheTriggersLiftThePanelWhileTheyWaitAndCanDoWithoutOne)
{
    using enum AdvancementTrigger;
    OpenMapAt(0, 0, 0, 0);
    // Ended while the script is in charge and before a panel exists, which must leave nothing
    // behind for the lessons that follow.
    Teach({ExternallyControlled}, true).Abort();
    // Without a panel there is nothing to lift, so the lesson just waits at its first step.
    EXPECT_EQ(Teach({ConstellationsOpened, Tap}, false).CurrentIndex(), 0);
    const Engine::Handle<Engine::SceneObject> panel = Hud::Instance()->GetOrCreateConstellations()->Owner();

    DialogSequence& lesson = Teach({ConstellationsOpened, Tap}, false);
    EXPECT_TRUE(IsLifted(panel));
    TapNamed("SkyTab");
    // Opening the panel is the awaited event: it moves the lesson from step 0 to step 1, and the
    // panel goes back to its usual layer.
    EXPECT_EQ(lesson.CurrentIndex(), 1);
    EXPECT_FALSE(IsLifted(panel));

    Teach({ConstellationsClosed}, false).Abort();
    // Aborting has to return the panel to its parent, just as a finished wait would.
    EXPECT_TRUE(panel->IsWithin(*Hud::Instance()->ConstellationsParent));
}

TEST_F(ConstellationLessonsTest, AHiddenPanelResumesAnUntoldCompletionOverItsConstellation)
{
    BootUntaught(3, 0);
    WaitForMap();
    // The record says that the first constellation is complete while its lesson was never given,
    // as after a visit that was broken off.
    SetProgress(1, 0, 0, 2);
    Hud::Instance()->GetOrCreateConstellations();
    // The map had loaded before the progress was changed, so the event is sent once more to make
    // the game look at the new state.
    App::EventManager().SendEvent<Events::MapLoadedComplete>();
    Hear("Constellation_BlazingSteed0");
    EXPECT_TRUE(IsShowing("Pegasus_Background(Clone)/Complete"));
    Hear("Constellation_BlazingSteed1");
    StepSeconds(4);
    EXPECT_TRUE(DialogSequences::Constellation_BlazingSteed()->IsComplete());
    EXPECT_THAT(Saved(), testing::ElementsAre(1, 0, 0, 2)) << "no star goes into the picture of a completed one";
}

TEST_F(ConstellationLessonsTest, TheStarsWaitForWhatAnEggLeavesToBeSaid)
{
    BootUntaught(3, 0, "Misc_UnlimitedHearts");
    Inventory().Unlock(ConstellationUnlockables::ConstellationsFeatureUnlock());
    // One of the three stars fills the second ring, 4 + 1 = 5, and brings the egg. The reward is
    // fixed below so that it is sure to be the one with a lesson of its own.
    SetProgress(0, 1, 4, 3);
    SurpriseLootTableItems::SubconstellationLootTable()->SetPendingReward(*SurpriseLootItems::SL_InfiniteLives());
    WaitForMap();
    OpenSky();
    PressOnUntilSpokenTo();
    // The wait is meant to run out: while the lesson about the hearts is pending, the remaining
    // stars must hold still.
    EXPECT_FALSE(StepUntil([] { return Panel()->StateIs(State::StarsFilling); }, 6));
    Hear("Misc_UnlimitedHearts0");
    EXPECT_TRUE(StepUntil([] { return Panel()->StateIs(State::StarsFilling); }));
}

TEST_F(ConstellationLessonsTest, ALessonThatClosesThePanelComesAfterTheCommit)
{
    BootUntaught(3, 0);
    Inventory().Unlock(ConstellationUnlockables::ConstellationsFeatureUnlock());
    // Changes the description itself, so that completing this constellation closes the panel.
    Constellation(0).DoesFUEOnCompleteCloseConstellations = true;
    SetProgress(0, 2, 2, 2);
    WaitForMap();
    OpenSky();
    PressOnUntilSpokenTo();
    // One star completes the last ring, 2 + 1 = 3, and the other is left pending, since the panel
    // closes before it can fly. Progress and recipe are already there when the lesson speaks, so
    // closing the panel cannot lose them.
    EXPECT_THAT(Saved(), testing::ElementsAre(1, 0, 0, 1));
    EXPECT_TRUE(Inventory().IsUnlocked(Recipes::BlazingSteed()));
    EXPECT_FALSE(IsShowing("IntroduceConstellationDialog(Clone)"));
}

} // namespace
