/*
 * Reads and changes the player's quantities, unlocks, upgrades and completions in a shared data
 * record that holds them by item key. Adding, spending and cheating all pass through
 * SetInventoryTo, which clamps the number, stores it, marks the record as changed and only then
 * tells listeners. The other changes write their maps directly and mark the record themselves.
 * Reading comes in two forms: StoredQuantity gives what is held, while QuantityInInventory gives 0
 * for a locked item.
 */
#include "profile/player/Inventory.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "engine/core/Log.h"
#include "profile/ProfileEvents.h"
#include "profile/save/LocalStorage.h"

#include <limits>

namespace Tessarine::Meta {

namespace {

Persistence::PersistableIntDictionary& QuantitiesFor(const IInventoryItem& item, InventoryData& data)
{
    return dynamic_cast<const IUpgradeItem*>(&item) ? data.UpgradeMap : data.InventoryMap;
}

/// Only a positive maximum is one.
int MostOf(const IInventoryItem& item)
{
    return item.MaximumAllowed() > 0 ? item.MaximumAllowed() : std::numeric_limits<int>::max();
}

} // namespace

int Inventory::StoredQuantity(const IInventoryItem& item) const
{
    // No entry means the item's initial quantity, not 0. The first write then stores the full
    // count, not a difference from it.
    const int* stored = QuantitiesFor(item, *Data).TryGet(item.Key());
    return stored ? *stored : item.InitialQuantity();
}

int Inventory::SetInventoryTo(const IInventoryItem& item, std::int64_t quantity)
{
    // The 64-bit argument lets the sum or difference of two ints arrive whole, so that it is
    // clamped here and doesn't overflow first.
    const int newQuantity = static_cast<int>(std::clamp<std::int64_t>(quantity, 0, MostOf(item)));
    QuantitiesFor(item, *Data)[item.Key()] = newQuantity;
    Data->OnDataChanged();
    OnInventoryChanged(&item, newQuantity);
    Persistence::LocalStorage::Instance().DoLocalSavesImmediately(false);
    return newQuantity;
}

bool Inventory::CanAddInventory(const IInventoryItem* item) const
{
    return item && StoredQuantity(*item) < MostOf(*item);
}

int Inventory::AddInventory(const IInventoryItem* item, int quantity)
{
    if (quantity < 0) {
        Engine::Log::Error("Attempt to add negative quantity to inventory via AddInventory -- use SpendInventory");
    }
    if (!item) {
        return 0;
    }
    const int old = StoredQuantity(*item);
    // Returns what fitted: with 8 held, a maximum of 10 and 5 offered, 10 is stored and 2
    // returned.
    return SetInventoryTo(*item, std::int64_t{old} + quantity) - old;
}

int Inventory::QuantityInInventory(const IInventoryItem* item) const
{
    const auto* unlockable = dynamic_cast<const IUnlockableItem*>(item);
    // A locked item can have stock on record, but it counts as 0 here, so none of it can be spent
    // until it is unlocked.
    if (!item || (unlockable && !IsUnlocked(unlockable))) {
        return 0;
    }
    return StoredQuantity(*item);
}

bool Inventory::CanSpendInventory(const IInventoryItem* item, int quantity) const
{
    return QuantityInInventory(item) >= quantity;
}

void Inventory::SpendInventory(const IInventoryItem* item, int quantity, const Callback& onSuccess,
                               const Callback& onFail)
{
    if (quantity < 0) {
        Engine::Log::Error("Attempt to spend negative quantity to inventory via SpendInventory -- use AddInventory");
    }
    const bool isCovered = item && CanSpendInventory(item, quantity);
    if (isCovered) {
        SetInventoryTo(*item, std::int64_t{StoredQuantity(*item)} - quantity);
    }
    // The callback runs after the stock has been reduced, so it sees the new quantity. An empty
    // one is skipped.
    if (const Callback& outcome = isCovered ? onSuccess : onFail) {
        outcome();
    }
}

void Inventory::SetInventoryDirectForCheat(const IInventoryItem* item, int quantity)
{
    if (item) {
        SetInventoryTo(*item, quantity);
    }
}

bool Inventory::IsUnlocked(const IUnlockableItem* item) const
{
    return item && Data->UnlockableMap.ValueOr(item->Key(), !item->InitiallyLocked());
}

void Inventory::Unlock(const IUnlockableItem* item)
{
    Unlock(std::vector{item});
}

void Inventory::Unlock(const std::vector<const IUnlockableItem*>& items)
{
    bool anyChanged = false;
    for (const IUnlockableItem* item : items) {
        // This also covers an item listed twice, since the first pass has already stored true for
        // it.
        if (item && !IsUnlocked(item)) {
            anyChanged = true;
            Data->UnlockableMap[item->Key()] = true;
            Data->OnDataChanged();
            OnInventoryItemUnlocked(item);
        }
    }
    if (anyChanged) {
        App::EventManager().SendEvent<Events::InventoryUnlock>();
    }
}

void Inventory::Lock(const IUnlockableItem* item)
{
    // Erasing the entry, not storing false, returns the item to its initial state, as IsUnlocked
    // then falls back on InitiallyLocked.
    if (item && Data->UnlockableMap.erase(item->Key()) > 0) {
        Data->OnDataChanged();
    }
}

void Inventory::Upgrade(const IInventoryItem* item, int quantity)
{
    if (!item || quantity < 1) {
        return;
    }
    const int level = Data->UpgradeMap.ValueOr(item->Key());
    if (level >= item->MaximumAllowed()) {
        return;
    }
    // Stops at the maximum: from level 3 of 5, a quantity of 4 adds only 2.
    Data->UpgradeMap[item->Key()] = level + std::min(quantity, item->MaximumAllowed() - level);
    Data->OnDataChanged();
    OnInventoryItemUpgraded(item);
}

bool Inventory::IsCompleted(const IUnlockableItem* item) const
{
    return item && Data->CompletedMap.ValueOr(item->Key());
}

void Inventory::Complete(const IUnlockableItem* item)
{
    if (item && !IsCompleted(item)) {
        Data->CompletedMap[item->Key()] = true;
        Data->OnDataChanged();
    }
}

void Inventory::Reset()
{
    Data->InventoryMap.clear();
    Data->UnlockableMap.clear();
    Data->UpgradeMap.clear();
    Data->CompletedMap.clear();
    Data->OnDataChanged();
}

} // namespace Tessarine::Meta
