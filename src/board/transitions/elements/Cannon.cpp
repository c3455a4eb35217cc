/*
 * Shoots the piece in a cannon's cell along the fixture's orientation and records what it hits for
 * the view. OnApply turns the line of fire into a path of consecutive cells that admit the shot.
 * Fire reserves that path and smashes the pieces on it from near to far, then Land moves the fired
 * piece to the last cell. The destination and its final flag are settled on the way, so they mean
 * something only after the transition has been applied.
 */
#include "board/transitions/elements/Cannon.h"

#include "board/model/GameUtils.h"
#include "board/model/damage/Keystones.h"
#include "board/transitions/damage/PieceDamage.h"
#include "board/transitions/elements/LineOfFire.h"
#include "content/descriptors/Descriptors.h"

namespace Tessarine::Model {

namespace {

constexpr float CATCH_SECONDS = 0.25f;

/// Another cannon or slingshot: frozen, yet open to a shot.
bool CatchesShots(const ModelCell& cell)
{
    return cell.Fixture && cell.Fixture->HasDescriptor(Descriptors::dFreezeAllowsSwaps());
}

// A shot enters an occupied cell only if a match could destroy the piece there; an empty cell must
// be unfrozen or catch shots. Spawners stop it either way.
bool LetsShotIn(const ModelCell& cell)
{
    if (cell.IsSpawner()) {
        return false;
    }
    return cell.Piece ? cell.HasMatchDestructablePiece() : CatchesShots(cell) || !cell.IsFrozen();
}

// Two steps round the straight directions make a half turn: with four of them, 3 becomes 5 % 4 =
// 1.
int Opposite(int direction)
{
    return (direction + 2) % Direction::STRAIGHT_COUNT;
}

} // namespace

FireCannonTransition::FireCannonTransition(IBoardEvent* inputFence, ModelBoard& board, ModelCell* cannonCell)
    : ModelTransition(inputFence, board, {cannonCell}), cannonCell(cannonCell)
{
}

void FireCannonTransition::OnApply()
{
    if (!cannonCell->Piece || !cannonCell->Fixture) {
        return;
    }
    // Stays so if the first cell on the line refuses the shot: the path is then empty and the
    // piece remains in the cannon.
    destination = cannonCell;

    CellList line = LineOfFire(board, *cannonCell, cannonCell->Fixture->Orientation);
    std::erase(line, cannonCell);
    if (line.empty()) {
        // Facing the edge of the board, the piece implodes.
        ApplyAll(ResolveDamage(inputFence, {DeleteMatchFor(cannonCell, board.ActiveCells())}));
    } else {
        Fire(PathAlong(std::move(line)));
    }
}

CellList FireCannonTransition::PathAlong(CellList line) const
{
    SortNearestFirst(line, *cannonCell);
    CellList path;
    for (ModelCell* cell : line) {
        // The path must have no gaps. With cells at distances 1, 2 and 4, the third is expected at
        // 2 + 1 = 3, so the shot ends at the second.
        const bool followsOn = AlignedDistance(*cannonCell, *cell) == std::ssize(path) + 1;
        if (!followsOn || !LetsShotIn(*cell)) {
            break;
        }
        path.push_back(cell);
        if (CatchesShots(*cell)) {
            break;
        }
    }
    return path;
}

void FireCannonTransition::Fire(const CellList& path)
{
    const int orientation = cannonCell->Fixture->Orientation;
    IViewAction* shot = AddAction(
        ActionFactory().CreateFireCannonAction(inputFence, cannonCell, cannonCell->Fixture, cannonCell->Piece, &records,
                                               EffectFactory().GetSlingshotProjectileViewEffectPrefab()));
    if (path.empty()) {
        return;
    }

    // The whole path is the shot's before any detonation on the way can ask for part of it.
    for (ModelCell* cell : path) {
        cell->PrepareForAction(shot);
        records.push_back({.Trigger = New<TriggerEvent>(), .Cell = cell});
    }

    ModelCell* keystone = ColorKeystone();
    CellSet resolved;
    // The fired piece sits in this cell until Land, so the cell counts as resolved before any
    // detonation is worked out.
    resolved.Add(cannonCell);
    for (CannonRecord& record : records) {
        // A piece that has withstood a detonation is flown past, unless it is where the shot must land.
        const bool isSpared = resolved.Contains(record.Cell) && record.Cell != path.back();
        if (record.Cell->Piece && !isSpared) {
            Smash(record, shot, keystone, resolved);
        }
    }
    Land(path.back(), orientation, shot);
    // A detonation can take the landing cell off the board; the piece just pushed there is then
    // destroyed as well.
    if (!IsOnBoard(destination)) {
        Make<DestroyAllPiecesTransition>(shot, CellList{destination})->Apply();
    }
}

ModelCell* FireCannonTransition::ColorKeystone() const
{
    if (cannonCell->Piece->HasColor) {
        return cannonCell;
    }
    const CellList colorCells = FirstCellOfEachColor(board.ActiveCells());
    return colorCells.empty() ? cannonCell : colorCells.front();
}

// Blast and destruction both hang on the record's own trigger rather than on the whole shot, so
// each cell can react at its own moment.
void FireCannonTransition::Smash(CannonRecord& record, IViewAction* shot, ModelCell* keystone, CellSet& resolved)
{
    ModelCell* cell = record.Cell;
    if (cell->IsDamageInitiator()) {
        ApplyDamage(record.Trigger, {BoardMatch::Type::DetonationOnly, {cell}, keystone}, resolved);
    }
    // Unless its own blast has just taken its cell away, and it with the cell.
    if (cell->Piece) {
        record.Piece = cell->Piece;
        record.Piece->PrepareForAction(shot);
        board.DestroyPieceInCell(cell, record.Trigger);
    }
    resolved.Add(cell);
}

void FireCannonTransition::Land(ModelCell* cell, int orientation, IViewAction* shot)
{
    destination = cell;
    cannonCell->PushPiece(cell);
    if (ModelFixture* fixture = cell->Fixture) {
        // Not final when another cannon has caught the piece. A slingshot is turned to face back
        // along the shot.
        destinationIsFinal = !fixture->IsCannon;
        if (fixture->IsSlingshot) {
            fixture->Orientation = Opposite(orientation);
            BlingFactory().AimRocketBlingAction(shot, fixture, fixture->Orientation, CATCH_SECONDS);
        }
    }
    board.SubmitDirtyCell(cell);
}

} // namespace Tessarine::Model
