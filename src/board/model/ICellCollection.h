#pragma once

#include "board/model/ModelFwd.h"

namespace Tessarine::Model {

/// The cells of a board and the questions that can be asked about them. Every answer is in the board's cell order.
class ICellCollection {
public:
    virtual ~ICellCollection() = default;

    /// Bounds are inclusive; an axis that is not constrained is taken whole.
    virtual CellList QueryRect(bool constrainX, int minX, int maxX, bool constrainY, int minY, int maxY) const = 0;
    /// Both diagonals through a position, the cell there included.
    virtual CellList QueryDiagonals(int centerX, int centerY) const = 0;
    /// The cells whose piece shares a colour with the given one; none for null.
    virtual CellList QueryMatches(const ModelPiece* piece) const = 0;
    /// The board's live list: it changes when cells are attached and detached.
    virtual const CellList& ActiveCells() const = 0;
    virtual FixtureList TakeFixtureCensus(const Descriptor* withDescriptor) const = 0;
    virtual PieceList TakePieceCensus(const Descriptor* withDescriptor) const = 0;
    /// The cell at a position as of the last connectivity update, or null.
    virtual ModelCell* QueryXY(int x, int y) const = 0;

    /// The cells within bounds on both axes.
    CellList QueryBox(int minX, int maxX, int minY, int maxY) const;
    /// The square of cells at most `radius` columns and rows from a cell.
    CellList QuerySquare(const ModelCell& center, int radius) const;
    /// The whole rows, or columns, at most `radius` from a cell's own.
    CellList QueryRows(const ModelCell& center, int radius = 0) const;
    CellList QueryColumns(const ModelCell& center, int radius = 0) const;
};

} // namespace Tessarine::Model
