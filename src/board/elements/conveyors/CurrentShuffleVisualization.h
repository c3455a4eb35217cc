#pragma once

#include "board/elements/conveyors/ShuffleGroup.h"
#include "board/elements/conveyors/ShuffleVisualization.h"
#include "board/elements/conveyors/TidalWave.h"
#include "engine/util/OrderedMap.h"
#include "engine/util/OrderedSet.h"

namespace Tessarine::View {

/// How many waves cross a stretch of current, and how many positions lie between their starts.
struct WaveDistribution {
    /// As near as can be to one wave for every `cellsPerWave` positions.
    static WaveDistribution Over(int span, int cellsPerWave);

    bool operator==(const WaveDistribution&) const = default;

    int WaveCount = 1;
    int CellsPerTidalWave = 1;
};

/// Draws conveyors as flowing water, and a reversal as tidal waves.
class CurrentShuffleVisualization : public ShuffleVisualization, public TidalWaveSettings {
public:
    static void Describe(Engine::Fields<CurrentShuffleVisualization>& fields);

    float GetShuffleDuration() const override;
    void ConnectShuffleGroup(ShuffleGroup& group) override;
    void DisconnectShuffleGroup(ShuffleGroup& group) override;
    void SetShuffleGroupVisuals(ShuffleGroup& group) override;
    void BeginMovement(ShuffleGroup& group) override;
    void EndMovement(ShuffleGroup& group) override;
    ObjectHandle GetVisualizationAt(int x, int y) const override { return visualizationByCell.ValueOr({x, y}); }
    IBoardEvent* VisualizeDirectionChange(ShuffleGroup& group, ShuffleDirection newDirection) override;

private:
    ObjectHandle PlaceTile(const Shuffle& shuffle, ShuffleGroup& group) const;
    ObjectHandle TileFor(Engine::Vec3 incoming, Engine::Vec3 outgoing) const;
    void MarkJumps(ShuffleGroup& group) const;
    void LaunchWavesOnLoop(const ShuffleGroup::ShuffleLoopInfo& loop, ShuffleDirection direction,
                           AggregateEvent& waves);
    void LaunchWaves(Engine::Handle<Shuffle> source, ShuffleDirection direction, WaveDistribution distribution,
                     AggregateEvent& waves);

    ObjectHandle currentStraightPrefab;
    ObjectHandle currentClockwiseTurnPrefab;
    ObjectHandle currentCounterClockwiseTurnPrefab;
    /// Both ends of a jump get the same one; the jumps of a current take them in turn.
    std::vector<ObjectHandle> jumpMarkerPrefabs;
    Engine::Handle<TidalWave> tidalWaveModelPrefab;
    int cellsPerTidalWave = 1;

    Engine::OrderedMap<glm::ivec2, ObjectHandle> visualizationByCell;
    Engine::OrderedSet<Engine::Handle<ShuffleGroup>> groupsToDraw;
};

} // namespace Tessarine::View
