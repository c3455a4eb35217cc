#pragma once

#include <vector>

namespace Tessarine {

/// A window that moves in steps over the rows of a list. Both of its bounds are inside it.
class VisibleListIndexer {
public:
    VisibleListIndexer() = default;
    VisibleListIndexer(int rowCount, int visibleItems, int step);

    int FirstVisibleDataIndex() const { return firstVisibleDataIndex; }
    int LastVisibleDataIndex() const { return lastVisibleDataIndex; }
    std::vector<int> GetVisibleDataIndexes() const;

    // Both are false at the list's end.
    bool MoveForward();
    bool MoveBack();

    void SetFirstVisibleDataIndex(int index);
    // Each sets one bound by the other.
    void UpdateFirstIndex();
    void UpdateLastIndex();

    /// Only in a list that loops, and only from within one round.
    void WrapIndexWithinBounds(int& index) const;

    bool loopingContent = false;

private:
    int dataSize = 0;
    int visibleCount = 0;
    int increment = 1;
    int firstVisibleDataIndex = 0;
    int lastVisibleDataIndex = -1;
};

} // namespace Tessarine
