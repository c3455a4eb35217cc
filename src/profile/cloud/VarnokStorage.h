#pragma once

#include "engine/scene/Component.h"
#include "profile/cloud/BundledNetworkPersistor.h"
#include "profile/cloud/HttpStringPoster.h"
#include "profile/cloud/InventoryMergePolicy.h"
#include "profile/cloud/SaveAlerts.h"
#include "profile/save/GamePersistableManager.h"

namespace Tessarine {
class LevelDescription;
}

namespace Tessarine::Persistence {

/// Keeps the records in step with the cloud: every minute, around each level, and when the account changes.
class VarnokStorage final : public PersistableStorage, public Engine::Tracked {
public:
    static constexpr int networkSaveFrequency = 60;

    static inline InventoryMergePolicy inventoryMergeType;

    static VarnokStorage& Instance();
    static std::string VarnokURL();

    /// The timed saves run for as long as the component lives.
    void Initialize(Engine::Component& bootstrapper, ID& playerID);
    /// Loads the bundled records and sends the first save, whose answer brings in what other devices have saved.
    void DownloadAll();
    /// Returns to the state before Initialize. Answers still to come are ignored.
    void Shutdown();

    std::shared_ptr<IPersistable> HandleNewPersistableCreated(std::shared_ptr<IPersistable> newPersistable) override;
    void HandleChangeID(const std::string& oldID, const std::string& newID) override;
    int GetPriority() const override { return 1; }

    /// A record starts afresh because its file is gone or damaged. Sees to it that it cannot replace the cloud's copy.
    void HandleLocalCopyMissing(const IPersistable& freshRecord, bool wasUnreadable);
    void ForceBundleResolveNextSave();

    /// Nothing is sent without a network, or while the board is busy. `force` also sends what has not changed.
    /// Within a FileTransaction it waits for the next frame.
    void DoNetworkSavesImmediately(bool force);
    void DoBundledNetworkSave(bool force);
    void DoIndependentNetworkSaves(bool force);
    void MarkBundledDataSent();
    /// But for what has changed since it was sent.
    void MarkBundledDataNotDirty();
    void MarkAllNetworkDataDirty();

    /// Shuts the cloud save off for the rest of the run.
    void Disable();
    bool IsEnabled() const { return enabled; }
    /// Forgets what was agreed with the cloud so far: another account or server knows nothing of it.
    void HandleChangeOfCloud();

    void ShowAuthenticationError() { alerts.ShowAuthenticationError(); }
    void ShowOldAppVersionError() { alerts.ShowOldAppVersionError(); }
    void ShowUnsavedProgress() { alerts.ShowUnsavedProgress(); }

private:
    /// One of the two kinds of save, with its timer.
    struct TimedSave {
        void (VarnokStorage::*save)(bool force);
        Engine::DateTime lastSaveTime = {};
        Engine::RoutineHandle routine = {};
    };

    Engine::Routine SaveRegularly(TimedSave& kind);
    bool PassGates(TimedSave& kind);
    void SendBundle(bool force);
    void SendIndependentRecords(bool force);
    bool CheckForNetworkConnection();
    void HandleNetworkPersistorLoaded(const PersistableType& type, const std::shared_ptr<IPersistable>& newData);
    void ForgetAllChangeNumbers();
    void OnGameplayEnter(LevelDescription* level);
    void OnGameplayExit();

    std::optional<HttpStringPoster> httpPoster;
    std::shared_ptr<const Varnok::Account> playerAccount;
    std::unique_ptr<BundledNetworkPersistor> bundledPersistor;
    Engine::OrderedMap<const PersistableType*, std::unique_ptr<NetworkPersistor>> independentNetworkPersistors;
    TimedSave independentSaves{&VarnokStorage::DoIndependentNetworkSaves};
    TimedSave bundledSaves{&VarnokStorage::DoBundledNetworkSave};
    SaveAlerts alerts;
    bool enabled = true;
};

} // namespace Tessarine::Persistence
