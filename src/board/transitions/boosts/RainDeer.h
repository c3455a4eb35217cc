#pragma once

#include "board/transitions/boosts/SuperBoost.h"

#include <glm/vec2.hpp>
#include <vector>

namespace Tessarine::Model {

inline namespace Transitions {

/// Turns the blue gems into rain gems as the slanting rain behind the deer reaches them.
class RainDeerTransition final : public FlightTransition {
public:
    RainDeerTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells, bool playerInvoked,
                       const IEffectPrefab* effectPrefab, DescriptorArray noRainDescriptors, const IBoardStage& stage);

private:
    void OnApply() override;
    void PosCallback(int x, int y) override;

    float TopHeight() const;
    bool IsRainedOn(const ModelCell& cell) const;

    DescriptorArray noRainDescriptors;
    const IBoardStage& stage;
    /// Grid positions; a gem's index here is the key of its trigger.
    std::vector<glm::vec2> rainGemPos;
};

} // namespace Transitions

inline namespace Commands {

/// Calls the rain deer.
class RainDeerCommand final : public SuperBoostCommand {
public:
    RainDeerCommand(const SuperBoostSetting& setting, const CellList& cells, bool playerInvoked,
                    DescriptorArray noRainDescriptors);

private:
    std::string ConceptId() const override { return EffectFactory().GetRainDeerViewEffectPrefabConceptId(); }
    IModelTransition* GetTransition(IBoardEvent* fence) override;

    bool playerInvoked;
    DescriptorArray noRainDescriptors;
};

} // namespace Commands

} // namespace Tessarine::Model
