/*
 * Blasts three rows of the board one column at a time, from the rightmost active column to the
 * leftmost. OnApply records the flight, then hands each column to Trample with the trigger that
 * PosCallback opens when the flight gets there. Trample sets off the column's special gems before
 * it damages the other cells. The columns share the set of resolved cells and the queue of
 * colours, so their order affects the result.
 */
#include "board/transitions/boosts/WildBull.h"

#include "board/model/damage/Keystones.h"
#include "board/transitions/boosts/BoostTargets.h"

#include <ranges>

namespace Tessarine::Model {

namespace {

// The flight starts at this x whichever cell is aimed at; only its height follows the cell.
constexpr float BULL_START_X = 10.0f;
constexpr float START_BELOW_AIMED_CELL = 3.0f;

} // namespace

WildBullTrainsition::WildBullTrainsition(IBoardEvent* inputFence, ModelBoard& board, ModelCell* aimedCell,
                                         bool playerInvoked, const IEffectPrefab* effectPrefab,
                                         const IBoardStage& stage)
    : FlightTransition(inputFence, board, {aimedCell}, effectPrefab, playerInvoked), aimedCell(aimedCell), stage(stage)
{
}

void WildBullTrainsition::OnApply()
{
    const GridBounds bounds(0, 0, board.ActiveCells());
    const CellList band = board.QueryRows(*aimedCell, 1);
    // Taken once, before any damage, so that hypercubes in later columns go on where earlier ones
    // stopped.
    colorQueue = FirstCellOfEachColor(board.ActiveCells());

    const glm::vec3 start(BULL_START_X, stage.CellWorldHeight(*aimedCell) - START_BELOW_AIMED_CELL, 0.0f);
    IViewAction* bullAction = AddAction(ActionFactory().CreateWildBullAction(inputFence, Flight(start, band)));
    BlingFactory().CreateCellHighlightAction(inputFence, EffectFactory().GetCellHighlightEffectPrefab(), band,
                                             bullAction);

    for (int x = bounds.MaxX; x >= bounds.MinX; --x) {
        // Asked anew for each column: a blast from an earlier one can have taken cells off the board.
        Trample(board.QueryBox(x, x, aimedCell->Y - 1, aimedCell->Y + 1), TriggerFor(x));
    }
}

void WildBullTrainsition::Trample(CellList column, TriggerEvent* reached)
{
    SetOffPowerGems(column, reached);
    // Has to follow the gems, because SetOffPowerGems is what puts this column's dark cubes into
    // `resolved`. Before it, they would be in both the explosion and the damage.
    std::erase_if(column, [this](ModelCell* cell) { return resolved.Contains(cell); });
    AddAction(
        ActionFactory().CreateExplosionAction(reached, column, EffectFactory().GetExplosionViewEffectPrefab(), 0.0f));
    Resolve(std::move(column), aimedCell, reached);
}

void WildBullTrainsition::SetOffPowerGems(const CellList& column, TriggerEvent* reached)
{
    CellList hypercubes;
    CellList powerGems;
    for (ModelCell* cell : std::views::reverse(column)) {
        // The order of the tests matters: a hypercube that is also a damage initiator must land in
        // its own list, as it needs a coloured keystone instead of the aimed cell.
        if (cell->ContainsDarkCube()) {
            resolved.Add(cell);
        } else if (cell->ContainsHyperCube()) {
            hypercubes.push_back(cell);
        } else if (cell->IsDamageInitiator()) {
            powerGems.push_back(cell);
            cell->Piece->MakeBombBlowUpable();
        }
    }

    if (!powerGems.empty()) {
        Resolve(std::move(powerGems), aimedCell, reached);
    }
    if (!hypercubes.empty()) {
        TakeColorsForHypercubes(column);
        Resolve(std::move(hypercubes), hypercubeKeystone, reached);
    }
}

/// Each hypercube uses up a colour, and all those of a column act on the last one taken.
void WildBullTrainsition::TakeColorsForHypercubes(const CellList& column)
{
    for (const ModelCell* cell : column) {
        // With colours A, B and C queued, a column of two hypercubes takes A and B and uses B; the
        // next hypercube gets C, and later ones keep C. If there were no colours at all, the
        // keystone stays the aimed cell.
        if (cell->ContainsHyperCube() && !colorQueue.empty()) {
            hypercubeKeystone = colorQueue.front();
            colorQueue.erase(colorQueue.begin());
        }
    }
}

void WildBullTrainsition::Resolve(CellList cells, ModelCell* keystone, TriggerEvent* reached)
{
    ApplyDamage(reached, {BoardMatch::Type::WildBullBoost, std::move(cells), keystone}, resolved);
}

WildBullCommand::WildBullCommand(const SuperBoostSetting& setting, ModelCell* aimedCell, bool playerInvoked)
    : SuperBoostCommand(setting, {aimedCell}), playerInvoked(playerInvoked)
{
}

IModelTransition* WildBullCommand::GetTransition(IBoardEvent* fence)
{
    return Make<WildBullTrainsition>(fence, InputCell(), playerInvoked, LoadedResource(), stage);
}

} // namespace Tessarine::Model
