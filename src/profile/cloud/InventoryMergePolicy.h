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
    /// MergeMax for the next merge, in whichever run it comes, unless the cloud takes a save before.
    void RequireMergeMax();
    void RequireMergeMaxInNextRun();

    /// A merge settles the doubt. To be called in the transaction that writes the merged records.
    void OnMerged();
    void OnSaveTaken();

private:
    InventoryMergeType current = InventoryMergeType::ApplyLocalDelta;
};

} // namespace Tessarine::Persistence
