#pragma once

#include "shell/AppServices.h"
#include "standins/phone/Phone.h"
#include "standins/phone/SdkHost.h"
#include "standins/social/SocialSdk.h"
#include "support/engine/EngineTest.h"

namespace Testing {

/// The phone and the application's basic services without the boot scene: event bus, heartbeat (raise it by hand),
/// plug-ins, platform, time scale, game-flow hub, navigator and localiser. There is no local player, and no server.
class ServicesTest : public EngineTest {
protected:
    explicit ServicesTest(const std::string& locale = "en-US");
    ~ServicesTest() override;

    StandIns::Phone phone;
    StandIns::SocialSdk social{phone};
    StandIns::SdkHost nativeSdk{phone};
    /// What App hands out; a test may fill or replace any slot.
    std::shared_ptr<Tessarine::AppServices> services;
};

} // namespace Testing
