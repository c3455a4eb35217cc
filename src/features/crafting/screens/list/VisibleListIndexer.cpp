/*
 * Keeps a window of row indexes as two inclusive bounds and moves it in steps. Each move sets one
 * bound and derives the other from visibleCount, so the window keeps its width. In a looping list,
 * a bound that runs over one end is wrapped to the other.
 */
#include "features/crafting/screens/list/VisibleListIndexer.h"

#include <algorithm>

namespace Tessarine {

// With 10 rows and 4 visible the window starts as 0..3. With no rows the last index is -1, so the
// window is empty. visibleCount has to be declared before lastVisibleDataIndex, which is
// initialized from it.
VisibleListIndexer::VisibleListIndexer(int rowCount, int visibleItems, int step)
    : dataSize(rowCount), visibleCount(std::min(rowCount, visibleItems)), increment(step),
      lastVisibleDataIndex(visibleCount - 1)
{
}

std::vector<int> VisibleListIndexer::GetVisibleDataIndexes() const
{
    std::vector<int> indexes;
    for (int index = firstVisibleDataIndex; index <= lastVisibleDataIndex; ++index) {
        indexes.push_back(index);
    }
    return indexes;
}

bool VisibleListIndexer::MoveForward()
{
    if (!loopingContent && lastVisibleDataIndex >= dataSize - 1) {
        return false;
    }
    // From 0..3 with a step of 1, last becomes 4 and first becomes 4 - 4 + 1 = 1.
    lastVisibleDataIndex += increment;
    WrapIndexWithinBounds(lastVisibleDataIndex);
    UpdateFirstIndex();
    return true;
}

bool VisibleListIndexer::MoveBack()
{
    if (!loopingContent && firstVisibleDataIndex < 1) {
        return false;
    }
    SetFirstVisibleDataIndex(firstVisibleDataIndex - increment);
    return true;
}

void VisibleListIndexer::SetFirstVisibleDataIndex(int index)
{
    firstVisibleDataIndex = index;
    WrapIndexWithinBounds(firstVisibleDataIndex);
    UpdateLastIndex();
}

void VisibleListIndexer::UpdateFirstIndex()
{
    firstVisibleDataIndex = lastVisibleDataIndex - visibleCount + 1;
    WrapIndexWithinBounds(firstVisibleDataIndex);
}

void VisibleListIndexer::UpdateLastIndex()
{
    lastVisibleDataIndex = firstVisibleDataIndex + visibleCount - 1;
    WrapIndexWithinBounds(lastVisibleDataIndex);
}

// Corrects by one dataSize at most: with 10 rows, 11 becomes 1 and -1 becomes 9.
void VisibleListIndexer::WrapIndexWithinBounds(int& index) const
{
    if (loopingContent && index < 0) {
        index += dataSize;
    } else if (loopingContent && index >= dataSize) {
        index -= dataSize;
    }
}

} // namespace Tessarine
