/*
 * Checks the ways out of a level other than winning: the quit dialog and the lose dialog, both
 * opened directly by the fixture's helpers without playing to a loss. What the dialogs show
 * depends on Level().RequiresLives, the campaign's ResetProgressionOnLoss, the loss reason and the
 * loot, so these are set before the dialog is shown.
 */
#include "BoostTest.h"

#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "content/levels/CampaignList.h"
#include "content/maps/LossDescriptions.h"
#include "level/dialogs/GameOverDialog.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "ui/dialogs/DialogManager.h"

using namespace Tessarine;
using namespace Testing;

namespace {

class LeavingLevelTest : public BoostTest, public Engine::Tracked {
protected:
    static void ShowQuitDialog()
    {
        DialogManager::Instance()->ShowDialog(Engine::LoadTemplate("QuitConfirmationDialog"));
        StepSeconds(0.6);
    }

    static void ShowLoseDialog(LossDescription* reason, const LootAwards& loot)
    {
        GameOverDialog::Create(Engine::LoadTemplate("LosePostGameDialog"), "Level Failed", 1234, loot, reason);
        StepSeconds(1);
    }
};

TEST_F(LeavingLevelTest, OnlyAConfirmedQuitCountsAndOnlyOnce)
{
    Level().RequiresLives = true;
    PlayWithBoosts(PLAIN_BOARD);
    int quits = 0;
    App::EventManager().RegisterListenerForEvent<Events::PlayerQuitLevel>(this, [&](const auto&) { ++quits; });

    ShowQuitDialog();
    Screenshot("quit");
    PressBack();
    StepSeconds(0.6);
    EXPECT_EQ(quits, 0);
    EXPECT_EQ(Touch().CurrentMode(), Mode::Swap);

    // A campaign that resets on a loss shows the LossAversion text in place of the usual
    // Description.
    Metagame().ActiveCampaign()->ResetProgressionOnLoss = true;
    ShowQuitDialog();
    EXPECT_TRUE(Engine::FindObject("Content/LossAversion"));
    EXPECT_FALSE(Engine::FindObject("Content/Description"));
    // The point is worked out once, before the first tap, so the second tap does not depend on the
    // button still being there. Both together must send one PlayerQuitLevel.
    const Engine::Vec2 quitButton = Engine::ScreenCenterOf(*Engine::FindObject("QuitWithHeartButton"));
    Tap(quitButton);
    Tap(quitButton);
    WaitForScene("IslandMapMain");
    EXPECT_EQ(quits, 1);
}

TEST_F(LeavingLevelTest, ALevelThatCostsNoLifeThreatensNone)
{
    PlayWithBoosts(PLAIN_BOARD);
    ShowQuitDialog();
    EXPECT_TRUE(Engine::FindObject("QuitNoHeartButton"));
    EXPECT_FALSE(Engine::FindObject("QuitWithHeartButton"));
    PressBack();
    StepSeconds(0.6);

    ShowLoseDialog(LossDescriptions::OutOfMoves(), {});
    Screenshot("lose-no-life");
    EXPECT_FALSE(Engine::FindObject("LostHeart"));
}

TEST_F(LeavingLevelTest, TheLoseDialogExplainsEscapedButterfliesAndTriesAgain)
{
    Level().RequiresLives = true;
    SetRules({"CollectRed:20", "CollectBlue:15"}, {"Moves:9"});
    PlayWithBoosts(PLAIN_BOARD);
    ShowLoseDialog(LossDescriptions::ButterfliesEscaped(), {});
    Screenshot("lose-butterflies");
    // Escaped butterflies show no lost heart even though the level requires lives, unlike running
    // out of moves below.
    EXPECT_FALSE(Engine::FindObject("LostHeart"));
    EXPECT_TRUE(Engine::FindObject("LossText"));
    EXPECT_FALSE(Engine::FindObject("RewardsTitle"));
    DialogManager::Instance()->CloseAllDialogs();
    StepSeconds(1);

    LootAwards loot;
    loot[Boosts::Hammer()] = 2;
    loot[Boosts::Phoenix()] = 0;
    ShowLoseDialog(LossDescriptions::OutOfMoves(), loot);
    Screenshot("lose");
    EXPECT_TRUE(Engine::FindObject("LostHeart"));
    // Of the two loot entries, the Phoenix has quantity 0 and gets no cell, so one child remains
    // for the two Hammers.
    EXPECT_EQ(Engine::FindObject("Content/Rewards")->ChildCount(), 1);

    const auto firstBoard = View::ViewBoard::Instance();
    TapNamed("TryAgainButton");
    // Trying again may either replace the board, which turns the handle false, or bring up a
    // dialog with a PlayButton; both count.
    EXPECT_TRUE(WaitUntil([&] { return !firstBoard || Engine::FindObject("PlayButton"); }));
}

} // namespace
