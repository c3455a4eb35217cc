#pragma once

#include "launcher/GameSession.h"
#include "standins/phone/Phone.h"
#include "standins/phone/SdkHost.h"
#include "standins/social/SocialSdk.h"
#include "support/engine/EngineTest.h"

namespace Testing {

/// The whole game in this process, started as the launcher starts it: headless, on the simulated clock, with the
/// test's own data folder and the stand-in server. Nothing runs until the test starts it.
///
///     TEST_F(LivesTest, StartFull)
///     {
///         BootToTitle();
///         EXPECT_EQ(Metagame()...
class GameTest : public EngineTest {
protected:
    GameTest();

    /// Starts the stand-ins and asks for the boot scene, without stepping a frame.
    void Launch();
    /// Makes this a player who has accepted the terms. Launches first, if need be, as do the next two.
    void AcceptTerms();
    /// Steps until start-up has ended and the boot scene has gone. Throws if that does not happen.
    void Boot();
    /// Boots with the terms accepted, and steps until the title scene has run.
    void BootToTitle();

    /// Steps until that scene is the active one and has run its first frame. Throws if that does not happen.
    static void WaitForScene(std::string_view name);
    /// As StepUntil, for what needs the server's answer: each frame leaves it a moment of real time.
    static bool WaitUntil(const std::function<bool()>& condition, double maxSeconds = 60);
    /// Steps until no request is under way.
    static void WaitForAnswers();
    static const std::string& SceneName();
    /// What the label on the object of that name or path says.
    static std::string TextOf(std::string_view path);

    StandIns::Phone& Phone();
    StandIns::SdkHost& NativeSdk();
    static StandIns::SocialSdk& SocialSdk()
    {
        return static_cast<StandIns::SocialSdk&>(Tessarine::IFacebookSdk::Get());
    }
    StandIns::Server& Server();
    /// The server then has another version than the packaged one, so that the game downloads the bundle.
    void PublishNewerBundle(std::string_view name);

    /// Change these before the launch.
    Tessarine::LaunchOptions options;

private:
    std::optional<Tessarine::GameSession> session;
};

} // namespace Testing
