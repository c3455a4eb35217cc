#pragma once

#include "board/model/Collections.h"
#include "board/model/ModelFwd.h"
#include "board/model/recording/ActionRecords.h"

#include <array>
#include <optional>

namespace Tessarine::Model {

/// Works out where a scramble puts each piece. One planner makes one arrangement; it does not touch the board.
class ScramblePlanner {
public:
    /// Takes those of the cells whose piece is free to move.
    ScramblePlanner(CellSpan candidates, const DescriptorArray& noScrambleDescriptors, IRandoms& randoms);

    /// An arrangement built around a seed that guarantees a move, if one fits.
    std::optional<PieceMoveMap> ArrangeWithMove();

    /// Any arrangement. A cell gets its own piece back only when that is the last one left.
    PieceMoveMap ArrangeAtRandom();

private:
    using SeedCells = std::array<ModelCell*, 3>;

    bool SeedCube(ModelPiece* cube);
    bool SeedThreeOfAColor();
    std::optional<SeedCells> FindClover();
    std::optional<SeedCells> FindL() const;
    PieceList FindThreeOfAColor() const;
    ModelCell* Neighbor(const ModelCell* cell, int direction) const;
    CellList Neighbors(const ModelCell* cell) const;
    void Assign(ModelCell* cell, ModelPiece* piece);

    IRandoms& randoms;
    /// Those not yet assigned.
    CellSet cells;
    RandomAccessHashSet<ModelPiece*> pieces;
    PieceMoveMap arrangement;
};

} // namespace Tessarine::Model
