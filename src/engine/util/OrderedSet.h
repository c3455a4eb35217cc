#pragma once

#include "engine/util/OrderedTable.h"

#include <initializer_list>
#include <utility>

namespace Engine {

/// A set that iterates in insertion order. Items need only ==. Adding or erasing invalidates iterators.
template <class Item>
class OrderedSet : public Detail::OrderedTable<Item, Item, std::identity> {
public:
    using const_iterator = typename std::vector<Item>::const_iterator;
    using iterator = const_iterator;

    OrderedSet() = default;
    OrderedSet(std::initializer_list<Item> items) { insert(items.begin(), items.end()); }
    template <class Iterator>
    OrderedSet(Iterator first, Iterator last)
    {
        insert(first, last);
    }

    iterator begin() const { return this->entries.begin(); }
    iterator end() const { return this->entries.end(); }
    iterator find(const Item& item) const { return begin() + this->PositionOf(item); }
    const Item& front() const { return this->entries.front(); }
    const Item& back() const { return this->entries.back(); }
    const Item& operator[](std::size_t position) const { return this->entries[position]; }
    const std::vector<Item>& Items() const { return this->entries; }

    /// Adds an item unless it is present; the flag tells whether it did.
    std::pair<iterator, bool> insert(Item item)
    {
        const std::size_t position = this->PositionOf(item);
        const bool isNew = position == this->size();
        if (isNew) {
            this->Append(std::move(item));
        }
        return {begin() + position, isNew};
    }

    template <class Iterator>
    void insert(Iterator first, Iterator last)
    {
        for (; first != last; ++first) {
            insert(*first);
        }
    }

    /// The same items in the same order.
    bool operator==(const OrderedSet& other) const { return this->entries == other.entries; }
};

} // namespace Engine
