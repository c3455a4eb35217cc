#include "app/flow/ISceneNavigator.h"
#include "engine/time/Clock.h"
#include "profile/save/GamePersistableManager.h"
#include "services/ads/placements/OfferRecords.h"
#include "standins/sdk/runtime/Runtime.h"
#include "standins/server/services/ConfigurationService.h"
#include "store/FestivalTest.h"
#include "store/purchase/IMTX.h"
#include "support/Ads.h"
#include "support/engine/Screenshot.h"
#include "tutorial/DialogSequences.h"

#include <gmock/gmock.h>

namespace Tessarine {
namespace {

using Engine::TimeSpan;
using Persistence::GamePersistableManager;
using StandIns::Corvel::Sdk;
using Testing::PressBack;
using Testing::Screenshot;
using Testing::TapNamed;

// The fragment has no outer braces, because Serve adds them. It goes into fmt::format as an
// argument and not as the format string, so its own {pictures} stays as it is and is not taken for
// a replacement field.
constexpr const char* PICTURES = R"("iconURL": "{pictures}/WayfarerIcon.png", "adURL": "{pictures}/WayfarerChest.png")";
// HIGHEST_WON + 1 = 30 is the node that the static offer's test taps.
constexpr int HIGHEST_WON = 29;
// A payment that ends with this code leads to a RetryButton, whereas TRANSACTION_DEFERRED leads to
// a ContinueButton.
constexpr int CANCELLED = 20003;

class ServerOffersTest : public Testing::FestivalTest {
protected:
    // Leaves the limited offer's interstitial open, so a test that needs the map presses back
    // first.
    void OpenMapWithShippedOffers()
    {
        // Launching switches the ads off, and Server() launches if nothing runs yet. The ads can
        // therefore be allowed only after that launch, and must be before the boot goes on to the
        // map.
        Testing::AllowAds(Server());
        BootHavingWon(HIGHEST_WON);
        TapNamed("PlayButton");
        WaitFor("OfferInterstitial(Clone)");
    }

    /// For a player without the event, who is offered just this.
    void Serve(const std::string& placement, const std::string& payload)
    {
        // Serve("StaticOffer", X) publishes [{"id": "a", "placements": ["StaticOffer"], "payload":
        // {X}}]. The payload is thus the inside of a JSON object, without its braces.
        Testing::ServeAds(Server(),
                          R"([{"id": "a", "placements": [")" + placement + R"("], "payload": {)" + payload + "}}]");
    }

    void OpenLimitedOffer(const std::string& key = "wayfarer_chest")
    {
        // The length is one day, so a countdown read a few seconds after the start begins with
        // 23:59.
        Serve("LimitedTimeOffer", fmt::format(R"({}, "key": "{}", "offerLength": "1.00:00:00")", PICTURES, key));
        BootHavingWon(3);
        TapNamed("PlayButton");
        WaitFor("OfferInterstitial(Clone)");
    }

    // Loads the map scene anew, so that it takes up the saved offer or asks for one again. It
    // returns after the requests have ended, or else a check that nothing shows could pass merely
    // because the answer was still on its way.
    static void ReloadMap()
    {
        App::SceneNavigator().GoToMap();
        StepSeconds(2);
        WaitForMap();
        WaitForAnswers();
    }

    // An object can exist and yet be scaled down, so the button's scale is checked and not just
    // its presence.
    static void ExpectBackOnTheMapWithTheButton()
    {
        StepSeconds(1);
        EXPECT_EQ(OpenDialogs(), 0u);
        EXPECT_FALSE(IsShowing("Spinner"));
        EXPECT_FLOAT_EQ(Engine::FindObject("LimitedOffer")->LocalScale().x, 1);
    }

    size_t Requests(const std::string& placement) { return Server().Requests("/en/" + placement).size(); }
    // Tests also write through this record to set up a state that play would not bring about.
    static auto SavedOffer() { return GamePersistableManager::GetPersistable<TimedFennixOfferPersistedData>(); }
};

TEST_F(ServerOffersTest, TheLimitedOfferOpensByItselfCountsDownAndGoesWhenBought)
{
    OpenMapWithShippedOffers();
    Screenshot("offer-limited");
    EXPECT_EQ(TextOf("BuyButton/Text"), "$4.99");
    PressBack();
    ExpectBackOnTheMapWithTheButton();
    Screenshot("offer-buttons");

    // The seconds depend on how many frames the waits have taken, so they are left out of the
    // comparison.
    EXPECT_THAT(TextOf("LimitedOffer/Countdown/Text"), testing::StartsWith("23:59:"));

    const int coins = Coins();
    TapNamed("LimitedOffer");
    TapNamed("BuyButton");
    TapNamed("PayButton");
    WaitFor("ContinueButton");
    Screenshot("offer-bought");
    EXPECT_EQ(Coins(), coins + 1000);
    EXPECT_FALSE(IsShowing("LimitedOffer"));
    // Hiding the button is not enough: a record that kept its expiry could bring the offer back at
    // the next start, which is what the next test relies on.
    EXPECT_EQ(SavedOffer()->expiryDate, "");
}

TEST_F(ServerOffersTest, TheLimitedOfferKeepsItsExpiryOverAKillAndDoesNotOpenAgain)
{
    PlayAndDie([this] {
        OpenLimitedOffer();
        StepSeconds(6);
    });
    // Of the 24 hours, 21.5 remain, less the seconds already played. A countdown that began again
    // with the second session would start with 23.
    Engine::Clock::Advance(TimeSpan::FromHours(2.5));
    // The options are read at the launch, so the locale has to change before Server() brings it
    // about.
    options.locale = "de-DE";
    Testing::AllowAds(Server());
    OpenMapHavingWon(-1);
    WaitFor("LimitedOffer");
    StepSeconds(2);
    EXPECT_EQ(Requests("LimitedTimeOffer"), 0u);
    EXPECT_EQ(OpenDialogs(), 0u);
    EXPECT_THAT(TextOf("LimitedOffer/Countdown/Text"), testing::StartsWith("21:"));
    // The region is dropped: a game that runs in de-DE asks for its pictures in "de".
    EXPECT_EQ(Server().Requests("/WayfarerChest.png").at(0).headers.at("accept-language"), "de");
}

TEST_F(ServerOffersTest, AClockThatIsPutBackDoesNotProlongTheLimitedOffer)
{
    OpenLimitedOffer();
    PressBack();
    // The plain difference between the expiry and a clock put back 40 days would be about 41 days.
    // Expecting 23:59 means that the time left is held to the offer's own length of one day.
    Engine::Clock::Advance(TimeSpan::FromDays(-40));
    StepSeconds(2.5);
    EXPECT_THAT(TextOf("LimitedOffer/Countdown/Text"), testing::StartsWith("23:59:"));

    // The second round loads the map anew, so the limit must hold for an expiry that comes from
    // the saved record and not just for a countdown that is already running.
    Engine::Clock::Advance(TimeSpan::FromDays(-40));
    ReloadMap();
    StepSeconds(2.5);
    EXPECT_THAT(TextOf("LimitedOffer/Countdown/Text"), testing::StartsWith("23:59:"));
}

TEST_F(ServerOffersTest, TheStaticOfferComesOnceBeforeThePregameDialog)
{
    OpenMapWithShippedOffers();
    PressBack();
    WaitForMap();
    TapNode(HIGHEST_WON + 1);
    WaitFor("PlayButton");
    EXPECT_FALSE(IsShowing("OfferInterstitial(Clone)")) << "one offer has just been";
    // Noted while the level's dialog is open. Later the offer comes in place of that dialog, and a
    // tap on this very spot must neither buy nor close it.
    const Engine::Vec2 placeOfPlay = Engine::ScreenCenterOf(*Engine::FindObject("PlayButton"));
    PressBack();

    Engine::Clock::Advance(TimeSpan::FromHours(1));
    Win(HIGHEST_WON, 1);
    WaitForMap();
    // The offer comes over the network, so the node is tapped after the requests have ended.
    WaitForAnswers();
    const int coins = Coins();
    TapNode(HIGHEST_WON + 1);
    WaitFor("OfferInterstitial(Clone)");
    Screenshot("offer-static");
    EXPECT_FALSE(IsShowing("PlayButton"));
    StepSeconds(1);
    Testing::Tap(placeOfPlay);
    EXPECT_TRUE(IsShowing("OfferInterstitial(Clone)")) << "nobody buys who expects the level's dialog";
    TapNamed("BuyButton");
    TapNamed("PayButton");
    WaitFor("ContinueButton");
    Screenshot("offer-static-bought");
    EXPECT_FALSE(IsShowing("PlayButton"));
    TapNamed("ContinueButton");
    StepSeconds(2);
    EXPECT_EQ(Coins(), coins + 300);
    EXPECT_TRUE(IsShowing("PlayButton"));

    PressBack();
    ReloadMap();
    TapNode(HIGHEST_WON + 1);
    WaitFor("PlayButton");
    EXPECT_FALSE(IsShowing("OfferInterstitial(Clone)"));
}

TEST_F(ServerOffersTest, TheLevelsDialogStaysHiddenWhileAnOfferAwaitsApproval)
{
    Serve("StaticOffer", fmt::format(R"({}, "key": "explorer_satchel")", PICTURES));
    OpenMapHavingWon(3);
    WaitForAnswers();
    // A payment that is set to fail is answered without the phone's own sheet, which is why no
    // PayButton is tapped here.
    Sdk()->store.FailNextPayment(StandIns::Corvel::Store::TRANSACTION_DEFERRED);
    TapNode(4);
    WaitFor("OfferInterstitial(Clone)");
    TapNamed("BuyButton");
    WaitFor("ContinueButton");
    EXPECT_FALSE(IsShowing("PlayButton"));
    TapNamed("ContinueButton");
    StepSeconds(1);
    EXPECT_TRUE(IsShowing("PlayButton"));
}

TEST_F(ServerOffersTest, TheOtherGameOpensIfItIsInstalledAndTheEventTellsItsNews)
{
    OpenMapWithShippedOffers();
    PressBack();
    for (const char* installed : {"", "mail,vireo"}) {
        Engine::Settings::Set("phone.installedSchemes", installed);
        WaitForMap();
        TapNamed("OtherGame");
        WaitFor("PromotionInterstitial(Clone)");
        Screenshot("offer-other-game");
        TapNamed("PromotionInterstitial(Clone)/Panel");
    }
    EXPECT_THAT(Phone().OpenedUrls(), testing::ElementsAre(Server().Url() + "/partners/en/vireo", "vireo://garden"));

    WaitForMap();
    TapNamed("LanternButton(Clone)");
    WaitFor("PromotionInterstitial(Clone)");
    Screenshot("offer-event-news");
    EXPECT_THAT(Server().Requests("/en/PromotionEvent").at(0).body, testing::HasSubstr("LanternsEarned"));
}

TEST_F(ServerOffersTest, NoEndOfAPurchaseLeavesASpinnerOrHidesTheButton)
{
    OpenLimitedOffer();
    const int coins = Coins();
    Sdk()->store.FailNextPayment(CANCELLED);
    TapNamed("BuyButton");
    WaitFor("RetryButton");
    // Each call fails one payment, so it is repeated for the retry.
    Sdk()->store.FailNextPayment(CANCELLED);
    TapNamed("RetryButton");
    StepSeconds(1);
    PressBack();
    ExpectBackOnTheMapWithTheButton();

    Sdk()->store.FailNextPayment(StandIns::Corvel::Store::TRANSACTION_DEFERRED);
    TapNamed("LimitedOffer");
    TapNamed("BuyButton");
    TapNamed("ContinueButton");
    ExpectBackOnTheMapWithTheButton();

    Phone().Network().SetOnline(false);
    StepSeconds(2);
    TapNamed("LimitedOffer");
    TapNamed("BuyButton");
    EXPECT_FALSE(IsShowing("Spinner"));
    TapNamed("ContinueButton");
    ExpectBackOnTheMapWithTheButton();
    // The balance was noted before four attempts, two cancelled, one deferred and one offline, and
    // none of them may change it.
    EXPECT_EQ(Coins(), coins);
}

TEST_F(ServerOffersTest, ARetryThatFailsAtOnceStartsNoSpinner)
{
    // Defines an offer for the key "unsold", so the game knows what it would grant although the
    // purchase fails. The next test uses a key with no offer behind it, and there no retry is
    // given. The inner quotes are escaped because the value is itself JSON held in a string.
    Server().Find<StandIns::ConfigurationService>()->Publish("tunables.json", R"({"StringProperties": [
        {"name": "offer-unsold", "value": "{\"Currencies.Gold\": 5}"}]})");
    OpenLimitedOffer("unsold");
    TapNamed("BuyButton");
    TapNamed("RetryButton");
    StepSeconds(1);
    EXPECT_FALSE(IsShowing("Spinner"));
    PressBack();
    ExpectBackOnTheMapWithTheButton();
}

TEST_F(ServerOffersTest, AKeyWithoutAnOfferGivesAnErrorWithoutRetry)
{
    OpenLimitedOffer("nothing");
    // The tap goes to the panel and not to BuyButton, so the panel has to start a purchase too.
    TapNamed("OfferInterstitial(Clone)/Panel");
    WaitFor("GiveUpButton");
    EXPECT_FALSE(IsShowing("RetryButton"));
    PressBack();
    ExpectBackOnTheMapWithTheButton();
}

TEST_F(ServerOffersTest, APurchaseThatTheBusyStoreDropsHasAWayOut)
{
    OpenLimitedOffer();
    // This purchase keeps the store busy. The interstitial's own follows at once, without a tap or
    // a step between them, so it meets a store that is still occupied.
    MTX::GetManager().PurchaseOffer("coins_100", {});
    Engine::FindObject("OfferInterstitial(Clone)")->Send("HandleClick");
    StepSeconds(5);
    // After 5 seconds back must still leave the spinner up, and after 5 + 6 = 11 it must free the
    // player. The way out therefore opens between the two.
    PressBack();
    EXPECT_TRUE(IsShowing("Spinner"));
    StepSeconds(6);
    Screenshot("offer-way-out");
    PressBack();
    ExpectBackOnTheMapWithTheButton();
}

TEST_F(ServerOffersTest, ALateAnswerCanBeReadAndAnsweredOverALessonThatHasBegunMeanwhile)
{
    OpenLimitedOffer();
    StandIns::Corvel::Worker& store = StandIns::Corvel::Worker::Instance();
    // While the store is held, its answer stays back. The player gives up after 11 seconds, a
    // lesson begins, and the release then delivers the failure into the middle of it.
    store.SetHeld(true);
    // Just the first payment fails, so the retry gets as far as the phone's PayButton.
    Sdk()->store.FailNextPayment(CANCELLED);
    TapNamed("BuyButton");
    StepSeconds(11);
    PressBack();
    ExpectBackOnTheMapWithTheButton();

    const DialogSequence& lesson = *DialogSequences::Misc_UnlimitedHearts();
    DialogSequences::Misc_UnlimitedHearts()->Begin("Map");
    StepSeconds(2);
    store.SetHeld(false);
    TapNamed("RetryButton");
    StepSeconds(1);
    EXPECT_EQ(OpenDialogs(), 0u) << "the lesson may ask for a button of the map";
    TapNamed("PayButton");
    TapNamed("ContinueButton");
    EXPECT_TRUE(WaitUntil([] { return OpenDialogs() == 0; }, 5));
    EXPECT_TRUE(lesson.IsRunning());
}

TEST_F(ServerOffersTest, AnInterstitialThatIsSweptAwayLeavesTheQueue)
{
    OpenLimitedOffer();
    // Closes the interstitial from outside, without its own button or back. If it kept its place
    // in the queue, the tap on LimitedOffer below could not open it again.
    DialogManager::Instance()->CloseAllDialogs();
    ExpectBackOnTheMapWithTheButton();
    TapNamed("LimitedOffer");
    WaitFor("OfferInterstitial(Clone)");
}

TEST_F(ServerOffersTest, AnExpiredOfferIsClearedWhateverItsPictureDoes)
{
    OpenLimitedOffer();
    PressBack();
    // One hour past the offer's length of a day.
    Engine::Clock::Advance(TimeSpan::FromHours(25));
    StepSeconds(1.1);
    EXPECT_FALSE(IsShowing("LimitedOffer"));
    EXPECT_EQ(SavedOffer()->expiryDate, "");

    // One date is long past, one is far in the future but has a picture that cannot be loaded, and
    // one is no date at all. After the map has loaded, each record must be cleared.
    for (const char* expiry : {"2001-01-01 00:00:00", "9999-12-31 00:00:00", "tomorrow"}) {
        SavedOffer()->expiryDate = expiry;
        SavedOffer()->interstitialURL = Server().Url() + "/gone.png";
        ReloadMap();
        EXPECT_EQ(SavedOffer()->expiryDate, "") << expiry;
    }
}

TEST_F(ServerOffersTest, AStaticOfferWhosePictureHasGoneIsAskedForAnew)
{
    Serve("StaticOffer", fmt::format(R"({}, "key": "explorer_satchel")", PICTURES));
    BootHavingWon(3);
    const auto saved = GamePersistableManager::GetPersistable<StaticFennixOfferPersistedData>();
    // Both pictures are broken after the boot but before PlayButton leads to the map, so the map
    // meets a saved offer that it cannot show.
    saved->iconURL = saved->interstitialURL = Server().Url() + "/gone.png";
    TapNamed("PlayButton");
    WaitForMap();
    WaitForAnswers();
    TapNode(4);
    WaitFor("OfferInterstitial(Clone)");
    // Exactly one request: the broken record is replaced from the server, and not by asking over
    // and over.
    EXPECT_EQ(Requests("StaticOffer"), 1u);
}

TEST_F(ServerOffersTest, AFaultyAdShowsNothing)
{
    // This address answers, but with text, so the download succeeds and the decoding has to fail.
    // Nothing is registered here for gone.png.
    Server().Get("/text.png", [](const auto&) { return StandIns::Response::Text("no picture"); });
    OpenMapHavingWon(3);
    const std::string key = R"("key": "wayfarer_chest")";
    // The length is inserted as raw JSON, so the caller supplies any quotes: lasting("1") gives a
    // number and lasting(R"("soon")") gives a string.
    const auto lasting = [&](const char* length) {
        return fmt::format(R"({}, {}, "offerLength": {})", PICTURES, key, length);
    };
    // The length is in order here, so the picture's address is what is at fault.
    const auto showing = [&](const char* url) {
        return fmt::format(R"("adURL": "{}", {}, "offerLength": "1")", url, key);
    };
    // In turn: no length, a number in place of text, text that is no time, a negative length, an
    // enormous one, a missing picture, a picture that is text, and an address outside the web.
    for (const std::string& payload : {fmt::format("{}, {}", PICTURES, key), lasting("1"), lasting(R"("soon")"),
                                       lasting(R"("-1")"), lasting(R"("9999999")"), showing("{host}/gone.png"),
                                       showing("{host}/text.png"), showing("file:///etc/passwd")}) {
        // An offer saved in one round must not decide the next.
        SavedOffer()->Reset();
        Serve("LimitedTimeOffer", payload);
        ReloadMap();
        EXPECT_FALSE(IsShowing("LimitedOffer")) << payload;
    }

    Serve("StaticOffer", PICTURES);
    ReloadMap();
    TapNode(4);
    WaitFor("PlayButton");
    EXPECT_FALSE(IsShowing("OfferInterstitial(Clone)")) << "it has no key";
}

} // namespace
} // namespace Tessarine
