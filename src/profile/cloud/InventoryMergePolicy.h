#pragma once

namespace Tessarine::Persistence {

/// How a conflict combines two quantities of an item.
enum class InventoryMergeType {
    /// The larger counts: for when the device does not know what it has changed since the two last agreed.
    MergeMax,
    /// The device's changes are applied to the cloud's quantity.
    ApplyLocalDelta,
};

/// Decides how the next conflict merges the inventory. A doubt outlives the run, as a file in the player's folder.
class InventoryMergePolicy {
public:
    InventoryMergeType Current() const { return current; }

    /// Takes over the doubt that an earlier run has left, if any.
    void Load();
    /// MergeMax, until the cloud has taken a save, however many runs that takes.
    void RequireMergeMax();
    void RequireMergeMaxInNextRun();

    /// The merged records are a sound ancestor for this run, though not yet for the next.
    void OnMerged() { current = InventoryMergeType::ApplyLocalDelta; }
    void OnSaveTaken();

private:
    InventoryMergeType current = InventoryMergeType::ApplyLocalDelta;
};

} // namespace Tessarine::Persistence
