/*
 * Draws random cells, gives their pieces a descriptor at once and lets the whale's flight time
 * what is seen. Each row has one trigger, shared by the chosen cells in it; once it opens, the
 * conversion effect plays, and the new descriptors appear after that.
 */
#include "board/transitions/boosts/Starwhal.h"

#include "board/transitions/boosts/BoostTargets.h"

#include <algorithm>

namespace Tessarine::Model {

StarwhalTransition::StarwhalTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells,
                                       StarwhalParameters data, const IEffectPrefab* effectPrefab)
    : FlightTransition(inputFence, board, std::move(cells), effectPrefab, data.PlayerInvoked), data(std::move(data))
{
}

void StarwhalTransition::OnApply()
{
    const CellList chosen = SelectNRandomCellsFromSet(inputCells, data.NumCellsToChange, data.DescriptorsToExclude);
    AddAction(ActionFactory().CreateStarwhalAction(inputFence, Flight(glm::vec3(0.0f), chosen)));

    const IEffectPrefab* effect = EffectFactory().GetStarwhalConversionViewEffectPrefab();
    for (ModelCell* cell : chosen) {
        cell->Piece->AppendDescriptors(board, data.NewDescriptor, this);
        IViewAction* conversion = AddAction(ActionFactory().CreateApplyEffectAction(TriggerFor(cell->Y), cell, effect,
                                                                                    nullptr, data.TimeDelayForEffect));
        AddAction(ShowDescriptors(conversion, cell->Piece));
    }
}

// The whale can cross several rows in one frame.
void StarwhalTransition::PosCallback(int /*x*/, int y)
{
    // From the initial 25, a callback at row 9 opens rows 9 to 25, and a next one at 6 opens 6 to
    // 9. Ordering the two ends makes this work in both directions.
    OpenTriggers(std::min(y, lastWhaleY), std::max(y, lastWhaleY));
    lastWhaleY = y;
}

StarwhalCommand::StarwhalCommand(const SuperBoostSetting& setting, const CellList& cells, StarwhalParameters data)
    : SuperBoostCommand(setting, cells), data(std::move(data))
{
}

IModelTransition* StarwhalCommand::GetTransition(IBoardEvent* /*fence*/)
{
    return Make<StarwhalTransition>(nullptr, InputCells(), data, LoadedResource());
}

} // namespace Tessarine::Model
