/*
 * Plays levels to their end and follows what comes next: the win dialog, the offer of more moves,
 * the lose dialog, a replay or the way back to the map. Tests set rules, score breaks, lives or
 * coins first, then make the deciding move, wait for named interface objects and press them. A
 * player here starts with 5 lives and 200 coins; starting a level takes a life and winning gives
 * it back, which is where the expected numbers come from. Profile, level, board and HUD are shared
 * state reached through the fixture and singletons, so the order of setup and play matters.
 */
#include "LevelPicture.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "board/model/ModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/model/ModelPiece.h"
#include "board/view/BoardViewEvents.h"
#include "board/view/ViewCell.h"
#include "content/levels/CampaignList.h"
#include "content/maps/InventoryItems.h"
#include "content/maps/TemporalItems.h"
#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "engine/scene/Time.h"
#include "engine/time/Clock.h"
#include "engine/ui/controls/Button.h"
#include "level/dialogs/GameOverDialog.h"
#include "level/hud/LevelHUD.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "shell/hud/Hud.h"
#include "standins/server/Server.h"
#include "standins/server/services/ConfigurationService.h"
#include "support/LevelFlowTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"
#include "tutorial/DialogBubble.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

using Testing::PressBack;
using Testing::Screenshot;
using Testing::TapNamed;

class LevelEndingTest : public Testing::LevelFlowTest {
protected:
    // Losses are recorded under the level's SceneFilename, so this counts those of the current
    // level alone.
    int Losses() { return Profile().GetLevelProgress().GetLossCount(Level().SceneFilename); }

    void RunOutOfMoves()
    {
        // The one move meets the red goal but leaves 90 blues to collect, so it ends in the offer
        // of more moves and not in a win.
        PlayWith({"CollectRed:3", "CollectBlue:90"}, {"Moves:1"});
        MatchTheReds();
        WaitFor("GiveUpButton");
    }

    /// Loses the last life, tries again all the same, and is offered a refill.
    void AskForALifeTooMany()
    {
        Arrive();
        SetLives(1);
        RunOutOfMoves();
        TapNamed("GiveUpButton");
        TapNamed("TryAgainButton");
        WaitFor("RefillButton");
    }

    /// The game's clock for waiting has stood still meanwhile, so nobody has looked at the time before the press.
    static void SleepThenPress(std::string_view button)
    {
        Engine::Clock::SetUtcNow(Engine::Clock::UtcNow().AddDays(1));
        Testing::Tap(*Engine::FindObject(button));
    }

    /// Steps until another board than the present one has come, with its HUD.
    void WaitForNextBoard()
    {
        const Engine::Handle<View::ViewBoard> old = View::ViewBoard::Instance();
        // The handle to the old board turns false once that board is gone, so the Instance found
        // afterwards cannot be the old one. The HUD is awaited too, because callers read its texts
        // next.
        ASSERT_TRUE(WaitUntil([&] { return !old && Hud::Instance()->GetLevelHUD() && View::ViewBoard::Instance(); }));
        StepSeconds(2);
    }

    static int ButterflyRow()
    {
        const Model::CellList& cells = Board().Model().ActiveCells();
        const auto found =
            std::ranges::find_if(cells, [](auto* cell) { return cell->Piece && cell->Piece->IsButterfly; });
        // Gives the row of the first butterfly among the active cells, or -1 if there is none.
        return found == cells.end() ? -1 : (*found)->Y;
    }

    // Proves that input works by pressing back and seeing the settings open. They stay open
    // afterwards, so call this last in a test.
    static void ExpectInputIsFree()
    {
        EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());
        EXPECT_FALSE(Hud::Instance()->EndOfLevelInputBlocker->IsActiveSelf());
        PressBack();
        Step();
        EXPECT_TRUE(IsShowing("ResumeButton"));
    }
};

TEST_F(LevelEndingTest, AWinShowsItsStarsAndCoinsAndLeadsToTheMap)
{
    // With breaks this low, a single match is enough for all three stars.
    Level().ScoreBreaks = {100, 500, 1000};
    PlayWith({"CollectRed:3"}, {"Moves:6"});
    EXPECT_EQ(Lives(), 4);
    MatchTheReds();
    WaitFor("LevelCompleteNotice(Clone)");
    Screenshot("ending-goal-reached");
    PressBack();

    WaitFor("NextButton");
    StepSeconds(2.6);
    Screenshot("ending-win");
    EXPECT_EQ(GameOverDialog::Instance()->StarCount(), 3);
    EXPECT_TRUE(IsShowing("Stars/Star3/Gold"));
    EXPECT_TRUE(IsShowing("Celebration/Rays"));
    EXPECT_EQ(TextOf("ScorePill/Score"), TextOf("ScorePlate/Score"));
    // The player began with 200 coins, so whatever lies above that is the reward the dialog has to
    // show.
    EXPECT_EQ(TextOf("Rewards/CollectedItemCell(Clone)/Quantity"), std::to_string(Coins() - 200));
    EXPECT_EQ(Lives(), 5);

    Hammer("NextButton");
    WaitForScene("IslandMapMain");
    Step(2);
    EXPECT_FALSE(Hud::Instance()->GetLevelHUD());
    EXPECT_EQ(Profile().GetLevelProgress().GetWinCount(Level().SceneFilename), 1);
}

TEST_F(LevelEndingTest, ReplayCostsOneLifeHoweverOftenItIsPressed)
{
    // The first break is within reach and the second is not, which pins the result to exactly one
    // star.
    Level().ScoreBreaks = {10, 1'000'000, 2'000'000};
    PlayWith({"CollectRed:3"}, {"Moves:1"});
    MatchTheReds();
    WaitFor("ReplayButton");
    StepSeconds(2.6);
    EXPECT_TRUE(IsShowing("Stars/Star1/Gold"));
    EXPECT_FALSE(IsShowing("Stars/Star2/Gold"));

    Hammer("ReplayButton");
    WaitForNextBoard();
    // Starting took the lives from 5 to 4, the win restored 5, and a single replay brings them
    // back to 4. A second charge would leave 3.
    EXPECT_EQ(Lives(), 4);
    EXPECT_EQ(TextOf("ScorePlate/Score"), "0");
    ExpectInputIsFree();
}

TEST_F(LevelEndingTest, BoughtMovesArePaidOnceAndPlayGoesOn)
{
    // The price is published before play begins. At 16 coins a move, five moves cost 80 and leave
    // 120 of the 200 coins.
    Server().Find<StandIns::ConfigurationService>()->Publish(
        "tunables.json", R"({"IntProperties": [{"name": "costPerExtraMove", "value": 16}]})");
    RunOutOfMoves();
    Screenshot("ending-point-of-loss");
    Hammer("FiveMoves/BuyButton");
    StepSeconds(1);
    EXPECT_EQ(Coins(), 200 - 5 * 16);
    EXPECT_EQ(TextOf("Medallion/Moves"), "5");
    // The bought moves go straight into the level, and none may be left over in the inventory.
    EXPECT_EQ(Profile().GetInventory().QuantityInInventory(InventoryItems::ExtraMoves()), 0);
    EXPECT_EQ(Losses(), 0);
    EXPECT_FALSE(App::GameState().GameOver());

    ASSERT_TRUE(StepUntil([] { return Board().CurrentHint.first && Board().CurrentHint.second; }));
    // This copies the pair, so the second tap keeps its target even if the hint changes after the
    // first.
    const auto [from, to] = Board().CurrentHint;
    Testing::Tap(Engine::Camera::Main()->WorldToScreen(from->Position()));
    Testing::Tap(Engine::Camera::Main()->WorldToScreen(to->Position()));
    Settle();
    EXPECT_EQ(TextOf("Medallion/Moves"), "4");
    ExpectInputIsFree();
}

TEST_F(LevelEndingTest, TheClockOfALevelWaitsWhileMoreMovesAreOffered)
{
    PlayWith({"CollectBlue:90"}, {"Moves:1", "Seconds:30"});
    MatchTheReds();
    WaitFor("GiveUpButton");
    // Twice the level's 30 seconds pass while the offer is open. If the clock ran on, the game
    // would be over by the check below.
    StepSeconds(60);
    TapNamed("FiveMoves/BuyButton");
    StepSeconds(5);
    EXPECT_FALSE(App::GameState().GameOver());
    ExpectInputIsFree();
}

TEST_F(LevelEndingTest, CoinsThatAreLackingCanBeBoughtOnTheSpot)
{
    Arrive();
    SetCoins(70);
    RunOutOfMoves();
    // 70 coins do not cover ten moves, so this press leads to the coin shop instead.
    TapNamed("TenMoves/BuyButton");
    TapNamed("coins_100/BuyButton");
    TapNamed("PayButton");
    TapNamed("ContinueButton");
    StepSeconds(2);
    EXPECT_FALSE(IsShowing("CoinsPage"));
    // 70 + 100 = 170: buying coins does not buy the moves along with them. The second press pays
    // 160 and leaves 10.
    EXPECT_EQ(TextOf("CoinWidget(Clone)/Text"), "170");

    TapNamed("TenMoves/BuyButton");
    StepSeconds(1);
    EXPECT_EQ(Coins(), 10);
    EXPECT_EQ(TextOf("Medallion/Moves"), "10");
    ExpectInputIsFree();
}

TEST_F(LevelEndingTest, GivingUpIsOneLossAndCostsTheLife)
{
    RunOutOfMoves();
    const auto giveUp = Engine::FindObject("GiveUpButton")->Find<Engine::Button>();
    // Clicking the button object twice without a step between leaves the dialog no time to close.
    // One dialog and one loss must still be the outcome.
    giveUp->Click();
    giveUp->Click();
    StepSeconds(1);
    Screenshot("ending-lose");
    ASSERT_EQ(Engine::Stage().FindAllInChildren<GameOverDialog>().size(), 1u);
    EXPECT_FALSE(GameOverDialog::Instance()->Won());
    EXPECT_EQ(Losses(), 1);

    PressBack();
    WaitForScene("IslandMapMain");
    EXPECT_EQ(Lives(), 4);
    EXPECT_EQ(Coins(), 200);
}

TEST_F(LevelEndingTest, ASwipeMeantForTheBoardNeitherPaysNorGivesUp)
{
    RunOutOfMoves();
    StepSeconds(1);
    for (const char* button : {"TenMoves/BuyButton", "GiveUpButton"}) {
        // The finger goes down on the button but moves 40 to the side before it lifts, which must
        // not count as a press.
        Testing::Press(Engine::ScreenCenterOf(*Engine::FindObject(button)));
        Testing::DragBy({40, 0});
        Testing::Release();
    }
    StepSeconds(1);
    EXPECT_TRUE(IsShowing("GiveUpButton"));
    EXPECT_EQ(Coins(), 200);
}

TEST_F(LevelEndingTest, MovesAreOfferedAlsoAfterAHypercubesLongSwap)
{
    Arrive();
    SetRules({"ReachScore:900000"}, {"Moves:1"});
    Play("r H b\ng b r\ny p g");
    Board().BoardSwapCommand(Cell("b1"), Cell("a1"));
    WaitFor("GiveUpButton");
}

TEST_F(LevelEndingTest, ALossClosesTheSettingsThatWereOpenedJustBefore)
{
    PlayWith({"ReachScore:900000"}, {"Moves:1"});
    Board().BoardSwapCommand(Cell("c2"), Cell("c1"));
    // The settings open while the last swap is still under way. They stop the game's time when
    // open, so the offer has to come up in spite of them.
    Hud::Instance()->GetLevelHUD()->OnSettingsClick();
    WaitFor("GiveUpButton");
}

TEST_F(LevelEndingTest, ACampaignThatALossResetsAsksTwice)
{
    Arrive();
    Metagame().ActiveCampaign()->ResetProgressionOnLoss = true;
    RunOutOfMoves();
    TapNamed("GiveUpButton");
    // The first press asks for confirmation and must not create the lose dialog yet. The button in
    // the second question has the same name, so the same tap confirms.
    EXPECT_TRUE(IsShowing("AreYouSure"));
    EXPECT_FALSE(GameOverDialog::Instance());
    TapNamed("GiveUpButton");
    StepSeconds(1);
    EXPECT_EQ(TextOf("Ribbon/Title"), "The Journey Ends");
}

TEST_F(LevelEndingTest, ARefillAfterTheLastLifeStartsTheLevelAgain)
{
    AskForALifeTooMany();
    Screenshot("ending-out-of-lives");
    EXPECT_EQ(TextOf("LivesLeftWidget(Clone)/Icon/Count"), "0");
    Hammer("RefillButton");
    StepSeconds(0.6);
    Screenshot("ending-refill");

    WaitForNextBoard();
    // The refill costs 100 of the 200 coins. It fills the lives to 5, and the new attempt takes
    // one.
    EXPECT_EQ(Coins(), 100);
    EXPECT_EQ(Lives(), 4);
    ExpectInputIsFree();
}

TEST_F(LevelEndingTest, LivesThatFillUpOverAFinishedBoardLeadToTheMap)
{
    AskForALifeTooMany();
    // Twelve hours are enough for the lives to fill up by themselves, which makes the open refill
    // offer pointless.
    Engine::Clock::Advance(Engine::TimeSpan::FromHours(12));
    WaitForScene("IslandMapMain");
    EXPECT_EQ(Lives(), 5);
}

TEST_F(LevelEndingTest, ThePressThatWakesTheDeviceBuysNoLivesThatHaveComeBack)
{
    AskForALifeTooMany();
    StepSeconds(1);
    const int coins = Coins();
    SleepThenPress("RefillButton");
    WaitForScene("IslandMapMain");
    // The lives are already back when the press arrives, so no coins may be taken for them.
    EXPECT_EQ(Coins(), coins);
    EXPECT_EQ(Lives(), 5);
}

TEST_F(LevelEndingTest, ThePressThatWakesTheDeviceTriesAgainWithALifeThatHasComeBack)
{
    Arrive();
    SetLives(1);
    RunOutOfMoves();
    TapNamed("GiveUpButton");
    WaitFor("TryAgainButton");
    StepSeconds(1);
    SleepThenPress("TryAgainButton");
    WaitForNextBoard();
    // The last life was lost, a day brought back all 5, and the new attempt takes one of them.
    EXPECT_EQ(Lives(), 4);
}

TEST_F(LevelEndingTest, TheCaptionReadsTimeBeforeTheClockFirstTicks)
{
    Arrive();
    SetRules({"CollectBlue:90"}, {"Seconds:8"});
    // Loads the board directly and steps just 0.3 seconds, so that the caption is read before the
    // countdown has started.
    LoadLevelFile(LevelPictures::Expand("r r g r\nb y p w"));
    StepSeconds(0.3);
    EXPECT_EQ(TextOf("Medallion/Caption"), "Time");
}

TEST_F(LevelEndingTest, TimeShowsInPlaceOfMovesAndRunsOutWithoutAnOffer)
{
    PlayWith({"CollectBlue:90"}, {"Seconds:8"});
    EXPECT_EQ(TextOf("Medallion/Caption"), "Time");
    const std::string earlier = TextOf("Medallion/Moves");
    StepSeconds(2);
    EXPECT_NE(TextOf("Medallion/Moves"), earlier);
    // The lose dialog comes up without GiveUpButton being pressed, since running out of time
    // brings no offer of moves.
    WaitFor("TryAgainButton");
    EXPECT_EQ(Losses(), 1);
}

TEST_F(LevelEndingTest, AnEscapedButterflyIsCalledBackForThePriceOfMoves)
{
    Arrive();
    SetRules({"CollectBlue:90"}, {"Moves:9", "Butterflies:1"});
    Play(R"(
        r r b g y gB
        g b r y p b
        b y g p b g
        y g p b g yB
        p b y g y p
        g p b y p b
    )");
    MatchTheReds();
    WaitFor("ButterflyTitle");
    // Read before anything is bought, as the row to compare with once the butterfly has been moved
    // back.
    const int rowAtLoss = ButterflyRow();
    Screenshot("ending-butterfly");
    EXPECT_FALSE(IsShowing("Progress"));
    TapNamed("FiveMoves/BuyButton");
    StepSeconds(4);
    // Nine moves less the one just made, plus the five bought, give 13.
    EXPECT_EQ(TextOf("Medallion/Moves"), "13");
    EXPECT_GT(ButterflyRow(), rowAtLoss);
    ExpectInputIsFree();
}

TEST_F(LevelEndingTest, TheSettingsPauseTheGameAndLeadOutOfIt)
{
    PlayWith({"CollectRed:30", "CollectBlue:20", "CollectGreen:10"}, {"Moves:9"});
    TapNamed("PauseButton");
    WaitFor("QuitButton");
    Screenshot("ending-settings");
    EXPECT_EQ(Engine::Time::Scale(), 0);
    PressBack();
    StepSeconds(0.5);
    EXPECT_EQ(Engine::Time::Scale(), 1);

    // With the settings closed, back opens them again, which brings up the QuitButton.
    PressBack();
    TapNamed("QuitButton");
    WaitFor("QuitConfirmationDialog(Clone)");
    Screenshot("ending-quit");
    TapNamed("QuitWithHeartButton");
    StepSeconds(0.3);
    EXPECT_FALSE(IsShowing("ResumeButton")) << "the settings must not come back";
    WaitForScene("IslandMapMain");
    // The settings had set the time scale to 0, and that must not carry over to the map.
    Step(3);
    EXPECT_EQ(Engine::Time::Scale(), 1);
    EXPECT_EQ(Lives(), 4);
}

TEST_F(LevelEndingTest, APromotionsWinDialogRaisesItsMultiplierWithEachStar)
{
    // Two breaks are within reach and the third is not, so the multiplier has to go from Once to
    // Twice and stop there.
    Level().ScoreBreaks = {10, 20, 1'000'000};
    PlayWith({"CollectRed:3"}, {"Moves:1"});
    // The callback picks the dialog: it returns a template for a win with a reward, and nullptr in
    // other cases.
    LevelHUD::GetPromotionPostGameDialog().Add(&Board(), [](LevelType, bool isWin, bool, bool anyReward) {
        return isWin && anyReward ? Engine::LoadTemplate("PromotionWinDialog") : nullptr;
    });
    MatchTheReds();
    WaitFor("Multiplier/Once");
    StepSeconds(1.4);
    Screenshot("ending-promotion");
    StepSeconds(2);
    EXPECT_FALSE(IsShowing("Multiplier/Once"));
    EXPECT_TRUE(IsShowing("Multiplier/Twice"));
}

TEST_F(LevelEndingTest, ADailyChallengeHasDialogsOfItsOwn)
{
    Arrive();
    // The type is set before the pregame dialog opens, because it decides which dialogs appear
    // both before and after play.
    Level().levelType = LevelType::DailyChallenge;
    SetRules({"CollectRed:3"}, {"Moves:1"});
    Hud::Instance()->ShowPregameDialog(&Level());
    WaitFor("DailyChallengePregameDialog(Clone)");
    Screenshot("pregame-daily");
    PressBack();

    PlayWith({"CollectRed:3"}, {"Moves:1"});
    MatchTheReds();
    WaitFor("DailyChallengeWinDialogNoRewards(Clone)");
    StepSeconds(2);
    Screenshot("ending-daily");
    EXPECT_FALSE(IsShowing("ReplayButton"));
    EXPECT_TRUE(IsShowing("ClaimButton"));
    PressBack();
    WaitForScene("IslandMapMain");
}

TEST_F(LevelEndingTest, AHeldFingerHurriesTheEndingUntilItLifts)
{
    PlayWith({"CollectRed:3"}, {"Moves:20"});
    MatchTheReds();
    WaitFor("LevelCompleteNotice(Clone)");
    // The finger goes down once the goal is reached and stays down until the NextButton appears.
    // Lifting it must return the time scale to 1.
    Testing::Press(ScreenPointOf("c3"));
    WaitFor("FastForward");
    Screenshot("ending-fast-forward");
    WaitFor("NextButton");
    Testing::Release();
    Step(2);
    EXPECT_FALSE(IsShowing("FastForward"));
    EXPECT_EQ(Engine::Time::Scale(), 1);
}

TEST_F(LevelEndingTest, PraiseMakesWayForTheEnd)
{
    PlayWith({"CollectBlue:90"}, {"Moves:20"});
    // Calls the model's idle handler directly, so the praise appears without a real cascade being
    // played.
    Board().Model().OnIdle(true, 9);
    WaitFor("PraiseLegendary(Clone)");
    App::EventManager().SendEvent(Events::GameOverWinSequenceCanStart{&Level()});
    // Checked without a step after the event, so the praise has to disappear while the event is
    // being handled.
    EXPECT_FALSE(IsShowing("PraiseLegendary(Clone)"));
}

TEST_F(LevelEndingTest, EndlessLivesThatBeginInTheLevelGiveItsLifeBack)
{
    RunOutOfMoves();
    ASSERT_EQ(Lives(), 4);
    // The life was already taken at the start, so lives stand at 4 when the endless ones begin.
    // The button has to change at once, without a step, and the loss then leaves 5.
    Profile().GetTemporals().ExtendBy(TemporalItems::InfiniteLives(), Engine::TimeSpan::FromHours(2));
    EXPECT_FALSE(IsShowing("GiveUpButton")) << "with its broken heart";
    TapNamed("GiveUpFreeButton");
    WaitFor("TryAgainButton");
    EXPECT_FALSE(IsShowing("LostHeart"));
    EXPECT_EQ(Lives(), 5);
}

TEST_F(LevelEndingTest, EndlessLivesBoughtAfterTheLastLifeAreConfirmedBeforeTheMapComes)
{
    Arrive();
    SetLives(1);
    SetCoins(0);
    RunOutOfMoves();
    for (const char* button :
         {"GiveUpButton", "TryAgainButton", "RefillButton", "LivesTab", "infinite_lives_2h/BuyButton", "PayButton"}) {
        TapNamed(button);
    }
    WaitFor("ContinueButton");
    StepSeconds(3);
    // The lives are paid for, but the map must wait until the purchase has been confirmed with
    // ContinueButton.
    EXPECT_EQ(SceneName(), "GameScene");
    TapNamed("ContinueButton");
    StepSeconds(3);
    Screenshot("ending-endless-lives");
    // Without a bubble on screen the loop below would do nothing and its taps would go untested.
    // The limit of 10 keeps a bubble that will not close from looping forever.
    ASSERT_TRUE(DialogBubble::Any());
    for (int taps = 0; taps < 10 && DialogBubble::Any(); ++taps) {
        Testing::Tap(ScreenPointOf("c3"));
        StepSeconds(1);
    }
    WaitForScene("IslandMapMain");
    EXPECT_EQ(Lives(), 5);
}

} // namespace
} // namespace Tessarine
