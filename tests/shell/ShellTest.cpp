// The shell's screens, walked with the finger and the back key.

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "app/flow/ISceneNavigator.h"
#include "board/view/ViewBoard.h"
#include "board/view/serialization/SceneSerializer.h"
#include "content/levels/CampaignList.h"
#include "content/levels/LevelDescription.h"
#include "engine/core/Json.h"
#include "engine/crypto/Crypto.h"
#include "engine/io/Preferences.h"
#include "engine/io/Settings.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "features/constellations/ConstellationEvents.h"
#include "features/rewards/screens/hub/LiveHubEvents.h"
#include "map/MapController.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "shell/hud/Hud.h"
#include "shell/hud/OffscreenManager.h"
#include "shell/legal/AgeCompliance.h"
#include "shell/settings/VidraManager.h"
#include "shell/startup/SceneTrampoline.h"
#include "shell/startup/UsageSharing.h"
#include "standins/phone/Phone.h"
#include "standins/server/Server.h"
#include "support/MapTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"
#include "ui/BackButton.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/widgets/input/DetectOutsideClick.h"

namespace Tessarine {
namespace {

using Engine::FindObject;
using testing::ElementsAre;
using testing::EndsWith;
using Testing::PressBack;
using Testing::Screenshot;
using Testing::TapNamed;

// Tracked lets the tests pass the fixture itself as the listener when they add handlers to events.
class ShellTest : public Testing::GameTest, public Engine::Tracked {
protected:
    // Lets 0.6 seconds of game time pass before the picture, so removing a call also changes the
    // timing of the taps that follow it.
    static void Look(std::string_view name)
    {
        StepSeconds(0.6);
        Screenshot(name);
    }

    // Steps half a second before counting, so that dialogs just opened or closed have settled.
    // Each call therefore moves the game on.
    static size_t OpenDialogs()
    {
        StepSeconds(0.5);
        return DialogManager::Instance()->ActiveDialogs().size();
    }
};

TEST_F(ShellTest, AFirstStartAsksForTheAgeAndTheTerms)
{
    Boot();
    WaitForScene("LegalScreen");
    Look("terms");
    // This tap must not leave the screen, as the privacy link is tapped on it next.
    TapNamed("ContinueInactive");
    TapNamed("PrivacyLink");
    Step(8);
    // A second tap soon after the first must not open the page again: the list below holds a
    // single address.
    Testing::Tap(*FindObject("PrivacyLink"));
    EXPECT_THAT(Phone().OpenedUrls(), ElementsAre(EndsWith("/legal/privacy/US/en/")));

    TapNamed("AgeSlider");
    EXPECT_EQ(TextOf("AgeValue"), "50");
    TapNamed("ContinueButton");
    WaitForScene("MainMenu");
    EXPECT_TRUE(SceneTrampoline::HasAcceptedTermsOfService());
    EXPECT_TRUE(AgeCompliance::GetInstance().IsAgeCompliant());
    // The age of 50 turns into a year and a month without a leading zero; there is no day.
    EXPECT_EQ(AgeCompliance::GetInstance().GetUserDateOfBirth(), "1976-6");
    EXPECT_TRUE(StepUntil([] { return Hud::Instance()->FinishedLoadingTitleScreenSequence(); }));
    Look("title");
}

TEST_F(ShellTest, OfflineTheTitleSaysSoOnceARun)
{
    options.offline = true;
    BootToTitle();
    ASSERT_TRUE(StepUntil([] { return static_cast<bool>(FindObject("Okay")); }));
    Look("title-offline");
    PressBack();
    const auto isMenuShowing = [] { return static_cast<bool>(FindObject("PlayButton")); };
    ASSERT_TRUE(StepUntil(isMenuShowing));
    EXPECT_EQ(OpenDialogs(), 0u);

    // Goes to the map and back within the same run, since the title must not bring up the offline
    // message a second time.
    App::SceneNavigator().GoToMap();
    WaitForScene("IslandMapMain");
    App::SceneNavigator().GoToMainMenu();
    WaitForScene("MainMenu");
    ASSERT_TRUE(StepUntil(isMenuShowing));
    EXPECT_EQ(OpenDialogs(), 0u);
    EXPECT_FALSE(Meta::BackButtonMonitor::IsPaused());
}

TEST_F(ShellTest, AStoredAgeNeitherAcceptsTheTermsNorBlocksThem)
{
    Engine::Preferences::SetInt(AgeCompliance::savedUserCompliant, 1);
    // This form has a day and a padded month, unlike the date read back in the first test. It is
    // stored before the boot so that the game starts with it.
    Engine::Preferences::SetString(AgeCompliance::savedUserBirthDate, "1990-07-04");
    Boot();
    WaitForScene("LegalScreen");
    AgeCompliance::GetInstance().Initialize();
    // Gives the screen time to leave by mistake: a stored age must not stand in for accepting the
    // terms.
    StepSeconds(2);
    EXPECT_EQ(SceneName(), "LegalScreen");

    TapNamed("AgeSlider");
    TapNamed("ContinueButton");
    WaitForScene("MainMenu");
    // The age still follows from the stored birth date, although the slider was tapped, which
    // gives 50 on a first start.
    EXPECT_EQ(AgeCompliance::GetInstance().UserAge(), 36);
}

TEST_F(ShellTest, TheSettingsOpenAndCloseByButtonAndByTheBackKey)
{
    BootToTitle();
    TapNamed("SettingsButton");
    Look("settings");
    TapNamed("NotificationsButton");
    TapNamed("LivesSwitch");
    Look("notifications");
    // The settings dialog stays open behind the notifications and is merely made transparent. The
    // handle is kept to see the same panel come back once the upper dialog closes.
    const auto settingsPanel = FindObject("SettingsMapDialog(Clone)/Panel")->Find<Engine::CanvasGroup>();
    EXPECT_EQ(settingsPanel->Alpha(), 0);
    // The switch must touch the note about lives and leave the other one on.
    EXPECT_FALSE(Profile().GetLivesNote());
    EXPECT_TRUE(Profile().GetChickenNote());
    TapNamed("NotificationsDialog(Clone)/Panel/CloseButton");
    ASSERT_EQ(OpenDialogs(), 1u);
    EXPECT_EQ(settingsPanel->Alpha(), 1);

    TapNamed("LegalButton");
    Look("legal");
    TapNamed("UsageSharingButton");
    Look("usage");
    // Yes confirms that sharing stops. Settings and legal remain open, and the button now offers
    // the opposite.
    TapNamed("YesButton");
    ASSERT_EQ(OpenDialogs(), 2u);
    EXPECT_FALSE(IsUsageSharingAllowed());
    EXPECT_EQ(TextOf("UsageSharingButton/Text"), "Allow Usage Sharing");

    TapNamed("AboutButton");
    Look("about");
    // Settings, legal and about lie on top of each other, and each press closes just the topmost,
    // leaving 2, 1 and then 0.
    for (const size_t left : {2u, 1u, 0u}) {
        PressBack();
        EXPECT_EQ(OpenDialogs(), left);
    }
}

TEST_F(ShellTest, AMutedGameShowsTheCrossedOutSpeakerAlsoOnTheNextVisit)
{
    BootToTitle();
    TapNamed("SettingsButton");
    TapNamed("SoundVolume/Icon");
    PressBack();
    // The dialog is opened anew, so the icon has to come from the state of the sound and not from
    // the tap that changed it.
    TapNamed("SettingsButton");
    Look("settings-muted");
    EXPECT_EQ(FindObject("SoundVolume/Icon")->Find<Engine::Image>()->GetSprite()->Name(), "IconSoundOff");
}

TEST_F(ShellTest, WithoutANetworkNeitherTheTermsNorARestoreHoldThePlayer)
{
    options.offline = true;
    Boot();
    WaitForScene("LegalScreen");
    TapNamed("AgeSlider");
    TapNamed("ContinueButton");
    WaitForScene("MainMenu");
    ASSERT_EQ(OpenDialogs(), 1u) << "the splash says that it cannot download";
    PressBack();
    StepSeconds(1);

    // Opens the settings, asks for a restore and confirms its message. One press of the back key
    // then has to be enough to close the settings.
    for (const char* button : {"SettingsButton", "RestoreButton", "OkButton"}) {
        TapNamed(button);
    }
    PressBack();
    EXPECT_EQ(OpenDialogs(), 0u);
}

TEST_F(ShellTest, TheStoreOpensFromTheTitle)
{
    BootToTitle();
    TapNamed("StoreButton");
    Look("title-store");
    EXPECT_TRUE(FindObject("Store(Clone)"));
    PressBack();
    EXPECT_EQ(OpenDialogs(), 0u);
}

TEST_F(ShellTest, LinksFollowTheLanguageAndTheHelpTokenIsStandard)
{
    options.locale = "pt-PT";
    BootToTitle();
    for (const char* button : {"SettingsButton", "LegalButton", "AgreementButton", "HelpButton"}) {
        TapNamed(button);
    }
    // The terms for pt-PT lead to the BR page, while the help link carries just the language. The
    // token may hold letters, digits and percent signs, so the Base64 characters +, / and = have
    // to be escaped.
    EXPECT_THAT(
        Phone().OpenedUrls(),
        ElementsAre(EndsWith("/legal/terms/BR/pt/"),
                    testing::ContainsRegex("/pt/kestro/tessarine-lumens/5.platform=android-.*&tptk=[A-Za-z0-9%]+$")));

    Engine::Settings::Set("help.tokenSalt", "0102030405060708");
    // The salt is fixed first so that the result can be compared with a constant. The 9 bytes of
    // text fill two blocks of 8 after padding, and those 16 bytes make 24 Base64 characters.
    EXPECT_EQ(VidraManager::Encrypt("{\"a\":\"b\"}", "sixteen letters!"), "ctb8JY4kkekfpgjjEdq5aQ==");
}

using HelpTokenTest = Testing::MapTest;

TEST_F(HelpTokenTest, NamesTheLevelPlayedLastAndTheFurthestWonAlsoOnTheEventsIsland)
{
    OpenMapHavingWon(17);
    // Playing level 3 after the map has 17 levels won keeps the two answers apart: the last level
    // played is 3, the furthest won stays 17.
    Win(3, 1);
    WaitForMap();
    // Opens the help again on each call and reads the newest address, so later calls see the
    // current state. The token is undone in reverse: unescape, Base64, DES-CBC, then JSON.
    const auto token = [this] {
        VidraManager::OpenHelp();
        const std::string& url = Phone().OpenedUrls().back();
        // Takes everything after the 5 characters of the parameter name, which works because the
        // token ends the address.
        const std::string text = Engine::Text::UrlUnescape(url.substr(url.find("tptk=") + 5));
        const std::string key = *Engine::Crypto::FromHex("4b85277ca7e50c08");
        const std::string iv = *Engine::Crypto::FromHex("82b6a2b79c313ca7");
        return Engine::ParseJson(
            *Engine::Crypto::Decrypt(Engine::Crypto::Cipher::DesCbc, key, iv, *Engine::Crypto::FromBase64(text)));
    };
    EXPECT_EQ(token()["lastPlayedLevel"], Metagame().DescriptionFromIndex(3)->Name());
    const std::string furthest = Metagame().DescriptionFromIndex(17)->Name();
    EXPECT_EQ(token()["level"], furthest);

    auto& event = Engine::Resources::Get<CampaignList>("EventCampaignList");
    event.Initialize();
    // With the event's campaign active, the furthest level must still be the one won in the main
    // campaign.
    Map::MapController::Instance()->ChangeActiveCampaign(&event);
    WaitForMap();
    EXPECT_EQ(token()["level"], furthest);
}

TEST_F(ShellTest, GermanPlayersFindTheImpressum)
{
    options.locale = "de-DE";
    BootToTitle();
    for (const char* button : {"SettingsButton", "LegalButton", "ImpressumButton"}) {
        TapNamed(button);
    }
    Look("legal-german");
    EXPECT_THAT(Phone().OpenedUrls(), ElementsAre(EndsWith("/legal/impressum/DE/de/")));
}

TEST_F(ShellTest, OnlyTheFirstDialogAndTheLastAreAnnounced)
{
    BootToTitle();
    std::string heard;
    App::EventManager().RegisterListenerForEvent<Events::FirstDialogOpened>(this, [&](auto&) { heard += "open "; });
    App::EventManager().RegisterListenerForEvent<Events::LastDialogClosed>(this, [&](auto&) { heard += "closed "; });
    const auto dialogs = DialogManager::Instance();

    dialogs->ShowLocalizedErrorDialog("LevelLoadErrorTitle", "LevelLoadErrorText", "ButtonOK");
    Look("error");
    dialogs->CloseAllDialogs();
    // Follows the closing without a step between, so the change from one dialog to the next is not
    // announced. The same happens below, and three dialogs give one open and one closed.
    dialogs->ShowGenericDialog({.title = "News"});
    Step();
    dialogs->CloseDialogWith<GenericDialog>();
    dialogs->ShowGenericYesNoDialog({.mode = GenericYesNoDialog::DialogMode::WarningWithPreference,
                                     .title = "Careful",
                                     .description = "This cannot be undone.",
                                     .buttonText = "Go On",
                                     .checkboxText = "Do not ask again",
                                     .showCloseButton = true,
                                     .handler = [&](auto result) { heard += Engine::EnumName(result) + " "; }});
    Look("warning");
    // In this mode a single centred button replaces the usual pair. It is called NoButtonCentered,
    // yet tapping it reports YesButtonClicked.
    EXPECT_FALSE(FindObject("YesButton") || FindObject("NoButton") || FindObject("YesButtonCentered"));
    TapNamed("Checkbox");
    TapNamed("NoButtonCentered");
    // The back key counts as the close button here, so the handler hears from the dialog a third
    // time.
    PressBack();
    EXPECT_EQ(heard, "open CheckboxSetOn YesButtonClicked CloseButtonClicked closed ");
}

TEST_F(ShellTest, ANewDialogTakesNoPressMeantForWhatLayThereButItsPartsMayComeLater)
{
    BootToTitle();
    const auto dialogs = DialogManager::Instance();
    const auto dialog = dialogs->ShowLocalizedErrorDialog("LevelLoadErrorTitle", "LevelLoadErrorText", "ButtonOK");
    // At 0.2 seconds the dialog is too new to take a press, so the tap must leave it open.
    StepSeconds(0.2);
    Testing::Tap(*FindObject("OkButton"));
    EXPECT_TRUE(dialog);

    StepSeconds(0.4);
    // By now the dialog is 0.6 seconds old and takes presses. Adding a part must not start that
    // wait again, so a tap right afterwards still closes it.
    dialogs->ShowExistingDialog(Build(R"({"DialogPart": {}})"));
    Testing::Tap(*FindObject("OkButton"));
    StepSeconds(0.5);
    EXPECT_FALSE(dialog);
}

TEST_F(ShellTest, AnErrorMessageStaysAboveWhatOpensLaterAndKeepsTheBackKey)
{
    BootToTitle();
    StepSeconds(2);
    const auto dialogs = DialogManager::Instance();
    const auto error = dialogs->ShowLocalizedErrorDialog("LevelLoadErrorTitle", "LevelLoadErrorText", "ButtonOK");
    StepSeconds(1);
    const auto later = dialogs->ShowGenericDialog({.title = "Later"});
    StepSeconds(1);
    // The later dialog has to slip in below the error, which also keeps the first press of the
    // back key.
    EXPECT_EQ(dialogs->TopDialog(), error);
    PressBack();
    StepSeconds(1);
    // A handle turns false once its object is destroyed, so this reads as the error gone and the
    // later dialog still there.
    EXPECT_TRUE(later && !error);
    PressBack();
    StepSeconds(1);
    EXPECT_FALSE(later);
}

TEST_F(ShellTest, TheBackKeyGoesToTheTopmostDeclarationThatDoesNotPassItOn)
{
    BootToTitle();
    StepSeconds(2);
    // The doubled braces are for fmt, which turns each pair into a single one.
    const auto make = [](const char* disable) {
        return Build(fmt::format(R"({{ "Dialog": {{}}, "BackButton": {{ "methodName": "Close", "disable": "{}" }} }})",
                                 disable))
            ->Find<Meta::BackButton>();
    };
    // Built from the bottom up: the last one made is the first to be asked about the back key.
    const auto bottom = make("BlockInput");
    const auto blocking = make("BlockInput");
    const auto passing = make("PassThrough");
    Step();
    // Switched off, the top one passes the key on, but the one below it is set to BlockInput and
    // swallows the key, so bottom is not reached.
    passing->SetEnabled(false);
    blocking->SetEnabled(false);
    PressBack();
    bottom->MoveToTop();
    // Now bottom lies on top and is enabled, so the blocked UI is what holds the key back.
    Hud::Instance()->BlockUI(true);
    PressBack();
    EXPECT_TRUE(bottom && blocking && passing);

    Hud::Instance()->BlockUI(false);
    blocking->SetEnabled(true);
    // The first press closes bottom. The second goes through the disabled top one and closes
    // blocking, which is enabled again.
    PressBack();
    EXPECT_TRUE(!bottom && blocking);
    PressBack();
    EXPECT_TRUE(!blocking && passing);
}

TEST_F(ShellTest, ASceneChangeBlocksTheUiUntilTheNewSceneIsReady)
{
    BootToTitle();
    StepSeconds(2);
    // The title is loaded over the title, so the scene name would not tell old from new. This
    // handle turns false when the old canvas is gone.
    const auto oldCanvas = FindObject("Canvas");
    App::SceneNavigator().GoToMainMenu();
    // Checked without a step in between: the block has to be up as soon as the call returns.
    EXPECT_TRUE(Meta::BackButtonMonitor::IsPaused() && FindObject("EndOfLevelInputBlocker"));
    ASSERT_TRUE(StepUntil([] { return !FindObject("EndOfLevelInputBlocker"); }));
    EXPECT_FALSE(oldCanvas);
    EXPECT_TRUE(StepUntil([] { return !FindObject("LoadingScreen(Clone)"); }));
}

TEST_F(ShellTest, TheBackKeyIsDeafOnTheWayFromALevelToTheMap)
{
    BootToTitle();
    StepSeconds(2);
    App::SceneNavigator().GoToLevel(Metagame().DescriptionFromIndex(2), true);
    WaitForScene("GameScene");
    StepSeconds(2);
    int minimised = 0;
    Phone().OnMinimize.Add(this, [&] { ++minimised; });
    App::SceneNavigator().GoToMap();
    // The condition itself presses the key at each check, so presses fall throughout the change.
    // None of them may reach the phone as a wish to minimise the game.
    EXPECT_TRUE(WaitUntil([] {
        PressBack();
        return SceneName() == "IslandMapMain";
    }));
    EXPECT_EQ(minimised, 0);
}

TEST_F(ShellTest, AFadeThatIsEndingDoesNotUncoverTheNextChange)
{
    BootToTitle();
    StepSeconds(2);
    App::SceneNavigator().GoToCinematic(Cinematic::IntroPage1);
    WaitForScene("Intro_page_1");
    const auto sheet = FindObject("SimpleFade(Clone)")->Find<Engine::Image>();
    // Waits until the first fade is more than half cleared, so that the next change begins while
    // it is still ending.
    ASSERT_TRUE(StepUntil([&] { return sheet->GetColor().a < 0.5f; }));

    App::SceneNavigator().GoToCinematic(Cinematic::IntroPage2);
    WaitForScene("Intro_page_2");
    // The end of the first fade must not take away the cover or the input block that belong to the
    // second change.
    EXPECT_TRUE(FindObject("SimpleFade(Clone)") && FindObject("EndOfLevelInputBlocker"));
}

/// By the concept id that the level names.
class MissingLevelFileTest : public ShellTest, public testing::WithParamInterface<const char*> {};
// One id that names no level file and one that is empty. They lead to different error messages but
// to the same way out.
INSTANTIATE_TEST_SUITE_P(, MissingLevelFileTest, testing::Values("Nowhere", ""));

TEST_P(MissingLevelFileTest, CostsNoLifeAndLeadsToTheMap)
{
    BootToTitle();
    StepSeconds(2);
    Meta::IMetagame& metagame = Metagame();
    const int lives = metagame.CurrentLives();
    LevelDescription* level = metagame.DescriptionFromIndex(2);
    // Changes the game's own description, so it has to happen before the level is asked for.
    level->LevelJsonConceptId = GetParam();
    std::string heard;
    // Notes a question mark if some other level is entered, which would fail the comparison below.
    App::GameState().OnGameplayEnter.Add(this, [&](auto* entered) { heard += entered == level ? "enter " : "? "; });
    App::GameState().OnGameplayExit.Add(this, [&] { heard += "exit"; });
    // Announced before the load, because the error is raised on the way. Its text depends on which
    // of the two ids is under test.
    Testing::ExpectError(level->LevelJsonConceptId.empty() ? "concept ID is missing" : "Nowhere");

    App::SceneNavigator().GoToLevel(level, true);
    WaitForScene("IslandMapMain");
    // Waits for the message and for the end of the fade, so that the checks see the finished
    // retreat.
    ASSERT_TRUE(WaitUntil([] { return FindObject("GenericErrorDialog(Clone)") && !FindObject("SimpleFade(Clone)"); }));
    EXPECT_EQ(heard, "enter exit");
    EXPECT_EQ(metagame.CurrentLives(), lives);
}

TEST_F(ShellTest, ALevelThatWasCalledOffLeavesNoBoardForTheNext)
{
    using Serialization::SceneSerializer;
    BootToTitle();
    StepSeconds(2);
    const Meta::IMetagame& metagame = Metagame();
    App::SceneNavigator().GoToLevel(metagame.DescriptionFromIndex(21), false);
    // Stops at the point where the file of level 21 is loaded and waiting for its board, and
    // leaves for the map from there.
    ASSERT_TRUE(WaitUntil(SceneSerializer::HasNextLevelJSONLoaded));
    App::SceneNavigator().GoToMap();
    WaitForScene("IslandMapMain");

    App::SceneNavigator().GoToLevel(metagame.DescriptionFromIndex(2), false);
    // Asked right after the call, so a true here could only come from level 21. A file left
    // waiting could become the board of level 2.
    EXPECT_FALSE(SceneSerializer::HasNextLevelJSONLoaded());
    EXPECT_TRUE(WaitUntil([] { return static_cast<bool>(View::ViewBoard::Instance()); }));
}

TEST_F(ShellTest, ALevelFileThatComesTooLateIsPassedOver)
{
    PublishNewerBundle("dailyLevels.bundle");
    // The download takes longer than the next level.
    Server().Delay("dailyLevels.bundle", 4);
    BootToTitle();
    StepSeconds(2);

    const Meta::IMetagame& metagame = Metagame();
    // This level needs the delayed bundle. One second later level 2 takes its place while the
    // download is still under way.
    App::SceneNavigator().GoToLevel(metagame.LevelsinDailyChallengeCampaign().at(0), false);
    StepSeconds(1);
    App::SceneNavigator().GoToLevel(metagame.DescriptionFromIndex(2), false);
    ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(View::ViewBoard::Instance()); }, 6));
    // Keeps watching well past the delay: the late file must not be taken as the next level.
    EXPECT_FALSE(WaitUntil(Serialization::SceneSerializer::HasNextLevelJSONLoaded, 12));
    // Proves that the bundle was asked for at all; otherwise the wait above would pass without
    // testing anything.
    EXPECT_FALSE(Server().Requests("dailyLevels.bundle").empty());
}

TEST_F(ShellTest, PanelsOverTheMapSwitchOffWhatTheyHide)
{
    BootToTitle();
    const auto join = [](const char* group) {
        return Build(fmt::format(R"({{ "RegisterWithOffscreenManager": {{ "VisibleDuring": "{}" }} }})", group));
    };
    const auto map = join("SagaMapOnly");
    const auto shared = join("SagaAndConstellations");
    const auto hub = join("LiveHubOnly");
    // Leaves behind a member that is already destroyed, which the events below have to cope with.
    DestroyNow(join("SagaMapOnly"));
    const auto active = [&] { return std::vector{map->IsActiveSelf(), shared->IsActiveSelf(), hub->IsActiveSelf()}; };

    // Shows the constellations: the panel shared with the map stays, while the one for the map
    // alone goes off.
    App::EventManager().SendEvent(Events::ConstellationsTabSlidingComplete{.isShowing = true});
    EXPECT_THAT(active(), ElementsAre(false, true, false));
    // Sent while the constellations still count as showing, and the hub has to win over them.
    App::EventManager().SendEvent<Events::LiveHubOpened>();
    EXPECT_THAT(active(), ElementsAre(false, false, true));
}

TEST_F(ShellTest, APressCountsAsInsideOrOutsideByWhereItBegan)
{
    BootToTitle();
    const auto canvas =
        Build(R"({ "Canvas": {}, "children": { "Box": { "size": [200, 200], "DetectOutsideClick": {} } } })");
    const auto detector = canvas->FindInChildren<DetectOutsideClick>();
    std::string heard;
    detector->OnClickInside.Add(this, [&] { heard += "in "; });
    detector->OnClickOutside.Add(this, [&] { heard += "out "; });
    detector->OnClickDone.Add(this, [&] { heard += "in-done "; });
    detector->OnClickDoneOutside.Add(this, [&] { heard += "out-done "; });

    // Begins 300 away from a box 200 high, hence outside, and is then dragged onto it. The release
    // still counts as outside.
    Testing::Press(Engine::Vec2(detector->Owner().Position()) + Engine::Vec2(0, 300));
    Testing::DragBy({0, -300});
    Testing::Release();
    Testing::Tap(detector->Owner());
    EXPECT_EQ(heard, "out out-done in in-done ");
}

} // namespace
} // namespace Tessarine
