/*
 * Works out the steed's height and targets, records its flight, and promotes each target to a
 * flame gem, timed by column. The command makes the transition from its own cells and settings and
 * the loaded prefab. Targets are chosen before the first promotion, so the flight and the
 * promotions work from the same list.
 */
#include "board/transitions/boosts/BlazingSteed.h"

#include "board/transitions/boosts/BoostTargets.h"
#include "content/descriptors/Descriptors.h"

#include <algorithm>

namespace Tessarine::Model {

namespace {

constexpr float STEED_START_X = -5.0f;

} // namespace

BlazingSteedTransition::BlazingSteedTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells,
                                               DescriptorArray noBlazeDescriptors, bool playerInvoked,
                                               const IEffectPrefab* effectPrefab, const IBoardStage& stage)
    : FlightTransition(inputFence, board, std::move(cells), effectPrefab, playerInvoked),
      noBlazeDescriptors(std::move(noBlazeDescriptors)), stage(stage)
{
}

void BlazingSteedTransition::OnApply()
{
    // With MaxY at 8 this gives row 7. The flight's height comes from the first cell found in that
    // row, or is 0 if there is none.
    const int middleRow = GridBounds(0, 0, inputCells).MaxY - 1;
    const CellList track = board.QueryRect(false, 0, 0, true, middleRow, middleRow);
    const float height = track.empty() ? 0.0f : stage.CellWorldHeight(*track.front());

    CellList blazed = SteedTargets(board, inputCells, noBlazeDescriptors);
    // Columns 3, 1, 3 become 1, 3, 3, with the two cells of column 3 in their former order.
    std::ranges::stable_sort(blazed, {}, &ModelCell::X);

    AddAction(ActionFactory().CreateBlazingSteedAction(inputFence, Flight({STEED_START_X, height, 0.0f}, blazed)));
    for (ModelCell* cell : blazed) {
        // The column is the trigger: cells with X = 4 wait until PosCallback opens trigger 4.
        Promote(cell, Descriptors::dFlameGem(), cell->X, EffectFactory().GetFlameGemCreationEffectPrefab());
    }
    board.SubmitDirtyCells(blazed);
    board.LastHurrah.AskForAnotherPass();
}

BlazingSteedCommand::BlazingSteedCommand(const SuperBoostSetting& setting, const CellList& cells,
                                         DescriptorArray noBlazeDescriptors, bool playerInvoked)
    : SuperBoostCommand(setting, cells), noBlazeDescriptors(std::move(noBlazeDescriptors)), playerInvoked(playerInvoked)
{
}

IModelTransition* BlazingSteedCommand::GetTransition(IBoardEvent* fence)
{
    // The transition copies the cells here, so later changes to a live list no longer reach it.
    return Make<BlazingSteedTransition>(fence, InputCells(), noBlazeDescriptors, playerInvoked, LoadedResource(),
                                        stage);
}

} // namespace Tessarine::Model
