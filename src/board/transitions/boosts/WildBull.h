#pragma once

#include "board/transitions/boosts/SuperBoost.h"

namespace Tessarine::Model {

inline namespace Transitions {

/// Blasts the three rows around a cell, column by column as the bull charges through from the right. Dark cubes stay.
class WildBullTrainsition final : public FlightTransition {
public:
    WildBullTrainsition(IBoardEvent* inputFence, ModelBoard& board, ModelCell* aimedCell, bool playerInvoked,
                        const IEffectPrefab* effectPrefab, const IBoardStage& stage);

private:
    void OnApply() override;
    void PosCallback(int x, int /*y*/) override { OpenTriggers(x, x); }

    void Trample(CellList column, TriggerEvent* reached);
    void SetOffPowerGems(const CellList& column, TriggerEvent* reached);
    void TakeColorsForHypercubes(const CellList& column);
    void Resolve(CellList cells, ModelCell* keystone, TriggerEvent* reached);

    ModelCell* aimedCell;
    const IBoardStage& stage;
    /// One cell of each colour that no hypercube has taken yet.
    CellList colorQueue;
    ModelCell* hypercubeKeystone = aimedCell;
    CellSet resolved;
};

} // namespace Transitions

inline namespace Commands {

/// Calls the wild bull.
class WildBullCommand final : public SuperBoostCommand {
public:
    WildBullCommand(const SuperBoostSetting& setting, ModelCell* aimedCell, bool playerInvoked);

private:
    std::string ConceptId() const override { return EffectFactory().GetWildBullViewEffectPrefabConceptId(); }
    IModelTransition* GetTransition(IBoardEvent* fence) override;

    bool playerInvoked;
};

} // namespace Commands

} // namespace Tessarine::Model
