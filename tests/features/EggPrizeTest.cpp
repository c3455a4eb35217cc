/*
 * Checks that prizes from eggs and gift boxes are paid once, doubled at most once, and match what
 * the dialog shows. Open places a pending reward in the chicken's loot table, shows the egg dialog
 * and grants the prize when it is revealed. Tests then hatch an egg and compare coins, lives or
 * holdings with the amounts before. The gift box dialogs are tested through CheckAndCreate, which
 * takes the pending reward itself.
 */
#include "features/rewards/screens/prizes/EggPrizeDialog.h"

#include "content/maps/Currencies.h"
#include "content/maps/InventoryItems.h"
#include "content/maps/UpgradeItems.h"
#include "engine/scene/Template.h"
#include "features/RewardsTest.h"
#include "features/rewards/loot/SurpriseLootItems.h"
#include "features/rewards/loot/SurpriseLootTableItems.h"
#include "features/rewards/screens/prizes/PrizeDialog.h"
#include "features/rewards/screens/prizes/RareRewardBanner.h"
#include "profile/LevelProgress.h"
#include "services/ads/video/SupersonicManager.h"
#include "services/tunables/VideoSSTValues.h"
#include "standins/server/Server.h"
#include "standins/server/services/ConfigurationService.h"
#include "support/Videos.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

using namespace Testing;

class EggPrizeTest : public RewardsTest, public Engine::Tracked {
protected:
    static SurpriseLootTableDescription& Table() { return *SurpriseLootTableItems::SurpriseChickenLootTable(); }

    // The reward has to be pending before the dialog is shown. The dialog reports the reveal, and
    // the callback grants the prize; it is added before any time passes, so no reveal is missed.
    void Open(const SurpriseLootDescription& pending, bool offersMultiplier, const char* egg = "PlainRewardEgg")
    {
        Table().SetPendingReward(pending);
        dialog = EggPrizeDialog::Show(Engine::LoadTemplate("EggPrizeDialog"), Table(),
                                      Engine::LoadTemplate<RewardEgg>(egg), offersMultiplier);
        dialog->OnPrizeRevealed.Add(this, [this] { dialog->GrantPrize("Test"); });
        StepSeconds(1);
    }

    Engine::Handle<EggPrizeDialog> dialog;
};

TEST_F(EggPrizeTest, OneEggHatchesAndCoinsDoubleItsPrizeOnce)
{
    // Launched separately, so that the settings are published before the map opens.
    Launch();
    Server().Find<StandIns::ConfigurationService>()->Publish("tunables.json", R"({"BoolProperties": [
        {"name": "EggPrizeMultiplierSwitch", "value": true}, {"name": "EggPrizeMultiplierCoinsEnabled", "value": true},
        {"name": "EggPrizeMultiplierAdsEnabled", "value": true}]})");
    OpenMapHavingWon(20);
    const int coins = Coins();
    Open(*SurpriseLootItems::SL_Coins5(), true);
    Screenshot("Eggs");

    // The back key must not close the dialog while an egg is due, and the second nest must not
    // hatch another once the first is chosen.
    PressBack();
    TapNamed("Nest1");
    TapNamed("Nest9");
    StepSeconds(1);
    Screenshot("EggsHatching");
    EXPECT_EQ(Coins(), coins);
    ASSERT_TRUE(StepUntil([&] { return dialog->CanClose(); }));
    StepSeconds(1);
    Screenshot("EggPrize");
    EXPECT_EQ(Coins(), coins + 5);
    EXPECT_FALSE(Table().HasPendingReward());
    EXPECT_FALSE(IsShowing("DoubleForVideoButton"));

    TapNamed("DoubleForCoinsButton");
    // Calls the handler directly as a second purchase, which must do nothing.
    dialog->OnBuyClick();
    // The prize of 5 is paid twice and the price of 20 taken once, a net loss of 10.
    EXPECT_EQ(Coins(), coins + 10 - 20);
    EXPECT_EQ(TextOf("PrizeIcon/Quantity"), "10");

    PressBack();
    StepSeconds(1);
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());
}

TEST_F(EggPrizeTest, OnlyItsOwnFinishedVideoDoublesThePrize)
{
    OpenMapHavingWon(20);
    const SurpriseLootDescription& hour = *SurpriseLootItems::SL_InfiniteLives();
    Open(hour, true);
    HatchAnEgg();
    Screenshot("EggPrizeTimed");
    // Announces a granted reward for the egg placement without the dialog having asked, as if it
    // belonged to somebody else.
    const auto rewardSomebody = [] {
        SupersonicManager::Instance().videoRewardGranted(
            {std::string(VideoSSTValues::eggPrizeMultiplierPlacement), {}});
    };

    // A video closed early earns nothing, and the stray announcement after it must not count as
    // its reward.
    TapNamed("DoubleForVideoButton");
    AcceptVideo();
    CloseVideoEarly();
    rewardSomebody();
    EXPECT_EQ(Holding(hour), 1);

    TapNamed("DoubleForVideoButton");
    AcceptVideo();
    FinishVideo();
    // The finished video has already doubled the hour, so a further announcement must leave the
    // holding at 2.
    rewardSomebody();
    EXPECT_EQ(Holding(hour), 2);
    EXPECT_EQ(TextOf("PrizeIcon/Quantity"), "2 hours");
    EXPECT_FALSE(IsShowing("DoubleForVideoButton"));
}

TEST_F(EggPrizeTest, LivesFillTheBoughtHeartsAndAreNotDoubledBeyondThem)
{
    OpenMapHavingWon(20);
    // The upgrade raises the maximum and the spending leaves exactly two lives missing. The prize
    // fills both, so doubling would have no room and is not offered.
    Inventory().Upgrade(UpgradeItems::HeartUpgrade(), 2);
    Inventory().SpendInventory(InventoryItems::BonusLife(), 2, {}, {});
    ASSERT_EQ(Metagame().MaxLives() - Metagame().CurrentLives(), 2);
    Open(*SurpriseLootItems::SL_Lives(), true);
    HatchAnEgg();
    EXPECT_TRUE(Metagame().LivesFull());
    EXPECT_FALSE(IsShowing("DoubleForVideoButton"));
}

TEST_F(EggPrizeTest, TheGiftBoxDialogsPayWhatIsPendingOnce)
{
    OpenMapHavingWon(34);
    const auto daily = Engine::LoadTemplate("DailyChallengePrizeDialog");
    const auto question = Engine::LoadTemplate("QuestionOfTheDayPrizeDialog");
    const int coins = Coins();
    Inventory().Unlock(dynamic_cast<const IUnlockableItem*>(SurpriseLootItems::SL_White8()->LootItem));
    // Both a daily and a grand prize wait, with some progress made, so one dialog must pay 5 coins
    // and 8 gems and set the progress back to zero.
    SurpriseLootTableItems::DailyChallengeLootTable()->SetPendingReward(*SurpriseLootItems::SL_Coins5());
    SurpriseLootTableItems::DailyChallengeGrandPrizeLootTable()->SetPendingReward(*SurpriseLootItems::SL_White8());
    Profile().GetLevelProgress().AddDailyChallengeProgress();

    EXPECT_TRUE(DailyChallengePrizeDialog::CheckAndCreate(daily, daily));
    // The first call has taken the pending rewards, so a second finds nothing to show.
    EXPECT_FALSE(DailyChallengePrizeDialog::CheckAndCreate(daily, daily));
    StepSeconds(3);
    Screenshot("GiftboxDialog");
    EXPECT_EQ(Coins(), coins + 5);
    EXPECT_EQ(Holding(*SurpriseLootItems::SL_White8()), 8);
    EXPECT_EQ(Profile().GetLevelProgress().GetDailyChallengeGrandPrizeProgress(), 0);
    PressBack();
    StepSeconds(1);
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());

    Table().SetPendingReward(*SurpriseLootItems::SL_InfiniteLives());
    // The table is passed in, so this dialog pays from the chicken's table here.
    EXPECT_TRUE(QuestionOfTheDayPrizeDialog::CheckAndCreate(question, Table()));
    EXPECT_FALSE(QuestionOfTheDayPrizeDialog::CheckAndCreate(question, Table()));
    EXPECT_EQ(Holding(*SurpriseLootItems::SL_InfiniteLives()), 1);
}

TEST_F(EggPrizeTest, ARareGemWearsItsBanner)
{
    OpenMapHavingWon(20);
    const auto cell = Instantiate(Engine::LoadTemplate<CollectionCell>("CollectedItemCell"));
    cell->SetItemAndQuantity(*SurpriseLootItems::SL_Red2()->LootItem, 1);
    EXPECT_FALSE(cell->Owner().FindInChildren<RareRewardBanner>());

    // The same cell is used again, so the banner must appear when its item changes.
    cell->SetItemAndQuantity(*SurpriseLootItems::SL_White2()->LootItem, 1);
    EXPECT_TRUE(IsShowing("Rarest"));
    EXPECT_FALSE(IsShowing("Rare"));

    Inventory().Unlock(dynamic_cast<const IUnlockableItem*>(SurpriseLootItems::SL_Orange2()->LootItem));
    Open(*SurpriseLootItems::SL_Orange2(), false);
    HatchAnEgg();
    Screenshot("EggPrizeRare");
    EXPECT_TRUE(IsShowing("Rare"));
}

TEST_F(EggPrizeTest, PaysWhatItShowsWhenThePendingLootHasBecomeUseless)
{
    OpenMapHavingWon(20);
    for (const char* egg : {"SilverRewardEgg", "GrandRewardEgg"}) {
        // No lives have been spent here, so a prize of lives would be useless and the dialog must
        // choose another.
        Open(*SurpriseLootItems::SL_Lives(), false, egg);
        Screenshot(egg);
        const SurpriseLootDescription& shown = dialog->Prize();
        // Compares addresses, since each loot description is a shared object. The holding is then
        // read for the prize shown, not for the one set.
        ASSERT_NE(&shown, SurpriseLootItems::SL_Lives());
        const int before = Holding(shown);

        HatchAnEgg();
        EXPECT_FALSE(IsShowing("DoubleForCoinsButton"));
        EXPECT_EQ(Holding(shown), before + shown.ItemQuantity);
        // Collecting closes the dialog before the next egg is opened.
        CollectThePrize();
    }
}

} // namespace
} // namespace Tessarine
