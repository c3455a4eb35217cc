#include "engine/io/Settings.h"
#include "profile/save/GamePersistableManager.h"
#include "profile/save/ID.h"
#include "shell/startup/UsageSharing.h"
#include "standins/sdk/runtime/Runtime.h"
#include "support/GameTest.h"
#include "ui/NetworkConnectionTester.h"

namespace Tessarine {
namespace {

namespace Corvel = StandIns::Corvel;
using SdkInGameTest = Testing::GameTest;

TEST_F(SdkInGameTest, PushWaitsForTheBackendIdAndStartsOnce)
{
    options.offline = true;
    Engine::Settings::Set("phone.apiLevel", "25");
    BootToTitle();
    Step(10);
    EXPECT_EQ(Corvel::Sdk()->push.starts, 0);

    // Push had no start while offline. Going online must cause exactly one, under the player's ID
    // as alias.
    Phone().Network().SetOnline(true);
    Step(10);
    const Corvel::PushState push = Corvel::Sdk()->push;
    EXPECT_EQ(push.starts, 1);
    EXPECT_EQ(push.disabledReason, "");
    EXPECT_EQ(push.alias, Persistence::GamePersistableManager::PlayerID().StringValue());
}

TEST_F(SdkInGameTest, TheTitlePassesConsentOnAndDisablesPushOnNewerPhones)
{
    // One level above the 25 of the test before, and push is disabled with a reason.
    Engine::Settings::Set("phone.apiLevel", "26");
    Phone().Store().Set(USAGE_SHARING_KEY, "False");
    BootToTitle();
    Step(10);
    EXPECT_FALSE(Corvel::Sdk()->HasConsent());
    EXPECT_EQ(Corvel::PushState(Corvel::Sdk()->push).disabledReason, "register_failure");

    EXPECT_TRUE(NetworkConnectionTester::IsConnectedToInternet(true, false));
    Corvel::Sdk()->SetStatus(Corvel::NetworkStatus::Dead);
    // With the status dead, the first argument decides: true heeds the status, false ignores it.
    EXPECT_FALSE(NetworkConnectionTester::IsConnectedToInternet(true, false));
    EXPECT_TRUE(NetworkConnectionTester::IsConnectedToInternet(false, false));
}

} // namespace
} // namespace Tessarine
