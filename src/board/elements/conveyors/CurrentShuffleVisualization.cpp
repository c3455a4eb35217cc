/*
 * Lays water tiles over a conveyor once, then keeps them matched to the cells that move across
 * them. ConnectShuffleGroup puts a group in a waiting set, and SetShuffleGroupVisuals takes it out
 * and draws it, so another call without a new connection does nothing. When a move ends, the cells
 * swap tile handles by position. A change of direction starts waves along each loop, each with its
 * own trigger event, and returns them gathered in one event.
 */
#include "board/elements/conveyors/CurrentShuffleVisualization.h"

#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "board/elements/conveyors/CurrentTile.h"
#include "board/view/BoardProperties.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "engine/reflect/Fields.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

using namespace Engine;
using Kestro::Audio::AudioEventList;
using Kestro::Audio::PlaySound;

namespace {

using CellState = CurrentShuffleVisualizationViewCellState;

/// Tiles are drawn flowing out to the right.
float TileAngleFor(Vec3 outgoing)
{
    // The larger component decides, and a tie counts as vertical: (1, 0.2) gives 0 degrees, (-0.2,
    // -1) gives -90.
    if (std::abs(outgoing.x) > std::abs(outgoing.y)) {
        return outgoing.x > 0 ? 0.0f : 180.0f;
    }
    return outgoing.y > 0 ? 90.0f : -90.0f;
}

/// Where water wells up: after each jump, or else at the head of the loop.
ShuffleGroup::Positions WaveSourcesOf(const ShuffleGroup::ShuffleLoopInfo& loop, ShuffleDirection direction)
{
    ShuffleGroup::Positions sources = ShuffleGroup::VisitConnectedShuffles(loop.Head, direction);
    // Keeps the landing places of jumps: if B teleports to C in a loop A, B, C, D, only C stays.
    // Both lookups follow the direction of travel, so a reversal can give other sources.
    std::erase_if(sources, [direction](const auto& shuffle) {
        const auto previous = shuffle->GetPreviousShuffle(direction);
        return !previous || !previous->IsTeleporter(direction);
    });
    if (sources.empty()) {
        sources.push_back(loop.Head);
    }
    return sources;
}

/// Tiles stay while cells move on, so the cells trade them. Every tile keeps an owner, and so still gets turned.
void HandTilesToTheCellsAbove(const ShuffleGroup& group)
{
    const auto states = group.Owner().FindAllInChildren<CellState>();
    for (const auto& state : states) {
        const glm::ivec2 here = ViewCell::TransitionToXY(state->Owner().Position());
        const auto holder = std::ranges::find_if(states, [here](const auto& other) {
            const auto tile = other->CurrentVisualization;
            return tile && ViewCell::TransitionToXY(tile->Owner().Position()) == here;
        });
        // With one tile to a place, each swap settles one cell for good, so one pass is enough.
        // Say A, B and C hold tiles 1, 2 and 3 and now stand over 2, 3 and 1: A swaps with B, B
        // then swaps with C, and C already holds 1.
        if (holder != states.end()) {
            std::swap(state->CurrentVisualization, (*holder)->CurrentVisualization);
        }
    }
}

} // namespace

WaveDistribution WaveDistribution::Over(int span, int cellsPerWave)
{
    const int wholeWaves = cellsPerWave == 0 ? 0 : span / cellsPerWave;
    // Span 10 with 4 cells per wave gives 2 whole waves and 2 left over, which is half of 4 and
    // adds a third; they start 10 / 3 = 3 apart. Span 9 leaves 1 over and stays at 2 waves, 4
    // apart. A zero cellsPerWave gives one wave spaced by the whole span.
    const int leftOver = span - wholeWaves * cellsPerWave;
    const int count = wholeWaves + (leftOver >= cellsPerWave / 2 ? 1 : 0);
    return {count, count == 0 ? 0 : span / count};
}

void CurrentShuffleVisualization::Describe(Fields<CurrentShuffleVisualization>& fields)
{
    using Self = CurrentShuffleVisualization;
    fields.Add("CurrentStraightPrefab", &Self::currentStraightPrefab);
    fields.Add("CurrentClockwiseTurnPrefab", &Self::currentClockwiseTurnPrefab);
    fields.Add("CurrentCounterClockwiseTurnPrefab", &Self::currentCounterClockwiseTurnPrefab);
    fields.Add("JumpMarkerPrefabs", &Self::jumpMarkerPrefabs);
    fields.Add("TidalWaveModelPrefab", &Self::tidalWaveModelPrefab);
    fields.Add("CellsPerTidalWave", &Self::cellsPerTidalWave);
    fields.Add("TidalWaveSpeedCellsPerSecond", &Self::TidalWaveSpeedCellsPerSecond);
    fields.Add("TidalWaveEndAnimTimeSecs", &Self::TidalWaveEndAnimTimeSecs);
    fields.Add("SpeedEaseCurve", &Self::SpeedEaseCurve);
    fields.Add("PieceBounceCurve", &Self::PieceBounceCurve);
    fields.Add("MinPieceBounceScale", &Self::MinPieceBounceScale);
    fields.Add("MaxPieceBounceScale", &Self::MaxPieceBounceScale);
}

float CurrentShuffleVisualization::GetShuffleDuration() const
{
    return BoardProperties::Instance()->CurrentMoveDuration;
}

void CurrentShuffleVisualization::ConnectShuffleGroup(ShuffleGroup& group)
{
    groupsToDraw.insert(&group);
}

void CurrentShuffleVisualization::DisconnectShuffleGroup(ShuffleGroup& /*group*/)
{
    groupsToDraw.clear();
}

void CurrentShuffleVisualization::SetShuffleGroupVisuals(ShuffleGroup& group)
{
    if (!groupsToDraw.erase(&group)) {
        return;
    }
    // GetVisualizationAt therefore answers only for the group drawn last.
    visualizationByCell.clear();
    for (const CellHandle& cell : group.ViewCells) {
        const auto state = cell->Owner().Add<CellState>();
        cell->Owner().Find<Renderer>()->SetEnabled(false);
        if (const ObjectHandle tile = PlaceTile(*cell->Owner().Find<Shuffle>(), group)) {
            visualizationByCell[{cell->X, cell->Y}] = tile;
            state->CurrentVisualization = tile->Find<CurrentTile>();
        }
    }
    MarkJumps(group);
}

void CurrentShuffleVisualization::MarkJumps(ShuffleGroup& group) const
{
    std::size_t jumps = 0;
    for (const auto& from : group.Shuffles) {
        const auto to = from->Next;
        if (jumpMarkerPrefabs.empty() || !from->Teleport || !to || from->OffScreen || to->OffScreen) {
            continue;
        }
        // Only jumps that pass the test above are counted, so a skipped one uses up no prefab.
        // With two prefabs the third marked jump gets the first again.
        const ObjectHandle prefab = jumpMarkerPrefabs[jumps++ % jumpMarkerPrefabs.size()];
        const auto mark = [&](const Shuffle& end, Vec3 edge) {
            Instantiate(prefab, edge, FromEuler({0, 0, TileAngleFor(edge - end.Owner().Position())}), group.Owner());
        };
        mark(*from, from->GetNextVisualEdgePosition(ShuffleDirection::Forward));
        mark(*to, to->GetPreviousVisualEdgePosition(ShuffleDirection::Forward));
    }
}

ObjectHandle CurrentShuffleVisualization::PlaceTile(const Shuffle& shuffle, ShuffleGroup& group) const
{
    const auto next = shuffle.GetNextVisualShuffle(ShuffleDirection::Forward);
    const auto previous = shuffle.GetPreviousVisualShuffle(ShuffleDirection::Forward);
    // The shape of a tile depends on the way in and the way out, so a cell that lacks either
    // neighbour gets none.
    if (!next || !previous) {
        return {};
    }
    const Vec3 here = shuffle.Owner().Position();
    const Vec3 outgoing = next->Owner().Position() - here;
    const ObjectHandle prefab = TileFor(here - previous->Owner().Position(), outgoing);
    return prefab ? Instantiate(prefab, here, FromEuler({0, 0, TileAngleFor(outgoing)}), group.Owner())
                  : ObjectHandle();
}

ObjectHandle CurrentShuffleVisualization::TileFor(Vec3 incoming, Vec3 outgoing) const
{
    // Between neighbours one unit apart this holds for bends under 60 degrees. Right then right
    // gives 1 > 0.5 and is straight; right then down gives 0, and a cross product of +1 selects
    // the clockwise turn.
    if (glm::dot(outgoing, incoming) > glm::length(outgoing) / 2) {
        return currentStraightPrefab;
    }
    return glm::cross(outgoing, incoming).z > 0 ? currentClockwiseTurnPrefab : currentCounterClockwiseTurnPrefab;
}

void CurrentShuffleVisualization::BeginMovement(ShuffleGroup& /*group*/)
{
    PlaySound(AudioEventList::PLAY_CURRENT_MOVE_START);
}

void CurrentShuffleVisualization::EndMovement(ShuffleGroup& group)
{
    HandTilesToTheCellsAbove(group);
    PlaySound(AudioEventList::PLAY_CURRENT_MOVE_STOP);
}

IBoardEvent* CurrentShuffleVisualization::VisualizeDirectionChange(ShuffleGroup& group, ShuffleDirection newDirection)
{
    auto* waves = ViewBoard::Instance()->Arena().New<AggregateEvent>();
    for (const auto& loop : group.ShuffleLoopInfos) {
        LaunchWavesOnLoop(loop, newDirection, *waves);
    }
    return waves;
}

void CurrentShuffleVisualization::LaunchWavesOnLoop(const ShuffleGroup::ShuffleLoopInfo& loop,
                                                    ShuffleDirection direction, AggregateEvent& waves)
{
    using enum ShuffleGroup::TeleporterTransitPolicy;
    // A single start location is not enough to take this path; the loop is then treated like one
    // without any. With two or more, each start gets one wave, with the loop's length as its
    // spacing.
    if (loop.DesignerDefinedStartLocations.size() >= 2) {
        for (const auto& start : loop.DesignerDefinedStartLocations) {
            LaunchWaves(start, direction, {1, loop.LoopLength}, waves);
        }
        return;
    }
    for (const auto& source : WaveSourcesOf(loop, direction)) {
        // Counts only the stretch up to the next jump, so that each stretch gets waves to suit its
        // own length.
        const auto span =
            static_cast<int>(ShuffleGroup::VisitConnectedShuffles(source, direction, StopAtTeleporter).size());
        LaunchWaves(source, direction, WaveDistribution::Over(span, cellsPerTidalWave), waves);
    }
}

void CurrentShuffleVisualization::LaunchWaves(Handle<Shuffle> source, ShuffleDirection direction,
                                              WaveDistribution distribution, AggregateEvent& waves)
{
    if (!tidalWaveModelPrefab) {
        return;
    }
    const auto positions = ShuffleGroup::VisitConnectedShuffles(source, direction);
    const int spacing = distribution.CellsPerTidalWave;
    // Spacing 0 would put all waves on the same start, so at most one is launched. Otherwise 3
    // waves spaced 3 apart start at positions 0, 3 and 6, and the loop stops early if the list is
    // shorter.
    const int count = spacing == 0 ? std::min(distribution.WaveCount, 1) : distribution.WaveCount;
    for (int wave = 0; wave < count && wave * spacing < std::ssize(positions); ++wave) {
        const Handle<Shuffle> start = positions[wave * spacing];
        auto* done = ViewBoard::Instance()->Arena().New<TriggerEvent>();
        waves.AddEvent(done);
        Instantiate(tidalWaveModelPrefab, start->Owner().Position())
            ->Launch(*this, start, direction, TidalWave::PathFrom(start, direction, spacing), *done);
    }
}

} // namespace Tessarine::View
