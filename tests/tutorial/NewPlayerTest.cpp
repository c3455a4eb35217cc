/*
 * Plays the tutorials of a new profile in the running game and checks that they can be followed,
 * quit and started again without leaving anything behind. Tests boot to the title, then either
 * enter a level whose own lesson is still due, or first mark lessons and levels as done and land
 * on the map. There they follow some bubbles, press back or tap, and inspect the scene. The
 * parameterised suite at the end checks whole campaigns of lessons against their boards.
 */
#include "app/flow/ISceneNavigator.h"
#include "app/localization/ILocalizer.h"
#include "board/model/ModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/model/ModelFixture.h"
#include "board/model/game/ModelGame.h"
#include "board/model/moves/MoveFinder.h"
#include "board/view/ViewFixture.h"
#include "content/levels/CampaignList.h"
#include "content/levels/LevelDescription.h"
#include "content/maps/Currencies.h"
#include "engine/render/Renderer.h"
#include "engine/ui/ScreenSpace.h"
#include "engine/ui/controls/Button.h"
#include "level/boosts/Boosts.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "shell/hud/Hud.h"
#include "store/widgets/CurrencyWidget.h"
#include "support/TutorialTest.h"
#include "ui/dialogs/DialogManager.h"

#include <set>

namespace Tessarine {
namespace {

class NewPlayerTest : public TutorialTest {
protected:
    static void EnterLevel(int index)
    {
        // The old board's handle must go empty before a new instance counts. When one level
        // follows another, Instance() alone would be satisfied at once by the board about to go.
        const auto previous = View::ViewBoard::Instance();
        Hud::Instance()->ShowedPregameDialog();
        Saga().LevelDescriptionFromIndex(index)->RequiresLives = false;
        App::SceneNavigator().GoToLevel(Saga().LevelDescriptionFromIndex(index), true);
        ASSERT_TRUE(WaitUntil([&] { return !previous && View::ViewBoard::Instance(); }));
    }

    // Wins levels 0 to highestLevel, both included, so 1 means two wins. Sequences other than
    // stillDue are completed first, which keeps them from starting by themselves; tests that pass
    // no stillDue begin their lesson by hand.
    static void SkipToMapAfter(int highestLevel, const DialogSequence* stillDue = nullptr)
    {
        for (DialogSequence* sequence : DialogSequences::All()->Items()) {
            if (sequence != stillDue) {
                Inventory().Unlock(sequence);
                sequence->CompleteSequence();
            }
        }
        for (int index = 0; index <= highestLevel; ++index) {
            Profile().WinLevel(Saga(), *Saga().LevelDescriptionFromIndex(index), index, 5000);
        }
        App::SceneNavigator().GoToMap();
        stillDue ? WaitForTutorial() : WaitForMap();
    }
};

TEST_F(NewPlayerTest, MayQuitTheFirstLevelAtEveryStepAndStartAgain)
{
    BootToTitle();
    // Pass n quits after n bubbles have been followed, so pass 0 leaves at the very first one.
    // Each quit ends in the main menu, from where the next pass can play again.
    for (int bubbles = 0; bubbles < DialogSequences::Level_Dudor3()->ElementCount(); ++bubbles) {
        SCOPED_TRACE(bubbles);
        PlayFromTitle();
        FollowTutorial(bubbles);
        ASSERT_TRUE(WaitForBubble());
        Testing::PressBack();
        WaitForScene("MainMenu");
        ExpectNothingLeft();
        EXPECT_TRUE(DialogSequenceList::IsAnyDialogSequencePartiallyComplete());
    }
    PlayFromTitle();
    FollowTutorial();
    ExpectNothingLeft();
}

TEST_F(NewPlayerTest, KeepsTheMovesBoughtForALevelWhenEscapeIsPressedInItsLesson)
{
    BootToTitle();
    SkipToMapAfter(1);
    Saga().LevelDescriptionFromIndex(2)->extraMovesAvailable = 3;
    EnterLevel(2);
    StepSeconds(6);
    DialogSequences::FromKey("Level_GoalsTapAndHold")->Begin("Test");
    // Back is pressed for each bubble until none comes. Unlike in the first level, this must end
    // only the lesson, so the scene is still GameScene afterwards.
    while (WaitForBubble()) {
        Testing::PressBack();
    }
    ExpectNothingLeft();
    EXPECT_EQ(SceneName(), "GameScene");
}

TEST_F(NewPlayerTest, MayQuitABoostLessonAtEveryStep)
{
    BootToTitle();
    SkipToMapAfter(5);
    // The passes leave at the first and at the second bubble. Back leads to the map here, so each
    // pass has to enter the level afresh.
    for (int bubbles = 0; bubbles < 2; ++bubbles) {
        SCOPED_TRACE(bubbles);
        EnterLevel(6);
        StepSeconds(6);
        DialogSequences::Level_Hammer()->Begin("Test");
        FollowTutorial(bubbles);
        ASSERT_TRUE(WaitForBubble());
        Testing::PressBack();
        WaitForMap();
        ExpectNothingLeft();
        EXPECT_FALSE(Engine::FindObject("BTN_Hammer"));
    }
}

TEST_F(NewPlayerTest, MayQuitAMapTutorialAtEveryStep)
{
    BootToTitle();
    SkipToMapAfter(1);
    for (DialogSequence* sequence : {DialogSequences::Map_Start(), DialogSequences::Map_Unlock_Detonator()}) {
        // The last bubble is left out, but a sequence with a single element still gets one pass:
        // five elements give passes 0 to 3, one element gives pass 0.
        for (int bubbles = 0; bubbles < std::max(sequence->ElementCount() - 1, 1); ++bubbles) {
            sequence->Begin("Test");
            FollowTutorial(bubbles);
            ASSERT_TRUE(WaitForBubble());
            Testing::PressBack();
            WaitForScene("MainMenu");
            StepSeconds(4);
            Testing::TapNamed("PlayButton");
            WaitForMap();
            ExpectNothingLeft();
        }
    }
}

TEST_F(NewPlayerTest, IsHandedANewBoostOnTheMap)
{
    BootToTitle();
    SkipToMapAfter(16, DialogSequences::Map_Unlock_MysteryGem());
    // Two steps after the bubble is answered the sequence is still running and the dialog is yet
    // to come. The map must refuse taps and swipes in this gap.
    FollowTutorial(1);
    Step(2);
    ASSERT_TRUE(Running());
    EXPECT_TRUE(Map::MapUIController::Instance()->MapTapInputDisabled()) << "while the last bubble leaves";
    EXPECT_TRUE(Map::MapUIController::Instance()->MapSwipeInputDisabled());
    EXPECT_TRUE(WaitUntil([] { return DialogManager::Instance()->AreDialogsOpen(); }));
    StepSeconds(1.5);
    Testing::Screenshot("BoostAward");
    EXPECT_TRUE(DialogSequences::Map_Unlock_MysteryGem()->IsComplete());
    EXPECT_FALSE(Saga().GetCampaignForIndex(1)->FUEReadyToTrigger());
    EXPECT_TRUE(Inventory().IsUnlocked(Boosts::FromKey("MysteryGem")));
}

TEST_F(NewPlayerTest, IsShownThePathAndCanOnlyGoOnToALevel)
{
    BootToTitle();
    SkipToMapAfter(1, DialogSequences::Map_Start());
    const auto lastNode = Engine::FindObject("MapNode_0015");
    // Read before the node moves, because the test waits for it to rise above this height and
    // later expects it back there.
    const float ground = lastNode->Position().y;
    EXPECT_TRUE(StepUntil([&] { return lastNode->Position().y > ground; }));
    ASSERT_TRUE(WaitForBubble());
    const auto node = Engine::FindObject("MapNode_0002");
    for (int click = 0; click < 2; ++click) {
        Testing::Tap(Engine::Vec2(Engine::Camera::Main()->WorldToScreen(node->Position())));
        StepSeconds(0.1);
    }
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen()) << "the lesson would lie over the level's panel";
    ASSERT_TRUE(WaitForBubble());
    EXPECT_FLOAT_EQ(lastNode->Position().y, ground);
    EXPECT_TRUE(Engine::FindObject("Indicator(Clone)"));

    // Goes from the purse to its widget, then from the widget's owner to the button inside. This
    // tap too must open nothing while the lesson runs.
    Testing::Tap(Engine::FindObject("Purse")
                     ->FindInChildren<CurrencyWidget>()
                     ->Owner()
                     .FindInChildren<Engine::Button>()
                     ->Owner());
    StepSeconds(1);
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());
    FollowTutorial();
    EXPECT_TRUE(DialogManager::Instance()->AreDialogsOpen());
    EXPECT_FALSE(Engine::FindObject("Indicator(Clone)"));
}

TEST_F(NewPlayerTest, HoldsAGoalAsTheLessonSaysAndSeesItsGems)
{
    BootToTitle();
    EnterLevel(2);
    WaitForTutorial();
    FollowTutorial();
    // The finger stays down, so the highlights are checked during the hold. They must be gone soon
    // after the release.
    Testing::Press(Engine::ScreenCenterOf(*Engine::FindObject("Goal1")));
    StepSeconds(1);
    Testing::Screenshot("GoalHeld");
    EXPECT_TRUE(CellHighlightController::Instance()->IsShowingHighlights());
    Testing::Release();
    StepSeconds(0.2);
    ExpectNothingLeft();
}

TEST_F(NewPlayerTest, SeesTheWaterOfAHighlightedCurrent)
{
    BootToTitle();
    EnterLevel(31);
    WaitForTutorial();
    ASSERT_TRUE(WaitForBubble());
    const auto dark = Engine::FindObject("DarkBoardOverlay")->Find<Engine::Renderer>();
    const auto water = Engine::FindObject("CurrentStraightTile(Clone)")->Find<Engine::Renderer>();
    // Sharing the overlay's sorting layer makes the two orders comparable; the higher one then
    // puts the water in front of the darkness.
    EXPECT_EQ(water->SortingLayerName(), dark->SortingLayerName());
    EXPECT_GT(water->SortingOrder(), dark->SortingOrder());
}

TEST_F(NewPlayerTest, TurnsTheRocketAtWhichTheHandPoints)
{
    BootToTitle();
    EnterLevel(35);
    WaitForTutorial();
    FollowTutorial(1);
    ASSERT_TRUE(WaitForBubble());
    // The target belongs to the element being shown, so it is read before the tap that ends the
    // lesson. The rocket is held by reference, so both checks look at the same object.
    const glm::ivec2 place = Running()->GetCurrentElement()->ArrowCellTarget;
    const Model::ModelFixture& rocket = *CellHighlightController::GetCellAtPosition(place)->Fixture->ModelFixture();
    EXPECT_EQ(rocket.Orientation, Model::Direction::Up);
    Testing::Tap(PointOf(place));
    StepSeconds(1);
    EXPECT_EQ(rocket.Orientation, Model::Direction::Right);
    ExpectNothingLeft();
}

TEST_F(NewPlayerTest, HearsEverySpeaker)
{
    BootToTitle();
    SkipToMapAfter(3);
    for (DialogSequence* sequence : {DialogSequences::Map_Corvus_Intro(), DialogSequences::Map_Charms1(),
                                     DialogSequences::OptIn_Unlock_SurpriseChicken()}) {
        sequence->Begin("Test");
        FollowTutorial();
        ExpectNothingLeft();
    }
}

TEST_F(NewPlayerTest, EverySpokenElementHasItsText)
{
    BootToTitle();
    for (const DialogSequence* sequence : DialogSequences::All()->Items()) {
        // The comparison works both ways: an element that shows a dialog and has no charm speech
        // needs a string, and any other must have none. Silent elements also use up an index.
        for (int index = 0; const DialogElement& element : sequence->Elements) {
            const std::string id = sequence->GenerateStringID(index++);
            EXPECT_EQ(App::Localizer().HasString(id), !element.DontShowDialog && element.charmSpeech.empty()) << id;
        }
    }
}

TEST_F(NewPlayerTest, TheEndingPaysItsPurseAndLeavesTheMapFree)
{
    BootToTitle();
    // Read before the levels are won, so the 500 at the end is the gain of the whole run, wins
    // included.
    const int coins = Inventory().QuantityInInventory(Currencies::Gold());
    SkipToMapAfter(60, &Engine::Resources::Get<DialogSequence>("Map_EndOfContent"));
    WaitForTutorial();
    StepSeconds(2);
    Testing::Screenshot("Fireworks");
    FollowTutorial();
    ExpectNothingLeft();
    EXPECT_EQ(Inventory().QuantityInInventory(Currencies::Gold()), coins + 500);
}

class IslandLessonsTest : public NewPlayerTest, public testing::WithParamInterface<int> {
protected:
    /// Answers the last bubble with a move, if it leaves the board to the player.
    static void FollowTutorialIntoPlay()
    {
        // Follows one bubble at a time until one lies over the board or none comes. A sequence
        // that has ended by then asks for no move.
        while (WaitForBubble() && !FUEHelper::Instance()->LastBubbleOverBoard()) {
            FollowTutorial(1);
        }
        if (Running()) {
            MakeBestMove(*FUEHelper::Instance()->LastBubbleOverBoard());
        }
    }

    /// What a lesson says of an obstacle goes for each of its kind on the board.
    static void ExpectWholeKindsLit(const DialogElement& element)
    {
        // Kinds are collected by address, so fixtures match only if they share one kind object. If
        // a lit cell holds a kind that lies on three cells, all three must be among the
        // highlighted ones.
        std::set<const Model::ISpawnableFixture*> kinds;
        for (const glm::ivec2 position : element.HighlightCells) {
            if (const auto fixture = CellHighlightController::GetCellAtPosition(position)->Fixture) {
                kinds.insert(&fixture->Kind());
            }
        }
        for (const auto& fixture : Engine::Stage().FindAllInChildren<View::ViewFixture>()) {
            const glm::ivec2 place(fixture->OwnerCell()->X, fixture->OwnerCell()->Y);
            if (kinds.contains(&fixture->Kind())) {
                EXPECT_THAT(element.HighlightCells, testing::Contains(place));
            }
        }
    }

    /// Rather than about an obstacle wherever it lies.
    static bool IsAboutOnePlace(const DialogElement& element)
    {
        // The listed lessons are exempt by name. The name comes from the running sequence, so call
        // this only while a lesson runs.
        const std::set<std::string_view> lessons{"Level_Glaciers", "Level_PhoenixGems", "Level_Pockets"};
        return element.ArrowPrefab || lessons.contains(Running()->Name());
    }

private:
    static void MakeBestMove(const DialogBubble& bubble)
    {
        Model::ModelBoard& model = Board().Model();
        const auto move = model.MoveFinder().EvaluateBoard(model).BestMove;
        const View::CellHandle from = Board().FromHandle(move->A());
        const View::CellHandle to = Board().FromHandle(move->B());
        const int movesBefore = Board().Game().PlayerMove();
        // Only the cell where the drag starts is tested. If the bubble covers it, the drag must
        // not count: after 4 moves the count stays 4, otherwise it becomes 5. The lesson has to
        // end in both cases.
        const bool isHidden = bubble.Covers(PointOf({from->X, from->Y}));
        Testing::Screenshot(Running()->GetCurrentStringID());
        Drag({from->X, from->Y}, {to->X, to->Y});
        EXPECT_EQ(Board().Game().PlayerMove(), movesBefore + (isHidden ? 0 : 1));
        EXPECT_TRUE(StepUntil([] { return !Running(); }, 1));
    }
};

TEST_P(IslandLessonsTest, FitTheirLevels)
{
    BootToTitle();
    const CampaignDescription& island = *Saga().GetCampaignForIndex(GetParam());
    // The map lessons are not played here, so their unlocks are granted directly before a level is
    // entered.
    for (const FUETrigger& onMap : island.GetFueTriggerList()) {
        onMap.Sequence->ProcessUnlocks();
    }
    for (LevelDescription* level : island.LevelDescriptions) {
        if (level->FUETriggers.empty()) {
            continue;
        }
        SCOPED_TRACE(level->Name());
        EnterLevel(Saga().IndexFromLevelDescription(level));
        WaitForTutorial();
        for (const DialogElement& element : Running()->Elements) {
            for (const glm::ivec2 position : element.HighlightCells) {
                EXPECT_TRUE(CellHighlightController::GetCellAtPosition(position));
            }
            if (!IsAboutOnePlace(element)) {
                ExpectWholeKindsLit(element);
            }
            if (element.triggerToAdvance == AdvancementTrigger::CloudDropped) {
                // What follows speaks of the cloud's cells in their new place.
                break;
            }
        }
        FollowTutorialIntoPlay();
        Settle();
        ExpectNothingLeft();
        // Expectations that fail in the helpers do not stop the test, so this ends it before the
        // next level is entered.
        ASSERT_FALSE(HasFailure());
    }
}

// The upper end is excluded, so the campaigns are 0, 1, 2 and 3.
INSTANTIATE_TEST_SUITE_P(Saga, IslandLessonsTest, testing::Range(0, 4));

} // namespace
} // namespace Tessarine
