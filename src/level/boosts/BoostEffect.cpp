/*
 * Holds the checks that all effects share. CanAct first asks the effect about the board, then
 * tests the picked cells, with derived classes supplying SuitsBoard and IsEligible.
 */
#include "level/boosts/BoostEffect.h"

#include "board/model/ModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

namespace Tessarine {

namespace {

constexpr float USE_EFFECT_SECONDS = 2;

} // namespace

void BoostEffect::Describe(Engine::Fields<BoostEffect>& fields)
{
    fields.Add("BoostUseEffect", &BoostEffect::BoostUseEffect);
    fields.Add("_BoardScreenPrefab", &BoostEffect::boardScreenPrefab);
}

bool BoostEffect::CanAct(View::ViewBoard& board, const View::ViewCells& cells) const
{
    if (!SuitsBoard(board)) {
        return false;
    }
    // No cells means the question is whether the boost could be used at all, so eligibility is not
    // looked at.
    if (cells.empty() || ActiveCellsRequired() == 0) {
        return true;
    }
    const Model::CellList picked = board.GetHandles(cells);
    const auto mayBePicked = [&](const Model::ModelCell* cell) {
        return std::ranges::count(board.Model().ActiveCells(), cell) > 0 && IsEligible(*cell);
    };
    // The number must match exactly: one cell fails an effect that needs two.
    return std::ssize(picked) == ActiveCellsRequired() && std::ranges::all_of(picked, mayBePicked);
}

// Works on a copy, keeping the order and leaving the caller's list as it was.
Model::CellList BoostEffect::FilterEligibleCells(const Model::CellList& cells) const
{
    Model::CellList eligible = cells;
    std::erase_if(eligible, [this](const Model::ModelCell* cell) { return !IsEligible(*cell); });
    return eligible;
}

bool BoostEffect::IsEligible(const Model::ModelCell& cell) const
{
    return cell.Piece != nullptr;
}

void BoostEffect::ShowUseEffect(const View::ViewCell& cell) const
{
    if (BoostUseEffect) {
        Destroy(Instantiate(BoostUseEffect, cell.Position()), USE_EFFECT_SECONDS);
    }
}

} // namespace Tessarine
