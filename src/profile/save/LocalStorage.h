#pragma once

#include "engine/util/OrderedSet.h"
#include "profile/save/GamePersistableManager.h"
#include "profile/save/LocalPersistor.h"

#include <optional>

namespace Engine {
class Component;
}

namespace Tessarine::Persistence {

/// Whether a move is playing out on the board. Saves that can wait do so, to keep the animation smooth.
bool IsBoardBusy();

/// Loads each record from its local file, and writes the changed ones back every few seconds.
class LocalStorage final : public PersistableStorage {
public:
    static constexpr float LocalSaveFrequency = 5.0f;
    /// So long may saves fail before the player is told.
    static constexpr double FailureGrace = 30;

    static LocalStorage& Instance();

    /// The periodic saves run for as long as the component lives.
    void Initialize(Engine::Component& bootstrappingObject);
    void Shutdown();

    std::shared_ptr<IPersistable> HandleNewPersistableCreated(std::shared_ptr<IPersistable> newInstance) override;
    void HandleChangeID(const std::string& oldID, const std::string& newID) override;
    int GetPriority() const override { return 0; }

    /// Writes the changed records, unless the board is busy. With `force`, writes them all, whatever the board does.
    /// They are written together or not at all, but one that cannot be written does not hold back the others.
    void DoLocalSaves(bool force);
    void DoLocalSavesImmediately(bool force) { DoLocalSaves(force); }

    /// Writes one record now. A failure is logged and undoes the transaction, whose records wait for the next pass.
    bool Save(IPersistable& record);
    /// Whether the last attempt to write any record has failed.
    bool HasUnwrittenRecords() const { return !unwritten.empty(); }
    bool IsUnwritten(const PersistableType& type) const { return unwritten.contains(&type); }

private:
    using Records = std::vector<std::shared_ptr<IPersistable>>;

    void SaveInOneStep(Records records);
    bool MustWaitForGoods(const IPersistable& record) const;
    void SaveAgainLater(const PersistableType& type);
    void TellOfLastingFailure();

    std::optional<LocalPersistor> localPersistor;
    Engine::OrderedSet<const PersistableType*> unwritten;
    /// On Clock::RealSeconds.
    std::optional<double> failingSince;
};

} // namespace Tessarine::Persistence
