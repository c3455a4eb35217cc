#include "content/items/StatDescription.h"
#include "content/maps/InventoryItems.h"
#include "content/maps/TemporalItems.h"
#include "content/maps/UpgradeItems.h"
#include "engine/assets/Resources.h"
#include "engine/scene/Template.h"
#include "engine/time/Clock.h"
#include "level/autoplay/AutoPlay.h"
#include "profile/LocalRecords.h"
#include "services/tunables/SSTReflectionUtil.h"
#include "shell/hud/Hud.h"
#include "standins/sdk/runtime/Runtime.h"
#include "standins/server/Server.h"
#include "standins/server/services/ConfigurationService.h"
#include "store/OfferDescription.h"
#include "store/StoreItem.h"
#include "store/lives/Lives.h"
#include "store/offers/CoinPurchase.h"
#include "support/LevelFlowTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

using StandIns::Corvel::Sdk;
using Testing::PressBack;
using Testing::Screenshot;
using Testing::TapNamed;

// The sums in these tests start from 200 coins: coins_550 makes 750 and coins_100 makes 300.
class StoreScreensTest : public Testing::LevelFlowTest {
protected:
    void ShowWidgets()
    {
        Arrive();
        // The widgets are put on the Hud by the test itself, and two frames are run before
        // anything is read from them.
        Instantiate(Engine::LoadTemplate("LivesAndCoins"), Hud::Instance()->ScalingAnchor)
            ->SetAnchoredPosition({0, 860});
        Step(2);
    }

    void OpenStore()
    {
        ShowWidgets();
        TapNamed("AddCoinsButton");
        WaitFor("CoinsPage");
    }

    static std::string ShownCoins() { return TextOf("CoinWidget(Clone)/Text"); }
    static std::string ShownLivesTime() { return TextOf("LivesWidget(Clone)/Text"); }
    static size_t OpenDialogs() { return DialogManager::Instance()->ActiveDialogs().size(); }
};

TEST_F(StoreScreensTest, APackIsBoughtOnceAndShowsWithItsEffect)
{
    OpenStore();
    Screenshot("store-coins");
    // The buttons are hammered all the way through, so a second purchase would show in the balance
    // below.
    Hammer("coins_550/BuyButton");
    WaitFor("PayButton");
    Screenshot("store-question");
    EXPECT_EQ(TextOf("Sheet/Price"), "$4.99");
    Hammer("PayButton");
    WaitFor("ContinueButton");
    Screenshot("store-thanks");
    // 200 + 550 = 750, so one pack was granted. The widget must still say 200, because it counts
    // up with the effect that follows once the thanks are closed.
    EXPECT_EQ(Coins(), 750);
    EXPECT_EQ(ShownCoins(), "200");

    Hammer("ContinueButton");
    // Stops partway through the effect for the picture. The widget's final number is read after
    // two more seconds.
    StepSeconds(0.35);
    Screenshot("store-effect");
    StepSeconds(2);
    EXPECT_EQ(ShownCoins(), "750");
    EXPECT_EQ(OpenDialogs(), 0u);
}

TEST_F(StoreScreensTest, AFailedPurchaseCanBeGivenUpOrTriedAgain)
{
    OpenStore();
    // The failure is set up before the tap, and the answer then comes without the phone's sheet.
    // It ends in ContinueButton, with nothing to retry.
    Sdk()->store.FailNextPayment(20018);
    TapNamed("coins_100/BuyButton");
    WaitFor("ContinueButton");
    Screenshot("store-deferred");
    TapNamed("ContinueButton");
    StepSeconds(1);
    EXPECT_EQ(OpenDialogs(), 0u);

    TapNamed("AddCoinsButton");
    WaitFor("CoinsPage");
    TapNamed("coins_100/BuyButton");
    WaitFor("PayButton");
    // After 11 seconds the waiting dialog has its close button, though the sheet is still open.
    // Back must reach the sheet first and cancel the payment, which brings up RetryButton.
    StepSeconds(11);
    EXPECT_TRUE(IsShowing("StoreInProgress(Clone)/Panel/CloseButton"));
    PressBack();
    WaitFor("RetryButton");
    EXPECT_FALSE(IsShowing("StoreInProgress(Clone)/Panel/CloseButton")) << "it would peep out from behind the answer";
    Screenshot("store-cancelled");
    PressBack();
    Step();
    // Back has closed the answer alone, and the store stays open beneath it.
    EXPECT_EQ(OpenDialogs(), 1u);

    // One payment is declined and its retry is paid, so a single pack arrives: 200 + 100 = 300.
    TapNamed("coins_100/BuyButton");
    TapNamed("DeclineButton");
    TapNamed("RetryButton");
    TapNamed("PayButton");
    TapNamed("ContinueButton");
    StepSeconds(2);
    EXPECT_EQ(ShownCoins(), "300");
    EXPECT_EQ(OpenDialogs(), 0u);
}

TEST_F(StoreScreensTest, TheAutomaticPlayerAnswersThePhonesQuestionToo)
{
    OpenStore();
    TapNamed("coins_100/BuyButton");
    WaitFor("PayButton");
    AutoPlay::EnableAutoPlay(false);
    // Nothing is tapped here: the sheet has to go within five seconds because the automatic player
    // answers it.
    EXPECT_TRUE(WaitUntil([] { return !IsShowing("PayButton"); }, 5));
}

TEST_F(StoreScreensTest, ThePlayerMayStopWaitingForASilentStoreAndLosesNothing)
{
    OpenStore();
    // The payment goes through, but the store's answer is kept back until the hold is lifted near
    // the end.
    StandIns::Corvel::Worker::Instance().SetHeld(true);
    TapNamed("coins_100/BuyButton");
    TapNamed("PayButton");
    StepSeconds(1);
    PressBack();
    // The store and the waiting dialog are both still open, so back had no effect after one
    // second.
    EXPECT_EQ(OpenDialogs(), 2u);
    StepSeconds(10);
    Screenshot("store-waiting");
    // The first back leaves the waiting dialog and the second leaves the store.
    PressBack();
    PressBack();
    StepSeconds(1);
    EXPECT_EQ(OpenDialogs(), 0u);

    StandIns::Corvel::Worker::Instance().SetHeld(false);
    // The coins arrive although every dialog was closed before the store answered.
    EXPECT_TRUE(WaitUntil([] { return ShownCoins() == "300"; }, 5));
}

TEST_F(StoreScreensTest, OfflineItSaysSoAndSellsNothing)
{
    Arrive();
    Phone().Network().SetOnline(false);
    OpenStore();
    Screenshot("store-offline");
    EXPECT_THAT(TextOf("CoinsPage/Trouble"), testing::HasSubstr("offline"));
    EXPECT_FALSE(IsShowing("BuyButton"));
}

TEST_F(StoreScreensTest, TheLivesTabSellsTheNextHeartWhileThereIsOne)
{
    Arrive();
    // Two upgrades on top of the usual five lives make seven, so the next heart on sale is
    // heart_8.
    Profile().GetInventory().Upgrade(UpgradeItems::HeartUpgrade(), 2);
    OpenStore();
    TapNamed("LivesTab");
    Step(30);
    Screenshot("store-lives");
    TapNamed("heart_8/BuyButton");
    TapNamed("PayButton");
    TapNamed("ContinueButton");
    StepSeconds(2);
    EXPECT_EQ(Metagame().MaxLives(), 8);

    TapNamed("AddCoinsButton");
    TapNamed("LivesTab");
    // With eight lives no further heart is sold, so its cell is gone and two others remain.
    EXPECT_EQ(Engine::FindObject("LivesPage/Cells")->ChildCount(), 2);
}

TEST_F(StoreScreensTest, TheServerCanRunASaleAndWithdrawAnItem)
{
    Launch();
    // Published before the widgets and the store are opened. The doubled braces are fmt's way of
    // writing single ones; the lone {} takes the end of the sale. Index 0 puts coins_550 where
    // coins_100 stood, and index 1 concerns the 24-hour item, so the 2-hour one stays.
    Server().Find<StandIns::ConfigurationService>()->Publish("tunables.json",
                                                             fmt::format(R"({{
            "BoolProperties": [{{"name": "saleTag", "value": true}}],
            "StringProperties": [
                {{"name": "storeSaleStart", "value": "2000-01-01 00:00:00"}}, {{"name": "storeSaleEnd", "value": "{}"}},
                {{"name": "coinStoreItem[0]", "value": "coins_550,Sale"}},
                {{"name": "infiniteHeartsStoreItem[1]", "value": ""}}
            ]
        }})",
                                                                         StartTime().AddHours(27).ToString()));
    OpenStore();
    Screenshot("store-sale");
    EXPECT_TRUE(IsShowing("AddCoinsButton/Sale"));
    EXPECT_FALSE(IsShowing("coins_100"));
    EXPECT_EQ(TextOf("coins_550/Before"), "100");
    // The sale ends 27 hours after the start, and the hours are not turned into days: shortly
    // afterwards the timer says 26:59.
    EXPECT_THAT(TextOf("SaleTimer/Text"), testing::StartsWith("26:59:"));
    TapNamed("LivesTab");
    EXPECT_TRUE(IsShowing("infinite_lives_2h"));
    EXPECT_FALSE(IsShowing("infinite_lives_24h"));
}

TEST_F(StoreScreensTest, TheLivesWidgetCountsDownAndAReminderIsSet)
{
    ShowWidgets();
    EXPECT_EQ(ShownLivesTime(), "Full");
    EXPECT_FALSE(IsShowing("AddLivesButton"));

    SetLives(2);
    StepSeconds(1.1);
    EXPECT_EQ(TextOf("LivesWidget(Clone)/Icon/Count"), "2");
    EXPECT_THAT(ShownLivesTime(), testing::MatchesRegex("[0-9]+:[0-9][0-9]"));
    EXPECT_EQ(Phone().Notifications().Scheduled().size(), 1u);
    TapNamed("AddLivesButton");
    WaitFor("Countdown");
    Screenshot("store-more-lives");
    // No refill is offered while two lives are left; the refill's own test sets the lives to 0
    // first.
    EXPECT_FALSE(IsShowing("RefillButton"));

    // 2 hours, 5 minutes and 9 seconds. After 1.1 seconds about 2:05:07 is left, so the last digit
    // is not compared. With endless lives and a full count there is nothing to be reminded of.
    Profile().GetTemporals().ExtendBy(TemporalItems::InfiniteLives(), Engine::TimeSpan(2, 5, 9));
    SetLives(5);
    StepSeconds(1.1);
    EXPECT_THAT(ShownLivesTime(), testing::StartsWith("2:05:0"));
    EXPECT_THAT(Phone().Notifications().Scheduled(), testing::IsEmpty());
}

TEST_F(StoreScreensTest, ALifeThatFallsDueAsAnotherIsSpentLeavesOneReminder)
{
    Arrive();
    SetLives(2);
    // One life falls due in these 25 minutes and has to be credited before the other is spent: 2 +
    // 1 - 1 = 2. The reminder for the old time must be replaced, not joined by a second.
    Engine::Clock::Advance(Engine::TimeSpan::FromMinutes(25));
    Profile().GetInventory().SpendInventory(InventoryItems::Life(), 1);
    EXPECT_EQ(Lives(), 2);
    EXPECT_EQ(Phone().Notifications().Scheduled().size(), 1u);
}

TEST_F(StoreScreensTest, AStoreItemIsReadFromItsText)
{
    using Upsell = StoreItem::UpsellType;
    Arrive();
    // The error is announced before the text that causes it is parsed.
    Testing::ExpectError("Cannot parse store item upsell type Shiny");
    const OfferDescription* pack = OfferDescription::FromOfferKey("coins_100");
    // Asterisks are dropped from the key, so "*coins_*100" finds coins_100. An unknown upsell type
    // costs the item its tag but not its offer.
    for (const auto& [text, upsell] : {std::pair("*coins_*100", Upsell::None),
                                       {"coins_100,Popular", Upsell::Popular},
                                       {"coins_100,Shiny", Upsell::None}}) {
        const StoreItem item = StoreItem::FromString(text);
        EXPECT_EQ(item.offer, pack) << text;
        EXPECT_EQ(item.upsellType, upsell) << text;
    }
    EXPECT_FALSE(StoreItem::FromString("").offer);
}

TEST_F(StoreScreensTest, TheFreeLifeDialogRefillsOnlyFromNothing)
{
    Arrive();
    // Each entry holds the lives before, the button and the lives after. Refilling from 0 gives 5,
    // but from 2 it changes nothing, whereas OneLifeButton adds one to the same 2.
    for (const auto& [before, button, after] :
         {std::tuple(0, "RefillButton", 5), {2, "RefillButton", 2}, {2, "OneLifeButton", 3}, {0, "CloseButton", 0}}) {
        SetLives(before);
        DialogManager::Instance()->ShowDialog(Engine::LoadTemplate("SagaLifeStoreDialog"));
        WaitFor("OneLifeButton");
        Screenshot("store-free-lives");
        TapNamed(button);
        Step();
        EXPECT_EQ(Lives(), after) << button;
        EXPECT_EQ(OpenDialogs(), 0u);
    }
}

TEST_F(StoreScreensTest, AbsurdTunablesNeitherPayThePlayerNorOverflow)
{
    Server().Find<StandIns::ConfigurationService>()->Publish("tunables.json", R"({"IntProperties": [
        {"name": "costPerExtraMove", "value": -10}, {"name": "numberOfExtraMoves", "value": 0},
        {"name": "coinsPerLife", "value": 2000000000}]})");
    // With a goal of 99 reds and a single move, one match uses up the moves and leaves the goal
    // open, which brings up the offer of more moves.
    PlayWith({"CollectRed:99"}, {"Moves:1"});
    MatchTheReds();
    WaitFor("FiveMoves");
    EXPECT_EQ(TextOf("FiveMoves/BuyButton/Text"), "90");
    // 5 x 2,000,000,000 is 10,000,000,000, far above INT_MAX, so the cost must stop at INT_MAX and
    // not wrap round to a small or negative price.
    EXPECT_EQ(TunedCost(Engine::Resources::Get<OfferDescription>("LifeRefillOffer"), "coinsPerLife", 5), INT_MAX);
}

TEST_F(StoreScreensTest, TheRefillChargesOnlyForLivesThatItBringsOnceTheServerHasCorrectedTheirMaximum)
{
    Server().Find<StandIns::ConfigurationService>()->Publish("tunables.json", R"({"IntProperties": [
        {"name": "scriptable:Tessarine.InventoryItems:Life:MaximumAllowed", "value": 0}]})");
    ShowWidgets();
    // The tunables arrive over the network, so the test waits until the changed maximum is in
    // force. It asserts because the price below depends on it.
    ASSERT_TRUE(WaitUntil([] { return InventoryItems::Life()->MaximumAllowed() == 0; }));
    SetLives(0);
    TapNamed("AddLivesButton");
    WaitFor("RefillButton");
    StepSeconds(1);
    EXPECT_EQ(TextOf("RefillButton/Text"), "2000");

    // The dialog is already open, and its price has to follow the corrected maximum: from 2000
    // down to 100, which is five lives at 20 each.
    SSTReflectionUtil::RevertAllChanges();
    StepSeconds(0.5);
    EXPECT_EQ(TextOf("RefillButton/Text"), "100");
    TapNamed("RefillButton");
    StepSeconds(3);
    EXPECT_EQ(Lives(), 5);
    // 200 - 100: the charge matches the price last shown, not the 2000 from before.
    EXPECT_EQ(Coins(), 100);
}

TEST(LivesCountdownTest, ShowsTotalHours)
{
    // Days are folded into the hours: 1 day and 1 hour make 25.
    EXPECT_EQ(Lives::CountdownTextWithHours(Engine::TimeSpan(1, 1, 59, 53)), "25:59:53");
    EXPECT_EQ(Lives::CountdownTextWithHours(Engine::TimeSpan(1, 0, 0, 5)), "24:00:05");
}

TEST_F(StoreScreensTest, TheMultiplierIsPaidOnceAndTriplesTheTokens)
{
    Arrive();
    const auto dialog = Build(R"({
        "from": "MultiplierPurchaseFrame",
        "MultiplierPurchaseDialog": {"sourceStat": "BunnyGemsPendingGameSessionAbsolute", "sourceTotalStat": "BunnyGemsEarnedProfileAbsolute"}
    })");
    const auto& tokens = Engine::Resources::Get<StatDescription>("BunnyGemsPendingGameSessionAbsolute");
    // Twelve tokens become 12 x 3 = 36. The multiplier costs 50, so 150 of 200 coins are left; a
    // second charge from the hammering would leave 100.
    Profile().GetCounters().Increment(tokens.Counter(), 12);
    Hammer("MultiplyButton");
    EXPECT_EQ(Coins(), 150);
    EXPECT_EQ(TextOf("Content/Count"), "36");
    StepSeconds(3);
    // The handle turns false once the dialog has been destroyed, so this checks that it closes by
    // itself.
    EXPECT_FALSE(dialog);
}

} // namespace
} // namespace Tessarine
