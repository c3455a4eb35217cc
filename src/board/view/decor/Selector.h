#pragma once

#include "board/view/ViewFwd.h"
#include "engine/scene/Component.h"

namespace Tessarine::View {

/// The marker on the cell whose piece the player has touched.
class Selector : public Engine::Component {
public:
    /// Does nothing for an empty cell.
    void Select(CellHandle cell);
    /// Parks the marker out of sight.
    void Deselect();

    CellHandle CurrentCell() const { return currentCell; }

protected:
    void OnLateUpdate() override;

private:
    CellHandle currentCell;
    /// Remembered, since it may have been swapped away by the time it is deselected.
    PieceHandle selectedPiece;
    bool deselected = false;
};

} // namespace Tessarine::View
