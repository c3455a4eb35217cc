#pragma once

#include "engine/io/Files.h"
#include "engine/io/Settings.h"
#include "engine/scene/World.h"
#include "engine/time/Clock.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "standins/server/Server.h"
#include "standins/server/services/ConfigurationService.h"
#include "support/ContentTest.h"

namespace Testing {

/// The tunables with their server, and no application around them.
class TunablesTest : public ContentTest {
protected:
    using Manager = Tessarine::ServerSideTunablesManager;

    TunablesTest()
    {
        server.Start();
        Engine::Settings::Set("server", server.Url());
        Manager::Configure("live", "tzvvales", "android", "1.4");
    }

    static Manager& Tunables() { return Manager::Instance(); }

    void Publish(std::string_view contents, const std::string& file = "tunables.json")
    {
        server.Find<StandIns::ConfigurationService>()->Publish(file, contents);
    }

    /// Starts the tunables and lets the server answer.
    static void Launch()
    {
        Tunables().Initialize();
        StepSeconds(1.5);
    }

    // The clock moves while the game is paused, so the time counts as spent in the background. The
    // half second afterwards lets the refresh finish.
    static void ReturnToForegroundAfter(double minutes)
    {
        Engine::World::Instance().SetPaused(true);
        Engine::Clock::Advance(Engine::TimeSpan::FromMinutes(minutes));
        Engine::World::Instance().SetPaused(false);
        StepSeconds(0.5);
    }

    StandIns::Server server{Engine::Files::Combine(ScratchDirectory(), "server")};
};

} // namespace Testing
