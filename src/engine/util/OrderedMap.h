/*
 * Maps keys to values on top of OrderedTable, which keeps the pairs in order and finds them by a
 * scan or a hash index. Lookups build on PositionOf, which answers size() for an absent key, so
 * that find then gives end(). Additions pass through try_emplace, which keeps keys unique.
 * Iterators expose the key as mutable, but changing it would leave the index filed under the old
 * hash.
 */
#pragma once

#include "engine/util/OrderedTable.h"

#include <initializer_list>
#include <stdexcept>
#include <tuple>
#include <utility>

namespace Engine {

namespace Detail {
struct FirstOfPair {
    const auto& operator()(const auto& pair) const { return pair.first; }
};
} // namespace Detail

/// A map that iterates in insertion order. Keys need only ==, and must not be changed in place.
/// As with a vector, adding or erasing invalidates iterators and references.
template <class Key, class Value>
class OrderedMap : public Detail::OrderedTable<Key, std::pair<Key, Value>, Detail::FirstOfPair> {
public:
    using mapped_type = Value;
    using value_type = std::pair<Key, Value>;
    using iterator = typename std::vector<value_type>::iterator;
    using const_iterator = typename std::vector<value_type>::const_iterator;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<value_type> pairs)
    {
        // When a key is repeated, its first value stays.
        for (const value_type& pair : pairs) {
            insert(pair);
        }
    }

    iterator begin() { return this->entries.begin(); }
    iterator end() { return this->entries.end(); }
    const_iterator begin() const { return this->entries.begin(); }
    const_iterator end() const { return this->entries.end(); }

    iterator find(const Key& key) { return begin() + this->PositionOf(key); }
    const_iterator find(const Key& key) const { return begin() + this->PositionOf(key); }

    /// The key's value, or null.
    Value* TryGet(const Key& key) { return const_cast<Value*>(std::as_const(*this).TryGet(key)); }
    const Value* TryGet(const Key& key) const
    {
        const auto found = find(key);
        return found == end() ? nullptr : &found->second;
    }

    // Returns a copy, so the result outlives changes to the map, and a temporary fallback cannot
    // dangle.
    Value ValueOr(const Key& key, Value fallback = {}) const
    {
        const Value* value = TryGet(key);
        return value ? *value : fallback;
    }

    // The const overload does the search. Casting const away is allowed because this overload runs
    // only on a map that is not const.
    Value& at(const Key& key) { return const_cast<Value&>(std::as_const(*this).at(key)); }
    const Value& at(const Key& key) const
    {
        const Value* value = TryGet(key);
        if (!value) {
            throw std::out_of_range("The key is not in the map");
        }
        return *value;
    }

    // Even a mere read adds a value-initialized entry for an absent key, which may move the other
    // entries; TryGet looks without adding.
    Value& operator[](const Key& key) { return try_emplace(key).first->second; }

    /// Adds an entry unless the key is present; the flag tells whether it did.
    template <class... Args>
    std::pair<iterator, bool> try_emplace(const Key& key, Args&&... args)
    {
        const std::size_t position = this->PositionOf(key);
        const bool isNew = position == this->size();
        if (isNew) {
            // Builds key and value in place from separate argument lists. When the key is present,
            // the arguments are not forwarded, so a value passed as an rvalue is not moved from
            // here.
            this->Append(std::piecewise_construct, std::forward_as_tuple(key),
                         std::forward_as_tuple(std::forward<Args>(args)...));
        }
        // The iterator is made after Append, which may reallocate. The position still holds,
        // because a new entry goes to the old size().
        return {begin() + position, isNew};
    }

    std::pair<iterator, bool> emplace(const Key& key, Value value) { return try_emplace(key, std::move(value)); }
    // Only the value is moved; the key is copied into the new entry.
    std::pair<iterator, bool> insert(value_type pair) { return try_emplace(pair.first, std::move(pair.second)); }

    /// A key that is present keeps its place.
    std::pair<iterator, bool> insert_or_assign(const Key& key, Value value)
    {
        const auto found = find(key);
        if (found == end()) {
            return try_emplace(key, std::move(value));
        }
        // Only the value changes, so positions and the hash index stay valid.
        found->second = std::move(value);
        return {found, false};
    }

    std::vector<Key> Keys() const
    {
        // Being a copy, the list can be walked while entries are added to or erased from the map.
        std::vector<Key> keys;
        keys.reserve(this->size());
        for (const value_type& pair : *this) {
            keys.push_back(pair.first);
        }
        return keys;
    }

    std::vector<Value> Values() const
    {
        std::vector<Value> values;
        values.reserve(this->size());
        for (const value_type& pair : *this) {
            values.push_back(pair.second);
        }
        return values;
    }

    /// The same entries in the same order.
    bool operator==(const OrderedMap& other) const { return this->entries == other.entries; }
};

} // namespace Engine
