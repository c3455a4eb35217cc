/*
 * Declares the player's inventory as a layer over an InventoryData record that is shared, not
 * copied, so other holders of the pointer see each change. The public calls take items by pointer
 * and accept null, while the two private helpers take references and do the reading and the
 * clamped writing beneath them.
 */
#pragma once

#include "profile/IPlayerInventory.h"
#include "profile/player/InventoryData.h"

namespace Tessarine::Meta {

/// The player's stock, kept in a saved record.
class Inventory final : public IPlayerInventory {
public:
    // The record must not be null, since the methods use it unchecked.
    explicit Inventory(std::shared_ptr<InventoryData> data) : Data(std::move(data)) {}

    using IPlayerInventory::SpendInventory;

    bool CanAddInventory(const IInventoryItem* item) const override;
    int AddInventory(const IInventoryItem* item, int quantity) override;
    int QuantityInInventory(const IInventoryItem* item) const override;
    bool CanSpendInventory(const IInventoryItem* item, int quantity = 1) const override;
    void SpendInventory(const IInventoryItem* item, int quantity, const Callback& onSuccess = {},
                        const Callback& onFail = {}) override;
    void SetInventoryDirectForCheat(const IInventoryItem* item, int quantity) override;
    bool IsUnlocked(const IUnlockableItem* item) const override;
    void Unlock(const IUnlockableItem* item) override;
    void Unlock(const std::vector<const IUnlockableItem*>& items) override;
    void Lock(const IUnlockableItem* item) override;
    void Upgrade(const IInventoryItem* item, int quantity) override;
    bool IsCompleted(const IUnlockableItem* item) const override;
    void Complete(const IUnlockableItem* item) override;

    void Reset();

    std::shared_ptr<InventoryData> Data;

private:
    int StoredQuantity(const IInventoryItem& item) const;
    // Returns the quantity really stored, after clamping.
    int SetInventoryTo(const IInventoryItem& item, std::int64_t quantity);
};

} // namespace Tessarine::Meta
