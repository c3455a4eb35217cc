/*
 * Moves a wave along a conveyor and turns the tiles it passes, tossing the pieces above them.
 * PathFrom computes the points, and Launch takes them, turns the first tile and starts Run, which
 * waits for the animation, moves the object and finishes the turning. On each update
 * TurnTilesBehind catches up from lastFlippedShuffle to the wave's place. The settings and the
 * done event are held by pointer and reference, so both must outlive the wave.
 */
#include "board/elements/conveyors/TidalWave.h"

#include "board/elements/conveyors/CurrentTile.h"
#include "board/elements/conveyors/ShuffleGroup.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewPiece.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/util/Random.h"

namespace Tessarine::View {

using namespace Engine;

namespace {

constexpr std::string_view RUNNING_STATE = "wave_idle";
/// Both a trigger and the state that it leads to.
constexpr std::string_view WAVE_EXIT = "DoWaveExit";

// On a straight square this is the centre; in a bend it lies nearer the inner corner. With edges
// at (-0.5, 0) and (0, 0.5) it is (-0.25, 0.25).
Vec3 MiddleOf(const Shuffle& shuffle, ShuffleDirection direction)
{
    return (shuffle.GetNextVisualEdgePosition(direction) + shuffle.GetPreviousVisualEdgePosition(direction)) / 2.0f;
}

Routine Bounce(SceneObject& piece, const TidalWaveSettings& settings)
{
    const float scale = Random::Range(settings.MinPieceBounceScale, settings.MaxPieceBounceScale);
    const Curve& lift = settings.PieceBounceCurve;
    // Only the depth is touched: the piece may begin to fall meanwhile.
    const auto setLift = [&](float height) { piece.SetLocalPosition({Vec2(piece.LocalPosition()), -height}); };
    for (float elapsed = 0; elapsed < lift.Duration(); elapsed += Time::Delta()) {
        setLift(lift.Evaluate(elapsed) * scale);
        co_await NextFrame();
    }
    setLift(0);
}

} // namespace

void TidalWave::Describe(Fields<TidalWave>& fields)
{
    fields.Add("TidalWaveAnimation", &TidalWave::tidalWaveAnimation);
}

std::vector<Vec3> TidalWave::PathFrom(Handle<Shuffle> start, ShuffleDirection direction, int reach)
{
    using enum ShuffleGroup::TeleporterTransitPolicy;
    std::vector<Vec3> path{start->GetPreviousVisualEdgePosition(direction), MiddleOf(*start, direction)};
    Handle<Shuffle> last = start;
    int count = 0;
    for (const auto& shuffle : ShuffleGroup::VisitConnectedShuffles(start, direction, StopAtTeleporter)) {
        // The count starts at zero for the start itself, so reach 2 allows three positions.
        // Another marked start also ends the path, before its square is entered.
        if (count++ > reach || (shuffle != start && shuffle->UseAsShuffleLoopStart)) {
            break;
        }
        path.push_back(shuffle->GetNextVisualEdgePosition(direction));
        last = shuffle;
    }
    // The middle goes in ahead of the last edge. On a longer chain, reach 2 gives six points: the
    // entry edge and middle of the start, two exit edges, then the middle and exit edge of the
    // last position.
    path.insert(path.end() - 1, MiddleOf(*last, direction));
    return path;
}

void TidalWave::Launch(const TidalWaveSettings& waveSettings, Handle<Shuffle> start, ShuffleDirection direction,
                       std::vector<Vec3> path, TriggerEvent& done)
{
    settings = &waveSettings;
    newTileDirection = direction;
    // This needs newTileDirection, and sets lastFlippedShuffle, from which TurnTilesBehind goes
    // on.
    TurnTile(start);
    Owner().SetEuler({0, 0, AngleOf(path[2] - path[0])});
    StartRoutine(Run(start, std::move(path), done));
}

Routine TidalWave::Run(Handle<Shuffle> start, std::vector<Vec3> path, TriggerEvent& done)
{
    co_await Until([&] { return tidalWaveAnimation->IsInState(RUNNING_STATE); });

    // The steering points count too: six points at a speed of 3 take 2 seconds.
    const float seconds = static_cast<float>(path.size()) / settings->TidalWaveSpeedCellsPerSecond;
    const Tween run = Tween::MoveSpline(Owner(), std::move(path), seconds, true).SetEase(settings->SpeedEaseCurve);
    run.OnUpdate([this, seconds](float progress) {
        TurnTilesBehind();
        // With 2 seconds and an end time of 0.5, the wave begins to break at a progress of 0.75.
        if (seconds * progress >= seconds - settings->TidalWaveEndAnimTimeSecs) {
            BeginToBreak();
        }
    });
    co_await Until([&] { return !run.IsRunning(); });

    // This walk crosses jumps and ignores the reach, so it also turns tiles that the wave itself
    // did not pass. No pieces bounce here.
    for (const auto& shuffle : ShuffleGroup::VisitConnectedShuffles(start, newTileDirection)) {
        TurnTile(shuffle);
    }
    BeginToBreak();
    co_await Until([&] { return !tidalWaveAnimation->IsInState(WAVE_EXIT); });
    Destroy(Owner());
    done.Trigger();
}

void TidalWave::TurnTilesBehind()
{
    const auto ahead = ShuffleGroup::VisitConnectedShuffles(lastFlippedShuffle, newTileDirection);
    const auto nearest = std::ranges::min_element(ahead, {}, [this](const auto& shuffle) {
        return glm::distance(shuffle->Owner().Position(), Owner().Position());
    });
    // Several positions may be passed between two updates. If A was turned last and the wave is
    // now nearest to C, both B and C are turned; if A is still nearest, nothing happens.
    for (auto passed = ahead.begin(); passed != nearest;) {
        const auto shuffle = *++passed;
        const CellHandle cell = shuffle->Owner().Find<ViewCell>();
        if (TurnTile(shuffle) && cell && cell->Piece) {
            cell->Piece->StartRoutine(Bounce(cell->Piece->Owner(), *settings));
        }
    }
}

bool TidalWave::TurnTile(Handle<Shuffle> shuffle)
{
    // The position is recorded even when it has no tile, or the wave would be held back at a gap.
    lastFlippedShuffle = shuffle;
    const auto state = shuffle->Owner().Find<CurrentShuffleVisualizationViewCellState>();
    return state && state->CurrentVisualization &&
           state->CurrentVisualization->SetVisualFlowDirection(newTileDirection);
}

void TidalWave::BeginToBreak()
{
    // Both the update and the end of Run come here, and the flag lets the trigger fire once.
    if (!std::exchange(isBreaking, true)) {
        tidalWaveAnimation->SetTrigger(WAVE_EXIT);
    }
}

} // namespace Tessarine::View
