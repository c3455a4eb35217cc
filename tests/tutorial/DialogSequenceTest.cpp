/*
 * Runs dialog sequences on a small fixed board and checks how they advance, pay, wait, end and
 * clean up. Many tests make a sequence from JSON, begin it, and move it on with taps, swaps,
 * events or scene changes. One sequence runs at a time and later ones wait their turn, so a test
 * that begins several relies on that order. How far a sequence has come is kept as its own
 * quantity in the inventory, which is how rewards are paid once. Time passes only where a test
 * steps it, and the bubbles, shade and highlights need such steps to come and go.
 */
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/flow/ISceneNavigator.h"
#include "board/model/game/ModelGame.h"
#include "board/view/GameStateProxy.h"
#include "content/items/InventoryItem.h"
#include "content/maps/Counters.h"
#include "content/maps/Currencies.h"
#include "engine/assets/Resources.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/controls/Button.h"
#include "level/boosts/Boosts.h"
#include "profile/LocalRecords.h"
#include "shell/hud/Hud.h"
#include "support/TutorialTest.h"
#include "tutorial/LessonShade.h"
#include "tutorial/scripts/DialogSequenceController.h"
#include "tutorial/tooltips/TooltipDialog.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"

#include <fmt/format.h>

namespace Tessarine {
namespace {

// Tracked, because the tests hand over this along with the callbacks they register for events and
// buttons.
class DialogSequenceTest : public TutorialTest, public Engine::Tracked {
protected:
    /// The grid's (4, 6) is c3. Both c2 down and c4 down make a match.
    void SetUp() override
    {
        TutorialTest::SetUp();
        // Columns go from a and rows from 1 at the top. Moving the r of c2 down gives r r r in row
        // 3 from b to d; moving the g of c4 down gives g g g in row 5. Later tests also use the
        // ice on e1, the crystal on c4 and the fixed cell e5.
        Play(R"(
            g y p          g y:Ice
            b p r          y b
            y r b          r p
            p b gF:Crystal1 y b
            b g y          g noswap
        )");
        StepSeconds(5);
    }

    /// A sequence of these elements, which have no texts to show.
    DialogSequence& Make(std::string_view elements, std::string_view members = "")
    {
        // The counter gives each sequence of a test its own resource name, such as Made0_ and
        // Made1_, so that none is mistaken for an earlier one with its progress.
        const std::string name = fmt::format("Made{}_", made++);
        Engine::Resources::AddText(
            name + ".assets.json",
            fmt::format(R"({{"{}": {{"from": "BoardTutorial", {} "Elements": [{}]}}}})", name, members, elements));
        DialogSequence& sequence = Engine::Resources::Get<DialogSequence>(name);
        for (DialogElement& element : sequence.Elements) {
            // Set on the loaded elements, which lets a test switch the bubble of a single one back
            // on.
            element.DontShowDialog = true;
        }
        return sequence;
    }

    static void TapOn()
    {
        // A tap that comes right after an element has begun is not taken, hence the wait before
        // it. The short one afterwards lets the sequence move on.
        StepSeconds(0.5);
        Testing::Tap(Engine::Vec2(10, 10));
        StepSeconds(0.1);
    }

    /// A lesson of one bubble, which takes its time to come and go.
    DialogSequence& MakeRemark(std::string_view element)
    {
        DialogSequence& remark = Make(element);
        remark.Elements[0].DontShowDialog = false;
        return remark;
    }

    // Drags c2 onto c3, which makes the match in row 3.
    static void MatchOnBoard() { Drag({4, 5}, {4, 6}); }
    static int MovesMade() { return Board().Game().PlayerMove(); }

private:
    int made = 0;
};

TEST_F(DialogSequenceTest, SavesItsProgressRewardsOnceAndReportsEachMove)
{
    // The reward belongs to the second element, so it is due when that one is reached and not when
    // the sequence begins.
    DialogSequence& sequence = Make(R"({}, {"ItemRewards": [{"item": "Gold", "quantity": 7}]})");
    std::vector<std::pair<int, bool>> records;
    App::EventManager().RegisterListenerForEvent<Events::FUEEventTriggered>(
        this, [&](const auto& record) { records.emplace_back(record.FUEEventNumber, record.FUEEventCompleted); });
    const int gold = Inventory().QuantityInInventory(Currencies::Gold());

    sequence.Begin("Test");
    Testing::Tap(Engine::Vec2(10, 10));
    EXPECT_EQ(sequence.CurrentIndex(), 0) << "the tap came too soon";
    TapOn();
    sequence.Abort();
    // Reaching index 1 has been noted as a quantity of 1 of the sequence itself. This outlasts the
    // abort, although the next run begins at the first element again.
    EXPECT_EQ(Inventory().QuantityInInventory(&sequence), 1);
    EXPECT_TRUE(sequence.IsDue());

    sequence.Begin("Test");
    TapOn();
    TapOn();
    EXPECT_TRUE(sequence.IsComplete());
    EXPECT_EQ(Inventory().QuantityInInventory(Currencies::Gold()), gold + 7);
    // Elements are reported counting from 1 as they are left. The aborted run got past the first
    // only; the second run repeats that record and adds the last one, the only one marked as
    // completed.
    EXPECT_EQ(records, (std::vector<std::pair<int, bool>>{{1, false}, {1, false}, {2, true}}));
    ExpectNothingLeft();
}

TEST_F(DialogSequenceTest, PaysALaterRewardOnceHoweverItsRunsEnd)
{
    DialogSequence& sequence =
        Make(R"({"CharacterFace": "Cat_Head_Excited"}, {"ItemRewards": [{"item": "Gold", "quantity": 7}]}, {})");
    sequence.Elements[0].DontShowDialog = false;
    // Jumps to the element at index, lets the given time pass, aborts, and returns the gold then
    // held. The second before the jump lets the first bubble appear, so that it has to leave
    // before the next element can start.
    const auto runTo = [&](int index, double seconds) {
        sequence.Begin("Test");
        StepSeconds(1);
        sequence.FastAdvance(index);
        StepSeconds(seconds);
        sequence.Abort();
        return Inventory().QuantityInInventory(Currencies::Gold());
    };
    // A tenth of a second is too short for the bubble to leave, so the reward at index 1 is
    // reached but not yet paid. The gold returned here serves as the baseline for the later runs.
    const int gold = runTo(1, 0.1);
    EXPECT_EQ(runTo(2, 2), gold) << "this run has jumped past it";
    EXPECT_EQ(runTo(1, 2), gold + 7) << "the first run ended while the bubble before it was leaving";
    EXPECT_EQ(runTo(0, 0), gold + 7);
    EXPECT_EQ(runTo(1, 2), gold + 7) << "paid again after a run that did not come so far";
}

TEST_F(DialogSequenceTest, PaysNothingThatAnotherDeviceHasPaidWhileItWaited)
{
    DialogSequence& sequence = Make(R"({}, {"ItemRewards": [{"item": "Gold", "quantity": 7}]})");
    const int gold = Inventory().QuantityInInventory(Currencies::Gold());
    sequence.Begin("Test");
    // Stands for progress from another device that arrives after the sequence has begun. A
    // quantity of 1 says that the element at index 1 has been reached, and its reward paid,
    // elsewhere. The sequence must look at this when it gets there, not only at its start.
    Inventory().AddInventory(&sequence, 1);
    TapOn();
    EXPECT_EQ(sequence.CurrentIndex(), 1);
    EXPECT_EQ(Inventory().QuantityInInventory(Currencies::Gold()), gold);
}

TEST_F(DialogSequenceTest, IsNotToldAfterItsWaitIfAnotherDeviceHasToldIt)
{
    DialogSequence& first = Make("{}");
    DialogSequence& second = Make("{}");
    DialogSequence& third = Make("{}");
    for (DialogSequence* sequence : {&first, &second, &third}) {
        // Only the first one runs; the other two line up behind it.
        sequence->Begin("Test");
    }
    // The second is completed while it waits. When its turn comes it must be passed over, and the
    // third must follow without a further push.
    Inventory().Unlock(&second);
    second.CompleteSequence();
    App::EventManager().SendEvent<Events::NetworkDataLoaded>();
    first.Advance();
    StepSeconds(0.1);
    EXPECT_EQ(Running(), &third);
}

TEST_F(DialogSequenceTest, EndsIfAnotherDeviceHasUsedUpItsBoost)
{
    DialogSequence& lesson = *DialogSequences::FromKey("Level_Hammer");
    // Takes the boost away at the first bubble and, in the next round, at the second.
    for (const int answers : {0, 1}) {
        // The round before has left none, and the lesson needs one to begin with.
        Inventory().SetInventoryDirectForCheat(Boosts::Hammer(), 1);
        lesson.Begin("Test");
        FollowTutorial(answers);
        ASSERT_TRUE(WaitForBubble());
        Inventory().SetInventoryDirectForCheat(Boosts::Hammer(), 0);
        StepSeconds(1);
        ExpectNothingLeft();
    }
}

TEST_F(DialogSequenceTest, AllowsOnlyTheListedSwapAndRestoresTheCells)
{
    // The listed cells are c2, c4 and c5. Both ends of a swap must be listed: c2 to c3 fails
    // although it would make a match, while c4 to c5 goes through.
    DialogSequence& sequence = Make(R"({"triggerToAdvance": "Match", "WhitelistCells": [[4, 5], [4, 7], [4, 8]]})");
    sequence.Begin("Test");
    StepSeconds(0.5);
    Drag({4, 5}, {4, 6});
    StepSeconds(1);
    EXPECT_TRUE(sequence.IsRunning()) << "a listed gem was dragged to another cell";
    Drag({4, 6}, {4, 5});
    StepSeconds(1);
    EXPECT_TRUE(sequence.IsRunning()) << "another gem was dragged";

    Drag({4, 7}, {4, 8});
    EXPECT_TRUE(StepUntil([&] { return sequence.IsComplete(); }));
    // Cells must get back what they had, not simply be opened: c3 may be swapped again, but e5 was
    // fixed by the level and stays so.
    EXPECT_TRUE(Cell("c3")->AllowSwap);
    EXPECT_FALSE(Cell("e5")->AllowSwap) << "the level forbids it";
}

TEST_F(DialogSequenceTest, LeavesTheBoardFreeWhenRestartedOrAbortedAtAnyTrigger)
{
    Inventory().Unlock(Boosts::Hammer());
    Inventory().SetInventoryDirectForCheat(Boosts::Hammer(), 1);
    for (const char* trigger : {"Tap", "Match", "CloudPickedUp", "CloudDropped", "BoostTapped", "ActiveBoostUsed"}) {
        SCOPED_TRACE(trigger);
        DialogSequence& sequence = Make(fmt::format(
            R"({{"triggerToAdvance": "{}", "triggerParams": ["Hammer"], "HighlightCells": [[4, 6]]}})", trigger));
        // The second round begins the sequence while it is still running. What the first run set
        // up must be gone too after the single abort below.
        for (int run = 0; run < 2; ++run) {
            sequence.Begin("Test");
            StepSeconds(0.2);
        }
        EXPECT_TRUE(sequence.IsRunning());
        sequence.Abort();
        StepSeconds(0.2);
        ExpectNothingLeft();
        EXPECT_TRUE(Cell("c3")->AllowSwap);
    }
}

TEST_F(DialogSequenceTest, RepeatsUntilASwapButNotAfterAnAbort)
{
    // Three taps lead from index 0 to 1 and then from 1 back to 1 twice. Only a swap ends it.
    DialogSequence& sequence = Make("{}, {}", R"("repeatElements": true, "repeatStartIndex": 1,)");
    sequence.Begin("Test");
    for (int taps = 0; taps < 3; ++taps) {
        TapOn();
    }
    EXPECT_EQ(sequence.CurrentIndex(), 1);

    sequence.Abort();
    // Nothing is running now, so this swap must not reach a listener that the aborted run has left
    // behind.
    Swap("c2", "c3");
    EXPECT_FALSE(sequence.IsComplete());

    sequence.Begin("Test");
    // The swap completes the sequence although it is still at its first element. It uses c4 and
    // c5, as the match at c3 has been played already.
    Swap("c4", "c5");
    StepSeconds(0.2);
    EXPECT_TRUE(sequence.IsComplete());
    ExpectNothingLeft();
}

TEST_F(DialogSequenceTest, TriggersThatWaitForNothingChooseTheNextElement)
{
    // There are four elements, of which index 0 has the trigger, so 4 means that the sequence has
    // ended.
    constexpr int END = 4;
    // Trigger, parameters, and the index expected next. Where the condition does not hold, or a
    // name or number makes no sense, the sequence goes on to 1 and does not get stuck. With one
    // hammer asked for it jumps to 3, with 99 it does not; a jump to 40 lies past the last element
    // and ends it.
    const std::tuple<const char*, const char*, int> cases[] = {
        {"SkipToIndexIfPowerInInventory", R"("3", "Hammer", "1")", 3},
        {"SkipToIndexIfPowerInInventory", R"("3", "Hammer", "99")", 1},
        {"SkipToIndexIfPowerUnlocked", R"("2", "Hammer")", 2},
        {"SkipToIndexIfPowerUnlocked", R"("2", "Detonator")", 1},
        {"SkipToIndexIfPowerUnlocked", R"("2", "NoSuchBoost")", 1},
        {"SkipToIndexIfFeatureUnlocked", R"("2", "CraftingUnlock")", 1},
        {"SkipToIndexIfInLevel", R"("2")", 2},
        {"SkipToIndexIfInLevel", R"("40")", END},
        {"SkipToIndexWhenAlreadyCrafting", R"("2")", 1},
        {"SkipToWhenEggIsWaiting", R"("2")", 1},
        {"SkipToIndexIfCraftComplete", R"("2")", 1},
        {"SetLiveHubOpeningTab", R"("2")", 1},
        {"SkipToEndOfSequence", "", END},
        {"TimeDelay", R"("soon")", 1},
        {"WhitelistedButtonPress", "", 1},
    };
    for (const auto& [trigger, parameters, expected] : cases) {
        SCOPED_TRACE(fmt::format("{} {}", trigger, parameters));
        DialogSequence& sequence = Make(fmt::format(
            R"({{"triggerToAdvance": "{}", "triggerParams": [{}]}}, {{}}, {{}}, {{}})", trigger, parameters));
        sequence.Begin("Test");
        StepSeconds(0.2);
        EXPECT_EQ(sequence.CurrentIndex(), expected);
        EXPECT_EQ(sequence.IsComplete(), expected == END);
        // Needed between the cases, since the next sequence would otherwise wait for this one to
        // finish.
        sequence.Abort();
    }
}

TEST_F(DialogSequenceTest, ResumesWhereAnEarlierRunStopped)
{
    DialogSequence& sequence = Make(R"({"triggerToAdvance": "ResumeInsteadOfRestart"}, {}, {}, {})");
    sequence.Begin("Test");
    // Moves to index 3 without playing what lies between. The second run starts at index 0, whose
    // trigger sends it on to where the first one stopped.
    sequence.FastAdvance(3);
    sequence.Abort();
    sequence.Begin("Test");
    StepSeconds(0.2);
    EXPECT_EQ(sequence.CurrentIndex(), 3);
}

TEST_F(DialogSequenceTest, KeepsListeningPastOtherEventsAndScenes)
{
    // The scene is asked for in another mix of capitals than its name has, and must be recognised
    // all the same.
    DialogSequence& sequence = Make(R"({"triggerToAdvance": "FueAdvanceOnEvent", "triggerParams": ["Mine"]},
                                       {"triggerToAdvance": "SceneLoaded", "triggerParams": ["intro_PAGE_2", "0"]})");
    sequence.Begin("Test");
    App::EventManager().SendEvent(Events::FueEvent{"Other"});
    EXPECT_EQ(sequence.CurrentIndex(), 0);
    App::EventManager().SendEvent(Events::FueEvent{"Mine"});
    for (const Cinematic page : {Cinematic::IntroPage1, Cinematic::IntroPage2}) {
        // In the second round this checks that page 1, which is not the scene waited for, has not
        // moved the sequence on.
        EXPECT_TRUE(sequence.IsRunning());
        App::SceneNavigator().GoToCinematic(page);
        StepSeconds(2);
    }
    EXPECT_TRUE(sequence.IsComplete());
}

TEST_F(DialogSequenceTest, CountsASceneThatLoadsWhileThePreviousBubbleLeaves)
{
    DialogSequence& sequence = Make(
        R"({"CharacterFace": "Cat_Head_Excited"}, {"triggerToAdvance": "SceneLoaded", "triggerParams": ["Intro_page_1", "0"]})");
    sequence.Elements[0].DontShowDialog = false;
    sequence.Begin("Test");
    StepSeconds(1);
    sequence.Advance();
    // Loads the scene right after the advance, while the first bubble is on its way out. If the
    // second element began to listen only once the bubble had gone, it would miss the scene and
    // wait for good.
    Engine::World::Instance().LoadScene("Intro_page_1");
    StepSeconds(2);
    EXPECT_TRUE(sequence.IsComplete());
}

TEST_F(DialogSequenceTest, TakesTurnsAndEndsWithItsScene)
{
    DialogSequence& first = Make("{}");
    DialogSequence& second = Make("{}");
    first.Begin("Test");
    second.Begin("Test");
    EXPECT_FALSE(second.IsRunning());
    TapOn();
    EXPECT_EQ(Running(), &second);

    // Leaving the scene ends the running sequence without completing it, so it can be told another
    // time.
    App::SceneNavigator().GoToCinematic(Cinematic::IntroPage1);
    StepSeconds(2);
    EXPECT_FALSE(second.IsComplete());
    ExpectNothingLeft();
}

TEST_F(DialogSequenceTest, ItsTurnComesOnlyWhenADialogThatOpenedMeanwhileHasGone)
{
    DialogSequence& first = Make("{}");
    DialogSequence& second = Make("{}");
    first.Begin("Test");
    second.Begin("Test");
    const auto dialog = DialogManager::Instance()->ShowGenericDialog({.title = "Opened by the first"});
    DialogSequence& ofDialog = Make("{}");
    // Begun last, but while the dialog is open. It goes before the second one, which was in line
    // earlier but belongs to what lies under the dialog.
    ofDialog.Begin("Test");
    first.Advance();
    StepSeconds(0.1);
    EXPECT_EQ(Running(), &ofDialog);
    ofDialog.Advance();
    // A full second without a lesson shows that the second one waits for the dialog to go and not
    // merely for a pause.
    StepSeconds(1);
    EXPECT_FALSE(Running());

    Destroy(dialog);
    StepSeconds(0.1);
    EXPECT_EQ(Running(), &second);
}

TEST_F(DialogSequenceTest, AStatisticBeginsItUnlessThePlayerKnowsBetter)
{
    DialogSequence& sequence = *DialogSequences::Misc_DarkcubeCreated();
    Meta::IPlayerCounters& counters = Profile().GetCounters();
    counters.Increment(Counters::DarkcubesCreated());
    ASSERT_TRUE(WaitForBubble());
    const auto bubble = sequence.CurrentDialog();
    counters.Increment(Counters::DarkcubesCreated());
    // The bubble is tested as well, since two empty handles would be equal and hide that it had
    // gone.
    EXPECT_TRUE(bubble && sequence.CurrentDialog() == bubble) << "told anew";

    FUEHelper::Instance()->AbortFUE();
    // Detonating dark cubes shows that the player knows them, so the next one created completes
    // the lesson without telling it.
    counters.Increment(Counters::DarkcubesDetonated(), 2);
    counters.Increment(Counters::DarkcubesCreated());
    StepSeconds(0.1);
    EXPECT_TRUE(sequence.IsComplete());
    // One completed sequence out of the list is enough. Level_Bombs alone is not complete here,
    // but together with Misc_DarkcubeCreated the list counts.
    EXPECT_FALSE(Make("{}", R"("completeByProxySequences": ["Level_Bombs"],)").IsComplete());
    EXPECT_TRUE(Make("{}", R"("completeByProxySequences": ["Level_Bombs", "Misc_DarkcubeCreated"],)").IsComplete());
    ExpectNothingLeft();
}

TEST_F(DialogSequenceTest, ARemarkStaysDueRatherThanTalkOverTheEndOfALevel)
{
    const auto makeDarkCube = [] { Profile().GetCounters().Increment(Counters::DarkcubesCreated()); };
    DialogSequences::Level_SummerEventHaloGem()->Begin("Test");
    ASSERT_TRUE(WaitForBubble());
    // This one waits its turn.
    makeDarkCube();
    Board().GameStateProxy().NotifyWinGame();
    // The first dark cube had its remark waiting when the level was won; this one comes after the
    // win. Neither may be told now, and the remark is not used up.
    makeDarkCube();
    StepSeconds(0.1);
    EXPECT_FALSE(Running());
    EXPECT_TRUE(DialogSequences::Misc_DarkcubeCreated()->IsDue());
}

TEST_F(DialogSequenceTest, TheBackKeyDismissesAnAsideAndKeepsTheGame)
{
    for (DialogSequence* aside : {DialogSequences::Misc_DarkcubeCreated(), DialogSequences::Misc_UnlimitedHearts()}) {
        aside->Begin("Test");
        ASSERT_TRUE(WaitForBubble());
        Testing::PressBack();
        StepSeconds(3);
        EXPECT_TRUE(aside->IsComplete());
        // The board is still there, so the back key has closed the bubble and not also left the
        // level.
        EXPECT_TRUE(View::ViewBoard::Instance());
        ExpectNothingLeft();
    }
}

TEST_F(DialogSequenceTest, ASwipeOverItsLastBubbleIsAMoveAndEndsIt)
{
    MakeRemark(R"("Cat_Head_Happytude")").Begin("Test");
    // The bubble has appeared but does not take taps yet. A swipe that starts this early must
    // neither dismiss it nor move a gem.
    StepSeconds(0.65);
    MatchOnBoard();
    StepSeconds(0.5);
    EXPECT_TRUE(Running()) << "the swipe began before the bubble took taps";
    EXPECT_EQ(MovesMade(), 0);

    MatchOnBoard();
    EXPECT_EQ(MovesMade(), 1);
    // To leave the level would throw the move away.
    Testing::PressBack();
    EXPECT_TRUE(Running());
    StepSeconds(0.4);
    EXPECT_FALSE(Running());
    // The bubble has gone while the gems are still in motion, so the lesson ends by itself and
    // does not wait for the board.
    EXPECT_FALSE(Board().IsAtRest()) << "it must not wait for a quick player";
    Settle();
    ExpectNothingLeft();
}

TEST_F(DialogSequenceTest, ASwipeOverAnyOtherBubbleIsNone)
{
    // Each case spoils one condition for letting a swipe through: the bubble is not the last, the
    // blocker is dark, the swipe comes too early, another lesson is in line, or a dialog opens in
    // the middle of the swipe.
    struct Case {
        const char* elements;
        double secondsBefore = 1;
        bool isFollowed = false;
        bool isDialogOpened = false;
    };
    const char* remark = R"("Cat_Head_Happytude")";
    for (const auto& [elements, secondsBefore, isFollowed, isDialogOpened] :
         {Case{R"("Cat_Head_Happytude", "Cat_Head_Happytude")"}, Case{R"({"blockerType": "Dark"})"}, Case{remark, 0.1},
          Case{remark, 1, true}, Case{remark, 1, false, true}}) {
        SCOPED_TRACE(fmt::format("{} {} {} {}", elements, secondsBefore, isFollowed, isDialogOpened));
        Make(elements).Begin("Test");
        if (isFollowed) {
            Make(remark).Begin("Test");
        }
        StepSeconds(secondsBefore);
        // Pressing, dragging and releasing are separate steps here so that a dialog can open while
        // the finger is down.
        Testing::Press(PointOf({4, 5}));
        if (isDialogOpened) {
            DialogManager::Instance()->ShowGenericDialog({});
        }
        Testing::DragBy(PointOf({4, 6}) - PointOf({4, 5}));
        Testing::Release();
        DialogManager::Instance()->CloseAllDialogs();
        StepSeconds(1);
        EXPECT_EQ(MovesMade(), 0);
        FUEHelper::Instance()->AbortFUE();
    }
}

TEST_F(DialogSequenceTest, ATapOnTheButtonThatItsLastBubbleSpeaksOfClicksThat)
{
    const auto button = Instantiate(Engine::LoadTemplate("AmberButton"), Hud::Instance()->ScalingAnchor);
    int clicks = 0;
    button->Find<Engine::Button>()->Clicked.Add(this, [&] { ++clicks; });
    // The text contains a closing bracket followed by a quote, which would end a raw string
    // without the json delimiter.
    const char* speech = R"json({"blockerType": "Dark", "WhitelistObjectNames": ["AmberButton(Clone)"]})json";

    MakeRemark(speech).Begin("Test");
    MakeRemark(speech).Begin("Test");
    // The values are the clicks expected after each tap. After the first, the second lesson is in
    // line and will cover the button again, so the tap only dismisses the bubble; after the second
    // nothing follows, and the tap reaches the button.
    for (const int clicksAfterwards : {0, 1}) {
        StepSeconds(1.5);
        Testing::Tap(*button);
        StepSeconds(0.5);
        EXPECT_EQ(clicks, clicksAfterwards) << "another lesson covers it again";
    }
    ExpectNothingLeft();
}

TEST_F(DialogSequenceTest, GrantsIngredientsOnceAndThenOnlyTopsThemUp)
{
    DialogSequence& sequence = Make(R"({"RecipeToGrantIngredients": "Hammer_Recipe", "GrantBoostIngredients": 2}, {})");
    const RecipeDescription& recipe = *sequence.Elements[0].RecipeToGrantIngredients;
    // Looks at one ingredient only. The grant is for two boosts, so it amounts to twice what a
    // single craft takes.
    const auto [item, count] = *Metagame().RequiredIngredients(recipe).begin();
    Inventory().Unlock(dynamic_cast<const IUnlockableItem*>(item));
    const int held = Inventory().QuantityInInventory(item);
    sequence.Begin("Test");
    EXPECT_EQ(Inventory().QuantityInInventory(item), held + 2 * count);

    // Leaves one less than the grant. With a count of 3 and 1 held before, the player has 1 + 6 =
    // 7, spends 2 and keeps 5; the second run adds 1 to make 6, not another 6.
    Inventory().SpendInventory(item, held + 1);
    sequence.Begin("Test");
    EXPECT_EQ(Inventory().QuantityInInventory(item), 2 * count);
}

TEST_F(DialogSequenceTest, WaitsForItsScriptWhereThatHasControl)
{
    DialogSequence& sequence =
        Make(R"({}, {"triggerToAdvance": "ExternallyControlled"})", R"("ExtraScriptPrefab": "@FirstSwapScript",)");
    sequence.Begin("Test");
    const auto script = Engine::Stage().FindInChildren<DialogSequenceController>();
    EXPECT_FALSE(script->HasControl());
    TapOn();
    // The script has control from the second element on, so this tap must not move the sequence.
    TapOn();
    ASSERT_TRUE(script->HasControl());
    script->Advance();
    StepSeconds(0.2);
    EXPECT_TRUE(sequence.IsComplete());
    // The script object goes with its sequence, which empties the handle.
    EXPECT_FALSE(script);
}

TEST_F(DialogSequenceTest, LiftsAButtonOutOfTheDarkAndPutsItBack)
{
    const auto anchor = Hud::Instance()->ScalingAnchor;
    const auto button = Instantiate(Engine::LoadTemplate("AmberButton"), anchor);
    // Gives the button a canvas and order of its own. Putting it back must restore this 5 and not
    // remove the canvas or fall back to a default.
    const auto canvas = button->Add<Engine::Canvas>();
    canvas->SetOverrideSorting(true);
    canvas->SetSortingOrder(5);
    const int place = button->SiblingIndex();

    DialogSequence& sequence = Make(
        R"json({}, {"triggerToAdvance": "WhitelistedButtonPress", "WhitelistObjectNames": ["AmberButton(Clone)"]})json");
    sequence.Begin("Test");
    TapOn();
    const auto light = button->Find<Dimmer>();
    EXPECT_EQ(canvas->SortingOrder(), 206);
    EXPECT_GT(light->Light().r, 0.5f);
    // Only about a tenth of a second has passed since the element began, so the light is still on
    // its way from 0.5 to 1.
    EXPECT_LT(light->Light().r, 1) << "it does not light up at once";
    StepSeconds(0.3);
    EXPECT_FLOAT_EQ(light->Light().r, 1);
    // The rest of the Hud stays dimmed while the button is lit.
    EXPECT_FLOAT_EQ(anchor->Find<Dimmer>()->Light().r, 0.5f);

    Testing::Tap(*button);
    StepSeconds(0.2);
    EXPECT_TRUE(sequence.IsComplete());
    EXPECT_EQ(button->Parent(), anchor);
    // The place among its siblings matters as well as the parent, as it decides what is drawn over
    // what.
    EXPECT_EQ(button->SiblingIndex(), place);
    EXPECT_EQ(canvas->SortingOrder(), 5);
    EXPECT_TRUE(StepUntil([&] { return anchor->Find<Dimmer>()->Light().r == 1; }));
}

TEST_F(DialogSequenceTest, TheShadeStaysWhileOneLessonTakesOverFromAnother)
{
    const auto shade = Engine::Stage().FindInChildren<LessonShade>();
    const auto isLight = [&] { return shade->LightIn({}).r > 0.5f; };
    DialogSequence& second = *DialogSequences::Map_Corvus_Intro();
    DialogSequences::Misc_UnlimitedHearts()->Begin("Test");
    second.Begin("Test");
    StepSeconds(2);
    Testing::Tap(Engine::Vec2(10, 10));
    // Expected to run out: for two seconds the shade must not turn light, although one lesson ends
    // and the next begins in that time.
    EXPECT_FALSE(StepUntil(isLight, 2));
    EXPECT_TRUE(second.IsRunning());
    second.Abort();
    EXPECT_TRUE(StepUntil(isLight));
}

TEST_F(DialogSequenceTest, OnlyWhatStoodOutOfAShadeLeavesItsLightBehind)
{
    const auto anchor = Hud::Instance()->ScalingAnchor;
    const auto button = Instantiate(Engine::LoadTemplate("AmberButton"), anchor);
    Make("{}").Begin("Test");
    for (const auto blocker : {InputBlockerType::Transparent, InputBlockerType::Dark}) {
        FUEHelper::Instance()->SetBlockerType(blocker);
        FUEHelper::Instance()->WhitelistGameObject(button);
        StepSeconds(0.3);
        // Fetched before the button leaves the whitelist, because the button then returns to its
        // old parent while the light it leaves behind stays here.
        const auto shelf = button->Parent();
        FUEHelper::Instance()->RemoveGameObjectFromWhitelist(button);
        const bool hasLeftLight = static_cast<bool>(shelf->FindInChildren<LeavingPicture>());
        EXPECT_EQ(hasLeftLight, blocker == InputBlockerType::Dark);
    }
}

TEST_F(DialogSequenceTest, HighlightsRaiseTheirCellsAndLeaveNoTrace)
{
    // Lists the sorting layer and order of each renderer in the cell, so that a single one not put
    // back shows up as a difference.
    const auto looks = [&](const char* square) {
        std::vector<std::pair<std::string, int>> layers;
        for (const auto& renderer : Cell(square)->Owner().FindAllInChildren<Engine::Renderer>()) {
            layers.emplace_back(renderer->SortingLayerName(), renderer->SortingOrder());
        }
        return layers;
    };
    CellHighlightController& highlights = *CellHighlightController::Instance();
    const auto before = looks("c4");
    highlights.HighlightCells({}, false);
    EXPECT_FALSE(highlights.IsShowingHighlights());

    // (4, 7) is c4. (40, 40) lies off the board and has to be skipped without harm to the other
    // cell.
    highlights.HighlightCells(std::vector<glm::ivec2>{{4, 7}, {40, 40}}, false);
    StepSeconds(0.1);
    EXPECT_NE(looks("c4"), before);
    EXPECT_TRUE(Engine::FindObject("DarkBoardOverlay"));

    highlights.ClearHighlights();
    StepSeconds(0.3);
    EXPECT_EQ(looks("c4"), before);
    EXPECT_FALSE(Engine::FindObject("TutorialCellFrame(Clone)"));
}

TEST_F(DialogSequenceTest, TheBoardIsLightWhileAMatchPlaysAndStaysDarkAfterATap)
{
    const auto isDark = [] { return Engine::FindObject("DarkBoardOverlay") || Engine::FindObject("DarkCellsOverlay"); };
    Make(R"(
        {"HighlightCells": [[4, 6]]},
        {"HighlightCells": [[4, 7], [4, 8]], "WhitelistCells": [[4, 7], [4, 8]], "triggerToAdvance": "Match"},
        {"HighlightCells": [[4, 6]]}
    )")
        .Begin("Test");
    StepSeconds(0.5);
    Testing::Tap(Engine::Vec2(10, 10));
    // Must run out: the board stays dark for the whole second in which one highlight replaces the
    // other after a tap.
    EXPECT_FALSE(StepUntil([&] { return !isDark(); }, 1));

    Drag({4, 7}, {4, 8});
    EXPECT_TRUE(StepUntil([&] { return !isDark(); }));
    // The light is on while the match still plays. It goes dark for the third element only when
    // the board has come to rest, which the last line checks.
    EXPECT_FALSE(Board().IsIdle());
    EXPECT_TRUE(StepUntil(isDark));
    EXPECT_TRUE(Board().IsIdle());
}

TEST_F(DialogSequenceTest, AnArrowWithNothingToPointAtIsLeftOut)
{
    Make(R"json({"ArrowPrefab": "@PointingArrow", "ArrowTargetNameIfNotCell": "BTN_Nowhere"})json").Begin("Test");
    // Waits for the bubble first. Otherwise the arrow might be missing only because the element
    // had not begun.
    ASSERT_TRUE(StepUntil(DialogBubble::Any));
    StepSeconds(2);
    EXPECT_FALSE(Engine::FindObject("PointingArrow(Clone)"));
}

TEST_F(DialogSequenceTest, TheHandStaysAwayWhileTheBoardMoves)
{
    const auto isAway = [] { return !Engine::FindObject("SwipeDownHand(Clone)"); };
    const auto points = std::not_fn(isAway);
    Make(R"json({"triggerToAdvance": "Match", "ArrowPrefab": "@SwipeDownHand", "ArrowCellTarget": [4, 5]})json")
        .Begin("Test");
    ASSERT_TRUE(StepUntil(points));
    // Swaps a1 and b1, which makes no match, so the gems go back. The hand must vanish as they
    // move and return once they are at rest, as the element still waits for its match.
    Drag({2, 4}, {3, 4});
    EXPECT_TRUE(StepUntil(isAway, 0.2));
    EXPECT_TRUE(StepUntil(points)) << "the swap was in vain";
    EXPECT_TRUE(Board().IsIdle());
}

TEST_F(DialogSequenceTest, ABubbleSlidesAwayEvenIfItHasNotSlidIn)
{
    DialogSequence& sequence = *DialogSequences::Level_Clouds();
    sequence.Begin("Test");
    // Jumps on at once, before the first bubble has had time to slide in.
    sequence.FastAdvance(1);
    StepSeconds(2);
    const auto content = sequence.CurrentDialog()->Owner().FindChild("Content")->Find<Engine::CanvasGroup>();
    sequence.Advance();
    StepSeconds(0.1);
    ASSERT_TRUE(content);
    // Shortly after the advance the bubble must still be nearly opaque, since it is to slide out
    // of view and not just vanish.
    EXPECT_GT(content->Alpha(), 0.9f);
}

TEST_F(DialogSequenceTest, AHeldCellExplainsItsPieceAndFixture)
{
    // c4 has a gem and a crystal to explain, e1 its ice, and a1 a plain gem, for which no tooltip
    // text appears.
    for (const auto& [square, entries] : {std::pair("c4", 2u), std::pair("e1", 1u), std::pair("a1", 0u)}) {
        Testing::Press(ScreenPointOf(square));
        StepSeconds(1.5);
        EXPECT_EQ(Engine::Stage().FindAllInChildren<TooltipText>().size(), entries);
        Testing::Screenshot(fmt::format("Tooltip_{}", square));
        Testing::Release();
        StepSeconds(0.1);
        EXPECT_FALSE(Engine::Stage().FindInChildren<TooltipDialog>());
    }
}

} // namespace
} // namespace Tessarine
