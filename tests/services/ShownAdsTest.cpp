// Ads that cover the screen: the providers, the placements around them, and a server that misbehaves.
#include "app/events/EventManager.h"
#include "app/platform/IPlugIns.h"
#include "content/maps/InventoryItems.h"
#include "content/maps/TemporalItems.h"
#include "engine/input/Input.h"
#include "engine/io/Files.h"
#include "engine/io/Preferences.h"
#include "engine/render/art/Bitmap.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/sound/EventPlayer.h"
#include "level/autoplay/AutoPlay.h"
#include "services/AdsTest.h"
#include "services/ads/client/Fennix.h"
#include "services/ads/client/FennixBase.h"
#include "services/ads/rewards/GameService.h"
#include "shell/legal/AgeCompliance.h"
#include "support/PlayerTest.h"
#include "support/Videos.h"
#include "telemetry/Collector.h"

namespace Tessarine {
namespace {

using namespace Testing;
using Kestro::Fennix;
using Kestro::FennixClient::FennixBase;
using testing::ElementsAre;
using ShownAds = AdsTest;

// Lies on the picture itself and away from its close button, so a tap here counts as a click on
// the ad.
constexpr Engine::Vec2 MIDDLE{270, 480};

// Judges silence by the suspended state of the event player, so it says nothing about volume
// settings.
bool IsSilent()
{
    return Engine::EventPlayer::Instance().IsSuspended();
}

// Configures Fennix again in the middle of a test, to see what becomes of an ad that was loaded or
// shown before the change.
void ReplaceTheClient()
{
    Fennix::Configure("", FennixManager::GetServerEnvironment(), "tzv-vales", "android", "en");
}

// Walks through the limits in order: a win after arriving with 9 levels won brings no ad, the same
// with 10 does, the next win is too soon, and 30 minutes later another ad is due.
TEST_F(ShownAds, TheShippedOnesBeginAtLevelTenAndLeaveHalfAnHourBetweenThem)
{
    AllowAds(Server());
    ArriveHavingWon(9);
    // Gives the ad one and a half seconds after the tap, so false means that none appeared within
    // that time. Each call ends off the idle map, which is why WaitForIdleMap follows before the
    // next step.
    const auto adAfterAWin = [this] {
        WinALevel();
        TapNamed("NextButton");
        StepSeconds(1.5);
        return IsAdShowing();
    };
    EXPECT_FALSE(adAfterAWin());
    WaitForIdleMap();

    ArriveHavingWon(10);
    ASSERT_TRUE(adAfterAWin());
    Screenshot("ad-picture");
    EXPECT_TRUE(IsSilent());
    EXPECT_EQ(SceneName(), "GameScene");
    TapNamed("CanvasInterstitial/CloseButton");
    WaitForIdleMap();
    EXPECT_FALSE(IsSilent());
    EXPECT_EQ(Tracked("view", "quartzel"), 1);
    EXPECT_EQ(Tracked("click", "quartzel"), 0);
    // The telemetry arrives some time after the view, so the test waits for it, and it must reach
    // exactly one record.
    EXPECT_TRUE(WaitUntil([] { return Collected("fennix").size() == 1; }));

    EXPECT_FALSE(adAfterAWin());
    WaitForIdleMap();

    // Moves the clock instead of playing for half an hour. The win just before this line shows
    // that the wait matters, since it brought no ad.
    Engine::Clock::Advance(Engine::TimeSpan::FromMinutes(30));
    ASSERT_TRUE(adAfterAWin());
    Screenshot("ad-sdk");
    EXPECT_TRUE(IsShowing("StandInInterstitial"));
    PressBack();
    WaitForIdleMap();
}

// Covers two refusals with the same arrangement, first a win that opens the run and then a loss
// forced by a single move and a goal of 99 reds.
TEST_F(ShownAds, NoAdFollowsALossOrTheFirstGameOfARun)
{
    AllowAds(Server());
    ArriveHavingWon(10);
    // Waits for the server's answers before asking for the pending ad. Without the wait, false
    // could also mean that the answer was still under way.
    const auto isAdReady = [this] {
        WaitForAnswers();
        return Ads().ShowPendingPlacement(FennixManager::PLACEMENT_LEVEL_END, {});
    };
    WinALevel();
    EXPECT_FALSE(isAdReady());
    TapNamed("NextButton");
    WaitForIdleMap();

    PlayWith({"CollectRed:99"}, {"Moves:1"});
    MatchTheReds();
    TapNamed("GiveUpButton");
    WaitFor("TryAgainButton");
    EXPECT_FALSE(isAdReady());
    // Both games did ask the server, one request for the win and one for the loss, so the missing
    // ads are not explained by a request that was never made.
    EXPECT_EQ(Server().Requests("/LevelEnd").size(), 2u);
}

TEST_F(ShownAds, AfterTheLastLifeAnAdAndThenAVideoLeadBackIntoTheLevel)
{
    ServeAds(Server(), PICTURE_AD);
    ArriveHavingWon(10);
    SetLives(1);
    PlayWith({"CollectRed:99"}, {"Moves:1"});
    MatchTheReds();
    TapNamed("GiveUpButton");
    Hammer("TryAgainButton");
    ASSERT_TRUE(WaitUntil(IsAdShowing));
    StepSeconds(1);
    // Checks again a second after the ad came up, because input that belonged to the dialog could
    // otherwise close the ad unnoticed.
    EXPECT_TRUE(IsAdShowing()) << "the back key was meant for the dialog";
    PressBack();
    WaitFor("VideoButton");
    EXPECT_EQ(Tracked("view", "watch"), 1);
    EXPECT_FALSE(IsAdShowing());

    // Remembers the old board so that the wait below can tell it from the new one. InstanceOrNull
    // alone might be satisfied by the board that was just lost.
    const Engine::Handle<View::ViewBoard> lostBoard = Board();
    TapNamed("VideoButton");
    AcceptVideo();
    FinishVideo();
    StepSeconds(0.5);
    Screenshot("video-heart");
    ASSERT_TRUE(WaitUntil([&] { return !lostBoard && View::ViewBoard::InstanceOrNull(); }));
    // The ad, the dialog and the video have all been left by now, so a scale other than 1 would
    // mean that one of their pauses was never ended.
    EXPECT_EQ(Engine::Time::Scale(), 1);
    EXPECT_FALSE(IsShowing("VideoButton"));
}

// Runs three endings on each of two screens, which makes six ads. Each must fall silent while it
// shows, bring the sound back when it ends and report exactly one dismissal.
TEST_F(ShownAds, CloseTheBackKeyAndAClickEachEndAPictureOfEitherProviderOnce)
{
    ServeAds(Server(), PICTURE_AD);
    ArriveHavingWon(0);
    Hud::Instance()->ShowOutOfLivesDialog(false);
    // Counts on across both screens. Comparing it with the dismissals after each ending catches a
    // callback that runs twice as well as one that never runs.
    int shown = 0;
    for (const std::string screen : {"CanvasInterstitial", "PlainInterstitial"}) {
        // Built anew for each screen because the first ending needs the screen's name to find its
        // close button.
        const std::function<void()> endings[] = {
            [&] { TapNamed(screen + "/CloseButton"); },
            PressBack,
            [] { Tap(MIDDLE); },
        };
        for (const auto& end : endings) {
            ShowAd();
            ASSERT_TRUE(IsShowing(screen));
            Screenshot("ad-" + screen);
            EXPECT_TRUE(IsSilent());
            end();
            Step(2);
            EXPECT_FALSE(IsAdShowing());
            EXPECT_FALSE(IsSilent());
            EXPECT_EQ(dismissals, ++shown);
        }
        // With this canvas inactive and the client configured anew, the next pass gets
        // PlainInterstitial. The switch has to wait until the three endings of the current screen
        // are done.
        Engine::Stage().FindDescendant("CanvasAds")->SetActive(false);
        ReplaceTheClient();
    }
    // Two screens with three endings give 6 views. Only the tap in the middle is a click, once per
    // screen, so there are 2 clicks and 2 opened addresses.
    EXPECT_EQ(Tracked("view", "watch"), 6);
    EXPECT_EQ(Tracked("click", "watch"), 2);
    EXPECT_THAT(Phone().OpenedUrls(), testing::Each(Server().Url() + "/partners/quartzel"));
    EXPECT_EQ(Phone().OpenedUrls().size(), 2u);
}

TEST_F(ShownAds, TheGameBeneathHearsNothingAndThenEverythingAgain)
{
    ServeAds(Server(), PICTURE_AD);
    ArriveHavingWon(1);
    PlayWith({"CollectRed:3"}, {"Moves:5"});
    ShowAd();
    // Presses a cell of the board beneath the ad. The press must not become the current touch, and
    // it is cancelled afterwards so that it does not linger into the later steps.
    Press(ScreenPointOf("c2"));
    EXPECT_FALSE(Engine::Input::Instance().CurrentTouch());
    Engine::Input::Instance().CancelPointer();

    // Sends the game to the background and back while the ad is up. The return must not bring the
    // sound back before the ad is closed.
    Engine::World::Instance().SetPaused(true);
    Engine::World::Instance().SetPaused(false);
    Step(3);
    EXPECT_TRUE(IsSilent());

    // The first press closes the ad and must not reach the game as well, so no ResumeButton may
    // appear. The second press finds no ad and pauses the game.
    PressBack();
    StepSeconds(1);
    EXPECT_FALSE(IsAdShowing());
    EXPECT_FALSE(IsShowing("ResumeButton"));
    PressBack();
    WaitFor("ResumeButton");
}

TEST_F(ShownAds, OneThatShowsOutlastsTheNextLoadAndOneThatHasGoneCompletesAtOnce)
{
    ServeAds(Server(), PICTURE_AD);
    ArriveHavingWon(0);
    ShowAd();
    bool hasLoaded = false;
    // A second load finishes while the first ad is still on screen. Closing that ad must still
    // report its own dismissal once.
    Fennix::Base()->Load(
        "Test", {}, [&](bool loaded) { hasLoaded = loaded; }, 10);
    ASSERT_TRUE(WaitUntil([&] { return hasLoaded; }));
    Step(2);
    TapNamed("CanvasInterstitial/CloseButton");
    EXPECT_EQ(dismissals, 1);

    // Here false leaves the loaded ad waiting for ShowPendingPlacement, so the client can be
    // replaced between loading and showing.
    Ads().ShowPlacement("Test", "", {}, false);
    StepSeconds(0.5);
    ReplaceTheClient();
    // The ad was pending, hence true, but its client is gone, so the callback runs at once and
    // takes the count from 1 to 2.
    EXPECT_TRUE(Ads().ShowPendingPlacement("Test", [this] { ++dismissals; }));
    EXPECT_EQ(dismissals, 2);
    EXPECT_FALSE(IsSilent());
    // Nothing is pending any more, hence false. The callback still runs and makes the count 3, so
    // a caller may rely on it whatever the result.
    EXPECT_FALSE(Ads().ShowPendingPlacement("Test", [this] { ++dismissals; }));
    EXPECT_EQ(dismissals, 3);
}

TEST_F(ShownAds, OneThatComesAfterItsSceneWasLeftIsDropped)
{
    ServeAds(Server(), PICTURE_AD);
    ArriveHavingWon(1);
    // Holds the answer back so that it arrives after PlayWith has left the map for the level.
    Server().Delay("/Test", 3, 1);
    Ads().ShowPlacement(
        "Test", "", [this] { ++dismissals; }, true);
    PlayWith({"CollectRed:3"}, {"Moves:5"});
    // The caller is told even though no ad appeared. Without that call, whatever waits for the ad
    // to end would wait forever.
    ASSERT_TRUE(WaitUntil([this] { return dismissals == 1; }));
    EXPECT_FALSE(IsAdShowing());
}

TEST_F(ShownAds, OneThatALaterRequestOvertakesIsDropped)
{
    ServeAds(Server(), PICTURE_AD);
    ArriveHavingWon(0);
    // Delays the first placement so that the request for the other one overtakes it. The waits
    // further down then give the late answer time to show an ad by mistake.
    Server().Delay("/Test", 3, 1);
    Ads().ShowPlacement("Test", "", {}, true, [] { return false; });
    Ads().ShowPlacement("Other", "", {}, false);
    WaitForAnswers();
    StepSeconds(1);
    EXPECT_FALSE(IsAdShowing());
}

TEST_F(ShownAds, OneForTheShopComesOnlyWhileItIsOpenAndOnTop)
{
    ServeAds(Server(), R"([{"id": "shop", "placements": ["Store"], "provider": "fennix",
        "payload": {"asset": "{pictures}/GiftIcon.png"}}])");
    ArriveHavingWon(0);
    Hud::Instance()->ShowCoinStore("Test", true);
    ASSERT_TRUE(WaitUntil(IsAdShowing));
    StepSeconds(1);
    PressBack();

    // Two ways to turn from the shop before the delayed answer comes: starting a purchase puts
    // another dialog on top of it, and the back key closes it.
    for (const auto& turnAway : std::initializer_list<std::function<void()>>{
             [] { TapNamed("coins_100/BuyButton"); },
             PressBack,
         }) {
        Server().Delay("/Store", 3, 1);
        Hud::Instance()->ShowCoinStore("Test", true);
        StepSeconds(1);
        turnAway();
        WaitForAnswers();
        StepSeconds(1);
        EXPECT_FALSE(IsAdShowing());
        // The purchase leaves its own dialogs open, which have to be declined before the shop can
        // be opened again. After the back key there is no such button and the step is skipped.
        if (IsShowing("DeclineButton")) {
            TapNamed("DeclineButton");
            TapNamed("GiveUpButton");
        }
    }
}

TEST_F(ShownAds, TheFirstThatLoadsIsTakenAndAChildGetsOnlyFittingOnes)
{
    // The order matters, since the ads are tried from the top. With no fill, the first three each
    // fail in their own way: an unknown provider, a missing picture and an SDK with nothing to
    // offer.
    ServeAds(Server(), R"([
        {"id": "unknown", "placements": ["Test"], "provider": "other"},
        {"id": "broken", "placements": ["Test"], "provider": "fennix", "payload": {"asset": "{pictures}/Missing.png"}},
        {"id": "sdk", "placements": ["Test"], "provider": "google_dfp", "payload": {"ad_unit_id": "unit"}},
        {"id": "rating", "placements": ["Test"], "provider": "ios_rate_my_app"}])");
    ArriveHavingWon(0);
    Engine::Preferences::SetInt(AgeCompliance::savedUserCompliant, 0);
    Listener listener;
    std::vector<std::string> events;
    // Writes each event as its type number and ad id, with a dash where there is no id, so that
    // the whole attempt can be compared as one ordered list.
    Fennix::Base()->AdEvents.Add(&listener, [&](const FennixBase::FennixAdEvent& event) {
        events.push_back(fmt::format("{} {}", static_cast<int>(event.EventType), event.AdId.value_or("-")));
    });

    Interstitials().hasFill = false;
    ShowAd();
    // Each ad appears with a 2 in the order of the list, and just the last goes on to 4, 5 and 7.
    // That shows that the three before it were tried and passed over.
    EXPECT_THAT(events,
                ElementsAre("0 -", "2 unknown", "2 broken", "2 sdk", "2 rating", "4 rating", "5 rating", "7 rating"));
    EXPECT_EQ(dismissals, 1);
    const IInterstitialSdk::AdRequest request = Interstitials().requests.at(0);
    EXPECT_TRUE(request.isChildDirected);
    EXPECT_THAT(request.extras, ElementsAre(std::pair("max_ad_content_rating", "PG"), std::pair("npa", "1")));

    // The same SDK is now asked for a compliant user. The content rating disappears from the
    // extras and npa changes from 1 to 0.
    Engine::Preferences::SetInt(AgeCompliance::savedUserCompliant, 1);
    Interstitials().hasFill = true;
    // This ad loads but cannot be shown. It must still end with event 7 and leave the sound on, as
    // a closed ad does.
    Interstitials().failsToShow = true;
    ShowAd();
    EXPECT_EQ(events.back(), "7 sdk");
    EXPECT_FALSE(IsSilent());
    EXPECT_THAT(Interstitials().requests.at(1).extras, ElementsAre(std::pair("npa", "0")));
}

TEST_F(ShownAds, AServerThatMisbehavesBringsNoAdAndNoError)
{
    // Writes a real picture to the device, so that when the file address in the list below brings
    // no ad, a missing or broken file is not the reason.
    const std::string file = Engine::Files::DataPath("picture.png");
    Engine::Files::Write(file, Engine::Bitmap(4, 4).EncodePng());
    ServeAds(Server(), PICTURE_AD);
    ArriveHavingWon(0);
    // Fifty thousand empty ads, to see that a huge answer is got through within the time limit
    // below.
    const std::string crowd = R"({"ads": [)" + Engine::Text::Join(std::vector<std::string>(50'000, "{}"), ",") + "]}";
    // Runs from failed requests through answers of the wrong shape to pictures and servers that
    // never respond. Going offline stands last because nothing in the loop switches the network on
    // again.
    const std::function<void()> troubles[] = {
        [&] { Server().Fail("/Test"); },
        [&] { Server().Garble("/Test", "<html>"); },
        [&] { Server().Garble("/Test", R"({"ads": {"id": 1}})"); },
        [&] { Server().Garble("/Test", R"({"ads": [7, {"id": [], "provider": "fennix", "payload": {"asset": 3}}]})"); },
        [&] { Server().Garble("/Test", R"({"ads": [{"provider": "google_dfp", "payload": "text"}]})"); },
        [&] { Server().Garble("/Test", crowd); },
        [&] {
            Server().Garble("/Test",
                            R"({"ads": [{"provider": "fennix", "payload": {"asset": "file://)" + file + R"("}}]})");
        },
        [&] { Server().Garble("/ads/pictures", "no picture"); },
        [&] { Server().Hang("/ads/pictures"); },
        [&] { Server().Hang("/Test"); },
        [&] { Phone().Network().SetOnline(false); },
    };
    int asked = 0;
    for (const auto& trouble : troubles) {
        trouble();
        const double start = Engine::Clock::RealSeconds();
        ShowAd();
        EXPECT_EQ(dismissals, ++asked);
        // Measured in real seconds, so a server that hangs must be given up on instead of holding
        // the player. The printed number tells which trouble was the slow one.
        EXPECT_LT(Engine::Clock::RealSeconds() - start, 12) << asked;
        Server().Heal();
    }
    EXPECT_EQ(Tracked("view", "watch"), 0);
}

TEST_F(ShownAds, NoneIsAskedForByTheAutomaticPlayerOrAfterTheCheat)
{
    ServeAds(Server(), PICTURE_AD);
    ArriveHavingWon(0);
    AutoPlay::EnableAutoPlay(true);
    // The callback has to run within the call, since the count is checked with no step in between.
    Ads().ShowPlacement(
        "Test", "", [this] { ++dismissals; }, true);
    EXPECT_EQ(dismissals, 1);
    AutoPlay::DisableAutoPlay();
    Step(2);

    Ads().SkipAdsForCheat();
    // A null payload adds 1 to the count, so reaching 2 shows that the caller was answered and got
    // no ad.
    Ads().GetAdJSON("Test", "", [this](const Engine::Json* payload) { dismissals += payload ? 0 : 1; });
    EXPECT_EQ(dismissals, 2);
    WaitForAnswers();
    EXPECT_THAT(Server().Requests("/Test"), testing::IsEmpty());
}

// The first claim fails and pays nothing, so the ad may return after three days. The second pays
// 50 coins, and from then on neither the token nor the ad is good for another reward.
TEST_F(ShownAds, ARewardAdComesAgainThreeDaysAfterAFailedClaimThenPaysOnceAndPostsNoClick)
{
    AllowAds(Server());
    ArriveHavingWon(12);
    Server().Fail("/claim", 503, 1);
    for (const int reward : {0, 50}) {
        WinALevel();
        TapNamed("NextButton");
        WaitFor("CanvasInterstitial");
        Screenshot("ad-reward");
        // Read after the win, so that coins earned by the level itself are not mistaken for the
        // reward.
        const int coins = Coins();
        Tap(MIDDLE);
        WaitForIdleMap();
        EXPECT_EQ(Coins(), coins + reward);
        Engine::Clock::Advance(Engine::TimeSpan::FromDays(3));
    }
    const int coins = Coins();
    EXPECT_EQ(Tracked("click", "coin-gift"), 0);

    const Heard<Events::GameClaimService> claims(App::EventManager());
    // The token is the last part of the claim's path. Redeeming it once more, without the ad, must
    // be refused and leave the coins as they are.
    const std::string token = Engine::Files::FileName(Server().Requests("/claim").at(0).path);
    GameService(Kestro::Utilities::OrreryHttp::GetInstance()).RedeemClaimToken(App::PlugIns().GetVendorID(), token);
    WaitForAnswers();
    EXPECT_EQ(claims.at(0).Status, Events::GameClaimService::ClaimResult::Failed);
    EXPECT_EQ(Coins(), coins);

    // Another three days pass, yet the next ad offered is quartzel: a reward that was paid does
    // not come back as the failed one did.
    Engine::Clock::Advance(Engine::TimeSpan::FromDays(3));
    std::string next;
    Ads().GetAdJSON("LevelEnd", "", [&](const Engine::Json* payload) { next = payload->at("id"); });
    ASSERT_TRUE(WaitUntil([&] { return !next.empty(); }));
    EXPECT_EQ(next, "quartzel");
}

TEST_F(ShownAds, AClaimAddsWhatItCanAndSaysHowItWent)
{
    using enum Events::GameClaimService::ClaimResult;
    ArriveHavingWon(0);
    const Heard<Events::GameClaimService> claims(App::EventManager());
    const GameService service(Kestro::Utilities::OrreryHttp::GetInstance());
    // The rewards are JSON text that is encoded as a string a second time inside the item field.
    // The handwritten case below encodes them only once and therefore counts as malformed.
    const auto twice = [](const std::string& rewards) { return Engine::ToText({{"item", Engine::ToText(rewards)}}); };
    // The coins are checked apart from the result because a claim can succeed in part. With Life,
    // Nothing and 7 Gold the result is InventoryError, yet the 7 coins arrive. A negative amount
    // takes nothing away.
    const struct {
        std::string answer;
        Events::GameClaimService::ClaimResult result;
        int coins;
    } cases[] = {
        {twice("{}"), Success, 0},
        {twice(R"({"Gold": 5, "Key": 1})"), Success, 5},
        {twice(R"({"Life": 1, "Nothing": 1, "Gold": 7})"), InventoryError, 7},
        {twice(R"({"Gold": -7})"), InventoryError, 0},
        {twice("[]"), MalformedData, 0},
        {R"({"item": "{\"Gold\": 5}"})", MalformedData, 0},
        {"null", MalformedData, 0},
    };
    for (const auto& [answer, result, coins] : cases) {
        const int before = Coins();
        Server().Garble("/claim", answer, 1);
        service.RedeemClaimToken("me", "token");
        WaitForAnswers();
        EXPECT_EQ(claims.back().Status, result) << answer;
        EXPECT_EQ(Coins() - before, coins) << answer;
    }

    service.RedeemClaimToken("me", "");
    service.RedeemClaimToken("a b", "../x?y");
    WaitForAnswers();
    // The two extra calls add a single request, 7 + 1 = 8, and the path of the last one shows that
    // it was the second call that went out.
    EXPECT_EQ(Server().Requests("/claim").size(), std::size(cases) + 1);
    // Space, dots and question mark arrive as parts of the path. Sent unescaped, the question mark
    // would have begun a query instead.
    EXPECT_EQ(Server().Requests("/claim").back().path, "/claim/api/v1/products/sandbox/users/a b/tokens/../x?y");
}

TEST_F(ShownAds, TheSaleInTheStoreRunsItsPurchase)
{
    AllowAds(Server());
    ArriveHavingWon(26);
    SetLives(0);
    TapNamed("StoreButton");
    WaitFor("CanvasInterstitial");
    Screenshot("ad-sale");
    Tap(MIDDLE);
    TapNamed("PayButton");
    WaitFor("ContinueButton");
    Screenshot("ad-sale-bought");
    // Allows a minute either way because the time already runs while the test steps through the
    // dialogs after the purchase.
    EXPECT_NEAR(Profile().GetTemporals().TimeRemaining(TemporalItems::InfiniteLives()).TotalMinutes(), 120, 1);
}

} // namespace
} // namespace Tessarine
