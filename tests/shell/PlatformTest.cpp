/*
 * Checks the platform layer: frame rate and detail by device class, timers, Unix time, the
 * resolution on weak graphics chips and the platform build that the settings select. Most tests
 * first set shared engine state, such as the device, the screen, the clock or the settings, and
 * then read back what the platform code made of it.
 */
#include "app/App.h"
#include "app/platform/MobilePlatform.h"
#include "app/platform/Timers.h"
#include "engine/io/Settings.h"
#include "engine/platform/Device.h"
#include "engine/platform/Screen.h"
#include "engine/time/Clock.h"
#include "shell/platform/OrreryPlatforms.h"
#include "shell/platform/StaticOrreryPlatform.h"
#include "shell/startup/WeakGraphics.h"
#include "support/ServicesTest.h"

namespace Tessarine::Platform {
namespace {

using Engine::DateTime;
using Engine::Screen;
using Engine::TimeSpan;
using OrreryPlatform::StaticOrreryPlatform;
using PlatformTest = Testing::ServicesTest;

TEST_F(PlatformTest, ALockedFrameRateRemembersWhatWasAskedFor)
{
    HardwareDevice& device = App::Platform().HardwareDevice();
    device.LockFrameRate(true);
    // While the lock holds, the request is remembered but not applied, so the screen stays at -1.
    // Unlocking applies it without a second call, and High becomes 60.
    device.SetFrameRate(HardwareDevice::FrameRates::High);
    EXPECT_EQ(Screen::Instance().TargetFrameRate(), -1);
    device.LockFrameRate(false);
    EXPECT_EQ(Screen::Instance().TargetFrameRate(), 60);
}

TEST_F(PlatformTest, OnlyLowEndDevicesLoseTheirDetail)
{
    // The kill list names a child of the same definition. Caps are set before each Build, and the
    // child is expected to be inactive in the one made under Low.
    const std::string definition = R"({"LODKill": {"LowCapsKillList": ["Glow"]}, "children": {"Glow": {}}})";
    App::Platform().HardwareDevice().SetPerfCaps(HardwareDevice::DeviceCaps::Medium);
    EXPECT_TRUE(Build(definition)->Child(0)->IsActiveSelf());
    EXPECT_EQ(Engine::Device::Instance().qualityLevel, 1);

    App::Platform().HardwareDevice().SetPerfCaps(HardwareDevice::DeviceCaps::Low);
    EXPECT_FALSE(Build(definition)->Child(0)->IsActiveSelf());
    EXPECT_EQ(MobileHardwareDevice().PerfCaps(), HardwareDevice::DeviceCaps::Low);
}

TEST_F(PlatformTest, TimersCountWholeSeconds)
{
    Kestro::Utilities::Timer timer;
    Kestro::Utilities::Timer endless;
    // The counter gets 91 seconds and the timer 90, yet both run out at the same moment: the
    // counter on reaching its span, the timer when the whole seconds have passed its limit.
    Kestro::Utilities::Counter counter(TimeSpan::FromSeconds(91));
    timer.Start(90);
    endless.Start(0);

    // At 90.9 seconds the timer still counts 90, which does not exceed 90. Another 0.1 seconds
    // make 91, and both are over.
    Engine::Clock::Advance(TimeSpan::FromMilliseconds(90'900));
    EXPECT_FALSE(timer.TimeoutExceeded() || counter.Expired());
    Engine::Clock::Advance(TimeSpan::FromMilliseconds(100));
    EXPECT_TRUE(timer.TimeoutExceeded() && counter.Expired());
    counter.Reset();
    // A timer started with 0 has no end, so it has not run out even after 91 seconds.
    EXPECT_FALSE(counter.Expired() || endless.TimeoutExceeded());
}

TEST(TimeOfDayClockTest, UnixTimeRoundsHalvesToEven)
{
    // A half goes to the even neighbour: 0.5 becomes 0 and 1.5 becomes 2. Rounding halves up would
    // give 1 for the first.
    EXPECT_EQ(TimeOfDayClock::ToUnixTime(DateTime::UnixEpoch().AddSeconds(0.5)), 0);
    EXPECT_EQ(TimeOfDayClock::ToUnixTime(DateTime::UnixEpoch().AddSeconds(1.5)), 2);
    EXPECT_EQ(TimeOfDayClock::FromUnixTime(86400), DateTime(1970, 1, 2));
}

TEST(WeakGraphicsTest, HalvesOnlyWideScreensOfListedChips)
{
    // Each row holds the chip, the processors, the width before and the width expected. Halving
    // starts at 600, so 599 stays. The Mali is halved with 2 processors but not with 4, while the
    // gc1000 is halved with 4, and 801 / 2 drops its remainder to give 400.
    const std::tuple<const char*, int, int, int> cases[] = {{"Mali-400 MP", 2, 600, 300},
                                                            {"Mali-400 MP", 2, 599, 599},
                                                            {"Mali-400 MP", 4, 600, 600},
                                                            {"gc1000 core", 4, 801, 400},
                                                            {"Adreno 330", 2, 720, 720}};
    for (const auto& [chip, processors, width, expected] : cases) {
        Engine::Device::Instance().graphicsName = chip;
        Engine::Device::Instance().processorCount = processors;
        // Halving changes the shared screen, so each row has to set its own size again.
        Screen::Instance().SetSize(width, 1280);
        HalveResolutionOnWeakGraphics();
        EXPECT_EQ(Screen::Instance().Width(), expected) << chip;
    }
}

TEST(OrreryPlatformTest, ASettingChoosesTheWebBuild)
{
    Engine::Settings::Set("platform", "WebGL");
    Engine::Settings::Set("web.environment", "Nightly");
    auto& platform = StaticOrreryPlatform::Get();
    EXPECT_EQ(platform.GetPlatformIdentifier(), "Facebook");
    EXPECT_EQ(platform.GetPrettyVersionString(), "1.0.0(1)");
    // The environment picks the entry: Nightly leads to the setting facebookAppId.Nightly.
    EXPECT_EQ(platform.GetFacebookAppId(), Engine::Settings::Get("facebookAppId.Nightly"));
    EXPECT_EQ(platform.GetLanguageCode() + platform.GetCountryCode(), "enUS");
}

TEST(OrreryPlatformTest, ASettingChoosesTheIosBuild)
{
    Engine::Settings::Set("platform", "iOS");
    EXPECT_EQ(StaticOrreryPlatform::Get().GetPlatformIdentifier(), "iOS");
    EXPECT_EQ(StaticOrreryPlatform::Get().GetSupersonicAppKey(), Engine::Settings::Get("supersonicAppKey.iOS"));
}

TEST(OrreryPlatformTest, AnEditorAnswersInPlaceOfTheAdapter)
{
    using namespace OrreryPlatform;
    const CrossPlatformEditorAdapter editor(true);
    AndroidOrreryPlatform android(editor, std::make_unique<Plugin::Android::AndroidPluginAdapter>(), nullptr);
    WebGLOrreryPlatform web(editor, std::make_unique<Plugin::WebGL::WebGLPluginAdapter>());
    // The joined text is empty only if both parts are. With the same editor the web platform names
    // a build type of its own.
    EXPECT_EQ(android.GetBuildType() + android.GetBuildNumber(), "");
    EXPECT_EQ(web.GetBuildType(), "Continuous");
    EXPECT_EQ(web.GetEnvironmentType(), AppEnvironment::EnvironmentType::Test);
}

} // namespace
} // namespace Tessarine::Platform
