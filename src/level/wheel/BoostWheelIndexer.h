#pragma once

namespace Tessarine {

/// A window onto a ring. Both of its ends are inside it.
class BoostWheelIndexer {
public:
    BoostWheelIndexer() = default;
    BoostWheelIndexer(int size, int count) : dataSize(size), visibleCount(count), rightIndex(count) {}

    int LeftIndex() const { return leftIndex; }
    int RightIndex() const { return rightIndex; }

    void SetCenter(int index)
    {
        leftIndex = WrapIndexWithinBounds(index - visibleCount / 2);
        rightIndex = WrapIndexWithinBounds(index + visibleCount / 2);
    }

    void Shift(int amount)
    {
        leftIndex = WrapIndexWithinBounds(leftIndex + amount);
        rightIndex = WrapIndexWithinBounds(rightIndex + amount);
    }

    /// For an index that is less than one turn outside the ring.
    int WrapIndexWithinBounds(int index) const
    {
        if (index < 0) {
            return index + dataSize;
        }
        return index >= dataSize ? index - dataSize : index;
    }

private:
    int dataSize = 0;
    int visibleCount = 0;
    int leftIndex = 0;
    int rightIndex = 0;
};

} // namespace Tessarine
