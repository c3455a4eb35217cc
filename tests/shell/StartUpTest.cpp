/*
 * Boots the game and checks in what order start-up, the first scene and the services come alive.
 * Some tests use the real boot scene through BootToTitle; others swap in a small root written as
 * JSON, whose Probe and Witness components note the moment they are reached. Options and scene
 * text must be in place before Boot or Launch, which work from them. The later tests change the
 * phone's store, network or settings and look at what the app makes of it, and the last drives
 * BulkInitializer with no game at all.
 */
#include "app/App.h"
#include "app/BulkInitializer.h"
#include "app/IHeartbeatProvider.h"
#include "app/ITimeScaleManager.h"
#include "app/ObjectPoolManager.h"
#include "app/events/EventManager.h"
#include "app/events/PlatformEvents.h"
#include "app/platform/IPlugIns.h"
#include "engine/assets/Resources.h"
#include "engine/io/Settings.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/time/Clock.h"
#include "shell/TzvApp.h"
#include "shell/startup/PushRegistration.h"
#include "shell/startup/SceneTrampoline.h"
#include "shell/startup/UsageSharing.h"
#include "support/GameTest.h"

namespace Tessarine {
namespace {

using testing::ElementsAre;

/// An initialiser that reports back at once, or when the test says so.
struct Probe : Engine::Component, IInitialize {
    static void Describe(Engine::Fields<Probe>& fields) { fields.Add("waits", &Probe::waits); }

    // The frame is noted before the report, which may run the caller's next step at once. The
    // callback is kept even after a prompt report; with waits set, nothing is reported until a
    // test calls reportBack.
    void Initialize(std::function<void()> onInitialized) override
    {
        startFrame = Engine::Time::FrameCount();
        reportBack = std::move(onInitialized);
        if (!waits) {
            reportBack();
        }
    }

    bool waits = false;
    // Stays -1 until Initialize has run, so a probe that was passed over cannot look like one
    // started on frame 0.
    std::int64_t startFrame = -1;
    std::function<void()> reportBack;
};

/// Notes whether start-up had ended when its scene was made.
struct Witness : Engine::Component {
    // The flag has to be taken here, while the scene is being made; asked later, IsInitialized
    // would be true in either case.
    void OnCreate() override { foundStartUpEnded = App::Instance().IsInitialized(); }

    bool foundStartUpEnded = false;
};

struct StartUpTest : Testing::GameTest, Engine::Tracked {
    /// Boots from a root with these initialisers, out of First, Second, Slow and Stranger, into empty scenes.
    void UseInitializers(const std::string& list)
    {
        // The scene text names its components by type, so the types are registered before a scene
        // that uses them is built.
        Engine::TypeRegistry::Instance().Add<Probe, Witness>();
        Engine::Resources::AddText("Terms.scene.json", "{}");
        Engine::Resources::AddText("Title.scene.json", R"({"children": {"Witness": {"Witness": {}}}})");
        // The list goes in as raw JSON, so a caller passes a whole array, quotes and brackets
        // included. Stranger carries a Witness, which is no IInitialize.
        Engine::Resources::AddText("Trial.scene.json", R"({"children": {
            "Trampoline": {"SceneTrampoline": {"LegalScene": "Terms", "NextScene": "Title"}},
            "App": {
                "TzvApp": {"SceneTrampoline": "Trampoline", "bundleManager": "Bundles",
                           "metagameDescription": "MetagameDescription", "Initializers": )" +
                                                           list + R"(},
                "children": {
                    "Bundles": {"AssetBundleManager": {}, "RemoteAssetBundleAssetLoader": {}},
                    "First": {"Probe": {}}, "Second": {"Probe": {}}, "Slow": {"Probe": {"waits": true}},
                    "Stranger": {"Witness": {}}
                }}}})");
        options.firstScene = "Trial";
    }

    // Nothing is checked here: the root must have been built, and the named object must carry a
    // Probe.
    static Probe& ProbeOn(std::string_view name) { return *Engine::FindObject(name)->Find<Probe>(); }
};

TEST_F(StartUpTest, TheRealBootSceneReachesTheTitleWithEveryService)
{
    BootToTitle();
    EXPECT_TRUE(App::Instance().HasLocalPlayer());
    EXPECT_TRUE(ObjectPoolManager::Instance());
    EXPECT_THAT(Phone().Notifications().Channels(),
                ElementsAre("Lives", "DailyChallenges", "SurpriseChicken", "TreasureChest", "Crafting"));
}

TEST_F(StartUpTest, BootsWithoutANetwork)
{
    options.offline = true;
    BootToTitle();
    EXPECT_EQ(App::PlugIns().GetNetworkStatus(true), NetworkMonitorStatus::None);
}

TEST_F(StartUpTest, InitialisersStartAFrameApartAndOnlyTheSceneWaitsForThem)
{
    UseInitializers(R"(["First", "Slow", "Second"])");
    Launch();
    // Stops on the frame in which start-up ends, which the frame counts below depend on.
    ASSERT_TRUE(WaitUntil([] { return App::HasInstance() && App::Instance().IsInitialized(); }));
    EXPECT_EQ(ProbeOn("Slow").startFrame, ProbeOn("First").startFrame + 1);
    EXPECT_EQ(ProbeOn("Second").startFrame, ProbeOn("First").startFrame + 2);
    // If First starts on frame n, Slow starts on n + 1 and Second on n + 2, although Slow has not
    // reported. Start-up ends on n + 3, still without that report.
    EXPECT_EQ(Engine::Time::FrameCount(), ProbeOn("First").startFrame + 3);

    Step(10);
    EXPECT_EQ(SceneName(), "Trial");
    ProbeOn("Slow").reportBack();
    Step(2);
    EXPECT_EQ(SceneName(), "Terms");
}

TEST_F(StartUpTest, TheFirstSceneWakesAfterStartUpHasEnded)
{
    UseInitializers(R"(["First"])");
    // Sends the trampoline on to Title, where the object named Witness lives; otherwise the boot
    // would end at Terms.
    AcceptTerms();
    Boot();
    EXPECT_TRUE(Engine::FindObject("Witness")->Find<Witness>()->foundStartUpEnded);
}

TEST_F(StartUpTest, AnEntryThatIsNoInitialiserDoesNotHangTheBoot)
{
    Testing::ExpectError("Tried to initialize: Witness that doesn't implement IInitialize.");
    UseInitializers(R"(["First", "Stranger"])");
    Boot();
    EXPECT_EQ(SceneName(), "Terms");
}

TEST_F(StartUpTest, AnEmptyListDoesNotHangTheBoot)
{
    // With no initialiser there is no report to wait for, so the empty list must count as finished
    // by itself.
    UseInitializers("[]");
    Boot();
    EXPECT_EQ(SceneName(), "Terms");
}

TEST_F(StartUpTest, ASecondRootGivesWayAndTheTitleHandOffRunsOnce)
{
    BootToTitle();
    const auto root = TzvApp::Instance();
    Engine::World::Instance().LoadScene("Boot");
    Step(3);
    EXPECT_EQ(Engine::Stage().FindAllInChildren<TzvApp>(), std::vector{root});

    // The channels stand for the hand-off: a second arrival at the menu must leave the five that
    // the first one made.
    Engine::World::Instance().LoadScene("MainMenu");
    Step(3);
    EXPECT_EQ(Phone().Notifications().Channels().size(), 5u);
}

TEST_F(StartUpTest, StoredChoicesMustParseAsBooleans)
{
    Boot();
    // Each row holds the stored text, then the expected answers for the terms and for sharing.
    // Text that is no boolean falls back to a different default for each: "yes" leaves the terms
    // unaccepted but sharing allowed. Case does not matter, as "TRUE" shows.
    const std::tuple<const char*, bool, bool> cases[] = {
        {"", false, true}, {"TRUE", true, true}, {"false", false, false}, {"yes", false, true}, {"0", false, true}};
    for (const auto& [stored, accepted, sharing] : cases) {
        Phone().Store().Set("TOSAccepted", stored);
        Phone().Store().Set("UsageSharing", stored);
        EXPECT_EQ(SceneTrampoline::HasAcceptedTermsOfService(), accepted) << stored;
        EXPECT_EQ(IsUsageSharingAllowed(), sharing) << stored;
    }
}

TEST_F(StartUpTest, ThePhonesMessagesReachTheRoot)
{
    BootToTitle();
    std::vector<NetworkMonitorStatus> statuses;
    App::EventManager().RegisterListenerForEvent<Events::NetworkMonitorEvent>(
        this, [&](const auto& event) { statuses.push_back(event.currentStatus); });
    // This message accounts for the first status, Unknown, as text in this form is not read as
    // Wifi. Switching the network off and on gives None and Wifi.
    TzvApp::Instance()->Owner().Send("OnNetworkStatusChanged", std::string("networkreachabilitywifi"));
    Phone().Network().SetOnline(false);
    Phone().Network().SetOnline(true);
    App::PlugIns().GetAdvertiserID();
    Step();

    using enum NetworkMonitorStatus;
    EXPECT_THAT(statuses, ElementsAre(Unknown, None, Wifi));
    EXPECT_EQ(App::PlugIns().GetAdvertiserID(), Phone().Store().Get("phone.advertisingId"));
}

TEST_F(StartUpTest, TheHeartbeatStopsForAPauseButNotForAFailure)
{
    BootToTitle();
    int beats = 0;
    Testing::ExpectError("bad listener");
    // Added ahead of the counter, so that its exception comes first and would cost the counter its
    // beat if it were let through.
    App::Heartbeat().OnHeartbeatPerSecond.Add(this, [] { throw std::runtime_error("bad listener"); });
    App::Heartbeat().OnHeartbeatPerSecond.Add(this, [&] { ++beats; });
    StepSeconds(3.05);
    EXPECT_EQ(beats, 3);

    App::TimeScaleManager().PauseBegin(this);
    StepSeconds(3);
    EXPECT_EQ(beats, 3);
}

TEST_F(StartUpTest, PushGoesByAgeAndAndroidVersion)
{
    BootToTitle();
    // Going back 25 years from 29 February 2028 lands in 2003, which has no such day, so 28
    // February is taken. A negative age gives 0 instead of a date.
    Engine::Clock::SetUtcNow({2028, 2, 29});
    EXPECT_EQ(PushRegistration(25).ageFromEpochInSec, Engine::DateTime(2003, 2, 28).ToUnixSeconds());
    EXPECT_EQ(PushRegistration(-1).ageFromEpochInSec, 0);

    Engine::Settings::Set("phone.apiLevel", "26");
    EXPECT_EQ(PushRegistration::ChooseMode(), PushRegistration::Mode::RegisterFailure);
    Engine::Settings::Set("phone.apiLevel", "25");
    EXPECT_EQ(PushRegistration::ChooseMode(), PushRegistration::Mode::Enabled);
}

TEST(BulkInitializerTest, ReportsBackOnceAllHave)
{
    int reports = 0;
    Probe prompt;
    Probe slow;
    slow.waits = true;
    // The initializer is a temporary, gone after this statement, yet the callback held by slow
    // must still work. Being first and silent, slow must not keep prompt from starting either.
    BulkInitializer([&] { ++reports; }, {&slow, &prompt});
    EXPECT_EQ(reports, 0);
    slow.reportBack();
    EXPECT_EQ(reports, 1);

    BulkInitializer([&] { ++reports; }, {});
    EXPECT_EQ(reports, 2);
}

} // namespace
} // namespace Tessarine
