#pragma once

#include "board/model/Collections.h"
#include "board/model/GameElementParameters.h"
#include "board/model/ModelFixture.h"
#include "board/model/ModelPiece.h"

#include <array>

namespace Tessarine::Model {

/// The six neighbours of a cell. The first four are also the orientations of fixtures and portals. Y grows downward.
namespace Direction {
inline constexpr int Up = 0;
inline constexpr int Right = 1;
inline constexpr int Down = 2;
inline constexpr int Left = 3;
inline constexpr int UpperLeft = 4;
inline constexpr int UpperRight = 5;
inline constexpr int STRAIGHT_COUNT = 4;
inline constexpr int Count = 6;

constexpr bool IsStraight(int direction)
{
    return direction >= 0 && direction < STRAIGHT_COUNT;
}
} // namespace Direction

/// A portal as the level describes it.
struct PortalParameters {
    struct Point {
        float X = 0;
        float Y = 0;
    };

    int Direction = 0;
    /// The cell is an exit.
    bool IsDestination = false;
    /// For an exit: the grid positions of the entrances whose pieces come out here.
    std::vector<Point> Destinations{};
};

/// One link from a portal exit to an entrance. It follows the cell, not the position, once it has been resolved.
struct ModelPortal {
    int Direction = 0;
    ModelCell* Cell = nullptr;
    int DestinationX = 0;
    int DestinationY = 0;
};

/// The cells that feed a cell from one direction, in turns: one neighbour, or the entrances of a portal.
class ModelNeighborsList {
public:
    /// Ignores null.
    void Add(ModelCell* cell);
    void Clear();
    ModelCell* GetCurrentNeighbor() const { return neighbors.empty() ? nullptr : neighbors[linkIndex]; }

    ModelCell* GetCurrentNeighborAndMoveNext()
    {
        ModelCell* current = GetCurrentNeighbor();
        linkIndex = linkIndex + 1 < neighbors.size() ? linkIndex + 1 : 0;
        return current;
    }

private:
    CellList neighbors;
    std::size_t linkIndex = 0;
};

/// One position of the grid, with at most one piece and one fixture.
class ModelCell final : public IViewActionSource {
public:
    /// Asked about each piece of a level before play: a descriptor to append to it, or null.
    static Engine::Query<const Descriptor*, const ModelPiece&>& GetOverrideDescriptor();

    explicit ModelCell(const ModelCellParameters& data);
    ModelCell(const ModelCell&) = delete;
    ModelCell& operator=(const ModelCell&) = delete;

    /// Places the cell and links its portal, which may be null.
    void ConnectModelCell(int x, int y, const PortalParameters* portal);
    /// Moves the cell. Its neighbours are stale until the board has updated its connectivity.
    void RelocateTo(int x, int y);
    void ResolveNeighbors(const ICellCollection& neighborhood);
    /// Cuts the cell off from all four straight directions until the next `ResolveNeighbors`.
    void DisablePortal();
    /// Lets go of everything; the cell is not used afterwards.
    void Destroy();

    const std::string& CellName() const { return Name; }

    ModelCell* GetNeighborInDirection(int direction) const { return neighbors[static_cast<std::size_t>(direction)]; }
    ModelCell* Up() const { return neighbors[Direction::Up]; }
    ModelCell* Right() const { return neighbors[Direction::Right]; }
    ModelCell* Down() const { return neighbors[Direction::Down]; }
    ModelCell* Left() const { return neighbors[Direction::Left]; }
    ModelCell* UpperLeft() const { return neighbors[Direction::UpperLeft]; }
    ModelCell* UpperRight() const { return neighbors[Direction::UpperRight]; }
    bool IsSwapNeighborOf(const ModelCell* other) const;

    // Neighbours as falling pieces see them, through portals. Every call moves on to the portal's next entrance.
    ModelCell* NextVirtualUp() { return NextVirtual(Direction::Up); }
    ModelCell* NextVirtualRight() { return NextVirtual(Direction::Right); }
    ModelCell* NextVirtualDown() { return NextVirtual(Direction::Down); }
    ModelCell* NextVirtualLeft() { return NextVirtual(Direction::Left); }
    ModelCell* NextVirtualUpperLeft() { return NextVirtual(Direction::UpperLeft); }
    ModelCell* NextVirtualUpperRight() { return NextVirtual(Direction::UpperRight); }

    void AttachPiece(ModelPiece* piece);
    void DetachPiece();
    void AttachFixture(ModelFixture* fixture);
    void DetachFixture();
    /// Exchanges the pieces of two cells that both hold one.
    void SwapPieces(ModelCell* swapee) { MovePiece(swapee); }
    /// Exchanges the pieces of two cells, either of which may be empty.
    void MovePiece(ModelCell* moveee);
    /// Moves this cell's piece, if any, to another cell and answers it.
    ModelPiece* PushPiece(ModelCell* newOwner);
    ModelPiece* PullPiece(ModelCell* oldOwner) { return oldOwner->PushPiece(this); }

    bool IsMatchable() const { return Piece && !(Fixture && Fixture->IsMatchBlocker); }
    bool IsFrozen() const { return Fixture && Fixture->IsFrozen; }
    bool IsFillable() const { return !Piece && !Spawner && !(Fixture && Fixture->PreventGemFill); }
    bool IsSpawner() const { return Spawner != nullptr; }
    bool HasDamageBlocker() const { return Fixture && Fixture->IsDamageBlocker; }
    bool IsDamageInitiator() const { return Piece && Piece->IsDamageInitiator(); }
    bool ContainsCube() const { return Piece && Piece->IsCube(); }
    bool ContainsHyperCube() const { return Piece && Piece->IsHyperCube; }
    bool ContainsDarkCube() const { return Piece && Piece->IsDarkCube; }
    bool MatchesPiece(const ModelPiece* other) const { return Piece && other && Piece->MatchesPiece(*other); }

    /// Whether `neighbor` can join a match with this cell. This cell's own fixture is not looked at.
    bool TestNeighbor(ModelCell* neighbor, const CellSet* resolvedCells = nullptr) const
    {
        return neighbor && neighbor->IsMatchable() && MatchesPiece(neighbor->Piece) &&
               !(resolvedCells && resolvedCells->Contains(neighbor));
    }

    bool HasMatchDestructablePiece() const { return IsExposed(&ModelPiece::TakesMatchDamage); }
    bool HasMatchProxDestructablePiece() const { return IsExposed(&ModelPiece::TakesMatchProximityDamage); }
    bool HasDetonationDestructablePiece() const { return IsExposed(&ModelPiece::TakesDetonationDamage); }
    bool HasDetonationProxDestructablePiece() const { return IsExposed(&ModelPiece::TakesDetonationProximityDamage); }
    /// A piece that only its fixture saves from detonations.
    bool HasDetonationInDestructablePiece() const
    {
        return Piece && Piece->TakesDetonationDamage && HasDamageBlocker();
    }
    bool HasMatchDestructableFixture() const { return Fixture && Fixture->TakesMatchDamage; }
    bool HasMatchProxDestructableFixture() const { return Fixture && Fixture->TakesMatchProximityDamage; }
    bool HasDetonationDestructableFixture() const { return Fixture && Fixture->TakesDetonationDamage; }
    bool HasDetonationProxDestructableFixture() const { return Fixture && Fixture->TakesDetonationProximityDamage; }

    /// The cells hit when `detonator` goes off here; none without a detonator.
    CellList GetDamageReceivers(const ICellCollection& board, const ModelPiece* detonator, const ModelPiece* initiator);

    void SetSpawner(IPieceSpawner* spawner, ISequencer* spawnSequencer);
    /// The next piece of this spawn point, or null.
    const ISpawnablePiece* SpawnPiece();

    void CreatePreGameCommands(IModelBoard& board, ICommandFactory& commandFactory, CommandList& commands);
    void CreatePostMoveCommands(IModelBoard& board, ICommandFactory& commandFactory, CommandList& commands);
    void PieceHasDirtyDescriptors(IBoardEvent* why);

    ModelPiece* Piece = nullptr;
    ModelFixture* Fixture = nullptr;
    int X = 0;
    int Y = 0;
    std::string Name;
    IModelBoard* Board = nullptr;
    /// Pieces spawned here in the current drop, which queue up above the cell.
    int SpawnStackCounter = 0;
    /// The cell carries a portal, and that portal is an exit.
    bool IsPortal = false;
    bool IsTeleporterDestination = false;
    /// Flipped at every try, so that pieces slide in from the left and from the right in turns.
    bool DiagonalAffinity = false;
    /// The cell rides a conveyor or a cloud.
    bool Moveable = false;
    /// The cell belongs to the arm of an accordion.
    bool Destructable = false;
    bool BlockInitialSpawn = false;
    /// The cell is on the hidden stretch of a conveyor.
    bool OffScreen = false;
    AlchemyStateDescription AlchemyState = AlchemyStateDescription::Disabled;
    IPieceSpawner* Spawner = nullptr;
    ISequencer* SpawnSequencer = nullptr;
    /// Kept by the placers themselves.
    std::vector<ModelPiecePlacer*> PiecePlacers;

private:
    ModelCell* NextVirtual(std::size_t direction)
    {
        return virtualNeighbors[direction].GetCurrentNeighborAndMoveNext();
    }
    bool IsExposed(bool ModelPiece::*takesDamage) const { return Piece && Piece->*takesDamage && !HasDamageBlocker(); }
    void LinkPortal(const PortalParameters& portal);
    void ResolveVirtualNeighbors(const ICellCollection& neighborhood, std::size_t direction);

    std::array<ModelCell*, Direction::Count> neighbors{};
    std::array<ModelNeighborsList, Direction::Count> virtualNeighbors;
    std::array<std::vector<ModelPortal>, Direction::STRAIGHT_COUNT> portals;
    DescriptorArray appendDescriptors;
    IRandoms* randoms = nullptr;
};

} // namespace Tessarine::Model
