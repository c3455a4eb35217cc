/*
 * Advances the alchemy state of cells hit by a match or a blast, one step per event. A match first
 * spreads outward from its ends, or in a cross from its keystone, and then affects its own cells.
 * A blast affects the cells it is given and its center. Both paths end in AffectCell, which shares
 * a set of resolved cells for the length of the event.
 */
#include "board/model/processors/AlchemyDamagePostProcessor.h"

#include "board/model/GameUtils.h"
#include "board/model/IBoardHost.h"
#include "board/model/IModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/model/matching/BoardMatch.h"
#include "board/model/recording/IViewActionFactory.h"
#include "board/model/recording/IViewBlingActionFactory.h"

namespace Tessarine::Model {
namespace {

bool IsCellAccessible(const ModelCell& cell)
{
    return GameUtils::IsCellAccessible(cell, FixtureFilterType::CrystalStone);
}

} // namespace

AlchemyDamagePostProcessor::AlchemyDamagePostProcessor(IModelBoard& board) : board(board) {}

void AlchemyDamagePostProcessor::BoardMatchProcessed(IBoardEvent* gate, const BoardMatch& match, CellSpan /*deleted*/)
{
    // Relies on the order of the enum: types declared after Match6 do not count as shapes.
    const bool isShape = match.MatchType <= BoardMatch::Type::Match6;
    if (!isShape || match.Cells.size() < 2) {
        return;
    }
    // A new set for each match, so a cell hit by two matches can go from clear to lead to gold.
    CellSet resolved;
    SpreadFrom(gate, resolved, match);
    for (ModelCell* cell : match.Cells) {
        AffectCell(gate, resolved, cell);
    }
}

void AlchemyDamagePostProcessor::DetonationProcessed(IBoardEvent* gate, ModelCell* location, CellSpan affected,
                                                     CellSpan /*deleted*/)
{
    CellSet resolved;
    for (ModelCell* cell : affected) {
        AffectCell(gate, resolved, cell);
    }
    // The center is often among the affected cells too, and the set then skips it. It must not be
    // null.
    AffectCell(gate, resolved, location);
}

// Needs at least one cell, as minmax has no answer for an empty range. The size check in the
// caller sees to that.
void AlchemyDamagePostProcessor::SpreadFrom(IBoardEvent* gate, CellSet& resolved, const BoardMatch& match)
{
    const auto [left, right] = std::ranges::minmax(match.Cells, {}, &ModelCell::X);
    const auto [top, bottom] = std::ranges::minmax(match.Cells, {}, &ModelCell::Y);
    // A shared X means a vertical match. Cells (2,3) to (2,5) spread upward from (2,2) and
    // downward from (2,6).
    if (left->X == right->X) {
        DoAlchemyLine(gate, resolved, *top, 0, -1);
        DoAlchemyLine(gate, resolved, *bottom, 0, 1);
    } else if (top->Y == bottom->Y) {
        DoAlchemyLine(gate, resolved, *left, -1, 0);
        DoAlchemyLine(gate, resolved, *right, 1, 0);
    } else if (match.Keystone) {
        DoAlchemyLine(gate, resolved, *match.Keystone, -1, 0);
        DoAlchemyLine(gate, resolved, *match.Keystone, 1, 0);
        DoAlchemyLine(gate, resolved, *match.Keystone, 0, -1);
        DoAlchemyLine(gate, resolved, *match.Keystone, 0, 1);
    }
}

/// Runs outward until a hole or a frozen cell, showing one cell after the other.
void AlchemyDamagePostProcessor::DoAlchemyLine(IBoardEvent* gate, CellSet& resolved, const ModelCell& start, int dx,
                                               int dy)
{
    // Starts at 1 because the caller deals with the start cell. The edge of the board ends the
    // loop, where the query finds no cell.
    for (int step = 1;; ++step) {
        ModelCell* cell = board.CellCollection().QueryXY(start.X + step * dx, start.Y + step * dy);
        if (!cell || cell->IsFrozen()) {
            return;
        }
        if (IsCellAccessible(*cell)) {
            // Each timer starts from the one before, so the third accessible cell waits three
            // delays. Cells that are skipped add none.
            gate = board.GetActionFactory().CreateTimerEvent(gate, board.Host().AlchemySpreadSpeed());
            AffectCell(gate, resolved, cell);
        }
    }
}

void AlchemyDamagePostProcessor::AffectCell(IBoardEvent* gate, CellSet& resolved, ModelCell* cell)
{
    using enum AlchemyStateDescription;
    // The access check comes first, so a cell that cannot be reached is not marked as resolved.
    if (!IsCellAccessible(*cell) || !resolved.Add(cell)) {
        return;
    }
    if (cell->AlchemyState == Clear || cell->AlchemyState == Lead) {
        // The model changes at once, and just the display waits for the gate.
        cell->AlchemyState = cell->AlchemyState == Clear ? Lead : Gold;
        board.BlingActionFactory().UpdateAlchemyStateAction(gate, cell, cell->AlchemyState);
    }
}

} // namespace Tessarine::Model
