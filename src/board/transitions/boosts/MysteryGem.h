#pragma once

#include "board/model/commands/PowerUpRatio.h"
#include "board/transitions/boosts/SuperBoost.h"

#include <vector>

namespace Tessarine::Model {

inline namespace Transitions {

/// Makes one random piece a random special gem. Does nothing on a board without an eligible piece.
class MysteryGemTransition final : public ModelTransition<> {
public:
    MysteryGemTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells,
                         DescriptorArray noMysteryDescriptors, std::vector<PowerUpRatio> powerUpList);

private:
    void OnApply() override;

    PowerUpRatio ChoosePowerUp() const;

    DescriptorArray noMysteryDescriptors;
    std::vector<PowerUpRatio> powerUpList;
};

} // namespace Transitions

inline namespace Commands {

/// Uses a mystery gem. It has no animal, but waits for the steed's like a boost that has one.
class MysteryGemCommand final : public SuperBoostCommand {
public:
    MysteryGemCommand(const SuperBoostSetting& setting, const CellList& cells, DescriptorArray noMysteryDescriptors,
                      std::vector<PowerUpRatio> powerUpList);

private:
    std::string ConceptId() const override { return EffectFactory().GetBlazingSteedViewEffectPrefabConceptId(); }
    IModelTransition* GetTransition(IBoardEvent* fence) override;

    DescriptorArray noMysteryDescriptors;
    std::vector<PowerUpRatio> powerUpList;
};

} // namespace Commands

} // namespace Tessarine::Model
