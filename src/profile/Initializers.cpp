/*
 * Brings up saving first, then the player objects that build on it. The persistence half registers
 * the local store, starts the manager and then adds the cloud store. The metagame half creates the
 * profile, laboratory and metagame and publishes them together as the local player. Both halves
 * run their callback, if there is one, before they return.
 */
#include "profile/Initializers.h"

#include "app/App.h"
#include "features/constellations/ConstellationsPlayerProfile.h"
#include "features/crafting/CraftingLaboratory.h"
#include "features/crafting/CraftingNotifications.h"
#include "profile/cloud/VarnokStorage.h"
#include "profile/meta/Metagame.h"
#include "profile/save/ID.h"
#include "profile/save/LocalStorage.h"
#include "shell/LocalPlayer.h"
#include "shell/TzvApp.h"

namespace Tessarine {

using namespace Persistence;

PersistenceInitializer::~PersistenceInitializer()
{
    // An initializer that never ran leaves the shared stores alone.
    if (isInitialized) {
        VarnokStorage::Instance().Shutdown();
        LocalStorage::Instance().Shutdown();
        GamePersistableManager::Shutdown();
    }
}

void PersistenceInitializer::Initialize(std::function<void()> onInitialized)
{
    isInitialized = true;
    InitializePersistence();
    if (onInitialized) {
        onInitialized();
    }
}

void PersistenceInitializer::InitializePersistence()
{
    // The order matters: the cloud store is set up with the manager's player ID, so the manager
    // has to be initialized before it.
    LocalStorage::Instance().Initialize(*this);
    GamePersistableManager::RegisterStorage(LocalStorage::Instance());
    GamePersistableManager::Initialize();
    InitializeVarnok();
}

void PersistenceInitializer::InitializeVarnok()
{
    VarnokStorage& cloud = VarnokStorage::Instance();
    cloud.Initialize(*this, GamePersistableManager::PlayerID());
    GamePersistableManager::RegisterStorage(cloud);
    cloud.DownloadAll();
}

void MetagameInitializer::Initialize(std::function<void()> onInitialized)
{
    const Engine::Handle<TzvApp> root = Owner().FindInParents<TzvApp>();
    const auto profile = Meta::ConstellationsPlayerProfile::Create(App::Heartbeat());
    const auto laboratory = std::make_shared<Crafting::CraftingLaboratory>(App::Heartbeat());
    root->craftingNotifications = std::make_shared<Crafting::CraftingNotifications>(*laboratory);
    const auto metagame = std::make_shared<Meta::Metagame>(App::GameState(), *profile, laboratory, App::Platform(),
                                                           App::EventManager(), root->MetagameContent());
    // Published before the callback runs, so that later steps find the local player in place.
    root->Services().localPlayer = std::make_shared<LocalPlayer>(metagame, profile);
    if (onInitialized) {
        onInitialized();
    }
}

} // namespace Tessarine
