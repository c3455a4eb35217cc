#include "board/transitions/moving/DropGroupTransition.h"

#include "board/model/GameElementParameters.h"
#include "board/model/GameUtils.h"
#include "content/descriptors/Descriptors.h"
#include "engine/util/Random.h"

#include <algorithm>
#include <ranges>

namespace Tessarine::Model {

namespace {

/// The most that the start delays of one drop's falls can add up to.
constexpr float STAGGER_SPREAD = 0.5f;

ModelCell* UnlessFrozen(ModelCell* cell)
{
    return cell && !cell->IsFrozen() ? cell : nullptr;
}

/// A diagonal that holds a piece goes before an empty one, whichever side it is on.
ModelCell* ChooseDiagonal(ModelCell* preferred, ModelCell* other)
{
    const bool onlyOtherHasPiece = other && other->Piece && !(preferred && preferred->Piece);
    return preferred && !onlyOtherHasPiece ? preferred : other;
}

} // namespace

void DropGroupTransition::OnApply()
{
    creationFence = ActionFactory().CreateFenceAction(inputFence);
    FillEmptyCells(Mode::Straight);
    FillEmptyCells(Mode::Diagonal);
    StaggerFalls();
    ReportToBoard();
    for (ModelCell* spawner : spawnSet) {
        spawner->SpawnStackCounter = 0;
    }
}

void DropGroupTransition::FillEmptyCells(Mode mode)
{
    emptyList = inputCells;
    // By index: victims are appended on the way.
    for (std::size_t i = 0; i < emptyList.size(); ++i) {
        // A shot can empty a frozen cell. No fall ever enters one, so it stays empty until it thaws.
        if (emptyList[i]->IsFillable() && !emptyList[i]->IsFrozen()) {
            StealNeighborPiece(emptyList[i], mode);
        }
    }
}

void DropGroupTransition::StealNeighborPiece(ModelCell* thief, Mode mode)
{
    thief->DiagonalAffinity = !thief->DiagonalAffinity;
    route.clear();

    Walk walk{.Thief = thief, .Source = thief};
    Step step = Step::GoOn;
    while (step == Step::GoOn) {
        step = TakeStep(walk, mode);
        if (step == Step::DeadEnd) {
            step = LeaveDeadEnd(walk);
        }
    }
    if (walk.Found) {
        MoveFoundPiece(walk);
    }
}

// All three are read at every step, used or not, because each read moves a portal on to its next entrance.
DropGroupTransition::Above DropGroupTransition::LookAbove(ModelCell& source)
{
    ModelCell* up = UnlessFrozen(source.NextVirtualUp());
    ModelCell* left = UnlessFrozen(source.NextVirtualUpperLeft());
    ModelCell* right = UnlessFrozen(source.NextVirtualUpperRight());
    return source.DiagonalAffinity ? Above{up, left, right} : Above{up, right, left};
}

DropGroupTransition::Step DropGroupTransition::TakeStep(Walk& walk, Mode mode)
{
    route.push_back(walk.Source);
    const Above above = LookAbove(*walk.Source);
    if (walk.UpAllowed && above.Up) {
        return above.Up->IsSpawner() ? StepToSpawner(walk, above) : TryTakePiece(walk, above.Up);
    }
    if (mode == Mode::Straight) {
        return Step::End;
    }
    ModelCell* diagonal = ChooseDiagonal(above.Preferred, above.Other);
    return diagonal ? TryTakePiece(walk, diagonal) : Step::DeadEnd;
}

DropGroupTransition::Step DropGroupTransition::StepToSpawner(Walk& walk, const Above& above)
{
    if (TrySpawn(above.Up, walk.Thief)) {
        return Step::End;
    }
    // The spawner has nothing to give. With no diagonal to try either, the thief stays empty.
    Step step = Step::End;
    for (ModelCell* diagonal : {above.Preferred, above.Other}) {
        if (diagonal) {
            step = TryTakePiece(walk, diagonal);
        }
    }
    return step;
}

DropGroupTransition::Step DropGroupTransition::LeaveDeadEnd(Walk& walk)
{
    if (walk.Source == walk.Thief || TrySpawn(walk.Source, walk.Thief) || !walk.UpAllowed) {
        return Step::End;
    }
    // Once more from the start, by diagonals only.
    route.clear();
    walk.Source = walk.Thief;
    walk.UpAllowed = false;
    return Step::GoOn;
}

DropGroupTransition::Step DropGroupTransition::TryTakePiece(Walk& walk, ModelCell* target)
{
    ModelCell* from = std::exchange(walk.Source, target);
    walk.Found = target->Piece;

    const bool isEmptyLoop = from->IsPortal && route.size() > InfiniteLoopCycleMax;
    if (isEmptyLoop) {
        BreakLoopAt(from);
    }
    return isEmptyLoop || walk.Found ? Step::End : Step::GoOn;
}

// Every exit on the route counts: with several gaps in a loop, a piece may never be taken from the entrance itself.
void DropGroupTransition::CheckForTeleportLoops(ModelPiece* piece)
{
    for (ModelCell* cell : route) {
        if (cell->IsTeleporterDestination && !portalMap.Add({cell, piece})) {
            BreakLoopAt(cell);
        }
    }
}

void DropGroupTransition::BreakLoopAt(ModelCell* portal)
{
    portal->DisablePortal();
    board.MarkHavingDisabledPortals();
}

void DropGroupTransition::MoveFoundPiece(const Walk& walk)
{
    ModelCell* victim = walk.Source;
    CheckForTeleportLoops(walk.Found);
    RoutePiece(walk.Found);
    walk.Thief->PullPiece(victim);

    emptyList.push_back(victim);
    victimSet.Add(victim);
    lastVictimSet.Add(victim);
    lastThiefSet.Remove(victim);
    NoteThief(walk.Thief);
}

void DropGroupTransition::NoteThief(ModelCell* thief)
{
    lastThiefSet.Add(thief);
    lastVictimSet.Remove(thief);
}

bool DropGroupTransition::TrySpawn(ModelCell* spawner, ModelCell* thief)
{
    const ISpawnablePiece* spawnable = spawner->SpawnPiece();
    if (spawner->IsSpawner()) {
        // Also when it gave nothing: it has counted the try, and its stack must not creep upward from drop to drop.
        spawnSet.Add(spawner);
    }
    if (spawnable) {
        HandlePieceSpawningActions(spawnable, spawner, thief);
    }
    return spawnable != nullptr;
}

void DropGroupTransition::HandlePieceSpawningActions(const ISpawnablePiece* spawnable, ModelCell* spawner,
                                                     ModelCell* thief)
{
    const int offset = spawner->SpawnStackCounter - 1;
    ModelPiece* piece = GenerateSpawnPieceActions(spawnable, spawner, offset);
    NoteThief(thief);
    GetPath(piece)->SpawnAt(spawner, offset);
    RoutePiece(piece);
    thief->AttachPiece(piece);
}

ModelPiece* DropGroupTransition::GenerateSpawnPieceActions(const ISpawnablePiece* spawnable, ModelCell* spawner,
                                                           int offset)
{
    auto* appeared = New<ChainEvent>();
    ModelPiece* piece = board.CreatePiece(spawnable);
    piece->Init(board, appeared, board.MoveStamp());

    ISpawnAction* spawn =
        AddAction(ActionFactory().CreateSpawnPieceAction(inputFence, spawnable, piece, spawner, offset));
    appeared->ChainTo(spawn);
    creationFence->AddGate(spawn);
    CheckAppendDescriptors(piece, spawn);
    return piece;
}

// The map only says which colours are meant: what they get is always a moustache.
void DropGroupTransition::CheckAppendDescriptors(ModelPiece* piece, IViewAction* spawnAction)
{
    const auto isForPiece = [piece](const auto& entry) { return entry.first == piece->Color() && entry.second; };
    if (std::ranges::any_of(board.DropAppendDescriptors, isForPiece) && piece->MatchDescriptors.Count() == 1 &&
        piece->HasDescriptor(Descriptors::dBaseGem())) {
        piece->AppendDescriptors(board, Descriptors::dMoustache(), this);
        AddAction(ShowDescriptors(spawnAction, piece));
    }
}

// Falls have no fence: the queues of the piece and of the cells on its route put them in order.
IFallAction* DropGroupTransition::GetPath(ModelPiece* piece)
{
    const auto path = std::ranges::find(fallList, piece, &FallPath::Piece);
    if (path != fallList.end()) {
        return path->FallAction;
    }
    IFallAction* fall = AddAction(ActionFactory().CreateFallAction(nullptr, {piece, piece->Owner}));
    fallList.push_back({piece, fall});
    return fall;
}

void DropGroupTransition::RoutePiece(ModelPiece* piece)
{
    IFallAction* fall = GetPath(piece);
    for (ModelCell* cell : std::views::reverse(route)) {
        fall->RouteTo(cell);
    }
}

// Only for the eye, so it draws from the engine's generator and leaves the level's seed alone.
void DropGroupTransition::StaggerFalls()
{
    float delay = 0.0f;
    for (const FallPath& path : fallList) {
        path.FallAction->DelayBy(delay);
        BlingFactory().CreateDropFinishedBlingAction(path.FallAction, path.Piece);
        const float spread = STAGGER_SPREAD / static_cast<float>(fallList.size());
        delay += std::max(0.0f, Engine::Random::Range(-spread, spread));
    }
}

void DropGroupTransition::ReportToBoard()
{
    board.SubmitClearedCells(lastVictimSet.Items());
    board.SubmitDirtyCells(lastThiefSet.Items());
    board.SubmitFilledCells(
        CellsWhere(lastThiefSet.Items(), [this](ModelCell* cell) { return !victimSet.Contains(cell); }));
}

} // namespace Tessarine::Model
