/*
 * Plays the daily challenge through the real screens: hub page, pregame dialog, board, win dialog,
 * prize and back to the map. A win draws a pending prize, which is either claimed in the win
 * dialog or left for the hub page, and the tests follow that pending state, the stamps and the
 * badge. Time is moved with PassHours to bring the next day's level. The tests begin with
 * ArriveHavingWon, and the page is read only after the hub has been opened at it.
 */
#include "app/flow/IGameStateProvider.h"
#include "app/flow/ISceneNavigator.h"
#include "board/view/ViewBoard.h"
#include "content/levels/LevelDescription.h"
#include "engine/io/Settings.h"
#include "features/DailyHubTest.h"
#include "features/rewards/daily/DailyChallengesManager.h"
#include "level/dialogs/GameOverDialog.h"
#include "profile/LevelProgress.h"

namespace Tessarine {
namespace {

using namespace Testing;
using namespace DailyFeatures;

class ChallengePageTest : public DailyHubTest {
protected:
    /// From the pregame dialog to the win dialog, with a goal that a few hinted moves reach.
    static void PlayAndWin()
    {
        // Today's description is changed before the tap that starts the level, so that the board
        // is played with the lowered goal.
        TodaysLevel()->Goals.at(0).Value = 1;
        TodaysLevel()->DisableLastHurrah = true;
        TapNamed("Content/PlayButton");
        WinTheBoard();
    }

    // Needs a level that is starting or running. A timeout fails the ASSERT, which leaves only
    // this helper, so the calling test still runs on.
    static void WinTheBoard()
    {
        const auto followHintsUntilOver = [] {
            const auto board = View::ViewBoard::Instance();
            // The predicate is polled while the scene loads and while pieces move, so it swaps
            // only when a board exists, offers a hint and is at rest. The return value depends on
            // the dialog alone.
            if (board && board->CurrentHint.first && board->IsAtRest()) {
                board->BoardSwapCommand(board->CurrentHint.first, board->CurrentHint.second);
            }
            return static_cast<bool>(GameOverDialog::Instance());
        };
        ASSERT_TRUE(WaitUntil(followHintsUntilOver, 120));
        StepSeconds(3);
    }
};

TEST_F(ChallengePageTest, TheFirstWinPaysOneOfThePrizesShownAndAReplayPaysNone)
{
    ArriveHavingWon(24);
    OpenHubAt(ChallengePage);
    Screenshot("Challenge");
    // Taken before the level is played, because the prize drawn by the win has to be one of these
    // three.
    const auto shown = DailyPrizes().GetPersistedVisibleLoot(true);
    ASSERT_EQ(shown.size(), 3u);
    TapNamed("PlayChallengeButton");
    StepSeconds(1);
    Screenshot("ChallengePregame");
    PlayAndWin();
    Screenshot("ChallengeWin");

    // Read between the win and the claim, while the prize is still pending. The matcher compares
    // addresses, so the prize must be the very description that the page showed, and the holding
    // is counted before the claim adds to it.
    const SurpriseLootDescription& prize = *DailyPrizes().GetPendingReward();
    const int before = Holding(prize);
    EXPECT_THAT(shown, testing::Contains(&prize));
    TapNamed("ClaimButton");
    HatchAnEgg();
    EXPECT_EQ(Holding(prize), before + prize.ItemQuantity);
    CollectThePrize();
    WaitForMap();

    OpenHubAt(ChallengePage);
    Screenshot("ChallengeWon");
    EXPECT_FALSE(HasBadge(ChallengePage));
    EXPECT_EQ(StampsOn("ChallengeCard"), 1);
    EXPECT_TRUE(IsShowing("Result/Star1/Gold"));
    EXPECT_EQ(TextOf("PlayChallengeButton/Text"), "Play again");
    TapNamed("PlayChallengeButton");
    StepSeconds(1);
    Screenshot("ChallengePregameWon");
    PlayAndWin();
    Screenshot("ChallengeWinAgain");
    EXPECT_FALSE(IsShowing("ClaimButton"));
    TapNamed("ReplayButton");
    StepSeconds(2);
    // Replay goes straight to the board without a pregame dialog, so PlayAndWin would find no play
    // button here.
    WinTheBoard();
    EXPECT_FALSE(DailyPrizes().HasPendingReward());
    EXPECT_EQ(ChallengeStamps(), 1);

    // Nothing is tapped after the replayed win: the change of day alone has to lead back to the
    // map.
    PassHours(24);
    WaitForMap();
}

TEST_F(ChallengePageTest, AWinDuringTheFestivalStillOffersItsPrize)
{
    Engine::Settings::Set("server.promotions", "LanternFestival");
    ArriveHavingWon(28);
    OpenHubAt(ChallengePage);
    TapNamed("PlayChallengeButton");
    StepSeconds(1);
    Screenshot("ChallengeFestivalPregame");
    PlayAndWin();
    Screenshot("ChallengeFestivalWin");
    ASSERT_TRUE(IsShowing("LanternDailyWinDialog(Clone)"));

    TapNamed("ClaimButton");
    HatchAnEgg();
    CollectThePrize();
    WaitForMap();
    EXPECT_FALSE(DailyPrizes().HasPendingReward());
}

TEST_F(ChallengePageTest, APrizeIsSavedWithItsWinAndWaitsInTheHubBehindTheGrandPrize)
{
    ArriveHavingWon(24);
    // Four stamps here and one from the win below make the five that fill the card and earn the
    // grand prize.
    for (int day = 0; day < 4; ++day) {
        Progress().AddDailyChallengeProgress();
    }
    Metagame().EnterLevel(TodaysLevel());
    WaitForScene("GameScene");
    StepSeconds(2);
    // Reports the win without playing, so the save can be checked before any win dialog or claim.
    // Leaving for the map afterwards keeps the prize pending.
    App::GameState().NotifyGameScoreFinalizing(true, 9000, 3);
    const SurpriseLootDescription& prize = *DailyPrizes().GetPendingReward();
    EXPECT_THAT(Saved("SurpriseLootTablesData"), testing::HasSubstr(R"("PendingRewardKey":")" + prize.Key()));
    Metagame().MapFromEndOfLevel(true);
    WaitForMap();

    OpenHubAt(ChallengePage);
    Screenshot("ChallengeGrandPrize");
    EXPECT_EQ(StampsOn("ChallengeCard"), 5);
    // Both pointers are fetched before the first round, so collecting one prize cannot change
    // which is expected next. The grand prize comes first, and the button and badge must stay
    // until the daily prize is collected too.
    for (const SurpriseLootDescription* loot : {GrandPrizes().GetPendingReward(), DailyPrizes().GetPendingReward()}) {
        const int before = Holding(*loot);
        EXPECT_TRUE(HasBadge(ChallengePage));
        EXPECT_EQ(TextOf("PlayChallengeButton/Text"), "Collect");
        TapNamed("PlayChallengeButton");
        HatchAnEgg();
        CollectThePrize();
        EXPECT_EQ(Holding(*loot), before + loot->ItemQuantity);
    }
    EXPECT_EQ(ChallengeStamps(), 0);
    EXPECT_EQ(StampsOn("ChallengeCard"), 0);
    EXPECT_FALSE(HasBadge(ChallengePage));
    // With nothing left to collect, the page has gone on to the pregame dialog.
    EXPECT_TRUE(IsShowing("Content/PlayButton"));
}

TEST_F(ChallengePageTest, MidnightBringsTheNextLevelOrNone)
{
    ArriveHavingWon(24);
    Progress().OnWonLevel(TodaysLevel()->SceneFilename, 0, 9000, 2, LevelType::DailyChallenge);
    OpenHubAt(ChallengePage);
    EXPECT_FALSE(IsShowing("ChallengeCard/Prizes"));

    // Twelve hours are enough to cross midnight from the time of arrival, so the won level gives
    // way to a fresh one with its three prizes.
    PassHours(12);
    EXPECT_EQ(TextOf("PlayChallengeButton/Text"), "Play");
    EXPECT_EQ(Engine::FindObject("ChallengeCard/Prizes/Cells")->ChildCount(), 3);
    EXPECT_TRUE(HasBadge(ChallengePage));

    DailyChallengesManager::DailyChallenges().CampaignDescriptions.clear();
    PassHours(5 * 24);
    Screenshot("ChallengeNone");
    EXPECT_FALSE(IsShowing("PlayChallengeButton") || HasBadge(ChallengePage));

    // A pending prize must bring the button back even when there is no level to play. The hub is
    // reopened so that the page takes up the new state.
    DailyChallengesManager::DrawPrizeUnlessPending();
    CloseHub();
    OpenHubAt(ChallengePage);
    TapNamed("PlayChallengeButton");
    HatchAnEgg();
    CollectThePrize();
    EXPECT_FALSE(IsShowing("PlayChallengeButton"));
    CloseHub();
}

} // namespace
} // namespace Tessarine
