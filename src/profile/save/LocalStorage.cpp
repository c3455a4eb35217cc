/*
 * Loads records from the device's files and writes changed ones back on a timer. A pass gathers
 * the dirty records, puts receipts last and saves them in one file transaction; those that fail
 * are dropped and the rest tried again. The set of unwritten types ties the steps together: it
 * holds back receipts and starts the clock for telling the player. Until Initialize has made the
 * persistor, loading hands back the given record and saving reports success without writing.
 */
#include "profile/save/LocalStorage.h"

#include "board/view/ViewBoard.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/scene/Component.h"
#include "engine/time/Clock.h"
#include "profile/cloud/VarnokStorage.h"
#include "profile/files/FileTransaction.h"
#include "profile/player/InventoryData.h"
#include "profile/player/PlayerProfileData.h"

#include <algorithm>

namespace Tessarine::Persistence {

bool IsBoardBusy()
{
    const Engine::Handle<View::ViewBoard> board = View::ViewBoard::InstanceOrNull();
    return board && !board->IsIdle();
}

LocalStorage& LocalStorage::Instance()
{
    static LocalStorage instance;
    return instance;
}

void LocalStorage::Initialize(Engine::Component& bootstrappingObject)
{
    // Must come before the first load, or records could be read from a half-finished set of files.
    FileTransaction::RollBackUnfinished();
    localPersistor.emplace(Engine::Files::DataDirectory());
    DoLocalSaves(false);
    bootstrappingObject.CallEvery(LocalSaveFrequency, LocalSaveFrequency, [this] { DoLocalSaves(false); });
}

void LocalStorage::Shutdown()
{
    localPersistor.reset();
    unwritten.clear();
    failingSince.reset();
}

std::shared_ptr<IPersistable> LocalStorage::HandleNewPersistableCreated(std::shared_ptr<IPersistable> newInstance)
{
    if (!localPersistor) {
        return newInstance;
    }
    const LocalPersistor::LoadResult loaded = localPersistor->Load(newInstance->GetType());
    if (loaded.record) {
        return loaded.record;
    }
    VarnokStorage::Instance().HandleLocalCopyMissing(*newInstance, loaded.isUnreadable);
    if (loaded.isUnreadable) {
        localPersistor->KeepAside(newInstance->GetType());
    }
    return newInstance;
}

void LocalStorage::HandleChangeID(const std::string& /*oldID*/, const std::string& /*newID*/)
{
    // The files belong to the device, whoever is logged in.
}

void LocalStorage::DoLocalSaves(bool force)
{
    if (!force && IsBoardBusy()) {
        return;
    }
    Records records = GamePersistableManager::persistables().Values();
    std::erase_if(records, [force](const auto& record) { return !force && !record->IsDirty(SaveType::Local); });
    // Receipts go last because Save checks the unwritten set: the inventory and the profile need
    // their attempt in this pass first.
    std::ranges::stable_partition(records, [](const auto& record) { return !record->IsReceipt(); });
    SaveInOneStep(std::move(records));
    TellOfLastingFailure();
}

void LocalStorage::TellOfLastingFailure()
{
    // The first failing pass stores its time, later ones keep it, and a pass with nothing
    // unwritten clears it. With failures from second 100 on, the player is told at the first pass
    // from second 130.
    const double now = Engine::Clock::RealSeconds();
    if (!HasUnwrittenRecords()) {
        failingSince.reset();
    } else if (now - failingSince.emplace(failingSince.value_or(now)) >= FailureGrace) {
        VarnokStorage::Instance().ShowUnsavedProgress();
    }
}

void LocalStorage::SaveInOneStep(Records records)
{
    std::size_t failures = 0;
    {
        const FileTransaction transaction;
        // Failed records leave the list, so the recursion ends: if one of five fails, the next
        // round tries four.
        failures = std::erase_if(records, [this](const auto& record) { return !Save(*record); });
    }
    // The failure has undone the others too. Within a larger transaction they wait for the pass after its end.
    if (failures > 0 && !FileTransaction::IsOpen()) {
        SaveInOneStep(std::move(records));
    }
}

bool LocalStorage::Save(IPersistable& record)
{
    if (!localPersistor) {
        return true;
    }
    // Waiting counts as a failure for the caller but does not call Fail, so the transaction's
    // other writes stand.
    if (MustWaitForGoods(record)) {
        SaveAgainLater(record.GetType());
        return false;
    }
    try {
        localPersistor->Save(record);
        unwritten.erase(&record.GetType());
        // Success is provisional until the transaction ends. If a later record undoes it, this
        // type counts as unwritten again.
        FileTransaction::IfUndone([this, &type = record.GetType()] { SaveAgainLater(type); });
        return true;
    } catch (const std::exception& failure) {
        FileTransaction::Fail();
        SaveAgainLater(record.GetType());
        Engine::Log::Error("Cannot save {}: {}", record.GetType().name, failure.what());
        return false;
    }
}

bool LocalStorage::MustWaitForGoods(const IPersistable& record) const
{
    return record.IsReceipt() &&
           (IsUnwritten(Meta::InventoryData::Type()) || IsUnwritten(Meta::PlayerProfileData::Type()));
}

void LocalStorage::SaveAgainLater(const PersistableType& type)
{
    unwritten.insert(&type);
    // The save had cleared the local flag, and an unforced pass would skip a clean record.
    // MarkDirty also sets the network flag, so the record is due for the cloud as well.
    if (const auto* record = GamePersistableManager::persistables().TryGet(&type)) {
        (*record)->MarkDirty();
    }
}

} // namespace Tessarine::Persistence
