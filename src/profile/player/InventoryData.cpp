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

/// The element that a lesson has come to is kept as the quantity of an item. -1 before it begins.
int ElementReached(const InventoryData& inventory, const DialogSequence& lesson)
{
    return inventory.UnlockableMap.ValueOr(lesson.Key()) ? inventory.InventoryMap.ValueOr(lesson.Key()) : -1;
}

void AddQuantity(const std::string& key, int quantity, PersistableIntDictionary& quantities)
{
    quantities[key] = quantities.ValueOr(key, InitialQuantityOf(key)) + quantity;
}

/// Adds what a lesson has given on both devices since they parted, and takes the boost that it has had used on both.
void AddShared(const DialogSequence& lesson, const InventoryData& last, const InventoryData& sent,
               const InventoryData& server, PersistableIntDictionary& quantities)
{
    const int known = ElementReached(last, lesson);
    const int ours = ElementReached(sent, lesson);
    const int theirs = ElementReached(server, lesson);
    // A lesson that is open here will yet have its boost used.
    const int oursInTheEnd = lesson.IsRunning() ? lesson.ElementCount() : ours;
    for (int index = 0; index < lesson.ElementCount(); ++index) {
        const DialogElement& element = lesson.Elements[static_cast<std::size_t>(index)];
        if (index > known && index <= std::min(ours, theirs)) {
            for (const auto& [item, quantity] : element.ItemRewards) {
                AddQuantity(item->Key(), quantity, quantities);
            }
        }
        const bool usesBoost = element.triggerToAdvance == AdvancementTrigger::ActiveBoostUsed;
        if (usesBoost && index >= known && index < std::min(oursInTheEnd, theirs)) {
            AddQuantity(element.triggerParams.at(0), -1, quantities);
        }
    }
}

/// The common ancestor's quantities, as if the two devices had been told together what both have been told since. So
/// what a lesson gives and has the player use counts once.
PersistableIntDictionary WithSharedLessons(const InventoryData& last, const InventoryData& sent,
                                           const InventoryData& server)
{
    PersistableIntDictionary quantities = last.InventoryMap;
    for (const DialogSequence* lesson : DialogSequences::All()->Items()) {
        AddShared(*lesson, last, sent, server, quantities);
    }
    return quantities;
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
    merged.InventoryMap =
        MergeQuantities(WithSharedLessons(last, sent, server), sent.InventoryMap, server.InventoryMap);
    merged.UnlockableMap = UnionOfAll(last.UnlockableMap, sent.UnlockableMap, server.UnlockableMap);
    merged.UpgradeMap = MergeQuantities(last.UpgradeMap, sent.UpgradeMap, server.UpgradeMap);
    merged.CompletedMap = UnionOfAll(last.CompletedMap, sent.CompletedMap, server.CompletedMap);
    return merged;
}

} // namespace Tessarine::Meta
