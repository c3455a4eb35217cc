/*
 * Keeps one shared record for each PersistableType and tells its consumers when it is replaced.
 * GetPersistable makes the record at the first request, passes it through the storages and
 * remembers who asked. ChangePersistable puts another in its place and hands it to those
 * consumers. ChangeID passes a new player ID on to the storages, and does nothing until Initialize
 * has run. All of this lives in one static State, which Shutdown empties, storages included.
 */
#include "profile/save/GamePersistableManager.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "engine/core/Log.h"
#include "profile/save/ID.h"

#include <algorithm>
#include <vector>

namespace Tessarine::Persistence {

namespace {

struct State {
    GamePersistableManager::Registry persistables;
    Engine::OrderedMap<const PersistableType*, std::vector<Engine::Handle<IPersistableConsumer>>> persistableConsumers;
    std::vector<PersistableStorage*> storages;
    bool isInitialized = false;
};

State& TheState()
{
    // Made on the first call, so a storage may register even during static initialization.
    static State state;
    return state;
}

/// A copy, because a storage may unregister itself while it is being called.
std::vector<PersistableStorage*> Storages()
{
    return TheState().storages;
}

} // namespace

void GamePersistableManager::RegisterStorage(PersistableStorage& storage)
{
    TheState().storages.push_back(&storage);
    // The lowest priority value comes first, and equal ones keep the order of registration: 10, 5,
    // 10 becomes 5, 10, 10.
    std::ranges::stable_sort(TheState().storages, {}, &PersistableStorage::GetPriority);
}

// Only a raw pointer is held, so a storage must unregister before it is destroyed.
void GamePersistableManager::UnregisterStorage(PersistableStorage& storage)
{
    std::erase(TheState().storages, &storage);
}

void GamePersistableManager::Initialize()
{
    // On a first run, reading the id is what makes it.
    PlayerID().StringValue();
    TheState().isInitialized = true;
}

void GamePersistableManager::Shutdown()
{
    TheState() = {};
    ID::ForgetGeneratedGUID();
}

std::shared_ptr<IPersistable>
GamePersistableManager::GetPersistable(const PersistableType& type,
                                       const Engine::Handle<IPersistableConsumer>& consumer)
{
    std::shared_ptr<IPersistable> record = TheState().persistables.ValueOr(&type);
    if (!record) {
        record = type.create();
        for (PersistableStorage* storage : Storages()) {
            // Each storage may return another record, which the next one receives. The registry
            // gets the record only after the loop, so a storage must not ask for the same type in
            // here.
            record = storage->HandleNewPersistableCreated(record);
        }
        TheState().persistables[&type] = record;
    }
    RegisterConsumer(type, consumer);
    return record;
}

void GamePersistableManager::RegisterConsumer(const PersistableType& type,
                                              const Engine::Handle<IPersistableConsumer>& consumer)
{
    if (!consumer) {
        return;
    }
    auto& consumers = TheState().persistableConsumers[&type];
    std::erase_if(consumers, [](const auto& known) { return !known; });
    // A consumer that asks twice is still told just once of each change.
    if (std::find(consumers.begin(), consumers.end(), consumer) == consumers.end()) {
        consumers.push_back(consumer);
    }
}

void GamePersistableManager::ChangePersistable(const PersistableType& type, std::shared_ptr<IPersistable> persistable)
{
    // Replaced first, so a consumer that asks again while being told gets the new record.
    TheState().persistables[&type] = persistable;
    for (const auto& consumer : TheState().persistableConsumers.ValueOr(&type)) {
        // One consumer's failure must not leave the others writing to a record that is no longer saved.
        Engine::Log::Guard(type.name, [&] {
            if (consumer) {
                consumer->OnNetworkDataLoaded(type, persistable);
            }
        });
    }
}

const GamePersistableManager::Registry& GamePersistableManager::persistables()
{
    return TheState().persistables;
}

ID& GamePersistableManager::PlayerID()
{
    return *GetPersistable<ID>();
}

void GamePersistableManager::ChangeID(const std::string& newID)
{
    if (!TheState().isInitialized) {
        return;
    }
    ID& playerID = PlayerID();
    // A copy, as the storages are given the old ID after SetID has run.
    const std::string oldID = playerID.StringValue();
    if (oldID != newID) {
        playerID.SetID(newID);
        ++playerID.timesIDChanged;
        App::EventManager().SendEvent(
            Events::UIBehavior{"Persistence", "Save ID Changed", newID, std::to_string(playerID.timesIDChanged)});
        App::EventManager().SendEvent<Events::PlayerIDChanged>();
    }
    // The storages are called even if the ID is the same, and then get it as both old and new.
    for (PersistableStorage* storage : Storages()) {
        storage->HandleChangeID(oldID, newID);
    }
}

void GamePersistableManager::RevertToGUID()
{
    ChangeID(ID::GetGeneratedGUID());
}

} // namespace Tessarine::Persistence
