#pragma once

#include "engine/reflect/Fields.h"
#include "engine/time/DateTime.h"
#include "engine/util/OrderedMap.h"

#include <algorithm>
#include <string>

namespace Tessarine::Persistence {

/// A dictionary in a saved record. The marked form stores it as two parallel lists, the object form as an object.
template <class T>
using PersistableDictionary = Engine::OrderedMap<std::string, T>;

using PersistableBoolDictionary = PersistableDictionary<bool>;
using PersistableIntDictionary = PersistableDictionary<int>;
using PersistableStringDictionary = PersistableDictionary<std::string>;

/// Saved date text; the earliest date for text that is no date.
inline Engine::DateTime ParseSavedDate(const std::string& text)
{
    return Engine::DateTime::Parse(text).value_or(Engine::DateTime::MinValue());
}

/// `defaultDate` is for a missing key only: a stored text that is no date gives the earliest date.
inline Engine::DateTime TryGetValueAsDateTime(const PersistableStringDictionary& dictionary, const std::string& key,
                                              Engine::DateTime defaultDate)
{
    const std::string* text = dictionary.TryGet(key);
    return text ? ParseSavedDate(*text) : defaultDate;
}

/// The keys of both, those of `first` first. A key of both gets `combine(in first, in second)`.
template <class T, class Combine>
PersistableDictionary<T> Union(PersistableDictionary<T> first, const PersistableDictionary<T>& second, Combine combine)
{
    for (const auto& [key, value] : second) {
        const T* present = first.TryGet(key);
        first.insert_or_assign(key, present ? T(combine(*present, value)) : value);
    }
    return first;
}

/// A Union that keeps the larger value.
template <class T>
PersistableDictionary<T> UnionOfLargest(const PersistableDictionary<T>& first, const PersistableDictionary<T>& second)
{
    return Union(first, second, [](const T& a, const T& b) { return std::max(a, b); });
}

/// A value that may be absent, saved as a record of its two fields.
template <class T>
struct PersistableNullable {
    static void Describe(Engine::Fields<PersistableNullable>& fields)
    {
        fields.Add("HasValue", &PersistableNullable::HasValue);
        fields.Add("Value", &PersistableNullable::Value);
    }

    PersistableNullable() = default;
    PersistableNullable(T value) : HasValue(true), Value(value) {}

    bool HasValue = false;
    T Value{};
};

using PersistableNullableBool = PersistableNullable<bool>;
using PersistableNullableInt = PersistableNullable<int>;

} // namespace Tessarine::Persistence
