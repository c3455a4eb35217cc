/*
 * Carries out the boosts that shift pieces, cells or conveyors, and one that only puts up a
 * pop-up. InvokeActive passes the work to a command on the view board, while IsEligible and
 * SuitsBoard only read the model or the scene: the first judges a single cell, the second asks
 * whether the board as a whole gives the boost something to do. The small helpers at the top hold
 * the cell tests that several of these share.
 */
#include "level/boosts/effects/BoardEffects.h"

#include "board/elements/conveyors/ShuffleGroup.h"
#include "board/elements/fixtures/AccordionFixture.h"
#include "board/model/ModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/model/moves/MoveFinder.h"
#include "board/model/spawning/FixtureDefinition.h"
#include "board/model/structures/ShuffleNodeCollection.h"
#include "board/view/ViewBoard.h"
#include "content/descriptors/Descriptors.h"
#include "engine/scene/SceneObject.h"
#include "level/autoplay/AutoPlayTarget.h"

namespace Tessarine::Boost {

using Model::ModelCell;
using View::ViewBoard;
using View::ViewCells;

namespace {

bool HoldsButterfly(const ModelCell* cell)
{
    return cell->Piece && cell->Piece->IsButterfly;
}

// Tells whether a butterfly has something under it to sink past: a piece that is no butterfly, in
// a cell that is no spawner. Of two butterflies stacked on a gem, only the lower one counts.
// Down() can give null, so below is tested before it is read.
bool HoldsButterflyThatCanSink(const ModelCell* cell)
{
    const ModelCell* below = cell->Down();
    return HoldsButterfly(cell) && !cell->IsFrozen() && below && below->Piece && !HoldsButterfly(below) &&
           !below->IsSpawner();
}

// The common ground of SwapCellsEffect and PlaceButtercupFixtureEffect. Each adds its own demands
// on top, so a change here alters which cells both of them accept.
bool IsFixedGround(const ModelCell& cell)
{
    return !cell.IsSpawner() && !cell.Moveable && !cell.Destructable;
}

} // namespace

void ScramblerEffect::InvokeActive(ViewBoard& board, const ViewCells& /*cells*/)
{
    board.BoardScrambleCommand();
}

void MicroScramblerEffect::InvokeActive(ViewBoard& board, const ViewCells& cells)
{
    board.BoardMicroScrambleCommand(cells.at(0));
}

void DivinerEffect::InvokeActive(ViewBoard& board, const ViewCells& /*cells*/)
{
    // There may be no best move, and then the board stays as it is. The move names its cells as
    // the model knows them, so both are turned into view cells before the swap.
    if (const auto move = board.Model().MoveFinder().EvaluateBoard(board.Model()).BestMove) {
        board.BoardSwapCommand(board.FromHandle(move->A()), board.FromHandle(move->B()));
    }
}

void SwapCellsEffect::Describe(Engine::Fields<SwapCellsEffect>& fields)
{
    fields.Base<BoostEffect>();
    fields.Add("CellsToSwap", &SwapCellsEffect::CellsToSwap);
}

bool SwapCellsEffect::CanChangePlace(const ModelCell& cell)
{
    const Model::DescriptorArray rooted{Descriptors::dAccordion(), Descriptors::dSlingshot(), Descriptors::dPocket()};
    // A cell with no fixture passes the last test. One with a fixture is refused only if that
    // fixture bears one of the rooted descriptors.
    return IsFixedGround(cell) && !cell.IsPortal && !(cell.Fixture && cell.Fixture->HasAnyDescriptor(rooted));
}

void SwapCellsEffect::InvokeActive(ViewBoard& board, const ViewCells& cells)
{
    board.SwapCellsCommand(cells);
}

void ButterflyMagnetEffect::Describe(Engine::Fields<ButterflyMagnetEffect>& fields)
{
    fields.Base<BoostEffect>();
    fields.Add("animationDelay", &ButterflyMagnetEffect::animationDelay);
}

void ButterflyMagnetEffect::InvokeActive(ViewBoard& board, const ViewCells& /*cells*/)
{
    board.ButterflyMagnetCommand(animationDelay);
}

bool ButterflyMagnetEffect::SuitsBoard(ViewBoard& board) const
{
    return std::ranges::any_of(board.Model().ActiveCells(), HoldsButterflyThatCanSink);
}

void PlaceButtercupFixtureEffect::Describe(Engine::Fields<PlaceButtercupFixtureEffect>& fields)
{
    fields.Base<BoostEffect>();
    fields.Add("PrefabToSpawn", &PlaceButtercupFixtureEffect::PrefabToSpawn);
}

void PlaceButtercupFixtureEffect::InvokeActive(ViewBoard& board, const ViewCells& cells)
{
    // This leaves before the deletion below, so without a fixture to plant the picked cell keeps
    // its piece.
    if (!PrefabToSpawn) {
        return;
    }
    board.PlaceFixturesCommand(cells, PrefabToSpawn);
    for (const View::CellHandle& cell : cells) {
        board.BoardDeleteOneCommand(cell);
    }
}

bool PlaceButtercupFixtureEffect::IsEligible(const ModelCell& cell) const
{
    // A cell that already has a fixture is refused, so the buttercup never competes with another
    // one for the place.
    return IsFixedGround(cell) && !cell.Fixture;
}

void TidalWaveEffect::InvokeActive(ViewBoard& board, const ViewCells& /*cells*/)
{
    board.ReverseShuffleDirectionCommand();
}

bool TidalWaveEffect::SuitsBoard(ViewBoard& board) const
{
    // Lanes of four and three nodes make the board suitable, while lanes of four and two do not,
    // because a single loop of two refuses the whole board. With no lanes at all the answer is no.
    bool hasLane = false;
    for (const int layer : board.Model().GetAllShuffleMovementLayers()) {
        for (const Model::ShuffleNodeCollection* lane : board.Model().GetShuffleGroups(layer)) {
            // A lone node has no direction to reverse, so it counts neither for nor against the
            // board.
            if (lane->Nodes().size() < 2) {
                continue;
            }
            // A loop of two runs the same either way.
            const Model::ShuffleNode* first = lane->Nodes().front();
            if (first->Next->Next == first) {
                return false;
            }
            hasLane = true;
        }
    }
    return hasLane;
}

void TimeMachineEffect::InvokeActive(ViewBoard& board, const ViewCells& /*cells*/)
{
    board.TimeMachineCommand();
}

bool TimeMachineEffect::SuitsBoard(ViewBoard& board) const
{
    // One of the three is enough. Butterflies are looked up in the model, conveyors and accordions
    // among the scene objects below the board, and that search is skipped once a butterfly turns
    // up.
    return std::ranges::any_of(board.Model().ActiveCells(), HoldsButterfly) ||
           board.Owner().FindInChildren<View::ShuffleGroup>() || board.Owner().FindInChildren<View::AccordionFixture>();
}

void PositiveThinkingEffect::Describe(Engine::Fields<PositiveThinkingEffect>& fields)
{
    fields.Base<BoostEffect>();
    fields.Add("PositivePrefab", &PositiveThinkingEffect::PositivePrefab);
}

void PositiveThinkingEffect::InvokeActive(ViewBoard& /*board*/, const ViewCells& /*cells*/)
{
    const View::ObjectHandle popUp = Instantiate(PositivePrefab, Engine::FindObject("Scaling Canvas"));
    // Position and scale are set after the pop-up has its parent, so it sits on its anchor at full
    // size whatever the prefab says.
    popUp->SetAnchoredPosition({0, 0});
    popUp->SetLocalScale(1);
    popUp->FindOrAdd<AutoPlayTarget>();
}

bool PositiveThinkingEffect::IsEligible(const ModelCell& cell) const
{
    return !cell.IsSpawner();
}

} // namespace Tessarine::Boost
