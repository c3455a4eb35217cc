/*
 * Buys offers with money and with coins, and checks the inventory, the answers given to the caller
 * and the transactions that the simulated store still has pending. A purchase goes from the
 * profile to the store's pay button and back, is granted, and is then reported so that it is no
 * longer pending. The tests break this path at different points: by refusals, a kill, a failed
 * save, or tunables that change during the payment.
 */
#include "content/maps/Currencies.h"
#include "content/maps/UpgradeItems.h"
#include "engine/assets/Resources.h"
#include "engine/scene/World.h"
#include "profile/LocalRecords.h"
#include "sdk/store/CorvelBridge_MTX.h"
#include "standins/sdk/runtime/Runtime.h"
#include "standins/server/Server.h"
#include "standins/server/services/ConfigurationService.h"
#include "store/OfferDescription.h"
#include "store/purchase/GrantedTransactions.h"
#include "store/purchase/MTXDecider.h"
#include "support/GameTest.h"
#include "support/engine/Finger.h"

namespace Tessarine {
namespace {

using StandIns::Corvel::Sdk;
using Store = StandIns::Corvel::Store;

// What a new profile owns. CoinsGained() subtracts it, so spending gives negative numbers.
constexpr int STARTING_COINS = 200;

class PurchaseTest : public Testing::GameTest {
protected:
    static int CoinsGained() { return Inventory().QuantityInInventory(Currencies::Gold()) - STARTING_COINS; }

    void OpenStore()
    {
        BootToTitle();
        // Offers can be bought only once the store has answered, so wait for it here.
        ASSERT_TRUE(StepUntil([] { return MTX::GetManager().IsServiceReady(); }));
        StepSeconds(1);
    }

    /// "ok", "deferred", the error's code, or nothing for no answer.
    static std::string Buy(IOffer* offer)
    {
        // Shared with the callbacks, because an answer may come after this function has returned.
        // They append, so a second answer would show up as "okok".
        const auto outcome = std::make_shared<std::string>();
        Profile().PurchaseOffer(
            offer, [=](IOffer*) { *outcome += "ok"; }, [=](IOffer*, int code) { *outcome += std::to_string(code); },
            [=](IOffer*) { *outcome += "deferred"; });
        StepSeconds(0.5);
        // Offers paid in coins have no payment step and thus no such button.
        if (Engine::FindObject("PayButton")) {
            Testing::TapNamed("PayButton");
            StepSeconds(0.5);
        }
        return *outcome;
    }

    static std::string Buy(const std::string& key) { return Buy(OfferDescription::FromOfferKey(key)); }

    /// An earlier run paid for these, and was killed before it had told the store of any grant.
    void PayAndDie(std::initializer_list<const char*> offers)
    {
        // Launches without a scene and buys through the bridge with a callback that does nothing.
        // The payments go through, but nothing in the game grants them.
        options.firstScene = "";
        Launch();
        Sdk()->store.Refresh();
        for (const std::string offer : offers) {
            CorvelBridge_MTX::GetComponent().PurchaseItem(
                "com.kestro.tessarinevales." + offer, [](const auto&) {}, "");
            Testing::TapNamed("PayButton");
        }
        Step(3);
        // The store begins anew as after a restart but keeps its pending transactions, and then
        // the game boots.
        NativeSdk().Restart();
        Engine::World::Instance().LoadScene("Boot");
    }
};

TEST_F(PurchaseTest, OnlyAPaymentThatGoesThroughGrantsAndNoneBlocksTheNext)
{
    OpenStore();
    EXPECT_EQ(OfferDescription::FromOfferKey("coins_550")->CostString(), "$4.99");

    Sdk()->store.RefuseNextRequest(Store::BILLING_NOT_AVAILABLE);
    EXPECT_EQ(Buy("coins_100"), "20000");
    Sdk()->store.FailNextPayment(Store::USER_CANCELED);
    EXPECT_EQ(Buy("coins_100"), "20003");
    Sdk()->store.FailNextPayment(Store::TRANSACTION_DEFERRED);
    EXPECT_EQ(Buy("coins_100"), "deferred");
    EXPECT_EQ(CoinsGained(), 0);

    Sdk()->store.FailNextPayment(Store::VERIFICATION_ERROR);
    EXPECT_EQ(Buy("coins_100"), "ok");
    // Left open at the pay button on purpose. The next Buy() gets no answer, as a purchase is
    // under way, and its tap pays for this one.
    Profile().PurchaseOffer(OfferDescription::FromOfferKey("coins_550"));
    EXPECT_EQ(Buy("coins_1200"), "");
    // 100 + 550. The refused, canceled and deferred attempts add nothing, nor do the 1200.
    EXPECT_EQ(CoinsGained(), 650);
    EXPECT_THAT(Sdk()->store.Pending(), testing::IsEmpty());
}

TEST_F(PurchaseTest, WhatWasPaidForBeforeAKillIsGrantedExactlyOnce)
{
    PayAndDie({"coins_100", "coins_550", "coins_1200"});
    // Marks the last payment, the 1200 coins, as granted just before the kill. It must be reported
    // to the store without being granted again, which leaves 100 + 550.
    GrantedTransactions::Add(Sdk()->store.Pending().back().id);
    OpenStore();
    StepSeconds(2);

    EXPECT_EQ(CoinsGained(), 650);
    EXPECT_THAT(Sdk()->store.Pending(), testing::IsEmpty());
}

TEST_F(PurchaseTest, TheStoreIsNotToldOfAGrantThatCannotBeSaved)
{
    Testing::ExpectError("Cannot save");
    OpenStore();
    Testing::BlockSaving("InventoryDatalocal.txt");
    EXPECT_EQ(Buy("coins_100"), "ok");
    // The transaction stays pending, so the payment is not lost if the unsaved coins are.
    EXPECT_EQ(Sdk()->store.Pending().size(), 1u);
}

TEST_F(PurchaseTest, ARefusedResumeHoldsUpNeitherTheRecoveryNorTheStore)
{
    PayAndDie({"coins_100", "coins_550"});
    Sdk()->store.RefuseNextRequest(Store::TRANSACTION_NOT_RESUMABLE);
    OpenStore();
    // The refusal hits the first payment, so 550 arrive without the 100.
    EXPECT_EQ(CoinsGained(), 550);
    EXPECT_EQ(Buy("coins_1200"), "ok");
}

TEST_F(PurchaseTest, CoinsBuyWhatTheyCoverAndNotACoinMore)
{
    OpenStore();
    OfferDescription& moves = Engine::Resources::Get<OfferDescription>("FiveMovesOffer");
    // One coin more than the player has is refused, and the exact balance is accepted.
    moves.SetCost(STARTING_COINS + 1);
    EXPECT_EQ(Buy(&moves), std::to_string(PurchaseError::INSUFFICIENT_BALANCE));
    moves.SetCost(STARTING_COINS);
    EXPECT_EQ(Buy(&moves), "ok");
    EXPECT_EQ(CoinsGained(), -STARTING_COINS);
    moves.SetCost(-50);
    EXPECT_EQ(moves.CostString(), "0");
    EXPECT_EQ(Buy(&moves), "ok");
    // A negative price counts as free and pays nothing out: the balance stays at 0.
    EXPECT_EQ(CoinsGained(), -STARTING_COINS);
}

TEST_F(PurchaseTest, TunablesRedefineAndAdjustOffers)
{
    Launch();
    // Mixes valid entries with an unknown item and an index of 99. These must not keep the others
    // from taking effect.
    Server().Find<StandIns::ConfigurationService>()->Publish("tunables.json", R"({
        "StringProperties": [{ "name": "offer-coins_100", "value": "{\"Currencies.Gold\": 111, \"No.Such\": 1}" },
                             { "name": "mtxOffer:byKey:heart_7:CostOverrideString", "value": "Free" }],
        "BoolProperties": [{ "name": "mtxOffer:byKey:heart_7:OverrideCost", "value": false }],
        "IntProperties": [{ "name": "mtxOffer:byKey:heart_6:_Cost", "value": 42 },
                          { "name": "mtxOffer:byIndex:99:_Cost", "value": 1 }] })");
    OpenStore();
    EXPECT_EQ(Buy("coins_100"), "ok");
    EXPECT_EQ(CoinsGained(), 111);
    EXPECT_EQ(OfferDescription::FromOfferKey("heart_6")->Cost(), 42);
    // Redefining the contents leaves the price alone.
    EXPECT_EQ(OfferDescription::FromOfferKey("coins_100")->CostString(), "$0.99");
    EXPECT_EQ(OfferDescription::FromOfferKey("heart_7")->CostString(), "Free");
}

// The parameter is the whole tunables file that starts the sale.
class SaleTest : public PurchaseTest, public testing::WithParamInterface<const char*> {};

TEST_P(SaleTest, GrantsWhatWasShownThoughItEndsDuringThePayment)
{
    const auto publish = [this](const std::string& tunables) {
        Server().Find<StandIns::ConfigurationService>()->Publish("tunables.json", tunables);
    };
    // Looks the offer up anew on each call, since the tunables may have changed it.
    const auto coinsOnOffer = [] { return OfferDescription::FromOfferKey("coins_100")->Items().begin()->second; };
    Launch();
    publish(GetParam());
    OpenStore();
    ASSERT_EQ(coinsOnOffer(), 300);
    Profile().PurchaseOffer(OfferDescription::FromOfferKey("coins_100"));
    // Ends the sale while the pay button is already showing 300 coins.
    publish("{}");
    // To the payment and back.
    Engine::World::Instance().SetPaused(true);
    Engine::Clock::Advance(Engine::TimeSpan::FromMinutes(10));
    Engine::World::Instance().SetPaused(false);
    // Pay only after the offer is back at 100, otherwise the test would prove nothing.
    ASSERT_TRUE(WaitUntil([&] { return coinsOnOffer() == 100; }));
    Testing::TapNamed("PayButton");
    StepSeconds(1);
    EXPECT_EQ(CoinsGained(), 300);
}

// The same sale in two forms: the offer redefined as a whole, and just the quantity of its first
// item overridden.
INSTANTIATE_TEST_SUITE_P(
    , SaleTest,
    testing::Values(R"({"StringProperties": [{ "name": "offer-coins_100", "value": "{\"Currencies.Gold\": 300}" }]})",
                    R"({"IntProperties": [
                        { "name": "mtxOffer:byKey:coins_100:InventoryItems[0]:Quantity", "value": 300 }]})"),
    [](const auto& info) { return std::to_string(info.index); });

TEST_F(PurchaseTest, ABoughtUpgradeIsStillKnownAsOne)
{
    OpenStore();
    bool isDurable = false;
    Profile().PurchaseOffer(OfferDescription::FromOfferKey("heart_6"),
                            [&](IOffer* bought) { isDurable = bought->IsDurable(); });
    Testing::TapNamed("PayButton");
    StepSeconds(1);
    EXPECT_TRUE(isDurable);
}

TEST_F(PurchaseTest, RestoringBringsBackTheUpgradesThatAreMissing)
{
    PayAndDie({"heart_6", "heart_7"});
    OpenStore();
    Profile().Reset();
    // Puts back one of the two upgrades, so that exactly one is missing.
    Inventory().Upgrade(UpgradeItems::HeartUpgrade(), 1);
    ASSERT_EQ(Inventory().QuantityInInventory(UpgradeItems::HeartUpgrade()), 1);

    // Restores twice. The first round brings the missing upgrade, and the second must not add a
    // third.
    for (const char* button : {"SettingsButton", "RestoreButton", "OkButton", "RestoreButton", "OkButton"}) {
        Testing::TapNamed(button);
    }
    EXPECT_EQ(Inventory().QuantityInInventory(UpgradeItems::HeartUpgrade()), 2);
}

} // namespace
} // namespace Tessarine
