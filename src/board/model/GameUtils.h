#pragma once

#include "board/model/ModelFwd.h"
#include "content/descriptors/DescriptorSet.h"

#include <algorithm>
#include <iterator>

namespace Tessarine::Model {

/// The fixtures that, besides frozen ones, keep something out of their cell.
enum class FixtureFilterType { None, CrystalStone, Dirt };

namespace GameUtils {

/// False when the cell's fixture is frozen or is one that the filter names.
bool IsCellAccessible(const ModelCell& cell, FixtureFilterType filter);

} // namespace GameUtils

/// The cells that pass a test, in their order. The test may be a method of `ModelCell`.
template <class Test>
CellList CellsWhere(CellSpan cells, Test test)
{
    CellList passed;
    std::ranges::copy_if(cells, std::back_inserter(passed), test);
    return passed;
}

/// What damage can change in a cell. A goal toggle that merely flips back and forth is no progress.
struct CellContents {
    const ModelPiece* Piece;
    /// A gem that has become a special one can still go off.
    DescriptorSet PieceKinds;
    const ModelFixture* Fixture;
    int HitPoints;

    bool operator==(const CellContents&) const = default;
};

std::vector<CellContents> ContentsOf(const CellList& cells);

/// Applies transitions in their order.
void ApplyAll(const TransitionList& transitions);

} // namespace Tessarine::Model
