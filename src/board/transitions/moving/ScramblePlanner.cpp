#include "board/transitions/moving/ScramblePlanner.h"

#include "board/model/ModelCell.h"
#include "board/model/Randoms.h"

#include <algorithm>

namespace Tessarine::Model {

namespace {

using namespace Direction;

/// A gem on side `A` of a centre, and two in a row on side `B`: swapping the first into the centre lines them up.
struct LShape {
    int A;
    int B;
};

constexpr LShape L_SHAPES[] = {
    {Left, Up}, {Left, Down}, {Left, Right}, {Right, Up}, {Right, Down}, {Right, Left},
    {Up, Down}, {Up, Left},   {Up, Right},   {Down, Up},  {Down, Left},  {Down, Right},
};

} // namespace

ScramblePlanner::ScramblePlanner(CellSpan candidates, const DescriptorArray& noScrambleDescriptors, IRandoms& randoms)
    : randoms(randoms)
{
    for (ModelCell* cell : candidates) {
        if (cell->IsMatchable() && !cell->IsFrozen() && !cell->Piece->HasAnyDescriptor(noScrambleDescriptors)) {
            cells.Add(cell);
            pieces.Add(cell->Piece);
        }
    }
}

std::optional<PieceMoveMap> ScramblePlanner::ArrangeWithMove()
{
    const PieceList all = pieces.Items();
    const auto cube = std::ranges::find_if(all, &ModelPiece::IsCube);
    const bool seeded = cube != all.end() ? SeedCube(*cube) : SeedThreeOfAColor();
    if (!seeded) {
        return std::nullopt;
    }
    return ArrangeAtRandom();
}

PieceMoveMap ScramblePlanner::ArrangeAtRandom()
{
    for (ModelCell* cell : CellList(cells.Items())) {
        const bool ownIsSetAside = pieces.size() > 1 && pieces.Remove(cell->Piece);
        Assign(cell, pieces[randoms.Range(0, static_cast<int>(pieces.size()))]);
        if (ownIsSetAside) {
            pieces.Add(cell->Piece);
        }
    }
    return arrangement;
}

bool ScramblePlanner::SeedCube(ModelPiece* cube)
{
    const auto withNeighbor = std::ranges::find_if(cells, [this](ModelCell* cell) { return !Neighbors(cell).empty(); });
    const PieceList all = pieces.Items();
    const auto partner = std::ranges::find_if(
        all, [cube](ModelPiece* piece) { return piece != cube && piece->SwapResultsInAutoMatch(cube); });
    if (withNeighbor == cells.end() || partner == all.end()) {
        return false;
    }

    ModelCell* a = *withNeighbor;
    ModelCell* b = Neighbors(a).front();
    Assign(a, cube);
    Assign(b, *partner);
    return true;
}

bool ScramblePlanner::SeedThreeOfAColor()
{
    std::optional<SeedCells> seedCells = FindClover();
    if (!seedCells) {
        seedCells = FindL();
    }
    const PieceList three = FindThreeOfAColor();
    if (!seedCells || three.empty()) {
        return false;
    }
    for (std::size_t i = 0; i < three.size(); ++i) {
        Assign((*seedCells)[i], three[i]);
    }
    return true;
}

/// Three cells around a centre: two of them are in line with it, and the third can be swapped in.
std::optional<ScramblePlanner::SeedCells> ScramblePlanner::FindClover()
{
    for (const ModelCell* center : cells) {
        CellList leaves = Neighbors(center);
        if (leaves.size() == STRAIGHT_COUNT) {
            leaves.erase(leaves.begin() + randoms.Range(0, STRAIGHT_COUNT));
        }
        if (leaves.size() == 3) {
            return SeedCells{leaves[0], leaves[1], leaves[2]};
        }
    }
    return std::nullopt;
}

std::optional<ScramblePlanner::SeedCells> ScramblePlanner::FindL() const
{
    for (const ModelCell* center : cells) {
        for (const LShape& shape : L_SHAPES) {
            ModelCell* a = Neighbor(center, shape.A);
            ModelCell* b = Neighbor(center, shape.B);
            ModelCell* c = b ? Neighbor(b, shape.B) : nullptr;
            if (a && c) {
                return SeedCells{a, b, c};
            }
        }
    }
    return std::nullopt;
}

/// The first colour to reach three single-coloured pieces; empty when none does.
PieceList ScramblePlanner::FindThreeOfAColor() const
{
    PieceList met;
    for (ModelPiece* piece : pieces.Items()) {
        if (piece->MatchDescriptors.Count() != 1) {
            continue;
        }
        met.push_back(piece);
        const auto isOtherColor = [piece](const ModelPiece* other) { return other->Color() != piece->Color(); };
        PieceList group = met;
        std::erase_if(group, isOtherColor);
        if (group.size() == 3) {
            return group;
        }
    }
    return {};
}

/// Null unless the neighbour takes part in the scramble and the player sees both cells. A move out of sight would be
/// none, and the board would be scrambled again for ever.
ModelCell* ScramblePlanner::Neighbor(const ModelCell* cell, int direction) const
{
    ModelCell* neighbor = cell->GetNeighborInDirection(direction);
    return cells.Contains(neighbor) && !cell->OffScreen && !neighbor->OffScreen ? neighbor : nullptr;
}

CellList ScramblePlanner::Neighbors(const ModelCell* cell) const
{
    CellList neighbors;
    for (const int direction : {Left, Up, Down, Right}) {
        if (ModelCell* neighbor = Neighbor(cell, direction)) {
            neighbors.push_back(neighbor);
        }
    }
    return neighbors;
}

void ScramblePlanner::Assign(ModelCell* cell, ModelPiece* piece)
{
    cells.Remove(cell);
    pieces.Remove(piece);
    arrangement.emplace_back(cell, piece);
}

} // namespace Tessarine::Model
