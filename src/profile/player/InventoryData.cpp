#include "profile/player/InventoryData.h"

#include "content/items/InventoryItem.h"
#include "content/maps/Currencies.h"
#include "engine/util/Numbers.h"
#include "level/boosts/Boosts.h"
#include "profile/cloud/VarnokStorage.h"
#include "tutorial/DialogSequences.h"

namespace Tessarine::Meta {

using namespace Persistence;

namespace {

template <class T>
PersistableDictionary<T> UnionOfAll(const PersistableDictionary<T>& last, const PersistableDictionary<T>& sent,
                                    const PersistableDictionary<T>& server)
{
    return UnionOfLargest(UnionOfLargest(last, sent), server);
}

int InitialQuantityOf(const std::string& key)
{
    const InventoryItem* item = InventoryItems::FromKey(key) ? InventoryItems::FromKey(key) : Currencies::FromKey(key);
    item = item ? item : Boosts::FromKey(key);
    return item ? item->InitialQuantity() : 0;
}

int MergeQuantity(const std::string& key, int last, int sent, int server)
{
    // How far a lesson has come is kept as a quantity too, but two runs of it don't add up.
    const bool isPlace = DialogSequences::FromKey(key) != nullptr;
    if (isPlace || VarnokStorage::inventoryMergeType.Current() == InventoryMergeType::MergeMax) {
        return std::max(sent, server);
    }
    return std::max(0, Engine::Numbers::Saturate(static_cast<double>(sent) + server - last));
}

PersistableIntDictionary MergeQuantities(const PersistableIntDictionary& last, const PersistableIntDictionary& sent,
                                         const PersistableIntDictionary& server)
{
    PersistableIntDictionary merged = UnionOfAll(last, sent, server);
    for (auto& [key, quantity] : merged) {
        // Spending never removes an entry, so a side that lacks one has lost it.
        if (last.contains(key) && sent.contains(key) != server.contains(key)) {
            quantity = std::max(sent.ValueOr(key), server.ValueOr(key));
            continue;
        }
        // Two sides that have each made the entry have each counted in what a new player starts with.
        const bool isNewOnBoth = !last.contains(key) && sent.contains(key) && server.contains(key);
        quantity = MergeQuantity(key, isNewOnBoth ? InitialQuantityOf(key) : last.ValueOr(key), sent.ValueOr(key),
                                 server.ValueOr(key));
    }
    return merged;
}

/// How far a lesson has come is kept as the quantity of an item.
bool HasReached(const InventoryData& inventory, const DialogSequence& lesson, int element)
{
    return inventory.UnlockableMap.ValueOr(lesson.Key()) && inventory.InventoryMap.ValueOr(lesson.Key()) >= element;
}

bool HasBoostUsed(const DialogSequence& lesson)
{
    const auto usesBoost = [](const DialogElement& element) {
        return element.triggerToAdvance == AdvancementTrigger::ActiveBoostUsed;
    };
    return std::ranges::any_of(lesson.Elements, usesBoost);
}

/// What a lesson gives, two devices may both have given, and the quantities have added it up. A boost that the lesson
/// has the player use stays, since each device uses its own.
void TakeBackSecondRewards(const InventoryData& last, const InventoryData& sent, const InventoryData& server,
                           PersistableIntDictionary& merged)
{
    for (const DialogSequence* lesson : DialogSequences::All()->Items()) {
        if (HasBoostUsed(*lesson)) {
            continue;
        }
        for (int element = 0; element < lesson->ElementCount(); ++element) {
            if (HasReached(last, *lesson, element) || !HasReached(sent, *lesson, element) ||
                !HasReached(server, *lesson, element)) {
                continue;
            }
            for (const auto& [item, quantity] : lesson->Elements[static_cast<std::size_t>(element)].ItemRewards) {
                merged[item->Key()] = std::max(0, merged.ValueOr(item->Key()) - quantity);
            }
        }
    }
}

} // namespace

void InventoryData::Describe(Engine::Fields<InventoryData>& fields)
{
    fields.Add("InventoryMap", &InventoryData::InventoryMap);
    fields.Add("UnlockableMap", &InventoryData::UnlockableMap);
    fields.Add("UpgradeMap", &InventoryData::UpgradeMap);
    fields.Add("CompletedMap", &InventoryData::CompletedMap);
}

InventoryData InventoryData::InventoryResolve(const InventoryData& last, const InventoryData& sent,
                                              const InventoryData& server)
{
    InventoryData merged;
    merged.InventoryMap = MergeQuantities(last.InventoryMap, sent.InventoryMap, server.InventoryMap);
    merged.UnlockableMap = UnionOfAll(last.UnlockableMap, sent.UnlockableMap, server.UnlockableMap);
    merged.UpgradeMap = MergeQuantities(last.UpgradeMap, sent.UpgradeMap, server.UpgradeMap);
    merged.CompletedMap = UnionOfAll(last.CompletedMap, sent.CompletedMap, server.CompletedMap);
    if (VarnokStorage::inventoryMergeType.Current() == InventoryMergeType::ApplyLocalDelta) {
        TakeBackSecondRewards(last, sent, server, merged.InventoryMap);
    }
    return merged;
}

} // namespace Tessarine::Meta
