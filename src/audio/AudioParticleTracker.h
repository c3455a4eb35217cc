#pragma once

#include "engine/scene/Component.h"

#include <string>

namespace Kestro::Audio {

/// What each particle of an effect sounds like.
struct ParticleSounds {
    std::string AudioStartEvent;
    std::string AudioStopEvent;
    /// Seconds between the two events; 0 for as long as the particle lives.
    float ManualSoundSourceLifetime = 0;
};

/// Sounds for one particle, on a pooled object that the effect moves along with it.
class AudioParticleTracker : public Engine::Component {
public:
    /// Plays the start event. When its time is up, plays the stop event and deactivates the object for reuse.
    void Init(float particleRemainingLifetime, const ParticleSounds& owner);

private:
    void UpdatePan();
    void DestroyParticle();

    std::string stopEvent;
};

} // namespace Kestro::Audio
