/*
 * Launches rockets and turns them. The launch command plans the flight, takes the rocket's fixture
 * out of its cell, works out the damage and returns a list headed by the launch transition. When
 * applied, that transition blasts the planned cells and puts the fixture back to destroy it.
 * Turning needs no transition: the command changes the orientation at once and adds a visual
 * effect.
 */
#include "board/transitions/elements/Rocket.h"

#include "board/model/GameUtils.h"
#include "board/transitions/damage/FixtureDamage.h"
#include "board/transitions/elements/LineOfFire.h"

#include <algorithm>

namespace Tessarine::Model {

namespace {

constexpr float TURN_SECONDS = 0.5f;

// A quarter turn among the straight directions: with four of them, 3 becomes 4 % 4 = 0. Any other
// orientation is set to Up.
int TurnedClockwise(int orientation)
{
    return Direction::IsStraight(orientation) ? (orientation + 1) % Direction::STRAIGHT_COUNT : Direction::Up;
}

IViewAction* LastActionOn(const IViewActionSource& source)
{
    return source.ActionQueue().empty() ? source.CurrentAction() : source.ActionQueue().back();
}

} // namespace

LightRocketTransition::LightRocketTransition(IBoardEvent* inputFence, ModelBoard& board, RocketFlight flight)
    : ModelTransition(inputFence, board, flight.VerticalCells), flight(std::move(flight))
{
}

void LightRocketTransition::OnApply()
{
    // Both blasts come before the action is created, because they fill fixturesHit, which it
    // receives along with the destroyed pieces.
    const PieceList verticalPieces = Blast(flight.VerticalCells);
    const PieceList explosionPieces = Blast(flight.ExplosionCells);
    IViewAction* action = AddAction(ActionFactory().CreateLightRocketAction(
        inputFence, flight.RocketFixture, flight.ExplosionCell, verticalPieces, explosionPieces, fixturesHit));

    // Back in its cell just to be destroyed there, so that goals count it.
    flight.RocketCell->AttachFixture(flight.RocketFixture);
    board.DestroyFixtureInCell(flight.RocketCell, action);
    board.SubmitClearedCells(cleared);
}

PieceList LightRocketTransition::Blast(const CellList& cells)
{
    PieceList destroyed;
    for (ModelCell* cell : cells) {
        if (cell->HasDetonationDestructablePiece()) {
            destroyed.push_back(cell->Piece);
            cleared.push_back(cell);
            board.DestroyPieceInCell(cell, this);
        }
        // Fixtures are only noted here for the action; the sweep that the command adds at the end
        // of its list destroys them.
        if (cell->HasDetonationDestructableFixture()) {
            fixturesHit.push_back(cell->Fixture);
        }
    }
    return destroyed;
}

TransitionList LightRocketCommand::ApplyCommand(IBoardEvent* gate)
{
    // A rocket that was lit just before this one may have swept it away.
    const ModelFixture* rocket = InputCell()->Fixture;
    if (!rocket || !(rocket->IsLitRocket || rocket->IsRocket)) {
        return {};
    }

    CellList swept;
    const RocketFlight flight = PlanFlight(swept);
    auto* launch = Make<LightRocketTransition>(gate, flight);

    // Out of the way while the damage is worked out, or the gems that it sets off would hit it again.
    flight.RocketCell->DetachFixture();
    ModelCell* keystone = flight.VerticalCells.empty() ? nullptr : flight.VerticalCells.front();
    MatchList matches{{BoardMatch::Type::DetonationOnly, flight.VerticalCells, keystone},
                      {BoardMatch::Type::DetonationOnly, flight.ExplosionCells, keystone}};

    TransitionList transitions = ResolveDamage(launch, std::move(matches));
    // The launch goes first: the damage and the sweep are both gated by it, and it brings back the
    // fixture detached above.
    transitions.insert(transitions.begin(), launch);
    transitions.push_back(Make<DestroyAllFixturesTransition>(launch, std::move(swept)));
    return transitions;
}

/// `swept` receives every cell that the rocket clears of fixtures.
RocketFlight LightRocketCommand::PlanFlight(CellList& swept) const
{
    RocketFlight flight{.RocketCell = InputCell(), .RocketFixture = InputCell()->Fixture};
    swept = LineOfFire(board, *flight.RocketCell, flight.RocketFixture->Orientation);
    flight.VerticalCells = CellsWhere(swept, &ModelCell::HasDetonationDestructablePiece);
    SortNearestFirst(flight.VerticalCells, *flight.RocketCell);
    // The sort above makes back() the farthest piece: with pieces 2 and 5 steps away, the
    // explosion is at 5. With none, the rocket explodes where it stands.
    flight.ExplosionCell = flight.VerticalCells.empty() ? flight.RocketCell : flight.VerticalCells.back();

    CellList area = board.QuerySquare(*flight.ExplosionCell, 1);
    // Cells already hit on the line must not be blasted a second time by the explosion.
    std::erase_if(area, [&flight](ModelCell* cell) { return std::ranges::count(flight.VerticalCells, cell) > 0; });
    flight.ExplosionCells = CellsWhere(area, &ModelCell::HasDetonationDestructablePiece);
    swept.insert(swept.end(), area.begin(), area.end());
    return flight;
}

RotateRocketCommand::RotateRocketCommand(ModelBoard& board, ModelFixture* rocket)
    : AlwaysAcceptedCommand(board, {rocket ? rocket->Owner : nullptr}), rocket(rocket)
{
}

TransitionList RotateRocketCommand::ApplyCommand(IBoardEvent* gate)
{
    if (rocket) {
        rocket->Orientation = TurnedClockwise(rocket->Orientation);
        // Without a gate, the turn follows the last action queued on the rocket, or its current
        // one if the queue is empty.
        BlingFactory().AimRocketBlingAction(gate ? gate : LastActionOn(*rocket), rocket, rocket->Orientation,
                                            TURN_SECONDS);
    }
    return {};
}

} // namespace Tessarine::Model
