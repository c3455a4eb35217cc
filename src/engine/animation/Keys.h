#pragma once

#include <algorithm>
#include <vector>

#include "engine/animation/Easing.h"
#include "engine/core/Json.h"
#include "engine/reflect/TypeOf.h"

// What curves and animation tracks share: keys with a time and an ease.
namespace Engine {

/// The keys on both sides of a moment, and the eased progress from one to the other.
template <class Key>
struct KeySpan {
    const Key& from;
    const Key& to;
    float progress;
};

/// `keys` is sorted and not empty.
template <class Key>
KeySpan<Key> SpanAt(const std::vector<Key>& keys, float time)
{
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin() || next == keys.end()) {
        const Key& held = next == keys.begin() ? keys.front() : keys.back();
        return {held, held, 0};
    }
    const Key& previous = *(next - 1);
    return {previous, *next, Evaluate(next->ease, InverseLerp(previous.time, next->time, time))};
}

/// Reads [[time, value], [time, value, "Ease"], ...]; `readValue(key, json)` takes each value.
template <class Key, class ReadValue>
std::vector<Key> ReadKeys(const Json& json, ReadContext& context, ReadValue readValue)
{
    std::vector<Key> keys;
    for (const Json& item : json) {
        if (!item.is_array() || item.size() < 2 || item.size() > 3) {
            throw DataError("a key is [time, value] or [time, value, \"Ease\"]");
        }
        Key& key = keys.emplace_back();
        TypeOf<float>().Read(&key.time, item[0], context);
        readValue(key, item[1]);
        if (item.size() == 3) {
            TypeOf<Ease>().Read(&key.ease, item[2], context);
        }
    }
    if (!std::ranges::is_sorted(keys, {}, &Key::time)) {
        throw DataError("the keys are not in order of time");
    }
    return keys;
}

} // namespace Engine
