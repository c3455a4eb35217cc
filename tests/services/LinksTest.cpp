/*
 * Checks what links may do, depending on where they come from and what they carry. Some tests open
 * a link through the simulated phone, marked as coming from inside or outside the game, or set it
 * as the one the game is launched with; others hand JSON straight to the deep link controller. The
 * outcome is read from the coins, the open dialogs, the events heard and the telemetry. Options,
 * published files and saved data have to be in place before the game arrives, as they are read on
 * the way.
 */
#include "app/events/EventManager.h"
#include "app/events/PlatformEvents.h"
#include "content/maps/TemporalItems.h"
#include "engine/io/Files.h"
#include "engine/io/Preferences.h"
#include "features/crafting/CraftingEvents.h"
#include "features/crafting/Recipes.h"
#include "level/boosts/Boosts.h"
#include "profile/cloud/VarnokStorage.h"
#include "services/AdsTest.h"
#include "services/links/DeepLinkController.h"
#include "services/links/LinkEvents.h"
#include "services/links/OpenLink.h"
#include "services/links/PartnerAffiliations.h"
#include "shell/legal/AgeCompliance.h"
#include "social/SocialFactory.h"
#include "standins/sdk/runtime/Runtime.h"
#include "standins/server/services/ConfigurationService.h"
#include "support/PlayerTest.h"
#include "support/engine/Child.h"
#include "telemetry/Collector.h"
#include "telemetry/WendermoorObject.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

using namespace Testing;
using Origin = StandIns::DeepLinks::Origin;
using testing::ElementsAre;
using testing::IsEmpty;

class Links : public AdsTest {
protected:
    // Steps on for a moment after opening, so that the link has been handled before the caller
    // checks its effect.
    void Open(const std::string& link, Origin origin)
    {
        Phone().Links().Open(link, origin);
        StepSeconds(0.2);
    }

    // Needs the running App, so it can be called only after the game has started.
    static DeepLinkController& Controller() { return *App::Instance().DeepLinkController(); }
};

TEST_F(Links, OnlyTheGameItselfMayUseItsInnerSchemes)
{
    // The link the game is launched with counts as coming from outside too: the grant of 5 must
    // not show in the balance of 200 below.
    options.link = "tzvvales://grant?item0=Currencies.Gold&quantity0=5";
    ArriveHavingWon(0);
    // Listening starts after the arrival and before the first link, so at(0) is the first event
    // these links cause.
    const Heard<Events::LocalNotificationAccepted> reminders(App::EventManager());
    const Heard<Events::PushNotification> pushes(App::EventManager());
    const char* commands[] = {
        "grant?item0=Currencies.Gold&quantity0=5",
        "ratetheapp?url=http%253A//shop/a%2Bb",
        "facebook",
        "localNotification?category=3&running=yes",
        "remoteNotification?category=x&running=TRUE",
        "botd",
        "sale?sku=coins_100",
    };
    for (const std::string scheme : {"tzvvales://", "tzvvales-android://", "tzvvales-ext://"}) {
        for (const char* command : commands) {
            Open(scheme + command, Origin::Outside);
        }
    }
    EXPECT_EQ(Coins(), 200);
    EXPECT_FALSE(WendermoorObject::Instance().GetRatedTheGame());
    EXPECT_FALSE(SocialFactory::Facebook().IsAuthenticated());
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());
    EXPECT_TRUE(reminders.empty() && pushes.empty());

    // Even from inside, the login is refused while the player counts as too young. The setting is
    // put back to 1 before the loop, whose "facebook" command needs it.
    Engine::Preferences::SetInt(AgeCompliance::savedUserCompliant, 0);
    Open("tzvvales://facebook", Origin::Inside);
    StepSeconds(1);
    EXPECT_FALSE(SocialFactory::Facebook().IsAuthenticated()) << "too young";
    Engine::Preferences::SetInt(AgeCompliance::savedUserCompliant, 1);

    for (const char* command : commands) {
        Open(std::string("tzvvales-android://") + command, Origin::Inside);
    }
    TapNamed("PayButton");
    // The total is the starting 200, 5 from the grant and 100 from the sale.
    EXPECT_TRUE(WaitUntil([] { return Coins() == 305 && SocialFactory::Facebook().IsAuthenticated(); })) << Coins();
    EXPECT_TRUE(WendermoorObject::Instance().GetRatedTheGame());
    EXPECT_THAT(Phone().OpenedUrls(), ElementsAre("http://shop/a+b"));
    // "running=yes" is not taken as true, so that reminder counts as a cold start, whereas "TRUE"
    // is accepted whatever its case.
    EXPECT_TRUE(reminders.at(0).coldStart);
    EXPECT_FALSE(pushes.at(0).coldStart);

    Phone().TapNotification({.category = 7}, true);
    Step(2);
    EXPECT_EQ(reminders.at(1).category, "7");
    EXPECT_FALSE(reminders.at(1).coldStart);

    for (const char* address : {"file:///etc/passwd", "mailto:a@b", "other://grant", ""}) {
        EXPECT_FALSE(OpenLink(address)) << address;
    }
}

TEST_F(Links, AGrantPaysWhatItCanInOrderAndTakesNothingAway)
{
    ArriveHavingWon(0);
    // Items are paid in turn. The negative, unknown and unreadable ones give nothing, though the
    // starwhal is still unlocked. Item 6 has no quantity and ends the list, so the 1000 of item 7
    // is never paid and the coins go from 200 to 205.
    const auto granted = Controller().HandleGrantLink(R"({
        "item0": "TemporalItems.InfiniteLives", "quantity0": 2,
        "item1": "Currencies.Gold", "quantity1": "-50",
        "item2": "Nowhere.Nothing", "quantity2": 1,
        "item3": "Boosts.Starwhal", "quantity3": "many", "unlock3": true,
        "item4": "Currencies.Gold", "quantity4": "5",
        "item5": "TemporalItems.InfiniteLives", "quantity5": -1,
        "item6": "Currencies.Gold",
        "item7": "Currencies.Gold", "quantity7": 1000})");
    EXPECT_EQ(granted, (DeepLinkController::Granted{{"InfiniteLives", 2}, {"Gold", 5}}));
    EXPECT_EQ(Coins(), 205);
    EXPECT_TRUE(Profile().GetInventory().IsUnlocked(Boosts::Starwhal()));
    // Two units are two hours. The margin of one minute covers the time that passes while the test
    // runs.
    EXPECT_NEAR(Profile().GetTemporals().TimeRemaining(TemporalItems::InfiniteLives()).TotalMinutes(), 120, 1);
    EXPECT_THAT(*Engine::Files::Read(Engine::Files::DataPath("PlayerProfileDatalocal.txt")),
                testing::HasSubstr("InfiniteLives"));
    // A list is not a grant at all and gives nullopt, which differs from a grant that pays
    // nothing.
    EXPECT_EQ(Controller().HandleGrantLink("[]"), std::nullopt);

    // So many hours come to about 245,000 years, beyond what a date can hold, so the expiry stops
    // in the year 9999 instead of overflowing.
    Controller().HandleGrantLink(R"({"item0": "TemporalItems.InfiniteLives", "quantity0": 2147483647})");
    StepSeconds(2);
    EXPECT_EQ(Profile().GetTemporals().GetExpiryTime(TemporalItems::InfiniteLives()).Year(), 9999);
}

TEST_F(Links, TheUnlockListOfTheTunablesIsGrantedAtLaunch)
{
    // The list is JSON inside a JSON string, hence the escaped quotes. A quantity of 0 must still
    // unlock the item, and "true" as text works like the plain true in the test above.
    Server().Find<StandIns::ConfigurationService>()->Publish("tunables.json", R"({
        "BoolProperties": [{"name": "SSTUnlockServiceEnabled", "value": true}],
        "StringProperties": [{"name": "SSTUnlockServiceUnlockItemsJson",
            "value": "{\"item0\": \"Boosts.Starwhal\", \"quantity0\": 0, \"unlock0\": \"true\"}"}]})");
    ArriveHavingWon(0);
    EXPECT_TRUE(Profile().GetInventory().IsUnlocked(Boosts::Starwhal()));
}

TEST_F(Links, ASaleLeavesNoDialogBehindCanBeTriedAgainAndBuysNothingOffline)
{
    ArriveHavingWon(0);
    Controller().HandleSaleDeepLink(R"({"sku": "nothing"})");
    EXPECT_FALSE(DialogManager::Instance()->AreDialogsOpen());

    Controller().HandleSaleDeepLink(R"({"sku": "coins_100"})");
    // A second request while the first sale is open must not charge twice: one payment takes the
    // coins from 200 to 300.
    Controller().HandleSaleDeepLink(R"({"sku": "coins_100"})");
    TapNamed("PayButton");
    TapNamed("ContinueButton");
    EXPECT_TRUE(WaitUntil([] { return !DialogManager::Instance()->AreDialogsOpen(); }));
    EXPECT_EQ(Coins(), 300);

    Controller().HandleSaleDeepLink(R"({"sku": "coins_100"})");
    // After a refusal the retry leads back to the payment, and the sale is charged once, for 400
    // in all.
    TapNamed("DeclineButton");
    TapNamed("RetryButton");
    TapNamed("PayButton");
    TapNamed("ContinueButton");
    EXPECT_TRUE(WaitUntil([] { return !DialogManager::Instance()->AreDialogsOpen(); }));
    EXPECT_EQ(Coins(), 400);

    Phone().Network().SetOnline(false);
    Controller().HandleSaleDeepLink(R"({"sku": "coins_100"})");
    StepSeconds(2);
    // Offline, one dialog stays open and the coins do not change.
    EXPECT_EQ(DialogManager::Instance()->ActiveDialogs().size(), 1u);
    EXPECT_EQ(Coins(), 400);
}

TEST_F(Links, APartnerSurvivesARestartAndAMergeAndIsReported)
{
    {
        const Child firstRun([&] {
            options.link = "tzvvales-ext://promo?promo=BrightMug";
            ArriveHavingWon(0);
            // Has the save sent to the cloud at once. Otherwise the child could end before the
            // partner got there, and the second run would have nothing to merge.
            Persistence::VarnokStorage::Instance().DoNetworkSavesImmediately(true);
            WaitForAnswers();
            Child::Say("saved");
        });
        ASSERT_EQ(firstRun.ReadLine(), "saved");
    }
    // Only the cloud knows the first partner now, and only the device will know the second.
    Engine::Files::Delete(Engine::Files::DataPath("PartnerAffiliationDatalocal.txt"));
    options.link = "tzvvales-ext://promo?promo=cardwell";
    ArriveHavingWon(0);
    WaitForAnswers();
    // 17 is 10001 in binary, so two bits are set, one for each partner: the merge must join both
    // sides and not choose one.
    EXPECT_EQ(PartnerAffiliations::Instance()->GetPartnerAffiliationsAsBinary(), 17);
    EXPECT_EQ(Ads().ConstructParamDictionary().at("partnerBrightmugUser"), "True");
    // The session start is reported some time after the arrival, so the test waits for an event
    // that already carries the merged flags.
    EXPECT_TRUE(WaitUntil(
        [] {
            return !Collected("sessionstart", {{"PromotionFlag", 17}}).empty();
        },
        10))
        << Column(Collected("sessionstart"), "PromotionFlag");
}

TEST_F(Links, PromoCraftingAndAppLinksAreAnnounced)
{
    options.link = "https://apps.example/tessarine?request_ids=12";
    Launch();
    // The listeners need an App to register with, but must be there before the boot goes on,
    // because the launch link is announced on the way to the title.
    ASSERT_TRUE(StepUntil(App::HasInstance));
    const Heard<Events::FacebookAppLink> appLinks(App::EventManager());
    const Heard<Events::PromoDeepLink> promos(App::EventManager());
    const Heard<Events::CraftingDeeplink> crafting(App::EventManager());
    BootToTitle();
    EXPECT_EQ(appLinks.at(0).url, options.link);

    Open("tzvvales-ext://promo?from=mail&promo=spring", Origin::Outside);
    EXPECT_EQ(promos.at(0).promo, "spring");
    // "promo" is taken out and handed over by itself, so the arguments hold just the rest.
    EXPECT_EQ(promos.at(0).args, Engine::Json({{"from", "mail"}}));
    ExpectError("without 'promo' param");
    Open("tzvvales-ext://promo", Origin::Outside);

    Controller().HandleBrewlabDeepLink(R"({"recipe": "Hammer", "boost": "Scrambler"})");
    EXPECT_EQ(crafting.at(0).recipeDescription, Recipes::Hammer());
    // With both a recipe and a boost named, the recipe is announced and the boost is left null.
    EXPECT_EQ(crafting.at(0).boostDescription, nullptr);
}

} // namespace
} // namespace Tessarine
