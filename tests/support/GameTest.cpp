#include "support/GameTest.h"

#include "app/App.h"
#include "content/bundles/ConceptFile.h"
#include "engine/core/Json.h"
#include "engine/io/Files.h"
#include "engine/io/Settings.h"
#include "engine/net/Http.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "shell/flow/SceneNavigator.h"
#include "shell/startup/SceneTrampoline.h"
#include "support/Ads.h"

#include <thread>

namespace Testing {

using Tessarine::App;

GameTest::GameTest()
{
    options.headless = true;
    options.locale = "en-US";
    // A test that wants the live event asks for it.
    Engine::Settings::Set("server.promotions", "");
}

void GameTest::Launch()
{
    // A later call changes nothing, so helpers may launch freely, but options altered after the
    // first launch no longer have an effect.
    if (session) {
        return;
    }
    session.emplace(options);
    // A game can be launched without a server of its own, and then there are no ads to switch off.
    if (StandIns::Server* server = session->Server()) {
        server->Find<StandIns::AdService>()->hasAds = false;
    }
}

void GameTest::AcceptTerms()
{
    // Phone() launches first, because the phone's store belongs to the session. The flag has to be
    // written before the boot, which would otherwise meet a player who has not accepted.
    Phone().Store().Set(Tessarine::SceneTrampoline::TERMS_ACCEPTED_KEY, "True");
}

void GameTest::Boot()
{
    Launch();
    const auto hasBooted = [this] {
        // The instance is tested before it is used, since it may not exist in the first frames.
        // Being initialized is not enough: the boot scene must also have been left.
        return App::HasInstance() && App::Instance().IsInitialized() && SceneName() != options.firstScene;
    };
    if (!WaitUntil(hasBooted)) {
        throw std::runtime_error("The game did not finish starting");
    }
}

void GameTest::BootToTitle()
{
    AcceptTerms();
    Boot();
    WaitForScene(Tessarine::SceneNavigator::MainMenuSceneName);
}

void GameTest::WaitForScene(std::string_view name)
{
    if (!WaitUntil([name] { return SceneName() == name; })) {
        throw std::runtime_error(fmt::format("The game stayed in {} and did not reach {}", SceneName(), name));
    }
    // The name changes before the new scene has run, so one more frame gives it its first.
    Step();
}

bool GameTest::WaitUntil(const std::function<bool()>& condition, double maxSeconds)
{
    // Frames take next to no real time, so without the pause a time-out would pass before any answer could come.
    const auto holdsElsePause = [&] {
        if (condition()) {
            return true;
        }
        // With no request under way there is nothing to wait for in real time, so other conditions
        // are stepped at full speed.
        if (Engine::Http::RunningCount() > 0) {
            std::this_thread::sleep_for(std::chrono::milliseconds(8));
        }
        return false;
    };
    return StepUntil(holdsElsePause, maxSeconds);
}

void GameTest::WaitForAnswers()
{
    // The result is dropped, so after the default 60 seconds the test goes on without an error.
    WaitUntil([] { return Engine::Http::RunningCount() == 0; });
}

const std::string& GameTest::SceneName()
{
    return Engine::World::Instance().SceneName();
}

std::string GameTest::TextOf(std::string_view path)
{
    return Engine::FindObject(path)->Find<Engine::Label>()->Text();
}

StandIns::Phone& GameTest::Phone()
{
    Launch();
    return session->Phone();
}

StandIns::SdkHost& GameTest::NativeSdk()
{
    Launch();
    return session->NativeSdk();
}

StandIns::Server& GameTest::Server()
{
    Launch();
    if (!session->Server()) {
        throw std::logic_error("This game was launched without a server of its own");
    }
    return *session->Server();
}

void GameTest::PublishNewerBundle(std::string_view name)
{
    using Tessarine::Bundles::ConceptFile;
    // Starts from the packaged file, so just the named bundle differs. A name that is not in it
    // leaves the versions as they were, and nothing newer is offered.
    const std::string packaged = ConceptFile::StreamingAssetsFullPath() + ConceptFile::FileName;
    Engine::Json concepts = Engine::ParseJson(Engine::Files::Read(packaged).value());
    for (Engine::Json& bundle : concepts["Bundles"]) {
        if (bundle["Name"] == name) {
            bundle["Version"] = 1;
        }
    }
    Server().Garble(ConceptFile::FileName, Engine::ToText(concepts));
}

} // namespace Testing
