/*
 * Plays the crafting lessons in the running game, from the title to a level or the workshop, and
 * checks what the player owns afterwards. The usual path completes the other lessons, wins the
 * earlier levels, unlocks crafting and enters the level where the lesson is due. FollowTutorial
 * then goes through the lesson, or through a given number of answers, after which a test may
 * leave, kill the process or enter again. The tests that interrupt a lesson guard one rule: it can
 * be finished later, but its gifts are not given twice.
 */
#include "app/flow/ISceneNavigator.h"
#include "features/CraftingScreens.h"
#include "level/autoplay/AutoPlay.h"
#include "profile/LocalRecords.h"
#include "shell/hud/Hud.h"
#include "support/TutorialTest.h"
#include "support/engine/Child.h"

namespace Tessarine {
namespace {

using Testing::TapNamed;

class CraftingLessonsTest : public CraftingScreens<TutorialTest> {
protected:
    static constexpr int FIRST_CRAFT_LEVEL = 18;
    static constexpr int INSTANT_CRAFT_LEVEL = 30;

    // The key must belong to an existing lesson, since the result is dereferenced at once.
    static DialogSequence& Lesson(std::string_view key) { return *DialogSequences::FromKey(key); }
    static int Whirls() { return Count(Boosts::MicroScrambler()); }

    // Completes the lessons that are not in the list, so that none of them speaks up in between,
    // and then wins the levels up to and including levelsWon.
    void BootWithOnlyTheseDue(const std::vector<std::string_view>& due, int levelsWon)
    {
        BootToTitle();
        for (DialogSequence* lesson : DialogSequences::All()->Items()) {
            if (std::ranges::count(due, lesson->Key()) == 0) {
                // A lesson is an item in the inventory too, and is unlocked there before it is
                // completed.
                Inventory().Unlock(lesson);
                lesson->CompleteSequence();
            }
        }
        // Counts from index 0, so a levelsWon of 17 makes eighteen wins, 0 to 17.
        for (int index = 0; index <= levelsWon; ++index) {
            const LevelDescription& level = *Metagame().DescriptionFromIndex(index);
            Profile().WinLevel(Saga(), level, index, level.ScoreBreaks.front());
        }
    }

    static void Enter(int index)
    {
        Meta::IMetagame& metagame = Metagame();
        Hud::Instance()->ShowedPregameDialog();
        metagame.EnterLevel(metagame.DescriptionFromIndex(index));
        WaitForScene("GameScene");
    }

    // For index 18 the levels 0 to 17 are won, which leaves 18 as the next. Crafting must be
    // unlocked before the level is entered: while it is locked the lesson does not begin, and
    // WaitForTutorial() would wait in vain.
    void BeginLessonOf(int index, std::string_view key)
    {
        BootWithOnlyTheseDue({key}, index - 1);
        UnlockCrafting();
        Enter(index);
        WaitForTutorial();
    }
};

TEST_F(CraftingLessonsTest, TheMapOpensCraftingAfterLevel17)
{
    // UnlockCrafting() is not called here, because opening the workshop is what this lesson on the
    // map has to do.
    BootWithOnlyTheseDue({"Level_Unlock_Crafting"}, 17);
    TapNamed("PlayButton");
    WaitForTutorial();
    FollowTutorial();
    ExpectNothingLeft();
    TapNamed("CraftingButton");
    WaitForScene("CraftingScene");
    WaitForState(State::EmptyIdle);
}

TEST_F(CraftingLessonsTest, TheFirstCraftIsFreeAndLeavesASecondOneBrewing)
{
    BeginLessonOf(FIRST_CRAFT_LEVEL, "Level_Crafting");
    const int gold = Gold();
    FollowTutorial();
    ExpectNothingLeft();
    EXPECT_TRUE(Lesson("Level_Crafting").IsComplete());
    EXPECT_EQ(Gold(), gold);
    // Two whirls from before and three from the free craft. The second craft is still brewing, so
    // its yield is not among them.
    EXPECT_EQ(Whirls(), 2 + 3);
    EXPECT_TRUE(Crafting::IsRunning(&Lab()));
    EXPECT_FALSE(Panel().IsOpen() || Panel().InFUE());
}

TEST_F(CraftingLessonsTest, AQuickPlayerMayOpenTheWorkshopBeforeBeingAskedTo)
{
    BeginLessonOf(FIRST_CRAFT_LEVEL, "Level_Crafting");
    FollowTutorial(1);
    // The first bubble is still leaving.
    StepSeconds(0.25);
    // Opens the workshop before the next bubble has asked for it. The lesson must take note of
    // this, or it would go on waiting for a tap that has already come.
    Testing::Tap(*Engine::FindObject("CraftingTab"));
    FollowTutorial();
    ExpectNothingLeft();
    EXPECT_TRUE(Lesson("Level_Crafting").IsComplete());
}

// The parameter tells whether the craft that takes up the lab is already complete (true) or still
// brewing (false).
class TakenLabLessonTest : public CraftingLessonsTest, public testing::WithParamInterface<bool> {};

TEST_P(TakenLabLessonTest, GoesOnFromTheCraftThatIsThere)
{
    BeginLessonOf(FIRST_CRAFT_LEVEL, "Level_Crafting");
    Lab().BeginCrafting(*Recipes::Hammer(), true);
    if (GetParam()) {
        Lab().Hurry(false);
    }
    // Taken after the hurry, so that only what the lesson itself might charge would show.
    const int gold = Gold();
    FollowTutorial(2);
    constexpr int HURRY_OR_COLLECT = 7;
    ASSERT_TRUE(StepUntil([] { return Running()->CurrentIndex() == HURRY_OR_COLLECT && !Running()->IsMovingOn(); }));
    // The two states need different words, and the right ones must be there as soon as the element
    // is reached, not only after an update.
    EXPECT_THAT(TextOf("Speech"), testing::HasSubstr(GetParam() ? "Collect" : "Finish")) << "from its first frame on";
    FollowTutorial();
    ExpectNothingLeft();
    EXPECT_EQ(Hammers(), 4);
    EXPECT_EQ(Gold(), gold);
}

INSTANTIATE_TEST_SUITE_P(Complete, TakenLabLessonTest, testing::Bool());

// The parameter is the number of answers given before the player leaves; 0 leaves at the first
// bubble.
class LeftLessonTest : public CraftingLessonsTest, public testing::WithParamInterface<int> {};

TEST_P(LeftLessonTest, LocksNothingAndEndsOnTheNextVisit)
{
    BeginLessonOf(FIRST_CRAFT_LEVEL, "Level_Crafting");
    FollowTutorial(GetParam());
    ASSERT_TRUE(WaitForBubble());
    Testing::PressBack();
    WaitForMap();
    Enter(FIRST_CRAFT_LEVEL);
    WaitForTutorial();
    FollowTutorial();
    ExpectNothingLeft();
    EXPECT_TRUE(Lesson("Level_Crafting").IsComplete());
    // A lesson that was left may end without handing out everything, so fewer than five will do.
    // More would mean that the free craft was given twice.
    EXPECT_LE(Whirls(), 2 + 3);
    TapNamed("CraftingTab");
    EXPECT_TRUE(Panel().IsOpen());
}

INSTANTIATE_TEST_SUITE_P(AtBubble, LeftLessonTest, testing::Values(0, 1, 2, 3, 5, 6, 9));

TEST_F(CraftingLessonsTest, WhatWasCraftedForFreeIsNotGivenAgainOnceItIsUsedUp)
{
    BeginLessonOf(FIRST_CRAFT_LEVEL, "Level_Crafting");
    constexpr int COLLECTED = 7;
    FollowTutorial(COLLECTED);
    ASSERT_TRUE(WaitForBubble());
    Testing::PressBack();
    WaitForMap();
    EXPECT_EQ(Whirls(), 2 + 3);

    // With the stock at zero, a lesson that went by the number of whirls at hand would take the
    // player for one who has not crafted yet and give them again.
    SetCount(Boosts::MicroScrambler(), 0);
    Enter(FIRST_CRAFT_LEVEL);
    WaitForTutorial();
    FollowTutorial();
    ExpectNothingLeft();
    EXPECT_EQ(Whirls(), 0);
    EXPECT_TRUE(Lesson("Level_Crafting").IsComplete());
}

// The parameter is the number of answers given before the process is killed.
class KilledLessonTest : public CraftingLessonsTest, public testing::WithParamInterface<int> {
protected:
    /// In small whirls: those owned, brewing, and still to be made of gems.
    static int Worth()
    {
        // A set takes two gems of each colour, so the scarcer colour decides: 5 blue and 3 green
        // give 3 / 2 = 1 set. Gems, a craft in the lab and finished whirls are thus counted in one
        // unit, and the sum does not depend on how far the crafting has come.
        const int sets = std::min(Count(InventoryItems::BlueHaloGem()), Count(InventoryItems::GreenHaloGem())) / 2;
        return Whirls() + Recipes::MicroScrambler()->OutputQuantity * (Lab().IsBusy() + sets);
    }
};

/// Each run of the game is a process of its own.
TEST_P(KilledLessonTest, GoesOnInTheNextRunAndGrantsNothingTwice)
{
    // SIGKILL cannot be caught, so nothing gets a chance to save on the way out. The next process
    // finds only what had been stored by the time the bubble was there.
    const Testing::Child killed([this] {
        BeginLessonOf(FIRST_CRAFT_LEVEL, "Level_Crafting");
        FollowTutorial(GetParam());
        WaitForBubble();
        Testing::Child::Say("at the bubble");
        std::raise(SIGKILL);
    });
    ASSERT_EQ(killed.ReadLine(), "at the bubble");
    // An empty line means that the child has ended. Waiting for it keeps the two runs from using
    // the same records at once.
    ASSERT_EQ(killed.ReadLine(), "");

    const Testing::Child next([this] {
        BootToTitle();
        Enter(FIRST_CRAFT_LEVEL);
        WaitForTutorial();
        FollowTutorial();
        ExpectNothingLeft();
        TapNamed("CraftingTab");
        // The child is a separate process, so its failed expectations do not reach this one by
        // themselves. They travel in the text along with the results.
        Testing::Child::Say(fmt::format("worth {}, {}, {}, {}", Worth(), HasFailure() ? "failed" : "fine",
                                        Lesson("Level_Crafting").IsDue() ? "due" : "done",
                                        Panel().IsOpen() ? "open" : "locked"));
    });
    // Eight is five whirls in hand and three in the lab: 5 + 3 * (1 + 0).
    EXPECT_EQ(next.ReadLine(), "worth 8, fine, done, open");
}

// The end of the range is not included, so the kills come after 0 to 10 answers.
INSTANTIATE_TEST_SUITE_P(AtBubble, KilledLessonTest, testing::Range(0, 11));

TEST_F(CraftingLessonsTest, ALessonIsNotUsedUpWhileCraftingIsLocked)
{
    BootWithOnlyTheseDue({"Level_Crafting"}, 17);
    Enter(FIRST_CRAFT_LEVEL);
    // Long enough for the lesson to have begun if it were going to. It must still be due
    // afterwards, so that it can be told once crafting is open.
    StepSeconds(10);
    ExpectNothingLeft();
    EXPECT_TRUE(Lesson("Level_Crafting").IsDue());
}

TEST_F(CraftingLessonsTest, TheAutomaticPlayerGetsThroughBoth)
{
    BootWithOnlyTheseDue({"Level_Crafting", "Level_InstaCrafting"}, INSTANT_CRAFT_LEVEL);
    UnlockCrafting();
    for (const int level : {FIRST_CRAFT_LEVEL, INSTANT_CRAFT_LEVEL}) {
        Enter(level);
        WaitForTutorial();
        AutoPlay::EnableAutoPlay(true, false);
        ASSERT_TRUE(StepUntil([] { return !Running(); }, 90));
        // Switched off before going to the map, so that the automatic player does not act there or
        // in the next level before its lesson is up.
        AutoPlay::DisableAutoPlay();
        EXPECT_FALSE(Panel().IsOpen());
        App::SceneNavigator().GoToMap();
        WaitForMap();
    }
}

TEST_F(CraftingLessonsTest, TheInstantCraftIsFree)
{
    BeginLessonOf(INSTANT_CRAFT_LEVEL, "Level_InstaCrafting");
    const int gold = Gold();
    FollowTutorial();
    ExpectNothingLeft();
    EXPECT_EQ(Hammers(), 4);
    EXPECT_EQ(Gold(), gold);
    EXPECT_FALSE(Panel().IsOpen());
}

TEST_F(CraftingLessonsTest, TheInstantCraftIsGivenOnceHoweverOftenOneLeaves)
{
    BeginLessonOf(INSTANT_CRAFT_LEVEL, "Level_InstaCrafting");
    const int gold = Gold();
    constexpr int BEFORE_IT = 2;
    constexpr int AFTER_IT = 3;
    // Leaves twice before the craft is given and once after it. The lesson stays due after two
    // answers and is done after three, so the last visit starts nothing.
    for (const int answers : {BEFORE_IT, BEFORE_IT, AFTER_IT}) {
        FollowTutorial(answers);
        ASSERT_TRUE(WaitForBubble());
        Testing::PressBack();
        WaitForMap();
        EXPECT_EQ(Lesson("Level_InstaCrafting").IsDue(), answers == BEFORE_IT);
        Enter(INSTANT_CRAFT_LEVEL);
        StepSeconds(3);
    }
    EXPECT_FALSE(Running());
    EXPECT_EQ(Gold(), gold);
    // The one craft that was given still lies in the lab, complete and not collected.
    EXPECT_TRUE(Crafting::IsComplete(&Lab()));
}

TEST_F(CraftingLessonsTest, AKillRightAfterTheInstantCraftKeepsItAndEarnsNoOther)
{
    const Testing::Child killed([this] {
        BeginLessonOf(INSTANT_CRAFT_LEVEL, "Level_InstaCrafting");
        constexpr int PAID = 3;
        FollowTutorial(PAID);
        std::raise(SIGKILL);
    });
    // Returns once the child has ended. Only then does this process boot, from the records that
    // the killed one stored.
    ASSERT_EQ(killed.ReadLine(), "");
    BootToTitle();
    EXPECT_TRUE(Crafting::IsComplete(&Lab()));
    EXPECT_FALSE(Lesson("Level_InstaCrafting").IsDue());
}

TEST_F(CraftingLessonsTest, WithATakenLabTheHurryIsFreeInstead)
{
    BeginLessonOf(INSTANT_CRAFT_LEVEL, "Level_InstaCrafting");
    // With a hammer brewing there is no room for the instant craft. The lesson then makes the
    // hurry of this craft free, and the price stays at 0 after the lesson is over.
    Lab().BeginCrafting(*Recipes::Hammer(), true);
    FollowTutorial(2);
    ASSERT_TRUE(WaitForBubble());
    EXPECT_FALSE(Panel().InFUE()) << "whoever leaves now is taught again";
    FollowTutorial();
    ExpectNothingLeft();
    TapNamed("CraftingTab");
    WaitForState(State::ProgressIdle);
    EXPECT_EQ(PriceOn("ActiveHurryButton"), 0);
}

} // namespace
} // namespace Tessarine
