/*
 * Keeps the board's list of cells and what is derived from it: a grid for lookups by position, the
 * neighbour links, and the sets of cells to search for matches and moves. Changes arrive through
 * attach, detach, submit and destroy calls; destruction is announced by events, to which the bonus
 * scoring here also listens. Optional rules are remembered as bits and built once a transition
 * factory is present. After the layout changes, `UpdateConnectivity` has to run before `QueryXY`
 * and the neighbour links reflect it.
 */
#include "board/model/ModelBoard.h"

#include "board/model/Arena.h"
#include "board/model/GameUtils.h"
#include "board/model/ModelCell.h"
#include "board/model/matching/IMatchScorer.h"
#include "board/model/moves/MoveFinder.h"
#include "board/model/processors/AlchemyDamagePostProcessor.h"
#include "board/model/processors/ButterflyPostMoveProcessor.h"
#include "board/model/processors/FixturePostMoveProcessors.h"
#include "board/model/processors/PostMoveProcessor.h"
#include "board/model/recording/IViewBlingActionFactory.h"
#include "board/model/spawning/ISpawnablePiece.h"
#include "board/model/structures/ShuffleNodeCollection.h"
#include "content/descriptors/Descriptors.h"

#include <cstdlib>
#include <utility>

namespace Tessarine::Model {
namespace {

constexpr std::uint32_t Bit(GameplayFeature feature)
{
    return static_cast<std::uint32_t>(feature);
}

// The member pointer selects which place of the cell is read, so one loop serves both pieces and
// fixtures. Empty places are skipped and the result keeps the order of the cells.
template <class Occupant>
std::vector<Occupant*> TakeCensus(const CellList& cells, Occupant* ModelCell::*place, const Descriptor* descriptor)
{
    std::vector<Occupant*> found;
    for (const ModelCell* cell : cells) {
        if (Occupant* occupant = cell->*place; occupant && occupant->HasDescriptor(descriptor)) {
            found.push_back(occupant);
        }
    }
    return found;
}

} // namespace

// The query is a function-local static: it is made on the first call and shared by all boards, so
// a handler added here takes part in piece creation on each of them.
Engine::Query<const ISpawnablePiece*, const ISpawnablePiece*>& ModelBoard::OnBeginCreatePiece()
{
    static Engine::Query<const ISpawnablePiece*, const ISpawnablePiece*> query;
    return query;
}

ModelBoard::ModelBoard(const BoardCollaborators& collaborators)
    : with(collaborators), fixturePostMoveProcessors(std::make_unique<FixturePostMoveProcessors>())
{
}

ModelBoard::~ModelBoard() = default;

void ModelBoard::Destroy()
{
    for (ModelCell* cell : cells) {
        cell->Destroy();
    }
    cells.clear();
    gridXYCache = {};
    theCascadeContext.DirtyMatchCells.clear();
    pendingCommands.clear();
    pendingIdleCommands.clear();
    pendingImmediateCommands.clear();
    // This points into the alchemy processor that the map owns, so it is cleared before the map
    // destroys its processors.
    damagePostProcessor = nullptr;
    postMoveProcessors.clear();
    paused = true;
}

const IFixturePostMoveProcessors& ModelBoard::GetFixturePostMoveProcessors() const
{
    return *fixturePostMoveProcessors;
}

void ModelBoard::SetTransitionFactory(ITransitionFactory* factory)
{
    transitionFactory = factory;
    damagePostProcessor = nullptr;
    postMoveProcessors.clear();
    // The mask is emptied before the call, so that features requested earlier count as new. If it
    // kept its bits, `AddFeatures` would find nothing to add and the postponed processors would
    // not be built.
    AddFeatures(std::exchange(featureMask, 0));
}

void ModelBoard::UseFeature(GameplayFeature feature)
{
    if ((featureMask & Bit(feature)) == 0) {
        AddFeatures(Bit(feature));
    }
}

void ModelBoard::AddFeatures(std::uint32_t requestedMask)
{
    // Only bits not yet in the mask are built. With a mask of 5 and a request for 12, `added` is 8
    // and the mask becomes 13.
    const std::uint32_t added = requestedMask & ~featureMask;
    featureMask |= added;
    if (!transitionFactory) {
        return; // They are built when the factory arrives.
    }
    // Visits the bits 1 to 32 in ascending order. `NextFeature` is only the end mark, so a new
    // feature needs a single bit below it, and the mark has to move up.
    for (std::uint32_t bit = 1; bit < Bit(GameplayFeature::NextFeature); bit <<= 1) {
        if ((added & bit) != 0) {
            BuildFeature(static_cast<GameplayFeature>(bit));
        }
    }
}

void ModelBoard::BuildFeature(GameplayFeature feature)
{
    const ProcessorContext context{*this, *transitionFactory, with.EffectFactory};
    switch (feature) {
    case GameplayFeature::PieceProcessor:
        postMoveProcessors[ProcessorKey::Pieces] = std::make_unique<PostMoveProcessor>(context, &ModelCell::Piece);
        break;
    case GameplayFeature::FixtureProcessor:
        postMoveProcessors[ProcessorKey::Fixtures] = std::make_unique<PostMoveProcessor>(context, &ModelCell::Fixture);
        break;
    case GameplayFeature::Butterflies:
        postMoveProcessors[ProcessorKey::Butterflies] = std::make_unique<ButterflyPostMoveProcessor>(context);
        break;
    case GameplayFeature::Moustaches:
        // This rule and the raindeer one have no processor of their own. They hang on the
        // destruction event and therefore cost nothing on a board that does not ask for them.
        OnPieceDestroyed.Add(this, &ModelBoard::ScoreMoustacheBonus);
        break;
    case GameplayFeature::Raindeers:
        OnPieceDestroyed.Add(this, &ModelBoard::ScoreRaindeerBonus);
        break;
    case GameplayFeature::Alchemy: {
        auto alchemy = std::make_unique<AlchemyDamagePostProcessor>(*this);
        // One object plays two parts: it processes damage and also runs after moves. The plain
        // pointer is taken before the move, which leaves `alchemy` null; the map is the owner.
        damagePostProcessor = alchemy.get();
        postMoveProcessors[ProcessorKey::Alchemy] = std::move(alchemy);
        break;
    }
    case GameplayFeature::NextFeature:
        break;
    }
}

void ModelBoard::AttachCell(ModelCell* cell)
{
    // Attaching a cell twice changes nothing. Cells stay in the order of their first attachment,
    // which is the order in which queries answer.
    if (std::ranges::find(cells, cell) == cells.end()) {
        cells.push_back(cell);
    }
}

void ModelBoard::DetachCell(ModelCell* cell)
{
    // Done even if the cell is not in the list, so that the cascade does not go on to search a
    // cell that has left.
    theCascadeContext.DirtyMatchCells.Remove(cell);
    if (std::erase(cells, cell) > 0) {
        // Or its neighbours would go on sending pieces through a cell that is no longer there.
        DirtyConnectivity(nullptr);
    }
}

void ModelBoard::AttachShuffleGroup(ShuffleNodeCollection* lane, int movementLayer)
{
    shuffleMap[movementLayer].push_back(lane);
}

std::vector<int> ModelBoard::GetAllShuffleMovementLayers() const
{
    std::vector<int> layers;
    for (const auto& [layer, lanes] : shuffleMap) {
        layers.push_back(layer);
    }
    return layers;
}

const std::vector<ShuffleNodeCollection*>& ModelBoard::GetShuffleGroups(int movementLayer)
{
    return shuffleMap[movementLayer];
}

CellList ModelBoard::GetShuffleGroupsCells(int movementLayer)
{
    // Copies the cells lane by lane, in the order in which the lanes were attached to the layer.
    CellList carried;
    for (const ShuffleNodeCollection* lane : GetShuffleGroups(movementLayer)) {
        carried.insert(carried.end(), lane->AttachedCells().begin(), lane->AttachedCells().end());
    }
    return carried;
}

void ModelBoard::UpdateConnectivity()
{
    if (!connectivityIsDirty) {
        return;
    }
    // Positions and neighbours come first, since the searches set up next depend on them. All
    // cells then become dirty, because a new layout can create matches or moves where no piece has
    // changed.
    RebuildConnectivity();
    RebuildHint();
    theCascadeContext.DirtyMatchCells.AddRange(cells);
    // Cleared before the processors are told, so that a processor calling this method again does
    // not start a second rebuild of the same change.
    connectivityIsDirty = false;
    for (const auto& [key, processor] : postMoveProcessors) {
        processor->ConnectivityUpdated(nullptr);
    }
}

void ModelBoard::RebuildConnectivity()
{
    // The grid is filled completely before the first cell resolves its neighbours. That call is
    // handed this board, whose `QueryXY` would otherwise answer from a half-filled grid.
    gridXYCache = {};
    for (ModelCell* cell : cells) {
        // Cells outside the cached range are left out here and found by the scan in `QueryXY`. If
        // two cells share a position, the later one in the list takes the entry.
        if (const int entry = GridCacheEntry(cell->X, cell->Y); entry != GridInvalidEntry) {
            gridXYCache[static_cast<std::size_t>(entry)] = cell;
        }
    }
    for (ModelCell* cell : cells) {
        cell->ResolveNeighbors(*this);
    }
}

void ModelBoard::RebuildHint()
{
    with.BlingActionFactory.CreateHintBlingAction(nullptr, nullptr, {});
    hintIssued = false;
    with.MoveFinder.AddDirtyCells(cells);
}

int ModelBoard::GridCacheEntry(int x, int y)
{
    // The gutter shifts the range so that slightly negative coordinates still get an entry. Were
    // the gutter 2 and the size 12, coordinates -2 to 9 would be cached and (0, 0) would be entry
    // 2 * 12 + 2 = 26.
    const auto isCached = [](int coordinate) {
        return coordinate >= -GridCacheGutter && coordinate < GridCacheSize - GridCacheGutter;
    };
    if (!isCached(x) || !isCached(y)) {
        return GridInvalidEntry;
    }
    return (y + GridCacheGutter) * GridCacheSize + x + GridCacheGutter;
}

ModelCell* ModelBoard::QueryXY(int x, int y) const
{
    if (const int entry = GridCacheEntry(x, y); entry != GridInvalidEntry) {
        // Within the cached range an empty entry is the final answer, and no scan follows. The
        // scan below serves only positions beyond the range and reads the live list.
        return gridXYCache[static_cast<std::size_t>(entry)];
    }
    const auto found = std::ranges::find_if(cells, [&](const ModelCell* cell) { return cell->X == x && cell->Y == y; });
    return found != cells.end() ? *found : nullptr;
}

CellList ModelBoard::QueryRect(bool constrainX, int minX, int maxX, bool constrainY, int minY, int maxY) const
{
    return CellsWhere(cells, [&](const ModelCell* cell) {
        return (!constrainX || (cell->X >= minX && cell->X <= maxX)) &&
               (!constrainY || (cell->Y >= minY && cell->Y <= maxY));
    });
}

CellList ModelBoard::QueryDiagonals(int centerX, int centerY) const
{
    // A cell lies on a diagonal when it is equally far away in columns and rows. From (3, 3), the
    // cell (5, 1) is 2 and 2 away and passes; (5, 2) is 2 and 1 away and does not.
    return CellsWhere(
        cells, [&](const ModelCell* cell) { return std::abs(cell->X - centerX) == std::abs(cell->Y - centerY); });
}

CellList ModelBoard::QueryMatches(const ModelPiece* piece) const
{
    return CellsWhere(cells, [&](const ModelCell* cell) { return cell->MatchesPiece(piece); });
}

FixtureList ModelBoard::TakeFixtureCensus(const Descriptor* withDescriptor) const
{
    return TakeCensus(cells, &ModelCell::Fixture, withDescriptor);
}

PieceList ModelBoard::TakePieceCensus(const Descriptor* withDescriptor) const
{
    return TakeCensus(cells, &ModelCell::Piece, withDescriptor);
}

CellList ModelBoard::TakeAlchemyCensus(const std::vector<AlchemyStateDescription>& states) const
{
    return CellsWhere(
        cells, [&](const ModelCell* cell) { return std::ranges::find(states, cell->AlchemyState) != states.end(); });
}

bool ModelBoard::CellIsBusy(const ModelCell* cell) const
{
    return cell->IsBusy();
}

void ModelBoard::SubmitDirtyCell(ModelCell* cell)
{
    // Matches and moves are searched separately, so the cell is entered with both. The match set
    // ignores a cell that it already holds.
    theCascadeContext.DirtyMatchCells.Add(cell);
    with.MoveFinder.AddDirtyCell(cell);
}

void ModelBoard::SubmitDirtyCells(CellSpan dirty)
{
    theCascadeContext.DirtyMatchCells.AddRange(dirty);
    with.MoveFinder.AddDirtyCells(dirty);
}

void ModelBoard::SubmitClearedCells(CellSpan cleared)
{
    with.MoveFinder.AddDirtyCells(cleared);
}

void ModelBoard::SubmitFilledCells(CellSpan filled)
{
    with.MoveFinder.AddDirtyCells(filled);
}

ModelPiece* ModelBoard::CreatePiece(const ISpawnablePiece*& spawnable)
{
    // No answer and a null answer both keep the original. A replacement is written back through
    // the reference, so the caller's pointer and the new piece agree. `spawnable` must not be null
    // when the piece is built.
    if (const ISpawnablePiece* replacement = OnBeginCreatePiece()(spawnable).value_or(nullptr)) {
        spawnable = replacement;
    }
    return with.Memory.New<ModelPiece>(*spawnable);
}

void ModelBoard::DestroyPieceInCell(ModelCell* cell, IBoardEvent* why)
{
    ModelPiece* piece = cell->Piece;
    if (!piece) {
        return; // A blast that this piece set off may have got to it first.
    }
    // The piece is detached before anyone is told, so listeners find the cell already empty, and a
    // nested call for the same cell returns above instead of announcing the piece twice. The cell
    // is passed along because the piece no longer leads to it. Its descriptors are reported before
    // the piece itself.
    cell->DetachPiece();
    OnDestroyPieceDescriptors(cell, piece->BehaviorDescriptors, piece, why);
    OnPieceDestroyed(piece, cell, why);
}

void ModelBoard::DestroyFixtureInCell(ModelCell* cell, IBoardEvent* why)
{
    ModelFixture* fixture = cell->Fixture;
    if (!fixture) {
        return;
    }
    // Detached before the event for the same reason as a piece.
    cell->DetachFixture();
    OnFixtureDestroyed(fixture, cell, why);
}

void ModelBoard::DestroyPieceDescriptors(ModelCell* location, const DescriptorSet& descriptors, ModelPiece* piece,
                                         IBoardEvent* why)
{
    OnDestroyPieceDescriptors(location, descriptors, piece, why);
}

void ModelBoard::PieceHasDirtyDescriptors(ModelCell* cell, IBoardEvent* why)
{
    OnPieceDescriptorDirty(cell->Piece, why);
}

void ModelBoard::FixtureHasDirtyDescriptors(ModelCell* cell, IBoardEvent* why)
{
    OnFixtureDescriptorDirty(cell->Fixture, why);
}

void ModelBoard::ScoreGameplayPoints(IBoardEvent* fence, const CellList& contributingCells, int points)
{
    OnScoreGameplayPoints(fence, contributingCells, points, ScoreStyle::Match);
}

void ModelBoard::ScoreMoustacheBonus(ModelPiece* piece, ModelCell* where, IBoardEvent* why)
{
    ScoreBonus(Descriptors::dMoustache(), *piece, where, why);
}

void ModelBoard::ScoreRaindeerBonus(ModelPiece* piece, ModelCell* where, IBoardEvent* why)
{
    ScoreBonus(Descriptors::dRaindeerDamage(), *piece, where, why);
}

void ModelBoard::ScoreBonus(const Descriptor* kind, const ModelPiece& piece, ModelCell* where, IBoardEvent* why)
{
    // Each destroyed piece comes through here, so those without the descriptor are given 0 points
    // and drop out below.
    const int points = piece.HasDescriptor(kind) ? with.MatchScorer.BonusPointsForDescriptor(kind) : 0;
    if (points > 0 && paysDestructionBonuses) {
        OnScoreGameplayPoints(why, {where}, points, ScoreStyle::Bonus);
    }
}

void ModelBoard::ResumeAfterLoss()
{
    // Bonuses for destroyed pieces are paid again, and the finale's state returns to its defaults.
    paysDestructionBonuses = true;
    LastHurrah = {};
}

} // namespace Tessarine::Model
