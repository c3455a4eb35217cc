#pragma once

#include "board/model/Collections.h"
#include "board/model/ModelFwd.h"

namespace Tessarine::Model {

/// The cells that the cascade still has to search for matches.
class CascadeContext {
public:
    bool HasDirtyCells() const { return !DirtyMatchCells.empty(); }
    /// True once the view has caught up with at least one of the cells.
    bool WantsMatchDetection() const;

    CellSet DirtyMatchCells;
};

} // namespace Tessarine::Model
