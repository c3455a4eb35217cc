// An old player returns, and is led through the features that the levels have earned meanwhile: each lesson, and each
// main road to its reward.

#include "content/maps/Currencies.h"
#include "features/rewards/daily/QuestionOfTheDayManager.h"
#include "features/rewards/screens/DailyFeatures.h"
#include "journey/FeatureJourneyTest.h"
#include "level/boosts/Boosts.h"
#include "profile/LocalRecords.h"
#include "support/engine/Child.h"

namespace Tessarine {
namespace {

using Testing::Child;
using Testing::Screenshot;

/// Each step begins and ends on the map.
class FeatureLessonsTest : public FeatureJourneyTest {
protected:
    // The save is chosen before the first boot, and the base class has set the festival by then.
    FeatureLessonsTest() { Testing::ContinueAs("earlierSave"); }

    // Waits for the calm after a lesson as well, since GoOnUntil counts no look while somebody
    // speaks.
    static void LearnTheNextFeature()
    {
        GoOnUntil([] { return FUEHelper::Instance()->HasIntroducedFeature(); });
    }

    /// Each win brings one.
    static void EarnTheNextFeature()
    {
        // The level after the highest one won in the saga, so each call wins a new level, and the
        // steps that use it cannot trade places freely.
        OpenLevel(Metagame().GetHighestLevelCompleted(&Saga()) + 1);
        PlayToTheWin();
        Press("NextButton");
        WaitForScene("IslandMapMain");
        LearnTheNextFeature();
    }

    static void FillTheSky()
    {
        LearnTheNextFeature();
        // The map counts as reached only once the lesson has fallen silent there.
        GoOnUntil([] { return SceneName() == "IslandMapMain"; });
        EXPECT_TRUE(Inventory().IsUnlocked(Boosts::FromKey("BlazingSteed")));
    }

    static void OpenTheFirstChest()
    {
        EarnTheNextFeature();
        Press("ChestAnchor");
        GoOnAndClose();
        // The line break keeps a count such as 10 from passing for 1.
        EXPECT_THAT(Belongings(), testing::HasSubstr("animalsea_1_whale: 1\n"));
    }

    // Only begins the craft. It is ready in the second sitting, where CollectTheCraft fetches it.
    static void BeginACraft()
    {
        EarnTheNextFeature();
        Press("CraftingButton");
        Press("Formula_List_Hammer");
        Press("ActiveCreateButton");
        StepSeconds(4);
        Press("CraftingCloseButton");
        WaitForMap();
    }

    static void CollectTheCraft()
    {
        // Counted first, as the player may own hammers already.
        const int hammers = Inventory().QuantityInInventory(Boosts::Hammer());
        Press("CraftingButton");
        Press("CraftingCollectButton");
        StepSeconds(4);
        Screenshot("Collected");
        Press("CraftingCloseButton");
        WaitForMap();
        EXPECT_EQ(Inventory().QuantityInInventory(Boosts::Hammer()), hammers + 1);
    }

    static void FeedTheChicken()
    {
        const std::string before = Belongings();
        EarnTheNextFeature();
        GoOnAndClose();
        EXPECT_NE(Belongings(), before);
    }

    static void WinTheDailyChallenge()
    {
        LearnTheNextFeature();
        // This level is not opened through OpenLevel, which would have eased it, so that is done
        // here.
        MakeEasy(*DailyFeatures::TodaysLevel());
        PlayToTheWin();
        Press("ClaimButton");
        // The win has earned the gifts' lesson too.
        LearnTheNextFeature();
        EXPECT_EQ(DailyFeatures::ChallengeStamps(), 1);
    }

    static void BuyAChest()
    {
        constexpr int PRICE = 60;
        EarnTheNextFeature();
        // Counted after the level is won, so that coins from the win do not blur the price. With
        // 200 coins here, 140 must be left once the chest is open.
        const int coins = Coins();
        Press("BuyButton");
        Press("ChestAnchor");
        GoOnAndClose();
        EXPECT_EQ(Coins(), coins - PRICE);
    }

    static void AnswerTheQuestion()
    {
        EarnTheNextFeature();
        // The charms are made at run time and are found by their place: the first child is the
        // answer that is chosen.
        Testing::Tap(*Engine::FindObject("CharmCategoryContainer(Clone)/Charms")->Child(0));
        Press("AcceptKey");
        StepSeconds(5);
        Screenshot("Answered");
        GoOnAndClose();
        EXPECT_TRUE(QuestionOfTheDayManager::Instance()->HasAnsweredQuestionToday());
    }

    static int Coins() { return Inventory().QuantityInInventory(Currencies::Gold()); }
};

TEST_F(FeatureLessonsTest, LeadAnOldPlayerFromFeatureToFeature)
{
    const std::string list = Testing::ScratchDirectory() + "/belongings";
    // Runs in a process of its own, which is killed at the end. Only what it has written to files
    // reaches the second sitting.
    const Child firstSitting([&] {
        ReturnToTheMap();
        FillTheSky();
        OpenTheFirstChest();
        BeginACraft();
        FeedTheChicken();
        Engine::Files::Write(list, Belongings());
        // The parent cannot see the child's failed checks, so it is told in a word.
        Child::Say(HasFailure() ? "failed" : "done");
        std::raise(SIGKILL);
    });
    ASSERT_EQ(firstSitting.ReadLine(), "done");
    // Waits for the child's end, so that two games never use the save at once.
    ASSERT_EQ(firstSitting.ReadLine(), "") << "it has ended";

    // Lets the craft finish and a new day's challenge begin.
    Engine::Clock::Advance(Engine::TimeSpan::FromHours(20));
    ReturnToTheMap();
    // Has to come before the steps below, which all change what the player owns.
    EXPECT_EQ(Belongings(), Engine::Files::Read(list));
    WinTheDailyChallenge();
    CollectTheCraft();
    BuyAChest();
    AnswerTheQuestion();
}

} // namespace
} // namespace Tessarine
