/*
 * Walks a set's bits in ascending order and turns each index back into a descriptor.
 */
#include "content/descriptors/DescriptorSet.h"

#include "content/descriptors/Descriptors.h"

namespace Tessarine {

Descriptor* DescriptorSet::Enumerator::operator*() const
{
    // An index is the id minus one, which is the list position only because `Descriptors` checks
    // the ids. The end enumerator must not be dereferenced.
    return Descriptors::All()->AllItems[static_cast<std::size_t>(index)];
}

std::vector<Descriptor*> DescriptorSet::ToArray() const
{
    return {begin(), end()};
}

int DescriptorSet::NextFrom(int index) const
{
    constexpr int wordBits = WORD_BITS;
    // Each step jumps to the start of the next word. With only bit 70 set, a search from 3 finds
    // nothing, moves on by 61 to 64, and returns 64 + 6.
    for (; index < CAPACITY; index += wordBits - index % wordBits) {
        if (const std::uint64_t rest = Word(index) >> (index % wordBits)) {
            return index + std::countr_zero(rest);
        }
    }
    return CAPACITY;
}

int DescriptorSet::Highest() const
{
    // Bit 70 is bit 6 of the second word, so its width is 7 and the result 64 + 7 - 1 = 70. An
    // empty set gives 0 - 1 = -1.
    const auto used = storage[1] != 0 ? WORD_BITS + std::bit_width(storage[1]) : std::bit_width(storage[0]);
    return static_cast<int>(used) - 1;
}

} // namespace Tessarine
