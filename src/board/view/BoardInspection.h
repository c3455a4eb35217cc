#pragma once

#include "board/view/ViewFwd.h"

#include <string>

// What tests and tools ask of a board to see that it is sound, and the hint to see that it is still.

namespace Tessarine::View {

/// The board is at rest, and no piece is still bouncing.
bool IsStill(const ViewBoard& board);

/// One line for each way in which the views of a still board differ from its model.
std::vector<std::string> FindViewsOutOfPlace(const ViewBoard& board);

/// The classes of the actions that play or wait, for a board that does not come to rest.
std::string DescribeWaitingActions(ViewBoard& board);

} // namespace Tessarine::View
