/*
 * Sends the bundled records to the cloud as one document and makes the merged document live when
 * the service reports a conflict. SaveBundle sends a snapshot of the live records; on a conflict
 * the persistor calls the resolver, which merges record by record and then settles the inventory,
 * and the result arrives in OnLoaded. The inventory's merge type in VarnokStorage is shared state:
 * lost track or an unwritten inventory file puts it in doubt, and a merge or a taken save settles
 * it.
 */
#include "profile/cloud/BundledNetworkPersistor.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "profile/cloud/VarnokStorage.h"
#include "profile/player/LifeSettlement.h"
#include "profile/save/LocalStorage.h"
#include "profile/save/RecordJson.h"
#include "social/SocialData.h"
#include "telemetry/WendermoorData.h"

namespace Tessarine::Persistence {

namespace {

/// The player has played on since the request left, so the device's side is taken afresh.
NetworkPersistor::Record ResolveAgainstLiveRecords(const IPersistable& lastKnown, const IPersistable& /*sent*/,
                                                   const IPersistable& onServer)
{
    // The casts hold because the persistor is constructed with BundledPersistableData::Type(),
    // from which it creates the documents that it passes in.
    return BundledNetworkResolver::OnResolve(static_cast<const BundledPersistableData&>(lastKnown),
                                             *BundledPersistableData::OfLiveRecords(),
                                             static_cast<const BundledPersistableData&>(onServer));
}

/// The next run would take whatever the cloud has and the file lacks for spent.
void NoteMissingInventory()
{
    // Say the last agreed document has 10 of an item and the old file 7: applying the device's
    // changes would take 3 from the cloud's quantity, while MergeMax keeps the larger.
    if (LocalStorage::Instance().IsUnwritten(Meta::InventoryData::Type())) {
        VarnokStorage::inventoryMergeType.RequireMergeMaxInNextRun();
    }
}

template <class T>
T RecordOf(const BundledPersistableData& document)
{
    // The copy is finished before the temporary pointer lets go of the record. A record of another
    // type makes the cast throw std::bad_cast instead of being read as a T.
    return dynamic_cast<const T&>(*document.ApplyDataToObject(T::Type()));
}

/// What the inventory's own rule cannot know.
void SettleInventory(const BundledPersistableData& last, const BundledPersistableData& sent,
                     const BundledPersistableData& server, BundledPersistableData& merged)
{
    using Meta::InventoryData;
    using Meta::PlayerProfileData;
    const auto lastProfile = RecordOf<PlayerProfileData>(last);
    const auto sentProfile = RecordOf<PlayerProfileData>(sent);
    const auto serverProfile = RecordOf<PlayerProfileData>(server);
    auto mergedProfile = RecordOf<PlayerProfileData>(merged);
    const Meta::ProfileMerge profile{lastProfile, sentProfile, serverProfile, mergedProfile};

    auto inventory = RecordOf<InventoryData>(merged);
    Meta::SettleCrafts(profile, inventory);
    Meta::SettleLives(profile, RecordOf<InventoryData>(last), RecordOf<InventoryData>(sent),
                      RecordOf<InventoryData>(server), inventory);
    // Both records are copies, so the document gets the settled values only here. Each replaces
    // the blob that the merge has written under the same type name.
    merged.WriteData(mergedProfile);
    merged.WriteData(inventory);
}

/// Nearly every merge changes the device's own tallies, of which no screen needs to hear.
bool IsTally(const PersistableType& type)
{
    return type == SocialData::Type() || type == WendermoorData::Type();
}

/// Whether another device has changed anything that may be on the screen.
bool BringsNews(const BundledPersistableData& merged)
{
    return std::ranges::any_of(BundledDataTypes::All(), [&](const PersistableType* type) {
        // The yardstick is the live record, not the last agreed one, so a change that this device
        // made itself and kept in the merge is no news. Comparing the JSON texts spares the types
        // an equality of their own.
        const auto live = GamePersistableManager::GetPersistable(*type);
        return !IsTally(*type) &&
               RecordJson::ToObjectForm(*merged.ApplyDataToObject(*type)) != RecordJson::ToObjectForm(*live);
    });
}

/// The answer to a touch comes just as the finger goes on to press what was on the screen before. A press under way
/// still counts, and what covers the game has not changed.
void IgnoreOutdatedPresses()
{
    Engine::Input& input = Engine::Input::Instance();
    if (!App::GameState().IsConnected() && !input.IsCovered() && !input.TouchOnScreen()) {
        input.IgnoreHastyPresses();
    }
}

} // namespace

std::shared_ptr<BundledPersistableData> BundledNetworkResolver::OnResolve(const BundledPersistableData& lastKnown,
                                                                          const BundledPersistableData& onDevice,
                                                                          const BundledPersistableData& onServer)
{
    VarnokStorage& storage = VarnokStorage::Instance();
    SaveAlerts::NoteOtherDevice();
    // Tested before any record is merged, so a document with a higher data version leaves the live
    // records untouched.
    if (onDevice.dataVersion < onServer.dataVersion) {
        storage.Disable();
        storage.ShowOldAppVersionError();
        return nullptr;
    }
    auto merged = std::make_shared<BundledPersistableData>();
    for (const PersistableType* type : BundledDataTypes::All()) {
        merged->WriteData(*Merge(*type, lastKnown, onDevice, onServer));
    }
    // Comes after the loop because it needs the merged profile and the merged inventory together.
    SettleInventory(lastKnown, onDevice, onServer, *merged);
    return merged;
}

std::shared_ptr<IPersistable> BundledNetworkResolver::Merge(const PersistableType& type,
                                                            const BundledPersistableData& lastKnown,
                                                            const BundledPersistableData& onDevice,
                                                            const BundledPersistableData& onServer)
{
    const std::shared_ptr<IPersistable> ours = onDevice.ApplyDataToObject(type);
    // ReadData and not ApplyDataToObject: null tells a missing or unreadable blob from a real
    // record. A default record in its place would be merged as if the cloud had lost the player's
    // progress.
    const std::shared_ptr<IPersistable> theirs = onServer.ReadData(type);
    if (!theirs) {
        return ours;
    }
    try {
        // The last agreed copy may be a default record, as before the first sync. A rule that
        // throws costs this one record its merge, and the others go on.
        return ours->Resolve(*lastKnown.ApplyDataToObject(type), *ours, *theirs);
    } catch (const std::exception& failure) {
        Engine::Log::Error("Cannot merge {} with the cloud's copy: {}", type.name, failure.what());
        return ours;
    }
}

BundledNetworkPersistor::BundledNetworkPersistor(const std::string& folder, Varnok::HttpStringPoster& poster,
                                                 LoadCallback load)
    : NetworkPersistor(BundledPersistableData::Type(), folder, poster, std::move(load), ResolveAgainstLiveRecords)
{
}

void BundledNetworkPersistor::SaveBundle(std::shared_ptr<const Varnok::Account> account, bool force)
{
    // The marker has to be there before the request leaves, in case the run ends with the cloud
    // ahead of the file.
    NoteMissingInventory();
    Save(BundledPersistableData::OfLiveRecords(), std::move(account), force);
}

void BundledNetworkPersistor::OnSent(IPersistable& /*data*/)
{
    // The document is a snapshot, so a mark on it would say nothing about the live records;
    // VarnokStorage keeps that state for the whole bundle.
    VarnokStorage::Instance().MarkBundledDataSent();
}

void BundledNetworkPersistor::OnSaveComplete(Varnok::VarnokResponseStatus status, IPersistable& data)
{
    NetworkPersistor::OnSaveComplete(status, data);
    if (status == Varnok::VarnokResponseStatus::Success) {
        VarnokStorage::Instance().MarkBundledDataNotDirty();
        VarnokStorage::inventoryMergeType.OnSaveTaken();
    }
    // Has to follow OnSaveTaken, which deletes the marker: if the inventory is still unwritten,
    // the marker is put back for the next run.
    NoteMissingInventory();
}

void BundledNetworkPersistor::OnLostTrack()
{
    // Raised while the persistor looks for the common ancestor, before it calls the resolver, so
    // it already governs the merge at hand.
    VarnokStorage::inventoryMergeType.RequireMergeMax();
}

// Runs inside the transaction that Persistor::Adopt opens. With news, all bundled records go live;
// without it, only the tallies do. The document is refilled in place at the end because the
// persistor sends this same object next.
void BundledNetworkPersistor::OnLoaded(const Record& merged)
{
    VarnokStorage::inventoryMergeType.OnMerged();
    auto& document = static_cast<BundledPersistableData&>(*merged);
    // Has to be found out before the loop: once loadCallback has made the merged records live, the
    // comparison would see no difference.
    const bool isNews = BringsNews(document);
    for (const PersistableType* type : BundledDataTypes::All()) {
        if (isNews || IsTally(*type)) {
            const Record record = document.ApplyDataToObject(*type);
            record->MarkDirty();
            loadCallback(*type, record);
        }
    }
    if (isNews) {
        // Sent when all records are live, and before the local save, so that what the listeners
        // change can be written along with the merge.
        Engine::Log::Guard("NetworkDataLoaded", [] { App::EventManager().SendEvent<Events::NetworkDataLoaded>(); });
        IgnoreOutdatedPresses();
    }
    LocalStorage::Instance().DoLocalSaves(true);
    // What goes out next has the listeners' changes too.
    document = *BundledPersistableData::OfLiveRecords();
}

} // namespace Tessarine::Persistence
