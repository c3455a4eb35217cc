#pragma once

#include "board/model/matching/BoardMatch.h"

namespace Tessarine::Model {

/// A swap that the player could make.
class IPossibleMove {
public:
    virtual ~IPossibleMove() = default;

    /// The cell whose piece is moved, and its partner.
    virtual ModelCell* A() const = 0;
    virtual ModelCell* B() const = 0;
};

/// Such a swap with what it is worth.
class PossibleMove final : public IPossibleMove {
public:
    PossibleMove(ModelCell* a, ModelCell* b) : cellA(a), cellB(b) {}

    ModelCell* A() const override { return cellA; }
    ModelCell* B() const override { return cellB; }

    /// The same two cells, in either order.
    bool operator==(const PossibleMove& other) const
    {
        return (cellA == other.cellA && cellB == other.cellB) || (cellA == other.cellB && cellB == other.cellA);
    }

    int EstimatedValue = 0;
    /// What the swap would match.
    MatchList MatchResults;
    /// The cells that it matched when it was first checked: a change in one of them makes the move suspect.
    CellList Context;

private:
    ModelCell* cellA;
    ModelCell* cellB;
};

} // namespace Tessarine::Model
