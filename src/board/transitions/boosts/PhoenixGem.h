#pragma once

#include "board/transitions/boosts/SuperBoost.h"

namespace Tessarine::Model {

inline namespace Transitions {

/// Turns a few gems of one colour into diagonal detonators, row by row as the phoenix rises.
class PhoenixGemTransition final : public FlightTransition {
public:
    PhoenixGemTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells, const IEffectPrefab* effectPrefab,
                         int phoenixGemsToMake, const IBoardStage& stage);

private:
    void OnApply() override;
    void PosCallback(int x, int y) override;

    CellList ChooseColor() const;
    glm::vec3 StartPosition() const;

    int phoenixGemsToMake;
    const IBoardStage& stage;
};

} // namespace Transitions

inline namespace Commands {

/// Calls the phoenix.
class PhoenixGemCommand final : public SuperBoostCommand {
public:
    PhoenixGemCommand(const SuperBoostSetting& setting, const CellList& cells, int gemsToPromote);

private:
    std::string ConceptId() const override { return EffectFactory().GetPhoenixViewEffectPrefabConceptId(); }
    IModelTransition* GetTransition(IBoardEvent* fence) override;

    int gemsToPromote;
};

} // namespace Commands

} // namespace Tessarine::Model
