/*
 * Checks the simulated phone behind the game's platform calls: plug-in answers, the native bridge,
 * the stored registry, web addresses, deep links, dialogs and locales. The game side asks through
 * PlugIns or the platform object, and the tests look at the phone's records to see what arrived.
 * Replies come back as messages to a named scene object and method, which the Inbox component
 * collects. Links and dialogs take effect in a later step, not inside the call.
 */
#include "app/App.h"
#include "engine/io/Files.h"
#include "engine/io/Settings.h"
#include "shell/platform/PlugIns.h"
#include "shell/platform/StaticOrreryPlatform.h"
#include "support/ServicesTest.h"

namespace Tessarine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// Collects the phone's messages.
struct Inbox : Engine::Component {
    // Publishes Receive under its name; the phone knows its receivers only by the names of object
    // and method.
    static void Describe(Engine::Fields<Inbox>& fields) { fields.Method("Receive", &Inbox::Receive); }

    void Receive(const std::string& text) { messages.push_back(text); }

    std::vector<std::string> messages;
};

struct PhoneTest : Testing::ServicesTest {
    PlugIns& plugIns = PlugIns::Instance();
    // The object's name is the address that the tests pass to the plug-in, so the two must stay
    // equal.
    Engine::Handle<Inbox> inbox = Engine::CreateObject("Inbox")->Add<Inbox>();
};

TEST_F(PhoneTest, AnswersTheQuestionsOfThePlugIn)
{
    EXPECT_EQ(plugIns.GetCurrLocaleCode(true), "en-US");
    EXPECT_EQ(plugIns.GetCurrencyCode(), "USD");
    // The last argument decides whether the currency sign is shown; both answers have grouped
    // thousands and two decimals.
    EXPECT_EQ(plugIns.FormatNumberWithLocaleAwareness(1234.5, 3, true, true), "$1,234.50");
    EXPECT_EQ(plugIns.FormatNumberWithLocaleAwareness(1234.5, 3, true, false), "1,234.50");
    EXPECT_EQ(plugIns.GetVendorID(), plugIns.GetVendorID());
    for (const std::string& answer :
         {plugIns.GetCurrencySymbol(), plugIns.GetVersionString(), plugIns.GetVersionStringPretty(),
          plugIns.GetInternalVersionString(), plugIns.GetBundleId(), plugIns.GetUserAgentString(),
          plugIns.GetVendorID(), plugIns.GetDeviceName(), plugIns.GetBuildType(), plugIns.GetBuildNumber(),
          plugIns.GetFacebookAppId(), plugIns.GetLocalizedStringFromSystem("obb_scene_try_again_btn_text")}) {
        EXPECT_NE(answer, "");
    }
    EXPECT_GT(plugIns.GetSystemVolume(), 0);
    EXPECT_GE(plugIns.GetBatteryLevel(), 0);
    EXPECT_FALSE(plugIns.IsAndroidNotchPresent());
    EXPECT_EQ(plugIns.GetTopNotchDisplayHeight() + plugIns.GetBottomNotchDisplayHeight(), 0);
    EXPECT_FALSE(plugIns.IsNewVersionAvailable());
}

TEST_F(PhoneTest, TheBridgeRejectsCallsThatDoNotFit)
{
    const Engine::NativeObject monitor =
        Engine::NativeBridge::Class("com.kestro.TessarineVales.NetworkMonitorReceiver");
    // The calls fail in turn for an unknown method, an argument too many, a result of the wrong
    // type and arguments of the wrong kind. An unknown class already fails at its lookup.
    EXPECT_THROW(monitor.Call("noSuchMethod"), Engine::NativeError);
    EXPECT_THROW(monitor.Call("isNetworkReachable", 1), Engine::NativeError);
    EXPECT_THROW(monitor.Call<int>("isNetworkReachable"), Engine::NativeError);
    EXPECT_THROW(monitor.Call("getNetworkStatus", "no activity", true), Engine::NativeError);
    EXPECT_THROW(Engine::NativeBridge::Class("no.such.Class"), Engine::NativeError);
}

TEST_F(PhoneTest, TheStoreSurvivesARestartAndSetsADamagedFileAside)
{
    const std::string path = Engine::Files::DataPath("phone/registry.json");
    plugIns.SaveValueToRegistry("name", "Zo\u00eb", true);
    EXPECT_EQ(plugIns.GetValueFromRegistry("other", "none", false), "none");
    // A new Registry on the same path plays the restart, so the value must already be on disk when
    // SaveValueToRegistry returns.
    EXPECT_EQ(StandIns::Registry(path).Get("name"), "Zo\u00eb");

    // The JSON breaks off inside a string. The store then starts empty and keeps the unreadable
    // file under the added ending.
    Engine::Files::Write(path, R"({"name": "Zo)");
    EXPECT_EQ(StandIns::Registry(path).Get("name"), "");
    EXPECT_TRUE(Engine::Files::Exists(path + ".damaged"));
}

TEST_F(PhoneTest, OpensOnlyWebAddresses)
{
    auto& platform = OrreryPlatform::StaticOrreryPlatform::Get();
    for (const char* url : {"file:///etc/passwd", "--help", "market://details", "https://a\nb", ""}) {
        EXPECT_FALSE(platform.OpenURL(url, false)) << url;
    }
    EXPECT_FALSE(platform.CanOpenURL("https://example.org", true));
    EXPECT_TRUE(platform.OpenURL("HTTPS://example.org/terms", false));
    // The scheme is matched without regard to case and the address is passed on unchanged. The
    // refused addresses must not have reached the phone.
    EXPECT_THAT(phone.OpenedUrls(), ElementsAre("HTTPS://example.org/terms"));
}

TEST_F(PhoneTest, ALinkWaitsForItsReceiverAndNeedsARegisteredCommand)
{
    // This link comes before its command and receiver are registered, so it has to be kept. Of the
    // later two, one has an unregistered scheme and the other an unregistered command; both are
    // dropped.
    phone.Links().Open("second://grant/?item0=A%20B&free", StandIns::DeepLinks::Origin::Inside);
    plugIns.RegisterDeepLinkCommand("grant", {"first", "second"}, "Receive");
    plugIns.RegisterDeepLinkObject("Inbox");
    phone.Links().Open("third://grant", StandIns::DeepLinks::Origin::Inside);
    phone.Links().Open("first://sale", StandIns::DeepLinks::Origin::Inside);
    EXPECT_THAT(inbox->messages, IsEmpty());
    Step();
    // The slash after the command is ignored, %20 is decoded to a space, and a key without a value
    // gets an empty text.
    EXPECT_THAT(inbox->messages, ElementsAre(R"({"item0":"A B","free":""})"));
}

TEST_F(PhoneTest, DialogsRunLaterAndUpgradesShowOnlyWhenNeeded)
{
    // The running version is still supported, so no alert appears even after two steps. The other
    // dialog answers the inbox with "error".
    plugIns.ShowUpgradeDialog(false);
    plugIns.ShowFacebookMFS("Inbox", "Receive", "Title", "Message", {"1", "2"}, "", "");
    Step(2);
    EXPECT_THAT(phone.Alerts(), IsEmpty());
    EXPECT_THAT(inbox->messages, ElementsAre("error"));

    // A minimum this high makes the running version unsupported. The same call now leads to an
    // alert, but only in the next step.
    Engine::Settings::Set("phone.minimumVersionCode", "999999");
    EXPECT_FALSE(plugIns.IsCurrentVersionSupported());
    plugIns.ShowUpgradeDialog(false);
    EXPECT_THAT(phone.Alerts(), IsEmpty());
    Step();
    EXPECT_EQ(phone.Alerts().size(), 1u);
}

TEST(PhoneLocaleTest, ReadsTheUsualFormsOfALocale)
{
    // An encoding suffix is cut off and an underscore becomes a hyphen. A bare language gets a
    // region, fr becoming fr-FR, and names that give no language fall back to en-US.
    const std::pair<const char*, const char*> cases[] = {
        {"de-DE", "de-DE"}, {"pt_PT.UTF-8", "pt-PT"}, {"fr", "fr-FR"}, {"C", "en-US"}, {"?!", "en-US"}};
    for (const auto& [name, code] : cases) {
        EXPECT_EQ(StandIns::PhoneLocale(name).Code(), code);
    }
    // German groups thousands with dots, and a whole number shows no decimals.
    EXPECT_EQ(StandIns::PhoneLocale("de-DE").FormatNumber(1234567, 3), "1.234.567");
}

} // namespace
} // namespace Tessarine
