#pragma once

#include <algorithm>
#include <cstddef>
#include <ranges>
#include <stdexcept>
#include <vector>

// A board has about a hundred cells and its sets rarely hold more than twenty. At that size scanning an array of
// pointers beats hashing them, and it makes every order independent of addresses: same seed, same game.

namespace Tessarine::Model {

/// A small set that keeps its members in the order in which they were added.
template <class T>
class SmallSet {
public:
    SmallSet() = default;

    template <std::ranges::range Range>
    explicit SmallSet(const Range& range)
    {
        AddRange(range);
    }

    /// Answers false when the item was a member already.
    bool Add(const T& item)
    {
        if (Contains(item)) {
            return false;
        }
        items.push_back(item);
        return true;
    }

    template <std::ranges::range Range>
    void AddRange(const Range& range)
    {
        for (const T& item : range) {
            Add(item);
        }
    }

    bool Remove(const T& item) { return std::erase(items, item) > 0; }
    bool Contains(const T& item) const { return std::find(items.begin(), items.end(), item) != items.end(); }
    const std::vector<T>& Items() const { return items; }

    void clear() { items.clear(); }
    void reserve(std::size_t capacity) { items.reserve(capacity); }
    bool empty() const { return items.empty(); }
    std::size_t size() const { return items.size(); }
    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }

private:
    std::vector<T> items;
};

/// A small set whose members can be read by position. The next member added takes the place freed last.
/// T's default value marks a free place, so it is never a member.
template <class T>
class RandomAccessHashSet {
public:
    bool Add(const T& item)
    {
        if (item == T() || Contains(item)) {
            return false;
        }
        if (freeSlots.empty()) {
            slots.push_back(item);
        } else {
            slots[freeSlots.back()] = item;
            freeSlots.pop_back();
        }
        return true;
    }

    bool Remove(const T& item)
    {
        const auto slot = std::find(slots.begin(), slots.end(), item);
        if (slot == slots.end()) {
            return false;
        }
        *slot = T();
        freeSlots.push_back(static_cast<std::size_t>(slot - slots.begin()));
        if (empty()) {
            clear();
        }
        return true;
    }

    bool Contains(const T& item) const { return std::find(slots.begin(), slots.end(), item) != slots.end(); }

    /// The member at a position of the iteration order; throws std::out_of_range when there is none.
    T operator[](int position) const
    {
        for (const T& slot : slots) {
            if (slot != T() && position-- == 0) {
                return slot;
            }
        }
        throw std::out_of_range("no member at that position of the set");
    }

    /// A copy of the members in iteration order.
    std::vector<T> Items() const
    {
        std::vector<T> items;
        std::ranges::copy_if(slots, std::back_inserter(items), [](const T& slot) { return slot != T(); });
        return items;
    }

    void clear()
    {
        slots.clear();
        freeSlots.clear();
    }

    bool empty() const { return size() == 0; }
    std::size_t size() const { return slots.size() - freeSlots.size(); }

private:
    std::vector<T> slots;
    std::vector<std::size_t> freeSlots;
};

/// A collection kept for its buffer: it is lent out empty and emptied again when the loan ends, however it ends.
template <class Collection>
class Scratchpad {
public:
    class Loan {
    public:
        explicit Loan(Collection& lent) : lent(lent) {}
        Loan(const Loan&) = delete;
        Loan& operator=(const Loan&) = delete;
        ~Loan() { lent.clear(); }

        Collection& operator*() const { return lent; }
        Collection* operator->() const { return &lent; }

    private:
        Collection& lent;
    };

    explicit Scratchpad(std::size_t capacity = 0) { collection.reserve(capacity); }

    [[nodiscard]] Loan Borrow() { return Loan(collection); }

private:
    Collection collection;
};

template <class T>
using ScratchpadList = Scratchpad<std::vector<T>>;

template <class T>
using ScratchpadHashSet = Scratchpad<SmallSet<T>>;

class ModelCell;
using CellSet = SmallSet<ModelCell*>;

} // namespace Tessarine::Model
