#include "engine/io/Files.h"
#include "engine/io/Settings.h"
#include "sdk/SdkTest.h"
#include "sdk/frame/CorvelBridge_CallbackHelper.h"
#include "sdk/notifications/CorvelBridge_NotificationCenter.h"
#include "sdk/store/CorvelBridge_MTX.h"
#include "support/engine/Finger.h"

namespace Tessarine {
namespace {

using namespace Testing;
using testing::ElementsAre;
using testing::IsEmpty;
using Center = CorvelBridge_NotificationCenter;
using Transaction = CorvelBridge_MTXTransaction;

/// Drives the store as the game does, and notes each answer.
class SdkStoreTest : public SdkTest {
protected:
    explicit SdkStoreTest(const std::string& locale = "en-US") : SdkTest(locale)
    {
        // The file has to exist and be named in the settings before the refresh asks for it.
        // "coins" has two currencies and a line break in its offer, "heart" has dollars only and
        // can be bought once.
        const std::string catalog = ScratchDirectory() + "/catalog.json";
        Engine::Files::Write(catalog, R"([{"sku": "coins", "offer": "coins_1\n", "prices": {"USD": 0.99, "EUR": 1.09}},
                                          {"sku": "heart", "offer": "heart_6", "prices": {"USD": 3}, "once": true}])");
        Engine::Settings::Set("sdk.catalogFile", catalog);
        mtx.RefreshAvailableCatalogItems();
    }

    // The listener's function holds a pointer to this object, so it must be unregistered before
    // the members go. This also runs in tests that never registered it.
    ~SdkStoreTest() override { Center::UnregisterListener(listener); }

    void OnPurchased(const Transaction& transaction)
    {
        // Noted before the error is looked at, because a failed payment is later resumed by this
        // ID.
        lastId = transaction.GetTransactionId();
        const int code = CodeOf(transaction.GetError());
        steps.push_back(code == 0 ? "paid" : std::to_string(code));
        if (code == 0) {
            mtx.ItemGranted(lastId, CorvelBridge_MTXCatalogItem::Type::CONSUMABLE, granted);
        } else {
            // A failure has nothing to grant but still has to be finalized.
            mtx.FinalizeTransaction(lastId, finalized);
        }
    }

    void OnGranted(const Transaction& transaction)
    {
        steps.push_back("granted");
        mtx.FinalizeTransaction(transaction.GetTransactionId(), finalized);
    }

    /// With a yes, if the phone asks.
    int Buy(const std::string& sku)
    {
        // The button of an earlier purchase must be gone first, or the tap below could hit that
        // one.
        StepUntil([] { return !Engine::FindObject("PayButton"); });
        // This is only the immediate answer: 0 means that the request was accepted. Whether the
        // payment succeeds is told later through "purchased".
        const int refusal = CodeOf(mtx.PurchaseItem(sku, purchased, ""));
        Step();
        if (Engine::FindObject("PayButton")) {
            TapNamed("PayButton");
        }
        return refusal;
    }
    // Takes all three callbacks because the first one to answer depends on how far the transaction
    // had come.
    int Resume(const std::string& id) { return CodeOf(mtx.ResumeTransaction(id, purchased, granted, finalized)); }

    std::vector<std::string> Settle()
    {
        Step(5);
        return std::exchange(steps, {});
    }

    void KillAndRestart()
    {
        // Only the native side restarts, while this object and its notes live on. The catalogue
        // has to be asked for again.
        nativeSdk.Restart();
        mtx.RefreshAvailableCatalogItems();
    }

    CorvelBridge_MTX mtx;
    std::vector<std::string> steps;
    std::string lastId;
    MTXTransactionCallback purchased = std::bind_front(&SdkStoreTest::OnPurchased, this);
    MTXTransactionCallback granted = std::bind_front(&SdkStoreTest::OnGranted, this);
    MTXTransactionCallback finalized = [this](const Transaction&) { steps.push_back("finalized"); };
    CorvelBridge_NotificationListener listener{[this](const std::string&, const Engine::Json& data, const auto&) {
        // Success and failure end up in the same list: "1" is a good result, anything else here is
        // an error code.
        steps.push_back(data.contains("error") ? data["error"]["code"] : data["result"]);
    }};
};

TEST_F(SdkStoreTest, ListsItsCatalogueInOrder)
{
    const auto items = mtx.GetAvailableCatalogItems();
    ASSERT_EQ(items.size(), 2u);
    EXPECT_EQ(items[0].GetPriceDecimal(), 0.99f);
    EXPECT_EQ(Engine::ToText(items[0].GetAdditionalInfoDictionary()), R"({"desc2":"coins_1\n","localCurrency":"USD"})");
    EXPECT_EQ(items[1].GetPriceWithCurrencyAndFormat(), "$3.00");
    // The "once" in the catalogue is what makes it nonconsumable.
    EXPECT_EQ(items[1].GetItemType(), CorvelBridge_MTXCatalogItem::Type::NONCONSUMABLE);
}

class GermanSdkStoreTest : public SdkStoreTest {
protected:
    GermanSdkStoreTest() : SdkStoreTest("de-DE") {}
};

TEST_F(GermanSdkStoreTest, PricesAreInTheDevicesCurrencyWhereTheCatalogueHasIt)
{
    const auto items = mtx.GetAvailableCatalogItems();
    EXPECT_EQ(items.at(0).GetPriceWithCurrencyAndFormat(), "1,09\u00a0€");
    EXPECT_EQ(items.at(0).GetAdditionalInfoDictionary()["localCurrency"], "EUR");
    // "heart" has no price in euros and falls back to dollars, yet the number is still written the
    // German way.
    EXPECT_EQ(items.at(1).GetPriceWithCurrencyAndFormat(), "3,00\u00a0$");
}

TEST_F(SdkStoreTest, AFailedPurchaseLeavesNothingAndDoesNotBlockTheNext)
{
    // Each purchase is accepted with 0 and fails only later, through the callback. The next round
    // shows that the failed one no longer stands in the way.
    for (const int code : {20000, 20001, 20003, 20018}) {
        Corvel::Sdk()->store.FailNextPayment(code);
        EXPECT_EQ(Buy("coins"), 0);
        EXPECT_THAT(Settle(), ElementsAre(std::to_string(code), "finalized"));
    }
    // These two are refused on the spot, by the store and for an unknown item, so no callback may
    // follow.
    Corvel::Sdk()->store.RefuseNextRequest(101);
    EXPECT_EQ(Buy("coins"), 101);
    EXPECT_EQ(Buy("moon"), 20017);
    EXPECT_THAT(Settle(), IsEmpty());

    // Holding the worker keeps the answer back after the payment was accepted, so nothing may be
    // noted until it is let go.
    Corvel::Worker::Instance().SetHeld(true);
    EXPECT_EQ(Buy("coins"), 0);
    EXPECT_THAT(steps, IsEmpty());
    Corvel::Worker::Instance().SetHeld(false);
    EXPECT_THAT(Settle(), ElementsAre("paid", "granted", "finalized"));
    KillAndRestart();
    EXPECT_THAT(mtx.GetPendingTransactions(), IsEmpty());
}

TEST_F(SdkStoreTest, AnUnverifiedPaymentSurvivesFinalizingAndIsResumed)
{
    // Unlike the codes in the test before, this one outlives finalizing: the transaction can be
    // resumed by its ID and then runs to its end. Once that is done, a further attempt is refused
    // with 20010.
    Corvel::Sdk()->store.FailNextPayment(20004);
    Buy("coins");
    EXPECT_THAT(Settle(), ElementsAre("20004", "finalized"));
    EXPECT_EQ(Resume(lastId), 0);
    EXPECT_THAT(Settle(), ElementsAre("paid", "granted", "finalized"));
    EXPECT_EQ(Resume(lastId), 20010);
}

TEST_F(SdkStoreTest, APurchaseIsRecoveredAtTheStepWhereTheGameDied)
{
    // The held worker leaves the purchase paid for but unanswered when the restart comes.
    Corvel::Worker::Instance().SetHeld(true);
    Buy("coins");
    KillAndRestart();
    ASSERT_EQ(mtx.GetRecoveredTransactions().size(), 1u);
    const std::string id = mtx.GetRecoveredTransactions()[0].GetTransactionId();
    EXPECT_EQ(CodeOf(mtx.FinalizeTransaction(id, finalized)), 20011) << "what was paid for cannot be dropped ungranted";

    Resume(id);
    // The worker finishes the payment's answer before it is held again. Settle() then delivers
    // "paid", and the grant that OnPurchased asks for is still open at the next restart.
    Corvel::Worker::Instance().WaitUntilIdle();
    Corvel::Worker::Instance().SetHeld(true);
    EXPECT_THAT(Settle(), ElementsAre("paid"));
    KillAndRestart();

    Resume(id);
    // No second "paid": the transaction goes on from the grant.
    EXPECT_THAT(Settle(), ElementsAre("granted", "finalized"));
    KillAndRestart();
    EXPECT_THAT(mtx.GetRecoveredTransactions(), IsEmpty());
}

TEST_F(SdkStoreTest, WhatIsBoughtOnceIsRestoredAndNotSoldAgain)
{
    Buy("heart");
    Buy("coins");
    Settle();
    KillAndRestart();
    Center::RegisterListener(CorvelBridge_MTX::NOTIFICATION_RESTORE_PURCHASED_TRANSACTIONS_FINISHED, listener);
    // Only the first of the two restores is refused, which gives "20000" and then "1". Buying
    // "heart" again fails with 20001, and "coins" is not restored because it was consumed.
    Corvel::Sdk()->store.RefuseNextRequest(20000);
    mtx.RestorePurchasedTransactions();
    mtx.RestorePurchasedTransactions();
    Buy("heart");
    EXPECT_THAT(Settle(), ElementsAre("20000", "1", "20001", "finalized"));
    const auto restored = mtx.GetPurchasedTransactions();
    ASSERT_EQ(restored.size(), 1u);
    EXPECT_EQ(restored[0].GetItemSku(), "heart");
    EXPECT_EQ(restored[0].GetTransactionType(), Transaction::Type::RESTORE);
}

TEST_F(SdkStoreTest, ARefreshReachesALateListenerAndIsRepeatedAfterAnOutage)
{
    // Lets the refresh begun by the fixture finish while nobody listens. Its result must still
    // reach the listener registered afterwards.
    Settle();
    Center::RegisterListener(CorvelBridge_MTX::NOTIFICATION_REFRESH_CATALOG_FINISHED, listener);
    EXPECT_THAT(Settle(), ElementsAre("1"));

    phone.Network().SetOnline(false);
    mtx.RefreshAvailableCatalogItems();
    EXPECT_EQ(Buy("coins"), 20000);
    // Nobody asks for a refresh here. The one that failed with 1002 is repeated once the network
    // is back, which gives the "1".
    phone.Network().SetOnline(true);
    EXPECT_THAT(Settle(), ElementsAre("1002", "1"));

    // Kept because the listener is invalid after unregistering, and its data can then be looked up
    // only by this token.
    const Sdk::CallbackData token = listener.DataPtr();
    mtx.RefreshAvailableCatalogItems();
    Center::UnregisterListener(listener);
    EXPECT_THAT(Settle(), IsEmpty());
    EXPECT_TRUE(listener.IsInvalid());
    EXPECT_FALSE(Sdk::Callbacks::GetData<CorvelBridge_NotificationListener>(token));
}

TEST_F(SdkStoreTest, ThePromotedPaymentHandlerAloneAnswersAtOnce)
{
    mtx.RegisterPromotedPaymentHandler(
        [](const std::string& sku) { return CorvelBridge_PromotedPaymentAction{sku == "coins"}; });
    // The handler's answer is the return value of this call, without a step in between. The
    // promotion order below, by contrast, arrives only after stepping.
    const auto askToPay = Corvel::Sdk()->storeFront.askToPay;
    EXPECT_EQ(askToPay("coins"), 1);
    EXPECT_EQ(askToPay("heart"), 0);

    mtx.UpdateStorePromotionOrder({"heart", "coins"}, {});
    mtx.FetchStorePromotionOrder([this](const Sdk::TextList& skus, const auto&) { steps = skus; });
    EXPECT_THAT(steps, IsEmpty());
    EXPECT_THAT(Settle(), ElementsAre("heart", "coins"));
}

} // namespace
} // namespace Tessarine
