/*
 * Asks for a match search unless all dirty cells are busy; an empty set asks for none.
 */
#include "board/model/CascadeContext.h"

#include "board/model/ModelCell.h"

namespace Tessarine::Model {

bool CascadeContext::WantsMatchDetection() const
{
    return !std::ranges::all_of(DirtyMatchCells, &ModelCell::IsBusy);
}

} // namespace Tessarine::Model
