#pragma once

#include "board/transitions/ModelCommand.h"
#include "board/transitions/ModelTransition.h"

namespace Tessarine::Model {

/// What a lit rocket hits.
struct RocketFlight {
    ModelCell* RocketCell = nullptr;
    ModelFixture* RocketFixture = nullptr;
    ModelCell* ExplosionCell = nullptr;
    /// The cells of its line with a piece to blast, nearest first.
    CellList VerticalCells;
    /// Such cells around the explosion, apart from those of the line.
    CellList ExplosionCells;
};

inline namespace Transitions {

/// Destroys the pieces that a rocket hits, and the rocket, which has been taken out of its cell beforehand.
class LightRocketTransition final : public ModelTransition<> {
public:
    LightRocketTransition(IBoardEvent* inputFence, ModelBoard& board, RocketFlight flight);

private:
    void OnApply() override;

    PieceList Blast(const CellList& cells);

    RocketFlight flight;
    CellList cleared;
    FixtureList fixturesHit;
};

} // namespace Transitions

inline namespace Commands {

/// Launches a rocket: it clears its line, and explodes around the farthest piece of it.
class LightRocketCommand final : public AlwaysAcceptedCommand {
public:
    LightRocketCommand(ModelBoard& board, ModelCell* cell) : AlwaysAcceptedCommand(board, {cell}) {}

    TransitionList ApplyCommand(IBoardEvent* gate) override;

private:
    RocketFlight PlanFlight(CellList& swept) const;
};

/// Turns a rocket or a cannon a quarter turn clockwise.
class RotateRocketCommand final : public AlwaysAcceptedCommand {
public:
    RotateRocketCommand(ModelBoard& board, ModelFixture* rocket);

    TransitionList ApplyCommand(IBoardEvent* gate) override;

private:
    ModelFixture* rocket;
};

} // namespace Commands

} // namespace Tessarine::Model
