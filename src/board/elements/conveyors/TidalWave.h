#pragma once

#include "board/elements/conveyors/Shuffle.h"
#include "board/model/scheduling/BoardEvents.h"
#include "engine/animation/Curve.h"

namespace Engine {
class Animator;
} // namespace Engine

namespace Tessarine::View {

/// How the waves of a reversing current run, and how they toss the gems.
struct TidalWaveSettings {
    float TidalWaveSpeedCellsPerSecond = 1;
    /// How long before the end of its path a wave begins to break.
    float TidalWaveEndAnimTimeSecs = 0.5f;
    Engine::Curve SpeedEaseCurve;
    /// A gem's lift toward the camera, over seconds.
    Engine::Curve PieceBounceCurve;
    float MinPieceBounceScale = 1;
    float MaxPieceBounceScale = 1;
};

/// A wave that runs along a reversing current and turns its tiles over.
class TidalWave : public Engine::Component {
public:
    static void Describe(Engine::Fields<TidalWave>& fields);

    /// The points of a wave from `start` over at most `reach` further positions. The first and last only steer.
    static std::vector<Engine::Vec3> PathFrom(Engine::Handle<Shuffle> start, ShuffleDirection direction, int reach);

    /// Swells, runs, breaks, and then destroys its object and fires `done`.
    void Launch(const TidalWaveSettings& waveSettings, Engine::Handle<Shuffle> start, ShuffleDirection direction,
                std::vector<Engine::Vec3> path, TriggerEvent& done);

private:
    Engine::Routine Run(Engine::Handle<Shuffle> start, std::vector<Engine::Vec3> path, TriggerEvent& done);
    void TurnTilesBehind();
    /// Tells whether there was a tile to turn.
    bool TurnTile(Engine::Handle<Shuffle> shuffle);
    void BeginToBreak();

    Engine::Handle<Engine::Animator> tidalWaveAnimation;

    const TidalWaveSettings* settings = nullptr;
    ShuffleDirection newTileDirection = ShuffleDirection::Forward;
    Engine::Handle<Shuffle> lastFlippedShuffle;
    bool isBreaking = false;
};

} // namespace Tessarine::View
