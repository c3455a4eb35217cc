#pragma once

#include "board/view/ViewFwd.h"

namespace Tessarine {

/// What a boost does to the board, and which cells the player must pick for it.
class IBoostEffect {
public:
    virtual ~IBoostEffect() = default;

    virtual void InvokeGameStart(View::ViewBoard& board) = 0;
    virtual void InvokePreMove(View::ViewBoard& board, int move) = 0;

    /// With 0 the boost acts as soon as it is tapped.
    virtual int ActiveCellsRequired() const = 0;
    /// The boost has been spent by now, whatever the board makes of it.
    virtual void InvokeActive(View::ViewBoard& board, const View::ViewCells& cells) = 0;
    /// Without cells it answers in general, before any pick.
    virtual bool CanAct(View::ViewBoard& board, const View::ViewCells& cells = {}) const = 0;

    /// The overlay that shows the eligible cells while the player picks; may be false.
    virtual View::ObjectHandle BoardScreenPrefab() const = 0;
    virtual Model::CellList FilterEligibleCells(const Model::CellList& cells) const = 0;
};

} // namespace Tessarine
