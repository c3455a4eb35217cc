#pragma once

#include <algorithm>
#include <bit>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <vector>

namespace Engine::Detail {

/// The storage shared by OrderedMap and OrderedSet: entries side by side in insertion order. A small table is
/// searched from end to end; a larger one gains a hash index if its key has a std::hash.
template <class Key, class Entry, class KeyOf>
class OrderedTable {
public:
    using key_type = Key;
    using value_type = Entry;
    using size_type = std::size_t;

    size_type size() const { return entries.size(); }
    bool empty() const { return entries.empty(); }
    bool contains(const Key& key) const { return PositionOf(key) != size(); }
    size_type count(const Key& key) const { return contains(key) ? 1 : 0; }
    void reserve(size_type capacity) { entries.reserve(capacity); }

    void clear()
    {
        entries.clear();
        slots.clear();
    }

    /// Removes an entry and keeps the order of the rest. Returns how many were removed.
    size_type erase(const Key& key)
    {
        const size_type position = PositionOf(key);
        if (position == size()) {
            return 0;
        }
        erase(entries.cbegin() + position);
        return 1;
    }

    auto erase(typename std::vector<Entry>::const_iterator where)
    {
        const auto next = entries.erase(where);
        Reindex();
        return next;
    }

    template <class Predicate>
    size_type erase_if(Predicate predicate)
    {
        const size_type removed = std::erase_if(entries, predicate);
        Reindex();
        return removed;
    }

protected:
    /// size() when the key is absent.
    size_type PositionOf(const Key& key) const
    {
        if constexpr (IsHashable()) {
            if (!slots.empty()) {
                return IndexedPositionOf(key);
            }
        }
        size_type position = 0;
        while (position < size() && !(KeyOf{}(entries[position]) == key)) {
            ++position;
        }
        return position;
    }

    template <class... Args>
    void Append(Args&&... args)
    {
        entries.emplace_back(std::forward<Args>(args)...);
        if (size() * 2 > slots.size()) {
            Reindex();
        } else {
            Index(size() - 1);
        }
    }

    std::vector<Entry> entries;

private:
    static constexpr size_type LARGEST_UNINDEXED = 16;
    static constexpr uint32_t VACANT = UINT32_MAX;

    static constexpr bool IsHashable()
    {
        return requires(const Key& key)
        {
            std::hash<Key>{}(key);
        };
    }

    size_type FirstSlot(const Key& key) const
    {
        // Pointers and small integers hash to themselves, so their bits are spread first.
        constexpr uint64_t GOLDEN_RATIO = 0x9E3779B97F4A7C15;
        return (std::hash<Key>{}(key)*GOLDEN_RATIO >> 32) & (slots.size() - 1);
    }

    size_type NextSlot(size_type slot) const { return (slot + 1) & (slots.size() - 1); }

    size_type IndexedPositionOf(const Key& key) const
    {
        for (size_type slot = FirstSlot(key); slots[slot] != VACANT; slot = NextSlot(slot)) {
            if (KeyOf{}(entries[slots[slot]]) == key) {
                return slots[slot];
            }
        }
        return size();
    }

    void Index([[maybe_unused]] size_type position)
    {
        if constexpr (IsHashable()) {
            size_type slot = FirstSlot(KeyOf{}(entries[position]));
            while (slots[slot] != VACANT) {
                slot = NextSlot(slot);
            }
            slots[slot] = static_cast<uint32_t>(position);
        }
    }

    void Reindex()
    {
        slots.clear();
        if (!IsHashable() || size() <= LARGEST_UNINDEXED) {
            return;
        }
        slots.resize(std::bit_ceil(size() * 3), VACANT);
        for (size_type position = 0; position < size(); ++position) {
            Index(position);
        }
    }

    std::vector<uint32_t> slots;
};

} // namespace Engine::Detail
