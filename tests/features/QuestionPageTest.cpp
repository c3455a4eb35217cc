/*
 * Plays the question page of the daily hub: answering with a charm, filling the stamp card and
 * collecting its prize. The tests compare three views of the same state, namely the manager's
 * data, the saved records and what the page shows, which may lag behind while it animates. Answers
 * go in through the on-screen keyboard once and straight to the widget elsewhere. The hub must be
 * open at the question page before an answer can be given or a prize collected.
 */
#include "features/DailyHubTest.h"
#include "features/charms/CharmList.h"
#include "features/charms/CharmWidget.h"
#include "features/charms/screens/keyboard/CharmCategoryContainer.h"
#include "features/rewards/daily/QuestionOfTheDayManager.h"
#include "features/rewards/screens/prizes/EggPrizeDialog.h"
#include "features/rewards/screens/question/QuestionOfTheDayLiveHubWidget.h"

namespace Tessarine {
namespace {

using namespace Testing;
using testing::HasSubstr;

class QuestionPageTest : public DailyHubTest {
protected:
    static QuestionOfTheDayManager& Questions() { return *QuestionOfTheDayManager::Instance(); }
    static SurpriseLootTableDescription& Prizes() { return *SurpriseLootTableItems::QuestionOfTheDayLootTable(); }
    // An answer from this list earns two stamps instead of one. The call to at(0) throws if the
    // list is empty, so it cannot be used after a test has cleared it.
    static const CharmDescription* Favourite() { return Questions().GetCurrentQuestion()->PreferredAnswers.at(0); }
    static bool LlamaIs(const char* mood)
    {
        return Engine::FindObject("Llama")->Find<Engine::Animator>()->IsInState(mood);
    }

    static void Answer(const CharmDescription* charm)
    {
        // This skips the keyboard and hands the charm to the widget's own handler. The widget is
        // looked up on the stage, so the page has to be open.
        Engine::Stage().FindInChildren<QuestionOfTheDayLiveHubWidget>()->HandleAnswerSubmitted({charm});
    }
};

TEST_F(QuestionPageTest, TakesOneCharmADayFromTheKeyboard)
{
    ArriveHavingWon(34);
    // With no preferred answers left, whichever charm the keyboard offers first is worth a single
    // stamp.
    Questions().GetCurrentQuestion()->PreferredAnswers.clear();
    Inventory().Unlock(CharmList::GetCharmDescription("animalsea_1_whale"));
    OpenHubAt(QuestionPage);
    Screenshot("Question");
    TapNamed("AnswerButton");
    StepSeconds(1);
    // Backing out of the keyboard must not use up the day's answer.
    PressBack();
    StepSeconds(1);
    EXPECT_FALSE(Questions().HasAnsweredQuestionToday());

    TapNamed("AnswerButton");
    StepSeconds(1);
    Tap(Engine::Stage().FindInChildren<CharmCategoryContainer>()->GetCharmWidgets().at(0)->Owner());
    Screenshot("QuestionKeyboard");
    TapNamed("AcceptKey");
    StepSeconds(1.6);
    Screenshot("QuestionAnswered");
    EXPECT_FALSE(IsShowing("AnswerButton") || HasBadge(QuestionPage) || LlamaIs("Neutral"));
    // A second answer on the same day goes straight to the handler, past the hidden button. The
    // card must still show one stamp afterwards.
    Answer(CharmList::GetCharmDescription("cat_happy"));
    StepSeconds(4);
    EXPECT_EQ(StampsOn("QuestionCard"), 1);
    EXPECT_TRUE(LlamaIs("Neutral"));

    PassHours(12);
    EXPECT_TRUE(IsShowing("AnswerButton") && HasBadge(QuestionPage));
    EXPECT_EQ(TextOf("QuestionText"), Questions().GetCurrentQuestion()->Question());
}

TEST_F(QuestionPageTest, LeavingAtOnceLosesNeitherStampsNorPrize)
{
    ArriveHavingWon(34);
    // Three stamps and the two for a favourite make the full five.
    Questions().AddStamp(3);
    OpenHubAt(QuestionPage);
    Answer(Favourite());
    // The save holds all five at once while the card still draws three, so closing the hub in the
    // middle of the animation loses nothing.
    EXPECT_THAT(Saved("QuestionOfTheDayData"), HasSubstr(R"("currentStampCount":5)"));
    EXPECT_EQ(StampsOn("QuestionCard"), 3);
    CloseHub();

    OpenHubAt(QuestionPage);
    Screenshot("QuestionPrize");
    TapNamed("CollectPrizeButton");
    // The prize is noted while it is pending, because the later steps collect it and compare the
    // holding with this one.
    const SurpriseLootDescription& prize = *Prizes().GetPendingReward();
    const int before = Holding(prize);
    // One tap empties the card and stores the drawn prize. Both must be on disk before the dialogs
    // are closed without collecting.
    EXPECT_THAT(Saved("QuestionOfTheDayData"), HasSubstr(R"("currentStampCount":0)"));
    EXPECT_THAT(Saved("SurpriseLootTablesData"), HasSubstr(R"("PendingRewardKey":")" + prize.Key()));
    DialogManager::Instance()->CloseAllDialogs();
    Step(2);

    OpenHubAt(QuestionPage);
    TapNamed("CollectPrizeButton");
    HatchAnEgg();
    CollectThePrize();
    Screenshot("QuestionWaiting");
    // The amount is added exactly once, although the collect button was pressed in two visits.
    EXPECT_EQ(Holding(prize), before + prize.ItemQuantity);
    EXPECT_FALSE(IsShowing("CollectPrizeButton"));
    EXPECT_EQ(StampsOn("QuestionCard"), 0);
}

TEST_F(QuestionPageTest, ACardTunedToNoStampsStillWantsAnAnswer)
{
    ArriveHavingWon(34);
    // With a target of zero an empty card already has enough stamps by count alone, yet no prize
    // may be offered.
    QuestionOfTheDayManager::QuestionSchedule().stampsForPrize = 0;
    OpenHubAt(QuestionPage);

    EXPECT_FALSE(IsShowing("CollectPrizeButton"));
    EXPECT_TRUE(IsShowing("AnswerButton"));
}

TEST_F(QuestionPageTest, ACampaignPaysOnItsFirstDayAndWithoutOneTheStampsWait)
{
    ArriveHavingWon(34);
    QuestionCampaignDescription& campaign = QuestionOfTheDayManager::QuestionSchedule().CampaignDescriptions.at(0);
    const Engine::DateTime tomorrow = StartTime().AddDays(1);
    // The date is given as day, month, year. Starting tomorrow leaves today without a campaign.
    campaign.startDate = {tomorrow.Day(), tomorrow.Month(), tomorrow.Year()};
    Questions().AddStamp(5);
    OpenHubAt(QuestionPage);
    // Without a campaign the five stamps stay on the card, but there is neither a question nor a
    // prize to collect.
    EXPECT_FALSE(IsShowing("AnswerButton") || IsShowing("QuestionText") || IsShowing("CollectPrizeButton"));
    EXPECT_FALSE(HasBadge(QuestionPage));
    EXPECT_EQ(StampsOn("QuestionCard"), 5);

    PassHours(12);
    TapNamed("CollectPrizeButton");
    HatchAnEgg();
    CollectThePrize();
    Answer(Favourite());
    StepSeconds(1.3);
    Screenshot("QuestionFavourite");
    EXPECT_TRUE(LlamaIs("Celebration"));
    // Collecting emptied the card, so only the favourite's two stamps are on it, earned on the
    // same day as the prize.
    EXPECT_EQ(StampsOn("QuestionCard"), 2);
}

} // namespace
} // namespace Tessarine
