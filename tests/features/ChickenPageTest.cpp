/*
 * Follows the chicken's page in the daily hub from feeding, through the egg, to the prize. A feed
 * first stores a pending reward, hatching takes it out of the saved table, and collecting adds it
 * to the inventory, so the tests look at the saved data and at the holdings at different points.
 * Free treats, gifted and crafted treats and finished videos all lead into that same path.
 * DailyHubTest supplies the navigation, and SurpriseChickenManager holds the count of feeds.
 */
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "content/maps/InventoryItems.h"
#include "features/DailyHubTest.h"
#include "features/rewards/chicken/SurpriseChickenManager.h"
#include "features/rewards/screens/chicken/SurpriseChickenDialog.h"
#include "services/ads/video/SupersonicManager.h"
#include "services/tunables/VideoSSTValues.h"
#include "support/PlayerTest.h"
#include "support/Videos.h"

namespace Tessarine {
namespace {

using namespace Testing;
using testing::HasSubstr;
using testing::Not;

class ChickenPageTest : public DailyHubTest {
protected:
    static SurpriseChickenManager& Chicken() { return SurpriseChickenManager::Instance(); }

    void ArriveWithoutFreeTreat()
    {
        ArriveHavingWon(20);
        // The treat is used up in the manager before the hub opens, so the page starts with the
        // other ways of feeding and no animation is running.
        Chicken().UseFreeTreat();
        OpenHub();
    }
};

TEST_F(ChickenPageTest, TheFreeTreatLaysAnEggThatPaysOnceAndComesAgainInTwentyHours)
{
    ArriveHavingWon(20);
    EXPECT_TRUE(IsShowing("DailyButton/Badge"));
    Screenshot("DailyButton");
    OpenHub();
    Screenshot("ChickenFree");
    EXPECT_EQ(DialogManager::Instance()->ActiveDialogs().size(), 1u);

    TapNamed("FreeTreatButton");
    // The prize has to be fetched before the egg hatches, because hatching clears the pending
    // reward. It is already on disk at this point, so leaving the game now would not lose it.
    const SurpriseLootDescription& prize = *SurpriseLootTableItems::SurpriseChickenDailyLootTable()->GetPendingReward();
    const int before = Holding(prize);
    EXPECT_THAT(Saved("SurpriseLootTablesData"), HasSubstr(prize.Key()));
    EXPECT_THAT(Saved("SurpriseChickenData"), HasSubstr(R"("numFreeTreats":0)"));
    // This tap on another page comes while she is eating, and must not lead away: the chicken's
    // page is still on show at the end.
    Tap(*NavButton(ChallengePage));
    for (const char* picture : {"ChickenEats", "ChickenStrains", "ChickenLays"}) {
        Screenshot(picture);
        StepSeconds(1.15);
    }
    HatchAnEgg();
    EXPECT_THAT(Saved("SurpriseLootTablesData"), Not(HasSubstr(prize.Key())));
    CollectThePrize();

    EXPECT_EQ(Holding(prize), before + prize.ItemQuantity);
    EXPECT_EQ(PageOnShow(), ChickenPage);
    // A free treat does not count towards the feeds that fill her.
    EXPECT_EQ(Chicken().GetTimesFed(), 0);
    EXPECT_FALSE(HasBadge(ChickenPage));
    // A few seconds of the twenty hours have passed, so the countdown has just dropped below
    // 20:00:00. The two steps below, 19.9 and 0.1 hours, end the wait.
    EXPECT_THAT(TextOf("NextTreat/Countdown/Text"), testing::StartsWith("19:59:"));
    Screenshot("ChickenWaiting");

    PassHours(19.9);
    EXPECT_FALSE(IsShowing("FreeTreatButton"));
    PassHours(0.1);
    EXPECT_TRUE(IsShowing("FreeTreatButton"));
    EXPECT_TRUE(HasBadge(ChickenPage));
}

TEST_F(ChickenPageTest, GiftedTreatsGoFirstAndTheTenthFeedFillsHer)
{
    ArriveWithoutFreeTreat();
    Heard<Events::UIBehavior> reports(App::EventManager());
    // The handler is called without a treat in the inventory, and nothing may be fed or reported.
    SurpriseChickenDialog::Instance()->OnFeedButtonClicked();
    EXPECT_TRUE(reports.empty());

    // Two more feeds make ten, which is when she is full. The gifted treat is taken first and a
    // crafted one second, so one of the three treats is left.
    Chicken().SetTimesFed(8);
    Inventory().AddInventory(InventoryItems::BronzeTreat(), 2);
    Inventory().AddInventory(InventoryItems::BronzeTreatGifted(), 1);
    for (const char* kind : {"Gifted", "Crafted"}) {
        TapNamed("FeedTreatButton");
        EXPECT_EQ(reports.back().Subtype2, kind);
        EXPECT_FALSE(IsShowing("ChickenFull")) << "her eggs come first";
        // The back key must not close the page while an egg is waiting.
        PressBack();
        EXPECT_TRUE(IsShowing("Eggs"));
        HatchAnEgg();
        CollectThePrize();
    }

    Screenshot("ChickenFull");
    EXPECT_EQ(TextOf("Treats/Count/Text"), "1");
    EXPECT_TRUE(IsShowing("ChickenFull"));
    EXPECT_FALSE(IsShowing("FeedTreatButton") || IsShowing("FeedVideoButton"));
    CloseHub();
}

TEST_F(ChickenPageTest, AnEggLeftWaitingIsShownAtTheNextVisit)
{
    ArriveHavingWon(20);
    OpenHub();
    TapNamed("FreeTreatButton");
    const SurpriseLootDescription& prize = *SurpriseLootTableItems::SurpriseChickenDailyLootTable()->GetPendingReward();
    const int before = Holding(prize);
    // Every dialog is closed by force before the egg hatches. The reward stays pending, so the
    // next visit begins with the egg and pays it once.
    DialogManager::Instance()->CloseAllDialogs();
    Step(2);

    OpenHub();
    PressBack();
    HatchAnEgg();
    CollectThePrize();
    EXPECT_EQ(Holding(prize), before + prize.ItemQuantity);
    CloseHub();
}

TEST_F(ChickenPageTest, OnlyHerOwnFinishedVideoFeedsHer)
{
    ArriveWithoutFreeTreat();
    TapNamed("FeedVideoButton");
    AcceptVideo();
    CloseVideoEarly();
    // This video is watched to its end, but for another placement. Together with the one closed
    // early, it must leave the count at 0.
    SupersonicManager::Instance().ShowRewardedVideo(VideoSSTValues::outOfLivesPlacement);
    StepSeconds(1);
    FinishVideo();
    EXPECT_EQ(Chicken().GetTimesFed(), 0);

    TapNamed("FeedVideoButton");
    AcceptVideo();
    FinishVideo();
    HatchAnEgg();
    CollectThePrize();
    EXPECT_EQ(Chicken().GetTimesFed(), 1);
}

TEST_F(ChickenPageTest, WithoutTreatsSheSendsThePlayerToTheWorkshopAndBack)
{
    ArriveHavingWon(20);
    Inventory().Unlock(ConstellationUnlockables::CraftingUnlock());
    Chicken().UseFreeTreat();
    OpenHub();
    Screenshot("ChickenOffers");
    TapNamed("CraftTreatButton");
    WaitForScene("CraftingScene");
    StepSeconds(3);
    Screenshot("ChickenWorkshop");
    EXPECT_FALSE(LiveHub::Instance());

    // Back may first close something inside the workshop, so up to three presses are allowed. The
    // loop stops as soon as the scene changes, since a further press would act on the map.
    for (int presses = 0; presses < 3 && SceneName() == "CraftingScene"; ++presses) {
        PressBack();
        StepSeconds(2);
    }
    WaitForMap();
    OpenHub();
    EXPECT_TRUE(IsShowing("CraftTreatButton"));
}

TEST_F(ChickenPageTest, OfflineSheOffersNoVideoAndStillLays)
{
    // Has to be set before the boot. With no connection, neither the doubling of the prize nor
    // feeding by video is offered, while the free treat works as usual.
    options.offline = true;
    ArriveHavingWon(20);
    OpenHub();
    TapNamed("FreeTreatButton");
    HatchAnEgg();
    EXPECT_FALSE(IsShowing("DoubleForVideoButton"));
    CollectThePrize();
    EXPECT_FALSE(IsShowing("FeedVideoButton"));
    CloseHub();
}

} // namespace
} // namespace Tessarine
