/*
 * Tests the store as it works on the web platform, where products and prices come from a catalogue
 * on the server. One test takes a purchase through refusal, a missing product and success, and
 * compares the balance after each stage. The other feeds the store damaged catalogues and asks it
 * for prices directly.
 */
#include "engine/io/Settings.h"
#include "shell/hud/Hud.h"
#include "standins/server/Server.h"
#include "store/purchase/IMTX.h"
#include "support/LevelFlowTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"

namespace Tessarine {
namespace {

using Testing::TapNamed;

class WebStoreTest : public Testing::LevelFlowTest {
protected:
    // Set in the constructor, before a test can launch the game, so the platform is known when the
    // store is first needed.
    WebStoreTest() { Engine::Settings::Set("platform", "WebGL"); }

    // The altered answer has to be in place before the catalogue is asked for. One more frame
    // follows the answer before a test reads the result.
    void Refresh(const std::string& catalogue)
    {
        Server().Garble("/og/mtx/catalog.json", catalogue, 1);
        MTX::GetManager().BuildCatalogMap();
        WaitForAnswers();
        Step();
    }
};

TEST_F(WebStoreTest, OnlyACompletedPaymentGrants)
{
    Arrive();
    Hud::Instance()->ShowCoinStore("Test", true);
    WaitFor("CoinsPage");
    Testing::Screenshot("web-store");
    EXPECT_EQ(TextOf("coins_550/BuyButton/Text"), "$4.99");
    // No offer is charged by one tap, and a product that the network cannot find is not charged at all.
    TapNamed("coins_550/BuyButton");
    WaitFor("PaymentSheet");
    EXPECT_EQ(TextOf("Sheet/Price"), "$4.99");
    EXPECT_EQ(TextOf("Sheet/Title"), "Pouch of Coins");
    TapNamed("DeclineButton");
    TapNamed("GiveUpButton");
    // The product's own address fails here while the catalogue still lists it, so the purchase
    // begins and then has to end without a charge.
    Server().Fail("/og/mtx/coins_550", 404, 1);
    TapNamed("coins_550/BuyButton");
    TapNamed("GiveUpButton");
    EXPECT_EQ(Coins(), 200);
    EXPECT_FALSE(MTX::GetManager().GetLastTransactionId());

    TapNamed("coins_550/BuyButton");
    TapNamed("PayButton");
    WaitFor("ContinueButton");
    StepSeconds(2);
    EXPECT_EQ(Coins(), 750);
    EXPECT_NE(MTX::GetManager().GetLastTransactionId().value_or("-1"), "-1");
}

TEST_F(WebStoreTest, ACatalogueIsReadForgivinglyAndAFaultyOneChangesNothing)
{
    Arrive();
    IMTX& store = MTX::GetManager();
    // One entry is no object and one has no address, and both are skipped. Of the two for
    // coins_100 the later counts, and "usd" is accepted as well as "USD".
    Refresh(R"({"payload": [7, {"key": "coins_550", "title": "No address"},
        {"key": "coins_100", "title": "Old", "canonical_url": "u", "price": {"USD": "9"}},
        {"key": "coins_100", "title": "New", "canonical_url": "u", "price": {"usd": "1.5"}, "listing": {"usd": "1½"}},
        {"key": "unknown", "title": "Odd", "canonical_url": "u", "price": {"USD": "free"}, "listing": 3}]})");
    // Each of these replaces the answer but not the catalogue in use, so the prices below still
    // come from the one above.
    for (const char* faulty : {"[]", "{}", R"({"payload": 1})", "<html>"}) {
        Refresh(faulty);
    }
    EXPECT_EQ(store.TryGetMTXItemPrice("coins_100"), 1.5f);
    EXPECT_EQ(store.TryGetMTXItemPriceWithCurrencyAndFormat("coins_100"), "1½");
    EXPECT_EQ(store.TryGetMTXItemPriceWithCurrencyAndFormat("coins_550"), std::nullopt);
    EXPECT_EQ(store.TryGetMTXItemPriceWithCurrencyAndFormat("unknown"), "");
    EXPECT_EQ(store.GetOfferKeyForMTXItem("unknown"), std::nullopt);

    // The rejection of a product that is not sold carries no offer.
    Hud::Instance()->ShowCoinStore("Test", true);
    TapNamed("coins_550/BuyButton");
    WaitFor("RetryButton");
    EXPECT_EQ(Coins(), 200);
}

} // namespace
} // namespace Tessarine
