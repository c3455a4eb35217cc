/*
 * Pairs a vector, which keeps order and duplicates, with a bit set that answers membership
 * questions without a search. `Add` and `Clear` are the only places that change them, and both
 * change the two together. Single entries cannot be removed, so the set always matches the vector.
 */
#pragma once

#include "content/descriptors/DescriptorSet.h"

#include <initializer_list>
#include <vector>

namespace Tessarine {

/// Descriptors in the order they were added, duplicates included, with a set of them for quick tests.
class DescriptorList {
public:
    DescriptorList() = default;
    DescriptorList(std::initializer_list<const Descriptor*> descriptors) { AddRange(descriptors); }
    explicit DescriptorList(const DescriptorSequence auto& descriptors) { AddRange(descriptors); }

    // Counts duplicates: after adding one descriptor twice this is 2, while `Set().Count()` is 1.
    int Count() const { return static_cast<int>(list.size()); }
    bool Empty() const { return list.empty(); }
    // Not range-checked; the position must be from 0 to `Count()` - 1.
    const Descriptor* operator[](int position) const { return list[static_cast<std::size_t>(position)]; }
    const DescriptorSet& Set() const { return set; }

    void Add(const Descriptor* descriptor)
    {
        list.push_back(descriptor);
        // Reads the descriptor's id, so the descriptor must not be null and its id must lie from 1
        // to `DescriptorSet::CAPACITY`.
        set.Add(descriptor);
    }

    // Do not pass this list itself: adding to the vector can invalidate the iterators of the walk.
    void AddRange(const DescriptorSequence auto& descriptors)
    {
        for (const Descriptor* descriptor : descriptors) {
            Add(descriptor);
        }
    }

    void Clear()
    {
        list.clear();
        set.Clear();
    }

    bool Contains(const Descriptor* descriptor) const { return set.Contains(descriptor); }
    bool Intersects(const DescriptorList& other) const { return set.Intersects(other.set); }
    // Collects a plain sequence into a temporary set first; another `DescriptorList` takes the
    // overload above and skips that.
    bool Intersects(const DescriptorSequence auto& descriptors) const { return set.Intersects(descriptors); }

    auto begin() const { return list.begin(); }
    auto end() const { return list.end(); }

private:
    std::vector<const Descriptor*> list;
    DescriptorSet set;
};

} // namespace Tessarine
