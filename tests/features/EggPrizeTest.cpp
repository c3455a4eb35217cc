#include "features/rewards/screens/prizes/EggPrizeDialog.h"

#include "content/maps/Currencies.h"
#include "engine/scene/Template.h"
#include "features/RewardsTest.h"
#include "features/rewards/loot/SurpriseLootItems.h"
#include "features/rewards/loot/SurpriseLootTableItems.h"
#include "tutorial/FUEHelper.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

using namespace Testing;

class EggPrizeTest : public RewardsTest, public Engine::Tracked {
protected:
    static SurpriseLootTableDescription& Table() { return *SurpriseLootTableItems::SurpriseChickenLootTable(); }

    void Open(const SurpriseLootDescription& pending, bool offersMultiplier, const char* egg = "PlainRewardEgg")
    {
        Table().SetPendingReward(pending);
        dialog = DialogManager::Instance()->ShowDialog<EggPrizeDialog>(Engine::LoadTemplate("EggPrizeDialog"));
        dialog->OnPrizeRevealed.Add(this, [this] { dialog->GrantPrize("Test"); });
        dialog->Initialize(Table(), Engine::LoadTemplate<RewardEgg>(egg), offersMultiplier);
        StepSeconds(1);
    }

    Engine::Handle<EggPrizeDialog> dialog;
};

TEST_F(EggPrizeTest, OneEggHatchesAndCoinsDoubleItsPrizeOnce)
{
    OpenMapHavingWon(20);
    const int coins = Coins();
    Open(*SurpriseLootItems::SL_Coins5(), true);
    Screenshot("Eggs");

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
    dialog->OnBuyClick();
    EXPECT_EQ(Coins(), coins + 10 - 20);
    EXPECT_EQ(TextOf("PrizeIcon/Quantity"), "10");

    PressBack();
    StepSeconds(1);
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());
}

TEST_F(EggPrizeTest, PaysWhatItShowsWhenThePendingLootHasBecomeUseless)
{
    OpenMapHavingWon(20);
    for (const char* egg : {"SilverRewardEgg", "GrandRewardEgg"}) {
        Open(*SurpriseLootItems::SL_Lives(), false, egg);
        Screenshot(egg);
        const SurpriseLootDescription& shown = dialog->Prize();
        ASSERT_NE(&shown, SurpriseLootItems::SL_Lives());
        const int before = Holding(shown);

        HatchAnEgg();
        EXPECT_FALSE(IsShowing("DoubleForCoinsButton"));
        EXPECT_EQ(Holding(shown), before + shown.ItemQuantity);
        CollectThePrize();
    }
}

} // namespace
} // namespace Tessarine
