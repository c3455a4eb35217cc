#pragma once

#include "board/view/ViewFwd.h"
#include "board/view/feedback/ViewBlingAction.h"

namespace Tessarine::View {

/// Shows points floating over the middle of the cells that earned them.
class ScoreBlingAction : public ViewBlingAction {
public:
    ScoreBlingAction(ViewBoard& board, const IBoardEvent* fence, Model::CellList contributingCells, int points);

    void Execute() override;

protected:
    /// False when there are no cells or no template.
    ObjectHandle PlaceNumber(ObjectHandle prefab) const;

    ViewBoard& board;
    int points;

private:
    Model::CellList contributingCells;
};

/// Sends points flying from there up to the score, and fires a trigger when they have arrived.
class ScoreFlyUpBlingAction final : public ScoreBlingAction {
public:
    ScoreFlyUpBlingAction(ViewBoard& board, const IBoardEvent* fence, Model::CellList contributingCells, int points,
                          TriggerEvent* onFinished);

    void Execute() override;

private:
    TriggerEvent* onFinishedTrigger;
};

} // namespace Tessarine::View
