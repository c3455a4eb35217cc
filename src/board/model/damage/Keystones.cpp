/*
 * Picks the cell whose colour a colourless piece borrows, by scanning cells in the order given.
 * The random pick draws among one cell for each colour, so a colour with twenty pieces counts no
 * more than one with a single piece.
 */
#include "board/model/damage/Keystones.h"

#include "board/model/ModelCell.h"
#include "board/model/Randoms.h"

namespace Tessarine::Model {
namespace {

bool HoldsColor(const ModelCell* cell)
{
    return cell->Piece && cell->Piece->HasColor;
}

} // namespace

ModelCell* FirstPlainColoredCell(CellSpan cells)
{
    const auto found = std::ranges::find_if(
        cells, [](const ModelCell* cell) { return HoldsColor(cell) && !cell->IsDamageInitiator(); });
    return found != cells.end() ? *found : nullptr;
}

CellList FirstCellOfEachColor(CellSpan cells)
{
    CellList firsts;
    SmallSet<const Descriptor*> colors;
    for (ModelCell* cell : cells) {
        // The colour test has to come first: an empty cell has no piece to ask for its `Color()`.
        if (HoldsColor(cell) && colors.Add(cell->Piece->Color())) {
            firsts.push_back(cell);
        }
    }
    return firsts;
}

ModelCell* RandomColorKeystone(CellSpan cells, IRandoms& randoms)
{
    const CellList firsts = FirstCellOfEachColor(cells);
    if (firsts.empty()) {
        return nullptr;
    }
    return firsts[static_cast<std::size_t>(randoms.Range(0, static_cast<int>(firsts.size())))];
}

BoardMatch DeleteMatchFor(ModelCell* cell, CellSpan boardCells)
{
    BoardMatch match{BoardMatch::Type::Delete, {cell}};
    if (cell->ContainsCube()) {
        match.Keystone = FirstPlainColoredCell(boardCells);
    }
    // For a cube with no plain coloured gem around, the match keeps one cell and a null keystone.
    if (match.Keystone) {
        match.Cells.push_back(match.Keystone);
    }
    return match;
}

} // namespace Tessarine::Model
