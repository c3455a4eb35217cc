#pragma once

#include "board/model/GameElementParameters.h"
#include "board/transitions/boosts/SuperBoost.h"

namespace Tessarine::Model {

inline namespace Transitions {

/// Gives some random pieces a descriptor, row by row as the whale swims past.
class StarwhalTransition final : public FlightTransition {
public:
    StarwhalTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells, StarwhalParameters data,
                       const IEffectPrefab* effectPrefab);

private:
    static constexpr int ROW_BELOW_ANY_BOARD = 25;

    void OnApply() override;
    void PosCallback(int x, int y) override;

    StarwhalParameters data;
    int lastWhaleY = ROW_BELOW_ANY_BOARD;
};

} // namespace Transitions

inline namespace Commands {

/// Calls the starwhal, which does not wait for earlier work on the board.
class StarwhalCommand final : public SuperBoostCommand {
public:
    StarwhalCommand(const SuperBoostSetting& setting, const CellList& cells, StarwhalParameters data);

private:
    std::string ConceptId() const override { return EffectFactory().GetStarwhalViewEffectPrefabConceptId(); }
    IModelTransition* GetTransition(IBoardEvent* fence) override;

    StarwhalParameters data;
};

} // namespace Commands

} // namespace Tessarine::Model
