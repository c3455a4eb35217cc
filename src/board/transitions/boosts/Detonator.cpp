/*
 * Strikes the chosen pieces with meteors and lets the power gems among them go off. The command
 * picks the cells, makes one transition with its own chain for each, and adds the damage, which
 * waits for the chain of the last cell in the list. The transitions themselves only show the
 * meteors and mark their cells dirty.
 */
#include "board/transitions/boosts/Detonator.h"

#include "board/model/GameUtils.h"
#include "board/model/damage/Keystones.h"
#include "board/transitions/damage/DeleteCommands.h"
#include "engine/util/Random.h"

namespace Tessarine::Model {

namespace {

constexpr float MAX_METEOR_DELAY = 1.0f;

} // namespace

DetonatorTransition::DetonatorTransition(IBoardEvent* inputFence, ModelBoard& board, ModelCell* struckCell,
                                         ChainEvent* meteoChain)
    : ModelTransition(inputFence, board, {struckCell}), meteoChain(meteoChain)
{
}

void DetonatorTransition::OnApply()
{
    ModelCell* cell = inputCells.front();
    const float delay = Engine::Random::Range(0.0f, MAX_METEOR_DELAY);
    AddAction(ActionFactory().CreateApplyEffectAction(inputFence, cell, EffectFactory().GetDetonatorViewEffectPrefab(),
                                                      meteoChain, delay));
    board.SubmitDirtyCell(cell);
}

DetonatorCommand::DetonatorCommand(ModelBoard& board, DescriptorArray meteoDescriptors, const CellList& cells)
    : AlwaysAcceptedCommand(board, cells), meteoDescriptors(std::move(meteoDescriptors))
{
}

TransitionList DetonatorCommand::ApplyCommand(IBoardEvent* /*gate*/)
{
    const CellList struckCells = CellsWhere(InputCells(), [this](const ModelCell* cell) {
        return cell->Piece && cell->Piece->HasAnyDescriptor(meteoDescriptors);
    });

    TransitionList transitions;
    // Stays null when no cell is struck; the damage is then given no fence.
    ChainEvent* lastMeteor = nullptr;
    for (ModelCell* cell : struckCells) {
        lastMeteor = New<ChainEvent>();
        transitions.push_back(Make<DetonatorTransition>(nullptr, cell, lastMeteor));
    }
    const TransitionList damage = ApplyDamages(lastMeteor, struckCells);
    transitions.insert(transitions.end(), damage.begin(), damage.end());
    return transitions;
}

TransitionList DetonatorCommand::ApplyDamages(IBoardEvent* fence, const CellList& struckCells) const
{
    CellList colorCells = FirstCellOfEachColor(struckCells);
    if (colorCells.empty()) {
        // Power gem matches are built with coloured cells. If the struck cells offer none, a plain
        // coloured one is borrowed from all the input cells, struck or not.
        if (ModelCell* borrowed = FirstPlainColoredCell(InputCells())) {
            colorCells.push_back(borrowed);
        }
    }

    MatchList matches = PowerGemMatches(CellsWhere(struckCells, &ModelCell::IsDamageInitiator), colorCells);
    // Without matches there is nothing to resolve, and the meteors are only for show.
    return matches.empty() ? TransitionList() : ResolveDamage(fence, std::move(matches));
}

} // namespace Tessarine::Model
