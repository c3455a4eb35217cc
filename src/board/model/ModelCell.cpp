/*
 * Keeps one grid position: its piece and fixture, its links to nearby cells, its portal and its
 * spawner. A cell is placed by `ConnectModelCell`, and then `ResolveNeighbors` looks up the direct
 * neighbours and derives from them the virtual ones that falling pieces follow. After any move of
 * cells the lookup must run again. A piece or fixture and its cell point at each other, so changes
 * go through the attach, detach and move methods, which update both ends. Before play and after
 * moves, the cell gathers commands from its contents into a list of the caller's.
 */
#include "board/model/ModelCell.h"

#include "board/model/IModelBoard.h"
#include "board/model/commands/ICommandFactory.h"
#include "board/model/spawning/IPieceSpawner.h"
#include "engine/core/Log.h"
#include "engine/util/Numbers.h"

#include <utility>

namespace Tessarine::Model {
namespace {

// A step on the grid. Y grows downward, so {0, -1} is up; the table below must keep the order of
// the `Direction` constants.
struct Offset {
    int x;
    int y;
};

/// By direction.
constexpr std::array<Offset, Direction::Count> NEIGHBOR_OFFSETS{{{0, -1}, {1, 0}, {0, 1}, {-1, 0}, {-1, -1}, {1, -1}}};

} // namespace

void ModelNeighborsList::Add(ModelCell* cell)
{
    // Without null entries, a null from `GetCurrentNeighbor` means that the list is empty.
    if (cell) {
        neighbors.push_back(cell);
    }
}

void ModelNeighborsList::Clear()
{
    neighbors.clear();
    // `GetCurrentNeighbor` checks just for an empty list. An index of 2 kept from a longer list
    // would read past the end of a new list with one cell.
    linkIndex = 0;
}

Engine::Query<const Descriptor*, const ModelPiece&>& ModelCell::GetOverrideDescriptor()
{
    // One query shared by all cells, created at the first call.
    static Engine::Query<const Descriptor*, const ModelPiece&> query;
    return query;
}

ModelCell::ModelCell(const ModelCellParameters& data)
    : X(data.X), Y(data.Y), Name(data.CellName), Board(data.Board), BlockInitialSpawn(data.BlockInitialSpawn),
      AlchemyState(data.AlchemyState), Spawner(data.Spawner), SpawnSequencer(data.SpawnSequencer),
      appendDescriptors(data.AppendDescriptors), randoms(data.RandomSource)
{
    // `Board` is dereferenced here, so a cell with alchemy needs its board at construction.
    if (AlchemyState != AlchemyStateDescription::Disabled) {
        Board->Features().UseFeature(GameplayFeature::Alchemy);
    }
}

void ModelCell::ConnectModelCell(int x, int y, const PortalParameters* portal)
{
    RelocateTo(x, y);
    IsPortal = portal != nullptr;
    IsTeleporterDestination = portal && portal->IsDestination;
    // An entrance is merely marked as a portal. The links are stored at the exit, which pulls
    // pieces from its entrances.
    if (IsTeleporterDestination) {
        Board->AttachPortalDestination(this);
        LinkPortal(*portal);
    }
}

void ModelCell::LinkPortal(const PortalParameters& portal)
{
    // There are four link lists, so a diagonal or unknown direction would index outside them. The
    // cell still counts as an exit afterwards, but has no links.
    if (!Direction::IsStraight(portal.Direction)) {
        Engine::Log::Error("The portal of cell {} faces the unknown direction {}; its links are ignored", Name,
                           portal.Direction);
        return;
    }
    std::vector<ModelPortal>& links = portals[static_cast<std::size_t>(portal.Direction)];
    if (!links.empty()) {
        return; // By now they follow their cells.
    }
    for (const PortalParameters::Point& entrance : portal.Destinations) {
        links.push_back({.Direction = portal.Direction,
                         .DestinationX = Engine::Numbers::Saturate(entrance.X),
                         .DestinationY = Engine::Numbers::Saturate(entrance.Y)});
    }
}

void ModelCell::RelocateTo(int x, int y)
{
    X = x;
    Y = y;
}

// A cell at (3, 5) looks up (3, 4) for `Up` and (4, 4) for `UpperRight`. The direct neighbour is
// stored first because the virtual list may be built from it.
void ModelCell::ResolveNeighbors(const ICellCollection& neighborhood)
{
    for (std::size_t direction = 0; direction < neighbors.size(); ++direction) {
        const Offset offset = NEIGHBOR_OFFSETS[direction];
        neighbors[direction] = neighborhood.QueryXY(X + offset.x, Y + offset.y);
        ResolveVirtualNeighbors(neighborhood, direction);
    }
}

void ModelCell::ResolveVirtualNeighbors(const ICellCollection& neighborhood, std::size_t direction)
{
    ModelNeighborsList& list = virtualNeighbors[direction];
    list.Clear();

    // `portals` has four entries, so directions 4 and 5 are diagonal. They must be sorted out
    // before `portals[direction]` is read.
    const bool isDiagonal = direction >= portals.size();
    if (isDiagonal && IsTeleporterDestination) {
        return; // Nothing slides into a portal's exit from the side.
    }
    if (isDiagonal || portals[direction].empty()) {
        list.Add(neighbors[direction]);
        return;
    }
    // Links replace the direct neighbour: if no entrance is active, the list stays empty. The
    // reference matters, as it stores the found cell in the link, and later calls follow that cell
    // even after it has moved.
    for (ModelPortal& link : portals[direction]) {
        if (!link.Cell) {
            link.Cell = neighborhood.QueryXY(link.DestinationX, link.DestinationY);
        }
        // Nothing comes through an entrance that has crumbled away.
        if (std::ranges::count(neighborhood.ActiveCells(), link.Cell) > 0) {
            list.Add(link.Cell);
        }
    }
}

// Clears just the virtual lists. Direct neighbours remain, so swaps still find them, and the
// stored links let `ResolveNeighbors` restore the portal.
void ModelCell::DisablePortal()
{
    for (std::size_t direction = 0; direction < Direction::STRAIGHT_COUNT; ++direction) {
        virtualNeighbors[direction].Clear();
    }
}

// Drops pointers without deleting anything, and leaves `Owner` of the piece and fixture as it is.
// `Board` is null afterwards, so `PieceHasDirtyDescriptors` must not be called.
void ModelCell::Destroy()
{
    Spawner = nullptr;
    Fixture = nullptr;
    Board = nullptr;
    Piece = nullptr;
    portals = {};
    neighbors = {};
    virtualNeighbors = {};
}

bool ModelCell::IsSwapNeighborOf(const ModelCell* other) const
{
    // Without the null test, a null `other` would equal a missing neighbour at the edge and pass
    // as adjacent.
    return other && (other == Left() || other == Right() || other == Up() || other == Down());
}

// Needs a piece that is not null. An earlier piece of this cell is overwritten and keeps its
// `Owner`, so detach it first.
void ModelCell::AttachPiece(ModelPiece* piece)
{
    Piece = piece;
    piece->Owner = this;
}

void ModelCell::DetachPiece()
{
    // The cell must hold a piece, because the old pointer is dereferenced at once.
    std::exchange(Piece, nullptr)->Owner = nullptr;
}

void ModelCell::AttachFixture(ModelFixture* fixture)
{
    Fixture = fixture;
    fixture->Owner = this;
}

void ModelCell::DetachFixture()
{
    std::exchange(Fixture, nullptr)->Owner = nullptr;
}

void ModelCell::MovePiece(ModelCell* moveee)
{
    // The pointers are exchanged first, then each piece present is told its new cell.
    std::swap(Piece, moveee->Piece);
    if (Piece) {
        Piece->Owner = this;
    }
    if (moveee->Piece) {
        moveee->Piece->Owner = moveee;
    }
}

ModelPiece* ModelCell::PushPiece(ModelCell* newOwner)
{
    ModelPiece* piece = Piece;
    if (piece) {
        // Detaching has to come first, since it clears `Owner`; after the attach it would wipe out
        // the new one. The target should be empty, as its piece pointer is overwritten.
        DetachPiece();
        newOwner->AttachPiece(piece);
    }
    return piece;
}

CellList ModelCell::GetDamageReceivers(const ICellCollection& board, const ModelPiece* detonator,
                                       const ModelPiece* initiator)
{
    return detonator ? detonator->GetDamageReceivers(board, this, initiator) : CellList{};
}

void ModelCell::SetSpawner(IPieceSpawner* spawner, ISequencer* spawnSequencer)
{
    Spawner = spawner;
    SpawnSequencer = spawnSequencer;
}

const ISpawnablePiece* ModelCell::SpawnPiece()
{
    if (!Spawner || !randoms) {
        return nullptr;
    }
    // Counts each attempt that has a spawner and a random source, even if the generator then
    // answers null.
    ++SpawnStackCounter;
    const ISpawnablePiece* spawnable = Spawner->GeneratePiece(*randoms);
    // Advances after the piece is generated, so the generator still works with the previous count.
    if (SpawnSequencer) {
        SpawnSequencer->AdvanceSequenceCount();
    }
    return spawnable;
}

void ModelCell::CreatePreGameCommands(IModelBoard& board, ICommandFactory& commandFactory, CommandList& commands)
{
    // The fixture's command comes first in the list, ahead of what is appended to the piece.
    if (ICommand* command = Fixture ? Fixture->CreatePreGameCommand(board, commandFactory) : nullptr) {
        commands.push_back(command);
    }
    // What the level adds would replace a promotion gem, which would then count as collected.
    const bool mayPromote = Piece && appendDescriptors.empty();
    // The query is asked only when there is a piece to dereference; no answer and a null answer
    // both mean no promotion.
    if (const Descriptor* promotion = mayPromote ? GetOverrideDescriptor()(*Piece).value_or(nullptr) : nullptr) {
        commands.push_back(commandFactory.AppendDescriptor(this, promotion));
    }
    for (const Descriptor* descriptor : appendDescriptors) {
        commands.push_back(commandFactory.AppendDescriptor(this, descriptor));
    }
}

void ModelCell::CreatePostMoveCommands(IModelBoard& board, ICommandFactory& commandFactory, CommandList& commands)
{
    if (Piece) {
        Piece->CreatePostMoveCommands(board, commandFactory, commands);
    }
    if (Fixture) {
        Fixture->CreatePostMoveCommands(board, commandFactory, commands);
    }
}

void ModelCell::PieceHasDirtyDescriptors(IBoardEvent* why)
{
    Board->PieceHasDirtyDescriptors(this, why);
}

} // namespace Tessarine::Model
