#pragma once

#include "board/transitions/ModelTransition.h"

#include <vector>

namespace Tessarine::Model {

inline namespace Transitions {

/// Gravity: lets pieces fall, slide and teleport into the empty cells, and brings new ones in from the spawners.
///
/// Each empty cell, a "thief", walks upward until it meets a piece or a spawner. The cell that it robs, its "victim",
/// becomes a thief in turn. All straight falls come first; what is still empty then may be filled diagonally.
class DropGroupTransition final : public ModelTransition<> {
public:
    /// The longest route that may lead through a portal.
    static constexpr std::size_t InfiniteLoopCycleMax = 99;

    using ModelTransition::ModelTransition;

    /// Finishes when every new piece has appeared. Null until the transition is applied.
    IBoardEvent* CreationGate() const { return creationFence; }

private:
    enum class Mode { Straight, Diagonal };

    /// How a step of a walk came out.
    enum class Step { GoOn, End, DeadEnd };

    struct Walk {
        ModelCell* Thief;
        /// The cell that the walk has reached; the victim, if it ends with a piece found.
        ModelCell* Source;
        ModelPiece* Found = nullptr;
        bool UpAllowed = true;
    };

    /// The cells above a source that are there and not frozen.
    struct Above {
        ModelCell* Up;
        ModelCell* Preferred;
        ModelCell* Other;
    };

    struct FallPath {
        ModelPiece* Piece;
        IFallAction* FallAction;
    };

    void OnApply() override;

    void FillEmptyCells(Mode mode);
    void StealNeighborPiece(ModelCell* thief, Mode mode);
    static Above LookAbove(ModelCell& source);
    Step TakeStep(Walk& walk, Mode mode);
    Step StepToSpawner(Walk& walk, const Above& above);
    Step LeaveDeadEnd(Walk& walk);
    Step TryTakePiece(Walk& walk, ModelCell* target);
    void CheckForTeleportLoops(ModelPiece* piece);
    void BreakLoopAt(ModelCell* portal);
    void MoveFoundPiece(const Walk& walk);
    void NoteThief(ModelCell* thief);

    bool TrySpawn(ModelCell* spawner, ModelCell* thief);
    void HandlePieceSpawningActions(const ISpawnablePiece* spawnable, ModelCell* spawner, ModelCell* thief);
    ModelPiece* GenerateSpawnPieceActions(const ISpawnablePiece* spawnable, ModelCell* spawner, int offset);
    void CheckAppendDescriptors(ModelPiece* piece, IViewAction* spawnAction);

    IFallAction* GetPath(ModelPiece* piece);
    void RoutePiece(ModelPiece* piece);
    void StaggerFalls();
    void ReportToBoard();

    IFenceAction* creationFence = nullptr;
    /// A piece keeps one path however often it moves.
    std::vector<FallPath> fallList;
    CellList emptyList;
    /// The cells of the current walk, from the thief upward.
    CellList route;
    CellSet victimSet;
    /// Cells that gave up a piece, or received one, and have not done the opposite since.
    CellSet lastVictimSet;
    CellSet lastThiefSet;
    CellSet spawnSet;
    /// Each portal exit with a piece that has come out of it.
    SmallSet<std::pair<ModelCell*, ModelPiece*>> portalMap;
};

} // namespace Transitions

} // namespace Tessarine::Model
