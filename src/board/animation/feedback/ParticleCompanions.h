#pragma once

#include "audio/AudioParticleTracker.h"
#include "board/view/ViewFwd.h"
#include "engine/scene/Component.h"

namespace Engine {
class ParticleSystem;
} // namespace Engine

// Small components that sit beside a particle system in an effect's template.
namespace Tessarine::View {

/// Gives a particle system a sound: one when it starts, or, for a looping system, one that follows each particle.
class AudioEventOnParticleEffect : public Engine::Component {
public:
    static void Describe(Engine::Fields<AudioEventOnParticleEffect>& fields);

    std::string AudioStartEvent;
    std::string AudioStopEvent;
    /// Follow the particles.
    bool UpdatePosition = false;
    int MaxSoundSources = 4;
    /// 0 for as long as the particle lives.
    float ManualSoundSourceLifetime = 0;

protected:
    void OnFirstRun() override;
    void OnUpdate() override;
    void OnDestroy() override { ReleaseSoundSources(); }

private:
    void PlayOnce();
    void TakeSoundSources();
    void ReleaseSoundSources();
    void FollowParticles();
    void FollowNearestParticle(Engine::SceneObject& source) const;
    void StartOnYoungParticle(Engine::SceneObject& source) const;

    Engine::Handle<Engine::ParticleSystem> particleSystem;
    ObjectHandle sourceTemplate;
    std::vector<ObjectHandle> soundSources;
    bool hasStarted = false;
};

/// Plays a sound when its object starts. `AudioSoundOnStart` has replaced it, so it reports where it is still used.
class Whoosh : public Engine::Component {
public:
    static void Describe(Engine::Fields<Whoosh>& fields);

protected:
    void OnFirstRun() override;

private:
    std::string audioEvent = "PLAY_GEM_DESTROY_FLYBY";
};

/// Keeps the particles of its object where they are.
class ParticlePause : public Engine::Component {
protected:
    void OnUpdate() override;
};

} // namespace Tessarine::View
