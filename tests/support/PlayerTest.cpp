#include "support/PlayerTest.h"

#include "app/App.h"
#include "content/levels/LevelDescription.h"
#include "content/meta/MetagameDescription.h"
#include "engine/io/Files.h"
#include "engine/io/Settings.h"
#include "engine/net/Http.h"
#include "features/charms/chests/SpawnedTreasureChestTrackedData.h"
#include "features/constellations/ConstellationsPlayerProfile.h"
#include "features/crafting/CraftingLaboratory.h"
#include "profile/Initializers.h"
#include "profile/cloud/VarnokStorage.h"
#include "profile/save/LocalStorage.h"
#include "shell/LocalPlayer.h"
#include "shell/flow/GameStateProvider.h"

#include <thread>

namespace Testing {

using namespace Tessarine;
namespace Files = Engine::Files;

PlayerTest::PlayerTest()
    : server(Files::Combine(ScratchDirectory(), "server")),
      content(Engine::Resources::Get<MetagameDescription>("MetagameDescription"))
{
    server.Start();
    Engine::Settings::Set("server", server.Url());
    content.Initialize();
}

PlayerTest::~PlayerTest()
{
    // This body runs before the members and the base class are destroyed, so the server and the
    // services still exist while the run is taken down.
    Kill();
}

void PlayerTest::Start(const std::string& device)
{
    Kill();
    // The folder follows the device name: the same name finds its earlier files again, and another
    // name has a folder of its own. It is set before persistence is created.
    Files::SetDataDirectory(Files::Combine(ScratchDirectory(), device));
    // NewHub is virtual and called here, not in the constructor, so a derived test's override
    // takes effect.
    services->gameState = NewHub();
    persistence = Engine::CreateObject("Persistence");
    persistence->Add<PersistenceInitializer>()->Initialize({});

    profile = Meta::ConstellationsPlayerProfile::Create(App::Heartbeat());
    const auto laboratory = std::make_shared<Crafting::CraftingLaboratory>(App::Heartbeat());
    metagame = std::make_shared<Meta::Metagame>(App::GameState(), *profile, laboratory, App::Platform(),
                                                App::EventManager(), content);
    services->localPlayer = std::make_shared<LocalPlayer>(metagame, profile);
    SpawnedTreasureChestTrackedData::Create();
    Settle();
}

std::shared_ptr<IGameStateProvider> PlayerTest::NewHub() const
{
    return std::make_shared<GameStateProvider>();
}

void PlayerTest::Kill()
{
    Engine::DestroyNow(persistence);
    // The local player was built from both the metagame and the profile, so it goes first, then
    // the metagame, then the profile it was made with.
    services->localPlayer.reset();
    metagame.reset();
    profile.reset();
    Step();
}

void PlayerTest::Settle()
{
    while (Engine::Http::RunningCount() > 0) {
        // The sleep gives requests real time to progress, and the step lets the game handle their
        // answers, which may start further requests.
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        Step();
    }
}

void PlayerTest::Sync()
{
    Persistence::VarnokStorage::Instance().DoNetworkSavesImmediately(true);
    Settle();
}

void PlayerTest::SaveLocally()
{
    Persistence::LocalStorage::Instance().DoLocalSaves(true);
}

std::string PlayerTest::ReadFile(std::string_view name)
{
    return Files::Read(Files::DataPath(name)).value_or("(missing)");
}

void PlayerTest::WriteFile(std::string_view name, std::string_view text)
{
    Files::Write(Files::DataPath(name), text);
}

void PlayerTest::Win(int index, int stars)
{
    // Index 3 with 2 stars is recorded as L3 with a score of 2000.
    Progress().OnWonLevel(fmt::format("L{}", index), index, 1000 * stars, stars, LevelType::Normal);
}

} // namespace Testing
