/*
 * Steps time through the screens shown while something loads: the clouds over a scene change, the
 * download spinner, the splash with its error dialog, and the expansion file screen. The fixture
 * logs loaded scenes by name, so a test can check the whole route and not just where it ended.
 * Delays are pinned down by looking shortly before and shortly after the moment they run out. The
 * state of the server and the network is set before StartManager, so that the first requests
 * already meet it.
 */
#include "app/ITimeScaleManager.h"
#include "content/bundles/BundleTest.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Resources.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "features/charms/CharmList.h"
#include "shell/loading/AssetErrorDialog.h"
#include "shell/loading/DownloadObb.h"
#include "shell/loading/LoadingEvents.h"
#include "shell/loading/LoadingScreen.h"

using namespace Engine;
using namespace Tessarine;
using testing::ElementsAre;

namespace {

class LoadingTest : public Testing::BundleTest {
protected:
    LoadingTest()
    {
        Resources::AddText("Meadow.scene.json", "{}");
        Resources::AddText("Shore.scene.json", "{}");
        // Listening starts in the constructor, so the list also catches scenes that are merely
        // passed through, such as LevelMenuTransition.
        World::Instance().SceneLoaded.Add(this, [this](const std::string& name) { scenes.push_back(name); });
    }

    /// A splash whose pause frame comes after one second.
    static Handle<Animator> BuildSplash()
    {
        // The dot points the helper at the animator on its own object. Menu starts inactive, and
        // FindObject does not find it until the splash has switched it on.
        return Build(R"({
            "Animator": {"graph": {"states": {"Splash": {"length": 2, "events": [[1, "OnSplashAnimPauseFrame"]]}}}},
            "SplashContentDownloadHelper": {"downloadController": "Download", "animator": ".", "homeMenu": "Menu"},
            "children": {"Download": {"from": "SplashDownload"}, "Menu": {"active": false}}})")
            ->Find<Animator>();
    }

    /// Disabled, so that it does not leave at once.
    static Handle<DownloadObb> BuildExpansionScreen()
    {
        return Build(R"({"from": "ExpansionFileScreen", "DownloadObb": {"enabled": false, "nextScene": "Meadow"}})")
            ->Find<DownloadObb>();
    }

    static std::string TextOf(std::string_view name) { return FindObject(name)->Find<Label>()->Text(); }

    std::vector<std::string> scenes;
};

} // namespace

TEST_F(LoadingTest, CloudsCoverASceneChangeEvenWhilePaused)
{
    const auto screen = Instantiate(LoadTemplate<LoadingScreen>("LoadingScreen"));
    // Switched off first, so that ChangeScene has to wake the screen through Instance. The second
    // round of the loop does the same with a screen that has already been used.
    screen->Owner().SetActive(false);
    for (const char* target : {"Meadow", "Shore"}) {
        services->TimeScaleManager().PauseBegin(this);
        LoadingScreen::Instance()->ChangeScene(target, false);
        EXPECT_TRUE(StepUntil([&] { return !screen->Owner().IsActiveSelf(); }, 3));
    }
    EXPECT_THAT(scenes, ElementsAre("LevelMenuTransition", "Meadow", "LevelMenuTransition", "Shore"));
}

TEST_F(LoadingTest, AChangeUnderWayCanBeRedirectedButNotCutShort)
{
    const auto screen = Instantiate(LoadTemplate<LoadingScreen>("LoadingScreen"));
    screen->ChangeScene("Meadow", true);
    // After 0.3 s the first change is still running, so the second call merely swaps its target:
    // the transition scene loads once and Meadow not at all. DoOutro must not open the clouds
    // before Shore is in.
    StepSeconds(0.3);
    screen->ChangeScene("Shore", false);
    screen->DoOutro();
    EXPECT_TRUE(StepUntil([&] { return !screen->Owner().IsActiveSelf(); }, 3));
    EXPECT_THAT(scenes, ElementsAre("LevelMenuTransition", "Shore"));
}

TEST_F(LoadingTest, CloudsThatHaveBegunToOpenStayOpen)
{
    const auto screen = Instantiate(LoadTemplate<LoadingScreen>("LoadingScreen"));
    screen->ChangeScene("Meadow", false);
    EXPECT_TRUE(StepUntil([&] { return screen->Owner().Find<Animator>()->IsInState("CloudOutro"); }, 3));
    // The next call comes half a second into the opening. That the screen is gone 0.3 s later
    // shows the outro went on instead of starting over.
    StepSeconds(0.5);
    screen->DoOutro();
    StepSeconds(0.3);
    EXPECT_FALSE(screen->Owner().IsActiveSelf());
}

TEST_F(LoadingTest, TheSpinnerShowsOnlyForALongWaitAndUntilTheLastEnd)
{
    Instantiate(LoadTemplate("Hud"));
    const auto spinner = Instantiate(LoadTemplate("InterstitialLoadingSpinner"))->FindChild("Spinner");
    IEventManager& events = services->EventManager();
    Step();

    events.SendEvent<Events::ShowDownloadInterstitialBegin>();
    // The delay lies between this 0.4 s and the 0.6 s further down. An end that comes before it
    // has run out calls the spinner off for good.
    StepSeconds(0.4);
    EXPECT_FALSE(spinner->IsActiveSelf());
    events.SendEvent<Events::ShowDownloadInterstitialEnd>();
    StepSeconds(1);
    EXPECT_FALSE(spinner->IsActiveSelf());

    events.SendEvent<Events::ShowDownloadInterstitialBegin>();
    events.SendEvent<Events::ShowDownloadInterstitialBegin>();
    // Two begins and one end leave one wait open, so the spinner still appears. The last end hides
    // it at once, without a step in between.
    events.SendEvent<Events::ShowDownloadInterstitialEnd>();
    StepSeconds(0.6);
    EXPECT_TRUE(spinner->IsActiveSelf());
    events.SendEvent<Events::ShowDownloadInterstitialEnd>();
    EXPECT_FALSE(spinner->IsActiveSelf());

    events.SendEvent(Events::ShowDownloadInterstitialBegin{.ShowImmediate = true});
    EXPECT_TRUE(spinner->IsActiveSelf());
}

TEST_F(LoadingTest, TheSplashNeverStopsForAPromptServer)
{
    Package({});
    StartManager();
    const auto splash = BuildSplash();
    // The two looks, at 0.9 s and 1.1 s, lie on either side of the pause frame at 1 s.
    StepSeconds(0.9);
    EXPECT_FALSE(FindObject("Menu"));
    StepSeconds(0.2);
    EXPECT_TRUE(FindObject("Menu"));
    EXPECT_EQ(splash->Speed(), 1);
}

TEST_F(LoadingTest, TheSplashWaitsTenSecondsAtMostForADeadServer)
{
    Package({{"charms"}});
    for (CharmDescription* charm : CharmList::Instance()->Items()) {
        charm->largeConceptID = "charmsPrefab";
    }
    server.Stop();
    StartManager();
    const auto splash = BuildSplash();
    // The splash stands still from its pause frame at 1 s. It moves on by 10.3 s, so the ten
    // seconds cannot be counted from the pause, which would make it 11 s.
    StepSeconds(9.8);
    EXPECT_EQ(splash->Speed(), 0);
    EXPECT_TRUE(FindObject("Bar"));
    StepSeconds(0.5);
    EXPECT_EQ(splash->Speed(), 1);
    EXPECT_TRUE(FindObject("Menu"));
    EXPECT_FALSE(FindObject("Bar"));
}

TEST_F(LoadingTest, OfflineTheSplashGoesOnOnceTheErrorIsDismissed)
{
    Package({});
    SetOnline(false);
    StartManager();
    BuildSplash();
    StepSeconds(0.5);
    Instantiate(LoadTemplate("Hud"));
    // By 5.5 s the pause frame is long past. The ten-second limit has not been reached, so it must
    // be the click that brings the menu.
    StepSeconds(5);
    EXPECT_FALSE(FindObject("Menu"));

    FindObject("Okay")->Find<Button>()->Click();
    StepSeconds(0.5);
    EXPECT_TRUE(FindObject("Menu"));
}

TEST_F(LoadingTest, TheErrorDialogHasTwoWordingsAndPopsAway)
{
    const auto dialog = Instantiate(LoadTemplate<AssetErrorDialog>("AssetErrorDialog"));
    dialog->SetAsPreloadDialog(true);
    EXPECT_EQ(TextOf("Title"), "No Connection");
    dialog->SetAsPreloadDialog(false);
    EXPECT_EQ(TextOf("Title"), "Download Failed");

    StepSeconds(1);
    FindObject("Okay")->Find<Button>()->Click();
    StepSeconds(0.1);
    EXPECT_TRUE(dialog->Owner().Find<Animator>()->IsInState("Outro"));
    // The handle turning false means that the dialog has been destroyed, not just hidden.
    StepSeconds(0.2);
    EXPECT_FALSE(dialog);
}

TEST_F(LoadingTest, TheExpansionSceneIsLeftAtOnce)
{
    BuildExpansionScreen()->SetEnabled(true);
    Step();
    EXPECT_THAT(scenes, ElementsAre("Meadow"));
}

TEST_F(LoadingTest, TheExpansionFileIsFetchedAndTheSoundsAreCopiedOut)
{
    const std::string folder = "/Audio/GeneratedSoundBanks/Android/";
    Files::Write(Files::StreamingAssetsDirectory() + folder + "Init.bnk", "bank");
    Files::Write(Files::StreamingAssetsDirectory() + folder + "51583416.wem", "media");
    const auto screen = BuildExpansionScreen();
    screen->OnRetryClick();
    // A second click during the first attempt must not load the next scene twice.
    screen->OnRetryClick();
    StepSeconds(2);
    EXPECT_THAT(scenes, ElementsAre("Meadow"));
    EXPECT_EQ(Files::Read(Files::DataPath(folder + "Init.bnk")), "bank");
    EXPECT_EQ(Files::Read(Files::DataPath(folder + "51583416.wem")), "media");
}

TEST_F(LoadingTest, RetryOpensTheExpansionFileAgain)
{
    const std::string file = Files::DataPath("phone/storage/main.obb");
    // The file exists, so FindExternalStorage succeeds, but it is no archive and opening it fails.
    // For the retry, a valid archive with nothing in it is enough.
    Files::Write(file, "half a download");
    const auto screen = BuildExpansionScreen();
    EXPECT_TRUE(screen->FindExternalStorage());
    screen->StartDownload();
    Step(3);
    EXPECT_EQ(TextOf("Title"), "Download Failed");

    Files::Write(file, ZipArchive::Pack({}));
    FindObject("Retry")->Find<Button>()->Click();
    Step(3);
    EXPECT_THAT(scenes, ElementsAre("Meadow"));
}
