#pragma once

#include "content/items/ItemInterfaces.h"
#include "engine/core/Event.h"

#include <functional>
#include <vector>

namespace Tessarine::Meta {

/// The player's stock of items, and which of them are unlocked, completed or upgraded.
class IPlayerInventory {
public:
    using Callback = std::function<void()>;

    virtual ~IPlayerInventory() = default;

    virtual bool CanAddInventory(const IInventoryItem* item) const = 0;
    /// Saves at once. Returns the change, which is less than `quantity` when the item's maximum cuts it.
    virtual int AddInventory(const IInventoryItem* item, int quantity) = 0;
    /// 0 for no item and for one that is still locked.
    virtual int QuantityInInventory(const IInventoryItem* item) const = 0;
    virtual bool CanSpendInventory(const IInventoryItem* item, int quantity = 1) const = 0;
    /// Saves at once, and calls one of the callbacks before it returns. Either may be empty.
    virtual void SpendInventory(const IInventoryItem* item, int quantity, const Callback& onSuccess = {},
                                const Callback& onFail = {}) = 0;
    void SpendInventory(const IInventoryItem* item, const Callback& onSuccess = {}, const Callback& onFail = {})
    {
        SpendInventory(item, 1, onSuccess, onFail);
    }
    virtual void SetInventoryDirectForCheat(const IInventoryItem* item, int quantity) = 0;

    virtual bool IsUnlocked(const IUnlockableItem* item) const = 0;
    virtual void Unlock(const IUnlockableItem* item) = 0;
    /// Sends one InventoryUnlock for the whole list.
    virtual void Unlock(const std::vector<const IUnlockableItem*>& items) = 0;
    /// Returns the item to the state in which a new player finds it.
    virtual void Lock(const IUnlockableItem* item) = 0;

    /// Raises the level of an IUpgradeItem, up to its maximum.
    virtual void Upgrade(const IInventoryItem* item, int quantity) = 0;

    virtual bool IsCompleted(const IUnlockableItem* item) const = 0;
    virtual void Complete(const IUnlockableItem* item) = 0;

    /// The item and its new quantity.
    Engine::Event<const IInventoryItem*, int> OnInventoryChanged;
    Engine::Event<const IUnlockableItem*> OnInventoryItemUnlocked;
    Engine::Event<const IInventoryItem*> OnInventoryItemUpgraded;
};

} // namespace Tessarine::Meta
