/*
 * Runs one pass over the input cells: swaps dark cubes with coloured cells, arms the special gems
 * and applies their damage on the spot. ApplyCommand therefore returns an empty list. Another pass
 * is asked for only if RunPass expects more and the contents of the cells have changed.
 */
#include "board/transitions/damage/LastHurrahCommand.h"

#include "board/model/GameUtils.h"
#include "board/model/damage/Keystones.h"
#include "board/transitions/damage/DeleteCommands.h"
#include "board/transitions/moving/Swap.h"

#include <algorithm>

namespace Tessarine::Model {

TransitionList LastHurrahCommand::ApplyCommand(IBoardEvent* gate)
{
    const std::vector<CellContents> before = ContentsOf(InputCells());
    // EndPass is called even when BeginPass refuses the pass and RunPass is skipped.
    const bool mayBeMore = board.LastHurrah.BeginPass() && RunPass(gate);
    board.LastHurrah.EndPass(mayBeMore && ContentsOf(InputCells()) != before);
    return {};
}

/// Answers whether it set off power gems, or left dark cubes waiting for a colour.
bool LastHurrahCommand::RunPass(IBoardEvent* gate)
{
    const CellList darkCubes = CellsWhere(InputCells(), &ModelCell::ContainsDarkCube);
    const CellList colorCells = FirstCellOfEachColor(InputCells());
    const std::size_t pairs = std::min(darkCubes.size(), colorCells.size());
    for (std::size_t i = 0; i < pairs; ++i) {
        Swap(gate, darkCubes[i], colorCells[i]);
    }

    // Two dark cubes and five colours give two swaps and leave three colours as keystones. Five
    // dark cubes and two colours leave none, and three cubes wait.
    const CellSpan colorsLeft = CellSpan(colorCells).subspan(pairs);
    const CellList initiators = ArmPowerGems();
    // Without a colour PowerGemMatches returns nothing, so a swap of two gems is tried instead.
    if (colorsLeft.empty() && initiators.size() >= 2) {
        Swap(gate, initiators[0], initiators[1]);
    }

    MatchList matches = PowerGemMatches(initiators, colorsLeft);
    if (matches.empty()) {
        return darkCubes.size() > pairs;
    }
    ApplyAll(ResolveDamage(gate, std::move(matches)));
    return true;
}

CellList LastHurrahCommand::ArmPowerGems() const
{
    CellList initiators = CellsWhere(InputCells(), &ModelCell::IsDamageInitiator);
    for (ModelCell* cell : initiators) {
        cell->Piece->MakeBombBlowUpable();
    }
    return initiators;
}

void LastHurrahCommand::Swap(IBoardEvent* gate, ModelCell* a, ModelCell* b) const
{
    Make<SwapTransition>(gate, a, b, SwapOptions{.RejectIfNoMatch = true})->Apply();
}

} // namespace Tessarine::Model
