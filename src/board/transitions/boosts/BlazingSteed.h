#pragma once

#include "board/transitions/boosts/SuperBoost.h"

namespace Tessarine::Model {

inline namespace Transitions {

/// Turns the bottom three rows into flame gems, column by column as the steed gallops past.
class BlazingSteedTransition final : public FlightTransition {
public:
    BlazingSteedTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells,
                           DescriptorArray noBlazeDescriptors, bool playerInvoked, const IEffectPrefab* effectPrefab,
                           const IBoardStage& stage);

private:
    void OnApply() override;
    void PosCallback(int x, int /*y*/) override { OpenTriggers(x, x); }

    DescriptorArray noBlazeDescriptors;
    const IBoardStage& stage;
};

} // namespace Transitions

inline namespace Commands {

/// Calls the blazing steed.
class BlazingSteedCommand final : public SuperBoostCommand {
public:
    BlazingSteedCommand(const SuperBoostSetting& setting, const CellList& cells, DescriptorArray noBlazeDescriptors,
                        bool playerInvoked);

private:
    std::string ConceptId() const override { return EffectFactory().GetBlazingSteedViewEffectPrefabConceptId(); }
    IModelTransition* GetTransition(IBoardEvent* fence) override;

    DescriptorArray noBlazeDescriptors;
    bool playerInvoked;
};

} // namespace Commands

} // namespace Tessarine::Model
