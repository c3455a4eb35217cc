/*
 * Answers whether a fixture bars a cell, takes snapshots of cell contents and applies lists of
 * transitions.
 */
#include "board/model/GameUtils.h"

#include "board/model/ModelCell.h"
#include "board/model/commands/IModelTransition.h"
#include "content/descriptors/Descriptors.h"

namespace Tessarine::Model {

bool GameUtils::IsCellAccessible(const ModelCell& cell, FixtureFilterType filter)
{
    const ModelFixture* fixture = cell.Fixture;
    if (!fixture) {
        return true;
    }
    // A frozen fixture is tested before the filter and so bars the cell under `None` too.
    if (fixture->IsFrozen) {
        return false;
    }
    switch (filter) {
    case FixtureFilterType::CrystalStone:
        return !fixture->HasDescriptor(Descriptors::dCrystal()) && !fixture->HasDescriptor(Descriptors::dWall());
    case FixtureFilterType::Dirt:
        return !fixture->HasDescriptor(Descriptors::dDirt());
    case FixtureFilterType::None:
        break;
    }
    return true;
}

std::vector<CellContents> ContentsOf(const CellList& cells)
{
    // One entry per cell, in the order given, so that two snapshots of the same list can be
    // compared position by position. An empty cell gives null pointers, an empty descriptor set
    // and 0 hit points.
    std::vector<CellContents> contents;
    for (const ModelCell* cell : cells) {
        contents.push_back({.Piece = cell->Piece,
                            .PieceKinds = cell->Piece ? cell->Piece->BehaviorDescriptors : DescriptorSet(),
                            .Fixture = cell->Fixture,
                            .HitPoints = cell->Fixture ? cell->Fixture->HitPoints : 0});
    }
    return contents;
}

void ApplyAll(const TransitionList& transitions)
{
    for (IModelTransition* transition : transitions) {
        transition->Apply();
    }
}

} // namespace Tessarine::Model
