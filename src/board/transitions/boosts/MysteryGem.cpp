/*
 * Picks one eligible piece at random and adds a descriptor drawn by weight. The piece changes at
 * once, while the views follow in a chain: the reveal effect waits for the input fence, and the
 * new descriptors are shown after the reveal. The command leaves the loaded prefab unused.
 */
#include "board/transitions/boosts/MysteryGem.h"

#include "board/transitions/boosts/BoostTargets.h"
#include "engine/util/Random.h"

namespace Tessarine::Model {

namespace {

constexpr float BOARD_SCREEN_SECONDS = 1.35f;

} // namespace

MysteryGemTransition::MysteryGemTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells,
                                           DescriptorArray noMysteryDescriptors, std::vector<PowerUpRatio> powerUpList)
    : ModelTransition(inputFence, board, std::move(cells)), noMysteryDescriptors(std::move(noMysteryDescriptors)),
      powerUpList(std::move(powerUpList))
{
}

void MysteryGemTransition::OnApply()
{
    const CellList eligible = EligibleCells(inputCells, noMysteryDescriptors);
    if (eligible.empty()) {
        return;
    }
    ModelCell* cell = eligible[Engine::Random::Range(0, static_cast<int>(eligible.size()))];
    cell->Piece->AppendDescriptors(board, ChoosePowerUp().GetDescriptor(), this);

    const IEffectPrefab* effect = EffectFactory().GetMysteryGemCreationEffectPrefab();
    IViewAction* reveal = AddAction(ActionFactory().CreateApplyEffectAction(inputFence, cell, effect, nullptr, 0.0f));
    BlingFactory().CreateBoardScreen(nullptr, EffectFactory().GetBoardScreenPrefab(), {cell}, reveal,
                                     BOARD_SCREEN_SECONDS);
    AddAction(ShowDescriptors(reveal, cell->Piece));
    board.SubmitDirtyCells(eligible);
}

PowerUpRatio MysteryGemTransition::ChoosePowerUp() const
{
    float totalWeight = 0.0f;
    for (const PowerUpRatio& entry : powerUpList) {
        totalWeight += entry.weight;
    }

    // With weights 1 and 3 the total is 4. A draw of 2.5 leaves 1.5 after the first entry and -1.5
    // after the second, so the second is chosen, as it is for any draw above 1.
    float drawn = Engine::Random::Range(0.0f, totalWeight);
    for (const PowerUpRatio& entry : powerUpList) {
        drawn -= entry.weight;
        if (drawn <= 0.0f) {
            return entry;
        }
    }
    // Reached with an empty list, or when rounding leaves a small rest after the last entry.
    return {};
}

MysteryGemCommand::MysteryGemCommand(const SuperBoostSetting& setting, const CellList& cells,
                                     DescriptorArray noMysteryDescriptors, std::vector<PowerUpRatio> powerUpList)
    : SuperBoostCommand(setting, cells), noMysteryDescriptors(std::move(noMysteryDescriptors)),
      powerUpList(std::move(powerUpList))
{
}

IModelTransition* MysteryGemCommand::GetTransition(IBoardEvent* fence)
{
    // The lists are not moved out, because the command can run again after the win and needs them
    // then.
    return Make<MysteryGemTransition>(fence, InputCells(), noMysteryDescriptors, powerUpList);
}

} // namespace Tessarine::Model
