/*
 * Decides when the player's records go to the cloud and under which account. Bundled records
 * travel together through one persistor, independent ones through a persistor for each type. Timed
 * saves, level changes and changes of player all pass the same gates, which write the local files
 * before anything is sent. Merged records come back through HandleNetworkPersistorLoaded and
 * replace those in the game. Initialize must run before DownloadAll, as it makes the poster that
 * the persistors use.
 */
#include "profile/cloud/VarnokStorage.h"

#include "app/App.h"
#include "app/AppEnvironment.h"
#include "app/flow/IGameStateProvider.h"
#include "engine/io/Files.h"
#include "engine/io/Settings.h"
#include "engine/time/Clock.h"
#include "engine/util/MainThread.h"
#include "engine/util/Numbers.h"
#include "profile/files/FileTransaction.h"
#include "profile/player/InventoryData.h"
#include "profile/save/ID.h"
#include "profile/save/LocalStorage.h"
#include "social/SocialFactory.h"
#include "ui/NetworkConnectionTester.h"

#include <functional>

namespace Tessarine::Persistence {

namespace Files = Engine::Files;

namespace {

// Must match the file name that PersistorState builds from the type name, since
// ForgetAllChangeNumbers finds the files by it.
constexpr std::string_view CHANGE_NUMBER_SUFFIX = "changenumber.txt";

std::shared_ptr<const Varnok::Account> AccountFor(const std::string& id, bool fallbackToCache)
{
    if (!ID::IsSocialID(id)) {
        return Varnok::Account::CreateNoAuth(id);
    }
    return Varnok::Account::CreateFacebook(id, SocialFactory::Facebook().GetAccessToken(fallbackToCache));
}

std::vector<std::shared_ptr<IPersistable>> RecordsWith(NetworkSavePolicy policy)
{
    // This list is a copy, so erasing from it leaves the registered records alone, and its shared
    // pointers keep them alive if one is replaced while a caller loops.
    auto records = GamePersistableManager::persistables().Values();
    std::erase_if(records, [policy](const auto& record) { return record->GetNetworkSavePolicy() != policy; });
    return records;
}

bool HasEverSaved()
{
    // Goes by the file of the last bundled save. Building the state also gives the folder a device
    // name if it has none.
    return Varnok::PersistorState(Files::DataDirectory(), BundledPersistableData::TypeName).HasLastSave();
}

void ForgetChangeNumberOf(std::string_view typeName)
{
    // Reaches only the file. A running persistor keeps the number that it has already read, and
    // has to be told through ForceResolve.
    Varnok::PersistorState(Files::DataDirectory(), typeName).ForgetChangeNumber();
}

} // namespace

VarnokStorage& VarnokStorage::Instance()
{
    static VarnokStorage instance;
    return instance;
}

std::string VarnokStorage::VarnokURL()
{
    return Engine::Settings::Get(AppEnvironment::IsReleaseBuild() ? "cloudSave.liveUrl" : "cloudSave.stagingUrl");
}

void VarnokStorage::Initialize(Engine::Component& bootstrapper, ID& playerID)
{
    httpPoster.emplace(bootstrapper);
    alerts = SaveAlerts(bootstrapper);
    playerAccount = AccountFor(playerID.StringValue(), true);
    // The time is set before the routine starts, because the first wait is reckoned from it. The
    // first timed save therefore comes a full period later and not at once.
    for (TimedSave* kind : {&independentSaves, &bundledSaves}) {
        kind->lastSaveTime = Engine::Clock::UtcNow();
        kind->routine = bootstrapper.StartRoutine(SaveRegularly(*kind));
    }
    App::GameState().OnGameplayEnter.Add(this, &VarnokStorage::OnGameplayEnter);
    App::GameState().OnGameplayExit.Add(this, &VarnokStorage::OnGameplayExit);
}

void VarnokStorage::DownloadAll()
{
    bundledPersistor = std::make_unique<BundledNetworkPersistor>(
        Files::DataDirectory(), *httpPoster, std::bind_front(&VarnokStorage::HandleNetworkPersistorLoaded, this));
    // Settled before the forced saves below, whose answers may already call for a merge. A device
    // that has lost its last save has no common ancestor to compare with.
    inventoryMergeType.Load();
    if (bundledPersistor->HasLostLastSave()) {
        inventoryMergeType.RequireMergeMax();
    }
    BundledDataTypes::CreateBundledNetworkPersistables();
    DoBundledNetworkSave(true);
    DoIndependentNetworkSaves(true);
}

void VarnokStorage::Shutdown()
{
    // The persistors were given a reference to the poster, so they go before it.
    bundledPersistor.reset();
    independentNetworkPersistors.clear();
    httpPoster.reset();
    alerts = {};
    enabled = true;
    inventoryMergeType = {};
}

std::shared_ptr<IPersistable> VarnokStorage::HandleNewPersistableCreated(std::shared_ptr<IPersistable> newPersistable)
{
    if (newPersistable->GetNetworkSavePolicy() == NetworkSavePolicy::Independent) {
        const PersistableType& type = newPersistable->GetType();
        auto resolve = [](const IPersistable& last, const IPersistable& sent, const IPersistable& onServer) {
            return sent.Resolve(last, sent, onServer);
        };
        auto persistor = std::make_unique<NetworkPersistor>(
            type, Files::DataDirectory(), *httpPoster,
            std::bind_front(&VarnokStorage::HandleNetworkPersistorLoaded, this), resolve);
        persistor->Save(newPersistable, playerAccount, true);
        // The key is the address of the type object, and SendIndependentRecords looks it up by the
        // same address.
        independentNetworkPersistors[&type] = std::move(persistor);
    }
    return newPersistable;
}

void VarnokStorage::HandleChangeID(const std::string& oldID, const std::string& newID)
{
    // Even an unchanged ID gets a new account, for which the token is asked without falling back
    // to the cache. The change numbers stay valid then, as the cloud save is the same.
    playerAccount = AccountFor(newID, false);
    if (oldID == newID) {
        return;
    }
    if (ID::IsSocialID(newID)) {
        alerts.OnLogin();
    }
    HandleChangeOfCloud();
    // If the gates refuse the save below, these marks make the unforced timed saves send the
    // bundle later.
    for (const auto& [type, record] : GamePersistableManager::persistables()) {
        record->MarkDirty();
    }
    DoNetworkSavesImmediately(true);
}

void VarnokStorage::HandleChangeOfCloud()
{
    // Only prepares the next save; sending is left to the caller, as in HandleChangeID.
    inventoryMergeType.RequireMergeMax();
    ForgetAllChangeNumbers();
}

/// Change numbers belong to one account. Sent for another, one that happened to fit would overwrite its save.
void VarnokStorage::ForgetAllChangeNumbers()
{
    ForceBundleResolveNextSave();
    for (const auto& [type, persistor] : independentNetworkPersistors) {
        persistor->ForceResolve();
    }
    // Records that nobody has asked for in this run have one too.
    for (const std::string& path : Files::List(Files::DataDirectory())) {
        const std::string name = Files::FileName(path);
        if (name.ends_with(CHANGE_NUMBER_SUFFIX)) {
            // For a type "Foo", the file is "Foochangenumber.txt"; without the 16 characters of
            // the suffix, "Foo" is left, from which PersistorState builds the same path again.
            ForgetChangeNumberOf(name.substr(0, name.size() - CHANGE_NUMBER_SUFFIX.size()));
        }
    }
}

void VarnokStorage::HandleLocalCopyMissing(const IPersistable& freshRecord, bool wasUnreadable)
{
    const PersistableType& type = freshRecord.GetType();
    // A missing file alone may just mean a first run. It counts as a loss only when this device
    // has saved a bundle before.
    const bool wasLost = wasUnreadable || HasEverSaved();
    if (wasLost && (type == Meta::InventoryData::Type() || type == ID::Type())) {
        inventoryMergeType.RequireMergeMax();
    }
    if (type == ID::Type()) {
        // The numbers of all records were given under the ID that is now gone, not just the number
        // of this one.
        ForgetAllChangeNumbers();
    } else if (freshRecord.GetNetworkSavePolicy() == NetworkSavePolicy::Bundled) {
        ForceBundleResolveNextSave();
    } else if (freshRecord.GetNetworkSavePolicy() == NetworkSavePolicy::Independent) {
        ForgetChangeNumberOf(type.name);
    }
}

void VarnokStorage::ForceBundleResolveNextSave()
{
    // Before DownloadAll there is no persistor to tell. Deleting the file is enough then, because
    // the number is read from it when the state is built.
    if (bundledPersistor) {
        bundledPersistor->ForceResolve();
    } else {
        ForgetChangeNumberOf(BundledPersistableData::TypeName);
    }
}

void VarnokStorage::DoNetworkSavesImmediately(bool force)
{
    // The posted call passes this check again, and so goes on waiting while a transaction is open.
    if (FileTransaction::IsOpen()) {
        // The next start may still undo its changes, and would then find the cloud ahead of the files.
        Engine::MainThread::Post([this, force] { DoNetworkSavesImmediately(force); });
        return;
    }
    // Both write the records, which must be on disk for good before anything leaves.
    const bool maySendIndependent = PassGates(independentSaves);
    // Each kind has its own gate and timer, so a refusal of one does not hold back the other.
    const bool maySendBundle = PassGates(bundledSaves);
    // The notes of what leaves share one wait for the disk.
    const FileTransaction notes;
    if (maySendIndependent) {
        SendIndependentRecords(force);
    }
    if (maySendBundle) {
        SendBundle(force);
    }
}

void VarnokStorage::DoBundledNetworkSave(bool force)
{
    if (PassGates(bundledSaves)) {
        SendBundle(force);
    }
}

void VarnokStorage::DoIndependentNetworkSaves(bool force)
{
    if (PassGates(independentSaves)) {
        SendIndependentRecords(force);
    }
}

void VarnokStorage::SendBundle(bool force)
{
    auto isDirty = [](const auto& record) { return record->IsDirty(SaveType::Network); };
    // One dirty record is enough to send the whole bundle. The persistor is used unchecked, so
    // callers must have passed the gates first.
    if (force || std::ranges::any_of(RecordsWith(NetworkSavePolicy::Bundled), isDirty)) {
        bundledPersistor->SaveBundle(playerAccount, force);
    }
}

void VarnokStorage::SendIndependentRecords(bool force)
{
    for (const auto& record : RecordsWith(NetworkSavePolicy::Independent)) {
        // A type without a persistor is skipped. Dirty marks are not looked at here; the persistor
        // gets the record and the force flag.
        if (const auto* persistor = independentNetworkPersistors.TryGet(&record->GetType())) {
            (*persistor)->Save(record, playerAccount, force);
        }
    }
}

bool VarnokStorage::PassGates(TimedSave& kind)
{
    // The order matters: a storage that is disabled or not yet set up must not raise the alert
    // that the network check can cause.
    if (!enabled || !bundledPersistor || !CheckForNetworkConnection() || IsBoardBusy()) {
        return false;
    }
    // Counts from the attempt, not from the answer. A refused attempt leaves the time as it was.
    kind.lastSaveTime = Engine::Clock::UtcNow();
    // Were the cloud ever ahead of the files, the run after a crash would roll it back.
    LocalStorage::Instance().DoLocalSaves(false);
    return true;
}

bool VarnokStorage::CheckForNetworkConnection()
{
    const bool isConnected = NetworkConnectionTester::IsConnectedToInternet(false, false);
    if (!isConnected) {
        alerts.OnNetworkError();
    }
    return isConnected;
}

Engine::Routine VarnokStorage::SaveRegularly(TimedSave& kind)
{
    while (enabled) {
        // A clock that was set back must not put the next save off.
        const int elapsed =
            std::max(0, Engine::Numbers::Saturate((Engine::Clock::UtcNow() - kind.lastSaveTime).TotalSeconds()));
        // Makes room for saves made in between. With a period of 300 seconds and another save 120
        // seconds into the last wait, 180 have elapsed here, and the loop waits 120 more.
        if (elapsed < networkSaveFrequency) {
            co_await Engine::Seconds(networkSaveFrequency - elapsed);
        }
        (this->*kind.save)(false);
        // Needed when the gates refuse: the old save time then asks for no wait above, and without
        // this one the loop would spin without ever yielding.
        co_await Engine::Seconds(networkSaveFrequency);
    }
}

void VarnokStorage::MarkBundledDataSent()
{
    // Leaving and being taken are told to the records separately, as an answer may never come.
    for (const auto& record : RecordsWith(NetworkSavePolicy::Bundled)) {
        record->OnSentToCloud();
    }
}

void VarnokStorage::MarkBundledDataNotDirty()
{
    for (const auto& record : RecordsWith(NetworkSavePolicy::Bundled)) {
        record->OnTakenByCloud();
    }
}

void VarnokStorage::MarkAllNetworkDataDirty()
{
    for (const auto& [type, record] : GamePersistableManager::persistables()) {
        // Records that stay off the cloud are left out, unlike in HandleChangeID. Nothing is sent
        // until the next save.
        if (record->GetNetworkSavePolicy() != NetworkSavePolicy::None) {
            record->MarkDirty();
        }
    }
}

void VarnokStorage::HandleNetworkPersistorLoaded(const PersistableType& type,
                                                 const std::shared_ptr<IPersistable>& newData)
{
    // An answer can still arrive after Disable, and must not replace what the player is using.
    if (enabled) {
        GamePersistableManager::ChangePersistable(type, newData);
    }
}

void VarnokStorage::Disable()
{
    // From here on PassGates refuses every save, until Shutdown sets the flag again. The
    // persistors themselves are kept.
    enabled = false;
    independentSaves.routine.Stop();
    bundledSaves.routine.Stop();
    App::GameState().OnGameplayEnter.RemoveAll(this);
    App::GameState().OnGameplayExit.RemoveAll(this);
    GamePersistableManager::UnregisterStorage(*this);
}

void VarnokStorage::OnGameplayEnter(LevelDescription* /*level*/)
{
    // Forced, so that the bundle goes out even with nothing dirty and the service can answer with
    // a newer copy.
    DoNetworkSavesImmediately(true);
}

void VarnokStorage::OnGameplayExit()
{
    DoNetworkSavesImmediately(true);
}

} // namespace Tessarine::Persistence
