#include "board/model/matching/MatchCheckers.h"

#include "board/model/ModelCell.h"

#include <array>

namespace Tessarine::Model {
namespace {

using Type = BoardMatch::Type;

/// The two directions of a row or a column; the one that is searched first comes first.
struct Axis {
    int back;
    int forth;
};

constexpr Axis ROW{Direction::Left, Direction::Right};
constexpr Axis COLUMN{Direction::Up, Direction::Down};

/// The cells of a shape while it is being traced. It lives on the stack: most searches come to nothing.
class Shape {
public:
    Shape() = default;

    template <class... Cells>
    explicit Shape(Cells*... first) : cells{first...}, count(sizeof...(first))
    {
    }

    void Add(ModelCell* cell) { cells[count++] = cell; }
    std::size_t Size() const { return count; }
    CellSpan Cells() const { return {cells.data(), count}; }

private:
    static constexpr std::size_t LARGEST_SHAPE = 6;

    std::array<ModelCell*, LARGEST_SHAPE> cells{};
    std::size_t count = 0;
};

/// A shape with its type; `Invalid` when there is none.
struct Found {
    Type type = Type::Invalid;
    Shape shape{};
};

/// The neighbour of `from` in a direction, if `cell` matches it.
ModelCell* MatchingNeighbor(const ModelCell* cell, const ModelCell* from, int direction, const CellSet* resolved)
{
    ModelCell* neighbor = from->GetNeighborInDirection(direction);
    return cell->TestNeighbor(neighbor, resolved) ? neighbor : nullptr;
}

/// Up to `length` cells along an axis, each matching the one before: the start, then outward on each side in turn.
Shape TraceRun(ModelCell* start, Axis axis, std::size_t length, const CellSet* resolved)
{
    Shape run(start);
    for (const int direction : {axis.back, axis.forth}) {
        ModelCell* cell = start;
        while (run.Size() < length && (cell = MatchingNeighbor(cell, cell, direction, resolved))) {
            run.Add(cell);
        }
    }
    return run;
}

/// Gives a checker that has a `Find` the two forms of `Check`, without a virtual call in between.
template <class Checker>
class ShapeChecker : public IMatchChecker {
public:
    bool Check(ModelCell* cell) const final { return Self().Find(cell, nullptr).type != Type::Invalid; }

    std::optional<BoardMatch> Check(ModelCell* cell, const CellSet& resolvedCells) const final
    {
        const Found found = Self().Find(cell, &resolvedCells);
        if (found.type == Type::Invalid) {
            return std::nullopt;
        }
        const CellSpan cells = found.shape.Cells();
        return BoardMatch{found.type, {cells.begin(), cells.end()}, cell};
    }

private:
    const Checker& Self() const { return static_cast<const Checker&>(*this); }
};

/// A line of three. Both other cells are compared with the start cell, not with each other.
class Dudor3Checker final : public ShapeChecker<Dudor3Checker> {
public:
    static Found Find(ModelCell* cell, const CellSet* resolved)
    {
        for (const Axis axis : {ROW, COLUMN}) {
            ModelCell* back = MatchingNeighbor(cell, cell, axis.back, resolved);
            ModelCell* forth = MatchingNeighbor(cell, cell, axis.forth, resolved);
            if (back && forth) {
                return {Type::Dudor3, Shape(back, cell, forth)};
            }
            if (ModelCell* beyond = forth ? MatchingNeighbor(cell, forth, axis.forth, resolved) : nullptr) {
                return {Type::Dudor3, Shape(cell, forth, beyond)};
            }
            if (ModelCell* beyond = back ? MatchingNeighbor(cell, back, axis.back, resolved) : nullptr) {
                return {Type::Dudor3, Shape(beyond, back, cell)};
            }
        }
        return {};
    }
};

/// A square of four, which counts as a vertical line of four.
class MatchSquareChecker final : public ShapeChecker<MatchSquareChecker> {
public:
    static Found Find(ModelCell* cell, const CellSet* resolved)
    {
        for (const int across : {ROW.back, ROW.forth}) {
            ModelCell* side = MatchingNeighbor(cell, cell, across, resolved);
            if (!side) {
                continue;
            }
            for (const int along : {COLUMN.back, COLUMN.forth}) {
                ModelCell* other = MatchingNeighbor(cell, cell, along, resolved);
                if (ModelCell* corner = other ? MatchingNeighbor(side, side, along, resolved) : nullptr) {
                    return {Type::Match4Vertical, Shape(cell, side, corner, other)};
                }
            }
        }
        return {};
    }
};

/// A line of a given length. Of a longer line it takes that many cells and leaves the rest.
template <std::size_t Length, Type RowType, Type ColumnType>
class LineChecker final : public ShapeChecker<LineChecker<Length, RowType, ColumnType>> {
public:
    static Found Find(ModelCell* cell, const CellSet* resolved)
    {
        if (const Shape run = TraceRun(cell, ROW, Length, resolved); run.Size() == Length) {
            return {RowType, run};
        }
        if (const Shape run = TraceRun(cell, COLUMN, Length, resolved); run.Size() == Length) {
            return {ColumnType, run};
        }
        return {};
    }
};

using Match4Checker = LineChecker<4, Type::Match4Horizontal, Type::Match4Vertical>;
using Match5Checker = LineChecker<5, Type::Match5, Type::Match5>;
using Match6Checker = LineChecker<6, Type::Match6, Type::Match6>;

/// Two lines of three that share a cell: an L, a T or a plus.
class MatchDoubleChecker final : public ShapeChecker<MatchDoubleChecker> {
public:
    static Found Find(ModelCell* cell, const CellSet* resolved)
    {
        const Found found = FindCrossing(cell, ROW, COLUMN, resolved);
        return found.type != Type::Invalid ? found : FindCrossing(cell, COLUMN, ROW, resolved);
    }

private:
    static constexpr std::size_t ARM_LENGTH = 3;

    static Found FindCrossing(ModelCell* cell, Axis along, Axis across, const CellSet* resolved)
    {
        const Shape run = TraceRun(cell, along, ARM_LENGTH, resolved);
        if (run.Size() < ARM_LENGTH) {
            return {};
        }
        for (ModelCell* joint : run.Cells()) {
            const Shape crossing = TraceRun(joint, across, ARM_LENGTH, resolved);
            if (crossing.Size() == ARM_LENGTH) {
                Shape both = run;
                for (ModelCell* armCell : crossing.Cells().subspan(1)) {
                    both.Add(armCell);
                }
                return {Type::MatchDouble, both};
            }
        }
        return {};
    }
};

} // namespace

std::unique_ptr<IMatchChecker> MatchCheckerFactory::CreateDudor3Checker() const
{
    return std::make_unique<Dudor3Checker>();
}

std::unique_ptr<IMatchChecker> MatchCheckerFactory::CreateMatchSquareChecker() const
{
    return std::make_unique<MatchSquareChecker>();
}

std::unique_ptr<IMatchChecker> MatchCheckerFactory::CreateMatch4Checker() const
{
    return std::make_unique<Match4Checker>();
}

std::unique_ptr<IMatchChecker> MatchCheckerFactory::CreateMatch5Checker() const
{
    return std::make_unique<Match5Checker>();
}

std::unique_ptr<IMatchChecker> MatchCheckerFactory::CreateMatch6Checker() const
{
    return std::make_unique<Match6Checker>();
}

std::unique_ptr<IMatchChecker> MatchCheckerFactory::CreateMatchDoubleChecker() const
{
    return std::make_unique<MatchDoubleChecker>();
}

} // namespace Tessarine::Model
