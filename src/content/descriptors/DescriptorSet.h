#pragma once

#include "content/descriptors/Descriptor.h"

#include <array>
#include <bit>
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <iterator>
#include <vector>

namespace Tessarine {

/// Anything that a range-for walks as descriptors.
template <class T>
concept DescriptorSequence = requires(const T& sequence)
{
    {
        *std::begin(sequence)
        } -> std::convertible_to<const Descriptor*>;
};

/// A set of descriptors as a bit for each id. It is two words, so copy it freely: nothing but `ToArray` allocates.
class DescriptorSet {
public:
    /// The highest id that a set can hold; the descriptor map refuses a longer list.
    static constexpr int CAPACITY = 128;

    /// Walks the members by ascending id. Changes to the set are seen when the walk reaches them, but it never
    /// goes beyond the member that was highest when it began.
    class Enumerator {
    public:
        using iterator_category = std::forward_iterator_tag;
        using value_type = Descriptor*;
        using difference_type = std::ptrdiff_t;
        using pointer = void;
        using reference = Descriptor*;

        Enumerator() = default;
        explicit Enumerator(const DescriptorSet& set) : set(&set), index(set.NextFrom(0)), limit(set.Highest()) {}

        Descriptor* operator*() const;
        bool operator==(const Enumerator& other) const { return index == other.index; }

        Enumerator& operator++()
        {
            const int next = set->NextFrom(index + 1);
            index = next <= limit ? next : CAPACITY;
            return *this;
        }

        Enumerator operator++(int)
        {
            const Enumerator before = *this;
            ++*this;
            return before;
        }

    private:
        const DescriptorSet* set = nullptr;
        int index = CAPACITY;
        int limit = 0;
    };

    DescriptorSet() = default;
    DescriptorSet(std::initializer_list<const Descriptor*> descriptors) { UnionWith(descriptors); }
    explicit DescriptorSet(const Descriptor* descriptor) { Add(descriptor); }
    explicit DescriptorSet(const DescriptorSequence auto& descriptors) { UnionWith(descriptors); }

    bool operator==(const DescriptorSet&) const = default;

    bool Empty() const { return (storage[0] | storage[1]) == 0; }
    int Count() const { return std::popcount(storage[0]) + std::popcount(storage[1]); }
    void Clear() { storage = {}; }

    /// No set contains a null descriptor.
    bool Contains(const Descriptor* descriptor) const { return descriptor && Contains(IndexOf(descriptor)); }

    /// `index` is a descriptor's id minus one.
    bool Contains(int index) const { return index >= 0 && index < CAPACITY && (Word(index) & Bit(index)) != 0; }

    void Add(const Descriptor* descriptor) { Word(IndexOf(descriptor)) |= Bit(IndexOf(descriptor)); }
    void Add(const DescriptorSet& other) { UnionWith(other); }

    /// True when the descriptor was a member.
    bool Remove(const Descriptor* descriptor)
    {
        if (!Contains(descriptor)) {
            return false;
        }
        Word(IndexOf(descriptor)) &= ~Bit(IndexOf(descriptor));
        return true;
    }

    void UnionWith(const DescriptorSet& other)
    {
        storage = {storage[0] | other.storage[0], storage[1] | other.storage[1]};
    }

    void UnionWith(const DescriptorSequence auto& descriptors)
    {
        for (const Descriptor* descriptor : descriptors) {
            Add(descriptor);
        }
    }

    void IntersectWith(const DescriptorSet& other)
    {
        storage = {storage[0] & other.storage[0], storage[1] & other.storage[1]};
    }

    void IntersectWith(const DescriptorSequence auto& descriptors) { IntersectWith(DescriptorSet(descriptors)); }

    void ExceptWith(const DescriptorSet& other)
    {
        storage = {storage[0] & ~other.storage[0], storage[1] & ~other.storage[1]};
    }

    bool Intersects(const DescriptorSet& other) const
    {
        return ((storage[0] & other.storage[0]) | (storage[1] & other.storage[1])) != 0;
    }

    bool Intersects(const DescriptorSequence auto& descriptors) const { return Intersects(DescriptorSet(descriptors)); }

    /// The members by ascending id.
    std::vector<Descriptor*> ToArray() const;

    Enumerator begin() const { return Enumerator(*this); }
    Enumerator end() const { return {}; }

private:
    static constexpr unsigned WORD_BITS = 64;

    static int IndexOf(const Descriptor* descriptor) { return descriptor->IntValue() - 1; }
    static std::uint64_t Bit(int index) { return std::uint64_t{1} << (static_cast<unsigned>(index) % WORD_BITS); }
    std::uint64_t Word(int index) const { return storage[static_cast<unsigned>(index) / WORD_BITS]; }
    std::uint64_t& Word(int index) { return storage[static_cast<unsigned>(index) / WORD_BITS]; }

    /// The first member's index at or after `index`, or `CAPACITY`.
    int NextFrom(int index) const;

    /// The last member's index, or -1.
    int Highest() const;

    std::array<std::uint64_t, CAPACITY / WORD_BITS> storage{};
};

} // namespace Tessarine
