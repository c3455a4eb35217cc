#pragma once

#include "engine/util/OrderedMap.h"

#include <vector>

namespace Tessarine {

/// A map from a key to a list of values. Keys and values keep the order in which they were added.
template <class Key, class Value>
class MultiMap {
public:
    void Add(const Key& key, Value value) { dictionary[key].push_back(std::move(value)); }

    /// A missing key is added with an empty list, which invalidates the lists handed out before.
    std::vector<Value>& operator[](const Key& key) { return dictionary[key]; }

    std::vector<Key> Keys() const { return dictionary.Keys(); }

    auto begin() const { return dictionary.begin(); }
    auto end() const { return dictionary.end(); }

private:
    Engine::OrderedMap<Key, std::vector<Value>> dictionary;
};

} // namespace Tessarine
